using System.Runtime.InteropServices;

namespace Drovnik;

/// <summary>
/// Gives the units of a machine side's army their targets: near ones, a few shooters on each. Call
/// <see cref="BeginPass"/> before the choices of each step; what the army knows of its foes is taken there.
/// </summary>
public sealed class ArmyTargeting
{
    private const float NoLimit = 1.7014117e38f;

    /// <summary>Metres above the sea from which on a land unit can stand.</summary>
    private const float ShoreHeight = 0.55f;

    private readonly UnitRegistry? _registry;
    private readonly HeightField? _ground;
    private readonly Team _mine;
    private readonly List<UnitController> _units = new(64);
    private readonly List<Foe> _foes = new(64);
    private readonly Dictionary<UnitController, int> _index = new(64);
    private AIProfile _profile;
    private FogOfWar? _fog;

    public ArmyTargeting(UnitRegistry? registry, Team commandedTeam, AIProfile profile, HeightField? ground = null)
    {
        _registry = registry;
        _ground = ground;
        _mine = commandedTeam;
        _profile = profile;
        CollectFoes();
    }

    /// <param name="Weight">Below 1 for those that die quickly for the damage they deal.</param>
    /// <param name="Claims">Own units that shoot at it.</param>
    private record struct Foe(UnitController Unit, float X, float Z, float Weight, int Claims);

    public void SetProfile(AIProfile profile) => _profile = profile;
    public void SetVision(FogOfWar? fog) => _fog = fog;

    public int ClaimsOn(UnitController? target) => target != null && _index.TryGetValue(target, out int at) ? _foes[at].Claims : 0;

    public void BeginPass()
    {
        CollectFoes();
        IReadOnlyList<UnitController> own = _registry?.Of(_mine) ?? [];
        for (int i = 0; i < own.Count; i++)
            if (!own[i].IsDead)
                Claim(own[i].Combat.Target, 1);
    }

    /// <summary>The best target within a distance; null when there is none that the unit can hit and its side sees.</summary>
    public UnitController? Choose(UnitController? seeker, float maxRange)
    {
        if (seeker == null)
            return null;

        Vector3 from = seeker.Position;
        UnitController? current = seeker.Combat.Target, best = null;
        float reach = maxRange >= NoLimit ? float.MaxValue : maxRange * maxRange;
        float bestValue = float.MaxValue;
        foreach (ref readonly Foe foe in CollectionsMarshal.AsSpan(_foes))
        {
            float x = foe.X - from.X, z = foe.Z - from.Z;
            float distance = x * x + z * z;
            if (distance > reach)
                continue;

            float value = distance * Crowding(foe.Unit == current ? foe.Claims - 1 : foe.Claims);
            if (_profile.PrioritiseTargets)
                value *= foe.Weight;
            // The dear questions come last, and only for those that would win.
            if (value < bestValue && Targeting.IsValidTarget(seeker, foe.Unit) && IsVisible(foe.Unit) && IsInReach(seeker, foe.Unit))
                (best, bestValue) = (foe.Unit, value);
        }

        return best;
    }

    /// <summary>Whether a unit can come near enough to a foe to hit him: from land nobody gets at who floats far out.</summary>
    public bool IsInReach(UnitController unit, UnitController foe)
    {
        if (_ground == null || unit.Profile.Flies || unit.Profile.Hovers)
            return true;

        foreach (Vector3 place in new Rings(foe.Position, rings: 4, spokes: 16, spacing: unit.Combat.Range / 4f))
            if (_ground.IsWalkable(place.X, place.Z, ShoreHeight))
                return true;
        return false;
    }

    /// <summary>A unit has turned from one target to another.</summary>
    public void Reassign(UnitController? from, UnitController? to)
    {
        if (ClaimsOn(from) > 0)
            Claim(from, -1);
        Claim(to, 1);
    }

    /// <summary>A few shooters draw others; beyond that they repel them.</summary>
    private float Crowding(int others)
    {
        if (others < 1)
            return 1f;
        return others < _profile.FocusPerTarget
            ? 1f - 0.18f * others
            : 1f + _profile.SpreadPenalty * (others - _profile.FocusPerTarget + 1);
    }

    private void CollectFoes()
    {
        _foes.Clear();
        _index.Clear();
        _units.Clear();
        _registry?.CollectHostiles(_mine, _units);
        foreach (UnitController unit in _units)
        {
            if (unit.IsDead)
                continue;

            Vector3 at = unit.Position;
            _index[unit] = _foes.Count;
            _foes.Add(new Foe(unit, at.X, at.Z, WeightOf(unit), 0));
        }
    }

    private static float WeightOf(UnitController unit)
    {
        UnitProfile profile = unit.Profile;
        float damage = profile.AttackDamage / (profile.AttackCooldown > 0.01f ? profile.AttackCooldown : 1f);
        return damage <= 0.01f ? 1f : Math.Clamp(unit.Health.Current / (12f * damage), 0.4f, 1.6f);
    }

    private void Claim(UnitController? target, int change)
    {
        if (target != null && _index.TryGetValue(target, out int at))
            CollectionsMarshal.AsSpan(_foes)[at].Claims += change;
    }

    private bool IsVisible(UnitController unit) => _fog == null || _fog.CanSee(_mine, unit.Position);
}
