namespace Drovnik;

/// <summary>Builds the overlay's frame: canvas, selection box, rail, map and groups.</summary>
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
        _panelSprite = TextureFactory.RoundedRect(64, 14, 2f, Color.White, Color.White.WithAlpha(0.3f), "Dvk_Panel");
        _buttonSprite = TextureFactory.RoundedRect(56, 12, 0f, Color.White, Color.White, "Dvk_Button");
        _cardSprite = TextureFactory.RoundedRect(48, 10, 0f, Color.White, Color.White, "Dvk_Card");
        _badgeSprite = TextureFactory.Circle(48, Color.White, "Dvk_Badge", 1.5f);
        _hollowSprite = TextureFactory.HollowRect(32, 3, Color.White, "Dvk_Hollow");
        _circleSprite = TextureFactory.Circle(64, Color.White, "Dvk_Circle", 1.5f);

        _canvas = UiCanvas.Create("HUD", Owner, sortingOrder: 100);
        CanvasFit.On(_canvas);
        UiRect safeArea = UIFactory.CreateRect(_canvas.Rect, "SafeArea");
        UIFactory.Stretch(safeArea);
        safeArea.Owner.Add<SafeAreaFitter>();
        _hudRoot = UIFactory.CreateRect(safeArea, "Hud");
        UIFactory.Stretch(_hudRoot);

        BuildGestures();
        BuildTitle();
        BuildStatusStrip();
        BuildMinimapAndGroups();
        BuildContextPanel();
        BuildRail();
        BuildDeck();
        BuildHint();
        if (UISkin.Rendered)
            PaintPanels();

        SetSelection([], alliedUnits, hostileUnits);
        RefreshDeck();
    }

    /// <summary>These follow the pointer, so they lie on the canvas itself, whatever covers the screen's edges.</summary>
    private void BuildGestures()
    {
        _selectionBox = Hidden("SelectionBox", Vector2.Zero);
        UIFactory.Stretch(UIFactory.CreateImage(_selectionBox, "Fill", _panelSprite, UIFactory.SelectionGreen.WithAlpha(0.14f)).Rect);
        UIFactory.Stretch(UIFactory.CreateImage(_selectionBox, "Edge", _hollowSprite, UIFactory.SelectionGreen.WithAlpha(0.95f)).Rect);
        _longPress = Hidden("LongPress", new Vector2(96f));
        _longPressImage = UIFactory.CreateImage(_longPress, "Ring", _circleSprite, UIFactory.SelectionGreen.WithAlpha(0.35f));
        UIFactory.Stretch(_longPressImage.Rect);
    }

    private UiRect Hidden(string name, Vector2 size)
    {
        UiRect rect = UIFactory.CreateRect(_canvas.Rect, name);
        UIFactory.Anchor(rect, Anchors.Middle, Anchors.Middle, Vector2.Zero, size);
        rect.Owner.Active = false;
        return rect;
    }

    private void BuildMinimapAndGroups()
    {
        Minimap = new MinimapPanel(_hudRoot, _panelSprite, Anchors.TopRight, Anchors.TopRight, new Vector2(-24f, -128f), 196f);
        Minimap.Jumped += point => CameraJumpRequested?.Invoke(point);
        _targets.Add(Minimap);

        Groups = new GroupStrip(_hudRoot, _cardSprite, Anchors.TopLeft, Anchors.TopLeft, new Vector2(24f, -124f));
        Groups.Pressed += (group, assign) => GroupPressed?.Invoke(group, assign);
        Groups.Rect.Owner.Active = false;
        _targets.AddRange(Groups.Targets);
    }

    private void BuildRail()
    {
        const float width = 74f, height = 62f, step = height + 7f;
        Panel(_hudRoot, "Rail", _panelSprite, new Color(0.07f, 0.09f, 0.13f, 0.72f), Anchors.BottomLeft, 18f, 16f, 90f, 354f);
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
            CommandButton button = new(_hudRoot, name, _cardSprite, _badgeSprite, Anchors.BottomLeft, Anchors.BottomLeft,
                new Vector2(26f, y), new Vector2(width, height));
            button.SetCompact(true);
            button.SetContent(icon, L(label), null);
            _targets.Add(button);
            return button;
        }
    }

    // ---- pieces; anchor and pivot are the same point

    /// <summary>Panels keep their corner of the screen in both languages; what lies in them changes sides.</summary>
    private void Place(UiRect rect, UiRect parent, Vector2 anchor, float x, float y, float width, float height)
    {
        if (parent == _hudRoot)
            UIFactory.Anchor(rect, anchor, anchor, new Vector2(x, y), new Vector2(width, height));
        else
            Kit.Place(rect, anchor, anchor, new Vector2(x, y), new Vector2(width, height));
    }

    private UiImage Panel(UiRect parent, string name, Sprite? sprite, Color colour, Vector2 anchor, float x, float y, float width, float height)
    {
        UiImage image = UIFactory.CreateImage(parent, name, sprite, colour);
        Place(image.Rect, parent, anchor, x, y, width, height);
        if (parent == _hudRoot)
            _panels.Add(image.Rect);
        return image;
    }

    /// <summary>A bar in a dark groove.</summary>
    private Bar Gauge(UiRect parent, string name, Vector2 anchor, float x, float y, float width, float height)
    {
        UiImage track = Panel(parent, name, _buttonSprite, Dark, anchor, x, y, width, height);
        UiImage fill = UIFactory.CreateImage(track.Rect, "Fill", _buttonSprite, UIFactory.SelectionGreen);
        UIFactory.Stretch(fill.Rect);
        Bar bar = track.Owner.Add<Bar>();
        bar.Init(fill.Rect, fill);
        return bar;
    }

    /// <summary>A text in the right font for both languages; what it says is set with <see cref="Say"/>.</summary>
    private UiText HudText(UiRect parent, string name, string text, int size, FontStyle style, Color colour, TextAlign align,
        Vector2 anchor, float x, float y, float width, float height, bool fit = false)
    {
        UiText label = UIFactory.CreateText(parent, name, "", size, style, colour, align);
        Place(label.Rect, parent, anchor, x, y, width, height);
        LocText.Attach(label, heavy: style == FontStyle.Bold, wrap: false, fit).SetRaw(text);
        return label;
    }

    // ---- painted art

    private void PaintPanels()
    {
        List<UiImage> images = [];
        _hudRoot.Owner.GetAllInChildren(images);
        foreach (UiImage image in images)
            if (image.Sprite == _panelSprite)
                Paint(image);

        if (UISkin.HudBezel is { } bezel && Minimap.Rect.Owner.Find("Map")?.Get<UiRect>() is { } map)
            PaintBezel(bezel, map);
        PaintIcon(_powerIcon, "power", 26f);
        PaintIcon(_creditsIcon, "credits", 34f);
        Kit.Display(_deckHeader);
    }

    private static void Paint(UiImage panel)
    {
        Vector2 size = panel.Rect.Size;
        Color colour = panel.Color;
        bool warns = colour.R > 2.2f * colour.G && colour.R > 0.2f;
        UISkin.Apply(panel, size.Y <= 40f ? UISkin.Inset : size.X >= 380f && size.Y >= 150f ? UISkin.Panel : UISkin.HudStrip, untinted: !warns);
        panel.Color = warns ? new Color(1f, 0.42f, 0.36f) : Color.White.WithAlpha(MathF.Max(colour.A, 0.93f));
    }

    private void PaintBezel(Sprite sprite, UiRect map)
    {
        if (Minimap.Rect.Owner.Find("Back")?.Get<UiImage>() is { } back)
            back.Color = Color.White.WithAlpha(0f);
        UiRect bezel = UISkin.NewImage(Minimap.Rect, "Bezel", sprite, 1f).Rect;
        (bezel.AnchorMin, bezel.AnchorMax, bezel.Pivot) = (map.AnchorMin, map.AnchorMax, Anchors.Middle);
        bezel.SizeDelta = map.SizeDelta + new Vector2(30f);
        bezel.Position = map.Position + new Vector2(0f, map.SizeDelta.Y / 2f);
        UiImage plate = Panel(Minimap.Rect, "CaptionPlate", null, Color.White, Anchors.TopLeft, -6f, 8f, 150f, 30f);
        UISkin.Apply(plate, UISkin.Header, untinted: true);
        plate.Owner.ToBack();
    }

    private static void PaintIcon(UiImage icon, string name, float side)
    {
        if (UISkin.Icon(name) is not { } art)
            return;
        icon.Sprite = art;
        icon.Color = Color.White;
        icon.KeepAspect = true;
        icon.Rect.SizeDelta = new Vector2(side);
    }
}
