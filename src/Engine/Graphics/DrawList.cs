/*
 * Turns mesh renderers into three parallel arrays for culling, and gives those that can be drawn a
 * batch shared by equal mesh, material and mirroring. DrawList.Gather first lets BatchTable drop
 * stale batches, then refreshes the DrawRecord kept in each drawable renderer, which asks the
 * table for a batch only when something relevant has changed. A place in the arrays holds until
 * the next Gather, and so do the members a Batch has collected. Begin must come before the Add
 * calls of a pass.
 */
namespace Drovnik.Engine;

/// <summary>What the renderer remembers of a <see cref="MeshRenderer"/>, so that only what has moved or changed is computed again.</summary>
internal struct DrawRecord
{
    public Vector4 Row0, Row1, Row2, Tint;
    public Bounds Bounds;
    public Batch? Batch;
    private Bounds _meshBounds;
    private Color _tintOf;
    private int _placement;

    /// <summary>
    /// Place has to run before the batch is looked up, because IsMirrored reads the rows. A fresh
    /// record has no Batch and so counts as moved, whatever its placement number.
    /// </summary>
    public void Refresh(MeshRenderer renderer, Mesh mesh, Material material, BatchTable batches)
    {
        int placement = renderer.Owner.PlacementVersion;
        bool moved = _placement != placement || Batch == null;
        if (moved)
            Place(renderer.Owner.LocalToWorld);
        if (moved || _meshBounds != mesh.Bounds)
            Bounds = (_meshBounds = mesh.Bounds).Transformed(renderer.Owner.LocalToWorld);
        // Mirroring depends on the rows alone, so only a move can change it. A null Batch has
        // already set moved, so the later tests don't reach it.
        if (moved || Batch!.Mesh != mesh || Batch.Material != material)
            Batch = batches.Get(mesh, material, IsMirrored);
        if (renderer.ColorOverride is { } tint && (tint != _tintOf || moved))
            Tint = (_tintOf = tint).ToLinear();
        _placement = placement;
    }

    /// <summary>
    /// Numerics matrices keep the translation in M41 to M43, so each column is stored as a row with
    /// its translation in W. A shift by 5 along X gives Row0 = (1, 0, 0, 5).
    /// </summary>
    private void Place(in Matrix4x4 m)
    {
        Row0 = new Vector4(m.M11, m.M21, m.M31, m.M41);
        Row1 = new Vector4(m.M12, m.M22, m.M32, m.M42);
        Row2 = new Vector4(m.M13, m.M23, m.M33, m.M43);
    }

    /// <summary>
    /// The sign of the determinant: a scale of (-1, 1, 1) gives -1 and is mirrored, while two
    /// negative axes cancel out to +1.
    /// </summary>
    private readonly bool IsMirrored =>
        Vector3.Dot(Row0.AsVector3(), Vector3.Cross(Row1.AsVector3(), Row2.AsVector3())) < 0f;
}

/// <summary>Things of one mesh and one material: one draw call a pass.</summary>
internal sealed class Batch(Mesh mesh, Material material, bool mirrored)
{
    private int[] _members = new int[4];

    public Mesh Mesh => mesh;
    public Material Material => material;
    public bool Mirrored => mirrored;

    /// <summary>Places in the <see cref="DrawList"/>, gathered for one pass.</summary>
    public ReadOnlySpan<int> Members => _members.AsSpan(0, Count);
    public int Count { get; private set; }
    public float Nearest { get; private set; }
    public int Pass { get; private set; }
    public int LastFrame;
    public int First;

    /// <summary>
    /// Keeps the array for reuse; the huge Nearest lets the first Add win.
    /// </summary>
    public void Begin(int pass) => (Pass, Count, Nearest) = (pass, 0, float.MaxValue);

    public void Add(int member, float distance)
    {
        if (Count == _members.Length)
            Array.Resize(ref _members, Count * 2);
        _members[Count++] = member;
        Nearest = MathF.Min(Nearest, distance);
    }
}

/// <summary>Finds the batch of a mesh and a material, and forgets those that nothing uses any more.</summary>
internal sealed class BatchTable
{
    private const int FramesToKeep = 300;

    private readonly Dictionary<(Mesh, Material, bool), Batch> _batches = [];
    private readonly List<(Mesh, Material, bool)> _old = [];

    public Batch Get(Mesh mesh, Material material, bool mirrored)
    {
        if (!_batches.TryGetValue((mesh, material, mirrored), out Batch? batch))
            _batches[(mesh, material, mirrored)] = batch = new Batch(mesh, material, mirrored) { LastFrame = Time.Frame };
        return batch;
    }

    /// <summary>A batch that is forgotten here goes on working for whoever still holds it.</summary>
    public void ForgetOld()
    {
        // Checked on every 300th frame only, so an unused batch lasts 301 to 600 frames: last used
        // at 299 it goes at 600, last used at 300 it goes at 900.
        if (Time.Frame % FramesToKeep != 0)
            return;
        foreach (((Mesh, Material, bool) key, Batch batch) in _batches)
            if (Time.Frame - batch.LastFrame > FramesToKeep)
                _old.Add(key);
        foreach ((Mesh, Material, bool) key in _old)
            _batches.Remove(key);
        _old.Clear();
    }
}

/// <summary>All renderers that can be drawn in this frame, side by side for quick culling.</summary>
internal sealed class DrawList
{
    private readonly BatchTable _batches = new();

    public MeshRenderer[] Renderers { get; private set; } = new MeshRenderer[1024];
    public Bounds[] Bounds { get; private set; } = new Bounds[1024];
    public uint[] Layers { get; private set; } = new uint[1024];
    public int Count { get; private set; }

    public void Gather(List<MeshRenderer> renderers)
    {
        _batches.ForgetOld();
        int before = Count;
        Count = 0;
        if (Renderers.Length < renderers.Count)
            Grow(renderers.Count);
        for (int i = 0; i < renderers.Count; i++)
        {
            MeshRenderer renderer = renderers[i];
            // Reset before the skip below, so that renderers left out read false too.
            renderer.WasVisible = false;
            if (renderer.Mesh is not { IsGone: false, IndexCount: > 0 } mesh || renderer.Material is not { IsGone: false } material)
                continue;
            renderer.Record.Refresh(renderer, mesh, material, _batches);
            renderer.Record.Batch!.LastFrame = Time.Frame;
            Renderers[Count] = renderer;
            Bounds[Count] = renderer.Record.Bounds;
            Layers[Count++] = 1u << renderer.Owner.Layer;
        }
        // Drops references left from a longer list, so that they don't keep renderers alive: from
        // 10 down to 7 clears places 7 to 9.
        if (Count < before)
            Array.Clear(Renderers, Count, before - Count);
    }

    /// <summary>
    /// Copies nothing, which is right only while Count is 0. From 1024, a need of 1025 gives 2048
    /// and a need of 3000 gives 3000.
    /// </summary>
    private void Grow(int least)
    {
        int size = Math.Max(least, Renderers.Length * 2);
        Renderers = new MeshRenderer[size];
        Bounds = new Bounds[size];
        Layers = new uint[size];
    }
}
