namespace Drovnik;

/// <summary>
/// The cheapest ways from everywhere to one goal, as <see cref="NavGrid"/> computed them. The grid owns a
/// few and computes them anew for other goals: whoever keeps one compares <see cref="Stamp"/>.
/// </summary>
public sealed class NavField
{
    /// <summary>Path cost of each cell, in quarter metres; <see cref="NavGrid.Unreached"/> where no way was found.</summary>
    public readonly ushort[] Cost = new ushort[NavGrid.MaxSide * NavGrid.MaxSide];

    /// <summary>The goal's cell, -1 before the first computation.</summary>
    public int Goal = -1;

    /// <summary>The goal as asked for, or the centre of the free cell that took its place.</summary>
    public Vector2 GoalWorld;

    /// <summary>The grid's epoch at the computation; the field is stale once they differ.</summary>
    public int Epoch = -1;

    /// <summary>Differs for each computation.</summary>
    public int Stamp;

    public int LastUse;
    public bool Computed;

    /// <summary>Cells that the search settled.</summary>
    public int Settled;

    /// <summary>The search went no farther than this cost; int.MaxValue for no bound.</summary>
    public int Bound = int.MaxValue;

    /// <summary>The region of the goal's cell.</summary>
    public ushort Region;
}
