/*
 * Builds the guide's small match room, seen either by the host or by a guest. WarRoom draws three
 * panels for the map, the players and the facts of the match, then has AddSeat fill one row for
 * each seat and store its parts in the returned Room. Callers change names, states and cards
 * through that object. Unlike the multiplayer screen, the panels keep their sides in Arabic.
 */
namespace Drovnik;

public static partial class GuideMini
{
    /// <summary>
    /// Length of the row arrays and the limit of rows drawn. Four rows also just fill the panel, so
    /// raising it needs a new layout in AddSeat.
    /// </summary>
    private const int MostRows = 4;

    /// <summary>What changes in a match room. Rows that aren't drawn stay empty.</summary>
    public sealed class Room
    {
        /// <summary>Starts the battle for the host, tells a guest's readiness.</summary>
        public required MockButton Action { get; init; }
        /// <summary>
        /// Indexed by seat, with the host at 0. With two seats, entries 2 and 3 stay null, here and
        /// in State and Card.
        /// </summary>
        public UiText[] Name { get; } = new UiText[MostRows];
        public UiText[] State { get; } = new UiText[MostRows];
        public UiImage[] Card { get; } = new UiImage[MostRows];
        public required UiText Seats { get; init; }
        /// <summary>Only the host's room shows its address.</summary>
        public UiImage? AddressGlow { get; init; }
        /// <summary>
        /// Null for a guest, as is AddressGlow; test before use.
        /// </summary>
        public UiText? AddressLine { get; init; }
    }

    /// <summary>The room in which a match is prepared, with the host alone in it.</summary>
    public static Room WarRoom(GuideKit kit, UiRect screen, Vector2 size, bool host, int seats)
    {
        Vector2 panel = size * new Vector2(0.305f, 0.56f);
        float h = size.Y, side = 0.325f * size.X, middle = 0.03f * h, top = middle + panel.Y / 2f, bottom = middle - panel.Y / 2f;
        Masthead(kit, screen, size, host ? "YOUR ROOM" : "WAR ROOM", UIFactory.TeamBlue);
        Column(-side, "THEATRE");
        Column(0f, "COMMANDERS");
        Column(side, "THE MATCH");

        kit.Island(screen, 0, seats, new Vector2(-side, middle - 0.02f * h), 0.62f * MathF.Min(panel.X, panel.Y));
        kit.Latin(screen, "CROWN ISLAND", Font(h, 0.032f, 9), UIFactory.TextPrimary, new Vector2(-side, bottom + 0.045f * h), new Vector2(panel.X, 0.06f * h));

        Fact("MAP  ·  CROWN ISLAND", UIFactory.TextSecondary, 0.12f);
        // Initializers run in the order written, so the glow is made before the address and lies
        // behind it. Both sit 0.26 h below the panel's top.
        Room room = new()
        {
            Seats = Fact($"SEATS  ·  1/{seats}", UIFactory.TextSecondary, 0.18f),
            AddressGlow = !host ? null : kit.Image(screen, "AddressGlow", kit.Card, new Color(1f, 0.69f, 0.23f, 0.22f),
                new Vector2(side, top - 0.26f * h), new Vector2(0.94f * panel.X, 0.075f * h)),
            AddressLine = host ? Fact("ADDRESS  ·  " + Address, UIFactory.Accent, 0.26f, leastFont: 7) : null,
            Action = kit.Button(screen, host ? "START BATTLE" : "READY", host ? UIFactory.SelectionGreen : UIFactory.TeamBlue,
                host ? GuideKit.Ink : UIFactory.TextPrimary, new Vector2(0f, -0.39f * h), size * new Vector2(0.34f, 0.12f), Font(h, 0.048f, 9)),
        };
        // Seats beyond MostRows still count in the SEATS figure but get no row.
        for (int seat = 0; seat < Math.Min(seats, MostRows); seat++)
            AddSeat(kit, screen, room, seat, h, top, panel.X);
        return room;

        void Column(float x, string heading)
        {
            Panel(kit, screen, new Vector2(x, middle), panel);
            Heading(kit, screen, size, heading, x, top - 0.045f * h, panel.X);
        }

        // Measures down from the panel's top in shares of the height. The lower leastFont lets the
        // longer address shrink further: at a height of 240 it gets size 7, the other facts 8.
        UiText Fact(string text, Color colour, float down, int leastFont = 8) =>
            Left(kit, screen, text, Font(h, 0.029f, leastFont), colour, side - 0.44f * panel.X, top - down * h, 0.88f * panel.X);
    }

    private static void AddSeat(GuideKit kit, UiRect screen, Room room, int seat, float h, float top, float width)
    {
        float height = 0.1f * h;
        bool host = seat == 0;
        // Rows are 0.118 h apart. Seat 3 ends 0.13 + 0.354 + 0.05 = 0.534 h below the top, inside
        // a panel 0.56 h high.
        UiImage card = kit.Image(screen, "Seat", kit.Card, GuideKit.Dark, new Vector2(0f, top - 0.13f * h - seat * (height + 0.018f * h)),
            new Vector2(0.9f * width, height));
        // The seat's number is used directly as its Team, which gives the strip its colour.
        kit.Image(card.Rect, "Side", kit.Card, UIFactory.TeamColour((Team)seat), new Vector2(-0.43f * width, 0f),
            new Vector2(MathF.Max(0.03f * width, 4f), 0.8f * height));
        room.Card[seat] = card;
        // Both reach across the row, so that they keep to its ends in Arabic too.
        Vector2 middle = new(0.015f * width, 0f), line = new(0.81f * width, height);
        room.Name[seat] = kit.Latin(card.Rect, host ? HostName : "OPEN SEAT", Font(h, 0.034f, 9), UIFactory.TextPrimary, middle, line, TextAlign.MiddleLeft);
        room.State[seat] = kit.Latin(card.Rect, host ? "HOST" : "MACHINE", Font(h, 0.022f, 6),
            host ? UIFactory.SelectionGreen : UIFactory.TextSecondary, middle, line, TextAlign.MiddleRight);
    }
}
