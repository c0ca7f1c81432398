/*
 * Turns one picture into quads of a UiMesh, either as a plain part, as nine slices or as a sweep
 * around the centre. The constructor fixes plane, texture area, colour and unit; after that Part,
 * Sliced or Radial cut the shape into pieces. Cell and Quad write these pieces, Rim adds soft
 * edges, and Vertex turns each place into a screen position and a texture coordinate. Nothing is
 * kept between calls except what the mesh collects.
 */
namespace Drovnik.Engine;

/// <summary>Writes the parts of one picture. All places are 0 to 1 across the picture.</summary>
internal readonly ref struct PictureWriter
{
    private readonly UiMesh _mesh;
    private readonly ImagePlane _plane;
    private readonly Vector2 _uvMin, _uvSize, _pictureSize;
    private readonly Color32 _color;
    private readonly uint _unit;

    /// <summary>
    /// The area is in texture pixels: one 64 wide at x 128 on a page of 2048 begins at 0.0625 and
    /// spans 0.03125.
    /// </summary>
    public PictureWriter(UiMesh mesh, ImagePlane plane, Rect area, Texture texture, Color color)
    {
        Vector2 textureSize = new(texture.Width, texture.Height);
        _mesh = mesh;
        _plane = plane;
        _uvMin = area.Min / textureSize;
        _uvSize = area.Size / textureSize;
        _pictureSize = area.Size;
        _color = color;
        _unit = mesh.UnitOf(texture);
    }

    /// <summary>
    /// Places serve as texture coordinates too, so a smaller part shows less of the picture instead
    /// of squeezing it.
    /// </summary>
    public void Part(float x0, float y0, float x1, float y1) => Cell(new(x0, y0), new(x1, y1), new(x0, y0), new(x1, y1));

    /// <summary>
    /// Nine parts, of which the corners keep their size. Borders that overlap within the picture meet in its middle;
    /// a rectangle smaller than its borders scales them down.
    /// </summary>
    public void Sliced(Vector4 border, Vector2 size, float density)
    {
        Span<float> x = stackalloc float[4], y = stackalloc float[4], u = stackalloc float[4], v = stackalloc float[4];
        border = Apart(border, _pictureSize);
        // With borders of 12, a size of 100 x 20 and density 1, the height limits the scale to 20
        // / 24. Each border then shows 10 units, the cuts in y are 0, 0.5, 0.5, 1, and Cell drops
        // the empty middle row.
        Vector4 shown = border * BorderScale(border, size, density);
        Cuts(border.X, border.Z, _pictureSize.X, shown.X / size.X, shown.Z / size.X, x, u);
        Cuts(border.Y, border.W, _pictureSize.Y, shown.Y / size.Y, shown.W / size.Y, y, v);
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                Cell(new(x[column], y[row]), new(x[column + 1], y[row + 1]), new(u[column], v[row]), new(u[column + 1], v[row + 1]));
    }

    /// <summary>Design units for each pixel of a border; one scale for both directions keeps round corners round.</summary>
    public static float BorderScale(Vector4 border, Vector2 size, float density) =>
        MathF.Min(1f / density, MathF.Min(size.X / MathF.Max(border.X + border.Z, 1e-6f), size.Y / MathF.Max(border.Y + border.W, 1e-6f)));

    private static Vector4 Apart(Vector4 border, Vector2 picture)
    {
        (float left, float right) = Apart(border.X, border.Z, picture.X);
        (float bottom, float top) = Apart(border.Y, border.W, picture.Y);
        return new Vector4(left, bottom, right, top);
    }

    /// <summary>
    /// The low border yields first, down to half the picture, then the high one takes at most what
    /// is left. In a picture of 10, borders 8 and 6 become 5 and 5, while 2 and 9 become 2 and 8.
    /// </summary>
    private static (float, float) Apart(float low, float high, float picture)
    {
        if (low + high <= picture)
            return (low, high);
        low = MathF.Min(low, picture / 2f);
        return (low, MathF.Min(high, picture - low));
    }

    /// <summary>
    /// The third place is never below the second, even if rounding makes the shown borders overlap
    /// slightly. A border of 8 in a picture of 32 cuts the texture at 0.25 and 0.75, however wide
    /// it is shown.
    /// </summary>
    private static void Cuts(float low, float high, float picture, float shownLow, float shownHigh, Span<float> places, Span<float> inPicture)
    {
        (places[0], places[1], places[2], places[3]) = (0f, shownLow, MathF.Max(shownLow, 1f - shownHigh), 1f);
        (inPicture[0], inPicture[1], inPicture[2], inPicture[3]) = (0f, low / picture, 1f - high / picture, 1f);
    }

    private void Cell(Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax)
    {
        if (min.X >= max.X || min.Y >= max.Y)
            return;
        Quad(min, new(min.X, max.Y), max, new(max.X, min.Y), uvMin, new(uvMin.X, uvMax.Y), uvMax, new(uvMax.X, uvMin.Y));
        if (_plane.IsUpright)
            return;
        // One screen pixel as a share of each side, 0.005 for a side of 200. Only edges at exactly
        // 0 or 1 get a rim; rims between cells would draw over their neighbours.
        float x = 1f / _plane.AxisX.Length(), y = 1f / _plane.AxisY.Length();
        if (min.X == 0f)
            Rim(min, new(min.X, max.Y), new(-x, 0f), uvMin, new(uvMin.X, uvMax.Y));
        if (min.Y == 0f)
            Rim(min, new(max.X, min.Y), new(0f, -y), uvMin, new(uvMax.X, uvMin.Y));
        if (max.X == 1f)
            Rim(new(max.X, min.Y), max, new(x, 0f), new(uvMax.X, uvMin.Y), uvMax);
        if (max.Y == 1f)
            Rim(new(min.X, max.Y), max, new(0f, y), new(uvMin.X, uvMax.Y), uvMax);
    }

    /// <summary>One fading pixel outside a slanting edge, which would show steps otherwise.</summary>
    private void Rim(Vector2 from, Vector2 to, Vector2 outwards, Vector2 uvFrom, Vector2 uvTo)
    {
        Span<UiVertex> quad = _mesh.NextQuad();
        quad[0] = Vertex(from, uvFrom);
        quad[1] = Vertex(from + outwards, uvFrom);
        quad[2] = Vertex(to + outwards, uvTo);
        quad[3] = Vertex(to, uvTo);
        // The outer vertices repeat the edge's texture coordinates, so the rim fades out without
        // reading beyond the picture's area.
        quad[1].Color = quad[2].Color = _color with { A = 0 };
    }

    /// <summary>The part that a hand from the top has passed, clockwise or the other way.</summary>
    public void Radial(float fill, bool reversed)
    {
        // Edge middles and corners in the order in which the hand passes them.
        ReadOnlySpan<Vector2> stops = [new(0.5f, 1), new(1, 1), new(1, 0.5f), new(1, 0), new(0.5f, 0), new(0, 0), new(0, 0.5f), new(0, 1), new(0.5f, 1)];
        Vector2 center = new(0.5f);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            // With fill 0.3 the first quarter gets 1, the second 0.2, and the third ends the loop.
            float part = MathF.Min(fill * 4f - quarter, 1f);
            if (part <= 0f)
                return;
            Vector2 start = stops[quarter * 2], corner = stops[quarter * 2 + 1], end = stops[quarter * 2 + 2];
            bool past = part > 0.5f;
            // The hand turns evenly in angle, but its tip moves along an edge, hence the tangent:
            // it is 1 at 45 degrees, where the corner lies. Part 0.2 is 18 degrees and puts the
            // tip 0.325 of the way to the corner. Past the corner, the same is counted back from
            // the end.
            Vector2 hand = past
                ? Vector2.Lerp(corner, end, 1f - MathF.Tan((1f - part) * MathF.PI / 2f))
                : Vector2.Lerp(start, corner, MathF.Tan(part * MathF.PI / 2f));
            // Only the shape is mirrored: texture coordinates are taken from the mirrored places,
            // so the picture keeps its sides.
            if (reversed)
                (start, corner, hand) = (Mirrored(start), Mirrored(corner), Mirrored(hand));
            // Before the corner the last two points coincide and the quad is a triangle.
            Quad(center, start, past ? corner : hand, hand);
            if (part < 1f)
                SmoothHand(center, hand, reversed);
        }
    }

    private void SmoothHand(Vector2 center, Vector2 hand, bool reversed)
    {
        // The right angle must be taken in pixels, or the rim would lean in a picture that isn't
        // square. Dividing by the sides leads back to shares, so both need a length above zero.
        Vector2 sides = new(_plane.AxisX.Length(), _plane.AxisY.Length());
        // Turned clockwise: a hand pointing up has its rim on the right.
        Vector2 along = Numbers.Normalize((hand - center) * sides), ahead = new(along.Y, -along.X);
        Rim(center, hand, (reversed ? -ahead : ahead) / sides, center, hand);
    }

    private static Vector2 Mirrored(Vector2 place) => new(1f - place.X, place.Y);

    private void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d) => Quad(a, b, c, d, a, b, c, d);

    private void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD)
    {
        Span<UiVertex> quad = _mesh.NextQuad();
        quad[0] = Vertex(a, uvA);
        quad[1] = Vertex(b, uvB);
        quad[2] = Vertex(c, uvC);
        quad[3] = Vertex(d, uvD);
    }

    /// <summary>
    /// A rim's place may lie outside 0 to 1, but its uv stays within, which keeps the lookup inside
    /// the area.
    /// </summary>
    private UiVertex Vertex(Vector2 place, Vector2 uv) =>
        new() { Position = _plane.At(place.X, place.Y), Uv = _uvMin + uv * _uvSize, Color = _color, Unit = _unit };
}
