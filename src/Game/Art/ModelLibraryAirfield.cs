namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildAirfield(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_Airfield" + suffix);

    private static Mesh BuildSamSite(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_SamSite" + suffix);

    private static Mesh BuildSamLauncher(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_SamLauncher" + suffix);

    private static Mesh BuildTowerRadar() => new MeshBuilder().ToMesh("Dvk_TowerRadar");
}
