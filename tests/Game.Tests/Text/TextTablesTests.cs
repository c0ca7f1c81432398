/*
 * Compares the English and Arabic tables with each other, with the keys that the source code asks
 * for, and with what Names returns. The tables are read by a parser of its own, stricter than the
 * game's, and the source is searched line by line with the regular expressions at the end. Tests
 * that need Arabic force it themselves, and Dispose returns to English, since the language is
 * shared static state.
 */
using System.Text.RegularExpressions;

namespace Drovnik.Tests;

/// <summary>What the game says must stand in both languages. The code's own words are its sources, read as text.</summary>
public sealed partial class TextTablesTests : IDisposable
{
    private static readonly Dictionary<string, string> English = Read("en"), Arabic = Read("ar");

    public void Dispose() => Loc.ForceForTests(Lang.English);

    [Fact]
    public void Both_tables_hold_the_same_keys_with_the_same_places_for_values()
    {
        Assert.NotEmpty(English);
        // The keys are compared in file order, so both files must list them in the same sequence.
        Assert.Equal(English.Keys, Arabic.Keys);
        // Places are compared as sets, because word order differs between languages: {1} may come
        // before {0}, but neither may be missing.
        string[] different = [.. English.Keys.Where(key => !Places(English[key]).SetEquals(Places(Arabic[key])))];
        Assert.Empty(different);
    }

    [Fact]
    public void Every_key_in_the_code_has_a_text()
    {
        // The first words of all known keys, such as "hud". They tell a key from other dotted
        // strings in the code.
        HashSet<string> groups = [.. English.Keys.Select(Group)];
        // Ids of unlocks, rewards and emblems are dotted like keys but need no text under that
        // name, so they are left out of the search.
        HashSet<string> ids = [.. MetaCatalog.Unlocks.Select(unlock => unlock.Id), .. AllRewards().Select(reward => reward.Id), .. Progression.Emblems];
        HashSet<string> asked = [];
        foreach (string line in SourceCode.Lines("src/Game"))
        {
            asked.UnionWith(Found(KeyOfLookup(), line));
            asked.UnionWith(Found(DottedWords(), line).Where(words => groups.Contains(Group(words)) && !ids.Contains(words)));
            // Stat labels are written in capitals and become keys: "SEAM LEFT" asks for
            // hud.stat.seam_left.
            if (line.Contains("Stat("))
                asked.UnionWith(Found(Capitals(), line).Select(label => "hud.stat." + label.ToLowerInvariant().Replace(' ', '_')));
        }

        // A new screen's texts begin with a word of its own, which no table may know yet.
        asked.UnionWith(SourceCode.Lines("src/Game/UI").SelectMany(line => Found(DottedWords(), line)).Except(ids));

        // Guards the search itself, which would pass with nothing missing if its patterns stopped
        // matching. "point" has no dot, so just the lookup pattern can find it.
        Assert.Contains("point", asked);
        Assert.Contains("hud.stat.seam_left", asked);
        string[] missing = [.. asked.Where(key => !English.ContainsKey(key)).Order()];
        Assert.Empty(missing);
    }

    /// <summary>A name without a text falls back to English, which shows in Arabic.</summary>
    [Fact]
    public void Everything_that_has_a_name_has_it_in_Arabic()
    {
        // The language must be set before the list is built, since Names answers in the current
        // one.
        Loc.ForceForTests(Lang.Arabic);
        List<string?> names =
        [
            .. Each<UnitKind>(Names.Unit, Names.UnitRole),
            .. Each<BuildingKind>(Names.Building, Names.BuildingShort, Names.BuildingRole),
            .. Each<Army>(Names.Army, Names.ArmyShort, Names.ArmyBonus, Names.ArmyDoctrine, Names.DefenceTrait),
            .. Each<Team>(Names.Team),
            .. Each<AIDifficulty>(Names.Difficulty),
            .. Each<ArmourClass>(Names.Armour),
            .. Each<Rarity>(Names.Rarity),
            .. Enumerable.Range(0, MapProfile.Count).SelectMany(map => new[] { Names.Map(map), Names.MapTagline(map), Names.Map(MapProfile.At(map).DisplayName) }),
            .. Enumerable.Range(0, MapSizeOption.Count).SelectMany(size => new[] { Names.Size(size), Names.SizeNote(size) }),
            .. MetaCatalog.Daily.Concat(MetaCatalog.Weekly).Select(Names.Mission),
            .. MetaCatalog.Achievements.Select(Names.Achievement),
            .. MetaCatalog.Unlocks.Select(unlock => Names.Item(unlock.Id)),
            .. new[] { "RECRUIT", "SERGEANT", "CAPTAIN", "COLONEL", "GENERAL" }.Select(Names.Rank),
            .. AllRewards().SelectMany(reward => new[] { Names.Reward(reward), Names.RewardShort(reward) }),
        ];

        string?[] foreign = [.. names.Where(name => !ArabicText.HasArabic(name))];
        Assert.Empty(foreign);
    }

    /// <summary>The network speaks English, of other players too.</summary>
    [Fact]
    public void Everything_that_the_network_says_can_be_read_in_Arabic()
    {
        Loc.ForceForTests(Lang.Arabic);
        // Builds the lines as a player would see them. Each place in braces becomes "7", and a
        // string that begins with a space gets a name in front, so " JOINED" turns into "ANNA
        // JOINED".
        string[] lines = [.. SourceCode.Lines("src/Game/Net").SelectMany(line => Found(Sentences(), line))
            .Select(words => PlaceInCode().Replace(words, "7")).Select(words => words[0] == ' ' ? "ANNA" + words : words)];
        // These two show that the search still finds both forms, the one with a leading space and
        // the one that begins with a place.
        Assert.Contains("ANNA JOINED", lines);
        Assert.Contains("7 DISCONNECTED  ·  HOLDING THE SEAT 7 S", lines);
        string[] foreign = [.. lines.Where(line => !ArabicText.HasArabic(Names.Status(line))).Order()];
        Assert.Empty(foreign);
        // Finding Arabic letters does not prove that the values arrived, so one line is compared
        // whole, with its name and its number.
        Assert.Equal(Loc.F("net.dropped", "ANNA", 60), Names.Status("ANNA DISCONNECTED  ·  HOLDING THE SEAT 60 S"));
    }

    /// <summary>
    /// An enum value in an interpolated string is written by its name, so Status is given "SIGN-IN
    /// FAILED  ·  NoConnection" and must replace both halves.
    /// </summary>
    [Theory]
    [InlineData("SIGN-IN FAILED", EosResult.NoConnection, "NO ANSWER FROM THE ONLINE SERVICE")]
    [InlineData("SEARCH FAILED", EosResult.TimedOut, "NO ANSWER FROM THE ONLINE SERVICE")]
    [InlineData("SEARCH FAILED", EosResult.TooManyRequests, "TOO MANY REQUESTS  ·  TRY AGAIN IN A MINUTE")]
    [InlineData("COULD NOT JOIN", EosResult.NotFound, "THE ROOM CLOSED")]
    public void An_online_failure_is_told_in_words_for_players(string what, EosResult why, string told) =>
        Assert.Equal(told, Names.Status($"{what}  ·  {why}"));

    /// <summary>
    /// A chest contributes the entries of its table, its guaranteed reward, and itself as a reward,
    /// since a chest can be given too. Rewards may repeat, which the callers do not mind.
    /// </summary>
    private static IEnumerable<Reward> AllRewards() =>
        MetaCatalog.Chests.SelectMany(chest => chest.Table.Select(entry => entry.Reward).Append(chest.Guaranteed).Append(new(RewardKind.Chest, 1, chest.Id)))
            .Concat(MetaCatalog.Achievements.SelectMany(award => award.Rewards));

    /// <summary>
    /// Values below zero are passed over. Convert is needed because a generic enum cannot be cast
    /// to int directly.
    /// </summary>
    private static IEnumerable<string> Each<T>(params Func<T, string>[] names) where T : struct, Enum =>
        Enum.GetValues<T>().Where(value => Convert.ToInt32(value) >= 0).SelectMany(value => names.Select(name => name(value)));

    /// <summary>Fails on a key that stands twice.</summary>
    private static Dictionary<string, string> Read(string language)
    {
        Dictionary<string, string> texts = [];
        // A missing file ends in an exception in the static fields, which fails all tests of the
        // class.
        foreach (string line in Assets.Text("Drovnik/Localization/" + language)!.Split('\n').Where(line => line.Length > 0 && line[0] != '#'))
        {
            // Just the first '=' divides, so a text may contain more of them. A line without one
            // throws at parts[1], and Trim also takes off the '\r' of a Windows line end.
            string[] parts = line.Split('=', 2);
            texts.Add(parts[0].Trim(), parts[1].Trim());
        }

        return texts;
    }

    private static HashSet<string> Places(string text) => [.. PlaceForValue().Matches(text).Select(match => match.Value)];

    /// <summary>
    /// Returns the first group of each match, so a pattern used here must put the wanted words into
    /// its first brackets. The two patterns for places have no group and are used directly.
    /// </summary>
    private static IEnumerable<string> Found(Regex pattern, string line) => pattern.Matches(line).Select(match => match.Groups[1].Value);

    /// <summary>
    /// "hud.stat.seam_left" gives "hud"; a key without a dot gives itself.
    /// </summary>
    private static string Group(string key) => key.Split('.')[0];

    [GeneratedRegex("""\{\d\}""")]
    private static partial Regex PlaceForValue();

    /// <summary>
    /// Matches any expression in braces in the source, where PlaceForValue accepts a single digit
    /// alone.
    /// </summary>
    [GeneratedRegex("""\{[^}]+\}""")]
    private static partial Regex PlaceInCode();

    /// <summary>Several words in capitals, or one after a name.</summary>
    [GeneratedRegex("""
        "((?: |\{[^}]+\} |[A-Z-]+ )(?:[A-Z]|\{)(?:[A-Z0-9 ·.()-]|\{[^}]+\})+)"
        """)]
    private static partial Regex Sentences();

    /// <summary>
    /// The key must be a whole literal followed by a comma or a closing bracket. A key put together
    /// with + is not matched.
    /// </summary>
    [GeneratedRegex("""\b(?:Loc\.Get|Loc\.F|L\.Get|L\.F|L|SetKey)\("([a-z][a-z0-9._]*)"[,)]""")]
    private static partial Regex KeyOfLookup();

    /// <summary>
    /// Needs at least one dot, and skips interpolated strings, whose text is not yet a full key.
    /// </summary>
    [GeneratedRegex("""
        (?<!\$)"([a-z][a-z0-9]*(?:\.[a-z0-9_]+)+)"
        """)]
    private static partial Regex DottedWords();

    [GeneratedRegex("""
        "([A-Z][A-Z ]+)"
        """)]
    private static partial Regex Capitals();
}
