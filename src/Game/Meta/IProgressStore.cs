namespace Drovnik;

/// <summary>Where the player's profile is kept.</summary>
public interface IProgressStore
{
    /// <summary>Null when there is none yet, or none that can be read.</summary>
    ProgressState? Load();

    /// <summary>Whether the whole profile is now stored; without one nothing is.</summary>
    bool Save(ProgressState? state);
}
