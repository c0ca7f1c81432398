/*
 * Shows order rings from a fixed set of slots that Initialize creates once and Spawn reuses in
 * turn. Update ages each active slot, and either redraws it through Show or switches it off
 * through Retire. Small rings share one mesh, which is scaled and tilted to the slope; wide ones
 * have a mesh of their own, shaped to the ground again on each frame.
 */
namespace Drovnik;

/// <summary>
/// Short-lived rings that answer an order on the ground, each with a dark rim, so that it stands out from sand as from
/// grass. When all are in use, the oldest is taken over.
/// </summary>
public sealed class OrderMarkerPool : Component
{
    private const float Lift = 0.16f;
    private const float RimScale = 1.13f, RimAlpha = 0.55f;
    private const float FullScale = 1.35f;

    /// <summary>Metres across from which on a ring follows the hills; its long edges need more room above them.</summary>
    private const float Wide = 10f, WideLift = 0.5f;

    private struct Marker
    {
        public SceneObject Ring;
        public MeshRenderer Renderer, Rim;
        public float Age, Duration, Size;
        public Color Color;
        public Mesh? Draped;
        public bool Active, IsWide;
    }

    /// <summary>
    /// Empty until Initialize, which makes an early Spawn, Clear or Update do nothing.
    /// </summary>
    private Marker[] _markers = [];
    private Mesh? _mesh;
    private HeightField? _ground;
    private int _next;

    public void Initialize(Mesh? mesh, Material? material, HeightField? ground, int capacity)
    {
        _mesh = mesh;
        _ground = ground;
        _markers = new Marker[Math.Max(capacity, 4)];
        for (int i = 0; i < _markers.Length; i++)
        {
            MeshRenderer renderer = MeshRenderer.Create("OrderMarker", Owner, mesh, material, shadows: false);
            // The rim is a child of the ring, so it follows its place, scale and Active without
            // code of its own.
            MeshRenderer rim = MeshRenderer.Create("Rim", renderer.Owner, mesh, material, new Vector3(0f, -0.04f, 0f), shadows: false);
            rim.Owner.LocalScale = new Vector3(RimScale);
            renderer.Owner.Active = false;
            _markers[i] = new Marker { Ring = renderer.Owner, Renderer = renderer, Rim = rim };
        }
    }

    /// <summary>Size in metres, duration in seconds.</summary>
    public void Spawn(Vector3 position, float size, float duration, Color colour)
    {
        if (_markers.Length == 0)
            return;
        ref Marker marker = ref _markers[_next];
        // Going round in order makes the next slot the one spawned longest ago, even if a
        // shorter-lived one is already idle.
        _next = (_next + 1) % _markers.Length;
        (marker.Age, marker.Duration, marker.Size, marker.Color, marker.Active) = (0f, duration, size, colour, true);
        marker.IsWide = _mesh != null && _ground != null && size > Wide;
        // Each slot keeps its draped mesh for later use, since draping the shared mesh would bend
        // the other rings.
        marker.Renderer.Mesh = marker.Rim.Mesh = marker.IsWide ? marker.Draped ??= new Mesh("Dvk_WideMarker") { IsDynamic = true } : _mesh;
        Vector3 up = Vector3.UnitY;
        // Drape works the size into the vertices, so a scale left by an earlier small ring must be
        // undone.
        if (marker.IsWide)
            marker.Ring.LocalScale = Vector3.One;
        else if (_ground != null)
            (position, up) = _ground.Lay(position, 0.5f * FullScale * size);
        marker.Ring.Place(position + new Vector3(0f, Lift, 0f), Numbers.FromTo(Vector3.UnitY, up));
        // Drawn before it is switched on, so that the slot's previous colour and size don't
        // appear.
        Show(marker, 0f);
        marker.Ring.Active = true;
    }

    public void Clear()
    {
        for (int i = 0; i < _markers.Length; i++)
            Retire(ref _markers[i]);
    }

    protected override void Update()
    {
        for (int i = 0; i < _markers.Length; i++)
        {
            ref Marker marker = ref _markers[i];
            if (!marker.Active)
                continue;
            marker.Age += Time.Delta;
            // Tested before the division, so a duration of 0 retires the ring and never divides by
            // zero.
            if (marker.Age >= marker.Duration)
                Retire(ref marker);
            else
                Show(marker, marker.Age / marker.Duration);
        }
    }

    private static void Retire(ref Marker marker)
    {
        if (!marker.Active)
            return;
        marker.Active = false;
        marker.Ring.Active = false;
    }

    /// <summary>It grows fast at first, and fades late.</summary>
    private void Show(in Marker marker, float t)
    {
        // Halfway, at t = 0.5, eased is 0.875 and the scale 1.24 × Size, from 0.45 at the start to
        // 1.35 at the end, while 67% of the alpha is left.
        float left = 1f - t, eased = Numbers.Clamp01(1f - left * left * left), scale = marker.Size * Numbers.Lerp(0.45f, FullScale, eased);
        if (marker.IsWide)
            _ground!.Drape(_mesh!, marker.Draped!, marker.Ring.Position, scale, WideLift);
        else
            marker.Ring.LocalScale = new Vector3(scale, 1f, scale);
        float alpha = marker.Color.A * (1f - MathF.Pow(t, 1.6f));
        marker.Renderer.ColorOverride = marker.Color.WithAlpha(alpha);
        marker.Rim.ColorOverride = Color.Black.WithAlpha(alpha * RimAlpha);
    }
}
