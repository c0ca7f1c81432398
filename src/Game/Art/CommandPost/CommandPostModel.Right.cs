namespace Drovnik;

// The table itself and the objects on its right: medals, the season's banner, trophies, the dossier and the fuse box.
public static partial class CommandPostModel
{
    private static void MapTable(MeshBuilder b)
    {
        const double width = 3.5, depth = 2.3, height = 0.98;
        Workpiece table = new(b, (0, 0, 2.35));
        table.Box((width + 0.2, 0.14, depth + 0.2), (0, height - 0.07, 0), Pal.CrateWoodDark);
        foreach (int k in (int[])[-1, 1])
        {
            table.Box((width + 0.2, 0.16, 0.1), (0, height + 0.04, k * (depth / 2 + 0.05)), Pal.CrateWood);
            table.Box((0.1, 0.16, depth + 0.2), (k * (width / 2 + 0.05), height + 0.04, 0), Pal.CrateWood);
            table.Box((width - 0.2, 0.2, 0.08), (0, height - 0.24, k * (depth / 2 - 0.05)), Pal.Plank);
            foreach (int x in (int[])[-1, 1])
                table.Box((0.2, height - 0.1, 0.2), (x * (width / 2 - 0.1), (height - 0.1) / 2, k * (depth / 2 - 0.1)), Pal.PlankDark);
        }
        Relief(b, (0, height, 2.35), width, depth);
    }

    /// <summary>The battlefield in small: a bay, hills and woods, with both sides' pieces on it.</summary>
    private static void Relief(MeshBuilder b, Triple at, double width, double depth)
    {
        const int across = 28, deep = 18;
        Vector3 Point(int x, int z)
        {
            float height = Noise.Fbm(x * 0.17f, z * 0.19f, 41, 3, 2f, 0.5f);
            return at + ((x / (double)across - 0.5) * width, Math.Max(0, height - 0.42) * 0.95 + 0.01, (z / (double)deep - 0.5) * depth);
        }
        for (int x = 0; x < across; x++)
            for (int z = 0; z < deep; z++)
            {
                Vector3 a = Point(x, z), c = Point(x, z + 1), d = Point(x + 1, z + 1), e = Point(x + 1, z);
                double high = (a.Y + c.Y + d.Y + e.Y) / 4 - at.Y;
                b.Quad(a, c, d, e, high < 0.015 ? Pal.MapSea : high < 0.04 ? Pal.SandDark : high < 0.14 ? Pal.MapLand : high < 0.2 ? Pal.GrassDark : Pal.RockLight);
            }
    }

    private static void MedalCase(MeshBuilder b)
    {
        Workpiece box = new(b, (4.7, 2.62, Back - 0.14));
        box.Box((2, 1.3, 0.06), (0, 0, 0), Pal.Felt);
        Frame(box, 2, 1.3, 0.14, Pal.CrateWoodDark);
        int[] ribbons = [Pal.RibbonRed, Pal.RibbonBlue, Pal.Caution, Pal.RibbonBlue, Pal.RibbonRed, Pal.Chalk];
        for (int i = 0; i < 6; i++)
        {
            Workpiece medal = box.Part((-0.56 + 0.56 * (i % 3), 0.34 - 0.58 * (i / 3), -0.06), default);
            medal.Box((0.2, 0.22, 0.02), (0, 0.1, 0), ribbons[i]);
            medal.Box((0.05, 0.22, 0.03), (0, 0.1, 0), Pal.Chalk);
            medal.Cylinder(0.25, 0.04, (0, -0.1, 0), 12, Pal.Brass, Pal.Credit, (90, 0, 0));
        }
    }

    private static void Banner(MeshBuilder b)
    {
        Workpiece banner = new(b, (2.3, 2.2, Back - 0.2));
        banner.Cylinder(0.07, 1.5, (0, 1.05, 0), 8, Pal.Brass, Pal.Brass, (0, 0, 90));
        banner.Box((1.2, 1.8, 0.04), (0, 0.13, 0), Pal.RibbonRed);
        foreach (int k in (int[])[-1, 1])
        {
            banner.Box((0.08, 1.8, 0.05), (0.52 * k, 0.13, 0), Pal.Credit);
            banner.Taper((0.6, 0.4, 0.04), (0.3 * k, -0.97, 0), (1, 1), Pal.RibbonRed, Pal.RibbonRed);
        }
        for (int i = 0; i < 5; i++)
            banner.Part((0, 0.4, -0.03), (0, 0, 72 * i)).Taper((0.2, 0.34, 0.02), (0, 0.17, 0), (0.05, 1), Pal.Credit, Pal.Credit);
        for (int i = 0; i < 2; i++)
            foreach (int k in (int[])[-1, 1])
                banner.Box((0.44, 0.1, 0.02), (0.17 * k, -0.24 - 0.22 * i, -0.03), Pal.Credit, (0, 0, 30 * k));
    }

    private static void Trophies(MeshBuilder b)
    {
        Workpiece shelf = new(b, (4.85, 1.04, 2.9), (0, 12, 0));
        Cup(shelf.Part((0, 0, 0), default), 1.1, Pal.Credit);
        Cup(shelf.Part((-0.62, 0, -0.1), default), 0.78, Pal.MetalLight);
        Cup(shelf.Part((0.6, 0, -0.1), default), 0.68, Pal.Copper);
    }

    private static void Cup(Workpiece cup, double size, int colour)
    {
        cup.Box((0.4 * size, 0.16 * size, 0.4 * size), (0, 0.08 * size, 0), Pal.PlankDark);
        cup.Cylinder(0.1 * size, 0.22 * size, (0, 0.26 * size, 0), 8, colour, colour);
        cup.Taper((0.26 * size, 0.42 * size, 0.26 * size), (0, 0.56 * size, 0), (1.8, 1.8), colour, colour);
        foreach (int k in (int[])[-1, 1])
            cup.Box((0.05 * size, 0.3 * size, 0.05 * size), (0.28 * size * k, 0.6 * size, 0), colour, (0, 0, -18 * k));
    }

    private static void Dossier(MeshBuilder b)
    {
        Workpiece desk = new(b, (3.65, 0, 0.2), (0, 8, 0));
        desk.Box((1.5, 0.07, 0.9), (0, 0.86, 0), Pal.CrateWood);
        foreach (int k in (int[])[-1, 1])
            desk.Box((0.4, 0.84, 0.8), (0.5 * k, 0.42, 0), Pal.CrateWoodDark);
        Workpiece file = desk.Part((0, 1.14, 0.05), (-64, 0, 0));
        file.Box((1, 0.03, 0.62), (0, 0, 0), Pal.Khaki);
        file.Box((0.44, 0.02, 0.54), (0.24, 0.025, 0), Pal.Paper);
        file.Box((0.34, 0.02, 0.4), (-0.24, 0.025, 0.04), Pal.Chalk);
    }

    private static void FuseBox(MeshBuilder b)
    {
        Workpiece box = new(b, (1.65, 0, -1.6), (0, 10, 0));
        box.Box((0.84, 0.9, 0.4), (0, 0.92, 0), Pal.Steel);
        box.Box((0.72, 0.78, 0.02), (0, 0.92, -0.205), Pal.SteelDark);
        foreach (int k in (int[])[-1, 1])
            box.Box((0.08, 0.5, 0.08), (0.34 * k, 0.25, 0), Pal.Gunmetal);
        for (int i = 0; i < 4; i++)
            box.Box((0.1, 0.2, 0.06), (-0.24 + 0.16 * i, 1.08, -0.22), Pal.Black);
    }
}
