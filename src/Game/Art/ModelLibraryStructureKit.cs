namespace Drovnik;

/// <summary>
/// The details that buildings share, from aprons and windows to flood lights and oil drums. Yaw is in degrees about the
/// vertical; a row runs along its own x axis.
/// </summary>
public sealed partial class ModelLibrary
{
    /// <summary>The concrete slab under a building, with a darker border.</summary>
    internal static void Apron(MeshBuilder b, double x, double z, double y)
    {
        b.Taper((x, y, z), (0, y / 2, 0), (0.985, 0.985), Pal.ConcreteShadow, Pal.Concrete);
        foreach (int k in (int[])[1, -1])
            b.Box((x - 0.8, 0.01, 0.7), (0, y + 0.005, k * (z / 2 - 0.55)), Pal.ConcreteDark);
        foreach (int k in (int[])[1, -1])
            b.Box((0.7, 0.01, z - 2), (k * (x / 2 - 0.55), y + 0.005, 0), Pal.ConcreteDark);
    }

    /// <summary>Dirt at the foot of a block.</summary>
    internal static void FootGrime(MeshBuilder b, Triple baseCentre, double sizeX, double sizeZ, double height, int upper, int lower)
    {
        GrimeBand(b, baseCentre, sizeX, sizeZ, 0.21 * height, 0.42 * height, 0.035, lower);
        GrimeBand(b, baseCentre, sizeX, sizeZ, 0.71 * height, 0.58 * height, 0.021, upper);
    }

    /// <summary>Thin plates round the walls of a block, <paramref name="proud"/> thick.</summary>
    internal static void GrimeBand(MeshBuilder b, Triple baseCentre, double sizeX, double sizeZ, double y, double height, double proud, int colour)
    {
        foreach (int k in (int[])[1, -1])
            b.Box((sizeX + 2 * proud, height, proud), baseCentre + (0, y, k * (sizeZ + proud) / 2), colour);
        foreach (int k in (int[])[1, -1])
            b.Box((proud, height, sizeZ), baseCentre + (k * (sizeX + proud) / 2, y, 0), colour);
    }

    /// <summary>A pad with slanting hazard stripes.</summary>
    internal static void Chevrons(MeshBuilder b, Triple at, double width, double depth, int count, double y)
    {
        b.Box((width, 0.012, depth), at + (0, y, 0), Pal.AsphaltWorn);
        for (int i = 0; i < count; i++)
        {
            double t = count == 1 ? 0.5 : i / (count - 1.0);
            b.Box((0.42, 0.012, 0.94 * depth), at + (0.84 * width * (t - 0.5), 2 * y, 0), Pal.Hazard, (0, 34, 0));
        }
    }

    /// <summary>A row of windows in a wall that faces z, or x when <paramref name="axisX"/> is off.</summary>
    internal static void Windows(MeshBuilder b, Triple at, int count, double pitch, double w, double h, bool axisX, bool lit)
    {
        int pane = lit ? Pal.WindowLit : Pal.Glass;
        for (int i = 0; i < count; i++)
        {
            double offset = pitch * (i - (count - 1) / 2.0);
            if (axisX)
            {
                b.Box((w, h, 0.1), at + (offset, 0, 0), pane);
                b.Box((w + 0.16, h + 0.16, 0.06), at + (offset, 0, -0.02), Pal.WindowDark);
                continue;
            }
            b.Box((0.1, h, w), at + (0, 0, offset), pane);
            // Thinner than the pane, the frame stands behind it on either side of a building.
            b.Box((0.06, h + 0.16, w + 0.16), at + (0, 0, offset), Pal.WindowDark);
        }
    }

    /// <summary>Parallel ribs side by side along x, or along z when <paramref name="alongX"/> is off.</summary>
    internal static void Ribs(MeshBuilder b, Triple at, double span, double length, int count, int colour, bool alongX)
    {
        double step = span / count;
        for (int i = 0; i < count; i++)
        {
            double offset = step * (i - (count - 1) / 2.0);
            if (alongX)
                b.Box((0.42 * step, 0.16, length), at + (offset, 0, 0), colour);
            else
                b.Box((length, 0.16, 0.42 * step), at + (0, 0, offset), colour);
        }
    }

    internal static void Container(MeshBuilder b, Triple at, double yaw, double length, int colour, int trim)
    {
        b.Taper((length, 1.3, 1.5), at + (0, 0.65, 0), (0.99, 0.99), colour, trim, (0, yaw, 0));
        for (int j = -2; j <= 2; j++)
            b.Box((0.06 * length, 1.16, 1.56), at + new Triple(0.2 * length * j, 0.65, 0).Turned(yaw), trim, (0, yaw, 0));
        b.Box((0.98 * length, 0.06, 1.44), at + (0, 1.31, 0), Pal.MetalDark, (0, yaw, 0));
    }

    /// <summary>A heap of two to four wooden crates; the same seed gives the same heap.</summary>
    internal static void Crates(MeshBuilder b, Triple at, double yaw, int seed)
    {
        Noise.Rng random = new(seed);
        Span<(float Size, float X, float Z, float Top)> heap = stackalloc (float, float, float, float)[random.Range(2, 5)];
        for (int i = 0; i < heap.Length; i++)
        {
            float size = random.Range(0.62f, 0.95f);
            float x = random.Range(-0.7f, 0.7f);
            float z = random.Range(-0.7f, 0.7f);
            float lift = i == 0 ? 0 : random.Range(0f, 0.8f);
            float twist = random.Range(-25f, 25f);

            // A crate hangs no higher than the crates under it reach.
            float rest = 0f;
            foreach ((float Size, float X, float Z, float Top) below in heap[..i])
                if (Math.Max(Math.Abs(x - below.X), Math.Abs(z - below.Z)) < (size + below.Size) / 2)
                    rest = Math.Max(rest, below.Top);
            lift = Math.Min(lift, rest);
            heap[i] = (size, x, z, lift + size);

            Triple centre = at + new Triple(x, size / 2 + lift, z).Turned(yaw);
            b.Taper((size, size, size), centre, (0.97, 0.97), Pal.CrateWood, Pal.CrateWoodDark, (0, yaw + twist, 0));
            float bandTwist = random.Range(-25f, 25f);
            b.Box((1.02 * size, 0.14 * size, 1.02 * size), centre, Pal.CrateWoodDark, (0, yaw + bandTwist, 0));
        }
    }

    /// <summary>Oil drums in a staggered row that starts at <paramref name="at"/>.</summary>
    internal static void Drums(MeshBuilder b, Triple at, double yaw, int count, int colour)
    {
        for (int i = 0; i < count; i++)
        {
            Triple foot = at + new Triple(0.86 * i, 0, i % 2 == 1 ? 0.4 : 0).Turned(yaw);
            b.Cylinder(0.72, 1.1, foot + (0, 0.55, 0), 8, colour, Pal.MetalDark);
            b.Cylinder(0.76, 0.09, foot + (0, 0.78, 0), 8, Pal.MetalDark, Pal.MetalDark);
            b.Cylinder(0.76, 0.09, foot + (0, 0.34, 0), 8, Pal.MetalDark, Pal.MetalDark);
        }
    }

    /// <summary>A mast with two lamps that light the ground towards <paramref name="faceYaw"/>.</summary>
    internal static void FloodMast(MeshBuilder b, Triple at, double height, double faceYaw)
    {
        b.Box((0.62, 0.28, 0.62), at + (0, 0.14, 0), Pal.ConcreteDark, (0, faceYaw, 0));
        b.Cylinder(0.17, height, at + (0, height / 2, 0), 6, Pal.Steel, Pal.SteelDark);
        b.Box((1.05, 0.16, 0.3), at + (0, height - 0.25, 0), Pal.SteelDark, (0, faceYaw, 0));
        foreach (int k in Pair)
            b.Taper((0.42, 0.3, 0.26), at + new Triple(0.34 * k, height - 0.05, 0).Turned(faceYaw), (1.25, 1.25),
                Pal.MetalDark, Pal.LampWarm, (24, faceYaw, 0));
    }

    internal static void Antenna(MeshBuilder b, Triple at, double height, int tip)
    {
        b.Cylinder(0.1, height, at + (0, height / 2, 0), 5, Pal.MetalMid, Pal.MetalLight, (2, 0, 3));
        b.Box((0.2, 0.2, 0.2), at + (0, height + 0.1, 0), tip);
    }

    internal static void Flag(MeshBuilder b, Triple at, double height, TeamPalette p, double yaw)
    {
        b.Cylinder(0.13, height, at + (0, height / 2, 0), 6, Pal.MetalLight, Pal.MetalMid);
        b.Box((1.6, 0.95, 0.05), at + new Triple(0.85, height - 0.62, 0).Turned(yaw), p.Mid, (0, yaw, 0));
        b.Box((1.62, 0.2, 0.06), at + new Triple(0.85, height - 0.36, 0).Turned(yaw), p.Accent, (0, yaw, 0));
        b.Box((0.2, 0.2, 0.2), at + (0, height + 0.12, 0), Pal.Brass);
    }

    /// <summary>A row of concrete blocks, every second one capped in the side's colour.</summary>
    internal static void BlastWall(MeshBuilder b, Triple at, double yaw, double length, TeamPalette p)
    {
        int blocks = Math.Max(1, (int)Math.Round(length / 1.6));
        for (int i = 0; i < blocks; i++)
        {
            Triple foot = at + new Triple(1.6 * (i - (blocks - 1) / 2.0), 0, 0).Turned(yaw);
            b.Taper((1.5, 1.24, 0.44), foot + (0, 0.62, 0), (0.72, 0.62), Pal.Concrete, Pal.ConcreteDark, (0, yaw, 0));
            b.Box((1.32, 0.14, 0.5), foot + (0, 1.16, 0), i % 2 == 0 ? p.Mid : Pal.ConcreteShadow, (0, yaw, 0));
        }
    }

    /// <summary>A low wall, two bags high.</summary>
    internal static void Sandbags(MeshBuilder b, Triple at, double yaw, int count)
    {
        for (int i = 0; i < count; i++)
        {
            Triple foot = at + new Triple(1.05 * (i - (count - 1) / 2.0), 0, 0).Turned(yaw);
            b.Taper((1.05, 0.44, 0.62), foot + (0, 0.22, 0), (0.86, 0.86), Pal.CamoTan, Pal.SandDark, (0, yaw + 7 * i, 0));
            b.Taper((0.9, 0.38, 0.56), foot + (0, 0.62, 0), (0.86, 0.86), Pal.SandDark, Pal.CamoTan, (0, yaw - 9 * i, 0));
        }
    }

    /// <summary>A pipe along z with a flange near each end.</summary>
    internal static void Pipe(MeshBuilder b, Triple at, double length, double diameter, int colour)
    {
        b.Cylinder(diameter, length, at, 8, colour, Pal.MetalDark, LengthWise);
        foreach (int k in Pair)
            b.Cylinder(1.3 * diameter, 0.12, at + (0, 0, 0.42 * length * k), 8, Pal.MetalDark, Pal.MetalMid, LengthWise);
    }

    /// <summary>The side's colour round the edge of a roof.</summary>
    internal static void RoofBand(MeshBuilder b, Triple centre, double sizeX, double sizeZ, TeamPalette p, double thickness)
    {
        foreach (int k in Pair)
        {
            b.Box((sizeX, 0.1, thickness), centre + (0, 0, k * sizeZ / 2), p.Mid);
            b.Box((thickness, 0.1, sizeZ - 2 * thickness), centre + (k * sizeX / 2, 0, 0), p.Mid);
        }
        b.Box((2.4 * thickness, 0.1, 1.05 * thickness), centre + (1.6 * thickness - sizeX / 2, 0.02, sizeZ / 2), p.Accent);
    }

    /// <summary>A stripe with an emblem, on a wall that faces z, or x when <paramref name="facingZ"/> is off.</summary>
    internal static void Livery(MeshBuilder b, Triple at, double width, TeamPalette p, bool facingZ)
    {
        if (facingZ)
        {
            b.Box((width, 0.34, 0.1), at, p.Mid);
            b.Box((0.22 * width, 0.2, 0.12), at + (0, 0, 0.02), p.Accent);
        }
        else
        {
            b.Box((0.1, 0.34, width), at, p.Mid);
            b.Box((0.12, 0.2, 0.22 * width), at + (0.02, 0, 0), p.Accent);
        }
    }

    /// <summary>A flat white quad that faces up.</summary>
    internal static void AddFlatBar(MeshBuilder b, Triple centre, double sx, double sz) =>
        b.Quad(centre + (-sx / 2, 0, -sz / 2), centre + (-sx / 2, 0, sz / 2), centre + (sx / 2, 0, sz / 2), centre + (sx / 2, 0, -sz / 2), Pal.White);
}
