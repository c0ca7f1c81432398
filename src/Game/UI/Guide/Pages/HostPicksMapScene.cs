namespace Drovnik;

/// <summary>The host chooses the map, its size and the number of commanders.</summary>
public sealed class HostPicksMapScene : GuideScene
{
    private const float IslandSize = 340f, ChosenAfter = 0.15f;
    private const float SizeTap = 3.7f, FirstSeatTap = 4.6f, SeatTapEvery = 0.6f;
    private const int FewestSeats = 2, MostSeats = 6, SeatTaps = MostSeats - FewestSeats;

    private static readonly Vector2 IslandAt = new(0f, 26f);
    private static readonly string[] Theatres = ["CROWN ISLAND", "ASHFORD BASIN", "IRONVEIL PASS"];
    private static readonly string[] Sizes = ["SKIRMISH", "STANDARD", "EXPANSE"];
    /// <summary>By the number of commanders.</summary>
    private static readonly string[] Players =
        ["", "", "COMMANDERS  ·  2", "COMMANDERS  ·  3", "COMMANDERS  ·  4", "COMMANDERS  ·  5", "COMMANDERS  ·  6"];
    /// <summary>When the second, the third and again the first map is tapped.</summary>
    private static readonly float[] Taps = [1f, 1.9f, 2.8f];

    private readonly MockButton[] _theatres = new MockButton[Theatres.Length], _sizes = new MockButton[Sizes.Length];
    private readonly MockButton[] _seatCards = new MockButton[MostSeats];
    private readonly UiImage[] _pips = new UiImage[MostSeats];
    // The first map with 2 to 6 seats, then the two others with 2.
    private readonly Sprite?[] _pictures = new Sprite?[7];
    private readonly Vector2[][] _starts = new Vector2[7][];
    private MockButton _players = null!;
    private UiImage _island = null!;
    private UiText _mapName = null!;
    private Pointer _hand = null!;

    public HostPicksMapScene() : base(GuideScreen.FriendsChapter, "المضيف يختار الخريطة والحجم", "وزر {lobby.seats} لعدد القادة من 2 إلى 6",
        "THE HOST PICKS THE MAP AND ITS SIZE", "THE ARROWS AT {lobby.seats} GO FROM 2 TO 6") => Period = 7.6f;

    protected override void Build()
    {
        BuildChoices();
        BuildIsland();
        BuildCommanders();

        Vector2 players = _players.Rect.Position;
        _hand = Kit.Pointer(Page, 130f).From(0f, new Vector2(-200f, -260f));
        for (int tap = 0; tap < Taps.Length; tap++)
            _hand.Tap(Taps[tap], TappedMap(tap).Rect.Position);
        _hand.Tap(SizeTap, _sizes[2].Rect.Position);
        for (int tap = 0; tap < SeatTaps; tap++)
            _hand.Tap(FirstSeatTap + SeatTapEvery * tap, players);
        _hand.Leave(7.1f, players + new Vector2(140f, -200f));
    }

    private void BuildChoices()
    {
        Kit.Image(Page, "Theatre", Kit.Card, GuideKit.PanelFill, new Vector2(-480f, 0f), new Vector2(400f, 450f));
        GuideMini.Left(Kit, Page, "THEATRE", 15, GuideKit.Dim, -656f, 196f, 350f);
        for (int i = 0; i < _theatres.Length; i++)
            _theatres[i] = Kit.Button(Page, Theatres[i], GuideKit.Dark, UIFactory.TextPrimary, new Vector2(-480f, 146f - 60f * i), new Vector2(350f, 48f), 20);
        GuideMini.Left(Kit, Page, "MAP SIZE", 15, GuideKit.Dim, -656f, -46f, 350f);
        for (int i = 0; i < _sizes.Length; i++)
            _sizes[i] = Kit.Button(Page, Sizes[i], GuideKit.Dark, UIFactory.TextPrimary, new Vector2(-598f + 118f * i, -96f), new Vector2(110f, 48f), 15);
        Note("كل ما كبرت الخريطة", -164f);
        Note("طالت المعركة", -192f);

        void Note(string line, float y) =>
            Kit.Arabic(Page, line, 19, UIFactory.TextSecondary, new Vector2(-480f, y), new Vector2(360f, 40f), heavy: false);
    }

    private void BuildIsland()
    {
        _island = Kit.Image(Page, "Island", GuideArt.Glow, new Color(0.25f, 0.45f, 0.3f), IslandAt, new Vector2(IslandSize));
        for (int seat = 0; seat < _pips.Length; seat++)
        {
            _pips[seat] = Kit.Image(Page, "Pip", GuideArt.Disc, UIFactory.TeamColour((Team)seat), IslandAt, new Vector2(24f));
            Kit.Image(_pips[seat].Rect, "Rim", GuideArt.ThinRing, Color.White, Vector2.Zero, new Vector2(34f));
        }
        _mapName = Kit.Latin(Page, Theatres[0], 24, UIFactory.TextPrimary, new Vector2(0f, -178f), new Vector2(400f, 34f));
        for (int slot = 0; slot < _pictures.Length; slot++)
        {
            int map = Math.Max(slot - SeatTaps, 0);
            _starts[slot] = new Vector2[MostSeats];
            Kit.IslandInto(_pictures, slot, map, map == 0 ? FewestSeats + slot : FewestSeats, _starts[slot]);
        }
    }

    private void BuildCommanders()
    {
        Kit.Image(Page, "Commanders", Kit.Card, GuideKit.PanelFill, new Vector2(480f, 0f), new Vector2(400f, 450f));
        GuideMini.Left(Kit, Page, "COMMANDERS", 15, GuideKit.Dim, 304f, 196f, 175f);
        _players = Kit.Button(Page, Players[FewestSeats], GuideKit.Dark, UIFactory.TextPrimary, new Vector2(576f, 194f), new Vector2(170f, 42f), 16);
        for (int seat = 0; seat < _seatCards.Length; seat++)
        {
            string caption = seat switch { 0 => "VORAN  ·  HOST", 1 => GuideMini.FriendName, _ => "MACHINE  ·  MEDIUM" };
            MockButton card = Kit.Button(Page, caption, GuideKit.Dark, UIFactory.TextPrimary, new Vector2(480f, 128f - 58f * seat), new Vector2(350f, 46f), 15);
            UIFactory.Stretch(card.Label.Rect, left: 28f, right: 14f);
            card.Label.Owner.Get<LocText>()!.SetAnchor(TextAlign.MiddleLeft);
            Kit.Image(card.Face.Rect, "Side", Kit.Card, UIFactory.TeamColour((Team)seat), new Vector2(-160f, 0f), new Vector2(10f, 34f));
            _seatCards[seat] = card;
        }
    }

    private MockButton TappedMap(int tap) => _theatres[(tap + 1) % _theatres.Length];

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        int map = 0;
        for (int tap = 0; tap < Taps.Length; tap++)
            if (time >= Taps[tap] + ChosenAfter)
                map = (tap + 1) % Theatres.Length;
        int seats = FewestSeats + Anim.Count(time, FirstSeatTap + ChosenAfter, SeatTapEvery, SeatTaps);

        Choose(_theatres, map);
        Choose(_sizes, time < SizeTap + ChosenAfter ? 1 : 2);
        GuideText.Say(_mapName, Theatres[map]);
        _players.Caption(Players[seats]);
        for (int seat = 0; seat < _seatCards.Length; seat++)
            _seatCards[seat].Show(seat < seats);
        ShowMap(time, map == 0 ? seats - FewestSeats : SeatTaps + map, seats);

        for (int tap = 0; tap < Taps.Length; tap++)
            TappedMap(tap).Press(Anim.Press(time, Taps[tap]));
        _sizes[2].Press(Anim.Press(time, SizeTap));
        int seatTap = Math.Max(Anim.Count(time, FirstSeatTap, SeatTapEvery, SeatTaps) - 1, 0);
        _players.Press(Anim.Press(time, FirstSeatTap + SeatTapEvery * seatTap));
        _hand.Play(time);
    }

    private void ShowMap(float time, int slot, int seats)
    {
        if (_pictures[slot] is { } picture)
            (_island.Sprite, _island.Color) = (picture, Color.White);
        for (int seat = 0; seat < _pips.Length; seat++)
        {
            Vector2 start = _starts[slot][seat];
            _pips[seat].Owner.Active = _pictures[slot] != null && seat < seats && start.X >= 0f;
            GuideKit.Place(_pips[seat], IslandAt + (start - new Vector2(0.5f)) * IslandSize);
            GuideKit.Scale(_pips[seat], 1f + 0.12f * Anim.Beat(time, 0.6f, 0f));
        }
    }

    private static void Choose(MockButton[] buttons, int chosen)
    {
        for (int i = 0; i < buttons.Length; i++)
            buttons[i].Paint(i == chosen ? UIFactory.Accent : GuideKit.Dark, i == chosen ? GuideKit.InkOnAccent : UIFactory.TextPrimary);
    }
}
