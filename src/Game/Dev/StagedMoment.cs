/*
 * Brings a running round to the scene that a capture should show. LeadUp starts what needs time,
 * such as armies, the attack and mining, and waits out the given seconds; Arrive then runs the
 * wanted views one after another and opens the pause last. The caller has to run them in this
 * order, because the views of the army and the ore only look at what LeadUp put there. Places come
 * from the DevStage, measured from the home base, and nearly every view moves the camera through
 * LookAt.
 */
using System.Collections;

namespace Drovnik;

/// <summary>
/// What the command line wants to see of a battle in the picture that "-dvkShot" takes: a fight, the ore, a drill, a base with
/// its factories, builders at work, a zone being taken, the fog, the pause. Several may be asked for; they follow each other.
/// </summary>
public sealed class StagedMoment(GameBootstrap game)
{
    public const string Pause = "-dvkPause";

    private const string Demo = "-dvkDemo", Zoom = "-dvkZoom", Army = "-dvkArmy", Ore = "-dvkOre", Drill = "-dvkDrill",
        WarPass = "-dvkWarPass", Systems = "-dvkSystems", Fog = "-dvkFog";

    /// <summary>
    /// Units for each of the two armies, as StagedForces.Stage counts them.
    /// </summary>
    private const int Forces = 24;
    private const float LongestSight = 1000f;

    public static readonly string[] Options = [Demo, Zoom, Army, Ore, Drill, WarPass, Systems, Fog, DevBaseDemo.Option];

    private static readonly Color AttackRing = new(1f, 0.42f, 0.24f, 0.95f), MoveRing = new(1f, 0.78f, 0.28f, 0.95f), SlotRing = new(1f, 0.86f, 0.5f, 0.7f);

    private readonly DevStage _stage = new(game);

    private Team Side => game.LocalTeam;

    /// <summary>"-dvkZoom" alone keeps the camera on the fight.</summary>
    private static bool FollowsFight =>
        CommandLine.Number(Zoom) != null && !Array.Exists([Army, Ore, Drill, WarPass, Fog, DevBaseDemo.Option], CommandLine.Has);

    /// <summary>The seconds before the moment, with what must have begun by then.</summary>
    public IEnumerator LeadUp(float seconds)
    {
        // Asked for first, so that a second run does not add the component twice.
        if (CommandLine.Has(DevBaseDemo.Option) && game.Owner.Get<DevBaseDemo>() == null)
            game.Owner.Add<DevBaseDemo>();
        // One call for all three options, so asking for several does not double the armies.
        if (CommandLine.Has(Demo) || CommandLine.Has(Army) || FollowsFight)
            StagedForces.Stage(game, Forces);
        if (CommandLine.Has(Ore))
            BeginMining();
        if (CommandLine.Has("-dvkPlayers"))
            Log.Info($"[Drovnik] Capture: {game.PlayingCount} commanders, {game.Map.StartCount} yards, "
                + $"{game.Units.Count} vehicles, {game.Buildings.CountAlive(Team.Player)} of mine standing.");
        if (CommandLine.Has(Demo) || FollowsFight)
        {
            // Gives the new armies a moment before the order. The time is taken off the rest, so 5
            // seconds stay 5 in all (0.6 + 4.4), but at least 0.2 remain for the fight.
            yield return Wait.Seconds(0.6f);
            OrderAttack();
            seconds = MathF.Max(0.2f, seconds - 0.6f);
        }

        // After the order, which moves the camera but leaves its zoom alone. A view in Arrive with
        // a zoom of its own still overrides this one.
        if (CommandLine.Number(Zoom) is { } zoom)
            game.CameraRig.SnapZoom(zoom);
        // Runs beside the wait below, not before it, and for the same number of seconds.
        if (FollowsFight)
            game.Run(FollowFight(seconds));
        yield return Wait.Seconds(seconds);
    }

    public IEnumerator Arrive()
    {
        // Each view is waited for before the next begins, so with several options the camera ends
        // at the last one.
        if (CommandLine.Has(Army))
            yield return ShowArmy();
        if (CommandLine.Has(Ore))
            yield return ShowOre();
        if (CommandLine.Has(Drill))
            yield return ShowDrill();
        // The option without a value means the factory.
        if (CommandLine.Has(WarPass))
            yield return ShowBase(CommandLine.Value(WarPass) ?? "factory");
        // Only "capture" leads to the zone; any other value, or none, shows the builder's queue.
        if (CommandLine.Has(Systems))
            yield return CommandLine.Value(Systems) == "capture" ? ShowCapture() : ShowQueue();
        if (CommandLine.Has(Fog))
            yield return ShowFog();
        // Last, so that the menu lies over whatever view came before.
        if (CommandLine.Has(Pause))
        {
            game.Screens?.OpenPause();
            yield return Wait.Seconds(0.7f);
        }
    }

    /// <summary>
    /// Without a zoom the camera keeps the one it has.
    /// </summary>
    private void LookAt(Vector3 place, float? zoom = null)
    {
        game.Input.NotePlayerAction(); // the opening battle leads the camera no longer
        game.CameraRig.SnapTo(place);
        if (zoom is { } wanted)
            game.CameraRig.SnapZoom(wanted);
    }

    // ---- armies

    /// <summary>All units attack the nearest enemy, or go towards the middle of the world when there is none.</summary>
    private void OrderAttack()
    {
        game.Selection.SelectAll();
        IReadOnlyList<UnitController> units = game.Selection.Selected;
        // The search below starts from the first unit, so an empty selection has to leave here.
        if (units.Count == 0)
            return;

        // Nearest to the first selected unit, not to the group, and then the target of all. The
        // long sight lets armies find each other from far apart.
        if (Targeting.FindNearest(units[0], game.Units, LongestSight) is { } target)
        {
            game.Director.IssueAttack(units, target);
            // Halfway between the group and its target, so that both sides can be in the picture.
            LookAt(Vector3.Lerp(FormationManager.CentreOf(units), target.Position, 0.5f));
            game.Markers.Spawn(target.Position, 5.6f, 0.8f, AttackRing);
            Log.Info($"[Drovnik] Demo attack order issued: {units.Count} units -> {target.Owner.Name}");
            return;
        }

        Vector3 centre = FormationManager.CentreOf(units);
        // 24 towards the origin from the middle of the group, then set on the terrain: from x =
        // 100 on the axis the goal is x = 76.
        Vector3 goal = game.Map.Height.OnGround(centre + Planar.Direction(centre, Vector3.Zero) * 24f);
        // Filled by IssueMoveOrder with the places of the units, which then get a small ring each.
        List<Vector3> slots = [];
        FormationManager.IssueMoveOrder(units, goal, game.Config, game.Map.Height, slots);
        game.Markers.Spawn(goal, 5.2f, 0.75f, MoveRing);
        foreach (Vector3 slot in slots)
            game.Markers.Spawn(slot, 1.9f, 0.55f, SlotRing);
        Log.Info($"[Drovnik] Demo move order issued: {units.Count} units -> {goal:F2}");
    }

    /// <summary>
    /// Looks anew in every frame at the middle of all living units with a target, of either side.
    /// It counts unscaled time, so a changed game speed does not alter its length.
    /// </summary>
    private IEnumerator FollowFight(float seconds)
    {
        for (float passed = 0f; passed < seconds; passed += Time.UnscaledDelta)
        {
            LookAtAll(game.Units.All.Where(unit => !unit.IsDead && unit.Combat.HasTarget));
            yield return null;
        }
    }

    private void LookAtAll(IEnumerable<UnitController> wanted)
    {
        // Made into an array once, as it is both counted and read. With no unit left the camera
        // stays where it was.
        UnitController[] units = [.. wanted];
        if (units.Length > 0)
            LookAt(FormationManager.CentreOf(units));
    }

    private IEnumerator ShowArmy()
    {
        LookAtAll(game.Units.Of(Side).Where(unit => unit is { IsDead: false, Profile.Armed: true }));
        yield return Wait.Seconds(0.4f);
    }

    // ---- ore

    private ResourceField? NearestField(Vector3 from) => game.Resources.Nearest(from, withOreOnly: true);

    /// <summary>A round begins without either.</summary>
    private void BeginMining()
    {
        // Without a field that still holds ore there is nothing to mine, and nothing is built.
        if (NearestField(_stage.Home) is not { } field)
            return;
        _stage.PlaceNear(BuildingKind.PowerPlant, Side, _stage.At(0f, -24f));
        // On the side of the field that faces home, 16 beyond its edge: with a radius of 10 the
        // depot is wanted 26 from the centre.
        _stage.PlaceNear(BuildingKind.SupplyDepot, Side, field.Center + Planar.Direction(field.Center, _stage.Home) * (field.Radius + 16f));
        // The collector starts right at the ore, to save the drive. The order is dropped when none
        // could be deployed.
        _stage.Deploy(Side, UnitKind.Collector, field.WorkSpot(0))?.Harvester?.OrderTo(field);
    }

    private IEnumerator ShowOre()
    {
        UnitController[] collectors = [.. game.Units.Of(Side).Where(unit => unit is { IsDead: false, Harvester: not null })];
        // Compares gathering first and cargo second: a collector at work with a tenth of a load
        // goes before a full one on its way. Null when there is no collector.
        UnitController? watched = collectors.MaxBy(unit => (unit.Harvester!.State == HarvestState.Gathering, unit.Harvester.CargoFraction));
        ResourceField? field = NearestField(game.Map.BaseCenter);
        // The collector, else the nearest field, else the base, so there is always something to
        // look at.
        LookAt(watched?.Position ?? field?.Center ?? game.Map.BaseCenter, 0.12f);

        string nearest = field == null ? "none" : $"{Numbers.Round(field.Remaining)} of {field.Total}";
        Log.Info($"[Drovnik] Ore: {game.Resources.Count} fields, {Numbers.Round(game.Resources.RemainingTotal)} left in the ground, nearest holds {nearest}; "
            + $"{collectors.Length} Collectors, {collectors.Count(unit => unit.Harvester!.State == HarvestState.Gathering)} cutting; "
            + $"credits {game.Economy.Credits(Side)}, earned {game.Economy.Earned(Side)}.");
        yield return Wait.Seconds(0.5f);
    }

    private IEnumerator ShowDrill()
    {
        GiveCredits(20_000);
        // The spot is found before the two power plants go up on either side of it.
        bool free = FindDrillSpot(out Vector3 spot);
        _stage.PlaceNear(BuildingKind.PowerPlant, Side, spot + new Vector3(-14f, 0f, 12f));
        _stage.PlaceNear(BuildingKind.PowerPlant, Side, spot + new Vector3(14f, 0f, 12f));
        // Only when no depot is working yet, so one from the ore view is used again.
        if (!game.Buildings.HasOperational(BuildingKind.SupplyDepot, Side))
            _stage.PlaceNear(BuildingKind.SupplyDepot, Side, _stage.Home + new Vector3(20f, 0f, -16f));

        // A checked spot is used exactly. If none was free, or placing there failed, PlaceNear
        // looks for room around it instead.
        BuildingController? drill = free ? game.Buildings.Place(BuildingKind.OreDrill, Side, spot, yaw: 0f, instant: true) : null;
        drill ??= _stage.PlaceNear(BuildingKind.OreDrill, Side, spot);
        if (drill?.Extractor is { } extractor)
        {
            LookAt(drill.Position, 0.25f);
            game.Selection.SelectBuilding(drill);
            Log.Info($"[Drovnik] Drill: standing at {drill.Position:F2}, {OreExtractor.FormatRate(extractor.Yield.Total)}"
                + (extractor.Yield.OnOre ? " on ore" : " deep vein only"));
        }
        else
        {
            Log.Info("[Drovnik] Drill: could not be placed");
        }

        // Waits for the drill to spin up and 3 seconds more, so that it is seen running.
        yield return Wait.Seconds(MathF.Max(1f, game.Config.DrillSpinUpSeconds + 3f));
    }

    /// <summary>Beside the nearest ore; the player's home when there is no room.</summary>
    private bool FindDrillSpot(out Vector3 spot)
    {
        // Tries 36 places around the field, each turned 0.52 further and 7 outside its edge. The
        // first that FindSpot accepts wins.
        if (NearestField(_stage.Home) is { } field)
            for (int i = 0; i < 36; i++)
            {
                if (_stage.FindSpot(BuildingKind.OreDrill, field.Center + Planar.Polar(i * 0.52f, field.Radius + 7f), out spot, rings: 0))
                    return true;
            }

        // Reached without a field or without room. The caller still uses the place as a start for
        // its own search, so it must be a sensible one.
        spot = _stage.Home;
        return false;
    }

    /// <summary>
    /// Only ever raises: 5,000 become 20,000, while 50,000 stay.
    /// </summary>
    private void GiveCredits(int atLeast) => game.Economy.Set(Side, Math.Max(atLeast, game.Economy.Credits(Side)));

    // ---- a base

    /// <param name="mode">"factory", "airfield", "build", "air" or "strike".</param>
    private IEnumerator ShowBase(string mode)
    {
        // Has to finish before the base goes up, hence the wait.
        yield return _stage.Begin(_stage.Room("CAPTURE"), "a capture is being set up");
        GiveCredits(30_000);
        (BuildingController? factory, BuildingController? airfield) = RaiseBase();
        // Only the strike needs the yard; it must stand before Strike charges and fires.
        if (mode == "strike")
            RaiseYard();
        DeployGuard();
        Log.Info($"[Drovnik] War pass: army {ArmyProfile.For(game.ArmyOf(Side)).DisplayName}, mode {mode}, factory {factory != null}, airfield {airfield != null}");

        // Chooses what is selected and where the camera looks. "strike" does nothing here, as
        // Strike moves the camera itself, and an unknown word is treated as the factory.
        switch (mode)
        {
            case "airfield":
                game.Selection.SelectBuilding(airfield);
                LookAt(_stage.At(46f), 0.3f);
                break;
            case "build":
                game.Selection.SelectOnly(_stage.Deploy(Side, UnitKind.Constructor, _stage.At(14f)));
                game.UI.PinBuildDeck(true);
                LookAt(_stage.At(20f), 0.4f);
                break;
            case "air":
                LookAt(_stage.At(50f), 0.3f);
                break;
            case "strike":
                break;
            default:
                game.Selection.SelectBuilding(factory);
                LookAt(_stage.At(30f), 0.34f);
                break;
        }

        if (mode == "strike")
            yield return Strike();
        else
            yield return Wait.Seconds(4f);
    }

    private (BuildingController? Factory, BuildingController? Airfield) RaiseBase()
    {
        // Distances from home, towards the front and to the right; negative values are behind and
        // to the left. Null when the building found no place.
        BuildingController? Place(BuildingKind kind, float toward, float right) => _stage.PlaceNear(kind, Side, _stage.At(toward, right));

        Place(BuildingKind.PowerPlant, 0f, -24f);
        Place(BuildingKind.PowerPlant, 14f, -24f);
        Place(BuildingKind.PowerPlant, -14f, -24f);
        Place(BuildingKind.Barracks, -8f, 22f);
        // This and the airfield are kept, because ShowBase selects them; the others only fill the
        // base.
        BuildingController? factory = Place(BuildingKind.WarFactory, 26f, 0f);
        Place(BuildingKind.RadarStation, 12f, 24f);
        BuildingController? airfield = Place(BuildingKind.Airfield, 50f, -6f);
        Place(BuildingKind.SamSite, 44f, 18f);
        return (factory, airfield);
    }

    /// <summary>Where there is no room for the yard, it stands behind the base all the same.</summary>
    private void RaiseYard()
    {
        _stage.PlaceNear(BuildingKind.PowerPlant, Side, _stage.At(0f, 40f));
        // When PlaceNear finds no room, the registry is given a fixed place 30 behind home, set on
        // the terrain.
        BuildingController? yard = _stage.PlaceNear(BuildingKind.OrdnanceYard, Side, _stage.At(-18f, 44f))
            ?? game.Buildings.Place(BuildingKind.OrdnanceYard, Side, game.Map.Height.OnGround(_stage.At(-30f)), yaw: 0f, instant: true);
        Log.Info($"[Drovnik] Strike: Ordnance Yard {(yard != null ? "placed" : "NOT placed")}");
    }

    private void DeployGuard()
    {
        UnitKind[] wing = [UnitKind.Hornet, UnitKind.Hornet, UnitKind.Thunderbolt];
        // i - 1 gives the lanes -1, 0 and 1. The first aircraft starts at 36 ahead and 10 to the
        // left and flies to 40 and 11; the last comes back from 46 to 40. All end in one line
        // facing the front.
        for (int i = 0; i < wing.Length; i++)
            _stage.Deploy(Side, wing[i], _stage.At(36f + 5f * i, 10f * (i - 1)))?.Movement.SetDestination(_stage.At(40f, 11f * (i - 1)), _stage.Toward);
        _stage.Deploy(Side, UnitKind.Titan, _stage.At(38f, 12f), Planar.YawOf(_stage.Toward));
    }

    /// <summary>Until half of the shells have landed.</summary>
    private IEnumerator Strike()
    {
        // Without the full charge the barrage would have to wait for its normal loading time.
        game.Powers.ChargeFully(Side);
        yield return Wait.Seconds(0.5f);
        Vector3 at = _stage.At(70f);
        game.Director.IssueBarrage(at);
        LookAt(at, 0.42f);
        Log.Info($"[Drovnik] Strike: barrage at {at:F2}, yard {game.Powers.HasYard(Side)}");
        // The warning time passes before shells fall; the 2.4 seconds after it are for the first
        // of them.
        yield return Wait.Seconds(game.Config.BarrageWarningSeconds + 2.4f);
    }

    // ---- work

    /// <summary>A builder with three sites to see to, one after another.</summary>
    private IEnumerator ShowQueue()
    {
        GiveCredits(100_000);
        // The side's first building serves as the centre. Without it, or without a builder, the
        // view ends at once, with no wait and no log.
        if (game.Buildings.Of(Side).FirstOrDefault() is not { } center
            || _stage.Deploy(Side, UnitKind.Constructor, center.ExitPoint) is not { } builder)
            yield break;

        (BuildingKind, Vector3)[] sites =
        [
            (BuildingKind.Barracks, new(28f, 0f, 14f)), (BuildingKind.WarFactory, new(-32f, 0f, 18f)), (BuildingKind.PowerPlant, new(6f, 0f, -34f)),
        ];
        foreach ((BuildingKind kind, Vector3 offset) in sites)
        {
            // The offsets turn with the centre, so the sites keep their places relative to it
            // whichever way it faces.
            Vector3 at = game.Map.Height.OnGround(center.Position + Vector3.Transform(offset, Numbers.Yaw(center.Yaw)));
            // Placed unfinished, so there is work left. The orders queue up in the order of the
            // list: barracks, factory, power plant.
            ConstructionCorps.Order(builder, game.Buildings.Place(kind, Side, at, center.Yaw, instant: false));
        }

        Log.Info($"[Drovnik] Queue: {builder.BuildQueue!.StatusText}; {builder.BuildQueue.Queue.Count} waiting.");
        yield return Wait.Seconds(6f);
        // Selected only after the 6 seconds, and the position is read then, as the builder has
        // moved meanwhile.
        game.Selection.SelectOnly(builder);
        LookAt(builder.Position);
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Until about half of the zone is taken.</summary>
    private IEnumerator ShowCapture()
    {
        if (game.Captures.At(0) is { } zone)
        {
            // Three units in a row at -5, 0 and 5 across the zone's centre. They are set down
            // there directly, so no time goes into the approach.
            for (int i = 0; i < 3; i++)
                _stage.Deploy(Side, UnitKind.Vanguard, zone.Center + new Vector3(5f * i - 5f, 0f, -3f));
            LookAt(zone.Center, 0.12f);
            Log.Info($"[Drovnik] Capture: {game.Captures.Count} points; {zone.StatusText}");
        }

        // A little over half the capture time: 11 seconds if it takes 20. Without a capture point
        // only this wait remains.
        yield return Wait.Seconds(game.Config.CaptureSeconds * 0.55f);
    }

    private IEnumerator ShowFog()
    {
        Vector3 middle = game.Map.MidField;
        // Uses the zoom from the command line, or keeps the present one when there is none.
        LookAt(middle, CommandLine.Number(Zoom));
        GameConfig config = game.Config;
        Log.Info($"[Drovnik] Fog: shroud is {game.Fog.ShroudTriangles} triangles, active {game.Fog.Active}, "
            + $"state at the camera {game.Fog.Of(Team.Player).At(middle)}, "
            + $"alphas {config.FogUnexploredAlpha:F2}/{config.FogExploredAlpha:F2}, cell {config.FogCellSize:F1}");
        yield return Wait.Seconds(0.5f);
    }
}
