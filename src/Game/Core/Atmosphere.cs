/*
 * Sets ambient light and fog, creates the sun and the post-processing volume from GameConfig, and
 * applies later changes to them. Initialize comes first: until then the other instance methods
 * find no config and leave the scene alone, though a yaw given early is kept and used once the sun
 * exists. BindCamera belongs after Initialize, which sets nothing on the camera itself.
 * ApplySettings rereads the options, and Update moves the cloud shadows.
 */
namespace Drovnik;

/// <summary>The light of the battlefield: sun, sky light, haze, drifting shadows of clouds, and the finish of the picture.</summary>
public sealed class Atmosphere : Component
{
    private const float SunShadowStrength = 0.78f;
    private static readonly Vector2 CloudDrift = new(1.9f, 0.8f);

    private GameConfig? _config;
    private Camera? _camera;
    private float _viewYaw;

    public SunLight? Sun { get; private set; }
    public PostVolume? Volume { get; private set; }

    /// <summary>Bloom and high dynamic range; never on phones.</summary>
    public bool HighQuality { get; private set; }

    public void Initialize(GameConfig config)
    {
        _config = config;
        HighQuality = config.HighQualityGraphics && !Device.IsPhone;
        RenderSettings.AmbientSky = config.AmbientSky;
        RenderSettings.AmbientEquator = config.AmbientEquator;
        RenderSettings.AmbientGround = config.AmbientGround;
        RenderSettings.AmbientIntensity = 1f;
        RenderSettings.Fog = true;
        RenderSettings.FogColor = config.SkyHorizon;
        RenderSettings.FogStart = config.FogStart;
        RenderSettings.FogEnd = config.FogEnd;

        Sun = new SceneObject("Sun", Owner).Add<SunLight>();
        Sun.Shadows = ShadowMode.Soft;
        Sun.ShadowBias = 0.05f;
        Sun.ShadowNormalBias = 0.42f;
        ReapplySun();

        Volume = Owner.Add<PostVolume>();
        Volume.Priority = 10;
        Configure(Volume, HighQuality);
    }

    public void BindCamera(Camera camera)
    {
        _camera = camera;
        ApplyCamera();
    }

    /// <summary>The sun turns with the side from which the player looks, so that everybody sees the same light.</summary>
    public void SetViewYaw(float yawOffset)
    {
        _viewYaw = yawOffset;
        ApplySunRotation();
    }

    /// <summary>Takes the sun back after somebody has borrowed it.</summary>
    public void ReapplySun()
    {
        if (Sun == null || _config == null)
            return;
        // Brings back colour, intensity, shadow strength, rotation and cookie. Shadow mode and
        // biases are set only in Initialize, so a borrower that changes those must restore them.
        Sun.Color = _config.SunColor;
        Sun.Intensity = _config.SunIntensity;
        Sun.ShadowStrength = SunShadowStrength;
        ApplySunRotation();
        ApplyCloudShadows();
    }

    /// <summary>After a change of quality, cloud shadows or post-processing.</summary>
    public void ApplySettings()
    {
        if (_config == null)
            return;
        // Refreshed first, because Configure and, through ApplyCamera, the camera's Hdr take it
        // from here.
        HighQuality = _config.HighQualityGraphics && !Device.IsPhone;
        if (Volume != null)
            Configure(Volume, HighQuality);
        ApplyCloudShadows();
        ApplyCamera();
    }

    protected override void Update()
    {
        // The offset follows from the clock instead of adding up per frame: 10 seconds in, it is
        // (19, 8), whatever the frame rate or however long the clouds were switched off.
        if (Sun != null && _config is { CloudShadows: true })
            Sun.CookieOffset = CloudDrift * (float)Time.UnscaledNow;
    }

    private void ApplySunRotation()
    {
        // The yaw is added to the configured angles, not to the current rotation, so repeated
        // calls don't pile up: angles (50, 30, 0) with a yaw of 180 give (50, 210, 0).
        if (Sun != null && _config != null)
            Sun.Owner.Rotation = Numbers.Euler(_config.SunAngles + new Vector3(0f, _viewYaw, 0f));
    }

    private void ApplyCloudShadows()
    {
        if (Sun == null || _config == null)
            return;
        Sun.Cookie = _config.CloudShadows ? SurfaceTextures.Cloud : null;
        Sun.CookieSize = new Vector2(260f, 260f);
    }

    private void ApplyCamera()
    {
        if (_camera == null || _config == null)
            return;
        _camera.Hdr = HighQuality;
        _camera.PostProcessing = _camera.Dithering = _config.PostProcessing;
        if (Volume != null)
            Volume.Enabled = _config.PostProcessing;
    }

    /// <summary>Late summer in the field: warm light, cool shadows, a little drained of colour.</summary>
    public static void Configure(PostVolume volume, bool high)
    {
        // Only exposure and bloom intensity depend on the quality. The values are assigned
        // outright, so a second call on the same volume simply moves it to the other quality.
        volume.ToneMapping = true;
        volume.Exposure = high ? 0.12f : 0.06f;
        volume.Contrast = 22f;
        volume.Saturation = -10f;
        volume.ColorFilter = new Color(1f, 0.965f, 0.9f);
        volume.Temperature = 9f;
        volume.Tint = 1f;
        volume.Shadows = new Vector4(0.9f, 0.97f, 1.08f, -0.02f);
        volume.Midtones = new Vector4(1.01f, 1f, 0.97f, 0f);
        volume.Highlights = new Vector4(1.05f, 1.01f, 0.93f, 0f);
        volume.BloomIntensity = high ? 0.55f : 0f;
        volume.BloomThreshold = 1.05f;
        volume.BloomScatter = 0.62f;
        volume.BloomTint = new Color(1f, 0.93f, 0.82f);
        volume.VignetteIntensity = 0.22f;
        volume.VignetteSmoothness = 0.45f;
        volume.VignetteColor = new Color(0.05f, 0.06f, 0.08f);
    }
}
