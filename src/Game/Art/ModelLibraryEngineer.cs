namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildConstructorBody(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_ConstructorBody" + suffix);

    private static Mesh BuildConstructorTop(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_ConstructorTop" + suffix);

    private static Mesh BuildDozerBlade(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_DozerBlade" + suffix);

    private static Mesh BuildEngineerBase(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_EngineerBase" + suffix);

    private static Mesh BuildEngineerTop(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_EngineerTop" + suffix);

    private static Mesh BuildConstructorWreck() => new MeshBuilder().ToMesh("Dvk_ConstructorWreck");
}
