namespace Drovnik;

/// <summary>Paints simple shapes. Nothing is kept here: the caller owns what it gets.</summary>
public static class TextureFactory
{
    public static Texture New(int width, int height, string name, TextureFilter filter) =>
        new(name, width, height) { Filter = filter, Wrap = TextureWrap.Clamp };

    /// <summary>A narrow strip that fades from the bottom over the middle to the top.</summary>
    public static Texture VerticalGradient(int height, Color bottom, Color middle, Color top)
    {
        Texture strip = New(4, height, "Dvk_SkyGradient", TextureFilter.Bilinear);
        return SurfaceTextures.Paint(strip, (_, v) =>
        {
            float t = height == 1 ? 0f : (v * height - 0.5f) / (height - 1);
            return t < 0.5f
                ? Color.Lerp(bottom, middle, Numbers.SmoothStep(0f, 1f, 2f * t))
                : Color.Lerp(middle, top, Numbers.SmoothStep(0f, 1f, 2f * (t - 0.5f)));
        });
    }

    /// <summary>A nine-slice square with round corners and, if wanted, an outline inside its edge.</summary>
    public static Sprite RoundedRect(int size, int cornerRadius, float outline, Color fill, Color outlineColor, string name)
    {
        size = Math.Max(size, 8);
        cornerRadius = cornerRadius <= 0 ? 1 : Math.Min(cornerRadius, size / 2);
        Texture texture = SurfaceTextures.Paint(New(size, size, name, TextureFilter.Bilinear), (u, v) =>
        {
            float distance = RoundedRectDistance(u * size, v * size, size, cornerRadius);
            Color colour = outline > 0f && distance > -outline
                ? Color.Lerp(fill, outlineColor, (distance + outline) / MathF.Max(outline, 0.001f))
                : fill;
            return colour.WithAlpha(colour.A * Numbers.Clamp01(0.5f - distance));
        });
        return new Sprite(name, texture) { Border = new Vector4(cornerRadius + MathF.Max(outline, 1f)) };
    }

    /// <summary>A nine-slice frame with nothing inside.</summary>
    public static Sprite HollowRect(int size, int thickness, Color line, string name)
    {
        size = Math.Max(size, 8);
        thickness = thickness <= 0 ? 1 : Math.Min(thickness, size / 3);
        bool Inside(int at) => at >= thickness && at < size - thickness;
        Texture texture = SurfaceTextures.Paint(New(size, size, name, TextureFilter.Bilinear), (u, v) =>
            Inside((int)(u * size)) && Inside((int)(v * size)) ? line.WithAlpha(0f) : line);
        return new Sprite(name, texture) { Border = new Vector4(thickness + 1) };
    }

    /// <summary>A disc whose edge fades over <paramref name="softness"/> pixels.</summary>
    public static Sprite Circle(int size, Color colour, string name, float softness = 1f)
    {
        float radius = size / 2f;
        Texture texture = SurfaceTextures.Paint(New(size, size, name, TextureFilter.Bilinear), (u, v) =>
        {
            float distance = Vector2.Distance(new Vector2(u, v) * size, new Vector2(radius));
            return colour.WithAlpha(colour.A * Numbers.Clamp01((radius - distance) / MathF.Max(softness, 0.001f)));
        });
        return new Sprite(name, texture);
    }

    /// <summary>Pixels to the edge of a rounded square: negative inside.</summary>
    public static float RoundedRectDistance(float x, float y, float size, float radius)
    {
        float half = size / 2f;
        Vector2 beyond = new(MathF.Abs(x - half) - (half - radius), MathF.Abs(y - half) - (half - radius));
        return MathF.Min(MathF.Max(beyond.X, beyond.Y), 0f) + Vector2.Max(beyond, Vector2.Zero).Length() - radius;
    }
}
