namespace Drovnik.Engine;

/// <summary>A code point as a font shows it: the face that has it, and its width for size 1.</summary>
internal readonly record struct Glyph(Face Face, int Index, float Advance, bool Emboldened);
