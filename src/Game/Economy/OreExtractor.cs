namespace Drovnik;

public sealed partial class OreExtractor
{
    public float Output { get; private set; }
    public DrillYield Yield { get; private set; }
    public int Paid { get; private set; }
    public int Payouts { get; private set; }
    public DrillState State { get; private set; }
    public ResourceField? Seam => Yield.Field;
    public float CurrentRate => Yield.Total * Output;
    public static DrillYield Estimate(BuildingProfile? profile, Vector3 at, BuildingRegistry? registry, BuildingController? except) => default;
    public static string FormatRate(float perSecond) => "";
}
