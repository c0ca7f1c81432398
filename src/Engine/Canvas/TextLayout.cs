using System.Text;

namespace Drovnik.Engine;

/// <summary>
/// A text broken into lines. All measures are for size 1: a text that only changes its size is not measured again, unless it wraps.
/// </summary>
internal sealed class TextLayout
{
    public struct Line
    {
        /// <summary>Characters of the text.</summary>
        public int Start, End;
        public float Width;
    }

    /// <summary>Lines of Arabic letters need this much room; some faces claim less than their letters take.</summary>
    private const float ArabicLine = 1.9f;

    private Font _font = null!;
    private bool _hasArabic;

    public Line[] Lines { get; private set; } = new Line[4];
    public int LineCount { get; private set; }
    public float Width { get; private set; }
    /// <summary>A word was wider than the box and had to be cut.</summary>
    public bool CutWord { get; private set; }

    public float Ascent => _font.Main.Ascent;
    public float LineHeight
    {
        get
        {
            Face face = _font.Main;
            float height = face.Ascent + face.Descent + face.Gap;
            return _hasArabic ? MathF.Max(height, ArabicLine) : height;
        }
    }

    public float Height(float lineSpacing) => HeightOf(LineCount, lineSpacing);

    public float HeightOf(int lines, float lineSpacing) =>
        _font.Main.Ascent + _font.Main.Descent + Math.Max(0, lines - 1) * LineHeight * lineSpacing;

    /// <summary>Breaks at line feeds, at blanks when a line gets wider than allowed, and within a word only when it has no blank.</summary>
    public void Lay(string text, Font font, bool bold, float maxWidth)
    {
        _font = font;
        _hasArabic = CutWord = false;
        LineCount = 0;
        Width = 0f;
        maxWidth += 1e-4f;

        int start = 0, blank = -1, i = 0;
        float width = 0f, widthAtBlank = 0f;
        Glyph last = default;
        while (i < text.Length)
        {
            int codePoint = CodePointAt(text, i, out int length);
            if (codePoint == '\n')
            {
                Add(start, i, width);
                start = i += 1;
                (width, blank, last) = (0f, -1, default);
                continue;
            }
            _hasArabic |= IsArabic(codePoint);
            Glyph glyph = font.GlyphOf(codePoint, bold);
            float step = glyph.Advance + Kerning(last, glyph, codePoint);
            if (codePoint == ' ')
                (blank, widthAtBlank) = (i, width);
            else if (width + step > maxWidth && i > start)
            {
                if (blank >= 0)
                {
                    Add(start, blank, widthAtBlank);
                    start = i = blank + 1;
                }
                else
                {
                    CutWord = true;
                    Add(start, i, width);
                    start = i;
                }
                (width, blank, last) = (0f, -1, default);
                continue;
            }
            width += step;
            last = glyph;
            i += length;
        }
        Add(start, text.Length, width);
    }

    private void Add(int start, int end, float width)
    {
        if (LineCount == Lines.Length)
        {
            Line[] more = new Line[LineCount * 2];
            Lines.CopyTo(more, 0);
            Lines = more;
        }
        Lines[LineCount++] = new Line { Start = start, End = end, Width = width };
        Width = MathF.Max(Width, width);
    }

    public static bool IsArabic(int codePoint) => codePoint is >= 0x600 and <= 0x6FF or >= 0xFB50 and <= 0xFDFF or >= 0xFE70 and <= 0xFEFF;

    public static float Kerning(in Glyph last, in Glyph glyph, int codePoint) =>
        last.Face == glyph.Face && codePoint < 0x250 ? glyph.Face.Kerning(last.Index, glyph.Index) : 0f;

    /// <summary>A half of a pair that stands alone counts as a character of its own.</summary>
    public static int CodePointAt(string text, int index, out int length)
    {
        Rune.DecodeFromUtf16(text.AsSpan(index), out Rune rune, out length);
        return rune.Value;
    }
}
