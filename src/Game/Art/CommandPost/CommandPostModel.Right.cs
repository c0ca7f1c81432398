/*
 * Shapes the hall's right-hand menu objects in the same way as those on the left: Build passes a
 * builder, the method sets up a Workpiece, and nested parts carry whatever is turned or repeated.
 * Star and Cup are the shared shapes here. Star is measured from its middle and Cup from its
 * underside, so callers place the one by its centre and the other by the surface it stands on.
 * Heights and depths are plain numbers that rely on one another, so a change to a desk, shelf or
 * board has to be carried through to what lies on it.
 */
namespace Drovnik;

// The objects on the table's right: medals, the season's banner, trophies, the player's file and the fuse box.
public static partial class CommandPostModel
{
    private static void MedalCase(MeshBuilder b)
    {
        Workpiece box = new(b, (4.85, 2.66, Back - 0.14));
        box.Box((2, 1.3, 0.06), (0, 0, 0), Pal.Felt);
        Frame(box, 2, 1.3, 0.14, Pal.CrateWood);
        // One colour for each of the six medals; the loop below indexes it directly, so the two
        // must keep the same length.
        int[] ribbons = [Pal.RibbonRed, Pal.RibbonBlue, Pal.Caution, Pal.RibbonBlue, Pal.RibbonRed, Pal.Chalk];
        for (int i = 0; i < 6; i++)
        {
            // Three columns and two rows: the remainder picks the column and the whole division
            // the row. Medal 5 gets column 2 and row 1, which is x 0.58 and y -0.26.
            Workpiece medal = box.Part((-0.58 + 0.58 * (i % 3), 0.34 - 0.6 * (i / 3), -0.06), default);
            medal.Box((0.2, 0.24, 0.02), (0, 0.1, 0), ribbons[i]);
            // The last ribbon is itself chalk, so its stripe is red; a chalk one would not show.
            medal.Box((0.06, 0.24, 0.03), (0, 0.1, 0), i == 5 ? Pal.RibbonRed : Pal.Chalk);
            if (i % 2 == 0)
                medal.Cylinder(0.27, 0.04, (0, -0.12, 0), 14, Pal.Brass, Pal.Caution, (90, 0, 0));
            else
                Star(medal.Part((0, -0.12, 0), default), 0.19, Pal.Caution);
        }
    }

    /// <summary>Upright, five points around its middle.</summary>
    private static void Star(Workpiece star, double radius, int colour)
    {
        // Each point is a box standing on the middle and narrowing to 0.05 of its width at the
        // top, then turned about that middle by 72 degrees more than the one before. The radius
        // therefore reaches from the centre to a tip, and the broad feet overlap to fill the
        // middle.
        for (int i = 0; i < 5; i++)
            star.Part(default, (0, 0, 72 * i)).Taper((0.62 * radius, radius, 0.025), (0, radius / 2, 0), (0.05, 1), colour, colour);
    }

    private static void Banner(MeshBuilder b)
    {
        Workpiece banner = new(b, (2.2, 2.24, Back - 0.2));
        banner.Cylinder(0.07, 1.5, (0, 1.05, 0), 8, Pal.Brass, Pal.Brass, (0, 0, 90));
        foreach (int k in (int[])[-1, 1])
            banner.Ball((0.14, 0.14, 0.14), (0.76 * k, 1.05, 0), Pal.Brass);
        banner.Box((1.2, 1.7, 0.04), (0, 0.18, 0), Pal.RibbonRed);
        // Each side gets its stripe, one tail and half of two chevrons. A tail is a tapered box
        // turned upside down: its 0.6 wide foot meets half of the cloth's lower edge at 0.18 -
        // 0.85 = -0.67 and its tip hangs 0.42 below. The chevron bars slope 30 degrees and are 0.4
        // long, so from 0.165 their inner ends just meet in the middle (0.2 * cos 30 = 0.173).
        foreach (int k in (int[])[-1, 1])
        {
            banner.Box((0.08, 1.7, 0.05), (0.52 * k, 0.18, 0), Pal.Caution);
            // Two tails.
            banner.Part((0.3 * k, -0.67, 0), (0, 0, 180)).Taper((0.6, 0.42, 0.04), (0, 0.21, 0), (0.02, 1), Pal.RibbonRed, Pal.RibbonRed);
            for (int i = 0; i < 2; i++)
                banner.Box((0.4, 0.1, 0.02), (0.165 * k, -0.2 - 0.2 * i, -0.03), Pal.Caution, (0, 0, 30 * k));
        }
        Star(banner.Part((0, 0.42, -0.03), default), 0.36, Pal.Caution);
    }

    private static void Trophies(MeshBuilder b)
    {
        // The place mirrors the radio's across the hall. The large cup stands at the shelf's own
        // origin, the two smaller trophies beside it and a little nearer the viewer.
        Workpiece shelf = new(b, (4.85, 1.04, 2.9), (0, 12, 0));
        Cup(shelf, 0.8, Pal.Caution);
        Workpiece left = shelf.Part((-0.66, 0, -0.1), default);
        left.Box((0.36, 0.14, 0.26), (0, 0.07, 0), Pal.PlankDark);
        left.Box((0.07, 0.16, 0.07), (0, 0.2, 0), Pal.MetalLight);
        Star(left.Part((0, 0.42, 0), default), 0.22, Pal.MetalLight);
        Cup(shelf.Part((0.62, 0, -0.1), default), 0.56, Pal.Copper);
    }

    private static void Cup(Workpiece cup, double height, int colour)
    {
        // Nearly every measure is a share of the height, so one set of numbers serves both sizes;
        // the rim ends at 0.98 of it.
        double h = height;
        cup.Box((0.46 * h, 0.18 * h, 0.46 * h), (0, 0.09 * h, 0), Pal.PlankDark);
        cup.Box((0.2 * h, 0.08 * h, 0.01), (0, 0.09 * h, -0.235 * h), Pal.Brass);
        cup.Cone(0.36 * h, 0.3 * h, (0, 0.32 * h, 0), 12, colour);
        // The same shape as the foot but turned over, with its point reaching down into the
        // foot's, so that the two make a stem.
        cup.Cone(0.72 * h, 0.62 * h, (0, 0.64 * h, 0), 12, colour, (180, 0, 0));
        cup.Cylinder(0.76 * h, 0.06 * h, (0, 0.95 * h, 0), 12, colour, Pal.Brass);
        foreach (int k in (int[])[-1, 1])
        {
            cup.Box((0.05 * h, 0.26 * h, 0.05 * h), (0.46 * h * k, 0.76 * h, 0), colour);
            cup.Box((0.16 * h, 0.05 * h, 0.05 * h), (0.4 * h * k, 0.88 * h, 0), colour);
            // The lower arm is longer than the upper because the bowl narrows downwards.
            cup.Box((0.26 * h, 0.05 * h, 0.05 * h), (0.34 * h * k, 0.64 * h, 0), colour);
        }
    }

    /// <summary>The player's file stands open on a writing desk, with a photograph and the dog tags.</summary>
    private static void Dossier(MeshBuilder b)
    {
        Workpiece desk = new(b, (3.7, 0, 0.2), (0, 8, 0));
        desk.Box((1.7, 0.07, 0.9), (0, 0.7, 0), Pal.CrateWood);
        foreach (int k in (int[])[-1, 1])
        {
            desk.Box((0.46, 0.68, 0.8), (0.58 * k, 0.34, 0), Pal.CrateWoodDark);
            for (int i = 0; i < 2; i++)
            {
                desk.Box((0.38, 0.26, 0.03), (0.58 * k, 0.18 + 0.3 * i, -0.4), Pal.CrateWood);
                desk.Box((0.12, 0.04, 0.04), (0.58 * k, 0.2 + 0.3 * i, -0.42), Pal.Brass);
            }
        }
        // Leans back by 22 degrees. With half its height of 0.26, the lower edge comes to 0.97 -
        // 0.26 * cos 22 = 0.73, which is the desk top; a taller file needs a higher centre.
        Workpiece file = desk.Part((-0.1, 0.97, 0.08), (22, 0, 0));
        file.Box((1.2, 0.52, 0.02), (0, 0, 0.02), Pal.Khaki);
        file.Box((0.24, 0.08, 0.02), (0.4, 0.28, 0.02), Pal.Khaki);
        file.Box((0.5, 0.46, 0.02), (-0.3, 0, 0), Pal.Paper);
        file.Box((0.52, 0.46, 0.02), (0.3, 0, 0), Pal.Chalk);
        // The photograph, and lines of type.
        file.Box((0.28, 0.34, 0.02), (-0.38, 0.03, -0.015), Pal.SignBlue);
        // Shoulders, face and hair lie in front of the photograph, and the hair 0.005 before the
        // face because the two overlap.
        file.Box((0.2, 0.1, 0.02), (-0.38, -0.085, -0.025), Pal.OliveDark);
        file.Box((0.1, 0.13, 0.02), (-0.38, 0.03, -0.025), Pal.Skin);
        file.Box((0.15, 0.05, 0.02), (-0.38, 0.11, -0.03), Pal.OliveDark);
        for (int i = 0; i < 5; i++)
            file.Box((0.4, 0.02, 0.01), (0.3, 0.17 - 0.06 * i, -0.015), Pal.Gunmetal);
        file.Box((0.26, 0.09, 0.01), (0.36, -0.16, -0.015), Pal.RibbonRed, (0, 0, 9));
        // The tags lean towards each other and their upper corners cross, so they get different
        // depths, -0.02 and -0.04.
        foreach (int k in (int[])[-1, 1])
            file.Box((0.08, 0.14, 0.01), (-0.1 + 0.05 * k, -0.14, -0.03 - 0.01 * k), Pal.MetalLight, (0, 0, 12 * k));

        // The desk top's surface is 0.7 + 0.07 / 2 = 0.735, and the mug's own parts count from
        // there.
        Workpiece mug = desk.Part((0.66, 0.735, -0.2), default);
        mug.Cylinder(0.13, 0.16, (0, 0.08, 0), 10, Pal.Chalk, Pal.BarkDark);
        mug.Box((0.07, 0.08, 0.02), (0.09, 0.08, 0), Pal.Chalk);
    }

    /// <summary>An open cabinet on two feet: fuses, a main switch, two lamps, and a warning on the door.</summary>
    private static void FuseBox(MeshBuilder b)
    {
        Workpiece box = new(b, (1.7, 0, -1.6), (0, 12, 0));
        box.Box((0.86, 0.9, 0.36), (0, 0.93, 0), Pal.OliveLight);
        box.Box((0.74, 0.78, 0.02), (0, 0.93, -0.185), Pal.Gunmetal);
        foreach (int k in (int[])[-1, 1])
            box.Box((0.08, 0.5, 0.08), (0.34 * k, 0.25, 0), Pal.Gunmetal);
        for (int i = 0; i < 8; i++)
        {
            // Two rows of four: fuse 5 comes to x -0.14 and y 0.94.
            Workpiece fuse = box.Part((-0.27 + 0.13 * (i % 4), 1.17 - 0.23 * (i / 4), -0.21), default);
            fuse.Box((0.09, 0.17, 0.04), (0, 0, 0), Pal.Chalk);
            // The third fuse differs from the rest, with a red mark that sits lower, as if it had
            // tripped.
            fuse.Box((0.045, 0.07, 0.05), (0, i == 2 ? -0.04 : 0.03, -0.02), i == 2 ? Pal.RibbonRed : Pal.Black);
        }
        box.Box((0.06, 0.06, 0.05), (0.27, 1.22, -0.2), Pal.LampGreen);
        box.Box((0.06, 0.06, 0.05), (0.27, 1.1, -0.2), Pal.LampRed);
        box.Box((0.2, 0.2, 0.04), (0.24, 0.76, -0.2), Pal.Steel);
        box.Box((0.05, 0.3, 0.05), (0.24, 0.88, -0.26), Pal.RibbonRed, (18, 0, 0)); // the main switch
        for (int i = 0; i < 3; i++)
            box.Box((0.4, 0.03, 0.02), (-0.12, 0.74 - 0.06 * i, -0.2), Pal.Brass);
        // The door stands open.
        Workpiece door = box.Part((0.43, 0.93, -0.18), (0, 52, 0));
        // The door's origin is the cabinet's front right edge (half of 0.86) and the panel is
        // moved out by half its width, so the 52 degrees swing it about that edge like a hinge,
        // towards the viewer.
        door.Box((0.5, 0.88, 0.03), (0.25, 0, 0), Pal.OliveLight);
        Workpiece sign = door.Part((0.26, 0.1, -0.025), default);
        sign.Taper((0.36, 0.32, 0.01), (0, 0, 0), (0.02, 1), Pal.Caution, Pal.Caution);
        // Two slanted strokes, the lower one set to the left, form a jagged bolt.
        sign.Box((0.05, 0.14, 0.02), (0.01, -0.01, 0), Pal.Black, (0, 0, 24));
        sign.Box((0.05, 0.12, 0.02), (-0.01, -0.08, 0), Pal.Black, (0, 0, 24));
        for (int i = 0; i < 3; i++)
            box.Cylinder(0.05, 0.5, (-0.2 + 0.1 * i, 0.25, 0.05), 6, Pal.Black, Pal.Black);
    }
}
