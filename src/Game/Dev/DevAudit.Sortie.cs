/*
 * Parks a jet at an airfield, orders it against a distant vehicle and logs the flight until it is
 * parked again. Sortie sets the scene and gives the order; Follow then samples the jet once a
 * frame, writes a line whenever its phase changes and holds for a picture in the attack and in the
 * landing. LookAtJet and HeightAboveGround turn the jet's position in the air into a camera place
 * and a height for it.
 */
using System.Collections;

namespace Drovnik;

/// <summary>A jet flies from its airfield against a vehicle and comes home.</summary>
public sealed partial class DevAudit
{
    private IEnumerator Sortie()
    {
        yield return Begin(Army.StormRaiders, Army.IronLegion);
        PlacePower();
        BuildingController? airfield = _stage.PlaceNear(BuildingKind.Airfield, Team.Player, _stage.At(42f, 4f));
        // Without an airfield the jet is still placed, at a substitute point; the check below then
        // ends the scenario.
        UnitController? jet = _stage.Deploy(Team.Player, UnitKind.Falcon, airfield?.ExitPoint ?? _stage.At(40f));
        UnitController? target = _stage.Deploy(Team.Enemy, UnitKind.Vanguard, _stage.At(190f));
        if (airfield == null || jet?.Mission is not { } mission || target == null)
        {
            Say("sortie: the scene did not stand");
            yield break;
        }

        // Keeps the target from opening fire by itself, so that the flight is not cut short by it.
        target.Combat.AutoEngage = false;
        LookAt(airfield.Position, 0.34f);
        Say($"sortie: {jet.Profile.Kind} on its apron ({mission.Phase}, ready {mission.IsReady}), target {Vector3.Distance(jet.Position, target.Position):0} m away");
        yield return Wait.Seconds(3f);
        yield return Hold("sortie_parked", 2f);

        _game.Director.IssueAttack([jet], target);
        yield return Follow(jet, mission, target);
    }

    /// <summary>Until the jet is parked again, with a line for each part of its flight.</summary>
    private IEnumerator Follow(UnitController jet, AirMission mission, UnitController target)
    {
        float highest = 0f, overTarget = 0f, nextLook = 0f;
        bool attackShown = false, landingShown = false;
        // The last phase reported; comparing it with the mission's own each frame is what finds a
        // change.
        AirPhase phase = mission.Phase;
        Say($"sortie: ordered, phase {phase}");
        StartClock();
        // Yields before the first test, so the order has a frame to take effect. The jet is parked
        // at the start too, which is why parked ends the loop only after 8 seconds; 160 seconds
        // end it in any case.
        do
        {
            yield return null;
            Vector3 at = jet.Position;
            float height = HeightAboveGround(at), distance = Targeting.PlanarDistance(at, target.Position);
            highest = MathF.Max(highest, height);
            // Moves the camera at most four times a second, not in each frame.
            if (Clock >= nextLook)
            {
                nextLook = Clock + 0.25f;
                LookAtJet(at);
            }
            if (mission.Phase != phase)
            {
                Say($"sortie {Clock:0.0} s: {phase} -> {mission.Phase}  height {height:0} m  speed {jet.Movement.Speed:0} m/s  "
                    + $"to target {distance:0} m  sorties {mission.Sorties} passes {mission.Passes}");
                // Updated only after the line above, which needs the old phase as well as the new
                // one.
                phase = mission.Phase;
                // Taken as a run begins and overwritten by the next, so the closing report shows
                // the speed of the last run.
                if (phase == AirPhase.AttackRun)
                    overTarget = jet.Movement.Speed;
            }
            // Tested against the phase just updated, so a run can be pictured in the very frame it
            // starts if the target is within 36 m. The flag allows one picture per sortie
            // scenario, however many passes follow.
            if (phase == AirPhase.AttackRun && !attackShown && distance < 36f)
            {
                attackShown = true;
                LookAtJet(Vector3.Lerp(at, target.Position, 0.3f));
                yield return Hold("sortie_attack", 3f);
            }
            if (phase == AirPhase.Landing && !landingShown && height < 4f)
            {
                landingShown = true;
                LookAtJet(at);
                yield return Hold("sortie_landing", 3f);
            }
        }
        while (Clock < 160f && !(phase == AirPhase.Parked && Clock > 8f));

        string health = target.IsDead ? "destroyed" : $"{target.Health.Current:0}/{target.Health.Max:0}";
        Say($"sortie done in {Clock:0} s: sorties {mission.Sorties}, passes {mission.Passes}, landings {mission.Landings}, highest {highest:0} m, "
            + $"speed over the target {overTarget:0} m/s, target {health}");
    }

    /// <summary>The camera turns to places on the ground: to the one that the jet covers.</summary>
    private void LookAtJet(Vector3 at)
    {
        Vector3 sight = _game.CameraRig.Owner.Forward;
        // Follows the line of sight from the jet down to the height of the camera's focus. With
        // the jet 40 m above it and a sight that falls 0.5 per metre, the factor is 40 / 0.5 = 80,
        // and 80 m along the sight the height difference is gone. The camera has to look
        // downwards: a level sight would divide by zero.
        _game.CameraRig.SnapTo(at + sight * ((at.Y - _game.CameraRig.Focus.Y) / -sight.Y));
    }

    /// <summary>
    /// Over water the surface counts and not the bed: with the bed at -5, the water at 0 and the
    /// jet at 20, the height is 20 and not 25.
    /// </summary>
    private float HeightAboveGround(Vector3 at) => at.Y - MathF.Max(_game.Map.Height.Height(at), _game.Map.Height.WaterLevel);
}
