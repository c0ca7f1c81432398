namespace Drovnik;

/// <summary>
/// Owns every shot in flight. A shot flies at a fixed speed in an arc, follows its target while it lives, and applies its
/// damage when it lands. A fixed number of slots is made once; when all are in flight, a new shot takes the place of one.
/// </summary>
public sealed class ProjectilePool : Component
{
    /// <summary>From higher above its aim than this, a shot flies straight.</summary>
    private const float StraightFromHeight = 6;

    /// <summary>A shot as it left the muzzle. Null where the shooter or the target is of the other sort.</summary>
    public readonly record struct ShotRecord(
        Team Team,
        UnitController? Owner,
        BuildingController? OwnerBuilding,
        UnitController? Target,
        BuildingController? TargetBuilding,
        Vector3 Origin);

    private struct Bolt : IPooled
    {
        public SceneObject Place;
        public MeshRenderer Body;
        public MeshRenderer Trail;

        public bool Active { get; set; }
        public bool Heavy;
        public Team Team;
        public UnitController? Owner;
        public UnitController? Target;
        public BuildingController? TargetBuilding;

        public Vector3 Aim;

        /// <summary>Where the shot is on the straight line to its aim, below the arc.</summary>
        public Vector3 Base;
        public Vector3 Heading;

        /// <summary>Height of the arc in its middle.</summary>
        public float Arc;
        public float Travelled;
        public float Damage;

        /// <summary>Seconds left.</summary>
        public float Life;
    }

    private Bolt[] _bolts = [];

    /// <summary>Where the search for a free slot begins.</summary>
    private int _next;

    private ModelLibrary? _models;
    private EffectPool? _effects;
    private GameConfig _config = null!;

    /// <summary>Raised for every launched shot but the shells of a barrage, on clients for the mirrored ones too.</summary>
    public event Action<ShotRecord>? Fired;

    /// <summary>Called when a heavy shot hits something alive: point, radius, strength.</summary>
    public Action<Vector3, float, float>? Blast { get; set; }

    /// <summary>Whether the player sees a point. A shot shows when he sees either end of its way.</summary>
    public Func<Vector3, bool> Sees { get; set; } = static _ => true;

    /// <summary>Shots in flight.</summary>
    public int ActiveCount { get; private set; }

    /// <summary>Shots that dealt damage since the last <see cref="Clear"/>.</summary>
    public int HitCount { get; private set; }

    /// <summary>Shots only show; true while a client mirrors its host.</summary>
    public bool Cosmetic { get; set; }

    public static bool IsHeavy(UnitKind kind) => UnitProfile.Template(kind).HeavyShot;

    public static bool IsHeavy(BuildingKind kind) => BuildingProfile.For(kind).HeavyShot;

    public void Initialize(ModelLibrary? models, MaterialLibrary? materials, GameConfig config, EffectPool? effects, int capacity)
    {
        _models = models;
        _config = config;
        _effects = effects;
        _bolts = new Bolt[Math.Max(capacity, 8)];
        for (int index = 0; index < _bolts.Length; index++)
        {
            SceneObject place = new("Bolt", Owner) { Active = false };
            _bolts[index].Place = place;
            _bolts[index].Body = MeshRenderer.Create("Body", place, null, materials?.FxGlow, shadows: false);
            _bolts[index].Trail = MeshRenderer.Create("Trail", place, null, materials?.FxTrail, shadows: false);
            _bolts[index].Body.Owner.LocalScale = new Vector3(config.ProjectileScale);
        }
    }

    /// <summary>False when the unit can't attack the target.</summary>
    public bool Fire(UnitController owner, UnitController? target, Vector3 origin, float damage) =>
        Targeting.IsValidTarget(owner, target)
        && Launch(new ShotRecord(owner.Team, owner, null, target, null, origin), target!.CenterPoint, damage, IsHeavy(owner.Profile.Kind));

    /// <inheritdoc cref="Fire(UnitController, UnitController?, Vector3, float)"/>
    public bool FireAt(UnitController owner, BuildingController? target, Vector3 origin, float damage) =>
        Targeting.IsValidTarget(owner, target)
        && Launch(new ShotRecord(owner.Team, owner, null, null, target, origin), target!.PickPoint, damage, IsHeavy(owner.Profile.Kind));

    /// <summary>False when the building doesn't work or the target isn't a living hostile.</summary>
    public bool Fire(BuildingController? owner, UnitController? target, Vector3 origin, float damage) =>
        owner is { IsOperational: true } && Targeting.IsValidTarget(owner.Team, target)
        && Launch(new ShotRecord(owner.Team, null, owner, target, null, origin), target!.CenterPoint, damage, IsHeavy(owner.Profile.Kind));

    /// <summary>A client's picture of a host's shot.</summary>
    /// <param name="fallbackAim">Where it flies when the client knows neither target.</param>
    public bool FireCosmetic(Team team, Vector3 origin, UnitController? target, BuildingController? targetBuilding, Vector3 fallbackAim, bool heavy) =>
        Launch(new ShotRecord(team, null, null, target, targetBuilding, origin),
            target?.CenterPoint ?? targetBuilding?.PickPoint ?? fallbackAim, 1, heavy);

    /// <summary>A barrage's shell. It only shows; the barrage applies its own damage.</summary>
    public bool FireShell(Team team, Vector3 from, Vector3 to) =>
        Launch(new ShotRecord(team, null, null, null, null, from), to, 1, heavy: true, announce: false);

    public void Clear()
    {
        for (int index = 0; index < _bolts.Length; index++)
            Retire(ref _bolts[index]);

        ActiveCount = 0;
        HitCount = 0;
    }

    public void Simulate(float dt)
    {
        if (ActiveCount == 0)
            return;

        float step = _config.ProjectileSpeed * dt;

        // A shot never steps over its target, however long the frame was.
        float reach = MathF.Max(_config.ProjectileHitRadius, step);
        for (int index = 0; index < _bolts.Length; index++)
        {
            ref Bolt bolt = ref _bolts[index];
            if (bolt.Active && !Fly(ref bolt, dt, step, reach))
                Retire(ref bolt);
        }
    }

    protected override void Update()
    {
        long stamp = PerfProbe.Begin();
        Simulate(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Projectiles, stamp);
    }

    private bool Launch(in ShotRecord shot, Vector3 aim, float damage, bool heavy, bool announce = true)
    {
        if (!(damage > 0))
            return false;

        ref Bolt bolt = ref Take();
        bolt.Active = true;
        bolt.Heavy = heavy;
        bolt.Team = shot.Team;
        bolt.Owner = shot.Owner;
        bolt.Target = shot.Target;
        bolt.TargetBuilding = shot.TargetBuilding;
        bolt.Aim = aim;
        bolt.Base = shot.Origin;
        bolt.Damage = damage;
        bolt.Life = _config.ProjectileLifetime;
        bolt.Travelled = 0;
        Vector3 way = aim - shot.Origin;
        bolt.Heading = way.LengthSquared() <= 0.000001f ? Vector3.UnitZ : Vector3.Normalize(way);
        bolt.Arc = ArcOf(way, heavy);

        bolt.Body.Mesh = _models?.Bolt(shot.Team);
        bolt.Trail.Mesh = _models?.Tracer(shot.Team);
        Show(ref bolt, shot.Origin, way + new Vector3(0, 4 * bolt.Arc, 0));
        bolt.Place.Active = Sees(shot.Origin) || Sees(aim);
        ActiveCount++;

        if (announce)
            Fired?.Invoke(shot);

        return true;
    }

    private float ArcOf(Vector3 way, bool heavy)
    {
        if (-way.Y > StraightFromHeight)
            return 0;

        float distance = way.Length();
        return heavy
            ? Math.Clamp(distance * _config.ShellArcHeavy, 1.5f, 26)
            : MathF.Min(distance * _config.ShellArcLight, 1.2f);
    }

    /// <summary>With all in flight, the shot whose turn it is vanishes without effect.</summary>
    private ref Bolt Take()
    {
        ref Bolt bolt = ref _bolts[PoolSlots.Take(_bolts, ActiveCount, _bolts.Length, ref _next)];
        Retire(ref bolt);
        return ref bolt;
    }

    /// <summary>False when the shot has ended.</summary>
    private bool Fly(ref Bolt bolt, float dt, float step, float reach)
    {
        bolt.Life -= dt;
        bool live = bolt.TargetBuilding != null ? Targeting.IsAlive(bolt.TargetBuilding) : Targeting.IsAlive(bolt.Target);
        if (live && bolt.TargetBuilding == null)
            bolt.Aim = bolt.Target!.CenterPoint;

        Vector3 way = bolt.Aim - bolt.Base;
        float left = way.Length();
        if (left <= reach)
        {
            Arrive(ref bolt, live);
            return false;
        }

        bolt.Travelled += step;
        bolt.Heading = way / left;
        bolt.Base += bolt.Heading * step;

        // The arc lies over the whole way, which grows while the target moves off.
        float total = MathF.Max(left - step, 0) + bolt.Travelled;
        float flown = total > 0.01f ? Math.Clamp(bolt.Travelled / total, 0, 1) : 0;
        float height = 4 * bolt.Arc * flown * (1 - flown);
        float slope = total > 0.01f ? 4 * bolt.Arc * (1 - 2 * flown) / total : 0;
        Show(ref bolt, bolt.Base + new Vector3(0, height, 0), bolt.Heading + new Vector3(0, slope, 0));
        if (bolt.Life > 0)
            return true;

        _effects?.Impact(bolt.Base, bolt.Heading);
        return false;
    }

    private void Show(ref Bolt bolt, Vector3 position, Vector3 direction)
    {
        bolt.Place.Place(position, direction.Length() < 0.001f ? Quaternion.Identity : Numbers.LookRotation(direction));
        float length = Math.Clamp(bolt.Travelled, 0.001f, _config.TracerLength);
        bolt.Trail.Owner.LocalScale = new Vector3(_config.TracerWidth, _config.TracerWidth, length);
    }

    private void Arrive(ref Bolt bolt, bool live)
    {
        if (bolt.Heavy)
            _effects?.HeavyImpact(bolt.Aim);
        else
            _effects?.Impact(bolt.Aim, bolt.Heading);

        if (!live)
            return;

        if (bolt.Heavy)
            Blast?.Invoke(bolt.Aim, _config.BlastShoveRadius * 0.8f, _config.BlastShove * 0.7f);

        if (!Cosmetic)
            Hit(bolt);
    }

    /// <summary>The shooter may be dead by now: the shot still counts as his.</summary>
    private void Hit(in Bolt bolt)
    {
        if (bolt.TargetBuilding != null)
        {
            if (!Targeting.IsValidTarget(bolt.Team, bolt.TargetBuilding))
                return;

            bolt.TargetBuilding.ApplyDamage(bolt.Damage, bolt.Owner);
        }
        else
        {
            if (!Targeting.IsValidTarget(bolt.Team, bolt.Target))
                return;

            bolt.Target!.Health.ApplyDamage(bolt.Damage, bolt.Owner);
        }

        HitCount++;
    }

    private void Retire(ref Bolt bolt)
    {
        if (!bolt.Active)
            return;

        bolt.Active = false;
        bolt.Owner = null;
        bolt.Target = null;
        bolt.TargetBuilding = null;
        bolt.Travelled = 0;
        bolt.Place.Active = false;
        ActiveCount = Math.Max(ActiveCount - 1, 0);
    }
}
