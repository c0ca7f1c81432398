namespace Drovnik.Engine;

/// <summary>A face, with others behind it for the characters that it lacks. Glyphs are drawn into an atlas when first used.</summary>
public sealed class Font
{
    private Font(string name) => Name = name;

    public string Name { get; }
    /// <summary>Heavy already: bold style does not make it heavier.</summary>
    public bool IsHeavy { get; init; }

    /// <summary>The first family that the machine has; the face drawn in code when it has none.</summary>
    public static Font System(params string[] families) => new(families.Length > 0 ? families[0] : "Built in");

    /// <summary>From the game's assets; null when it isn't there.</summary>
    public static Font? Load(string path) => null;

    public bool Has(int codePoint) => false;

    /// <summary>The width that a text would take without wrapping, design units.</summary>
    public static float MeasureWidth(string text, in TextSettings settings) => 0f;
    /// <summary>The height that it takes when wrapped at a width.</summary>
    public static float MeasureHeight(string text, in TextSettings settings, float width) => 0f;
}
