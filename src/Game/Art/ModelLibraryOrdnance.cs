/*
 * Builds the yard, whose mesh name takes the caller's suffix, and the crane as a separate mesh.
 * The yard goes up as hall, vault, portal, loading pad, racks and bunker, with VaultPoint giving
 * the corners of the vault. Team colours come from the palette passed in and the rest from Pal.
 * Many heights are derived by hand from a neighbouring solid, so moving one part means moving
 * those that rest on it.
 */
namespace Drovnik;

/// <summary>The ordnance yard, where the artillery barrage is made ready, and the crane on its loading pad.</summary>
public sealed partial class ModelLibrary
{
    private static Mesh BuildOrdnanceYard(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 11.4, 10.4, 0.2);

        // Ribbed hall.
        b.Taper((9.4, 3.2, 7), (0, 1.9, -1.1), (0.98, 0.98), Pal.ConcreteDark, Pal.Concrete);
        FootGrime(b, (0, 0.3, -1.1), 9.4, 7, 0.62, Pal.ConcreteShadow, Pal.GrimeDark);
        Ribs(b, (0, 1.9, 2.36), 9, 0.14, 9, Pal.SteelDark, true);
        foreach (int k in Pair)
            Ribs(b, (4.72 * k, 1.9, -1.1), 6.6, 0.14, 7, Pal.SteelDark, false);

        // The vault: six flat segments of a half ellipse, from the right eave to the left.
        for (int i = 0; i < 6; i++)
        {
            // Neighbouring segments share a point, so the vault has no gaps. Segment 0 runs from
            // (4.7, 0) to about (4.07, 1.05), which gives a length of 1.22 and a slope of 121
            // degrees.
            Vector2 from = VaultPoint(i);
            Vector2 to = VaultPoint(i + 1);
            Vector2 middle = (from + to) / 2;
            double slope = Math.Atan2(to.Y - from.Y, to.X - from.X) * 180 / Math.PI;
            // The added 3.5 is the top of the hall, 1.9 + 1.6. Odd segments are 0.02 deeper, so
            // the end faces of neighbours that overlap at a joint do not lie in one plane and
            // flicker.
            b.Taper((Vector2.Distance(from, to), 0.26, 7 + 0.02 * (i % 2)), (middle.X, middle.Y + 3.5, -1.1), (1, 1),
                i % 2 == 0 ? Pal.MetalMid : Pal.Steel, Pal.MetalLight, (0, 0, slope));
        }
        b.Box((1.5, 0.42, 6.4), (0, 5.72, -1.1), Pal.SteelDark);
        for (int j = -3; j <= 3; j++)
            b.Box((1.7, 0.08, 0.5), (0, 5.96, -1.1 + 0.9 * j), Pal.MetalDark, (24, 0, 0));
        RoofBand(b, (0, 3.52, -1.1), 9.6, 7.2, p, 0.5);
        Windows(b, (0, 2.5, 2.46), 5, 1.55, 0.9, 0.6, true, true);

        // Front portal with its striped lintel.
        b.Box((5.2, 2.9, 1.4), (0, 1.55, 1.9), Pal.Oil);
        b.Box((4.3, 2, 0.9), (0, 1.2, 1.66), Pal.WindowDark);
        foreach (int k in Pair)
            b.Taper((1, 3.4, 1.4), (2.9 * k, 1.7, 2.5), (0.9, 0.9), Pal.Concrete, Pal.ConcreteDark);
        b.Box((7, 0.62, 1.5), (0, 3.5, 2.5), Pal.Concrete);
        // Testing for 0 also works for negative i, where the remainder of an odd number is -1 and
        // a test for 1 would miss it.
        for (int i = -5; i <= 5; i++)
            b.Box((0.32, 0.64, 0.1), (0.6 * i, 3.5, 3.28), i % 2 == 0 ? Pal.LampRed : Pal.SteelDark, (0, 0, 34));
        b.Box((3.8, 0.56, 0.14), (0, 4.06, 2.94), p.Dark);
        b.Box((3, 0.18, 0.08), (0, 4.06, 3.02), p.Accent);

        // Loading pad, on which the crane stands, between the shell racks.
        b.Box((6.4, 0.6, 3.2), (0, -0.085, 4.5), Pal.Asphalt);
        for (int i = -2; i <= 2; i++)
            b.Box((0.5, 0.02, 3), (1.2 * i, 0.225, 4.5), i % 2 == 0 ? Pal.Hazard : Pal.Asphalt);
        foreach (int k in Pair)
        {
            double x = 3.9 * k;
            b.Box((1.5, 0.3, 2.6), (x, 0.35, 3.2), Pal.MetalDark);
            // Two rows of three shells, at z 2.3, 3.2 and 4.1, are centred on the rack's own z of
            // 3.2.
            foreach ((double y, int colour) in ((double, int)[])[(0.72, Pal.CamoTan), (1.18, Pal.Tarp)])
                for (int j = 0; j < 3; j++)
                    b.Cylinder(0.42, 0.7, (x, y, 2.3 + 0.9 * j), 7, colour, Pal.AccentDark, OnAxle);
            b.Box((1.6, 0.1, 2.7), (x, 1.42, 3.2), Pal.TarpDark);
        }

        // Bunker under earth, at the back.
        b.Taper((3.2, 1.6, 2.6), (-3.6, 0.9, -3.9), (0.7, 0.8), Pal.CamoGreen, Pal.CamoGreenDark);
        b.Box((1.3, 1.4, 0.16), (-3.6, 0.75, -2.7), Pal.LampRed);
        b.Box((0.5, 0.22, 0.1), (-3.6, 1.6, -2.72), Pal.Chalk);

        b.Box((0.28, 0.34, 5.4), (4.86, 1.4, -1.1), Pal.Trim);
        b.Cylinder(0.62, 2.4, (3.4, 4.4, -3.9), 7, Pal.MetalDark, Pal.Trim);
        b.Cylinder(0.86, 0.24, (3.4, 5.68, -3.9), 7, Pal.Trim, Pal.MetalDark);
        Antenna(b, (-4.4, 3.6, 1.4), 2.6, Pal.LampRed);
        return b.ToMesh("Dvk_OrdnanceYard" + suffix);
    }

    /// <summary>
    /// Gives a point on a half ellipse 4.7 wide to each side and 2.1 high: 0 is the right eave, 3
    /// the crown, 6 the left eave. The divisor must equal the number of segments in the loop that
    /// calls it. MathF.PI comes first, so the division is not done in integers.
    /// </summary>
    private static Vector2 VaultPoint(int i)
    {
        (float sin, float cos) = MathF.SinCos(MathF.PI * i / 6);
        return new(4.7f * cos, 2.1f * sin);
    }

    /// <summary>A slewing crane whose jib reaches to the right.</summary>
    private static Mesh BuildGantryCrane(TeamPalette p)
    {
        // The mast stands on the origin, so turning the mesh about its vertical axis slews the jib
        // around it.
        MeshBuilder b = new();
        b.Cylinder(1.1, 0.8, (0, 0.2, 0), 8, Pal.HazardDark, Pal.Hazard);
        b.Cylinder(0.5, 2.4, (0, 1.5, 0), 6, Pal.Hazard, Pal.HazardDark);
        b.Box((4.6, 0.28, 0.34), (2.1, 2.7, 0), Pal.Hazard);
        for (int i = 0; i < 5; i++)
            b.Box((0.6, 0.09, 0.09), (0.5 + 0.9 * i, 2.42, 0), Pal.HazardDark, (0, 0, 42));
        // This arm ends at x = -0.2, where the jib begins, and carries the counterweight.
        b.Box((1.6, 0.24, 0.3), (-1, 2.7, 0), Pal.HazardDark);
        b.Box((0.7, 0.6, 0.6), (-1.7, 2.62, 0), Pal.Trim);
        b.Box((0.5, 0.34, 0.5), (3.3, 2.5, 0), Pal.MetalDark);
        // The rope spans 1.45 to 2.35, so it reaches into both the trolley above and the shell
        // below. All three share x = 3.3 and must move together.
        b.Box((0.05, 0.9, 0.05), (3.3, 1.9, 0), Pal.MetalMid);
        b.Cylinder(0.36, 0.7, (3.3, 1.3, 0), 7, Pal.CamoTan, Pal.AccentDark, OnAxle);
        b.Box((0.7, 0.1, 0.7), (0, 2.88, 0), p.Accent);
        return b.ToMesh("Dvk_GantryCrane");
    }
}
