/*
 * Pins down the forgiving lookups of maps and sizes: an index off either end gives the nearest
 * map, and an unknown key gives index 0.
 */
namespace Drovnik.Tests;

public sealed class MapProfileTests
{
    [Fact]
    public void Profiles_are_found_by_index_and_by_key()
    {
        Assert.Equal(["crown", "ashford", "ironveil"], MapProfile.All.Select(map => map.Id));
        Assert.Equal("crown", MapProfile.At(-1).Id);
        Assert.Equal("ironveil", MapProfile.At(7).Id);
        Assert.Equal(2, MapProfile.IndexOf("IronVeil"));
        Assert.Equal(0, MapProfile.IndexOf("nowhere"));
    }

    /// <summary>
    /// The border between the first two sizes lies between 510 and 511. NaN and infinity have no
    /// nearest length and give index 1.
    /// </summary>
    [Theory]
    [InlineData(510f, 0)]
    [InlineData(511f, 1)]
    [InlineData(10000f, 2)]
    [InlineData(float.NaN, 1)]
    [InlineData(float.PositiveInfinity, 1)]
    public void Sizes_are_found_by_the_nearest_length(float metres, int index) => Assert.Equal(index, MapSizeOption.IndexOf(metres));
}
