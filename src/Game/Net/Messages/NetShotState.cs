/*
 * Describes a shot by ids and a rounded origin, so that no object references go over the wire.
 * From fills it, Exchange carries it, and Origin turns the packed coordinates back into metres.
 */
namespace Drovnik;

/// <summary>One shot that a guest's side can see.</summary>
public struct NetShotState : INetRecord
{
    public byte Team;
    /// <summary>0: no unit.</summary>
    public ushort Shooter;
    /// <summary>0: no unit.</summary>
    public ushort TargetUnit;
    /// <summary><see cref="NoSlot"/>: no building.</summary>
    public ushort TargetSlot;
    public short OriginX;
    public short OriginZ;
    public short OriginY;
    /// <summary>A unit's kind, or with <see cref="FromBuilding"/> a building's.</summary>
    public byte WeaponKind;
    public bool FromBuilding;

    /// <summary>
    /// No field varies in size: three take one byte and six take two, so a record is exactly 15.
    /// </summary>
    public static int LeastBytes => 15;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Team);
        wire.Carry(ref Shooter);
        wire.Carry(ref TargetUnit);
        wire.Carry(ref TargetSlot);
        wire.Carry(ref OriginX);
        wire.Carry(ref OriginZ);
        wire.Carry(ref OriginY);
        wire.Carry(ref WeaponKind);
        wire.Carry(ref FromBuilding);
    }

    public const ushort NoSlot = ushort.MaxValue;

    public readonly Vector3 Origin => new(NetUnitState.Metres(OriginX), NetUnitState.Metres(OriginY), NetUnitState.Metres(OriginZ));

    /// <summary>
    /// A shot without an owning unit is marked as a building's, and its kind is 0 if there is no
    /// building either. Positions round to a sixteenth of a metre: 10.3 is sent as 165 and reads
    /// back as 10.3125.
    /// </summary>
    public static NetShotState From(in ProjectilePool.ShotRecord shot) => new()
    {
        Team = (byte)shot.Team,
        Shooter = (ushort)(shot.Owner?.NetId ?? 0),
        TargetUnit = (ushort)(shot.Target?.NetId ?? 0),
        TargetSlot = (ushort)(shot.TargetBuilding?.SlotIndex ?? NoSlot),
        OriginX = NetUnitState.Quantise(shot.Origin.X),
        OriginY = NetUnitState.Quantise(shot.Origin.Y),
        OriginZ = NetUnitState.Quantise(shot.Origin.Z),
        WeaponKind = (byte)(shot.Owner != null ? (int)shot.Owner.Profile.Kind : (int)(shot.OwnerBuilding?.Profile.Kind ?? 0)),
        FromBuilding = shot.Owner == null,
    };
}
