namespace Drovnik.Engine;

public sealed class UiText : UiGraphic
{
    /// <summary>A glyph of the laid out text: its place from the start of its line on the baseline, in pixels of the drawn size.</summary>
    private struct PlacedGlyph
    {
        public GlyphSpot Spot;
        public float X;
        public int Line;
    }

    /// <summary>How far the top of a slanted letter leans over, for each pixel of height.</summary>
    private const float Slant = 0.2f;

    private string _text = "";
    private Font? _font;
    private int _size = 14, _bestFitMin = 10, _bestFitMax = 40;
    private FontStyle _style;
    private TextAlign _align;
    private float _lineSpacing = 1f;
    private bool _wrap = true, _cutOverflow, _bestFit;
    private Vector2 _shadowOffset;
    private Color _shadowColor = new(0, 0, 0, 0.5f);

    // The lines, and what they were laid out for.
    private readonly TextLayout _layout = new();
    private bool _laidOut;
    private Vector2 _laidOutFor;
    private int _drawnSize;

    // The glyphs, and the scale that they were drawn for.
    private PlacedGlyph[] _glyphs = [];
    private int _glyphCount, _glyphGeneration;
    private float _glyphScale, _lastScale;

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value ?? "";
            LayOutAgain();
        }
    }

    public Font? Font
    {
        get => _font;
        set
        {
            if (_font == value)
                return;
            _font = value;
            LayOutAgain();
        }
    }

    /// <summary>Design units.</summary>
    public int Size { get => _size; set => SetLayout(ref _size, value); }

    public FontStyle Style
    {
        get => _style;
        set
        {
            if (_style == value)
                return;
            _style = value;
            LayOutAgain();
        }
    }

    public TextAlign Align
    {
        get => _align;
        set
        {
            if (_align == value)
                return;
            _align = value;
            Redraw();
        }
    }

    public float LineSpacing { get => _lineSpacing; set => SetLayout(ref _lineSpacing, value); }
    public bool Wrap { get => _wrap; set => SetLayout(ref _wrap, value); }
    /// <summary>Lines that don't fit the height are left out instead of running over; the first one always stays.</summary>
    public bool CutOverflow { get => _cutOverflow; set => Set(ref _cutOverflow, value); }
    /// <summary>The largest whole size from <see cref="BestFitMin"/> to <see cref="BestFitMax"/> at which the wrapped text fits.</summary>
    public bool BestFit { get => _bestFit; set => SetLayout(ref _bestFit, value); }
    public int BestFitMin { get => _bestFitMin; set => SetLayout(ref _bestFitMin, value); }
    public int BestFitMax { get => _bestFitMax; set => SetLayout(ref _bestFitMax, value); }

    /// <summary>The text once more behind itself, moved by this many design units; zero for none.</summary>
    public Vector2 ShadowOffset { get => _shadowOffset; set => Set(ref _shadowOffset, value); }
    public Color ShadowColor { get => _shadowColor; set => Set(ref _shadowColor, value); }

    /// <summary>Everything that measures depend on, as set now.</summary>
    public TextSettings Settings => new(Face, _size, _style, _lineSpacing, _wrap);

    /// <summary>The width in design units without wrapping.</summary>
    public float PreferredWidth => Font.MeasureWidth(_text, Settings);
    /// <summary>The height in design units at the present width.</summary>
    public float PreferredHeight => Font.MeasureHeight(_text, Settings, Rect.Size.X);

    /// <summary>The size in design units at which the text is drawn: <see cref="Size"/>, or what best fit has found.</summary>
    public int DrawnSize
    {
        get
        {
            LayOut(Rect.Size);
            return _drawnSize;
        }
    }

    private Font Face => _font ?? Font.Default;

    private void SetLayout<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        LayOutAgain();
    }

    private void LayOutAgain()
    {
        _laidOut = false;
        Redraw();
    }

    private void LayOut(Vector2 box)
    {
        // Only the measures that play a part: a plain line stays as it is when its box grows.
        Vector2 decisive = _bestFit ? box : _wrap ? new Vector2(box.X, 0f) : Vector2.Zero;
        if (_laidOut && decisive == _laidOutFor)
            return;
        _laidOut = true;
        _laidOutFor = decisive;
        _glyphScale = 0f;
        _drawnSize = _bestFit ? FindSize(box) : _size;
        LayOutAt(_drawnSize, box.X);
    }

    private void LayOutAt(int size, float width) =>
        _layout.Lay(_text, Face, Font.IsBold(_style), _wrap ? width / Math.Max(1, size) : float.PositiveInfinity);

    private int FindSize(Vector2 box)
    {
        int fits = _bestFitMin, tooLarge = Math.Max(_bestFitMin, _bestFitMax) + 1;
        while (tooLarge - fits > 1)
        {
            int size = (fits + tooLarge) / 2;
            LayOutAt(size, box.X);
            bool inside = !_layout.CutWord && _layout.Width * size <= box.X + 0.01f && _layout.Height(_lineSpacing) * size <= box.Y + 0.01f;
            if (inside)
                fits = size;
            else
                tooLarge = size;
        }
        return fits;
    }

    internal override void Write(UiMesh mesh, float alpha)
    {
        if (_text.Length == 0)
            return;
        Rect box = Rect.Rect;
        Matrix3x2 toScreen = Rect.ToScreen;
        LayOut(box.Size);

        float scale = MathF.Sqrt(MathF.Abs(toScreen.GetDeterminant()));
        if (scale <= 0f)
            return;
        PlaceGlyphs(MathF.Min(DrawnScale(scale, mesh), GlyphCache.LargestSize / _drawnSize));

        if (_shadowOffset != Vector2.Zero && _shadowColor.A > 0f)
            WriteGlyphs(mesh, box, toScreen, _shadowOffset, _shadowColor.WithAlpha(_shadowColor.A * Color.A * alpha));
        WriteGlyphs(mesh, box, toScreen, Vector2.Zero, Color.WithAlpha(Color.A * alpha));
    }

    /// <summary>
    /// Standing texts are drawn for exactly the pixels they cover. While a text grows or shrinks, a few sizes serve for all in between.
    /// </summary>
    private float DrawnScale(float scale, UiMesh mesh)
    {
        bool stands = _lastScale == 0f || MathF.Abs(scale / _lastScale - 1f) < 1e-4f;
        _lastScale = scale;
        if (stands)
            return scale;
        mesh.Unsettled();
        return MathF.Pow(2f, MathF.Ceiling(MathF.Log2(scale) * 2f) / 2f);
    }

    private void PlaceGlyphs(float scale)
    {
        if (_glyphScale == scale && _glyphGeneration == SpriteAtlas.GlyphGeneration)
            return;
        _glyphScale = scale;
        _glyphGeneration = SpriteAtlas.GlyphGeneration;
        _glyphCount = 0;
        if (_glyphs.Length < _text.Length)
            _glyphs = new PlacedGlyph[_text.Length];
        float pixels = _drawnSize * scale;
        bool bold = Font.IsBold(_style);
        for (int line = 0; line < _layout.LineCount; line++)
        {
            float pen = 0f;
            Glyph last = default;
            for (int i = _layout.Lines[line].Start; i < _layout.Lines[line].End;)
            {
                int codePoint = TextLayout.CodePointAt(_text, i, out int length);
                Glyph glyph = Face.GlyphOf(codePoint, bold);
                pen += TextLayout.Kerning(last, glyph, codePoint) * pixels;
                float x = pen;
                GlyphSpot spot = GlyphCache.Get(glyph, pixels, ref x);
                if (spot.Width > 0)
                    _glyphs[_glyphCount++] = new PlacedGlyph { Spot = spot, X = x, Line = line };
                pen += glyph.Advance * pixels;
                last = glyph;
                i += length;
            }
        }
    }

    private void WriteGlyphs(UiMesh mesh, Rect box, in Matrix3x2 toScreen, Vector2 moved, Color color)
    {
        // Pixels of the drawn size to pixels of the screen. Upright text of the right size keeps to whole pixels while it rests.
        bool exact = toScreen.M12 == 0f && toScreen.M21 == 0f && toScreen.M11 == toScreen.M22 && MathF.Abs(toScreen.M11 / _glyphScale - 1f) < 1e-4f;
        Vector2 across = exact ? Vector2.UnitX : new Vector2(toScreen.M11, toScreen.M12) / _glyphScale;
        Vector2 upwards = exact ? Vector2.UnitY : new Vector2(toScreen.M21, toScreen.M22) / _glyphScale;
        Vector2 leaning = Font.IsItalic(_style) ? across * Slant : Vector2.Zero;

        int lines = VisibleLines(box.Height), current = -1;
        float baseline = FirstBaseline(box, lines);
        Color32 packed = color;
        Vector2 start = default;
        for (int i = 0; i < _glyphCount; i++)
        {
            ref PlacedGlyph glyph = ref _glyphs[i];
            if (glyph.Line >= lines)
                break;
            if (glyph.Line != current)
            {
                current = glyph.Line;
                float y = baseline - current * _layout.LineHeight * _lineSpacing * _drawnSize;
                start = Vector2.Transform(new Vector2(LineStart(box, _layout.Lines[current].Width * _drawnSize), y) + moved, toScreen);
                if (exact && !mesh.Moves)
                    start = new Vector2(MathF.Round(start.X), MathF.Round(start.Y));
            }
            ref GlyphSpot spot = ref glyph.Spot;
            Vector2 low = start + across * (glyph.X + spot.X) + (upwards + leaning) * spot.Y;
            Vector2 width = across * spot.Width, height = (upwards + leaning) * spot.Height;
            uint unit = mesh.UnitOf(SpriteAtlas.Page(spot.Page));
            Span<UiVertex> quad = mesh.NextQuad();
            quad[0] = new UiVertex { Position = low, Uv = spot.UvMin, Color = packed, Unit = unit };
            quad[1] = new UiVertex { Position = low + height, Uv = new Vector2(spot.UvMin.X, spot.UvMax.Y), Color = packed, Unit = unit };
            quad[2] = new UiVertex { Position = low + width + height, Uv = spot.UvMax, Color = packed, Unit = unit };
            quad[3] = new UiVertex { Position = low + width, Uv = new Vector2(spot.UvMax.X, spot.UvMin.Y), Color = packed, Unit = unit };
        }
    }

    private int VisibleLines(float height)
    {
        int lines = _layout.LineCount;
        if (_cutOverflow)
            while (lines > 1 && _layout.HeightOf(lines, _lineSpacing) * _drawnSize > height + 0.01f)
                lines--;
        return lines;
    }

    private float FirstBaseline(Rect box, int lines)
    {
        float height = _layout.HeightOf(lines, _lineSpacing) * _drawnSize;
        float top = ((int)_align / 3) switch { 0 => box.MaxY, 1 => box.Center.Y + height / 2f, _ => box.Y + height };
        return top - _layout.Ascent * _drawnSize;
    }

    private float LineStart(Rect box, float width) =>
        ((int)_align % 3) switch { 0 => box.X, 1 => box.Center.X - width / 2f, _ => box.MaxX - width };
}
