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

/// <summary>Values that the picture is finished with. Volumes merge value by value, the higher priority wins; null leaves a value alone.</summary>
public sealed class PostVolume : Component
{
    public int Priority { get; set; }

    public bool? ToneMapping { get; set; }
    /// <summary>Stops: +1 doubles the light.</summary>
    public float? Exposure { get; set; }
    /// <summary>-100 to 100.</summary>
    public float? Contrast { get; set; }
    public float? Saturation { get; set; }
    public Color? ColorFilter { get; set; }
    /// <summary>-100 (cold) to 100 (warm), and -100 (green) to 100 (magenta).</summary>
    public float? Temperature { get; set; }
    public float? Tint { get; set; }
    /// <summary>Colour factors in x, y, z, and an offset in w.</summary>
    public Vector4? Shadows { get; set; }
    public Vector4? Midtones { get; set; }
    public Vector4? Highlights { get; set; }
    public Color? SplitShadows { get; set; }
    public Color? SplitHighlights { get; set; }
    /// <summary>-100 (only shadows) to 100 (only highlights).</summary>
    public float? SplitBalance { get; set; }
    public float? BloomIntensity { get; set; }
    public float? BloomThreshold { get; set; }
    public float? BloomScatter { get; set; }
    public Color? BloomTint { get; set; }
    public float? VignetteIntensity { get; set; }
    public float? VignetteSmoothness { get; set; }
    public Color? VignetteColor { get; set; }

    protected override void OnEnabled() => Owner.Scene.Rendering.Volumes.Add(this);
    protected override void OnDisabled() => Owner.Scene.Rendering.Volumes.Remove(this);
}
