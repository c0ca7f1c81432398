namespace Drovnik;

/// <summary>What a drill earns at a place, in credits a second at full output.</summary>
/// <param name="Vein">From the deep vein, which is everywhere.</param>
/// <param name="Seam">From the ore field in reach.</param>
/// <param name="Sharing">Drills on that field, this one included; 0 without a field.</param>
public readonly record struct DrillYield(float Vein, float Seam, ResourceField? Field, int Sharing)
{
    public float Total => Vein + Seam;
    public bool OnOre => Field != null && Seam > 0f;
}
