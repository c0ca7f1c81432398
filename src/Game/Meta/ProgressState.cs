namespace Drovnik;

/// <summary>Everything that the game remembers about the player. Saved in the order of its members.</summary>
public sealed class ProgressState
{
    public const int CurrentVersion = 1;

    public int Version { get; set; } = CurrentVersion;
    public string ProfileId { get; set; } = "";
    public int Level { get; set; } = 1;
    public int Xp { get; set; }
    public int TotalXp { get; set; }
    public int Medals { get; set; }
    public int Stars { get; set; }
    public int[] Stats { get; set; } = new int[(int)MetaStat.Count];
    public int WinStreak { get; set; }
    public string Callsign { get; set; } = "";
    public string Emblem { get; set; } = "";
}
