/*
 * Turns the height grid into the ground's meshes and adds the foam along the coast.
 * BuildTerrainMesh cuts the grid into patches; TerrainPatch reads the heights for one of them, and
 * PatchIndices picks how each cell is split. Normals and texture coordinates come from the whole
 * grid, not from the patch, so that neighbouring patches match at their common edge. Height, the
 * materials and _content must be ready first.
 */
namespace Drovnik;

/// <summary>The terrain's mesh.</summary>
public sealed partial class MapGenerator
{
    /// <summary>Cells along the side of a patch of ground: what is out of sight is not drawn.</summary>
    private const int PatchCells = 25;

    private void BuildTerrainMesh(MapAssets assets)
    {
        SceneObject group = new("Terrain", _content);
        TerrainTriangles = 0;
        int cells = Height.Res - 1;
        for (int z = 0; z < cells; z += PatchCells)
            for (int x = 0; x < cells; x += PatchCells)
            {
                // The last patches take what is left: 128 cells give five patches of 25 and one of
                // 3 along a side.
                Mesh patch = TerrainPatch(x, z, Math.Min(PatchCells, cells - x), Math.Min(PatchCells, cells - z));
                TerrainTriangles += patch.TriangleCount;
                assets.Show("Ground", group, patch, _mats.Terrain, castsShadows: true, receivesShadows: true);
            }
    }

    private Mesh TerrainPatch(int firstX, int firstZ, int cellsX, int cellsZ)
    {
        int row = cellsX + 1, n = Height.Res;
        Vector3[] positions = new Vector3[row * (cellsZ + 1)];
        Vector3[] normals = new Vector3[positions.Length];
        Vector2[] uv = new Vector2[positions.Length];
        Vector4[] tangents = new Vector4[positions.Length];
        float twoCells = 2f * Height.Cell;
        for (int at = 0; at < positions.Length; at++)
        {
            int ix = firstX + at % row, iz = firstZ + at / row;
            // Differences across two cells. At the rim this asks for samples -1 and Res, so
            // GetSample has to accept indexes just outside the grid.
            float alongX = Height.GetSample(ix + 1, iz) - Height.GetSample(ix - 1, iz);
            float alongZ = Height.GetSample(ix, iz + 1) - Height.GetSample(ix, iz - 1);
            positions[at] = Height.SamplePosition(ix, iz);
            normals[at] = Numbers.Normalize(new Vector3(-alongX, twoCells, -alongZ));
            tangents[at] = new Vector4(Numbers.Normalize(new Vector3(twoCells, alongX, 0f)), -1f);
            uv[at] = new Vector2(ix / (n - 1f), iz / (n - 1f));
        }
        Mesh mesh = new("Dvk_Terrain");
        // The patch's first cell sets the parity of the chequerboard. As PatchCells is odd, the
        // pattern would otherwise break at the borders.
        mesh.Set(positions, normals, uv, PatchIndices(positions, firstX + firstZ, cellsX, cellsZ));
        mesh.Tangents = tangents;
        return mesh;
    }

    /// <summary>
    /// Two triangles a cell. Ashore they meet along the flatter diagonal: ledges across the grid would get teeth otherwise.
    /// Where the sea begins, the diagonals alternate like a chequerboard, so that the coast shows no grain.
    /// </summary>
    private int[] PatchIndices(Vector3[] positions, int firstCell, int cellsX, int cellsZ)
    {
        int[] indices = new int[cellsX * cellsZ * 6];
        int at = 0;
        for (int j = 0; j < cellsZ; j++)
            for (int i = 0; i < cellsX; i++)
            {
                int a = j * (cellsX + 1) + i, b = a + cellsX + 1;
                float a0 = positions[a].Y, a1 = positions[a + 1].Y, b0 = positions[b].Y, b1 = positions[b + 1].Y;
                bool isAshore = MathF.Min(MathF.Min(a0, a1), MathF.Min(b0, b1)) > Height.WaterLevel;
                // Falling means cut from b to a + 1. Dry corners a0 = 1, a1 = 3, b0 = 3, b1 = 6
                // differ by 0 along that line and by 5 along the other, so the cell is cut there.
                bool isFalling = isAshore ? MathF.Abs(b0 - a1) < MathF.Abs(a0 - b1) : (firstCell + i + j) % 2 == 1;
                ReadOnlySpan<int> cell = isFalling
                    ? [a, b, a + 1, b, b + 1, a + 1]
                    : [a, b, b + 1, a, b + 1, a + 1];
                cell.CopyTo(indices.AsSpan(at));
                at += 6;
            }
        return indices;
    }

    private void BuildSurf(MapAssets assets)
    {
        Mesh? mesh = new CoastRibbon(Height).Build("Dvk_Surf");
        // Build may give no mesh, and then no surf is shown.
        if (mesh != null)
            assets.Show("Surf", _content!, mesh, _mats.Foam, castsShadows: false, receivesShadows: false);
    }
}
