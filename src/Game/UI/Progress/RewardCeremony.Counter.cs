namespace Drovnik;

public sealed partial class RewardCeremony
{
    /// <summary>Something that the player has, at the top of the screen. It beats when a card lands in it.</summary>
    private sealed class Counter
    {
        private readonly UiImage _pill, _icon;
        private readonly UiText _value;
        private readonly string? _key;
        private int _shown, _target;
        private float _beat;

        /// <param name="key">Of the text around the number; null for the number alone.</param>
        public Counter(UiRect root, int index, Sprite? icon, string? key)
        {
            _key = key;
            _pill = UIFactory.CreateImage(root, $"Counter{index}", Kit.PillSprite, Theme.SurfaceSunken);
            if (UISkin.Rendered)
                UISkin.Apply(_pill, UISkin.Inset, untinted: true);
            Kit.Place(_pill, new(Anchors.Top, 250 * (index - 1), -40, 220, CounterHeight));
            _icon = Kit.Place(UISkin.IconImage(_pill.Rect, "Icon", icon ?? UIIcons.Credits), new(Anchors.Left, 8, 0, 56, 56));
            _value = Kit.Raw(_pill.Rect, "Value", "0", 28, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.Left, 72, 0, 140, 50), heavy: true);
        }

        /// <summary>From the middle of the screen's upper edge.</summary>
        public Vector2 Place => _pill.Rect.Position;

        public void SetIcon(Sprite? icon) => _icon.Sprite = icon ?? _icon.Sprite;

        public void Begin(int shown, int target)
        {
            (_target, _beat) = (target, 0f);
            Show(Math.Max(0, shown));
        }

        /// <summary>Goes on towards the player's total, faster the further it is.</summary>
        public void Count(float dt)
        {
            int left = _target - _shown;
            if (left == 0)
                return;
            int step = Math.Max(1, (int)MathF.Ceiling(dt * Math.Abs(left) * 6f));
            Show(_shown + Math.Clamp(left, -step, step));
        }

        public void Settle() => Show(_target);

        public void Beat() => _beat = 1f;

        public void Calm(float dt)
        {
            _beat = MathF.Max(0f, _beat - 3f * dt);
            _pill.Rect.Scale = new Vector2(1f + 0.18f * _beat);
        }

        private void Show(int value)
        {
            _shown = value;
            if (_key != null)
                Kit.SetKey(_value, _key, value);
            else
                Kit.SetRaw(_value, value.ToString("N0"));
        }
    }
}
