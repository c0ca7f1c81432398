namespace Drovnik;

/// <summary>
/// The track prints that vehicles leave on the ground, all in one mesh. Its places are used in a ring: the newest print
/// takes that of the oldest. A print's age is its first texture coordinate, which the material turns into transparency.
/// </summary>
public sealed class TrackMarks : Component
{
    private const int VerticesPerPrint = 8;
    private const float RefreshSeconds = 0.2f;
    private const float PatternLength = 0.55f;
    private const float Overlap = 0.12f;
    private const float Faded = 1f;

    private readonly Mesh _mesh = new("Dvk_TrackMarks") { IsDynamic = true };
    private HeightField? _ground;
    private Vector3[] _verts = [];
    private Vector2[] _uvs = [];
    private float _lifetime = 20f;

    /// <summary>When each print was stamped; minus infinity for a place without one.</summary>
    private float[] _born = [];
    private int _next;
    private float _clock;
    private float _refresh;

    /// <summary>Some print may still be seen.</summary>
    private bool _any;

    public int Capacity => _born.Length;

    /// <summary>Prints made since the last clear.</summary>
    public int Stamped { get; private set; }

    /// <summary>Prints that had not faded at the last refresh.</summary>
    public int LiveCount { get; private set; }

    public void Initialize(HeightField? ground, Material? material, int capacity, float lifetime)
    {
        capacity = Math.Clamp(capacity, 16, 8000);
        _ground = ground;
        _lifetime = MathF.Max(lifetime, 1f);
        _born = new float[capacity];
        _verts = new Vector3[capacity * VerticesPerPrint];
        _uvs = new Vector2[_verts.Length];
        Vector3[] normals = new Vector3[_verts.Length];
        Array.Fill(normals, Vector3.UnitY);
        _mesh.Set(_verts, normals, _uvs, Triangles(capacity * 2));
        Clear();

        MeshRenderer renderer = Owner.Get<MeshRenderer>() ?? Owner.Add<MeshRenderer>();
        renderer.Mesh = _mesh;
        renderer.Material = material;
        renderer.CastsShadows = false;
        renderer.ReceivesShadows = false;
    }

    /// <summary>The distance between a kind's two tracks and the width of one; false for kinds that leave none.</summary>
    public static bool Prints(UnitKind kind, out float gauge, out float width)
    {
        UnitProfile profile = UnitProfile.Template(kind);
        (gauge, width) = (profile.TrackGauge, profile.TrackWidth);
        return width > 0f;
    }

    /// <summary>Lays a pair of prints between two points of a vehicle's way. <paramref name="odometer"/> is how far it had driven at the first.</summary>
    public void Stamp(Vector3 from, Vector3 to, float gauge, float width, float odometer)
    {
        Vector3 way = to - from;
        way.Y = 0f;
        float length = way.Length();
        if (_born.Length == 0 || _ground == null || !(length >= 0.2f))
            return;

        int print = _next;
        _next = (_next + 1) % _born.Length;
        _born[print] = _clock;
        Stamped++;

        way /= length;
        Vector3 right = Planar.RightOf(way);
        from -= way * Overlap;
        to += way * Overlap;
        float start = odometer / PatternLength, end = (odometer + length + 2f * Overlap) / PatternLength;
        int vertex = print * VerticesPerPrint;
        for (int track = -1; track <= 1; track += 2, vertex += 4)
        {
            Vector3 inner = right * (0.5f * (track * gauge - width)), outer = right * (0.5f * (track * gauge + width));
            _verts[vertex] = OnGround(from + inner);
            _verts[vertex + 1] = OnGround(to + inner);
            _verts[vertex + 2] = OnGround(to + outer);
            _verts[vertex + 3] = OnGround(from + outer);
            _uvs[vertex] = _uvs[vertex + 3] = new Vector2(0f, start);
            _uvs[vertex + 1] = _uvs[vertex + 2] = new Vector2(0f, end);
        }

        _mesh.MarkVertices(print * VerticesPerPrint, VerticesPerPrint);
        _any = true;
    }

    public void Clear()
    {
        Array.Fill(_born, float.NegativeInfinity);
        for (int i = 0; i < _uvs.Length; i++)
            _uvs[i].X = Faded;

        _next = 0;
        Stamped = 0;
        LiveCount = 0;
        _any = false;
        _mesh.MarkVertices(0, _verts.Length);

        // Never culled while the map is in view.
        float half = _ground?.HalfSize ?? 400f;
        _mesh.Bounds = new Bounds(Vector3.Zero, new Vector3(half, 100f, half));
    }

    public void Tick(float dt)
    {
        _clock += dt;
        _refresh -= dt;
        if (!_any || _refresh > 0f)
            return;

        _refresh = RefreshSeconds;
        Age();
    }

    protected override void Update()
    {
        long start = PerfProbe.Begin();
        Tick(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Tracks, start);
    }

    /// <summary>Writes the age of every print that is still to be seen, and notes which part of the mesh that changed.</summary>
    private void Age()
    {
        int first = _born.Length, last = -1;
        LiveCount = 0;
        for (int print = 0; print < _born.Length; print++)
        {
            int vertex = print * VerticesPerPrint;
            float age = MathF.Min(MathF.Max((_clock - _born[print]) / _lifetime, AgeInRing(print)), Faded);
            if (age >= Faded && _uvs[vertex].X >= Faded)
                continue;

            if (age < Faded)
                LiveCount++;
            for (int i = 0; i < VerticesPerPrint; i++)
                _uvs[vertex + i].X = age;
            first = Math.Min(first, print);
            last = print;
        }

        if (last >= first)
            _mesh.MarkVertices(first * VerticesPerPrint, (last - first + 1) * VerticesPerPrint);
        _any = LiveCount > 0;
    }

    /// <summary>Behind a large army prints are replaced long before their time. Those in the older half of the ring fade until then.</summary>
    private float AgeInRing(int print)
    {
        int newer = (_next - 1 - print + _born.Length) % _born.Length;
        return 2f * newer / _born.Length - 1f;
    }

    private Vector3 OnGround(Vector3 point) => point with { Y = _ground!.Height(point) + 0.045f };

    private static int[] Triangles(int quads)
    {
        int[] indices = new int[quads * 6];
        for (int quad = 0, i = 0; quad < quads; quad++)
        {
            int corner = quad * 4;
            indices[i++] = corner;
            indices[i++] = corner + 1;
            indices[i++] = corner + 2;
            indices[i++] = corner;
            indices[i++] = corner + 2;
            indices[i++] = corner + 3;
        }

        return indices;
    }
}
