namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildFoundation() => new MeshBuilder().ToMesh("Dvk_Foundation");

    private static Mesh BuildScaffold() => new MeshBuilder().ToMesh("Dvk_Scaffold");

    private static Mesh BuildStructureRubble() => new MeshBuilder().ToMesh("Dvk_StructureRubble");

    private static Mesh BuildFootprintPad() => new MeshBuilder().ToMesh("Dvk_FootprintPad");

    private static Mesh BuildFootprintEdge() => new MeshBuilder().ToMesh("Dvk_FootprintEdge");

    private static Mesh BuildRadiusRing() => new MeshBuilder().ToMesh("Dvk_RadiusRing");
}
