/*
 * Builds the ore meshes: mounds, loose rubble and a truck's load. BuildResources fills the two
 * arrays and passes each index as the seed, while BuildOreLoad is separate and has a fixed seed.
 * The mounds and rubble get their positions from Around, and their random draws come from one
 * sequence for each mesh, so the order of the draws is part of the shape.
 */
namespace Drovnik;

// Ore, as it lies in the field and in a truck.
public sealed partial class ModelLibrary
{
    /// <summary>
    /// Both arrays must already exist and hold at least as many entries as their counts.
    /// </summary>
    private void BuildResources()
    {
        for (int seed = 0; seed < OreMoundCount; seed++)
            _oreMounds[seed] = BuildOreMound(seed);
        for (int seed = 0; seed < OreRubbleCount; seed++)
            _oreRubble[seed] = BuildOreRubble(seed);
    }

    private static Mesh BuildOreMound(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed * 977 + 41);
        // Even seeds give three lumps and odd seeds four.
        int lumps = seed % 2 + 3;
        for (int i = 0; i < lumps; i++)
        {
            // Lumps are spread evenly and then shifted by up to 22 degrees. With four of them,
            // neighbours stay at least 90 - 44 = 46 degrees apart.
            float angle = 360f / lumps * i + rng.Range(-22f, 22f), away = rng.Range(0.25f, 0.95f), y = rng.Range(0.14f, 0.4f);
            float size = rng.Range(0.72f, 1.25f), yaw = rng.Range(0f, 360f), flat = rng.Range(0.6f, 0.95f);
            // There are at most four lumps, so a step of 31 keeps the noise seeds of different
            // mounds apart: mound 0 uses 0 to 2, mound 1 uses 31 to 34.
            b.Blob((size, size * flat, size), Around(angle, away, y), i % 2 == 0 ? Pal.OreRock : Pal.RockDark, 0.26, seed * 31 + i, (0, yaw, 0));
        }
        for (int i = 0; i < 4; i++)
        {
            float yaw = rng.Range(0f, 360f), away = rng.Range(0.15f, 0.7f), y = rng.Range(0.35f, 0.62f);
            float pitch = rng.Range(-24f, 24f), roll = rng.Range(-18f, 18f), width = rng.Range(0.28f, 0.5f), length = rng.Range(0.3f, 0.55f);
            b.Taper((width, 0.12, length), Around(yaw, away, y), (0.7, 0.75), i % 2 == 0 ? Pal.Ore : Pal.OreDark, Pal.Ore, (pitch, yaw, roll));
        }
        for (int i = 0; i < 2; i++)
        {
            float yaw = rng.Range(0f, 360f), away = rng.Range(0f, 0.45f), y = rng.Range(0.5f, 0.72f), height = rng.Range(0.42f, 0.78f);
            float pitch = rng.Range(-16f, 16f), roll = rng.Range(-16f, 16f);
            b.Cone((0.34, height, 0.34), Around(yaw, away, y), 5, Pal.Ore, (pitch, yaw, roll));
            pitch = rng.Range(-16f, 16f);
            roll = rng.Range(-16f, 16f);
            // The glowing cone is narrower and its centre is 0.32 of the height further up, so it
            // comes out near the tip of the first. It starts around the middle of that cone, which
            // is why it is left without a cap.
            b.Cone((0.18, 0.62 * height, 0.18), Around(yaw, away, y + 0.32 * height), 5, Pal.OreGlow, (pitch, yaw + 40, roll), capped: false);
        }
        return b.ToMesh("Dvk_OreMound" + seed);
    }

    /// <summary>
    /// Turns an angle and a distance from the vertical axis into a position at height y. Angle 0
    /// points along x and 90 along z, the direction of turn on which the corner order of the ground
    /// patches relies.
    /// </summary>
    private static Triple Around(double degrees, double away, double y)
    {
        (double sin, double cos) = Math.SinCos(degrees * Math.PI / 180);
        return (away * cos, y, away * sin);
    }

    private static Mesh BuildOreRubble(int seed)
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(seed * 613 + 17);
        for (int i = 0; i < 5; i++)
        {
            float yaw = rng.Range(0f, 360f), away = rng.Range(0f, 0.42f), y = rng.Range(0.02f, 0.11f), pitch = rng.Range(-9f, 9f), roll = rng.Range(-9f, 9f);
            float width = rng.Range(0.16f, 0.34f), height = rng.Range(0.07f, 0.16f), length = rng.Range(0.16f, 0.34f);
            // Sides alternate by twos and tops go by threes, so the pieces do not all pair the
            // same colours: only 0 and 3 get the brighter top.
            b.Taper((width, height, length), Around(yaw, away, y), (0.72, 0.76), i % 2 == 0 ? Pal.OreRock : Pal.RockDark, i % 3 == 0 ? Pal.Ore : Pal.OreDark, (pitch, yaw, roll));
        }
        float x = rng.Range(-0.2f, 0.2f), z = rng.Range(-0.2f, 0.2f), tiltX = rng.Range(-22f, 22f), turn = rng.Range(0f, 360f), tiltZ = rng.Range(-22f, 22f);
        // The height is drawn here, after the tilts, and so takes the last number of the sequence.
        b.Cone((0.19, rng.Range(0.22f, 0.36f), 0.19), (x, 0.1, z), 5, Pal.OreGlow, (tiltX, turn, tiltZ));
        return b.ToMesh("Dvk_OreRubble" + seed);
    }

    /// <summary>A heap that grows upward from the floor of the truck's bed.</summary>
    private static Mesh BuildOreLoad()
    {
        MeshBuilder b = new();
        Noise.Rng rng = new(20260903);
        // The centre at half the height puts the foot at zero, the floor of the bed.
        b.Taper((1.26, 0.48, 1.64), (0, 0.24, 0), (0.92, 0.94), Pal.OreDark, Pal.Ore);
        for (int i = 0; i < 7; i++)
        {
            (double sin, double cos) = Math.SinCos(2.39996 * i);
            float away = rng.Range(0f, 0.5f), y = rng.Range(0.42f, 0.6f), size = rng.Range(0.26f, 0.46f), yaw = rng.Range(0f, 360f);
            // Steps of 2.39996 radians, about 137.5 degrees, keep the seven lumps from lining up.
            // The factors 1.1 and 1.5 stretch the spread to the oblong bed: centres stay within
            // 0.55 and 0.75, inside the block's half sizes of 0.63 and 0.82.
            b.Blob((size, 0.7 * size, size), (1.1 * away * cos, y, 1.5 * away * sin), i % 3 == 0 ? Pal.OreRock : Pal.Ore, 0.3, 811 + i, (0, yaw, 0));
        }
        for (int i = 0; i < 2; i++)
        {
            float x = rng.Range(-0.3f, 0.3f), z = rng.Range(-0.5f, 0.5f), pitch = rng.Range(-20f, 20f), yaw = rng.Range(0f, 360f), roll = rng.Range(-20f, 20f);
            b.Cone((0.18, 0.3, 0.18), (x, 0.6, z), 5, Pal.OreGlow, (pitch, yaw, roll));
        }
        return b.ToMesh("Dvk_OreLoad");
    }
}
