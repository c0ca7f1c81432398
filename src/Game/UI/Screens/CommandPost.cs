namespace Drovnik;

/// <summary>
/// The lit room behind the menus, far below the battlefield. It has a camera, lights and a finish of its own, and ten
/// objects that the main menu names and lets the player touch. Screen points are pixels from the lower left.
/// </summary>
public sealed partial class CommandPost : Component
{
    /// <summary>The objects, by the names that their meshes bear.</summary>
    public enum Item { Play, Orders, Events, Crates, Guide, Ranks, Season, Army, Profile, Settings }

    public const int ItemCount = 10, Layer = 30;

    private const float HorizontalFov = 62f, MinVerticalFov = 33f, NarrowestAspect = 0.5f;
    private const float SunElevation = 23f, SunIntensity = 1.75f, SunShadowStrength = 0.86f;
    private const float HazeStart = 45f, HazeEnd = 240f;
    private const float LampIntensity = 2.6f, PressPerSecond = 9f;

    private static readonly Color SunColor = new(1f, 0.8f, 0.6f), Haze = new(0.86f, 0.68f, 0.5f);
    private static readonly Color AmbientSky = new(0.4f, 0.47f, 0.6f), AmbientEquator = new(0.42f, 0.39f, 0.34f), AmbientGround = new(0.17f, 0.15f, 0.12f);

    private static readonly string[] ItemNames = Enum.GetNames<Item>();

    /// <summary>One object of the room; without a mesh of its own only the label point may be there.</summary>
    private sealed class Piece
    {
        public SceneObject? Pivot;
        public MeshRenderer? Renderer;
        public Vector3? Label;
        public bool Held;
        /// <summary>0 to 1.</summary>
        public float Press;
    }

    private readonly Piece[] _pieces = [.. ItemNames.Select(_ => new Piece())];
    private readonly List<PointLight> _lamps = [];
    private SceneObject _root = null!;
    private Camera? _main;
    private Atmosphere? _atmosphere;
    private PostVolume? _grade;
    private Vector3 _cameraRest, _look, _sunFrom;
    private float _time;
    private Surroundings _before;

    /// <summary>The light and air of the battlefield while the room has its own.</summary>
    private readonly record struct Surroundings(Color Sky, Color Equator, Color Ground, Color Fog, float FogStart, float FogEnd)
    {
        public static Surroundings Now => new(RenderSettings.AmbientSky, RenderSettings.AmbientEquator, RenderSettings.AmbientGround,
            RenderSettings.FogColor, RenderSettings.FogStart, RenderSettings.FogEnd);

        public void Apply()
        {
            (RenderSettings.AmbientSky, RenderSettings.AmbientEquator, RenderSettings.AmbientGround) = (Sky, Equator, Ground);
            (RenderSettings.FogColor, RenderSettings.FogStart, RenderSettings.FogEnd) = (Fog, FogStart, FogEnd);
        }
    }

    /// <summary>The room is built.</summary>
    public bool Ready { get; private set; }
    /// <summary>The room is on the screen instead of the battlefield.</summary>
    public bool Visible { get; private set; }
    /// <summary>The room's own camera; null until it is built.</summary>
    public Camera? View { get; private set; }

    public static string NameOf(Item item) => ItemNames[(int)item];

    public void Show()
    {
        if (View == null || Visible)
            return;
        Visible = true;
        _root.Active = Ready;
        View.Enabled = true;
        if (_grade != null)
            _grade.Enabled = true;

        _before = Surroundings.Now;
        new Surroundings(AmbientSky, AmbientEquator, AmbientGround, Haze, HazeStart, HazeEnd).Apply();
        if (_main.Exists())
        {
            _main.Enabled = false;
            (View.Hdr, View.PostProcessing, View.Dithering) = (_main.Hdr, _main.PostProcessing, _main.Dithering);
        }
        Tick(0f);
    }

    public void Hide()
    {
        if (!Visible)
            return;
        Visible = false;
        _root.Active = false;
        View!.Enabled = false;
        if (_main.Exists())
            _main.Enabled = true;
        if (_grade != null)
            _grade.Enabled = false;
        _before.Apply();
        if (_atmosphere.Exists())
            _atmosphere.ReapplySun();
    }

    /// <summary>A held object sinks a little.</summary>
    public void SetPressed(Item item, bool pressed) => _pieces[(int)item].Held = pressed;

    protected override void LateUpdate()
    {
        if (Visible)
            Tick(Time.UnscaledDelta);
    }

    protected override void Destroyed() => Hide();

    private void Tick(float seconds)
    {
        _time += seconds;
        PlaceCamera(View!);
        foreach (Piece piece in _pieces)
            Sink(piece, seconds);
        for (int i = 0; i < _lamps.Count; i++)
            _lamps[i].Intensity = LampIntensity * (0.93f + 0.1f * Numbers.Perlin(2.3f * _time + LampPhase(i), LampPhase(i)));
        ApplySun();
    }

    private static float LampPhase(int lamp) => 1.7f * lamp;

    /// <summary>It always sees the same breadth of the room, and sways like somebody who stands there.</summary>
    private void PlaceCamera(Camera view)
    {
        float across = MathF.Tan(HorizontalFov / 2f * Numbers.DegToRad) / MathF.Max(view.Aspect, NarrowestAspect);
        view.FieldOfView = MathF.Max(MinVerticalFov, 2f * MathF.Atan(across) * Numbers.RadToDeg);
        Vector3 sway = new(0.14f * MathF.Sin(0.23f * _time), 0.06f * MathF.Sin(0.17f * _time + 1f), 0.08f * MathF.Sin(0.11f * _time));
        view.Owner.Place(_cameraRest + sway, Numbers.LookRotation(_look - _cameraRest - sway));
    }

    private static void Sink(Piece piece, float seconds)
    {
        if (piece.Pivot == null)
            return;
        piece.Press = Numbers.MoveTowards(piece.Press, piece.Held ? 1f : 0f, PressPerSecond * seconds);
        piece.Pivot.LocalScale = new Vector3(1f + 0.02f * piece.Press, 1f - 0.045f * piece.Press, 1f + 0.02f * piece.Press);
    }

    /// <summary>Borrows the battlefield's sun; settings may have changed it since the last frame.</summary>
    private void ApplySun()
    {
        if (_atmosphere is not { IsGone: false, Sun: { } sun })
            return;
        Vector3 way = Numbers.Normalize((_look - _sunFrom) with { Y = 0f });
        (float sin, float cos) = MathF.SinCos(SunElevation * Numbers.DegToRad);
        sun.Owner.Rotation = Numbers.LookRotation(way * cos - Vector3.UnitY * sin);
        sun.Color = SunColor;
        sun.Intensity = SunIntensity;
        sun.ShadowStrength = SunShadowStrength;
    }
}
