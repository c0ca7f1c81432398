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
    private readonly List<Action> _texts = [];

    protected override void Build()
    {
        UIThumbnails.Initialize(new ModelLibrary());
        AddGround(Color.Hex(0x768058));
        UiCanvas canvas = UiCanvas.Create("Cards", Owner);
        CanvasFit.On(canvas);
        Show(canvas.Rect, "Bright", 0f, Snow);
        Show(canvas.Rect, "Dark", 0.5f, Night);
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
        half.Rect.AnchorMin = new Vector2(from, 0f);
        half.Rect.AnchorMax = new Vector2(from + 0.5f, 1f);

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
        Sprite? Unit(UnitKind kind) => UIThumbnails.Unit(kind, Team.Player);
        Sprite? Building(BuildingKind kind) => UIThumbnails.Building(kind, Team.Player);
        Card(parent, 0, y, Unit(UnitKind.RifleSquad), ("RIFLE SQUAD", "فصيلة بنادق"), "120");
        Card(parent, 1, y, Unit(UnitKind.Bulwark), ("BATTLE TANK", "دبابة قتال"), "900", active: true, progress: 0.62f, badge: 3);
        Card(parent, 2, y, Unit(UnitKind.Titan), ("NEEDS RADAR STATION", "يحتاج محطة رادار"), "2400", enabled: false);
        Card(parent, 3, y, Building(BuildingKind.PowerPlant), ("NO FUNDS", "لا رصيد"), "300", enabled: false, badge: 2);
        Card(parent, 4, y, Building(BuildingKind.WarFactory), ("34%", "34%"), "FACTORY", progress: 0.34f, badge: 1);
        Card(parent, 5, y, Building(BuildingKind.CommandCenter), ("COMMAND", "القيادة"), "3000", pressed: true);
        Card(parent, 6, y, Unit(UnitKind.Engineer), ("ENGINEER", "مهندس"), "500", active: true, pressed: true, progress: 1f);
    }

    private void Symbols(UiRect parent, float y)
    {
        Card(parent, 0, y, UIIcons.Clear, ("STOP", "توقف"));
        Card(parent, 1, y, UIIcons.Hostile, ("HOLD FIRE", "أوقف النار"), active: true);
        Card(parent, 2, y, UIIcons.Build, ("NO BUILDER", "لا يوجد بنّاء"), enabled: false);
        Card(parent, 3, y, UIIcons.Army, ("ATTACK MOVE", "تقدم بالهجوم"), pressed: true);
        Card(parent, 4, y, UIIcons.SelectAll, ("HULL 71%", "الهيكل 71%"), "1800 HP", progress: 0.71f);
        Card(parent, 5, y, UIIcons.Rally, ("WAYPOINT", "نقطة عبور"), badge: 12);
        Card(parent, 6, y, UIIcons.Power, ("NO POWER", "لا طاقة"), "OFFLINE", enabled: false, active: true, progress: 0.4f);
    }

    private void Rail(UiRect parent, float y)
    {
        (Sprite Icon, (string, string) Label)[] buttons =
        [
            (UIIcons.Build, ("BUILD", "بناء")), (UIIcons.Army, ("ARMY", "الجيش")), (UIIcons.Box, ("BOX", "مربع")),
            (UIIcons.Clear, ("CLEAR", "إلغاء")), (UIIcons.Menu, ("PAUSE", "إيقاف")), (UISkin.Icon("strike") ?? UIIcons.Hostile, ("STRIKE", "قصف")),
        ];
        for (int i = 0; i < buttons.Length; i++)
        {
            CommandButton button = new(parent, $"Rail{i}", _card, _badge, new(Anchors.TopLeft, 36f + 82f * i, y, 74f, 62f));
            button.SetCompact(true);
            Fill(button, buttons[i].Icon, buttons[i].Label, null);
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
            bool can = profile.Requires.Length == 0 || profile.Requires is [BuildingKind.CommandCenter];
            CommandButton card = NewCard(parent, i % 6, y - 120f * (i / 6));
            card.SetEnabled(can);
            _texts.Add(() => card.SetContent(UIThumbnails.Building(kind, Team.Player), Names.BuildingShort(kind),
                can ? profile.Credits.ToString() : Loc.F("hud.needs", Names.BuildingShort(profile.Requires[0]))));
        }
    }

    private CommandButton NewCard(UiRect parent, int column, float y) =>
        new(parent, "Card", _card, _badge, new(Anchors.TopLeft, 36f + Step * column, y, CardWidth, CardHeight));

    private void Card(UiRect parent, int column, float y, Sprite? icon, (string English, string Arabic) label, string? cost = null,
        bool enabled = true, bool active = false, bool pressed = false, float progress = -1f, int badge = 0)
    {
        CommandButton card = NewCard(parent, column, y);
        Fill(card, icon, label, cost);
        card.SetEnabled(enabled);
        card.SetActive(active);
        card.SetProgress(progress);
        card.SetBadge(badge);
        card.SetPressed(pressed);
    }

    private void Fill(CommandButton card, Sprite? icon, (string English, string Arabic) label, string? cost) =>
        _texts.Add(() => card.SetContent(icon, Loc.Rtl ? label.Arabic : label.English, cost));
}
