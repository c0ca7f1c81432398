namespace Drovnik;

/// <summary>A room heard on the local network.</summary>
public record struct LanRoom
{
    public string Address;
    public ushort Port;
    public string Name;
    public string Map;
    public int Players;
    public int Capacity;

    /// <summary>In unscaled seconds.</summary>
    public float LastSeen;

    public readonly bool Full => Players >= Capacity;
}
