namespace Drovnik;

/// <summary>Makes the elements of the interface, in one set of colours.</summary>
public static class UIFactory
{
    public static readonly Color PanelFill = new(0.106f, 0.137f, 0.184f, 0.88f);
    public static readonly Color PanelEdge = new(0.29f, 0.36f, 0.451f, 0.95f);
    public static readonly Color TextPrimary = new(0.949f, 0.965f, 0.98f);
    public static readonly Color TextSecondary = new(0.639f, 0.706f, 0.773f);
    public static readonly Color Accent = new(1f, 0.69f, 0.227f);
    public static readonly Color AccentDark = new(0.804f, 0.427f, 0.075f);
    public static readonly Color TeamBlue = new(0.18f, 0.576f, 0.78f);
    public static readonly Color TeamBlueDark = new(0.106f, 0.361f, 0.549f);
    public static readonly Color Neutral = new(0.275f, 0.322f, 0.373f);
    public static readonly Color NeutralDark = new(0.165f, 0.196f, 0.235f);
    public static readonly Color SelectionGreen = new(0.451f, 1f, 0.722f);
    public static readonly Color HostileRed = new(0.91f, 0.416f, 0.353f);

    private static readonly Color DarkInk = new(0.05f, 0.07f, 0.09f);

    /// <summary>For texts that neither language's own fonts are meant for.</summary>
    public static Font DefaultFont => Font.Default;

    /// <summary>An empty element; the caller places it.</summary>
    public static UiRect CreateRect(UiRect? parent, string name) => UiRect.Create(name, parent);

    /// <summary>Keeps the sprite's borders where it has any.</summary>
    public static UiImage CreateImage(UiRect? parent, string name, Sprite? sprite, Color colour)
    {
        UiImage image = CreateRect(parent, name).Owner.Add<UiImage>();
        image.Sprite = sprite;
        image.Color = colour;
        image.Mode = ModeOf(sprite);
        return image;
    }

    /// <summary>One line that may run over its element's edge.</summary>
    public static UiText CreateText(UiRect? parent, string name, string content, int size, FontStyle style, Color colour, TextAlign align)
    {
        UiText text = CreateRect(parent, name).Owner.Add<UiText>();
        text.Font = DefaultFont;
        text.Text = content;
        text.Size = size;
        text.Style = style;
        text.Color = colour;
        text.Align = align;
        text.Wrap = false;
        return text;
    }

    /// <summary>For what stays on its side in Arabic too; what is to change sides gets its place from <see cref="Kit.Place"/>.</summary>
    public static void Anchor(UiRect rect, Spot spot)
    {
        rect.AnchorMin = rect.AnchorMax = spot.Anchor;
        rect.Pivot = spot.Pivot;
        rect.Position = spot.Offset;
        rect.SizeDelta = spot.Size;
    }

    /// <summary>The whole parent less these insets.</summary>
    public static void Stretch(UiRect rect, float left = 0f, float bottom = 0f, float right = 0f, float top = 0f)
    {
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.Pivot = new Vector2(0.5f);
        rect.OffsetMin = new Vector2(left, bottom);
        rect.OffsetMax = new Vector2(-right, -top);
    }

    public static Color TeamColour(Team team) => Pal.Get(Teams.Palette(team).Mid);
    public static Color TeamColourDark(Team team) => Pal.Get(Teams.Palette(team).Dark);

    /// <summary>What can be read on a side's colour.</summary>
    public static Color TeamInk(Team team) => Theme.IsLight(TeamColour(team)) ? DarkInk : TextPrimary;

    internal static ImageMode ModeOf(Sprite? sprite) =>
        sprite != null && sprite.Border != default ? ImageMode.Sliced : ImageMode.Plain;
}
