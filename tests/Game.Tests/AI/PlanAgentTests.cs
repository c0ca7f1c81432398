/*
 * Checks that a planner finds the cheapest chain of actions to a goal and runs one action a step.
 * Make builds the agent, the actions note their names in _ran, and _last decides how "light" ends.
 */
namespace Drovnik.Tests;

public sealed class PlanAgentTests
{
    private readonly List<string> _ran = [];
    private PlanStatus _last = PlanStatus.Succeeded;

    [Fact]
    public void The_cheapest_way_to_the_goal_is_gone_one_action_a_step()
    {
        PlanAgent agent = Make();
        agent.Step();
        Assert.Empty(_ran);

        agent.World["wood"] = true;
        _last = PlanStatus.Executing;
        for (int i = 0; i < 4; i++)
            agent.Step();
        // Cut, pile and light cost 1 + 1 + 2 = 4, less than buying for 9. While "light" is
        // Executing, a further step runs it again.
        Assert.Equal(["cut", "pile", "light", "light"], _ran);

        _last = PlanStatus.Succeeded;
        agent.Step();
        Assert.True(agent.World["fire"]);
        Assert.False(agent.IsBusy);
    }

    [Fact]
    public void A_failed_action_ends_the_plan()
    {
        PlanAgent agent = Make();
        agent.World["wood"] = true;
        _last = PlanStatus.Failed;
        // Two steps for cut and pile, the third for the failing light.
        for (int i = 0; i < 3; i++)
            agent.Step();
        Assert.False(agent.IsBusy);
        Assert.False(agent.World.GetValueOrDefault("fire"));
    }

    private PlanAgent Make() => new(("fire", true),
    [
        Act("buy", 9f, [("wood", true)], "fire"),
        Act("cut", 1f, [("wood", true)], "logs"),
        Act("pile", 1f, [], "pile"),
        Act("light", 2f, [("logs", true), ("pile", true)], "fire"),
    ]);

    private PlanAction Act(string name, float cost, (string, bool)[] needs, string gives) => new(name, cost, needs, [(gives, true)], () =>
    {
        _ran.Add(name);
        return name == "light" ? _last : PlanStatus.Succeeded;
    });
}
