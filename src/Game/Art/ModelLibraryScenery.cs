namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildPine(int seed) => new MeshBuilder().ToMesh("Dvk_Pine" + seed);

    private static Mesh BuildTallPine(int seed) => new MeshBuilder().ToMesh("Dvk_TallPine" + seed);

    private static Mesh BuildDeadTree(int seed) => new MeshBuilder().ToMesh("Dvk_DeadTree" + seed);

    private static Mesh BuildBoulder(int seed) => new MeshBuilder().ToMesh("Dvk_Boulder" + seed);

    private static Mesh BuildRockCluster(int seed) => new MeshBuilder().ToMesh("Dvk_RockCluster" + seed);

    private static Mesh BuildRockSlab(int seed) => new MeshBuilder().ToMesh("Dvk_RockSlab" + seed);

    private static Mesh BuildBush(int seed) => new MeshBuilder().ToMesh("Dvk_Bush" + seed);

    private static Mesh BuildGrassTuft(int seed) => new MeshBuilder().ToMesh("Dvk_GrassTuft" + seed);

    private static Mesh BuildBroadleaf(int leafDark, int leafLight, int seed) => new MeshBuilder().ToMesh("Dvk_Broadleaf" + seed);

    private static Mesh BuildSkyDome(int segments, int rings) => new MeshBuilder().ToMesh("Dvk_SkyDome");

    private static Mesh BuildWaterPlane(double size) => new MeshBuilder().ToMesh("Dvk_WaterPlane");

    private static Mesh BuildSeaFloorPlane(double size) => new MeshBuilder().ToMesh("Dvk_SeaFloor");
}
