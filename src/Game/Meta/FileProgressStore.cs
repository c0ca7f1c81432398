using System.Text.Json;

namespace Drovnik;

/// <summary>
/// The profile as a file. Whatever happens to the file, the game starts with what can be read of it, and nothing is
/// written over that might still be of use.
/// </summary>
public sealed class FileProgressStore(string path = "dvk_progress.json") : IProgressStore
{
    /// <summary>Why the present file is kept under a side name before it is written over; null when it needn't be.</summary>
    private string? _keepAs;

    public string Path => Storage.FullPath(path);

    /// <summary>False when there is a file that could not be read: it may be whole, so it stays as it is.</summary>
    public bool MayWrite { get; private set; } = true;

    private string CopyPath => SidePath("copy");

    public ProgressState? Load()
    {
        string? text = Storage.ReadText(path);
        MayWrite = text != null || !Storage.Exists(path);
        if (text == null && MayWrite)
            return null;

        SavedProfile saved = new(text ?? "");
        ProgressState? state = saved.Read();
        if (saved.IsDamaged)
        {
            saved.FillFrom(new SavedProfile(Storage.ReadText(CopyPath) ?? ""));
            state = saved.Read();
            Log.Warning("[Drovnik] Progress file unreadable, " + (state == null ? "starting fresh: " : "keeping what is left of it: ") + Path);
        }

        _keepAs = saved.IsDamaged ? "damaged" : state?.Version > ProgressState.CurrentVersion ? "version" + state.Version : null;
        state?.Repair();
        return state;
    }

    public bool Save(ProgressState? state)
    {
        if (state == null || !MayWrite)
            return false;
        if (KeepOld() && Storage.Write(path, JsonSerializer.Serialize(state, ProgressJson.Default.ProgressState)))
            return true;

        Log.Warning("[Drovnik] Could not save progress: " + Path);
        return false;
    }

    /// <summary>Fills the gaps of a file that is found damaged later.</summary>
    public void KeepCopy(ProgressState state) => Storage.Write(CopyPath, JsonSerializer.Serialize(state, ProgressJson.Default.ProgressState));

    private bool KeepOld()
    {
        if (_keepAs == null || !Storage.Exists(path))
            return true;
        if (Storage.ReadBytes(path) is not { } old || !Storage.Write(SidePath(_keepAs), old))
            return false;

        _keepAs = null;
        return true;
    }

    private string SidePath(string what) => System.IO.Path.ChangeExtension(path, what + ".json");
}
