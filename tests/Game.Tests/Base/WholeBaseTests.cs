/*
 * Plays a match without the enemy AI until the player owns an operational building of every deck
 * kind. The test alternates between Command, which looks at the state of the game and issues
 * orders, and two seconds of simulation. Command keeps up builders and collectors through Produce,
 * then places at most one building. Orders go through the match director, whose count of rejected
 * orders must stay at zero.
 */
namespace Drovnik.Tests;

public sealed class WholeBaseTests
{
    /// <summary>From a lone Command Center to every kind of the deck, on real ground and by a player's orders alone.</summary>
    [Fact]
    public void A_base_rises_through_orders()
    {
        using GameFixture fixture = new(config => config.EnemyAI = false);
        fixture.Start();
        GameBootstrap game = fixture.Game;
        int seconds = 0;
        // Ends early once nothing is missing. Otherwise it gives up after 900 simulated seconds,
        // which is 450 rounds of orders.
        while (MissingKind(game) != BuildingKind.None && seconds < 900)
        {
            Command(game, seconds);
            fixture.Run(2f);
            seconds += 2;
        }
        Assert.True(MissingKind(game) == BuildingKind.None, $"after {seconds} s there is no {MissingKind(game)}");
        Assert.True(game.Units.Of(Team.Player).Count(unit => unit.Profile.Armed) > 0);
        Assert.True(game.Economy.Earned(Team.Player) > 2000, $"earned {game.Economy.Earned(Team.Player)}");
        Assert.Equal(0, game.Director.Rejected);
    }

    /// <summary>
    /// Gives the first deck kind without an operational building, or None when the deck is
    /// complete. A building still under construction counts as missing.
    /// </summary>
    private static BuildingKind MissingKind(GameBootstrap game) => BuildingProfile.DeckKinds
        .FirstOrDefault(kind => !game.Buildings.HasOperational(kind, Team.Player), BuildingKind.None);

    private static void Command(GameBootstrap game, int seconds)
    {
        BuildingRegistry buildings = game.Buildings;
        if (ConstructionCorps.CountAvailable(game.Units, Team.Player) < 2)
            Produce(game, BuildingKind.CommandCenter, UnitKind.Constructor);
        if (game.Units.Of(Team.Player).Count(unit => unit.Harvester != null) < 3)
            Produce(game, BuildingKind.SupplyDepot, UnitKind.Collector);
        // The seconds advance by twos, so this holds at 0, 60, 120 and so on. A Ranger is skipped
        // for that minute if no factory is free.
        if (seconds % 60 == 0)
            Produce(game, BuildingKind.WarFactory, UnitKind.Ranger);

        UnitController? builder = ConstructionCorps.FindFree(game.Units, buildings, Team.Player, game.HomeOf(Team.Player));
        // One site at a time: nothing new is placed while a building is going up or no builder is
        // free.
        if (builder == null || buildings.Of(Team.Player).Any(building => building.State == BuildingState.UnderConstruction))
            return;
        // Power comes first. Below a surplus of 6 the wish is a power plant, even if one already
        // stands; otherwise it is the first missing kind that the tech tree allows now.
        BuildingKind wish = buildings.PowerSurplus(Team.Player) < 6 ? BuildingKind.PowerPlant : BuildingProfile.DeckKinds
            .FirstOrDefault(kind => !buildings.HasOperational(kind, Team.Player) && TechTree.CanBuild(buildings, Team.Player, kind));
        if (!game.Economy.CanAfford(Team.Player, BuildingProfile.For(wish).Credits))
            return;
        // Tries places on a widening spiral around home. Each step turns 2.4 radians, about 137.5
        // degrees, so neighbouring tries lie far apart, and the radius grows from 14 to 14 + 79 *
        // 0.7 = 69.3.
        for (int i = 0; i < 80; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f);
            Vector3 at = game.HomeOf(Team.Player) + new Vector3(cos, 0f, sin) * (14f + i * 0.7f);
            // Asking the placement rules beforehand keeps bad places from reaching the director,
            // where they would count as rejected.
            if (BuildingPlacement.Evaluate(BuildingProfile.For(wish), at, 0f, buildings, game.Map.Height, game.Config,
                4f) != PlacementStatus.Ok) continue;
            game.Director.Issue(MatchCommand.For(MatchCommandKind.PlaceBuilding) with
            {
                Team = (byte)Team.Player,
                Sub = (byte)wish,
                Target = (ushort)builder.NetId,
                X = at.X,
                Z = at.Z,
            });
            return;
        }
    }

    private static void Produce(GameBootstrap game, BuildingKind from, UnitKind unit)
    {
        // An empty queue is required, so repeated calls do not pile up orders while a unit is in
        // the making. Without such a building the call does nothing, and a later round tries
        // again.
        BuildingController? building = game.Buildings.Of(Team.Player)
            .FirstOrDefault(building => building.IsOperational && building.Profile.Kind == from && building.Production.IsEmpty);
        if (building == null)
            return;
        // The target here is the slot of the building, while a placement order names its builder
        // by net id.
        game.Director.Issue(MatchCommand.For(MatchCommandKind.Produce) with
        {
            Team = (byte)Team.Player,
            Sub = (byte)unit,
            Target = (ushort)building.SlotIndex,
        });
    }
}
