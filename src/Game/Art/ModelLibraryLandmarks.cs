/*
 * Builds four meshes whose sizes, places and colours are all fixed. Each method fills its own
 * MeshBuilder and ends in ToMesh, and they share no state, so they can run in any order. A solid
 * takes its size first and then its centre, so its foot lies at the centre height less half its
 * own height.
 */
namespace Drovnik;

// The settlement in the middle of a map: it belongs to nobody.
public sealed partial class ModelLibrary
{
    private static Mesh BuildHeadquarters()
    {
        MeshBuilder b = new();
        b.Taper((7.4, 0.5, 7.4), (0, 0.25, 0), (0.97, 0.97), Pal.WallDark, Pal.Trim);
        b.Taper((5.6, 2.3, 5.6), (0, 1.4, 0), (0.9, 0.9), Pal.WallLight, Pal.WallDark);
        b.Box((5.5, 0.25, 5.5), (0, 2.62, 0), Pal.Trim);
        b.Taper((3.6, 1.3, 3.6), (0, 3.35, 0), (0.8, 0.8), Pal.WallLight, Pal.WallDark);
        b.Cone(4.4, 1.3, (0, 4.65, 0), 4, Pal.Roof, (0, 45, 0));
        b.Box((1.5, 1.6, 0.12), (0, 1, 2.83), Pal.Trim);
        foreach (int k in Pair)
        {
            // The wall tapers from 2.8 at its foot to about 2.6 at this height, so a pane at 2.72
            // stays outside it.
            b.Box((1.1, 0.7, 0.12), (1.7 * k, 1.9, 2.72), Pal.Glass);
            b.Box((2.2, 0.7, 0.12), (2.72 * k, 1.9, 0), Pal.Glass, (0, 90, 0));
        }
        b.Cylinder(0.14, 4.3, (2.2, 4.85, -2.2), 6, Pal.MetalMid, Pal.MetalLight);
        b.Box((1.3, 0.75, 0.06), (2.9, 6.5, -2.2), Pal.Accent);
        b.Box((0.5, 0.5, 0.5), (-2.4, 3, 2.4), Pal.Accent);
        return b.ToMesh("Dvk_Headquarters");
    }

    private static Mesh BuildBarracks()
    {
        MeshBuilder b = new();
        b.Box((6.2, 0.3, 3.8), (0, 0.15, 0), Pal.WallDark);
        b.Taper((5.6, 1.6, 3.2), (0, 1.05, 0), (0.95, 0.95), Pal.WallLight, Pal.WallDark);
        // Each slab is 1.85 wide and tilted 38 degrees, so its inner edge rises 0.57 above 2.27 to
        // 2.84, the height of the ridge beam. The edges stop about 0.09 short of the middle, and
        // the 0.22 wide beam covers that gap.
        foreach (int k in Pair)
            b.Taper((5.9, 0.22, 1.85), (0, 2.27, 0.82 * k), (1, 1), Pal.Roof, Pal.Roof, (38 * k, 0, 0));
        b.Box((5.95, 0.16, 0.22), (0, 2.84, 0), Pal.Trim);
        b.Box((1.2, 1.4, 0.1), (-1.9, 0.95, 1.63), Pal.Trim);
        foreach (double x in (double[])[0.6, 2.1])
            b.Box((1, 0.6, 0.1), (x, 1.35, 1.63), Pal.Glass);
        b.Cylinder(0.4, 1.1, (2.2, 2.9, -0.8), 6, Pal.Trim, Pal.MetalDark);
        return b.ToMesh("Dvk_Barracks");
    }

    private static Mesh BuildWatchtower()
    {
        MeshBuilder b = new();
        // The signs are the reverse of the pylon's, so these legs spread towards the top.
        foreach (int i in Pair)
            foreach (int j in Pair)
                b.Box((0.24, 3, 0.24), (0.62 * i, 1.5, 0.62 * j), Pal.Bark, (3 * j, 0, -3 * i));
        b.Box((1.5, 0.14, 1.5), (0, 1.5, 0), Pal.BarkDark);
        b.Taper((2.3, 0.9, 2.3), (0, 3.15, 0), (1, 1), Pal.WallLight, Pal.WallDark);
        b.Box((2.45, 0.16, 2.45), (0, 3, 0), Pal.Trim);
        b.Cone(2.9, 1.1, (0, 4.1, 0), 4, Pal.Roof, (0, 45, 0));
        b.Box((0.34, 0.22, 0.34), (0, 3.62, 1), Pal.Accent);
        return b.ToMesh("Dvk_Watchtower");
    }

    private static Mesh BuildSupplyCrates()
    {
        MeshBuilder b = new();
        b.Taper((1.5, 0.9, 1.5), (0, 0.45, 0), (0.96, 0.96), Pal.Rust, Pal.AccentDark, (0, 8, 0));
        b.Taper((1.1, 0.7, 1.1), (1.1, 0.35, 0.6), (0.96, 0.96), Pal.Bark, Pal.BarkDark, (0, -22, 0));
        // The foot is 1.2 - 0.3 = 0.9, the top of the first crate.
        b.Taper((1, 0.6, 1), (0.1, 1.2, 0.2), (0.96, 0.96), Pal.Accent, Pal.AccentDark, (0, 30, 0));
        return b.ToMesh("Dvk_SupplyCrates");
    }
}
