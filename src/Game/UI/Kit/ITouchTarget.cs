namespace Drovnik;

/// <summary>
/// Something that can be pressed. Its host presses the first of its targets that contains the point, tells it while the
/// pointer slides off and on, and releases it; a target that the host forgets gets <c>SetPressed(false)</c> first.
/// Points are screen pixels from the lower left.
/// </summary>
public interface ITouchTarget
{
    bool Contains(Vector2 screenPosition);
    void SetPressed(bool pressed);
    /// <param name="inside">Whether the pointer came up over the target.</param>
    void Release(bool inside);
}
