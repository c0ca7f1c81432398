/*
 * Paints coloured icons from code, by name. Paint looks the name up in Drawings, hands the drawing
 * a fresh ColourCanvas and turns the result into a sprite. A drawing is a chain of layers, where a
 * later layer covers an earlier one, so the order of calls decides what lies in front. Helpers
 * that take a ColourCanvas add whole layers, while those that take an IconCanvas only add to the
 * shape of the layer being painted. Coordinates run from 0 to 1 with y upwards, and ToSprite adds
 * the dark outline at the end.
 */
namespace Drovnik;

/// <summary>The icons of everything a player earns, in their own colours: emblems, ranks, chests, medals.</summary>
public static class ColourIcons
{
    /// <summary>
    /// Pairs of upper and lower colour for a layer. The lighter one comes first, which fits the
    /// light from above that ColourCanvas paints on the edges.
    /// </summary>
    private static readonly (Color, Color)
        Gold = Tint(0xFFE07A, 0xC07A1C), Silver = Tint(0xF2F5F7, 0x8D979F), Bronze = Tint(0xE8A872, 0x8E5026), Iron = Tint(0x7D878F, 0x3E454B),
        Wood = Tint(0xB07A44, 0x6A4220), Red = Tint(0xE0503E, 0x8A1F1A), Blue = Tint(0x4FA3E8, 0x1D4C8C), Green = Tint(0x6FCB5A, 0x2A7A30),
        Olive = Tint(0x6E7B47, 0x38421F), Purple = Tint(0xA96BE0, 0x55278C), Navy = Tint(0x3B5680, 0x1A2947), Black = Tint(0x3A3F44, 0x15181B),
        White = Tint(0xFFFFFF, 0xD3D6D2), Paper = Tint(0xF3E6C4, 0xCBB582), Sky = Tint(0x9FE3FF, 0x3FA0DC), Bolt = Tint(0xFFF27A, 0xF2A516);

    /// <summary>
    /// A new entry is all an icon needs, as Names and Paint both read this table. Names are
    /// case-sensitive, and a name written twice would silently keep only the later drawing. The
    /// functions run only when an icon is painted, not when the table is built.
    /// </summary>
    private static readonly Dictionary<string, Func<ColourCanvas, ColourCanvas>> Drawings = new()
    {
        ["emblem_star"] = c => Roundel(c, Olive, Gold).Layer(White, s => s.Star(0.5f, 0.49f, 0.32f)),
        ["emblem_flag_iron"] = c => Flag(c, Silver).Layer(Iron, s => Gear(s, 0.56f, 0.63f)),
        ["emblem_flag_storm"] = c => Flag(c, Blue).Layer(Bolt, s => Lightning(s, 0.56f, 0.63f, 0.21f)),
        ["emblem_flag_siege"] = c => Flag(c, Red).Layer(Paper, s => Tower(s, 0.56f, 0.63f)),
        ["emblem_decal_skull"] = Skull,
        ["emblem_decal_eagle"] = Eagle,
        ["emblem_banner_gold"] = Banner,

        ["icon_rank_recruit"] = c => Shield(c, Olive, Bronze).Layer(Bronze, s => Chevron(s, 0.42f)),
        ["icon_rank_sergeant"] = c => Shield(c, Olive, Silver).Layer(Silver, s => Chevron(Chevron(Chevron(s, 0.26f), 0.42f), 0.58f)),
        ["icon_rank_captain"] = c => Shield(c, Navy, Silver).Layer(Silver, s => s.Rect(0.28f, 0.3f, 0.72f, 0.38f).Rect(0.28f, 0.43f, 0.72f, 0.51f))
            .Layer(Gold, s => s.Star(0.5f, 0.68f, 0.15f)),
        ["icon_rank_colonel"] = c => Shield(c, Navy, Gold).Layer(Gold, s => s.Symmetric(
                (0.5f, 0.44f), (0.37f, 0.5f), (0.2f, 0.66f), (0.25f, 0.47f), (0.33f, 0.36f), (0.44f, 0.29f), (0.5f, 0.2f)))
            .Layer(White, s => s.Star(0.5f, 0.62f, 0.17f)),
        ["icon_rank_general"] = c => Shield(c, Red, Gold)
            .Layer(Gold, s => s.Star(0.5f, 0.7f, 0.14f).Star(0.34f, 0.52f, 0.13f).Star(0.66f, 0.52f, 0.13f).Star(0.5f, 0.36f, 0.13f)),

        ["icon_crate_common"] = c => Chest(c, Wood, Iron),
        ["icon_crate_rare"] = c => Chest(c, Blue, Silver),
        ["icon_crate_epic"] = c => Chest(c, Purple, Gold).Layer(Sky, s => Gem(s, 0.5f, 0.4f, 0.055f)),
        ["icon_crate_legendary"] = c => Chest(Rays(c), Red, Gold).Layer(Bolt, s => s.Star(0.5f, 0.4f, 0.085f)),

        ["icon_medal"] = c => Medal(c, 0.5f, 0.5f),
        ["icon_star"] = c => c.Layer(Gold, s => s.Star(0.5f, 0.47f, 0.47f, 0.5f)).Layer(Bolt, s => s.Star(0.5f, 0.47f, 0.3f, 0.5f)),
        ["icon_lock"] = c => c.Layer(Silver, s => s.Disc(0.5f, 0.62f, 0.26f, 0.09f).Rect(0.24f, 0.5f, 0.33f, 0.62f).Rect(0.67f, 0.5f, 0.76f, 0.62f))
            .Layer(Gold, s => Rounded(s, 0.16f, 0.08f, 0.84f, 0.55f, 0.07f)).Layer(Black, s => s.Disc(0.5f, 0.35f, 0.07f).Line(0.5f, 0.33f, 0.5f, 0.2f, 0.06f)),
        ["icon_check"] = c => c.Layer(Green, s => s.Line(0.16f, 0.48f, 0.4f, 0.24f, 0.19f).Line(0.4f, 0.24f, 0.84f, 0.76f, 0.19f)),
        ["icon_xp"] = c => Experience(c, 0.5f, 0.5f),
        ["icon_pass"] = Ticket,
        ["icon_booster_xp"] = c => Boosted(Experience(c, 0.44f, 0.54f)),
        ["icon_booster_medals"] = c => Boosted(Medal(c, 0.42f, 0.5f)),

        ["icon_dogtags"] = DogTags,
        ["icon_orders"] = Clipboard,
        ["icon_awards"] = Awards,
        ["icon_trophy"] = Trophy,
        ["icon_map"] = Map,
        ["icon_play"] = c => Roundel(c, Green, Silver).Layer(White, s => s.Tri(0.37f, 0.74f, 0.37f, 0.26f, 0.76f, 0.5f)),
        ["icon_radio"] = Radio,
        ["icon_manual"] = Manual,
        ["icon_settings"] = c => c.Layer(Silver, Cog).Layer(Iron, s => s.Disc(0.5f, 0.5f, 0.2f)).Layer(Black, s => s.Disc(0.5f, 0.5f, 0.12f)),
    };

    /// <summary>
    /// Read from the table itself, so that it can't drift from what Paint knows.
    /// </summary>
    public static IEnumerable<string> Names => Drawings.Keys;

    /// <summary>Null for a name without a drawing. Whoever asks keeps the sprite.</summary>
    public static Sprite? Paint(string name) =>
        Drawings.TryGetValue(name, out Func<ColourCanvas, ColourCanvas>? draw) ? draw(new ColourCanvas()).ToSprite(name) : null;

    private static (Color, Color) Tint(int top, int bottom) => (Rgb(top), Rgb(bottom));
    /// <summary>
    /// The casts keep the lowest eight bits of each shifted number: 0xFFE07A gives 255, 224 and
    /// 122.
    /// </summary>
    private static Color Rgb(int hex) => new Color32((byte)(hex >> 16), (byte)(hex >> 8), (byte)hex);

    /// <summary>
    /// The rim is a full disc, and the field covers its middle. Radii of 0.47 and 0.39 leave a ring
    /// 0.08 wide, so the field must come second.
    /// </summary>
    private static ColourCanvas Roundel(ColourCanvas c, (Color, Color) field, (Color, Color) rim) =>
        c.Layer(rim, s => s.Disc(0.5f, 0.5f, 0.47f)).Layer(field, s => s.Disc(0.5f, 0.5f, 0.39f));

    /// <summary>
    /// Symmetric gets the left half of the outline, from the top of the axis x = 0.5 to its foot,
    /// and the right half mirrors it. The second outline lies about 0.06 inside the first, which
    /// leaves the rim visible.
    /// </summary>
    private static ColourCanvas Shield(ColourCanvas c, (Color, Color) field, (Color, Color) rim) => c
        .Layer(rim, s => s.Symmetric((0.5f, 0.98f), (0.3f, 0.92f), (0.07f, 0.9f), (0.07f, 0.45f), (0.14f, 0.28f), (0.28f, 0.13f), (0.5f, 0.02f)))
        .Layer(field, s => s.Symmetric((0.5f, 0.91f), (0.32f, 0.86f), (0.13f, 0.84f), (0.13f, 0.46f), (0.2f, 0.31f), (0.32f, 0.18f), (0.5f, 0.09f)));

    /// <summary>
    /// The cloth's right edge is notched at x = 0.88. Its middle lies near (0.56, 0.63), where the
    /// entries above put their badges, so a change to the cloth means moving those too.
    /// </summary>
    private static ColourCanvas Flag(ColourCanvas c, (Color, Color) cloth) => c
        .Layer(Wood, s => s.Line(0.14f, 0.06f, 0.14f, 0.9f, 0.07f)).Layer(Gold, s => s.Disc(0.14f, 0.91f, 0.065f))
        .Layer(cloth, s => s.Poly((0.18f, 0.86f), (0.38f, 0.91f), (0.6f, 0.87f), (0.78f, 0.85f), (0.97f, 0.89f), (0.88f, 0.64f), (0.97f, 0.39f),
            (0.78f, 0.35f), (0.6f, 0.37f), (0.38f, 0.41f), (0.18f, 0.36f)));

    /// <summary>
    /// A small toothed wheel with a square hole, around a given centre.
    /// </summary>
    private static IconCanvas Gear(IconCanvas s, float x, float y)
    {
        // Four bars through the centre, 45 degrees apart, make eight teeth. A fifth would lie on
        // the first again.
        for (int k = 0; k < 4; k++)
        {
            (float sin, float cos) = MathF.SinCos(k * MathF.PI / 4f);
            // Bars reach 0.15 from the centre and the disc only 0.125, so their ends stand out as
            // teeth.
            s.Line(x - 0.15f * cos, y - 0.15f * sin, x + 0.15f * cos, y + 0.15f * sin, 0.06f);
        }
        // The hole is punched last, or the disc would fill it. It cuts this layer's shape only, so
        // the cloth beneath shows through.
        return s.Disc(x, y, 0.125f).Punch(x - 0.045f, y - 0.045f, x + 0.045f, y + 0.045f);
    }

    /// <summary>
    /// A zigzag of six corners that scales with half, which is half its height. With 0.21 around y
    /// = 0.63 it runs from 0.42 to 0.84, and it is 1.3 times half wide.
    /// </summary>
    private static IconCanvas Lightning(IconCanvas s, float x, float y, float half) => s.Poly(
        (x + 0.35f * half, y + half), (x - 0.65f * half, y - 0.15f * half), (x - 0.05f * half, y - 0.15f * half),
        (x - 0.35f * half, y - half), (x + 0.65f * half, y + 0.2f * half), (x + 0.05f * half, y + 0.2f * half));

    /// <summary>
    /// Shaft and head overlap by 0.02, so no gap opens between them. The punches follow the
    /// rectangles because they cut into them: two notches leave three battlements, and the third
    /// makes a door at the foot.
    /// </summary>
    private static IconCanvas Tower(IconCanvas s, float x, float y) => s
        .Rect(x - 0.11f, y - 0.18f, x + 0.11f, y + 0.06f).Rect(x - 0.15f, y + 0.04f, x + 0.15f, y + 0.18f)
        .Punch(x - 0.085f, y + 0.11f, x - 0.035f, y + 0.18f).Punch(x + 0.035f, y + 0.11f, x + 0.085f, y + 0.18f)
        .Punch(x - 0.035f, y - 0.18f, x + 0.035f, y - 0.06f);

    /// <summary>
    /// The crossed bones come before the skull, which hides the place where they cross. Eyes, nose
    /// and the gaps between the teeth are black paint on top, not holes.
    /// </summary>
    private static ColourCanvas Skull(ColourCanvas c) => Roundel(c, Black, Red)
        .Layer(Paper, s => s.Line(0.24f, 0.2f, 0.76f, 0.44f, 0.07f).Line(0.76f, 0.2f, 0.24f, 0.44f, 0.07f)
            .Disc(0.21f, 0.22f, 0.05f).Disc(0.24f, 0.17f, 0.05f).Disc(0.79f, 0.22f, 0.05f).Disc(0.76f, 0.17f, 0.05f))
        .Layer(White, s => s.Disc(0.5f, 0.58f, 0.235f).Disc(0.32f, 0.52f, 0.06f).Disc(0.68f, 0.52f, 0.06f).Rect(0.37f, 0.27f, 0.63f, 0.45f))
        .Layer(Black, s => s.Disc(0.405f, 0.54f, 0.07f).Disc(0.595f, 0.54f, 0.07f).Tri(0.5f, 0.5f, 0.46f, 0.42f, 0.54f, 0.42f)
            .Line(0.44f, 0.28f, 0.44f, 0.35f, 0.018f).Line(0.5f, 0.28f, 0.5f, 0.35f, 0.018f).Line(0.56f, 0.28f, 0.56f, 0.35f, 0.018f));

    /// <summary>
    /// The body is mirrored, but beak and eye are set right of the middle, so the head looks to the
    /// right and these parts can't go through Symmetric.
    /// </summary>
    private static ColourCanvas Eagle(ColourCanvas c) => Roundel(c, Blue, Silver)
        .Layer(Gold, s => s.Symmetric((0.5f, 0.62f), (0.43f, 0.6f), (0.34f, 0.72f), (0.2f, 0.77f), (0.1f, 0.74f), (0.17f, 0.66f), (0.13f, 0.6f),
            (0.21f, 0.56f), (0.19f, 0.48f), (0.28f, 0.47f), (0.28f, 0.39f), (0.37f, 0.41f), (0.43f, 0.36f), (0.37f, 0.18f), (0.45f, 0.22f), (0.5f, 0.15f)))
        .Layer(White, s => s.Disc(0.5f, 0.69f, 0.085f).Tri(0.43f, 0.66f, 0.57f, 0.66f, 0.5f, 0.54f))
        .Layer(Bolt, s => s.Tri(0.57f, 0.73f, 0.57f, 0.65f, 0.67f, 0.65f)).Layer(Black, s => s.Disc(0.525f, 0.71f, 0.018f));

    /// <summary>
    /// Gold cloth lies under a smaller red one and shows as its border. Both end higher in the
    /// middle than at the sides, which cuts the lower edge into two tails.
    /// </summary>
    private static ColourCanvas Banner(ColourCanvas c) => c
        .Layer(Wood, s => s.Line(0.12f, 0.9f, 0.88f, 0.9f, 0.07f)).Layer(Silver, s => s.Disc(0.1f, 0.9f, 0.06f).Disc(0.9f, 0.9f, 0.06f))
        .Layer(Gold, s => s.Symmetric((0.5f, 0.86f), (0.2f, 0.86f), (0.2f, 0.05f), (0.5f, 0.2f)))
        .Layer(Red, s => s.Symmetric((0.5f, 0.8f), (0.27f, 0.8f), (0.27f, 0.17f), (0.5f, 0.28f)))
        .Layer(Bolt, s => s.Symmetric((0.5f, 0.72f), (0.43f, 0.55f), (0.34f, 0.66f), (0.34f, 0.42f), (0.5f, 0.42f)).Rect(0.34f, 0.34f, 0.66f, 0.39f));

    /// <summary>
    /// The band is 0.11 thick in the middle, from foot + 0.12 to foot + 0.23. The sergeant stacks
    /// three at steps of 0.16, which leaves 0.05 between them. It returns the shape, so calls can
    /// be nested within one layer.
    /// </summary>
    private static IconCanvas Chevron(IconCanvas s, float foot) =>
        s.Symmetric((0.5f, foot + 0.23f), (0.22f, foot + 0.09f), (0.22f, foot - 0.02f), (0.5f, foot + 0.12f));

    /// <summary>
    /// Lid and box are separate layers, so that each gets its own run of colour and its own lit
    /// edges. The lock plate follows the bands and ends up in front of them. The dearer chests put
    /// a gem or star at (0.5, 0.4) on this plate, so moving it means moving those as well.
    /// </summary>
    private static ColourCanvas Chest(ColourCanvas c, (Color, Color) box, (Color, Color) metal) => c
        .Layer(box, s => s.Symmetric((0.5f, 0.88f), (0.24f, 0.88f), (0.13f, 0.82f), (0.07f, 0.7f), (0.07f, 0.52f), (0.5f, 0.52f)))
        .Layer(box, s => s.Rect(0.09f, 0.12f, 0.91f, 0.5f))
        .Layer(metal, s => s.Rect(0.05f, 0.47f, 0.95f, 0.55f).Rect(0.07f, 0.09f, 0.93f, 0.16f))
        .Layer(metal, s => s.Rect(0.19f, 0.09f, 0.29f, 0.86f).Rect(0.71f, 0.09f, 0.81f, 0.86f))
        .Layer(metal, s => Rounded(s, 0.39f, 0.29f, 0.61f, 0.59f, 0.04f))
        .Layer(Black, s => s.Disc(0.5f, 0.46f, 0.035f).Line(0.5f, 0.45f, 0.5f, 0.37f, 0.03f));

    /// <summary>
    /// A sunburst to go behind a chest, so it has to be painted before the chest.
    /// </summary>
    private static ColourCanvas Rays(ColourCanvas c) => c.Layer(Bolt, s =>
    {
        for (int ray = 0; ray < 16; ray++)
        {
            // The sine is used as x and the cosine as y, so ray 0 points straight up and the rest
            // follow clockwise, 22.5 degrees apart. Ray 4 has its tip at (1, 0.5).
            float angle = ray * MathF.PI / 8f;
            (float x, float y) = MathF.SinCos(angle);
            (float leftX, float leftY) = MathF.SinCos(angle - 0.3f);
            (float rightX, float rightY) = MathF.SinCos(angle + 0.3f);
            // The tip touches the edge of the icon, at 0.5 from the centre. The base spreads 0.3
            // radians to either side, more than half a step of about 0.196, so neighbours overlap
            // and leave no gaps.
            s.Tri(0.5f + 0.5f * x, 0.5f + 0.5f * y, 0.5f + 0.36f * leftX, 0.5f + 0.36f * leftY, 0.5f + 0.36f * rightX, 0.5f + 0.36f * rightY);
        }
        // Fills the middle, which the triangles leave partly open.
        return s.Disc(0.5f, 0.5f, 0.36f);
    });

    /// <summary>
    /// A diamond 1.3 times as high as it is wide: a half of 0.055 reaches 0.0715 up and down.
    /// </summary>
    private static IconCanvas Gem(IconCanvas s, float x, float y, float half) => s.Poly((x, y + 1.3f * half), (x - half, y), (x, y - 1.3f * half), (x + half, y));

    /// <summary>
    /// Two rectangles form a cross, and a disc fills each of its corners. The corner may be at most
    /// half the shorter side, or a rectangle's bounds would change places.
    /// </summary>
    private static IconCanvas Rounded(IconCanvas s, float x0, float y0, float x1, float y1, float corner) => s
        .Rect(x0 + corner, y0, x1 - corner, y1).Rect(x0, y0 + corner, x1, y1 - corner)
        .Disc(x0 + corner, y0 + corner, corner).Disc(x1 - corner, y0 + corner, corner)
        .Disc(x0 + corner, y1 - corner, corner).Disc(x1 - corner, y1 - corner, corner);

    /// <summary>
    /// Everything is measured from x and y, so Boosted icons can use it off centre. The ribbons
    /// cross, blue over red, and end at y + 0.02. The disc reaches up to y + 0.14 and hides their
    /// ends, so it must follow them.
    /// </summary>
    private static ColourCanvas Medal(ColourCanvas c, float x, float y) => c
        .Layer(Red, s => s.Poly((x - 0.26f, y + 0.46f), (x - 0.04f, y + 0.46f), (x + 0.12f, y + 0.02f), (x - 0.1f, y + 0.02f)))
        .Layer(Blue, s => s.Poly((x + 0.26f, y + 0.46f), (x + 0.04f, y + 0.46f), (x - 0.12f, y + 0.02f), (x + 0.1f, y + 0.02f)))
        .Layer(Gold, s => s.Disc(x, y - 0.16f, 0.3f)).Layer(Bronze, s => s.Disc(x, y - 0.16f, 0.23f))
        .Layer(Bolt, s => s.Star(x, y - 0.17f, 0.2f));

    /// <summary>Two arrows up on a six-sided plate.</summary>
    private static ColourCanvas Experience(ColourCanvas c, float x, float y)
    {
        // A regular hexagon standing on a corner: half is the distance from centre to corner, and
        // 0.87 is about the sine of 60 degrees.
        IconCanvas Plate(IconCanvas s, float half) => s.Poly((x, y + half), (x - 0.87f * half, y + half / 2), (x - 0.87f * half, y - half / 2),
            (x, y - half), (x + 0.87f * half, y - half / 2), (x + 0.87f * half, y + half / 2));
        // Foot is a height on the canvas and not an offset from y, while x is taken from the
        // enclosing method.
        IconCanvas Arrow(IconCanvas s, float foot) => s.Poly((x, foot + 0.24f), (x - 0.2f, foot + 0.08f), (x - 0.2f, foot - 0.04f),
            (x, foot + 0.12f), (x + 0.2f, foot - 0.04f), (x + 0.2f, foot + 0.08f));
        // The blue plate is 0.08 smaller than the silver one and leaves a rim. The arrows stand
        // 0.19 apart: the lower one peaks at y + 0.06 and the upper one's inner edge at y + 0.13,
        // so they stay separate.
        return c.Layer(Silver, s => Plate(s, 0.44f)).Layer(Blue, s => Plate(s, 0.36f)).Layer(White, s => Arrow(Arrow(s, y - 0.18f), y + 0.01f));
    }

    /// <summary>
    /// Adds a badge at the lower right of an icon that is already painted. Its disc spans 0.52 to
    /// 0.98 across, so the callers shift their motif to the left to keep it readable.
    /// </summary>
    private static ColourCanvas Boosted(ColourCanvas c) =>
        c.Layer(Purple, s => s.Disc(0.75f, 0.25f, 0.23f)).Layer(Bolt, s => Lightning(s, 0.75f, 0.25f, 0.19f));

    /// <summary>
    /// The outline goes round the ticket once, with a notch at mid-height in both short sides.
    /// Three short bars near the right end look like a line to tear along.
    /// </summary>
    private static ColourCanvas Ticket(ColourCanvas c) => c
        .Layer(Green, s => s.Poly((0.04f, 0.78f), (0.96f, 0.78f), (0.96f, 0.6f), (0.89f, 0.55f), (0.89f, 0.45f), (0.96f, 0.4f), (0.96f, 0.22f),
            (0.04f, 0.22f), (0.04f, 0.4f), (0.11f, 0.45f), (0.11f, 0.55f), (0.04f, 0.6f)))
        .Layer(Paper, s => s.Rect(0.17f, 0.29f, 0.66f, 0.71f)).Layer(Gold, s => s.Star(0.415f, 0.49f, 0.17f))
        .Layer(Paper, s => s.Rect(0.74f, 0.3f, 0.78f, 0.38f).Rect(0.74f, 0.46f, 0.78f, 0.54f).Rect(0.74f, 0.62f, 0.78f, 0.7f));

    /// <summary>
    /// The iron tag lies behind the silver one, and they overlap between x = 0.46 and 0.56. As
    /// separate layers they keep a visible edge there. Hole and lettering belong to the front tag
    /// and come last.
    /// </summary>
    private static ColourCanvas DogTags(ColourCanvas c) => c
        .Layer(Iron, s => s.Disc(0.5f, 0.74f, 0.22f, 0.045f))
        .Layer(Iron, s => Rounded(s, 0.46f, 0.1f, 0.86f, 0.66f, 0.12f))
        .Layer(Silver, s => Rounded(s, 0.14f, 0.04f, 0.56f, 0.62f, 0.12f))
        .Layer(Black, s => s.Disc(0.35f, 0.54f, 0.04f).Line(0.24f, 0.4f, 0.46f, 0.4f, 0.035f).Line(0.24f, 0.3f, 0.46f, 0.3f, 0.035f).Line(0.24f, 0.2f, 0.38f, 0.2f, 0.035f));

    /// <summary>
    /// The three rows are centred at heights 0.645, 0.445 and 0.245. The two ticks and the red dot
    /// repeat these heights in their own calls, so rows and marks have to be moved together.
    /// </summary>
    private static ColourCanvas Clipboard(ColourCanvas c) => c
        .Layer(Wood, s => Rounded(s, 0.14f, 0.04f, 0.86f, 0.9f, 0.05f)).Layer(Paper, s => s.Rect(0.21f, 0.1f, 0.79f, 0.82f))
        .Layer(Silver, s => Rounded(s, 0.34f, 0.78f, 0.66f, 0.96f, 0.04f))
        .Layer(Iron, s => s.Rect(0.46f, 0.62f, 0.73f, 0.67f).Rect(0.46f, 0.42f, 0.73f, 0.47f).Rect(0.46f, 0.22f, 0.73f, 0.27f))
        .Layer(Green, s => Tick(Tick(s, 0.64f), 0.44f)).Layer(Red, s => s.Disc(0.335f, 0.245f, 0.045f));

    /// <summary>
    /// Here y is the height of the left end: the stroke falls by 0.04 and then rises to y + 0.06.
    /// Both lines share the lower point, so they join.
    /// </summary>
    private static IconCanvas Tick(IconCanvas s, float y) => s.Line(0.28f, y, 0.32f, y - 0.04f, 0.04f).Line(0.32f, y - 0.04f, 0.4f, y + 0.06f, 0.04f);

    /// <summary>
    /// The handles are whole rings, and the cup covers their inner parts because it comes after
    /// them. The base overlaps the stem by 0.02, so the two never come apart.
    /// </summary>
    private static ColourCanvas Trophy(ColourCanvas c) => c
        .Layer(Gold, s => s.Disc(0.24f, 0.7f, 0.16f, 0.055f).Disc(0.76f, 0.7f, 0.16f, 0.055f))
        .Layer(Gold, s => s.Rect(0.45f, 0.18f, 0.55f, 0.45f).Symmetric((0.5f, 0.92f), (0.22f, 0.92f), (0.24f, 0.64f), (0.32f, 0.48f), (0.5f, 0.38f)))
        .Layer(Wood, s => s.Rect(0.28f, 0.05f, 0.72f, 0.2f)).Layer(White, s => s.Star(0.5f, 0.69f, 0.14f));

    /// <summary>Three small medals on a bar.</summary>
    private static ColourCanvas Awards(ColourCanvas c)
    {
        // The results may be dropped because Layer paints on the canvas and returns that same
        // canvas. The middle medal comes last: discs of radius 0.16 at distances of 0.3 overlap by
        // 0.02, and the gold one should lie on top.
        foreach (var (x, ribbon, disc) in (ReadOnlySpan<(float, (Color, Color), (Color, Color))>)[(0.2f, Blue, Silver), (0.8f, Green, Bronze), (0.5f, Red, Gold)])
            c.Layer(ribbon, s => s.Rect(x - 0.1f, 0.4f, x + 0.1f, 0.84f)).Layer(White, s => s.Rect(x - 0.025f, 0.4f, x + 0.025f, 0.84f))
                .Layer(disc, s => s.Disc(x, 0.28f, 0.16f)).Layer(White, s => s.Star(x, 0.275f, 0.1f));
        // Painted after the medals, so that the bar covers the upper ends of the ribbons at 0.84.
        return c.Layer(Gold, s => Rounded(s, 0.05f, 0.78f, 0.95f, 0.9f, 0.04f));
    }

    /// <summary>
    /// The aerial starts at 0.6, below the top of the case at 0.66, and is painted first so that
    /// the case hides its foot. The outer lines of the grille are shorter, to stay within the round
    /// speaker.
    /// </summary>
    private static ColourCanvas Radio(ColourCanvas c) => c
        .Layer(Iron, s => s.Line(0.26f, 0.6f, 0.26f, 0.93f, 0.06f)).Layer(Red, s => s.Disc(0.26f, 0.92f, 0.05f))
        .Layer(Olive, s => Rounded(s, 0.08f, 0.08f, 0.92f, 0.66f, 0.07f)).Layer(Black, s => s.Disc(0.33f, 0.36f, 0.19f))
        .Layer(Silver, s => s.Line(0.22f, 0.43f, 0.44f, 0.43f, 0.03f).Line(0.2f, 0.36f, 0.46f, 0.36f, 0.03f).Line(0.22f, 0.29f, 0.44f, 0.29f, 0.03f))
        .Layer(Bolt, s => s.Rect(0.59f, 0.44f, 0.84f, 0.56f)).Layer(Silver, s => s.Disc(0.64f, 0.26f, 0.07f).Disc(0.81f, 0.26f, 0.07f));

    /// <summary>
    /// The pages stop 0.01 short of the middle on either side, and the red cover between them shows
    /// as the fold. They are two layers, so that both have lit and shaded edges of their own.
    /// </summary>
    private static ColourCanvas Manual(ColourCanvas c) => c
        .Layer(Red, s => s.Symmetric((0.5f, 0.8f), (0.04f, 0.86f), (0.04f, 0.14f), (0.5f, 0.08f)))
        .Layer(Paper, s => s.Poly((0.49f, 0.85f), (0.3f, 0.92f), (0.09f, 0.88f), (0.09f, 0.2f), (0.3f, 0.24f), (0.49f, 0.16f)))
        .Layer(Paper, s => s.Poly((0.51f, 0.85f), (0.7f, 0.92f), (0.91f, 0.88f), (0.91f, 0.2f), (0.7f, 0.24f), (0.51f, 0.16f)))
        .Layer(Iron, s => s.Rect(0.16f, 0.72f, 0.42f, 0.76f).Rect(0.16f, 0.6f, 0.42f, 0.64f).Rect(0.16f, 0.48f, 0.42f, 0.52f).Rect(0.16f, 0.36f, 0.34f, 0.4f))
        .Layer(Blue, s => s.Star(0.71f, 0.57f, 0.16f));

    /// <summary>
    /// The large wheel of the settings icon, built like Gear but fixed to the middle of the canvas.
    /// It has no hole; the entry paints the hub over it in two more layers.
    /// </summary>
    private static IconCanvas Cog(IconCanvas s)
    {
        for (int k = 0; k < 4; k++)
        {
            (float sin, float cos) = MathF.SinCos(k * MathF.PI / 4f);
            // These bars end at 0.4 from the centre, 0.04 beyond the disc added below.
            s.Line(0.5f - 0.4f * cos, 0.5f - 0.4f * sin, 0.5f + 0.4f * cos, 0.5f + 0.4f * sin, 0.15f);
        }
        return s.Disc(0.5f, 0.5f, 0.36f);
    }

    /// <summary>
    /// The three panels share their edges at x = 0.35 and 0.65, with equal heights there, while the
    /// slopes alternate and look like folds. A corner on a shared edge must be changed in both
    /// panels, or a gap opens. The red dashes lead to a cross around (0.8, 0.63).
    /// </summary>
    private static ColourCanvas Map(ColourCanvas c) => c
        .Layer(Paper, s => s.Poly((0.04f, 0.82f), (0.35f, 0.92f), (0.35f, 0.2f), (0.04f, 0.1f)))
        .Layer(Olive, s => s.Poly((0.35f, 0.92f), (0.65f, 0.82f), (0.65f, 0.1f), (0.35f, 0.2f)))
        .Layer(Paper, s => s.Poly((0.65f, 0.82f), (0.96f, 0.92f), (0.96f, 0.2f), (0.65f, 0.1f)))
        .Layer(Red, s => s.Line(0.14f, 0.28f, 0.24f, 0.4f, 0.04f).Line(0.42f, 0.42f, 0.54f, 0.4f, 0.04f)
            .Line(0.73f, 0.56f, 0.87f, 0.7f, 0.055f).Line(0.73f, 0.7f, 0.87f, 0.56f, 0.055f));
}
