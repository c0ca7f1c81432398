namespace Drovnik;

/// <summary>
/// The bank of earth round a building on uneven ground: from the top of its foundation out to the ground, whose colours
/// and grain run up to the wall with it.
/// </summary>
public sealed class EarthBank
{
    /// <summary>Metres outwards for each metre of height.</summary>
    private const float Spread = 0.75f;

    /// <summary>Vehicles stand where the bank ends: near the walls, and nearer still at doors and where ore is unloaded.</summary>
    public const float Widest = 2.4f;
    private const float WidestAtDoors = 1.2f;

    /// <summary>Of the foundation that stays in sight above it.</summary>
    private const float BareEdge = 0.12f;
    private const int StepsAtCorner = 4, StepsAlongSide = 4, Columns = 4 * (StepsAtCorner + StepsAlongSide - 1);

    /// <summary>From the wall to the foot: the share of the way out, and that of the height.</summary>
    private static readonly (float Out, float Up)[] Curve = [(0f, 1f), (0.38f, 0.72f), (0.72f, 0.22f), (1f, 0f)];

    private static readonly Vector2[] Corners = [new(1f, 1f), new(1f, -1f), new(-1f, -1f), new(-1f, 1f)];
    private static readonly int[] Indices = BuildIndices();

    private readonly HeightField _ground;
    private readonly BuildingRegistry _buildings;
    private readonly Mesh _mesh = new("Dvk_EarthBank") { IsDynamic = true };
    private readonly Vector3[] _points = new Vector3[Columns * Curve.Length];
    private readonly Vector2[] _uv = new Vector2[Columns * Curve.Length];
    private int _column;

    public EarthBank(SceneObject building, HeightField ground, BuildingRegistry buildings, Material? terrain)
    {
        (_ground, _buildings) = (ground, buildings);
        Renderer = MeshRenderer.Create("Bank", building, _mesh, terrain);
        Renderer.CastsShadows = false;
    }

    public MeshRenderer Renderer { get; }

    /// <summary>Heaps it up anew round a foundation.</summary>
    /// <param name="half">Half the sides of the foundation's top.</param>
    /// <param name="top">Its height over the building's own place.</param>
    public void Lay(BuildingProfile profile, Vector2 half, float top)
    {
        _column = 0;
        for (int corner = 0; corner < Corners.Length; corner++)
        {
            Vector2 from = half * Corners[corner], to = half * Corners[(corner + 1) % Corners.Length];
            for (int i = 0; i < StepsAtCorner; i++)
                AddColumn(profile, from, 90f * (corner + i / (StepsAtCorner - 1f)), top - BareEdge);
            for (int i = 1; i < StepsAlongSide; i++)
                AddColumn(profile, Vector2.Lerp(from, to, (float)i / StepsAlongSide), 90f * (corner + 1), top - BareEdge);
        }
        _mesh.Set(_points, null, _uv, Indices);
        _mesh.RecalculateNormals();
    }

    /// <summary>From a point of the wall down to the ground, in a direction of the building's own.</summary>
    private void AddColumn(BuildingProfile profile, Vector2 wall, float yaw, float top)
    {
        (float x, float z) = MathF.SinCos(yaw * Numbers.DegToRad);
        bool atDoor = profile.CanProduce && z > 0.7f || profile.AcceptsOre && z < -0.7f;
        float widest = atDoor ? WidestAtDoors : Widest, width = 0f, foot = 0f;
        for (int i = 0; i < 3; i++)
        {
            foot = GroundAt(wall + new Vector2(x, z) * width, out _);
            width = Math.Clamp((top - foot) * Spread, 0f, widest);
        }
        while (width > 0f && IsTaken(wall + new Vector2(x, z) * width))
            width -= 0.3f;
        width = MathF.Max(width, 0f);
        foot = MathF.Min(GroundAt(wall + new Vector2(x, z) * width, out _) - 0.05f, top);

        foreach ((float outwards, float up) in Curve)
        {
            Vector2 at = wall + new Vector2(x, z) * (width * outwards);
            GroundAt(at, out Vector3 world);
            _points[_column] = new Vector3(at.X, Numbers.Lerp(foot, top, up), at.Y);
            _uv[_column++] = new Vector2(world.X, world.Z) / _ground.Size + new Vector2(0.5f);
        }
    }

    /// <summary>Relative to the building.</summary>
    private float GroundAt(Vector2 place, out Vector3 world)
    {
        SceneObject building = Renderer.Owner.Parent!;
        world = building.Position + Vector3.Transform(new Vector3(place.X, 0f, place.Y), building.Rotation);
        return _ground.Height(world) - building.Position.Y;
    }

    /// <summary>By a neighbour's floor.</summary>
    private bool IsTaken(Vector2 place)
    {
        GroundAt(place, out Vector3 world);
        return _buildings.PushOut(world.X, world.Z, 0.25f, out _, out _);
    }

    private static int[] BuildIndices()
    {
        List<int> indices = [];
        int rings = Curve.Length;
        for (int column = 0; column < Columns; column++)
            for (int ring = 0; ring < rings - 1; ring++)
            {
                int a = column * rings + ring, b = (column + 1) % Columns * rings + ring;
                indices.AddRange([a, a + 1, b + 1, a, b + 1, b]);
            }
        return [.. indices];
    }
}
