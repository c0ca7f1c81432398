namespace Drovnik.Engine;

/// <summary>
/// A code point as a font shows it: the face that has it, its width for size 1, and how much larger than the text's size it is drawn.
/// </summary>
internal readonly record struct Glyph(Face Face, int Index, float Advance, float Scale, bool Emboldened);
