/*
 * Sets up an enemy factory with a vehicle in its queue, sends two Engineers at it and watches,
 * frame by frame, until the owner changes or time runs out. It then compares the queue and both
 * sides' credits with the values from before, and orders a vehicle from the factory to see whether
 * it obeys the player. It is a single iterator, run by Play, and its waits let the game advance
 * between the steps.
 */
using System.Collections;

namespace Drovnik;

/// <summary>Two Engineers take an enemy factory with a vehicle in its queue.</summary>
public sealed partial class DevAudit
{
    private IEnumerator Capture()
    {
        yield return Begin(Army.IronLegion, Army.StormRaiders);
        PlacePower();
        BuildingController? factory = _stage.PlaceNear(BuildingKind.WarFactory, Team.Enemy, _stage.At(85f, 24f));
        UnitController? engineer = _stage.Deploy(Team.Player, UnitKind.Engineer, _stage.At(22f));
        UnitController? second = _stage.Deploy(Team.Player, UnitKind.Engineer, _stage.At(22f, 3f));
        // The pattern also binds the first Engineer's capturer, whose state and contest go into
        // the reports; the second one is only checked for being there.
        if (factory == null || engineer?.Capturer is not { } work || second == null)
        {
            Say("capture: the scene did not stand");
            yield break;
        }

        _game.Economy.Set(Team.Enemy, 20_000);
        factory.Enqueue(UnitKind.Vanguard, seconds: 30f, credits: 700);
        // Read after the vehicle has been queued, so that the comparison at the end starts from a
        // factory that already has its order.
        int theirs = _game.Economy.Credits(Team.Enemy), ours = _game.Economy.Credits(Team.Player);
        _game.Selection.SelectOnly(engineer);
        LookAt(_stage.At(55f), 0.4f);
        yield return Wait.Seconds(1.5f);

        _game.Director.IssueCapture([engineer, second], factory);
        Say($"capture: two Engineers sent to an enemy War Factory ({Targeting.PlanarDistance(engineer.Position, factory.Position):0} m), "
            + $"seconds to take {factory.Profile.CaptureSeconds:0}");
        // Zero lets the first report come at once; the later ones follow at least 2 seconds apart.
        float nextReport = 0f;
        bool halfShown = false;
        StartClock();
        // The clock stands still during a hold, so the picture inside the loop costs nothing of
        // the 120 seconds. If they run out, the lines below still report, with whoever owns the
        // factory then.
        while (Clock < 120f && factory.Team != Team.Player)
        {
            if (Clock >= nextReport)
            {
                nextReport = Clock + 2f;
                Say($"capture {Clock:0} s: engineer {work.State}, progress {100f * factory.CaptureProgress:0}%, contest {work.Contest:0.00}, owner {factory.Team}");
            }
            // The flag keeps this to one picture, at the first frame in which progress is above
            // 45%.
            if (!halfShown && factory.CaptureProgress > 0.45f)
            {
                halfShown = true;
                _game.Selection.SelectOnly(engineer);
                LookAt(factory.Position - _stage.Toward * 8f, 0.45f);
                yield return Hold("capture_half", 3f);
            }
            yield return null;
        }

        Say($"capture: owner is now {factory.Team} after {Clock:0} s; its queue {factory.Production.Count} (was refunded: "
            + $"enemy credits {theirs} -> {_game.Economy.Credits(Team.Enemy)}, ours {ours} -> {_game.Economy.Credits(Team.Player)})");
        _game.CameraRig.SnapTo(factory.Position - _stage.Toward * 10f);
        _game.Selection.SelectBuilding(factory);
        // The queue is counted directly after this order, with no frame in between, so the next
        // line shows what the order itself did.
        _game.Director.IssueProduce(factory, UnitKind.Vanguard);
        Say($"capture: the captured factory produces for its new owner: queue {factory.Production.Count}");
        yield return Hold("capture_done", 3f);
    }
}
