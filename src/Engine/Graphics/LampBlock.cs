/*
 * Chooses a frame's lamps and tells which of them reach a thing. Fill walks the lights, and Add
 * writes each chosen one both into the arrays kept here and into the block for the shaders,
 * drawing a spot's shadow map on the way. Afterwards Reaching answers with bits whose numbers are
 * places in that block, so its answers hold only until the next Fill. Drawing a spot's shadow
 * leaves the frame's uniform slot on this class's own block, so the frame's values must be bound
 * again before the view is drawn.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>Point lights, spot lights and every sun after the first, as the shaders read them; and which of them reach a thing.</summary>
internal sealed class LampBlock(Graphics graphics, DrawList list)
{
    /// <summary>
    /// At most 32 lamps, because Reaching returns one bit of a uint for each.
    /// </summary>
    private const int Most = 32, MostSpotShadows = 4, SpotMapSize = 1024;
    /// <summary>Things as large as the ground are lit by every lamp that reaches them.</summary>
    private const float LargeThing = 15f;

    /// <summary>
    /// The fourth components carry extras: Position.W is 1 / range, Color.W the shadow layer or -1,
    /// and Direction.W is 1 for a spot.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Lamp
    {
        public Vector4 Position, Color, Direction, Cone;
    }

    /// <summary>
    /// An inline array lies inside the struct itself, so Values can be sent as one piece of memory.
    /// </summary>
    [InlineArray(Most)]
    private struct Lamps
    {
        private Lamp _first;
    }

    [InlineArray(MostSpotShadows)]
    private struct Matrices
    {
        private Matrix4x4 _first;
    }

    /// <summary>
    /// Count and its three fillers take 16 bytes, so that the lamps start on a vector's boundary.
    /// The order must match the shaders' block.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Values
    {
        public int Count, Unused0, Unused1, Unused2;
        public Lamps Lamps;
        public Matrices SpotShadows;
    }

    private readonly Light[] _lamps = new Light[Most];
    private readonly Vector3[] _positions = new Vector3[Most];
    private readonly float[] _ranges = new float[Most], _strengths = new float[Most];
    private readonly uint _block = graphics.Gl.CreateBuffer(), _shadowBlock = graphics.Gl.CreateBuffer();
    private readonly BatchPass _shadowPass = new(graphics, list);
    private Values _values;
    private ShadowMap? _spotMap;
    private int _spotShadows;
    private bool _hasSpots;

    public int Count { get; private set; }

    /// <summary>Takes the lamps that light something in the view; draws the shadow maps of spots.</summary>
    public Features Fill(List<Light> lights, Camera camera, SunLight? sun, in Frustum view)
    {
        Count = _spotShadows = 0;
        _hasSpots = false;
        foreach (Light light in lights)
        {
            // Once 32 lamps are taken the rest are skipped, so the order of the list decides, not
            // the strength.
            if (light == sun || light.Intensity <= 0f || Count == Most)
                continue;
            Vector3 position = light.Owner.Position;
            // Lights that are neither point nor spot have no end to their range, and are therefore
            // never left out for being outside the view.
            float range = light switch { PointLight point => point.Range, SpotLight spot => spot.Range, _ => float.PositiveInfinity };
            if (range <= 0f || float.IsFinite(range) && !view.Touches(new Bounds(position, new Vector3(range))))
                continue;
            Add(light, position, range, camera);
        }
        if (Count == 0)
            return Features.None;
        _values.Count = Count;
        // Sent only after all lamps are added, since Add also writes the shadow matrices into
        // these values.
        graphics.Gl.FillUniforms<Values>(_block, new ReadOnlySpan<Values>(in _values));
        graphics.State.BindUniforms(UniformSlots.Lamps, _block);
        if (!_hasSpots)
            return Features.Lamps;
        // Made even if no spot casts a shadow, so that a map is bound whenever Spots is returned.
        _spotMap ??= new ShadowMap(graphics, SpotMapSize, MostSpotShadows, TextureUnits.SpotShadowMap);
        _spotMap.Bind();
        return Features.Lamps | Features.Spots;
    }

    private void Add(Light light, Vector3 position, float range, Camera camera)
    {
        int i = Count++;
        (_lamps[i], _positions[i], _ranges[i]) = (light, position, range);
        Vector4 color = light.Color.ToLinear() * light.Intensity;
        // A rough brightness, used only to rank lamps in Weakest.
        _strengths[i] = color.X + color.Y + color.Z;
        ref Lamp lamp = ref _values.Lamps[i];
        lamp.Position = new Vector4(position, float.IsFinite(range) ? 1f / range : 0f);
        lamp.Color = color with { W = -1f };
        lamp.Direction = new Vector4(light.Owner.Forward, 0f);
        lamp.Cone = default;
        if (light is not SpotLight spot)
            return;
        _hasSpots = true;
        // The inner angle is limited to the outer one. Both are full angles, hence the half.
        float outer = MathF.Cos(spot.Angle * 0.5f * Numbers.DegToRad), inner = MathF.Cos(MathF.Min(spot.InnerAngle, spot.Angle) * 0.5f * Numbers.DegToRad);
        // Cosine * slope + offset is 0 at the outer edge and 1 at the inner. Angles of 60 and 30
        // degrees give cosines 0.866 and 0.966, so slope 10.0 and offset -8.67. The lower limit
        // prevents a division by zero when both angles are equal.
        float slope = 1f / MathF.Max(0.001f, inner - outer);
        lamp.Direction.W = 1f;
        lamp.Cone = new Vector4(slope, -outer * slope, 0f, 0f);
        // When the four layers are used up, a further spot still gives light but keeps -1 and
        // casts no shadow.
        if (spot.Shadows != ShadowMode.None && camera.Shadows && _spotShadows < MostSpotShadows)
            lamp.Color.W = DrawShadow(spot, camera);
    }

    private int DrawShadow(SpotLight spot, Camera camera)
    {
        int layer = _spotShadows++;
        SceneObject at = spot.Owner;
        // The inverse of the lamp's placement: first moves the lamp to the origin, then undoes its
        // rotation.
        Matrix4x4 view = Matrix4x4.CreateTranslation(-at.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(at.Rotation));
        const float near = 0.1f;
        float zoom = 1f / MathF.Tan(spot.Angle * 0.5f * Numbers.DegToRad), depth = spot.Range - near;
        // A perspective looking along +Z, for row vectors: W becomes the distance, and depth runs
        // from -1 at near to 1 at the range. An angle of 90 degrees gives zoom 1.
        Matrix4x4 toMap = view * new Matrix4x4(zoom, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (spot.Range + near) / depth, 1, 0, 0, -2f * spot.Range * near / depth, 0);
        Frustum frustum = Frustum.Of(toMap);
        _shadowPass.Begin();
        for (int i = 0; i < list.Count; i++)
        {
            MeshRenderer renderer = list.Renderers[i];
            Batch batch = renderer.Record.Batch!;
            // A caster needs a layer common to itself, the camera and the spot; sky and
            // translucent things are left out.
            if (renderer.CastsShadows && (list.Layers[i] & camera.LayerMask & spot.LayerMask) != 0
                && batch.Material.Queue is > RenderQueue.Sky and < RenderQueue.FirstTranslucent && frustum.Touches(list.Bounds[i]))
                _shadowPass.Add(i, batch, 0f);
        }
        _spotMap ??= new ShadowMap(graphics, SpotMapSize, MostSpotShadows, TextureUnits.SpotShadowMap);
        _spotMap.Begin(layer);
        // Pushes the stored depth away a little so that surfaces do not shadow themselves. It is
        // set back after drawing, or later passes would be shifted too.
        graphics.Gl.DepthOffset(2f, 4f);
        FrameValues own = new() { ViewProjection = toMap };
        graphics.Gl.FillUniforms<FrameValues>(_shadowBlock, new ReadOnlySpan<FrameValues>(in own));
        graphics.State.BindUniforms(UniformSlots.Frame, _shadowBlock);
        _shadowPass.DrawDepth();
        graphics.Gl.DepthOffset(0f, 0f);
        // The added matrix turns -1..1 into the 0..1 of texture coordinates and depth: -1 gives
        // -0.5 + 0.5 = 0.
        _values.SpotShadows[layer] = toMap * new Matrix4x4(0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1f);
        return layer;
    }

    /// <summary>A bit for each lamp that reaches the box, the strongest ones if there are more than the settings allow.</summary>
    public uint Reaching(in Bounds box, uint layer)
    {
        uint reaching = 0;
        int count = 0;
        for (int i = 0; i < Count; i++)
        {
            if ((_lamps[i].LayerMask & layer) == 0)
                continue;
            // The gap from the lamp to the nearest point of the box, zero on axes where it lies
            // within. With extent 1 and the lamp 3 from the center along X, the gap is 2, so a
            // range of 2.5 reaches it.
            Vector3 away = Vector3.Max(Vector3.Zero, Vector3.Abs(_positions[i] - box.Center) - box.Extents);
            if (away.LengthSquared() >= _ranges[i] * _ranges[i])
                continue;
            reaching |= 1u << i;
            count++;
        }
        // Extents are half sizes, so this holds for things more than 30 wide or deep.
        if (box.Extents.X > LargeThing || box.Extents.Z > LargeThing)
            return reaching;
        // Removes one lamp per round until the limit is met.
        for (; count > Quality.LightLimit; count--)
            reaching &= ~(1u << Weakest(reaching, box.Center));
        return reaching;
    }

    private int Weakest(uint among, Vector3 at)
    {
        int weakest = 0;
        float least = float.MaxValue;
        for (int i = 0; i < Count; i++)
        {
            if ((among & 1u << i) == 0)
                continue;
            // Brightness falls with the squared distance to the box's center: strength 10 at
            // distance 3 counts 1, and strength 4 at distance 1 counts 2, so the first is dropped.
            // Lamps without end do not fade. On a tie the earlier lamp goes.
            float strength = float.IsFinite(_ranges[i]) ? _strengths[i] / (1f + Vector3.DistanceSquared(_positions[i], at)) : _strengths[i];
            if (strength < least)
                (weakest, least) = (i, strength);
        }
        return weakest;
    }
}
