/*
 * Builds the meshes of the tank, scout and lancer, each as a body and a separate turret, and
 * one-piece wrecks for these and the truck. Every method fills its own MeshBuilder with primitives
 * and shared fittings, then returns the result of ToMesh, so the builds do not depend on each
 * other or on their order. Live models take the side's colours from the palette and add the suffix
 * to the mesh name, while wrecks take neither. The front is towards +z, where the guns and
 * headlights point. Paired parts are placed by a loop over Pair, whose value multiplies x and,
 * where needed, the yaw or roll.
 */
namespace Drovnik;

// The vehicles and soldiers of the first hour. Each is a hull and an upper part that turns on its own origin.
public sealed partial class ModelLibrary
{
    /// <summary>
    /// Builds the hull from the tracks upwards. Heights are absolute, so parts that rest on a plate
    /// have to be moved by hand when that plate changes.
    /// </summary>
    private static Mesh BuildTankBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            TrackUnit(b, 0.82 * s, 3.15, 0.26, 5, p, skirt: true);
        b.Taper((1.52, 0.52, 2.95), (0, 0.52, -0.05), (0.99, 1), p.Dark, p.Dark);
        b.Taper((1.96, 0.28, 2.5), (0, 0.9, -0.2), (0.94, 0.97), p.Dark, p.Mid);
        b.Taper((1.86, 0.22, 1.24), (0, 0.86, 1.28), (0.96, 1), p.Dark, p.Mid, (34, 0, 0));
        b.Taper((1.7, 0.2, 0.5), (0, 0.6, 1.66), (0.95, 1), p.Dark, p.Mid, (24, 0, 0));
        // The height is the top of the upper hull plate, 0.9 + 0.28 / 2 = 1.04. The rectangle is
        // smaller than the tapered top, so no patch hangs over the edge. Change these numbers
        // together with the plate.
        Camo(b, (0, 1.04, 0.2), 1.7, 1.5, p.Dark, 11, 4);
        SpareTrack(b, (0, 1.03, 1.44), 0.3, 5, 0);
        // Multiplying the roll by s as well as x makes the two stripes lean in opposite
        // directions, as a mirrored pair.
        foreach (int s in Pair)
            b.Box((0.5, 0.1, 0.06), (0.52 * s, 1.12, 1.12), p.Accent, (-56, 0, 24 * s));

        b.Taper((0.56, 0.1, 0.56), (-0.42, 1.06, 0.72), (0.86, 0.86), Pal.MetalMid, Pal.MetalDark);
        foreach (double x in (double[])[-0.58, -0.42, -0.26])
            b.Box((0.11, 0.06, 0.05), (x, 1.12, 0.92), Pal.Glass);
        b.Taper((1.7, 0.14, 1), (0, 1.06, -1.06), (0.97, 0.97), p.Dark, Pal.SteelDark);
        // The ribs sit at 1.15, just above the engine cover, whose top is at 1.06 + 0.07 = 1.13.
        Ribs(b, (0, 1.15, -1.06), 1.5, 0.86, 6, Pal.MetalDark, alongX: true);
        b.Taper((0.5, 0.24, 0.34), (0.62, 1.2, -1.5), (0.8, 0.8), Pal.Oil, Pal.SmokeDark);
        b.Cylinder((0.3, 0.36, 0.3), (-0.66, 1.2, -1.42), 7, Pal.MetalDark, Pal.SmokeDark, LengthWise);
        foreach (int s in Pair)
        {
            StowageBin(b, (1.06 * s, 1.06, -0.62), 0, 1, Pal.CamoGreenDark);
            TowCable(b, (1.06 * s, 1.02, 0.5), 1.1, 0);
            Headlight(b, (0.62 * s, 1.06, 1.65), 0);
            b.Box((0.16, 0.22, 0.12), (0.5 * s, 0.5, 1.86), Pal.MetalDark);
            b.Box((0.16, 0.2, 0.12), (0.5 * s, 0.52, -1.58), Pal.MetalDark);
        }
        b.Box((0.62, 0.22, 0.05), (0, 0.86, -1.56), Pal.Chalk);
        return b.ToMesh("Dvk_TankBody" + suffix);
    }

    /// <summary>
    /// Coordinates are relative to the turret's own origin, with the ring close to y = 0 and
    /// centred on x = z = 0. Keep that centre, or the turret will swing sideways when it turns.
    /// </summary>
    private static Mesh BuildTankTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder((1.34, 0.12, 1.34), (0, 0.03, 0), 10, Pal.MetalDark, p.Dark);
        b.Taper((1.34, 0.42, 1.6), (0, 0.28, -0.02), (0.78, 0.9), p.Dark, p.Mid);
        b.Taper((1.06, 0.2, 1.4), (0, 0.56, -0.06), (0.86, 0.92), p.Mid, p.Mid);
        // As on the hull, the height is the top of the plate below: 0.56 + 0.2 / 2 = 0.66.
        Camo(b, (0, 0.66, -0.06), 0.86, 1.24, p.Dark, 12, 3);
        foreach (int s in Pair)
            b.Taper((0.24, 0.46, 0.8), (0.5 * s, 0.34, 0.5), (0.8, 0.9), p.Dark, p.Mid, (0, 26 * s, 0));
        b.Taper((1.16, 0.36, 0.6), (0, 0.36, -0.95), (0.95, 0.98), p.Dark, p.Mid);
        b.Box((1, 0.06, 0.5), (0, 0.58, -1.06), Pal.MetalDark);
        b.Taper((0.5, 0.24, 0.36), (-0.2, 0.7, -1.06), (0.9, 0.9), Pal.Tarp, Pal.TarpDark, (0, 18, 0));
        b.Taper((0.34, 0.2, 0.3), (0.28, 0.68, -1.1), (0.9, 0.9), Pal.CamoTan, Pal.SandDark, (0, -12, 0));

        b.Taper((0.66, 0.44, 0.36), (0, 0.32, 0.86), (0.86, 0.9), Pal.MetalMid, Pal.MetalDark);
        // The gun's sections share the axis x = 0, y = 0.32 and overlap along z, so no gap shows.
        // The sleeve spans 1.0 to 2.0, the collar 1.89 to 2.15, the barrel 2.11 to 2.89 and the
        // muzzle 2.83 to 3.13. Changing one length means checking its neighbours.
        b.Cylinder((0.24, 1, 0.24), (0, 0.32, 1.5), 8, Pal.SteelDark, Pal.Steel, LengthWise);
        b.Cylinder((0.3, 0.26, 0.3), (0, 0.32, 2.02), 8, Pal.MetalDark, Pal.MetalMid, LengthWise);
        b.Cylinder((0.17, 0.78, 0.17), (0, 0.32, 2.5), 8, Pal.MetalMid, Pal.MetalLight, LengthWise);
        b.Cylinder((0.26, 0.3, 0.26), (0, 0.32, 2.98), 8, Pal.MetalDark, Pal.Black, LengthWise);
        foreach (int s in Pair)
            b.Box((0.08, 0.2, 0.32), (0.19 * s, 0.32, 2.98), Pal.MetalDark);
        b.Box((0.1, 0.1, 0.44), (0.28, 0.3, 1.06), Pal.Black);

        // This is the centre of the ring of vision blocks, not of the drum, which lies 0.04 lower.
        // The drum and the hatch repeat its x and z as literals, so move all three together.
        Triple cupola = (-0.28, 0.78, -0.28);
        b.Cylinder((0.62, 0.22, 0.62), (-0.28, 0.74, -0.28), 9, p.Dark, p.Mid);
        // Six blocks stand 60 degrees apart, the first facing forwards. The offset and the block
        // take the same yaw, so each faces outwards. At radius 0.3 with a depth of 0.05 they reach
        // 0.325, just proud of the drum's 0.31.
        for (int k = 0; k < 6; k++)
            b.Box((0.16, 0.08, 0.05), cupola + new Triple(0, 0, 0.3).Turned(60 * k), Pal.Glass, (0, 60 * k, 0));
        b.Cylinder((0.5, 0.06, 0.5), (-0.28, 0.87, -0.28), 9, Pal.MetalDark, p.Dark);
        b.Box((0.08, 0.08, 0.62), (-0.28, 0.98, -0.16), Pal.Black, (-6, 12, 0));
        b.Box((0.16, 0.14, 0.2), (-0.2, 0.94, -0.34), Pal.MetalDark);
        b.Cylinder((0.48, 0.1, 0.48), (0.34, 0.7, -0.34), 8, Pal.MetalMid, p.Dark);
        b.Taper((0.3, 0.22, 0.34), (0.4, 0.72, 0.3), (0.8, 0.8), Pal.SteelDark, Pal.Steel);
        b.Box((0.2, 0.12, 0.05), (0.4, 0.74, 0.47), Pal.Glass);
        // The yaw changes sign with the side, so the two banks splay apart instead of both turning
        // the same way.
        foreach (int s in Pair)
            SmokeDischargers(b, (0.62 * s, 0.42, 0.5), 22 * s, 4, p.Dark);
        b.Box((0.045, 0.95, 0.045), (-0.52, 1.1, -0.86), Pal.MetalDark, (8, 0, 6));
        b.Box((0.04, 0.7, 0.04), (0.5, 0.98, -0.9), Pal.MetalDark, (-6, 0, -9));
        foreach (int s in Pair)
            b.Box((0.08, 0.14, 0.08), (0.42 * s, 0.66, 0.62), Pal.MetalMid);
        b.Box((0.9, 0.16, 0.06), (0, 0.3, -1.24), p.Accent);
        return b.ToMesh("Dvk_TankTurret" + suffix);
    }

    /// <summary>
    /// Builds a six-wheeled hull with a cabin. The wheels have a radius of 0.38 and their centres
    /// at y = 0.38, so they just touch y = 0; a new diameter needs a new centre height.
    /// </summary>
    private static Mesh BuildScoutBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
        {
            foreach (double z in (double[])[-1.05, 0, 1.05])
            {
                b.Cylinder((0.76, 0.34, 0.76), (0.76 * s, 0.38, z), 9, Pal.Tread, Pal.Shadow, OnAxle);
                b.Cylinder((0.4, 0.1, 0.4), (0.87 * s, 0.38, z), 8, Pal.MetalMid, Pal.MetalLight, OnAxle);
                b.Box((0.26, 0.14, 0.2), (0.6 * s, 0.42, z), Pal.MetalDark);
            }
            b.Box((0.42, 0.08, 2.9), (0.78 * s, 0.74, -0.02), p.Dark);
        }
        b.Taper((1.44, 0.38, 2.6), (0, 0.6, -0.1), (1.02, 1), p.Dark, p.Mid);
        b.Taper((1.5, 0.26, 2.3), (0, 0.9, -0.2), (0.9, 0.96), p.Dark, p.Mid);
        b.Taper((1.4, 0.2, 0.9), (0, 0.82, 1.16), (0.9, 1), p.Dark, p.Mid, (46, 0, 0));
        b.Taper((1.24, 0.18, 0.44), (0, 0.58, 1.5), (0.9, 1), p.Dark, p.Mid, (18, 0, 0));
        // This rectangle covers the rear deck only. It ends at z = -0.86 + 0.4 = -0.46, just short
        // of the cabin's back at 0.16 - 0.6 = -0.44, so no patch runs under the cabin. The next
        // Camo call paints the cabin roof, at 1.14 + 0.16 = 1.3.
        Camo(b, (0, 1.03, -0.86), 1.3, 0.8, p.Dark, 21, 3);
        b.Taper((1.14, 0.32, 1.2), (0, 1.14, 0.16), (0.86, 0.92), p.Mid, p.Light);
        Camo(b, (0, 1.3, 0.16), 0.92, 1, p.Mid, 22, 3);
        b.Box((0.92, 0.24, 0.07), (0, 1.16, 0.78), Pal.Glass, (-22, 0, 0));
        // A yaw of 90 degrees turns the panes' 0.26 width along z, so that they lie in the cabin's
        // sides.
        foreach (int s in Pair)
            foreach (double z in (double[])[-0.24, 0.44])
                b.Box((0.26, 0.12, 0.06), (0.58 * s, 1.16, z), Pal.Glass, (0, 90, 0));
        foreach (int s in Pair)
        {
            Headlight(b, (0.5 * s, 0.74, 1.68), 0);
            StowageBin(b, (0.82 * s, 0.86, -0.9), 0, 0.8, Pal.CamoGreenDark);
            b.Box((0.06, 0.12, 1.1), (0.76 * s, 0.8, 0.62), p.Accent);
        }
        b.Cylinder((0.68, 0.24, 0.68), (0, 0.92, -1.42), 9, Pal.Tread, Pal.Shadow, OnAxle);
        // The hub is 0.02 longer than the spare tyre, so it shows by 0.01 on both faces.
        b.Cylinder((0.3, 0.26, 0.3), (0, 0.92, -1.42), 8, Pal.MetalMid, Pal.MetalLight, OnAxle);
        b.Cylinder((0.16, 0.8, 0.16), (-0.62, 1.34, -0.5), 6, Pal.SteelDark, Pal.MetalDark);
        b.Box((0.16, 0.5, 0.16), (0.66, 0.66, -1.2), Pal.Oil, OnAxle);
        return b.ToMesh("Dvk_ScoutBody" + suffix);
    }

    /// <summary>
    /// The gun runs along y = 0.34: the breech ends at z = 0.4, the barrel spans 0.35 to 1.21 and
    /// the muzzle 1.1 to 1.3. The overlaps hide the joints.
    /// </summary>
    private static Mesh BuildScoutTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder((0.66, 0.1, 0.66), (0, 0.04, 0), 8, Pal.MetalDark, Pal.MetalMid);
        b.Taper((0.54, 0.26, 0.62), (0, 0.2, -0.04), (0.82, 0.88), p.Dark, p.Mid);
        b.Taper((0.7, 0.34, 0.07), (0, 0.38, 0.3), (0.86, 1), p.Dark, p.Mid, (-14, 0, 0));
        b.Box((0.18, 0.14, 0.06), (0, 0.36, 0.34), Pal.Black);
        b.Box((0.16, 0.16, 0.4), (0, 0.34, 0.2), Pal.SteelDark);
        b.Cylinder((0.1, 0.86, 0.1), (0, 0.34, 0.78), 7, Pal.MetalDark, Pal.MetalMid, LengthWise);
        b.Cylinder((0.15, 0.2, 0.15), (0, 0.34, 1.2), 7, Pal.Oil, Pal.Black, LengthWise);
        b.Taper((0.2, 0.18, 0.28), (-0.28, 0.46, 0.02), (0.8, 0.8), Pal.SteelDark, Pal.Steel);
        b.Box((0.13, 0.1, 0.04), (-0.28, 0.48, 0.17), Pal.Glass);
        b.Taper((0.26, 0.24, 0.36), (0.28, 0.34, -0.14), (0.92, 0.94), Pal.CamoGreenDark, Pal.MetalDark);
        b.Box((0.035, 0.62, 0.035), (0.3, 0.72, -0.3), Pal.MetalDark, (9, 0, 7));
        b.Box((0.16, 0.1, 0.1), (-0.3, 0.3, -0.3), p.Accent);
        return b.ToMesh("Dvk_ScoutTurret" + suffix);
    }

    /// <summary>
    /// Builds its own simple tracks rather than calling TrackUnit, so changes to the shared track
    /// do not reach this model.
    /// </summary>
    private static Mesh BuildLancerBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
        {
            b.Taper((0.44, 0.52, 3.3), (0.8 * s, 0.32, -0.1), (0.9, 0.95), Pal.Tread, Pal.Shadow);
            // The four wheels stand at z = -1.21, -0.35, 0.51 and 1.37, all within the track
            // block, which spans -1.75 to 1.55.
            for (int i = 0; i < 4; i++)
                b.Cylinder((0.4, 0.15, 0.4), (0.8 * s, 0.28, -1.21 + 0.86 * i), 7, Pal.MetalDark, Pal.MetalMid, OnAxle);
        }
        b.Taper((1.95, 0.38, 3), (0, 0.72, -0.2), (0.9, 0.96), p.Dark, p.Mid);
        // The height is the hull plate's top, 0.72 + 0.38 / 2 = 0.91, and the rectangle stays
        // inside the tapered top.
        Camo(b, (0, 0.91, -0.2), 1.6, 2.6, p.Dark, 31, 5);
        b.Taper((1.8, 0.3, 0.8), (0, 0.66, 1.42), (0.92, 1), p.Dark, p.Mid, (24, 0, 0));
        foreach (int s in Pair)
        {
            // Here s itself is the x position, one unit from the centre line. The hull's half
            // width is 0.975, so the stripe is partly sunk into it and stands out to 1.05.
            b.Box((0.1, 0.14, 2.4), (s, 0.58, -0.3), p.Accent);
            b.Taper((0.5, 0.22, 0.7), (0.78 * s, 0.98, -1.25), (0.9, 0.9), Pal.MetalDark, Pal.MetalMid);
        }
        foreach (int s in Pair)
            b.Taper((0.55, 0.12, 1), (0.55 * s, 0.5, -1.85), (0.8, 1), Pal.MetalMid, Pal.MetalLight, (24, 0, 0));
        foreach (int s in Pair)
            b.Box((0.22, 0.15, 0.1), (0.62 * s, 0.86, 1.62), Pal.Glass);
        return b.ToMesh("Dvk_LancerBody" + suffix);
    }

    private static Mesh BuildLancerTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder((1.1, 0.14, 1.1), (0, 0.02, 0), 8, p.Dark, p.Dark);
        b.Taper((1.05, 0.48, 1.1), (0, 0.3, -0.2), (0.7, 0.8), p.Mid, p.Light);
        foreach (int s in Pair)
            b.Cylinder((0.34, 0.16, 0.34), (0.42 * s, 0.36, 0.28), 7, Pal.MetalDark, Pal.MetalMid, OnAxle);
        // The barrel spans z = 0.3 to 2.8 and the muzzle piece 2.65 to 3.07, both at y = 0.4. The
        // side plates below share the muzzle's centre and must move with it.
        b.Cylinder((0.16, 2.5, 0.16), (0, 0.4, 1.55), 7, Pal.MetalMid, Pal.MetalLight, LengthWise);
        b.Cylinder((0.3, 0.42, 0.3), (0, 0.4, 2.86), 7, Pal.MetalDark, Pal.Black, LengthWise);
        foreach (int s in Pair)
            b.Box((0.1, 0.22, 0.3), (0.19 * s, 0.4, 2.86), Pal.MetalDark);
        b.Box((0.3, 0.18, 0.4), (-0.3, 0.62, 0.1), Pal.MetalDark);
        b.Box((0.18, 0.14, 0.18), (0.3, 0.63, 0.2), Pal.Energy);
        b.Box((0.05, 0.95, 0.05), (0.34, 0.95, -0.5), Pal.MetalDark, (11, 0, 7));
        return b.ToMesh("Dvk_LancerTurret" + suffix);
    }

    // ---- what is left of them: burnt, and the same for every side

    private static Mesh BuildTankWreck()
    {
        // Hull and turret go into one mesh, so the turret of a wreck cannot turn. The uneven tilts
        // of the larger pieces make them look collapsed.
        MeshBuilder b = new();
        foreach (int s in Pair)
            b.Taper((0.46, 0.34, 2.8), (0.76 * s, 0.22, 0), (0.9, 0.9), Pal.Black, Pal.Shadow, (0, 0, 3 * s));
        b.Taper((1.85, 0.42, 2.5), (0, 0.55, -0.1), (0.8, 0.86), Pal.Wreck, Pal.Shadow, (3, 4, -5));
        b.Taper((1.1, 0.34, 1.2), (0.25, 0.86, -0.5), (0.7, 0.75), Pal.Shadow, Pal.Wreck, (-14, 28, 9));
        // The fallen gun is pitched 78 degrees, not 90, so it lies at a slant. Half its length is
        // 0.85, and 0.85 * cos 78 is about 0.18, so its lower end stays just above y = 0 with the
        // centre at 0.28.
        b.Cylinder((0.16, 1.7, 0.16), (1.15, 0.28, 0.9), 6, Pal.Wreck, Pal.Black, (78, 26, 0));
        b.Blob((0.9, 0.6, 0.9), (-0.35, 0.95, 0.35), Pal.Black, 0.28, 91, (0, 40, 0));
        return b.ToMesh("Dvk_TankWreck");
    }

    private static Mesh BuildScoutWreck()
    {
        MeshBuilder b = new();
        // With a radius of 0.275 and centres at 0.24, the wheels sink slightly below y = 0, as if
        // they had lost their shape.
        foreach (int s in Pair)
            b.Cylinder((0.55, 0.26, 0.55), (0.72 * s, 0.24, -0.85), 7, Pal.Black, Pal.Shadow, OnAxle);
        b.Taper((1.45, 0.34, 2.3), (0, 0.42, 0), (0.82, 0.88), Pal.Wreck, Pal.Shadow, (-6, 7, 4));
        b.Taper((1, 0.34, 0.9), (-0.15, 0.7, -0.3), (0.7, 0.72), Pal.Shadow, Pal.Wreck, (11, -22, -8));
        b.Blob((0.7, 0.5, 0.7), (0.3, 0.72, 0.5), Pal.Black, 0.3, 97, (0, 110, 0));
        return b.ToMesh("Dvk_ScoutWreck");
    }

    private static Mesh BuildLancerWreck()
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            b.Taper((0.44, 0.3, 3.1), (0.8 * s, 0.2, -0.15), (0.9, 0.9), Pal.Black, Pal.Shadow, (0, 0, 4 * s));
        b.Taper((1.9, 0.34, 2.8), (0, 0.5, -0.2), (0.86, 0.92), Pal.Wreck, Pal.Shadow, (-3, 5, 4));
        // At 84 degrees the barrel is almost flat: over its half length of 1.3 the height changes
        // by only about 0.14, so it lies across the hull.
        b.Cylinder((0.16, 2.6, 0.16), (0.4, 0.75, 0.5), 6, Pal.Wreck, Pal.Black, (84, 38, 0));
        b.Taper((1, 0.3, 1), (-0.2, 0.8, -0.7), (0.7, 0.75), Pal.Shadow, Pal.Wreck, (-16, 24, 11));
        b.Blob((0.85, 0.6, 0.85), (-0.3, 0.9, 0.3), Pal.Black, 0.28, 131, (0, 55, 0));
        return b.ToMesh("Dvk_LancerWreck");
    }

    private static Mesh BuildTruckWreck()
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            b.Cylinder((0.6, 0.26, 0.6), (0.8 * s, 0.24, -0.9), 7, Pal.Black, Pal.Shadow, OnAxle);
        b.Taper((1.55, 0.3, 3.2), (0, 0.44, 0), (0.9, 0.94), Pal.Wreck, Pal.Shadow, (-5, 6, 5));
        b.Taper((1.25, 0.45, 1.1), (0.1, 0.72, 1.1), (0.7, 0.75), Pal.Shadow, Pal.Wreck, (9, -14, -7));
        // The centre at x = -1.05 is outside the chassis, whose half width is 0.775, and the 62
        // degree roll tips this box onto its side next to it. Its lowest edge falls about 0.3
        // below y = 0, so it looks partly buried.
        b.Taper((1.2, 0.6, 1.5), (-1.05, 0.35, -1.15), (0.95, 0.98), Pal.Rust, Pal.Shadow, (0, 34, 62));
        b.Blob((0.75, 0.5, 0.75), (0.25, 0.8, -0.4), Pal.Black, 0.3, 173, (0, 95, 0));
        return b.ToMesh("Dvk_TruckWreck");
    }
}
