namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildBolt(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_Bolt" + suffix);

    private static Mesh BuildTracer(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_Tracer" + suffix);

    private static Mesh BuildHealthBar(int color, string name) => new MeshBuilder().ToMesh(name);

    private static Mesh BuildDigit(int digit, int color) => new MeshBuilder().ToMesh($"Dvk_Digit{digit}_{color}");

    private static Mesh BuildSelectionRing() => new MeshBuilder().ToMesh("Dvk_SelectionRing");

    private static Mesh BuildOrderMarker() => new MeshBuilder().ToMesh("Dvk_OrderMarker");
}
