namespace Drovnik;

/// <summary>The doctrine that a side plays.</summary>
public enum Army
{
    IronLegion = 0,
    StormRaiders = 1,
    SiegeCorps = 2,
}
