/*
 * Computes the ground height at a point from noise, the map profile and the laid-out axis,
 * clearings and roads. RawHeight runs the steps in a fixed order: rim, corridor and cross ridge
 * shape the land, the coast then sinks it, and clearings and roads are blended in last.
 * BuildHeightField stores the result for each grid sample, while the preview calls RawHeight
 * directly from parallel rows, so these steps may only read shared state. Both paths run Layout
 * first.
 */
namespace Drovnik;

/// <summary>The height of the ground: an island with a hilly rim, levelled clearings and pressed-in roads.</summary>
public sealed partial class MapGenerator
{
    private const float Lacunarity = 2.05f;
    private const float Gain = 0.5f;

    /// <summary>How deep the sea bed lies off the coast.</summary>
    private const float SeaDepth = 7f;

    private void BuildHeightField(int seed, float size)
    {
        float half = size * 0.5f;
        for (int iz = 0; iz < Height.Res; iz++)
            for (int ix = 0; ix < Height.Res; ix++)
                Height.SetSample(ix, iz, RawHeight(Height.Cell * ix - half, Height.Cell * iz - half, half, seed));
    }

    /// <summary>The height at a point of the laid-out map; needs no height field.</summary>
    private float RawHeight(float x, float z, float half, int seed)
    {
        MapProfile map = Profile;
        // Dividing the noise coordinates by the world scale stretches the hills with it: at scale
        // 2, x = 100 reads the noise that scale 1 reads at x = 50.
        float k = 1f / WorldScale;
        float detail = (Fbm(k * (map.DetailFrequency * x), k * (map.DetailFrequency * z), seed, 4) - 0.5f) * map.DetailAmplitude;
        float swell = (Fbm(k * (map.SwellFrequency * x), k * (map.SwellFrequency * z), seed + 77, 2) - 0.5f) * map.SwellAmplitude;
        // 1 at the middle of a map edge, about 1.41 in a corner.
        float fromCentre = MathF.Sqrt(x * x + z * z) / half;

        float h = AddRim(swell + (detail + map.LandBase), x, z, k, fromCentre, seed);
        // A product of zero also skips the levelled corridor floor, not just the flanks.
        if (map.CorridorRelief * ReliefScale > 0f)
            h = Corridor(h, x, z, swell);
        if (map.CrossRidgeHeight * ReliefScale > 0f)
            h += CrossRidge(x, z, k, seed);

        float land = 1f - Smooth(InverseLerp(map.CoastStart, map.CoastEnd, fromCentre));
        // Levelling stays full until land drops below about 0.87, then fades, so that clearings
        // and roads don't lift the sea bed. At land 0.5 it is 0.575 and the sink 3.5.
        float levelling = Math.Clamp(land * 1.15f, 0f, 1f);
        float sink = (1f - land) * SeaDepth;
        float height = h * land - sink;
        height = LevelClearings(height, x, z, levelling, swell, detail);

        float road = RoadMask(x, z);
        if (road <= 0f)
            return height;
        // The bed leaves out the fine detail but takes the same coastal sink, so a road follows
        // the shore down. At most 80% is blended in: height 3 over bed 2 gives 2.2.
        float bed = land * (swell * 0.85f + map.LandBase) - sink - 0.18f;
        return height + (bed - height) * Math.Clamp(road * 0.8f * levelling, 0f, 1f);
    }

    /// <summary>Hills and crests towards the coast.</summary>
    private float AddRim(float ground, float x, float z, float k, float fromCentre, int seed)
    {
        float rim = Smooth(InverseLerp(Profile.RimStart, Profile.RimEnd, fromCentre));
        if (rim <= 0f)
            return ground;
        float ridge = Fbm(x * 0.07f * k, z * 0.07f * k, seed + 61, 3);
        float crest = Fbm(x * 0.045f * k, z * 0.045f * k, seed + 313, 2);
        // Crests run where the noise is near 0.5: that gives the full height, 0.25 half of it.
        return Profile.CrestHeight * (rim * (1f - MathF.Abs(2f * crest - 1f))) + (ground + Profile.RidgeHeight * (ridge * rim));
    }

    /// <summary>High flanks on both sides of the main axis, and a levelled floor between them.</summary>
    private float Corridor(float h, float x, float z, float swell)
    {
        float width = Profile.CorridorWidth * WorldScale;
        float across = MathF.Abs(AcrossAxis(x, z));
        h += Profile.CorridorRelief * ReliefScale * Smooth(InverseLerp(width, 2.6f * width, across));
        // Keeps 55% of the relief: 10 over a floor of 4 becomes 7.3.
        if (across < width)
            h += (swell * 0.5f + Profile.LandBase - h) * 0.45f;
        return h;
    }

    /// <summary>The ridge across the middle of the main axis, open at its passes.</summary>
    private float CrossRidge(float x, float z, float k, int seed)
    {
        float width = Profile.CrossRidgeWidth * WorldScale;
        float along = MathF.Abs(AlongAxis(x, z) + _axisLength * -0.5f);
        float ridge = 1f - Smooth(InverseLerp(width * 0.35f, width, along));
        if (ridge <= 0f)
            return 0f;

        float across = AcrossAxis(x, z), gap = 0f;
        for (int i = 0; i < Profile.GapOffsets.Length; i++)
        {
            float gapWidth = WorldScale * (i < Profile.GapWidths.Length ? Profile.GapWidths[i] : 20f);
            float off = MathF.Abs(across - WorldScale * Profile.GapOffsets[i]);
            // The widest opening counts, so overlapping passes don't add up; 1 removes the ridge.
            gap = MathF.Max(gap, 1f - Smooth(InverseLerp(gapWidth * 0.45f, gapWidth, off)));
        }
        float rough = Fbm(x * 0.09f * k, z * 0.09f * k, seed + 991, 2);
        return (rough * 0.5f + 0.75f) * (ridge * (1f - gap) * (Profile.CrossRidgeHeight * ReliefScale));
    }

    /// <summary>
    /// Clearings apply in list order, each on the result of the last, so the later one prevails
    /// where two overlap.
    /// </summary>
    private float LevelClearings(float height, float x, float z, float levelling, float swell, float detail)
    {
        foreach (Clearing clearing in _clearings)
        {
            float dx = x - clearing.Center.X, dz = z - clearing.Center.Y;
            float distance = MathF.Sqrt(dx * dx + dz * dz);
            if (distance >= clearing.Radius)
                continue;
            float inside = 1f - Smooth(InverseLerp(clearing.Radius * 0.55f, clearing.Radius, distance));
            // Base fields keep less unevenness: swell 2 and detail 1 add 0.7 here, 1.32 elsewhere.
            float target = clearing.IsBaseField
                ? clearing.TargetHeight + swell * 0.30f + detail * 0.10f
                : clearing.TargetHeight + swell * 0.55f + detail * 0.22f;
            height += (target - height) * Math.Clamp(inside * levelling, 0f, 1f);
        }
        return height;
    }

    private static float Fbm(float x, float y, int seed, int octaves) => Noise.Fbm(x, y, seed, octaves, Lacunarity, Gain);
}
