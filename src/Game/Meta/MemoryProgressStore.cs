using System.Text.Json;

namespace Drovnik;

/// <summary>A profile that ends with the game: for pictures, and for a copy of the game that may not write the file.</summary>
public sealed class MemoryProgressStore : IProgressStore
{
    /// <summary>What is stored; null before the first save.</summary>
    public string? Json { get; set; }

    public int Saves { get; set; }

    public ProgressState? Load()
    {
        if (string.IsNullOrEmpty(Json) || JsonSerializer.Deserialize<ProgressState>(Json) is not { } state)
            return null;

        state.Repair();
        return state;
    }

    public bool Save(ProgressState? state)
    {
        if (state == null)
            return false;

        Json = JsonSerializer.Serialize(state);
        Saves++;
        return true;
    }
}
