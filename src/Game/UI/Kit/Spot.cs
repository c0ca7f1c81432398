namespace Drovnik;

/// <summary>
/// Where an element stands and how large it is: its pivot lies at a point of the parent, moved by X and Y (up). The pivot is
/// the same point of the element unless it is given: <c>new Spot(Anchors.TopRight, -8, -8, 34, 34) { Pivot = Anchors.Middle }</c>.
/// </summary>
public readonly record struct Spot(Vector2 Anchor, float X, float Y, float Width, float Height)
{
    public Vector2 Pivot { get; init; } = Anchor;

    public Vector2 Offset => new(X, Y);
    public Vector2 Size => new(Width, Height);
}
