/*
 * Stacks one flat V for each rank, 0.2 apart, so rank 3 reaches from 0 to 0.74 in height.
 */
namespace Drovnik;

public sealed partial class ModelLibrary
{
    /// <summary>A chevron for each rank, seen from both sides.</summary>
    private static Mesh BuildRankBadge(int rank)
    {
        MeshBuilder b = new();
        for (int i = 0; i < rank; i++)
        {
            float y = 0.2f * i;
            Arm(b, new Vector3(-0.5f, y + 0.24f, 0), new Vector3(0, y, 0), 0.1f);
            Arm(b, new Vector3(0, y, 0), new Vector3(0.5f, y + 0.24f, 0), 0.1f);
        }
        return b.ToMesh("Dvk_Rank" + rank);
    }

    /// <summary>
    /// Thickness is measured straight up, so two arms meet in one shared edge. The second quad
    /// reverses the corners to face the other way.
    /// </summary>
    private static void Arm(MeshBuilder b, Vector3 from, Vector3 to, float thickness)
    {
        Vector3 up = Vector3.UnitY * thickness;
        b.Quad(from, from + up, to + up, to, Pal.Credit);
        b.Quad(from, to, to + up, from + up, Pal.Credit);
    }
}
