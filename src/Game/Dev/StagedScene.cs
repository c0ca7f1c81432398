namespace Drovnik;

/// <summary>
/// Something put on the screen alone, to be looked at: "-dvkScene engine" shows the class EngineScene, and so on.
/// A new scene is a class with a name that ends in "Scene" which overrides <see cref="Build"/>.
/// </summary>
public abstract class StagedScene : Component
{
    public const string Option = "-dvkScene";

    /// <summary>The camera, looking at <see cref="Center"/>. Drag or use the wheel to look around.</summary>
    protected Camera Camera { get; private set; } = null!;
    protected SunLight Sun { get; private set; } = null!;
    protected PostVolume Post { get; private set; } = null!;

    /// <summary>What the camera looks at and turns about.</summary>
    protected Vector3 Center { get; set; }
    /// <summary>Metres from the centre, and degrees about it.</summary>
    protected float Distance { get; set; } = 12f;
    protected float Yaw { get; set; } = -30f;
    protected float Pitch { get; set; } = 25f;

    private Vector2 _mouse;

    /// <summary>The scene that the command line asks for; null when it asks for none. An unknown name is an error that lists the known ones.</summary>
    public static StagedScene? Requested()
    {
        if (CommandLine.Value(Option) is not { } name)
            return null;
        Type[] all = [.. typeof(StagedScene).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(StagedScene)) && !t.IsAbstract).OrderBy(t => t.Name)];
        Type? wanted = all.FirstOrDefault(t => t.Name.Equals(name + "Scene", StringComparison.OrdinalIgnoreCase));
        if (wanted != null)
            return (StagedScene)Activator.CreateInstance(wanted)!;
        throw new UnknownSceneException($"There is no staged scene \"{name}\"; there are: {string.Join(", ", all.Select(t => t.Name[..^5].ToLowerInvariant()))}");
    }

    /// <summary>Puts the scene's things under <see cref="Component.Owner"/>. Light, air and camera stand already and may be changed.</summary>
    protected abstract void Build();

    protected override void Created()
    {
        GraphicsTiers.Apply(GraphicsTiers.Detect(), config: null, sun: null, terrain: null);
        Camera = new SceneObject("Camera", Owner).Add<Camera>(camera => camera.Dithering = true);
        Sun = new SceneObject("Sun", Owner).Add<SunLight>();
        LateMorning();
        Build();
        PlaceCamera();
    }

    /// <summary>Warm light from the side, cool shadows, a soft haze far away.</summary>
    private void LateMorning()
    {
        Sun.Owner.Euler = new Vector3(42f, 128f, 0f);
        Sun.Color = new Color(1f, 0.93f, 0.82f);
        Sun.Intensity = 1.5f;
        Sun.Shadows = ShadowMode.Soft;
        Sun.ShadowStrength = 0.92f;
        RenderSettings.AmbientSky = new Color(0.56f, 0.68f, 0.86f);
        RenderSettings.AmbientEquator = new Color(0.56f, 0.6f, 0.66f);
        RenderSettings.AmbientGround = new Color(0.4f, 0.37f, 0.33f);
        RenderSettings.Fog = true;
        RenderSettings.FogColor = Camera.ClearColor = new Color(0.72f, 0.8f, 0.88f);
        RenderSettings.FogStart = 60f;
        RenderSettings.FogEnd = 420f;
        Post = Owner.Add<PostVolume>();
        Post.ToneMapping = true;
        (Post.Contrast, Post.Saturation) = (10f, 6f);
        Post.BloomIntensity = 0.35f;
        Post.BloomThreshold = 1f;
        Post.VignetteIntensity = 0.18f;
        Post.VignetteSmoothness = 0.35f;
    }

    /// <summary>The sun, air and finish of a match in place of the scene's own, as a player sees them who looks from where the camera stands.</summary>
    protected Atmosphere LightAsInMatch(GameConfig config)
    {
        Sun.Owner.Destroy();
        Post.Enabled = false;
        Atmosphere atmosphere = new SceneObject("Atmosphere", Owner).Add<Atmosphere>();
        atmosphere.Initialize(config);
        atmosphere.BindCamera(Camera);
        atmosphere.SetViewYaw(Yaw - config.CameraYaw);
        Camera.ClearColor = config.SkyHorizon;
        return atmosphere;
    }

    /// <summary>A flat ground of one colour around the centre.</summary>
    protected MeshRenderer AddGround(Color colour, float size = 400f)
    {
        Mesh mesh = new("Ground");
        float h = size / 2f;
        mesh.Set([new(-h, 0, -h), new(-h, 0, h), new(h, 0, h), new(h, 0, -h)], null, [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [0, 1, 2, 0, 2, 3]);
        Material material = new("Ground", Shader.Lit);
        material.SetColor("_BaseColor", colour);
        material.SetFloat("_Smoothness", 0.1f);
        MeshRenderer ground = MeshRenderer.Create("Ground", Owner, mesh, material);
        ground.CastsShadows = false;
        return ground;
    }

    protected override void LateUpdate()
    {
        Vector2 moved = Input.MousePosition - _mouse;
        _mouse = Input.MousePosition;
        if (Input.IsHeld(MouseButton.Left) && !Input.WasPressed(MouseButton.Left))
        {
            Yaw += moved.X * 0.3f;
            Pitch = Math.Clamp(Pitch - moved.Y * 0.3f, -5f, 89f);
        }
        if (Input.Wheel != 0f)
            Distance *= MathF.Pow(0.9f, Input.Wheel / 120f);
        PlaceCamera();
    }

    private void PlaceCamera()
    {
        Quaternion turn = Numbers.Euler(Pitch, Yaw, 0f);
        Camera.Owner.Place(Center - Vector3.Transform(Vector3.UnitZ, turn) * Distance, turn);
    }
}

public sealed class UnknownSceneException(string message) : Exception(message);
