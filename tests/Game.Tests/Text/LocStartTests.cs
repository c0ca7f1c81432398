/*
 * Checks which language the game starts in and what happens when the text tables cannot be found.
 * Asset folder, system language and current language are static, so they are noted before a test
 * and put back after it.
 */
namespace Drovnik.Tests;

public sealed class LocStartTests : IDisposable
{
    private readonly DataFolder _data = new();
    private readonly string _assets = Assets.Folder, _system = Device.Language;

    /// <summary>
    /// The asset folder must be back before English is forced, because forcing a language reads the
    /// tables from that folder.
    /// </summary>
    public void Dispose()
    {
        (Assets.Folder, Device.Language) = (_assets, _system);
        _data.Dispose();
        Loc.ForceForTests(Lang.English);
    }

    /// <summary>
    /// The command line wins over the stored setting, and the setting over the system's language.
    /// </summary>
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
        using StartOptions start = new(words);
        if (stored is { } setting)
            Preferences.Set("Dvk.Lang", setting);

        Assert.Equal(wanted, Loc.FirstLanguage(canDrawArabic: () => true));
        Assert.Equal(Lang.English, Loc.FirstLanguage(canDrawArabic: () => false));
        // Falling back to English must not overwrite the player's choice; -1 stands for no stored
        // setting.
        Assert.Equal(stored ?? -1, Preferences.GetInt("Dvk.Lang", -1));
    }

    [Fact]
    public void Names_the_tables_that_are_missing()
    {
        Assets.Folder = _data.FullName;
        using LogEar log = new();
        Loc.ForceForTests(Lang.Arabic);

        // English is loaded too, ahead of Arabic, so two tables are reported. With neither at
        // hand, a key is its own text.
        Assert.Collection(log.Lines, line => Assert.Contains("Localization/en", line), line => Assert.Contains("Localization/ar", line));
        Assert.Equal("hud.stat.seam_left", Loc.Get("hud.stat.seam_left"));
    }
}
