namespace Drovnik.Engine;

/// <summary>Writes the parts of one picture. All places are 0 to 1 across the picture.</summary>
internal readonly ref struct PictureWriter
{
    private readonly UiMesh _mesh;
    private readonly ImagePlane _plane;
    private readonly Vector2 _uvMin, _uvSize, _pictureSize;
    private readonly Color32 _color;
    private readonly uint _unit;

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

    public void Part(float x0, float y0, float x1, float y1)
    {
        if (x0 >= x1 || y0 >= y1) return;
        Quad(new(x0, y0), new(x0, y1), new(x1, y1), new(x1, y0));
    }

    /// <summary>
    /// Nine parts, of which the corners keep their size. Borders that overlap within the picture meet in its middle;
    /// a rectangle smaller than its borders scales them down.
    /// </summary>
    public void Sliced(Vector4 border, Vector2 size, float density)
    {
        Span<float> x = stackalloc float[4], y = stackalloc float[4], u = stackalloc float[4], v = stackalloc float[4];
        Cuts(border.X, border.Z, _pictureSize.X, size.X, density, x, u);
        Cuts(border.Y, border.W, _pictureSize.Y, size.Y, density, y, v);
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                if (x[column] >= x[column + 1] || y[row] >= y[row + 1]) continue;
                Quad(new(x[column], y[row]), new(x[column], y[row + 1]), new(x[column + 1], y[row + 1]), new(x[column + 1], y[row]),
                    new(u[column], v[row]), new(u[column], v[row + 1]), new(u[column + 1], v[row + 1]), new(u[column + 1], v[row]));
            }
    }

    private static void Cuts(float low, float high, float picture, float size, float density, Span<float> places, Span<float> inPicture)
    {
        if (low + high > picture)
        {
            low = MathF.Min(low, picture / 2f);
            high = MathF.Min(high, picture - low);
        }
        float shownLow = low / density, shownHigh = high / density;
        float tight = MathF.Min(1f, size / MathF.Max(shownLow + shownHigh, 1e-6f));
        (places[0], places[1], places[2], places[3]) = (0f, shownLow * tight / size, 1f - shownHigh * tight / size, 1f);
        (inPicture[0], inPicture[1], inPicture[2], inPicture[3]) = (0f, low / picture, 1f - high / picture, 1f);
        if (places[2] < places[1]) places[2] = places[1];
    }

    /// <summary>The part that a hand from the top has passed, clockwise or the other way.</summary>
    public void Radial(float fill, bool reversed)
    {
        // Edge middles and corners in the order in which the hand passes them.
        ReadOnlySpan<Vector2> stops = [new(0.5f, 1), new(1, 1), new(1, 0.5f), new(1, 0), new(0.5f, 0), new(0, 0), new(0, 0.5f), new(0, 1), new(0.5f, 1)];
        Vector2 center = new(0.5f);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            float part = MathF.Min(fill * 4f - quarter, 1f);
            if (part <= 0f) return;
            Vector2 start = stops[quarter * 2], corner = stops[quarter * 2 + 1], end = stops[quarter * 2 + 2];
            bool past = part > 0.5f;
            Vector2 hand = past
                ? Vector2.Lerp(corner, end, 1f - MathF.Tan((1f - part) * MathF.PI / 2f))
                : Vector2.Lerp(start, corner, MathF.Tan(part * MathF.PI / 2f));
            if (reversed) (start, corner, hand) = (Mirrored(start), Mirrored(corner), Mirrored(hand));
            Quad(center, start, past ? corner : hand, hand);
        }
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

    private UiVertex Vertex(Vector2 place, Vector2 uv) =>
        new() { Position = _plane.At(place.X, place.Y), Uv = _uvMin + uv * _uvSize, Color = _color, Unit = _unit };
}
