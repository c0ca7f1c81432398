namespace Drovnik;

/// <summary>What an army fields that no other can, and how it scales its units and buildings. Shared records: read only.</summary>
public sealed class ArmyProfile
{
    public const int Count = 3;

    private static ArmyProfile[]? _all;

    public Army Army;
    public string DisplayName = "";

    /// <summary>One word; in lower case it also ends the army's localisation keys.</summary>
    public string ShortName = "";
    public string Doctrine = "";
    public string BonusText = "";
    public UnitKind GroundSpecial;
    public UnitKind AirSpecial;

    public float VehicleHealth = 1;
    public float Speed = 1;
    public float BuildTime = 1;
    public float StructureHealth = 1;

    /// <summary>The five factors of defences apply to armed buildings only; their health comes on top of <see cref="StructureHealth"/>.</summary>
    public float DefenceRange = 1;
    public float DefenceDamage = 1;
    public float DefenceHealth = 1;
    public float DefenceCooldown = 1;
    public float DefenceTurn = 1;
    public string DefenceTrait = "";

    public static ArmyProfile IronLegion() => new()
    {
        Army = Army.IronLegion,
        DisplayName = "IRON LEGION",
        ShortName = "IRON",
        Doctrine = "ARMOUR  ·  BREAK THEM HEAD ON",
        BonusText = "VEHICLES +20% HULL",
        DefenceTrait = "BUNKERS  ·  +25% HULL",
        GroundSpecial = UnitKind.Titan,
        AirSpecial = UnitKind.Thunderbolt,
        VehicleHealth = 1.2f,
        DefenceHealth = 1.25f,
    };

    public static ArmyProfile StormRaiders() => new()
    {
        Army = Army.StormRaiders,
        DisplayName = "STORM RAIDERS",
        ShortName = "STORM",
        Doctrine = "SPEED  ·  STRIKE WHERE THEY ARE NOT",
        BonusText = "ALL UNITS +15% SPEED  ·  BUILDS 15% FASTER",
        DefenceTrait = "QUICK-DRAW  ·  RELOADS 20% FASTER  ·  -10% HULL",
        GroundSpecial = UnitKind.Viper,
        AirSpecial = UnitKind.Falcon,
        Speed = 1.15f,
        BuildTime = 0.85f,
        DefenceHealth = 0.9f,
        DefenceCooldown = 0.8f,
        DefenceTurn = 1.35f,
    };

    public static ArmyProfile SiegeCorps() => new()
    {
        Army = Army.SiegeCorps,
        DisplayName = "SIEGE CORPS",
        ShortName = "SIEGE",
        Doctrine = "FORTIFICATION  ·  OUTLAST AND OUT-RANGE",
        BonusText = "STRUCTURES +30% HULL  ·  DEFENCES +15% RANGE & DAMAGE",
        DefenceTrait = "LONG GUNS  ·  +15% RANGE AND DAMAGE",
        GroundSpecial = UnitKind.Tempest,
        AirSpecial = UnitKind.Condor,
        StructureHealth = 1.3f,
        DefenceRange = 1.15f,
        DefenceDamage = 1.15f,
    };

    public static ArmyProfile For(Army army) => (_all ??= [IronLegion(), StormRaiders(), SiegeCorps()])[(int)Of((int)army)];

    /// <summary>The army of a stored or received number, limited to those that exist.</summary>
    public static Army Of(int index) => (Army)Math.Clamp(index, 0, Count - 1);

    /// <summary>The only army that fields the kind; null for the kinds that all field.</summary>
    public static Army? OwnerOf(UnitKind kind)
    {
        for (int index = 0; index < Count; index++)
        {
            ArmyProfile profile = For((Army)index);
            if (profile.GroundSpecial == kind || profile.AirSpecial == kind)
                return profile.Army;
        }

        return null;
    }

    public static bool Fields(Army army, UnitKind kind) => OwnerOf(kind) is not { } owner || owner == army;

    /// <summary>Scales a unit's own record in place. Call it once for each record.</summary>
    public void Apply(UnitProfile? profile)
    {
        if (profile == null)
            return;

        if (!profile.Flies && profile.Armour != ArmourClass.Infantry)
            profile.MaxHealth *= VehicleHealth;

        profile.BuildSeconds *= BuildTime;
        profile.MaxSpeed *= Speed;
        profile.Acceleration *= Speed;
    }
}
