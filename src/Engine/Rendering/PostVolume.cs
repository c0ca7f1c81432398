namespace Drovnik.Engine;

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
