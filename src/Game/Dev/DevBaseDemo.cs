/*
 * Plays one scripted run of base building for the player's side through the calls a player's input
 * would use. Play is the single coroutine that leads everything: it orders a builder, then takes
 * the kinds in Order one by one and hands each to PlaceOne, which drives the shared placement
 * ghost and issues the build order. FindSpot and TurnUntilItFits only move and turn that ghost, so
 * they need a Begin that succeeded before them, and PlaceOne cancels it on every way out after
 * that. The production steps look up an operational building with Latest and do nothing if there
 * is none.
 */
using System.Collections;

namespace Drovnik;

/// <summary>
/// "-dvkBase" with "-dvkShot": the player's side builds its base by itself, with the same ghost, orders and selection as a
/// player, to be looked at and recorded. It takes about three minutes and tells in the log what it does.
/// </summary>
public sealed class DevBaseDemo : Component
{
    public const string Option = "-dvkBase";

    private const Team Side = Team.Player;
    /// <summary>
    /// What follows a wait doesn't ask whether it was met. Ghost.Begin, Latest and the ghost's
    /// validity decide whether the next step can be done, so a wait that runs out costs a step and
    /// not the run.
    /// </summary>
    private const float BuilderLimit = 45f, TechLimit = 45f, CreditLimit = 120f, BuildLimit = 60f; // seconds that each is waited for

    private static readonly BuildingKind[] Order =
    [
        BuildingKind.PowerPlant, BuildingKind.SupplyDepot, BuildingKind.Barracks, BuildingKind.WarFactory,
        BuildingKind.PowerPlant, BuildingKind.OreDrill, BuildingKind.RadarStation, BuildingKind.OrdnanceYard,
    ];

    private GameBootstrap _game = null!;

    private BuildingPlacement Ghost => _game.Placement;
    private BuildingRegistry Buildings => _game.Buildings;
    private Economy Economy => _game.Economy;
    /// <summary>
    /// Counted anew at each read, so two log lines may differ; dead units and units without a
    /// Harvester are left out.
    /// </summary>
    private int Collectors => _game.Units.Of(Side).Count(unit => unit is { IsDead: false, Harvester: not null });

    protected override void Created()
    {
        if (Owner.Get<GameBootstrap>() is not { } game)
            return;
        _game = game;
        Run(Play());
    }

    private IEnumerator Play()
    {
        yield return null;
        _game.Input.NotePlayerAction();
        // Read once and kept: all later searches circle this point, even when the first building
        // is gone. A side without buildings falls back to the map's own base centre.
        Vector3 centre = Buildings.Of(Side).FirstOrDefault()?.Position ?? _game.Map.BaseCenter;
        _game.CameraRig.SnapTo(centre);
        // ZoomBy is given a difference, so the present zoom is taken off the wanted 0.4; from 0.55
        // it gets -0.15.
        _game.CameraRig.ZoomBy(0.4f - _game.CameraRig.Zoom01);
        yield return Wait.Seconds(1f);

        DescribeCommandCenter();
        // Taken before the order, which itself lasts over a second. The order is made in either
        // case, but the run waits for its result only when there was no builder to start with.
        bool opening = !HasBuilder();
        yield return OrderBuilder();
        if (opening)
            yield return Wait.For(HasBuilder, BuilderLimit);

        foreach (BuildingKind kind in Order)
        {
            yield return PlaceOne(kind, centre);
            yield return Wait.For(() => Buildings.HasOperational(kind, Side), BuildLimit);
            // These come after the wait because both look for an operational building of the kind.
            if (kind == BuildingKind.WarFactory)
                yield return FillProductionLine();
            else if (kind == BuildingKind.SupplyDepot)
                yield return OrderCollector();
        }

        // Gives the Collectors time to deliver before the closing figures are read.
        yield return Wait.Seconds(25f);
        Say($"economy - depots {Buildings.DepotCount(Side)}, Collectors {Collectors}, earned {Economy.Earned(Side)}, credits {Economy.Credits(Side)}.");
        DescribeCommandCenter();
    }

    private bool HasBuilder() => ConstructionCorps.CountAvailable(_game.Units, Side) > 0;

    /// <summary>
    /// Last in the registry's order; null when no building of the kind is operational, and the
    /// callers then end without a log line.
    /// </summary>
    private BuildingController? Latest(BuildingKind kind) =>
        Buildings.Of(Side).LastOrDefault(building => building.IsOperational && building.Profile.Kind == kind);

    // ---- building

    private IEnumerator PlaceOne(BuildingKind kind, Vector3 centre)
    {
        BuildingProfile profile = BuildingProfile.For(kind);
        yield return Wait.For(() => TechTree.CanBuild(Buildings, Side, kind), TechLimit);
        yield return Wait.For(() => Economy.CanAfford(Side, profile.Credits), CreditLimit);
        if (!Ghost.Begin(kind))
        {
            Say($"could not start {kind}");
            yield break;
        }

        Say($"placing {profile.DisplayName}");
        // An iterator can't take an out parameter, so FindSpot hands its result back through a
        // callback. The value stays null when no place was found.
        Vector3? spot = null;
        yield return FindSpot(centre, found => spot = found);
        if (spot is not { } at)
        {
            Say($"nowhere to put a {kind}");
            Ghost.Cancel();
            yield break;
        }

        yield return Wait.Seconds(1.6f);
        // The place was valid for the ghost's first heading only; a turn can spoil it, which is
        // why the turning goes on until it fits again.
        yield return TurnUntilItFits(at);
        yield return Wait.Seconds(0.4f);
        // Validity is asked again after the pause, since units may have moved meanwhile. Position,
        // Yaw and Builder are read from the ghost, so the order must be issued before Cancel.
        if (Ghost.IsValid)
            _game.Director.IssuePlaceBuilding(kind, Ghost.Position, Ghost.Yaw, Ghost.Builder);
        else
            Say($"{profile.DisplayName} was refused - {Ghost.StatusText}");
        Ghost.Cancel();
    }

    /// <summary>Leads the ghost around the base, farther out with each round, until it may stand.</summary>
    private IEnumerator FindSpot(Vector3 centre, Action<Vector3> found)
    {
        // Tries 12 rings of 16 spokes, 192 places at most. Spokes are 22.5 degrees apart and the
        // radius grows from 14.4 on ring 1 to 40.8 on ring 12. With 0.035 seconds for each place,
        // a search in vain takes about 6.7 seconds and never calls found.
        for (int ring = 1; ring <= 12; ring++)
            for (int spoke = 0; spoke < 16; spoke++)
            {
                Ghost.MoveTo(centre + Planar.Polar(spoke * MathF.PI / 8f + ring * 0.37f, 12f + 2.4f * ring));
                yield return Wait.Seconds(0.035f);
                if (!Ghost.IsValid)
                    continue;
                found(Ghost.Position);
                yield break;
            }
    }

    /// <summary>At least once, so that turning is seen.</summary>
    private IEnumerator TurnUntilItFits(Vector3 at)
    {
        // The first turn is unconditional, later ones stop as soon as the ghost is valid. After
        // eight turns, 2.8 seconds, it gives up and leaves the refusal to PlaceOne.
        for (int turn = 0; turn < 8 && (turn == 0 || !Ghost.IsValid); turn++)
        {
            Ghost.Rotate();
            Ghost.MoveTo(at);
            yield return Wait.Seconds(0.35f);
        }
    }

    // ---- production

    private IEnumerator OrderBuilder()
    {
        if (Latest(BuildingKind.CommandCenter) is not { } center)
            yield break;
        _game.Selection.SelectBuilding(center);
        yield return Wait.Seconds(0.8f);
        _game.RequestProduction(center, UnitKind.Constructor);
        Say("a second Construction Vehicle is on the Command Center's line.");
        _game.Selection.SelectBuilding(null);
        yield return Wait.Seconds(0.4f);
    }

    private IEnumerator OrderCollector()
    {
        if (Latest(BuildingKind.SupplyDepot) is not { } depot)
            yield break;
        _game.Selection.SelectBuilding(depot);
        yield return Wait.Seconds(0.8f);
        // An empty string means that the order was accepted; otherwise it holds the reason.
        string refusal = _game.RequestProduction(depot, UnitKind.Collector);
        Say($"Collector ordered{(refusal.Length > 0 ? " - refused, " + refusal : "")}. Credits {Economy.Credits(Side)}.");
        _game.Selection.SelectBuilding(null);
        yield return Wait.Seconds(0.4f);
    }

    private IEnumerator FillProductionLine()
    {
        if (Latest(BuildingKind.WarFactory) is not { } factory)
            yield break;
        _game.Selection.SelectBuilding(factory);
        _game.CameraRig.EaseTo(factory.Position);
        // The flat direction has X and Y, and its Y becomes the world's Z. The rally point lies 18
        // ahead of the factory at the factory's own height.
        Vector2 ahead = Planar.Facing(factory.Yaw) * 18f;
        factory.SetRallyPoint(factory.Position + new Vector3(ahead.X, 0f, ahead.Y));
        yield return Wait.Seconds(0.6f);
        // Asks once for each unit the factory offers. Refusals aren't looked at here; the count in
        // the line below shows how many orders are queued.
        foreach (ProductionOption option in factory.Profile.Produces)
        {
            _game.RequestProduction(factory, option.Unit);
            yield return Wait.Seconds(0.35f);
        }

        Say($"{Buildings.CountAlive(Side)} buildings, {factory.Production.Count} on the factory line, "
            + $"power {Buildings.PowerProduced(Side)}/{Buildings.PowerUsed(Side)}, "
            + $"credits {Economy.Credits(Side)} (earned {Economy.Earned(Side)} from {Collectors} Collectors).");
    }

    // ---- the log

    private void DescribeCommandCenter()
    {
        // Asks for IsAlive and not IsOperational as Latest does, so a Command Center that isn't
        // working is described too.
        if (Buildings.Of(Side).FirstOrDefault(building => building is { IsAlive: true, Profile.Kind: BuildingKind.CommandCenter })?.Profile is { } profile)
            Say($"the Command Center {DevStage.Offer(profile)}.");
    }

    private static void Say(string line) => Log.Info("[Drovnik] Base demo: " + line);
}
