namespace Drovnik.Engine;

/// <summary>Whole pixels of the screen outside which nothing is drawn; the upper corner is no longer part of it.</summary>
internal readonly record struct ClipBox(int MinX, int MinY, int MaxX, int MaxY)
{
    public static readonly ClipBox Everything = new(int.MinValue / 4, int.MinValue / 4, int.MaxValue / 4, int.MaxValue / 4);

    public bool IsEverything => this == Everything;
    public bool IsEmpty => MinX >= MaxX || MinY >= MaxY;

    public bool Holds(Vector2 min, Vector2 max) => min.X >= MinX && min.Y >= MinY && max.X <= MaxX && max.Y <= MaxY;
    public bool Misses(Vector2 min, Vector2 max) => max.X <= MinX || max.Y <= MinY || min.X >= MaxX || min.Y >= MaxY;

    /// <summary>What both this box and the upright box around an element leave.</summary>
    public ClipBox Within(UiRect rect)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rect.WorldCorners(corners);
        Vector2 min = corners[0], max = corners[0];
        foreach (Vector2 corner in corners)
        {
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        return new ClipBox(
            Math.Max(MinX, Numbers.Round(min.X)), Math.Max(MinY, Numbers.Round(min.Y)),
            Math.Min(MaxX, Numbers.Round(max.X)), Math.Min(MaxY, Numbers.Round(max.Y)));
    }
}
