namespace Drovnik;

/// <summary>
/// One slot of the building pool, and whatever building stands in it: a site, a working building or rubble.
/// It is made once, hidden, and dressed anew for each building.
/// </summary>
public sealed partial class BuildingController : Component
{
    /// <summary>How near to its <see cref="UnloadPoint"/> a truck may unload.</summary>
    public const float DepositReach = 4.2f;

    private BuildingServices _services = null!;
    private int _obstacle = -1;

    /// <summary>Its state, builder, queue, owner or life changed.</summary>
    public event Action<BuildingController>? Changed;

    /// <summary>Builders finished the site.</summary>
    public event Action<BuildingController>? Completed;

    /// <summary>The site was cancelled: its slot can be freed.</summary>
    public event Action<BuildingController>? Abandoned;

    public int SlotIndex { get; private set; }

    /// <summary>Kept after the building is gone.</summary>
    public BuildingProfile Profile { get; private set; } = BuildingProfile.For(BuildingKind.CommandCenter);
    public Team Team { get; private set; }
    public BuildingState State { get; private set; }
    public Vector3 Position { get; private set; }

    /// <summary>Degrees; the building faces its own +z.</summary>
    public float Yaw { get; private set; }

    /// <summary>Null while the slot is free.</summary>
    public UnitHealth? Health { get; private set; }

    /// <summary>The side of the unit that destroyed it, or -1.</summary>
    public int KilledByTeam { get; private set; } = -1;

    /// <summary>Only defences have one.</summary>
    public BuildingWeapon? Weapon { get; private set; }

    /// <summary>A defence's, with what its army adds.</summary>
    public float AttackRange => Weapon?.Range ?? Profile.AttackRange;
    /// <inheritdoc cref="AttackRange"/>
    public float AttackDamage => Weapon?.Damage ?? Profile.AttackDamage;

    /// <summary>Its gun fires at such a unit when one comes to the place.</summary>
    public bool Covers(UnitProfile unit, Vector3 place) =>
        IsOperational && IsPowered && Profile.CanReach(unit) && Targeting.PlanarDistance(Position, place) <= AttackRange;

    /// <summary>Only drills have one.</summary>
    public OreExtractor? Extractor { get; private set; }
    public bool IsPowered { get; private set; } = true;

    /// <summary>Where units leave.</summary>
    public Vector3 ExitPoint { get; private set; }

    /// <summary>Where trucks unload while nothing stands there.</summary>
    public Vector3 DepositPoint { get; private set; }

    public bool IsOperational => State == BuildingState.Operational;
    public bool IsDestroyed => State == BuildingState.Destroyed;

    /// <summary>A site or a working building.</summary>
    public bool IsAlive => State is BuildingState.UnderConstruction or BuildingState.Operational;
    public float PickHeight => Profile.FootprintZ * 0.14f + 1.4f;

    /// <summary>Where pointers pick it and units aim.</summary>
    public Vector3 PickPoint => Position + new Vector3(0f, PickHeight, 0f);

    private Quaternion Rotation => Numbers.Yaw(Yaw);

    /// <summary>Turns the free slot into a site, or into a finished building when <paramref name="instant"/>.</summary>
    internal void Occupy(BuildingProfile profile, Team side, Vector3 position, float yaw, bool instant)
    {
        Profile = profile;
        position.Y = BuildingPlacement.FloorHeight(profile, position, yaw, _services.Ground);
        Position = position;
        Yaw = yaw;
        KilledByTeam = -1;
        BelongTo(side);
        Owner.Place(position, Rotation);
        Owner.Active = true;
        Health = NewHealth();

        Production.Clear();
        PaidCredits = 0;
        Builder = null;
        BuilderOnSite = AwaitsOrder = false;
        _stationTimer = 0f;
        _workEffect = 0f;
        State = instant ? BuildingState.Operational : BuildingState.UnderConstruction;
        ConstructionProgress = instant ? 1f : 0f;
        IsPowered = true;

        ApplyVisibility(true);
        Dress(instant);
        Weapon = profile.IsDefence ? NewWeapon() : null;
        Extractor = profile.ExtractsOre ? NewExtractor() : null;
        ResetRally();
        ExitPoint = FindExit();
        DepositPoint = profile.AcceptsOre ? FindOpen(ToWorld(profile.DepositOffset)) : ExitPoint;
        _obstacle = _services.Obstacles.Add(position, MathF.Min(profile.FootprintX, profile.FootprintZ) * 0.5f + 0.4f,
            ObstacleKind.Structure);
        ApplyConstructionLook();
        if (instant)
            FinishConstruction(false);
    }

    /// <summary>Empties the slot.</summary>
    internal void Release()
    {
        if (State == BuildingState.Idle)
            return;
        _services.Obstacles.SetRadius(_obstacle, 0f);
        _obstacle = -1;
        if (Health != null)
            Health.Died -= OnDied;
        Health = null;
        Production.Clear();
        ResetCapture();
        State = BuildingState.Idle;
        ReleaseBuilder();
        Weapon = null;
        Extractor = null;
        Undress();
    }

    /// <summary>One frame on the machine that simulates the match.</summary>
    internal void Tick(float dt, float constructionRate, bool powered, Camera? camera)
    {
        if (State == BuildingState.Idle)
            return;
        if (State == BuildingState.Destroyed)
        {
            _healthBar.Tick(camera, dt);
            return;
        }
        IsPowered = powered || Profile.PowerUsed <= 0;
        FadeFlash(dt);
        _selection.Tick(dt);
        if (State == BuildingState.UnderConstruction)
            TickConstruction(dt, constructionRate);
        else
            TickOperational(dt);
        TickAmbience(dt, camera);
        TickBars(dt, camera);
    }

    private void BelongTo(Team side)
    {
        Team = side;
        Owner.Name = $"{Profile.Kind}_{side}";
    }

    private UnitHealth NewHealth()
    {
        ArmyProfile army = ArmyProfile.For(_services.Registry.ArmyOf(Team));
        float scale = army.StructureHealth * (Profile.IsDefence ? army.DefenceHealth : 1f);
        UnitHealth health = new(Profile.MaxHealth * scale);
        health.Died += OnDied;
        return health;
    }

    private BuildingWeapon NewWeapon()
    {
        ArmyProfile army = ArmyProfile.For(_services.Registry.ArmyOf(Team));
        BuildingWeapon weapon = new(this, _services.Config, _services.Units, _services.Projectiles, _services.Effects);
        weapon.SetArmyScale(army.DefenceRange, army.DefenceDamage, army.DefenceCooldown, army.DefenceTurn);
        return weapon;
    }

    private OreExtractor NewExtractor() => new(this, _services.Config, _services.Registry, _services.Economy);

    private Vector3 ToWorld(Vector3 local) => Position + Vector3.Transform(local, Rotation);

    private Vector3 OnGround(Vector3 point) => _services.Ground.OnGround(point);

    /// <summary>Gives credits back to the owner, where the rules allow it. A client waits for the host's figure.</summary>
    private void Refund(int credits)
    {
        if (credits > 0 && _services.Config.RefundOnCancel && !_services.Registry.ViewOnly)
            _services.Economy?.Refund(Team, credits);
    }
}
