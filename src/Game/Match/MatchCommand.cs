namespace Drovnik;

/// <summary>One order of one side. Which fields count depends on the kind; make one with <see cref="For"/>.</summary>
public struct MatchCommand
{
    public const int MaxUnits = 192;

    public MatchCommandKind Kind;

    /// <summary>The ordering side. Whoever executes an order from a peer sets it from the sender's seat.</summary>
    public byte Team;

    /// <summary>A building kind, unit kind, kind of guarded thing or rally operation.</summary>
    public byte Sub;

    /// <summary>A unit's network id (0: none) or a building's slot.</summary>
    public ushort Target;

    /// <summary>A place in a queue or an ore field; -1 when unset.</summary>
    public short Index;

    public float X;
    public float Z;

    /// <summary>Degrees.</summary>
    public float Yaw;

    public bool Flag;

    /// <summary>The simulation tick at which the order was given.</summary>
    public uint Tick;

    /// <summary>Network ids of the ordered units; never null in a command made by <see cref="For"/>.</summary>
    public ushort[] Units;

    /// <summary>The ordered point at height 0; whoever executes takes the height from the ground.</summary>
    public readonly Vector3 Point => new(X, 0f, Z);

    public static MatchCommand For(MatchCommandKind kind) => new() { Kind = kind, Index = -1, Units = [] };
}
