namespace Drovnik;

/// <summary>
/// Makes the overlay's panels, bars and texts in one look, and knows which panels hide the ground.
/// </summary>
public sealed class HudPieces(UiRect root)
{
    private static readonly Color Groove = new(0.04f, 0.06f, 0.08f, 0.92f);

    /// <summary>What hides the ground for long: an order can't be meant for what lies below.</summary>
    private readonly List<UiRect> _panels = new(8);

    /// <summary>All that is hidden while a full screen is open.</summary>
    public UiRect Root { get; } = root;
    public Sprite PanelSprite { get; } = TextureFactory.RoundedRect(64, 14, 2f, Color.White, Color.White.WithAlpha(0.3f), "Dvk_Panel");
    public Sprite ButtonSprite { get; } = TextureFactory.RoundedRect(56, 12, 0f, Color.White, Color.White, "Dvk_Button");
    public Sprite CardSprite { get; } = TextureFactory.RoundedRect(48, 10, 0f, Color.White, Color.White, "Dvk_Card");
    public Sprite BadgeSprite { get; } = TextureFactory.Circle(48, Color.White, "Dvk_Badge", 1.5f);

    /// <summary>Panels keep their corner of the screen in both languages; what lies in them changes sides.</summary>
    public void Place(UiRect rect, UiRect parent, Spot spot)
    {
        if (parent == Root)
            UIFactory.Anchor(rect, spot);
        else
            Kit.Place(rect, spot);
    }

    public UiImage Panel(UiRect parent, string name, Sprite? sprite, Color colour, Spot spot)
    {
        UiImage image = UIFactory.CreateImage(parent, name, sprite, colour);
        Place(image.Rect, parent, spot);
        if (parent == Root)
            _panels.Add(image.Rect);
        return image;
    }

    /// <summary>A bar in a dark groove.</summary>
    public Bar Gauge(UiRect parent, string name, Spot spot)
    {
        UiImage track = Panel(parent, name, ButtonSprite, Groove, spot);
        UiImage fill = UIFactory.CreateImage(track.Rect, "Fill", ButtonSprite, UIFactory.SelectionGreen);
        UIFactory.Stretch(fill.Rect);
        Bar bar = track.Owner.Add<Bar>();
        bar.Init(fill.Rect, fill);
        return bar;
    }

    /// <summary>A text in the right font for both languages; what it says is set with <see cref="HudWords.Say"/>.</summary>
    public UiText Text(UiRect parent, string name, string text, int size, FontStyle style, Color colour, TextAlign align, Spot spot, bool fit = false)
    {
        UiText label = UIFactory.CreateText(parent, name, "", size, style, colour, align);
        Place(label.Rect, parent, spot);
        LocText.Attach(label, heavy: style == FontStyle.Bold, wrap: false, fit).SetRaw(text);
        return label;
    }

    // ---- what hides the ground

    /// <summary>For a panel that comes and goes by itself, also under a click.</summary>
    public void LetThrough(UiRect panel) => _panels.Remove(panel);

    public bool IsOverPanel(Vector2 point)
    {
        for (int i = 0; i < _panels.Count; i++)
            if (_panels[i].Owner.ActiveInHierarchy && _panels[i].ContainsScreenPoint(point))
                return true;
        return false;
    }

    // ---- painted art

    /// <summary>Gives all panels made so far the painted plates that suit their sizes.</summary>
    public void PaintPanels()
    {
        List<UiImage> images = [];
        Root.Owner.GetAllInChildren(images);
        foreach (UiImage image in images)
            if (image.Sprite == PanelSprite)
                Paint(image);
    }

    private static void Paint(UiImage panel)
    {
        Vector2 size = panel.Rect.Size;
        Color colour = panel.Color;
        bool warns = colour.R > 2.2f * colour.G && colour.R > 0.2f;
        UISkin.Apply(panel, size.Y <= 40f ? UISkin.Inset : size.X >= 380f && size.Y >= 150f ? UISkin.Panel : UISkin.HudStrip, untinted: !warns);
        panel.Color = warns ? new Color(1f, 0.42f, 0.36f) : Color.White.WithAlpha(MathF.Max(colour.A, 0.93f));
    }

    /// <summary>Puts the painted icon of that name in the place of a drawn one, where there is one.</summary>
    public static void PaintIcon(UiImage icon, string name, float side)
    {
        if (UISkin.Icon(name) is not { } art)
            return;
        icon.Sprite = art;
        icon.Color = Color.White;
        icon.KeepAspect = true;
        icon.Rect.SizeDelta = new Vector2(side);
    }
}
