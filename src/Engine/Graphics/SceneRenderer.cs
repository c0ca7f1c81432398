/*
 * Draws the cameras of a scene one after another and the interface on top. The renderers are
 * gathered into one list; each camera then finds its sun, fills the lamps, draws the sun's
 * shadows, collects what it sees, draws solid batches and translucent runs, and has the picture
 * finished. Solid and translucent things share one instance buffer that is filled and sent before
 * the first surface is drawn. The list, the batches, the sorting arrays and the sun are fields
 * that the next camera overwrites, so cameras cannot be interleaved.
 */
using System.Diagnostics;

namespace Drovnik.Engine;

/// <summary>Draws a scene: shadows, solid things front to back, translucent ones back to front, the finished picture, the interface.</summary>
internal sealed class SceneRenderer
{
    private readonly Graphics _graphics;
    private readonly DrawList _list = new();
    /// <summary>
    /// Holds the visible solid things by batch, and the instances of solid and translucent things
    /// alike.
    /// </summary>
    private readonly BatchPass _pass;
    private readonly SunShadows _sunShadows;
    private readonly LampBlock _lamps;
    private readonly uint _frameBlock;
    private readonly PictureFinisher _finisher;
    /// <summary>
    /// A copy to sort, so that the scene's own list keeps its order.
    /// </summary>
    private readonly List<Camera> _cameras = [];

    /// <summary>
    /// Runs parallel to _translucent: the key at a place belongs to the list index at the same
    /// place. Entries from _translucentCount on are left over from earlier cameras.
    /// </summary>
    private ulong[] _translucentKeys = new ulong[256];
    private int[] _translucent = new int[256];
    private int _translucentCount;
    /// <summary>
    /// The current camera's sun, set before Write reads it for the instance flags.
    /// </summary>
    private SunLight? _sun;
    /// <summary>
    /// Serves the count of material switches only; Use is called for each draw regardless.
    /// </summary>
    private GpuMaterial? _lastMaterial;

    public SceneRenderer(Graphics graphics)
    {
        _graphics = graphics;
        _pass = new BatchPass(graphics, _list);
        _sunShadows = new SunShadows(graphics, _list);
        _lamps = new LampBlock(graphics, _list);
        _frameBlock = graphics.Gl.CreateBuffer();
        _finisher = new PictureFinisher(graphics);
        Flat = new FlatDrawing(graphics);
    }

    public FlatDrawing Flat { get; }

    /// <summary>Everything that the window shows, onto frame buffer 0.</summary>
    public void Draw(Scene scene, int width, int height)
    {
        long start = Stopwatch.GetTimestamp();
        _graphics.Counted = default;
        _graphics.DeleteOrphans();
        _list.Gather(scene.Rendering.Renderers);
        _cameras.Clear();
        _cameras.AddRange(scene.Rendering.Cameras);
        // False sorts before true, so cameras with a target come first and window cameras can show
        // those pictures in the same frame. Within each group the lower Depth is drawn first;
        // List.Sort is not stable, so equal depths have no promised order.
        _cameras.Sort(static (a, b) => (a.Target == null, a.Depth).CompareTo((b.Target == null, b.Depth)));
        bool windowDrawn = false;
        foreach (Camera camera in _cameras)
        {
            Draw(camera, scene, width, height);
            windowDrawn |= camera.Target == null;
        }
        // With no window camera nothing has covered the window yet, and the interface would be
        // drawn over whatever the buffer holds.
        if (!windowDrawn)
            ClearWindow(width, height);
        Flat.Begin(width, height);
        CanvasPainter.Draw(scene, Flat);
        Flat.End();
        // Processor time for the whole method, not the time the graphics card needs.
        _graphics.Counted.Submitting = (float)Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>One camera into its own target, now.</summary>
    public void Draw(Camera camera, Scene scene)
    {
        // This overload can be called outside the frame's loop, so it gathers for itself. The
        // camera must have a target; null throws here.
        _list.Gather(scene.Rendering.Renderers);
        Draw(camera, scene, camera.Target!.Width, camera.Target.Height);
    }

    private void Draw(Camera camera, Scene scene, int width, int height)
    {
        // The target's own size wins over the window size that the frame's loop passes for all
        // cameras.
        if (camera.Target is { } target)
            (width, height) = (target.Width, target.Height);
        if (width <= 0 || height <= 0)
            return;
        FrameValues values = FrameValues.Of(camera);
        Frustum view = Frustum.Of(values.ViewProjection);
        // Comes before the lamps, which are filled with the chosen sun in hand.
        _sun = FindSun(scene, camera);
        Features light = _lamps.Fill(scene.Rendering.Lights, camera, _sun, view);
        // Must precede FillUniforms below, because the sun and its shadow maps are entered into
        // values by reference.
        if (_sun != null)
            light |= DrawSun(camera, _sun, view, ref values);

        Framebuffer picture = _finisher.SceneFor(camera, width, height);
        // Bound only now, since drawing the sun's shadow maps binds another frame buffer and
        // viewport.
        picture.Bind();
        // In OpenGL a clear obeys the write masks, so the rules are applied before it.
        _graphics.State.Apply(DrawRules.Solid);
        _graphics.Gl.Clear(camera.ClearColor.ToLinear());
        _graphics.Gl.FillUniforms<FrameValues>(_frameBlock, new ReadOnlySpan<FrameValues>(in values));
        // The shadow pass puts its own block into this same slot, so the camera's has to be bound
        // after it.
        _graphics.State.BindUniforms(UniformSlots.Frame, _frameBlock);
        DrawSurfaces(camera, values, view, light);
        // Finish reads the picture as a texture, so its samples must be resolved by then.
        picture.Resolve();
        _finisher.Finish(picture, camera, scene, width, height);
    }

    private static SunLight? FindSun(Scene scene, Camera camera)
    {
        // The first sun in the list that shines and shares a layer with the camera is taken; later
        // ones are not considered.
        foreach (Light light in scene.Rendering.Lights)
            if (light is SunLight { Intensity: > 0f } sun && (sun.LayerMask & camera.LayerMask) != 0)
                return sun;
        return null;
    }

    /// <summary>
    /// Returns the features that the surface programs need for this sun. Shadows take the consent
    /// of the light, the camera and the quality settings; a cookie that is gone counts as none.
    /// </summary>
    private Features DrawSun(Camera camera, SunLight sun, in Frustum view, ref FrameValues values)
    {
        values.SetSun(sun);
        Features light = Features.None;
        if (sun.Shadows != ShadowMode.None && camera.Shadows && Quality.SunShadows)
            light |= _sunShadows.Draw(camera, sun, view, ref values);
        if (sun.Cookie is { IsGone: false } cookie)
        {
            GpuTexture.Bind(cookie, TextureUnits.SunCookie, _graphics);
            light |= Features.Cookie;
        }
        return light;
    }

    private void DrawSurfaces(Camera camera, in FrameValues values, in Frustum view, Features light)
    {
        Collect(camera, values, view);
        List<Batch> batches = _pass.Batches;
        // Nearest first within a queue, so that the depth test can reject hidden pixels before
        // they are shaded.
        batches.Sort(static (a, b) => a.Material.Queue != b.Material.Queue ? a.Material.Queue.CompareTo(b.Material.Queue) : a.Nearest.CompareTo(b.Nearest));
        // Sorts the keys and carries the list indices along, within the filled part only.
        Array.Sort(_translucentKeys, _translucent, 0, _translucentCount);
        foreach (Batch batch in batches)
        {
            // Instances are written in drawing order, so a batch needs just its start and count.
            // Batches of 3 and 2 members start at 0 and 3, and the translucent ones follow from 5.
            batch.First = _pass.Instances.Count;
            GpuMaterial material = GpuMaterial.Of(batch.Material, _graphics);
            foreach (int member in batch.Members)
                Write(member, material);
        }
        int firstTranslucent = _pass.Instances.Count;
        for (int i = 0; i < _translucentCount; i++)
            Write(_translucent[i], GpuMaterial.Of(_list.Renderers[_translucent[i]].Record.Batch!.Material, _graphics));
        _pass.Instances.Send();

        foreach (Batch batch in batches)
            Draw(batch, batch.First, batch.Count, light);
        // Joins neighbours of the same batch into one draw. Only neighbours, because the
        // back-to-front order must hold: batches A, A, B, A make three draws.
        for (int i = 0; i < _translucentCount;)
        {
            Batch batch = _list.Renderers[_translucent[i]].Record.Batch!;
            int end = i + 1;
            while (end < _translucentCount && _list.Renderers[_translucent[end]].Record.Batch == batch)
                end++;
            Draw(batch, firstTranslucent + i, end - i, light);
            i = end;
        }
    }

    private void Draw(Batch batch, int first, int count, Features light)
    {
        GpuMesh mesh = GpuMesh.Of(batch.Mesh, _graphics);
        GpuMaterial material = GpuMaterial.Of(batch.Material, _graphics);
        material.Use(light, batch.Mirrored);
        if (material != _lastMaterial)
            _graphics.Counted.MaterialSwitches++;
        _lastMaterial = material;
        _pass.Instances.Draw(mesh, first, count);
        _graphics.Counted.Batches++;
    }

    private void Collect(Camera camera, in FrameValues values, in Frustum view)
    {
        _pass.Begin();
        _translucentCount = 0;
        // Distance below is depth along the view direction, not the straight line to the eye.
        Vector3 eye = values.CameraPosition.AsVector3(), forward = values.CameraForward.AsVector3();
        for (int i = 0; i < _list.Count; i++)
        {
            if ((_list.Layers[i] & camera.LayerMask) == 0 || !view.Touches(_list.Bounds[i]))
                continue;
            MeshRenderer renderer = _list.Renderers[i];
            renderer.WasVisible = true;
            _graphics.Counted.VisibleRenderers++;
            Batch batch = renderer.Record.Batch!;
            float distance = Vector3.Dot(_list.Bounds[i].Center - eye, forward);
            if (batch.Material.Queue >= RenderQueue.FirstTranslucent)
                AddTranslucent(i, batch.Material.Queue, renderer.SortingOrder, distance);
            else
                _pass.Add(i, batch, distance);
        }
    }

    /// <summary>The key sorts by queue, then by order, then the farthest first.</summary>
    private void AddTranslucent(int member, int queue, int order, float distance)
    {
        // Both arrays grow together, from 256 to 512 and so on, to stay parallel.
        if (_translucentCount == _translucent.Length)
        {
            Array.Resize(ref _translucent, _translucentCount * 2);
            Array.Resize(ref _translucentKeys, _translucentCount * 2);
        }
        // The bits of floats from zero up rise with their value, so inverting them puts the
        // farthest first: 2 gives BFFFFFFF, which sorts before C07FFFFF for 1. Negative depths are
        // raised to 0, as their sign bit would break that order.
        uint near = ~BitConverter.SingleToUInt32Bits(MathF.Max(0f, distance));
        // Shifts the signed order into 0 to 65535, so that -1 becomes 32767 and sorts before 0 at
        // 32768.
        ulong place = (ulong)(ushort)(Math.Clamp(order, short.MinValue, short.MaxValue) + 32768);
        // Queue in bits 48 to 63, order in 32 to 47, depth below. The queue has to fit 16 bits,
        // since higher ones are shifted out.
        _translucentKeys[_translucentCount] = (ulong)(uint)queue << 48 | place << 32 | near;
        _translucent[_translucentCount++] = member;
    }

    /// <summary>
    /// Appends one instance. The order of calls decides its index, which the draw ranges rely on.
    /// </summary>
    private void Write(int member, GpuMaterial material)
    {
        MeshRenderer renderer = _list.Renderers[member];
        ref DrawRecord record = ref renderer.Record;
        ref Instance instance = ref _pass.Instances.Add();
        instance.Row0 = record.Row0;
        instance.Row1 = record.Row1;
        instance.Row2 = record.Row2;
        instance.Color = renderer.ColorOverride == null ? material.BaseColor : record.Tint;
        uint layer = _list.Layers[member];
        instance.Lamps = _lamps.Count == 0 ? 0u : _lamps.Reaching(record.Bounds, layer);
        // The sun shares a layer with the camera but perhaps not with this thing, so its mask is
        // tested again here.
        instance.Flags = (_sun != null && (_sun.LayerMask & layer) != 0 ? Instance.SunReaches : 0u) | (renderer.ReceivesShadows ? Instance.ReceivesShadows : 0u);
    }

    private void ClearWindow(int width, int height)
    {
        _graphics.Gl.BindFramebuffer(0);
        _graphics.Gl.Viewport(0, 0, width, height);
        _graphics.State.Apply(DrawRules.Solid);
        _graphics.Gl.Clear(new Vector4(0, 0, 0, 1));
    }
}
