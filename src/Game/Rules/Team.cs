namespace Drovnik;

/// <summary>
/// The six sides of a match. <see cref="Player"/> and <see cref="Enemy"/> are the first two seats, not "us" and "them".
/// Every table of the sides is an array of <see cref="Teams.Count"/> entries indexed by this value.
/// </summary>
public enum Team
{
    Player = 0,
    Enemy = 1,
    Jade = 2,
    Amber = 3,
    Violet = 4,
    Rose = 5,
}
