/*
 * Keeps two square grids over the map, one for a side's own strength and one for the armed enemies
 * it can see. Build clears and refills both, so the answers are as old as the latest Build, and
 * zero before the first. Cell and Middle translate between places and cells, and a point off the
 * grid counts for the nearest edge cell.
 */
namespace Drovnik;

/// <summary>Where on the map a side is strong, and where the enemies that it sees are.</summary>
public sealed class InfluenceMap
{
    private readonly float[] _friendly;
    private readonly float[] _threat;
    private readonly float _half;

    public InfluenceMap(float playHalfSize, float cell)
    {
        _half = playHalfSize;
        CellSize = MathF.Max(4f, cell);
        // A half size of 100 with cells of 8 gives 25 in a row. Where 96 cells don't reach the far
        // edge, the last row and column take what lies beyond.
        Size = Math.Clamp((int)MathF.Ceiling(2f * playHalfSize / CellSize), 4, 96);
        _friendly = new float[Size * Size];
        _threat = new float[Size * Size];
    }

    public float CellSize { get; }

    /// <summary>Cells in a row.</summary>
    public int Size { get; }

    public float Friendly(Vector3 point) => _friendly[At(point)];
    public float Threat(Vector3 point) => _threat[At(point)];
    public float Balance(Vector3 point) => Friendly(point) - Threat(point);

    /// <summary>The column of an x, or the row of a z.</summary>
    public int Cell(float coordinate) => Math.Clamp((int)MathF.Floor((_half + coordinate) / CellSize), 0, Size - 1);

    /// <param name="radius">How far around itself a unit counts.</param>
    public void Build(Team side, UnitRegistry? units, FogOfWar? fog, float radius)
    {
        Array.Clear(_friendly);
        Array.Clear(_threat);
        foreach (Team other in Teams.All)
        {
            bool isOwn = !Teams.AreHostile(side, other);
            IReadOnlyList<UnitController> all = units?.Of(other) ?? [];
            for (int i = 0; i < all.Count; i++)
            {
                UnitController unit = all[i];
                // Without fog all living, armed enemies count, since null is not false.
                if (unit.IsDead || !unit.Profile.Armed || (!isOwn && fog?.CanSee(side, unit.Position) == false))
                    continue;

                Stamp(isOwn ? _friendly : _threat, unit.Position, unit.Power, radius);
            }
        }
    }

    /// <summary>The worst threat, and the middle of its cell; 0 when there is none.</summary>
    public float PeakThreat(out Vector3 where)
    {
        // Equal cells go to the lower index, so an empty grid names a corner cell; check the
        // result before using the place.
        int best = 0;
        for (int i = 1; i < _threat.Length; i++)
            if (_threat[i] > _threat[best])
                best = i;
        where = new Vector3(Middle(best % Size), 0f, Middle(best / Size));
        return MathF.Max(0f, _threat[best]);
    }

    private int At(Vector3 point) => Cell(point.X) + Cell(point.Z) * Size;

    private float Middle(int cell) => (cell + 0.5f) * CellSize - _half;

    private void Stamp(float[] grid, Vector3 at, float power, float radius)
    {
        int column = Cell(at.X), row = Cell(at.Z), reach = (int)MathF.Ceiling(radius / CellSize);
        for (int z = Math.Max(0, row - reach); z <= Math.Min(Size - 1, row + reach); z++)
        {
            for (int x = Math.Max(0, column - reach); x <= Math.Min(Size - 1, column + reach); x++)
            {
                // Measured to the cell's middle and falling evenly to nothing at the radius: power
                // 8 at distance 5 of 20 adds 6. Stamps add up.
                float distance = Vector2.Distance(at.Flat(), new Vector2(Middle(x), Middle(z)));
                if (distance <= radius)
                    grid[x + z * Size] += (1f - distance / radius) * power;
            }
        }
    }
}
