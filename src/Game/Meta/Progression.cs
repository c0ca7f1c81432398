#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The rules of everything that the player earns and claims.</summary>
public sealed partial class Progression(IProgressStore? store, Func<DateTime>? clock)
{
    public const int CallsignMin = 2, CallsignMax = 14;

    /// <summary>Raised after every saved change.</summary>
    public event Action? Changed;
    /// <summary>A line for the player.</summary>
    public event Action<string>? Notice;
    public event Action? CallsignChanged;

    public ProgressState State { get; } = store?.Load() ?? new ProgressState();

    public List<Reward> LastMatchRewards { get; } = [];
    public List<Reward> LastOpened { get; } = [];
    public List<Reward> LastClaim { get; } = [];
    public int LastLevelsGained { get; private set; }
    public int LastLevelBefore { get; private set; } = 1;
    public int LastXpBefore { get; private set; }
    public int LastClaimLevels { get; private set; }

    public DateTime Now => clock?.Invoke() ?? DateTime.UtcNow;
    public int XpToNext => MetaCatalog.XpToNext(State.Level);
    public int Stat(MetaStat stat) => State.Stats[(int)stat];

    public string Title => TitleAt(State.Level);
    public static string TitleAt(int level) => "";

    public bool HasCallsign => State.Callsign.Length > 0;
    public string DisplayName(string fallback) => HasCallsign ? State.Callsign : fallback;
    public static string CleanCallsign(string? raw) => raw ?? "";
    public bool SetCallsign(string? raw) => false;
    public string Emblem => "emblem.star";
    public bool EmblemAvailable(string id) => false;
    public bool SetEmblem(string id) => false;

    // What waits to be claimed.
    public int MissionsClaimable => 0;
    public int AchievementsClaimable => 0;
    public int PassClaimableCount => 0;
    public int Claimable => 0;
    public int PassTier => 0;
    public float PassTierProgress => 0f;
    public bool StreakClaimable => false;
    public int ChestCount(string chestId) => 0;

    public void RefreshPeriods() { }
    public void RecordMatch(in MatchReport report) { }
}
