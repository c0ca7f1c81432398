/*
 * Builds the small meshes for blasts, sparks, smoke, debris and fire, and a flat square for marks
 * on the ground. Most are lumps with cones set round them through Spike or Tongue, placed by even
 * turns or by GoldenAngle. Variation comes from fixed numbers and from hashes of the loop index,
 * not from a running random source, so adding one piece does not reshuffle the rest. The ground
 * square goes round MeshBuilder because it needs real texture coordinates instead of palette
 * colours.
 */
namespace Drovnik;

// What flies, burns and smokes in a battle.
public sealed partial class ModelLibrary
{
    /// <summary>Turns by this, point after point spreads evenly over a ball or a disc.</summary>
    private const double GoldenAngle = 2.399963;

    /// <summary>
    /// The cone's axis follows direction and its middle sits at direction * away, so direction must
    /// have length 1. With 0.3 away and a height of 0.62 it reaches from -0.01 to 0.61, which hides
    /// its base in the core.
    /// </summary>
    private static void Spike(MeshBuilder b, Vector3 direction, float away, Vector3 size, int segments, int colour) =>
        b.Cone(MeshBuilder.Along(direction * away, direction, size), segments, colour);

    private static Mesh BuildBurst(double coreSize, int spikes, int coreColor, int spikeColor, string name)
    {
        MeshBuilder b = new();
        b.Blob((coreSize, coreSize, coreSize), (0, 0, 0), coreColor, 0.22, 17);
        for (int i = 0; i < spikes; i++)
        {
            // Equal steps in height cut a ball into bands of equal area, so the spikes spread
            // evenly. Four spikes get y 0.75, 0.25, -0.25 and -0.75; the half step keeps them off
            // the poles. Max guards the root against a tiny negative from rounding.
            double y = 1 - 2 * (i + 0.5) / spikes, radius = Math.Sqrt(Math.Max(0, 1 - y * y));
            (double sin, double cos) = Math.SinCos(GoldenAngle * i);
            // No normalizing is needed: radius was chosen so that radius² + y² is 1.
            Spike(b, new Triple(radius * cos, y, radius * sin), 0.3f, new(0.26f, 0.62f, 0.26f), 4, spikeColor);
        }
        return b.ToRoundMesh(name);
    }

    private static Mesh BuildExplosion()
    {
        MeshBuilder b = new();
        b.Blob((0.7, 0.7, 0.7), (0, 0.08, 0), Pal.Ember, 0.22, 31);
        for (int i = 0; i < 5; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / 5);
            // The balls stand 72 degrees apart, odd ones higher; as there are five, the last and
            // the first are both low.
            b.Blob((0.42, 0.42, 0.42), (0.26 * cos, i % 2 == 1 ? 0.22 : 0.12, 0.26 * sin), i % 2 == 1 ? Pal.Ember : Pal.Fire, 0.26, 37 + i, (0, 50 * i, 0));
        }
        b.Blob((0.42, 0.42, 0.42), (0, 0.12, 0), Pal.Flash, 0.22, 47, (0, 40, 0));
        b.Blob((0.44, 0.44, 0.44), (0.3, 0.46, -0.18), Pal.SmokeDark, 0.3, 59, (0, 70, 0));
        b.Blob((0.4, 0.4, 0.4), (-0.34, 0.54, 0.22), Pal.Smoke, 0.3, 71, (0, 130, 0));
        b.Blob((0.32, 0.32, 0.32), (0.05, 0.76, 0.05), Pal.SmokeDark, 0.3, 83, (0, 200, 0));
        for (int i = 0; i < 5; i++)
        {
            (double sin, double cos) = Math.SinCos(GoldenAngle * i);
            // The upward part cycles through 0.6, 0.8 and 1.0 against 0.7 sideways, so spikes rise
            // at about 41, 49 or 55 degrees. The lengths differ, and Spike needs length 1.
            Vector3 direction = Numbers.Normalize(new Triple(0.7 * cos, 0.6 + 0.2 * (i % 3), 0.7 * sin));
            Spike(b, direction, 0.42f, new(0.24f, 0.5f, 0.24f), 5, Pal.Fire);
        }
        return b.ToRoundMesh("Dvk_ExplosionBurst");
    }

    /// <summary>Fire before a muzzle, open at its far end, one metre long.</summary>
    private static Mesh BuildMuzzleCone()
    {
        MeshBuilder b = new();
        // The turn of -90 puts the tip at z 0, on the muzzle, and the open base at z 1.
        b.Cone((0.5, 1, 0.5), (0, 0, 0.5), 6, Pal.Flash, (-90, 0, 0), capped: false);
        return b.ToRoundMesh("Dvk_MuzzleCone");
    }

    private static Mesh BuildShockRing()
    {
        MeshBuilder b = new();
        b.Ring(1, 0.7, (0, 0, 0), 32, Pal.DustCoat);
        b.Ring(0.74, 0.9, (0, 0, 0), 28, Pal.Ember);
        return b.ToMesh("Dvk_ShockRing");
    }

    private static Mesh BuildSparkFan()
    {
        MeshBuilder b = new();
        b.Blob((0.34, 0.34, 0.34), (0, 0, 0), Pal.Flash, 0.22, 101);
        for (int i = 0; i < 7; i++)
        {
            // Depth runs from about 0.21 to 0.94, so every spark flies towards +z and none
            // sideways or back.
            double z = 0.15 + 0.85 * (i + 0.5) / 7, radius = Math.Sqrt(Math.Max(0, 1 - z * z));
            (double sin, double cos) = Math.SinCos(GoldenAngle * i);
            Spike(b, Numbers.Normalize(new Triple(radius * cos, radius * sin, z)), 0.34f, new(0.16f, 0.78f, 0.16f), 4, Pal.Ember);
        }
        return b.ToMesh("Dvk_SparkFan");
    }

    private static Mesh BuildEmberPuff()
    {
        MeshBuilder b = new();
        b.Blob((0.62, 0.62, 0.62), (0, 0, 0), Pal.Ember, 0.26, 127);
        b.Blob((0.4, 0.4, 0.4), (0.1, 0.14, -0.08), Pal.Fire, 0.28, 131, (0, 55, 0));
        return b.ToRoundMesh("Dvk_EmberPuff");
    }

    private static Mesh BuildDebrisShard()
    {
        MeshBuilder b = new();
        b.Taper((1, 0.34, 0.66), (0, 0, 0), (0.55, 0.7), Pal.Debris, Pal.Wreck, (12, 24, 8));
        b.Taper((0.5, 0.3, 0.5), (0.2, 0.16, -0.1), (0.6, 0.6), Pal.Wreck, Pal.Black, (-20, -35, 14));
        return b.ToMesh("Dvk_DebrisShard");
    }

    private static Mesh BuildSmokePuff()
    {
        MeshBuilder b = new();
        b.Blob((0.72, 0.72, 0.72), (0, 0, 0), Pal.Smoke, 0.3, 149);
        b.Blob((0.5, 0.5, 0.5), (0.18, 0.2, 0.1), Pal.SmokeLight, 0.32, 151, (0, 80, 0));
        b.Blob((0.44, 0.44, 0.44), (-0.22, 0.1, -0.14), Pal.SmokeLight, 0.32, 157, (0, 200, 0));
        return b.ToRoundMesh("Dvk_SmokePuff");
    }

    private static Mesh BuildScorchDecal() => BuildGroundPicture("Dvk_ScorchDecal", 1.2f);

    /// <summary>A level square that shows a whole texture.</summary>
    private static Mesh BuildGroundPicture(string name, float side)
    {
        float half = side / 2f;
        Mesh mesh = new(name);
        // Both triangles go round the same way, with their face upward; reversing the indices
        // would turn the picture to the ground. Texture u follows x and v follows z over the full
        // 0 to 1.
        mesh.Set([new(-half, 0, -half), new(-half, 0, half), new(half, 0, half), new(half, 0, -half)], null,
            [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [0, 1, 2, 0, 2, 3]);
        return mesh;
    }

    private static Mesh BuildFlameLick()
    {
        MeshBuilder b = new();
        b.Blob((0.74, 0.3, 0.74), (0, 0.12, 0), Pal.Ember, 0.26, 211);
        b.Blob((0.36, 0.3, 0.36), (0, 0.2, 0), Pal.Flash, 0.2, 223);
        // Five outer tongues, 72 degrees apart, get their height and lean from hashes of the
        // index, which breaks up the ring.
        for (int i = 0; i < 5; i++)
            Tongue(b, i * Math.Tau / 5 + 0.4, 0.22, 0.16, 0.62 + 0.3 * Noise.Hash01(307, i), 16 + 10 * Noise.Hash01(311, i), Pal.FlameRed);
        // The three inner tongues are taller, 0.9 to 1.14, and lean only 7 degrees, so the fire
        // rises to a point in the middle.
        for (int i = 0; i < 3; i++)
            Tongue(b, i * Math.Tau / 3 + 1.1, 0.1, 0.2, 0.9 + 0.12 * i, 7, Pal.Ember);
        b.Cone((0.28, 0.7, 0.28), (0, 0.52, 0), 5, Pal.Fire);
        return b.ToMesh("Dvk_FlameLick");
    }

    /// <summary>A flame that leans outward.</summary>
    private static void Tongue(MeshBuilder b, double angle, double radius, double foot, double height, double lean, int colour)
    {
        (double sin, double cos) = Math.SinCos(angle);
        // The tilt axis lies square to the outward direction. At angle 0 the flame stands on +x
        // and rolls by -lean, towards +x; at 90 degrees it stands on +z and pitches by +lean,
        // towards +z. Half the height is added because a cone is placed by its middle.
        b.Cone((0.3, height, 0.3), (radius * cos, foot + 0.5 * height, radius * sin), 5, colour, (lean * sin, 0, -lean * cos));
    }
}
