/*
 * Checks UnitHealth alone, with no match around it. Watched builds the subject and hooks a list to
 * its Damaged and Died events, so the tests can check both the order and the number of events
 * beside the returned amounts. PerfProbe.Immortal is static and outlives a test; xUnit builds a
 * new instance for each case, so the constructor clears the switch before any of them runs.
 */
namespace Drovnik.Tests;

public sealed class UnitHealthTests
{
    public UnitHealthTests() => PerfProbe.Immortal = false;

    [Fact]
    public void A_lethal_blow_deals_what_is_left_and_kills_once()
    {
        (UnitHealth health, List<string> events) = Watched(10);
        Assert.Equal(10, health.ApplyDamage(25, null));
        Assert.Equal(0, health.ApplyDamage(25, null));
        Assert.Equal(["Damaged 10", "Died"], events);
    }

    [Fact]
    public void The_immortal_are_refilled()
    {
        PerfProbe.Immortal = true;
        (UnitHealth health, List<string> events) = Watched(10);
        health.ApplyDamage(25, null);
        PerfProbe.Immortal = false;
        Assert.Equal(["Damaged 10"], events);
        Assert.Equal(10, health.Current);
    }

    [Fact]
    public void A_handler_that_kills_leaves_one_death()
    {
        (UnitHealth health, List<string> events) = Watched(10);
        // Watched subscribed first, so "Damaged 4" is listed before this handler kills. The test
        // for 4 keeps it from calling Kill again should the kill raise Damaged with another
        // amount.
        health.Damaged += (_, amount, _) =>
        {
            if (amount == 4)
                health.Kill(null);
        };
        health.ApplyDamage(4, null);
        Assert.Single(events, "Died");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-3)]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void Amounts_that_are_no_positive_number_change_nothing(float amount)
    {
        (UnitHealth health, List<string> events) = Watched(10);
        // Leaves 6 of 10, so a repair that wrongly took effect would show; at full health it could
        // go unseen.
        health.ApplyDamage(4, null);
        Assert.Equal(0, health.ApplyDamage(amount, null));
        Assert.Equal(0, health.Repair(amount));
        Assert.Equal(6, health.Current);
        Assert.Single(events);
    }

    private static (UnitHealth Health, List<string> Events) Watched(float max)
    {
        UnitHealth health = new(max);
        List<string> events = new();
        health.Damaged += (_, amount, _) => events.Add($"Damaged {amount}");
        health.Died += (_, _) => events.Add("Died");
        return (health, events);
    }
}
