/*
 * Shows the interface parts on one page, for checking by eye. Build prepares the thumbnails and a
 * centred root of the design size, then gives each group its own card through Section and lets one
 * method fill it. All places inside a card count from its upper left corner, with y negative
 * downwards. Update only listens for the language key.
 */
namespace Drovnik;

/// <summary>The interface's parts in every tone and state, all icons and all pictures of models. L changes the language.</summary>
public sealed class KitScene : StagedScene
{
    private static readonly Color Icon = Theme.Ink;

    /// <summary>
    /// Held as functions, so the sprites are asked for when Icons runs and not when the class is
    /// first touched.
    /// </summary>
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
        // Must come before Gauges and Pictures, which both ask UIThumbnails for pictures.
        UIThumbnails.Initialize(new ModelLibrary());
        UiCanvas canvas = UiCanvas.Create("Kit", Owner, 100);
        CanvasFit.On(canvas);
        UIFactory.Stretch(UIFactory.CreateImage(canvas.Rect, "Backdrop", null, Theme.Backdrop).Rect);
        _root = UIFactory.CreateRect(canvas.Rect, "Content");
        // The root has the fixed design size, so the section numbers below are design units and do
        // not depend on the window.
        UIFactory.Anchor(_root, new(Anchors.Middle, 0, 0, CanvasFit.Design.X, CanvasFit.Design.Y));

        Kit.Title(_root, "Title", "kit.title", Theme.H1, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 40, -20, 900, 56));
        Buttons(Section("kit.buttons", 40, 90, 740, 340));
        Gauges(Section("kit.values", 40, 450, 360, 410));
        Texts(Section("kit.type", 420, 450, 360, 410));
        Icons(Section("kit.icons", 800, 90, 760, 250));
        Pictures(Section("kit.pictures", 800, 360, 760, 500));
    }

    private UiRect Section(string key, float x, float y, float width, float height)
    {
        // Callers give y as a distance down from the top; the anchor counts upwards, hence the
        // minus.
        UiImage card = Kit.Card(_root, key, new(Anchors.TopLeft, x, -y, width, height), Theme.Surface);
        Kit.DropShadow(card, 14f, 6f, 0.5f);
        Kit.Stripe(card.Rect, Theme.Signal, vertical: false, 3f);
        Kit.Label(card.Rect, "Name", key, Theme.Small, Theme.InkDim, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -14, width - 48, 24), heavy: true);
        return card.Rect;
    }

    private static void Buttons(UiRect card)
    {
        // One row for each tone, placed by its numeric value, and four columns: plain, pressed,
        // switched on and disabled.
        foreach (Kit.Tone tone in Enum.GetValues<Kit.Tone>())
            for (int state = 0; state < 4; state++)
            {
                TouchButton button = Kit.Button(card, $"{tone}{state}", "kit.button", tone,
                    new(Anchors.TopLeft, 24 + 176 * state, -50 - 47 * (int)tone, 164, 38), Theme.Body);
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
        // The bars grow in fill and thickness together: 0.25, 0.5, 0.75 and 1, at heights 8, 12,
        // 16 and 20.
        for (int i = 0; i < fills.Length; i++)
            Kit.Bar(card, $"Bar{i}", new(Anchors.TopLeft, 24, -56 - 30 * i, 312, 8 + 4 * i), fills[i]).Set(0.25f * (i + 1), true);
        // SetRaw shows the text as it stands, since a number is no key to look up.
        Kit.Chip(card, "Credits", UIIcons.Credits, Theme.Signal, new(Anchors.TopLeft, 24, -190, 150, 48)).Owner.Get<LocText>()!.SetRaw("12,500");
        Kit.Chip(card, "Power", UIIcons.Power, Theme.Good, new(Anchors.TopLeft, 186, -190, 150, 48)).Owner.Get<LocText>()!.SetRaw("8 / 10");
        for (int i = 0; i < 3; i++)
        {
            Kit.Badge(card, $"Badge{i}", out UiText count, new(Anchors.TopLeft, 50 + 60 * i, -276, 30 + 8 * i, 30 + 8 * i), fills[i]);
            // Gives 1, 8 and 15, so both one and two digits are seen, in badges of 30, 38 and 46.
            Kit.SetRaw(count, (i * 7 + 1).ToString());
        }
        // The first well gets no picture, to show its empty state; the others take unit kinds 5
        // and 10, for teams 1 and 2.
        for (int i = 0; i < 3; i++)
            Kit.IconWell(card, $"Well{i}", i == 0 ? null : UIThumbnails.Unit((UnitKind)(i * 5), (Team)i), UIIcons.Lock, out _, Theme.InkFaint,
                new(Anchors.TopLeft, 24 + 106 * i, -310, 90, 80), 0.95f);
    }

    private static void Texts(UiRect card)
    {
        int[] sizes = [Theme.H1, Theme.H2, Theme.H3, Theme.Body, Theme.Small, Theme.Micro];
        float y = 48;
        for (int i = 0; i < sizes.Length; i++)
        {
            bool heavy = i % 2 == 0;
            Kit.Label(card, $"Line{i}", "kit.line", sizes[i], heavy ? Theme.Ink : Theme.InkDim, TextAlign.MiddleLeft,
                new(Anchors.TopLeft, 24, -y, 312, sizes[i] * 1.4f), heavy);
            y += sizes[i] * 1.4f + 6;
        }
        // Takes what the lines above left over: it starts at y + 8 and is 400 - y high, so it ends
        // at 408, just inside the card of 410.
        Kit.Label(card, "Long", "kit.long", Theme.Body, Theme.Ink, TextAlign.UpperLeft, new(Anchors.TopLeft, 24, -y - 8, 312, 400 - y), wrap: true, fit: false);
    }

    private static void Icons(UiRect card)
    {
        List<Sprite> icons = [.. Symbols.Select(symbol => symbol())];
        icons.AddRange(Enumerable.Range(0, BuildingProfile.KindCount).Select(kind => UIIcons.Building((BuildingKind)kind)));
        icons.AddRange(Enumerable.Range(0, UnitProfile.KindCount).Select(kind => UIIcons.Unit((UnitKind)kind)));
        // Thirteen to a row: the last one ends at 24 + 55 * 12 + 40 = 724, inside the card's 760.
        for (int i = 0; i < icons.Count; i++)
            Kit.Panel(card, icons[i].Name, Icon, icons[i], new(Anchors.TopLeft, 24 + 55 * (i % 13), -50 - 48 * (i / 13), 40, 40));
    }

    private static void Pictures(UiRect card)
    {
        int place = 0;
        // Teams take turns over the kinds, so their colours are all seen without a picture for
        // each pair.
        for (int kind = 0; kind < UnitProfile.KindCount; kind++)
            Add(UIThumbnails.Unit((UnitKind)kind, (Team)(kind % Teams.Count)));
        for (int kind = 0; kind < BuildingProfile.KindCount; kind++)
            Add(UIThumbnails.Building((BuildingKind)kind, (Team)(kind % Teams.Count)));

        void Add(Sprite? picture)
        {
            Kit.Place(UISkin.IconImage(card, $"Picture{place}", picture),
                new(Anchors.TopLeft, 20 + 104 * (place % 7), -42 - 90 * (place / 7), 96, 88));
            // Counts on even for a null picture and is shared by both loops, so buildings follow
            // straight after the units.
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
