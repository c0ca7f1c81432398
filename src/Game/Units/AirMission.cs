namespace Drovnik;

/// <summary>
/// The sorties of one jet: from its pad at the airfield to a target, past it once, and back to land and rearm. Every frame
/// it tells the movement what to fly. Without a standing airfield the jet flies free until it finds another.
/// </summary>
public sealed partial class AirMission
{
    private const float PadSpacing = 5.4f;
    private const float PadRowSpacing = 6.5f;
    private const int PadsInRow = 3;

    /// <summary>How far a jet looks for a pad that is clear of buildings and sea.</summary>
    private const int MostPadRows = 20;

    /// <summary>Metres around the point of a strike within which its target is sought.</summary>
    private const float AroundPoint = 25f;

    private UnitController _owner = null!;
    private UnitProfile _profile = null!;
    private GameConfig _config = null!;
    private UnitRegistry? _registry;
    private BuildingRegistry? _buildings;
    private HeightField? _ground;

    /// <summary>Points and directions on the ground are (x, z) pairs; the runway is the airfield's forward direction.</summary>
    private Vector2 _pad;
    private Vector2 _runway = Vector2.UnitY;
    private int _padIndex;
    private float _rearm;

    /// <summary>Seconds until a jet without an airfield looks for one again.</summary>
    private float _seekIn;

    private Strike _strike;
    private bool _hasTarget;

    /// <summary>Ordered when no launch was possible; begins as soon as one is.</summary>
    private Strike? _pendingStrike;

    // On a client the phase comes from the host.
    private bool _mirror;
    private bool _mirrorFree;

    public AirPhase Phase { get; private set; }

    /// <summary>Seconds in the phase.</summary>
    public float PhaseTime { get; private set; }

    public BuildingController? Home { get; private set; }

    /// <summary>Counted since the jet entered play.</summary>
    public int Sorties { get; private set; }

    public int Landings { get; private set; }

    public int Passes { get; private set; }

    /// <summary>The home airfield stands and is its side's. Once it is lost it is forgotten: the place may serve another building later.</summary>
    public bool Active
    {
        get
        {
            if (_mirror)
                return !_mirrorFree;
            if (Home != null && (!Home.IsAlive || Home.Team != _owner.Team))
                (Home, _seekIn) = (null, 0f);
            return Home != null;
        }
    }

    /// <summary>On its pad, armed, and without an order.</summary>
    public bool IsReady => Active && Phase == AirPhase.Parked && _rearm <= 0f && !HasPending;

    public bool Airborne => !IsParked;

    /// <summary>At its airfield, on the pad or on the last metres to it.</summary>
    public bool IsParked => Active && Phase == AirPhase.Parked;

    public bool HasPending => _pendingStrike != null;

    public Vector2 Pad => _pad;

    /// <summary>The localisation key of what the jet is about.</summary>
    public string StatusKey
    {
        get
        {
            if (!Active)
                return "air.free";

            return Phase switch
            {
                AirPhase.Parked => HasPending ? "air.pending" : _rearm > 0f ? "air.rearm" : "air.ready",
                AirPhase.TakingOff => "air.takeoff",
                AirPhase.Cruising => "air.cruise",
                AirPhase.AttackRun => "air.attack",
                AirPhase.Egress => "air.egress",
                AirPhase.Returning => "air.return",
                _ => "air.landing",
            };
        }
    }

    public void Initialize(UnitController owner, UnitProfile profile, GameConfig? config, UnitRegistry? registry,
        BuildingRegistry? buildings, HeightField? ground)
    {
        _owner = owner;
        _profile = profile;
        _config = config ?? new GameConfig();
        _registry = registry;
        _buildings = buildings;
        _ground = ground;
        Reset();
    }

    public void Reset()
    {
        Home = null;
        _mirror = false;
        Park();
        Sorties = 0;
        Landings = 0;
        Passes = 0;
    }

    /// <summary>Finds the jet's airfield and pad when it enters play.</summary>
    public void Deployed(Vector3 at)
    {
        Park();
        if (TakePad(at))
            _owner.Movement.StandOnWheels();
    }

    /// <summary>Once a second a jet without an airfield looks for one that works, and returns there; after its strike, when it is on the way to one.</summary>
    public void SeekAirfield(float dt)
    {
        _seekIn -= dt;
        if (_seekIn > 0f)
            return;

        _seekIn = 1f;
        bool outbound = _hasTarget && Phase is AirPhase.TakingOff or AirPhase.Cruising or AirPhase.AttackRun;
        if (!TakePad(_owner.Position))
        {
            if ((outbound ? _strike : _pendingStrike) is { } strike)
                StrikeAlone(strike);
            return;
        }

        if (outbound)
            return;

        _owner.Orders?.Clear();
        _owner.Movement.Stop();
        _owner.Combat.CancelOrderedTarget();
        EnterPhase(AirPhase.Returning);
    }

    /// <summary>Orders a strike at a point, or at a unit or building wherever it is. While the jet can't go at once the
    /// strike waits. False without an airfield.</summary>
    public bool Launch(Vector3 point, UnitController? unit = null, BuildingController? building = null)
    {
        if (!Active)
            return false;

        Strike strike = new()
        { Unit = unit, Building = building, Point = point.Flat() };
        strike.Point = strike.Aim();
        if (Phase is AirPhase.Cruising or AirPhase.Egress or AirPhase.Returning)
        {
            SetTarget(strike, _owner.Position.Flat());
            EnterPhase(AirPhase.Cruising);
        }
        else if (Phase == AirPhase.Parked && _rearm <= 0f)
            BeginSortie(strike);
        else
            _pendingStrike = strike;

        return true;
    }

    /// <summary>Breaks off the strike and returns; a jet on its runway does so once it flies.</summary>
    public void Abort()
    {
        _pendingStrike = null;
        _hasTarget = false;
        if (Active && Phase is AirPhase.Cruising or AirPhase.AttackRun or AirPhase.Egress)
            EnterPhase(AirPhase.Returning);
    }

    /// <summary>Without an airfield a strike is an attack like any other unit's.</summary>
    private void StrikeAlone(Strike strike)
    {
        _hasTarget = false;
        _pendingStrike = null;
        Vector2 aim = strike.Aim();
        if (!_owner.Combat.OrderAttack(strike.Unit) && !_owner.Combat.OrderAttack(strike.Building))
            _owner.Orders?.AttackMove(new Vector3(aim.X, 0f, aim.Y));
    }

    /// <summary>On a client: the phase that the host reported.</summary>
    public void SetMirrorPhase(AirPhase phase)
    {
        _mirror = true;
        _mirrorFree = phase == AirPhase.Free;
        if (_mirrorFree)
            return;
        if (phase == AirPhase.Parked && Airborne)
            _rearm = _profile.RearmSeconds;
        Phase = phase;
    }

    /// <summary>On a client, for show: the host tells when a jet has landed, and not when it is armed again.</summary>
    public void TickView(float dt) => _rearm -= dt;

    private void Park()
    {
        Phase = AirPhase.Parked;
        PhaseTime = 0f;
        _rearm = 0f;
        _hasTarget = false;
        _pendingStrike = null;
    }

    /// <summary>At the nearest airfield that works; false without one.</summary>
    private bool TakePad(Vector3 from)
    {
        Home = FindAirfield(from);
        if (Home == null)
            return false;

        _runway = Planar.Facing(Home.Yaw);
        _padIndex = FindFreePad();
        _pad = PadAt(_padIndex);
        return true;
    }

    private BuildingController? FindAirfield(Vector3 at)
    {
        BuildingController? nearest = null;
        float least = float.MaxValue;
        IReadOnlyList<BuildingController> side = _buildings?.Of(_owner.Team) ?? [];
        for (int i = 0; i < side.Count; i++)
        {
            if (!side[i].IsOperational || side[i].Profile.Kind != BuildingKind.Airfield)
                continue;

            float distance = Targeting.PlanarDistance(side[i].Position, at);
            if (distance < least)
                (nearest, least) = (side[i], distance);
        }

        return nearest;
    }

    private Vector2 PadAt(int index)
    {
        float along = index / PadsInRow * PadRowSpacing + Home!.Profile.FootprintZ * 0.5f + 4.2f;
        float across = (index % PadsInRow - 1) * PadSpacing;
        return Home.Position.Flat() + _runway * along + RightOfRunway * across;
    }

    /// <summary>The lowest pad on open ground that no other jet of the airfield stands on or will come back to; without open ground, the lowest.</summary>
    private int FindFreePad()
    {
        int lowest = NextFreePad(0);
        for (int pad = lowest; pad < MostPadRows * PadsInRow; pad = NextFreePad(pad + 1))
            if (IsOpen(PadAt(pad)))
                return pad;
        return lowest;
    }

    private int NextFreePad(int pad)
    {
        while (IsTaken(pad))
            pad++;
        return pad;
    }

    private bool IsOpen(Vector2 pad) =>
        _ground?.IsWalkable(pad.X, pad.Y, 0.4f) != false && _buildings!.PushOut(pad.X, pad.Y, _profile.Radius, out _, out _) == false;

    private bool IsTaken(int pad)
    {
        IReadOnlyList<UnitController> units = _registry?.All ?? [];
        for (int i = 0; i < units.Count; i++)
            if (units[i] != _owner && !units[i].IsDead && units[i].Mission is { } other && other.Home == Home && Reaches(other, pad))
                return true;

        return false;
    }

    /// <summary>Whether the other jet stands there, or one of the two is a bomber, whose wings cover the pads beside its own.</summary>
    private bool Reaches(AirMission other, int pad)
    {
        int apart = Math.Abs(other._padIndex - pad);
        bool sameRow = other._padIndex / PadsInRow == pad / PadsInRow;
        return apart == 0 || apart == 1 && sameRow && (IsBroad || other.IsBroad);
    }

    private bool IsBroad => _profile.Radius > 0.45f * PadSpacing;

    private Vector2 RightOfRunway => new(_runway.Y, -_runway.X);

    /// <summary>The strike at a place becomes one at the nearest unit there; without units, at a building. A jet that holds its fire only flies past.</summary>
    private void FindTargetAt(Vector2 aim)
    {
        if (!_owner.Combat.AutoEngage)
            return;

        Vector3 place = new(aim.X, 0f, aim.Y);
        _strike.Unit = Targeting.FindNearest(_owner, place, _registry, AroundPoint);
        if (_strike.Unit == null && _profile.HitsGround)
            _strike.Building = Targeting.FindNearestBuilding(_owner.Team, place, _buildings, AroundPoint);
    }

    /// <summary>What to attack: a unit or building while it stands, else the point.</summary>
    private struct Strike
    {
        public UnitController? Unit;
        public BuildingController? Building;
        public Vector2 Point;

        public Vector2 Aim()
        {
            // What has fallen is forgotten, for its place may serve another later.
            if (Unit is { IsDead: true })
                Unit = null;
            if (Building is { IsAlive: false })
                Building = null;

            return Unit != null ? Unit.Position.Flat() : Building != null ? Building.Position.Flat() : Point;
        }
    }
}
