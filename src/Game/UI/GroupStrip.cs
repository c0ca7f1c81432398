namespace Drovnik;

/// <summary>The nine control groups: a tap selects one, a hold makes the selection that group.</summary>
public sealed class GroupStrip
{
    public const int Count = 9;
    public const float HoldSeconds = 0.55f;

    private const float ChipWidth = 66f, ChipHeight = 56f, Gap = 6f;

    private readonly Chip[] _chips = new Chip[Count];
    /// <summary>Else a click on an empty chip goes to the ground behind it.</summary>
    private bool _emptyTakeClicks;

    public GroupStrip(UiRect parent, Sprite card, Vector2 anchor, float x, float y)
    {
        Rect = UIFactory.CreateRect(parent, "Groups");
        UIFactory.Anchor(Rect, new(anchor, x, y, Count * ChipWidth + (Count - 1) * Gap, ChipHeight));
        for (int i = 0; i < Count; i++)
            _chips[i] = new Chip(this, i, card);
    }

    /// <summary>With the group, 0 to 8, and whether the selection is to become it.</summary>
    public event Action<int, bool>? Pressed;

    public UiRect Rect { get; }
    public bool IsVisible => Rect.Exists() && Rect.Owner.Active;
    public IReadOnlyList<ITouchTarget> Targets => _chips;

    /// <param name="sizes">Units by group; missing ones are empty.</param>
    /// <param name="selectedGroup">The group that is exactly what is selected; any other number for none.</param>
    /// <param name="orderWaits">The next click is meant for the target of an order.</param>
    public void Refresh(int[]? sizes, int selectedGroup, bool haveSelection, bool hudUp, bool orderWaits = false)
    {
        _emptyTakeClicks = haveSelection && !orderWaits;
        bool any = haveSelection;
        for (int group = 0; group < Count; group++)
        {
            int size = sizes != null && group < sizes.Length ? sizes[group] : 0;
            any |= size > 0;
            _chips[group].Set(size, selectedGroup == group, haveSelection);
        }
        Rect.Owner.Active = any && hudUp;
    }

    /// <summary>Whether an empty chip that takes clicks lies there.</summary>
    public bool IsEmptyAt(Vector2 screenPosition) => Array.Exists(_chips, chip => chip.Size == 0 && chip.Contains(screenPosition));

    // For checks of what the strip shows.
    public string CountText(int group) => (uint)group < Count ? _chips[group].CountLabel : "";
    public bool IsLit(int group) => (uint)group < Count && _chips[group].Lit;
    public bool IsAssigned(int group) => (uint)group < Count && _chips[group].Size > 0;

    public void Tap(int group, bool hold)
    {
        if ((uint)group < Count)
            _chips[group].Fire(hold);
    }

    private sealed class Chip : ITouchTarget
    {
        private static readonly Color Empty = new(0.1f, 0.13f, 0.18f, 0.4f);
        private static readonly Color Idle = new(0.13f, 0.16f, 0.21f, 0.94f);
        private static readonly Color Active = new(0.98f, 0.69f, 0.23f, 0.98f);
        private static readonly Color InkOnActive = new(0.098f, 0.114f, 0.141f);

        private readonly GroupStrip _owner;
        private readonly int _index;
        private readonly UiRect _rect;
        private readonly UiImage _face;
        /// <summary>Behind the number of an empty chip, through which the ground shows, be it snow.</summary>
        private readonly UiImage _key;
        private readonly UiText _number, _count;
        private double _downAt;
        private bool _pressed, _haveSelection;

        public Chip(GroupStrip owner, int index, Sprite card)
        {
            (_owner, _index) = (owner, index);
            _rect = UIFactory.CreateRect(owner.Rect, $"Group{index + 1}");
            UIFactory.Anchor(_rect, new(Anchors.BottomLeft, (ChipWidth + Gap) * index, 0f, ChipWidth, ChipHeight));
            _face = UIFactory.CreateImage(_rect, "Face", card, Empty);
            UIFactory.Stretch(_face.Rect);
            _key = UIFactory.CreateImage(_face.Rect, "Key", card, Idle);
            _key.PixelDensity = 2f;
            UIFactory.Anchor(_key.Rect, new(Anchors.TopLeft, 3f, -3f, 17f, 20f));
            _number = Text("Number", (index + 1).ToString(), 14, UIFactory.TextSecondary, TextAlign.UpperLeft, new(Anchors.TopLeft, 7f, -4f, 24f, 18f));
            _count = Text("Count", "", 24, UIFactory.TextPrimary, TextAlign.MiddleCenter, new(Anchors.Middle, 5f, -5f, 52f, 30f));
            Paint();
        }

        public int Size { get; private set; }
        /// <summary>The selection is exactly this group.</summary>
        public bool Lit { get; private set; }
        public string CountLabel => _count.Text;

        public void Set(int size, bool lit, bool haveSelection)
        {
            if (size == Size && lit == Lit && haveSelection == _haveSelection)
                return;
            if (size != Size)
                _count.Text = size > 0 ? size.ToString() : "";
            (Size, Lit, _haveSelection) = (size, lit, haveSelection);
            Paint();
        }

        public void Fire(bool hold)
        {
            if (Size > 0 && !hold)
            {
                AudioDirector.CueFlat(SoundId.Click, 0.85f);
                _owner.Pressed?.Invoke(_index, false);
            }
            else if (_haveSelection)
                _owner.Pressed?.Invoke(_index, true);
            else
                AudioDirector.CueFlat(SoundId.Deny, 0.7f);
        }

        public bool Contains(Vector2 screenPosition) =>
            (Size > 0 || _owner._emptyTakeClicks) && _rect.Exists() && _rect.Owner.ActiveInHierarchy && _rect.ContainsScreenPoint(screenPosition);

        /// <summary>Sliding off and back begins the hold anew.</summary>
        public void SetPressed(bool pressed)
        {
            if (pressed == _pressed || _rect.IsGone)
                return;
            _pressed = pressed;
            if (pressed)
                _downAt = Time.UnscaledNow;
            _face.Rect.Position = new Vector2(0f, pressed ? -3f : 0f);
            Paint();
        }

        public void Release(bool inside)
        {
            const double rounding = 1e-4; // of the frames that the clock adds up
            bool held = _pressed && Time.UnscaledNow - _downAt >= HoldSeconds - rounding;
            SetPressed(false);
            if (inside)
                Fire(held);
        }

        private void Paint()
        {
            Color face = Lit ? Active : Size <= 0 ? Empty : Idle;
            _face.Color = _pressed ? Theme.Darker(face, 0.8f) : face;
            _count.Color = Lit ? InkOnActive : UIFactory.TextPrimary;
            _number.Color = Lit ? InkOnActive : Size > 0 || _haveSelection ? UIFactory.TextPrimary : UIFactory.TextSecondary;
            _key.Enabled = !Lit && Size <= 0;
        }

        /// <summary>Digits read the same in both languages, and stay in their corner.</summary>
        private UiText Text(string name, string text, int size, Color colour, TextAlign align, Spot spot)
        {
            UiText label = UIFactory.CreateText(_face.Rect, name, text, size, FontStyle.Bold, colour, align);
            UIFactory.Anchor(label.Rect, spot);
            label.Font = Loc.LatinHeavy;
            return label;
        }
    }
}
