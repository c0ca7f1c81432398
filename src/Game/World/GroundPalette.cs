/*
 * Keeps the ground's colours in two groups: static ones for sand, depths, yards and roads, which
 * are the same in each biome, and instance ones for grass, earth and rock, which differ. A caller
 * reads the first group from the type and gets the second through For, which picks one of three
 * sets built once.
 */
namespace Drovnik;

/// <summary>The colours of the ground, as sRGB from 0 to 1 with alpha 1.</summary>
internal sealed class GroundPalette
{
    public static readonly Vector4 SandDry = Of(214, 194, 143), SandWet = Of(174, 154, 108);
    public static readonly Vector4 Shallow = Of(120, 176, 162), Reef = Of(63, 140, 147), Deep = Of(31, 86, 112), Abyss = Of(23, 64, 88);
    public static readonly Vector4 YardEarth = Of(160, 141, 113), YardGravel = Of(149, 140, 126);
    public static readonly Vector4 YardConcrete = Of(170, 172, 164), YardScuff = Of(118, 105, 90);
    public static readonly Vector4 RoadEdge = Of(173, 145, 104), RoadBed = Of(156, 126, 87), RoadRut = Of(111, 88, 63);

    /// <summary>
    /// Being required, a colour added here won't compile until each of the three sets gives it a
    /// value.
    /// </summary>
    public required Vector4 GrassA, GrassB, GrassC, Meadow, Dry, Dirt, DirtDark, Rock, RockDark, RockLight, Bloom;

    private static readonly GroundPalette Temperate = new()
    {
        GrassA = Of(106, 116, 67), GrassB = Of(90, 103, 61), GrassC = Of(63, 75, 46), Meadow = Of(127, 126, 84),
        Dry = Of(149, 136, 98), Dirt = Of(135, 114, 92), DirtDark = Of(96, 79, 64),
        Rock = Of(128, 123, 115), RockDark = Of(90, 86, 80), RockLight = Of(157, 152, 142), Bloom = Of(142, 139, 96),
    };

    private static readonly GroundPalette Arid = new()
    {
        GrassA = Of(166, 148, 104), GrassB = Of(151, 133, 92), GrassC = Of(126, 119, 79), Meadow = Of(140, 139, 88),
        Dry = Of(184, 159, 116), Dirt = Of(173, 144, 105), DirtDark = Of(140, 114, 83),
        Rock = Of(151, 133, 112), RockDark = Of(113, 97, 82), RockLight = Of(181, 164, 140), Bloom = Of(196, 178, 131),
    };

    private static readonly GroundPalette Highland = new()
    {
        GrassA = Of(90, 110, 64), GrassB = Of(76, 96, 56), GrassC = Of(61, 79, 48), Meadow = Of(106, 118, 72),
        Dry = Of(118, 122, 77), Dirt = Of(100, 81, 64), DirtDark = Of(78, 63, 50),
        Rock = Of(146, 147, 141), RockDark = Of(102, 103, 99), RockLight = Of(174, 175, 169), Bloom = Of(125, 143, 102),
    };

    /// <summary>
    /// Hands out the shared set, not a copy, so writing to its fields would recolour that biome for
    /// all callers. An unlisted biome gets Temperate.
    /// </summary>
    public static GroundPalette For(MapBiome biome) => biome switch
    {
        MapBiome.Arid => Arid,
        MapBiome.Highland => Highland,
        _ => Temperate,
    };

    /// <summary>
    /// Only scales bytes, without clamping or conversion to linear: 214, 194, 143 becomes about
    /// 0.84, 0.76, 0.56.
    /// </summary>
    private static Vector4 Of(float r, float g, float b) => new(r / 255f, g / 255f, b / 255f, 1f);
}
