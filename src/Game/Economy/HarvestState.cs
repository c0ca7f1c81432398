/*
 * Names the steps of a truck's round that UnitHarvester's Tick switches on.
 */
namespace Drovnik;

public enum HarvestState
{
    Idle = 0,
    MovingToResource = 1,
    Gathering = 2,
    Returning = 3,
    Depositing = 4,
}
