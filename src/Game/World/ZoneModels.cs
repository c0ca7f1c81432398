/*
 * Builds the capture-zone meshes in code when an instance is created, so that later calls only
 * look one up or drape it over the ground. Field initializers make the pole and the emblems; the
 * constructor then fills flags and rings, one per team plus a neutral entry at the end. A negative
 * owner selects that entry. The builders collect coloured shapes in a MeshBuilder, mostly placed
 * through At, and turn them into one named mesh.
 */
namespace Drovnik;

/// <summary>The meshes of capture zones: flags and rings for each owner, the pole, and the emblems of the prizes.</summary>
internal sealed class ZoneModels
{
    private readonly Mesh[] _flags = new Mesh[Teams.Count + 1];     // the last is the neutral one
    private readonly Mesh[] _rings = new Mesh[Teams.Count + 1];
    /// <summary>
    /// Emblem indexes this by the number of the prize, so the order here must follow the values of
    /// ZonePrize.
    /// </summary>
    private readonly Mesh[] _emblems = [BuildTank(), BuildCoins(), BuildWrench()];

    public ZoneModels()
    {
        for (int owner = 0; owner <= Teams.Count; owner++)
        {
            // The loop runs one past the last team; that extra owner has no Team value and gets
            // khaki. Mid and Light suffice, as the builders read nothing else.
            TeamPalette palette = owner < Teams.Count
                ? Teams.Palette((Team)owner)
                : new TeamPalette { Mid = Pal.Khaki, Light = Pal.KhakiDark };
            _flags[owner] = BuildFlag(owner, palette);
            _rings[owner] = BuildRing(owner, palette);
        }
    }

    public Mesh Pole { get; } = BuildPole();

    /// <param name="owner">A side's number, or -1.</param>
    public Mesh Flag(int owner) => _flags[owner < 0 ? Teams.Count : owner];

    /// <summary>Lays an owner's ring over the ground about a zone.</summary>
    public void LayRing(Mesh into, int owner, CapturePoint point, HeightField? ground) =>
        ground?.Drape(_rings[owner < 0 ? Teams.Count : owner], into, point.Center, 2f * point.Radius, lift: 0.25f);

    public Mesh Emblem(ZonePrize prize) => _emblems[(int)prize];

    private static Mesh BuildFlag(int owner, TeamPalette palette)
    {
        MeshBuilder b = new();
        b.Box(At(1.35f, 0f, 0f, 2.6f, 1.5f, 0.08f), palette.Mid);
        // Deeper than the cloth, 0.1 against 0.08, so the light patch shows on both faces.
        b.Box(At(1.35f, 0f, 0.001f, 1.1f, 0.5f, 0.1f), palette.Light);
        return b.ToMesh("Dvk_CaptureFlag" + owner);
    }

    /// <summary>
    /// Modelled at unit size, because LayRing passes the zone's diameter when it drapes the ring.
    /// </summary>
    private static Mesh BuildRing(int owner, TeamPalette palette)
    {
        MeshBuilder b = new();
        b.Ring(Matrix4x4.Identity, 0.93f, 48, palette.Mid);
        // Starts step by 0.125 and each dash spans 0.06, which leaves even gaps of 0.065.
        for (int dash = 0; dash < 8; dash++)
            b.Ring(At(0f, 0f, 0f, 0.86f, 1f, 0.86f), 0.9f, 48, palette.Light, 0.06f, dash * 0.125f);
        return b.ToMesh("Dvk_CaptureRing" + owner);
    }

    private static Mesh BuildPole()
    {
        MeshBuilder b = new();
        b.Cylinder(At(0f, 3.5f, 0f, 0.16f, 7f, 0.16f), 8, Pal.Steel, Pal.Steel);
        b.Cylinder(At(0f, 0.25f, 0f, 1.6f, 0.5f, 1.6f), 10, Pal.ConcreteShadow, Pal.Concrete);
        return b.ToMesh("Dvk_CapturePole");
    }

    private static Mesh BuildTank()
    {
        MeshBuilder b = new();
        b.Box(At(-1.25f, 0.45f, 0f, 0.7f, 0.9f, 3.6f), Pal.Tread);
        b.Box(At(1.25f, 0.45f, 0f, 0.7f, 0.9f, 3.6f), Pal.Tread);
        b.Box(At(0f, 0.95f, 0f, 2.2f, 0.8f, 3.2f), Pal.Steel);
        b.Box(At(0f, 1.65f, -0.1f, 1.5f, 0.7f, 1.7f), Pal.MetalMid);
        b.Box(At(0f, 1.7f, 1.75f, 0.28f, 0.28f, 2.3f), Pal.SteelDark);
        return b.ToMesh("Dvk_PrizeGarrison");
    }

    private static Mesh BuildCoins()
    {
        MeshBuilder b = new();
        for (int coin = 0; coin < 4; coin++)
        {
            // Coins narrow from 2.4 to 2.1 going up; a step of 0.42 for a height of 0.38 leaves a
            // 0.04 gap between them.
            float width = 2.4f - 0.1f * coin;
            b.Cylinder(At(0f, 0.2f + 0.42f * coin, 0f, width, 0.38f, width), 14, Pal.HazardDark, Pal.Hazard);
        }
        b.Cylinder(At(0.2f, 2.35f, 0f, 1.1f, 0.34f, 1.1f), 12, Pal.HazardDark, Pal.Hazard);
        return b.ToMesh("Dvk_PrizeCache");
    }

    /// <summary>A wrench before a round plate.</summary>
    private static Mesh BuildWrench()
    {
        MeshBuilder b = new();
        Vector3 upright = new(90f, 0f, 0f);
        b.Cylinder(MeshBuilder.TRS(new Vector3(0f, 1.4f, 0f), upright, new Vector3(3.1f, 0.4f, 3.1f)), 20, Pal.SteelDark, Pal.MetalMid);
        // The parts below are laid out upright about the origin; multiplying by this matrix last
        // tilts, shrinks and moves them as one.
        Matrix4x4 wrench = MeshBuilder.TRS(new Vector3(0f, 1.4f, 0.3f), new Vector3(0f, 0f, 40f), new Vector3(0.82f));
        b.Box(At(0f, -0.05f, 0f, 0.52f, 2.1f, 0.42f) * wrench, Pal.White);
        b.Box(At(0f, 1.1f, 0f, 1.4f, 0.42f, 0.42f) * wrench, Pal.White);
        b.Box(At(-0.5f, 1.6f, 0f, 0.42f, 0.85f, 0.42f) * wrench, Pal.White);
        b.Box(At(0.5f, 1.6f, 0f, 0.42f, 0.85f, 0.42f) * wrench, Pal.White);
        b.Cylinder(MeshBuilder.TRS(new Vector3(0f, -1.3f, 0f), upright, new Vector3(1f, 0.42f, 1f)) * wrench, 14, Pal.White, Pal.White);
        // Reaches 0.04 further forward than the white disc around it, so it reads as a hole.
        b.Cylinder(MeshBuilder.TRS(new Vector3(0f, -1.3f, 0.02f), upright, new Vector3(0.46f)) * wrench, 10, Pal.SteelDark, Pal.SteelDark);
        return b.ToMesh("Dvk_PrizeHospital");
    }

    private static Matrix4x4 At(float x, float y, float z, float width, float height, float depth) =>
        MeshBuilder.TRS(new Vector3(x, y, z), Vector3.Zero, new Vector3(width, height, depth));
}
