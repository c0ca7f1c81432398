namespace Drovnik;

/// <summary>
/// The home screen. The lit room behind it is the menu: a tag floats over each of its ten objects, and the tag and the
/// object do the same. It changes nothing itself; it raises requests.
/// </summary>
public sealed partial class MainMenu : ModalScreen
{
    private const float Margin = 8f, TopBar = 110f, HintLine = 40f, TagGap = 4f;

    private static readonly Color TagFace = new(0.085f, 0.095f, 0.065f, 0.92f), TagEdge = new(0.78f, 0.7f, 0.46f);
    private static readonly Color TagIconPlate = new(0.22f, 0.25f, 0.15f), TagInk = new(0.95f, 0.92f, 0.82f), TagSub = new(0.76f, 0.72f, 0.57f);

    private readonly List<Tag> _tags = new(CommandPost.ItemCount);
    private CommandPost? _post;
    private bool _objectsCanBeTouched;
    private float _pulse;

    public event Action? PlayRequested;
    public event Action? GuideRequested;
    public event Action? SettingsRequested;
    public event Action? QuitRequested;
    /// <summary>A page of what the player has earned, by its number.</summary>
    public event Action<int>? ProgressTabRequested;
    // Asked for by no tag yet.
#pragma warning disable CS0067
    public event Action? ProgressRequested;
    public event Action? MultiplayerRequested;
#pragma warning restore CS0067

    /// <summary>The room whose objects the tags belong to; without one they keep to fixed places.</summary>
    public void Bind(CommandPost? post) => _post = post;

    public void Build()
    {
        BuildShell("MainMenu", 260, 0f);
        // Behind the top bar and the hint, so that they can be read over the brightest room.
        Shade("TopShade", 190f, new Color(0.02f, 0.025f, 0.015f), 0.78f, top: true).SiblingIndex = 1;
        Shade("BottomShade", 120f, new Color(0.02f, 0.02f, 0.01f), 0.55f, top: false).SiblingIndex = 2;

        void Page(int number) => ProgressTabRequested?.Invoke(number);
        Add(CommandPost.Item.Play, "home.play", "play", UIIcons.Resume, 0.5f, 0.42f, () => PlayRequested?.Invoke());
        Add(CommandPost.Item.Orders, "home.operations", "orders", UIIcons.SelectAll, 0.14f, 0.78f, () => Page(1));
        Add(CommandPost.Item.Events, "home.events", "radio", UIIcons.Power, 0.12f, 0.55f, () => Page(1));
        Add(CommandPost.Item.Crates, "home.crates", "crate_common", UIIcons.Box, 0.12f, 0.33f, () => Page(3));
        Add(CommandPost.Item.Guide, "home.guide", "manual", UIIcons.Menu, 0.3f, 0.2f, () => GuideRequested?.Invoke());
        Add(CommandPost.Item.Ranks, "home.ranks", "rank_recruit", UIIcons.Army, 0.86f, 0.78f, () => Page(0));
        Add(CommandPost.Item.Season, "home.season", "pass", UIIcons.Rally, 0.62f, 0.72f, () => Page(2));
        Add(CommandPost.Item.Army, "home.army", "awards", UIIcons.Credits, 0.88f, 0.55f, () => Page(4));
        Add(CommandPost.Item.Profile, "home.profile", "dogtags", UIIcons.SelectAll, 0.86f, 0.3f, () => Page(0));
        Add(CommandPost.Item.Settings, "home.settings", "settings", UIIcons.Build, 0.68f, 0.2f, () => SettingsRequested?.Invoke());

        BuildTopBar();
        _warningPlate = Kit.Panel(Safe, "WarningPlate", TagFace, Kit.PillSprite, new(Anchors.Bottom, 0, 8, 760, 36)).Owner;
        _hint = Kit.Label(Safe, "Hint", "home.hint", Theme.Small, TagSub, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 14, 700, 24));
        Safe.Owner.Add<LanguageWatch>(watch => watch.Changed = FollowLanguage);
    }

    private void Add(CommandPost.Item item, string key, string art, Sprite drawn, float x, float y, Action request)
    {
        Tag tag = new(this, item, key, UISkin.Icon(art), drawn, new Vector2(x, y));
        tag.Clicked += request;
        tag.Clicked += () => AudioDirector.CueFlat(item == CommandPost.Item.Play ? SoundId.UiConfirm : SoundId.UiTab);
        _tags.Add(tag);
        Targets.Add(tag.Plate);
    }

    /// <summary>Darkest at the edge of the screen.</summary>
    private SceneObject Shade(string name, float height, Color colour, float strength, bool top)
    {
        const int rows = 32;
        Texture texture = TextureFactory.New(1, rows, "Dvk_" + name, TextureFilter.Bilinear);
        for (int i = 0; i < rows; i++)
        {
            float inwards = i / (rows - 1f);
            texture[0, i] = colour.WithAlpha(strength * Noise.Fade(top ? inwards : 1f - inwards));
        }
        texture.Apply();
        UiRect shade = UIFactory.CreateImage(Root, name, new Sprite(texture.Name, texture), Color.White).Rect;
        float edge = top ? 1f : 0f;
        (shade.AnchorMin, shade.AnchorMax, shade.Pivot) = (new Vector2(0f, edge), new Vector2(1f, edge), new Vector2(0.5f, edge));
        (shade.Position, shade.SizeDelta) = (Vector2.Zero, new Vector2(0f, height));
        return shade.Owner;
    }

    public override void Open()
    {
        base.Open();
        LetObjectsBeTouched();
        foreach (Tag tag in _tags)
            tag.LayOut();
    }

    /// <summary>After everything else: a plate in front of an object comes first, and then the nearest object.</summary>
    private void LetObjectsBeTouched()
    {
        if (_objectsCanBeTouched || _post is not { Ready: true } post)
            return;
        _objectsCanBeTouched = true;
        Targets.AddRange(_tags.OrderBy(tag => post.Depth(tag.Item)).Select(tag => tag.Body));
    }

    /// <summary>As if the player had tapped the tag.</summary>
    public void Press(CommandPost.Item item) => _tags[(int)item].Plate.Release(inside: true);

    protected override void OnConfirm() => Press(CommandPost.Item.Play);

    /// <summary>Pixels of the screen; false while the tag is hidden.</summary>
    public bool TagScreenRect(CommandPost.Item item, out Rect rect)
    {
        Tag tag = _tags[(int)item];
        rect = default;
        if (!tag.Shown)
            return false;
        Span<Vector2> corners = stackalloc Vector2[4];
        tag.Rect.WorldCorners(corners);
        rect = Rect.FromCorners(corners[0], corners[2]);
        return true;
    }

    private void FollowLanguage()
    {
        PaintLanguageButton();
        foreach (Tag tag in _tags)
            tag.LayOut();
    }

    // ---- the tags follow their objects, once the room's camera has moved

    protected override void LateUpdate()
    {
        if (!IsOpen)
            return;
        _pulse += Time.UnscaledDelta;
        _tags[(int)CommandPost.Item.Guide].SetBadge(GuideScreen.Seen ? "" : "!");
        foreach (Tag tag in _tags)
            Place(tag);
        for (int pass = 0; pass < 3; pass++)
            Separate();
        _tags[(int)CommandPost.Item.Play].Rect.Scale = new Vector2(1f + 0.025f * MathF.Sin(2.4f * _pulse));
    }

    private void Place(Tag tag)
    {
        if (_post == null || !_post.Has(tag.Item) || !_post.LabelPoint(tag.Item, out Vector2 point))
            point = tag.Fallback * Device.ScreenSize;
        Vector2 area = Safe.Size, size = tag.Size;
        if (area.X <= 0f || area.Y <= 0f)
        {
            tag.Hide();
            return;
        }
        Vector2 at = Safe.ScreenToLocal(point);
        at.X = Within(at.X, (size.X - area.X) / 2f + Margin, (area.X - size.X) / 2f - Margin);
        at.Y = Within(at.Y, HintLine - area.Y / 2f, area.Y / 2f - size.Y - TopBar);
        if (tag.IsPlay)
            at.Y -= size.Y / 2f; // lies on its object, the others stand on theirs
        tag.MoveTo(at);
    }

    /// <summary>Where nothing is between, the lower bound holds.</summary>
    private static float Within(float value, float low, float high) => MathF.Max(low, MathF.Min(value, high));

    private void Separate()
    {
        foreach (Tag upper in _tags)
            foreach (Tag lower in _tags)
                if (upper != lower && upper.Shown && lower.Shown && Overlap(upper.Box, lower.Box) && upper.Box.Center.Y >= lower.Box.Center.Y)
                    upper.MoveTo(upper.Foot with { Y = lower.Box.MaxY + TagGap });
    }

    private static bool Overlap(in Rect a, in Rect b) => a.MaxX > b.X && b.MaxX > a.X && a.MaxY > b.Y && b.MaxY > a.Y;
}
