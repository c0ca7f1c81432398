/*
 * Hands out icon sprites and keeps each one after it is first painted: those for buildings and
 * units in arrays indexed by kind, the symbols in a dictionary by name. The overloads that take a
 * side ask UIThumbnails first and fall back to the drawn icon while it answers null. The drawings
 * for kinds come from the Paint overloads, those for symbols from the lambdas and painters below.
 * Nothing here empties the caches, so a sprite stays the same once made.
 */
namespace Drovnik;

/// <summary>The interface's small pictures, painted in white when first asked for; whoever shows one tints it.</summary>
public static partial class UIIcons
{
    public const int Size = 64;

    /// <summary>
    /// Null until the first request; then filled for all kinds at once and indexed by the number of
    /// the kind.
    /// </summary>
    private static Sprite[]? _buildings, _units;
    /// <summary>
    /// The name is the only key: a second symbol under a name already taken would get the first
    /// one's picture.
    /// </summary>
    private static readonly Dictionary<string, Sprite> Symbols = [];

    /// <summary>The picture in the side's colours; until it is there, the drawn icon.</summary>
    public static Sprite Building(BuildingKind kind, Team side) => UIThumbnails.Building(kind, side) ?? Building(kind);
    /// <inheritdoc cref="Building(BuildingKind, Team)"/>
    public static Sprite Unit(UnitKind kind, Team side) => UIThumbnails.Unit(kind, side) ?? Unit(kind);

    /// <summary>
    /// The first call paints every building. It counts on the kinds being numbered from 0 without
    /// gaps; should one have no drawing, the exception leaves the array null and the next call
    /// tries again.
    /// </summary>
    public static Sprite Building(BuildingKind kind)
    {
        _buildings ??= [.. Enumerable.Range(0, BuildingProfile.KindCount).Select(k => PaintSprite((BuildingKind)k))];
        // A number outside the range yields the nearest end of the array instead of an exception;
        // -1, for example, gives the first icon.
        return _buildings[Math.Clamp((int)kind, 0, _buildings.Length - 1)];
    }

    /// <summary>
    /// Follows the same pattern as for buildings. Kinds that share a drawing still get an array
    /// slot each.
    /// </summary>
    public static Sprite Unit(UnitKind kind)
    {
        _units ??= [.. Enumerable.Range(0, UnitProfile.KindCount).Select(k => PaintSprite((UnitKind)k))];
        return _units[Math.Clamp((int)kind, 0, _units.Length - 1)];
    }

    public static Sprite Credits =>
        Symbol(nameof(Credits), c => c.Disc(0.5f, 0.5f, 0.42f).Punch(0.45f, 0.2f, 0.55f, 0.42f).Punch(0.45f, 0.58f, 0.55f, 0.8f));
    public static Sprite Power => Symbol(nameof(Power), PaintPower);
    /// <summary>
    /// The inner call draws the lower chevron from 0.22 up to 0.5, the outer one the upper from 0.5
    /// up to 0.78.
    /// </summary>
    public static Sprite Army => Symbol(nameof(Army), c => Chevron(Chevron(c, 0.22f), 0.5f));
    public static Sprite Hostile => Symbol(nameof(Hostile), PaintHostile);
    public static Sprite Supply =>
        Symbol(nameof(Supply), c => c.Tri(0.5f, 0.94f, 0.08f, 0.5f, 0.92f, 0.5f).Tri(0.5f, 0.06f, 0.08f, 0.5f, 0.92f, 0.5f)
            .Punch(0.39f, 0.39f, 0.61f, 0.61f));
    public static Sprite Ore =>
        Symbol(nameof(Ore), c => c.Rect(0.08f, 0.1f, 0.92f, 0.2f).Tri(0.12f, 0.24f, 0.38f, 0.24f, 0.22f, 0.6f)
            .Tri(0.34f, 0.24f, 0.66f, 0.24f, 0.52f, 0.92f).Tri(0.62f, 0.24f, 0.88f, 0.24f, 0.78f, 0.68f));
    public static Sprite Resume =>
        Symbol(nameof(Resume), c => c.Tri(0.3f, 0.94f, 0.3f, 0.36f, 0.8f, 0.65f).Rect(0.12f, 0.1f, 0.88f, 0.26f)
            .Punch(0.52f, 0.14f, 0.84f, 0.22f));
    public static Sprite Rally =>
        Symbol(nameof(Rally), c => c.Line(0.28f, 0.08f, 0.28f, 0.92f, 0.08f).Tri(0.32f, 0.92f, 0.32f, 0.5f, 0.86f, 0.71f));
    public static Sprite Cancel =>
        Symbol(nameof(Cancel), c => c.Line(0.22f, 0.22f, 0.78f, 0.78f, 0.15f).Line(0.22f, 0.78f, 0.78f, 0.22f, 0.15f));
    public static Sprite Rotate => Symbol(nameof(Rotate), PaintRotate);
    public static Sprite Confirm =>
        Symbol(nameof(Confirm), c => c.Line(0.18f, 0.48f, 0.42f, 0.24f, 0.15f).Line(0.42f, 0.24f, 0.84f, 0.76f, 0.15f));
    /// <summary>
    /// The ring's lower half is cut off before the two posts join it to the body. The posts take up
    /// the ring's outer edge and thickness, 0.26 to 0.35 on the left, so the three have to change
    /// together.
    /// </summary>
    public static Sprite Lock =>
        Symbol(nameof(Lock), c => c.Disc(0.5f, 0.62f, 0.24f, 0.09f).Punch(0f, 0f, 1f, 0.62f)
            .Rect(0.26f, 0.52f, 0.35f, 0.62f).Rect(0.65f, 0.52f, 0.74f, 0.62f).Rect(0.2f, 0.1f, 0.8f, 0.52f));
    public static Sprite SelectAll => Symbol(nameof(SelectAll), PaintSelectAll);
    public static Sprite Clear => Symbol(nameof(Clear), c => c.Disc(0.5f, 0.5f, 0.4f, 0.11f).Line(0.26f, 0.74f, 0.74f, 0.26f, 0.11f));
    public static Sprite Box => Symbol(nameof(Box), PaintBox);
    public static Sprite Build =>
        Symbol(nameof(Build), c => c.Line(0.16f, 0.14f, 0.62f, 0.62f, 0.13f).Line(0.44f, 0.86f, 0.84f, 0.46f, 0.2f));
    public static Sprite Menu =>
        Symbol(nameof(Menu), c => c.Rect(0.14f, 0.2f, 0.86f, 0.32f).Rect(0.14f, 0.44f, 0.86f, 0.56f).Rect(0.14f, 0.68f, 0.86f, 0.8f));

    private static Sprite PaintSprite(BuildingKind kind) => IconCanvas.Sprite(kind.ToString(), c => Paint(kind, c));
    /// <summary>
    /// The sprite bears the name of the shared drawing, so the one for a Titan is called Bulwark.
    /// </summary>
    private static Sprite PaintSprite(UnitKind kind) => IconCanvas.Sprite(DrawingOf(kind).ToString(), c => Paint(kind, c));

    /// <summary>
    /// The painter runs only when the name is missing; afterwards the stored sprite is returned and
    /// the delegate ignored.
    /// </summary>
    private static Sprite Symbol(string name, Func<IconCanvas, IconCanvas> paint)
    {
        if (!Symbols.TryGetValue(name, out Sprite? sprite))
            Symbols[name] = sprite = IconCanvas.Sprite(name, paint);
        return sprite;
    }

    /// <summary>
    /// The foot is the height of both ends; the tip lies 0.28 above it.
    /// </summary>
    private static IconCanvas Chevron(IconCanvas c, float foot) =>
        c.Line(0.16f, foot, 0.5f, foot + 0.28f, 0.11f).Line(0.5f, foot + 0.28f, 0.84f, foot, 0.11f);

    /// <summary>A gunsight, crossed out.</summary>
    private static IconCanvas PaintHostile(IconCanvas c) =>
        c.Rect(0.45f, 0f, 0.55f, 0.28f).Rect(0.45f, 0.72f, 0.55f, 1f).Rect(0f, 0.45f, 0.28f, 0.55f).Rect(0.72f, 0.45f, 1f, 0.55f)
            .Disc(0.5f, 0.5f, 0.42f, 0.1f).Line(0.24f, 0.76f, 0.76f, 0.24f, 0.1f);

    /// <summary>
    /// The second triangle is the first turned by half a circle about the centre: 0.62, 0.96
    /// becomes 0.38, 0.04.
    /// </summary>
    private static IconCanvas PaintPower(IconCanvas c) =>
        c.Tri(0.62f, 0.96f, 0.22f, 0.44f, 0.52f, 0.44f).Tri(0.38f, 0.04f, 0.78f, 0.56f, 0.48f, 0.56f);

    /// <summary>
    /// The upper right quarter of the ring is removed first, and the arrowhead is then set into the
    /// gap.
    /// </summary>
    private static IconCanvas PaintRotate(IconCanvas c) =>
        c.Disc(0.5f, 0.5f, 0.36f, 0.11f).Punch(0.5f, 0.5f, 1f, 1f).Tri(0.86f, 0.62f, 0.52f, 0.62f, 0.7f, 0.94f);

    private static IconCanvas PaintSelectAll(IconCanvas c)
    {
        // Both loops use the same two offsets, giving four squares of 0.28 with 0.12 between them.
        foreach (float x in (ReadOnlySpan<float>)[0.16f, 0.56f])
            foreach (float y in (ReadOnlySpan<float>)[0.16f, 0.56f])
                c.Rect(x, y, x + 0.28f, y + 0.28f);
        return c;
    }

    /// <summary>Four brackets round a selection.</summary>
    private static IconCanvas PaintBox(IconCanvas c)
    {
        // Each corner gets a flat bar and an upright one that overlap at the corner. All outer
        // edges lie at 0.1 or 0.9: on the right, the flat bar starts at 0.6 and is 0.3 long, the
        // upright starts at 0.81 and is 0.09 wide.
        foreach (bool right in (ReadOnlySpan<bool>)[false, true])
            foreach (bool top in (ReadOnlySpan<bool>)[false, true])
            {
                float x = right ? 0.6f : 0.1f, y = top ? 0.81f : 0.1f;
                c.Rect(x, y, x + 0.3f, y + 0.09f);
                (x, y) = (right ? 0.81f : 0.1f, top ? 0.6f : 0.1f);
                c.Rect(x, y, x + 0.09f, y + 0.3f);
            }
        return c;
    }
}
