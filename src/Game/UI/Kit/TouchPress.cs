namespace Drovnik;

/// <summary>The one target that a host holds down.</summary>
public struct TouchPress
{
    private ITouchTarget? _target;

    public void Begin(ITouchTarget target)
    {
        Cancel();
        _target = target;
        target.SetPressed(true);
    }

    /// <summary>Presses the first target at that point; false when there is none.</summary>
    public bool BeginAt(Vector2 screenPosition, List<ITouchTarget> targets)
    {
        Cancel();
        for (int i = 0; i < targets.Count; i++)
        {
            if (!targets[i].Contains(screenPosition))
                continue;
            Begin(targets[i]);
            return true;
        }
        return false;
    }

    public readonly void Drag(Vector2 screenPosition) => _target?.SetPressed(_target.Contains(screenPosition));

    /// <summary>Lets go; the target acts when the point lies over it. False when nothing was held.</summary>
    public bool End(Vector2 screenPosition)
    {
        if (_target is not { } target)
            return false;
        _target = null; // first: what the click opens may press something of its own
        target.Release(target.Contains(screenPosition));
        return true;
    }

    /// <summary>Lets go without a click.</summary>
    public void Cancel()
    {
        ITouchTarget? target = _target;
        _target = null;
        target?.SetPressed(false);
    }
}
