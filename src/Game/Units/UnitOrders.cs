namespace Drovnik;

/// <summary>
/// The standing order of an armed unit: what it goes back to after each fight. Four times a second it decides anew whether
/// to fight, to shoot in passing, to give up a chase, or to carry on.
/// </summary>
public sealed class UnitOrders
{
    public const int MostLegs = 4;

    private const float Interval = 0.25f;
    private const float Arrive = 4f;
    private const float SamePlace = 2f;

    /// <summary>Metres between what is guarded and the first post.</summary>
    private const float PostGap = 4f;
    private const int MostPosts = 256;

    /// <summary>A target this many times farther off than the unit looks for others has got away.</summary>
    private const float EscapeFactor = 1.25f;

    /// <summary>An army that was sent to attack a place razes what stands so near to it.</summary>
    private const float RazeRadius = 45f;

    /// <summary>Spreads the first decisions of units that are made together.</summary>
    private static int _stagger;

    private readonly Vector3[] _legs = new Vector3[MostLegs];
    private UnitController _owner = null!;
    private UnitRegistry _units = null!;
    private GameConfig _config = null!;
    private UnitSpawnContext _context = null!;
    private float _timer;

    /// <summary>The point ahead on an attack-move or a path, and the one that the whole group shares.</summary>
    private Vector3 _goal;
    private Vector3 _groupGoal;
    private int _legCount;
    private int _leg;

    /// <summary>The unit has been at the point ahead. From then on it goes from one building there to the next.</summary>
    private bool _beenThere;

    private Vector3 _patrolA;
    private Vector3 _patrolB;
    private bool _towardsB;

    /// <summary>Where the guarded unit or building is, or was last.</summary>
    private Vector3 _guardPoint;

    /// <summary>Each guard of a unit or building has a post of his own around it: its number, and the way there from what is guarded.</summary>
    private int _post;
    private Vector3 _toPost;

    public StandingOrder Kind { get; private set; }

    /// <summary>Fights that the unit began under its orders.</summary>
    public int Engagements { get; private set; }

    /// <summary>Ends of patrols that it reached.</summary>
    public int PatrolLegs { get; private set; }

    public UnitController? GuardedUnit { get; private set; }

    public BuildingController? GuardedBuilding { get; private set; }

    public Vector3 Goal => _goal;

    /// <summary>What the unit is about, for the player; null without an order.</summary>
    public string? StatusText => Kind switch
    {
        StandingOrder.AttackMove => Loc.Get(_owner.Combat.HasTarget ? "order.attack.engaging" : "order.attack"),
        StandingOrder.Patrol => Loc.Get(_owner.Combat.HasTarget ? "order.patrol.engaging" : "order.patrol"),
        StandingOrder.Guard => Loc.F("order.guard", GuardedName),
        StandingOrder.Path => Loc.Get("order.rally"),
        _ => null,
    };

    private string GuardedName =>
        GuardedUnit != null ? Names.Unit(GuardedUnit.Profile.Kind)
        : GuardedBuilding != null ? Names.Building(GuardedBuilding.Profile.Kind)
        : Loc.Get("order.guard.position");

    public void Initialize(UnitController owner, UnitSpawnContext context)
    {
        _owner = owner;
        _units = context.Registry;
        _config = context.Config;
        _context = context;
        _timer = _stagger++ % 5 * 0.05f;
    }

    public void AttackMove(Vector3 slot) => AttackMove(slot, slot);

    /// <summary>Goes to a slot of a group's formation around <paramref name="groupPoint"/> and fights whatever it meets.</summary>
    public void AttackMove(Vector3 slot, Vector3 groupPoint)
    {
        Clear();
        Kind = StandingOrder.AttackMove;
        _owner.Combat.CancelOrderedTarget();
        HeadFor(slot, groupPoint);
    }

    /// <summary>Goes to and fro between two points, <paramref name="to"/> first. Too near to each other, they are one place that it guards.</summary>
    public void Patrol(Vector3 from, Vector3 to)
    {
        if (Targeting.PlanarDistance(from, to) <= 2 * Arrive)
        {
            Guard(to);
            return;
        }

        Clear();
        Kind = StandingOrder.Patrol;
        _patrolA = from;
        _patrolB = to;
        _towardsB = true;
        _owner.Combat.CancelOrderedTarget();
        Route(to, to);
    }

    public void Guard(UnitController? unit)
    {
        if (unit == null || unit.IsDead || unit == _owner)
            return;

        Clear();
        Kind = StandingOrder.Guard;
        GuardedUnit = unit;
        _guardPoint = unit.Position;
        TakePost(unit.Profile.Radius);
    }

    public void Guard(BuildingController? building)
    {
        if (building is not { IsAlive: true })
            return;

        Clear();
        Kind = StandingOrder.Guard;
        GuardedBuilding = building;
        _guardPoint = building.Position;
        TakePost(building.Profile.BoundingRadius);
    }

    public void Guard(Vector3 point)
    {
        Clear();
        Kind = StandingOrder.Guard;
        _guardPoint = point;
        Route(point, point);
    }

    /// <summary>Follows up to four legs, fighting on the way when <paramref name="attack"/> is set.</summary>
    public void FollowPath(IReadOnlyList<Vector3>? path, int count, bool attack)
    {
        Clear();
        count = Math.Clamp(count, 0, Math.Min(MostLegs, path?.Count ?? 0));
        if (count == 0)
            return;

        for (int i = 0; i < count; i++)
            _legs[i] = path![i];
        _legCount = count;
        Kind = attack ? StandingOrder.AttackMove : StandingOrder.Path;
        _owner.Combat.CancelOrderedTarget();
        HeadFor(_legs[0], _legs[0]);
    }

    public void Clear()
    {
        Kind = StandingOrder.None;
        _legCount = 0;
        _leg = 0;
        GuardedUnit = null;
        GuardedBuilding = null;
        _toPost = Vector3.Zero;
        _post = 0;
    }

    /// <summary>For a unit that enters play.</summary>
    public void Reset()
    {
        Clear();
        Engagements = 0;
        PatrolLegs = 0;
    }

    public void Tick(float dt)
    {
        if (Kind == StandingOrder.None || _owner.IsDead)
            return;

        _timer -= dt;
        if (_timer > 0f)
            return;

        _timer = Interval;
        Decide();
    }

    private void Decide()
    {
        bool strayed = HasStrayed();
        if (strayed && IsFighting)
        {
            GiveUpChase();
            return;
        }

        if (HasEscaped())
            _owner.Combat.CancelOrderedTarget();
        if (IsFighting && !IsRazing)
            return;
        if (!strayed && Scan() is { } enemy && IsStrongEnough(enemy.Position) && Engage(enemy))
            return;
        if (!IsFighting && !Raze(_owner.Position, ScanRadius, defencesOnly: true))
            CarryOn();
    }

    /// <summary>What the unit only shoots at in passing keeps it from nothing but the next leg of a path.</summary>
    private bool IsFighting => Kind == StandingOrder.Path ? _owner.Combat.HasTarget : _owner.Combat.HasOrderedTarget;

    /// <summary>An attack-move fires at a building that is in nobody's way; whoever comes to defend it goes first.</summary>
    private bool IsRazing => Kind == StandingOrder.AttackMove && _owner.Combat.TargetBuilding != null;

    /// <summary>Too far from the post that a patrol or a guard keeps.</summary>
    private bool HasStrayed() =>
        Kind is StandingOrder.Patrol or StandingOrder.Guard
        && Targeting.PlanarDistance(_owner.Position, Anchor()) > _config.GuardLeash + Spread(_post);

    private void GiveUpChase()
    {
        _owner.Combat.CancelOrderedTarget();
        Vector3 place = Anchor() + _toPost;
        Route(place, place);
    }

    /// <summary>An attack-move lets those go who flee: they would lead it across the map, past others that fire at it.</summary>
    private bool HasEscaped() =>
        Kind == StandingOrder.AttackMove && _owner.Combat.Target is { } target
        && Targeting.PlanarDistance(_owner, target) > EscapeFactor * ScanRadius;

    private float ScanRadius
    {
        get
        {
            UnitProfile profile = _owner.Profile;
            return MathF.Min(_config.StandingOrderScan * profile.AttackRange, MathF.Max(profile.AttackRange, profile.VisionRange));
        }
    }

    private UnitController? Scan()
    {
        if (Kind == StandingOrder.Path || !_owner.Combat.AutoEngage || !_owner.Profile.Armed)
            return null;

        Vector3 centre = Kind == StandingOrder.Guard ? Anchor() : _owner.Position;
        return Targeting.FindNearest(_owner, centre, _units, ScanRadius);
    }

    /// <summary>An attack-move always fights. Others do when the side's strength near the post is a match for the enemy's.</summary>
    private bool IsStrongEnough(Vector3 enemy)
    {
        if (Kind == StandingOrder.AttackMove)
            return true;

        float radius = MathF.Max(20f, 2f * _owner.Profile.AttackRange);
        Vector3 anchor = Anchor();
        float own = _owner.Power, hostile = 0f;
        IReadOnlyList<UnitController> all = _units.All;
        for (int i = 0; i < all.Count; i++)
        {
            UnitController unit = all[i];
            if (unit == _owner)
                continue;

            bool friend = !Teams.AreHostile(_owner.Team, unit.Team);
            if (Targeting.PlanarDistance(unit.Position, friend ? anchor : enemy) > radius)
                continue;

            if (friend)
                own += unit.Power;
            else
                hostile += unit.Power;
        }

        return hostile <= 0.001f || own >= hostile * _config.StandingOrderNerve;
    }

    private bool Engage(UnitController enemy)
    {
        if (!_owner.Combat.OrderAttack(enemy))
            return false;

        Engagements++;
        return true;
    }

    private void CarryOn()
    {
        switch (Kind)
        {
            case StandingOrder.AttackMove or StandingOrder.Path:
                FollowLegs();
                break;
            case StandingOrder.Patrol:
                WalkPatrol();
                break;
            case StandingOrder.Guard:
                StayClose();
                break;
        }
    }

    private void FollowLegs()
    {
        bool isThere = IsNear(_goal) && !_owner.Movement.HasOrder;
        bool isLast = _leg + 1 >= _legCount;
        _beenThere |= isThere;
        if (_beenThere && isLast && (Raze(_goal, RadiusAtGoal) || !isThere && Raze(_owner.Position, RadiusAtGoal)))
            return;

        if (!isThere)
        {
            Resume(_goal, _groupGoal);
        }
        else if (isLast)
        {
            Kind = StandingOrder.None;
        }
        else
        {
            _leg++;
            HeadFor(_legs[_leg], _legs[_leg]);
        }
    }

    /// <summary>Whoever was sent to a capture zone stays there: he razes only what he can hit without a step.</summary>
    private float RadiusAtGoal => _context.Captures?.At(_groupGoal) == null ? RazeRadius : UnitCombat.DefaultStandoff * _owner.Profile.AttackRange;

    /// <summary>An army that was sent to attack doesn't drive past defences, nor stand idle among the buildings at its goal.</summary>
    private bool Raze(Vector3 around, float radius, bool defencesOnly = false) =>
        Kind == StandingOrder.AttackMove && _owner.Combat.AutoEngage
        && Targeting.FindNearestBuilding(_owner.Team, around, _context.Buildings, radius, defencesOnly) is { } building
        && CanGoTo(NearSideOf(building)) && _owner.Combat.OrderAttack(building);

    /// <summary>Around the middle of a large building no ground is free.</summary>
    private Vector3 NearSideOf(BuildingController building) =>
        building.Position + Planar.Direction(building.Position, _owner.Position) * building.Profile.BoundingRadius;

    /// <summary>Nobody waits on a shore for a place beyond the water.</summary>
    private bool CanGoTo(Vector3 place) =>
        _owner.Profile.Flies || _owner.Profile.Hovers || _units.Nav is not { } nav
        || nav.RegionAt(place) == nav.RegionAt(_owner.Position);

    private void WalkPatrol()
    {
        Vector3 end = _towardsB ? _patrolB : _patrolA;
        if (!IsNear(end))
        {
            Resume(end, end);
            return;
        }

        _towardsB = !_towardsB;
        PatrolLegs++;
        end = _towardsB ? _patrolB : _patrolA;
        Route(end, end);
    }

    private void StayClose()
    {
        if (GuardedUnit is { IsDead: true })
            GuardedUnit = null;
        if (!StandsGuarded)
            GuardedBuilding = null;

        float follow = _config.GuardFollow + MathF.Max(0f, _toPost.Length() - PostGap);
        Vector3 anchor = Anchor();
        if (Targeting.PlanarDistance(_owner.Position, anchor) <= follow)
            return;

        Vector3 outward = (_owner.Position - anchor) with { Y = 0f };
        Vector3 place = anchor + (_toPost != Vector3.Zero ? _toPost : Numbers.Normalize(outward) * (0.6f * follow));
        Resume(place, place);
    }

    /// <summary>The guarded building stands, and no enemy has taken it.</summary>
    private bool StandsGuarded => GuardedBuilding is { IsAlive: true } building && building.Team == _owner.Team;

    private void TakePost(float guardedRadius)
    {
        _post = FindFreePost(guardedRadius);
        _toPost = WayToPost(_post, guardedRadius);
        Vector3 place = _guardPoint + _toPost;
        Route(place, place);
    }

    private static Vector3 WayToPost(int post, float guardedRadius) =>
        Planar.Polar(2.4f * post, guardedRadius + PostGap + Spread(post));

    /// <summary>Metres that a post lies farther out than the first.</summary>
    private static float Spread(int post) => 2.2f * MathF.Sqrt(post);

    /// <summary>The first on open ground that is nobody else's; without open ground, the first.</summary>
    private int FindFreePost(float guardedRadius)
    {
        Span<bool> taken = stackalloc bool[MostPosts];
        taken.Clear();
        IReadOnlyList<UnitController> side = _units.Of(_owner.Team);
        for (int i = 0; i < side.Count; i++)
            if (side[i] != _owner && side[i].Orders is { Kind: StandingOrder.Guard } other
                && other.GuardedUnit == GuardedUnit && other.GuardedBuilding == GuardedBuilding)
                taken[other._post] = true;

        int first = Math.Max(taken.IndexOf(false), 0);
        for (int post = first; post < MostPosts; post++)
            if (!taken[post] && IsOpen(_guardPoint + WayToPost(post, guardedRadius)))
                return post;
        return first;
    }

    private bool IsOpen(Vector3 post) =>
        CanGoTo(post)
        && _context.Ground?.IsWalkable(post.X, post.Z, 0.8f) != false
        && _context.Buildings?.PushOut(post.X, post.Z, _owner.Profile.Radius, out _, out _) != true
        && _context.Obstacles?.Overlaps(post.Flat(), _owner.Profile.Radius, sceneryOnly: true) != true;

    /// <summary>The place where the unit belongs under its order.</summary>
    private Vector3 Anchor()
    {
        switch (Kind)
        {
            case StandingOrder.Patrol:
                return NearestOnPatrol(_owner.Position);
            case StandingOrder.Guard:
                if (GuardedUnit is { IsDead: false })
                    _guardPoint = GuardedUnit.Position;
                else if (StandsGuarded)
                    _guardPoint = GuardedBuilding!.Position;
                return _guardPoint;
            default:
                return _owner.Position;
        }
    }

    private Vector3 NearestOnPatrol(Vector3 from)
    {
        Vector3 way = (_patrolB - _patrolA) with { Y = 0f };
        float squared = way.LengthSquared();
        if (squared < 0.001f)
            return _patrolA;

        return _patrolA + way * Numbers.Clamp01(Vector3.Dot((from - _patrolA) with { Y = 0f }, way) / squared);
    }

    /// <summary>Close enough, or as close as whatever stands there allows.</summary>
    private bool IsNear(Vector3 point) =>
        Targeting.PlanarDistance(_owner.Position, point) <= Arrive
        || _owner.Movement.HasArrived && Targeting.PlanarDistance(_owner.Movement.Destination, point) <= SamePlace;

    private void HeadFor(Vector3 goal, Vector3 groupGoal)
    {
        _goal = goal;
        _groupGoal = groupGoal;
        _beenThere = false;
        Route(goal, groupGoal);
    }

    /// <summary>Sets out again, unless the unit is on its way there already.</summary>
    private void Resume(Vector3 point, Vector3 goal)
    {
        if (!_owner.Movement.HasOrder || Targeting.PlanarDistance(_owner.Movement.Destination, point) > SamePlace)
            Route(point, goal);
    }

    private void Route(Vector3 point, Vector3 goal) => _owner.Movement.SetRoute(point, point - _owner.Position, goal);
}
