namespace Drovnik;

/// <summary>What a running action reports after each step.</summary>
public enum PlanStatus
{
    Executing,
    Succeeded,
    Failed,
}

/// <summary>One thing that an agent can do: what must hold before, what holds once it has succeeded, and how it is done.</summary>
public sealed record PlanAction(string Name, float Cost, (string Key, bool Value)[] Needs, (string Key, bool Value)[] Gives,
    Func<PlanStatus> Run);

/// <summary>
/// Reaches a goal by the cheapest sequence of its actions, one action a step. Facts that nobody has set are false.
/// </summary>
public sealed class PlanAgent((string Key, bool Value) goal, IReadOnlyList<PlanAction> actions)
{
    private const float MostCost = 50f;
    private const int MostActions = 40;

    private readonly Queue<PlanAction> _plan = new();

    /// <summary>What is true now. The owner keeps it up to date; actions that succeed change it.</summary>
    public Dictionary<string, bool> World { get; } = [];

    public bool IsBusy => _plan.Count > 0;

    public void ClearPlan() => _plan.Clear();

    /// <summary>Makes a plan unless there is one, and runs its present action once.</summary>
    public void Step()
    {
        if (!IsBusy)
            MakePlan();
        if (!_plan.TryPeek(out PlanAction? action))
            return;

        switch (action.Run())
        {
            case PlanStatus.Succeeded:
                Apply(World, action);
                if (IsBusy)
                    _plan.Dequeue();
                break;
            case PlanStatus.Failed:
                ClearPlan();
                break;
        }
    }

    /// <summary>A point of the search: the facts that the actions so far would lead to.</summary>
    private sealed record Node(Dictionary<string, bool> World, Node? Previous, PlanAction? Action, float Cost, int Length);

    /// <summary>Looks at the cheapest sequences first; among equals the shorter, then the one whose actions were declared first.</summary>
    private void MakePlan()
    {
        PriorityQueue<Node, (float Cost, int Length, int Order)> open = new();
        HashSet<string> closed = new();
        int order = 0;
        open.Enqueue(new Node(World, null, null, 0f, 0), default);
        while (open.TryDequeue(out Node? node, out _))
        {
            if (Holds(node.World, goal))
            {
                Adopt(node);
                return;
            }

            if (!closed.Add(Name(node.World)))
                continue;

            foreach (PlanAction action in actions)
            {
                float cost = node.Cost + action.Cost;
                if (cost > MostCost || node.Length == MostActions || !Array.TrueForAll(action.Needs, need => Holds(node.World, need)))
                    continue;

                Dictionary<string, bool> world = new(node.World);
                Apply(world, action);
                open.Enqueue(new Node(world, node, action, cost, node.Length + 1), (cost, node.Length + 1, ++order));
            }
        }
    }

    private void Adopt(Node last)
    {
        Stack<PlanAction> steps = new();
        for (Node? node = last; node?.Action != null; node = node.Previous)
            steps.Push(node.Action);
        foreach (PlanAction action in steps)
            _plan.Enqueue(action);
    }

    private static bool Holds(Dictionary<string, bool> world, (string Key, bool Value) fact) =>
        world.GetValueOrDefault(fact.Key) == fact.Value;

    private static void Apply(Dictionary<string, bool> world, PlanAction action)
    {
        foreach ((string key, bool value) in action.Gives)
            world[key] = value;
    }

    /// <summary>The same for worlds in which the same facts are true.</summary>
    private static string Name(Dictionary<string, bool> world) =>
        string.Join(' ', world.Where(fact => fact.Value).Select(fact => fact.Key).Order(StringComparer.Ordinal));
}
