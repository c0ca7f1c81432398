/*
 * Builds the overlay: first canvas, safe area and HUD root, then the panels, then the first
 * contents. Each panel step creates its part, passes the part's events on to the manager's own
 * events or handlers, and adds its touch targets to the shared _targets list. Painting follows
 * once the panels exist, because it looks up children of the minimap.
 */
namespace Drovnik;

/// <summary>Puts the overlay together.</summary>
public sealed partial class RTSUIManager
{
    /// <summary>To be called once, before anything is bound.</summary>
    public void Build(int alliedUnits, int hostileUnits)
    {
        // A second call would subscribe again and create another canvas.
        Loc.Changed += OnLanguageChanged;
        UiCanvas canvas = UiCanvas.Create("HUD", Owner, sortingOrder: 100);
        CanvasFit.On(canvas);
        UiRect safeArea = UIFactory.CreateRect(canvas.Rect, "SafeArea");
        UIFactory.Stretch(safeArea);
        safeArea.Owner.Add<SafeAreaFitter>();
        _hudRoot = UIFactory.CreateRect(safeArea, "Hud");
        UIFactory.Stretch(_hudRoot);

        // Comes before the parts below, whose constructors take _pieces or one of its sprites.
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
        Minimap = new MinimapPanel(_hudRoot, _pieces.PanelSprite, Anchors.TopRight, -24f, -128f, 196f);
        Minimap.Jumped += point => CameraJumpRequested?.Invoke(point);
        _targets.Add(Minimap);

        Groups = new GroupStrip(_hudRoot, _pieces.CardSprite, Anchors.TopLeft, 24f, -124f);
        Groups.Pressed += (group, assign) => GroupPressed?.Invoke(group, assign);
        // The strip starts hidden, though its targets are registered at once.
        Groups.Rect.Owner.Active = false;
        _targets.AddRange(Groups.Targets);
    }

    private void BuildCard()
    {
        _card = new SelectionCard(_pieces);
        _card.ChipClicked += TapQueueChip;
        _targets.AddRange(_card.Chips);
    }

    private void BuildRail()
    {
        _rail = new CommandRail(_pieces);
        _rail.Build.Clicked += () =>
        {
            BuildModeRequested?.Invoke();
            BuildDeckRequested?.Invoke();
        };
        _rail.Army.Clicked += () => SelectAllRequested?.Invoke();
        _rail.Box.Clicked += () =>
        {
            // The switch comes first, so that the event reports the mode as it stands afterwards.
            SetBoxSelectMode(!BoxSelectMode);
            BoxModeChanged?.Invoke(BoxSelectMode);
        };
        _rail.Clear.Clicked += () => ClearRequested?.Invoke();
        _rail.Pause.Clicked += () => PauseRequested?.Invoke();
        _rail.Strike.Clicked += () => StrikeRequested?.Invoke();
        _targets.AddRange(_rail.Targets);
    }

    private void BuildDeck()
    {
        // Stops the build before a deck is made that could not hold each kind: 9 kinds on 8 cards
        // would throw.
        if (BuildingProfile.DeckKinds.Length > CommandDeck.Size)
            throw new InvalidOperationException($"{BuildingProfile.DeckKinds.Length} kinds of buildings to order, but {CommandDeck.Size} cards");
        _deck = new CommandDeck(_pieces);
        _deck.Clicked += OnDeckClicked;
        _targets.AddRange(_deck.Cards);
    }

    // ---- painted art

    private void PaintPanels()
    {
        _pieces.PaintPanels();
        // Without the sprite or the "Map" child, neither bezel nor caption plate is made.
        if (UISkin.HudBezel is { } bezel && Minimap.Rect.Owner.Find("Map")?.Get<UiRect>() is { } map)
            PaintBezel(bezel, map);
    }

    private void PaintBezel(Sprite sprite, UiRect map)
    {
        if (Minimap.Rect.Owner.Find("Back")?.Get<UiImage>() is { } back)
            back.Color = Color.White.WithAlpha(0f);
        UiRect bezel = UISkin.NewImage(Minimap.Rect, "Bezel", sprite, 1f).Rect;
        (bezel.AnchorMin, bezel.AnchorMax, bezel.Pivot) = (map.AnchorMin, map.AnchorMax, Anchors.Middle);
        // The bezel reaches 15 beyond the map on each side.
        bezel.SizeDelta = map.SizeDelta + new Vector2(30f);
        // The bezel's pivot is its middle, so it is raised by half the map's height: 90 for a map
        // 180 high.
        bezel.Position = map.Position + new Vector2(0f, map.SizeDelta.Y / 2f);
        UiImage plate = _pieces.Panel(Minimap.Rect, "CaptionPlate", null, Color.White, new(Anchors.TopLeft, -6f, 8f, 150f, 30f));
        UISkin.Apply(plate, UISkin.Header, untinted: true);
        // Sent behind its siblings so that it does not cover them.
        plate.Owner.ToBack();
    }
}
