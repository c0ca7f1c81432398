namespace Drovnik.Tests;

public sealed class LocStartTests : IDisposable
{
    private readonly string[] _words = CommandLine.Words;
    private readonly string _storage = Storage.Folder, _assets = Assets.Folder, _system = Device.Language;
    private readonly string _folder = Directory.CreateTempSubdirectory("drovnik").FullName;

    public LocStartTests() => Storage.Folder = _folder;

    public void Dispose()
    {
        (CommandLine.Words, Storage.Folder, Assets.Folder, Device.Language) = (_words, _storage, _assets, _system);
        Directory.Delete(_folder, recursive: true);
        Loc.ForceForTests(Lang.English);
    }

    [Theory]
    [InlineData("en", null, "", Lang.English)]
    [InlineData("ar", null, "", Lang.Arabic)]
    [InlineData("ar", 0, "", Lang.English)]
    [InlineData("en", 3, "", Lang.Arabic)]
    [InlineData("en", 1, "-dvkLang en", Lang.English)]
    [InlineData("en", 0, "-dvkLang ar", Lang.Arabic)]
    public void Begins_in_the_wanted_language_where_it_can_be_drawn(string system, int? stored, string words, Lang wanted)
    {
        Device.Language = system;
        CommandLine.Words = ["drovnik", .. words.Split(' ')];
        if (stored is { } setting)
            Preferences.Set("Dvk.Lang", setting);

        Assert.Equal(wanted, Loc.FirstLanguage(canDrawArabic: () => true));
        Assert.Equal(Lang.English, Loc.FirstLanguage(canDrawArabic: () => false));
        Assert.Equal(stored ?? -1, Preferences.GetInt("Dvk.Lang", -1));
    }

    [Fact]
    public void Names_the_tables_that_are_missing()
    {
        List<string> complaints = [];
        void Listen(string message, string trace, LogSeverity severity) => complaints.Add(message);
        Assets.Folder = _folder;
        Log.Written += Listen;
        Loc.ForceForTests(Lang.Arabic);
        Log.Written -= Listen;

        Assert.Collection(complaints, line => Assert.Contains("Localization/en", line), line => Assert.Contains("Localization/ar", line));
        Assert.Equal("hud.stat.seam_left", Loc.Get("hud.stat.seam_left"));
    }
}
