/*
 * Puts one team's account through each way of gaining and losing credits, and compares the
 * balance, the separate totals and the order of the events.
 */
namespace Drovnik.Tests;

public sealed class EconomyTests
{
    [Fact]
    public void Totals_are_right_when_others_hear_of_them()
    {
        Base game = new();
        Economy economy = game.Economy;
        int all = game.Config.StartingCredits + 250;
        List<string> heard = new();
        // The handlers read the total while the event is being raised, so "earned 250" in the
        // first entry proves that the books are written before anyone hears of it.
        economy.Changed += (team, delta) => heard.Add($"changed {delta}, earned {economy.Earned(team)}");
        economy.Delivered += (_, amount, _) => heard.Add($"delivered {amount}");
        economy.Deliver(Team.Player, 250, default);
        // A negative price is accepted but changes nothing and raises no event. A price above the
        // balance is refused, also in silence.
        Assert.True(economy.Spend(Team.Player, -5));
        Assert.True(economy.Spend(Team.Player, all));
        Assert.False(economy.Spend(Team.Player, 1));
        Assert.Equal(["changed 250, earned 250", "delivered 250", $"changed -{all}, earned 250"], heard);
        // The account was emptied above, so 30 + 20 + 10 leaves 60. Earned is 250 + 30 + 20 = 300:
        // a refund gives credits but is not income.
        economy.Pump(Team.Player, 30, default);
        economy.PayZone(Team.Player, 20, default);
        economy.Refund(Team.Player, 10);
        Assert.Equal((60, 300, 30, 20, 10), (economy.Credits(Team.Player), economy.Earned(Team.Player),
            economy.Extracted(Team.Player), economy.ZoneIncome(Team.Player), economy.Refunded(Team.Player)));
        // Set stops at 0 and does not count as spending.
        economy.Set(Team.Player, -10);
        Assert.Equal((0, all), (economy.Credits(Team.Player), economy.Spent(Team.Player)));
        Assert.Equal("-1,234,500", Economy.Format(-1234500));
    }
}
