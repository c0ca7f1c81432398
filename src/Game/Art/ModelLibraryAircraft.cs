namespace Drovnik;

public sealed partial class ModelLibrary
{
    private void BuildWarPassVehicles(int side, TeamPalette p, string suffix)
    {
        void Add(UnitKind kind, Mesh body, Mesh turret, Mesh? rotor = null) =>
            (_body[side, (int)kind], _turret[side, (int)kind], _rotors[side, (int)kind]) = (body, turret, rotor);

        Add(UnitKind.Skyguard, BuildSkyguardBody(p, suffix), BuildSkyguardTurret(p, suffix));
        Add(UnitKind.Hornet, BuildHornetBody(p, suffix), BuildChinGun(p, suffix, 0.8, "Hornet"), BuildRotor(4, 7.2, 0.26, "Hornet" + suffix));
        Add(UnitKind.Thunderbolt, BuildThunderboltBody(p, suffix), BuildChinGun(p, suffix, 1.2, "Thunderbolt"), BuildRotor(5, 9.4, 0.34, "Thunderbolt" + suffix));
        Add(UnitKind.Titan, BuildTitanBody(p, suffix), BuildTitanTurret(p, suffix));
        Add(UnitKind.Viper, BuildViperBody(p, suffix), BuildViperTurret(p, suffix));
        Add(UnitKind.Falcon, BuildFalconBody(p, suffix), BuildChinGun(p, suffix, 0.7, "Falcon"));
        Add(UnitKind.Tempest, BuildTempestBody(p, suffix), BuildTempestTurret(p, suffix));
        Add(UnitKind.Condor, BuildCondorBody(p, suffix), BuildBombBay(p, suffix));
    }

    private void BuildWarPassShared()
    {
        RankBadge(1);
        _rotorMountsUnit[(int)UnitKind.Hornet] = new(0, 0.95f, -0.1f);
        _rotorMountsUnit[(int)UnitKind.Thunderbolt] = new(0, 1.2f, 0);
        _wreck[(int)UnitKind.Skyguard] = BuildSkyguardWreck();
        _wreck[(int)UnitKind.Titan] = BuildTitanWreck();
        _wreck[(int)UnitKind.Viper] = BuildViperWreck();
        _wreck[(int)UnitKind.Tempest] = BuildTempestWreck();
        _wreck[(int)UnitKind.Hornet] = BuildHeliWreck(1, "Hornet");
        _wreck[(int)UnitKind.Thunderbolt] = BuildHeliWreck(1.35, "Thunderbolt");
        _wreck[(int)UnitKind.Falcon] = BuildJetWreck(1, "Falcon");
        _wreck[(int)UnitKind.Condor] = BuildJetWreck(1.8, "Condor");
    }

    private static Mesh BuildHornetBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_HornetBody" + suffix);

    private static Mesh BuildThunderboltBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_ThunderboltBody" + suffix);

    private static Mesh BuildFalconBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_FalconBody" + suffix);

    private static Mesh BuildCondorBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_CondorBody" + suffix);

    private static Mesh BuildBombBay(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_BombBay" + suffix);

    private static Mesh BuildChinGun(TeamPalette p, string suffix, double size, string name) => new MeshBuilder().ToMesh("Dvk_ChinGun" + name + suffix);

    private static Mesh BuildRotor(int blades, double diameter, double chord, string name) => new MeshBuilder().ToMesh("Dvk_Rotor" + name);

    private static Mesh BuildHeliWreck(double scale, string name) => new MeshBuilder().ToMesh("Dvk_" + name + "Wreck");

    private static Mesh BuildJetWreck(double scale, string name) => new MeshBuilder().ToMesh("Dvk_" + name + "Wreck");
}
