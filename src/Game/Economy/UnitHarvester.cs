namespace Drovnik;

/// <summary>
/// The working part of an ore truck. By itself it picks a field, gathers, drives to the nearest depot and unloads;
/// a harvest order pins it to one field for as long as that has ore. It runs on the authority only.
/// </summary>
public sealed class UnitHarvester
{
    private const float ReplanInterval = 1.6f;

    /// <summary>How long after a direct order the truck stays where it was sent.</summary>
    private const float HoldSeconds = 0.75f;

    /// <summary>Less than this is not worth a drive.</summary>
    private const float LeastCargo = 0.5f;

    /// <summary>In metres a second; whoever is slower stands, though his mirror still settles.</summary>
    private const float SlowestDrive = 0.5f;
    private const int Spots = 8;

    private UnitController _owner = null!;
    private UnitProfile _profile = null!;
    private ResourceMap? _resources;
    private BuildingRegistry? _buildings;
    private Economy? _economy;
    private DamagePopupPool? _popups;
    private Vector3 _unloadPoint;
    private float _unloadTimer;
    private float _unloadTotal;
    private float _replanTimer;
    private float _holdTimer;

    /// <summary>How often the truck had been stuck when it set out.</summary>
    private int _unsticksAtStart;

    /// <summary>Where in a field this truck stands, so that several spread out.</summary>
    private int _spot;

    public HarvestState State { get; private set; }

    /// <summary>The standing harvest order.</summary>
    public ResourceField? AssignedField { get; private set; }

    /// <summary>The field that the truck has claimed now.</summary>
    public ResourceField? Field { get; private set; }
    public BuildingController? Depot { get; private set; }
    public float Cargo { get; private set; }
    public int Deliveries { get; private set; }

    /// <summary>Credits delivered.</summary>
    public int Earned { get; private set; }
    public float CargoFraction => _profile.CargoCapacity > 0 ? Numbers.Clamp01(Cargo / _profile.CargoCapacity) : 0f;
    public bool IsFull => Cargo >= _profile.CargoCapacity - 0.01f;
    public bool HasStandingOrder => AssignedField is { IsEmpty: false };

    public float UnloadFraction =>
        State == HarvestState.Depositing && _unloadTotal > 0f ? Numbers.Clamp01(1f - _unloadTimer / _unloadTotal) : 0f;

    private bool HasDepot => _buildings?.DepotCount(_owner.Team) > 0;

    public string StatusText => State switch
    {
        HarvestState.MovingToResource => Ordered(Loc.Get("ore.driving")),
        HarvestState.Gathering => Ordered(Loc.F("ore.gathering", Numbers.Round(CargoFraction * 100f))),
        HarvestState.Returning => Loc.F("ore.hauling", Numbers.Round(Cargo)),
        HarvestState.Depositing => Loc.F("ore.unloading", Numbers.Round(UnloadFraction * 100f)),
        _ when !HasDepot => Loc.Get("ore.nodepot"),
        _ => Loc.Get(_resources == null || _resources.RemainingTotal <= LeastCargo ? "ore.none" : "ore.idle"),
    };

    /// <summary>On a client, for show: what the truck must be doing, going by its work, how full it is and whether it drives.</summary>
    public void TickView()
    {
        (_unloadTimer, _unloadTotal) = (_owner.PayloadFill, 1f);
        Cargo = _owner.PayloadFill * _profile.CargoCapacity;
        bool drives = _owner.Movement.Speed > SlowestDrive;
        State = _owner.Work switch
        {
            UnitWorkKind.Gathering => HarvestState.Gathering,
            UnitWorkKind.Unloading => HarvestState.Depositing,
            _ when Cargo > LeastCargo => drives && HasDepot ? HarvestState.Returning : HarvestState.Idle,
            _ => drives ? HarvestState.MovingToResource : HarvestState.Idle,
        };
    }

    public void Initialize(UnitController owner, UnitProfile profile, UnitSpawnContext context)
    {
        _owner = owner;
        _profile = profile;
        _resources = context.Resources;
        _buildings = context.Buildings;
        _economy = context.Economy;
        _popups = context.Popups;
        _spot = SpotOf(owner.Owner.Name);
        // So that trucks made together don't plan in the same frame.
        _replanTimer = Rand.Value * ReplanInterval;
    }

    public void Tick(float dt)
    {
        if (_owner.IsDead || _resources == null || _buildings == null || _economy == null || IsHeld(dt))
            return;
        _replanTimer -= dt;
        _owner.SetPayload(CargoFraction);
        switch (State)
        {
            case HarvestState.Idle: TickIdle(); break;
            case HarvestState.MovingToResource: TickApproach(); break;
            case HarvestState.Gathering: TickGathering(dt); break;
            case HarvestState.Returning: TickReturn(); break;
            case HarvestState.Depositing: TickUnloading(dt); break;
        }
    }

    /// <summary>Pins the truck to a field, after it has unloaded what it carries; false for an empty field.</summary>
    public bool OrderTo(ResourceField? field)
    {
        if (field is not { IsEmpty: false })
            return false;
        AssignedField = field;
        _replanTimer = 0f;
        _holdTimer = 0f;
        if (!TryHaul())
            DriveToField(field);
        return true;
    }

    /// <summary>
    /// The player sends new trucks to a place. Where ore lies there, they dig it until it is gone; otherwise this returns false,
    /// and the truck rests a moment when it has arrived.
    /// </summary>
    public bool SendTo(Vector3 place)
    {
        if (OrderTo(_resources?.At(place)))
            return true;
        NotePlayerOrder();
        return false;
    }

    /// <summary>The player sent the truck elsewhere.</summary>
    public void NotePlayerOrder() => Hold(HoldSeconds);

    /// <summary>The truck stays where it is until it gets another order.</summary>
    public void Stop() => Hold(float.PositiveInfinity);

    private void Hold(float seconds)
    {
        ReleaseField();
        AssignedField = null;
        State = HarvestState.Idle;
        _holdTimer = seconds;
        _owner.SetPayload(CargoFraction); // also when it was unloading
    }

    public void Reset()
    {
        ReleaseField();
        AssignedField = null;
        Depot = null;
        Cargo = _unloadTimer = _unloadTotal = _holdTimer = 0f;
        State = HarvestState.Idle;
        _owner.SetPayload(0f);
        _owner.SetWork(UnitWorkKind.None);
    }

    /// <summary>After a direct order the truck first does what it was told, then rests a moment.</summary>
    private bool IsHeld(float dt)
    {
        if (_holdTimer <= 0f)
            return false;
        if (!_owner.Movement.HasOrder)
            _holdTimer -= dt;
        return true;
    }

    private void TickIdle()
    {
        _owner.SetWork(UnitWorkKind.None);
        if (_replanTimer > 0f)
            return;
        _replanTimer = ReplanInterval;
        if (Cargo > LeastCargo)
        {
            TryHaul();
            return;
        }
        ResourceField? field = HasStandingOrder ? AssignedField : _resources!.Best(_owner.Position, null);
        if (field == null)
            AssignedField = null;
        else
            DriveToField(field);
    }

    private void TickApproach()
    {
        if (Field is not { IsEmpty: false } field)
        {
            DropEmptyOrder();
            ReleaseField();
            GoIdle();
            return;
        }
        if (field.Contains(_owner.Position))
        {
            _owner.Movement.Stop();
            _owner.SetWork(UnitWorkKind.Gathering);
            State = HarvestState.Gathering;
            return;
        }
        if (MustSetOutAgain())
            DriveTo(field.WorkSpot(_spot), byRoute: true);
    }

    private void TickGathering(float dt)
    {
        if (Field is not { } field)
        {
            GoIdle();
            return;
        }
        _owner.SetWork(UnitWorkKind.Gathering);
        Cargo += field.Extract(MathF.Min(_profile.HarvestRate * dt, _profile.CargoCapacity - Cargo));
        _owner.SetPayload(CargoFraction);
        if (!IsFull && !field.IsEmpty)
            return;
        DropEmptyOrder();
        ReleaseField();
        if (!TryHaul())
            GoIdle();
    }

    private void TickReturn()
    {
        if (Depot is not { IsOperational: true } || Depot.Team != _owner.Team)
        {
            if (!FindDepot())
            {
                GoIdle();
                return;
            }
            DriveToDepot();
        }
        if (Targeting.PlanarDistance(_owner.Position, _unloadPoint) > BuildingController.DepositReach && !Depot!.IsReachedThroughWalls(_owner))
        {
            if (MustSetOutAgain())
                DriveToDepot(byRoute: true);
            return;
        }
        _owner.Movement.Stop();
        _unloadTimer = _unloadTotal = MathF.Max(0.2f, _profile.UnloadSeconds);
        _owner.SetWork(UnitWorkKind.Unloading);
        State = HarvestState.Depositing;
    }

    private void TickUnloading(float dt)
    {
        _owner.SetWork(UnitWorkKind.Unloading);
        _unloadTimer -= dt;
        _owner.SetPayload(CargoFraction * Numbers.Clamp01(_unloadTimer / MathF.Max(0.01f, _unloadTotal)));
        if (_unloadTimer > 0f)
            return;
        _owner.SetWork(UnitWorkKind.None);
        _owner.SetPayload(0f);
        // A depot that fell meanwhile still pays.
        int amount = Numbers.Round(Cargo);
        if (amount > 0 && Depot != null)
            Deliver(amount, Depot);
        Cargo = 0f;
        GoIdle();
    }

    private void Deliver(int amount, BuildingController depot)
    {
        Vector3 at = _unloadPoint;
        _economy!.Deliver(_owner.Team, amount, at);
        // What an enemy earns in the fog stays his secret.
        if (!depot.IsHidden)
            _popups?.Credits(at + new Vector3(0f, 2.4f, 0f), amount);
        AudioDirector.Cue(SoundId.Place, at, 0.5f, 1.35f);
        Deliveries++;
        Earned += amount;
    }

    /// <summary>Sets out for a depot; false with nothing to haul or no depot to go to.</summary>
    private bool TryHaul()
    {
        if (Cargo <= LeastCargo || !FindDepot())
            return false;
        ReleaseField();
        DriveToDepot();
        State = HarvestState.Returning;
        return true;
    }

    private bool FindDepot()
    {
        Depot = null;
        if (_buildings == null)
            return false;
        IReadOnlyList<BuildingController> side = _buildings.Of(_owner.Team);
        float best = float.MaxValue;
        for (int i = 0; i < side.Count; i++)
        {
            if (side[i] is not { IsOperational: true, Profile.AcceptsOre: true })
                continue;
            float distance = Vector3.DistanceSquared(side[i].DepositPoint, _owner.Position);
            if (distance >= best)
                continue;
            Depot = side[i];
            best = distance;
        }
        return Depot != null;
    }

    private void DriveToField(ResourceField field)
    {
        ReleaseField();
        field.Claim();
        Field = field;
        DriveTo(field.WorkSpot(_spot));
        State = HarvestState.MovingToResource;
    }

    private void ReleaseField()
    {
        Field?.Release();
        Field = null;
        _owner.SetWork(UnitWorkKind.None);
    }

    private void DropEmptyOrder()
    {
        if (Field != null && Field == AssignedField && Field.IsEmpty)
            AssignedField = null;
    }

    private void GoIdle()
    {
        State = HarvestState.Idle;
        _replanTimer = 0f;
    }

    private void DriveToDepot(bool byRoute = false)
    {
        _unloadPoint = Depot!.UnloadPoint(_owner.Position);
        DriveTo(_unloadPoint, byRoute);
    }

    /// <summary>Looks now and then whether the truck still gets on; one that something stops goes on by a route.</summary>
    private bool MustSetOutAgain()
    {
        if (_replanTimer > 0f)
            return false;
        _replanTimer = ReplanInterval;
        return !_owner.Movement.HasOrder || _owner.Movement.Unsticks > _unsticksAtStart;
    }

    private void DriveTo(Vector3 target, bool byRoute = false)
    {
        UnitMovement movement = _owner.Movement;
        Vector3 facing = Planar.Direction(_owner.Position, target);
        // A route leads round what stopped the truck; there is no better one.
        _unsticksAtStart = byRoute ? int.MaxValue : movement.Unsticks;
        if (byRoute)
            movement.SetRoute(target, facing);
        else
            movement.SetDestination(target, facing);
    }

    private string Ordered(string text) => HasStandingOrder ? text + "  ·  " + Loc.Get("ore.ordered") : text;

    private static int SpotOf(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name)
            hash = unchecked((hash ^ letter) * 16777619);
        return (int)(hash % Spots);
    }
}
