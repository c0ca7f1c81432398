namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildRankBadge(int rank) => new MeshBuilder().ToMesh("Dvk_Rank" + rank);
}
