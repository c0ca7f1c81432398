namespace Drovnik;

/// <summary>What a capture zone pays its owner.</summary>
public enum ZonePrize : byte
{
    Garrison = 0,
    Cache = 1,
    Hospital = 2,
}
