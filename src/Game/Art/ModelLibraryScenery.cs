/*
 * Builds natural scenery as meshes whose shape is settled by an integer seed, plus the sky shell
 * and the flat sheets for water and sea floor. The plant and rock methods each fill a MeshBuilder
 * with primitives and finish with ToMesh, the seed ending the mesh name; Tier serves both pines.
 * The dome and the grid work out vertices, UVs and triangle indices themselves and load them with
 * Mesh.Set. Where a random generator is used it is local to the call, and the order of its draws
 * decides the shape.
 */
namespace Drovnik;

// Woods, rocks, the sky and the sea. Every random draw comes from a fixed seed, so each build is the same.
public sealed partial class ModelLibrary
{
    private static Mesh BuildPine(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed * 131 + 7);
        // Hash01 gives the trunk height without drawing from rng, so a change here leaves the
        // tiers' widths and turns alone. With foot 0.35 above the trunk, the lowest hem at foot -
        // 0.5 * 1.35 hangs 0.325 below the trunk's top and hides the join.
        double trunk = 0.9 + 0.4 * Noise.Hash01(seed, 3), foot = trunk + 0.35;
        b.Cylinder((0.28, trunk, 0.28), (0, trunk / 2, 0), 6, Pal.BarkGrey, Pal.BarkDark);
        ReadOnlySpan<int> colours = [Pal.ConiferDeep, Pal.ConiferDeep, Pal.LeafPine, Pal.ConiferDeep, Pal.ConiferSun];
        for (int i = 0; i < 5; i++)
        {
            float width = rng.Range(0.94f, 1.06f), turn = rng.Range(0f, 45f);
            // Tiers overlap: the hem of tier 1 is at 0.72 - 0.5 * 1.2875 = 0.076, below the apex
            // of tier 0 at 0.55 * 1.35 = 0.743. That covers the open undersides higher up, so only
            // i = 0 is capped. The decimal constant stands first, so i / 4 is not an integer
            // division.
            Tier(b, (0, foot + 0.72 * i, 0), width * (2.45 - 1.75 * i / 4), 1.35 - 0.25 * i / 4, turn, 7, colours[i], cap: i == 0);
        }
        b.Cone((0.36, 0.9, 0.36), (0, foot + 5 * 0.72 - 0.2, 0), 5, Pal.ConiferSun, capped: false);
        return b.ToMesh("Dvk_Pine" + seed);
    }

    private static Mesh BuildTallPine(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed * 313 + 1);
        double trunk = 1.9 + 0.7 * Noise.Hash01(seed, 3), foot = trunk + 0.4;
        b.Cylinder((0.3, trunk, 0.3), (0, trunk / 2, 0), 6, Pal.BarkDark, Pal.BarkGrey);
        ReadOnlySpan<int> colours = [Pal.LeafDeep, Pal.LeafPine, Pal.ConiferDeep, Pal.LeafPine, Pal.ConiferSun, Pal.ConiferSun];
        for (int i = 0; i < 6; i++)
        {
            float width = rng.Range(0.92f, 1.06f), turn = rng.Range(0f, 45f);
            // Dividing by 5 brings the last of six tiers to 2 - 1.4 = 0.6 across before the width
            // factor. Another tier count needs the loop, both divisors, the colour list and the
            // height of the tip changed together.
            Tier(b, (0, foot + 0.8 * i, 0), width * (2 - 1.4 * i / 5), 1.5 - 0.3 * i / 5, turn, 7, colours[i], cap: i == 0);
        }
        b.Cone((0.3, 1, 0.3), (0, foot + 6 * 0.8 - 0.25, 0), 5, Pal.ConiferSun, capped: false);
        return b.ToMesh("Dvk_TallPine" + seed);
    }

    /// <summary>One skirt of a conifer, with a ragged hem.</summary>
    private static void Tier(MeshBuilder b, Triple centre, double diameter, double height, double turn, int segments, int colour, bool cap)
    {
        // Even points hang at -0.5 of the height and odd ones at -0.3. The angle runs from +x
        // towards +z, which the winding of the triangles below relies on.
        Vector3 Rim(int k)
        {
            (double sin, double cos) = Math.SinCos((k * 360.0 / segments + turn) * Math.PI / 180);
            return centre + (cos * diameter / 2, (k % 2 == 0 ? -0.5 : -0.3) * height, sin * diameter / 2);
        }
        Vector3 apex = centre + (0, 0.55 * height, 0), under = centre + (0, -0.2 * height, 0);
        for (int k = 0; k < segments; k++)
        {
            // Rim points are taken in falling order here and in rising order for the cap, so the
            // skirt faces outwards and the cap faces down.
            b.Tri(Rim(k + 1), Rim(k), apex, colour);
            if (cap)
                b.Tri(under, Rim(k), Rim(k + 1), Pal.ConiferDeep);
        }
    }

    private static Mesh BuildBroadleaf(int leafDark, int leafLight, int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed * 977 + 3);
        double trunk = 1.4 + 0.5 * Noise.Hash01(seed, 5);
        b.Cylinder((0.36, trunk, 0.36), (0, trunk / 2, 0), 6, Pal.Bark, Pal.BarkDark, (0, 0, 3));
        foreach (int s in Pair)
            b.Cylinder((0.2, 0.9, 0.2), (0.28 * s, trunk + 0.3, 0.05), 5, Pal.Bark, Pal.BarkDark, (0, 0, -28 * s));
        b.Blob((2.7, 2, 2.7), (0, trunk + 0.8, 0), leafDark, 0.14, seed * 31 + 1, (0, rng.Range(0f, 360f), 0));
        for (int j = 0; j < 4; j++)
        {
            // Steps of 90 degrees with at most 25 of jitter keep neighbouring blobs at least 40
            // degrees apart, so the crown cannot bunch on one side.
            float angle = 90 * j + rng.Range(-25f, 25f), away = rng.Range(0.75f, 1.05f), up = rng.Range(0.7f, 1.2f);
            float size = rng.Range(1.25f, 1.6f), yaw = rng.Range(0f, 360f);
            (double sin, double cos) = Math.SinCos(angle * Math.PI / 180);
            // The sign of cos + sin changes at 135 and 315 degrees, 45 away from the nearest base
            // angle, so jitter cannot flip it: j = 0 and 1 are dark, 2 and 3 light. Shape seeds
            // add 1 to 11 to seed * 31, so neighbouring trees share none.
            b.Blob((size, 0.85 * size, size), (away * cos, trunk + up, away * sin), cos + sin < 0 ? leafLight : leafDark, 0.2, seed * 31 + j + 5, (0, yaw, 0));
        }
        b.Blob((1.6, 1.2, 1.6), (-0.15, trunk + 1.75, -0.1), leafLight, 0.18, seed * 31 + 11, (0, rng.Range(0f, 360f), 0));
        return b.ToMesh("Dvk_Broadleaf" + seed);
    }

    private static Mesh BuildDeadTree(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        double trunk = 2.4 + rng.Range(0f, 0.9f);
        b.Cylinder((0.34, trunk, 0.26), (0, trunk / 2, 0), 6, Pal.BarkDark, Pal.Bark, (2, 0, 3));
        for (int i = 0; i < 3; i++)
        {
            float yaw = rng.Range(0f, 360f), at = rng.Range(0.5f, 0.92f);
            // One yaw turns both the offset and the branch, so it leans the way it is moved. Half
            // its length reaches 0.65 * sin 62 = 0.57 sideways, more than the offset of 0.5, which
            // keeps the inner end in the trunk.
            b.Cylinder((0.14, 1.3, 0.14), new Triple(0, trunk * at, 0.5).Turned(yaw), 5, Pal.BarkDark, Pal.Bark, (62, yaw, 0));
        }
        return b.ToMesh("Dvk_DeadTree" + seed);
    }

    private static Mesh BuildBoulder(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        float yaw = rng.Range(0f, 360f), width = rng.Range(1.5f, 2.1f), height = rng.Range(1.1f, 1.5f), length = rng.Range(1.5f, 2f);
        b.Blob((width, height, length), (0, 0.55, 0), Pal.RockMid, 0.22, seed, (0, yaw, 0));
        float x = rng.Range(-0.5f, 0.5f), z = rng.Range(-0.5f, 0.5f);
        b.Blob((1, 0.6, 1), (x, 0.3, z), Pal.RockLight, 0.25, seed + 3, (0, rng.Range(0f, 360f), 0));
        return b.ToMesh("Dvk_Boulder" + seed);
    }

    private static Mesh BuildRockCluster(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        for (int i = 0; i < 4; i++)
        {
            float angle = 90 * i + rng.Range(-25f, 25f), away = rng.Range(0.4f, 1.1f), y = rng.Range(0.2f, 0.45f);
            float size = rng.Range(0.6f, 1.25f), yaw = rng.Range(0f, 360f), flat = rng.Range(0.6f, 1f);
            (double sin, double cos) = Math.SinCos(angle * Math.PI / 180);
            b.Blob((size, size * flat, size), (away * cos, y, away * sin), i % 2 == 0 ? Pal.RockMid : Pal.RockDark, 0.25, seed + 7 * i, (0, yaw, 0));
        }
        return b.ToMesh("Dvk_RockCluster" + seed);
    }

    /// <summary>
    /// The slab is the same for any seed; only the loose rock's shape and the mesh name change.
    /// </summary>
    private static Mesh BuildRockSlab(int seed)
    {
        MeshBuilder b = new();
        b.Taper((2.4, 0.7, 1.7), (0, 0.35, 0), (0.8, 0.85), Pal.RockMid, Pal.RockLight, (6, 25, -4));
        b.Blob((0.9, 0.7, 0.9), (0.7, 0.55, 0.35), Pal.RockDark, 0.2, seed, (0, 40, 0));
        return b.ToMesh("Dvk_RockSlab" + seed);
    }

    private static Mesh BuildBush(int seed)
    {
        MeshBuilder b = new();
        b.Blob((1.3, 0.95, 1.3), (0, 0.42, 0), Pal.LeafDark, 0.2, seed, (0, 30, 0));
        b.Blob((0.85, 0.7, 0.85), (0.3, 0.62, 0.15), Pal.LeafMid, 0.22, seed + 5, (0, 80, 0));
        return b.ToMesh("Dvk_Bush" + seed);
    }

    private static Mesh BuildGrassTuft(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        for (int i = 0; i < 5; i++)
        {
            float angle = rng.Range(0f, MathF.Tau), radius = rng.Range(0.05f, 0.35f), height = rng.Range(0.35f, 0.7f);
            (float sin, float cos) = MathF.SinCos(angle);
            // The side vector is at right angles to the blade's direction, giving a base 0.16
            // wide. The tip lies 0.18 further out than the foot, so blades splay away from the
            // middle.
            Vector3 foot = new(radius * cos, 0, radius * sin), side = new(0.08f * sin, 0, -0.08f * cos);
            Vector3 tip = new((radius + 0.18f) * cos, height, (radius + 0.18f) * sin);
            b.Tri(foot + side, foot - side, tip, Pal.GrassTuft);
            // The same triangle wound the other way, so that the blade also has a face towards the
            // other side.
            b.Tri(foot - side, foot + side, tip, Pal.GrassTuft);
        }
        return b.ToMesh("Dvk_GrassTuft" + seed);
    }

    /// <summary>The inside of a ball of radius 1, cut off below the horizon; v runs from there to the zenith.</summary>
    private static Mesh BuildSkyDome(int segments, int rings)
    {
        Vector3[] positions = new Vector3[(rings + 1) * (segments + 1)];
        Vector2[] uv = new Vector2[positions.Length];
        List<int> indices = [];
        for (int i = 0, v = 0; i <= rings; i++)
        {
            // Height runs from -0.35 to 1, so the horizon falls at up = 0.35 / 1.35, about 0.26,
            // and not at 0. Max keeps rounding at the zenith from handing Sqrt a negative number.
            // Both counts must be above zero, or the divisions give NaN.
            float up = (float)i / rings, y = 1.35f * up - 0.35f, radius = MathF.Sqrt(MathF.Max(0f, 1f - y * y));
            for (int j = 0; j <= segments; j++, v++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * j / segments);
                positions[v] = new Vector3(radius * cos, y, radius * sin);
                uv[v] = new Vector2((float)j / segments, up);
                // The last ring and the last column start no cell. That column repeats the first
                // one's positions with u = 1, so the texture does not run backwards across the
                // seam.
                if (i < rings && j < segments)
                    indices.AddRange([v, v + 1, v + segments + 1, v + 1, v + segments + 2, v + segments + 1]);
            }
        }
        Mesh mesh = new("Dvk_SkyDome");
        mesh.Set(positions, [.. positions.Select(p => -Numbers.Normalize(p))], uv, [.. indices]);
        return mesh;
    }

    private static Mesh BuildWaterPlane(double size) => BuildFlatGrid((float)size, 32, "Dvk_WaterPlane", null);

    /// <summary>
    /// Giving each vertex the same palette point paints the whole sheet in one colour, whereas the
    /// water's null lets UVs run from 0 to 1.
    /// </summary>
    private static Mesh BuildSeaFloorPlane(double size) => BuildFlatGrid((float)size, 32, "Dvk_SeaFloor", PaletteAtlas.UV(Pal.SeaFloor));

    private static Mesh BuildFlatGrid(float size, int cells, string name, Vector2? paletteUv)
    {
        Vector3[] positions = new Vector3[(cells + 1) * (cells + 1)];
        Vector2[] uv = new Vector2[positions.Length];
        List<int> indices = new(cells * cells * 6);
        for (int i = 0, v = 0; i <= cells; i++)
            for (int j = 0; j <= cells; j++, v++)
            {
                positions[v] = new Vector3(size * j / cells - size / 2, 0, size * i / cells - size / 2);
                uv[v] = paletteUv ?? new Vector2((float)j / cells, (float)i / cells);
                // Going to the next row in z before the next column in x makes the triangles face
                // up. With 32 cells a row holds 33 vertices, so v + 33 is the neighbour in z.
                if (i < cells && j < cells)
                    indices.AddRange([v, v + cells + 1, v + cells + 2, v, v + cells + 2, v + 1]);
            }
        Mesh mesh = new(name);
        Vector3[] normals = new Vector3[positions.Length];
        Array.Fill(normals, Vector3.UnitY);
        mesh.Set(positions, normals, uv, [.. indices]);
        // Runs after Set because tangents are worked out from the loaded positions, normals and
        // UVs.
        mesh.RecalculateTangents();
        return mesh;
    }
}
