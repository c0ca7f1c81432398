namespace Drovnik;

/// <summary>A square on which an icon is painted, white on nothing. Places are parts of its side, from the lower left.</summary>
public sealed class IconCanvas
{
    private readonly bool[] _filled = new bool[UIIcons.Size * UIIcons.Size];

    public IconCanvas Rect(float x0, float y0, float x1, float y1) => Fill(x0, y0, x1, y1, true);

    /// <summary>Cuts a rectangle out of what is there already.</summary>
    public IconCanvas Punch(float x0, float y0, float x1, float y1) => Fill(x0, y0, x1, y1, false);

    private IconCanvas Fill(float x0, float y0, float x1, float y1, bool on)
    {
        for (int y = Numbers.Round(y0 * UIIcons.Size); y < Numbers.Round(y1 * UIIcons.Size); y++)
            for (int x = Numbers.Round(x0 * UIIcons.Size); x < Numbers.Round(x1 * UIIcons.Size); x++)
                Plot(x, y, on);
        return this;
    }

    public IconCanvas Tri(float ax, float ay, float bx, float by, float cx, float cy)
    {
        Vector2 a = At(ax, ay), b = At(bx, by), c = At(cx, cy);
        return Each(Vector2.Min(a, Vector2.Min(b, c)), Vector2.Max(a, Vector2.Max(b, c)), p =>
        {
            float s1 = Side(p, a, b), s2 = Side(p, b, c), s3 = Side(p, c, a);
            return !((s1 < 0 || s2 < 0 || s3 < 0) && (s1 > 0 || s2 > 0 || s3 > 0));
        });
    }

    private static float Side(Vector2 p, Vector2 a, Vector2 b) => (p.X - b.X) * (a.Y - b.Y) - (a.X - b.X) * (p.Y - b.Y);

    /// <summary>A disc, or a ring of the given thickness.</summary>
    public IconCanvas Disc(float cx, float cy, float radius, float thickness = 0f)
    {
        Vector2 centre = At(cx, cy);
        float outer = radius * UIIcons.Size, inner = thickness > 0f ? outer - thickness * UIIcons.Size : 0f;
        return Each(centre - new Vector2(outer + 1), centre + new Vector2(outer + 1), p =>
        {
            float distance = Vector2.Distance(p, centre);
            return distance <= outer && (inner <= 0f || distance >= inner);
        });
    }

    /// <summary>A stroke with round ends.</summary>
    public IconCanvas Line(float ax, float ay, float bx, float by, float thickness)
    {
        Vector2 a = At(ax, ay), b = At(bx, by), way = b - a;
        float half = thickness * UIIcons.Size / 2f;
        return Each(Vector2.Min(a, b) - new Vector2(half + 1), Vector2.Max(a, b) + new Vector2(half + 1), p =>
        {
            float along = Numbers.Clamp01(Vector2.Dot(p - a, way) / MathF.Max(way.LengthSquared(), 0.0001f));
            return Vector2.Distance(p, a + way * along) <= half;
        });
    }

    public Sprite ToSprite(string name)
    {
        Color32[] pixels = new Color32[_filled.Length];
        for (int i = 0; i < pixels.Length; i++) pixels[i] = new Color32(255, 255, 255, _filled[i] ? (byte)255 : (byte)0);
        return SpriteAtlas.Add("Dvk_Icon_" + name, UIIcons.Size, UIIcons.Size, pixels);
    }

    private static Vector2 At(float x, float y) => new(x * UIIcons.Size, y * UIIcons.Size);

    private IconCanvas Each(Vector2 min, Vector2 max, Func<Vector2, bool> covers)
    {
        for (int y = (int)MathF.Floor(min.Y); y <= (int)MathF.Ceiling(max.Y); y++)
            for (int x = (int)MathF.Floor(min.X); x <= (int)MathF.Ceiling(max.X); x++)
                if (covers(new Vector2(x + 0.5f, y + 0.5f))) Plot(x, y, true);
        return this;
    }

    private void Plot(int x, int y, bool on)
    {
        if ((uint)x < UIIcons.Size && (uint)y < UIIcons.Size) _filled[y * UIIcons.Size + x] = on;
    }

    /// <summary>How many pixels are covered.</summary>
    public int Covered => _filled.Count(on => on);
}
