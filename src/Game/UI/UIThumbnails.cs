namespace Drovnik;

/// <summary>
/// Small pictures of every unit and building in each side's colours, computed without a camera. Made when first asked
/// for, or ahead of time a few a frame.
/// </summary>
public static class UIThumbnails
{
    /// <summary>Degrees from which they are seen: fronts that look to the lower right.</summary>
    private const float BuildingYaw = 214f, UnitYaw = 218f;

    private static readonly ThumbnailPainter Painter = new();
    private static ModelLibrary? _models;
    private static Sprite?[,] _buildings = new Sprite?[Teams.Count, BuildingProfile.KindCount];
    private static Sprite?[,] _units = new Sprite?[Teams.Count, UnitProfile.KindCount];

    /// <summary>Until then every question is answered with null, and the drawn icons stand in.</summary>
    public static bool Ready => _models != null;

    /// <summary>Another catalogue makes all pictures new.</summary>
    public static void Initialize(ModelLibrary models)
    {
        if (models == _models)
            return;
        Clear();
        _models = models;
    }

    public static void Clear()
    {
        _models = null;
        _buildings = new Sprite?[Teams.Count, BuildingProfile.KindCount];
        _units = new Sprite?[Teams.Count, UnitProfile.KindCount];
    }

    /// <summary>
    /// Paints one picture of a side that is still missing; false when there is none. Called after the start, frame by frame,
    /// so that no screen has to wait.
    /// </summary>
    public static bool PrepareNext(Team side)
    {
        if (!Ready)
            return false;
        for (int kind = 0; kind < BuildingProfile.KindCount; kind++)
            if (_buildings[(int)side, kind] == null)
                return Building((BuildingKind)kind, side) != null;
        for (int kind = 0; kind < UnitProfile.KindCount; kind++)
            if (_units[(int)side, kind] == null)
                return Unit((UnitKind)kind, side) != null;
        return false;
    }

    public static Sprite? Building(BuildingKind kind, Team side)
    {
        if (_models == null)
            return null;
        kind = (BuildingKind)Math.Clamp((int)kind, 0, BuildingProfile.KindCount - 1);
        ref Sprite? slot = ref _buildings[(int)side, (int)kind];
        if (slot != null)
            return slot;
        return slot = Painter.Paint(ViewOf(kind, side), $"Dvk_Thumb_{kind}_{side}");
    }

    public static Sprite? Unit(UnitKind kind, Team side)
    {
        if (_models == null)
            return null;
        kind = (UnitKind)Math.Clamp((int)kind, 0, UnitProfile.KindCount - 1);
        ref Sprite? slot = ref _units[(int)side, (int)kind];
        if (slot != null)
            return slot;
        return slot = Painter.Paint(ViewOf(kind, side), $"Dvk_Thumb_{kind}_{side}");
    }

    /// <summary>What a picture shows, for who paints one of another size. To be asked once <see cref="Ready"/>.</summary>
    public static ThumbnailPainter.View ViewOf(BuildingKind kind, Team side)
    {
        List<ThumbnailPainter.Part> parts = [];
        Add(parts, _models!.Structure(side, kind), Vector3.Zero, default);
        Add(parts, _models.StructureRotor(side, kind), _models.RotorMount(kind), new Vector3(0, -28, 0));
        return new(parts, BuildingYaw, 26f);
    }

    /// <inheritdoc cref="ViewOf(BuildingKind, Team)"/>
    public static ThumbnailPainter.View ViewOf(UnitKind kind, Team side)
    {
        UnitProfile profile = UnitProfile.Template(kind);
        List<ThumbnailPainter.Part> parts = [];
        Add(parts, _models!.Body(side, kind), Vector3.Zero, default);
        float turretHeight = profile.TurretHeight - _models.TurretDrop(kind);
        Add(parts, _models.Turret(side, kind), new Vector3(0, turretHeight, profile.TurretOffsetZ), new Vector3(0, -18, 0));
        Add(parts, _models.Tool(side, kind), _models.ToolMount(kind), new Vector3(-16, 0, 0));
        Add(parts, _models.Rotor(side, kind), _models.RotorMountOf(kind), new Vector3(0, 20, 0), new Vector3(0.55f, 1f, 0.55f));
        return new(parts, UnitYaw, profile.Flies ? 52f : 24f);
    }

    private static void Add(List<ThumbnailPainter.Part> parts, Mesh? mesh, Vector3 at, Vector3 turn, Vector3? scale = null)
    {
        if (mesh != null)
            parts.Add(new(mesh, MeshBuilder.TRS(at, turn, scale ?? Vector3.One)));
    }
}
