namespace Drovnik;

/// <summary>Things of one kind that the player holds. A booster's count is the matches left.</summary>
public sealed class ItemStack
{
    public string Id { get; set; } = "";
    public int Count { get; set; }
}

public sealed class MissionState
{
    public string Id { get; set; } = "";
    public int Progress { get; set; }
    public bool Claimed { get; set; }
}

public sealed class AchievementState
{
    public string Id { get; set; } = "";
    public bool Done { get; set; }
    public bool Claimed { get; set; }
}
