/*
 * Builds the bodies and turrets of four ground vehicles and the wrecks of three of them;
 * BuildWrecks gives the Warden the Collector's wreck. BuildUnits calls the body and turret
 * builders once per side with that side's palette, while the wrecks take no palette and are made
 * once for everyone. Bodies and wrecks count height from the ground, turrets from their own mount,
 * so y = 0 means something different in the two halves of a vehicle. No builder touches a field:
 * each works on its own MeshBuilder, which lets the sides be built in parallel.
 */
namespace Drovnik;

// The Bulwark assault tank, the Harrier recon car, the Javelin carrier and the Warden repair truck.
public sealed partial class ModelLibrary
{
    private static Mesh BuildBulwarkBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            TrackUnit(b, 1.12 * s, 4, 0.32, 7, p, skirt: true);
        b.Taper((2.05, 0.66, 3.8), (0, 0.62, -0.05), (0.99, 1), p.Dark, p.Dark);
        b.Taper((2.62, 0.32, 3.2), (0, 1.06, -0.25), (0.95, 0.97), p.Dark, p.Mid);
        // This is the top of the plate above: 1.06 + 0.32 / 2 = 1.22. Raise the plate and the
        // camouflage has to rise with it.
        Camo(b, (0, 1.22, 0.22), 2.3, 1.9, p.Dark, 41, 5);
        // A positive turn about x lowers the front edge, which makes the sloping bow. The angle of
        // 54 is repeated in the outer plate, the bolts and the accent stripe; change it in all of
        // them, or they no longer lie parallel.
        b.Taper((2.4, 0.26, 1.4), (0, 1, 1.5), (0.96, 1), p.Dark, p.Mid, (54, 0, 0));
        b.Taper((2.2, 0.16, 1.15), (0, 1.12, 1.86), (0.98, 1), Pal.SteelDark, Pal.Steel, (54, 0, 0));
        for (int j = -2; j <= 2; j++)
            b.Box((0.12, 0.1, 0.12), (0.42 * j, 1.26, 1.98), Pal.MetalMid, (54, 0, 0));
        SpareTrack(b, (0, 0.78, 1.86), 0.3, 6, 0);
        b.Taper((2.3, 0.24, 1.3), (0, 1.2, -1.42), (0.96, 0.98), p.Dark, Pal.MetalDark);
        // The slats are tilted the other way from the bow, front edge up. With a spacing of 0.4
        // and a width of 0.3 they leave gaps of 0.1.
        for (int j = -2; j <= 2; j++)
            b.Box((0.3, 0.05, 1.1), (0.4 * j, 1.34, -1.42), Pal.Trim, (-14, 0, 0));
        b.Taper((2, 0.5, 0.16), (0, 1.05, -1.98), (0.95, 0.95), Pal.Trim, Pal.MetalDark);
        foreach (int s in Pair)
        {
            b.Box((0.42, 0.07, 3), (1.28 * s, 1.2, 0.3), Pal.MetalDark);
            StowageBin(b, (1.3 * s, 1.34, -0.75), 0, 1, Pal.CamoTan);
            Headlight(b, (1.02 * s, 1.32, 2.02), 0);
        }
        TowCable(b, (0, 1.26, 0.55), 2.2, 90);
        b.Box((1.5, 0.06, 0.16), (0, 1.29, 1.99), p.Accent, (54, 0, 0));
        foreach (int s in Pair)
            b.Box((0.06, 0.24, 0.6), (-1.34 * s, 1.35, 0.9), p.Light);
        return b.ToMesh("Dvk_BulwarkBody" + suffix);
    }

    private static Mesh BuildBulwarkTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(1.5, 0.14, (0, 0.06, 0), 10, Pal.MetalDark, Pal.MetalMid);
        b.Taper((1.9, 0.52, 2), (0, 0.36, -0.1), (0.84, 0.9), p.Mid, p.Light);
        Camo(b, (0, 0.62, -0.1), 1.5, 1.7, p.Mid, 42, 4);
        b.Taper((1.6, 0.2, 0.75), (0, 0.34, 0.95), (0.86, 0.95), p.Mid, p.Light, (38, 0, 0));
        b.Taper((1.7, 0.44, 0.6), (0, 0.38, -1.16), (0.98, 1), p.Dark, Pal.MetalDark);
        for (int j = -1; j <= 1; j++)
            b.Box((0.4, 0.14, 0.5), (0.6 * j, 0.66, -1.2), Pal.CamoTan);
        b.Taper((1, 0.5, 0.34), (0, 0.4, 1.16), (0.9, 0.95), Pal.MetalDark, Pal.MetalMid);
        b.Cylinder(0.34, 1.3, (0, 0.42, 1.9), 9, Pal.MetalDark, Pal.MetalMid, LengthWise);
        // The muzzle brake covers the end of the barrel: the barrel stops at 1.9 + 0.65 = 2.55,
        // the brake runs from 2.34 to 2.70. The gun's visible tip is therefore at z = 2.70,
        // measured from the turret's pivot.
        b.Cylinder(0.44, 0.36, (0, 0.42, 2.52), 9, Pal.Trim, Pal.MetalDark, LengthWise);
        foreach (int s in Pair)
            b.Box((0.1, 0.2, 0.28), (0.26 * s, 0.42, 2.52), Pal.MetalDark);
        b.Cylinder(0.62, 0.24, (-0.5, 0.72, -0.32), 8, p.Dark, p.Mid);
        // Six vision blocks stand in a circle of 0.3 round the middle of the cupola, 60 degrees
        // apart.
        for (int k = 0; k < 6; k++)
        {
            (double sin, double cos) = Math.SinCos(k * Math.PI / 3);
            // Sine and cosine count the angle from +x towards +z, but a positive yaw turns +x
            // towards -z, hence the minus. For k = 1 the block stands 0.15 to the right and 0.26
            // forward, and needs a yaw of -60 to point outward.
            b.Box((0.16, 0.09, 0.05), (-0.5 + 0.3 * cos, 0.76, -0.32 + 0.3 * sin), Pal.Glass, (0, -60 * k, 0));
        }
        foreach (int s in Pair)
            SmokeDischargers(b, (0.86 * s, 0.5, 0.72), 0, 4, p.Dark);
        b.Box((1.1, 0.05, 0.14), (0, 0.63, 0.2), p.Accent);
        return b.ToMesh("Dvk_BulwarkTurret" + suffix);
    }

    private static Mesh BuildHarrierBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            foreach (int end in Pair)
            {
                double z = 1.05 * end;
                // The wheel's middle is at half its diameter, 0.42, so it just touches the ground.
                // A larger wheel needs a higher axle.
                b.Cylinder(0.84, 0.36, (0.78 * s, 0.42, z), 9, Pal.Tread, Pal.Shadow, OnAxle);
                b.Cylinder(0.4, 0.1, (0.84 * s, 0.42, z), 7, Pal.MetalMid, Pal.MetalLight, OnAxle);
                b.Box((0.42, 0.08, 0.14), (0.5 * s, 0.44, z), Pal.MetalDark, (0, 0, 8 * s));
            }
        b.Taper((1.32, 0.2, 2.9), (0, 0.62, 0), (0.98, 1), p.Dark, p.Mid);
        foreach (int s in Pair)
            b.Taper((0.12, 0.28, 2.6), (0.62 * s, 0.82, -0.05), (0.9, 1), p.Mid, p.Light);
        b.Taper((1.28, 0.24, 0.9), (0, 0.84, 1.15), (0.9, 0.95), p.Mid, p.Light, (8, 0, 0));
        b.Box((1.1, 0.3, 0.1), (0, 0.8, 1.62), Pal.Trim);
        foreach (double x in (double[])[-0.3, 0, 0.3])
            b.Box((0.16, 0.26, 0.05), (x, 0.8, 1.66), Pal.MetalDark);
        b.Cylinder(0.68, 0.2, (0, 0.86, -1.62), 8, Pal.Tread, Pal.MetalDark, OnAxle);
        foreach (int s in Pair)
            Headlight(b, (0.42 * s, 0.98, 1.6), 0);
        foreach (int s in Pair)
            b.Taper((0.34, 0.3, 0.3), (0.3 * s, 0.87, 0.1), (0.8, 0.9), Pal.Tarp, Pal.TarpDark);
        b.Box((1.1, 0.2, 0.12), (0, 0.98, 0.62), Pal.Trim, (-18, 0, 0));

        // The four posts of the roll cage end at 1.28 + 0.31 = 1.59, and the bars at 1.58 run
        // through their tops. The bar along z is 1.2 long, enough to reach past both cross bars at
        // ±0.55.
        foreach (int s in Pair)
            foreach (int end in Pair)
                b.Cylinder(0.09, 0.62, (0.6 * s, 1.28, 0.55 * end), 5, Pal.MetalMid, Pal.MetalLight);
        foreach (int end in Pair)
            b.Box((1.28, 0.09, 0.09), (0, 1.58, 0.55 * end), Pal.MetalMid);
        b.Box((0.09, 0.09, 1.2), (0, 1.58, 0), Pal.MetalMid);
        foreach (int s in Pair)
            b.Box((0.05, 0.16, 0.9), (-0.68 * s, 1.05, -0.4), p.Accent);
        return b.ToMesh("Dvk_HarrierBody" + suffix);
    }

    private static Mesh BuildHarrierTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(0.5, 0.1, (0, 0.05, 0), 8, Pal.MetalDark, Pal.MetalMid);
        b.Cylinder(0.34, 0.3, (0, 0.24, -0.06), 8, Pal.SteelDark, Pal.Steel);
        b.Cylinder(0.44, 0.2, (0, 0.5, -0.06), 9, Pal.MetalMid, Pal.MetalLight);
        // Wider but lower than the drum it shares a middle with, this one shows as a glowing band
        // round it.
        b.Cylinder(0.47, 0.09, (0, 0.5, -0.06), 9, Pal.Energy, Pal.Glass);
        b.Cylinder(0.03, 0.8, (0, 0.98, -0.06), 4, Pal.MetalMid, Pal.MetalLight, (6, 0, 3));
        b.Box((0.14, 0.12, 0.5), (0.3, 0.36, 0.2), Pal.Black);
        // The gun sits 0.3 to the right, so it clears the sensor mast that stands in the middle.
        b.Cylinder(0.06, 0.62, (0.3, 0.38, 0.72), 5, Pal.MetalDark, Pal.Black, LengthWise);
        b.Box((0.2, 0.16, 0.22), (0.3, 0.24, 0.06), Pal.CamoTan);
        b.Box((0.3, 0.05, 0.3), (0, 0.64, -0.06), p.Accent);
        return b.ToMesh("Dvk_HarrierTurret" + suffix);
    }

    private static Mesh BuildJavelinBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            TrackUnit(b, 0.76 * s, 2.75, 0.22, 5, p, skirt: false);
        b.Taper((1.42, 0.46, 2.7), (0, 0.5, 0), (0.98, 1), p.Dark, p.Dark);
        b.Taper((1.62, 0.22, 2.4), (0, 0.82, -0.15), (0.95, 0.98), p.Dark, p.Mid);
        b.Taper((1.3, 0.44, 0.9), (0, 1.14, 0.95), (0.84, 0.9), p.Mid, p.Light);
        // The negative turn leans the top of the windscreen back, towards the cab.
        b.Box((1.06, 0.34, 0.08), (0, 1.2, 1.4), Pal.Glass, (-24, 0, 0));
        b.Taper((1.36, 0.16, 0.7), (0, 0.86, 1.5), (0.94, 1), p.Dark, p.Mid, (40, 0, 0));
        b.Box((1.5, 0.1, 1.5), (0, 0.96, -0.55), Pal.Trim);
        foreach (int s in Pair)
        {
            b.Cylinder(0.26, 1.5, (0.86 * s, 1, -0.5), 7, Pal.CamoTan, Pal.Tarp, LengthWise);
            b.Box((0.3, 0.05, 1.2), (0.86 * s, 1.14, -0.5), Pal.Webbing);
        }
        // The values of Pair serve as coordinates themselves here: the four brackets stand at x =
        // ±1 and z = ±1. Only the roll is mirrored, by s.
        foreach (int s in Pair)
            foreach (int end in Pair)
                b.Box((0.36, 0.12, 0.24), (s, 0.5, end), Pal.MetalDark, (0, 0, 24 * s));
        foreach (int s in Pair)
            Headlight(b, (0.56 * s, 0.84, 1.72), 0);
        b.Box((0.9, 0.05, 0.14), (0, 1.38, 0.72), p.Accent);
        return b.ToMesh("Dvk_JavelinBody" + suffix);
    }

    private static Mesh BuildJavelinTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(0.86, 0.12, (0, 0.06, 0), 9, Pal.MetalDark, Pal.MetalMid);
        b.Taper((0.8, 0.3, 0.86), (0, 0.26, -0.1), (0.86, 0.9), p.Dark, p.Mid);
        foreach (int s in Pair)
            b.Box((0.12, 0.5, 0.14), (0.42 * s, 0.5, -0.24), Pal.MetalMid, (-22, 0, 0));

        // The box is raised by twelve degrees, and its six tubes with it.
        Triple middle = (0, 0.78, 0.06), raised = (-12, 0, 0);
        // A negative turn about x raises the front. Box, back plate and accent plate share this
        // angle; the tubes get theirs separately, below.
        b.Taper((1.28, 0.56, 0.92), middle, (1, 1), p.Mid, p.Light, raised);
        foreach (int row in Pair)
            foreach (double x in (double[])[-0.38, 0, 0.38])
            {
                // The mouth is set out on the level box and then turned with it about its middle.
                // At z = 0.5 it lies 0.04 in front of the box's face at 0.46. For x = 0 in the
                // upper row, (0, 0.12, 0.5) becomes about (0, 0.22, 0.46), so the mouth ends up at
                // (0, 1.00, 0.52). Added without the turn, the tubes would miss the tilted face.
                Triple mouth = middle + (Triple)Vector3.Transform(new Vector3((float)x, 0.12f * row, 0.5f), Numbers.Euler(raised));
                // 78 is 90 - 12: the cylinder is laid along z and then raised with the box. If the
                // box's angle changes, this one and the collar's must change too.
                b.Cylinder(0.3, 0.12, mouth, 7, Pal.Black, Pal.SmokeDark, (78, 0, 0));
                // The collar is wider than the tube and stops about 0.02 behind its end, so the
                // black mouth stands out of a metal rim.
                b.Cylinder(0.34, 0.04, mouth + (0, 0, 0.02), 7, Pal.MetalDark, Pal.MetalMid, (78, 0, 0));
            }
        b.Taper((1.32, 0.62, 0.1), (0, 0.76, -0.5), (1, 1), Pal.SteelDark, Pal.Steel, raised);
        b.Box((0.22, 0.2, 0.3), (0.74, 0.62, 0.24), Pal.SteelDark);
        b.Box((0.16, 0.12, 0.05), (0.74, 0.62, 0.4), Pal.Glass);
        b.Box((1, 0.05, 0.86), (0, 1.08, 0.06), p.Accent, raised);
        return b.ToMesh("Dvk_JavelinTurret" + suffix);
    }

    private static Mesh BuildWardenBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
            foreach (double z in (double[])[1.15, 0, -1.15])
            {
                b.Cylinder(0.78, 0.3, (0.84 * s, 0.4, z), 9, Pal.Tread, Pal.Shadow, OnAxle);
                b.Cylinder(0.36, 0.08, (0.9 * s, 0.4, z), 7, Pal.MetalMid, Pal.MetalLight, OnAxle);
            }
        b.Taper((1.6, 0.26, 3.5), (0, 0.64, -0.1), (0.97, 0.99), Pal.MetalDark, p.Dark);
        b.Taper((1.5, 0.66, 1.15), (0, 1.08, 1.25), (0.88, 0.92), p.Mid, p.Light);
        b.Box((1.22, 0.4, 0.09), (0, 1.16, 1.82), Pal.Glass, (-18, 0, 0));
        b.Taper((1.58, 0.86, 2.1), (0, 1.2, -0.8), (0.98, 1), p.Dark, p.Mid);
        // Three locker doors on each side, 0.62 apart and 0.52 wide, leave gaps of 0.1. They stick
        // out 0.04 from the wall at 0.79, or they would be hidden in it.
        foreach (int s in Pair)
            foreach (double z in (double[])[-1.42, -0.8, -0.18])
                b.Box((0.06, 0.7, 0.52), (0.8 * s, 1.2, z), Pal.SteelDark);
        b.Box((1.3, 0.07, 0.5), (0, 0.86, -1.94), Pal.MetalMid, (20, 0, 0));
        b.Taper((0.6, 0.36, 0.8), (-0.36, 1.74, -1.2), (0.9, 0.94), Pal.Trim, Pal.MetalDark);
        b.Cylinder(0.24, 0.8, (0.42, 1.78, -1.2), 7, Pal.Copper, Pal.Brass, LengthWise);
        // These two spare wheels are on the right side only, so they stand outside the loops over
        // Pair.
        foreach (double z in (double[])[-0.35, -1.05])
            b.Cylinder(0.6, 0.12, (0.86, 1, z), 8, Pal.Tread, Pal.MetalDark, OnAxle);
        // The colour comes from Pal and not from the side's palette, so this lamp looks the same
        // for every side. It starts just above the cab roof at 1.41.
        b.Cylinder(0.14, 0.16, (0, 1.5, 1.25), 6, Pal.Accent, Pal.LampWarm);
        foreach (int s in Pair)
        {
            b.Box((0.06, 0.14, 1.9), (0.82 * s, 1.56, -0.8), p.Accent);
            Headlight(b, (0.55 * s, 0.94, 1.86), 0);
        }
        return b.ToMesh("Dvk_WardenBody" + suffix);
    }

    private static Mesh BuildWardenTurret(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(0.66, 0.14, (0, 0.07, 0), 9, Pal.MetalDark, Pal.MetalMid);
        b.Taper((0.56, 0.3, 0.6), (0, 0.26, -0.12), (0.86, 0.9), p.Dark, p.Mid);
        // The two rails of the crane boom rise towards the front. With a half length of 0.95 at 38
        // degrees their upper ends reach about y = 1.42 and z = 1.32, and the cable and hook are
        // placed by that point.
        foreach (int s in Pair)
            b.Box((0.08, 0.08, 1.9), (0.14 * s, 0.84, 0.57), Pal.Caution, (-38, 0, 0));
        // The rungs climb 0.9 over a run of 1.15, which is the slope of the rails, since tan 38°
        // is about 0.78. They go from (0.5, 0.16) to (1.4, 1.31) in y and z. The product with 0.9
        // or 1.15 comes first, so the division by 3 is not one of integers. A new boom angle needs
        // a new rise and run.
        for (int k = 0; k < 4; k++)
            b.Box((0.28, 0.05, 0.05), (0, 0.5 + 0.9 * k / 3, 0.16 + 1.15 * k / 3), Pal.CautionDark, (52, 0, 0));
        b.Box((0.04, 0.36, 0.04), (0, 1.18, 1.36), Pal.MetalDark);
        b.Box((0.14, 0.16, 0.12), (0, 0.96, 1.36), Pal.MetalMid);
        b.Cylinder(0.34, 0.44, (0, 0.44, -0.42), 8, Pal.MetalDark, Pal.Steel, OnAxle);
        b.Box((0.16, 0.14, 0.26), (0.32, 0.5, 0.2), Pal.SteelDark, (-20, 0, 0));
        b.Cone(0.12, 0.18, (0.32, 0.58, 0.38), 6, Pal.Energy, (70, 0, 0), capped: false);
        b.Box((0.5, 0.05, 0.5), (0, 0.42, -0.12), p.Accent);
        return b.ToMesh("Dvk_WardenTurret" + suffix);
    }

    private static Mesh BuildBulwarkWreck()
    {
        MeshBuilder b = new();
        b.Taper((2.5, 0.8, 3.7), (0, 0.5, 0), (0.9, 0.86), Pal.Wreck, Pal.Scorch, (6, 12, -9));
        // The turret lies thrown off to one side, with a yaw and roll of its own; the barrel is a
        // separate piece beside it.
        b.Taper((1.6, 0.5, 1.7), (0.7, 1, -0.5), (0.8, 0.8), Pal.Scorch, Pal.Wreck, (-16, 40, 24));
        b.Cylinder(0.3, 1, (1.5, 0.5, 1.3), 7, Pal.Wreck, Pal.Scorch, (74, 28, 0));
        b.Taper((1.9, 0.16, 1.2), (-1.3, 0.3, 0.8), (0.9, 0.9), Pal.SteelDark, Pal.Scorch, (0, 22, 62));
        foreach (int s in Pair)
            b.Box((0.5, 0.3, 2.6), (1.2 * s, 0.22, -1.2), Pal.Tread, (0, 8, 0));
        return b.ToMesh("Dvk_BulwarkWreck");
    }

    private static Mesh BuildHarrierWreck()
    {
        MeshBuilder b = new();
        // A roll of 172 degrees leaves the car almost on its roof.
        b.Taper((1.3, 0.4, 2.6), (0, 0.3, 0), (0.9, 0.9), Pal.Wreck, Pal.Scorch, (9, 34, 172));
        // The wheel positions are turned by the hull's own yaw of 34, so they stay at its corners.
        // They lie at 0.6, above the hull's middle at 0.3, because the car is upside down. Turned
        // needs a Triple, hence the explicit constructor in place of a bare tuple.
        foreach (int s in Pair)
            foreach (int end in Pair)
                b.Cylinder(0.7, 0.28, new Triple(0.7 * s, 0.6, end).Turned(34), 7, Pal.Tread, Pal.Scorch, (12, 34, 84));
        b.Cylinder(0.07, 0.9, (0.3, 0.6, -0.4), 5, Pal.MetalDark, Pal.Scorch, (58, 20, 0));
        return b.ToMesh("Dvk_HarrierWreck");
    }

    private static Mesh BuildJavelinWreck()
    {
        MeshBuilder b = new();
        b.Taper((1.6, 0.56, 2.7), (0, 0.36, 0), (0.9, 0.86), Pal.Wreck, Pal.Scorch, (-5, 18, 7));
        b.Taper((1.2, 0.5, 0.9), (1.5, 0.28, -1), (0.95, 0.95), Pal.Scorch, Pal.Wreck, (24, 62, 40));
        // Three tubes lie in a row beside the torn-off launcher box, from x = 1.4 to 1.64, and
        // share its yaw of 62 so that they seem to have slid out of it.
        for (int i = 0; i < 3; i++)
            b.Cylinder(0.22, 0.4, (1.4 + 0.12 * i, 0.42, -0.7 + 0.24 * i), 6, Pal.Black, Pal.Scorch, (28, 62, 0));
        b.Box((1.1, 0.12, 0.8), (-0.6, 0.16, 1.3), Pal.SteelDark, (0, 12, 48));
        return b.ToMesh("Dvk_JavelinWreck");
    }
}
