namespace Drovnik;

public sealed partial class AudioDirector
{
    /// <summary>The sound of a unit's shot.</summary>
    public static SoundId WeaponOf(UnitKind kind) => kind switch
    {
        UnitKind.Ranger or UnitKind.Viper => SoundId.CannonLight,
        UnitKind.Lancer or UnitKind.Tempest or UnitKind.Condor => SoundId.Artillery,
        UnitKind.RifleSquad => SoundId.Rifle,
        UnitKind.Harrier or UnitKind.Hornet => SoundId.MachineGun,
        UnitKind.Javelin or UnitKind.RocketSquad or UnitKind.Thunderbolt or UnitKind.Falcon => SoundId.Missile,
        UnitKind.Skyguard => SoundId.Flak,
        _ => SoundId.CannonHeavy,
    };

    /// <summary>The sound of a building's shot.</summary>
    public static SoundId WeaponOf(BuildingKind kind) => kind switch
    {
        BuildingKind.MachineGunNest => SoundId.MachineGun,
        BuildingKind.AntiTankPost => SoundId.Artillery,
        BuildingKind.SamSite => SoundId.Missile,
        _ => SoundId.CannonHeavy,
    };
}
