namespace Drovnik.Engine;

/// <summary>Where a picture lies on the screen: its lower left corner and its two sides, in pixels.</summary>
internal readonly record struct ImagePlane(Vector2 Origin, Vector2 AxisX, Vector2 AxisY)
{
    /// <summary>
    /// An upright picture is never less than a pixel wide, unless it is scaled to nothing. While it rests it keeps to whole
    /// pixels, so that its edges are sharp.
    /// </summary>
    public static ImagePlane Of(Rect rect, in Matrix3x2 toScreen, bool moves)
    {
        Vector2 origin = Vector2.Transform(rect.Min, toScreen);
        Vector2 x = Vector2.Transform(new Vector2(rect.MaxX, rect.Y), toScreen);
        Vector2 y = Vector2.Transform(new Vector2(rect.X, rect.MaxY), toScreen);
        if (toScreen.M12 != 0f || toScreen.M21 != 0f)
            return new ImagePlane(origin, x - origin, y - origin);
        (float left, float width) = Side(origin.X, x.X, moves);
        (float bottom, float height) = Side(origin.Y, y.Y, moves);
        return new ImagePlane(new Vector2(left, bottom), new Vector2(width, 0f), new Vector2(0f, height));
    }

    private static (float Start, float Length) Side(float start, float end, bool moves)
    {
        if (start == end)
            return (start, 0f);
        float from = moves ? start : MathF.Round(start), length = (moves ? end : MathF.Round(end)) - from;
        return (from, MathF.Abs(length) < 1f ? MathF.CopySign(1f, end - start) : length);
    }

    public bool IsEmpty => AxisX == Vector2.Zero || AxisY == Vector2.Zero;
    public bool IsUpright => AxisX.Y == 0f && AxisY.X == 0f;

    /// <summary>A point of the picture, 0 to 1 across it.</summary>
    public Vector2 At(float x, float y) => Origin + AxisX * x + AxisY * y;
}
