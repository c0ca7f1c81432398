/*
 * Builds the vehicle as three separate meshes, body, crane and blade, and one more for its wreck.
 * Each method fills a MeshBuilder of its own and shares nothing with the others but the palettes,
 * so any can be changed alone as long as its origin stays put. Paired parts come from loops over
 * Pair, whose value serves as the sign of x and, where a part leans sideways, of its roll. Forward
 * is +z, where the blade's arms reach.
 */
namespace Drovnik;

// The Constructor: a tractor with a crane on its back and a blade before it.
public sealed partial class ModelLibrary
{
    private static Mesh BuildConstructorBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (int s in Pair)
        {
            b.Taper((0.52, 0.68, 3.05), (0.86 * s, 0.4, -0.05), (0.86, 0.96), Pal.Tread, Pal.Shadow);
            b.Cylinder((0.62, 0.2, 0.62), (0.86 * s, 0.44, -1.28), 8, Pal.MetalDark, Pal.MetalMid, OnAxle);
            b.Cylinder((0.56, 0.2, 0.56), (0.86 * s, 0.42, 1.24), 8, Pal.MetalDark, Pal.MetalMid, OnAxle);
            // The small wheels are 0.52 apart and fill the gap between the two end wheels at -1.28
            // and 1.24.
            foreach (double z in (double[])[-0.78, -0.26, 0.26, 0.78])
                b.Cylinder((0.36, 0.22, 0.36), (0.86 * s, 0.28, z), 7, Pal.MetalMid, Pal.MetalDark, OnAxle);
            b.Box((0.62, 0.1, 2.7), (0.86 * s, 0.78, -0.05), Pal.Caution);
            b.Box((0.5, 0.06, 2.5), (0.86 * s, 0.83, -0.05), Pal.CautionDark);
        }
        b.Taper((1.32, 0.5, 2.9), (0, 0.66, -0.1), (0.94, 0.96), Pal.CautionDark, Pal.Caution);
        b.Taper((1.12, 0.44, 1.5), (0, 1.02, 0.72), (0.84, 0.92), Pal.Caution, Pal.CautionDark, (-6, 0, 0));
        b.Box((0.9, 0.32, 0.08), (0, 0.98, 1.46), Pal.SteelDark, (-6, 0, 0));
        foreach (double x in (double[])[-0.24, 0, 0.24])
            b.Box((0.1, 0.26, 0.04), (x, 0.98, 1.5), Pal.MetalDark);
        foreach (int s in Pair)
            b.Box((0.22, 0.14, 0.08), (0.46 * s, 1.16, 1.4), Pal.LampWarm);
        foreach (int s in Pair)
            b.Box((0.06, 0.16, 2.6), (0.67 * s, 0.62, -0.1), p.Mid);

        // The arms and rams that carry the blade.
        foreach (int s in Pair)
        {
            b.Cylinder((0.24, 0.28, 0.24), (0.82 * s, 0.5, -0.5), 7, Pal.SteelDark, Pal.Steel, OnAxle);
            // The arm is 2.5 long about z 0.72, so its rear end comes to -0.53, at the pivot on z
            // -0.5.
            b.Taper((0.2, 0.22, 2.5), (0.82 * s, 0.52, 0.72), (0.9, 1), Pal.Steel, Pal.SteelDark, (-3, 0, 0));
            // Sleeve and rod share the 64 degree pitch and one line: their centres are about 0.6
            // apart while their half lengths add up to 0.785, so the rod starts some 0.18 inside
            // the sleeve. The x factor 0.5904 is 0.72 of the arm's 0.82, and the 0.8364 of the
            // last strip is 1.02 of it; moving the arms means working out both again.
            b.Cylinder((0.19, 0.95, 0.19), (0.5904 * s, 0.95, 0.55), 7, Pal.SteelDark, Pal.MetalDark, (64, 0, 0));
            b.Cylinder((0.1, 0.62, 0.1), (0.5904 * s, 1.22, 1.09), 6, Pal.MetalLight, Pal.Chalk, (64, 0, 0));
            b.Box((0.05, 0.05, 2.1), (0.8364 * s, 0.66, 0.6), Pal.Oil, (-4, 0, 0));
        }

        b.Taper((1.24, 0.72, 1.32), (-0.1, 1.26, -0.62), (0.9, 0.92), Pal.Caution, Pal.CautionDark);
        b.Box((1.04, 0.5, 0.08), (-0.1, 1.4, 0.05), Pal.Glass, (-14, 0, 0));
        // The cab is centred on x -0.1, so its sides are at -0.1 - 0.6 and -0.1 + 0.6. The quarter
        // turn makes a pane's width run along z.
        foreach (double x in (double[])[-0.7, 0.5])
            b.Box((1, 0.44, 0.08), (x, 1.36, -0.62), Pal.Glass, (0, 90, 0));
        // Four posts on the corners of the cab, 0.62 before and behind its centre at z -0.62,
        // reach up into the roof slab.
        foreach (double x in (double[])[-0.7, 0.5])
            foreach (double z in (double[])[-1.24, 0])
                b.Box((0.1, 0.86, 0.1), (x, 1.72, z), Pal.SteelDark);
        b.Taper((1.42, 0.12, 1.5), (-0.1, 2.18, -0.62), (0.94, 0.94), Pal.CautionDark, Pal.Caution);
        // The cab's back wall is at -0.62 - 0.66 = -1.28, so the two plates stand just proud of
        // it.
        b.Box((0.7, 0.4, 0.06), (-0.1, 1.34, -1.29), p.Mid);
        b.Box((0.7, 0.1, 0.05), (-0.1, 1.14, -1.3), p.Accent);
        b.Cylinder((0.19, 1.1, 0.19), (0.46, 1.62, 0.62), 7, Pal.SteelDark, Pal.MetalDark);
        b.Cylinder((0.26, 0.1, 0.26), (0.46, 2.2, 0.62), 7, Pal.Oil, Pal.MetalDark, (0, 0, 22));

        b.Taper((1.3, 0.44, 0.5), (0, 1.02, -1.42), (0.96, 0.96), Pal.SteelDark, Pal.Steel);
        b.Cylinder((0.5, 0.9, 0.5), (0, 1.06, -1.44), 8, Pal.MetalDark, Pal.MetalMid, OnAxle);
        b.Cylinder((0.62, 0.14, 0.62), (0, 1.06, -1.44), 8, Pal.Oil, Pal.MetalDark, OnAxle);
        foreach (int s in Pair)
            b.Taper((0.14, 0.7, 0.2), (0.42 * s, 0.6, -1.68), (0.7, 0.8), Pal.Blade, Pal.MetalDark, (28, 0, 0));
        return b.ToMesh("Dvk_ConstructorBody" + suffix);
    }

    /// <summary>
    /// Takes no palette, so the crane has the same colours for every side and the suffix changes
    /// only the mesh's name. Its turntable rests on y 0 about the y axis, ready to be turned in
    /// place.
    /// </summary>
    private static Mesh BuildConstructorTop(string suffix)
    {
        MeshBuilder b = new();
        b.Cylinder((0.66, 0.12, 0.66), (0, 0.06, 0), 8, Pal.SteelDark, Pal.Steel);
        b.Taper((0.5, 0.3, 0.56), (0, 0.24, -0.06), (0.8, 0.8), Pal.Caution, Pal.CautionDark);
        b.Taper((0.2, 1, 0.2), (0, 0.62, 0.34), (0.7, 0.7), Pal.Steel, Pal.SteelDark, (52, 0, 0));
        // The jib starts where the lower boom ends, near y 0.93, and its tip comes out at about y
        // 1.35, z 1.32. Pulley, cable and hook hang at that z, so a new pitch or length here moves
        // them too.
        b.Taper((0.14, 0.8, 0.14), (0, 1.14, 0.98), (0.6, 0.6), Pal.Caution, Pal.CautionDark, (58, 0, 0));
        b.Cylinder((0.2, 0.1, 0.2), (0, 1.42, 1.32), 7, Pal.MetalDark, Pal.MetalMid, OnAxle);
        b.Box((0.035, 0.62, 0.035), (0, 1.06, 1.32), Pal.Oil);
        b.Taper((0.2, 0.22, 0.18), (0, 0.72, 1.32), (0.7, 0.7), Pal.MetalDark, Pal.Brass);
        b.Cylinder((0.16, 0.16, 0.16), (-0.18, 0.46, -0.2), 6, Pal.AccentDark, Pal.LampWarm);
        b.Box((0.04, 0.5, 0.04), (0.2, 0.5, -0.16), Pal.MetalMid, (5, 0, 4));
        return b.ToMesh("Dvk_ConstructorTop" + suffix);
    }

    private static Mesh BuildDozerBlade(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // From top to bottom the plates lean -4, -14 and -38 degrees, which bends the face; the
        // cutting edge below keeps the -38 of the lowest plate and continues it.
        b.Taper((3.05, 0.68, 0.16), (0, -0.1, 0.3), (1, 1), Pal.Blade, Pal.MetalLight, (-14, 0, 0));
        b.Taper((3.05, 0.46, 0.16), (0, -0.48, 0.2), (1, 1), Pal.MetalMid, Pal.Blade, (-38, 0, 0));
        b.Taper((3, 0.3, 0.14), (0, 0.24, 0.36), (1, 1), Pal.MetalLight, Pal.Chalk, (-4, 0, 0));
        b.Box((3.02, 0.16, 0.1), (0, -0.68, 0.1), Pal.Chalk, (-38, 0, 0));
        foreach (int s in Pair)
            b.Taper((0.12, 1.1, 0.72), (1.52 * s, -0.16, 0.44), (0.8, 0.8), Pal.Blade, Pal.MetalLight);
        // Five ribs from -1.24 to 1.24 stiffen the back, at a smaller z than the plates.
        for (int i = -2; i <= 2; i++)
            b.Box((0.16, 1.1, 0.16), (0.62 * i, -0.16, 0.14), Pal.SteelDark, (-16, 0, 0));
        b.Box((2.7, 0.2, 0.2), (0, 0.06, 0.06), Pal.Steel);
        // Seven slanted stripes run from -1.26 to 1.26; the odd count gives both ends the dark
        // colour.
        for (int k = 0; k < 7; k++)
            b.Box((0.2, 0.16, 0.06), (-1.26 + 0.42 * k, 0.36, 0.44), k % 2 == 0 ? Pal.Oil : Pal.Hazard, (0, 0, 32));
        b.Box((0.5, 0.16, 0.05), (0, 0.14, 0.45), p.Accent);
        return b.ToMesh("Dvk_DozerBlade" + suffix);
    }

    private static Mesh BuildConstructorWreck()
    {
        MeshBuilder b = new();
        // The roll changes sign with the side, so the two tracks sag in opposite directions.
        foreach (int s in Pair)
            b.Taper((0.5, 0.4, 3), (0.84 * s, 0.24, -0.05), (0.88, 0.94), Pal.Black, Pal.Shadow, (0, 0, 5 * s));
        b.Taper((1.3, 0.44, 2.8), (0, 0.52, -0.1), (0.92, 0.94), Pal.Wreck, Pal.Shadow, (-4, 4, 6));
        b.Taper((1.2, 0.6, 1.25), (-0.14, 0.92, -0.62), (0.8, 0.82), Pal.Shadow, Pal.Wreck, (-12, 17, 24));
        // The 76 degree pitch lays the torn-off blade almost flat on the ground ahead of the hull.
        b.Taper((2.9, 0.9, 0.16), (0.35, 0.16, 2.05), (1, 1), Pal.Wreck, Pal.MetalDark, (76, 14, 0));
        b.Blob((0.9, 0.62, 0.9), (-0.2, 0.88, 0.35), Pal.Black, 0.3, 211, (0, 70, 0));
        return b.ToMesh("Dvk_ConstructorWreck");
    }
}
