namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildHeadquarters() => new MeshBuilder().ToMesh("Dvk_Headquarters");

    private static Mesh BuildBarracks() => new MeshBuilder().ToMesh("Dvk_Barracks");

    private static Mesh BuildWatchtower() => new MeshBuilder().ToMesh("Dvk_Watchtower");

    private static Mesh BuildSupplyCrates() => new MeshBuilder().ToMesh("Dvk_SupplyCrates");
}
