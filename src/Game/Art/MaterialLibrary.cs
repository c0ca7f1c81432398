namespace Drovnik;

/// <summary>
/// Makes and owns every shared material of the game, and knows which of them draws a model for a side.
/// A material file among the assets takes the place of what is built here.
/// </summary>
public sealed partial class MaterialLibrary
{
    public const string BaseMap = "_BaseMap", BaseColor = "_BaseColor", Smoothness = "_Smoothness", BumpMap = "_BumpMap";
    public const string EmissionMap = "_EmissionMap", EmissionColor = "_EmissionColor", MetallicGlossMap = "_MetallicGlossMap";
    public const string DetailAlbedoMap = "_DetailAlbedoMap", DetailNormalMap = "_DetailNormalMap", DetailNormalScale = "_DetailNormalMapScale";
    public const string ControlMap = "_ControlMap", TerrainWaterLevel = "_WaterLevel", TerrainQuality = "_Quality", TerrainLite = "_Lite";

    private const string Root = "Drovnik/", PathCommandPost = Root + "M_CommandPost", PathGround = Root + "Ground/T_Ground_", PathModelTextures = Root + "Models/Textures/";
    private const float StrongGlow = 1.9f;

    /// <summary>The layers of the ground, in the order of the control map's channels.</summary>
    public static readonly string[] GroundLayers = ["Grass", "Dirt", "Rock", "Sand"];

    /// <summary>The mean colour of each ground layer, linear.</summary>
    private static readonly Vector4[] GroundMeans =
    [
        new(0.1542f, 0.1307f, 0.0679f, 1f), new(0.1936f, 0.1471f, 0.1013f, 1f),
        new(0.0918f, 0.0694f, 0.0359f, 1f), new(0.2138f, 0.1639f, 0.1040f, 1f),
    ];

    private static readonly string[] TeamFile = ["Azure", "Crimson", "Jade", "Amber", "Violet", "Rose"];

    /// <summary>Materials of imported models by group and side; null where their textures are missing.</summary>
    private readonly Dictionary<string, Material?> _imported = [];

    /// <param name="glow">Above 1 lamps and muzzle flashes shine into the bloom.</param>
    public MaterialLibrary(Color waterColor, Texture skyGradient, float glow = 1f)
    {
        World = Load("M_World");
        World.SetTexture(BaseMap, PaletteAtlas.Texture);
        World.SetTexture(MetallicGlossMap, PaletteAtlas.FinishTexture);
        World.SetTexture(EmissionMap, PaletteAtlas.EmissionTexture);
        World.SetColor(EmissionColor, new Color(glow, glow, glow));

        Terrain = Load("M_Terrain");
        AssignGroundLayers(Terrain);
        Terrain.SetTexture("_Grain", SurfaceTextures.GroundGrain);
        Terrain.SetFloat("_GrainSize", GroundGrain.Metres);
        Terrain.SetFloat(TerrainQuality, glow > 1f || !Device.IsPhone ? 1f : 0f);

        Water = Load("M_Water");
        Water.SetColor(BaseColor, waterColor);
        Water.SetTexture(BumpMap, SurfaceTextures.WaterNormal);
        Water.SetTexture(DetailNormalMap, SurfaceTextures.WaterNormal);
        Water.SetTexture(DetailAlbedoMap, SurfaceTextures.Neutral);

        Sky = Load("M_Sky");
        Sky.SetTexture(BaseMap, skyGradient);
        SelectionRing = Load("M_SelectionRing");
        OrderMarker = Load("M_OrderMarker");
        Fx = Load("M_Fx");
        Fx.SetTexture(BaseMap, PaletteAtlas.Texture);

        float shine = glow > 1f ? StrongGlow : 1f;
        FxGlow = CopyOfFx("M_FxGlow", new Color(shine, shine, shine));
        FxTrail = CopyOfFx("M_FxTrail", new Color(shine, shine, shine, 0.5f));
        Ghost = CopyOfFx("M_Ghost", Color.White.WithAlpha(0.55f));
        GhostPad = CopyOfFx("M_GhostPad", Color.White.WithAlpha(0.25f));
        // Seen through buildings and rises, so that a spot that is taken shows as taken.
        GhostPad.SetFloat("_ZTest", 0f);
        Contact = CopyOfFx("M_Contact", Color.White.WithAlpha(0.5f), SurfaceTextures.ContactShadow);
        Scorch = CopyOfFx("M_Scorch", Color.White, SurfaceTextures.Scorch);
        FxSoft = CopyOfFx("M_FxSoft", Color.White);
        FxSoft.SetFloat("_SoftEdges", 1f);
        Shroud = CopyOfFx("M_Shroud", Color.White, SurfaceTextures.Shroud, 3040);
        Tracks = CopyOfFx("M_Tracks", Color.White, SurfaceTextures.TrackPrint, 2970);
        Foam = CopyOfFx("M_Foam", Color.White.WithAlpha(0.62f), SurfaceTextures.Foam, 2980);
    }

    /// <summary>With the colours of a tuning record.</summary>
    public static MaterialLibrary Of(GameConfig config) => new(
        config.WaterColor.WithAlpha(config.SeaOpacity),
        TextureFactory.VerticalGradient(128, config.SkyHorizon, config.SkyMiddle, config.SkyTop),
        config.HighQualityGraphics && !Device.IsPhone ? config.EmissionGlow : 1f);

    /// <summary>Draws every model that is coloured by the palette.</summary>
    public Material World { get; }
    public Material Terrain { get; }
    public Material Water { get; }
    public Material Sky { get; }
    public Material SelectionRing { get; }
    public Material OrderMarker { get; }
    /// <summary>Translucent, in palette colours; those below are copies of it.</summary>
    public Material Fx { get; }
    public Material FxGlow { get; }
    /// <summary>For smoke and fire balls: it fades towards their edges.</summary>
    public Material FxSoft { get; }
    public Material FxTrail { get; }
    public Material Ghost { get; }
    public Material GhostPad { get; }
    public Material Contact { get; }
    public Material Scorch { get; }
    public Material Shroud { get; }
    public Material Tracks { get; }
    public Material Foam { get; }

    /// <summary>What draws a catalogue model for a side: its own textures for an imported one, the palette for all others.</summary>
    public Material For(Mesh? mesh, Team team)
    {
        if (ModelLibrary.HDGroupOf(mesh) is not { } group)
            return World;
        int side = (int)Teams.Clamp(team);
        string key = $"{group}#{side}";
        if (!_imported.TryGetValue(key, out Material? material))
            _imported[key] = material = BuildImported(group, TeamFile[side]);
        return material ?? World;
    }

    /// <summary>The translucent preview of a model. An imported one keeps the texture of the side that asked first.</summary>
    public Material GhostFor(Mesh? mesh, Team team)
    {
        if (ModelLibrary.HDGroupOf(mesh) is not { } group)
            return Ghost;
        string key = "ghost#" + group;
        if (!_imported.TryGetValue(key, out Material? ghost))
        {
            Material solid = For(mesh, team);
            if (solid != World)
            {
                ghost = new Material("M_Ghost_" + group, like: Ghost);
                ghost.SetTexture(BaseMap, solid.GetTexture(BaseMap));
            }
            _imported[key] = ghost;
        }
        return ghost ?? Ghost;
    }

    /// <summary>A new material for a model with textures of its own.</summary>
    public static Material CommandPostMaterial(string name)
    {
        if (Assets.Material(PathCommandPost) is { } file)
            return new Material(name, file);
        Material material = new(name, Shader.Lit);
        ConfigureCommandPost(material);
        return material;
    }

    private static Material? BuildImported(string group, string side)
    {
        string path = PathModelTextures + group;
        if ((Assets.Texture($"{path}_Albedo_{side}") ?? Assets.Texture(path + "_Albedo")) is not { } albedo)
            return null;
        Material material = CommandPostMaterial($"M_{group}_{side}");
        material.SetTexture(BaseMap, albedo);
        if (Assets.Texture(path + "_Normal", srgb: false) is { } normal)
            material.SetTexture(BumpMap, normal);
        if (Assets.Texture(path + "_Mask", srgb: false) is { } mask)
            material.SetTexture(MetallicGlossMap, mask);
        material.SetTexture(EmissionMap, Assets.Texture(path + "_Emit") ?? Texture.Black);
        material.Instancing = true;
        return material;
    }

    private Material CopyOfFx(string name, Color colour, Texture? map = null, int queue = 0)
    {
        Material copy = new(name, Fx);
        copy.SetColor(BaseColor, colour);
        if (map != null)
            copy.SetTexture(BaseMap, map);
        if (queue > 0)
            copy.Queue = queue;
        return copy;
    }

    private static Material Load(string name)
    {
        string path = Root + name;
        if (Assets.Material(path) is { } file)
            return new Material(name, file);
        Log.Warning($"[Drovnik] Material asset '{path}' is missing - building it at runtime. "
            + "Run 'Drovnik > Rebuild Base Materials' so the shader variants survive a build.");
        return BuildBase(name);
    }

    /// <summary>A layer without a picture gets a drawn one.</summary>
    private static void AssignGroundLayers(Material terrain)
    {
        for (int i = 0; i < GroundLayers.Length; i++)
        {
            string path = PathGround + GroundLayers[i];
            if (Assets.Texture(path + "_A") is { } albedo)
                terrain.SetTexture("_Layer" + i, Tiled(albedo));
            else
                terrain.SetTexture("_Layer" + i, SurfaceTextures.GroundTile(i, GroundMeans[i]));
            if (Assets.Texture(path + "_N", srgb: false) is { } normal)
                terrain.SetTexture("_Normal" + i, Tiled(normal));
            terrain.SetVector("_LayerMean" + i, GroundMeans[i]);
        }
    }

    private static Texture Tiled(Texture texture)
    {
        texture.Filter = TextureFilter.Trilinear;
        texture.Anisotropy = 4;
        texture.ReleaseAfterUpload = true;
        return texture;
    }
}
