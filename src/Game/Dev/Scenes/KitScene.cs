namespace Drovnik;

/// <summary>The interface's parts in every tone and state, all icons and all pictures of models. L changes the language.</summary>
public sealed class KitScene : StagedScene
{
    private static readonly Color Icon = Theme.Ink;

    private static readonly Func<Sprite>[] Symbols =
    [
        () => UIIcons.Credits, () => UIIcons.Power, () => UIIcons.Army, () => UIIcons.Hostile, () => UIIcons.Supply, () => UIIcons.Ore,
        () => UIIcons.Resume, () => UIIcons.Rally, () => UIIcons.Cancel, () => UIIcons.Rotate, () => UIIcons.Confirm, () => UIIcons.Lock,
        () => UIIcons.SelectAll, () => UIIcons.Clear, () => UIIcons.Box, () => UIIcons.Build, () => UIIcons.Menu,
    ];

    private UiRect _root = null!;

    protected override void Build()
    {
        AddGround(new Color(0.46f, 0.5f, 0.36f));
        UIThumbnails.Initialize(new ModelLibrary());
        UiCanvas canvas = UiCanvas.Create("Kit", Owner, 100);
        CanvasFit.On(canvas);
        UIFactory.Stretch(UIFactory.CreateImage(canvas.Rect, "Backdrop", null, Theme.Backdrop).Rect);
        _root = UIFactory.CreateRect(canvas.Rect, "Content");
        UIFactory.Anchor(_root, Anchors.Middle, Anchors.Middle, Vector2.Zero, CanvasFit.Design);

        Kit.Place(Kit.Title(_root, "Title", "kit.title", Theme.H1, Theme.Ink, TextAlign.MiddleLeft).Rect, Anchors.TopLeft, Anchors.TopLeft, new(40, -20), new(900, 56));
        Buttons(Section("kit.buttons", 40, 90, 740, 340));
        Gauges(Section("kit.values", 40, 450, 360, 410));
        Texts(Section("kit.type", 420, 450, 360, 410));
        Icons(Section("kit.icons", 800, 90, 760, 250));
        Pictures(Section("kit.pictures", 800, 360, 760, 500));
    }

    private UiRect Section(string key, float x, float y, float width, float height)
    {
        UiImage card = Kit.Card(_root, key, Anchors.TopLeft, Anchors.TopLeft, new(x, -y), new(width, height), Theme.Surface);
        Kit.DropShadow(card, 14f, 6f, 0.5f);
        Kit.Stripe(card.Rect, Theme.Signal, vertical: false, 3f);
        Kit.Place(Kit.Label(card.Rect, "Name", key, Theme.Small, Theme.InkDim, TextAlign.MiddleLeft, heavy: true).Rect,
            Anchors.TopLeft, Anchors.TopLeft, new(24, -14), new(width - 48, 24));
        return card.Rect;
    }

    private static void Buttons(UiRect card)
    {
        foreach (Kit.Tone tone in Enum.GetValues<Kit.Tone>())
            for (int state = 0; state < 4; state++)
            {
                TouchButton button = Kit.Button(card, $"{tone}{state}", "kit.button", tone, Anchors.TopLeft, Anchors.TopLeft,
                    new(24 + 176 * state, -50 - 47 * (int)tone), new(164, 38), Theme.Body);
                if (state == 1)
                    button.SetPressed(true);
                if (state == 2)
                    button.SetOn(true);
                if (state == 3)
                    Kit.Enable(button, false, tone);
            }
    }

    private static void Gauges(UiRect card)
    {
        Color[] fills = [Theme.Good, Theme.Signal, Theme.Enemy, Theme.Ally];
        for (int i = 0; i < fills.Length; i++)
            Kit.Bar(card, $"Bar{i}", Anchors.TopLeft, Anchors.TopLeft, new(24, -56 - 30 * i), new(312, 8 + 4 * i), fills[i]).Set(0.25f * (i + 1), true);
        Kit.Chip(card, "Credits", UIIcons.Credits, Theme.Signal, Anchors.TopLeft, Anchors.TopLeft, new(24, -190), new(150, 48)).Owner.Get<LocText>()!.SetRaw("12,500");
        Kit.Chip(card, "Power", UIIcons.Power, Theme.Good, Anchors.TopLeft, Anchors.TopLeft, new(186, -190), new(150, 48)).Owner.Get<LocText>()!.SetRaw("8 / 10");
        for (int i = 0; i < 3; i++)
        {
            Kit.Badge(card, $"Badge{i}", out UiText count, Anchors.TopLeft, new(50 + 60 * i, -276), 30 + 8 * i, fills[i]);
            Kit.SetRaw(count, (i * 7 + 1).ToString());
        }
        for (int i = 0; i < 3; i++)
            Kit.IconWell(card, $"Well{i}", i == 0 ? null : UIThumbnails.Unit((UnitKind)(i * 5), (Team)i), UIIcons.Lock, out _, Theme.InkFaint,
                Anchors.TopLeft, Anchors.TopLeft, new(24 + 106 * i, -310), new(90, 80), 0.95f);
    }

    private static void Texts(UiRect card)
    {
        int[] sizes = [Theme.H1, Theme.H2, Theme.H3, Theme.Body, Theme.Small, Theme.Micro];
        float y = 48;
        for (int i = 0; i < sizes.Length; i++)
        {
            UiText line = Kit.Label(card, $"Line{i}", "kit.line", sizes[i], i % 2 == 0 ? Theme.Ink : Theme.InkDim, TextAlign.MiddleLeft, heavy: i % 2 == 0);
            Kit.Place(line.Rect, Anchors.TopLeft, Anchors.TopLeft, new(24, -y), new(312, sizes[i] * 1.4f));
            y += sizes[i] * 1.4f + 6;
        }
        UiText text = Kit.Label(card, "Long", "kit.long", Theme.Body, Theme.Ink, TextAlign.UpperLeft, wrap: true, fit: false);
        Kit.Place(text.Rect, Anchors.TopLeft, Anchors.TopLeft, new(24, -y - 8), new(312, 400 - y));
    }

    private static void Icons(UiRect card)
    {
        List<Sprite> icons = [.. Symbols.Select(symbol => symbol())];
        icons.AddRange(Enumerable.Range(0, BuildingProfile.KindCount).Select(kind => UIIcons.Building((BuildingKind)kind)));
        icons.AddRange(Enumerable.Range(0, UnitProfile.KindCount).Select(kind => UIIcons.Unit((UnitKind)kind)));
        for (int i = 0; i < icons.Count; i++)
            Kit.Place(UIFactory.CreateImage(card, icons[i].Name, icons[i], Icon).Rect, Anchors.TopLeft, Anchors.TopLeft,
                new(24 + 55 * (i % 13), -50 - 48 * (i / 13)), new(40));
    }

    private static void Pictures(UiRect card)
    {
        int place = 0;
        for (int kind = 0; kind < UnitProfile.KindCount; kind++)
            Add(UIThumbnails.Unit((UnitKind)kind, (Team)(kind % Teams.Count)));
        for (int kind = 0; kind < BuildingProfile.KindCount; kind++)
            Add(UIThumbnails.Building((BuildingKind)kind, (Team)(kind % Teams.Count)));

        void Add(Sprite? picture)
        {
            Kit.Place(UISkin.IconImage(card, $"Picture{place}", picture).Rect, Anchors.TopLeft, Anchors.TopLeft,
                new(20 + 104 * (place % 7), -42 - 90 * (place / 7)), new(96, 88));
            place++;
        }
    }

    protected override void Update()
    {
        base.Update();
        if (Input.WasPressed(Key.L))
            Loc.Toggle();
    }
}
