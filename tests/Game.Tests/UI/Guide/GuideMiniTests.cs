/*
 * Checks two small reckonings for the guide's mock screens, the size of a text and the dots of a
 * waiting line.
 */
namespace Drovnik.Tests;

public class GuideMiniTests
{
    [Theory]
    [InlineData(300f, 0.055f, 9, 16)] // half-way goes to the even size
    [InlineData(100f, 0.03f, 8, 8)]
    public void Text_is_a_share_of_the_screen_and_stays_readable(float height, float share, int least, int size) =>
        Assert.Equal(size, GuideMini.Font(height, share, least));

    /// <summary>
    /// A dot is added every 0.4 seconds, and the fourth step begins again at one. A negative time
    /// counts like a positive one.
    /// </summary>
    [Theory]
    [InlineData(0f, 1)]
    [InlineData(0.39f, 1)]
    [InlineData(0.4f, 2)]
    [InlineData(0.8f, 3)]
    [InlineData(1.2f, 1)]
    [InlineData(-0.4f, 2)]
    public void The_searching_line_grows_its_dots(float time, int dots) =>
        Assert.Equal("LOOKING FOR ROOMS" + new string('.', dots), GuideMini.Looking(time));
}
