namespace Drovnik;

// How the weapon moves its unit: after an ordered target, after one that it chases, and back to where the chase began.
public sealed partial class UnitCombat
{
    private const float RerouteDistance = 2.5f;
    private const float HomeDistance = 3.5f;

    /// <summary>The part of its reach by which others may push a unit back before it drives up again.</summary>
    private const float PushedBack = 0.18f;

    /// <summary>Far from every place, so that the next route is always a new one.</summary>
    private static readonly Vector3 Nowhere = new(float.MaxValue, 0, float.MaxValue);

    /// <summary>The unit has come near enough to its target, and was stopped for it once.</summary>
    private bool _stoppedForTarget;

    /// <summary>Where the target stood at the latest route.</summary>
    private Vector3 _lastChasePoint;

    /// <summary>The side of the target that the next route leads to; zero for the near one.</summary>
    private Vector3 _approachSide;

    /// <summary>
    /// Where the unit stood when it first went after somebody by itself. However many chases follow, this remains its place
    /// until it is sent elsewhere.
    /// </summary>
    private Vector3? _anchor;

    /// <summary>How far from there the chase may lead.</summary>
    private float _chaseLeash;

    /// <summary>Where the weapon sent the unit last.</summary>
    private Vector3 _chaseDestination = Nowhere;

    /// <summary>The unit was sent back to its anchor after the latest chase.</summary>
    private bool _sentHome;

    /// <summary>The leash ran out: until the unit is home it answers nobody.</summary>
    private bool _homeFirst;

    /// <summary>After an order to attack: the level direction from the target to where the unit is to come up, in place of the nearest side.</summary>
    public void ApproachFrom(Vector3 side) => _approachSide = side;

    /// <summary>The unit's present move is one that its weapon gave.</summary>
    private bool IsOwnMove() =>
        _owner.Movement.HasOrder && Targeting.PlanarDistance(_owner.Movement.Destination, _chaseDestination) <= 0.5f;

    /// <summary>The unit may leave its place: nobody else moves it.</summary>
    private bool IsFree() =>
        (!_owner.Movement.HasOrder || IsOwnMove()) && _owner.Orders is null or { Kind: StandingOrder.None };

    /// <summary>The unit goes after what it sees.</summary>
    private bool IsAlert() =>
        AutoEngage && _config is { AlertVehicles: true, AutoEngageInRange: true }
        && _registry != null && _registry.IsAlert(_owner.Team) && !MissionJet;

    private Vector3 Place => _anchor ?? _owner.Position;

    /// <summary>The unit can hit what is there without leaving the leash.</summary>
    private bool IsWithinLeash(Vector3 target, float leash) =>
        Targeting.PlanarDistance(Place, target) <= leash + DefaultStandoff * _profile.AttackRange;

    private void StartChase(UnitController? unit, BuildingController? building, float leash)
    {
        _anchor ??= _owner.Position;
        _sentHome = false;
        Target = unit;
        TargetBuilding = building;
        _pursuit = Pursuit.Chase;
        _stoppedForTarget = false;
        _lastChasePoint = Nowhere;
        _chaseLeash = MathF.Max(leash, 8);
    }

    /// <summary>From now on the unit's place is where it stands, and whatever it chased it only shoots at in passing.</summary>
    private void EndChase()
    {
        if (_pursuit == Pursuit.Chase)
            _pursuit = Pursuit.None;

        _anchor = null;
        _homeFirst = false;
        _chaseDestination = Nowhere;
    }

    private void Chase(float distance, float reach)
    {
        UnitMovement movement = _owner.Movement;
        bool ownMove = IsOwnMove();
        if (movement.HasOrder && !ownMove)
        {
            // Somebody moved the unit: it fires on the way, but its chase is over.
            EndChase();
            return;
        }

        if (Targeting.PlanarDistance(_owner.Position, _anchor!.Value) > _chaseLeash)
        {
            ClearTarget();
            _homeFirst = true;
            return;
        }

        float standoff = reach * DefaultStandoff;
        if (distance <= standoff + Slack(DefaultStandoff, reach))
        {
            if (ownMove)
                movement.Stop();

            _stoppedForTarget = true;
            return;
        }

        _stoppedForTarget = false;
        if (ownMove && !TargetMoved())
            return;

        Vector3 destination = RouteTowardsTarget(standoff);
        _chaseDestination = destination with { Y = 0 };
    }

    private void PursueOrdered(float distance, float reach)
    {
        if (Standoff < 1 && distance > Standoff * reach + Slack(Standoff, reach))
        {
            _stoppedForTarget = false;
            if (!_owner.Movement.HasOrder || TargetMoved())
                RouteTowardsTarget(Standoff * reach);

            return;
        }

        if (_stoppedForTarget)
            return;

        _owner.Movement.Stop();
        _stoppedForTarget = true;
        _approachSide = Vector3.Zero;
    }

    /// <summary>
    /// Metres that a standing unit may be farther off than its standoff. It arrives a little short of its point; once
    /// stopped, it lets others push it back as long as it can fire.
    /// </summary>
    private float Slack(float standoff, float reach)
    {
        if (_owner.Movement.HasOrder)
            return 0;

        float arrival = 0.5f * _profile.Radius;
        return _stoppedForTarget ? MathF.Max(arrival, MathF.Min(PushedBack, 1 - standoff) * reach) : arrival;
    }

    private bool TargetMoved() => !(Vector3.Distance(TargetPosition, _lastChasePoint) <= RerouteDistance);

    /// <summary>Sends the unit to the near side of its target, or to the one it was given, facing it; a jet, which can't stop there, at the target itself.</summary>
    private Vector3 RouteTowardsTarget(float standoff)
    {
        Vector3 target = TargetPosition;
        Vector3 away = (_owner.Position - target) with { Y = 0 };
        away = away.Length() < 0.01f ? Vector3.UnitZ : Vector3.Normalize(away);
        if (_approachSide != Vector3.Zero)
            (away, _approachSide) = (_approachSide, Vector3.Zero);

        Vector3 destination = _profile.FixedWing ? target : target + away * standoff;
        _owner.Movement.SetRoute(destination, -away, target);
        _lastChasePoint = target;
        return destination;
    }

    private void ReturnToAnchor()
    {
        if (_anchor is not { } home)
            return;

        UnitMovement movement = _owner.Movement;
        bool isAway = Targeting.PlanarDistance(_owner.Position, home) > HomeDistance;
        if (movement.HasOrder && !IsOwnMove())
        {
            EndChase();
        }
        else if (!_sentHome && (isAway || movement.HasOrder))
        {
            _sentHome = true;
            movement.SetRoute(home, home - _owner.Position);
            _chaseDestination = home with { Y = 0 };
        }
        else if (!isAway || !movement.HasOrder)
        {
            // Home, or as near to it as what stands there by now allows. Who found no way there at all stays where he is.
            _sentHome = true;
            _homeFirst = false;
            if (isAway && !movement.HasArrived)
                _anchor = null;
        }
    }
}
