using System.Diagnostics.CodeAnalysis;

namespace Drovnik;

public sealed partial class ModelLibrary
{
    [MemberNotNull(nameof(Cliffs), nameof(CliffRadius), nameof(Debris), nameof(DebrisRadius))]
    [MemberNotNull(nameof(GroundDecals), nameof(Hulk), nameof(Pylon), nameof(ContactShadow))]
    private void BuildEnvironmentProps()
    {
        Cliffs = [BuildCliff(101), BuildCliff(211), BuildCliffSpire(307), BuildCliffShelf(419)];
        CliffRadius = [3.1f, 2.6f, 1.9f, 3.4f];
        Debris =
        [
            BuildCrateStack(881), BuildDrumCluster(907), BuildFenceRun(0), BuildFenceRun(1),
            BuildRoadSign(), BuildSandbagNest(), BuildConcreteBlocks(1013),
        ];
        DebrisRadius = [1.1f, 1.0f, 0, 0, 0, 1.3f, 1.2f];
        GroundDecals = [BuildTyreTracks(), BuildDirtPatch(3), BuildDirtPatch(9), BuildOldScorch()];
        Hulk = BuildHulk();
        Pylon = BuildPylon();
        ContactShadow = BuildContactShadow();
    }

    private static Mesh BuildCliff(int seed) => new MeshBuilder().ToMesh("Dvk_Cliff" + seed);

    private static Mesh BuildCliffSpire(int seed) => new MeshBuilder().ToMesh("Dvk_CliffSpire" + seed);

    private static Mesh BuildCliffShelf(int seed) => new MeshBuilder().ToMesh("Dvk_CliffShelf" + seed);

    private static Mesh BuildDirtPatch(int seed) => new MeshBuilder().ToMesh("Dvk_DirtPatch" + seed);

    private static Mesh BuildCrateStack(int seed) => new MeshBuilder().ToMesh("Dvk_CrateStack");

    private static Mesh BuildDrumCluster(int seed) => new MeshBuilder().ToMesh("Dvk_DrumCluster");

    private static Mesh BuildConcreteBlocks(int seed) => new MeshBuilder().ToMesh("Dvk_ConcreteBlocks");

    private static Mesh BuildFenceRun(int variant) => new MeshBuilder().ToMesh("Dvk_Fence" + variant);

    private static Mesh BuildRoadSign() => new MeshBuilder().ToMesh("Dvk_RoadSign");

    private static Mesh BuildSandbagNest() => new MeshBuilder().ToMesh("Dvk_SandbagNest");

    private static Mesh BuildTyreTracks() => new MeshBuilder().ToMesh("Dvk_TyreTracks");

    private static Mesh BuildOldScorch() => new MeshBuilder().ToMesh("Dvk_OldScorch");

    private static Mesh BuildHulk() => new MeshBuilder().ToMesh("Dvk_Hulk");

    private static Mesh BuildPylon() => new MeshBuilder().ToMesh("Dvk_Pylon");

    private static Mesh BuildContactShadow() => new MeshBuilder().ToMesh("Dvk_ContactShadow");
}
