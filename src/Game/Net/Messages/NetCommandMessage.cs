namespace Drovnik;

/// <summary>An order from a guest. Its side is that of his seat, so it isn't sent.</summary>
public struct NetCommandMessage : INetMessage
{
    public MatchCommandKind Kind;
    public byte Sub;
    public ushort Target;
    public short Index;
    public float X;
    public float Z;
    public float Yaw;
    public bool Flag;
    public ushort[]? Units;
    public uint Tick;

    static NetMessageKind INetMessage.Kind => NetMessageKind.Command;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Kind);
        wire.Carry(ref Sub);
        wire.Carry(ref Target);
        wire.Carry(ref Index);
        wire.Carry(ref X);
        wire.Carry(ref Z);
        wire.Carry(ref Yaw);
        wire.Carry(ref Flag);
        wire.Carry(ref Units, MatchCommand.MaxUnits);
        wire.Carry(ref Tick);
    }

    public static NetCommandMessage From(in MatchCommand command) => new()
    {
        Kind = command.Kind,
        Sub = command.Sub,
        Target = command.Target,
        Index = command.Index,
        X = command.X,
        Z = command.Z,
        Yaw = command.Yaw,
        Flag = command.Flag,
        Units = command.Units ?? [],
        Tick = command.Tick,
    };

    public readonly MatchCommand ToCommand(Team team) => new()
    {
        Kind = Kind,
        Team = (byte)team,
        Sub = Sub,
        Target = Target,
        Index = Index,
        X = X,
        Z = Z,
        Yaw = Yaw,
        Flag = Flag,
        Units = Units ?? [],
        Tick = Tick,
    };
}
