/*
 * Builds the truck as three separate meshes: the body with wheels, cab and open bed, the sensor,
 * and the front arm with its scoop. The methods don't call one another; each fills its own
 * MeshBuilder and gives the mesh a name that ends in the suffix. The body stands on y = 0 with its
 * cab towards +z, while sensor and arm are built round origins of their own and have to be placed
 * on it. Loops over Pair mirror the parts left and right, or front and back.
 */
namespace Drovnik;

// The ore truck: its cab and bed, the sensor on its roof and the scoop before it.
public sealed partial class ModelLibrary
{
    private static Mesh BuildCollectorBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int k in Pair)
        {
            b.Cylinder(0.74, 0.3, (0.82 * k, 0.38, 1.05), 8, Pal.Tread, Pal.MetalMid, OnAxle);
            foreach (double z in (double[])[-0.55, -1.35])
                b.Cylinder(0.74, 0.28, (0.86 * k, 0.38, z), 8, Pal.Tread, Pal.MetalMid, OnAxle);
        }
        // The hull carries the team's dark colour and the cab its two lighter ones; the bed keeps
        // the same colours for all teams.
        b.Taper((1.6, 0.28, 3.5), (0, 0.6, -0.15), (0.96, 0.98), Pal.MetalDark, p.Dark);
        b.Taper((1.5, 0.7, 1.25), (0, 1.05, 1.15), (0.86, 0.9), p.Mid, p.Light);
        b.Box((1.24, 0.4, 0.1), (0, 1.12, 1.78), Pal.Glass, (-16, 0, 0));

        b.Box((1.7, 0.1, 2.1), (0, 0.78, -0.9), Pal.Trim);
        b.Box((1.5, 0.1, 1.9), (0, 0.83, -0.95), Pal.AccentDark);
        foreach (int k in Pair)
        {
            // The walls start at y = 0.82, below the top of the floor at 0.88, so no gap shows
            // between them. All four are set round z = -0.95, the middle of the bed, which the
            // ribs and the rim below also use.
            b.Taper((0.1, 0.72, 1.9), (0.72 * k, 1.18, -0.95), (0.99, 1), Pal.Rust, Pal.AccentDark);
            b.Taper((1.5, 0.72, 0.1), (0, 1.18, -0.95 + 0.92 * k), (0.99, 1), Pal.Rust, Pal.AccentDark);
        }
        for (int k = -1; k <= 1; k++)
            foreach (int l in Pair)
                b.Box((0.06, 0.62, 0.16), (0.77 * l, 1.18, -0.95 + 0.62 * k), Pal.AccentDark);
        foreach (int k in Pair)
        {
            // The rim spans 1.51 to 1.59 and so covers the upper edge of the walls at 1.54.
            b.Box((0.2, 0.08, 1.98), (0.72 * k, 1.55, -0.95), Pal.Accent);
            b.Box((1.58, 0.08, 0.2), (0, 1.55, -0.95 + 0.92 * k), Pal.Accent);
        }
        foreach (int l in Pair)
            b.Box((0.22, 0.16, 0.08), (0.56 * l, 0.92, 1.83), Pal.Glass);
        return b.ToMesh("Dvk_CollectorBody" + suffix);
    }

    /// <summary>
    /// Takes no palette, since none of its colours depend on the team; the suffix only goes into
    /// the name. The foot starts at y = 0, the height at which it meets the roof.
    /// </summary>
    private static Mesh BuildCollectorTop(string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder(0.42, 0.12, (0, 0.06, 0), 7, Pal.MetalDark, Pal.MetalMid);
        b.Cylinder(0.12, 0.34, (0, 0.26, 0), 6, Pal.MetalMid, Pal.MetalLight);
        b.Taper((0.6, 0.1, 0.34), (0, 0.46, 0.12), (0.8, 0.8), Pal.MetalLight, Pal.Energy, (-18, 0, 0));
        b.Box((0.24, 0.12, 0.14), (0, 0.52, -0.12), Pal.Accent);
        return b.ToMesh("Dvk_CollectorTop" + suffix);
    }

    /// <summary>Its origin is the hinge.</summary>
    private static Mesh BuildCollectorArm(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int k in Pair)
        {
            b.Taper((0.16, 0.18, 1.15), (0.42 * k, -0.06, 0.52), (0.9, 0.95), Pal.Caution, Pal.CautionDark, (9, 0, 0));
            b.Cylinder(0.13, 0.5, (0.42 * k, 0.16, 0.34), 6, Pal.SteelDark, Pal.Steel, (76, 0, 0));
            b.Cylinder(0.07, 0.42, (0.42 * k, 0.05, 0.72), 6, Pal.MetalLight, Pal.MetalMid, (76, 0, 0));
        }
        b.Box((0.9, 0.1, 0.16), (0, -0.02, 0.62), Pal.CautionDark);
        b.Taper((1.15, 0.42, 0.14), (0, -0.22, 1.12), (1, 1), Pal.MetalMid, Pal.MetalDark, (14, 0, 0));
        b.Taper((1.15, 0.12, 0.56), (0, -0.4, 1.34), (1, 1), Pal.MetalDark, Pal.MetalMid);
        foreach (int k in Pair)
            b.Taper((0.1, 0.32, 0.62), (0.55 * k, -0.28, 1.3), (0.8, 0.9), Pal.MetalMid, Pal.MetalDark);
        // Five teeth, from x = -0.44 to 0.44. A turn of 90 degrees would point them straight
        // ahead; 96 dips them by 6.
        for (int i = -2; i <= 2; i++)
            b.Cone(0.09, 0.2, (0.22 * i, -0.42, 1.63), 4, Pal.MetalLight, (96, 0, 0));
        b.Taper((0.86, 0.09, 0.42), (0, -0.32, 1.34), (0.9, 0.9), Pal.OreDark, Pal.Ore);
        b.Box((0.7, 0.07, 0.05), (0, -0.1, 1.06), p.Accent, (14, 0, 0));
        return b.ToMesh("Dvk_CollectorArm" + suffix);
    }
}
