namespace Drovnik.Engine;

/// <summary>
/// The rectangle of an interface element. It hangs between two anchors of its parent's rectangle (0 to 1, from the lower left).
/// Sizes and corners are right at any time, also while the canvas is inactive.
/// </summary>
public sealed class UiRect : Component
{
    public Vector2 AnchorMin { get; set; } = new(0.5f, 0.5f);
    public Vector2 AnchorMax { get; set; } = new(0.5f, 0.5f);
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);
    /// <summary>From the anchors' reference point to the pivot.</summary>
    public Vector2 Position { get; set; }
    /// <summary>The size beyond the distance of the anchors.</summary>
    public Vector2 SizeDelta { get; set; } = new(100, 100);
    /// <summary>From the lower anchor to the lower left corner.</summary>
    public Vector2 OffsetMin { get; set; }
    /// <summary>From the upper anchor to the upper right corner.</summary>
    public Vector2 OffsetMax { get; set; }
    public Vector2 Scale { get; set; } = Vector2.One;
    /// <summary>Degrees, anticlockwise.</summary>
    public float Turn { get; set; }

    public UiRect? Parent => Owner.Parent?.Get<UiRect>();

    /// <summary>The computed rectangle around the pivot, in its own units.</summary>
    public Rect Rect => default;
    public Vector2 Size => Rect.Size;

    /// <summary>Lower left, upper left, upper right, lower right; pixels of the screen.</summary>
    public void WorldCorners(Span<Vector2> four) { }

    public bool ContainsScreenPoint(Vector2 point) => false;

    /// <summary>From a pixel of the screen to a point around the pivot.</summary>
    public Vector2 ScreenToLocal(Vector2 point) => default;
    public Vector2 LocalToScreen(Vector2 point) => default;

    public static UiRect Create(string name, UiRect? parent) => new SceneObject(name, parent?.Owner).Add<UiRect>();
}
