/*
 * Checks the grid that records what a team sees and has seen. BeginPass turns visible cells into
 * explored ones, and Reveal then marks a disc as visible.
 */
namespace Drovnik.Tests;

public sealed class VisionFieldTests
{
    [Fact]
    public void A_disc_is_seen_until_the_next_pass()
    {
        VisionField field = new(100f, 7f);
        // 200 / 7 is 28.6, rounded up to 29 so that the edge is covered.
        Assert.Equal(29, field.Resolution);
        field.BeginPass();
        field.Reveal(Vector3.Zero, 30f);
        Assert.Equal(58, field.ExploredCells);
        Assert.Equal(VisionState.Visible, field.At(Vector3.Zero));
        field.BeginPass();
        Assert.Equal(VisionState.Explored, field.At(Vector3.Zero));
        Assert.Equal(VisionState.Unknown, field.At(new Vector3(60f, 0f, 0f)));
        // A place off the grid is unknown rather than an error.
        Assert.Equal(VisionState.Unknown, field.At(new Vector3(1000f, 0f, 0f)));
    }

    /// <summary>
    /// Cell sizes are held between 1 and 16 and resolutions between 8 and 256: 200 / 16 = 12.5
    /// gives 13, 4 / 7 is raised to 8, and 8000 / 16 = 500 is cut to 256.
    /// </summary>
    [Theory]
    [InlineData(100f, 0.5f, 1f, 200)]
    [InlineData(100f, 20f, 16f, 13)]
    [InlineData(2f, 7f, 7f, 8)]
    [InlineData(4000f, 16f, 16f, 256)]
    public void Cells_keep_within_bounds(float half, float wanted, float cell, int resolution)
    {
        VisionField field = new(half, wanted);
        Assert.Equal((cell, resolution), (field.CellSize, field.Resolution));
    }
}
