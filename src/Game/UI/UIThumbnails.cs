namespace Drovnik;

/// <summary>
/// Small pictures of every unit and building in each side's colours, computed without a camera. Made when first asked
/// for, or ahead of time a few a frame.
/// </summary>
public static class UIThumbnails
{
    private static readonly ThumbnailPainter s_Painter = new();
    private static readonly List<ThumbnailPainter.Part> s_Parts = [];
    private static ModelLibrary? s_Models;
    private static Sprite?[,] s_Buildings = new Sprite?[Teams.Count, ModelLibrary.StructureKindCount];
    private static Sprite?[,] s_Units = new Sprite?[Teams.Count, UnitProfile.KindCount];

    /// <summary>Until then every question is answered with null, and the drawn icons stand in.</summary>
    public static bool Ready => s_Models != null;

    /// <summary>Another catalogue makes all pictures new.</summary>
    public static void Initialize(ModelLibrary models)
    {
        if (models == s_Models) return;
        Clear();
        s_Models = models;
    }

    public static void Clear()
    {
        s_Models = null;
        s_Buildings = new Sprite?[Teams.Count, ModelLibrary.StructureKindCount];
        s_Units = new Sprite?[Teams.Count, UnitProfile.KindCount];
    }

    /// <summary>Paints one picture of a side that is still missing; false when there is none. Called after the start, frame by frame, so that no screen has to wait.</summary>
    public static bool PrepareNext(Team side)
    {
        if (!Ready) return false;
        for (int kind = 0; kind < ModelLibrary.StructureKindCount; kind++)
            if (s_Buildings[(int)side, kind] == null) return Building((BuildingKind)kind, side) != null;
        for (int kind = 0; kind < UnitProfile.KindCount; kind++)
            if (s_Units[(int)side, kind] == null) return Unit((UnitKind)kind, side) != null;
        return false;
    }

    public static Sprite? Building(BuildingKind kind, Team side)
    {
        if (s_Models == null) return null;
        kind = (BuildingKind)Math.Clamp((int)kind, 0, ModelLibrary.StructureKindCount - 1);
        ref Sprite? slot = ref s_Buildings[(int)side, (int)kind];
        if (slot != null) return slot;
        s_Parts.Clear();
        Add(s_Models.Structure(side, kind), Vector3.Zero, default);
        Add(s_Models.StructureRotor(side, kind), s_Models.RotorMount(kind), new Vector3(0, -28, 0));
        return slot = s_Painter.Paint(s_Parts, $"Dvk_Thumb_{kind}_{side}", 34f, 26f);
    }

    public static Sprite? Unit(UnitKind kind, Team side)
    {
        if (s_Models == null) return null;
        kind = (UnitKind)Math.Clamp((int)kind, 0, UnitProfile.KindCount - 1);
        ref Sprite? slot = ref s_Units[(int)side, (int)kind];
        if (slot != null) return slot;
        UnitProfile profile = UnitProfile.Template(kind);
        s_Parts.Clear();
        Add(s_Models.Body(side, kind), Vector3.Zero, default);
        Add(s_Models.Turret(side, kind), new Vector3(0, profile.TurretHeight - s_Models.TurretDrop(side, kind), profile.TurretOffsetZ), new Vector3(0, -18, 0));
        Add(s_Models.Tool(side, kind), s_Models.ToolMount(kind), new Vector3(-16, 0, 0));
        Add(s_Models.Rotor(side, kind), s_Models.RotorMountOf(kind), new Vector3(0, 20, 0), new Vector3(0.55f, 1f, 0.55f));
        return slot = s_Painter.Paint(s_Parts, $"Dvk_Thumb_{kind}_{side}", 38f, profile.Flies ? 52f : 24f);
    }

    private static void Add(Mesh? mesh, Vector3 at, Vector3 turn, Vector3? scale = null)
    {
        if (mesh != null) s_Parts.Add(new(mesh, MeshBuilder.TRS(at, turn, scale ?? Vector3.One)));
    }
}
