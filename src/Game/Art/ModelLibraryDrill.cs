/*
 * Builds two meshes for the ore mine: the whole plant, and the turning head as a mesh of its own.
 * BuildOreDrill hands one MeshBuilder through helpers that each add a part, and makes the mesh
 * when the last part is in. Parts round the well are placed from ground, while hopper, tank and
 * pump house have fixed places of their own. Heights are repeated as plain numbers in several
 * calls, so moving the derrick's floor or crown means working out the platform, lamp and cable
 * again.
 */
namespace Drovnik;

/// <summary>The ore drill: a lattice derrick over a well, with its conveyor, hopper, tank and pump house.</summary>
public sealed partial class ModelLibrary
{
    /// <summary>A square beam between two points.</summary>
    internal static void Strut(MeshBuilder b, Triple from, Triple to, double thickness, int colour)
    {
        Vector3 start = from, end = to;
        float length = Vector3.Distance(start, end);
        // A beam this short has no usable direction to lay the box along, so it is left out;
        // coinciding ends therefore add nothing.
        if (length >= 0.001f)
            b.Box(MeshBuilder.Along((start + end) / 2, end - start, new((float)thickness, length, (float)thickness)), colour);
    }

    /// <summary>
    /// A point on one corner edge of a square tower that narrows from its floor to its crown; <paramref name="t"/> is the
    /// part of its height.
    /// </summary>
    internal static Vector3 Leg(Vector3 centre, int sx, int sz, float t, float baseHalf, float topHalf, float floorY, float crownY)
    {
        // Heights outside the tower are pulled to its floor or crown, so the width below never
        // goes past baseHalf or topHalf.
        t = Math.Clamp(t, 0, 1);
        // Half the width shrinks in a straight line: from 1.7 to 0.42, t = 0.5 gives 1.7 - 1.28 *
        // 0.5 = 1.06.
        float half = baseHalf + (topHalf - baseHalf) * t;
        return centre + new Vector3(half * sx, floorY + (crownY - floorY) * t, half * sz);
    }

    private static Mesh BuildOreDrill(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // The well's own height is dropped, so the offsets added to ground are heights above y 0.
        Triple well = DrillWell, ground = (well.X, 0, well.Z);
        Apron(b, 8.4, 8.4, 0.18);

        // Plinth, deck, railing and steps round the well.
        b.Taper((3.9, 1.1, 3.9), ground + (0, 0.72, 0), (0.94, 0.94), Pal.ConcreteDark, Pal.ConcreteShadow);
        FootGrime(b, ground + (0, 0.18, 0), 3.9, 3.9, 0.45, Pal.ConcreteShadow, Pal.GrimeDark);
        b.Box((4.1, 0.14, 4.1), ground + (0, 1.32, 0), Pal.SteelDark);
        foreach (int k in Pair)
        {
            b.Box((4.1, 0.05, 0.14), ground + (0, 1.41, 2 * k), Pal.Hazard);
            b.Box((0.14, 0.05, 3.8), ground + (2 * k, 1.41, 0), Pal.Hazard);
        }
        // Five posts stand 0.95 apart from -1.9 to 1.9 along the +z and +x edges; the -x side
        // stays open for the steps.
        for (int j = 0; j < 5; j++)
        {
            b.Box((0.07, 0.9, 0.07), ground + (0.95 * j - 1.9, 1.85, 1.95), Pal.Hazard);
            b.Box((0.07, 0.9, 0.07), ground + (1.95, 1.85, 0.95 * j - 1.9), Pal.Hazard);
        }
        b.Box((3.9, 0.08, 0.08), ground + (0, 2.28, 1.95), Pal.HazardDark);
        b.Box((0.08, 0.08, 3.9), ground + (1.95, 2.28, 0), Pal.HazardDark);
        // Each step lies 0.28 lower and 0.45 further towards -z than the last, from y 1.1 down to
        // 0.26.
        for (int k = 0; k < 4; k++)
            b.Box((0.9, 0.14, 0.5), ground + (-2.35, 1.1 - 0.28 * k, 1.1 - 0.45 * k), Pal.Steel);

        Derrick(b, ground, p);
        // The height is the derrick's level 0.62: 1.39 + 8.81 * 0.62 = 6.8522, so the platform
        // rests on that ring of beams.
        b.Box((1.3, 0.1, 1), ground + (0.9, 6.8522, 0), Pal.SteelDark);
        b.Taper((1.4, 0.6, 1.4), ground + (0, 10.5, 0), (0.8, 0.8), Pal.Hazard, Pal.HazardDark);
        b.Cylinder(0.7, 0.22, ground + (0, 10.55, 0.75), 8, Pal.MetalDark, Pal.Brass, LengthWise);
        b.Box((0.26, 0.26, 0.26), ground + (0, 10.98, 0), Pal.LampRed);
        // Half way up the +x +z leg: 1.39 + 8.81 * 0.5 = 5.795, where the leg is 1.06 out; 1.14
        // sets the lamp just outside it.
        b.Box((0.18, 0.18, 0.18), ground + (1.14, 5.795, 1.14), Pal.LampRed);

        // Cable, travelling block and drill pipe.
        b.Cylinder(0.06, 7.01, ground + (0, 6.695, 0), 5, Pal.MetalLight, Pal.MetalMid);
        b.Taper((0.62, 0.9, 0.5), ground + (0, 6.1, 0), (0.7, 0.7), Pal.Hazard, Pal.HazardDark);
        b.Cylinder(0.26, 3.6, ground + (0, 4, 0), 6, Pal.MetalMid, Pal.MetalLight);

        // The foot moves with the well but the head is a fixed point within the hopper's rim, so
        // the belt still reaches the hopper if the well is moved.
        Conveyor(b, ground + (1.6, 1.55, -0.4), (1.9, 3.1, -2));
        Hopper(b, (2.5, 0, -2.2));
        StorageTank(b, (2.35, 0, 1.7), p);
        b.Cylinder(0.36, 2.3, (0.9, 1.05, 0.4), 8, Pal.Copper, Pal.MetalDark, OnAxle);
        Pipe(b, (0.9, 0.55, 0.9), 1.4, 0.28, Pal.MetalMid);

        // Pump house.
        b.Taper((2.4, 2.1, 2.2), (-2.6, 1.23, 2.55), (0.96, 0.96), Pal.Concrete, Pal.ConcreteDark);
        FootGrime(b, (-2.6, 0.18, 2.55), 2.4, 2.2, 0.45, Pal.ConcreteDark, Pal.ConcreteShadow);
        b.Box((2.6, 0.16, 2.4), (-2.6, 2.36, 2.55), Pal.SteelDark);
        RoofBand(b, (-2.6, 2.48, 2.55), 2.4, 2.2, p, 0.32);
        Windows(b, (-2.6, 1.53, 3.67), 2, 0.95, 0.72, 0.6, true, true);
        Windows(b, (-1.38, 1.53, 2.55), 1, 0.9, 0.9, 0.6, false, true);
        b.Box((0.7, 1.4, 0.1), (-3.1, 1.03, 3.65), Pal.WindowDark);
        Antenna(b, (-1.9, 2.44, 1.95), 2.2, Pal.Energy);

        Chevrons(b, (1.2, 0.19, 3.55), 2.8, 0.9, 4, 0.01);
        Drums(b, (-3.5, 0.19, -3.3), 0, 3, Pal.HazardDark);
        Livery(b, ground + (0, 0.9, 1.96), 2.6, p, true);
        FloodMast(b, (3.6, 0.19, -3.7), 3.6, 220);
        return b.ToMesh("Dvk_OreDrill" + suffix);
    }

    /// <summary>Four legs, and on four levels a ring of beams with diagonals that zigzag up each face.</summary>
    private static void Derrick(MeshBuilder b, Triple ground, TeamPalette p)
    {
        (int X, int Z)[] corners = [(-1, -1), (1, -1), (1, 1), (-1, 1)];
        // The remainder makes corner 4 the same as corner 0, which lets the fourth face close the
        // ring. The floor of 1.39 is the top of the deck: 1.32 plus half of 0.14.
        Triple Corner(int k, float t) => Leg(ground, corners[k % 4].X, corners[k % 4].Z, t, 1.7f, 0.42f, 1.39f, 10.2f);

        for (int k = 0; k < 4; k++)
            Strut(b, Corner(k, 0), Corner(k, 1), 0.22, Pal.Steel);
        // The first entry only gives the lowest diagonals their feet; rings start at the second,
        // since the loop starts at 1.
        float[] levels = [0, 0.18f, 0.4f, 0.62f, 0.82f];
        for (int i = 1; i < levels.Length; i++)
            for (int k = 0; k < 4; k++)
            {
                // Even levels carry the side's colour, so two of the four rings show it.
                Strut(b, Corner(k, levels[i]), Corner(k + 1, levels[i]), 0.12, i % 2 == 0 ? p.Mid : Pal.SteelDark);
                (int From, int To) rising = (i + k) % 2 == 1 ? (From: k, To: k + 1) : (From: k + 1, To: k);
                // Each diagonal starts at the leg where the one below it ended. On face 0 it goes
                // from corner 0 to 1 at level 1 and from 1 back to 0 at level 2; face 1 is
                // mirrored, so neighbours meet at their shared leg.
                Strut(b, Corner(rising.From, levels[i - 1]), Corner(rising.To, levels[i]), 0.08, Pal.SteelDark);
            }
    }

    /// <summary>An inclined belt with ore on it.</summary>
    private static void Conveyor(MeshBuilder b, Triple foot, Triple head)
    {
        Vector3 run = (Vector3)head - foot;
        Triple middle = (Vector3)foot + run / 2;
        float length = run.Length();
        double level = Math.Sqrt(run.X * run.X + run.Z * run.Z);
        // The boxes have their length on z, and a negative pitch lifts the +z end, hence the
        // minus. A run of (0, 1, 1) gives pitch -45 and yaw 0; Atan2 also copes with a level part
        // of zero.
        Triple slope = (-Math.Atan2(run.Y, level) * 180 / Math.PI, Math.Atan2(run.X, run.Z) * 180 / Math.PI, 0);
        b.Box((0.9, 0.18, length), middle, Pal.SteelDark, slope);
        // The belt is a little shorter than its frame, so the frame shows at both ends.
        b.Box((0.66, 0.06, 0.98 * length), middle + (0, 0.12, 0), Pal.Tread, slope);
        for (int k = 0; k < 4; k++)
        {
            // The lumps lie at 0.15, 0.37, 0.59 and 0.81 of the run, clear of both ends.
            double along = 0.15 + 0.22 * k;
            b.Blob((0.34, 0.26, 0.34), foot + (run.X * along, run.Y * along + 0.28, run.Z * along),
                k % 2 == 0 ? Pal.Ore : Pal.OreDark, 0.25, 311 + k, (37 * k, 53 * k, 0));
        }
        // The post drops straight from under the frame's middle to 0.18, the figure given to
        // Apron.
        Strut(b, middle + (0, -0.1, 0), (middle.X, 0.18, middle.Z), 0.14, Pal.Steel);
    }

    private static void Hopper(MeshBuilder b, Triple at)
    {
        foreach (int k in Pair)
            foreach (int l in Pair)
                b.Box((0.16, 2.2, 0.16), at + (0.7 * k, 1.1, 0.7 * l), Pal.Steel);
        // The bin widens from 1 at its foot to 1.8 at its mouth, the width of the rim plate above;
        // change both together.
        b.Taper((1, 1.3, 1), at + (0, 2.55, 0), (1.8, 1.8), Pal.Steel, Pal.SteelDark);
        b.Box((1.8, 0.08, 1.8), at + (0, 3.2, 0), Pal.SteelDark);
        b.Blob((1.55, 0.5, 1.55), at + (0, 3.3, 0), Pal.Ore, 0.2, 907);
        b.Blob((0.5, 0.42, 0.5), at + (0.3, 3.5, -0.2), Pal.OreGlow, 0.3, 908, (0, 40, 0));
        b.Blob((0.42, 0.34, 0.42), at + (-0.35, 3.45, 0.3), Pal.OreGlow, 0.3, 909, (0, 80, 0));
        b.Taper((0.5, 0.6, 0.5), at + (0, 1.25, 0), (0.8, 0.8), Pal.SteelDark, Pal.MetalDark);
        b.Blob((1.7, 0.7, 1.6), at + (0.1, 0.45, 0.1), Pal.OreDark, 0.25, 910);
        b.Blob((0.9, 0.55, 0.9), at + (-0.2, 0.75, 0.3), Pal.Ore, 0.3, 911);
    }

    private static void StorageTank(MeshBuilder b, Triple at, TeamPalette p)
    {
        b.Cylinder(2.5, 3.3, at + (0, 1.93, 0), 12, Pal.Steel, Pal.SteelDark);
        b.Cylinder(2.1, 0.3, at + (0, 3.68, 0), 12, Pal.SteelDark, Pal.MetalMid);
        // The bands are slightly wider than the 2.5 tank so that their faces do not coincide with
        // its wall. The accent band overlaps this one between 2.57 and 2.58 in height, and its
        // extra 0.01 keeps it in front there.
        b.Cylinder(2.56, 0.42, at + (0, 2.78, 0), 12, p.Mid, p.Mid);
        b.Cylinder(2.57, 0.08, at + (0, 2.54, 0), 12, p.Accent, p.Accent);
        b.Cylinder(2.6, 0.26, at + (0, 0.48, 0), 12, Pal.GrimeDark, Pal.GrimeDark);

        // Gauge on the left, ladder on the right.
        b.Box((0.08, 2.2, 0.26), at + (-1.27, 1.88, 0), Pal.WindowDark);
        // The glass spans 0.78 to 2.98 and the glowing strip 0.83 to 2.23, so the gauge reads
        // about two thirds full.
        b.Box((0.06, 1.4, 0.16), at + (-1.31, 1.53, 0), Pal.OreGlow);
        foreach (int k in Pair)
            b.Box((0.06, 3.3, 0.06), at + (1.28, 1.98, 0.22 * k), Pal.MetalMid);
        for (int i = 0; i < 7; i++)
            b.Box((0.06, 0.05, 0.44), at + (1.28, 0.58 + 0.46 * i, 0), Pal.MetalMid);
    }

    private static Mesh BuildDrillHead(TeamPalette p)
    {
        // Built round the y axis with its foot at y 0, so a turn about y keeps the head on its
        // spot.
        MeshBuilder b = new();
        b.Cylinder(2.3, 0.24, (0, 0.12, 0), 12, Pal.SteelDark, Pal.MetalMid);
        b.Cylinder(1.5, 0.08, (0, 0.27, 0), 12, Pal.MetalDark, Pal.Brass);
        for (int i = 0; i < 4; i++)
        {
            // The place and the piece are turned by the same angle, which keeps the long side of
            // each jaw pointing outward; the studs sit 45 degrees between them.
            b.Taper((1.1, 0.12, 0.3), new Triple(0.72, 0.33, 0).Turned(90 * i), (0.8, 0.9), Pal.Hazard, Pal.Hazard, (0, 90 * i, 0));
            b.Box((0.14, 0.1, 0.14), new Triple(0.95, 0.28, 0).Turned(90 * i + 45), Pal.MetalLight);
        }
        b.Box((0.52, 0.2, 0.52), (0, 0.42, 0), p.Mid);
        b.Box((0.26, 0.08, 0.26), (0, 0.54, 0), Pal.OreGlow);
        return b.ToMesh("Dvk_DrillHead");
    }
}
