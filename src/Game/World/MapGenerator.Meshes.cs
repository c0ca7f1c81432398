namespace Drovnik;

/// <summary>The terrain's mesh.</summary>
public partial class MapGenerator
{
    private void BuildTerrainMesh(MapAssets assets)
    {
        int n = Height.Res;
        var positions = new Vector3[n * n];
        var normals = new Vector3[n * n];
        var uv = new Vector2[n * n];
        var tangents = new Vector4[n * n];
        float twoCells = 2f * Height.Cell;
        for (int iz = 0; iz < n; iz++)
        for (int ix = 0; ix < n; ix++)
        {
            int at = iz * n + ix;
            float alongX = Height.GetSample(ix + 1, iz) - Height.GetSample(ix - 1, iz);
            float alongZ = Height.GetSample(ix, iz + 1) - Height.GetSample(ix, iz - 1);
            positions[at] = Height.SamplePosition(ix, iz);
            normals[at] = Numbers.Normalize(new Vector3(-alongX, twoCells, -alongZ));
            tangents[at] = new Vector4(Numbers.Normalize(new Vector3(twoCells, alongX, 0f)), -1f);
            uv[at] = new Vector2(ix / (n - 1f), iz / (n - 1f));
        }

        var mesh = new Mesh("Dvk_Terrain");
        mesh.Set(positions, normals, uv, TerrainIndices(n));
        mesh.Tangents = tangents;
        TerrainTriangles = mesh.TriangleCount;
        assets.Show("Terrain", _content!, mesh, _mats.Terrain, castsShadows: true, receivesShadows: true);
    }

    /// <summary>Two triangles a cell; the diagonals alternate like a chequerboard, so that slopes show no grain.</summary>
    private static int[] TerrainIndices(int n)
    {
        var indices = new int[(n - 1) * (n - 1) * 6];
        int at = 0;
        for (int j = 0; j < n - 1; j++)
        for (int i = 0; i < n - 1; i++)
        {
            int a = j * n + i, b = a + n;
            ReadOnlySpan<int> cell = (i + j) % 2 == 1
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
        if (mesh != null) assets.Show("Surf", _content!, mesh, _mats.Foam, castsShadows: false, receivesShadows: false);
    }
}
