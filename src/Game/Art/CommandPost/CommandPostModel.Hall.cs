/*
 * Adds the shell of the hall and its loose furniture to a mesh builder, as plain boxes, cylinders
 * and the like. Y is up, z runs from Front to the gate wall at Back, and the side walls stand at
 * plus and minus Side. The parts share no state but these common measures and Marks, so they must
 * agree on them: posts, braces and roof beams meet only because they use the same steps. Random
 * variation comes from constant seeds, so an extra draw shifts all later ones of the same
 * generator.
 */
namespace Drovnik;

// Floor, walls and roof, and what stands about without a meaning of its own.
public static partial class CommandPostModel
{
    /// <summary>
    /// Picked evenly by index, so the repeats are weights: two in five Plank, two BarkDark, one
    /// Bark.
    /// </summary>
    private static readonly int[] Boards = [Pal.Plank, Pal.Bark, Pal.BarkDark, Pal.Plank, Pal.BarkDark];

    private static void Floor(MeshBuilder b)
    {
        Noise.Rng random = new(31);
        // Its top lies at -0.03, just under the board tops, and shows as a dark line in the gaps
        // of 0.025 between them.
        b.Box((2 * Side + 1, 0.2, Back - Front), (0, -0.13, (Back + Front) / 2), Pal.DirtDark);
        const double width = 0.42;
        for (double x = -Side + width / 2; x < Side; x += width)
            for (double z = Front; z < Back - 0.1;)
            {
                // The last board is cut to end at Back. The loop has no step of its own; z moves
                // on by each board's length.
                double length = Math.Min(random.Range(2.2f, 4.2f), Back - z);
                // The second chance is drawn only when the first fails: 35% CrateWoodDark, 19.5%
                // Plank, the rest Bark.
                int colour = random.Chance(0.35f) ? Pal.CrateWoodDark : random.Chance(0.3f) ? Pal.Plank : Pal.Bark;
                b.Box((width - 0.025, 0.06, length - 0.025), (x, random.Range(-0.008f, 0.004f) - 0.03, z + length / 2), colour);
                z += length;
            }
        // A carpet that somebody has brought from a better place.
        b.Box((5.6, 0.03, 4.2), (0, 0.01, 1.3), Pal.RibbonRed);
        b.Box((5.3, 0.03, 3.9), (0, 0.014, 1.3), Pal.Sand);
        b.Box((5.16, 0.03, 3.76), (0, 0.018, 1.3), Pal.RibbonRed);
        b.Box((4.6, 0.03, 3.2), (0, 0.022, 1.3), Pal.AmberPaint);
    }

    private static void GateWall(MeshBuilder b)
    {
        Noise.Rng random = new(7);
        // Left of the gate, right of it and above it. The boards go on above Eaves to close the
        // gable, whose ridge Roof puts at 1.7.
        Planks(b, ref random, -Side, GateLeft, 0, Eaves + 1.6);
        Planks(b, ref random, GateRight, Side, 0, Eaves + 1.6);
        Planks(b, ref random, GateLeft, GateRight, GateTop, Eaves + 1.6);
        foreach (double x in (double[])[GateLeft, GateRight])
            b.Box((0.3, GateTop + 0.3, 0.36), (x, (GateTop + 0.3) / 2, Back), Pal.PlankDark);
        b.Box((GateRight - GateLeft + 0.9, 0.32, 0.4), ((GateLeft + GateRight) / 2, GateTop + 0.1, Back), Pal.PlankDark);
        foreach ((double left, double right) in ((double, double)[])[(-Side, GateLeft), (GateRight, Side)])
            b.Box((right - left, 0.16, 0.1), ((left + right) / 2, 1.2, Back - 0.12), Pal.PlankDark);
    }

    /// <summary>Upright boards of the back wall.</summary>
    private static void Planks(MeshBuilder b, ref Noise.Rng random, double left, double right, double bottom, double top)
    {
        // The width gives way so that whole boards fill the panel: 2.0 makes 7 boards of 0.286. A
        // panel must be wider than 0.15, or the count is 0.
        int count = (int)Math.Round((right - left) / 0.3);
        double width = (right - left) / count;
        for (int i = 0; i < count; i++)
            b.Box((width - 0.02, top - bottom, 0.12), (left + width * (i + 0.5), (top + bottom) / 2, Back + random.Range(0.04f, 0.08f)),
                Boards[random.Range(0, Boards.Length)]);
        // A dark sheet touching the backs of the deepest boards, so that the gaps don't let
        // daylight through.
        b.Box((right - left, top - bottom, 0.04), ((left + right) / 2, (top + bottom) / 2, Back + 0.16), Pal.Shadow);
    }

    /// <summary>Boards one above the other. The left wall has windows, for the evening sun.</summary>
    private static void SideWall(MeshBuilder b, int side)
    {
        const double sill = 1.95, lintel = 4.35;
        (double From, double To)[] windows = side < 0 ? [(-2.4, 2.5), (3.2, 5.5)] : [];
        Noise.Rng random = new(11 + side);
        double x = side * (Side + 0.06);
        for (double y = 0.15; y < Eaves + 0.3; y += 0.3)
        {
            int colour = Boards[random.Range(0, Boards.Length)];
            double from = Front;
            // A row at window height is laid in pieces: Front to -2.4, 2.5 to 3.2, and 5.5 to Back
            // after the loop. The windows must therefore be in order of z and not overlap. Other
            // rows, and the wall without windows, get one whole board.
            if (y > sill && y < lintel)
                foreach ((double start, double end) in windows)
                {
                    b.Box((0.12, 0.28, start - from), (x, y, (from + start) / 2), colour);
                    from = end;
                }
            b.Box((0.12, 0.28, Back - from), (x, y, (from + Back) / 2), colour);
        }
        foreach ((double from, double to) in windows)
        {
            foreach (double y in (double[])[sill, lintel])
                b.Box((0.16, 0.1, to - from + 0.1), (x, y, (from + to) / 2), Pal.CrateWoodDark);
            // Uprights at the start, middle and end of the window: -2.4, 0.05 and 2.5 for the
            // first.
            for (int i = 0; i < 3; i++)
                b.Box((0.14, lintel - sill, 0.1), (x, (sill + lintel) / 2, from + i * (to - from) / 2), Pal.CrateWoodDark);
        }
        // The same steps as the beams in Roof, so that each post stands under a beam and its brace
        // leans inward to meet it; change both together.
        for (double z = Back - 0.2; z > Front; z -= 3)
        {
            b.Box((0.28, Eaves, 0.28), (side * (Side - 0.12), Eaves / 2, z), Pal.PlankDark);
            b.Box((0.16, 1.5, 0.16), (side * (Side - 0.55), Eaves - 0.5, z), Pal.PlankDark, (0, 0, side * 45));
        }
    }

    private static void Roof(MeshBuilder b)
    {
        const double rise = 1.7, slope = 14.4;
        // The slope's true length plus 0.4, which leaves 0.2 over at the ridge and at the eaves.
        // The angle is written out, so a new rise or Side needs a new slope too.
        double length = Back - Front + 0.6, half = Math.Sqrt(Side * Side + rise * rise) + 0.4;
        foreach (int k in (int[])[-1, 1])
        {
            Workpiece pitch = new(b, (k * Side / 2, Eaves + rise / 2, (Back + Front) / 2), (0, 0, -k * slope));
            // Heights are measured from the tilted plane: the sheet lies above it, while ribs and
            // battens sit beneath and show from inside.
            pitch.Box((half, 0.06, length), (0, 0.1, 0), Pal.OliveDark);
            for (double x = -half / 2 + 0.3; x < half / 2; x += 0.5)
                pitch.Box((0.12, 0.05, length), (x, 0.05, 0), Pal.Gunmetal);
            for (double z = -length / 2 + 0.5; z < length / 2; z += 1.5)
                pitch.Box((half, 0.16, 0.1), (0, -0.04, z), Pal.Plank);
        }
        for (double z = Back - 0.2; z > Front; z -= 3)
        {
            b.Box((2 * Side, 0.26, 0.22), (0, Eaves - 0.05, z), Pal.PlankDark);
            b.Box((0.2, rise, 0.2), (0, Eaves + rise / 2, z), Pal.PlankDark);
            // The tilt follows the side, so both struts lean in towards the middle post.
            foreach (int k in (int[])[-1, 1])
                b.Box((0.14, 2.3, 0.14), (k * 1.5, Eaves + 0.7, z), Pal.Plank, (0, 0, k * 58));
        }
    }

    private static void HangingLamps(MeshBuilder b)
    {
        // A mark whose name has this prefix gets a lamp without any change here. The lift of 0.12
        // brings the bulb close to the mark itself.
        foreach ((string name, Triple at) in Marks)
            if (name.StartsWith("Lamp_", StringComparison.Ordinal))
                Lamp(b, at + (0, 0.12, 0), Eaves - at.Y);
    }

    /// <summary>An enamelled shade on its cord; the bulb looks out below.</summary>
    private static void Lamp(MeshBuilder b, Triple at, double cord)
    {
        // Since the cord is Eaves less the mark's height, its upper end comes to Eaves + 0.22 for
        // high and low lamps alike, hidden among the roof timbers.
        b.Box((0.03, cord, 0.03), at + (0, cord / 2 + 0.1, 0), Pal.Black);
        b.Cylinder(0.14, 0.14, at + (0, 0.17, 0), 8, Pal.Gunmetal, Pal.Gunmetal);
        b.Cone(0.62, 0.24, at + (0, 0.05, 0), 12, Pal.OliveDrab, capped: false);
        b.Blob((0.26, 0.28, 0.26), at + (0, -0.1, 0), Pal.LampWarm, 0, 1);
    }

    /// <summary>A workbench with a lower board.</summary>
    private static void Bench(MeshBuilder b, Triple at)
    {
        // Parts are placed from the bench's foot: the legs run from 0 to 1 and end inside the top,
        // which begins at 0.96.
        Workpiece bench = new(b, at);
        bench.Box((2.4, 0.08, 1.1), (0, 1, 0), Pal.CrateWood);
        bench.Box((2.3, 0.16, 0.06), (0, 0.9, -0.48), Pal.CrateWoodDark);
        bench.Box((2.2, 0.05, 0.95), (0, 0.32, 0), Pal.Plank);
        foreach (int x in (int[])[-1, 1])
            foreach (int z in (int[])[-1, 1])
                bench.Box((0.1, 1, 0.1), (1.1 * x, 0.5, 0.45 * z), Pal.PlankDark);
    }

    /// <summary>Along the back wall: drawers with a globe on them, and rolled maps in a drum.</summary>
    private static void Cabinets(MeshBuilder b)
    {
        for (int i = 0; i < 2; i++)
        {
            Workpiece cabinet = new(b, (3.1 + 0.86 * i, 0, 5.3));
            cabinet.Box((0.8, 1.3, 0.7), (0, 0.65, 0), Pal.OliveDrab);
            for (int drawer = 0; drawer < 3; drawer++)
            {
                // Drawers of 0.38 every 0.42 leave gaps of 0.04, and they stand out a little from
                // the body's front at -0.35, on the side facing the room.
                cabinet.Box((0.7, 0.38, 0.03), (0, 0.24 + 0.42 * drawer, -0.36), Pal.OliveLight);
                cabinet.Box((0.2, 0.05, 0.05), (0, 0.26 + 0.42 * drawer, -0.39), Pal.Brass);
            }
        }
        // Rests on the first cabinet, so its x and its height of 1.3 must follow that cabinet.
        Workpiece globe = new(b, (3.1, 1.3, 5.25));
        globe.Cylinder(0.3, 0.05, (0, 0.03, 0), 10, Pal.PlankDark, Pal.PlankDark);
        globe.Cylinder(0.05, 0.2, (0, 0.12, 0), 6, Pal.Brass, Pal.Brass);
        globe.Ball((0.5, 0.5, 0.5), (0, 0.4, 0), Pal.SignBlue);

        b.Cylinder(0.62, 0.9, (-3.95, 0.45, 5.3), 12, Pal.OliveDrab, Pal.Shadow);
        Noise.Rng random = new(3);
        // The rolls reach from about 0.45 to 1.55 and the drum ends at 0.9, so their lower ends
        // are hidden in it. The small spread keeps them inside.
        for (int i = 0; i < 6; i++)
            b.Cylinder(0.1, 1.1, (-3.95 + random.Range(-0.18f, 0.18f), 1, 5.3 + random.Range(-0.18f, 0.18f)), 7, i % 2 == 0 ? Pal.Paper : Pal.Chalk,
                Pal.CamoTan, (random.Range(-9f, 9f), 0, random.Range(-9f, 9f)));
    }
}
