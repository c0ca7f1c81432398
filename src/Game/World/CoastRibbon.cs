namespace Drovnik;

/// <summary>
/// The band of foam that follows the coast wherever the ground crosses the sea level. Its texture runs once
/// around the island by angle.
/// </summary>
internal sealed class CoastRibbon(HeightField ground)
{
    private const float AboveSea = 0.05f, Inland = 0.5f, Seaward = 3.6f;

    private readonly List<Vector3> _vertices = new(4096);
    private readonly List<Vector2> _uvs = new(4096);
    private readonly List<int> _triangles = new(6144);

    /// <summary>Edges of the height grid that have their pair of vertices already, so that pieces join.</summary>
    private readonly Dictionary<int, int> _welded = new(2048);

    /// <summary>Texture length for each radian around the island.</summary>
    private readonly float _coastScale = ground.HalfSize * 0.85f * 0.0625f;

    /// <summary>Null for land without a coast.</summary>
    public Mesh? Build(string name)
    {
        Span<Crossing> crossings = stackalloc Crossing[4];
        for (int iz = 0; iz < ground.Res - 1; iz++)
            for (int ix = 0; ix < ground.Res - 1; ix++)
            {
                int count = FindCrossings(ix, iz, crossings);
                for (int i = 0; i + 1 < count; i += 2)
                    Join(PairAt(crossings[i]), PairAt(crossings[i + 1]));
            }
        if (_vertices.Count == 0)
            return null;

        Mesh mesh = new(name);
        mesh.Set([.. _vertices], null, [.. _uvs], [.. _triangles]);
        return mesh;
    }

    /// <param name="Edge">Twice the index of the edge's lower sample, plus 1 for an edge along z.</param>
    private readonly record struct Crossing(Vector3 Point, int Edge);

    /// <summary>Walks around a cell of the grid; a saddle has four crossings, others two or none.</summary>
    private int FindCrossings(int ix, int iz, Span<Crossing> into)
    {
        Vector3 p00 = ground.SamplePosition(ix, iz), p10 = ground.SamplePosition(ix + 1, iz);
        Vector3 p01 = ground.SamplePosition(ix, iz + 1), p11 = ground.SamplePosition(ix + 1, iz + 1);
        int at = 2 * (iz * ground.Res + ix), above = at + 2 * ground.Res, count = 0;
        Cross(p00, p10, at, into, ref count);
        Cross(p10, p11, at + 3, into, ref count);
        Cross(p11, p01, above, into, ref count);
        Cross(p01, p00, at + 1, into, ref count);
        return count;
    }

    private void Cross(Vector3 a, Vector3 b, int edge, Span<Crossing> into, ref int count)
    {
        float level = ground.WaterLevel;
        if (a.Y >= level == b.Y >= level)
            return;
        into[count++] = new Crossing(a + (b - a) * Math.Clamp((level - a.Y) / (b.Y - a.Y), 0f, 1f), edge);
    }

    /// <summary>A quad between two pairs of vertices, seen from both sides.</summary>
    private void Join(int u, int v)
    {
        if (u == v)
            return;
        // Where the angle jumps by a whole turn, a copy goes on with the texture of the other end.
        float period = _coastScale * MathF.Tau, jump = _uvs[v].Y - _uvs[u].Y;
        if (MathF.Abs(jump) > period / 2f)
            v = Copy(v, jump > 0f ? -period : period);
        _triangles.AddRange([u, v, v + 1, u, v + 1, u + 1, u, v + 1, v, u, u + 1, v + 1]);
    }

    /// <summary>The first of the two vertices, inland and seaward, at a point of the coast.</summary>
    private int PairAt(in Crossing crossing)
    {
        if (_welded.TryGetValue(crossing.Edge, out int pair))
            return pair;
        pair = _vertices.Count;
        _welded.Add(crossing.Edge, pair);
        Vector3 p = crossing.Point, seaward = Downhill(p);
        float along = MathF.Atan2(p.Z, p.X) * _coastScale;
        Vector3 level = p with { Y = ground.WaterLevel + AboveSea };
        _vertices.Add(level - seaward * Inland);
        _vertices.Add(level + seaward * Seaward);
        _uvs.Add(new Vector2(0f, along));
        _uvs.Add(new Vector2(1f, along));
        return pair;
    }

    private int Copy(int pair, float shift)
    {
        int copy = _vertices.Count;
        for (int i = pair; i < pair + 2; i++)
        {
            _vertices.Add(_vertices[i]);
            _uvs.Add(_uvs[i] + new Vector2(0f, shift));
        }
        return copy;
    }

    /// <summary>On level ground, away from the island's middle.</summary>
    private Vector3 Downhill(Vector3 p)
    {
        const float Step = 3f;
        Vector2 way = new(
            ground.Height(p.X - Step, p.Z) - ground.Height(p.X + Step, p.Z),
            ground.Height(p.X, p.Z - Step) - ground.Height(p.X, p.Z + Step));
        if (way.LengthSquared() < 1e-6f)
            way = p.Flat();
        if (way.LengthSquared() < 1e-6f)
            way = Vector2.UnitY;
        way = Vector2.Normalize(way);
        return new Vector3(way.X, 0f, way.Y);
    }
}
