/*
 * Plays an opening as a chain of steps: a dozer, a power plant, a supply depot, then the first
 * delivery of ore. Each step gives its order through the director and waits for the result to show
 * in the registries; where a piece that the next step needs is missing, it says so and ends.
 * OpeningEconomy starts the clock once and FirstLoad goes on with it, so the reports can give both
 * the length of a step and the time since the first order.
 */
using System.Collections;

namespace Drovnik;

/// <summary>The opening of a base with the least credits, from the first builder to the first load of ore.</summary>
public sealed partial class DevAudit
{
    private int Credits => _game.Economy.Credits(Team.Player);

    private IEnumerator OpeningEconomy()
    {
        yield return Begin(Army.IronLegion, Army.StormRaiders, MatchSettings.CashOptions[0]);
        if (_game.Buildings.Of(Team.Player).LastOrDefault(building => building.IsAlive && building.Profile.Kind == BuildingKind.CommandCenter) is not { } center)
        {
            Say("economy: no Command Center");
            yield break;
        }

        Say($"economy: the round opens with {_game.Buildings.Of(Team.Player).Count} building and {_game.Units.AliveCount(Team.Player)} vehicles, {Credits} credits; "
            + $"the Command Center {DevStage.Offer(center.Profile)}");
        _game.Selection.SelectBuilding(center);
        LookAt(center.Position, 0.32f);
        yield return Wait.Seconds(1f);
        yield return Hold("economy_hq_card", 2.5f);

        // Not started again further down, so the limits of 60, 120, 240 and 360 seconds all count
        // from the dozer's order and not from their own step. If the dozer takes 20 seconds, the
        // plant has 100 left.
        StartClock();
        _game.Director.IssueProduce(center, UnitKind.Constructor);
        Say($"economy: a dozer ordered, credits {Credits}");
        // Ends at the limit too; the check for a free builder below then catches a dozer that
        // never came.
        yield return Until(() => ConstructionCorps.CountAvailable(_game.Units, Team.Player) > 0, 60f);
        Say($"economy: the dozer rolled out after {Clock:0} s");

        UnitController? builder = FreeBuilder();
        // Without a builder no spot is searched for, because the first half already decides.
        if (builder == null || !FindSpot(BuildingKind.PowerPlant, _stage.At(6f, -24f), out Vector3 plantSpot))
        {
            Say("economy: no dozer or no spot for the plant");
            yield break;
        }
        _game.Director.IssuePlaceBuilding(BuildingKind.PowerPlant, plantSpot, yaw: 0f, builder);
        float start = Clock;
        yield return Until(() => _game.Buildings.HasOperational(BuildingKind.PowerPlant, Team.Player), 120f);
        Say($"economy: the Power Plant stands {Clock - start:0} s later ({Clock:0} s in), credits {Credits}");

        if (!FindSpot(BuildingKind.SupplyDepot, BesideTheOre(), out Vector3 depotSpot))
        {
            Say("economy: no spot for the depot");
            yield break;
        }
        // Prefers whoever is free now and falls back on the plant's builder if nobody is.
        _game.Director.IssuePlaceBuilding(BuildingKind.SupplyDepot, depotSpot, yaw: 0f, FreeBuilder() ?? builder);
        start = Clock;
        BuildingController? depot = null;
        // The test stores what it finds, so the depot that ended the wait is the one used below.
        // It is still null if the limit came first.
        yield return Until(() => (depot = StandingDepot()) != null, 240f);
        if (depot == null)
        {
            Say("economy: the depot never stood");
            yield break;
        }
        Say($"economy: the Supply Depot stands {Clock - start:0} s later ({Clock:0} s in); trucks {_game.Units.Of(Team.Player).Count}, credits {Credits}");
        _game.Selection.SelectBuilding(depot);
        LookAt(depot.Position, 0.3f);
        yield return FirstLoad();
    }

    private IEnumerator FirstLoad()
    {
        // The total earned so far is the baseline: the first change from it counts as the first
        // load banked. Credits wouldn't do, since spending moves them as well.
        int earned = _game.Economy.Earned(Team.Player);
        float start = Clock;
        UnitController? truck = null;
        bool deliveryShown = false;
        while (Clock < 360f && _game.Economy.Earned(Team.Player) == earned)
        {
            // Searched for in each frame until a living harvester turns up, then kept. While there
            // is none, the test below is simply false.
            truck ??= _game.Units.Of(Team.Player).LastOrDefault(unit => !unit.IsDead && unit.Profile.CanHarvest);
            if (!deliveryShown && truck?.Harvester?.State == HarvestState.Depositing)
            {
                deliveryShown = true;
                LookAt(truck.Position, 0.4f);
                yield return Hold("economy_delivery", 2.5f);
            }
            yield return null;
        }
        // Runs after the time limit as well; the total earned then shows that nothing came in.
        Say($"economy: the first load was banked {Clock - start:0} s after the depot ({Clock:0} s in): earned {_game.Economy.Earned(Team.Player)}, credits {Credits}, "
            + $"the truck delivered to {truck?.Harvester?.Depot?.Profile.DisplayName ?? "nobody"}, depots {_game.Buildings.DepotCount(Team.Player)}");
    }

    private UnitController? FreeBuilder() => ConstructionCorps.FindFree(_game.Units, _game.Buildings, Team.Player, _stage.Home);

    /// <summary>
    /// A depot still under construction isn't operational and doesn't count, so the wait above
    /// lasts until the building is finished.
    /// </summary>
    private BuildingController? StandingDepot() =>
        _game.Buildings.Of(Team.Player).LastOrDefault(building => building.IsOperational && building.Profile.Kind == BuildingKind.SupplyDepot);

    private bool FindSpot(BuildingKind kind, Vector3 wish, out Vector3 at) => _stage.FindSpot(kind, wish, out at, rings: 13, spokes: 16);

    /// <summary>On the home side of the nearest field.</summary>
    private Vector3 BesideTheOre() => _game.Resources.Nearest(_stage.Home, withOreOnly: true) is { } field
        ? field.Center + Planar.Direction(field.Center, _stage.Home) * (field.Radius + 26f)
        : _stage.At(40f);
}
