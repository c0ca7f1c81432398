/*
 * Draws two still screens of the guide's sample phone: the main menu, and the choice between ways
 * to play. Each method lays its pieces out as shares of the given size around the screen's middle,
 * then returns the one button that the next step of a walkthrough presses. Pieces overlap, so the
 * order of the calls decides what covers what.
 */
namespace Drovnik;

public static partial class GuideMini
{
    /// <summary>The main menu. Returns its button to play, which lies before the map table.</summary>
    public static MockButton Menu(GuideKit kit, UiRect screen, Vector2 size)
    {
        // Painted from back to front: glow, units, table, island, then the bar, tiles and button.
        // The table reaches down to -0.25 and the button up to -0.185, so the button has to come
        // after it.
        kit.Image(screen, "Ground", GuideArt.Glow, GuideKit.Grass.WithAlpha(0.55f), size * new Vector2(0f, -0.02f), size * new Vector2(0.62f, 0.8f));
        kit.Unit(screen, UnitKind.Vanguard, Team.Player, size * new Vector2(-0.12f, 0.21f), 0.24f * size.Y);
        kit.Unit(screen, UnitKind.Vanguard, Team.Player, size * new Vector2(0.1f, 0.23f), 0.24f * size.Y);
        kit.Unit(screen, UnitKind.Ranger, Team.Player, size * new Vector2(-0.01f, 0.13f), 0.22f * size.Y);
        kit.Image(screen, "Table", kit.Card, new Color(0.42f, 0.3f, 0.18f), size * new Vector2(0f, -0.12f), size * new Vector2(0.38f, 0.26f));
        // Squashed to 0.4 of its height, so that the map seems to lie flat on the table.
        kit.Island(screen, 0, 2, size * new Vector2(0f, -0.08f), 0.5f * size.Y).Rect.Scale = new Vector2(1f, 0.4f);

        kit.Image(screen, "Bar", kit.Card, BarFill, size * new Vector2(0f, 0.43f), size * new Vector2(0.97f, 0.11f));
        kit.Latin(screen, "DROVNIK", Font(size.Y, 0.06f, 9), UIFactory.TextPrimary, size * new Vector2(0f, 0.43f), size * new Vector2(0.5f, 0.09f));
        for (int row = 0; row < 4; row++)
        {
            // Rows step down from 0.28 to -0.185. Both columns are alike, so this menu needs no
            // mirroring for Arabic.
            Tile(-0.41f, 0.28f - 0.155f * row);
            Tile(0.41f, 0.28f - 0.155f * row);
        }
        return kit.Button(screen, "PLAY", UIFactory.Accent, GuideKit.Ink, size * new Vector2(0f, -0.27f), size * new Vector2(0.34f, 0.17f),
            Font(size.Y, 0.075f, 9));

        void Tile(float x, float y) =>
            kit.Image(screen, "Tile", kit.Card, TileFill, size * new Vector2(x, y), size * new Vector2(0.13f));
    }

    /// <summary>The choice of how to play. Returns its button for the local network.</summary>
    public static MockButton PlayScreen(GuideKit kit, UiRect screen, Vector2 size)
    {
        // Only a sign here, 1 or -1, by which shares of the width are multiplied.
        float side = ReadingSide;
        kit.Image(screen, "Bar", kit.Card, BarFill, size * new Vector2(0f, 0.42f), size * new Vector2(0.97f, 0.12f));
        kit.Latin(screen, "PLAY", Font(size.Y, 0.06f, 9), UIFactory.TextPrimary, size * new Vector2(-0.36f * side, 0.42f), size * new Vector2(0.2f, 0.1f));
        Mode(0, "VS AI", UIFactory.SelectionGreen);
        Mode(1, "QUICK MATCH", UIFactory.Accent);
        Mode(2, "CREATE ROOM", UIFactory.TeamBlue);
        Mode(3, "JOIN ROOM", UIFactory.TeamBlue);
        Mode(4, "RANKED", GuideKit.Raised);
        return kit.Button(screen, "LAN  ·  SAME NETWORK", GuideKit.PanelFill, UIFactory.TextPrimary, size * new Vector2(0f, -0.36f),
            size * new Vector2(0.32f, 0.12f), Font(size.Y, 0.036f, 9));

        void Mode(int place, string caption, Color top)
        {
            // Places 0 to 4 run from -0.38 to 0.38 in steps of 0.19; cards 0.18 wide leave a gap
            // of 0.01. In Arabic place 0 is at the right.
            float x = side * (-0.38f + 0.19f * place);
            kit.Image(screen, "Card", kit.Card, BarFill, size * new Vector2(x, 0.05f), size * new Vector2(0.18f, 0.5f));
            // Its upper edge, 0.22 + 0.08 = 0.3, meets the card's, 0.05 + 0.25.
            kit.Image(screen, "Top", kit.Card, top, size * new Vector2(x, 0.22f), size * new Vector2(0.18f, 0.16f));
            kit.Latin(screen, caption, Font(size.Y, 0.032f, 9), UIFactory.TextPrimary, size * new Vector2(x, 0.07f), size * new Vector2(0.171f, 0.07f));
        }
    }
}
