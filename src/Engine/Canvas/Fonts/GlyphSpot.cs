namespace Drovnik.Engine;

/// <summary>Where a drawn glyph lies in the atlas, with a clear pixel around it. X and Y lead from the pen to its lower left corner.</summary>
internal readonly record struct GlyphSpot(int Page, int X, int Y, int Width, int Height, Vector2 UvMin, Vector2 UvMax);
