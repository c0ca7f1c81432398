/*
 * Shapes four of the menu's objects, each written into the MeshBuilder that Build passes in and
 * then turns into one mesh. A method sets a Workpiece at its place in the hall and gives the parts
 * in that piece's own upright coordinates, so an object moves and turns with its frame. The camera
 * looks along z, so a smaller local z lies nearer the viewer, and flat details step forward by a
 * few millimetres to stay in front of what they lie on. Frame also borders the medal case, and the
 * crates take their star from Star, which is kept with the medals.
 */
namespace Drovnik;

// The objects on the table's left: orders, news, supplies and the manual.
public static partial class CommandPostModel
{
    private static void NoticeBoard(MeshBuilder b)
    {
        Workpiece board = new(b, (-4.75, 2.66, Back - 0.14));
        board.Box((2.4, 1.3, 0.05), (0, 0, 0), Pal.Cork);
        Frame(board, 2.4, 1.3, 0.1, Pal.CrateWoodDark);
        (double X, double Y, double W, double H, double Lean, int Colour)[] sheets =
        [
            (-0.88, 0.16, 0.46, 0.62, 3, Pal.Paper), (-0.3, 0.2, 0.42, 0.5, -4, Pal.Chalk), (0.34, 0.1, 0.66, 0.8, 1, Pal.Paper),
            (0.96, 0.26, 0.34, 0.44, 5, Pal.Caution), (0.95, -0.3, 0.42, 0.36, -3, Pal.Chalk), (-0.36, -0.36, 0.5, 0.34, 2, Pal.Paper), (-0.95, -0.42, 0.34, 0.24, -2, Pal.Caution),
        ];
        foreach ((double x, double y, double w, double h, double lean, int colour) in sheets)
        {
            // The cork's front is at z -0.025 and a sheet is 0.012 thick, so -0.035 leaves it just
            // clear of the board.
            Workpiece sheet = board.Part((x, y, -0.035), (0, 0, lean));
            sheet.Box((w, h, 0.012), (0, 0, 0), colour);
            sheet.Box((0.05, 0.05, 0.04), (0, h / 2 - 0.04, -0.01), Pal.RibbonRed);
            // Lines of writing start below the tack and stop 0.05 above the lower edge, so their
            // number follows from the height: a sheet of 0.8 gets eight, one of 0.24 gets only the
            // line at -0.02.
            for (double line = h / 2 - 0.14; line > -h / 2 + 0.05; line -= 0.08)
                sheet.Box((w * 0.76, 0.018, 0.008), (0, line, -0.01), Pal.Gunmetal);
        }
        // The plan: a coast, and an arrow across it.
        Workpiece plan = board.Part((0.34, 0.1, -0.05), (0, 0, 1));
        // Lies on the third sheet, with the same centre and lean, and is big enough to hide that
        // sheet's lines; move the two together. Sea, land and arrow each come a little further
        // forward.
        plan.Box((0.58, 0.7, 0.01), (0, 0, 0), Pal.MapSea);
        plan.Box((0.34, 0.6, 0.01), (-0.1, 0.02, -0.006), Pal.MapLand, (0, 0, 8));
        plan.Box((0.36, 0.05, 0.01), (0.02, 0.02, -0.014), Pal.RibbonRed, (0, 0, 32));
        // The arrow's head is a square turned by 32 + 45 = 77 degrees, so that a corner points
        // along the shaft. Its centre is the shaft's end: 0.02 + 0.18 * cos 32 = 0.17 across and
        // 0.02 + 0.18 * sin 32 = 0.115 up.
        plan.Box((0.14, 0.14, 0.01), (0.17, 0.115, -0.014), Pal.RibbonRed, (0, 0, 77));
    }

    /// <summary>A border around an upright board, proud towards the viewer.</summary>
    private static void Frame(Workpiece board, double width, double height, double thick, int colour)
    {
        foreach (int k in (int[])[-1, 1])
        {
            // The bars are centred on the board's edges and longer by one thickness, which fills
            // the corners: a board 2.4 wide with bars of 0.1 gets bars 2.5 long.
            board.Box((width + thick, thick, 0.12), (0, k * height / 2, -0.02), colour);
            board.Box((thick, height + thick, 0.12), (k * width / 2, 0, -0.02), colour);
        }
    }

    private static void Radio(MeshBuilder b)
    {
        Workpiece radio = new(b, (-4.85, 1.04, 2.9), (0, -14, 0));
        radio.Taper((1.5, 0.7, 0.6), (0.1, 0.35, 0), (0.98, 0.94), Pal.OliveLight, Pal.OliveLight);
        radio.Box((1.36, 0.6, 0.03), (0.1, 0.36, -0.3), Pal.OliveDark);
        radio.Box((0.44, 0.3, 0.04), (-0.26, 0.5, -0.31), Pal.ScreenGreen);
        radio.Box((0.015, 0.26, 0.05), (-0.2, 0.5, -0.315), Pal.OliveDark);
        for (int i = 0; i < 5; i++)
            radio.Box((0.42, 0.025, 0.04), (0.42, 0.6 - 0.055 * i, -0.31), Pal.Black);
        foreach ((double x, double size) in ((double, double)[])[(-0.4, 0.14), (-0.16, 0.14), (0.08, 0.2), (0.36, 0.14), (0.58, 0.14)])
        {
            // A cylinder stands along y, so 90 degrees about x turns its flat end to the viewer.
            radio.Cylinder(size, 0.08, (x, 0.2, -0.34), 10, Pal.Black, Pal.Gunmetal, (90, 0, 0));
            // The pointer runs from just below the knob's middle up to its rim, whatever the size:
            // 0.2 + 0.3 = half the diameter.
            radio.Box((0.02, size * 0.6, 0.02), (x, 0.2 + size * 0.2, -0.385), Pal.Chalk);
        }
        radio.Box((0.06, 0.06, 0.05), (0.1, 0.62, -0.31), Pal.LampRed);
        radio.Box((0.06, 0.06, 0.05), (0.1, 0.5, -0.31), Pal.LampGreen);
        radio.Cylinder(0.035, 1, (0.7, 1.2, 0.15), 5, Pal.Gunmetal, Pal.LampRed, (0, 0, -8));
        // Headphones over the corner, and the hand set.
        radio.Box((0.06, 0.05, 0.4), (-0.5, 0.84, 0), Pal.Leather);
        foreach (int k in (int[])[-1, 1])
            radio.Cylinder(0.2, 0.1, (-0.5, 0.78, 0.2 * k - 0.06), 10, Pal.Black, Pal.Gunmetal, (90, 0, 0));
        radio.Box((0.34, 0.07, 0.08), (-0.85, 0.06, -0.3), Pal.Black, (0, 24, 0));
        // The two ends follow the handle's turn by hand: 0.07 back for 0.15 across is about the
        // same 24 degrees.
        foreach (int k in (int[])[-1, 1])
            radio.Cylinder(0.12, 0.08, (-0.85 + 0.15 * k, 0.05, -0.3 - 0.07 * k), 8, Pal.Black, Pal.Gunmetal);
    }

    private static void SupplyCrates(MeshBuilder b)
    {
        Crate(new(b, (-4.2, 0, 0.3), (0, 8, 0)), 1.05, 0.66, Pal.OliveDrab, Pal.OliveDark);
        Crate(new(b, (-3.12, 0, 0.1), (0, -12, 0)), 0.9, 0.58, Pal.CrateWood, Pal.CrateWoodDark);
        // The upper crates stand at 0.66 and 0.58, the heights of the two below them; change a
        // lower crate's height and its upper one must follow.
        Crate(new(b, (-4.1, 0.66, 0.35), (0, -6, 0)), 0.95, 0.52, Pal.CrateWood, Pal.CrateWoodDark);
        Crate(new(b, (-3.08, 0.58, 0.15), (0, 14, 0)), 0.7, 0.42, Pal.OliveDrab, Pal.OliveDark);
    }

    /// <summary>With boards on its edges and a star on the side towards the viewer.</summary>
    private static void Crate(Workpiece crate, double width, double height, int colour, int edge)
    {
        // The origin is the middle of the underside, so a crate is placed by the height it stands
        // on. The body is 0.01 short at top and bottom, which lets the edge boards reach the full
        // height.
        double depth = 0.8 * width;
        crate.Box((width, height - 0.02, depth), (0, height / 2, 0), colour);
        foreach (int k in (int[])[-1, 1])
        {
            // Upright and level boards differ slightly in width and depth, so that where they
            // cross on the sides their faces don't share a plane.
            crate.Box((0.1, height, depth + 0.05), (k * (width / 2 - 0.04), height / 2, 0), edge);
            crate.Box((width + 0.04, 0.08, depth + 0.06), (0, height / 2 + k * (height / 2 - 0.04), 0), edge);
        }
        crate.Box((0.14, 0.12, 0.05), (0, height - 0.12, -depth / 2 - 0.03), Pal.Brass);
        Star(crate.Part((0, height * 0.42, -depth / 2 - 0.01), default), 0.17, Pal.Stencil);
    }

    /// <summary>Lies open on a stack of ammunition boxes, tilted towards the reader.</summary>
    private static void Manual(MeshBuilder b)
    {
        Workpiece stand = new(b, (-1.65, 0, -1.6), (0, -10, 0));
        stand.Box((0.8, 0.5, 0.5), (0, 0.25, 0), Pal.OliveDrab);
        stand.Box((0.7, 0.4, 0.46), (0.02, 0.72, 0), Pal.OliveLight, (0, 6, 0));
        stand.Box((0.72, 0.05, 0.48), (0.02, 0.9, 0), Pal.OliveDark, (0, 6, 0));
        Workpiece book = stand.Part((0, 1.1, 0), (-38, 0, 0));
        book.Box((1.02, 0.03, 0.66), (0, 0, 0), Pal.RibbonRed);
        foreach (int k in (int[])[-1, 1])
        {
            // Each page rises 5 degrees towards its outer edge, which leaves the fold as the
            // lowest line.
            Workpiece page = book.Part((0.24 * k, 0.06, 0), (0, 0, 5 * k));
            page.Box((0.47, 0.06, 0.6), (0, 0, 0), Pal.Paper);
            // The right page gets six lines, the left one only the last three (z -0.03 to -0.19),
            // because the picture below fills its upper half.
            for (int i = 0; i < 6; i++)
                if (k > 0 || i > 2)
                    page.Box((0.34, 0.006, 0.022), (0, 0.034, 0.21 - 0.08 * i), Pal.Gunmetal);
        }
        // The picture belongs to the left page but is placed on the book, so its turn repeats that
        // page's -5 degrees.
        book.Box((0.32, 0.008, 0.2), (-0.24, 0.1, 0.13), Pal.MapLand, (0, 0, -5));
        book.Box((0.14, 0.01, 0.08), (-0.24, 0.105, 0.13), Pal.OliveDark, (0, 0, -5));
    }
}
