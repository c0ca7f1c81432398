namespace Drovnik;

/// <summary>Where the player's profile is kept.</summary>
public interface IProgressStore
{
    /// <summary>Null when there is none yet.</summary>
    ProgressState? Load();

    bool Save(ProgressState state);
}
