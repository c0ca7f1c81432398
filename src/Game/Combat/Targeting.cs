namespace Drovnik;

/// <summary>Who may shoot at whom, and who is nearest. It keeps no state and never asks the fog of war.</summary>
public static class Targeting
{
    /// <summary>False also for a unit that was taken off the battlefield.</summary>
    public static bool IsAlive(UnitController? unit) => unit is { IsGone: false, IsDead: false };

    public static bool IsAlive(BuildingController? building) => building is { IsAlive: true };

    public static bool IsValidTarget(UnitController? attacker, UnitController? target) =>
        attacker != null && attacker != target
        && IsAlive(attacker) && IsValidTarget(attacker.Team, target)
        && CanReach(attacker.Profile, target!.Profile);

    /// <summary>Asks only for life and hostility, not for the reach of a weapon.</summary>
    public static bool IsValidTarget(Team team, UnitController? target) =>
        IsAlive(target) && Teams.AreHostile(team, target!.Team);

    public static bool IsValidTarget(UnitController? attacker, BuildingController? target) =>
        IsAlive(attacker) && attacker!.Profile.HitsGround && IsValidTarget(attacker.Team, target);

    public static bool IsValidTarget(Team team, BuildingController? target) =>
        IsAlive(target) && Teams.AreHostile(team, target!.Team);

    public static bool IsValidBarrageTarget(Team team, UnitController? target) =>
        IsValidTarget(team, target) && !target!.Profile.Flies;

    /// <summary>Whether the weapon reaches the target's layer, air or ground, at whatever distance. True when either is unknown.</summary>
    public static bool CanReach(UnitProfile? weapon, UnitProfile? target) =>
        weapon == null || target == null || (target.Flies ? weapon.HitsAir : weapon.HitsGround);

    /// <inheritdoc cref="CanReach(UnitProfile?, UnitProfile?)"/>
    public static bool CanReach(BuildingProfile? weapon, UnitProfile? target) =>
        weapon == null || target == null || (target.Flies ? weapon.HitsAir : weapon.HitsGround);

    /// <summary>The distance on the map: heights play no part.</summary>
    public static float PlanarDistance(Vector3 a, Vector3 b)
    {
        float x = b.X - a.X;
        float z = b.Z - a.Z;
        return MathF.Sqrt(x * x + z * z);
    }

    public static float PlanarDistance(UnitController a, UnitController b) => PlanarDistance(a.Position, b.Position);

    /// <summary>The nearest unit that the attacker may shoot at.</summary>
    public static UnitController? FindNearest(UnitController? attacker, UnitRegistry? registry, float range) =>
        attacker == null ? null : FindNearest(attacker, attacker.Position, registry, range);

    /// <summary>The unit that the attacker may shoot at which is nearest to a point.</summary>
    public static UnitController? FindNearest(UnitController attacker, Vector3 origin, UnitRegistry? registry, float range) =>
        IsAlive(attacker) ? registry?.NearestHostileInRadius(origin, attacker.Team, range, new ValidFor(attacker)) : null;

    /// <summary>The nearest living hostile of a side, whatever could hit it.</summary>
    public static UnitController? FindNearest(Team team, Vector3 origin, UnitRegistry? registry, float range) =>
        FindNearest(team, origin, registry, range, null);

    public static UnitController? FindNearest(Team team, Vector3 origin, UnitRegistry? registry, float range, BuildingProfile? weapon) =>
        registry?.NearestHostileInRadius(origin, team, range, new ReachedBy(team, weapon));

    /// <param name="defencesOnly">Passes over whatever can't shoot.</param>
    /// <param name="coveredUnit">Passes over whatever wouldn't fire at such a unit, did it stand at the origin; null for any.</param>
    public static BuildingController? FindNearestBuilding(Team team, Vector3 origin, BuildingRegistry? registry, float range,
        bool defencesOnly = false, UnitProfile? coveredUnit = null)
    {
        if (registry == null)
            return null;

        BuildingController? best = null;
        float bestSquared = range * range;
        foreach (Team side in Teams.All)
        {
            if (!Teams.AreHostile(team, side))
                continue;

            IReadOnlyList<BuildingController> buildings = registry.Of(side);
            for (int index = 0; index < buildings.Count; index++)
            {
                BuildingController building = buildings[index];
                float squared = PlanarSquared(origin, building.Position);
                if (!(squared < bestSquared) || (defencesOnly && !building.Profile.IsDefence) || !IsValidTarget(team, building)
                    || (coveredUnit != null && !building.Covers(coveredUnit, origin)))
                    continue;

                best = building;
                bestSquared = squared;
            }
        }

        return best;
    }

    /// <summary>The target that a building's weapon should take first, and how much it is worth.</summary>
    /// <param name="self">The weapon's own building: whoever fires at it counts more.</param>
    public static UnitController? FindBestForDefence(Team team, Vector3 origin, UnitRegistry? registry, float range,
        BuildingProfile? weapon, BuildingController? self, out float score)
    {
        score = float.MinValue;
        if (registry == null || weapon == null)
            return null;

        UnitController? best = null;
        foreach (Team side in Teams.All)
        {
            if (!Teams.AreHostile(team, side))
                continue;

            IReadOnlyList<UnitController> units = registry.Of(side);
            for (int index = 0; index < units.Count; index++)
            {
                UnitController unit = units[index];
                float squared = PlanarSquared(origin, unit.Position);
                if (squared > range * range || !IsValidTarget(team, unit) || !CanReach(weapon, unit.Profile))
                    continue;

                float worth = DefenceScore(weapon, self, unit, MathF.Sqrt(squared) / MathF.Max(range, 1));
                if (worth <= score)
                    continue;

                best = unit;
                score = worth;
            }
        }

        return best;
    }

    /// <summary>What a target is worth to a building's weapon.</summary>
    /// <param name="distance01">Its distance as a fraction of the weapon's range.</param>
    public static float DefenceScore(BuildingProfile weapon, BuildingController? self, UnitController candidate, float distance01)
    {
        UnitProfile profile = candidate.Profile;
        float score = weapon.Effectiveness(profile.Armour);
        if (self != null && candidate.Combat.TargetBuilding == self)
            score += 1.2f;

        if (profile.Armed)
            score += 0.6f * Math.Clamp(profile.DamagePerSecond * profile.VsStructure / 60, 0, 1);

        float health = candidate.Health.Fraction;
        if (health < 0.4f)
            score += 1.5f * (0.4f - health);

        if (profile.CanBuild)
            score += 0.35f;

        if (profile.CanCapture)
            score += 0.75f;

        return score - 0.7f * distance01;
    }

    private static float PlanarSquared(Vector3 a, Vector3 b)
    {
        float x = b.X - a.X;
        float z = b.Z - a.Z;
        return x * x + z * z;
    }

    private readonly struct ValidFor(UnitController attacker) : IUnitFilter
    {
        public bool Allows(UnitController unit) => IsValidTarget(attacker, unit);
    }

    private readonly struct ReachedBy(Team team, BuildingProfile? weapon) : IUnitFilter
    {
        public bool Allows(UnitController unit) => IsValidTarget(team, unit) && CanReach(weapon, unit.Profile);
    }
}
