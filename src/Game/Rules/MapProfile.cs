namespace Drovnik;

/// <summary>
/// One map: its names, the seed of its content and the shape that <see cref="MapGenerator"/> gives it.
/// Distances are metres on a battlefield of <see cref="ReferenceSize"/>; fields named as fractions are
/// fractions of the battlefield's side. The shared profiles are read, never changed.
/// </summary>
public sealed class MapProfile
{
    public const float ReferenceSize = 300f;

    public string Id = "crown";
    public string DisplayName = "CROWN ISLAND";
    public string Tagline = "OPEN GROUND  ·  NOWHERE TO HIDE";
    public int Seed = 20260828;
    public MapBiome Biome = MapBiome.Temperate;
    /// <summary>Between the battlefield's edge and the playable square.</summary>
    public float EdgeMargin = 26f;
    public string SizeLabel = "MEDIUM";

    public float LandBase = 1.2f;
    public float DetailAmplitude = 2.3f;
    public float DetailFrequency = 0.042f;
    public float SwellAmplitude = 5.6f;
    public float SwellFrequency = 0.013f;

    /// <summary>Over these fractions of the half size the hilly rim rises.</summary>
    public float RimStart = 0.34f;
    public float RimEnd = 0.84f;
    public float RidgeHeight = 17f;
    public float CrestHeight = 9f;

    /// <summary>Over these fractions of the half size the land falls to the sea.</summary>
    public float CoastStart = 0.7f;
    public float CoastEnd = 0.99f;

    /// <summary>Height of the flanks beside the corridor along the main axis; 0 for no corridor.</summary>
    public float CorridorRelief;
    /// <summary>Half the corridor's width.</summary>
    public float CorridorWidth = 46f;

    /// <summary>The ridge across the middle; 0 for none.</summary>
    public float CrossRidgeHeight;
    public float CrossRidgeWidth = 26f;
    /// <summary>Places of the passes through the ridge, measured across the main axis, and half their widths.</summary>
    public float[] GapOffsets = [];
    public float[] GapWidths = [];

    /// <summary>The first two start areas, the offset of the mid field and the settlement, as fractions.</summary>
    public Vector2 PlayerField = new(-0.185f, -0.15f);
    public Vector2 EnemyField = new(0.2f, 0.145f);
    public Vector2 MidFieldBias = new(-0.02f, 0.01f);
    public Vector2 Settlement = new(-0.055f, 0.255f);

    /// <summary>Multiply the radius of the clearings of even and of odd start areas.</summary>
    public float BaseFieldScale = 1f;
    public float EnemyFieldScale = 1f;
    /// <summary>Radius of the mid field's clearing, as a fraction.</summary>
    public float MidFieldScale = 0.135f;

    public bool Roads = true;
    public float RoadWidth = 7.5f;
    /// <summary>A road also leads from the mid field to the settlement.</summary>
    public bool SettlementRoad = true;

    /// <summary>Scenery density near the centre and at the rim.</summary>
    public float DensityMiddle = 0.16f;
    public float DensityRim = 1.15f;
    public float TreeBias = 1f;
    public float CliffChance = 0.34f;
    public float PropSpacing = 4f;

    private static readonly MapProfile[] Profiles = [CrownIsland(), AshfordBasin(), IronveilPass()];

    public static IReadOnlyList<MapProfile> All => Profiles;

    public static int Count => Profiles.Length;

    /// <summary>The profile at an index, clamped into the list.</summary>
    public static MapProfile At(int index) => Profiles[Math.Clamp(index, 0, Profiles.Length - 1)];

    /// <summary>The index of a profile by its short key; 0 when no profile has it.</summary>
    public static int IndexOf(string? id)
    {
        for (int i = 0; i < Profiles.Length; i++)
            if (string.Equals(Profiles[i].Id, id, StringComparison.OrdinalIgnoreCase))
                return i;
        return 0;
    }

    public static MapProfile CrownIsland() => new()
    {
        Tagline = "OPEN GROUND  ·  THREE ROADS  ·  NO FRONT LINE",
        EdgeMargin = 34f,
        PlayerField = new(-0.2f, -0.17f),
        EnemyField = new(0.205f, 0.165f),
        Settlement = new(-0.075f, 0.265f),
    };

    public static MapProfile AshfordBasin() => new()
    {
        Id = "ashford",
        DisplayName = "ASHFORD BASIN",
        Tagline = "A LONG VALLEY  ·  HIGH FLANKS  ·  ONE ROAD",
        Seed = 76119,
        Biome = MapBiome.Arid,
        EdgeMargin = 24f,
        SizeLabel = "LARGE",
        LandBase = 1f,
        DetailAmplitude = 1.5f,
        SwellAmplitude = 3.4f,
        RimStart = 0.46f,
        RimEnd = 0.92f,
        RidgeHeight = 12f,
        CrestHeight = 6f,
        CorridorRelief = 15f,
        CorridorWidth = 34f,
        PlayerField = new(-0.245f, -0.215f),
        EnemyField = new(0.245f, 0.215f),
        MidFieldBias = Vector2.Zero,
        Settlement = new(-0.02f, 0.2f),
        BaseFieldScale = 1.16f,
        EnemyFieldScale = 1.12f,
        MidFieldScale = 0.16f,
        RoadWidth = 10f,
        SettlementRoad = false,
        DensityMiddle = 0.07f,
        DensityRim = 0.72f,
        TreeBias = 0.35f,
        CliffChance = 0.55f,
        PropSpacing = 4.6f,
    };

    public static MapProfile IronveilPass() => new()
    {
        Id = "ironveil",
        DisplayName = "IRONVEIL PASS",
        Tagline = "A RIDGE WITH TWO DOORS  ·  ONE WIDE, ONE NARROW",
        Seed = 431907,
        Biome = MapBiome.Highland,
        EdgeMargin = 46f,
        SizeLabel = "SMALL",
        LandBase = 1.6f,
        DetailAmplitude = 2.8f,
        SwellAmplitude = 6.4f,
        RimStart = 0.30f,
        RimEnd = 0.80f,
        RidgeHeight = 19f,
        CrestHeight = 11f,
        CrossRidgeHeight = 17f,
        CrossRidgeWidth = 28f,
        GapOffsets = [40f, -36f],
        GapWidths = [30f, 17f],
        PlayerField = new(-0.195f, -0.17f),
        EnemyField = new(0.195f, 0.17f),
        MidFieldBias = new(0.1f, -0.09f),
        Settlement = new(-0.24f, 0.2f),
        BaseFieldScale = 0.98f,
        EnemyFieldScale = 0.96f,
        MidFieldScale = 0.1f,
        RoadWidth = 6.5f,
        DensityMiddle = 0.3f,
        DensityRim = 1.35f,
        TreeBias = 1.5f,
        CliffChance = 0.42f,
        PropSpacing = 3.7f,
    };
}
