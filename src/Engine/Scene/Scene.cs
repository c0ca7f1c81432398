/*
 * Keeps, for each scene, one list of components to update and one to update late, both ordered by
 * creation. A component that starts or stops reports through SetRunning, which looks up by
 * reflection which steps its type overrides and touches only those lists. Each list takes in these
 * changes when its next run begins. Destroyed objects wait in a queue until SweepDestroyed, which
 * belongs after the frame's other steps.
 */
namespace Drovnik.Engine;

/// <summary>All living objects, and the steps that their components asked for.</summary>
public sealed class Scene
{
    [Flags]
    private enum Steps : byte { None = 0, Update = 1, LateUpdate = 2 }

    private static readonly Dictionary<Type, Steps> StepsOfType = [];

    private readonly StepList _updates = new(), _lateUpdates = new();
    private readonly List<SceneObject> _dying = [];
    private long _order;

    /// <summary>New objects without a parent belong to this one. The host sets it.</summary>
    public static Scene Current { get; set; } = new();

    /// <summary>
    /// Rises in an object's constructor and falls when it is taken down, so a destroyed object
    /// still counts until the sweep.
    /// </summary>
    public int ObjectCount { get; private set; }
    public RoutineRunner Routines { get; } = new();

    /// <summary>Everything that can be drawn now.</summary>
    public RenderWorld Rendering { get; } = new();

    public void Update() => _updates.Run(late: false);
    public void LateUpdate() => _lateUpdates.Run(late: true);

    /// <summary>Takes down what was destroyed during the frame.</summary>
    public void SweepDestroyed()
    {
        // Count is read anew each time round: a Destroyed handler may destroy more objects, which
        // join the end and go in this same sweep.
        for (int i = 0; i < _dying.Count; i++)
            _dying[i].TakeDown();
        _dying.Clear();
    }

    internal void CountObject(int change) => ObjectCount += change;
    internal long NextOrder() => ++_order;
    internal void DestroyLater(SceneObject o) => _dying.Add(o);

    internal void SetRunning(Component component, bool running)
    {
        Steps steps = StepsOf(component.GetType());
        if ((steps & Steps.Update) != 0)
            _updates.Set(component, running);
        if ((steps & Steps.LateUpdate) != 0)
            _lateUpdates.Set(component, running);
    }

    private static Steps StepsOf(Type type)
    {
        // A miss leaves steps at None, from which the flags below are built. None is stored too,
        // so reflection runs once for a type that overrides nothing.
        if (StepsOfType.TryGetValue(type, out Steps steps))
            return steps;
        if (Overrides(type, "Update"))
            steps |= Steps.Update;
        if (Overrides(type, "LateUpdate"))
            steps |= Steps.LateUpdate;
        return StepsOfType[type] = steps;
    }

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic
            | System.Reflection.BindingFlags.Public, Type.EmptyTypes)!.DeclaringType != typeof(Component);

    /// <summary>Running components in the order of creation. Changes during a run take effect at once for the stopped, at the next run for the started.</summary>
    private sealed class StepList
    {
        private static readonly Comparison<Component> ByOrder = (a, b) => a.Order.CompareTo(b.Order);
        private readonly List<Component> _running = [];
        private readonly List<Component> _started = [];
        private readonly HashSet<Component> _stopped = [];

        public void Set(Component component, bool running)
        {
            // A start and a stop between two runs cancel out. Stopped then restarted, a component
            // is still in _running, and adding it again would update it twice a frame.
            if (running)
            {
                if (!_stopped.Remove(component))
                    _started.Add(component);
            }
            else if (!_started.Remove(component))
                _stopped.Add(component);
        }

        public void Run(bool late)
        {
            if (_stopped.Count > 0)
            {
                _running.RemoveAll(_stopped.Contains);
                _stopped.Clear();
            }
            if (_started.Count > 0)
            {
                _running.AddRange(_started);
                _started.Clear();
                _running.Sort(ByOrder);
            }
            // Handlers may start or stop components here, because Set changes only the two waiting
            // lists and never _running.
            for (int i = 0; i < _running.Count; i++)
            {
                Component component = _running[i];
                if (!component.IsRunning)
                    continue;
                try
                {
                    if (late)
                        component.RunLateUpdate();
                    else
                        component.RunUpdate();
                }
                catch (Exception e)
                {
                    // One that throws stays listed and is called again next frame; those after it
                    // still get their turn.
                    Log.Exception(e, component.ToString());
                }
            }
        }
    }
}
