namespace Drovnik.Engine;

/// <summary>One cut of a family: outlines and measures. All measures are for size 1.</summary>
internal abstract class Face
{
    /// <summary>Drawn heavy, so that bold style has nothing to add.</summary>
    public bool IsBold { get; protected init; }
    /// <summary>Above and below the baseline; the gap between lines.</summary>
    public float Ascent { get; protected init; }
    public float Descent { get; protected init; }
    public float Gap { get; protected init; }
    /// <summary>Makes the Arabic letters of some faces as large as their neighbours of the same size.</summary>
    public float ArabicScale { get; protected init; } = 1f;

    /// <summary>The glyph of a code point; 0 when the face lacks it.</summary>
    public abstract int Find(int codePoint);
    public abstract float Advance(int glyph);
    /// <summary>How much closer or wider than usual the second glyph stands after the first.</summary>
    public virtual float Kerning(int left, int right) => 0f;

    /// <summary>Draws a glyph at a size in pixels, moved to the right by a part of a pixel.</summary>
    public abstract GlyphPicture Draw(int glyph, float pixels, float shift);
}
