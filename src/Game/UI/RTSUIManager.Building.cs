using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>Puts the overlay together.</summary>
public sealed partial class RTSUIManager
{
    private const int BuildButton = 0, ArmyButton = 1, BoxButton = 2, ClearButton = 3, PauseButton = 4;

    private static readonly (string Name, string Label, Func<Sprite> Icon)[] Rail =
    [
        ("BuildButton", "hud.rail.build", () => UIIcons.Build),
        ("SelectAllButton", "hud.rail.army", () => UIIcons.SelectAll),
        ("BoxSelectButton", "hud.rail.drag", () => UIIcons.Box),
        ("ClearButton", "hud.rail.clear", () => UIIcons.Clear),
        ("PauseButton", "hud.rail.pause", () => UIIcons.Menu),
    ];

    /// <summary>To be called once, before anything is bound.</summary>
    public void Build(int alliedUnits, int hostileUnits)
    {
        Loc.Changed += OnLanguageChanged;
        UiCanvas canvas = UiCanvas.Create("HUD", Owner, sortingOrder: 100);
        CanvasFit.On(canvas);
        UiRect safeArea = UIFactory.CreateRect(canvas.Rect, "SafeArea");
        UIFactory.Stretch(safeArea);
        safeArea.Owner.Add<SafeAreaFitter>();
        _hudRoot = UIFactory.CreateRect(safeArea, "Hud");
        UIFactory.Stretch(_hudRoot);

        _pieces = new HudPieces(_hudRoot);
        _marks = new PointerMarks(canvas.Rect, _pieces.PanelSprite);
        _title = new TitleChip(_pieces);
        _status = new StatusStrip(_pieces);
        BuildMinimapAndGroups();
        BuildCard();
        BuildRail();
        BuildDeck();
        BuildHint();
        if (UISkin.Rendered)
            PaintPanels();

        SetSelection([], alliedUnits, hostileUnits);
        RefreshDeck();
    }

    private void BuildMinimapAndGroups()
    {
        Minimap = new MinimapPanel(_hudRoot, _pieces.PanelSprite, Anchors.TopRight, Anchors.TopRight, new Vector2(-24f, -128f), 196f);
        Minimap.Jumped += point => CameraJumpRequested?.Invoke(point);
        _targets.Add(Minimap);

        Groups = new GroupStrip(_hudRoot, _pieces.CardSprite, Anchors.TopLeft, Anchors.TopLeft, new Vector2(24f, -124f));
        Groups.Pressed += (group, assign) => GroupPressed?.Invoke(group, assign);
        Groups.Rect.Owner.Active = false;
        _targets.AddRange(Groups.Targets);
    }

    private void BuildCard()
    {
        _card = new SelectionCard(_pieces);
        _card.ChipClicked += TapQueueChip;
        _targets.AddRange(_card.Chips);
    }

    private void BuildDeck()
    {
        _deck = new CommandDeck(_pieces);
        _deck.Clicked += OnDeckClicked;
        _targets.AddRange(_deck.Cards);
    }

    private void BuildRail()
    {
        const float width = 74f, height = 62f, step = height + 7f;
        _pieces.Panel(_hudRoot, "Rail", _pieces.PanelSprite, new Color(0.07f, 0.09f, 0.13f, 0.72f), Anchors.BottomLeft, 18f, 16f, 90f, 354f);
        for (int i = 0; i < _rail.Length; i++)
        {
            (string name, string label, Func<Sprite> icon) = Rail[i];
            _rail[i] = RailButton(name, icon(), label, 24f + step * (_rail.Length - 1 - i));
        }
        _rail[BuildButton].Clicked += () =>
        {
            BuildModeRequested?.Invoke();
            BuildDeckRequested?.Invoke();
        };
        _rail[ArmyButton].Clicked += () => SelectAllRequested?.Invoke();
        _rail[BoxButton].Clicked += () =>
        {
            SetBoxSelectMode(!BoxSelectMode);
            BoxModeChanged?.Invoke(BoxSelectMode);
        };
        _rail[ClearButton].Clicked += () => ClearRequested?.Invoke();
        _rail[PauseButton].Clicked += () => PauseRequested?.Invoke();

        _strikeButton = RailButton("StrikeButton", UISkin.Icon("strike") ?? UIIcons.Hostile, "hud.rail.strike", 383f);
        _strikeButton.Clicked += () => StrikeRequested?.Invoke();
        _strikeButton.SetVisible(false);

        CommandButton RailButton(string name, Sprite icon, string label, float y)
        {
            CommandButton button = new(_hudRoot, name, _pieces.CardSprite, _pieces.BadgeSprite, Anchors.BottomLeft, Anchors.BottomLeft,
                new Vector2(26f, y), new Vector2(width, height));
            button.SetCompact(true);
            button.SetContent(icon, L(label), null);
            _targets.Add(button);
            return button;
        }
    }

    // ---- painted art

    private void PaintPanels()
    {
        _pieces.PaintPanels();
        if (UISkin.HudBezel is { } bezel && Minimap.Rect.Owner.Find("Map")?.Get<UiRect>() is { } map)
            PaintBezel(bezel, map);
    }

    private void PaintBezel(Sprite sprite, UiRect map)
    {
        if (Minimap.Rect.Owner.Find("Back")?.Get<UiImage>() is { } back)
            back.Color = Color.White.WithAlpha(0f);
        UiRect bezel = UISkin.NewImage(Minimap.Rect, "Bezel", sprite, 1f).Rect;
        (bezel.AnchorMin, bezel.AnchorMax, bezel.Pivot) = (map.AnchorMin, map.AnchorMax, Anchors.Middle);
        bezel.SizeDelta = map.SizeDelta + new Vector2(30f);
        bezel.Position = map.Position + new Vector2(0f, map.SizeDelta.Y / 2f);
        UiImage plate = _pieces.Panel(Minimap.Rect, "CaptionPlate", null, Color.White, Anchors.TopLeft, -6f, 8f, 150f, 30f);
        UISkin.Apply(plate, UISkin.Header, untinted: true);
        plate.Owner.ToBack();
    }
}
