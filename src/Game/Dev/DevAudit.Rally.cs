/*
 * Gives a factory a route with two stops and sends two Vanguards along it, one by plain move and
 * one by attack-move, past the same enemy bait. Rally lays the route and places the bait, then
 * runs DrivePast, DriveAgainst and UseGroups in turn. The plain move has to come first, because
 * the attack-move may destroy the bait that both are measured against. BuildOne starts the clock
 * for its own wait, so each drive starts it again once its vehicle is out. UseGroups then tries
 * the group strip with the army that is left.
 */
using System.Collections;

namespace Drovnik;

/// <summary>New vehicles follow their factory's route, first past an enemy beside the road and then against it.</summary>
public sealed partial class DevAudit
{
    /// <summary>
    /// Metres from the middle of the second leg to the bait. DriveAgainst prints the scan range
    /// beside the closest approach, so the two can be compared.
    /// </summary>
    private const float BesideTheRoad = 28f;

    private IEnumerator Rally()
    {
        yield return Begin(Army.IronLegion, Army.StormRaiders);
        LiftFog();
        PlacePower();
        if (_stage.PlaceNear(BuildingKind.WarFactory, Team.Player, _stage.At(8f, 24f)) is not { } factory)
        {
            Say("rally: no factory");
            yield break;
        }

        // The route is an L: 46 m out from the exit, then 62 m to the side. The midpoint of the
        // second leg lies 31 m from either stop, and the bait is set off from there.
        Vector3 first = factory.ExitPoint + _stage.Toward * 46f, last = first - _stage.Right * 62f, between = (first + last) / 2f;
        _game.Director.IssueRally(factory, first);
        _game.Director.IssueRallyWaypoint(factory, last);
        _game.Selection.SelectBuilding(factory);
        LookAt(Vector3.Lerp(factory.Position, between, 0.4f), 1f);
        yield return Wait.Seconds(0.5f);
        Say($"rally: {factory.RallyLegCount} stops, drawn {_game.RallyPaths.IsDrawing}, mode {factory.RallyMode}");
        yield return Hold("rally_route", 3f);

        UnitController? bait = PlaceBait(between + Planar.RightOf(Numbers.Normalize(last - first)) * BesideTheRoad);
        yield return DrivePast(factory, first, last, bait);
        yield return DriveAgainst(factory, bait);
        yield return UseGroups();
    }

    /// <summary>An enemy that doesn't look for a fight.</summary>
    private UnitController? PlaceBait(Vector3 at)
    {
        if (_stage.Deploy(Team.Enemy, UnitKind.Bulwark, at) is not { } bait)
            return null;
        // The bait must not start the fight itself, or its shots would blur what the two kinds of
        // move do.
        bait.Combat.AutoEngage = false;
        // Sets it on the exact point, whatever place the deployment chose, so that the distance to
        // the road holds.
        bait.Position = _game.Map.Height.OnGround(at);
        return bait;
    }

    private IEnumerator DrivePast(BuildingController factory, Vector3 first, Vector3 last, UnitController? bait)
    {
        // A time of -1 means not reached, and the report prints it that way.
        float healthBefore = bait?.Health.Current ?? 0f, firstAt = -1f, lastAt = -1f;
        UnitController? vehicle = null;
        yield return BuildOne(factory, UnitKind.Vanguard, built => vehicle = built);
        StartClock();
        // The test also records times. The end counts only after the first stop has been reached,
        // so a vehicle that cuts the corner is not taken for one that followed the route. A
        // vehicle that was never built or has died ends the wait.
        yield return Until(() =>
        {
            if (!Targeting.IsAlive(vehicle))
                return true;
            if (firstAt < 0f && Targeting.PlanarDistance(vehicle!.Position, first) < 9f)
                firstAt = Clock;
            if (firstAt >= 0f && Targeting.PlanarDistance(vehicle!.Position, last) < 6f)
                lastAt = Clock;
            return lastAt >= 0f;
        }, 80f);
        // Equal numbers mean that the bait lost no health to the plain move; a dash means there
        // was no bait.
        string health = bait == null ? "-" : $"{bait.Health.Current:0}/{healthBefore:0}";
        Say($"rally: plain move reached stop 1 at {firstAt:0} s and the end at {lastAt:0} s; the enemy {BesideTheRoad:0} m off the road: {health}");
    }

    private IEnumerator DriveAgainst(BuildingController factory, UnitController? bait)
    {
        // Set before the vehicle is ordered, so that it drives out under the new mode.
        _game.Director.IssueRallyMode(factory, RallyMode.AttackMove);
        UnitController? fighter = null;
        yield return BuildOne(factory, UnitKind.Vanguard, built => fighter = built);
        // Noted as soon as the vehicle is out, because a fight may change it; the report shows it
        // beside the order at the end.
        StandingOrder order = fighter?.Orders?.Kind ?? StandingOrder.None;
        float closest = float.MaxValue;
        StartClock();
        // Returns true only when one of the two is gone; otherwise it runs for the full 90 seconds
        // and keeps the smallest distance seen.
        yield return Until(() =>
        {
            if (!Targeting.IsAlive(fighter) || !Targeting.IsAlive(bait))
                return true;
            closest = MathF.Min(closest, Targeting.PlanarDistance(fighter!, bait!));
            return false;
        }, 90f);
        Say($"rally: attack-move left the road after {Clock:0} s: enemy {HealthOf(bait)}, engagements {fighter?.Orders?.Engagements ?? 0}");
        if (fighter == null || bait == null)
            yield break;

        UnitProfile profile = fighter.Profile;
        // The larger of attack and vision range, but at most 1.6 times the attack range. With an
        // attack range of 30 and a vision range of 60 that is 48; with a vision range of 40 it is
        // 40.
        float scans = MathF.Min(1.6f * profile.AttackRange, MathF.Max(profile.AttackRange, profile.VisionRange));
        Say($"rally: the attack-move vehicle's order was {order} (now {fighter.Orders?.Kind}), the road came within {closest:0} m of the enemy "
            + $"(it scans {scans:0} m), a valid target: {Targeting.IsValidTarget(fighter, bait)}, auto-engage {fighter.Combat.AutoEngage}, "
            + $"fog {(_game.Config.FogOfWar ? "on" : "off")}");
    }

    /// <summary>Stores the army as group 1 by its chip.</summary>
    private IEnumerator UseGroups()
    {
        // A pause after each step, so that the interface has frames in which to follow before it
        // is read.
        const float untilShown = 0.3f;
        GroupStrip groups = _game.UI.Groups;
        _game.Selection.SelectArmy();
        yield return Wait.Seconds(untilShown);
        // Chips count from 0, so this is the one that the report calls chip 1.
        groups.Tap(0, hold: false);
        yield return Wait.Seconds(untilShown);
        // Units and building are cleared separately, so the chip is read with nothing selected.
        _game.Selection.ClearSelection();
        _game.Selection.SelectBuilding(null);
        yield return Wait.Seconds(untilShown);
        Say($"groups: chip 1 holds {groups.CountText(0)}, lit {groups.IsLit(0)}, strip visible {groups.IsVisible}");

        _game.Selection.SelectArmy();
        // Without a centre the camera stays where it is.
        if (_game.Selection.SelectionCentre(out Vector3 army))
            LookAt(army, 0.4f);
        yield return Wait.Seconds(untilShown);
        yield return Hold("groups", 3f);
    }
}
