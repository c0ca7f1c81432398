using System.Runtime.InteropServices;

namespace Drovnik;

/// <summary>
/// Every circular obstacle on the ground, hashed by the cell of its centre. A query looks at the cells
/// around its point, so it misses an obstacle whose centre lies farther off than one cell.
/// </summary>
public sealed class ObstacleField
{
    /// <param name="Position">The world's x and z.</param>
    /// <param name="Radius">0 while the obstacle is switched off.</param>
    public readonly record struct Obstacle(Vector2 Position, float Radius, ObstacleKind Kind);

    private readonly float _cellSize;
    private readonly List<Obstacle> _all = new(256);
    private readonly Dictionary<int, List<int>> _cells = new(256);

    public ObstacleField(float cellSize) => _cellSize = MathF.Max(cellSize, 1f);

    /// <summary>Obstacles added since the last <see cref="Clear"/>, those switched off included.</summary>
    public int Count => _all.Count;

    /// <summary>In the order of their handles.</summary>
    public IReadOnlyList<Obstacle> All => _all;

    public int Add(Vector3 worldPosition, float radius) => Add(worldPosition, radius, ObstacleKind.Scenery);

    /// <summary>Returns a handle that holds until <see cref="Clear"/>.</summary>
    public int Add(Vector3 worldPosition, float radius, ObstacleKind kind)
    {
        int handle = _all.Count;
        Vector2 position = worldPosition.Flat();
        _all.Add(new Obstacle(position, radius, kind));
        ref List<int>? cell = ref CollectionsMarshal.GetValueRefOrAddDefault(_cells, Key(CellOf(position.X), CellOf(position.Y)), out _);
        (cell ??= new List<int>(8)).Add(handle);
        return handle;
    }

    /// <summary>Switches an obstacle off with 0 and on again; handles out of range are ignored.</summary>
    public void SetRadius(int handle, float radius)
    {
        if ((uint)handle >= (uint)_all.Count)
            return;
        _all[handle] = _all[handle] with { Radius = MathF.Max(radius, 0f) };
    }

    public void Clear()
    {
        _all.Clear();
        _cells.Clear();
    }

    /// <summary>The push away from obstacles nearby: for each, from 0 at contact to strength at its centre.</summary>
    public Vector2 Repulsion(Vector2 position, float unitRadius, float strength)
    {
        Vector2 push = Vector2.Zero;
        int centreX = CellOf(position.X), centreZ = CellOf(position.Y);
        for (int z = centreZ - 1; z <= centreZ + 1; z++)
            for (int x = centreX - 1; x <= centreX + 1; x++)
            {
                foreach (int handle in HandlesIn(x, z))
                {
                    Obstacle obstacle = _all[handle];
                    if (obstacle.Radius <= 0f || !LiesIn(obstacle, x, z))
                        continue;
                    Vector2 away = position - obstacle.Position;
                    float reach = obstacle.Radius + unitRadius;
                    float squared = away.LengthSquared();
                    if (squared >= reach * reach || squared < 1e-6f)
                        continue;
                    float distance = MathF.Sqrt(squared);
                    push += away / distance * ((reach - distance) / reach) * strength;
                }
            }
        return push;
    }

    public bool Overlaps(Vector2 position, float radius) => Overlaps(position, radius, false);

    /// <param name="sceneryOnly">Ignores structures.</param>
    public bool Overlaps(Vector2 position, float radius, bool sceneryOnly)
    {
        int centreX = CellOf(position.X), centreZ = CellOf(position.Y);
        for (int z = centreZ - 1; z <= centreZ + 1; z++)
            for (int x = centreX - 1; x <= centreX + 1; x++)
            {
                foreach (int handle in HandlesIn(x, z))
                {
                    Obstacle obstacle = _all[handle];
                    if (obstacle.Radius <= 0f || sceneryOnly && obstacle.Kind == ObstacleKind.Structure)
                        continue;
                    float reach = obstacle.Radius + radius;
                    if (Vector2.DistanceSquared(position, obstacle.Position) < reach * reach)
                        return true;
                }
            }
        return false;
    }

    private int CellOf(float coordinate) => (int)MathF.Floor(coordinate / _cellSize);

    /// <summary>The obstacles of a cell, and of others that share its key: cells that mirror each other about the centre can.</summary>
    private ReadOnlySpan<int> HandlesIn(int x, int z) =>
        _cells.TryGetValue(Key(x, z), out List<int>? handles) ? CollectionsMarshal.AsSpan(handles) : default;

    private static int Key(int x, int z) => unchecked(x * 73856093 ^ z * 19349663);

    private bool LiesIn(in Obstacle obstacle, int x, int z) => CellOf(obstacle.Position.X) == x && CellOf(obstacle.Position.Y) == z;
}
