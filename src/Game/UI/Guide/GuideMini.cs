namespace Drovnik;

/// <summary>The game's own screens in miniature, for the guide's phones. Each is laid out by the size of the screen it fills.</summary>
public static partial class GuideMini
{
    public const string HostName = "VORAN", FriendName = "FRIEND";
    /// <summary>Where the sample host is found on its network.</summary>
    public const string Address = "192.168.1.14";

    private const float DotsPerSecond = 2.5f;

    private static readonly Color BarFill = new(0.08f, 0.1f, 0.13f, 0.95f), TileFill = new(0.1f, 0.13f, 0.17f, 0.95f);
    private static readonly string[] LookingLines = ["LOOKING FOR ROOMS.", "LOOKING FOR ROOMS..", "LOOKING FOR ROOMS..."];

    /// <summary>1 where the player reads from the left, -1 in Arabic; a picture is built again when that changes.</summary>
    public static float ReadingSide => Loc.Rtl ? -1f : 1f;

    /// <summary>A share of the screen's height, and never less than can be read.</summary>
    public static int Font(float height, float k, int min) => Math.Max(min, (int)MathF.Round(height * k));

    /// <summary>The searching line, whose dots grow with time.</summary>
    public static string Looking(float time) => LookingLines[Math.Abs((int)(time * DotsPerSecond)) % LookingLines.Length];

    /// <summary>A line of text that begins at <paramref name="left"/>.</summary>
    public static UiText Left(GuideKit kit, UiRect parent, string text, int size, Color color, float left, float y, float width) =>
        kit.Latin(parent, text, size, color, new Vector2(left + width / 2f, y), new Vector2(width, size + 8f), TextAlign.MiddleLeft);

    public static UiImage Panel(GuideKit kit, UiRect parent, Vector2 position, Vector2 size) =>
        kit.Image(parent, "Panel", kit.Card, GuideKit.PanelFill, position, size);

    /// <summary>The heading bar of a screen.</summary>
    public static void Masthead(GuideKit kit, UiRect screen, Vector2 size, string title, Color accent)
    {
        UiRect bar = kit.Image(screen, "Masthead", kit.Card, new Color(0.1f, 0.135f, 0.18f), size * new Vector2(0f, 0.415f), size * new Vector2(0.95f, 0.12f)).Rect;
        kit.Image(bar, "Accent", kit.Card, accent, new Vector2(-0.455f * ReadingSide * size.X, 0f), new Vector2(MathF.Max(0.012f * size.Y, 3f), 0.075f * size.Y));
        Left(kit, bar, title, Font(size.Y, 0.055f, 9), UIFactory.TextPrimary, -0.44f * size.X, 0f, 0.88f * size.X);
    }

    /// <summary>Tells whose phone a phone is.</summary>
    public static UiImage Who(GuideKit kit, UiRect parent, string arabic, Sprite icon, Color face, Color ink, Vector2 at, float width)
    {
        const float height = 44f;
        UiImage chip = kit.Image(parent, "Who", kit.Card, face, at, new Vector2(width, height));
        kit.Arabic(chip.Rect, arabic, 21, ink, new Vector2(-18f, 2f), new Vector2(width - 50f, height));
        kit.Image(chip.Rect, "Icon", icon, ink, new Vector2(0.5f * width - 26f, 0f), new Vector2(28f));
        return chip;
    }

    /// <summary>The host's chip, with a crown.</summary>
    public static UiImage Host(GuideKit kit, UiRect parent, string arabic, Vector2 at, float width) =>
        Who(kit, parent, arabic, GuideArt.Crown, UIFactory.Accent, GuideKit.InkOnAccent, at, width);

    /// <summary>A player's chip, in the colour of a side.</summary>
    public static UiImage Player(GuideKit kit, UiRect parent, string arabic, Team team, Vector2 at, float width) =>
        Who(kit, parent, arabic, GuideArt.Person, UIFactory.TeamColour(team), UIFactory.TextPrimary, at, width);

    /// <summary>A panel's left-aligned heading.</summary>
    private static void Heading(GuideKit kit, UiRect screen, Vector2 size, string text, float x, float y, float width) =>
        Left(kit, screen, text, Font(size.Y, 0.03f, 8), GuideKit.Dim, x - 0.44f * width, y, 0.88f * width);
}
