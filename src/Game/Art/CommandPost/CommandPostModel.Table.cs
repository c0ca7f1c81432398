/*
 * Builds the table and, on its top, a small landscape with the pieces, flags and arrows of a
 * battle. Ground is the one source of height: Relief samples it on a grid for the surface, and
 * MapTable asks it again at each tank and flag so that they stand on that surface. Both work in
 * metres from the table's middle, so a change to Ground or to the table's size moves the landscape
 * and what stands on it together.
 */
namespace Drovnik;

// The map table in the middle of the hall: a battlefield in small, with both sides' pieces on it.
public static partial class CommandPostModel
{
    /// <summary>
    /// Width and depth are those of the map itself; the slab and the rim boards reach beyond it.
    /// The height is that of the slab's upper side.
    /// </summary>
    private const double TableWidth = 3.6, TableDepth = 2.4, TableHeight = 0.98;

    private static void MapTable(MeshBuilder b)
    {
        Workpiece table = new(b, (0, 0, 2.35));
        table.Box((TableWidth + 0.2, 0.14, TableDepth + 0.2), (0, TableHeight - 0.07, 0), Pal.CrateWoodDark);
        foreach (int k in (int[])[-1, 1])
        {
            table.Box((TableWidth + 0.24, 0.2, 0.12), (0, TableHeight + 0.02, k * (TableDepth / 2 + 0.06)), Pal.CrateWood);
            table.Box((0.12, 0.2, TableDepth + 0.24), (k * (TableWidth / 2 + 0.06), TableHeight + 0.02, 0), Pal.CrateWood);
            table.Box((TableWidth - 0.2, 0.2, 0.08), (0, TableHeight - 0.24, k * (TableDepth / 2 - 0.05)), Pal.Plank);
            foreach (int x in (int[])[-1, 1])
                table.Box((0.2, TableHeight - 0.1, 0.2), (x * (TableWidth / 2 - 0.1), (TableHeight - 0.1) / 2, k * (TableDepth / 2 - 0.1)), Pal.PlankDark);
        }

        Workpiece map = table.Part((0, TableHeight, 0), default);
        // Relief writes straight to the builder and knows nothing of the table's frame, so this
        // repeats the table's place. It holds only while the table isn't turned, and both must
        // change together.
        Relief(b, (0, TableHeight, 2.35));
        // A tank's front is along its own z, so yaws near 90 drive to the right and those near 270
        // to the left.
        foreach ((double x, double z, double yaw) in ((double, double, double)[])[(-0.95, -0.62, 70), (-0.62, -0.3, 60), (-1.05, -0.12, 80), (-0.7, 0.32, 95)])
            Piece(map.Part((x, Ground(x, z), z), (0, yaw, 0)), Pal.TeamMid, Pal.TeamLight);
        foreach ((double x, double z, double yaw) in ((double, double, double)[])[(0.95, 0.5, 250), (0.7, 0.12, 265), (1.1, -0.2, 280)])
            Piece(map.Part((x, Ground(x, z), z), (0, yaw, 0)), Pal.FoeMid, Pal.FoeLight);
        Pin(map.Part((-1.4, Ground(-1.4, 0.1), 0.1), default), Pal.TeamMid);
        Pin(map.Part((1.4, Ground(1.4, 0.3), 0.3), default), Pal.FoeMid);
        Pin(map.Part((0, Ground(0, 0.1), 0.1), default), Pal.Caution);
        Arrow(map.Part((-0.28, 0.05, -0.42), (0, 62, 0)), 0.6);
        Arrow(map.Part((0.05, 0.05, 0.75), (0, 96, 0)), 0.6);
    }

    /// <summary>Metres above the table: two coasts, an island between them, and hills behind.</summary>
    private static double Ground(double x, double z)
    {
        // Zero in the middle and 1 at the left and right rims; without noise, land begins where it
        // passes 0.42, about 0.76 from the middle.
        double along = Math.Abs(x) / (TableWidth / 2), noise = Noise.Fbm((float)(x * 1.9 + 7), (float)(z * 1.9 + 3), 41, 3, 2f, 0.5f) - 0.5;
        // A dome around (0, 0.1) that falls to zero about 0.48 away. At its top, without noise,
        // the ground is 0.01 + 0.34 * 0.5 = 0.18.
        double island = 0.34 - 1.5 * ((x * x) + (z - 0.1) * (z - 0.1));
        double height = Math.Max(along - 0.42 + 0.55 * noise, island + 0.3 * noise);
        // Lowers the land near the rim: full height from 0.15 inwards, a quarter at the very edge.
        // Points must lie on the table, since further out this turns negative.
        double edge = Math.Min(1, 5 * Math.Min(TableWidth / 2 - Math.Abs(x), TableDepth / 2 - Math.Abs(z)) + 0.25);
        return 0.01 + Math.Max(0, height) * edge * 0.5;
    }

    private static void Relief(MeshBuilder b, Triple at)
    {
        const int across = 40, deep = 26;
        Vector3 Point(int x, int z)
        {
            (double px, double pz) = ((x / (double)across - 0.5) * TableWidth, (z / (double)deep - 0.5) * TableDepth);
            // Neighbouring cells work out their common corners from the same indices, so the
            // surface has no gaps.
            return at + (px, Ground(px, pz), pz);
        }
        for (int x = 0; x < across; x++)
            for (int z = 0; z < deep; z++)
            {
                Vector3 a = Point(x, z), c = Point(x, z + 1), d = Point(x + 1, z + 1), e = Point(x + 1, z);
                // The mean height above the table picks the colour. Open sea lies at exactly 0.01,
                // Ground's lowest value, and must stay under the first limit of 0.012 or it would
                // turn to sand.
                double high = (a.Y + c.Y + d.Y + e.Y) / 4 - at.Y;
                b.Quad(a, c, d, e, high < 0.012 ? Pal.WaterDeep : high < 0.035 ? Pal.Sand : high < 0.12 ? Pal.GrassMid : high < 0.2 ? Pal.GrassDark : Pal.RockLight);
            }
    }

    /// <summary>A tank, cut from wood and painted.</summary>
    private static void Piece(Workpiece piece, int colour, int top)
    {
        piece.Taper((0.17, 0.09, 0.26), (0, 0.05, 0), (0.9, 0.9), colour, top);
        piece.Taper((0.12, 0.07, 0.13), (0, 0.125, -0.01), (0.8, 0.8), colour, top);
        piece.Box((0.03, 0.03, 0.18), (0, 0.13, 0.13), top);
    }

    private static void Pin(Workpiece pin, int colour)
    {
        pin.Box((0.025, 0.5, 0.025), (0, 0.25, 0), Pal.Chalk);
        pin.Taper((0.26, 0.16, 0.02), (0.14, 0.42, 0), (1, 1), colour, colour);
    }

    /// <summary>Lies flat and points along z.</summary>
    private static void Arrow(Workpiece arrow, double length)
    {
        arrow.Box((0.07, 0.015, length), (0, 0, 0), Pal.FoeLight);
        // The head's point is made along y, and 90 degrees about x lay it along z. It starts at
        // the shaft's end, so an arrow of 0.6 reaches 0.5 from its origin.
        arrow.Part((0, 0, length / 2), (90, 0, 0)).Taper((0.22, 0.2, 0.015), (0, 0.1, 0), (0.02, 1), Pal.FoeLight, Pal.FoeLight);
    }
}
