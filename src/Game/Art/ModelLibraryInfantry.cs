/*
 * Builds the foot units as pairs of meshes: a base with a disc of earth and the legs, and a top
 * with bodies and weapons. The two halves of a man are made in different methods and fit only
 * because both use the same station and the same yaw, so change these in both places. Soldier,
 * RocketGunner, Legs and KneelingLegs each add one man or half of one to the caller's builder. The
 * engineer's upper body is written out in place, since he stands at the origin and faces straight
 * ahead.
 */
namespace Drovnik;

// Soldiers: the legs stand on a patch of earth, the upper bodies turn with the squad's aim.
public sealed partial class ModelLibrary
{
    /// <summary>
    /// Places of the men in squad space, read by both the base and the top; the order matters,
    /// because the index also sets a man's yaw and picks the one with the radio.
    /// </summary>
    private static readonly Triple[] Stations = [(-0.44, 0, 0.22), (0.46, 0, 0.34), (0.02, 0, -0.4)];
    private static readonly Triple[] RocketStations = [(-0.34, 0, 0.16), (0.36, 0, -0.22)];

    private static Mesh BuildRifleSquadBase(string suffix)
    {
        MeshBuilder b = new();
        b.Disc(1.75, (0, 0.02, 0), 10, Pal.DirtDark);
        // The yaws come out as -11, 0 and 11 degrees, and BuildRifleSquadTop must use the same
        // formula.
        for (int j = 0; j < Stations.Length; j++)
            Legs(b, Stations[j], (j - 1) * 11);
        return b.ToMesh("Dvk_RifleSquadBase" + suffix);
    }

    private static Mesh BuildRifleSquadTop(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        for (int j = 0; j < Stations.Length; j++)
            Soldier(b, Stations[j], (j - 1) * 11, p, hasRadio: j == 0);
        return b.ToMesh("Dvk_RifleSquadTop" + suffix);
    }

    private static Mesh BuildRocketSquadBase(string suffix)
    {
        MeshBuilder b = new();
        b.Disc(1.6, (0, 0.02, 0), 10, Pal.DirtDark);
        // The first man stands and the second kneels; -14 and 16 are repeated in
        // BuildRocketSquadTop.
        Legs(b, RocketStations[0], -14);
        KneelingLegs(b, RocketStations[1], 16);
        return b.ToMesh("Dvk_RocketSquadBase" + suffix);
    }

    private static Mesh BuildRocketSquadTop(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Soldier(b, RocketStations[0], -14, p, hasRadio: false);
        // A spare round across the standing man's back: a roll of 74 degrees takes the upright
        // cylinder nearly level, and the yaw of -14 is his own.
        b.Cylinder((0.09, 0.62, 0.09), RocketStations[0] + (0, 0.72, -0.24), 6, Pal.CamoTan, Pal.AccentDark, (0, -14, 74));
        RocketGunner(b, RocketStations[1], 16, p);
        return b.ToMesh("Dvk_RocketSquadTop" + suffix);
    }

    private static Mesh BuildEngineerBase(string suffix)
    {
        MeshBuilder b = new();
        // The disc lies at 0.02, clear of a ground surface at y 0, so the two do not coincide.
        b.Disc(1.05, (0, 0.02, 0), 9, Pal.DirtDark);
        Legs(b, (0, 0, 0), 0);
        return b.ToMesh("Dvk_EngineerBase" + suffix);
    }

    private static Mesh BuildEngineerTop(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Taper((0.34, 0.3, 0.24), (0, 0.62, 0), (1.06, 1.06), Pal.CamoGreen, Pal.CamoGreenDark);
        // The vest is slightly larger than the torso inside it, 0.36 against 0.34 in width, so it
        // covers the cloth; the white strips lie on its front at z 0.16.
        b.Taper((0.36, 0.26, 0.27), (0, 0.65, 0.02), (0.98, 0.98), Pal.Hazard, Pal.HazardDark);
        foreach (int s in Pair)
            b.Box((0.05, 0.27, 0.025), (0.09 * s, 0.65, 0.16), Pal.White);
        b.Box((0.34, 0.04, 0.03), (0, 0.55, 0.15), Pal.White);
        b.Taper((0.12, 0.15, 0.26), (0.24, 0.4, 0.04), (0.95, 0.95), Pal.HazardDark, Pal.MetalDark);
        b.Box((0.05, 0.03, 0.1), (0.24, 0.49, 0.04), Pal.Black);
        b.Cylinder((0.2, 0.26, 0.2), (0, 0.66, -0.2), 8, Pal.Oil, Pal.Black, OnAxle);
        b.Taper((0.26, 0.26, 0.12), (0, 0.64, -0.15), (0.9, 0.9), p.Dark, p.Mid);
        foreach (int s in Pair)
        {
            b.Taper((0.11, 0.11, 0.19), (0.2 * s, 0.72, 0), (0.9, 0.9), Pal.CamoGreen, Pal.CamoGreenDark);
            b.Taper((0.1, 0.22, 0.12), (0.205 * s, 0.6, 0.03), (0.9, 0.9), Pal.CamoGreenDark, Pal.CamoGreen, (10, 0, -6 * s));
            b.Box((0.075, 0.075, 0.09), (0.17 * s, 0.5, 0.12), Pal.SkinDark);
        }
        // Pitched by 80 degrees, the handle points forward and ends near z 0.45, where the tool's
        // head is placed.
        b.Cylinder((0.035, 0.3, 0.035), (0.2, 0.52, 0.3), 5, Pal.SteelDark, Pal.MetalMid, (80, 0, 0));
        b.Box((0.12, 0.05, 0.06), (0.2, 0.52, 0.46), Pal.MetalMid);
        b.Taper((0.14, 0.11, 0.15), (0, 0.815, 0.005), (0.95, 0.95), Pal.Skin, Pal.SkinDark);
        b.Box((0.1, 0.05, 0.02), (0, 0.8, 0.075), Pal.SkinDark);
        b.Taper((0.19, 0.09, 0.2), (0, 0.9, 0), (0.74, 0.74), Pal.Hazard, Pal.HazardDark);
        b.Box((0.225, 0.02, 0.25), (0, 0.85, 0.02), Pal.Hazard);
        b.Box((0.05, 0.05, 0.2), (-0.21, 0.74, 0), p.Accent);
        return b.ToMesh("Dvk_EngineerTop" + suffix);
    }

    private static Mesh BuildInfantryWreck()
    {
        MeshBuilder b = new();
        // Wider than the earth discs of the squads and the engineer (1.75, 1.6 and 1.05), so the
        // scorch reaches past each of them.
        b.Disc(1.9, (0, 0.02, 0), 10, Pal.Scorch);
        b.Taper((0.5, 0.16, 0.34), (-0.35, 0.1, 0.15), (0.8, 0.8), Pal.Wreck, Pal.Shadow, (0, 24, 0));
        b.Taper((0.44, 0.14, 0.3), (0.42, 0.09, -0.2), (0.8, 0.8), Pal.Wreck, Pal.Shadow, (0, -38, 0));
        b.Taper((0.26, 0.11, 0.28), (0.05, 0.12, 0.42), (0.7, 0.7), Pal.Trim, Pal.MetalDark, (0, 62, 0));
        b.Box((0.06, 0.05, 0.5), (-0.1, 0.06, -0.45), Pal.Black, (0, 14, 0));
        return b.ToMesh("Dvk_InfantryWreck");
    }

    /// <summary>From the belt up, with pack and rifle; helmet, pack and chest band are in the side's colours.</summary>
    private static void Soldier(MeshBuilder b, Triple at, double yaw, TeamPalette p, bool hasRadio)
    {
        // Turns an offset about the vertical and then moves it to the man's place, so the numbers
        // below can be written for a man at the origin who looks along +z.
        Triple On(double x, double y, double z) => at + new Triple(x, y, z).Turned(yaw);
        // Goes with On: that moves a part round the man, and this turns the part itself. With one
        // and not the other, the parts would no longer line up with each other.
        Triple facing = (0, yaw, 0);
        // Points on the man's own axis are added to his place directly, since a turn about the
        // vertical leaves them where they are.
        b.Taper((0.34, 0.3, 0.24), at + (0, 0.62, 0), (1.06, 1.06), Pal.CamoGreen, Pal.CamoGreenDark, facing);
        b.Taper((0.32, 0.24, 0.16), On(0, 0.66, 0.055), (0.96, 0.96), Pal.CamoGreenDark, Pal.Webbing, facing);
        b.Box((0.19, 0.07, 0.03), On(0, 0.7, 0.135), p.Accent, facing);
        foreach (int s in Pair)
            b.Box((0.05, 0.26, 0.03), On(0.1 * s, 0.66, 0.125), Pal.Webbing, facing);
        foreach (int s in Pair)
            b.Box((0.11, 0.1, 0.07), On(0.11 * s, 0.53, 0.12), Pal.CamoTan, facing);

        b.Taper((0.29, 0.3, 0.16), On(0, 0.66, -0.17), (0.9, 0.9), p.Dark, p.Mid, facing);
        b.Box((0.24, 0.05, 0.03), On(0, 0.63, -0.25), Pal.Webbing, facing);
        // The roll of 90 degrees lays the cylinder across the top of the pack.
        b.Cylinder((0.11, 0.3, 0.11), On(0, 0.8, -0.19), 6, Pal.Tarp, Pal.TarpDark, (0, yaw, 90));
        b.Box((0.04, 0.3, 0.04), On(0.15, 0.62, -0.2), Pal.MetalDark, (6, yaw, 4));

        foreach (int s in Pair)
        {
            b.Taper((0.11, 0.11, 0.19), On(0.2 * s, 0.72, 0), (0.9, 0.9), Pal.CamoGreen, Pal.CamoGreenDark, facing);
            b.Taper((0.1, 0.22, 0.12), On(0.205 * s, 0.6, 0.03), (0.9, 0.9), Pal.CamoGreenDark, Pal.CamoGreen, (12, yaw, -8 * s));
            // The hand on the rifle's side, x 0.16, reaches forward to z 0.27, while the other
            // stays back at 0.15.
            b.Box((0.075, 0.075, 0.09), On(0.16 * s, 0.53, s < 0 ? 0.15 : 0.27), Pal.SkinDark, facing);
        }

        b.Taper((0.14, 0.11, 0.15), On(0, 0.815, 0.005), (0.95, 0.95), Pal.Skin, Pal.SkinDark, facing);
        b.Box((0.1, 0.05, 0.02), On(0, 0.8, 0.075), Pal.SkinDark, facing);
        b.Taper((0.185, 0.075, 0.2), On(0, 0.895, -0.005), (0.72, 0.72), p.Mid, p.Mid, facing);
        // The rim is wider than the helmet's crown above it and overlaps it in height, so no gap
        // shows between the two.
        b.Taper((0.205, 0.045, 0.225), On(0, 0.855, 0.005), (1.02, 1.02), p.Dark, p.Mid, facing);
        b.Box((0.215, 0.022, 0.235), at + (0, 0.845, 0), Pal.Webbing, facing);
        if (hasRadio)
        {
            b.Box((0.12, 0.16, 0.09), On(-0.16, 0.74, -0.2), Pal.SteelDark, facing);
            // The aerial runs from 0.80 to 1.24, so its foot is sunk 0.02 into the radio box.
            b.Box((0.022, 0.44, 0.022), On(-0.16, 1.02, -0.2), Pal.MetalMid, (7, yaw, 5));
        }

        Triple raised = (-7, yaw, 0);
        // Offsets from the rifle's middle are turned by the yaw alone. The pitch turns each piece
        // about its own centre, so a piece further forward needs its rise written into y, as the
        // barrel has 0.015 at z 0.29.
        Triple Rifle(double y, double z) => On(0.15, 0.585, 0.16) + new Triple(0, y, z).Turned(yaw);
        b.Box((0.055, 0.075, 0.34), Rifle(0, 0), Pal.Black, raised);
        b.Box((0.05, 0.12, 0.09), Rifle(-0.075, 0.02), Pal.MetalDark, raised);
        b.Box((0.05, 0.09, 0.17), Rifle(-0.02, -0.23), Pal.BarkDark, raised);
        // A cylinder stands upright by default: 83 is 90 - 7, which gives the barrel the same
        // upward slope as the boxes with pitch -7.
        b.Cylinder((0.028, 0.26, 0.028), Rifle(0.015, 0.29), 5, Pal.MetalDark, Pal.Black, (83, yaw, 0));
        b.Box((0.035, 0.045, 0.11), Rifle(0.06, -0.02), Pal.SteelDark, raised);
    }

    /// <summary>On one knee, the launcher on his shoulder.</summary>
    private static void RocketGunner(MeshBuilder b, Triple at, double yaw, TeamPalette p)
    {
        // Same scheme as in Soldier, with lower heights: the head is at 0.6 instead of 0.815, as
        // the man kneels.
        Triple On(double x, double y, double z) => at + new Triple(x, y, z).Turned(yaw);
        Triple facing = (0, yaw, 0);
        b.Taper((0.3, 0.24, 0.18), On(0, 0.44, 0.02), (0.96, 0.96), Pal.CamoGreenDark, Pal.Webbing, (-12, yaw, 0));
        b.Taper((0.27, 0.26, 0.14), On(0, 0.46, -0.14), (0.9, 0.9), p.Dark, p.Mid, facing);
        foreach (int s in Pair)
        {
            b.Taper((0.1, 0.1, 0.17), On(0.19 * s, 0.5, 0.02), (0.9, 0.9), Pal.CamoGreen, Pal.CamoGreenDark, facing);
            b.Taper((0.09, 0.2, 0.11), On(0.2 * s, 0.42, 0.14), (0.9, 0.9), Pal.CamoGreenDark, Pal.CamoGreen, (46, yaw, 0));
            b.Box((0.07, 0.07, 0.09), On(0.16 * s, 0.53, 0.26), Pal.SkinDark, facing);
        }
        b.Taper((0.13, 0.1, 0.14), On(0, 0.6, 0.03), (0.95, 0.95), Pal.Skin, Pal.SkinDark, facing);
        b.Taper((0.19, 0.05, 0.21), On(0, 0.665, 0.005), (0.85, 0.85), p.Dark, p.Mid, facing);

        // 84 is 6 short of lying flat, so the front of the tube points slightly up.
        Triple level = (84, yaw, 0);
        // Counts from the middle of the launcher, which rests at x 0.13, over one shoulder;
        // positive z is towards the front.
        Triple Tube(double y, double z) => On(0.13, 0.62, 0.16) + new Triple(0, y, z).Turned(yaw);
        b.Cylinder((0.15, 1.1, 0.15), Tube(0, 0), 7, Pal.CamoGreenDark, Pal.Black, level);
        // -96 and 84 are half a turn apart, so the cone keeps to the tube's line but points the
        // other way. It overlaps the tube's rear end, which is near z -0.55.
        b.Cone((0.24, 0.28, 0.24), Tube(-0.02, -0.58), 7, Pal.Black, (-96, yaw, 0), capped: false);
        // The warhead spans about 0.44 to 0.68 along the tube and so encloses its front end at
        // 0.55.
        b.Cylinder((0.2, 0.24, 0.2), Tube(0.01, 0.56), 7, Pal.AccentDark, Pal.Accent, level);
        b.Box((0.06, 0.12, 0.2), Tube(0.13, 0.06), Pal.SteelDark, facing);
        b.Box((0.05, 0.04, 0.1), Tube(0.19, 0.06), p.Accent, facing);
    }

    /// <summary>
    /// The offsets are not turned here, unlike those that go through On: the yaw turns each piece
    /// about its own centre, and the feet stay side by side along the squad's x axis.
    /// </summary>
    private static void Legs(MeshBuilder b, Triple at, double yaw)
    {
        Triple facing = (0, yaw, 0);
        foreach (int s in Pair)
        {
            // The roll follows the side's sign, so the thighs lean in mirror image.
            b.Taper((0.145, 0.24, 0.17), at + (0.095 * s, 0.3, 0.01), (0.86, 0.9), Pal.CamoGreen, Pal.CamoGreenDark, (0, yaw, -3 * s));
            b.Taper((0.125, 0.24, 0.145), at + (0.095 * s, 0.11, 0), (0.92, 0.92), Pal.CamoGreenDark, Pal.CamoGreen, facing);
            b.Taper((0.16, 0.09, 0.28), at + (0.095 * s, 0.035, 0.03), (0.9, 1.1), Pal.Oil, Pal.Black, facing);
        }
        b.Box((0.1, 0.13, 0.09), at + (0.12, 0.4, -0.12), Pal.CamoTan, facing);
        b.Box((0.11, 0.12, 0.08), at + (-0.13, 0.4, -0.12), Pal.Webbing, facing);
    }

    private static void KneelingLegs(MeshBuilder b, Triple at, double yaw)
    {
        Triple On(double x, double y, double z) => at + new Triple(x, y, z).Turned(yaw);
        // The leg at x -0.11 has its knee up: the thigh is tipped by 58 degrees and the shin below
        // it is nearly upright.
        b.Taper((0.15, 0.26, 0.16), On(-0.11, 0.2, 0.08), (0.9, 0.9), Pal.CamoGreen, Pal.CamoGreenDark, (-58, yaw, 0));
        b.Taper((0.13, 0.24, 0.15), On(-0.11, 0.12, 0.24), (0.92, 0.92), Pal.CamoGreenDark, Pal.CamoGreen, (6, yaw, 0));
        // The other leg is folded under him, so one low box from y 0 to 0.18 stands for it.
        b.Box((0.15, 0.18, 0.3), On(0.11, 0.09, -0.02), Pal.CamoGreen, (0, yaw, 0));
        foreach (int s in Pair)
            b.Taper((0.16, 0.09, 0.28), On(0.11 * s, 0.035, 0.22), (0.9, 1.1), Pal.Oil, Pal.Black, (0, yaw, 0));
    }
}
