/*
 * Builds three defences, the gun turret, the anti-tank post and the machine gun nest, as pairs of
 * meshes: a fixed base and its weapon. The base stands on y = 0 and is dressed with shared helpers
 * such as Apron, Sandbags and Crates, which add to the builder they are given. The weapon has its
 * own origin on the axis it turns about, with the barrel towards +z, so whoever places it must set
 * it at the right height on the base. Parts overlap slightly where they meet, and moving one
 * usually means moving its neighbours.
 */
namespace Drovnik;

/// <summary>
/// The defences: an emplacement, and a weapon that turns on it about the vertical. At rest the weapon points forward.
/// </summary>
public sealed partial class ModelLibrary
{
    private static Mesh BuildGunTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // The slab is 0.17 thick, which is why the door, crates and sandbags below start at that
        // height.
        Apron(b, 6.2, 6.2, 0.17);

        // Stepped concrete drum with firing slits.
        b.Cylinder(5, 0.6, (0, 0.42, 0), 8, Pal.ConcreteDark, Pal.Concrete);
        // Each step begins 0.05 or 0.06 below the top of the one beneath it: the first ends at
        // 0.72 and this one starts at 0.67.
        b.Cylinder(4.1, 0.62, (0, 0.98, 0), 8, Pal.Concrete, Pal.ConcreteDark);
        b.Cylinder(3.2, 0.5, (0, 1.48, 0), 8, Pal.ConcreteShadow, Pal.Concrete);
        // The same angle is used twice: Turned carries the slit round the drum, and the rotation
        // turns the box so that it still faces outwards.
        for (int i = 0; i < 8; i++)
            b.Box((0.9, 0.24, 0.14), new Triple(0, 0.98, 1.98).Turned(45 * i), Pal.WindowDark, (0, 45 * i, 0));

        // Back door with its ladder.
        b.Box((1, 1.1, 0.14), (0, 0.72, -2.5), Pal.SteelDark);
        // The rungs are at 0.3, 0.58, 0.86 and 1.14, and just touch the outer face of the door at
        // z = -2.57.
        for (int i = 0; i < 4; i++)
            b.Box((0.5, 0.06, 0.06), (0, 0.3 + 0.28 * i, -2.6), Pal.MetalMid);
        b.Box((0.9, 0.5, 0.1), (-0.95, 1, -2.5), p.Mid);

        Crates(b, (2, 0.17, -2), 24, 611);
        b.Cylinder(0.2, 2, (-2.1, 0.8, 1), 6, Pal.MetalDark, Pal.MetalMid, (90, 22, 0));
        Sandbags(b, (0, 0.17, 2.7), 0, 3);
        Sandbags(b, (2.7, 0.17, 0), 90, 3);
        FloodMast(b, (-2.3, 0, -2.3), 4.4, 135);
        RoofBand(b, (0, 1.33, 0), 3.3, 3.3, p, 0.2);
        return b.ToMesh("Dvk_GunTurret" + suffix);
    }

    private static Mesh BuildGunTurretWeapon(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // The turning ring reaches 0.03 below the origin, so that no gap shows between it and the
        // roof.
        b.Cylinder(2.5, 0.24, (0, 0.09, 0), 10, Pal.SteelDark, Pal.Steel);
        b.Taper((2.3, 0.86, 2.5), (0, 0.62, -0.16), (0.66, 0.74), Pal.CamoGreen, Pal.CamoGreenDark);
        foreach (int k in Pair)
        {
            b.Box((0.14, 0.5, 1.8), (1.02 * k, 0.6, -0.2), Pal.SteelDark);
            b.Box((0.1, 0.24, 0.7), (1.06 * k, 0.72, -0.5), p.Mid);
        }

        // Mantlet, barrel and muzzle brake.
        b.Taper((1, 0.62, 0.5), (0, 0.6, 1.16), (0.85, 0.9), Pal.MetalMid, Pal.MetalDark);
        // Mantlet, barrel and brake share the axis y = 0.6 and must be moved together. The barrel
        // runs from z = 1.3, inside the mantlet, to 3.7, which is 0.2 inside the brake.
        b.Cylinder(0.26, 2.4, (0, 0.6, 2.5), 8, Pal.MetalMid, Pal.MetalLight, LengthWise);
        b.Cylinder(0.42, 0.56, (0, 0.6, 3.78), 8, Pal.MetalDark, Pal.Black, LengthWise);
        foreach (int k in Pair)
            b.Box((0.12, 0.3, 0.4), (0.3 * k, 0.6, 3.78), Pal.MetalDark);

        // Cupola and sight.
        b.Cylinder(0.8, 0.26, (-0.42, 1.14, -0.5), 8, Pal.SteelDark, Pal.Steel);
        b.Box((0.5, 0.24, 0.7), (0.5, 1.1, 0.2), Pal.MetalDark);
        b.Box((0.3, 0.16, 0.06), (0.5, 1.1, 0.56), Pal.Glass);
        Antenna(b, (-0.66, 1.04, -0.9), 1.5, Pal.LampRed);
        return b.ToMesh("Dvk_GunTurretWeapon" + suffix);
    }

    private static Mesh BuildAntiTankPost(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 7.4, 7, 0.17);

        // Low bunker with a sloped front.
        b.Taper((6.2, 1.1, 5.4), (0, 0.55, -0.3), (0.82, 0.84), Pal.ConcreteDark, Pal.Concrete);
        b.Taper((5, 0.7, 4.2), (0, 1.35, -0.6), (0.78, 0.8), Pal.Concrete, Pal.ConcreteShadow);
        b.Taper((5.4, 0.5, 1.9), (0, 1, 2.05), (0.94, 1), Pal.ConcreteShadow, Pal.ConcreteDark, (34, 0, 0));
        b.Box((3, 0.5, 0.16), (0, 1.16, 1.62), Pal.WindowDark, (30, 0, 0));
        // Seven stripes in alternating colours. The test against 0 also works for negative i,
        // where an odd number gives -1.
        for (int i = -3; i <= 3; i++)
            b.Box((0.34, 0.06, 1.1), (0.7 * i, 1.72, 1), i % 2 == 0 ? Pal.Hazard : Pal.HazardDark, (0, 32, 0));

        // Tank traps of three crossed beams.
        for (int i = -2; i <= 2; i++)
        {
            // Five traps, 1.45 apart, stand in a zigzag: those with even i at z = 3.2, the others
            // at 3.75.
            Triple at = (1.45 * i, 0, i % 2 == 0 ? 3.2 : 3.75);
            // The beams lean 52 degrees from upright and are turned 60 degrees from one another,
            // so that their ends point in six directions. The term 11 * i gives each trap a
            // slightly different turn. At a height of 0.52 the lower ends just reach the ground.
            for (int j = 0; j < 3; j++)
                b.Box((0.2, 1.5, 0.2), at + (0, 0.52, 0), Pal.ConcreteDark, (52, 11 * i + 60 * j, 0));
            b.Box((0.7, 0.16, 0.7), at + (0, 0.08, 0), Pal.ConcreteShadow);
        }

        Drums(b, (-2.9, 0, -2.4), 12, 2, Pal.CamoGreenDark);
        Crates(b, (2.7, 0, -2.2), -18, 733);
        Sandbags(b, (-3.2, 0.17, 0.6), 90, 4);
        BlastWall(b, (3.5, 0, 0.4), 90, 4.4, p);
        b.Box((2, 0.6, 0.12), (0, 0.9, -2.95), p.Mid);
        b.Box((2, 0.16, 0.1), (0, 0.5, -2.98), p.Accent);
        RoofBand(b, (0, 1.72, -0.6), 3.9, 3.4, p, 0.22);
        return b.ToMesh("Dvk_AntiTankPost" + suffix);
    }

    private static Mesh BuildAntiTankWeapon(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(1.7, 0.3, (0, 0.12, 0), 9, Pal.SteelDark, Pal.Steel);
        b.Taper((1.3, 0.5, 1.6), (0, 0.46, -0.3), (0.8, 0.85), Pal.CamoGreenDark, Pal.CamoGreen);

        // Gun shield.
        b.Taper((3.4, 1.3, 0.14), (0, 0.9, 0.62), (1, 1), Pal.CamoGreen, Pal.CamoGreenDark, (-12, 0, 0));
        b.Taper((3.2, 0.5, 0.12), (0, 1.58, 0.5), (0.9, 1), Pal.CamoGreenDark, Pal.CamoGreen, (-34, 0, 0));
        b.Box((0.62, 0.62, 0.1), (0, 0.92, 0.68), Pal.WindowDark);
        foreach (int k in Pair)
            b.Box((0.9, 0.2, 0.06), (1.1 * k, 0.72, 0.7), p.Mid, (0, 0, 28 * k));
        b.Box((0.8, 0.12, 0.08), (0, 1.42, 0.62), Pal.Glass);

        // Breech, barrel and muzzle brake.
        b.Box((0.6, 0.5, 1.2), (0, 0.92, 0.28), Pal.MetalDark);
        // Breech, barrel and brake share the axis y = 0.92. The barrel starts at z = 0.7 inside
        // the breech, which ends at 0.88, and runs through the shield to 4.5, inside the brake.
        b.Cylinder(0.22, 3.8, (0, 0.92, 2.6), 7, Pal.MetalMid, Pal.MetalLight, LengthWise);
        b.Cylinder(0.36, 0.52, (0, 0.92, 4.62), 7, Pal.MetalDark, Pal.Black, LengthWise);
        foreach (int k in Pair)
            b.Box((0.1, 0.26, 0.34), (0.21 * k, 0.92, 4.6), Pal.MetalDark);

        // Split trail and sight.
        foreach (int k in Pair)
        {
            // The sign of k mirrors the yaw as well as the place, so the legs spread towards the
            // back. The rear end comes to x = 0.5 + 1.2 * sin 14 = 0.79 and z = -2.5, where the
            // foot below is put; a change of length or angle has to move it too.
            b.Taper((0.2, 0.24, 2.4), (0.5 * k, 0.32, -1.35), (0.8, 1), Pal.CamoGreenDark, Pal.CamoGreen, (-8, -14 * k, 0));
            b.Box((0.42, 0.1, 0.6), (0.8 * k, 0.2, -2.5), Pal.MetalDark, (-24, -14 * k, 0));
        }
        b.Box((0.26, 0.34, 0.3), (-0.72, 1.12, 0.32), Pal.SteelDark);
        b.Box((0.16, 0.14, 0.14), (-0.72, 1.24, 0.5), Pal.Glass);
        return b.ToMesh("Dvk_AntiTankWeapon" + suffix);
    }

    private static Mesh BuildMachineGunNest(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(5, 0.18, (0, 0.09, 0), 10, Pal.Mud, Pal.DirtDark);
        b.Cylinder(3.5, 0.2, (0, 0.24, 0), 9, Pal.DirtDark, Pal.Dirt);

        // Sandbags all round but for the back, where a palisade stands.
        for (int i = 0; i < 12; i++)
        {
            // The angles run from -120 to 155 in steps of 25, with 0 at the front, which leaves 85
            // degrees open at the back.
            int angle = -120 + 25 * i;
            Sandbags(b, new Triple(0, 0.34, 1.85).Turned(angle), angle, 1);
            // A second layer on bags 0, 3, 6 and 9 only, turned 6 degrees further so that it
            // doesn't lie exactly in line.
            if (i % 3 == 0)
                Sandbags(b, new Triple(0, 0.9, 1.8).Turned(angle), angle + 6, 1);
        }
        for (int i = -2; i <= 2; i++)
            b.Box((0.22, 1.1, 0.22), (0.8 * i, 0.6, -2), Pal.BarkDark, (0, 6 * i, 0));
        b.Box((3.6, 0.14, 0.8), (0, 0.42, -1.7), Pal.Bark);

        // Tarpaulins on four poles.
        foreach (int i in Pair)
            foreach (int j in Pair)
                b.Box((0.12, 2.2, 0.12), (2.1 * i, 1.1, 2.1 * j), Pal.Bark, (-4 * j, 0, 4 * i));
        // The large sheet reaches past the poles, which stand 2.1 out and lean inwards by 4
        // degrees. The small one hangs 0.18 below it and is turned the other way.
        b.Taper((4.6, 0.1, 4.6), (0, 2.12, 0.1), (0.8, 0.8), Pal.Tarp, Pal.TarpDark, (0, 8, 0));
        b.Taper((2.6, 0.08, 2.4), (0.4, 1.94, -0.4), (0.8, 0.8), Pal.TarpDark, Pal.CamoGreenDark, (0, -22, 0));

        Crates(b, (-1.5, 0.34, -1.1), 22, 907);
        b.Box((0.5, 0.7, 0.34), (1.4, 0.62, -1.2), Pal.CamoGreenDark, (0, -16, 0));
        b.Box((0.8, 0.3, 0.4), (1, 0.5, -1.6), Pal.CamoTan, (0, 34, 0));
        Flag(b, (-2.2, 0, -1.9), 3, p, 20);
        return b.ToMesh("Dvk_MachineGunNest" + suffix);
    }

    private static Mesh BuildMachineGunWeapon(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // The origin is at the foot of the mount, unlike the two larger weapons, whose rings reach
        // below it.
        b.Cylinder(0.6, 0.32, (0, 0.16, 0), 8, Pal.SteelDark, Pal.Steel);
        b.Box((0.24, 0.4, 0.24), (0, 0.44, -0.06), Pal.MetalDark);
        b.Taper((1.5, 0.72, 0.09), (0, 0.86, 0.34), (0.86, 1), Pal.CamoGreenDark, Pal.CamoGreen, (-10, 0, 0));
        b.Box((0.34, 0.16, 0.07), (0, 0.94, 0.4), Pal.WindowDark);
        b.Box((0.36, 0.12, 0.05), (-0.5, 0.7, 0.4), p.Mid);

        // Receiver, and the barrel raised by 6 degrees.
        Triple barrel = (84, 0, 0);
        // A box already lies along z, so -6 raises it as much as 84 does an upright cylinder,
        // which needs 90 to lie level.
        b.Box((0.2, 0.22, 0.8), (0, 0.9, 0.06), Pal.Black, (-6, 0, 0));
        b.Cylinder(0.12, 0.86, (0, 0.94, 0.82), 6, Pal.MetalDark, Pal.MetalMid, barrel);
        for (int i = 0; i < 4; i++)
            b.Cylinder(0.17, 0.05, (0, 0.94, 0.56 + 0.2 * i), 6, Pal.MetalMid, Pal.MetalDark, barrel);
        // Set a little higher than the barrel's middle, because the barrel has risen by about 0.05
        // at this distance. It starts at z = 1.18 and covers the barrel's end near 1.25.
        b.Cylinder(0.19, 0.24, (0, 0.97, 1.3), 6, Pal.Oil, Pal.Black, barrel);

        // Ammunition, grips and back sight.
        b.Box((0.3, 0.28, 0.44), (0.28, 0.78, -0.02), Pal.CamoGreenDark);
        // The rounds climb in small steps from the box, x = 0.24, towards the receiver, x = 0.18,
        // and so look like a belt.
        for (int i = 0; i < 4; i++)
            b.Box((0.06, 0.05, 0.06), (0.24 - 0.02 * i, 0.88 + 0.02 * i, 0.06 + 0.03 * i), Pal.Brass, (0, 0, 14));
        foreach (int k in Pair)
            b.Box((0.06, 0.26, 0.06), (0.13 * k, 0.82, -0.4), Pal.BarkDark, (14, 0, 0));
        b.Box((0.08, 0.14, 0.06), (0, 1.04, -0.18), Pal.MetalDark);
        return b.ToMesh("Dvk_MachineGunWeapon" + suffix);
    }
}
