namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildTankBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_TankBody" + suffix);

    private static Mesh BuildTankTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_TankTurret" + suffix);

    private static Mesh BuildScoutBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_ScoutBody" + suffix);

    private static Mesh BuildScoutTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_ScoutTurret" + suffix);

    private static Mesh BuildLancerBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_LancerBody" + suffix);

    private static Mesh BuildLancerTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_LancerTurret" + suffix);

    private static Mesh BuildRifleSquadBase(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_RifleSquadBase" + suffix);

    private static Mesh BuildRifleSquadTop(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_RifleSquadTop" + suffix);

    private static Mesh BuildRocketSquadBase(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_RocketSquadBase" + suffix);

    private static Mesh BuildRocketSquadTop(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_RocketSquadTop" + suffix);

    private static Mesh BuildCollectorBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_CollectorBody" + suffix);

    private static Mesh BuildCollectorTop(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_CollectorTop" + suffix);

    private static Mesh BuildCollectorArm(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_CollectorArm" + suffix);

    private static Mesh BuildTankWreck() => new MeshBuilder().ToMesh("Dvk_TankWreck");

    private static Mesh BuildScoutWreck() => new MeshBuilder().ToMesh("Dvk_ScoutWreck");

    private static Mesh BuildLancerWreck() => new MeshBuilder().ToMesh("Dvk_LancerWreck");

    private static Mesh BuildInfantryWreck() => new MeshBuilder().ToMesh("Dvk_InfantryWreck");

    private static Mesh BuildTruckWreck() => new MeshBuilder().ToMesh("Dvk_TruckWreck");
}
