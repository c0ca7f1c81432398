namespace Drovnik;

/// <summary>
/// The veil over the ground that the viewer doesn't see: a mesh over the cells of his vision field, refilled in
/// place, whose texture coordinate is the density of the fog. Clear ground has no triangles.
/// </summary>
internal sealed class FogShroud : IDisposable
{
    private const float ExploredDensity = 0.55f;

    /// <summary>The density from which on nobody has seen the place.</summary>
    private const float Unknown = 0.98f;

    /// <summary>How far the fog lifts or falls from one drawing to the next, some eight times a second.</summary>
    private const float FadeStep = 0.2f;

    private readonly HeightField _ground;
    private readonly SceneObject _root;
    private readonly Mesh _mesh = new("Dvk_Shroud") { IsDynamic = true };
    private readonly FogBorder _border = new();
    private readonly Texture _ramp;
    private readonly Color?[] _shades;
    private readonly List<MeshRenderer> _others = [];

    // By corner of the vision field: one more a side than it has cells.
    private float[] _heights = [];
    private float[] _density = [];
    private int[] _vertex = [];

    private Vector3[] _vertices = new Vector3[4096];
    private Vector2[] _uvs = new Vector2[4096];
    private int[] _triangles = new int[6144];
    private int _vertexCount, _indexCount;
    private int _drawnVersion = -1;

    public FogShroud(SceneObject parent, HeightField ground, Material material, GameConfig config)
    {
        _ground = ground;
        _ramp = SurfaceTextures.BuildShroudRamp(64, config.FogExploredAlpha, config.FogUnexploredAlpha);
        _shades = ShadesOf(_ramp);
        material.SetTexture(MaterialLibrary.BaseMap, _ramp);
        _root = new SceneObject("Shroud", parent);
        MeshRenderer.Create("Shroud", _root, _mesh, material, shadows: false);
        MeshRenderer.Create("ShroudBorder", _root, _border.Mesh, material, shadows: false);
    }

    public MapGenerator? Scenery { get; set; }

    /// <summary>All that is drawn below it is shaded too.</summary>
    public SceneObject? Others { get; set; }

    public int Triangles => _indexCount / 3;

    /// <summary>For a new round or battlefield: the ground may have changed.</summary>
    public void Reset(VisionField field, bool shown)
    {
        _root.Active = shown;
        CacheCornerHeights(field);
        Redraw();
        if (!shown)
            LightUpScenery();
    }

    /// <summary>The next drawing takes place even if the field hasn't changed.</summary>
    public void Redraw() => _drawnVersion = -1;

    public void Draw(VisionField field)
    {
        if (field.Version == _drawnVersion)
            return;
        MeasureDensity(field, _drawnVersion < 0 ? 1f : FadeStep);
        _drawnVersion = field.Version;
        ShadeScenery(field);
        Fill(field);
        _mesh.Set(_vertices, null, _uvs, _triangles, _vertexCount, _indexCount);
        _border.Fill(field, _heights, _density);
    }

    /// <summary>The highest ground about each corner, so that no ridge breaks through the veil.</summary>
    private void CacheCornerHeights(VisionField field)
    {
        int side = field.Resolution + 1;
        if (_heights.Length != side * side)
        {
            _heights = new float[side * side];
            _density = new float[side * side];
            _vertex = new int[side * side];
        }
        for (int z = 0; z < side; z++)
            for (int x = 0; x < side; x++)
                _heights[x + z * side] = HighestAround(field.CornerOf(x, z), field.CellSize / 4f);
    }

    private float HighestAround(Vector3 corner, float step)
    {
        float highest = float.MinValue;
        for (int z = -2; z <= 2; z++)
            for (int x = -2; x <= 2; x++)
                highest = MathF.Max(highest, _ground.Height(corner.X + x * step, corner.Z + z * step));
        return highest;
    }

    /// <summary>Each corner tends to the mean of the cells around it: that softens the edges, and keeps them quiet while units move.</summary>
    /// <param name="step">The most by which a density changes.</param>
    private void MeasureDensity(VisionField field, float step)
    {
        int side = field.Resolution + 1;
        for (int z = 0; z < side; z++)
            for (int x = 0; x < side; x++)
            {
                float around = (DensityOf(field.At(x, z)) + DensityOf(field.At(x - 1, z))
                    + DensityOf(field.At(x, z - 1)) + DensityOf(field.At(x - 1, z - 1))) / 4f;
                ref float density = ref _density[x + z * side];
                density = Math.Clamp(around, density - step, density + step);
            }
    }

    private static float DensityOf(VisionState state) => state switch
    {
        VisionState.Visible => 0f,
        VisionState.Explored => ExploredDensity,
        _ => 1f,
    };

    /// <summary>What stands higher than the veil is darkened as much as the ground around it; where all is unknown, nothing stands out.</summary>
    private void ShadeScenery(VisionField field)
    {
        if (Scenery != null)
        {
            foreach (ref readonly MapGenerator.SceneryItem prop in Scenery.Scenery)
            {
                float density = DensityAt(field, prop.Position.X, prop.Position.Y);
                prop.Look.Enabled = density < Unknown;
                prop.Shade(ShadeOf(density));
            }
        }
        foreach (MeshRenderer other in CollectOthers())
        {
            Vector3 position = other.Owner.Position;
            other.ColorOverride = ShadeOf(DensityAt(field, position.X, position.Z));
        }
    }

    private void LightUpScenery()
    {
        if (Scenery != null)
        {
            foreach (ref readonly MapGenerator.SceneryItem prop in Scenery.Scenery)
            {
                prop.Look.Enabled = true;
                prop.Shade(null);
            }
        }
        foreach (MeshRenderer other in CollectOthers())
            other.ColorOverride = null;
    }

    private List<MeshRenderer> CollectOthers()
    {
        _others.Clear();
        if (Others.Exists())
            Others.GetAllInChildren(_others, withInactive: false);
        return _others;
    }

    private float DensityAt(VisionField field, float x, float z)
    {
        int side = field.Resolution + 1;
        x = Math.Clamp((x + field.HalfSize) / field.CellSize, 0f, field.Resolution - 0.001f);
        z = Math.Clamp((z + field.HalfSize) / field.CellSize, 0f, field.Resolution - 0.001f);
        int at = (int)x + (int)z * side;
        float right = x - (int)x, up = z - (int)z;
        float low = _density[at] + (_density[at + 1] - _density[at]) * right;
        float high = _density[at + side] + (_density[at + side + 1] - _density[at + side]) * right;
        return low + (high - low) * up;
    }

    private Color? ShadeOf(float density) => _shades[(int)(density * (_shades.Length - 1))];

    /// <summary>What the ramp lets through of each density, as the tint of a prop; null for all of it.</summary>
    private static Color?[] ShadesOf(Texture ramp)
    {
        Color?[] shades = new Color?[ramp.Width];
        for (int i = 1; i < shades.Length; i++)
        {
            float share = 1f - ramp[i, 0].A / 255f;
            shades[i] = Color.FromLinear(new Vector4(share, share, share, 1f));
        }
        return shades;
    }

    private void Fill(VisionField field)
    {
        int side = field.Resolution + 1;
        _vertexCount = _indexCount = 0;
        Array.Fill(_vertex, -1);
        for (int z = 0; z < field.Resolution; z++)
            for (int x = 0; x < field.Resolution; x++)
            {
                int corner = x + z * side;
                if (_density[corner] < 0.01f && _density[corner + 1] < 0.01f
                    && _density[corner + side] < 0.01f && _density[corner + side + 1] < 0.01f)
                    continue;
                if (_indexCount + 6 > _triangles.Length)
                    Array.Resize(ref _triangles, _triangles.Length * 2);
                int a = VertexAt(field, x, z), b = VertexAt(field, x + 1, z);
                int c = VertexAt(field, x + 1, z + 1), d = VertexAt(field, x, z + 1);
                Span<int> quad = _triangles.AsSpan(_indexCount, 6);
                (quad[0], quad[1], quad[2], quad[3], quad[4], quad[5]) = (a, d, c, a, c, b);
                _indexCount += 6;
            }
    }

    private int VertexAt(VisionField field, int x, int z)
    {
        int corner = x + z * (field.Resolution + 1);
        if (_vertex[corner] >= 0)
            return _vertex[corner];
        if (_vertexCount == _vertices.Length)
        {
            Array.Resize(ref _vertices, _vertexCount * 2);
            Array.Resize(ref _uvs, _vertexCount * 2);
        }
        _vertices[_vertexCount] = field.CornerOf(x, z) with { Y = _heights[corner] + Lift(_density[corner]) };
        _uvs[_vertexCount] = new Vector2(_density[corner], 0.5f);
        return _vertex[corner] = _vertexCount++;
    }

    /// <summary>Metres above the ground: the unknown lies under a thicker veil.</summary>
    public static float Lift(float density) => density < ExploredDensity
        ? 0.2f + 0.25f * Math.Clamp(density / ExploredDensity, 0f, 1f)
        : 0.45f + 1.15f * Math.Clamp((density - ExploredDensity) / (1f - ExploredDensity), 0f, 1f);

    public void Dispose()
    {
        _mesh.Dispose();
        _border.Mesh.Dispose();
        _ramp.Dispose();
    }
}
