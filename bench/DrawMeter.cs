/*
 * Times the same moving picture drawn in two ways and prints the ratio. Stage builds the scene and
 * moves its objects for the engine; BareLoop takes camera, sun, material and meshes from it but
 * writes its own instances and issues its own draw calls. Stage must therefore exist first, and
 * BareLoop also gathers the scene's renderers once to work out the shadows. Rounds alternate
 * between the two, and each side keeps its own clock, advanced by 1/60 s a frame.
 */
using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// Two thousand moving things of sixty meshes, drawn by the engine and by a bare loop: the same triangles, instanced, in the same
/// passes with the same shaders, but without scene, culling, sorting and state rules. The engine may need half as much again.
/// </summary>
internal static class DrawMeter
{
    private const int Things = 2000, Meshes = 60, Frames = 60, Rounds = 5;

    public static void Run()
    {
        Quality.FrameRate = 0;
        using WindowHost host = new("Drawing", 1280, 720, visible: false);
        (Quality.RenderScale, Quality.Samples) = (0.75f, 1); // not the pixels are measured, but what comes before them
        (Quality.ShadowCascades, Quality.ShadowMapSize, Quality.ShadowDistance) = (1, 1024, 120f);
        RenderSettings.Fog = false;
        Stage stage = new(host);
        BareLoop bare = new(host, stage);
        List<double> engineTimes = [], bareTimes = [];
        for (int round = 0; round <= Rounds; round++)
        {
            // Moving the objects belongs to the engine's time, because the bare loop also computes
            // all places within its Draw.
            double engine = Time(() => { stage.Move(); host.Step(1f / 60f); });
            double simple = Time(bare.Draw);
            if (round == 0)
                continue; // compiles and uploads
            engineTimes.Add(engine);
            bareTimes.Add(simple);
        }
        double ours = Median(engineTimes), theirs = Median(bareTimes);
        FrameStatistics last = FrameStatistics.Last;
        Console.WriteLine($"{Device.GpuName}: {last.VisibleRenderers} things, {last.Triangles} triangles in {last.DrawCalls} draw calls, {last.ShadowCasters} cast shadows");
        Console.WriteLine($"engine {ours:0.00} ms a frame, bare loop {theirs:0.00} ms: {ours / theirs:0.00} times as long");
        Console.WriteLine($"main thread {last.MainThread:0.00} ms, of it submitting {last.Submitting:0.00} ms; {last.AllocatedBytes} bytes allocated in the last frame");
    }

    /// <summary>
    /// Wall time per frame, averaged over 60 frames, so a single slow frame is spread over its
    /// round rather than shown.
    /// </summary>
    private static double Time(Action frame)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++)
            frame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
    }

    /// <summary>
    /// With five rounds this takes the third of the sorted times, so one disturbed round can't
    /// shift the result far.
    /// </summary>
    private static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);

    /// <summary>Where a thing is at a moment; both ways of drawing move it alike.</summary>
    private static (Vector3 At, Quaternion Turn) Place(int thing, float time)
    {
        // A field of 50 columns and 40 rows around the origin; thing / 50 is a whole division
        // before it becomes a float. Thing 123 is in column 23, row 2, at x = -1.5 * 1.4 = -2.1
        // and z = -17.5 * 1.4 = -24.5.
        float column = thing % 50, row = thing / 50;
        return (new Vector3((column - 24.5f) * 1.4f, 0.5f + 0.3f * MathF.Sin(time + thing), (row - 19.5f) * 1.4f), Numbers.Yaw(thing * 7f + time * 40f));
    }

    private static Mesh Shape(int number)
    {
        MeshBuilder builder = new();
        // The two varying arguments repeat after 40 numbers: shape 40 gets the same 1.2 and 12 as
        // shape 0. It is still a mesh of its own, so there are 60 meshes to draw either way.
        builder.Cylinder((1, 1.2 + number % 5 * 0.1, 1), (0, 0, 0), 12 + number % 8, 1, 2);
        return builder.ToMesh($"Shape {number}");
    }

    /// <summary>The things as scene objects.</summary>
    private sealed class Stage
    {
        private readonly SceneObject[] _things = new SceneObject[Things];
        private float _time;

        public Stage(WindowHost host)
        {
            Camera = new SceneObject("Camera").Add<Camera>();
            Camera.Owner.Place(new Vector3(0, 45, -55), Numbers.Euler(40, 0, 0));
            Sun = new SceneObject("Sun").Add<SunLight>();
            Sun.Owner.Euler = new Vector3(50, 30, 0);
            Sun.Shadows = ShadowMode.Soft;
            Material = new Material("Shapes", Shader.Lit);
            Shapes = [.. Enumerable.Range(0, Meshes).Select(Shape)];
            // Thing i wears shape i % 60. BareLoop.Draw groups its instances by the same rule,
            // which is what makes both pictures hold the same triangles.
            for (int i = 0; i < Things; i++)
                _things[i] = MeshRenderer.Create("Thing", null, Shapes[i % Meshes], Material).Owner;
            host.Step(0f);
        }

        public Camera Camera { get; }
        public SunLight Sun { get; }
        public Material Material { get; }
        public Mesh[] Shapes { get; }

        public void Move()
        {
            _time += 1f / 60f;
            for (int i = 0; i < Things; i++)
            {
                (Vector3 at, Quaternion turn) = Place(i, _time);
                _things[i].LocalPosition = at;
                _things[i].LocalRotation = turn;
            }
        }
    }

    /// <summary>
    /// Draws the Stage's things directly through the graphics layer, in one shadow pass and one
    /// colour pass. Camera, sun and shadow values are computed once in the constructor and then
    /// only uploaded, which holds as long as neither camera nor sun moves.
    /// </summary>
    private sealed class BareLoop
    {
        private readonly WindowHost _host;
        private readonly Stage _stage;
        private readonly Graphics _graphics;
        private readonly InstanceBuffer _instances;
        private readonly ShadowMap _map;
        private readonly PictureFinisher _finisher;
        private readonly uint _mapBlock, _frameBlock;
        private readonly FrameValues _mapValues, _frameValues;
        private readonly Features _light;
        private float _time;

        public BareLoop(WindowHost host, Stage stage)
        {
            (_host, _stage, _graphics) = (host, stage, host.Graphics);
            _instances = new InstanceBuffer(_graphics);
            _finisher = new PictureFinisher(_graphics);
            _map = new ShadowMap(_graphics, Quality.ShadowMapSize, 1, TextureUnits.SunShadowMap);
            (_mapBlock, _frameBlock) = (_graphics.Gl.CreateBuffer(), _graphics.Gl.CreateBuffer());
            FrameValues values = FrameValues.Of(stage.Camera);
            values.SetSun(stage.Sun);
            DrawList things = new(); // the shadowed part of the view depends on what stands in it
            things.Gather(Scene.Current.Rendering.Renderers);
            // Draw fills in the shadow part of values through the ref, so the copy into
            // _frameValues has to come after it. The features it returns are those the material is
            // later used with.
            _light = new SunShadows(_graphics, things).Draw(stage.Camera, stage.Sun, Frustum.Of(values.ViewProjection), ref values);
            _frameValues = values;
            // The matrix halves and shifts, taking -1 to 0 and 1 to 1 on each axis; its inverse
            // takes 0 back to -1. Multiplying Cascade0 by it turns texture coordinates into the
            // clip space that the shadow pass needs as its view projection.
            Matrix4x4.Invert(new Matrix4x4(0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1f), out Matrix4x4 fromTexture);
            _mapValues = new FrameValues { ViewProjection = values.Cascade0 * fromTexture };
        }

        public void Draw()
        {
            GlDevice gl = _graphics.Gl;
            _time += 1f / 60f;
            _instances.Clear();
            // Writes all things of mesh 0 (0, 60, 120 and so on), then those of mesh 1. DrawShapes
            // finds each mesh's instances by this order alone, so the two must change together.
            for (int mesh = 0; mesh < Meshes; mesh++)
                for (int i = mesh; i < Things; i += Meshes)
                    Write(i);
            // One upload serves both passes, since the shadow pass and the colour pass draw the
            // same instances.
            _instances.Send();

            _map.Begin(0);
            // Clamped depth keeps casters in front of the near plane from being clipped away, and
            // the offset keeps lit surfaces from shadowing themselves. Both must be switched off
            // again before the colour pass, which shares this state.
            gl.DepthClamp(true);
            gl.DepthOffset(2f, 3f);
            gl.FillUniforms<FrameValues>(_mapBlock, new ReadOnlySpan<FrameValues>(in _mapValues));
            _graphics.State.BindUniforms(UniformSlots.Frame, _mapBlock);
            _graphics.State.Use(_graphics.Programs.Get("shadow", Features.None));
            DrawShapes();
            gl.DepthOffset(0f, 0f);
            gl.DepthClamp(false);
            _map.Bind();

            Framebuffer picture = _finisher.SceneFor(_stage.Camera, 1280, 720);
            picture.Bind();
            gl.Clear(Vector4.Zero);
            gl.FillUniforms<FrameValues>(_frameBlock, new ReadOnlySpan<FrameValues>(in _frameValues));
            _graphics.State.BindUniforms(UniformSlots.Frame, _frameBlock);
            GpuMaterial.Of(_stage.Material, _graphics).Use(_light, mirrored: false);
            DrawShapes();
            // The picture is resolved before the finisher reads it, and shown only after that.
            picture.Resolve();
            _finisher.Finish(picture, _stage.Camera, Scene.Current, 1280, 720);
            _host.Show();
        }

        /// <summary>
        /// Matrix4x4 works with row vectors, so each instance row is a column of m, with the
        /// position as its fourth value: world x is the dot product of Row0 and (x, y, z, 1).
        /// Without a turn Row0 would be (1, 0, 0, at.X).
        /// </summary>
        private void Write(int thing)
        {
            (Vector3 at, Quaternion turn) = Place(thing, _time);
            Matrix4x4 m = Matrix4x4.CreateFromQuaternion(turn);
            ref Instance instance = ref _instances.Add();
            instance.Row0 = new Vector4(m.M11, m.M21, m.M31, at.X);
            instance.Row1 = new Vector4(m.M12, m.M22, m.M32, at.Y);
            instance.Row2 = new Vector4(m.M13, m.M23, m.M33, at.Z);
            instance.Color = Vector4.One;
            instance.Flags = Instance.SunReaches | Instance.ReceivesShadows;
        }

        private void DrawShapes()
        {
            int first = 0;
            for (int mesh = 0; mesh < Meshes; mesh++)
            {
                // The number of things whose index leaves the remainder mesh, rounded up: mesh 19
                // has 2040 / 60 = 34 and mesh 20 has 2039 / 60 = 33. Twenty meshes of 34 and forty
                // of 33 make up the 2000.
                int count = (Things - mesh + Meshes - 1) / Meshes;
                _instances.Draw(GpuMesh.Of(_stage.Shapes[mesh], _graphics), first, count);
                first += count;
            }
        }
    }
}
