/*
 * Draws the minimap in three steps: Begin copies Ground over the pixels, which wipes the earlier
 * marks, the drawing methods write marks into them, and Show applies the result to the texture.
 * MinimapPanel fills Ground separately, so it needs repainting only when the ground itself
 * changes. Marks may lie partly or wholly outside; what falls beyond the edge is dropped.
 */
namespace Drovnik;

/// <summary>The minimap's pixels: a painted ground, and marks on top of it that are drawn anew each time.</summary>
public sealed class MinimapCanvas
{
    public const int Resolution = 128;
    private const int Last = Resolution - 1, MostLineSteps = 384;

    private readonly Texture _texture = TextureFactory.New(Resolution, Resolution, "Dvk_Minimap", TextureFilter.Bilinear);

    public MinimapCanvas() => Sprite = new Sprite("Dvk_MinimapSprite", _texture);

    public Sprite Sprite { get; }

    /// <summary>Row 0 is the bottom one. Stays when marks are drawn.</summary>
    public Color32[] Ground { get; } = new Color32[Resolution * Resolution];

    public Color32 this[int x, int y] => _texture[x, y];

    public void Begin() => Ground.CopyTo(_texture.Pixels, 0);
    public void Show() => _texture.Apply();

    public void Plot(int x, int y, Color32 colour)
    {
        // As uint a negative number becomes huge, so one comparison covers both ends: -1 turns
        // into 4294967295 and is dropped.
        if ((uint)x <= Last && (uint)y <= Last)
            _texture.Pixels[x + Resolution * y] = colour;
    }

    /// <summary>A square of 2 * radius + 1 pixels.</summary>
    public void Blot(Vector2 at, int radius, Color32 colour)
    {
        // The loops are cut to the map beforehand, so they need no test per pixel: x = 1 with
        // radius 3 fills columns 0 to 4.
        int x = Numbers.Round(at.X), y = Numbers.Round(at.Y);
        for (int row = Math.Max(0, y - radius); row <= Math.Min(Last, y + radius); row++)
            for (int column = Math.Max(0, x - radius); column <= Math.Min(Last, x + radius); column++)
                _texture.Pixels[column + Resolution * row] = colour;
    }

    public void Ring(Vector2 centre, float radius, Color32 colour)
    {
        // Six points per pixel of radius put neighbours about 1.05 pixels apart: radius 10 gives
        // 60 points.
        int points = Math.Max(12, Numbers.Round(6f * radius));
        for (int k = 0; k < points; k++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * k / points);
            Plot(Numbers.Round(centre.X + radius * cos), Numbers.Round(centre.Y + radius * sin), colour);
        }
    }

    public void Line(Vector2 from, Vector2 to, Color32 colour)
    {
        Vector2 way = to - from;
        // One step per pixel of the longer axis leaves no gaps: (0, 0) to (10, 4) takes 10 steps,
        // so 11 points. At least 1 avoids 0 / 0 when both ends meet; past 384 pixels the points
        // spread out.
        int steps = Math.Clamp((int)MathF.Ceiling(MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y))), 1, MostLineSteps);
        for (int i = 0; i <= steps; i++)
        {
            Vector2 at = from + way * ((float)i / steps);
            Plot(Numbers.Round(at.X), Numbers.Round(at.Y), colour);
        }
    }

    public void Square(Vector2 centre, int half, Color32 colour)
    {
        int x = Numbers.Round(centre.X), y = Numbers.Round(centre.Y);
        // Draws only the outline, 2 * half + 1 pixels a side; half = 0 gives a single pixel.
        for (int i = -half; i <= half; i++)
        {
            Plot(x + i, y - half, colour);
            Plot(x + i, y + half, colour);
            Plot(x - half, y + i, colour);
            Plot(x + half, y + i, colour);
        }
    }
}
