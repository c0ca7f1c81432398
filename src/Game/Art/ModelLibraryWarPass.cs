/*
 * Models four ground vehicles in code, each as a body, a turret and a wreck that become separate
 * meshes. A method starts its own MeshBuilder, adds coloured boxes, tapers and cylinders to it and
 * ends with ToMesh; none of the Build methods relies on another having run. Bodies and turrets
 * take the team's palette and add the caller's suffix to the mesh name, while wrecks have fixed
 * colours and a fixed name. Positions give the middle of a part, y is up, and guns and headlights
 * face positive z.
 */
namespace Drovnik;

// The ground vehicles of the war pass: Skyguard, Titan, Viper and Tempest.
public sealed partial class ModelLibrary
{
    private static Mesh BuildSkyguardBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
        {
            TrackUnit(b, 0.92 * s, 2.2, 0.28, 4, p, skirt: false);
            // The first number is a diameter: 0.92 with the middle at y 0.46 puts the lowest point
            // of the wheel at y 0. Change both together, or the wheel floats or sinks.
            b.Cylinder(0.92, 0.34, (0.9 * s, 0.46, 1.35), 9, Pal.Tread, Pal.Shadow, OnAxle);
            b.Cylinder(0.42, 0.1, (0.98 * s, 0.46, 1.35), 7, Pal.MetalMid, Pal.MetalLight, OnAxle);
        }
        b.Taper((2, 0.62, 2.5), (0, 0.86, -0.5), (0.96, 0.98), p.Dark, p.Mid);
        // The patches go at the height of the top face. The hull is 0.62 high around y 0.86, so
        // its top is at 1.17 and the patches are at 1.18. A hull that grows or moves needs its
        // Camo height worked out again.
        Camo(b, (0, 1.18, -0.5), 1.7, 2.1, p.Dark, 61, 4);
        b.Taper((1.7, 0.8, 0.9), (0, 1, 1), (0.86, 0.9), p.Mid, p.Light);
        b.Box((1.3, 0.3, 0.06), (0, 1.18, 1.47), Pal.Glass, (-24, 0, 0));
        b.Taper((1.5, 0.42, 0.8), (0, 0.72, 1.78), (0.86, 0.9), p.Dark, p.Mid, (10, 0, 0));
        b.Box((1.2, 0.28, 0.08), (0, 0.7, 2.19), Pal.Trim);
        foreach (int s in Pair)
        {
            Headlight(b, (0.56 * s, 0.9, 2.18), 0);
            b.Box((0.06, 0.18, 2.2), (1.02 * s, 1.12, -0.5), p.Accent);
        }
        foreach (int s in Pair)
            StowageBin(b, (-0.78 * s, 1.3, -1.45), 90, 0.9, Pal.CamoTan);
        return b.ToMesh("Dvk_SkyguardBody" + suffix);
    }

    /// <summary>
    /// Modelled around its own origin, with the base disc reaching from y 0 to 0.16, so the height
    /// of the mount on the body has to come from whoever places the mesh.
    /// </summary>
    private static Mesh BuildSkyguardTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(1.3, 0.16, (0, 0.08, 0), 10, Pal.MetalDark, Pal.MetalMid);
        b.Taper((1.2, 0.42, 1.1), (0, 0.36, 0), (0.84, 0.88), p.Mid, p.Light);
        foreach (int s in Pair)
        {
            // The block's -40 and the barrel's 50 are the same direction: a cylinder stands
            // upright before it is turned and the block lies along z, which is 90 degrees apart.
            // Both rise 40 degrees above level.
            b.Taper((0.26, 0.3, 0.8), (0.42 * s, 0.55, 0.1), (0.9, 0.9), Pal.MetalDark, Pal.MetalMid, (-40, 0, 0));
            b.Cylinder(0.12, 1.5, (0.42 * s, 0.98, 0.62), 7, Pal.MetalDark, Pal.MetalMid, (50, 0, 0));
            // The muzzle sits on the barrel's tip. Half the length, 0.75, along the tilt adds
            // about 0.48 to y and 0.57 to z, which leads from (0.98, 0.62) to (1.46, 1.2).
            b.Cylinder(0.18, 0.22, (0.42 * s, 1.46, 1.2), 7, Pal.Trim, Pal.MetalDark, (50, 0, 0));
        }
        b.Cylinder(0.12, 0.7, (0, 0.8, -0.45), 6, Pal.MetalMid, Pal.MetalLight);
        b.Taper((0.9, 0.46, 0.08), (0, 1.2, -0.45), (1, 1), Pal.Steel, Pal.SteelDark, (-12, 0, 0));
        b.Box((0.9, 0.05, 0.12), (0, 0.6, 0.02), p.Accent);
        return b.ToMesh("Dvk_SkyguardTurret" + suffix);
    }

    private static Mesh BuildTitanBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
        {
            // Two tracks run on each side, 0.6 apart from middle to middle. The inner one is the
            // longer, and only the outer one has a skirt.
            TrackUnit(b, 1.05 * s, 5.2, 0.36, 8, p, skirt: false);
            TrackUnit(b, 1.65 * s, 5, 0.36, 8, p, skirt: true);
        }
        b.Taper((2.9, 0.8, 5), (0, 0.78, 0), (0.99, 1), p.Dark, p.Dark);
        b.Taper((3.6, 0.42, 4.2), (0, 1.32, -0.3), (0.95, 0.97), p.Dark, p.Mid);
        Camo(b, (0, 1.53, -0.1), 3.2, 3.6, p.Dark, 81, 6);
        // This plate, the steel one over it and the accent stripe further down share the tilt of
        // 52 degrees and so stay parallel. A new slope has to go into all three.
        b.Taper((3.3, 0.3, 1.6), (0, 1.2, 2.1), (0.96, 1), p.Dark, p.Mid, (52, 0, 0));
        b.Taper((3, 0.18, 1.3), (0, 1.34, 2.5), (0.98, 1), Pal.SteelDark, Pal.Steel, (52, 0, 0));
        SpareTrack(b, (0, 0.92, 2.55), 0.34, 8, 0);
        b.Cylinder(0.44, 0.2, (0, 1.66, 2.6), 8, Pal.MetalDark, Pal.LampWarm, LengthWise);
        b.Taper((3.1, 0.26, 1.5), (0, 1.56, -1.9), (0.96, 0.98), p.Dark, Pal.MetalDark);
        // Counting from the middle spreads the slats evenly from x -1.14 to 1.14. A step of 0.38
        // and a width of 0.28 leave gaps of 0.1, and the whole row is 2.56 wide, which fits the
        // deck of 3.1.
        for (int j = -3; j <= 3; j++)
            b.Box((0.28, 0.05, 1.2), (0.38 * j, 1.7, -1.9), Pal.Trim, (-14, 0, 0));
        foreach (int s in Pair)
        {
            b.Cylinder(0.3, 0.5, (1.2 * s, 1.8, -2.5), 7, Pal.MetalDark, Pal.Black);
            StowageBin(b, (1.9 * s, 1.66, -0.6), 0, 1.6, Pal.CamoTan);
            Headlight(b, (1.4 * s, 1.66, 2.55), 0);
            b.Box((0.06, 0.3, 0.8), (1.7 * s, 1.66, 1.1), p.Light);
        }
        b.Box((2, 0.06, 0.18), (0, 1.46, 2.62), p.Accent, (52, 0, 0));
        return b.ToMesh("Dvk_TitanBody" + suffix);
    }

    private static Mesh BuildTitanTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(2.2, 0.16, (0, 0.07, 0), 12, Pal.MetalDark, Pal.MetalMid);
        b.Taper((2.6, 0.66, 2.8), (0, 0.46, -0.2), (0.82, 0.88), p.Mid, p.Light);
        Camo(b, (0, 0.8, -0.2), 2, 2.3, p.Mid, 82, 5);
        b.Taper((2.3, 0.56, 0.8), (0, 0.5, -1.8), (0.97, 1), p.Dark, Pal.MetalDark);
        foreach (int s in Pair)
        {
            b.Taper((0.62, 0.5, 0.5), (0.45 * s, 0.5, 1.3), (0.9, 0.95), Pal.MetalDark, Pal.MetalMid);
            // The barrel runs from z 1.4 to 4. Its rear end is inside the block before it, whose
            // front is at 1.55, so no gap shows, and the muzzle piece is centred on the tip.
            b.Cylinder(0.26, 2.6, (0.45 * s, 0.52, 2.7), 8, Pal.MetalDark, Pal.MetalMid, LengthWise);
            b.Cylinder(0.36, 0.5, (0.45 * s, 0.52, 2.3), 8, p.Dark, Pal.MetalDark, LengthWise);
            b.Cylinder(0.38, 0.34, (0.45 * s, 0.52, 4), 8, Pal.Trim, Pal.MetalDark, LengthWise);
            SmokeDischargers(b, (1.2 * s, 0.64, 0.8), 0, 4, p.Dark);
        }
        // It starts at y 0.76, a little below the roof at 0.79, so that it does not hover. Its
        // edge at x -1.05 only just stays on the tapered roof, which ends near -1.07.
        b.Cylinder(0.7, 0.28, (-0.7, 0.9, -0.5), 8, p.Dark, p.Mid);
        b.Box((1.5, 0.05, 0.16), (0, 0.8, 0.4), p.Accent);
        return b.ToMesh("Dvk_TitanTurret" + suffix);
    }

    private static Mesh BuildViperBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Taper((2.4, 0.5, 4), (0, 0.28, 0), (1.04, 1.04), Pal.Tread, Pal.Shadow);
        b.Taper((2.3, 0.46, 3.8), (0, 0.72, -0.1), (0.9, 0.92), p.Dark, p.Mid);
        b.Taper((2, 0.3, 0.9), (0, 0.74, 1.9), (0.8, 1), p.Mid, p.Light, (30, 0, 0));
        Camo(b, (0, 0.95, -0.3), 1.8, 2.6, p.Dark, 91, 4);
        foreach (int s in Pair)
        {
            // Disc, ring and bar are stacked in small steps: the disc's top is at y 0.99, the ring
            // at 1 and the bar's middle at 1.01. At equal heights their faces would coincide and
            // flicker.
            b.Cylinder(0.9, 0.06, (0.62 * s, 0.96, -1.1), 10, Pal.MetalDark, Pal.Black);
            b.Ring(0.95, 0.8, (0.62 * s, 1, -1.1), 12, Pal.Energy);
            // The angle takes the sign of the side too; otherwise both bars would turn the same
            // way instead of mirroring each other.
            b.Box((0.8, 0.03, 0.12), (0.62 * s, 1.01, -1.1), Pal.MetalMid, (0, 30 * s, 0));
            b.Box((0.06, 0.16, 3.2), (1.16 * s, 0.8, 0), p.Accent);
        }
        foreach (int s in Pair)
        {
            b.Cylinder(0.5, 0.4, (0.6 * s, 0.8, -2), 8, Pal.MetalDark, Pal.MetalMid, LengthWise);
            // The glowing disc ends at z -2.245, just behind the nozzle's end at -2.2. Moved
            // forward by 0.05 it would vanish inside the nozzle.
            b.Cylinder(0.36, 0.05, (0.6 * s, 0.8, -2.22), 8, Pal.Black, Pal.Energy, LengthWise);
        }
        return b.ToMesh("Dvk_ViperBody" + suffix);
    }

    private static Mesh BuildViperTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Taper((1.3, 0.44, 1.5), (0, 0.16, -0.1), (0.7, 0.76), p.Mid, p.Light);
        b.Taper((0.9, 0.2, 0.5), (0, 0.22, 0.8), (0.8, 0.9), p.Mid, p.Light, (20, 0, 0));
        // Reaches from z 0.55 to 2.45, so it begins within the turret's nose and ends within the
        // muzzle piece, which covers 2.3 to 2.5.
        b.Cylinder(0.14, 1.9, (0, 0.24, 1.5), 7, Pal.MetalDark, Pal.MetalMid, LengthWise);
        b.Cylinder(0.22, 0.2, (0, 0.24, 2.4), 7, Pal.Trim, Pal.MetalDark, LengthWise);
        b.Box((0.8, 0.04, 0.1), (0, 0.4, -0.1), p.Accent);
        b.Box((0.3, 0.12, 0.3), (0.4, 0.42, -0.4), Pal.Glass);
        return b.ToMesh("Dvk_ViperTurret" + suffix);
    }

    private static Mesh BuildTempestBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            TrackUnit(b, 1.12 * s, 4.4, 0.32, 7, p, skirt: true);
        b.Taper((2.1, 0.72, 4.3), (0, 0.72, 0), (0.98, 1), p.Dark, p.Mid);
        Camo(b, (0, 1.09, 0.3), 1.8, 3.2, p.Dark, 97, 5);
        b.Taper((1.9, 0.3, 0.8), (0, 0.88, 2.1), (0.9, 1), p.Dark, p.Mid, (40, 0, 0));
        foreach (int s in Pair)
            b.Box((0.08, 0.8, 0.08), (0.22 * s, 1.3, 2), Pal.MetalDark, (0, 0, 12 * s));
        b.Taper((1.8, 0.8, 0.14), (0, 0.5, -2.3), (0.9, 1), Pal.MetalDark, Pal.Trim, (30, 0, 0));
        foreach (int s in Pair)
        {
            StowageBin(b, (1.2 * s, 1.18, 0.9), 0, 1.4, Pal.CamoTan);
            Headlight(b, (0.7 * s, 1.1, 2.3), 0);
        }
        return b.ToMesh("Dvk_TempestBody" + suffix);
    }

    private static Mesh BuildTempestTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // Measured from upright, so the gun points 25 degrees above level. Barrel, muzzle and
        // sleeve share it, but their positions are worked out by hand along that line: from the
        // barrel's middle to the muzzle is 0.88 up and 1.9 forward. Another angle needs new
        // positions as well.
        Triple raised = (65, 0, 0);
        b.Taper((1.9, 1.2, 2.2), (0, 0.45, -0.3), (0.88, 0.92), p.Mid, p.Light);
        Camo(b, (0, 1.06, -0.3), 1.5, 1.8, p.Mid, 98, 3);
        // The same direction as the barrel, since 65 less 90 is -25.
        b.Taper((0.8, 0.6, 0.7), (0, 0.7, 0.95), (0.9, 0.95), Pal.MetalDark, Pal.MetalMid, (-25, 0, 0));
        b.Cylinder(0.28, 4.4, (0, 1.62, 2.8), 8, Pal.MetalDark, Pal.MetalMid, raised);
        b.Cylinder(0.42, 0.4, (0, 2.5, 4.7), 8, Pal.Trim, Pal.MetalDark, raised);
        b.Cylinder(0.4, 1.2, (0, 1.2, 1.9), 8, p.Dark, Pal.MetalDark, raised);
        b.Box((1.4, 0.05, 0.16), (0, 1.08, -0.2), p.Accent);
        // Stands on the roof, whose height is 0.45 plus half of 1.2.
        Antenna(b, (-0.7, 1.05, -1.2), 1.4, Pal.LampRed);
        return b.ToMesh("Dvk_TempestTurret" + suffix);
    }

    private static Mesh BuildSkyguardWreck()
    {
        MeshBuilder b = new();
        b.Taper((1.9, 0.6, 3.9), (0, 0.4, 0), (0.9, 0.86), Pal.Wreck, Pal.Scorch, (-6, 14, 9));
        b.Cylinder(0.14, 1.4, (0.9, 0.5, -0.5), 6, Pal.Wreck, Pal.Scorch, (70, 40, 0));
        // Lies partly in the ground: with a radius of 0.45 around y 0.3 it reaches down to -0.15.
        b.Cylinder(0.9, 0.3, (-0.7, 0.3, 1.4), 8, Pal.Tread, Pal.Black, OnAxle);
        return b.ToMesh("Dvk_SkyguardWreck");
    }

    private static Mesh BuildTitanWreck()
    {
        MeshBuilder b = new();
        b.Taper((3.6, 1, 5.2), (0, 0.6, 0), (0.9, 0.86), Pal.Wreck, Pal.Scorch, (5, 8, -7));
        b.Taper((2.4, 0.6, 2.6), (0.9, 1.3, -0.6), (0.8, 0.8), Pal.Scorch, Pal.Wreck, (-12, 34, 18));
        foreach (int s in Pair)
        {
            // Here the side only spreads the barrels and does not mirror them. They lie at x 1.4
            // and 2.2, turned by 22 and 38 degrees, both on the side to which the turret has
            // slipped.
            b.Cylinder(0.26, 2.4, (1.8 + 0.4 * s, 0.7, 1.8), 7, Pal.Wreck, Pal.Scorch, (78, 30 + 8 * s, 0));
            b.Box((1, 0.36, 4.8), (1.6 * s, 0.24, 0), Pal.Tread, (0, 4, 0));
        }
        return b.ToMesh("Dvk_TitanWreck");
    }

    private static Mesh BuildViperWreck()
    {
        MeshBuilder b = new();
        b.Taper((2.3, 0.5, 3.8), (0, 0.3, 0), (0.9, 0.9), Pal.Wreck, Pal.Scorch, (-8, 20, 12));
        // Shares the hull's turn of 20 degrees but not its lean, so it stays flat with its
        // underside at y 0.
        b.Taper((2.5, 0.24, 4), (0, 0.12, 0), (1, 1), Pal.Black, Pal.Tread, (0, 20, 0));
        b.Cylinder(0.14, 1.8, (1.4, 0.3, 1), 6, Pal.Wreck, Pal.Scorch, (80, 50, 0));
        return b.ToMesh("Dvk_ViperWreck");
    }

    private static Mesh BuildTempestWreck()
    {
        MeshBuilder b = new();
        b.Taper((2.2, 0.8, 4.4), (0, 0.45, 0), (0.9, 0.86), Pal.Wreck, Pal.Scorch, (4, -12, 8));
        b.Cylinder(0.28, 4.2, (-0.4, 0.6, 2.6), 7, Pal.Wreck, Pal.Scorch, (84, -18, 0));
        // Thrown clear of its seat: its middle at x 1.5 is beyond the hull's half width of 1.1,
        // and it is rolled over by 60 degrees.
        b.Taper((1.6, 0.8, 1.6), (1.5, 0.4, -1.3), (0.9, 0.9), Pal.Scorch, Pal.Wreck, (20, 50, 60));
        return b.ToMesh("Dvk_TempestWreck");
    }
}
