namespace Drovnik;

/// <summary>What one guest's picture of the match lacks. Absent lists count as empty.</summary>
public struct NetSnapshot : INetMessage
{
    /// <summary>Counts up from 1 for each guest.</summary>
    public uint Sequence;
    /// <summary>The host's clock in milliseconds, from 0 again after 65535.</summary>
    public ushort Stamp;
    public List<NetUnitState>? Units;
    public List<ushort>? GoneUnits;
    public List<NetBuildingState>? Buildings;
    /// <summary>Slots to be cleared.</summary>
    public List<ushort>? GoneBuildings;
    public List<NetFieldState>? Fields;
    public List<NetShotState>? Shots;
    /// <summary>Of the guest's own side.</summary>
    public int Credits;
    public byte RoundState;

    /// <summary>By the costs that the byte budget counts in, without the queues of buildings.</summary>
    public readonly int EstimatedBytes => NetProtocol.SnapshotHeaderBytes
        + NetProtocol.UnitBytes * (Units?.Count ?? 0) + NetProtocol.BuildingBytes * (Buildings?.Count ?? 0)
        + NetProtocol.FieldBytes * (Fields?.Count ?? 0) + NetProtocol.ShotBytes * (Shots?.Count ?? 0)
        + NetProtocol.GoneBytes * ((GoneUnits?.Count ?? 0) + (GoneBuildings?.Count ?? 0));

    public static NetMessageKind Kind => NetMessageKind.Snapshot;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Sequence);
        wire.Carry(ref Stamp);
        wire.Carry(ref Units);
        wire.Carry(ref GoneUnits);
        wire.Carry(ref Buildings);
        wire.Carry(ref GoneBuildings);
        wire.Carry(ref Fields);
        wire.Carry(ref Shots);
        wire.Carry(ref Credits);
        wire.Carry(ref RoundState);
    }
}
