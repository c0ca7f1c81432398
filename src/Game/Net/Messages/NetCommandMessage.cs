namespace Drovnik;

/// <summary>An order from a guest. Its side is that of his seat, so it isn't sent.</summary>
public struct NetCommandMessage : INetMessage
{
    public MatchCommand Order;

    static NetMessageKind INetMessage.Kind => NetMessageKind.Command;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Order.Kind);
        wire.Carry(ref Order.Sub);
        wire.Carry(ref Order.Target);
        wire.Carry(ref Order.Index);
        wire.Carry(ref Order.X);
        wire.Carry(ref Order.Z);
        wire.Carry(ref Order.Yaw);
        wire.Carry(ref Order.Flag);
        wire.Carry(ref Order.Units!, MatchCommand.MaxUnits);
        wire.Carry(ref Order.Tick);
    }

    public readonly MatchCommand For(Team side) => Order with { Team = (byte)side, Units = Order.Units ?? [] };
}
