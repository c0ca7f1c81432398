namespace Drovnik.Tests;

public sealed class ProgramTests
{
    [Theory]
    [InlineData("-dvkMap ironveil -DVKSHOT x.png -dvkShotDelay -3", "")]
    [InlineData("-dvkPlayer 4 ironveil --help -dvkQuit", "-dvkPlayer, --help")]
    public void Options_that_nobody_knows_are_named(string words, string unknown) =>
        Assert.Equal(unknown, Program.UnknownOptions(words.Split(' ')));

    [Fact]
    public void A_picture_without_a_name_ends_the_program_at_once()
    {
        using StartOptions start = new("-dvkQuit -dvkShot");
        Assert.Equal(1, Program.Main(CommandLine.Words[1..]));
    }
}
