namespace Drovnik.Engine;

/// <summary>
/// Level places around a centre for a search from the inside outwards: the centre itself, then ring after ring.
/// Made for a foreach, and allocates nothing.
/// </summary>
/// <param name="rings">How many there are around the centre.</param>
/// <param name="spokes">Places on each ring.</param>
/// <param name="spacing">Metres from ring to ring.</param>
/// <param name="twist">Radians by which each ring is turned against the one inside it.</param>
public struct Rings(Vector3 centre, int rings, int spokes, float spacing, float twist = 0f)
{
    private int _next = spokes - 1;

    public Vector3 Current { get; private set; }

    public readonly Rings GetEnumerator() => this;

    public bool MoveNext()
    {
        (int ring, int spoke) = Math.DivRem(_next++, spokes);
        if (ring > rings)
            return false;
        Current = centre + Planar.Polar(twist * ring + spoke * MathF.Tau / spokes, spacing * ring);
        return true;
    }
}
