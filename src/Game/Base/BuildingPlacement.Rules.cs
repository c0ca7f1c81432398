namespace Drovnik;

public sealed partial class BuildingPlacement
{
    private const float HighestStep = 1.2f;

    /// <summary>
    /// Whether such a building may stand there: dry and even ground inside the play square, clear of other buildings.
    /// Units, props and ore don't matter. A negative spacing asks for the game's own.
    /// </summary>
    public static PlacementStatus Evaluate(BuildingProfile profile, Vector3 centre, float yaw, BuildingRegistry registry,
        HeightField ground, GameConfig config, float spacing)
    {
        Vector2 half = profile.HalfFootprint, axis = BuildingRegistry.Axis(yaw);
        ReadOnlySpan<Vector2> points = [-half, new(half.X, -half.Y), half, new(-half.X, half.Y), Vector2.Zero];
        float lowest = float.MaxValue, highest = float.MinValue;
        foreach (Vector2 point in points)
        {
            Vector2 offset = new(axis.X * point.X - axis.Y * point.Y, axis.Y * point.X + axis.X * point.Y);
            float x = centre.X + offset.X, z = centre.Z + offset.Y;
            // Written so that a point that is no number counts as outside.
            bool inside = MathF.Abs(x) <= ground.PlayHalfSize && MathF.Abs(z) <= ground.PlayHalfSize;
            if (!inside || !ground.IsWalkable(x, z, 0.3f))
                return PlacementStatus.Water;
            float height = ground.Height(centre.X + offset.X * 0.85f, centre.Z + offset.Y * 0.85f);
            lowest = MathF.Min(lowest, height);
            highest = MathF.Max(highest, height);
        }
        if (highest - lowest > MathF.Max(0.3f, config.MaxBuildUnevenness))
            return PlacementStatus.Uneven;
        if (registry.OverlapsBuilding(centre, yaw, profile, spacing))
            return PlacementStatus.Blocked;
        return registry.FreeSlots > 0 ? PlacementStatus.Ok : PlacementStatus.NoSlot;
    }

    /// <summary>
    /// How high a building stands there: above all the ground under it, so that no earth comes through its floor; the
    /// foundation fills the rest. Where units go in and out, no more than a step above the middle and the front.
    /// </summary>
    public static float FloorHeight(BuildingProfile profile, Vector3 centre, float yaw, HeightField ground)
    {
        Vector2 half = profile.HalfFootprint, axis = BuildingRegistry.Axis(yaw);
        float Height(float along, float across) =>
            ground.Height(centre.X + axis.X * along - axis.Y * across, centre.Z + axis.Y * along + axis.X * across);

        float highest = centre.Y;
        for (int i = 0; i < 9; i++)
            highest = MathF.Max(highest, Height((i % 3 - 1) * half.X, (i / 3 - 1) * half.Y));
        bool hasDoors = profile.CanProduce || profile.AcceptsOre;
        return hasDoors ? MathF.Min(highest, MathF.Max(centre.Y, Height(0f, half.Y)) + HighestStep) : highest;
    }

    /// <summary>Checks, pays and places a site, and sends the builder. A refusal costs nothing and leaves nothing behind.</summary>
    public static BuildingController? Commit(BuildingKind kind, Team side, UnitController? builder,
        BuildingRegistry registry, Economy economy, GameConfig config, HeightField ground, Vector3 at, float yaw,
        out PlacementStatus status)
    {
        status = Evaluate(BuildingProfile.For(kind), at, yaw, registry, ground, config, -1f);
        if (status != PlacementStatus.Ok)
            return null;
        if (!TechTree.CanBuild(registry, side, kind))
            status = PlacementStatus.NoSlot;
        else if (config.RequireBuilders && !ConstructionCorps.CanBuild(builder))
            status = PlacementStatus.NoBuilder;
        if (status != PlacementStatus.Ok)
            return null;

        BuildingController? site = Purchases.PlaceSite(kind, side, at, yaw, registry, economy, out status);
        if (site == null)
            return null;
        if (builder != null)
            ConstructionCorps.Order(builder, site);
        AudioDirector.Cue(SoundId.Place, at, side: side);
        return site;
    }
}
