/*
 * Holds the program's promises against its own texts: the options found in the sources and the
 * readme against those that Program knows, and the packages in each build's deps.json against the
 * notices. The last test runs Main itself and checks its exit code.
 */
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Drovnik.Tests;

public sealed partial class ProgramTests
{
    /// <summary>
    /// Capitals don't matter, as -DVKSHOT passes. Plain words and the value -3 are not taken for
    /// options, but --help is.
    /// </summary>
    [Theory]
    [InlineData("-dvkMap ironveil -DVKSHOT x.png -dvkShotDelay -3", "")]
    [InlineData("-dvkPlayer 4 ironveil --help -dvkQuit", "-dvkPlayer, --help")]
    public void Options_that_nobody_knows_are_named(string words, string unknown) =>
        Assert.Equal(unknown, Program.UnknownOptions(words.Split(' ')));

    /// <summary>Else a player is told that the game doesn't know what it understands, or tries what it doesn't.</summary>
    [Fact]
    public void Every_option_that_is_read_is_known_and_every_one_that_the_readme_names_is_read()
    {
        HashSet<string> ofScenes = OptionsIn(SourceCode.Lines("src/Game/Dev/Scenes")), read = OptionsIn(SourceCode.Lines("src/Game"));
        // Proves that the search found something, since empty sets would pass both checks below.
        Assert.Contains("-dvkShot", read);
        // Options read only by the development scenes are taken out, as the program need not know
        // them.
        Assert.Equal("", Program.UnknownOptions(read.Except(ofScenes)));
        Assert.Empty(OptionsIn([SourceCode.Text("README.md")]).Except(read));

        static HashSet<string> OptionsIn(IEnumerable<string> lines) => [.. lines.SelectMany(line => Option().Matches(line)).Select(match => match.Value)];
    }

    [GeneratedRegex("-dvk[A-Z][A-Za-z]+")]
    private static partial Regex Option();

    /// <summary>Their licences ask for it.</summary>
    [Theory]
    [InlineData("Drovnik")]
    [InlineData("Drovnik.Lobby")]
    public void The_notices_name_every_library(string program)
    {
        using JsonDocument build = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, program + ".deps.json")));
        // Entries are named "name/version", so the part before the slash is the name. Projects are
        // listed too, but with another type.
        string[] libraries = [.. build.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(part => part.Value.GetProperty("type").ValueEquals("package")).Select(part => part.Name.Split('/')[0])];
        string notices = SourceCode.Text("NOTICES.txt");
        Assert.Contains("LiteNetLib", libraries);
        // The spaces keep a short name from being found inside a longer one.
        Assert.All(libraries, library => Assert.Contains($" {library} ", notices));
    }

    [Fact]
    public void A_picture_without_a_name_ends_the_program_at_once()
    {
        using StartOptions start = new("-dvkQuit -dvkShot");
        // Main's arguments don't include the program's own name, which is the first of the words.
        Assert.Equal(1, Program.Main(CommandLine.Words[1..]));
    }
}
