namespace Drovnik;

/// <summary>Chooses the ground palette and the colours of the meadow.</summary>
public enum MapBiome
{
    Temperate = 0,
    Arid = 1,
    Highland = 2,
}
