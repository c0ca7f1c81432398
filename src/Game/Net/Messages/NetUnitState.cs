namespace Drovnik;

/// <summary>One unit as a guest sees it.</summary>
public record struct NetUnitState : INetRecord
{
    public ushort Id;
    public byte Kind;
    public byte Team;
    public short X;
    public short Z;
    public byte Yaw;
    public byte TurretYaw;
    public ushort Health;
    public NetUnitFlags Flags;
    /// <summary>The altitude of an aircraft on a sortie in quarter metres; of any other unit, how full it is.</summary>
    public byte Payload;

    public static int LeastBytes => 14;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Id);
        wire.Carry(ref Kind);
        wire.Carry(ref Team);
        wire.Carry(ref X);
        wire.Carry(ref Z);
        wire.Carry(ref Yaw);
        wire.Carry(ref TurretYaw);
        wire.Carry(ref Health);
        wire.Carry(ref Flags);
        wire.Carry(ref Payload);
    }

    public const float PositionScale = 16f;

    // The only way in which distances and headings are packed. The angles stay in single precision, as both ends round alike then.

    public static short Quantise(float metres) => (short)Math.Clamp(MathF.Round(metres * PositionScale), short.MinValue, short.MaxValue);

    public static float Metres(short raw) => raw / PositionScale;

    public static byte QuantiseAngle(float degrees)
    {
        float wrapped = Math.Clamp(degrees - MathF.Floor(degrees / 360f) * 360f, 0f, 360f);
        return (byte)MathF.Round(wrapped * (255f / 360f));
    }

    /// <summary>0 to 360, both of which are north.</summary>
    public static float Degrees(byte raw) => raw * (360f / 255f);

    public static NetUnitState From(UnitController unit)
    {
        NetUnitState state = new()
        {
            Id = (ushort)unit.NetId,
            Kind = (byte)unit.Profile.Kind,
            Team = (byte)unit.Team,
            X = Quantise(unit.Position.X),
            Z = Quantise(unit.Position.Z),
            Yaw = QuantiseAngle(unit.Movement.Yaw),
            TurretYaw = QuantiseAngle(Planar.YawOf(unit.TurretForward)),
            Health = NetProtocol.PackWhole(unit.Health.Current),
            Flags = (NetUnitFlags)(((int)unit.Work << 1) | ((unit.Rank & 3) << 4)),
        };
        if (unit.IsDead)
            state.Flags |= NetUnitFlags.Dead;
        else
            state.Health = Math.Max((ushort)1, state.Health); // the last half hit point is still life

        if (!unit.Profile.FixedWing)
            state.Payload = NetProtocol.PackFraction(unit.PayloadFill);
        else if (unit.Mission is { Active: true } sortie)
            state.SetSortie(sortie.Phase, unit.Movement.MissionAltitude);
        else
            state.SetSortie(AirPhase.Free, 0f);
        return state;
    }

    public readonly bool IsDead => (Flags & NetUnitFlags.Dead) != 0;
    public readonly UnitWorkKind Work => (UnitWorkKind)((int)(Flags & NetUnitFlags.WorkMask) >> 1);
    public readonly int Rank => (int)(Flags & NetUnitFlags.RankMask) >> 4;

    /// <summary>Only of jets.</summary>
    public readonly AirPhase SortiePhase => (AirPhase)(((int)Flags >> 3 & 1) | ((int)Flags >> 5 & 6));

    /// <summary>Metres; only of jets.</summary>
    public readonly float Altitude => Payload * 0.25f;

    /// <summary>0 to 1; of all but jets.</summary>
    public readonly float PayloadFill => NetProtocol.Fraction(Payload);

    private void SetSortie(AirPhase phase, float altitude)
    {
        Flags |= (NetUnitFlags)(((int)phase & 1) << 3 | ((int)phase & 6) << 5);
        Payload = (byte)Math.Clamp(MathF.Round(altitude * 4f), 0f, 255f);
    }
}
