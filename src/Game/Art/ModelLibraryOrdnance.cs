namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildOrdnanceYard(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_OrdnanceYard" + suffix);

    private static Mesh BuildGantryCrane(TeamPalette p) => new MeshBuilder().ToMesh("Dvk_GantryCrane");
}
