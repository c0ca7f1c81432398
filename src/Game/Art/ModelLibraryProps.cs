/*
 * Builds the scenery meshes and stores them in the library's members. BuildEnvironmentProps is the
 * entry point: it calls the builders with fixed seeds or variants and sets the radius tables
 * beside the mesh arrays. The builders depend only on their arguments and shared helpers, not on
 * one another's results. Where a builder draws random numbers, it takes them from one seeded
 * sequence, so adding, dropping or reordering a draw changes the shapes that follow. Around, which
 * places the rims of the ground patches, is shared with the ore meshes.
 */
using System.Diagnostics.CodeAnalysis;

namespace Drovnik;

// What lies about on a battlefield: cliffs, crates, fences, wrecks and marks on the ground.
public sealed partial class ModelLibrary
{
    /// <summary>
    /// The attributes tell the compiler that these members are set when the method returns, so a
    /// constructor that calls it gets no null warnings. A member added here needs its name in the
    /// list too.
    /// </summary>
    [MemberNotNull(nameof(Cliffs), nameof(CliffRadius), nameof(Debris), nameof(DebrisRadius))]
    [MemberNotNull(nameof(GroundDecals), nameof(Hulk), nameof(Pylon), nameof(ContactShadow))]
    private void BuildEnvironmentProps()
    {
        Cliffs = [BuildCliff(101), BuildCliff(211), BuildCliffSpire(307), BuildCliffShelf(419)];
        // Matched to Cliffs by index, so both lists must change together: 1.9 belongs to the
        // spire, 3.4 to the shelf.
        CliffRadius = [3.1f, 2.6f, 1.9f, 3.4f];
        Debris =
        [
            BuildCrateStack(881), BuildDrumCluster(907), BuildFenceRun(0), BuildFenceRun(1),
            BuildRoadSign(), BuildSandbagNest(), BuildConcreteBlocks(1013),
        ];
        // Also matched by index. The three zeros stand for the two fence runs and the road sign.
        DebrisRadius = [1.1f, 1.0f, 0, 0, 0, 1.3f, 1.2f];
        GroundDecals = [BuildTyreTracks(), BuildDirtPatch(3), BuildDirtPatch(9), BuildOldScorch()];
        Hulk = BuildHulk();
        Pylon = BuildPylon();
        ContactShadow = BuildContactShadow();
    }

    /// <summary>Three to five rough slabs, the widest at the bottom, with boulders at the foot.</summary>
    private static Mesh BuildCliff(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        // The upper bound is exclusive, which gives 3, 4 or 5 slabs.
        int layers = rng.Range(3, 6);
        float foot = 0;
        for (int i = 0; i < layers; i++)
        {
            // The base width falls by 2.8 / layers for each slab before the random 15 percent
            // either way. With four layers it goes 4.2, 3.5, 2.8, 2.1. The product with 2.8f is
            // taken first, so i / layers is never an integer division.
            float width = rng.Range(0.85f, 1.15f) * (4.2f - 2.8f * i / layers), height = rng.Range(0.9f, 1.9f);
            float x = rng.Range(-0.5f, 0.5f), z = rng.Range(-0.5f, 0.5f);
            float pitch = rng.Range(-5f, 5f), yaw = rng.Range(0f, 360f), roll = rng.Range(-5f, 5f), depth = rng.Range(0.7f, 1.2f);
            float topX = rng.Range(0.72f, 0.94f), topZ = rng.Range(0.72f, 0.94f);
            b.Taper((width, height, width * depth), (x, foot + height / 2, z), (topX, topZ), i % 2 == 0 ? Pal.CliffLight : Pal.CliffDark,
                i == layers - 1 ? Pal.RockLight : Pal.CliffDark, (pitch, yaw, roll));
            // The next slab starts at 72 to 92 percent of this one's height. The overlap hides the
            // gaps that the tilts of up to 5 degrees would open.
            foot += height * rng.Range(0.72f, 0.92f);
        }
        for (int i = 0; i < 3; i++)
        {
            float x = rng.Range(-2.4f, 2.4f), y = rng.Range(0.2f, 0.5f), z = rng.Range(-2.4f, 2.4f), yaw = rng.Range(0f, 360f), size = rng.Range(0.7f, 1.4f);
            // Adding i gives each boulder a noise seed of its own, so the three differ in shape as
            // well as in size.
            b.Blob((size, size, size), (x, y, z), Pal.RockDark, 0.26, seed + i, (0, yaw, 0));
        }
        return b.ToMesh("Dvk_Cliff" + seed);
    }

    /// <summary>
    /// The seed changes only the boulder and the name; both slabs are fixed. The upper one starts
    /// at 3.6 - 1.3 = 2.3, half a unit inside the lower one, which hides the joint between their
    /// different tilts.
    /// </summary>
    private static Mesh BuildCliffSpire(int seed)
    {
        MeshBuilder b = new();
        b.Taper((2.6, 2.8, 2.2), (0, 1.4, 0), (0.62, 0.66), Pal.CliffLight, Pal.CliffDark, (3, 22, -2));
        b.Taper((1.5, 2.6, 1.3), (0.2, 3.6, -0.1), (0.5, 0.55), Pal.CliffDark, Pal.RockLight, (-4, 48, 5));
        b.Blob((1.2, 1.2, 1.2), (-1.4, 0.4, 0.9), Pal.RockMid, 0.24, seed, (0, new Noise.Rng(seed).Range(0f, 360f), 0));
        return b.ToMesh("Dvk_CliffSpire" + seed);
    }

    private static Mesh BuildCliffShelf(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        b.Taper((6.4, 1.4, 4), (0, 0.7, 0), (0.86, 0.88), Pal.CliffLight, Pal.RockLight, (2, 14, -3));
        // The foot is at 1.25 and the lower slab's top at 1.4, so the two stay joined although
        // they are tilted differently.
        b.Taper((3.4, 1.3, 2.6), (-1.1, 1.9, -0.4), (0.78, 0.82), Pal.CliffDark, Pal.CliffLight, (-2, 40, 4));
        for (int i = 0; i < 4; i++)
        {
            float x = rng.Range(-3f, 3f), z = rng.Range(-2f, 2f), yaw = rng.Range(0f, 360f), size = rng.Range(0.6f, 1.1f);
            b.Blob((size, size, size), (x, 0.3, z), i % 2 == 0 ? Pal.RockMid : Pal.RockDark, 0.24, seed + 3 * i, (0, yaw, 0));
        }
        return b.ToMesh("Dvk_CliffShelf" + seed);
    }

    private static Mesh BuildCrateStack(int seed)
    {
        MeshBuilder b = new();
        Crates(b, (0, 0, 0), 0, seed);
        // The mat's underside lies 0.005 above zero, so it does not share a plane with ground at
        // that height.
        b.Box((2.4, 0.05, 2.2), (0.1, 0.03, 0.1), Pal.DirtDark, (0, 18, 0));
        return b.ToMesh("Dvk_CrateStack");
    }

    private static Mesh BuildDrumCluster(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        // Drawn once before the loop and again at the end of each turn, so x and z always hold the
        // place of the next drum. After the third turn they hold the place of the fourth, which
        // lies on its side.
        float x = rng.Range(-0.8f, 0.8f), z = rng.Range(-0.8f, 0.8f);
        for (int i = 0; i < 3; i++)
        {
            b.Cylinder((0.72, 1.1, 0.72), (x, 0.55, z), 8, i % 2 == 0 ? Pal.CamoGreen : Pal.Rust, Pal.MetalDark);
            b.Cylinder((0.76, 0.08, 0.76), (x, 0.8, z), 8, Pal.MetalDark, Pal.MetalDark);
            x = rng.Range(-0.8f, 0.8f);
            z = rng.Range(-0.8f, 0.8f);
        }
        // A pitch of 90 degrees lays the drum down, and 0.36 is half its width, so it rests on the
        // ground.
        b.Cylinder((0.72, 1.1, 0.72), (x, 0.36, z), 8, Pal.Rust, Pal.MetalDark, (90, rng.Range(0f, 180f), 0));
        return b.ToMesh("Dvk_DrumCluster");
    }

    private static Mesh BuildConcreteBlocks(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        for (int i = 0; i < 4; i++)
        {
            float x = rng.Range(-1.3f, 1.3f), z = rng.Range(-1f, 1f), size = rng.Range(0.75f, 1.15f);
            float pitch = rng.Range(-6f, 6f), yaw = rng.Range(0f, 360f), roll = rng.Range(-6f, 6f);
            // Half the size as centre height puts the foot at zero before the tilt, whatever size
            // was drawn.
            b.Taper((1.1 * size, size, 0.9 * size), (x, size / 2, z), (0.7, 0.68), Pal.Concrete, Pal.ConcreteDark, (pitch, yaw, roll));
        }
        b.Box((3.4, 0.05, 2.8), (0, 0.03, 0), Pal.Gravel);
        return b.ToMesh("Dvk_ConcreteBlocks");
    }

    /// <summary>Variant 1 has leaning posts.</summary>
    private static Mesh BuildFenceRun(int variant)
    {
        MeshBuilder b = new();
        for (int k = -2; k <= 2; k++)
        {
            // In variant 1 the posts at -2, 0 and 2 lean and the two between stay upright. In
            // variant 0 none lean.
            double lean = variant == 1 && k % 2 == 0 ? 7 : 0;
            b.Box((0.11, 1.45, 0.11), (1.05 * k, 0.72, 0), Pal.BarkDark, (lean, 0, lean / 2));
        }
        // The wires hang at 0.42, 0.84 and 1.26, below the post tops at about 1.45. Their length
        // of 4.3 just passes the outer posts at 2.1 to either side.
        for (int wire = 1; wire <= 3; wire++)
            b.Box((4.3, 0.05, 0.05), (0, 0.42 * wire, 0), Pal.MetalDark);
        return b.ToMesh("Dvk_Fence" + variant);
    }

    private static Mesh BuildRoadSign()
    {
        MeshBuilder b = new();
        b.Cylinder((0.13, 2.1, 0.13), (0, 1.05, 0), 6, Pal.MetalMid, Pal.MetalDark, (2, 0, 3));
        // Board and strips share the turn of 12 degrees, so they stay parallel. The strips sit
        // 0.05 further forward, which keeps them in front of the board.
        b.Box((1.5, 0.7, 0.08), (0, 1.85, 0.06), Pal.SignBlue, (0, 12, 0));
        b.Box((1.1, 0.12, 0.06), (0, 1.95, 0.11), Pal.Chalk, (0, 12, 0));
        b.Box((0.75, 0.1, 0.06), (-0.1, 1.72, 0.11), Pal.Chalk, (0, 12, 0));
        return b.ToMesh("Dvk_RoadSign");
    }

    private static Mesh BuildSandbagNest()
    {
        MeshBuilder b = new();
        for (int i = 0; i < 7; i++)
        {
            // Seven bags, about 35 degrees apart, run from -34 to 174 degrees and leave the rest
            // of the ring open. Subtracting the angle from 90 turns each bag's long side along the
            // circle: the bag at angle 0 would get a yaw of 90 and lie along z.
            double angle = 1.35 * Math.PI * i / 7 - 0.6, degrees = 90 - angle * 180 / Math.PI;
            (double sin, double cos) = Math.SinCos(angle);
            b.Taper((1.05, 0.44, 0.62), (1.5 * cos, 0.22, 1.5 * sin), (0.86, 0.86), Pal.CamoTan, Pal.SandDark, (0, degrees, 0));
            // Bags 0, 2, 4 and 6 carry a second one, whose foot at 0.43 sinks just into the top of
            // the first at 0.44.
            if (i % 2 == 0)
                b.Taper((0.92, 0.38, 0.56), (1.5 * cos, 0.62, 1.5 * sin), (0.86, 0.86), Pal.SandDark, Pal.CamoTan, (0, degrees + 8, 0));
        }
        b.Disc(2.6, (0, 0.02, 0), 10, Pal.DirtDark);
        b.Box((0.8, 0.4, 0.6), (0.2, 0.2, -0.4), Pal.CrateWoodDark, (0, 24, 0));
        return b.ToMesh("Dvk_SandbagNest");
    }

    private static Mesh BuildTyreTracks()
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            for (int j = 0; j < 6; j++)
            {
                // Alternate prints are 0.42 and 0.48 wide, which gives the track its ragged edge.
                float half = j % 2 == 0 ? 0.21f : 0.24f, left = 0.85f * s - half, right = 0.85f * s + half;
                // Subtracting 2.5 centres the six prints on the origin. Each is 0.9 long at a step
                // of 1.05, leaving gaps of 0.15.
                float middle = 1.05f * (j - 2.5f), near = middle - 0.45f, far = middle + 0.45f;
                // This corner order makes the face look up; reversed, it would face the ground.
                b.Quad(new(left, 0, near), new(left, 0, far), new(right, 0, far), new(right, 0, near), Pal.Mud);
            }
        return b.ToMesh("Dvk_TyreTracks");
    }

    /// <summary>
    /// A fan of nine triangles around the origin, one for each 40 degrees, with a random radius for
    /// each rim point. The remainder joins the last point back to the first. The next point comes
    /// before the current one so that the faces look up.
    /// </summary>
    private static Mesh BuildDirtPatch(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed);
        Vector3[] rim = new Vector3[9];
        for (int k = 0; k < rim.Length; k++)
            rim[k] = Around(k * 360.0 / rim.Length, rng.Range(1.5f, 2.9f), 0);
        for (int k = 0; k < rim.Length; k++)
            b.Tri(Vector3.Zero, rim[(k + 1) % rim.Length], rim[k], seed % 2 == 1 ? Pal.DirtLight : Pal.Dirt);
        return b.ToMesh("Dvk_DirtPatch" + seed);
    }

    private static Mesh BuildOldScorch()
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(2207);
        Vector3[] outer = new Vector3[11], inner = new Vector3[11];
        for (int k = 0; k < outer.Length; k++)
        {
            // The last factor flattens the outline to 85 percent along z.
            outer[k] = (Vector3)Around(k * 360.0 / outer.Length, rng.Range(1.5f, 2.6f), 0) * new Vector3(1, 1, 0.85f);
            // Scaling the outer point keeps the inner one on the same ray and nearer the centre,
            // so the two rings cannot cross.
            inner[k] = outer[k] * rng.Range(0.42f, 0.62f);
        }
        for (int k = 0; k < outer.Length; k++)
        {
            int next = (k + 1) % outer.Length;
            b.Tri(Vector3.Zero, inner[next], inner[k], Pal.Mud);
            b.Quad(inner[next], outer[next], outer[k], inner[k], Pal.DirtDark);
        }
        // Raised by 0.008 so that it does not share a plane with the patch beneath.
        b.Disc((0.8, 1, 0.72), (0.2, 0.008, -0.15), 8, Pal.Rubble);
        return b.ToMesh("Dvk_OldScorch");
    }

    /// <summary>A tank that burnt out long ago.</summary>
    private static Mesh BuildHulk()
    {
        MeshBuilder b = new();
        b.Disc((5.2, 1, 4.2), (0, 0.02, 0), 12, Pal.Mud);
        // Slightly higher than the mud disc at 0.02, so the scorch shows on top of it.
        b.Disc((3, 1, 2.4), (0, 0.025, 0), 10, Pal.Scorch);
        foreach (int s in Pair)
            b.Taper((0.5, 0.4, 2.9), (0.78 * s, 0.24, -0.1), (0.9, 0.9), Pal.Oil, Pal.Rubble, (0, 0, 5 * s));
        b.Taper((1.95, 0.5, 2.7), (0, 0.66, -0.1), (0.86, 0.92), Pal.Rubble, Pal.Oil, (-4, 7, 6));
        b.Taper((1.3, 0.5, 1.4), (-1.7, 0.42, 1.1), (0.7, 0.72), Pal.Rust, Pal.Oil, (-12, 61, 24));
        // Pitched by 90 degrees, the barrel lies flat: its centre at 0.1 is just over its half
        // width of 0.09.
        b.Cylinder((0.18, 2.2, 0.18), (-2.3, 0.1, 1.6), 6, Pal.Rubble, Pal.Oil, (90, 52, 0));
        b.Blob((1, 0.6, 1), (0.3, 0.9, -0.4), Pal.Oil, 0.3, 577, (0, 40, 0));
        for (int j = 0; j < 3; j++)
            b.Taper((0.5, 0.2, 0.4), (1.4 + 0.6 * j, 0.12, -1.2 + 0.9 * j), (0.8, 0.8), Pal.Rubble, Pal.Rust, (0, 40 * j, 0));
        return b.ToMesh("Dvk_Hulk");
    }

    /// <summary>A power line's mast: the legs lean inward with the rings that tie them.</summary>
    private static Mesh BuildPylon()
    {
        MeshBuilder b = new();
        foreach (int sx in Pair)
            foreach (int sz in Pair)
                b.Box((0.17, 9.5, 0.17), (0.62 * sx, 4.75, 0.62 * sz), Pal.Steel, (-3.4 * sz, 0, 3.4 * sx));
        for (int i = 0; i < 5; i++)
        {
            // Rings sit at 1.2, 3, 4.8, 6.6 and 8.4, and their half width shrinks from 0.95 to
            // 0.42 to follow the legs. A change to the legs' lean of 3.4 degrees needs new figures
            // here.
            double y = 1.2 + 1.8 * i, half = 0.95 - 0.53 * Math.Min(0.25 * i, 1);
            foreach (int s in Pair)
            {
                b.Box((2 * half, 0.1, 0.1), (0, y, half * s), Pal.SteelDark);
                b.Box((0.1, 0.1, 2 * half), (half * s, y, 0), Pal.SteelDark);
            }
        }
        for (int i = 0; i < 2; i++)
        {
            // The lower arm is 5.2 long at 6.6 and the upper 4 long at 8.5. The insulators hang at
            // 0.46 of the length, just inside each tip at 0.5.
            double y = 6.6 + 1.9 * i, length = 5.2 - 1.2 * i;
            b.Box((length, 0.16, 0.2), (0, y, 0), Pal.Steel);
            foreach (int s in Pair)
            {
                b.Box((0.12, 0.5, 0.12), (0.46 * length * s, y - 0.3, 0), Pal.MetalLight);
                b.Box((0.2, 0.16, 0.2), (0.46 * length * s, y - 0.62, 0), Pal.Glass);
            }
        }
        b.Box((0.24, 0.24, 0.24), (0, 9.7, 0), Pal.LampRed);
        return b.ToMesh("Dvk_Pylon");
    }

    /// <summary>What a unit darkens right under itself.</summary>
    private static Mesh BuildContactShadow() => BuildGroundPicture("Dvk_ContactShadow", 1f);
}
