namespace Drovnik.Engine;

/// <summary>
/// Shadows of the sun in up to four maps, each for a farther and larger part of the view. A map moves in steps of whole texels,
/// so that edges stand still while the camera moves.
/// </summary>
internal sealed class SunShadows(Graphics graphics, DrawList list)
{
    private const int MostCascades = 4;
    /// <summary>Between parts of equal length (0) and parts that grow by a constant factor (1).</summary>
    private const float Growth = 0.75f;
    /// <summary>A thing smaller than this many texels leaves no shadow that could be seen.</summary>
    private const float LeastTexels = 2f;
    /// <summary>Metres from a thing to the end of its shadow, at most.</summary>
    private const float LongestShadow = 45f;
    private const float SlopeBias = 2f;
    /// <summary>The shadowed part of the view begins and ends at whole steps, metres, so that edges stand still while it changes little.</summary>
    private const float Step = 6f;

    private readonly BatchPass _pass = new(graphics, list);
    private readonly uint _block = graphics.Gl.CreateBuffer();
    private ShadowMap? _map;

    /// <summary>Draws the maps for what the camera sees and enters them into the frame's values.</summary>
    public Features Draw(Camera camera, SunLight sun, in Frustum view, ref FrameValues values)
    {
        int cascades = Math.Clamp(Quality.ShadowCascades, 1, MostCascades), size = Math.Clamp(Quality.ShadowMapSize, 128, 8192);
        if (_map == null || _map.Size != size || _map.Layers != cascades)
        {
            _map?.Delete();
            _map = new ShadowMap(graphics, size, cascades, TextureUnits.SunShadowMap);
        }
        (float first, float last) = SolidDepths(camera, view);
        float distance = MathF.Min(Quality.ShadowDistance, camera.ShadowDistance), end = MathF.Min(first + distance, camera.Far);
        last = MathF.Min(last, end);
        graphics.Gl.DepthClamp(true);
        graphics.Gl.DepthOffset(SlopeBias, 2f + sun.ShadowBias * 20f);
        for (int i = 0; i < cascades; i++)
        {
            float from = Split(i, cascades, first, last), to = Split(i + 1, cascades, first, last);
            DrawCascade(i, camera, sun, view, from, to, ref values);
        }
        graphics.Gl.DepthOffset(0f, 0f);
        graphics.Gl.DepthClamp(false);
        values.ShadowRange = new Vector4(end, 1f / MathF.Max(1f, distance * 0.15f), 1f / size, sun.ShadowNormalBias * 3f);
        _map.Bind();
        return Features.SunShadows | (sun.Shadows == ShadowMode.Soft ? Features.SoftShadows : Features.None);
    }

    /// <summary>
    /// Between which depths the camera can see anything solid: from where the steepest ray of the view meets the top of the
    /// highest thing in it, to where the flattest meets the foot of the lowest. The air before them needs no shadow map.
    /// </summary>
    private (float First, float Last) SolidDepths(Camera camera, in Frustum view)
    {
        float highest = -float.MaxValue, lowest = float.MaxValue;
        for (int i = 0; i < list.Count; i++)
        {
            int queue = list.Renderers[i].Record.Batch!.Material.Queue;
            if (queue is <= RenderQueue.Sky or >= RenderQueue.FirstTranslucent || (list.Layers[i] & camera.LayerMask) == 0)
                continue;
            Bounds box = list.Bounds[i];
            float top = box.Center.Y + box.Extents.Y, foot = box.Center.Y - box.Extents.Y;
            if ((top <= highest && foot >= lowest) || !view.Touches(box))
                continue;
            (highest, lowest) = (MathF.Max(highest, top), MathF.Min(lowest, foot));
        }

        SceneObject eye = camera.Owner;
        float near = MathF.Max(camera.Near, 0.3f);
        if (highest < lowest)
            return (near, near + Step);
        float tangent = MathF.Tan(camera.FieldOfView * Numbers.DegToRad / 2f), height = eye.Position.Y;
        float spread = tangent * (MathF.Abs(eye.Up.Y) + camera.Aspect * MathF.Abs(eye.Right.Y));
        float steepest = eye.Forward.Y - spread, flattest = eye.Forward.Y + spread;
        float first = steepest < 0f && height > highest ? (highest - height) / steepest : 0f;
        float last = flattest < 0f && height > lowest ? (lowest - height) / flattest : float.MaxValue;
        return (MathF.Max(MathF.Floor(first / Step) * Step, near), MathF.Ceiling(last / Step) * Step);
    }

    private static float Split(int index, int count, float near, float far)
    {
        if (index == 0)
            return near;
        float share = (float)index / count, first = MathF.Max(near, far * 0.02f);
        return Growth * first * MathF.Pow(far / first, share) + (1f - Growth) * (near + (far - near) * share);
    }

    private void DrawCascade(int index, Camera camera, SunLight sun, in Frustum view, float from, float to, ref FrameValues values)
    {
        (Vector3 center, float radius) = SphereAround(camera, from, to);
        float texel = 2f * radius / _map!.Size;
        Vector3 right = sun.Owner.Right, up = sun.Owner.Up, forward = sun.Owner.Forward;
        float x = MathF.Round(Vector3.Dot(center, right) / texel) * texel, y = MathF.Round(Vector3.Dot(center, up) / texel) * texel;
        float z = Vector3.Dot(center, forward), scale = 1f / radius;
        Matrix4x4 toMap = new(
            right.X * scale, up.X * scale, forward.X * scale, 0f,
            right.Y * scale, up.Y * scale, forward.Y * scale, 0f,
            right.Z * scale, up.Z * scale, forward.Z * scale, 0f,
            -x * scale, -y * scale, -z * scale, 1f);

        _pass.Begin();
        for (int i = 0; i < list.Count; i++)
        {
            Bounds box = list.Bounds[i];
            float size = box.Extents.X + box.Extents.Y + box.Extents.Z;
            if ((list.Layers[i] & camera.LayerMask) == 0 || size < LeastTexels * texel)
                continue;
            if (Vector3.Dot(box.Center, forward) - z > radius + size)
                continue;
            if (MathF.Abs(Vector3.Dot(box.Center, right) - x) > radius + size || MathF.Abs(Vector3.Dot(box.Center, up) - y) > radius + size)
                continue;
            if (!view.Touches(box, forward * LongestShadow))
                continue;
            MeshRenderer renderer = list.Renderers[i];
            Batch batch = renderer.Record.Batch!;
            if (renderer.CastsShadows && batch.Material.Queue is > RenderQueue.Sky and < RenderQueue.FirstTranslucent)
                _pass.Add(i, batch, 0f);
        }
        _map.Begin(index);
        FrameValues own = new() { ViewProjection = toMap };
        graphics.Gl.FillUniforms<FrameValues>(_block, new ReadOnlySpan<FrameValues>(in own));
        graphics.State.BindUniforms(UniformSlots.Frame, _block);
        _pass.DrawDepth();

        Matrix4x4 toTexture = toMap * new Matrix4x4(0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1f);
        if (index > 0)
            values.CascadeEnds[index - 1] = from;
        for (int i = index; i < MostCascades; i++)
            values.CascadeEnds[i] = float.MaxValue;
        values.CascadeTexels[index] = texel;
        switch (index)
        {
            case 0: values.Cascade0 = toTexture; break;
            case 1: values.Cascade1 = toTexture; break;
            case 2: values.Cascade2 = toTexture; break;
            case 3: values.Cascade3 = toTexture; break;
        }
    }

    /// <summary>The smallest sphere around a part of the view; its size does not change while the camera turns.</summary>
    private static (Vector3 Center, float Radius) SphereAround(Camera camera, float from, float to)
    {
        float tangent = MathF.Tan(camera.FieldOfView * Numbers.DegToRad / 2f);
        float slope = tangent * tangent * (1f + camera.Aspect * camera.Aspect);
        float middle = MathF.Min(to, (from + to) * 0.5f * (1f + slope));
        float radius = MathF.Sqrt((to - middle) * (to - middle) + to * to * slope);
        return (camera.Owner.Position + camera.Owner.Forward * middle, MathF.Ceiling(radius * 8f) / 8f);
    }
}
