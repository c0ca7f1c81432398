namespace Drovnik;

/// <summary>Who may shoot at whom, and who is nearest. It keeps no state and never asks the fog of war.</summary>
public static class Targeting
{
    public static bool IsAlive(UnitController? unit) => false;

    public static bool IsAlive(BuildingController? building) => false;

    public static bool IsValidTarget(UnitController? attacker, UnitController? target) => false;

    public static bool IsValidTarget(Team team, UnitController? target) => false;

    public static bool IsValidTarget(UnitController? attacker, BuildingController? target) => false;

    public static bool IsValidTarget(Team team, BuildingController? target) => false;

    public static bool IsValidBarrageTarget(Team team, UnitController? target) => false;

    public static bool CanReach(UnitProfile? weapon, UnitProfile? target) => true;

    public static bool CanReach(BuildingProfile? weapon, UnitProfile? target) => true;

    public static float PlanarDistance(Vector3 a, Vector3 b) => 0;

    public static float PlanarDistance(UnitController a, UnitController b) => 0;

    public static UnitController? FindNearest(UnitController? attacker, UnitRegistry? registry, float range) => null;

    public static UnitController? FindNearest(Team team, Vector3 origin, UnitRegistry? registry, float range) => null;

    public static UnitController? FindNearest(Team team, Vector3 origin, UnitRegistry? registry, float range, BuildingProfile? weapon) => null;

    public static BuildingController? FindNearestBuilding(Team team, Vector3 origin, BuildingRegistry? registry, float range) => null;

    public static UnitController? FindBestForDefence(Team team, Vector3 origin, UnitRegistry? registry, float range,
        BuildingProfile? weapon, BuildingController? self, out float score)
    {
        score = float.MinValue;
        return null;
    }

    public static float DefenceScore(BuildingProfile weapon, BuildingController? self, UnitController candidate, float distance01) => 0;
}
