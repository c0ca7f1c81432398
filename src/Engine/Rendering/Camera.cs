namespace Drovnik.Engine;

/// <summary>Looks along its object's forward direction.</summary>
public sealed class Camera : Component
{
    /// <summary>The first running camera without a target of its own.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (Camera camera in Scene.Current.Rendering.Cameras)
                if (camera.Target == null)
                    return camera;
            return null;
        }
    }

    /// <summary>Vertical, degrees.</summary>
    public float FieldOfView { get; set; } = 60f;
    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000f;
    public Color ClearColor { get; set; } = Color.Black;
    public uint LayerMask { get; set; } = uint.MaxValue;
    /// <summary>Cameras draw in this order.</summary>
    public int Depth { get; set; }
    /// <summary>Null draws to the window.</summary>
    public RenderTarget? Target { get; set; }

    public bool Shadows { get; set; } = true;
    /// <summary>For a view of few metres: the sun's shadows end here even if the quality allows more, and are sharper for it.</summary>
    public float ShadowDistance { get; set; } = float.MaxValue;
    public bool PostProcessing { get; set; } = true;
    public bool Hdr { get; set; } = true;
    public bool Multisampling { get; set; } = true;
    public bool Dithering { get; set; }

    public Vector2 PixelSize => Target == null ? Device.ScreenSize : new Vector2(Target.Width, Target.Height);
    public float Aspect => PixelSize.Y <= 0f ? 1f : PixelSize.X / PixelSize.Y;

    /// <summary>From the world to the camera: x right, y up, z forward.</summary>
    public Matrix4x4 View
    {
        get
        {
            Vector3 position = Owner.Position;
            Matrix4x4 turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Owner.Rotation));
            return Matrix4x4.CreateTranslation(-position) * turn;
        }
    }

    /// <summary>Left-handed, depth from -1 (near) to 1 (far).</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float y = 1f / MathF.Tan(FieldOfView * Numbers.DegToRad / 2f), x = y / Aspect;
            float range = Far - Near;
            return new Matrix4x4(x, 0, 0, 0, 0, y, 0, 0, 0, 0, (Far + Near) / range, 1, 0, 0, -2f * Far * Near / range, 0);
        }
    }

    /// <summary>Through a point of the screen in pixels, y up.</summary>
    public Ray ScreenRay(Vector2 point)
    {
        Vector2 size = PixelSize;
        float tangent = MathF.Tan(FieldOfView * Numbers.DegToRad / 2f);
        Vector3 local = new(
            (point.X / size.X * 2f - 1f) * tangent * Aspect, (point.Y / size.Y * 2f - 1f) * tangent, 1f);
        return new Ray(Owner.Position, Vector3.Normalize(Vector3.Transform(local, Owner.Rotation)));
    }

    /// <summary>Pixels from the lower left corner; z is the distance ahead, negative behind the camera.</summary>
    public Vector3 WorldToScreen(Vector3 world)
    {
        Vector3 viewport = WorldToViewport(world);
        Vector2 size = PixelSize;
        return new(viewport.X * size.X, viewport.Y * size.Y, viewport.Z);
    }

    /// <summary>0 to 1 across the picture; z as in <see cref="WorldToScreen"/>.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        Vector3 local = Vector3.Transform(world - Owner.Position, Quaternion.Inverse(Owner.Rotation));
        float tangent = MathF.Tan(FieldOfView * Numbers.DegToRad / 2f);
        float depth = MathF.Abs(local.Z) < 1e-6f ? 1e-6f : local.Z;
        return new(local.X / (depth * tangent * Aspect) * 0.5f + 0.5f, local.Y / (depth * tangent) * 0.5f + 0.5f, local.Z);
    }

    /// <summary>Whether any part of the box may be in the picture.</summary>
    public bool Sees(Bounds box) => Frustum.Of(View * Projection).Touches(box);

    protected override void OnEnabled() => Owner.Scene.Rendering.Cameras.Add(this);
    protected override void OnDisabled() => Owner.Scene.Rendering.Cameras.Remove(this);
}

/// <summary>The six planes around what a camera or a shadow map sees.</summary>
public readonly struct Frustum
{
    private readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    private Frustum(in Matrix4x4 m)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        (_left, _right, _bottom, _top, _near, _far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    public static Frustum Of(in Matrix4x4 viewProjection) => new(viewProjection);

    public bool Touches(in Bounds box) => Touches(box, Vector3.Zero);

    /// <summary>Whether a box comes into view on its way along <paramref name="path"/>.</summary>
    public bool Touches(in Bounds box, Vector3 path) =>
        Inside(_left, box, path) && Inside(_right, box, path) && Inside(_bottom, box, path) && Inside(_top, box, path)
        && Inside(_near, box, path) && Inside(_far, box, path);

    private static bool Inside(Vector4 plane, in Bounds box, Vector3 path)
    {
        Vector3 normal = new(plane.X, plane.Y, plane.Z);
        return Vector3.Dot(normal, box.Center) + Vector3.Dot(Vector3.Abs(normal), box.Extents) + MathF.Max(0f, Vector3.Dot(normal, path)) + plane.W >= 0f;
    }
}
