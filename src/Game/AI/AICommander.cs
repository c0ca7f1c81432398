/*
 * Detaches idle units from a side's gathering army and sends them to a capture zone. Every two
 * seconds Tick runs Think, which refreshes the facts in the PlanAgent's World and steps the agent
 * through its actions: form a detachment, choose a zone, march there. Target, _sent, _detachment
 * and those facts describe one undertaking, and Release clears them together. While _sent is set,
 * a callback tells ArmyAI which units are away.
 */
namespace Drovnik;

/// <summary>Sends a few idle units of a machine side to take capture zones while its army gathers.</summary>
public sealed class AICommander
{
    private const float Beat = 2f;

    /// <summary>Seconds after which a detachment that hasn't taken its zone gives up.</summary>
    private const float MarchSeconds = 120f;

    // What the planner knows of the world.
    private const string Spare = "spare";
    /// <summary>
    /// Think never measures this fact or targetChosen: they occur only as conditions and effects of
    /// the actions, and go when World is cleared.
    /// </summary>
    private const string Detached = "detached";
    private const string TargetChosen = "targetChosen";
    private const string HoldsTarget = "holdsTarget";

    private readonly Team _team;
    private readonly GameConfig _config;
    private readonly UnitRegistry _units;
    private readonly HeightField _ground;
    private readonly CaptureMap? _captures;
    private readonly FogOfWar? _fog;
    private readonly ArmyAI? _army;
    private readonly Action<MatchCommand>? _execute;
    private readonly PlanAgent _agent;
    private readonly List<UnitController> _detachment = new(8);
    /// <summary>
    /// Scratch list for FormDetachment, kept to avoid a new one at each attempt.
    /// </summary>
    private readonly List<UnitController> _idle = new(64);
    /// <summary>
    /// Set by ResetForNewRound, which the constructor calls.
    /// </summary>
    private InfluenceMap _influence = null!;

    /// <summary>The detachment is on its way, for so long.</summary>
    private bool _sent;
    /// <summary>
    /// Starts at 0 in March and grows in every Tick while _sent is set, not just on the beat.
    /// </summary>
    private float _marchTime;
    private float _beat;
    /// <summary>
    /// TakePoint runs within the agent's Step, and Abandon clears the agent's plan. The reason
    /// therefore waits here until the next Think calls Abandon before it steps.
    /// </summary>
    private string? _abandonWhy;

    public AICommander(Team team, GameConfig config, UnitRegistry units, HeightField ground, CaptureMap? captures, FogOfWar? fog,
        ArmyAI? army, Action<MatchCommand>? execute)
    {
        _team = team;
        _config = config;
        _units = units;
        _ground = ground;
        _captures = captures;
        _fog = fog;
        _army = army;
        _execute = execute;
        // Reads the fields at each call, so units that are merely picked stay the army's until
        // March sets _sent.
        if (army != null)
            army.IsSentElsewhere = unit => _sent && _detachment.Contains(unit);
        // The goal is to hold the target. TakePoint needs both other effects, but no condition
        // orders those two between themselves, so ChooseObjective must also cope with an empty
        // detachment.
        _agent = new PlanAgent((HoldsTarget, true),
        [
            new PlanAction("FormDetachment", 1f, [(Spare, true)], [(Detached, true)], FormDetachment),
            new PlanAction("ChooseObjective", 1f, [], [(TargetChosen, true)], ChooseObjective),
            new PlanAction("TakePoint", 2f, [(Detached, true), (TargetChosen, true)], [(HoldsTarget, true)], TakePoint),
        ]);
        // Must come last, since it uses the agent and the ground set above.
        ResetForNewRound();
    }

    /// <summary>The zone to take; null for none.</summary>
    public CapturePoint? Target { get; private set; }

    /// <summary>For developers.</summary>
    public string LastAction { get; private set; } = "";
    public int DetachmentsSent { get; private set; }
    public int PlansMade { get; private set; }

    /// <summary>Units in a detachment; 0 for a side that sends none.</summary>
    public int DetachmentSize => _army is { Difficulty: > AIDifficulty.Easy } army ? (int)army.Difficulty + 1 : 0;

    /// <summary>
    /// True only with captures and an army present; the code behind Tick relies on that where it
    /// uses them without a null check.
    /// </summary>
    public bool Enabled => _config.AICapturesPoints && _captures is { Count: > 0 } && DetachmentSize > 0;

    public void ResetForNewRound()
    {
        Abandon("idle");
        _influence = new InfluenceMap(_ground.PlayHalfSize, 16f);
        _beat = _marchTime = 0f;
        _abandonWhy = null;
        DetachmentsSent = PlansMade = 0;
    }

    /// <summary>
    /// Sends no order: the units keep what they were last told, but count as the army's again.
    /// </summary>
    public void Abandon(string why)
    {
        LastAction = why;
        Release();
        _agent.ClearPlan();
    }

    public void Tick(float dt)
    {
        if (!Enabled)
            return;

        if (_sent)
            _marchTime += dt;
        _beat += dt;
        if (_beat < Beat)
            return;

        _beat = 0f;
        Think();
    }

    private bool IsMustering => _army is { RunsCampaign: true, Campaign: ArmyCampaign.Muster, IsEngaged: false };

    private void Think()
    {
        // Comes before the facts are written, because Abandon clears World.
        if (_abandonWhy is { } why)
        {
            _abandonWhy = null;
            Abandon(why);
        }

        _detachment.RemoveAll(unit => !Targeting.IsAlive(unit));
        // Losses alone don't end a march; one survivor carries on.
        if (_sent && _detachment.Count == 0)
            Abandon("detachment lost");

        bool mustering = IsMustering;
        bool hasAll = _captures!.OwnedBy(_team) >= _captures.Count;
        bool held = Target?.IsOwnedBy(_team) == true;
        // Three idle units beyond the detachment must remain with the army: a detachment of 3
        // needs 6. They are counted only while the army musters.
        _agent.World[Spare] = mustering && CountIdle() >= DetachmentSize + 3;
        _agent.World[HoldsTarget] = hasAll || held;
        // A new plan starts only while the army musters and some zone isn't the side's own. A
        // running plan or a detachment under way goes on even after the muster ends.
        if (!_agent.IsBusy && !(mustering && !hasAll) && !_sent)
            return;

        if (!_agent.IsBusy)
            PlansMade++;
        _agent.Step();
        // Once the zone is held and the plan has ended, the units go back; a busy agent puts that
        // off to a later beat.
        if (!held || _agent.IsBusy)
            return;

        LastAction = "holding " + Target!.Label;
        Release();
    }

    /// <summary>The detachment's units are the army's again.</summary>
    private void Release()
    {
        Target = null;
        _sent = false;
        _detachment.Clear();
        // Were detached and targetChosen to outlive the list and the target, a later plan could
        // take those steps for done.
        _agent.World.Clear();
    }

    /// <summary>
    /// Clears only the facts; the next Think writes the measured ones again. Target and the
    /// detachment stay until they are chosen anew or released.
    /// </summary>
    private PlanStatus Fail(string why)
    {
        LastAction = why;
        _agent.World.Clear();
        return PlanStatus.Failed;
    }

    /// <summary>
    /// Relies on _army being present, which Enabled ensures. Both the unit itself and the army must
    /// regard it as idle.
    /// </summary>
    private bool IsIdle(UnitController unit) =>
        Targeting.IsAlive(unit) && unit.Profile is { Armed: true, CanBuild: false } && HasNothingToDo(unit)
        && _army!.StateOf(unit) == ArmyUnitState.Idle;

    private static bool HasNothingToDo(UnitController unit) =>
        !unit.Combat.HasTarget && !unit.Movement.HasOrder && unit.Orders is null or { Kind: StandingOrder.None };

    private int CountIdle()
    {
        int count = 0;
        IReadOnlyList<UnitController> units = _units.Of(_team);
        for (int i = 0; i < units.Count; i++)
            if (IsIdle(units[i]))
                count++;
        return count;
    }

    private PlanStatus FormDetachment()
    {
        _idle.Clear();
        IReadOnlyList<UnitController> units = _units.Of(_team);
        for (int i = 0; i < units.Count; i++)
            if (IsIdle(units[i]))
                _idle.Add(units[i]);

        // The zone isn't chosen yet, so the first zone serves as a common point to sort by; units
        // nearest to it are taken.
        Vector3 first = _captures?.At(0)?.Center ?? Vector3.Zero;
        _detachment.Clear();
        _detachment.AddRange(_idle.OrderBy(unit => Vector3.DistanceSquared(unit.Position, first)).Take(DetachmentSize));
        LastAction = $"formed {_detachment.Count}";
        // Anything short of the full size fails.
        return _detachment.Count == DetachmentSize ? PlanStatus.Succeeded : Fail("too few idle");
    }

    private PlanStatus ChooseObjective()
    {
        _influence.Build(_team, _units, _fog, 40f);
        float strength = 0f;
        Vector3 centre = default;
        foreach (UnitController unit in _detachment)
        {
            strength += unit.Power;
            // Each position is divided before it is added, so an empty detachment leaves the
            // centre at zero without a division by zero.
            centre += unit.Position / _detachment.Count;
        }

        Target = null;
        float bestScore = float.MinValue;
        for (int i = 0; i < _captures!.Count; i++)
        {
            CapturePoint zone = _captures.At(i)!;
            // With a strength of 500, zones under a threat above 600 are left out. At strength 0
            // the test is skipped, or any threat would rule a zone out.
            if (zone.IsOwnedBy(_team) || (strength > 0f && _influence.Threat(zone.Center) > 1.2f * strength))
                continue;

            // Strength 500, balance 250 and 300 m to a rival's zone give 0.5 - 2 + 0.3 = -1.2; an
            // unowned zone there gets -1.5. Scores below zero are ordinary, hence the start at
            // float.MinValue.
            float score = _influence.Balance(zone.Center) / MathF.Max(1f, strength) - Vector3.Distance(centre, zone.Center) / 150f
                + (zone.Owner >= 0 ? 0.3f : 0f);
            if (score > bestScore)
                (Target, bestScore) = (zone, score);
        }

        if (Target == null)
            return Fail("nothing worth taking");
        LastAction = "chose " + Target.Label;
        return PlanStatus.Succeeded;
    }

    /// <summary>
    /// Called again while it reports Executing: the first call marches, later ones urge on
    /// stragglers as long as the army musters, until the zone is taken or time runs out.
    /// </summary>
    private PlanStatus TakePoint()
    {
        if (Target == null || _detachment.Count == 0)
            return Fail("no target");
        if (Target.IsOwnedBy(_team))
            return PlanStatus.Succeeded;
        if (!_sent)
            March(Target);
        else if (IsMustering)
            SendOn(Target);
        if (_marchTime <= MarchSeconds)
            return PlanStatus.Executing;

        _abandonWhy = "took too long";
        return Fail(_abandonWhy);
    }

    private void March(CapturePoint zone)
    {
        Send(_detachment, zone);
        _sent = true;
        _marchTime = 0f;
        DetachmentsSent++;
        LastAction = "marching on " + zone.Label;
    }

    /// <summary>Whom a fight has kept on the way; but no jet that has landed again, nor whom an adviser has taken since.</summary>
    private void SendOn(CapturePoint zone)
    {
        // Units already inside the zone are left standing there, and those still moving or
        // fighting aren't interrupted.
        List<UnitController> halted = _detachment.FindAll(unit => unit is { Duty: UnitDuty.None, Movement.MissionControlled: false }
            && HasNothingToDo(unit) && !zone.Contains(unit.Position));
        if (halted.Count > 0)
            Send(halted, zone);
    }

    private void Send(List<UnitController> units, CapturePoint zone)
    {
        // One command covers the whole group; only X and Z of the zone's centre are given.
        MatchCommand order = AIOrders.For(MatchCommandKind.AttackMove, _team, [.. units]);
        _execute?.Invoke(order with { X = zone.Center.X, Z = zone.Center.Z });
    }
}
