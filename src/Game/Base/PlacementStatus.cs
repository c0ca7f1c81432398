namespace Drovnik;

/// <summary>Why a building may, or may not, stand at a place.</summary>
public enum PlacementStatus
{
    Ok = 0,

    /// <summary>Kept for its number: there is no limit to how far from the base a side may build.</summary>
    OutOfArea = 1,
    NotEnoughCredits = 2,
    Water = 3,
    Uneven = 4,
    Blocked = 5,
    NoSlot = 6,
    NoBuilder = 7,
}
