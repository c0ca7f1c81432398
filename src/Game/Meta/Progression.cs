namespace Drovnik;

/// <summary>
/// The rules of everything that the player earns and claims. It owns the profile: what the player does is saved at once
/// and then announced. The single steps of it (grants, items, statistics) save nothing themselves.
/// </summary>
public sealed partial class Progression
{
    private static readonly DateTime FirstDay = new(2000, 1, 1);

    private readonly IProgressStore? _store;
    private readonly Func<DateTime> _clock;
    private bool _unsaved;

    /// <param name="clock">In UTC; the system's when null.</param>
    public Progression(IProgressStore? store, Func<DateTime>? clock = null)
    {
        _store = store;
        _clock = clock ?? (() => DateTime.UtcNow);
        State = store?.Load() ?? NewProfile();
        State.Repair();
        ApplyLevelUnlocks();
        RefreshPeriods();
        NoteDayPlayed();
    }

    /// <summary>Raised after every saved change.</summary>
    public event Action? Changed;
    /// <summary>A line for the player.</summary>
    public event Action<string>? Notice;

    public ProgressState State { get; }

    /// <summary>Whether what is earned here is there again after a restart. False also while a change waits to be saved.</summary>
    public bool IsKept => _store is FileProgressStore { MayWrite: true } && !_unsaved;

    public DateTime Now => _clock();

    /// <summary>Days since the start of the year 2000, UTC.</summary>
    public int Today => (Now.Date - FirstDay).Days;

    /// <summary>A week begins on Monday.</summary>
    public int ThisWeek => (Today + 5) / 7;

    public TimeSpan UntilDailyReset => Now.Date.AddDays(1) - Now;

    public int Stat(MetaStat stat) => State.Stats[(int)stat];

    public static ProgressState NewProfile() => new() { LootSeed = Environment.TickCount & int.MaxValue };

    public bool Save()
    {
        bool saved = _store?.Save(State) ?? false;
        _unsaved = !saved;
        return saved;
    }

    /// <summary>The last chance for a change that could not be saved when it was made.</summary>
    public void SaveMissed()
    {
        if (_unsaved)
            Save();
    }

    /// <summary>Saves and announces what has changed.</summary>
    public void Commit()
    {
        Save();
        Changed?.Invoke();
    }

    public void NoteDayPlayed()
    {
        if (State.LastPlayedDay == Today)
            return;

        State.LastPlayedDay = Today;
        State.Stats[(int)MetaStat.DaysPlayed]++;
        CheckAchievements();
        Save();
    }
}
