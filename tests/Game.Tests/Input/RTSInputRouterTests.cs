namespace Drovnik.Tests;

/// <summary>The player's gestures on the base, in a running skirmish.</summary>
public sealed class RTSInputRouterTests : IDisposable
{
    private readonly GameFixture _fixture = new(startRound: true);

    private GameBootstrap Game => _fixture.Game;

    public void Dispose() => _fixture.Dispose();

    [Fact]
    public void EveryDragMovesABuildingWhileItIsPlaced()
    {
        UnitController dozer = Dozer();
        Game.Selection.SelectOnly(dozer);
        Assert.True(Game.Placement.Begin(BuildingKind.PowerPlant, dozer));
        Vector2 from = OnScreen(dozer.Position), to = from + new Vector2(150f, 90f);
        Game.Input.OnBoxBegin(from);
        Game.Input.OnBoxUpdate(from, to);
        Game.Input.OnBoxEnd(from, to);
        Assert.True(Vector2.Distance(OnScreen(Game.Placement.Position), to) < 2f);
        Assert.Same(dozer, Assert.Single(Game.Selection.Selected));
    }

    [Fact]
    public void ABuilderSentToADamagedBuildingRepairsIt()
    {
        UnitController dozer = Dozer();
        BuildingController center = Game.Buildings.Of(Team.Player)[0];
        Game.Selection.SelectOnly(dozer);
        center.ApplyDamage(500f, null);
        Game.Input.OnSecondaryTap(OnScreen(center.PickPoint));
        _fixture.Run(0.2f);
        Assert.Same(center, dozer.BuildQueue!.RepairTarget);
    }

    private UnitController Dozer()
    {
        _fixture.Run(0.2f);
        return Game.DeployFromReserve(Team.Player, UnitKind.Constructor, Game.HomeOf(Team.Player) + new Vector3(0f, 0f, 25f), 0f)!;
    }

    private Vector2 OnScreen(Vector3 point)
    {
        Vector3 place = Game.CameraRig.Camera!.WorldToScreen(point);
        return new Vector2(place.X, place.Y);
    }
}
