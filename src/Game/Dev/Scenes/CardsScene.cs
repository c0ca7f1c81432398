/*
 * Shows the same strips of cards twice, on a bright left half and a dark right one. Build creates
 * everything once, and the states of the cards are set right then. Their icons and words are not:
 * Fill and Deck only add an action to _texts that sets them. Say runs these actions at the end of
 * Build and again whenever L has switched the language, so no card needs to be built anew.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>
/// The command cards in every state, the rail's small ones, a whole building deck and the control groups, over bright
/// and over dark ground. L changes the language.
/// </summary>
public sealed class CardsScene : StagedScene
{
    private const float Step = 104f, CardWidth = 96f, CardHeight = 112f;

    private static readonly Color Snow = Color.Hex(0xe4e8ea), Night = Color.Hex(0x14181a);

    private readonly Sprite _card = TextureFactory.RoundedRect(48, 10, 0f, Color.White, Color.White, "Dvk_Card");
    private readonly Sprite _badge = TextureFactory.Circle(48, Color.White, "Dvk_Badge", 1.5f);
    /// <summary>
    /// One action for each card that sets its content. A card that adds none stays without words.
    /// </summary>
    private readonly List<Action> _texts = [];

    protected override void Build()
    {
        // Must come before Show, whose cards ask for thumbnails while they are being built.
        UIThumbnails.Initialize(new ModelLibrary());
        AddGround(Color.Hex(0x768058));
        UiCanvas canvas = UiCanvas.Create("Cards", Owner);
        CanvasFit.On(canvas);
        Show(canvas.Rect, "Bright", 0f, Snow);
        Show(canvas.Rect, "Dark", 0.5f, Night);
        // Comes last, as it reaches only the cards that are in _texts by now.
        Say();
    }

    protected override void Update()
    {
        if (!Input.WasPressed(Key.L))
            return;
        Loc.Toggle();
        Say();
    }

    private void Say()
    {
        foreach (Action text in _texts)
            text();
    }

    private void Show(UiRect canvas, string name, float from, Color ground)
    {
        UiImage half = UIFactory.CreateImage(canvas, name, null, ground);
        UIFactory.Stretch(half.Rect);
        // Narrows the stretched image to its half: 0 to 0.5 for the bright one, 0.5 to 1 for the
        // dark. The other anchors and offsets stay as Stretch has set them.
        half.Rect.AnchorMin = new Vector2(from, 0f);
        half.Rect.AnchorMax = new Vector2(from + 0.5f, 1f);

        // The numbers are heights below the upper edge; each strip must end above the next one's
        // start. Two group strips come first: a mixed one with a selection, and one with a single
        // group and none.
        Groups(half.Rect, -28f, [3, 12, 0, 128, 1, 0, 40, 7, 24], selected: 3, haveSelection: true);
        Groups(half.Rect, -100f, [5, 0, 0, 0, 0, 0, 0, 0, 0], selected: -1, haveSelection: false);
        Thumbnails(half.Rect, -188f);
        Symbols(half.Rect, -308f);
        Rail(half.Rect, -452f);
        Deck(half.Rect, -546f);
    }

    private void Groups(UiRect parent, float y, int[] sizes, int selected, bool haveSelection)
    {
        GroupStrip groups = new(parent, _card, Anchors.TopLeft, 36f, y);
        groups.Refresh(sizes, selected, haveSelection, hudUp: true);
    }

    private void Thumbnails(UiRect parent, float y)
    {
        // Pictures are fetched once, here, while names are passed as functions, so that Say reads
        // them in the language of the moment.
        Sprite? Unit(UnitKind kind) => UIThumbnails.Unit(kind, Team.Player);
        Sprite? Building(BuildingKind kind) => UIThumbnails.Building(kind, Team.Player);
        Card(parent, 0, y, Unit(UnitKind.RifleSquad), () => Names.Unit(UnitKind.RifleSquad), () => "120");
        Card(parent, 1, y, Unit(UnitKind.Bulwark), () => Names.Unit(UnitKind.Bulwark), () => "900", active: true, progress: 0.62f, badge: 3);
        Card(parent, 2, y, Unit(UnitKind.Titan), () => Names.Unit(UnitKind.Titan),
            () => L("hud.needs", Names.BuildingShort(BuildingKind.RadarStation)), enabled: false);
        Card(parent, 3, y, Building(BuildingKind.PowerPlant), () => Names.BuildingShort(BuildingKind.PowerPlant), () => "300", enabled: false, badge: 2);
        // The label and the lower line change places here: progress stands above, the name below.
        Card(parent, 4, y, Building(BuildingKind.WarFactory), () => L("hud.card.now", 34), () => Names.BuildingShort(BuildingKind.WarFactory),
            active: true, progress: 0.34f, badge: 1);
        Card(parent, 5, y, Building(BuildingKind.CommandCenter), () => Names.BuildingShort(BuildingKind.CommandCenter), () => "3000", pressed: true);
        Card(parent, 6, y, Unit(UnitKind.Engineer), () => Names.Unit(UnitKind.Engineer), () => "500", active: true, pressed: true, progress: 1f);
    }

    private void Symbols(UiRect parent, float y)
    {
        Card(parent, 0, y, UIIcons.Clear, () => L("hud.card.stop"));
        Card(parent, 1, y, UIIcons.Hostile, () => L("hud.card.open_fire"), active: true);
        Card(parent, 2, y, UIIcons.Build, () => L("hud.card.no_dozer"), enabled: false);
        Card(parent, 3, y, UIIcons.Army, () => L("hud.card.attackmove"), pressed: true);
        Card(parent, 4, y, UIIcons.SelectAll, () => L("hud.card.hull", 71), () => L("hud.card.hp", 1800), progress: 0.71f);
        Card(parent, 5, y, UIIcons.Rally, () => L("hud.card.waypoint"), badge: 12);
        // Disabled and active at once, with progress, to show how the states mix.
        Card(parent, 6, y, UIIcons.Power, () => L("hud.card.power.minus", 40), () => L("hud.card.offline"), enabled: false, active: true, progress: 0.4f);
    }

    private void Rail(UiRect parent, float y)
    {
        (Sprite Icon, string Label)[] buttons =
        [
            (UIIcons.Build, "build"), (UIIcons.SelectAll, "army"), (UIIcons.Box, "drag"),
            (UIIcons.Clear, "clear"), (UIIcons.Menu, "pause"), (UISkin.Icon("strike") ?? UIIcons.Hostile, "strike"),
        ];
        // Buttons are 74 wide at steps of 82, which leaves 8 between them. Button 2 is active, 3
        // pressed and 5 disabled.
        for (int i = 0; i < buttons.Length; i++)
        {
            CommandButton button = new(parent, $"Rail{i}", _card, _badge, new(Anchors.TopLeft, 36f + 82f * i, y, 74f, 62f));
            // Declared inside the loop, so each function below keeps its own label.
            button.SetCompact(true);
            (Sprite icon, string label) = buttons[i];
            Fill(button, icon, () => L("hud.rail." + label));
            button.SetActive(i == 2);
            button.SetPressed(i == 3);
            button.SetEnabled(i != 5);
        }
    }

    /// <summary>As at the beginning of a round.</summary>
    private void Deck(UiRect parent, float y)
    {
        BuildingKind[] kinds = BuildingProfile.DeckKinds;
        for (int i = 0; i < kinds.Length; i++)
        {
            BuildingKind kind = kinds[i];
            BuildingProfile profile = BuildingProfile.For(kind);
            // Only a command centre is taken to stand. The pattern matches a list of exactly that
            // one entry, so a kind that needs anything more is locked.
            bool can = profile.Requires.Length == 0 || profile.Requires is [BuildingKind.CommandCenter];
            // Six to a row, rows 120 apart: the eighth card, i = 7, lands in column 1 at y - 120.
            CommandButton card = NewCard(parent, i % 6, y - 120f * (i / 6));
            card.SetEnabled(can);
            // Requires[0] exists whenever it is read, as an empty list makes can true. Of several
            // needs only the first is named.
            _texts.Add(() => card.SetContent(UIThumbnails.Building(kind, Team.Player), Names.BuildingShort(kind),
                can ? profile.Credits.ToString() : L("hud.needs", Names.BuildingShort(profile.Requires[0]))));
        }
    }

    /// <summary>
    /// A step of 104 leaves 8 between cards of 96; column 2 begins at 36 + 208 = 244.
    /// </summary>
    private CommandButton NewCard(UiRect parent, int column, float y) =>
        new(parent, "Card", _card, _badge, new(Anchors.TopLeft, 36f + Step * column, y, CardWidth, CardHeight));

    private void Card(UiRect parent, int column, float y, Sprite? icon, Func<string> label, Func<string>? cost = null,
        bool enabled = true, bool active = false, bool pressed = false, float progress = -1f, int badge = 0)
    {
        // The setters run once, so a change of language leaves the states alone.
        CommandButton card = NewCard(parent, column, y);
        Fill(card, icon, label, cost);
        card.SetEnabled(enabled);
        card.SetActive(active);
        card.SetProgress(progress);
        card.SetBadge(badge);
        card.SetPressed(pressed);
    }

    /// <summary>
    /// The functions are called inside the action, not here, so each run of Say gets fresh words.
    /// Without a cost, SetContent receives null.
    /// </summary>
    private void Fill(CommandButton card, Sprite? icon, Func<string> label, Func<string>? cost = null) =>
        _texts.Add(() => card.SetContent(icon, label(), cost?.Invoke()));
}
