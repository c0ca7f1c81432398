/*
 * Draws the rally path of one selected building into a ribbon mesh whose buffers are allocated
 * once at full size. Show picks the building, and LateUpdate redraws each frame, so moved stops
 * and a lost selection are picked up there. Draw lays each leg as quads through AddLeg, puts rings
 * on the stops between legs, and collapses the quads left from a longer path. Initialize must run
 * before a path can be drawn.
 */
namespace Drovnik;

/// <summary>The way that new units take from the selected building, as a ribbon on the ground with a ring at each stop.</summary>
public sealed class RallyPathView : Component
{
    /// <summary>A leg across the largest map, of which a building has four.</summary>
    private const int MostQuadsOfLeg = 250, MaxQuads = BuildingController.MaxRallyLegs * MostQuadsOfLeg;
    private const float StepMetres = 4f, Width = 1.1f, Lift = 0.28f, StopLift = 0.2f, StopSize = 3.2f;

    private readonly Vector3[] _verts = new Vector3[MaxQuads * 4];
    /// <summary>
    /// One fewer than the legs, because the end of the last leg gets no ring.
    /// </summary>
    private readonly SceneObject[] _stops = new SceneObject[BuildingController.MaxRallyLegs - 1];
    private Mesh? _mesh;
    private MeshRenderer? _ribbon;
    private HeightField? _ground;
    private int _usedVerts;

    /// <summary>The building whose path is shown as soon as it has one.</summary>
    public BuildingController? Showing { get; private set; }
    public bool IsDrawing { get; private set; }

    public void Initialize(Mesh? ring, Material? material, HeightField? ground)
    {
        _ground = ground;
        _mesh = new Mesh("Dvk_RallyRibbon") { IsDynamic = true };
        Vector3[] normals = new Vector3[_verts.Length];
        Vector2[] uv = new Vector2[_verts.Length];
        int[] indices = new int[MaxQuads * 6];
        Array.Fill(normals, Vector3.UnitY);
        Array.Fill(uv, PaletteAtlas.UV(Pal.White));
        // The indices never change, only the vertices do. Each quad is two triangles over its four
        // corners: quad 1 gives 4, 6, 5 and 4, 7, 6.
        for (int i = 0; i < MaxQuads; i++)
            new[] { 4 * i, 4 * i + 2, 4 * i + 1, 4 * i, 4 * i + 3, 4 * i + 2 }.CopyTo(indices, 6 * i);
        _mesh.Set(_verts, normals, uv, indices);
        // Set by hand and wide, as the vertices are still all zero here and move later without the
        // bounds being worked out again.
        _mesh.Bounds = new Bounds(Vector3.Zero, new Vector3(2000f, 200f, 2000f));

        _ribbon = MeshRenderer.Create("RallyRibbon", Owner, _mesh, material, shadows: false);
        _ribbon.Enabled = false;
        for (int i = 0; i < _stops.Length; i++)
        {
            _stops[i] = MeshRenderer.Create("RallyStop" + i, Owner, ring, material, shadows: false).Owner;
            _stops[i].LocalScale = new Vector3(StopSize, 1f, StopSize);
            _stops[i].Active = false;
        }
    }

    public void Show(BuildingController? building)
    {
        if (building is not { Profile.CanProduce: true })
        {
            Hide();
            return;
        }
        Showing = building;
        Draw();
    }

    public void Hide()
    {
        Showing = null;
        HideContents();
    }

    protected override void LateUpdate()
    {
        if (Showing != null)
            Draw();
    }

    private void Draw()
    {
        if (Showing is not { IsAlive: true, IsSelected: true } building)
        {
            Hide();
            return;
        }
        // Only the contents are hidden, so Showing stays and the path appears once a rally point
        // is set.
        if (!building.HasRallyPoint)
        {
            HideContents();
            return;
        }
        int quads = 0;
        Vector3 from = building.ExitPoint;
        for (int leg = 0; leg < building.RallyLegCount; leg++)
        {
            Vector3 to = building.RallyLeg(leg);
            AddLeg(from, to, ref quads);
            bool isStop = leg < building.RallyLegCount - 1;
            // The last leg of a full path has an index just past the rings, hence the test.
            if (leg < _stops.Length)
                _stops[leg].Active = isStop;
            if (isStop)
                PlaceStop(_stops[leg], to);
            from = to;
        }
        for (int leg = building.RallyLegCount; leg < _stops.Length; leg++)
            _stops[leg].Active = false;
        // Quads that are no longer needed shrink to nothing.
        for (int i = quads * 4; i < _usedVerts; i++)
            _verts[i] = _verts[0];
        // The upload must cover the collapsed quads too. Going from 40 quads to 25, vertices 100
        // to 159 collapse and 160 are marked, not 100.
        int changed = Math.Max(_usedVerts, quads * 4);
        _usedVerts = quads * 4;
        _mesh!.MarkVertices(0, changed);
        _ribbon!.Enabled = IsDrawing = true;
    }

    private void AddLeg(Vector3 from, Vector3 to, ref int quads)
    {
        Vector3 way = to - from;
        float length = way.Flat().Length();
        // Very short legs are skipped, which also keeps the division by length below away from
        // zero.
        if (length < 0.5f)
            return;
        // A leg of 30 m gives 8 quads of 3.75 m. Beyond 1000 m the count stays at 250 and the
        // quads stretch, and the room left in the buffer is the last limit.
        int count = Math.Min(Math.Clamp((int)MathF.Ceiling(length / StepMetres), 1, MostQuadsOfLeg), MaxQuads - quads);
        Vector3 side = Planar.RightOf(way) / length * (Width / 2f);
        for (int j = 0; j < count; j++, quads++)
        {
            Vector3 start = from + way * ((float)j / count), end = from + way * ((j + 1f) / count);
            int v = quads * 4;
            _verts[v] = OnGround(start + side);
            _verts[v + 1] = OnGround(end + side);
            _verts[v + 2] = OnGround(end - side);
            _verts[v + 3] = OnGround(start - side);
        }
    }

    private void PlaceStop(SceneObject ring, Vector3 at)
    {
        (Vector3 middle, Vector3 up) = _ground?.Lay(at, 0.5f * StopSize) ?? (at, Vector3.UnitY);
        ring.Place(middle + StopLift * up, Numbers.FromTo(Vector3.UnitY, up));
    }

    /// <summary>
    /// Each corner takes its own ground height, so the ribbon follows slopes across its width as
    /// well as along it.
    /// </summary>
    private Vector3 OnGround(Vector3 point) => _ground == null ? point : point with { Y = _ground.Height(point) + Lift };

    private void HideContents()
    {
        // Leaving early saves work on repeated calls, and lets Hide run before Initialize, while
        // the ribbon is still null.
        if (!IsDrawing)
            return;
        IsDrawing = _ribbon!.Enabled = false;
        foreach (SceneObject stop in _stops)
            stop.Active = false;
    }
}
