namespace Drovnik;

/// <summary>
/// The parts from which the guide's pictures are made. Everything is placed by its middle, counted from the middle of its
/// parent, and keeps its side in both languages.
/// </summary>
public sealed class GuideKit(Sprite panel, Sprite pill, Sprite card, GameConfig? config)
{
    /// <summary>For captions on green, and on plates of the accent colour.</summary>
    public static readonly Color Ink = new(0.05f, 0.09f, 0.07f), InkOnAccent = new(0.11f, 0.09f, 0.05f);
    public static readonly Color Dark = new(0.13f, 0.165f, 0.215f), DarkShadow = new(0.05f, 0.065f, 0.085f);
    /// <summary>For buttons on a dark plate.</summary>
    public static readonly Color Raised = new(0.2f, 0.24f, 0.29f);
    public static readonly Color ScreenFill = new(0.065f, 0.09f, 0.12f), PanelFill = new(0.1f, 0.13f, 0.17f);
    public static readonly Color Dim = new(0.48f, 0.56f, 0.64f), Grass = new(0.3f, 0.44f, 0.24f);

    /// <summary>Of the sides' colours, in Arabic.</summary>
    public static readonly string[] ColourNames = ["أزرق", "أحمر", "أخضر", "ذهبي", "بنفسجي", "وردي"];

    private const float TrackTurn = 18f;

    public Sprite Panel { get; } = panel;
    public Sprite Pill { get; } = pill;
    public Sprite Card { get; } = card;

    public GuidePictures Pictures { get; } = new(config);

    /// <summary>The page being built: it takes the work that can wait until it is shown.</summary>
    public GuideScene? Current { get; set; }

    // ---- plain parts

    public UiRect Rect(UiRect parent, string name, Vector2 position, Vector2 size) =>
        Centred(UIFactory.CreateRect(parent, name), position, size);

    public UiImage Image(UiRect parent, string name, Sprite? sprite, Color colour, Vector2 position, Vector2 size)
    {
        UiImage image = UIFactory.CreateImage(parent, name, sprite, colour);
        Centred(image.Rect, position, size);
        return image;
    }

    /// <summary>An English caption that is shown in the player's language.</summary>
    public UiText Latin(UiRect parent, string text, int size, Color colour, Vector2 position, Vector2 box, TextAlign anchor = TextAlign.MiddleCenter)
    {
        UiText made = UIFactory.CreateText(parent, "Text", "", size, FontStyle.Bold, colour, anchor);
        Centred(made.Rect, position, box);
        GuideText.Say(made, text);
        return made;
    }

    /// <summary>Arabic in both languages.</summary>
    public UiText Arabic(UiRect parent, string text, int size, Color colour, Vector2 position, Vector2 box,
        TextAlign anchor = TextAlign.MiddleCenter, bool heavy = true)
    {
        UiText made = ArabicText.Create(parent, "Arabic", text, size, colour, anchor, heavy);
        Centred(made.Rect, position, box);
        return made;
    }

    /// <summary>For words without which nobody understands the picture: in English a smaller line says the same.</summary>
    public GuideCaption Caption(UiRect parent, string arabic, string english, int size, Color colour, Vector2 position, Vector2 box,
        TextAlign anchor = TextAlign.MiddleCenter) => new(Rect(parent, "Caption", position, box), arabic, english, size, colour, anchor);

    /// <summary>As large as its parent.</summary>
    public UiGroup Layer(UiRect parent, string name)
    {
        UiRect layer = UIFactory.CreateRect(parent, name);
        UIFactory.Stretch(layer);
        return layer.Owner.Add<UiGroup>();
    }

    // ---- mock controls

    public MockButton Button(UiRect parent, string caption, Color face, Color ink, Vector2 position, Vector2 size, int fontSize,
        Sprite? sprite = null) => new(this, parent, caption, face, ink, position, size, fontSize, sprite ?? Card);

    public Phone Phone(UiRect parent, Vector2 position, Vector2 size) => new(this, parent, position, size);

    /// <param name="size">The hand's width.</param>
    public Pointer Pointer(UiRect parent, float size) => new(this, parent, size);

    /// <summary>An Arabic caption on a plate; the group fades it.</summary>
    public UiGroup Tag(UiRect parent, string arabic, Color face, Color ink, Vector2 position, float width, int fontSize)
    {
        Vector2 size = new(width, fontSize + 24f);
        UiImage tag = Image(parent, "Tag", Card, face, position, size);
        Arabic(tag.Rect, arabic, fontSize, ink, new Vector2(0f, 1f), size);
        return tag.Owner.Add<UiGroup>();
    }

    /// <summary>A square button like those beside the battlefield.</summary>
    public MockButton RailButton(UiRect parent, Sprite icon, string caption, Vector2 position, float size)
    {
        MockButton button = Button(parent, "", Dark, UIFactory.TextPrimary, position, new Vector2(size), 12);
        Image(button.Face.Rect, "Icon", icon, UIFactory.TextPrimary, new Vector2(0f, 0.1f * size), new Vector2(0.42f * size));
        Latin(button.Face.Rect, caption, (int)MathF.Round(0.14f * size), UIFactory.TextPrimary,
            new Vector2(0f, -0.3f * size), new Vector2(size, 0.2f * size));
        return button;
    }

    // ---- the battlefield

    /// <summary>Returns the gems, which shrink and fade as they are gathered.</summary>
    public UiImage Ore(UiRect parent, Vector2 position, float size)
    {
        Image(parent, "Rock", GuideArt.Rock, new Color(0.3f, 0.3f, 0.32f), position, new Vector2(size));
        return Image(parent, "Gems", GuideArt.Gems, new Color(1f, 0.78f, 0.25f), position, new Vector2(size));
    }

    /// <summary>A sum beside a coin, in the middle of its parent; the group fades it.</summary>
    public UiGroup Payout(UiRect parent, string text, int size)
    {
        UiRect payout = Rect(parent, "Payout", Vector2.Zero, new Vector2(5f * size, size + 12f));
        Latin(payout, text, size, UIFactory.Accent, new Vector2(0.45f * size, 0f), new Vector2(4f * size, size + 12f));
        Image(payout, "Coin", UIIcons.Credits, UIFactory.Accent, new Vector2(-1.25f * size, 0f), new Vector2(0.8f * size));
        return payout.Owner.Add<UiGroup>();
    }

    /// <summary>Grass with a track across it; cuts off what reaches over its edge.</summary>
    public UiRect Field(UiRect parent, Vector2 position, Vector2 size)
    {
        UiRect field = Image(parent, "Field", Panel, Grass, position, size).Rect;
        field.Owner.Add<UiClip>();
        Image(field, "Track", Card, new Color(0.45f, 0.38f, 0.26f), new Vector2(-0.12f * size.X, 0f), new Vector2(0.1f * size.X, 1.2f * size.Y))
            .Rect.Turn = TrackTurn;
        Patch(new Color(0.25f, 0.37f, 0.2f), 0.28f, 0.22f, 260f, 150f);
        Patch(new Color(0.25f, 0.37f, 0.2f), -0.34f, -0.25f, 300f, 170f);
        Patch(new Color(0.36f, 0.5f, 0.28f), 0.05f, -0.3f, 240f, 120f);
        return field;

        void Patch(Color colour, float x, float y, float width, float height) =>
            Image(field, "Patch", GuideArt.Glow, colour, size * new Vector2(x, y), new Vector2(width, height));
    }

    /// <summary>Its icon, until the page is shown and its picture painted.</summary>
    public UiImage Unit(UiRect parent, UnitKind kind, Team team, Vector2 position, float size) =>
        Model(parent, kind.ToString(), UIIcons.Unit(kind), team, position, size,
            UIThumbnails.Ready ? UIThumbnails.ViewOf(kind, team) : null);

    /// <inheritdoc cref="Unit"/>
    public UiImage Building(UiRect parent, BuildingKind kind, Vector2 position, float size, Team team) =>
        Model(parent, kind.ToString(), UIIcons.Building(kind), team, position, size,
            UIThumbnails.Ready ? UIThumbnails.ViewOf(kind, team) : null);

    private UiImage Model(UiRect parent, string name, Sprite icon, Team team, Vector2 position, float size, ThumbnailPainter.View? view)
    {
        UiImage image = Image(parent, name, icon, UIFactory.TeamColour(team), position, new Vector2(size));
        image.KeepAspect = true;
        if (view is { } seen)
            Pictures.Model(Current, $"{name}_{team}", seen, picture => Show(image, picture, image.Color.A));
        return image;
    }

    /// <summary>A map from above, once the page is shown.</summary>
    /// <param name="starts">Filled with the starts' places, as shares of the picture from its lower left.</param>
    public UiImage Island(UiRect parent, int map, int seats, Vector2 position, float size, Vector2[]? starts = null)
    {
        UiImage island = Image(parent, "Island", GuideArt.Glow, new Color(0.25f, 0.45f, 0.3f), position, new Vector2(size));
        Pictures.Map(Current, map, seats, starts, picture => Show(island, picture, 1f));
        return island;
    }

    /// <summary>For a page that changes its maps itself: fills a slot of its pictures once the page is shown.</summary>
    public void IslandInto(Sprite?[] into, int slot, int map, int seats, Vector2[]? starts = null) =>
        Pictures.Map(Current, map, seats, starts, picture => into[slot] = picture);

    private static void Show(UiImage image, Sprite picture, float alpha)
    {
        if (!image.Exists())
            return; // its page has been built again meanwhile
        image.Sprite = picture;
        image.Color = Color.White.WithAlpha(alpha);
    }

    // ---- posing

    public static void Place(Component element, Vector2 position) => RectOf(element).Position = position;
    public static void Fade(UiGraphic graphic, float alpha) => graphic.Color = graphic.Color.WithAlpha(alpha);
    public static void Scale(Component element, float scale) => RectOf(element).Scale = new Vector2(scale);

    public static UiRect RectOf(Component element) => element as UiRect ?? element.Owner.Get<UiRect>()!;

    private static UiRect Centred(UiRect rect, Vector2 position, Vector2 size)
    {
        UIFactory.Anchor(rect, new(Anchors.Middle, position.X, position.Y, size.X, size.Y));
        return rect;
    }
}
