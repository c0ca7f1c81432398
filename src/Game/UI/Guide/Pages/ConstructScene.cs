/*
 * Plays an 11.6 second film in two parts. In the first 3 seconds the command center is tapped and
 * a dozer ordered; then the player picks a power plant, drags its ghost to the site and confirms,
 * and the dozer builds it. Build lays out the field and three decks in the same spot, then the
 * hand that taps them. Pose handles the first part and passes the time less 3 seconds to
 * PoseConstruction, which ends in PoseWork, so most constants count from that point. Hand and
 * pictures meet only by their times.
 */
namespace Drovnik;

/// <summary>The command center makes a dozer; then a building is chosen, dragged onto free ground and confirmed, and the dozer raises it.</summary>
public sealed class ConstructScene : GuideScene
{
    private const float CentreTap = 0.7f, DozerTap = 1.6f, DozerOut = 1.9f, UnitsClosed = 2.6f;
    /// <summary>How long the dozer's own film takes; the times below count from its end.</summary>
    private const float DozerSeconds = 3f;
    /// <summary>
    /// Confirmed falls 0.2 seconds after the tap, when the ghost starts to fade and the site opens.
    /// The dozer needs until WorkFrom to arrive.
    /// </summary>
    private const float RailTap = 0.8f, CardTap = 1.8f, ConfirmTap = 3.7f, Confirmed = 3.9f, WorkFrom = 5.1f, WorkTo = 7.3f;
    private const float BarWidth = 164f;

    private static readonly Vector2 GhostFrom = new(40f, 90f), Site = new(250f, 70f), Centre = new(-470f, 130f), DozerFrom = new(-380f, -40f);
    private static readonly Vector2 CardSize = new(164f, 116f), PictureAt = new(0f, 16f);
    private static readonly Color DeckFill = new(0.08f, 0.1f, 0.14f, 0.94f);
    /// <summary>
    /// The first is the one that can be picked. It must stay the power plant, as the ghost, the
    /// finished building and the heading are fixed to it.
    /// </summary>
    private static readonly BuildingKind[] Choices =
        [BuildingKind.PowerPlant, BuildingKind.Barracks, BuildingKind.SupplyDepot, BuildingKind.WarFactory];

    private readonly UiImage[] _dust = new UiImage[4];
    private MockButton _dozerCard = null!, _rail = null!, _card = null!, _confirm = null!;
    private UiGroup _units = null!, _cards = null!, _placing = null!, _ghost = null!;
    private UiImage _building = null!, _scaffold = null!, _progress = null!, _progressBack = null!, _flash = null!, _dozer = null!, _ring = null!;
    private Pointer _hand = null!;

    public ConstructScene() : base(GuideScreen.BaseChapter, "جرافة البناء بتبني كل شي", "{hud.rail.build}  ·  اختار المبنى  ·  حطه على مكان أخضر  ·  {hud.card.build}",
        "THE COMMAND CENTER MAKES DOZERS  ·  DOZERS BUILD ALL", "{hud.rail.build}  ·  PICK A BUILDING  ·  PUT IT ON A GREEN PLACE  ·  {hud.card.build}") =>
        Period = DozerSeconds + 8.6f;

    protected override void Build()
    {
        BuildField();
        _rail = Kit.RailButton(Page, UIIcons.Build, "BUILD", new Vector2(-620f, 60f), 100f);
        BuildUnits();
        BuildCards();
        BuildPlacing();

        // The targets are read from the buttons, so the hand follows a moved card, but it must be
        // made after them. Their positions count within their decks and the hand's within the
        // page, so the decks' origin has to stay at the page's.
        Vector2 dozer = _dozerCard.Rect.Position, rail = _rail.Rect.Position, card = _card.Rect.Position, confirm = _confirm.Rect.Position;
        Vector2 aside = new(12f, -6f), grip = new(0f, -20f);
        _hand = Kit.Pointer(Page, 140f)
            .From(0f, Centre + new Vector2(160f, -200f)).Move(0.5f, Centre + aside).Tap(CentreTap, Centre)
            .Move(1.2f, Centre + aside).Move(1.5f, dozer + aside).Tap(DozerTap, dozer)
            .After(DozerSeconds).Move(0.6f, rail + aside).Tap(RailTap, rail)
            .Move(1.6f, card + aside).Tap(CardTap, card)
            .Move(2.3f, GhostFrom + grip).Down(2.4f, GhostFrom + grip).Drag(3.1f, Site + grip).Up(3.2f, Site + grip)
            .Move(3.5f, confirm + aside).Tap(ConfirmTap, confirm).Leave(4.4f, confirm + new Vector2(160f, -160f));
    }

    private void BuildField()
    {
        UiRect field = Kit.Field(Page, Vector2.Zero, new Vector2(1380f, 470f));
        _ring = Kit.Image(field, "Ring", GuideArt.Ring, UIFactory.SelectionGreen, Centre + new Vector2(0f, -30f), new Vector2(250f, 130f));
        _dozer = Kit.Unit(field, UnitKind.Constructor, Team.Player, Centre, 130f); // behind the building, out of which it drives
        Kit.Building(field, BuildingKind.CommandCenter, Centre, 200f, Team.Player);
        _scaffold = Kit.Image(field, "Scaffold", GuideArt.Outline, UIFactory.Accent, Site, new Vector2(200f, 150f));
        _building = Kit.Building(field, BuildingKind.PowerPlant, Site + new Vector2(0f, 10f), 210f, Team.Player);
        // Lets PoseWork uncover the building bit by bit through Fill.
        _building.Mode = ImageMode.FillVertical;
        _progressBack = Kit.Image(field, "ProgressBack", Kit.Card, new Color(0.05f, 0.06f, 0.08f, 0.9f), Site + new Vector2(0f, -100f), new Vector2(170f, 14f));
        // Placed by its left end, half its width from the middle, so that it grows to the right.
        // The back is 170 wide and leaves a rim of 3 on either side.
        _progress = GuideMeters.Bar(Kit, field, "Progress", UIFactory.Accent, Site + new Vector2(-BarWidth / 2f, -100f), new Vector2(BarWidth, 8f));
        for (int puff = 0; puff < _dust.Length; puff++)
            _dust[puff] = Kit.Image(field, "Dust", GuideArt.Glow, new Color(0.7f, 0.64f, 0.52f), Site, new Vector2(80f, 60f));
        _flash = Kit.Image(field, "Flash", GuideArt.Glow, Color.White, Site, new Vector2(320f));

        UiRect ghost = Kit.Rect(field, "Ghost", GhostFrom, Vector2.Zero);
        // One group for footprint, edge and picture, so that a single alpha fades them together.
        _ghost = ghost.Owner.Add<UiGroup>();
        Kit.Image(ghost, "Footprint", Kit.Card, new Color(0.45f, 1f, 0.72f, 0.28f), Vector2.Zero, new Vector2(200f, 140f));
        Kit.Image(ghost, "Edge", GuideArt.Outline, UIFactory.SelectionGreen, Vector2.Zero, new Vector2(200f, 140f));
        Kit.Building(ghost, BuildingKind.PowerPlant, new Vector2(0f, 10f), 190f, Team.Player).Color = Color.White.WithAlpha(0.55f);
    }

    private void BuildUnits()
    {
        UiRect deck = Deck("Units", out _units);
        Heading(deck, "COMMAND CENTER");
        // The price comes from the unit's profile, so the card follows a changed cost.
        _dozerCard = Card(deck, 0, "DOZER", UnitProfile.For(UnitKind.Constructor).Cost);
        Kit.Unit(_dozerCard.Face.Rect, UnitKind.Constructor, Team.Player, PictureAt, 74f);
    }

    private void BuildCards()
    {
        UiRect deck = Deck("Cards", out _cards);
        for (int i = 0; i < Choices.Length; i++)
        {
            BuildingProfile profile = BuildingProfile.For(Choices[i]);
            MockButton card = Card(deck, i, profile.DisplayName, profile.Credits);
            UiImage picture = Kit.Building(card.Face.Rect, Choices[i], PictureAt, 74f, Team.Player);
            // Keeps the first card for the hand and the press; the others get a dimmed picture and
            // a lock.
            if (i == 0)
            {
                _card = card;
                continue;
            }
            picture.Color = Color.White.WithAlpha(0.35f);
            Kit.Image(card.Face.Rect, "Lock", UIIcons.Lock, UIFactory.TextSecondary, new Vector2(52f, 34f), new Vector2(26f));
        }
    }

    private MockButton Card(UiRect deck, int place, string name, int credits)
    {
        // Cards stand 180 apart and are 164 wide, a gap of 16. Places 0 to 3 put them at -190,
        // -10, 170 and 350, which fills the deck of 760. The button's own caption stays empty,
        // because name and price are set lower on the face.
        MockButton card = Kit.Button(deck, "", GuideKit.Dark, UIFactory.TextPrimary, new Vector2(-190f + 180f * place, -140f), CardSize, 12);
        UiRect face = card.Face.Rect;
        Kit.Latin(face, name, 14, UIFactory.TextPrimary, new Vector2(0f, -29f), new Vector2(160f, 20f));
        Kit.Image(face, "Coin", UIIcons.Credits, UIFactory.Accent, new Vector2(-26f, -46f), new Vector2(15f));
        GuideMeters.Figures(Kit, face, GuideMeters.Price(credits), 14, UIFactory.Accent, -14f, -46f, 70f);
        return card;
    }

    private void BuildPlacing()
    {
        UiRect deck = Deck("Placing", out _placing);
        Heading(deck, "PLACING  ·  POWER PLANT");
        // Kept because the hand taps it; the other two are there to be seen.
        _confirm = Choice("Tick", UIIcons.Confirm, 50f, "BUILD", -100f, UIFactory.SelectionGreen, GuideKit.Ink);
        Choice("Rotate", UIIcons.Rotate, 46f, "ROTATE", 80f, GuideKit.Dark, UIFactory.TextPrimary);
        Choice("Cancel", UIIcons.Cancel, 44f, "CANCEL", 260f, GuideKit.Dark, UIFactory.TextPrimary);

        MockButton Choice(string name, Sprite icon, float size, string caption, float x, Color face, Color ink)
        {
            MockButton button = Kit.Button(deck, "", face, ink, new Vector2(x, -140f), CardSize, 12);
            Kit.Image(button.Face.Rect, name, icon, ink, new Vector2(0f, 14f), new Vector2(size));
            Kit.Latin(button.Face.Rect, caption, 16, ink, new Vector2(0f, -36f), new Vector2(160f, 22f));
            return button;
        }
    }

    private UiRect Deck(string name, out UiGroup group)
    {
        // The decks overlap, and the alpha of their groups decides in Pose which of them shows.
        group = Kit.Layer(Page, name);
        UiRect deck = GuideKit.RectOf(group);
        Kit.Image(deck, "Deck", Kit.Card, DeckFill, new Vector2(80f, -140f), new Vector2(760f, 136f));
        return deck;
    }

    private void Heading(UiRect deck, string text) =>
        Kit.Latin(deck, text, 16, UIFactory.Accent, new Vector2(80f, -52f), new Vector2(500f, 24f));

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        _hand.Play(time);
        _dozerCard.Press(Anim.Press(time, DozerTap));
        _units.Alpha = Anim.Window(time, 0.9f, UnitsClosed, 0.2f);
        // The ring opens just after the tap on the command center and closes as its deck does.
        GuideKit.Scale(_ring, Anim.Back(Anim.Seg(time, 0.8f, 1.1f)) * (1f - Anim.Seg(time, UnitsClosed - 0.2f, UnitsClosed)));
        // Negative for the first 3 seconds, when the steps there haven't begun and rest at their
        // start.
        PoseConstruction(time - DozerSeconds);
    }

    private void PoseConstruction(float time)
    {
        _rail.Press(Anim.Press(time, RailTap));
        _card.Press(Anim.Press(time, CardTap));
        _confirm.Press(Anim.Press(time, ConfirmTap));
        _cards.Alpha = Anim.Seg(time, 1f, 1.2f) * (1f - Anim.Seg(time, 2.05f, 2.25f));
        // Fades in during the same 0.2 seconds in which the building cards fade out, so one deck
        // gives way to the other. The ghost comes and goes with its deck.
        _placing.Alpha = _ghost.Alpha = Anim.Seg(time, 2.05f, 2.25f) * (1f - Anim.Seg(time, Confirmed, 4.1f));
        // The same 2.4 to 3.1 as the hand's drag, or the ghost would slip from the finger.
        GuideKit.Place(_ghost, Anim.Lerp(GhostFrom, Site, Anim.Smooth(Anim.Seg(time, 2.4f, 3.1f))));
        PoseWork(time);
    }

    private void PoseWork(float time)
    {
        float shake = time is > WorkFrom and < WorkTo ? 3f * MathF.Sin(14f * time) : 0f;
        // The dozer leaves while its deck is still open, so this starts at -1.1 and ends at 0.2,
        // which is 1.9 to 3.2 seconds of the film.
        float driven = Anim.Smooth(Anim.Seg(time, DozerOut - DozerSeconds, 0.2f));
        Vector2 ready = Anim.Lerp(Centre, DozerFrom, driven);
        // The second leg starts from the result of the first. That is at rest in DozerFrom long
        // before 4, so the two join without a jump; the dozer stops at (60, 40), left of the site.
        Vector2 dozer = Anim.Lerp(ready, Site + new Vector2(-190f, -30f), Anim.Smooth(Anim.Seg(time, 4f, WorkFrom)));
        GuideKit.Place(_dozer, dozer + new Vector2(0f, shake));
        // Hidden in the command center until it moves off.
        GuideKit.Fade(_dozer, driven > 0f ? 1f : 0f);

        float built = Anim.Seg(time, WorkFrom, WorkTo);
        // From 3.9 to 5.1 the site is open but nothing is built: the scaffold and an empty bar
        // wait for the dozer. At 7.3 both go and the full building stays until the film starts
        // over.
        bool begun = time > Confirmed, atWork = begun && built < 1f;
        _building.Fill = built;
        _building.Enabled = begun;
        GuideKit.Fade(_scaffold, atWork ? 0.9f : 0f);
        _progress.Enabled = _progressBack.Enabled = atWork;
        GuideMeters.Grow(_progress, BarWidth * built);
        for (int puff = 0; puff < _dust.Length; puff++)
        {
            float risen = Anim.Part(1.8f * time + 0.25f * puff);
            // The four puffs stand 60 apart, from -90 to 90 about the site, and rise by 40.
            GuideKit.Place(_dust[puff], Site + new Vector2(-90f + 60f * puff, -60f + 40f * risen));
            GuideKit.Scale(_dust[puff], 0.5f + risen);
            GuideKit.Fade(_dust[puff], built is > 0f and < 1f ? 0.4f * (1f - risen) : 0f);
        }

        float flash = Anim.Seg(time, WorkTo, 7.9f);
        // Without the lower bound the flash would glow at 0.7 from the start of the film, as it is
        // brightest at share 0.
        GuideKit.Fade(_flash, flash is > 0f and < 1f ? 0.7f * (1f - flash) : 0f);
        GuideKit.Scale(_flash, 0.4f + flash);
    }
}
