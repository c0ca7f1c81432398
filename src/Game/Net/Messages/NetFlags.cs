/*
 * Bit layouts of one state byte; a masked value must be shifted down before use.
 */
namespace Drovnik;

[Flags]
public enum NetUnitFlags : byte
{
    Dead = 1,
    WorkMask = 6,
    SortieLow = 8,
    RankMask = 48,
    SortieMid = 64,
    SortieHigh = 128,
}

[Flags]
public enum NetBuildingFlags : byte { Powered = 1, BuilderOnSite = 2, Capturing = 4, HasCrew = 8 }
