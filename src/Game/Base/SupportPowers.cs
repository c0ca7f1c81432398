namespace Drovnik;

/// <summary>
/// The artillery barrage. A side with a working Ordnance Yard charges it and may then drop a pattern of shells on any
/// point. The pattern depends on point, side and seed alone, so a client shows exactly the host's.
/// </summary>
public sealed class SupportPowers : Component
{
    /// <summary>How long before its landing a shell is seen in the air.</summary>
    private const float FallSeconds = 1.1f;

    /// <summary>After its last shell a barrage is still watched that long.</summary>
    private const float SmokeSeconds = 1.5f;

    /// <summary>The pattern's disorder, in radii of the barrage.</summary>
    private const float LeastSpread = 0.8f, MostSpread = 1.2f;

    private readonly float[] _charge = new float[Teams.Count];
    private readonly bool[] _hadYard = new bool[Teams.Count];
    private readonly Strike[] _strikes = new Strike[6];
    private GameConfig _config = null!;
    private BuildingRegistry _buildings = null!;
    private UnitRegistry _units = null!;
    private ProjectilePool? _projectiles;
    private EffectPool? _effects;
    private HeightField _ground = null!;

    /// <summary>A barrage under way; <see cref="Fired"/> and <see cref="Landed"/> count its shells.</summary>
    private struct Strike
    {
        public bool Active;
        public Team Team;
        public Vector3 Point;
        public float Age;
        public int Seed;
        public int Fired;
        public int Landed;
    }

    /// <summary>The side, the point as it was ordered and the seed; on the authority only.</summary>
    public event Action<Team, Vector3, int>? Launched;

    /// <summary>A strike began, on any machine; the point lies on the ground.</summary>
    public event Action<Team, Vector3>? Started;

    /// <summary>True on a client, which charges and shows, but neither fires nor deals damage.</summary>
    public bool ViewOnly { get; set; }

    /// <summary>Since the round began.</summary>
    public int ShellsLanded { get; private set; }
    private int Shells => Math.Max(1, _config.BarrageShells);
    private float Blast => MathF.Max(0.5f, _config.BarrageBlastRadius);

    public void Initialize(GameConfig config, BuildingRegistry buildings, UnitRegistry units, ProjectilePool? projectiles,
        EffectPool? effects, HeightField ground)
    {
        _config = config;
        _buildings = buildings;
        _units = units;
        _projectiles = projectiles;
        _effects = effects;
        _ground = ground;
    }

    public bool HasYard(Team team) => _buildings.HasOperational(BuildingKind.OrdnanceYard, team);

    /// <summary>0 to 1.</summary>
    public float Charge01(Team team) =>
        _config.BarrageChargeSeconds > 0f ? Numbers.Clamp01(_charge[(int)team] / _config.BarrageChargeSeconds) : 0f;

    public bool Ready(Team team) => HasYard(team) && Charge01(team) >= 1f;

    /// <summary>For developers.</summary>
    public void ChargeFully(Team team) => _charge[(int)team] = _config.BarrageChargeSeconds;

    /// <summary>On a client: the host's count, 0 to 1. It may come before the yard does.</summary>
    public void NetApplyCharge(Team team, float charge) => _charge[(int)team] = Numbers.Clamp01(charge) * _config.BarrageChargeSeconds;

    public bool Order(Team team, Vector3 point)
    {
        if (ViewOnly || !Ready(team))
            return false;
        int seed = SeedOf(team, point);
        Begin(team, point, seed);
        Launched?.Invoke(team, point, seed);
        return true;
    }

    /// <summary>Repeats a strike of the host.</summary>
    public void Show(Team team, Vector3 point, int seed) => Begin(team, point, seed);

    public void Clear()
    {
        Array.Clear(_charge);
        Array.Clear(_hadYard);
        Array.Clear(_strikes);
        ShellsLanded = 0;
    }

    public void Tick(float dt)
    {
        if (dt <= 0f)
            return;
        for (int team = 0; team < Teams.Count; team++)
            TickCharge(team, dt);
        for (int i = 0; i < _strikes.Length; i++)
            if (_strikes[i].Active)
                Advance(ref _strikes[i], dt);
    }

    private void TickCharge(int team, float dt)
    {
        bool hasYard = HasYard((Team)team);
        if (hasYard)
            _charge[team] = MathF.Min(_config.BarrageChargeSeconds, _charge[team] + dt);
        else if (!ViewOnly || _hadYard[team])
            _charge[team] = 0f;
        _hadYard[team] = hasYard;
    }

    protected override void Update() => Tick(Time.Delta);

    private static int SeedOf(Team team, Vector3 point) => unchecked(
        (Numbers.Round(point.X * 7f) * 73856093 ^ (int)team * 83492791 ^ Numbers.Round(point.Z * 7f) * 19349663) & int.MaxValue);

    private void Begin(Team team, Vector3 point, int seed)
    {
        _charge[(int)team] = 0f;
        int slot = Math.Max(0, Array.FindIndex(_strikes, strike => !strike.Active));
        point = _ground.OnGround(point);
        _strikes[slot] = new Strike { Active = true, Team = team, Point = point, Seed = seed };
        AudioDirector.Cue(SoundId.Artillery, point, 1f, 0.8f);
        Started?.Invoke(team, point);
    }

    private void Advance(ref Strike strike, float dt)
    {
        strike.Age += dt;
        while (strike.Fired < Shells && strike.Age >= LandingTime(strike, strike.Fired) - FallSeconds)
            Fire(strike, strike.Fired++);
        while (strike.Landed < Shells && strike.Age >= LandingTime(strike, strike.Landed))
            Land(strike.Team, Impact(strike, strike.Landed++));
        if (strike.Landed >= Shells && strike.Age >= LandingTime(strike, Shells - 1) + SmokeSeconds)
            strike.Active = false;
    }

    /// <summary>Whether shells of the side are coming down around the point: it watches them, also where it has nobody.</summary>
    public bool IsShelling(Team team, Vector3 point)
    {
        float radius = MostSpread * _config.BarrageRadius + Blast;
        foreach (ref readonly Strike strike in _strikes.AsSpan())
            if (strike.Active && strike.Team == team && strike.Fired > 0 && Targeting.PlanarDistance(strike.Point, point) <= radius)
                return true;
        return false;
    }

    /// <summary>Seconds after the order: a steady beat with a little disorder.</summary>
    private float LandingTime(in Strike strike, int shell) =>
        _config.BarrageWarningSeconds + _config.BarrageSeconds / Shells * shell
        + 0.25f * Noise.Hash01(strike.Seed, 13 * shell);

    /// <summary>A spiral like that of a sunflower's seeds, from the middle outwards.</summary>
    private Vector3 Impact(in Strike strike, int shell)
    {
        float angle = 2.39996f * shell + 0.9f * Noise.Hash01(unchecked(strike.Seed + 31 * shell), 7);
        float radius = MathF.Sqrt((shell + 0.5f) / Shells) * _config.BarrageRadius
            * (LeastSpread + (MostSpread - LeastSpread) * Noise.Hash01(17 * shell, strike.Seed));
        return _ground.OnGround(strike.Point + Planar.Polar(angle, radius));
    }

    private void Fire(in Strike strike, int shell)
    {
        Vector3 impact = Impact(strike, shell);
        _projectiles?.FireShell(strike.Team, impact + new Vector3(4f, FallSeconds * _config.ProjectileSpeed, -3f), impact);
        AudioDirector.Cue(SoundId.ShellWhistle, impact + new Vector3(0f, 12f, 0f), 1f, 0.94f + 0.12f * Noise.Hash01(strike.Seed, shell));
    }

    private void Land(Team team, Vector3 at)
    {
        ShellsLanded++;
        // A shell from the pool shows its own impact.
        if (_projectiles == null)
            _effects?.HeavyImpact(at);
        AudioDirector.Cue(SoundId.Explosion, at, 1f, 0.9f);
        _units.ShoveAround(at, 1.6f * _config.BarrageBlastRadius, _config.BlastShove, null);
        if (ViewOnly)
            return;
        foreach (Team side in Teams.All)
        {
            if (!Teams.AreHostile(team, side))
                continue;
            HitUnits(team, side, at);
            HitBuildings(team, side, at);
        }
    }

    private void HitUnits(Team team, Team side, Vector3 at)
    {
        IReadOnlyList<UnitController> units = _units.Of(side);
        for (int i = 0; i < units.Count; i++)
        {
            if (!Targeting.IsValidBarrageTarget(team, units[i]))
                continue;
            float distance = Targeting.PlanarDistance(at, units[i].Position);
            if (distance <= Blast)
                units[i].Health.ApplyDamage(_config.BarrageDamage * (1f - 0.6f * distance / Blast), null);
        }
    }

    private void HitBuildings(Team team, Team side, Vector3 at)
    {
        IReadOnlyList<BuildingController> buildings = _buildings.Of(side);
        for (int i = 0; i < buildings.Count; i++)
        {
            BuildingController building = buildings[i];
            if (Targeting.IsValidTarget(team, building)
                && Targeting.PlanarDistance(at, building.Position) <= Blast + 0.7f * building.Profile.BoundingRadius)
                building.ApplyDamage(_config.BarrageDamage * _config.BarrageVsStructure, null);
        }
    }
}
