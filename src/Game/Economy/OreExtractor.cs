namespace Drovnik;

/// <summary>
/// The drill of a building: it earns credits without trucks, everywhere from the deep vein and more beside an ore field.
/// On a client it only looks as if: there it takes no ore and pays nothing.
/// </summary>
public sealed class OreExtractor
{
    private const float RescanSeconds = 2f;
    private const float WindDownSeconds = 2.5f;

    private readonly BuildingController _owner;
    private readonly GameConfig _config;
    private readonly BuildingRegistry _registry;
    private readonly Economy? _economy;
    private float _accrued;
    private float _payoutTimer;
    private float _shake;
    private float _rescan;
    private float _dust;

    public OreExtractor(BuildingController owner, GameConfig config, BuildingRegistry registry, Economy? economy)
    {
        _owner = owner;
        _config = config;
        _registry = registry;
        _economy = economy;
        _payoutTimer = PayoutSeconds;
        Rescan();
    }

    /// <summary>How fast it runs now, 0 to 1.</summary>
    public float Output { get; private set; }

    /// <summary>What the place yields; looked up anew every two seconds.</summary>
    public DrillYield Yield { get; private set; }

    /// <summary>Credits paid since the drill began to work for its side.</summary>
    public int Paid { get; private set; }
    public DrillState State { get; private set; }
    public ResourceField? Seam => Yield.Field;

    /// <summary>Credits a second, now.</summary>
    public float CurrentRate => Yield.Total * Output;
    private float PayoutSeconds => MathF.Max(0.5f, _config.DrillPayoutSeconds);
    private float SpinUpSeconds => MathF.Max(0.1f, _config.DrillSpinUpSeconds);

    /// <summary>What such a drill would earn at a point. The building <paramref name="except"/> doesn't count among those that share a field.</summary>
    public static DrillYield Estimate(BuildingProfile profile, Vector3 at, BuildingRegistry registry, BuildingController? except)
    {
        if (!profile.ExtractsOre)
            return default;
        DrillYield vein = new(MathF.Max(0f, profile.DeepVeinRate), 0f, null, 0);
        if (profile.SeamRate <= 0f || registry.Resources is not { } map)
            return vein;

        ResourceField? best = null;
        int fewest = int.MaxValue;
        float nearest = float.MaxValue;
        for (int i = 0; i < map.Count; i++)
        {
            ResourceField field = map.Fields[i];
            float distance = field.DistanceTo(at) - field.Radius;
            if (field.IsEmpty || distance > MathF.Max(0f, profile.DrillReach))
                continue;
            int drills = registry.DrillsOn(field, except);
            if (drills > fewest || (drills == fewest && distance >= nearest))
                continue;
            (best, fewest, nearest) = (field, drills, distance);
        }
        if (best == null)
            return vein;
        int sharing = fewest + 1;
        float share = MathF.Min(1f, MathF.Max(1f, profile.DrillsPerSeam) / sharing);
        return new DrillYield(vein.Vein, profile.SeamRate * share, best, sharing);
    }

    public static string FormatRate(float perSecond) => Loc.F("unit.persecond", "+" + Numbers.Round(perSecond));

    /// <summary>A hit stops the drill for a while.</summary>
    public void Shake() => _shake = MathF.Max(_shake, _config.DrillShakeSeconds);

    /// <param name="simulate">False on a client.</param>
    public void Tick(float dt, bool operational, bool powered, bool simulate, EffectPool? effects, DamagePopupPool? popups)
    {
        if (dt <= 0f)
            return;
        _rescan -= dt;
        if (_rescan <= 0f)
        {
            _rescan = RescanSeconds;
            Rescan();
        }
        if (_shake > 0f)
            _shake -= dt;
        bool runs = _shake <= 0f && powered && operational;
        Output = Numbers.MoveTowards(Output, runs ? 1f : 0f, dt / (runs ? SpinUpSeconds : WindDownSeconds));
        State = !operational ? DrillState.Idle
            : !powered ? DrillState.NoPower
            : _shake > 0f ? DrillState.Shaken
            : Output < 0.995f ? DrillState.SpinningUp
            : DrillState.Pumping;
        if (!operational)
            return;

        Accrue(dt, simulate);
        RaiseDust(dt, effects);
        _payoutTimer -= dt;
        if (_payoutTimer > 0f)
            return;
        _payoutTimer = PayoutSeconds;
        PayOut(simulate, popups);
    }

    private void Rescan() => Yield = Estimate(_owner.Profile, _owner.Position, _registry, _owner);

    private void Accrue(float dt, bool simulate)
    {
        if (Output <= 0f)
            return;
        float ore = Output * Yield.Seam * dt;
        if (Yield.Field is { } field && ore > 0f)
            ore = simulate ? field.Extract(ore) : field.IsEmpty ? 0f : ore;
        _accrued += ore + Yield.Vein * Output * dt;
    }

    private void RaiseDust(float dt, EffectPool? effects)
    {
        _dust -= dt;
        if (effects == null || Output <= 0.35f || _dust > 0f || _owner.IsHidden)
            return;
        _dust = 1.6f - 0.9f * Output;
        effects.WorkDust(_owner.Position + Vector3.Transform(new Vector3(0.9f, 0.3f, -1.1f), Numbers.Yaw(_owner.Yaw)));
    }

    private void PayOut(bool simulate, DamagePopupPool? popups)
    {
        int amount = (int)_accrued;
        if (amount < 1)
            return;
        _accrued -= amount;
        Vector3 at = _owner.Position;
        Paid += amount;
        if (simulate)
            _economy?.Pump(_owner.Team, amount, at);
        if (popups != null && !_owner.IsHidden && (simulate || _owner.Team == popups.Viewer))
            popups.Credits(at + new Vector3(0f, 9.5f, 0f), Math.Min(amount, 999), _owner.Team);
    }
}
