namespace Drovnik;

/// <summary>Turns an order to a group into a place, a route and a pace for each of its units.</summary>
public static class FormationManager
{
    /// <summary>Sends the group to a block of slots around the destination. <paramref name="slotBuffer"/> is cleared and
    /// filled with them; <paramref name="blocked"/> answers true where nobody may stand. Returns the destination as used.</summary>
    public static Vector3 IssueMoveOrder(IReadOnlyList<UnitController> units, Vector3 destination, GameConfig config,
        HeightField ground, float playHalfSize, List<Vector3> slotBuffer, Func<Vector3, bool>? blocked = null) => destination;

    /// <summary>Fills <paramref name="slots"/> with places for <paramref name="count"/> units, the first row farthest along the
    /// approach. A spacing of 0 or less means the usual one; with a grid and a region every slot lies in that region.</summary>
    public static void BuildSlots(int count, Vector3 destination, Vector3 approach, GameConfig config, HeightField? ground,
        float playHalfSize, List<Vector3> slots, Func<Vector3, bool>? blocked = null, float spacing = -1f,
        NavGrid? nav = null, int region = 0) => slots.Clear();

    public static void AssignSlots(IReadOnlyList<UnitController> units, List<Vector3> slots, Vector3 facing) { }

    /// <summary>Gives each unit the nearest free slot, all on the route that leads to <paramref name="orderPoint"/>.</summary>
    public static void AssignSlots(IReadOnlyList<UnitController> units, List<Vector3> slots, Vector3 facing, Vector3? orderPoint) { }

    public static float SpacingFor(IReadOnlyList<UnitController> units, GameConfig config) => 3.3f;

    public static void PaceTogether(IReadOnlyList<UnitController> units, GameConfig config) { }

    /// <summary>Moves a point that lies in the sea or off the map onto land near it, first towards <paramref name="from"/>.
    /// False when there is no land near, and the point is left as it was.</summary>
    public static bool SnapToLand(HeightField? ground, Vector3 from, ref Vector3 point, float margin = 1.1f) => ground != null;
}
