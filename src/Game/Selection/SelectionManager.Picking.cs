/*
 * Turns a screen point into the unit or building under it, by projecting pick points through the
 * camera and keeping the nearest within reach. Nothing here changes the selection. The unit picks
 * all end in one loop, while hostile buildings are sought side by side through the building pick.
 * Without a camera or the matching registry the answer is null.
 */
namespace Drovnik;

// What lies under a point of the screen.
public sealed partial class SelectionManager
{
    private const float LeastPickPixels = 38f;

    /// <summary>
    /// Before a config is set, zero inches go in beside the least pixels.
    /// </summary>
    private float PickRadiusPixels => Device.Pixels(_config?.TapRadiusInches ?? 0f, LeastPickPixels);

    /// <summary>The nearest unit of any side; others' only where they are seen now.</summary>
    public UnitController? PickAny(Vector2 screenPosition) => PickAny(screenPosition, PickRadiusPixels);

    /// <summary>The nearest unit of another side that is seen now.</summary>
    public UnitController? PickHostile(Vector2 screenPosition) => PickAny(screenPosition, ownPixels: 0f);

    /// <param name="ownPixels">How far away an own unit still counts.</param>
    public UnitController? PickAny(Vector2 screenPosition, float ownPixels)
    {
        if (_registry == null || _camera == null)
            return null;
        UnitController? nearest = null;
        // Squared, to match DistanceSquared without a root: a radius of 38 gives 1444.
        float best = PickRadiusPixels * PickRadiusPixels;
        foreach (UnitController unit in _registry.All)
        {
            // Without fog the comparison with false fails, so the unit stays in the running.
            if (!Targeting.IsAlive(unit) || _fog?.CanTouch(LocalTeam, unit) == false)
                continue;
            Vector3 screen = _camera.WorldToScreen(unit.PickPoint);
            float distance = Vector2.DistanceSquared(new Vector2(screen.X, screen.Y), screenPosition);
            // Points behind the camera project too, hence the test of Z. With ownPixels 0 no own
            // unit passes, since no distance is below 0; a value above the pick radius widens
            // nothing, as best starts there.
            if (screen.Z <= 0f || distance >= best || unit.Team == LocalTeam && distance >= ownPixels * ownPixels)
                continue;
            (nearest, best) = (unit, distance);
        }
        return nearest;
    }

    public BuildingController? PickBuilding(Vector2 screenPosition) => PickBuilding(screenPosition, LocalTeam);

    /// <summary>Others' buildings can be picked once the player has seen them.</summary>
    public BuildingController? PickBuilding(Vector2 screenPosition, Team team)
    {
        if (_buildings == null || _camera == null)
            return null;
        BuildingController? nearest = null;
        float best = float.MaxValue;
        Vector3 right = Vector3.Transform(Vector3.UnitX, _camera.Owner.Rotation); // whichever way the view is turned
        foreach (BuildingController building in _buildings.Of(team))
        {
            if (!building.IsAlive)
                continue;
            Vector3 middle = _camera.WorldToScreen(building.PickPoint);
            if (middle.Z <= 0f)
                continue;
            Vector3 edge = _camera.WorldToScreen(building.PickPoint + right * building.Profile.BoundingRadius);
            // A large building can be hit anywhere within its projected radius, a small or distant
            // one within the pick radius: an edge 90 pixels out gives 90, one 10 out gives the
            // pick radius if that is larger.
            float reach = MathF.Max(PickRadiusPixels, Vector2.Distance(new Vector2(middle.X, middle.Y), new Vector2(edge.X, edge.Y)));
            float distance = Vector2.Distance(new Vector2(middle.X, middle.Y), screenPosition);
            if (distance > reach || distance >= best || building.IsHidden)
                continue;
            (nearest, best) = (building, distance);
        }
        return nearest;
    }

    public BuildingController? PickHostileBuilding(Vector2 screenPosition)
    {
        // The first hostile side with a hit wins, even if a later side's building is nearer.
        foreach (Team side in Teams.All)
            if (Teams.AreHostile(side, LocalTeam) && PickBuilding(screenPosition, side) is { } building)
                return building;
        return null;
    }
}
