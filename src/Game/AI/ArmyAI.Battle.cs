namespace Drovnik;

// How the army fights: its posture, the target of each unit, and who goes back.
public sealed partial class ArmyAI
{
    private const float StructureReach = 40f;

    /// <summary>An army that lets the enemy come still goes up to whoever is so near.</summary>
    private const float HoldRadius = 30f;

    /// <summary>So many guns are an attack on the army, fewer a raid.</summary>
    private const int GunsOfAttack = 6;

    /// <summary>Metres from the place of a hurt unit within which it is left in peace.</summary>
    private const float RefugeReach = 25f;

    /// <summary>Seconds after which an army that goes round a flank fights from where it is.</summary>
    private const float ManoeuvreSeconds = 20f;

    private float _previousGap;
    private bool _manoeuvring;
    private Vector3 _manoeuvrePoint;

    /// <summary>The campaign decides when the army marches on a base, however weak that is; between its waves nobody does.</summary>
    private bool IsAtHome => RunsCampaign && Campaign != ArmyCampaign.Attack;

    /// <summary>How far from a unit its targets may be.</summary>
    private float SearchRadius => RunsCampaign ? MathF.Max(60f, 2.5f * Profile!.DetectionRange) : float.MaxValue;

    /// <summary>Once the enemy whom the army lets come is there, all go up to him, or he would shoot them one after the other.</summary>
    private float RadiusFor(UnitController unit) => Posture == ArmyPosture.Hold && _assessment.TheirGunsOnTarget < GunsOfAttack
        ? MathF.Max(unit.Combat.Range, HoldRadius)
        : SearchRadius;

    /// <summary>The fraction of its reach at which a unit stops to fire.</summary>
    public static float StandoffFor(ArmyPosture posture) => posture switch
    {
        ArmyPosture.Hold => 1f,
        ArmyPosture.Skirmish => 0.97f,
        ArmyPosture.Press => 0.66f,
        _ => UnitCombat.DefaultStandoff,
    };

    /// <summary>A unit that would stay where it is goes up to a target that it can't hit from there.</summary>
    private float StandoffFor(UnitController unit, UnitController target) =>
        Posture == ArmyPosture.Hold && Targeting.PlanarDistance(unit, target) > unit.Combat.Range
            ? UnitCombat.DefaultStandoff
            : StandoffFor(Posture);

    private void CommandArmy(float step)
    {
        _assessment = BattleAssessment.Measure(_registry, CommandedTeam, _previousGap, step);
        _previousGap = _assessment.MeanGap;
        ArmyPosture before = Posture;
        _planner.Reconsider(_assessment, Profile!, step);
        if (Posture != before)
        {
            _manoeuvring = false;
            Log.Info($"[Drovnik] Enemy AI ({Profile!.DisplayName}): {before} -> {Posture} - {PlanReason}");
        }

        // Going round an army that is far away, or for ever, would keep this one from fighting at all.
        if (Posture == ArmyPosture.Flank && _assessment.MeanGap <= SearchRadius && _planner.TimeInPosture < ManoeuvreSeconds)
        {
            Manoeuvre();
            for (int i = 0; i < _brainCount; i++)
                _brains[i].State = Classify(_brains[i]);
            return;
        }

        _manoeuvring = false;
        Objective = IsAtHome || HasArmedEnemy() ? null : NearestVisibleStructure();
        _targeting.BeginPass();
        WithdrawTheWounded();
        for (int i = 0; i < _brainCount; i++)
            Command(ref _brains[i], step);
    }

    private void Command(ref Brain brain, float step)
    {
        if (!brain.IsLive)
        {
            brain.State = ArmyUnitState.Idle;
            brain.Withdrawing = false;
            return;
        }

        if (brain.RetargetCooldown > 0f)
            brain.RetargetCooldown -= step;
        if (brain.Withdrawing)
        {
            brain.State = ArmyUnitState.Withdrawing;
            return;
        }

        // Whoever has a standing order finds his targets himself.
        bool hasOrder = brain.Unit.Orders is { Kind: not StandingOrder.None };
        if (!hasOrder && !FallsBack(brain))
            Fight(ref brain);
        brain.State = Classify(brain);
    }

    private void Fight(ref Brain brain)
    {
        if (Objective != null)
            Attack(ref brain, Objective);
        else
            PickTarget(ref brain);
    }

    private bool FallsBack(in Brain brain) => brain.InWave && Campaign == ArmyCampaign.Regroup;

    private void Attack(ref Brain brain, BuildingController building)
    {
        UnitCombat combat = brain.Unit.Combat;
        if (combat.TargetBuilding != building && brain.RetargetCooldown <= 0f && combat.OrderAttack(building))
            NoteOrder(ref brain);
    }

    private void PickTarget(ref Brain brain)
    {
        UnitController unit = brain.Unit;
        UnitController? current = Targeting.IsValidTarget(unit, unit.Combat.Target) ? unit.Combat.Target : null;
        if (current != null && unit.Combat.HasOrderedTarget && Targeting.PlanarDistance(unit, current) > unit.Combat.Range)
        {
            // Nobody lets himself be shot for the sake of a target that he can't hit yet.
            if (Targeting.FindNearest(unit, _registry, unit.Combat.Range) is { } near)
            {
                TurnTo(ref brain, current, near);
                return;
            }

            if (unit.Combat.Standoff >= 1f)
                unit.Combat.CancelOrderedTarget();
        }

        if ((current != null && Keeps(unit, current)) || brain.RetargetCooldown > 0f)
            return;

        if (_targeting.Choose(unit, RadiusFor(unit)) is { } target)
        {
            TurnTo(ref brain, current, target);
        }
        else if (Posture != ArmyPosture.Hold && RunsCampaign && BestStructureNear(unit.Position, StructureReach) is { } building)
        {
            Attack(ref brain, building);
        }
    }

    /// <summary>
    /// An enemy who has got away farther than anybody looks for targets would lead his pursuers across the whole map. An army that
    /// has given up contact lets go at that distance.
    /// </summary>
    private void LetTheEscapedGo()
    {
        float reach = IsEngaged ? SearchRadius : ContactRange;
        for (int i = 0; i < _brainCount; i++)
        {
            if (_brains[i] is not { IsLive: true, Unit: { Combat: { HasOrderedTarget: true, Target: { } target } } unit }
                || unit.Movement.MissionControlled || unit.Orders is { Kind: not StandingOrder.None }
                || Targeting.PlanarDistance(unit, target) <= reach && _targeting.IsInReach(unit, target))
                continue;

            unit.Combat.CancelOrderedTarget();
            unit.Movement.Stop();
        }
    }

    private void TurnTo(ref Brain brain, UnitController? from, UnitController to)
    {
        if (!brain.Unit.Combat.OrderAttack(to, StandoffFor(brain.Unit, to)))
            return;

        _targeting.Reassign(from, to);
        NoteOrder(ref brain);
    }

    /// <summary>A target that the unit found itself and can hit, or one that was ordered under the same posture.</summary>
    private bool Keeps(UnitController unit, UnitController target)
    {
        UnitCombat combat = unit.Combat;
        float standoff = StandoffFor(unit, target);
        return combat.HasOrderedTarget
            ? MathF.Abs(combat.Standoff - standoff) <= 1e-6f * MathF.Max(combat.Standoff, standoff)
            : Targeting.PlanarDistance(unit, target) <= combat.Range;
    }

    private void NoteOrder(ref Brain brain)
    {
        brain.RetargetCooldown = MathF.Max(0f, Profile!.RetargetDelay);
        OrdersIssued++;
    }

    private static ArmyUnitState Classify(in Brain brain)
    {
        if (!brain.IsLive)
            return ArmyUnitState.Idle;

        UnitController unit = brain.Unit;
        if (unit.Combat.Target is not { } target)
            return unit.Movement.HasOrder ? ArmyUnitState.Advancing : ArmyUnitState.Idle;
        return Targeting.PlanarDistance(unit, target) <= unit.Combat.Range ? ArmyUnitState.Attacking : ArmyUnitState.Advancing;
    }

    /// <summary>Moves the army, or the part of it that is out there, to the enemy's thinner flank.</summary>
    private void Manoeuvre()
    {
        if (!_assessment.Valid)
            return;

        Vector3 point = _assessment.WeakFlankPoint(MathF.Max(14f, 0.55f * _assessment.MeanGap));
        if (_manoeuvring && Vector3.Distance(point, _manoeuvrePoint) < 8f)
            return;

        _moveBuffer.Clear();
        for (int i = 0; i < _brainCount; i++)
        {
            ref Brain brain = ref _brains[i];
            bool isElsewhere = RunsCampaign && !brain.InWave && Targeting.PlanarDistance(brain.Unit.Position, point) > 120f;
            if (!brain.IsLive || brain.Withdrawing || isElsewhere)
                continue;

            brain.Unit.Combat.CancelOrderedTarget();
            _moveBuffer.Add(brain.Unit);
        }

        if (_moveBuffer.Count == 0)
            return;

        MoveTogether(_moveBuffer, point);
        _manoeuvrePoint = point;
        _manoeuvring = true;
    }

    /// <summary>
    /// Sends the badly hurt behind the others, where they stay; not when half the army is hurt, nor when the enemy is as good
    /// as beaten.
    /// </summary>
    private void WithdrawTheWounded()
    {
        if (!Profile!.WithdrawWounded || !_assessment.Valid || _assessment.MyWoundedShare >= 0.5f || Posture == ArmyPosture.Press)
        {
            EndWithdrawal();
            return;
        }

        Vector3 retreat = _assessment.MyCentre - 16f * _assessment.Axis;
        for (int i = 0; i < _brainCount; i++)
        {
            ref Brain brain = ref _brains[i];
            if (brain.IsLive && brain.Unit.Health.Fraction <= Profile.WoundedFraction && !FallsBack(brain))
                Withdraw(ref brain, retreat);
            else
                brain.Withdrawing = false;
        }
    }

    private void Withdraw(ref Brain brain, Vector3 retreat)
    {
        UnitController unit = brain.Unit;
        bool isNew = !brain.Withdrawing;
        if (isNew)
            brain.Refuge = FreeRefuge();
        brain.Withdrawing = true;
        Vector3 place = retreat + Planar.Polar(2.4f * brain.Refuge, 5f * MathF.Sqrt(brain.Refuge));
        Vector3 at = unit.Movement.HasOrder ? unit.Movement.Destination : unit.Position;
        if (!isNew && Targeting.PlanarDistance(at, place) <= RefugeReach)
            return;

        unit.Combat.CancelOrderedTarget();
        _moveBuffer.Clear();
        _moveBuffer.Add(unit);
        MoveTogether(_moveBuffer, place);
    }

    /// <summary>The first place that none of the hurt has.</summary>
    private int FreeRefuge()
    {
        int place = 0;
        for (int i = 0; i < _brainCount; i++)
        {
            if (!_brains[i].Withdrawing || _brains[i].Refuge != place)
                continue;

            place++;
            i = -1;
        }

        return place;
    }

    private void EndWithdrawal()
    {
        for (int i = 0; i < _brainCount; i++)
            _brains[i].Withdrawing = false;
    }

    /// <summary>The enemy building in sight that is nearest to any of the army's units.</summary>
    private BuildingController? NearestVisibleStructure()
    {
        BuildingController? best = null;
        float bestDistance = float.MaxValue;
        foreach (Team side in Teams.All)
        {
            IReadOnlyList<BuildingController> buildings = _buildings?.Of(side) ?? [];
            for (int i = 0; i < buildings.Count; i++)
            {
                BuildingController building = buildings[i];
                if (!Targeting.IsValidTarget(CommandedTeam, building) || !IsVisible(building.Position))
                    continue;

                for (int j = 0; j < _brainCount; j++)
                {
                    if (!_brains[j].IsLive)
                        continue;

                    float distance = Targeting.PlanarDistance(_brains[j].Unit.Position, building.Position);
                    if (distance < bestDistance)
                        (best, bestDistance) = (building, distance);
                }
            }
        }

        return best;
    }

    /// <summary>The enemy building in sight that is best attacked from a point: guns first, then what earns and produces.</summary>
    private BuildingController? BestStructureNear(Vector3 point, float radius)
    {
        BuildingController? best = null;
        float bestScore = float.MaxValue;
        foreach (Team side in Teams.All)
        {
            IReadOnlyList<BuildingController> buildings = _buildings?.Of(side) ?? [];
            for (int i = 0; i < buildings.Count; i++)
            {
                BuildingController building = buildings[i];
                float distance = Targeting.PlanarDistance(point, building.Position);
                if (distance > radius || !Targeting.IsValidTarget(CommandedTeam, building) || !IsVisible(building.Position))
                    continue;

                float score = distance - Urgency(building);
                if (score < bestScore)
                    (best, bestScore) = (building, score);
            }
        }

        return best;
    }

    private static float Urgency(BuildingController building) =>
        building.Profile.IsDefence && building.IsOperational ? 30f
        : building.Extractor != null || building.Profile.CanProduce ? 10f
        : 0f;
}
