namespace Drovnik;

/// <summary>
/// The profile in the player's folder. One copy of the game has it at a time; those started beside it begin with what it
/// holds, and keep nothing.
/// </summary>
public sealed class PlayerProfile : IDisposable
{
    private readonly IDisposable? _hold = Storage.Hold("dvk_progress.lock");
    private readonly FileProgressStore _file = new();

    public PlayerProfile() => Progress = new Progression(_hold == null ? ReadOnly() : _file);

    public Progression Progress { get; }

    /// <summary>To be called once the game has started with it: what later damages the file can then be mended.</summary>
    public void KeepCopy()
    {
        if (Progress.IsKept)
            _file.KeepCopy(Progress.State);
    }

    public void Dispose()
    {
        Progress.SaveMissed();
        _hold?.Dispose();
    }

    private MemoryProgressStore ReadOnly()
    {
        MemoryProgressStore store = new();
        store.Save(_file.Load());
        return store;
    }
}
