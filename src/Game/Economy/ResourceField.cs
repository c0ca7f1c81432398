namespace Drovnik;

public sealed partial class ResourceField
{
    public Vector3 Center { get; private set; }
    public float Radius { get; private set; }
    public FieldTier Tier { get; private set; }
    public int Total { get; private set; }
    public float Remaining { get; private set; }
    public int Claims { get; private set; }
    public float RegrowIn { get; private set; }
    public int Generation { get; private set; }
    public Vector3 Anchor { get; private set; }
    public int OriginalTotal { get; private set; }
    public bool IsEmpty => Remaining <= 0.5f;
    public float Fraction => Total > 0 ? Math.Clamp(Remaining / Total, 0f, 1f) : 0f;
    public bool IsRegrowing => IsEmpty && RegrowIn > 0f;
    public float DistanceTo(Vector3 point) => Vector2.Distance(new(point.X, point.Z), new(Center.X, Center.Z));
    public bool Contains(Vector3 point) => DistanceTo(point) <= Radius;
    public float Extract(float wanted) => 0f;
}
