/*
 * Checks the arithmetic and naming helpers of DevBench directly, then runs a whole bench in a game
 * to see how it ends when a measurement throws.
 */
namespace Drovnik.Tests;

public sealed class DevBenchTests
{
    /// <summary>
    /// Four bytes a pixel over the whole mipmap chain: 256x256 down to 1x1 is 87,381 pixels, or
    /// 349,524 bytes.
    /// </summary>
    [Theory]
    [InlineData(256, 256, 349_524)]
    [InlineData(2048, 2048, 22_369_620)]
    public void A_texture_takes_room_for_all_its_sizes(int width, int height, long bytes) =>
        Assert.Equal(bytes, DevBench.EstimateBytes(new Texture("Ground", width, height, mipmaps: true)));

    /// <summary>
    /// The family is the first two parts between underscores, while a long name without any is cut
    /// to 14 characters. The last token loses its closing digits but keeps at least one character,
    /// so "123" gives "1".
    /// </summary>
    [Theory]
    [InlineData("Dvk_GroundColour", "Dvk_GroundColour", "GroundColour")]
    [InlineData("Dvk_Ground_A", "Dvk_Ground", "A")]
    [InlineData("VeryLongTextureName", "VeryLongTextur", "VeryLongTextureName")]
    [InlineData("Hull12", "Hull12", "Hull")]
    [InlineData("123", "123", "1")]
    [InlineData("", "(unnamed)", "(unnamed)")]
    public void Names_fall_into_groups(string name, string family, string lastToken) =>
        Assert.Equal((family, lastToken), (DevBench.Family(name), DevBench.LastToken(name)));

    /// <summary>
    /// The listener throws from inside the bench's own log call. The bench has to count that, still
    /// write its last line and quit with 1.
    /// </summary>
    [Fact]
    public void A_measurement_that_breaks_is_counted_and_ends_with_a_failure()
    {
        using StartOptions start = new("-dvkBench -dvkQuit");
        using GameFixture game = new();
        using LogEar log = new((message, _) =>
        {
            if (message.StartsWith("[BENCH] device"))
                throw new InvalidOperationException("on purpose");
        });
        game.Run(3f);
        Assert.Equal(("[BENCH] DONE errors 1", 1), (log.Lines[^1], Host.QuitCode));
    }
}
