namespace Drovnik.Engine;

/// <summary>What a picture may cost. All may be changed while running.</summary>
public static class Quality
{
    /// <summary>0.3 to 1 of the window's pixels in each direction; the canvas is always sharp.</summary>
    public static float RenderScale { get; set; } = 1f;
    public static int Samples { get; set; } = 4;
    public static int ShadowMapSize { get; set; } = 2048;
    public static int ShadowCascades { get; set; } = 4;
    public static float ShadowDistance { get; set; } = 86f;
    /// <summary>How many point and spot lights may reach one object.</summary>
    public static int LightLimit { get; set; } = 4;
    /// <summary>Frames a second that the host allows; 0 for as many as there can be.</summary>
    public static int FrameRate { get; set; } = 60;
    public static bool SunShadows { get; set; } = true;
}
