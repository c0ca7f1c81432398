namespace Drovnik;

/// <summary>An icon in colour, painted layer over layer. Light falls on each layer's edges from the upper left.</summary>
public sealed class ColourCanvas
{
    /// <summary>Pixels of the finished sprite: with its edge, a quarter of a block of the shared page.</summary>
    public const int Size = 254;

    private const int Fine = 2 * Size, Bevel = 5, Outline = 4;

    /// <summary>Where the outline looks for paint, in pixels from its own place.</summary>
    private static readonly (int X, int Y)[] Around = [.. Enumerable.Range(0, 16).Select(k => MathF.SinCos(k * MathF.PI / 8f))
        .Select(way => (Numbers.Round(way.Cos * Outline), Numbers.Round(way.Sin * Outline)))];

    private static readonly Color Ink = new(0.05f, 0.06f, 0.05f);

    private readonly IconCanvas _shape = new(Fine);
    private readonly Color32[] _pixels = new Color32[Fine * Fine];

    /// <param name="top">The colour runs from this at the shape's upper end to <paramref name="bottom"/> at its lower one.</param>
    public ColourCanvas Layer(Color top, Color bottom, Func<IconCanvas, IconCanvas> paint)
    {
        _shape.Clear();
        paint(_shape);
        (int low, int high) = CoveredRows();
        for (int y = low; y <= high; y++)
        {
            Color row = Color.Lerp(bottom, top, (y - low) / MathF.Max(1f, high - low));
            Color32 flat = row, lit = Color.Lerp(row, Color.White, 0.4f), shaded = Color.Lerp(row, Ink, 0.45f);
            ReadOnlySpan<bool> covered = _shape.Row(y);
            for (int x = Math.Max(0, covered.IndexOf(true)), last = covered.LastIndexOf(true); x <= last; x++)
                if (covered[x])
                    _pixels[y * Fine + x] = !_shape.Covers(x - Bevel, y + Bevel) ? lit : !_shape.Covers(x + Bevel, y - Bevel) ? shaded : flat;
        }
        return this;
    }

    public ColourCanvas Layer((Color Top, Color Bottom) tint, Func<IconCanvas, IconCanvas> paint) => Layer(tint.Top, tint.Bottom, paint);

    private (int Low, int High) CoveredRows()
    {
        int low = Fine, high = -1;
        for (int y = 0; y < Fine; y++)
            if (_shape.Row(y).Contains(true))
                (low, high) = (Math.Min(low, y), y);
        return (low, high);
    }

    /// <summary>The whole icon gets a dark outline, so that it stands out on any ground.</summary>
    public Sprite ToSprite(string name)
    {
        Vector4[] smooth = new Vector4[Size * Size];
        for (int i = 0; i < smooth.Length; i++)
            smooth[i] = Mean(i % Size * 2, i / Size * 2);

        Color32[] pixels = new Color32[smooth.Length];
        for (int i = 0; i < pixels.Length; i++)
        {
            Vector4 paint = smooth[i];
            float alpha = paint.W < 1f ? MathF.Max(paint.W, Nearby(smooth, i % Size, i / Size)) : 1f;
            if (alpha <= 0f)
                continue;
            float share = paint.W / alpha;
            pixels[i] = new Color(
                Numbers.Lerp(Ink.R, paint.X, share), Numbers.Lerp(Ink.G, paint.Y, share), Numbers.Lerp(Ink.B, paint.Z, share), alpha);
        }
        return SpriteAtlas.Add(name, Size, Size, pixels);
    }

    /// <summary>The colour of the painted ones among four pixels, and how many of them are.</summary>
    private Vector4 Mean(int x, int y)
    {
        Vector3 sum = Vector3.Zero;
        int painted = 0;
        for (int k = 0; k < 4; k++)
        {
            Color32 pixel = _pixels[(y + k / 2) * Fine + x + k % 2];
            if (pixel.A == 0)
                continue;
            sum += new Vector3(pixel.R, pixel.G, pixel.B) / 255f;
            painted++;
        }
        return painted == 0 ? default : new Vector4(sum / painted, painted / 4f);
    }

    private static float Nearby(Vector4[] smooth, int x, int y)
    {
        float most = 0f;
        foreach ((int offX, int offY) in Around)
            if ((uint)(x + offX) < Size && (uint)(y + offY) < Size)
                most = MathF.Max(most, smooth[(y + offY) * Size + x + offX].W);
        return most;
    }
}
