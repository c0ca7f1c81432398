/*
 * Draws small scenes with a hidden WindowHost and checks the result, mostly by the pixel in the
 * middle of a 32 by 32 picture. The host is a field initialiser, so it exists before the
 * constructor turns fog off and makes the camera with its render target. Tests about the window
 * itself take that target away and let the host run frames instead. Add and Box supply
 * flat-coloured cubes, whose mesh names also serve to find their renderers again.
 */
namespace Drovnik.Engine.Tests;

/// <summary>Small pictures, drawn and read back.</summary>
public sealed class PictureTests : IDisposable
{
    private const int Size = 32;

    private readonly WindowHost _host = new("Tests", Size, Size, visible: false);
    private readonly Camera _camera;

    public PictureTests()
    {
        RenderSettings.Fog = false;
        _camera = new SceneObject("Camera").Add<Camera>();
        _camera.Target = new RenderTarget("Picture", Size, Size);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Row 16, column 16: 16 * 32 + 16 = 528.
    /// </summary>
    private Color32 Middle() => _host.Picture(_camera)![Size / 2 * Size + Size / 2];

    [Fact]
    public void Near_things_cover_far_ones_and_the_sky_covers_nothing()
    {
        Add(Box(4f), Color.Hex(0xff0000), new Vector3(0, 0, 20));
        // The front faces stand 18 and 180 away with half sizes of 2 and 20, so both cover the
        // same part of the view and depth alone decides which is seen.
        Add(Box(40f), Color.Hex(0x0000ff), new Vector3(0, 0, 200));
        Material sky = new("Sky", Shader.Unlit) { Queue = RenderQueue.Sky };
        sky.SetColor("_BaseColor", Color.Hex(0x00ff00));
        sky.SetFloat("_ZWrite", 0f);
        // The walls are 88 away, nearer than the front of the blue box at 180. Blue can show only
        // if the sky takes no part in the depth comparison.
        MeshRenderer dome = MeshRenderer.Create("Dome", null, Box(-176f), sky);

        Assert.Equal(new Color32(255, 0, 0), Middle());
        Scene.Current.Rendering.Renderers.First(r => r.Mesh!.Name == "Box 4").Enabled = false;
        Assert.Equal(new Color32(0, 0, 255), Middle());
        Scene.Current.Rendering.Renderers.First(r => r.Mesh!.Name == "Box 40").Enabled = false;
        Assert.Equal(new Color32(0, 255, 0), Middle());
        Assert.True(dome.WasVisible);
    }

    [Fact]
    public void A_window_that_is_drawn_larger_keeps_no_picture_of_its_old_sizes()
    {
        Vector2 before = Device.ScreenSize;
        _camera.Target = null;
        // Surfaces that exist already are left out of the count, so that it holds just what the
        // resizing makes.
        List<DrawnSurface> others = Surfaces();
        int most = 0;
        for (int size = Size; size < Size + 20; size++)
        {
            Device.ScreenSize = new Vector2(size);
            _host.Step(0.01f);
            most = Math.Max(most, Surfaces().Except(others).Count());
        }
        Device.ScreenSize = before;
        // Twenty sizes are drawn. Keeping the old surfaces would bring the count towards twenty,
        // and none at all would mean that nothing was measured.
        Assert.InRange(most, 1, 3);

        static List<DrawnSurface> Surfaces()
        {
            List<DrawnSurface> all = [];
            AssetRegistry.CopyTo(all);
            return all;
        }
    }

    [Fact]
    public void Faces_are_seen_from_outside_only_also_when_mirrored()
    {
        MeshRenderer box = Add(Box(4f), Color.White, Vector3.Zero);
        // The camera is at the origin, inside the box, and looks at the backs of its faces.
        Assert.Equal(0, Middle().R);
        box.Owner.Position = new Vector3(0, 0, 10);
        Assert.Equal(255, Middle().R);
        // A scale of -1 on one axis reverses the winding of the triangles, so culling has to take
        // the sign of the scale into account.
        box.Owner.LocalScale = new Vector3(-1, 1, 1);
        Assert.Equal(255, Middle().R);
        box.Owner.Position = Vector3.Zero;
        Assert.Equal(0, Middle().R);
    }

    [Fact]
    public void Translucent_things_are_laid_over_by_queue_then_order_then_farthest_first()
    {
        // Both colours have an alpha of 1, so whichever box is drawn last hides the other
        // completely and the middle pixel tells the order.
        MeshRenderer near = Add(Box(4f), new Color(1, 0, 0, 1), new Vector3(0, 0, 10), RenderQueue.Transparent);
        MeshRenderer far = Add(Box(4f), new Color(0, 1, 0, 1), new Vector3(0, 0, 20), RenderQueue.Transparent);
        Assert.Equal(new Color32(255, 0, 0), Middle());
        // The order outranks distance: the far box is now drawn last.
        far.SortingOrder = 1;
        Assert.Equal(new Color32(0, 255, 0), Middle());
        // The queue outranks the order, though the far box still has the higher one.
        near.Material!.Queue = RenderQueue.Transparent + 1;
        Assert.Equal(new Color32(255, 0, 0), Middle());
    }

    [Fact]
    public void An_override_takes_the_place_of_the_base_colour_until_it_is_removed()
    {
        MeshRenderer box = Add(Box(4f), Color.Hex(0x336699), new Vector3(0, 0, 10));
        box.ColorOverride = Color.Hex(0x804020);
        Assert.Equal(new Color32(0x80, 0x40, 0x20), Middle());
        box.ColorOverride = null;
        Assert.Equal(new Color32(0x33, 0x66, 0x99), Middle());
    }

    [Theory]
    [InlineData(10f, 60f)]
    [InlineData(300f, 2f)] // farther above the ground than shadows reach
    public void The_sun_lights_what_it_reaches_and_leaves_the_rest_in_shadow(float height, float fieldOfView)
    {
        // Pitched by 90 degrees the camera looks straight down. The top of the ground is at y = 0,
        // since the box of 20 has its centre at -10.
        _camera.Owner.Place(new Vector3(0, height, 0), Numbers.Euler(90, 0, 0));
        _camera.FieldOfView = fieldOfView;
        SunLight sun = new SceneObject("Sun").Add<SunLight>();
        sun.Owner.Euler = new Vector3(60, 0, 0);
        Material ground = new("Ground", Shader.Lit);
        MeshRenderer.Create("Ground", null, Box(20f), ground, new Vector3(0, -10, 0));
        byte lit = Middle().R;
        // The value without shadows is the measure. Turning them on may change it by 1 at most, so
        // the ground must not shade itself.
        sun.Shadows = ShadowMode.Soft;
        Assert.InRange(Middle().R, lit - 1, lit + 1);
        // The light falls at 60 degrees, so the ray that ends at the origin passes height 12 at z
        // = -12 / tan 60, about -6.9, close to the middle of the roof.
        MeshRenderer.Create("Roof", null, Box(4f), ground, new Vector3(0, 12, -7)); // beside the view, in the sun's way
        // At least 1, as shade is not black here, and at most two thirds of the lit value.
        Assert.InRange(Middle().R, 1, lit * 2 / 3);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        _camera.Target = null;
        new SceneObject("Sun").Add<SunLight>().Shadows = ShadowMode.Soft;
        new SceneObject("Lamp").Add<PointLight>();
        // Ten columns from x = -5 to 4 and five rows from y = 0 to 4, with opaque and transparent
        // boxes taking turns.
        for (int i = 0; i < 50; i++)
            Add(Box(1f), Color.White, new Vector3(i % 10 - 5, i / 10, 10), i % 2 == 0 ? RenderQueue.Opaque : RenderQueue.Transparent);
        new SceneObject("Watch").Add<FrameWatch>();
        _host.Run();
        Assert.Equal(0, FrameStatistics.Last.AllocatedBytes);
        Assert.Equal(50, FrameStatistics.Last.VisibleRenderers);
    }

    private sealed class FrameWatch : Component
    {
        protected override void Update()
        {
            // The statistics read after Run are those of the last frame, so what the first frames
            // allocate doesn't count.
            if (Time.Frame == 20)
                Host.Quit();
        }
    }

    private static MeshRenderer Add(Mesh mesh, Color colour, Vector3 at, int queue = RenderQueue.Opaque)
    {
        // A material of its own for each box lets a test change the queue of one without touching
        // the others.
        Material material = new("Flat", Shader.Unlit) { Queue = queue };
        material.SetColor("_BaseColor", colour);
        return MeshRenderer.Create(mesh.Name, null, mesh, material, at);
    }

    /// <summary>A negative size turns the faces inwards.</summary>
    private static Mesh Box(float size)
    {
        // The three bits of i choose the side on x, y and z. For size 4, i = 5 is binary 101 and
        // gives (2, -2, 2). A negative size swaps the sides on all three axes, and that reverses
        // the winding.
        Vector3[] corners = [.. Enumerable.Range(0, 8).Select(i => new Vector3(i & 1, i >> 1 & 1, i >> 2) * size - new Vector3(size / 2f))];
        // Two triangles for each of the six sides, as numbers into corners. The order of the three
        // decides which side is seen.
        int[] faces = [0, 2, 3, 0, 3, 1, 5, 7, 6, 5, 6, 4, 4, 6, 2, 4, 2, 0, 1, 3, 7, 1, 7, 5, 2, 6, 7, 2, 7, 3, 4, 0, 1, 4, 1, 5];
        int[] indices = faces;
        // The sky test finds its boxes by "Box 4" and "Box 40", so this format must stay.
        Mesh mesh = new($"Box {size}");
        mesh.Set(corners, null, null, indices);
        return mesh;
    }
}
