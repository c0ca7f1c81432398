/*
 * Holds the choices for a skirmish and keeps rows, texts and preview in step with them. The work
 * is in two layers: a Set method stores a value, marks its option and refreshes the text, while a
 * Choose method answers a tap, calls the Set method and then raises an event or writes a setting.
 * A listener can therefore call the public Set methods without hearing its own change back. Build
 * has to come first, then Open each time the lobby is shown.
 */
namespace Drovnik;

/// <summary>
/// Where a skirmish is set up. It keeps the player's choice and changes nothing itself: who listens to its events does.
/// The army and the credits are kept in the settings.
/// </summary>
public sealed partial class MatchLobby : ModalScreen
{
    /// <summary>
    /// One seat is the player's own: six seats would allow five opponents.
    /// </summary>
    public const int MaxOpponents = MatchSettings.MaxSeats - 1;

    private const string ArmySetting = "Dvk.Army", CreditsSetting = "Dvk.Cash";

    /// <summary>
    /// The caller's own record, not a copy. ForceSummary and ShowPreview read it again each time,
    /// so they pick up changes made elsewhere.
    /// </summary>
    private GameConfig _config = null!;

    public event Action? DeployRequested;
    public event Action? BackRequested;
    // Only what the player chooses here is announced, not what is set from outside.
    public event Action<AIDifficulty>? DifficultyChosen;
    public event Action<int>? MapChosen;
    public event Action<int>? MapSizeChosen;

    public AIDifficulty Difficulty { get; private set; } = AIDifficulty.Medium;
    public int MapIndex { get; private set; }
    public int MapSizeIndex { get; private set; }
    public Army PlayerArmy { get; private set; }
    public int Opponents { get; private set; } = 1;
    public int StartingCredits { get; private set; } = 4000;

    protected override bool UsesBackdrop => true;
    protected override bool ReskinsOldArt => true;

    public void Build(GameConfig config)
    {
        // Must be set before SetCredits below, which reads it through ForceSummary.
        _config = config;
        BuildShell("Lobby", 200, 0.82f);
        BuildMasthead();
        BuildTheatre();
        BuildForces();
        BuildBriefing();
        BuildFooter();
        Root.Owner.Add<LanguageWatch>().Changed = ShowNames;

        SetArmy(ArmyProfile.Of(Preferences.GetInt(ArmySetting)));
        SetOpponents(1);
        // The setting holds an amount, which is turned back into an option here. Without a stored
        // one the config's amount is used.
        SetCredits(MatchSettings.CashIndexOf(Preferences.GetInt(CreditsSetting, config.StartingCredits)));
        SetMap(config.MapIndex);
        SetMapSize(MapSizeOption.IndexOf(config.MapSize));
        SetDifficulty(config.EnemyDifficulty);
    }

    public override void Open() => Open(null, won: false);

    /// <param name="result">How the last battle went; null when none was just fought.</param>
    public void Open(string? result, bool won)
    {
        base.Open();
        // An empty result counts as none, just like null.
        bool again = !string.IsNullOrEmpty(result);
        _result.Color = _resultStripe.Color = won ? UIFactory.SelectionGreen : UIFactory.HostileRed;
        _resultStripe.Owner.Active = again;
        Kit.SetRaw(_result, Names.Status(result));
        Kit.SetKey(_subheading, again ? "sk.sub.again" : "sk.sub");
        Kit.Caption(_deploy, again ? "sk.again" : "sk.deploy");
        // SetMap leaves the picture alone while the screen is closed, so it is brought up to date
        // here.
        ShowPreview();
    }

    public void SetMap(int index)
    {
        // Out of range goes to the nearest end: with five maps 9 becomes 4 and -1 becomes 0.
        // ChooseMap announces this clamped value.
        MapIndex = Math.Clamp(index, 0, MapProfile.Count - 1);
        _maps.Choose(MapIndex);
        ShowMapTexts();
        if (IsOpen)
            ShowPreview();
    }

    public void SetMapSize(int index)
    {
        MapSizeIndex = Math.Clamp(index, 0, MapSizeOption.Count - 1);
        _sizes.Choose(MapSizeIndex);
        // The preview stays as it is, because the cache keeps each picture in the map size it was
        // first asked for.
        ShowMapTexts();
    }

    public void SetDifficulty(AIDifficulty level)
    {
        Difficulty = level;
        _levels.Choose((int)level);
        Kit.SetRaw(_briefing, Brief(level));
    }

    private void SetArmy(Army army)
    {
        PlayerArmy = army;
        _armies.Choose((int)army);
        Kit.SetRaw(_army, ArmyLine(army));
    }

    private void SetOpponents(int count)
    {
        Opponents = Math.Clamp(count, 1, MaxOpponents);
        // The first button stands for one opponent, so three opponents mark button 2.
        _opponents.Choose(Opponents - 1);
    }

    /// <summary>
    /// Takes the place in the list of amounts, not the amount. StartingCredits is set first because
    /// ForceSummary reads it.
    /// </summary>
    private void SetCredits(int option)
    {
        StartingCredits = MatchSettings.CashAt(option);
        _credits.Choose(option);
        Kit.SetRaw(_forces, ForceSummary());
    }

    // ---- the player's own choice

    private void ChooseMap(int index)
    {
        SetMap(index);
        MapChosen?.Invoke(MapIndex);
    }

    private void ChooseMapSize(int index)
    {
        SetMapSize(index);
        MapSizeChosen?.Invoke(MapSizeIndex);
    }

    private void ChooseDifficulty(int level)
    {
        SetDifficulty((AIDifficulty)level);
        DifficultyChosen?.Invoke(Difficulty);
    }

    private void ChooseArmy(int army)
    {
        SetArmy((Army)army);
        // Stored as the number of the enum, so reordering Army would change what a saved setting
        // means.
        Preferences.Set(ArmySetting, army);
    }

    private void ChooseCredits(int option)
    {
        SetCredits(option);
        // Stores the amount and not the option, so the choice survives a reordered list of
        // amounts.
        Preferences.Set(CreditsSetting, StartingCredits);
    }

    /// <summary>
    /// Stepping back and confirming go through the buttons, so they take the same path as a tap.
    /// </summary>
    protected override void OnStepBack() => _back.Click();
    protected override void OnConfirm() => _deploy.Click();
}
