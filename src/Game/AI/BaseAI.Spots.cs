/*
 * Finds the point and the turn for a new building. FindSpot tries a special search first, beside
 * the ore for drills and towards the danger for guns, and falls back on rings around the base's
 * centre. The searches make up candidates and leave the verdict to IsOpen, which sets the height,
 * keeps the army's gathering place free and asks the placement rules. Point and yaw mean something
 * only when a search returns true.
 */
namespace Drovnik;

// Where the base builds.
public sealed partial class BaseAI
{
    /// <summary>Metres that buildings keep from the place where the army gathers.</summary>
    private const float MusterRoom = 30f;

    private bool FindSpot(BuildingKind kind, out Vector3 at, out float yaw)
    {
        BuildingProfile profile = BuildingProfile.For(kind);
        // Each search overwrites what a failed one left in the out parameters, so a drill that
        // finds no spot at the ore may still land near the centre.
        return (profile.ExtractsOre && FindDrillSpot(profile, out at, out yaw))
            || (profile.IsDefence && FindSpotOnBearing(profile, out at, out yaw))
            || FindSpotAround(profile, out at, out yaw);
    }

    private Vector3 Centre => _buildings.BuildAreaAnchor(CommandedTeam)?.Position ?? _home;

    /// <summary>In widening rings around the middle of the base.</summary>
    private bool FindSpotAround(BuildingProfile profile, out Vector3 at, out float yaw)
    {
        Vector3 centre = Centre;
        float baseYaw = _buildings.BuildAreaAnchor(CommandedTeam)?.Yaw ?? 0f;
        for (int ring = 0; ring < 22; ring++)
        {
            float distance = profile.BoundingRadius + 2.5f + 4.2f * ring;
            int count = 10 + 2 * ring;
            for (int i = 0; i < count; i++)
            {
                // The ring term staggers neighbouring rings. The BuildingsStarted term turns the
                // start after each placed site, so successive buildings do not all try the same
                // side first.
                float angle = 0.63f * ring + 0.41f * BuildingsStarted + i * MathF.Tau / count;
                at = centre + Planar.Polar(angle, distance);
                yaw = Turn(baseYaw + angle * Numbers.RadToDeg, 45f);
                if (IsOpen(profile, ref at, yaw))
                    return true;
            }
        }

        at = default;
        yaw = 0f;
        return false;
    }

    /// <summary>For guns: towards the danger, facing it.</summary>
    private bool FindSpotOnBearing(BuildingProfile profile, out Vector3 at, out float yaw)
    {
        at = default;
        yaw = 0f;
        if (_staff?.Defence is not { HasBearing: true } defence || !_profile.AdaptsArmy)
            return false;

        Vector3 centre = Centre;
        float bearing = MathF.Atan2(defence.Bearing.Z, defence.Bearing.X);
        for (int ring = 0; ring < 7; ring++)
        {
            for (int i = 0; i < 13; i++)
            {
                // 0, +14, -14, +28, -28 and so on.
                float aside = (i + 1) / 2 * (i % 2 == 0 ? -14f : 14f);
                // Seven rings, from 10 to 40 m beyond the building's radius, each swept up to 84
                // degrees to either side before the next.
                Vector3 way = Planar.Polar(bearing + aside * Numbers.DegToRad, profile.BoundingRadius + 10f + 5f * ring);
                at = centre + way;
                yaw = Turn(Planar.YawOf(way), 45f);
                if (IsOpen(profile, ref at, yaw))
                    return true;
            }
        }

        return false;
    }

    /// <summary>Beside the ore, where the yield is best for the way from home.</summary>
    private bool FindDrillSpot(BuildingProfile profile, out Vector3 best, out float bestYaw)
    {
        best = default;
        bestYaw = 0f;
        float bestScore = float.MinValue;
        foreach (ResourceField field in _resources?.Fields ?? [])
        {
            if (field.IsEmpty || field.DistanceTo(_home) > MathF.Max(30f, _profile.DrillSearchRadius))
                continue;

            for (int i = 0; i < 20; i++)
            {
                int ring = i / 10;
                // Ten points 36 degrees apart on each of two rings; the second is turned by 0.31
                // rad, about half a step, and so looks into the gaps of the first.
                float angle = 0.31f * ring + i % 10 * (MathF.PI / 5f);
                Vector3 way = Planar.Polar(angle, field.Radius + profile.BoundingRadius + 1.5f + 5f * ring);
                Vector3 at = field.Center + way;
                float yaw = Turn(Planar.YawOf(-way), 90f);
                if (!IsOpen(profile, ref at, yaw))
                    continue;

                // One unit of estimated yield is worth 40 m of way, 10 against 0.25 * 40. The best
                // spot over all fields in range wins, not the first open one.
                float score = 10f * OreExtractor.Estimate(profile, at, _buildings, null).Total
                    - 0.25f * Targeting.PlanarDistance(at, _home);
                if (score > bestScore)
                    (best, bestYaw, bestScore) = (at, yaw, score);
            }
        }

        return bestScore > float.MinValue;
    }

    /// <summary>Whether the building may stand there without shutting in its neighbours or the army; puts the point on the ground.</summary>
    private bool IsOpen(BuildingProfile profile, ref Vector3 at, float yaw)
    {
        at.Y = _ground.Height(at);
        return !IsMusterGround(at, profile.BoundingRadius + MusterRoom)
            && BuildingPlacement.Evaluate(profile, at, yaw, _buildings, _ground, _config,
                _config.AIBuildingLane) == PlacementStatus.Ok;
    }

    /// <summary>
    /// A muster point within 1 m of the origin counts as not set. Called from IsOpen, a building of
    /// radius 4 must stand more than 34 m from the point.
    /// </summary>
    private bool IsMusterGround(Vector3 at, float room) =>
        _army is { RunsCampaign: true, MusterPoint: var muster } && muster.Length() > 1f
        && Targeting.PlanarDistance(at, muster) <= room;

    /// <summary>The nearest whole number of steps, from 0 up to 360.</summary>
    private static float Turn(float yaw, float step) => Numbers.Repeat(Numbers.Round(yaw / step) * step, 360f) % 360f;
}
