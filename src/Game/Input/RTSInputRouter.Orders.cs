/*
 * Turns a tap into an order for the selected units or building. With a verb armed, TryFinishVerb
 * hands the tap to one of the Finish methods; true means that the tap is used up, and one that
 * finds no ground or target leaves the verb armed for another try. The Try and Issue methods check
 * for themselves whether their order applies and return false if not, so a caller can go on to
 * another meaning. Orders go out through the director, and ring and sound follow at once without
 * waiting for a result.
 */
namespace Drovnik;

// From a point or a target to an order, with the ring and the sound that answer it in the same frame.
public sealed partial class RTSInputRouter
{
    private static readonly Color Move = new(1f, 0.78f, 0.28f, 0.95f), Slot = new(1f, 0.86f, 0.5f, 0.7f), Harvest = new(1f, 0.81f, 0.33f, 0.95f);
    private static readonly Color Attack = new(1f, 0.42f, 0.24f, 0.95f), Barrage = new(1f, 0.25f, 0.18f, 0.95f), Patrol = new(0.45f, 0.8f, 1f, 0.95f);
    private static readonly Color Help = new(0.45f, 1f, 0.72f, 0.95f), Repair = new(1f, 0.86f, 0.4f, 0.95f);

    /// <summary>More slot rings than the pool has would only replace each other.</summary>
    private const int MostSlotRings = 31;

    private readonly List<Vector3> _slotBuffer = new(32);
    /// <summary>
    /// Refilled by each search and handed to the director as they are, so their content holds only
    /// until the next search.
    /// </summary>
    private readonly List<UnitController> _dozers = new(8), _engineers = new(8);

    private static void Answer(bool attack, float volume = 1f) => AudioDirector.CueFlat(attack ? SoundId.Attack : SoundId.Order, volume);

    private void Ring(Vector3 at, float size, float seconds, Color colour) => _markers?.Spawn(at, size, seconds, colour);

    /// <summary>
    /// The ring's size grows with the building: a bounding radius of 5 gives 11.
    /// </summary>
    private void Ring(BuildingController building, Color colour) => Ring(building.Position, 2.2f * building.Profile.BoundingRadius, 0.9f, colour);

    // ---- the armed verb

    /// <summary>True when the tap was meant for the verb, also if it still waits for a better one.</summary>
    private bool TryFinishVerb(Vector2 screenPosition, UnitController? hit)
    {
        if (Verb == PendingVerb.None || !OrdersEnabled || _director == null)
            return false;
        // Rally stops and barrages need no selected units, so both are settled before the empty
        // selection below would drop the verb.
        if (Verb == PendingVerb.RallyStop)
            return FinishRallyStop(screenPosition);
        if (Verb == PendingVerb.Barrage)
            return FinishBarrage(screenPosition);
        if (_selection.Count == 0)
        {
            // The units for the verb are gone, so it is dropped and the tap is left to its
            // ordinary meaning.
            ClearVerb();
            return false;
        }
        // Only Patrol is left for the last arm, as None, RallyStop and Barrage have returned
        // above.
        return Verb switch
        {
            PendingVerb.Guard => FinishGuard(screenPosition, hit),
            PendingVerb.Repair => FinishRepair(screenPosition),
            PendingVerb.AttackMove => FinishAttack(screenPosition),
            _ => FinishAdvance(screenPosition),
        };
    }

    /// <summary>Stays armed: every further tap adds a stop.</summary>
    private bool FinishRallyStop(Vector2 screenPosition)
    {
        // The building may have died or lost the selection since the verb was armed; then the verb
        // ends and the tap isn't used up.
        if (_selection.SelectedBuilding is not { IsAlive: true, Profile.CanProduce: true } building)
        {
            ClearVerb();
            return false;
        }
        if (!TryGroundPoint(screenPosition, out Vector3 point))
            return true;
        _director!.IssueRallyWaypoint(building, point);
        Answer(attack: false, 0.8f);
        Ring(point, 4.2f, 0.7f, Move);
        return true;
    }

    private bool FinishBarrage(Vector2 screenPosition)
    {
        if (!TryGroundPoint(screenPosition, out Vector3 point))
            return true;
        _director!.IssueBarrage(point);
        Answer(attack: true);
        Ring(point, 26f, 1.4f, Barrage);
        ClearVerb();
        return true;
    }

    /// <summary>It means everything on the way and there, and a building that it is given on first: one enemy is seldom alone.</summary>
    private bool FinishAttack(Vector2 screenPosition)
    {
        // A hostile unit under the tap makes it an advance to that ground. Only without one is a
        // hostile building tried, and if there is none, or nobody can attack or capture it, the
        // tap is an advance too.
        if (_selection.PickHostile(screenPosition) != null || !AttackOrCapture(_selection.PickHostileBuilding(screenPosition)))
            return FinishAdvance(screenPosition);
        _ui?.NoteAttackMove();
        // Must follow AttackOrCapture, since IssueAttackOrder reads Verb to set andAround; cleared
        // earlier, the units would be sent against the building alone.
        ClearVerb();
        return true;
    }

    private bool FinishAdvance(Vector2 screenPosition)
    {
        if (!TryGroundPoint(screenPosition, out Vector3 point))
            return true;
        bool patrols = Verb == PendingVerb.Patrol;
        if (patrols)
            _director!.IssuePatrol(_selection.Selected, point);
        else
        {
            _director!.IssueAttackMove(_selection.Selected, point);
            _ui?.NoteAttackMove();
        }
        Answer(attack: true);
        Ring(point, 6f, 0.9f, patrols ? Patrol : Attack);
        ClearVerb();
        return true;
    }

    private bool FinishGuard(Vector2 screenPosition, UnitController? hit)
    {
        // Tried from the narrowest target to the widest: a unit of the player's team, a building,
        // the ground. A hit on another team's unit falls through, so on open ground the units
        // guard the spot where it stands.
        if (hit != null && hit.Team == _localTeam)
        {
            _director!.IssueGuard(_selection.Selected, hit);
            Ring(hit.Position, 5f, 0.9f, Help);
        }
        else if (_selection.PickBuilding(screenPosition) is { } building)
        {
            _director!.IssueGuard(_selection.Selected, building);
            Ring(building, Help);
        }
        else if (TryGroundPoint(screenPosition, out Vector3 point))
        {
            _director!.IssueGuard(_selection.Selected, point);
            Ring(point, 5f, 0.9f, Help);
        }
        else
            return true;
        Answer(attack: false);
        ClearVerb();
        return true;
    }

    private bool FinishRepair(Vector2 screenPosition)
    {
        if (_selection.PickBuilding(screenPosition) is not { } building)
        {
            _ui?.Flash(Loc.Get("flash.taprepair"));
            return true;
        }
        _director!.IssueRepair(_selection.Selected, building);
        Answer(attack: false);
        Ring(building, Repair);
        ClearVerb();
        return true;
    }

    // ---- orders; each says whether it was given

    private bool CanOrder => OrdersEnabled && _director != null;

    private bool TrySendDozers(BuildingController site)
    {
        // FindDozers comes last because it also fills the list that is sent. Only those units get
        // the order; the rest of the selection gets none.
        if (!CanOrder || site.State != BuildingState.UnderConstruction || !FindDozers())
            return false;
        _director!.IssueResumeConstruction(site, _dozers);
        Answer(attack: false);
        Ring(site, Help);
        return true;
    }

    private bool TryRepair(BuildingController building)
    {
        if (!CanOrder || building is not { IsOperational: true, Health.IsFull: false } || !FindDozers())
            return false;
        _director!.IssueRepair(_dozers, building);
        Answer(attack: false);
        Ring(building, Repair);
        return true;
    }

    private bool FindDozers()
    {
        _dozers.Clear();
        foreach (UnitController unit in _selection.Selected)
            if (ConstructionCorps.CanBuild(unit))
                _dozers.Add(unit);
        return _dozers.Count > 0;
    }

    /// <summary>Guns fire at it while engineers run for its doors.</summary>
    private bool AttackOrCapture(BuildingController? hostile) => hostile != null && IssueAttackOrder(hostile) | IssueCaptureOrder(hostile);

    /// <summary>
    /// AttackOrCapture joins this and IssueCaptureOrder with a single |, so the capture is tried
    /// even after an attack was given. The attack goes to the whole selection, engineers included,
    /// so the capture has to come second to be their latest order.
    /// </summary>
    private bool IssueAttackOrder(BuildingController building)
    {
        if (!CanOrder || !building.IsAlive || !AnySelected(unit => unit.Profile.Armed && Targeting.IsValidTarget(unit, building)))
            return false;
        _director!.IssueAttack(_selection.Selected, building, andAround: Verb == PendingVerb.AttackMove);
        Answer(attack: true);
        Ring(building, Attack);
        return true;
    }

    private bool IssueAttackOrder(UnitController target)
    {
        // One armed unit with a valid target is enough, and the order then goes to the whole
        // selection.
        if (!CanOrder || !AnySelected(unit => unit.Profile.Armed && Targeting.IsValidTarget(unit, target)))
            return false;
        _director!.IssueAttack(_selection.Selected, target);
        Answer(attack: true);
        Ring(target.Position, 5.6f, 0.8f, Attack);
        return true;
    }

    private bool IssueCaptureOrder(BuildingController building)
    {
        if (!CanOrder || !building.IsAlive)
            return false;
        _engineers.Clear();
        bool othersArmed = false;
        foreach (UnitController unit in _selection.Selected)
        {
            if (!Targeting.IsAlive(unit))
                continue;
            if (unit.Capturer != null)
                _engineers.Add(unit);
            else
                othersArmed |= unit.Profile.Armed;
        }
        if (_engineers.Count == 0)
            return false;
        if (!building.IsCapturable)
        {
            // The refusal shows only when no other living unit is armed. Two engineers alone get
            // the message; with a tank among them it stays silent, as the tap can still serve as
            // an attack.
            if (!othersArmed)
                _ui?.Flash(Loc.Get("hud.capture.refused"), UIFactory.HostileRed);
            return false;
        }
        _director!.IssueCapture(_engineers, building);
        Answer(attack: false);
        Ring(building, Help);
        return true;
    }

    private bool TrySetRallyPoint(Vector2 screenPosition)
    {
        if (!CanOrder || _selection.SelectedBuilding is not { IsAlive: true, Profile.CanProduce: true } building)
            return false;
        if (!TryGroundPoint(screenPosition, out Vector3 point))
            return false;
        _director!.IssueRally(building, point);
        Answer(attack: false, 0.8f);
        Ring(point, 5.2f, 0.85f, Move);
        return true;
    }

    /// <summary>To the ground under the pointer, or to work there when that is ore.</summary>
    private void SendTo(Vector2 screenPosition)
    {
        if (!CanOrder || !TryGroundPoint(screenPosition, out Vector3 point))
            return;
        // One harvester in the selection makes a tap on ore a harvest order for all the selected
        // units; without one it is a plain move.
        if (_resources?.At(point) is { } field && AnySelected(static unit => unit.Harvester != null))
        {
            _director!.IssueHarvest(_selection.Selected, _resources.IndexOf(field), point);
            Answer(attack: false);
            Ring(point, 6.5f, 0.9f, Harvest);
            return;
        }
        _director!.IssueMove(_selection.Selected, point);
        Answer(attack: false);
        Ring(point, 5.2f, 0.75f, Move);
        PreviewFormation(point);
    }

    private void PreviewFormation(Vector3 point)
    {
        if (_markers == null || _config == null || _ground == null)
            return;
        // The slots face the way of travel, from the units' centre to the goal: from (10, 0, 10)
        // to (10, 0, 40) that is (0, 0, 30). They are worked out here for show and aren't passed
        // to the director.
        FormationManager.BuildSlots(_selection.Count, point, point - FormationManager.CentreOf(_selection.Selected), _config, _ground, _slotBuffer,
            spacing: FormationManager.SpacingFor(_selection.Selected, _config));
        // Starts late enough to draw at most the last 31 slots: with 40 it begins at index 9, with
        // 20 at 0.
        for (int i = Math.Max(0, _slotBuffer.Count - MostSlotRings); i < _slotBuffer.Count; i++)
            Ring(_slotBuffer[i], 1.9f, 0.55f, Slot);
    }

    private bool AnySelected(Func<UnitController, bool> test)
    {
        foreach (UnitController unit in _selection.Selected)
            if (test(unit))
                return true;
        return false;
    }
}
