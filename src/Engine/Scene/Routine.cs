using System.Collections;

namespace Drovnik.Engine;

/// <summary>What a stepped routine may wait for, besides one frame (null) and another routine.</summary>
public abstract class Wait
{
    internal abstract bool IsOver(bool endOfFrame);

    /// <summary>Seconds of real time, whatever the time scale.</summary>
    public static Wait Seconds(float seconds) => new Until(Time.UnscaledNow + seconds, null);

    /// <summary>Until the condition holds, or the time (real seconds) is up.</summary>
    public static Wait For(Func<bool> condition, float limit = float.PositiveInfinity) => new Until(Time.UnscaledNow + limit, condition);

    /// <summary>After the canvas of this frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new FrameEnd();

    private sealed class Until(double time, Func<bool>? condition) : Wait
    {
        internal override bool IsOver(bool endOfFrame) =>
            !endOfFrame && (Time.UnscaledNow >= time || condition != null && condition());
    }

    private sealed class FrameEnd : Wait
    {
        internal override bool IsOver(bool endOfFrame) => endOfFrame;
    }
}

/// <summary>A routine under way.</summary>
public sealed class Routine
{
    internal readonly Stack<IEnumerator> Steps = new();
    internal Component? Owner;
    internal Action<Exception>? OnError;
    internal object? WaitsFor;

    private bool _isOver;

    public bool IsOver
    {
        get => _isOver || Owner is { IsGone: true };
        internal set => _isOver = value;
    }

    public void Stop() => IsOver = true;
}

/// <summary>Moves all routines on, twice a frame: after the updates, and after drawing for those that wait for the frame's end.</summary>
public sealed class RoutineRunner
{
    private readonly List<Routine> _routines = [];

    public Routine Start(Component? owner, IEnumerator steps, Action<Exception>? onError = null)
    {
        Routine routine = new() { Owner = owner, OnError = onError };
        routine.Steps.Push(steps);
        _routines.Add(routine);
        return routine;
    }

    public void Step(bool endOfFrame)
    {
        int count = _routines.Count;
        for (int i = 0; i < count; i++)
        {
            Routine routine = _routines[i];
            if (!routine.IsOver)
                Step(routine, endOfFrame);
        }
        _routines.RemoveAll(static r => r.IsOver);
    }

    private static void Step(Routine routine, bool endOfFrame)
    {
        try
        {
            if (!Waits(routine, endOfFrame))
                MoveOn(routine);
        }
        catch (Exception e)
        {
            Break(routine, e);
        }
    }

    /// <summary>Ends it with all that waited inside it, the innermost first, and only then tells who started it.</summary>
    private static void Break(Routine routine, Exception e)
    {
        string? where = routine.Owner?.ToString();
        routine.IsOver = true;
        Log.Exception(e, where);
        while (routine.Steps.TryPop(out IEnumerator? steps))
            Guard(where, () => (steps as IDisposable)?.Dispose()); // runs what stands in its "finally"
        Guard(where, () => routine.OnError?.Invoke(e));
    }

    private static void Guard(string? where, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Exception(e, where);
        }
    }

    private static bool Waits(Routine routine, bool endOfFrame) => routine.WaitsFor switch
    {
        Wait wait => !wait.IsOver(endOfFrame),
        Routine other => !other.IsOver,
        _ => endOfFrame,
    };

    /// <summary>Up to the next thing to wait for, or to the end, which may come from within.</summary>
    private static void MoveOn(Routine routine)
    {
        while (!routine.IsOver && routine.Steps.TryPeek(out IEnumerator? steps))
        {
            if (!steps.MoveNext())
            {
                routine.Steps.Pop();
                continue;
            }
            if (steps.Current is IEnumerator inner)
            {
                routine.Steps.Push(inner);
                continue;
            }
            routine.WaitsFor = steps.Current;
            return;
        }
        routine.IsOver = true;
    }
}
