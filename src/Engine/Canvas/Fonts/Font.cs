namespace Drovnik.Engine;

/// <summary>A face, with others behind it for the characters that it lacks. Glyphs are drawn into an atlas when first used.</summary>
public sealed class Font
{
    /// <summary>Asked in this order for what the wanted families lack. Players' names may hold any script.</summary>
    private static readonly string[] Others =
    [
        "Play", "Bahnschrift", "DIN Alternate", "DejaVu Sans", "ae_AlArabiya", "Tahoma",
        "Segoe UI", "Arial", "Noto Sans Arabic", "Noto Naskh Arabic", "Geeza Pro",
        "Segoe UI Symbol", "Arial Unicode MS", "Droid Sans Fallback",
    ];

    private static readonly Dictionary<string, Font> Known = [];
    private static readonly StrokeFace Drawn = new();

    private readonly Face? _own;
    private readonly string[] _families;
    private readonly Glyph[] _latin = new Glyph[512];
    private readonly Dictionary<int, Glyph> _rest = [];
    private Face? _main;

    private Font(string name, Face? own, string[] families, bool heavy)
    {
        Name = name;
        IsHeavy = heavy;
        _own = own;
        _families = [.. families, .. Others.Except(families)];
    }

    public string Name { get; }
    /// <summary>Heavy already: bold style does not make it heavier.</summary>
    public bool IsHeavy { get; init; }

    /// <summary>For texts that were given no font.</summary>
    public static Font Default => System();

    /// <summary>The first family that the machine has; the face drawn in code when it has none.</summary>
    public static Font System(params string[] families) => Of(families, heavy: false);

    /// <summary>The bold faces of the families.</summary>
    public static Font SystemHeavy(params string[] families) => Of(families, heavy: true);

    private static Font Of(string[] families, bool heavy)
    {
        string name = string.Join(", ", families) + (heavy ? " (heavy)" : "");
        if (!Known.TryGetValue(name, out Font? font))
            Known[name] = font = new Font(name, null, families, heavy);
        return font;
    }

    /// <summary>The face drawn in code, whatever the machine has.</summary>
    public static Font BuiltIn { get; } = new("Built in", Drawn, [], heavy: false);

    /// <summary>From the game's assets; null when it isn't there.</summary>
    public static Font? Load(string path)
    {
        if (Known.TryGetValue(path, out Font? known))
            return known;
        if (Assets.FindFile(path, ".ttf", ".otf") is not { } file)
            return null;
        bool heavy = path.Contains("Bold", StringComparison.OrdinalIgnoreCase) || path.Contains("Black", StringComparison.OrdinalIgnoreCase);
        return FileFace.Open(file, 0, heavy) is { } face ? Known[path] = new Font(path, face, [], heavy) : null;
    }

    /// <summary>Whether the font itself or one behind it shows this character.</summary>
    public bool Has(int codePoint) => GlyphOf(codePoint, false) is var glyph && (glyph.Face != Drawn || Drawn.Has(codePoint));

    /// <summary>The width that a text would take without wrapping, design units.</summary>
    public static float MeasureWidth(string text, in TextSettings settings)
    {
        Ruler.Lay(text, settings.Font, IsBold(settings.Style), float.PositiveInfinity);
        return Ruler.Width * settings.Size;
    }

    /// <summary>The height that it takes when wrapped at a width.</summary>
    public static float MeasureHeight(string text, in TextSettings settings, float width)
    {
        Ruler.Lay(text, settings.Font, IsBold(settings.Style), settings.Wrap ? width / settings.Size : float.PositiveInfinity);
        return Ruler.Height(settings.LineSpacing) * settings.Size;
    }

    private static readonly TextLayout Ruler = new();

    internal static bool IsBold(FontStyle style) => style is FontStyle.Bold or FontStyle.BoldItalic;
    internal static bool IsItalic(FontStyle style) => style is FontStyle.Italic or FontStyle.BoldItalic;

    /// <summary>The face that gives lines their height.</summary>
    internal Face Main => _main ??= FirstFace();

    private Face FirstFace()
    {
        if (_own != null)
            return _own;
        foreach (string family in _families)
            if (FontFiles.Find(family, IsHeavy) is { } face)
                return face;
        return Drawn;
    }

    internal Glyph GlyphOf(int codePoint, bool bold)
    {
        bold &= !IsHeavy;
        int key = codePoint << 1 | (bold ? 1 : 0);
        if ((uint)key < (uint)_latin.Length)
        {
            ref Glyph kept = ref _latin[key];
            if (kept.Face == null)
                kept = Look(codePoint, bold);
            return kept;
        }
        if (!_rest.TryGetValue(key, out Glyph glyph))
            _rest[key] = glyph = Look(codePoint, bold);
        return glyph;
    }

    private Glyph Look(int codePoint, bool bold)
    {
        if (codePoint < ' ')
            return new Glyph(Drawn, ' ', 0f, 1f, false);
        if (_own != null && _own.Find(codePoint) is > 0 and var own && (_own != Drawn || Drawn.Has(codePoint)))
            return Of(_own, own, codePoint, bold);
        foreach (string family in _families)
            if (FontFiles.Find(family, bold || IsHeavy) is { } face && face.Find(codePoint) is > 0 and var index)
                return Of(face, index, codePoint, bold);
        return Of(Drawn, Drawn.Find(codePoint), codePoint, bold);
    }

    private static Glyph Of(Face face, int index, int codePoint, bool bold)
    {
        float scale = TextLayout.IsArabic(codePoint) ? face.ArabicScale : 1f;
        bool emboldened = bold && !face.IsBold;
        return new Glyph(face, index, (face.Advance(index) + (emboldened ? GlyphCache.Emboldening : 0f)) * scale, scale, emboldened);
    }
}
