/*
 * Builds the view through the gate as three meshes: the land with its sky, the yard with its trees
 * and stores, and the jeep. Land and Yard work in the hall's own coordinates, with distance along
 * z, while the jeep is a Workpiece that turns as a whole. Depth comes from layers: the jeep stands
 * nearest, then the stores, the trees on their strip of grass, three ridges, and the sky behind
 * them. Moving one layer along z can put it behind another or off its ground.
 */
namespace Drovnik;

// What the gate shows: a parked jeep, the camp's edge, and hills in the evening haze.
public static partial class CommandPostModel
{
    /// <summary>How far the sky stands at each height above the horizon (degrees, metres): the haze clears from the hills upwards.</summary>
    private static readonly (double Up, double Away)[] Sky = [(-1, 250), (1.8, 205), (3.2, 115), (5.5, 75), (10, 58), (40, 45)];

    private static void Land(MeshBuilder b)
    {
        // The gravel lies below zero and the grass 0.08 above it, so the two never share a plane.
        // The grass runs from 34 to 82, which holds the trees (36 to 62) and the foot of the
        // nearest ridge.
        b.Quad(new(-200, -0.06f, -12), new(-200, -0.06f, 245), new(200, -0.06f, 245), new(200, -0.06f, -12), Pal.Gravel);
        b.Quad(new(-200, 0.02f, 34), new(-200, 0.02f, 82), new(200, 0.02f, 82), new(200, 0.02f, 34), Pal.GrassDark);
        // Each strip joins two neighbouring entries, so Sky must stay in rising order; six entries
        // give five strips.
        for (int i = 1; i < Sky.Length; i++)
        {
            Vector3 low = SkyAt(Sky[i - 1]), high = SkyAt(Sky[i]);
            b.Quad(high with { X = -300 }, high with { X = 300 }, low with { X = 300 }, low with { X = -300 }, Pal.SkyHigh);
        }
        // At this distance the sky passes about 10 metres up; a ridge that rose higher would
        // vanish behind it.
        Ridge(b, 190, 6, 5, Pal.HillFar, 3);
        Ridge(b, 130, 3.6, 2.4, Pal.CanopyShade, 17);
        Ridge(b, 80, 2.4, 1.4, Pal.GrassDark, 29);
    }

    /// <summary>
    /// Turns an angle into a height above the eye, 3.7 being the height of the "Cam" mark: (10, 58)
    /// gives 58 * tan 10 + 3.7 = 13.9. The lowest entry comes to -0.66, below the gravel, so no
    /// slit opens at the horizon. X is left at zero for Land to replace.
    /// </summary>
    private static Vector3 SkyAt((double Up, double Away) at) =>
        new(0, (float)(at.Away * Math.Tan(at.Up * Math.PI / 180) + 3.7), (float)at.Away);

    private static void Ridge(MeshBuilder b, float z, double height, double rough, int colour, int seed)
    {
        const int steps = 40;
        // The width grows with the distance (1.2 * z to each side), so each ridge fills a like
        // part of the view. Noise of 0.5 gives the plain height, and 0.75 adds half of the
        // roughness. The sum is in floats, so dividing by the steps loses nothing.
        Vector3 Top(int i) => new(-z * 1.2f + z * 2.4f * i / steps,
            (float)(height + rough * 2 * (Noise.Fbm(i * 0.35f, 0.5f, seed, 3, 2f, 0.5f) - 0.5f)), z);
        for (int i = 0; i < steps; i++)
        {
            Vector3 left = Top(i), right = Top(i + 1);
            // The lower edge goes down to -1, under the gravel, so that no gap shows at the foot.
            b.Quad(left, right, right with { Y = -1 }, left with { Y = -1 }, colour);
        }
    }

    private static void Yard(MeshBuilder b)
    {
        // The fixed seed keeps the trees in their places from build to build. Each tree draws x, z
        // and height in that order, so an extra draw moves all that follow.
        Noise.Rng random = new(5);
        for (int i = 0; i < 26; i++)
            Conifer(b, (random.Range(-26f, 26f), 0, random.Range(36f, 62f)), random.Range(3.5f, 6.5f));
        ModelLibrary.Sandbags(b, (-4.6, 0, 19), 0, 5);
        ModelLibrary.Sandbags(b, (4.4, 0, 20), 0, 4);
        ModelLibrary.Drums(b, (2.6, 0, 15), 20, 3, Pal.OliveDrab);
        ModelLibrary.Crates(b, (-5, 0, 14.5), 10, 12);
    }

    private static void Conifer(MeshBuilder b, Triple at, double height)
    {
        // A trunk and three cones, each narrower than the one below. They rise in steps of 0.22 of
        // the height but are 0.42 tall, so they overlap and leave no gaps between the tiers.
        b.Cylinder(0.3, height * 0.3, at + (0, height * 0.15, 0), 5, Pal.BarkDark, Pal.BarkDark);
        for (int i = 0; i < 3; i++)
            b.Cone(height * (0.5 - 0.12 * i), height * 0.42, at + (0, height * (0.36 + 0.22 * i), 0), 7, i == 2 ? Pal.ConiferSun : Pal.ConiferDeep);
    }

    private static void Jeep(MeshBuilder b)
    {
        // The origin is on the ground and the bonnet points along the jeep's own z; 146 degrees
        // turn it mostly towards the viewer.
        Workpiece jeep = new(b, (-1.3, 0, 11.8), (0, 146, 0));
        jeep.Taper((1.56, 0.42, 3.5), (0, 0.78, 0), (0.98, 0.99), Pal.OliveDrab, Pal.OliveLight);
        jeep.Taper((1.2, 0.3, 1.2), (0, 1.1, 1.1), (0.9, 0.96), Pal.OliveDrab, Pal.OliveLight); // bonnet
        jeep.Box((1.14, 0.44, 0.05), (0, 0.98, 1.76), Pal.OliveDark);
        for (int i = -3; i <= 3; i++)
            jeep.Box((0.05, 0.36, 0.03), (0.12 * i, 0.98, 1.8), Pal.Black);
        foreach (int x in (int[])[-1, 1])
        {
            jeep.Cylinder(0.2, 0.06, (0.46 * x, 1.02, 1.8), 10, Pal.MetalDark, Pal.LampWarm, (90, 0, 0));
            jeep.Box((0.36, 0.06, 1), (0.74 * x, 1.05, 1.2), Pal.OliveDark); // wings
            jeep.Box((0.36, 0.06, 0.9), (0.74 * x, 1.02, -1.15), Pal.OliveDark);
            jeep.Box((0.06, 0.4, 1.3), (0.76 * x, 1.1, -1), Pal.OliveDrab);
            jeep.Box((0.6, 0.14, 0.5), (0.38 * x, 1.1, -0.2), Pal.Leather);
            jeep.Box((0.6, 0.5, 0.12), (0.38 * x, 1.35, -0.48), Pal.Leather, (-8, 0, 0));
            jeep.Box((0.05, 0.56, 0.05), (0.66 * x, 1.5, 0.48), Pal.OliveDark, (-12, 0, 0));
            // The two axles; the wings above use the same z values and must move with them.
            foreach (double z in (double[])[1.2, -1.15])
            {
                // The centre is at half of the 0.78 diameter, so the tyre just touches the ground.
                // The hub is 0.02 wider and shows on both sides.
                jeep.Cylinder(0.78, 0.26, (0.74 * x, 0.39, z), 14, Pal.Tread, Pal.Shadow, (0, 0, 90));
                jeep.Cylinder(0.38, 0.28, (0.74 * x, 0.39, z), 10, Pal.OliveDrab, Pal.OliveLight, (0, 0, 90));
            }
        }
        // The windscreen's cross bars follow its lean of 12 degrees by hand: 0.52 higher means
        // 0.11 further back.
        jeep.Box((1.36, 0.05, 0.05), (0, 1.78, 0.42), Pal.OliveDark);
        jeep.Box((1.36, 0.05, 0.05), (0, 1.26, 0.53), Pal.OliveDark);
        jeep.Box((1.26, 0.46, 0.02), (0, 1.52, 0.47), Pal.WindowDark, (-12, 0, 0));
        jeep.Box((1.7, 0.14, 0.12), (0, 0.62, 1.9), Pal.OliveDark);
        jeep.Box((0.03, 1.5, 0.03), (-0.72, 2, -1.6), Pal.Black);
        jeep.Cylinder(0.68, 0.2, (0.2, 1.05, -1.86), 12, Pal.Tread, Pal.Shadow, (90, 0, 0)); // the spare wheel
        jeep.Box((0.34, 0.5, 0.2), (-0.5, 1.05, -1.86), Pal.OliveLight);
    }
}
