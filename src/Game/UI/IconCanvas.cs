namespace Drovnik;

/// <summary>A square on which an icon is painted, white on nothing. Places are parts of its side, from the lower left.</summary>
/// <param name="side">Pixels.</param>
public sealed class IconCanvas(int side = UIIcons.Size)
{
    private const int SpriteSize = 128;

    private readonly bool[] _filled = new bool[side * side];

    /// <summary>A sprite with soft edges, painted in the background.</summary>
    public static Sprite Sprite(string name, Func<IconCanvas, IconCanvas> paint) =>
        SpriteAtlas.AddLater("Dvk_Icon_" + name, SpriteSize, SpriteSize, () => paint(new IconCanvas(2 * SpriteSize)).Pixels());

    public IconCanvas Rect(float x0, float y0, float x1, float y1) => Fill(x0, y0, x1, y1, true);

    /// <summary>Cuts a rectangle out of what is there already.</summary>
    public IconCanvas Punch(float x0, float y0, float x1, float y1) => Fill(x0, y0, x1, y1, false);

    private IconCanvas Fill(float x0, float y0, float x1, float y1, bool on)
    {
        for (int y = Numbers.Round(y0 * side); y < Numbers.Round(y1 * side); y++)
            for (int x = Numbers.Round(x0 * side); x < Numbers.Round(x1 * side); x++)
                Plot(x, y, on);
        return this;
    }

    public IconCanvas Tri(float ax, float ay, float bx, float by, float cx, float cy)
    {
        Vector2 a = At(ax, ay), b = At(bx, by), c = At(cx, cy);
        return Each(Vector2.Min(a, Vector2.Min(b, c)), Vector2.Max(a, Vector2.Max(b, c)), p =>
        {
            float s1 = Side(p, a, b), s2 = Side(p, b, c), s3 = Side(p, c, a);
            return !((s1 < 0 || s2 < 0 || s3 < 0) && (s1 > 0 || s2 > 0 || s3 > 0));
        });
    }

    /// <summary>Any outline of straight edges; where it crosses itself, what lies inside twice stays empty.</summary>
    public IconCanvas Poly(params ReadOnlySpan<(float X, float Y)> corners)
    {
        Span<float> crossings = stackalloc float[corners.Length];
        for (int y = 0; y < side; y++)
        {
            int count = 0;
            float height = (y + 0.5f) / side;
            for (int i = 0, last = corners.Length - 1; i < corners.Length; last = i++)
            {
                (float X, float Y) a = corners[i], b = corners[last];
                if (a.Y > height != b.Y > height)
                    crossings[count++] = (b.X - a.X) * (height - a.Y) / (b.Y - a.Y) + a.X;
            }
            crossings[..count].Sort();
            for (int i = 0; i < count; i += 2)
                for (int x = Numbers.Round(crossings[i] * side), end = Numbers.Round(crossings[i + 1] * side); x < end; x++)
                    Plot(x, y, true);
        }
        return this;
    }

    /// <summary>An outline that is the same on both sides of the middle, given by its left half from one end to the other.</summary>
    public IconCanvas Symmetric(params ReadOnlySpan<(float X, float Y)> leftHalf)
    {
        (float X, float Y)[] corners = new (float, float)[leftHalf.Length * 2];
        for (int i = 0; i < leftHalf.Length; i++)
        {
            corners[i] = leftHalf[i];
            corners[^(i + 1)] = (1f - leftHalf[i].X, leftHalf[i].Y);
        }
        return Poly(corners);
    }

    /// <summary>A star of five points, one of them up.</summary>
    public IconCanvas Star(float cx, float cy, float radius, float waist = 0.45f)
    {
        Span<(float, float)> corners = stackalloc (float, float)[10];
        for (int i = 0; i < corners.Length; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.PI / 5f);
            float reach = i % 2 == 0 ? radius : radius * waist;
            corners[i] = (cx + reach * sin, cy + reach * cos);
        }
        return Poly(corners);
    }

    private static float Side(Vector2 p, Vector2 a, Vector2 b) => (p.X - b.X) * (a.Y - b.Y) - (a.X - b.X) * (p.Y - b.Y);

    /// <summary>A disc, or a ring of the given thickness.</summary>
    public IconCanvas Disc(float cx, float cy, float radius, float thickness = 0f)
    {
        Vector2 centre = At(cx, cy);
        float outer = radius * side, inner = thickness > 0f ? outer - thickness * side : 0f;
        return Each(centre - new Vector2(outer + 1), centre + new Vector2(outer + 1), p =>
        {
            float distance = Vector2.Distance(p, centre);
            return distance <= outer && (inner <= 0f || distance >= inner);
        });
    }

    /// <summary>A stroke with round ends.</summary>
    public IconCanvas Line(float ax, float ay, float bx, float by, float thickness)
    {
        Vector2 a = At(ax, ay), b = At(bx, by), way = b - a;
        float half = thickness * side / 2f;
        return Each(Vector2.Min(a, b) - new Vector2(half + 1), Vector2.Max(a, b) + new Vector2(half + 1), p =>
        {
            float along = Numbers.Clamp01(Vector2.Dot(p - a, way) / MathF.Max(way.LengthSquared(), 0.0001f));
            return Vector2.Distance(p, a + way * along) <= half;
        });
    }

    /// <summary>Each of its pixels is covered as far as the four under it are.</summary>
    private Color32[] Pixels()
    {
        int step = side / SpriteSize;
        Color32[] pixels = new Color32[SpriteSize * SpriteSize];
        for (int i = 0; i < pixels.Length; i++)
        {
            int covered = 0, first = i / SpriteSize * step * side + i % SpriteSize * step;
            for (int k = 0; k < step * step; k++)
                if (_filled[first + k / step * side + k % step])
                    covered++;
            pixels[i] = new Color32(255, 255, 255, (byte)(covered * 255 / (step * step)));
        }
        return pixels;
    }

    public bool Covers(int x, int y) => (uint)x < side && (uint)y < side && _filled[y * side + x];

    /// <summary>From left to right.</summary>
    public ReadOnlySpan<bool> Row(int y) => _filled.AsSpan(y * side, side);

    public void Clear() => Array.Clear(_filled);

    private Vector2 At(float x, float y) => new(x * side, y * side);

    private IconCanvas Each(Vector2 min, Vector2 max, Func<Vector2, bool> covers)
    {
        for (int y = (int)MathF.Floor(min.Y); y <= (int)MathF.Ceiling(max.Y); y++)
            for (int x = (int)MathF.Floor(min.X); x <= (int)MathF.Ceiling(max.X); x++)
                if (covers(new Vector2(x + 0.5f, y + 0.5f)))
                    Plot(x, y, true);
        return this;
    }

    private void Plot(int x, int y, bool on)
    {
        if ((uint)x < side && (uint)y < side)
            _filled[y * side + x] = on;
    }

    /// <summary>How many pixels are covered.</summary>
    public int Covered => _filled.Count(on => on);
}
