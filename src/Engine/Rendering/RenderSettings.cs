namespace Drovnik.Engine;

/// <summary>Light and air that belong to no object.</summary>
public static class RenderSettings
{
    public static Color AmbientSky { get; set; } = Color.Hex(0x8090a0);
    public static Color AmbientEquator { get; set; } = Color.Hex(0x606870);
    public static Color AmbientGround { get; set; } = Color.Hex(0x303030);
    /// <summary>Factor on all three ambient colours.</summary>
    public static float AmbientIntensity { get; set; } = 1f;

    public static bool Fog { get; set; }
    public static Color FogColor { get; set; } = Color.Hex(0x9aa8b4);
    /// <summary>Fog begins and is complete at these distances, metres.</summary>
    public static float FogStart { get; set; } = 100f;
    public static float FogEnd { get; set; } = 400f;
}
