namespace Drovnik.Engine;

/// <summary>Glyphs drawn at the sizes at which the screen shows them.</summary>
internal static class GlyphCache
{
    /// <summary>How much wider a stem gets where a face has no bold cut of its own, for size 1.</summary>
    public const float Emboldening = 0.045f;
    /// <summary>Glyphs larger than this many pixels are drawn at this size and stretched.</summary>
    public const float LargestSize = 360f;
    /// <summary>Small glyphs are drawn at four places within a pixel: even spacing without blur.</summary>
    public const int Shifts = 4;
    private const float LargestShifted = 48f, SizeSteps = 8f;

    private static readonly Dictionary<(Face, int), GlyphSpot> Spots = [];
    private static int _generation;

    /// <summary>The glyph for a pen at x; <paramref name="x"/> becomes the whole pixel from which the spot is counted.</summary>
    public static GlyphSpot Get(in Glyph glyph, float pixels, ref float x)
    {
        pixels *= glyph.Scale;
        int size = (int)MathF.Round(pixels * SizeSteps), shift = 0;
        if (pixels <= LargestShifted)
        {
            float quarters = MathF.Round(x * Shifts);
            x = MathF.Floor(quarters / Shifts);
            shift = (int)(quarters - x * Shifts);
        }
        else
            x = MathF.Round(x);

        if (_generation != SpriteAtlas.GlyphGeneration)
        {
            Spots.Clear();
            _generation = SpriteAtlas.GlyphGeneration;
        }
        (Face, int) key = (glyph.Face, ((glyph.Index << 12 | size) << 2 | shift) << 1 | (glyph.Emboldened ? 1 : 0));
        if (!Spots.TryGetValue(key, out GlyphSpot spot))
        {
            spot = Draw(glyph, size / SizeSteps, shift / (float)Shifts);
            if (_generation == SpriteAtlas.GlyphGeneration)
                Spots[key] = spot;
        }
        return spot;
    }

    private static GlyphSpot Draw(in Glyph glyph, float pixels, float shift)
    {
        GlyphPicture picture = glyph.Face.Draw(glyph.Index, pixels, shift);
        if (picture.Width == 0)
            return default;
        float bolder = glyph.Emboldened ? Emboldening * pixels : 0f;
        int width = picture.Width + (int)MathF.Ceiling(bolder) + 2, height = picture.Height + 2;
        if (!SpriteAtlas.PlaceGlyph(width, height, out Texture page, out int left, out int bottom))
            return default;
        float firmness = Numbers.Lerp(0.5f, 0.15f, (pixels - 12f) / 28f);
        for (int y = 0; y < height; y++)
        {
            Span<Color32> row = page.Pixels.AsSpan((bottom + y) * page.Width + left, width);
            row.Fill(new Color32(255, 255, 255, 0));
            if (y == 0 || y == height - 1)
                continue;
            ReadOnlySpan<byte> coverage = picture.Coverage.AsSpan((height - 2 - y) * picture.Width, picture.Width);
            for (int x = 1; x < width - 1; x++)
                row[x] = new Color32(255, 255, 255, Firm(Covered(coverage, x - 1, bolder), firmness));
        }
        page.ApplyRows(bottom, height);
        Vector2 pageSize = new(page.Width, page.Height);
        return new GlyphSpot(SpriteAtlas.PageOf(page), picture.Left - 1, picture.Top - picture.Height - 1, width, height,
            new Vector2(left, bottom) / pageSize, new Vector2(left + width, bottom + height) / pageSize);
    }

    /// <summary>The coverage after the shape was drawn out to the right by some pixels.</summary>
    private static float Covered(ReadOnlySpan<byte> row, int x, float bolder)
    {
        float most = x < row.Length ? row[x] : 0f;
        for (int back = 1; back <= MathF.Ceiling(bolder); back++)
            if (x - back >= 0 && x - back < row.Length)
                most = MathF.Max(most, row[x - back] * MathF.Min(1f, bolder - back + 1f));
        return most;
    }

    /// <summary>Half covered pixels look thinner than they are, the more so the smaller the letter: they get a little more.</summary>
    private static byte Firm(float coverage, float firmness) => (byte)(coverage + coverage * (255f - coverage) / 255f * firmness);
}
