namespace Drovnik;

/// <summary>Makes the elements of the interface, in one set of colours.</summary>
public static partial class UIFactory
{
    public static readonly Color PanelFill = new(0.106f, 0.137f, 0.184f, 0.88f);
    public static readonly Color PanelEdge = new(0.29f, 0.36f, 0.451f, 0.95f);
    public static readonly Color TextPrimary = new(0.949f, 0.965f, 0.98f);
    public static readonly Color TextSecondary = new(0.639f, 0.706f, 0.773f);
    public static readonly Color Accent = new(1f, 0.69f, 0.227f);
    public static readonly Color AccentDark = new(0.804f, 0.427f, 0.075f);
    public static readonly Color TeamBlue = new(0.18f, 0.576f, 0.78f);
    public static readonly Color TeamBlueDark = new(0.106f, 0.361f, 0.549f);
    public static readonly Color Neutral = new(0.275f, 0.322f, 0.373f);
    public static readonly Color NeutralDark = new(0.165f, 0.196f, 0.235f);
    public static readonly Color SelectionGreen = new(0.451f, 1f, 0.722f);
    public static readonly Color HostileRed = new(0.91f, 0.416f, 0.353f);
}
