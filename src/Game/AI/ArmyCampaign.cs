namespace Drovnik;

/// <summary>What an army is about when it fights nobody.</summary>
public enum ArmyCampaign
{
    /// <summary>The side wages no war of its own.</summary>
    None = 0,
    Muster = 1,
    Attack = 2,
    Defend = 3,

    /// <summary>A beaten wave goes home.</summary>
    Regroup = 4,
}
