/*
 * Demonstrates three steppers, for the map, its size and the commanders, with a preview island and
 * seat cards that follow them. Build prepares a picture and start points for each combination that
 * will be shown, then scripts the pointer from the steppers' positions. Pose turns the time into
 * the chosen map, size and seat count, writes them to the steppers, and hands the matching picture
 * slot to ShowMap. The tap times are shared by the pointer, the button presses and the results,
 * and each result follows its tap by ChosenAfter.
 */
namespace Drovnik;

/// <summary>The host's arrows choose the map, its size and the number of commanders.</summary>
public sealed class HostPicksMapScene : GuideScene
{
    private const float IslandSize = 330f, ChosenAfter = 0.15f, PopSeconds = 0.35f;
    private const float SizeTap = 3.7f, FirstSeatTap = 4.6f, SeatTapEvery = 0.6f;
    /// <summary>
    /// SeatTaps is 4, which is also the slot of the first map with all six seats. The slots of the
    /// other maps therefore begin at 5.
    /// </summary>
    private const int FewestSeats = 2, MostSeats = 6, SeatTaps = MostSeats - FewestSeats;

    private static readonly Vector2 IslandAt = new(-290f, 62f);
    private static readonly string[] Theatres = ["CROWN ISLAND", "ASHFORD BASIN", "IRONVEIL PASS"];
    private static readonly string[] Seats = ["2", "3", "4", "5", "6"];
    /// <summary>When the second, the third and again the first map is chosen.</summary>
    private static readonly float[] Taps = [1f, 1.9f, 2.8f];

    /// <summary>A choice that its arrows step through.</summary>
    private readonly record struct Stepper(MockButton Next, UiText Value);

    private readonly UiImage[] _seatCards = new UiImage[MostSeats], _pips = new UiImage[MostSeats];
    // The first map with 2 to 6 seats, then the two others with 2.
    private readonly Sprite?[] _pictures = new Sprite?[7];
    private readonly Vector2[][] _starts = new Vector2[7][];
    private Stepper _map, _size, _players;
    private UiImage _island = null!;
    private Pointer _hand = null!;

    public HostPicksMapScene() : base(GuideScreen.FriendsChapter, "المضيف يختار الخريطة والحجم", "وأسهم {lobby.seats} لعدد القادة من 2 إلى 6",
        "THE HOST PICKS THE MAP AND ITS SIZE", "THE ARROWS AT {lobby.seats} GO FROM 2 TO 6  ·  LARGE MAPS MEAN LONG BATTLES") => Period = 7.6f;

    protected override void Build()
    {
        BuildIsland();
        for (int seat = 0; seat < _seatCards.Length; seat++)
            _seatCards[seat] = SeatCard(seat);
        _map = AddStepper("MAP", Theatres[0], -430f, 500f);
        _size = AddStepper("MAP SIZE", "STANDARD", 60f, 440f);
        _players = AddStepper("COMMANDERS", Seats[0], 490f, 380f);

        // Read from the finished buttons, so the steppers have to be added first. The taps below
        // are given in rising time: three on the map, one on the size at 3.7 seconds, then four on
        // the commanders from 4.6 to 6.4.
        Vector2 map = _map.Next.Rect.Position, size = _size.Next.Rect.Position, players = _players.Next.Rect.Position;
        _hand = Kit.Pointer(Page, 110f).From(0f, map + new Vector2(160f, -120f));
        foreach (float tap in Taps)
            _hand.Tap(tap, map);
        _hand.Tap(SizeTap, size);
        for (int tap = 0; tap < SeatTaps; tap++)
            _hand.Tap(FirstSeatTap + SeatTapEvery * tap, players);
        _hand.Leave(7.1f, players + new Vector2(140f, -200f));
    }

    private void BuildIsland()
    {
        // A plain green glow holds the place until ShowMap finds a picture.
        _island = Kit.Image(Page, "Island", GuideArt.Glow, new Color(0.25f, 0.45f, 0.3f), IslandAt, new Vector2(IslandSize));
        for (int seat = 0; seat < _pips.Length; seat++)
        {
            _pips[seat] = Kit.Image(Page, "Pip", GuideArt.Disc, UIFactory.TeamColour((Team)seat), IslandAt, new Vector2(24f));
            Kit.Image(_pips[seat].Rect, "Rim", GuideArt.ThinRing, Color.White, Vector2.Zero, new Vector2(34f));
        }
        for (int slot = 0; slot < _pictures.Length; slot++)
        {
            // Slots 0 to 4 are map 0 with 2 to 6 seats, slot 5 is map 1 and slot 6 is map 2, both
            // with 2 seats. ShowMap's caller uses the same layout, so the two must change
            // together.
            int map = Math.Max(slot - SeatTaps, 0);
            // Always six long, whatever the seat count, because ShowMap reads a start for each
            // pip.
            _starts[slot] = new Vector2[MostSeats];
            Kit.IslandInto(_pictures, slot, map, map == 0 ? FewestSeats + slot : FewestSeats, _starts[slot]);
        }
        Note("كل ما كبرت الخريطة", 76f);
        Note("طالت المعركة", 48f);

        void Note(string line, float y) =>
            Kit.Arabic(Page, line, 19, UIFactory.TextSecondary, new Vector2(-580f, y), new Vector2(220f, 40f), heavy: false);
    }

    /// <summary>Two rows of three, as in the room.</summary>
    private UiImage SeatCard(int seat)
    {
        // The remainder picks the column and the whole division the row. Seat 4 is column 1 of row
        // 1, at (312, -26).
        Vector2 size = new(222f, 158f), at = new(190f + 244f * (seat % 3 - 0.5f), 150f - 176f * (seat / 3));
        string caption = seat switch { 0 => "VORAN  ·  HOST", 1 => GuideMini.FriendName, _ => "MACHINE  ·  MEDIUM" };
        UiImage card = Kit.Image(Page, "Seat", Kit.Card, GuideKit.Dark, at, size);
        Kit.Image(card.Rect, "Side", Kit.Card, UIFactory.TeamColour((Team)seat), new Vector2(0f, 42f), new Vector2(size.X, 74f));
        Kit.Unit(card.Rect, UnitKind.Vanguard, (Team)seat, new Vector2(0f, 18f), 110f);
        Kit.Latin(card.Rect, caption, 16, UIFactory.TextPrimary, new Vector2(0f, -55f), new Vector2(size.X - 16f, 26f));
        return card;
    }

    /// <summary>The first lies where the player begins to read, as in the room.</summary>
    private Stepper AddStepper(string label, string value, float x, float width)
    {
        const float y = -170f;
        // ReadingSide is multiplied into the stepper's place and into its arrows', so the row and
        // each pair of arrows turn round together.
        float side = GuideMini.ReadingSide, middle = side * x;
        Kit.Image(Page, "Stepper", Kit.Card, GuideKit.PanelFill, new Vector2(middle, y), new Vector2(width, 102f));
        Kit.Latin(Page, label, 15, GuideKit.Dim, new Vector2(middle, y + 35f), new Vector2(width - 20f, 24f));
        UiText text = Kit.Latin(Page, value, 26, UIFactory.TextPrimary, new Vector2(middle, y - 11f), new Vector2(width - 170f, 52f));
        Arrow("<", -1f);
        // Only the forward arrow is kept, as it is the one that gets pressed.
        return new Stepper(Arrow(">", 1f), text);

        MockButton Arrow(string sign, float end) => Kit.Button(Page, sign, GuideKit.Dark, UIFactory.TextPrimary,
            new Vector2(middle + side * end * (width / 2f - 46f), y - 11f), new Vector2(68f, 58f), 28);
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        // The press follows the tap at once, the result 0.15 seconds later, so two numbers are
        // needed. At 2 seconds the second tap is being pressed, but map 1 still shows until 2.05.
        // The remainder brings the third tap back to map 0, the only one with pictures for more
        // than 2 seats.
        int map = 0, mapTap = 0;
        for (int tap = 0; tap < Taps.Length; tap++)
        {
            if (time >= Taps[tap])
                mapTap = tap;
            if (time >= Taps[tap] + ChosenAfter)
                map = (tap + 1) % Theatres.Length;
        }
        // Counts the taps whose result has arrived. At 5.4 seconds those of 4.6 and 5.2 have,
        // which makes 4 seats.
        int seats = FewestSeats + Anim.Count(time, FirstSeatTap + ChosenAfter, SeatTapEvery, SeatTaps);

        GuideText.Say(_map.Value, Theatres[map]);
        GuideText.Say(_size.Value, time < SizeTap + ChosenAfter ? "STANDARD" : "EXPANSE");
        GuideText.Say(_players.Value, Seats[seats - FewestSeats]);
        for (int seat = 0; seat < _seatCards.Length; seat++)
            GuideKit.Scale(_seatCards[seat], seat < FewestSeats ? 1f : Popped(time, FirstSeatTap + SeatTapEvery * (seat - FewestSeats)));
        // For map 0 the slot follows the seat count. The others have a single slot each, so they
        // may only be shown while 2 seats are chosen.
        ShowMap(time, map == 0 ? seats - FewestSeats : SeatTaps + map, seats);

        _map.Next.Press(Anim.Press(time, Taps[mapTap]));
        _size.Next.Press(Anim.Press(time, SizeTap));
        // Finds the latest tap that has begun: at 5.5 seconds two have, so the index is 1 and the
        // press belongs to 5.2. The lower limit keeps it on the first tap before any has begun.
        int seatTap = Math.Max(Anim.Count(time, FirstSeatTap, SeatTapEvery, SeatTaps) - 1, 0);
        _players.Next.Press(Anim.Press(time, FirstSeatTap + SeatTapEvery * seatTap));
        _hand.Play(time);
    }

    /// <summary>How far something has sprung up that a tap brings.</summary>
    private static float Popped(float time, float tap) => Anim.Back(Anim.Seg(time, tap + ChosenAfter, tap + ChosenAfter + PopSeconds));

    private void ShowMap(float time, int slot, int seats)
    {
        float scale = 0.78f + 0.22f * Popped(time, SizeTap);
        // Without a picture for this slot the island keeps what it showed last. The colour turns
        // white so that the glow's green doesn't tint the picture.
        if (_pictures[slot] is { } picture)
            (_island.Sprite, _island.Color) = (picture, Color.White);
        GuideKit.Scale(_island, scale);
        for (int seat = 0; seat < _pips.Length; seat++)
        {
            Vector2 start = _starts[slot][seat];
            // A pip needs a picture beneath it, a seat in play and a start whose X isn't negative.
            _pips[seat].Owner.Active = _pictures[slot] != null && seat < seats && start.X >= 0f;
            // The offset from the centre grows with the island, so the pips stay on their starts
            // when the size changes. A start at (0.8, 0.5) lies 77 to the right of the centre at
            // scale 0.78, and 99 at full size.
            GuideKit.Place(_pips[seat], IslandAt + (start - new Vector2(0.5f)) * IslandSize * scale);
            GuideKit.Scale(_pips[seat], 1f + 0.12f * Anim.Beat(time, 0.6f, 0f));
        }
    }
}
