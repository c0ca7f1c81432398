/*
 * Adds fittings that vehicle models share, such as tracks, camouflage, lamps, bins and cables, to
 * a MeshBuilder that the caller owns and later turns into a mesh. The methods return nothing and
 * keep no state between calls, so a model is the sum of the calls made on one builder. Small
 * fittings take a centre and a yaw: sideways and lengthwise offsets are turned by that yaw, and
 * the same yaw goes into each part's own rotation, so the fitting turns as one piece.
 */
namespace Drovnik;

/// <summary>The details that vehicles share. Yaw is in degrees about the vertical.</summary>
public sealed partial class ModelLibrary
{
    /// <summary>
    /// One whole track along z with its centre line at <paramref name="x"/>: running gear, wheels and, if asked for, the
    /// armoured skirt in the side's colours.
    /// </summary>
    internal static void TrackUnit(MeshBuilder b, double x, double length, double wheelRadius, int wheels, TeamPalette p, bool skirt)
    {
        double r = wheelRadius;
        b.Taper((0.46, 0.84 * r, length), (x, 0.42 * r, 0), (1, 0.99), Pal.Tread, Pal.Shadow);
        b.Taper((0.44, 0.16, 0.88 * length), (x, 2.05 * r, 0), (1, 0.99), Pal.Shadow, Pal.Tread);
        b.Taper((0.46, 0.18, 2.2 * r), (x, 1.25 * r, 0.47 * length), (1, 0.99), Pal.Tread, Pal.Shadow, (38, 0, 0));
        b.Taper((0.46, 0.18, 2.2 * r), (x, 1.25 * r, -0.47 * length), (1, 0.99), Pal.Tread, Pal.Shadow, (-38, 0, 0));

        b.Cylinder((2.1 * r, 0.26, 2.1 * r), (x, 1.15 * r, -0.48 * length), 8, Pal.MetalDark, Pal.MetalMid, OnAxle);
        for (int i = 0; i < 6; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.PI / 3);
            b.Box((0.28, 0.1, 0.1), (x, 1.15 * r + r * sin, r * cos - 0.48 * length), Pal.MetalDark);
        }
        b.Cylinder((1.75 * r, 0.24, 1.75 * r), (x, 1.1 * r, 0.48 * length), 8, Pal.MetalDark, Pal.MetalMid, OnAxle);

        for (int i = 0; i < wheels; i++)
        {
            // A single wheel is placed midway, because i / (wheels - 1.0) would be 0 / 0 and give
            // NaN. With 5 wheels and a length of 3.15, z runs from -1.04 to 1.04 in steps of about
            // 0.52.
            double t = wheels == 1 ? 0.5 : i / (wheels - 1.0);
            double z = (0.66 * t - 0.33) * length;
            b.Cylinder((1.9 * r, 0.3, 1.9 * r), (x, 0.92 * r, z), 8, Pal.MetalDark, Pal.Tread, OnAxle);
            b.Cylinder((0.8 * r, 0.08, 0.8 * r), (1.11 * x, 0.92 * r, z), 7, Pal.MetalMid, Pal.MetalLight, OnAxle);
        }
        for (int i = -1; i <= 1; i++)
            b.Cylinder((0.72 * r, 0.2, 0.72 * r), (x, 1.86 * r, 0.25 * length * i), 7, Pal.MetalDark, Pal.MetalMid, OnAxle);

        // Leaving here also drops the dust coat and the rear flap, not just the plate.
        if (!skirt)
            return;
        b.Taper((0.1, 1.5 * r, 0.86 * length), (1.06 * x, 2.05 * r, 0.06), (1, 1), p.Dark, p.Mid);
        b.Box((0.06, 0.16, 0.8 * length), (1.12 * x, 2.35 * r, 0.06), p.Accent);
        // The nudge follows the sign of x, so it points outwards on either side. The outer face
        // ends 0.055 + 0.012 - 0.05 = 0.017 beyond the plate, which keeps the two surfaces from
        // coinciding.
        b.Box((0.11, 0.46 * r, 0.87 * length), (1.06 * x + (x >= 0 ? 0.012 : -0.012), 1.52 * r, 0.06), Pal.DustCoat);
        b.Box((0.44, 1.6 * r, 0.08), (1.04 * x, 1.5 * r, -0.495 * length), Pal.Oil, (-12, 0, 0));
    }

    /// <summary>Flat patches of one colour, scattered over a rectangle; the same seed gives the same patches.</summary>
    internal static void Camo(MeshBuilder b, Triple centre, double sizeX, double sizeZ, int colour, int seed, int patches)
    {
        // The order of the draws below is part of the result: adding or moving one changes the
        // patches that follow. Raising the patch count keeps the earlier ones.
        Noise.Rng random = new(unchecked(seed * 7919 + 104729));
        (float cx, float cz) = ((float)centre.X, (float)centre.Z);
        float halfX = (float)sizeX / 2, halfZ = (float)sizeZ / 2, smaller = (float)Math.Min(sizeX, sizeZ);
        // Clamping cuts patches off at the rectangle's edge, and the 0.02 lift keeps them clear of
        // the surface at centre.Y. Sizes must not be negative, or Math.Clamp throws because its
        // minimum exceeds its maximum.
        Vector3 Inside(float x, float z) =>
            new(Math.Clamp(x, cx - halfX, cx + halfX), (float)centre.Y + 0.02f, Math.Clamp(z, cz - halfZ, cz + halfZ));

        // Allocated once outside the loop, since stack memory is released only when the method
        // returns. Six corners match the step of PI / 3 below.
        Span<Vector3> rim = stackalloc Vector3[6];
        for (int patch = 0; patch < patches; patch++)
        {
            float radius = smaller * random.Range(0.14f, 0.24f);
            float stretch = random.Range(1.1f, 2f);
            (float alongX, float alongZ) = random.Chance(0.5f) ? (stretch, 1f) : (1f, stretch);
            float x = cx + random.Range(-0.7f * halfX, 0.7f * halfX);
            float z = cz + random.Range(-0.7f * halfZ, 0.7f * halfZ);
            float phase = random.Range(0f, MathF.Tau);
            for (int j = 0; j < rim.Length; j++)
            {
                float reach = radius * random.Range(0.6f, 1.05f);
                (float sin, float cos) = MathF.SinCos(phase + j * MathF.PI / 3);
                rim[j] = Inside(x + alongX * cos * reach, z + alongZ * sin * reach);
            }
            // The modulo closes the fan from the last corner to the first. Taking the next corner
            // before the current one makes the cross product of the two edges point up; swapping
            // them would flip the triangle.
            for (int j = 0; j < rim.Length; j++)
                b.Tri(Inside(x, z), rim[(j + 1) % rim.Length], rim[j], colour);
        }
    }

    internal static void Headlight(MeshBuilder b, Triple at, double yaw)
    {
        b.Cylinder((0.22, 0.1, 0.22), at, 7, Pal.MetalDark, Pal.Glass, (90, yaw, 0));
        for (int i = -1; i <= 1; i++)
            b.Box((0.025, 0.24, 0.025), at + new Triple(0.09 * i, 0, 0.06).Turned(yaw), Pal.MetalMid, (0, yaw, 0));
    }

    internal static void StowageBin(MeshBuilder b, Triple at, double yaw, double length, int colour)
    {
        b.Taper((0.34, 0.3, length), at, (0.94, 0.98), colour, Pal.MetalDark, (0, yaw, 0));
        b.Box((0.36, 0.05, 0.96 * length), at + (0, 0.16, 0), Pal.MetalDark, (0, yaw, 0));
        foreach (int i in Pair)
            b.Box((0.38, 0.1, 0.05), at + new Triple(0, 0, 0.3 * i * length).Turned(yaw), Pal.MetalMid, (0, yaw, 0));
    }

    /// <summary>Spare links in a row.</summary>
    internal static void SpareTrack(MeshBuilder b, Triple at, double pitch, int count, double yaw)
    {
        // Subtracting (count - 1) / 2.0 centres the row on the given point. Five links at a pitch
        // of 0.3 sit at -0.6, -0.3, 0, 0.3 and 0.6; the 2.0 keeps the half step that even counts
        // need.
        for (int i = 0; i < count; i++)
            b.Box((0.82 * pitch, 0.12, 0.3), at + new Triple((i - (count - 1) / 2.0) * pitch, 0, 0).Turned(yaw), Pal.Tread, (0, yaw, 0));
    }

    internal static void SmokeDischargers(MeshBuilder b, Triple at, double yaw, int count, int colour)
    {
        for (int i = 0; i < count; i++)
            b.Cylinder((0.13, 0.3, 0.13), at + new Triple((i - (count - 1) / 2.0) * 0.17, 0, 0).Turned(yaw), 6, colour, Pal.Black, (62, yaw, 0));
    }

    internal static void TowCable(MeshBuilder b, Triple at, double length, double yaw)
    {
        b.Cylinder((0.09, length, 0.09), at, 6, Pal.MetalDark, Pal.MetalMid, (90, yaw, 0));
        foreach (int i in Pair)
            b.Cylinder((0.17, 0.1, 0.17), at + new Triple(0, 0, 0.46 * i * length).Turned(yaw), 6, Pal.Rust, Pal.MetalDark, (90, yaw, 0));
    }
}
