/*
 * Checks how long units need to take a zone, what a rival changes, and how garrisons are delivered
 * to a zone's owner. Units have to stand on the ground before Start in the capture tests, and
 * Start hooks up the Captured event that CallsUntilCaptured waits for. Time passes only through
 * Tick, in steps of 0.25 s, so a number of calls is a duration.
 */
namespace Drovnik.Tests;

public sealed class CaptureMapTests(MapFixture fixture) : IClassFixture<MapFixture>
{
    private readonly Battlefield _field = new();
    private readonly CaptureMap _zones = new SceneObject("CapturePoints").Add<CaptureMap>();
    private readonly GameConfig _config = new() { CapturePoints = 1 };
    private int _captured;

    private void Start(MapGenerator? map = null)
    {
        _zones.Initialize(_config, null!, MaterialLibrary.Of(_config), map?.Height!, _field.Registry);
        _zones.ResetForNewRound(map);
        // Taking a neutral zone (-1) adds 1 and taking it from an owner adds 100, so the sum also
        // tells from whom it was taken.
        _zones.Captured += (_, _, previous) => _captured += previous == -1 ? 1 : 100;
    }

    private void Crowd(int count, Team team = Team.Player)
    {
        for (int i = 0; i < count; i++)
            _field.Add(UnitKind.Vanguard, team, i, 0f);
    }

    private int CallsUntilCaptured()
    {
        int before = _captured, calls = 0;
        // The limit of 1000 calls ends the wait when no capture comes, so that a test fails
        // instead of hanging.
        while (_captured == before && calls < 1000)
        {
            _zones.Tick(0.25f);
            calls++;
        }
        return calls;
    }

    /// <summary>
    /// 35 calls are 8.75 s, 28 are 7 s and 23 are 5.75 s. Nine units are no faster than four.
    /// </summary>
    [Theory]
    [InlineData(2, 35)]
    [InlineData(3, 28)]
    [InlineData(4, 23)]
    [InlineData(9, 23)]
    public void A_crowd_takes_a_zone_faster(int units, int calls)
    {
        Crowd(units);
        Start();
        Assert.Equal(calls, CallsUntilCaptured());
        Assert.Equal((1, 1), (_captured, _zones.CapturesBy(Team.Player)));
        Assert.True(_zones.At(0)!.IsOwnedBy(Team.Player));
    }

    [Fact]
    public void A_rival_first_makes_a_zone_neutral()
    {
        Crowd(1);
        Start();
        CallsUntilCaptured();
        Crowd(1, Team.Enemy);
        _zones.Tick(0.25f);
        Assert.True(_zones.At(0)!.Contested);

        foreach (UnitController unit in _field.Registry.Of(Team.Player))
            unit.Position = new Vector3(90f, 0f, 0f);
        _captured = 0;
        Assert.InRange(CallsUntilCaptured(), 95, 99);
        Assert.Equal(1, _zones.CapturesBy(Team.Enemy));
    }

    /// <summary>
    /// The cap is 8 living units and a delivery brings 2, so 7 leave room for 1 and 8 for none.
    /// </summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(7, 1)]
    [InlineData(8, 0)]
    public void Garrisons_fill_up_to_the_cap(int alive, int expected)
    {
        Start(fixture.Map);
        Vector3 centre = _zones.At(0)!.Center;
        _field.Add(UnitKind.Ranger, Team.Player, centre.X, centre.Z);
        List<(UnitKind Kind, Vector3 At, float Yaw)> calls = new();
        _zones.BindPrizes(null, null, null, (team, kind, at, yaw) =>
        {
            calls.Add((kind, at, yaw));
            return _field.Add(kind, team, at.X, at.Z);
        }, _ => fixture.Map.StartPosition(0));
        CallsUntilCaptured();

        // Earlier deliveries, of which some are left.
        _config.ZoneGarrisonSeconds = 5f;
        // One delivery of the full number sets up the survivors. With none alive the loop is
        // skipped, and the count is merely kept at 1 or more.
        _config.ZoneGarrisonCount = Math.Max(alive, 1);
        for (int i = 0; alive > 0 && i < 25 && calls.Count == 0; i++)
            _zones.Tick(0.25f);
        Assert.Equal(alive, _zones.GarrisonAlive(Team.Player));
        calls.Clear();
        _config.ZoneGarrisonCount = 2;
        // 25 calls are 6.25 s, enough for one delivery at an interval of 5 s.
        for (int i = 0; i < 25 && calls.Count == 0; i++)
            _zones.Tick(0.25f);

        Assert.Equal(expected, calls.Count);
        if (expected < 2)
            return;
        Assert.Equal(UnitKind.Vanguard, calls[0].Kind);
        Assert.Equal(51.971f, calls[0].Yaw, 0.01f);
        Assert.True(Vector2.Distance(new(-0.834f, -12.291f), new(calls[0].At.X, calls[0].At.Z)) < 0.01f, calls[0].ToString());
        Assert.True(Vector2.Distance(new(-4.222f, -7.959f), new(calls[1].At.X, calls[1].At.Z)) < 0.01f, calls[1].ToString());
    }
}
