namespace Drovnik;

/// <summary>How much the machine can draw.</summary>
public enum GraphicsTier
{
    Low,
    Medium,
    High,
}
