/*
 * Checks work that units do on others: taking a building and mending friends. The capture test
 * runs the whole field, because the engineer must first drive there and the defenders must be
 * counted. The repair test ticks the support part alone, so that nobody moves and the amounts come
 * out exact.
 */
namespace Drovnik.Tests;

/// <summary>Engineers and repair vehicles.</summary>
public sealed class UnitJobsTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so no units are left over from another case.
    /// </summary>
    private readonly Battlefield _field = new();

    [Theory]
    [InlineData(0, 1f)]
    [InlineData(1, 0.75f)]
    [InlineData(5, 0.25f)]
    public void An_engineer_takes_a_building_unless_defenders_slow_it(int defenders, float pace)
    {
        BuildingController depot = _field.AddBuildings().Place(BuildingKind.SupplyDepot, Team.Enemy, Vector3.Zero, 0, instant: true)!;
        UnitController engineer = _field.Add(UnitKind.Engineer, Team.Player, 30, 0);
        _field.Add(UnitKind.Collector, Team.Enemy, 0, 14);
        // The guards may not shoot, or the engineer would die. The collector near the depot does
        // not slow the capture, as the case without defenders shows.
        for (int i = 0; i < defenders; i++)
            _field.Add(UnitKind.Vanguard, Team.Enemy, -12, i * 4 - 8).Combat.AutoEngage = false;

        Assert.False(_field.Add(UnitKind.Engineer, Team.Enemy, 60, 0).Capturer!.Order(depot));
        Assert.True(engineer.Capturer!.Order(depot));
        // Waiting for the state to change, not for a fixed time, starts the count close to the
        // arrival.
        while (engineer.Capturer.State == UnitCapturer.CaptureState.Moving)
            _field.Run(0.1f);
        Assert.InRange(Targeting.PlanarDistance(engineer.Position, depot.Position), 0, depot.BuildReach);

        // One defender gives 0.75, so half the capture takes a third longer. Five at a quarter
        // each would fall below zero; the pace stops at 0.25.
        float half = 0.5f * depot.Profile.CaptureSeconds / pace;
        _field.Run(half);
        Assert.Equal(0.5f, depot.CaptureProgress, 0.05f);
        Assert.Equal(UnitWorkKind.Building, engineer.Work);
        _field.Run(half + 1);
        Assert.Equal((Team.Player, 1, UnitCapturer.CaptureState.Idle), (depot.Team, engineer.Capturer.Taken, engineer.Capturer.State));
        Assert.Equal(UnitWorkKind.None, engineer.Work);
    }

    [Fact]
    public void A_repair_vehicle_mends_all_friends_in_reach()
    {
        UnitController warden = _field.Add(UnitKind.Warden, Team.Player, 0, 0);
        UnitController[] patients = [_field.Add(UnitKind.Vanguard, Team.Player, 10, 0), _field.Add(UnitKind.Vanguard, Team.Player, 0, 10)];
        // Left out are the vehicle itself, a friend 20 m away and an enemy just as near as the
        // patients.
        UnitController[] others = [warden, _field.Add(UnitKind.Vanguard, Team.Player, 0, -20), _field.Add(UnitKind.Collector, Team.Enemy, -10, 0)];
        foreach (UnitController unit in patients.Concat(others))
            unit.Health.ApplyDamage(50, null);

        warden.Support!.Tick(0.25f);
        // Each patient gets 2.75 points in 0.25 s, a rate of 11 per second, so 47.25 of the 50
        // remain missing.
        Assert.Equal((2, 5.5f), (warden.Support.Mending, warden.Support.Repaired));
        Assert.All(patients, unit => Assert.Equal(unit.Health.Max - 47.25f, unit.Health.Current, 0.01f));
        Assert.All(others, unit => Assert.Equal(unit.Health.Max - 50f, unit.Health.Current, 0.01f));
    }
}
