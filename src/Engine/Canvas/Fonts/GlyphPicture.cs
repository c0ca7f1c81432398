namespace Drovnik.Engine;

/// <summary>
/// How much of each pixel a glyph covers, row 0 at the top. The array belongs to the face and holds only until its next drawing.
/// Left and top are the distance of the picture's upper left corner from the pen, y upwards.
/// </summary>
internal readonly record struct GlyphPicture(byte[] Coverage, int Width, int Height, int Left, int Top);
