namespace Drovnik.Engine;

/// <summary>Where a picture lies on the screen: its lower left corner and its two sides, in pixels.</summary>
internal readonly record struct ImagePlane(Vector2 Origin, Vector2 AxisX, Vector2 AxisY)
{
    /// <summary>An upright picture keeps to whole pixels, so that its edges are sharp; it is never less than one wide.</summary>
    public static ImagePlane Of(Rect rect, in Matrix3x2 toScreen)
    {
        Vector2 origin = Vector2.Transform(rect.Min, toScreen);
        Vector2 x = Vector2.Transform(new Vector2(rect.MaxX, rect.Y), toScreen);
        Vector2 y = Vector2.Transform(new Vector2(rect.X, rect.MaxY), toScreen);
        if (toScreen.M12 != 0f || toScreen.M21 != 0f)
            return new ImagePlane(origin, x - origin, y - origin);
        float left = MathF.Round(origin.X), bottom = MathF.Round(origin.Y);
        float width = Whole(x.X, left, x.X - origin.X), height = Whole(y.Y, bottom, y.Y - origin.Y);
        return new ImagePlane(new Vector2(left, bottom), new Vector2(width, 0f), new Vector2(0f, height));
    }

    private static float Whole(float end, float start, float length)
    {
        float whole = MathF.Round(end) - start;
        return whole == 0f ? MathF.CopySign(1f, length) : whole;
    }

    public bool IsUpright => AxisX.Y == 0f && AxisY.X == 0f;

    /// <summary>A point of the picture, 0 to 1 across it.</summary>
    public Vector2 At(float x, float y) => Origin + AxisX * x + AxisY * y;
}
