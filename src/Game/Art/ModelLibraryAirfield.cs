/*
 * Assembles the fixed mesh and the moving mesh of two buildings. Each builder fills its own
 * MeshBuilder, changes no field and returns one mesh; the moving ones are made round their own
 * pivot, so they can be turned without the building. Heights in the two halves therefore depend on
 * each other: a taller tower or pedestal calls for a higher mount.
 */
namespace Drovnik;

/// <summary>The airfield with the radar of its tower, and the anti-aircraft site with its launcher.</summary>
public sealed partial class ModelLibrary
{
    private static Mesh BuildAirfield(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 14, 12, 0.17);

        // Two helipads.
        foreach (int k in Pair)
        {
            Triple pad = (3.3 * k, 0, 2.4);
            // Disc and ring lie at 0.19 and 0.2, above the 0.17 used for things standing on the
            // apron; at equal heights they would flicker.
            b.Disc(4.8, pad + (0, 0.19, 0), 16, Pal.ConcreteShadow);
            b.Ring(4.4, 0.88, pad + (0, 0.2, 0), 16, Pal.Hazard);
            b.Box((0.24, 0.02, 1.6), pad + (-0.55, 0.2, 0), Pal.White);
            b.Box((0.24, 0.02, 1.6), pad + (0.55, 0.2, 0), Pal.White);
            b.Box((1.1, 0.02, 0.24), pad + (0, 0.2, 0), Pal.White);
            // Six lamps, 60 degrees apart, stand 2.5 from the middle, just outside the pad's edge
            // at 2.4.
            for (int j = 0; j < 6; j++)
                b.Box((0.16, 0.12, 0.16), pad + new Triple(2.5, 0.25, 0).Turned(-60 * j), j % 2 == 0 ? Pal.LampWarm : Pal.LampGreen);
        }

        // Hangar with its doors open.
        b.Taper((8.6, 3.2, 4.2), (1.6, 1.6, -3.6), (1, 1), Pal.Concrete, Pal.ConcreteDark);
        b.Taper((8.8, 0.8, 4.4), (1.6, 3.5, -3.6), (0.96, 0.5), p.Dark, p.Mid);
        Ribs(b, (1.6, 3.92, -3.6), 8.4, 1.9, 7, Pal.Roof, true);
        // The opening is a dark panel, not a hole. The wall's face is at z = -3.6 + 2.1 = -1.5,
        // and the panel reaches 0.05 in front of it.
        b.Box((6.4, 2.7, 0.06), (1.6, 1.45, -1.48), Pal.WindowDark);
        foreach (int k in Pair)
            b.Box((1.4, 2.8, 0.14), (1.6 + 3.9 * k, 1.45, -1.3), Pal.SteelDark, (0, 20 * k, 0));
        Livery(b, (1.6, 3, -1.4), 5, p, true);
        FootGrime(b, (1.6, 0, -3.6), 8.6, 4.2, 0.5, Pal.GrimeDark, Pal.ConcreteShadow);

        // Control tower; its mast reaches up to the radar.
        Triple tower = (-4.6, 0, -3.4);
        b.Taper((2, 6.4, 2), tower + (0, 3.2, 0), (0.86, 0.86), Pal.Concrete, Pal.ConcreteDark);
        // The shaft narrows upward, so the windows step back by 0.03 per row to stay about 0.02 in
        // front of the wall: at y = 4.6 the wall is 0.90 from the axis, the window 0.92.
        for (int i = -1; i <= 1; i++)
            Windows(b, tower + (0, 3.2 + 1.4 * i, 0.95 - 0.03 * i), 1, 0, 0.5, 0.4, true, true);
        b.Taper((2.8, 1.2, 2.8), tower + (0, 7, 0), (1.12, 1.12), Pal.WindowLit, Pal.Glass);
        b.Taper((3.2, 0.4, 3.2), tower + (0, 7.8, 0), (0.9, 0.9), p.Dark, p.Mid);
        // The mast ends at 8.35 + 0.55 = 8.9.
        b.Box((0.3, 1.1, 0.3), tower + (0, 8.35, 0), Pal.MetalDark);
        FootGrime(b, tower, 2, 2, 0.6, Pal.GrimeDark, Pal.ConcreteShadow);

        Drums(b, (4.9, 0.17, -1), 0, 3, Pal.Hazard);
        b.Cylinder(0.12, 4, (6.3, 2, 5.2), 5, Pal.MetalMid, Pal.MetalLight);
        // The turn of -90 points the cone along -z, its wide end at the pole.
        b.Cone(0.5, 1.4, (6.3, 3.8, 4.6), 6, Pal.Hazard, (-90, 0, 0));
        FloodMast(b, (-6.3, 0, 5.2), 5, 150);
        Flag(b, (-2.2, 0.17, -1.2), 5, p, 0);
        return b.ToMesh("Dvk_Airfield" + suffix);
    }

    private static Mesh BuildTowerRadar()
    {
        MeshBuilder b = new();
        b.Cylinder(0.2, 0.4, (0, 0.2, 0), 6, Pal.MetalMid, Pal.MetalLight);
        b.Taper((2.2, 0.32, 0.12), (0, 0.5, 0), (1, 1), Pal.Steel, Pal.SteelDark, (-10, 0, 0));
        b.Box((0.18, 0.18, 0.18), (0, 0.75, 0), Pal.LampRed);
        return b.ToMesh("Dvk_TowerRadar");
    }

    private static Mesh BuildSamSite(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 6.2, 6.2, 0.17);
        b.Cylinder(4.4, 0.5, (0, 0.4, 0), 10, Pal.ConcreteDark, Pal.Concrete);
        // Angles 45, 135, 225 and 315 put one stack at each corner, outside the pedestal's radius
        // of 2.2.
        for (int angle = 45; angle < 360; angle += 90)
            Sandbags(b, new Triple(0, 0.17, 2.6).Turned(angle), angle, 3);

        // Control cabin and generator.
        b.Taper((1.4, 1.3, 1.2), (-2.2, 0.8, -2), (0.94, 0.94), p.Dark, p.Mid);
        b.Box((0.8, 0.3, 0.05), (-2.2, 1, -1.38), Pal.WindowLit);
        Antenna(b, (-2.6, 1.45, -2.3), 1.6, Pal.LampRed);
        b.Box((1, 0.8, 0.8), (2.3, 0.6, -2.1), Pal.CamoGreenDark);
        RoofBand(b, (0, 0.66, 0), 2.9, 2.9, p, 0.16);
        return b.ToMesh("Dvk_SamSite" + suffix);
    }

    private static Mesh BuildSamLauncher(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // The base reaches 0.3 below the pivot, which hides the joint with the pedestal.
        b.Cylinder(2.2, 0.5, (0, -0.05, 0), 10, Pal.SteelDark, Pal.Steel);
        b.Taper((1.2, 0.6, 1), (0, 0.5, -0.2), (0.9, 0.9), p.Mid, p.Light);
        foreach (int i in Pair)
            for (int row = 0; row < 2; row++)
            {
                Triple missile = (0.5 * i, 0.42 * row, 0.1 * row);
                b.Cylinder(0.26, 2, missile + (0, 1, 0.3), 7, Pal.White, Pal.White, (45, 0, 0));
                // The tip is moved 0.8 up and 0.8 forward from the tube's middle, along the same
                // 45 degree line. That is 1.13 against a half length of 1, so the two overlap.
                b.Cone(0.26, 0.4, missile + (0, 1.8, 1.1), 7, Pal.Hazard, (45, 0, 0));
            }
        b.Taper((0.8, 0.6, 0.1), (0, 1.08, -0.4), (1, 1), Pal.Steel, Pal.SteelDark, (-20, 0, 0));
        b.Box((1, 0.06, 0.14), (0, 0.82, -0.2), p.Accent);
        return b.ToMesh("Dvk_SamLauncher" + suffix);
    }
}
