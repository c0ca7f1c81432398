namespace Drovnik.Engine;

public enum ShadowMode : byte { None, Hard, Soft }

public abstract class Light : Component
{
    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1f;
    /// <summary>Which layers of objects it lights, a bit each.</summary>
    public uint LayerMask { get; set; } = uint.MaxValue;
    public ShadowMode Shadows { get; set; }
    public float ShadowStrength { get; set; } = 1f;
    public float ShadowBias { get; set; } = 0.05f;
    public float ShadowNormalBias { get; set; } = 0.4f;

    protected override void OnEnabled() => Owner.Scene.Rendering.Lights.Add(this);
    protected override void OnDisabled() => Owner.Scene.Rendering.Lights.Remove(this);
}

/// <summary>Shines along its object's forward direction, everywhere alike. The first one casts cascaded shadows.</summary>
public sealed class SunLight : Light
{
    /// <summary>A repeating pattern that dims the light, such as shadows of clouds; its red channel counts.</summary>
    public Texture? Cookie { get; set; }
    /// <summary>The size of one repetition, metres.</summary>
    public Vector2 CookieSize { get; set; } = new(260f, 260f);
    public Vector2 CookieOffset { get; set; }
}

public sealed class PointLight : Light
{
    public float Range { get; set; } = 10f;
}

public sealed class SpotLight : Light
{
    public float Range { get; set; } = 10f;
    /// <summary>The whole cone, degrees, and the inner part that has full strength.</summary>
    public float Angle { get; set; } = 45f;
    public float InnerAngle { get; set; } = 30f;
}
