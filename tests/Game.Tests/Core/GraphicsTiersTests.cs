/*
 * Checks how ClassifyDevice ranks a phone: the chip's name picks the tier, but memory under 3700
 * or fewer than 5 cores forces Low even on a strong chip, while an unknown chip with zeros gets
 * Medium.
 */
namespace Drovnik.Tests;

public sealed class GraphicsTiersTests
{
    [Theory]
    [InlineData("Mali-G57 MC2", 8000, 8, GraphicsTier.Low)]
    [InlineData("Mali-G57 MC3", 8000, 8, GraphicsTier.Medium)]
    [InlineData("Adreno (TM) 740", 8000, 8, GraphicsTier.High)]
    [InlineData("Adreno (TM) 740", 3699, 8, GraphicsTier.Low)]
    [InlineData("Adreno (TM) 740", 3700, 5, GraphicsTier.High)]
    [InlineData("Adreno (TM) 740", 3700, 4, GraphicsTier.Low)]
    [InlineData("NVIDIA Tegra X1", 8000, 8, GraphicsTier.Low)]
    [InlineData(null, 0, 0, GraphicsTier.Medium)]
    public void A_phone_is_known_by_its_chip(string? gpu, int memory, int cores, GraphicsTier tier) =>
        Assert.Equal(tier, GraphicsTiers.ClassifyDevice(gpu, memory, cores));
}
