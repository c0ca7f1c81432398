namespace Drovnik;

/// <summary>
/// Where a press has just brought up something else: another screen, other cards, or what lay under a cover.
/// Whoever clicks twice there means what he saw, not what has come in its place.
/// </summary>
internal struct PressEcho
{
    private const float Seconds = 0.3f, Inches = 0.2f, LeastPixels = 16f;

    /// <summary>The most that one frame counts for: nobody could see the new screen during a long one.</summary>
    private const float LongestFrame = 0.1f;

    private Vector2 _at;
    private float _left;

    public void Begin(Vector2 at) => (_at, _left) = (at, Seconds);

    public void Tick(float dt) => _left -= MathF.Min(dt, LongestFrame);

    public readonly bool Covers(Vector2 point) => _left > 0f && Vector2.Distance(point, _at) <= Device.Pixels(Inches, LeastPixels);

    /// <summary>Whether a press at that point means nothing. Then the next one has to wait as long again.</summary>
    public bool Takes(Vector2 point)
    {
        if (!Covers(point))
            return false;
        _left = Seconds;
        return true;
    }
}
