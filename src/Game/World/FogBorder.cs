namespace Drovnik;

/// <summary>Carries the veil on from the border of the vision field to the horizon, where nobody ever looks.</summary>
internal sealed class FogBorder
{
    /// <summary>Metres from the middle of the battlefield.</summary>
    private const float Horizon = 1500f;

    // Three rings of vertices: on the border, one cell out, and at the horizon.
    private Vector3[] _vertices = [];
    private Vector2[] _uvs = [];
    private int[] _triangles = [];

    public Mesh Mesh { get; } = new("Dvk_ShroudBorder") { IsDynamic = true };

    /// <param name="heights">Of the ground at each corner of the field.</param>
    /// <param name="densities">Of the fog, likewise.</param>
    public void Fill(VisionField field, float[] heights, float[] densities)
    {
        int side = field.Resolution, around = 4 * side;
        if (_vertices.Length != 3 * around)
            Prepare(around);
        float half = field.Resolution * field.CellSize / 2f;
        for (int i = 0; i < around; i++)
        {
            int along = i % side;
            (int x, int z) = (i / side) switch
            {
                0 => (along, 0),
                1 => (side, along),
                2 => (side - along, side),
                _ => (0, side - along),
            };
            int corner = x + z * (side + 1);
            Vector3 place = field.CornerOf(x, z) with { Y = heights[corner] + FogShroud.Lift(densities[corner]) };
            _vertices[i] = place;
            _vertices[i + around] = Outwards(place, (half + field.CellSize) / half);
            _vertices[i + 2 * around] = Outwards(place, Horizon / half);
            _uvs[i] = new Vector2(densities[corner], 0.5f);
        }
        Mesh.Set(_vertices, null, _uvs, _triangles);
    }

    private static Vector3 Outwards(Vector3 place, float times) => new(place.X * times, place.Y, place.Z * times);

    private void Prepare(int around)
    {
        _vertices = new Vector3[3 * around];
        _uvs = new Vector2[3 * around];
        Array.Fill(_uvs, new Vector2(1f, 0.5f));
        _triangles = new int[2 * around * 6];
        int at = 0;
        for (int ring = 0; ring < 2; ring++)
            for (int i = 0; i < around; i++)
            {
                int a = ring * around + i, b = ring * around + (i + 1) % around;
                ReadOnlySpan<int> quad = [a, b, b + around, a, b + around, a + around];
                quad.CopyTo(_triangles.AsSpan(at));
                at += 6;
            }
    }
}
