/*
 * Reads glyphs and their measures from a font file through StbTrueTypeSharp. Open loads the file
 * and builds the face; the constructor finds the factor from font units to size 1, which all later
 * measures and drawings use. Draw reuses one buffer and Kerning fills a dictionary, both without a
 * lock, so a face serves one thread at a time.
 */
using StbTrueTypeSharp;

namespace Drovnik.Engine;

/// <summary>A face from a font file (TrueType or OpenType).</summary>
internal sealed unsafe class FileFace : Face
{
    private const float LargestFitted = 24f;
    private const int Alef = 0xFE8D;
    private const float AlefHeight = 0.7f, LargestArabicScale = 1.25f;

    private readonly StbTrueType.stbtt_fontinfo _info;
    private readonly float _unit, _xHeight;
    private readonly Dictionary<int, float>? _kerning;
    private byte[] _coverage = new byte[1024];

    private FileFace(StbTrueType.stbtt_fontinfo info, bool isBold)
    {
        _info = info;
        _unit = StbTrueType.stbtt_ScaleForMappingEmToPixels(info, 1f);
        // Without either kerning table there is nothing to look up, and Kerning answers 0 at once.
        _kerning = info.kern != 0 || info.gpos != 0 ? [] : null;
        int ascent, descent, gap;
        StbTrueType.stbtt_GetFontVMetrics(info, &ascent, &descent, &gap);
        _xHeight = HeightOf('x');
        // An alef 0.56 high gives 0.7 / 0.56 = 1.25; a taller one of 0.8 gives 0.875, which is
        // raised to 1, so letters are never shrunk. Without an alef the scale stays 1.
        if (HeightOf(Alef) is > 0f and var alef)
            ArabicScale = Math.Clamp(AlefHeight / alef, 1f, LargestArabicScale);
        (Ascent, Descent, Gap, IsBold) = (ascent * _unit, -descent * _unit, gap * _unit, isBold);
    }

    /// <summary>
    /// The top of the glyph above the baseline, not the height of its box; 0 when the glyph is
    /// missing or has no outline. Needs _info and _unit to be set.
    /// </summary>
    private float HeightOf(int codePoint)
    {
        int glyph = Find(codePoint), x0, y0, x1, y1;
        return glyph != 0 && StbTrueType.stbtt_GetGlyphBox(_info, glyph, &x0, &y0, &x1, &y1) != 0 ? y1 * _unit : 0f;
    }

    /// <summary>Null, with a warning, when the file is damaged or can't be read.</summary>
    public static FileFace? Open(string path, int index, bool isBold)
    {
        try
        {
            byte[] data = File.ReadAllBytes(path);
            int offset;
            fixed (byte* start = data)
                offset = StbTrueType.stbtt_GetFontOffsetForIndex(start, index);
            // The offset is negative when the file has no face with this index.
            if (offset >= 0 && StbTrueType.CreateFont(data, offset) is { } info)
                return new FileFace(info, isBold);
            Log.Warning($"the font {path} is damaged");
        }
        catch (Exception e)
        {
            Log.Warning($"the font {path} can't be read: {e.Message}");
        }
        return null;
    }

    public override int Find(int codePoint) => StbTrueType.stbtt_FindGlyphIndex(_info, codePoint);

    public override float Advance(int glyph)
    {
        int advance, bearing;
        StbTrueType.stbtt_GetGlyphHMetrics(_info, glyph, &advance, &bearing);
        return advance * _unit;
    }

    public override float Kerning(int left, int right)
    {
        if (_kerning == null)
            return 0f;
        // Glyph indices fit in 16 bits, so two share one key without clashing: 3 and 5 give
        // 196613.
        int pair = left << 16 | right;
        if (!_kerning.TryGetValue(pair, out float kerning))
            _kerning[pair] = kerning = StbTrueType.stbtt_GetGlyphKernAdvance(_info, left, right) * _unit;
        return kerning;
    }

    public override GlyphPicture Draw(int glyph, float pixels, float shift)
    {
        // Only the height is fitted; the width keeps the plain scale and so still agrees with
        // Advance.
        float scale = _unit * pixels, tall = scale * Fit(pixels);
        int x0, y0, x1, y1;
        StbTrueType.stbtt_GetGlyphBitmapBoxSubpixel(_info, glyph, scale, tall, shift, 0f, &x0, &y0, &x1, &y1);
        int width = x1 - x0, height = y1 - y0;
        // A space, for example, has no pixels.
        if (width <= 0 || height <= 0)
            return default;
        if (_coverage.Length < width * height)
            _coverage = new byte[width * height * 2];
        Array.Clear(_coverage, 0, width * height);
        fixed (byte* to = _coverage)
            StbTrueType.stbtt_MakeGlyphBitmapSubpixel(_info, to, width, height, width, scale, tall, shift, 0f, glyph);
        // Rows count downwards here, so a top edge at y0 = -12 lies 12 pixels above the baseline.
        return new GlyphPicture(_coverage, width, height, x0, -y0);
    }

    /// <summary>Small letters are made a little taller or lower, so that they end at a whole pixel and their tops are sharp.</summary>
    private float Fit(float pixels)
    {
        // An x-height of 0.52 at 16 pixels is 8.32, which gives a factor of 8 / 8.32, about 0.96.
        float height = _xHeight * pixels;
        return height is > 3f and < LargestFitted ? MathF.Round(height) / height : 1f;
    }
}
