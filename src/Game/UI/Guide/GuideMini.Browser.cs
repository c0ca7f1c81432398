/*
 * Builds a small multiplayer screen for the guide, with three equal panels: open a room, join the
 * one that was found, or type an address on a number pad. RoomBrowser lays it out once and returns
 * a Browser with the pieces that can be moved or rewritten afterwards. Positions count from the
 * screen's middle with y upwards, and the outer panels change sides with ReadingSide.
 */
namespace Drovnik;

public static partial class GuideMini
{
    /// <summary>
    /// Order is layout: three keys to a row from the top left, so moving a character here moves its
    /// key. The '&lt;' is captioned DEL.
    /// </summary>
    private const string PadKeys = "123456789.0<";

    /// <summary>What moves on the multiplayer screen.</summary>
    public sealed class Browser
    {
        public required MockButton Open { get; init; }
        /// <summary>The room that was found; shown from the start.</summary>
        public required MockButton Room { get; init; }
        public required UiText RoomNote { get; init; }
        public required UiText Searching { get; init; }
        /// <summary>Shows the address as it is typed.</summary>
        public required UiRect Display { get; init; }
        public required UiText Address { get; init; }
        public required MockButton Connect { get; init; }
        /// <summary>The middle of each key on the screen.</summary>
        public Dictionary<char, Vector2> Keys { get; } = new(PadKeys.Length);
    }

    /// <summary>The multiplayer screen: open a room, join one, or type an address.</summary>
    public static Browser RoomBrowser(GuideKit kit, UiRect screen, Vector2 size)
    {
        Vector2 panel = size * new Vector2(0.305f, 0.68f);
        // Column centres lie 0.325 of the width apart and panels are 0.305 wide, which leaves a
        // gap of 0.02. In Arabic side is negative, so opening a room moves to the right.
        float h = size.Y, side = ReadingSide * 0.325f * size.X, middle = -0.09f * h, top = middle + panel.Y / 2f, bottom = middle - panel.Y / 2f;
        Masthead(kit, screen, size, "MULTIPLAYER", UIFactory.TeamBlue);
        Column(-side, "OPEN A ROOM");
        Column(0f, "ROOMS ON THIS NETWORK");
        Column(side, "OR TYPE THE HOST ADDRESS");

        // Bars in place of text. Read from the left, each begins at -0.08 - 0.36 = -0.44 panel
        // widths, level with the heading; in Arabic the shift is reversed.
        for (int line = 0; line < 3; line++)
            kit.Image(screen, "Line", kit.Card, new Color(0.25f, 0.3f, 0.36f), new Vector2(-side - ReadingSide * 0.08f * panel.X, top - (0.14f + 0.07f * line) * h),
                new Vector2(0.72f * panel.X, MathF.Max(0.016f * h, 3f)));

        UiText searching = kit.Latin(screen, "LOOKING FOR ROOMS", Font(h, 0.034f, 9), GuideKit.Dim, new Vector2(0f, middle), new Vector2(panel.X, 0.1f * h));
        MockButton room = Button("VORAN'S ROOM", new Color(0.13f, 0.2f, 0.26f), UIFactory.TextPrimary, 0f, top - 0.19f * h, 0.9f, 0.17f, 0.042f);
        // Lifts the caption's lower edge to leave the foot of the button to RoomNote.
        UIFactory.Stretch(room.Label.Rect, bottom: 0.045f * h);
        UiRect display = kit.Image(screen, "Display", kit.Card, new Color(0.03f, 0.04f, 0.06f), new Vector2(side, top - 0.14f * h),
            new Vector2(0.88f * panel.X, 0.09f * h)).Rect;

        Browser browser = new()
        {
            Open = Button("OPEN A ROOM", UIFactory.SelectionGreen, GuideKit.Ink, -side, bottom + 0.11f * h, 0.86f, 0.13f, 0.042f),
            Room = room,
            RoomNote = kit.Latin(room.Face.Rect, "CROWN ISLAND  ·  1/4  ·  " + Loc.English("mp.room.tap"), Font(h, 0.026f, 7), UIFactory.TextSecondary,
                new Vector2(0f, -0.045f * h), new Vector2(0.9f * panel.X, 0.05f * h)),
            Searching = searching,
            Display = display,
            Address = kit.Latin(display, "0.0.0.0", Font(h, 0.045f, 9), UIFactory.Accent, Vector2.Zero, new Vector2(0.88f * panel.X, 0.09f * h)),
            Connect = Button("CONNECT", UIFactory.TeamBlue, UIFactory.TextPrimary, side, bottom + 0.07f * h, 0.86f, 0.1f, 0.04f),
        };
        // The pad isn't mirrored in Arabic. Key 11, '<', falls in column 11 % 3 - 1 = 1 and row 11
        // / 3 = 3, so its middle is 0.515 h below the top, just clear of CONNECT.
        for (int key = 0; key < PadKeys.Length; key++)
        {
            char sign = PadKeys[key];
            Vector2 at = new(side + (key % 3 - 1) * 0.3f * panel.X, top - (0.245f + 0.09f * (key / 3)) * h);
            Button(sign == '<' ? "DEL" : sign.ToString(), GuideKit.Dark, UIFactory.TextPrimary, at.X, at.Y, 0.27f, 0.075f, 0.034f);
            browser.Keys[sign] = at;
        }
        return browser;

        void Column(float x, string heading)
        {
            Panel(kit, screen, new Vector2(x, middle), panel);
            Heading(kit, screen, size, heading, x, top - 0.05f * h, panel.X);
        }

        // Position is in screen units, but width is a share of the panel and height and font are
        // shares of the screen's height.
        MockButton Button(string caption, Color face, Color ink, float x, float y, float width, float height, float font) =>
            kit.Button(screen, caption, face, ink, new Vector2(x, y), new Vector2(width * panel.X, height * h), Font(h, font, 9));
    }
}
