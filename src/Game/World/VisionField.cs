namespace Drovnik;

/// <summary>
/// What one side has seen: each cell of a square about the world's centre remembers the pass in which it
/// was last revealed, so a new pass turns everything visible into explored without touching a cell.
/// </summary>
public sealed class VisionField
{
    /// <summary>The pass of a cell that was seen before the field was last cleared.</summary>
    private const int Recalled = -1;

    private readonly int[] _seen;
    private int _pass;

    public VisionField(float mapHalfSize, float cellSize)
    {
        HalfSize = MathF.Max(mapHalfSize, 1f);
        CellSize = Math.Clamp(cellSize, 1f, 16f);
        Resolution = Math.Clamp((int)MathF.Ceiling(2f * HalfSize / CellSize), 8, 256);
        _seen = new int[Resolution * Resolution];
    }

    /// <summary>Cells along each axis.</summary>
    public int Resolution { get; }

    public float CellSize { get; }

    public float HalfSize { get; }

    /// <summary>Grows whenever the field may have changed.</summary>
    public int Version { get; private set; }

    /// <summary>Cells ever seen.</summary>
    public int ExploredCells { get; private set; }

    public void Clear()
    {
        Array.Clear(_seen);
        _pass = 0;
        ExploredCells = 0;
        Version++;
    }

    public void RevealAll()
    {
        _pass++;
        Array.Fill(_seen, _pass);
        ExploredCells = _seen.Length;
        Version++;
    }

    /// <summary>Which cells were ever seen.</summary>
    public bool[] Explored() => Array.ConvertAll(_seen, static seen => seen != 0);

    /// <summary>Counts cells as explored that were so before; those of a field of another size say nothing.</summary>
    public void Recall(bool[] explored)
    {
        for (int i = 0; i < _seen.Length && explored.Length == _seen.Length; i++)
        {
            if (!explored[i] || _seen[i] != 0)
                continue;
            _seen[i] = Recalled;
            ExploredCells++;
        }
        Version++;
    }

    /// <summary>Everything seen so far counts as explored only, until it is revealed again.</summary>
    public void BeginPass()
    {
        _pass++;
        Version++;
    }

    /// <summary>Reveals the cells whose centres lie within a radius of a point; height does not matter.</summary>
    public void Reveal(Vector3 world, float radius)
    {
        if (!(radius > 0f))
            return;
        float centreX = (world.X + HalfSize) / CellSize;
        float centreZ = (world.Z + HalfSize) / CellSize;
        float reach = radius / CellSize;
        int last = Resolution - 1;
        int toRow = Math.Min(last, (int)MathF.Ceiling(centreZ + reach));
        for (int row = Math.Max(0, (int)MathF.Floor(centreZ - reach)); row <= toRow; row++)
        {
            float offset = row + 0.5f - centreZ;
            float squared = reach * reach - offset * offset;
            if (squared < 0f)
                continue;
            float half = MathF.Sqrt(squared);
            int from = Math.Max(0, (int)MathF.Ceiling(centreX - half - 0.5f));
            int to = Math.Min(last, (int)MathF.Floor(centreX + half - 0.5f));
            if (from > to)
                continue;
            foreach (ref int seen in _seen.AsSpan(row * Resolution + from, to - from + 1))
            {
                if (seen == 0)
                    ExploredCells++;
                seen = _pass;
            }
        }
    }

    /// <summary>The cell of a point, which may lie outside the field.</summary>
    public void ToCell(Vector3 world, out int x, out int z)
    {
        x = (int)MathF.Floor((world.X + HalfSize) / CellSize);
        z = (int)MathF.Floor((world.Z + HalfSize) / CellSize);
    }

    public VisionState At(int x, int z)
    {
        if ((uint)x >= (uint)Resolution || (uint)z >= (uint)Resolution)
            return VisionState.Unknown;
        int seen = _seen[x + z * Resolution];
        if (seen == 0)
            return VisionState.Unknown;
        return seen == _pass ? VisionState.Visible : VisionState.Explored;
    }

    public VisionState At(Vector3 world)
    {
        ToCell(world, out int x, out int z);
        return At(x, z);
    }

    public bool IsVisible(Vector3 world) => At(world) == VisionState.Visible;

    public bool IsExplored(Vector3 world) => At(world) != VisionState.Unknown;

    /// <summary>The lower corner of a cell, at height 0.</summary>
    public Vector3 CornerOf(int x, int z) => new(CellSize * x - HalfSize, 0f, CellSize * z - HalfSize);
}
