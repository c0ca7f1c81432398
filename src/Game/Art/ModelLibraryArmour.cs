namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildBulwarkBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_BulwarkBody" + suffix);

    private static Mesh BuildBulwarkTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_BulwarkTurret" + suffix);

    private static Mesh BuildHarrierBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_HarrierBody" + suffix);

    private static Mesh BuildHarrierTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_HarrierTurret" + suffix);

    private static Mesh BuildJavelinBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_JavelinBody" + suffix);

    private static Mesh BuildJavelinTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_JavelinTurret" + suffix);

    private static Mesh BuildWardenBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_WardenBody" + suffix);

    private static Mesh BuildWardenTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_WardenTurret" + suffix);

    private static Mesh BuildSkyguardBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_SkyguardBody" + suffix);

    private static Mesh BuildSkyguardTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_SkyguardTurret" + suffix);

    private static Mesh BuildTitanBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_TitanBody" + suffix);

    private static Mesh BuildTitanTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_TitanTurret" + suffix);

    private static Mesh BuildViperBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_ViperBody" + suffix);

    private static Mesh BuildViperTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_ViperTurret" + suffix);

    private static Mesh BuildTempestBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_TempestBody" + suffix);

    private static Mesh BuildTempestTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_TempestTurret" + suffix);

    private static Mesh BuildBulwarkWreck() => new MeshBuilder().ToMesh("Dvk_BulwarkWreck");

    private static Mesh BuildHarrierWreck() => new MeshBuilder().ToMesh("Dvk_HarrierWreck");

    private static Mesh BuildJavelinWreck() => new MeshBuilder().ToMesh("Dvk_JavelinWreck");

    private static Mesh BuildSkyguardWreck() => new MeshBuilder().ToMesh("Dvk_SkyguardWreck");

    private static Mesh BuildTitanWreck() => new MeshBuilder().ToMesh("Dvk_TitanWreck");

    private static Mesh BuildViperWreck() => new MeshBuilder().ToMesh("Dvk_ViperWreck");

    private static Mesh BuildTempestWreck() => new MeshBuilder().ToMesh("Dvk_TempestWreck");
}
