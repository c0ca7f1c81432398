/*
 * Generate builds the fields from a map's starts, passing each wished place through Add, which
 * looks for open ground nearby and drops the field if the spot is too low or overlaps an earlier
 * one. From then on the list stays as it is until Generate or Clear runs again: rounds, regrowth
 * and host reports change the ResourceField objects in place, so a field keeps its number. Trucks
 * and drills take ore from the fields directly, while Update drives Tick, which finds the emptied
 * ones, counts them down and reopens them. Initialize must come first, since Generate and Tick
 * read its config.
 */
namespace Drovnik;

/// <summary>
/// Lays out the ore fields of a battlefield and opens emptied ones again. The order of the fields is their number,
/// by which orders and peers name them. On a client the fields follow the host.
/// </summary>
public sealed class ResourceMap : Component
{
    /// <summary>How many metres farther a truck drives rather than join another at a field.</summary>
    private const float MetresPerClaim = 18f;
    private const float GoldenAngle = 2.39996f;

    private readonly List<ResourceField> _fields = new(16);
    private GameConfig _config = null!;
    private ModelLibrary? _models;
    private MaterialLibrary? _materials;
    private HeightField _ground = null!;
    private BuildingRegistry? _buildings;
    private SceneObject? _root;
    /// <summary>
    /// Stepped once for each reopening and shared by the fields, so the places found depend on the
    /// order in which they reopen.
    /// </summary>
    private int _reopenSeed = 8117;

    public IReadOnlyList<ResourceField> Fields => _fields;
    public int Count => _fields.Count;

    /// <summary>Fields that opened again this round.</summary>
    public int Reopenings { get; private set; }
    /// <summary>
    /// While set, Tick does nothing, so an emptied field changes only through NetApply.
    /// </summary>
    public bool ViewOnly { get; set; }

    /// <summary>
    /// Summed anew on each read; it includes the remnant of up to 0.5 in fields that already count
    /// as empty.
    /// </summary>
    public float RemainingTotal
    {
        get
        {
            float total = 0f;
            foreach (ResourceField ore in _fields)
                total += ore.Remaining;
            return total;
        }
    }

    public void Initialize(GameConfig config, ModelLibrary? models, MaterialLibrary? materials, HeightField ground)
    {
        _config = config;
        _models = models;
        _materials = materials;
        _ground = ground;
    }

    /// <summary>Fields don't open again under these buildings.</summary>
    public void SetBuildings(BuildingRegistry? registry) => _buildings = registry;

    /// <summary>
    /// Four fields for each start, two for each sector of the ring between them, one in the middle. A place in the sea
    /// or across an earlier field stays without one.
    /// </summary>
    public void Generate(MapGenerator? map)
    {
        // Runs before the checks, so a null map or switched-off fields leave an empty list, not
        // the previous layout.
        Clear();
        if (map == null || !_config.ResourceFields)
            return;
        _root = new SceneObject("OreFields", Owner);
        int seed = map.Profile.Seed;
        _reopenSeed = seed ^ 0x5F3A;
        Reopenings = 0;

        int starts = Math.Clamp(map.StartCount, 2, MapGenerator.MaxStarts);
        Vector2 ring = map.RingCenter.Flat(), first = map.StartPosition(0).Flat();
        // The map's middle field lies aside of the line between two starts; of more sides it would favour some.
        Vector2 middle = starts > 2 ? ring : map.MidField.Flat();
        // Twice the first start's distance from the ring's centre, the scale for most offsets
        // below. With a start 100 m out it is 200, and the first forward field is wished 52 m
        // ahead and 38 m to the side.
        float span = MathF.Max(1f, 2f * Vector2.Distance(first, ring));
        float side = MathF.Max(16f, _config.BaseFieldRadius * map.Profile.BaseFieldScale * 0.86f);
        int home = Math.Max(200, _config.HomeFieldOre);
        int forward = Math.Max(200, _config.ForwardFieldOre);
        int contested = Math.Max(200, _config.ContestedFieldOre);

        for (int i = 0; i < starts; i++)
        {
            Vector2 start = map.StartPosition(i).Flat();
            // A start on the ring's centre has no direction to it, and normalising a zero vector
            // would give NaN.
            Vector2 ahead = Vector2.Distance(start, ring) > 0.01f ? Vector2.Normalize(ring - start) : Vector2.UnitY;
            Vector2 across = new(ahead.Y, -ahead.X);
            Add(start + across * side + ahead * (0.05f * span), _config.HomeFieldRadius, home, FieldTier.Home, seed + i + 11);
            Add(start - across * (0.92f * side) + ahead * (0.02f * span), _config.HomeFieldRadius, home, FieldTier.Home, seed + starts + i + 11);
            Add(start + ahead * (0.26f * span) - across * (0.19f * span), _config.ForwardFieldRadius, forward, FieldTier.Forward, seed + i + 21);
            Add(start + ahead * (0.31f * span) + across * (0.21f * span), _config.ForwardFieldRadius, forward, FieldTier.Forward, seed + starts + i + 21);
        }
        float firstAngle = MathF.Atan2(first.Y - ring.Y, first.X - ring.X);
        for (int i = 0; i < starts; i++)
        {
            (float sin, float cos) = MathF.SinCos(firstAngle + MathF.Tau / starts * (i + 0.5f));
            Vector2 outward = new(cos, sin), around = new(-sin, cos);
            Add(middle + outward * (0.3f * span) + around * (0.05f * span), _config.ContestedFieldRadius, contested,
                FieldTier.Contested, seed + i + 31);
            Add(middle + outward * (0.26f * span) - around * (0.08f * span), _config.ContestedFieldRadius, 0.85f * contested,
                FieldTier.Contested, seed + starts + i + 31);
        }
        // Added last, so it is the one to give way where it would overlap the others.
        Add(middle, 1.15f * _config.ContestedFieldRadius, 1.2f * contested, FieldTier.Contested, seed + 2 * starts + 31);
    }

    public void Clear()
    {
        _fields.Clear();
        _root?.Destroy();
        _root = null;
    }

    /// <summary>
    /// Fields return to their anchors with their first amounts; the list is untouched, so the
    /// numbers still hold.
    /// </summary>
    public void ResetForNewRound()
    {
        foreach (ResourceField field in _fields)
            field.Restock();
        Reopenings = 0;
    }

    /// <summary>Null for a number that no field has.</summary>
    public ResourceField? At(int index) => (uint)index < (uint)_fields.Count ? _fields[index] : null;

    /// <summary>
    /// Empty fields count too; null when the point lies in none.
    /// </summary>
    public ResourceField? At(Vector3 point) => _fields.Find(field => field.Contains(point));

    public int IndexOf(ResourceField? field) => field == null ? -1 : _fields.IndexOf(field);

    public ResourceField? Nearest(Vector3 from, bool withOreOnly)
    {
        ResourceField? best = null;
        float bestDistance = float.MaxValue;
        foreach (ResourceField field in _fields)
        {
            if (withOreOnly && field.IsEmpty)
                continue;
            float distance = field.DistanceTo(from);
            if (distance >= bestDistance)
                continue;
            best = field;
            bestDistance = distance;
        }
        return best;
    }

    /// <summary>Where a free truck should work next: near, and with few others.</summary>
    public ResourceField? Best(Vector3 from, ResourceField? avoid)
    {
        ResourceField? best = null;
        float bestCost = float.MaxValue;
        foreach (ResourceField field in _fields)
        {
            if (field.IsEmpty || field == avoid)
                continue;
            // A field 60 m off with two claims costs 96 and loses to an unclaimed one at 90 m.
            float cost = field.DistanceTo(from) + MetresPerClaim * field.Claims;
            if (cost >= bestCost)
                continue;
            best = field;
            bestCost = cost;
        }
        // The avoided field is still better than none, provided it has ore.
        return best ?? (avoid is { IsEmpty: false } ? avoid : null);
    }

    /// <summary>Takes over the host's report of a field; a number that no field has is ignored.</summary>
    public void NetApply(int index, Vector3 centre, float remaining, int total, float regrowIn) =>
        At(index)?.NetApply(centre, remaining, total, regrowIn);

    public void Tick(float dt)
    {
        if (ViewOnly || dt <= 0f || !_config.RenewableOre)
            return;
        foreach (ResourceField field in _fields)
        {
            if (!field.IsEmpty)
                continue;
            // The first tick that finds a field empty only starts the countdown; later ones run it
            // down. Reopen must follow at once when it ends, because a field left empty with
            // RegrowIn at 0 would start over.
            if (field.RegrowIn <= 0f)
                field.BeginRegrowth(RegrowSeconds(field.Tier));
            else if (field.TickRegrowth(dt))
                Reopen(field);
        }
    }

    protected override void Update() => Tick(Time.Delta);

    /// <summary>
    /// A setting of 60 gives 102 seconds for home fields, 72 for forward and 60 for contested ones.
    /// </summary>
    private float RegrowSeconds(FieldTier tier) =>
        MathF.Max(5f, _config.OreRegrowSeconds) * (tier switch { FieldTier.Home => 1.7f, FieldTier.Forward => 1.2f, _ => 1f });

    private void Reopen(ResourceField field)
    {
        Vector3 site = ReopeningSite(field);
        // Generation is still the old count here, as field.Reopen raises it. With a fraction of
        // 0.6, a floor of 0.3 and 4000 ore at first, the reopenings hold 2400, 1440 and then 1200
        // each time.
        float share = MathF.Pow(Numbers.Clamp01(_config.OreRegrowFraction), field.Generation + 1);
        share = MathF.Max(Numbers.Clamp01(_config.OreRegrowFloor), share);
        field.Reopen(site, Math.Max(200, Numbers.Round(share * field.OriginalTotal)));
        Reopenings++;
    }

    /// <summary>Free ground around the anchor, else where the field lies now.</summary>
    private Vector3 ReopeningSite(ResourceField field)
    {
        _reopenSeed = unchecked(_reopenSeed * 1103515245 + 12345);
        float turn = ((_reopenSeed >> 8) & 0xFFFF) / 65535f * MathF.Tau;
        for (int k = 0; k < 40; k++)
        {
            // Tries spiral outwards from the anchor, not from the present centre, so a field can't
            // wander off over many reopenings. The root spaces them evenly by area: for a radius
            // of 10 they run from about 5 m to 34 m.
            Vector2 site = (field.Anchor + Planar.Polar(turn + k * GoldenAngle, 3.4f * field.Radius * MathF.Sqrt((k + 1) / 40f))).Flat();
            if (!IsOpen(site, 0.8f * field.Radius) || Overlaps(site, field.Radius, field))
                continue;
            if (_buildings?.PushOut(site.X, site.Y, 0.7f * field.Radius, out _, out _) == true)
                continue;
            return OnGround(site);
        }
        return field.Center;
    }

    /// <summary>
    /// A dropped field leaves no gap in the list, so the later ones move up a number.
    /// </summary>
    private void Add(Vector2 wish, float radius, float ore, FieldTier tier, int seed)
    {
        Vector2 centre = FindGround(wish, radius);
        Vector3 ground = OnGround(centre);
        if (ground.Y <= _ground.WaterLevel + 0.4f || Overlaps(centre, radius, null))
            return;
        _fields.Add(new ResourceField(ground, radius, Numbers.Round(ore), tier, seed, _root!, _models, _materials, _ground));
    }

    /// <summary>
    /// Returns the wish itself when no point tried is open, which is why Add still checks the
    /// height against the water.
    /// </summary>
    private Vector2 FindGround(Vector2 wish, float radius)
    {
        foreach (Vector3 point in new Rings(new(wish.X, 0f, wish.Y), rings: 12, spokes: 12, spacing: 0.55f * radius, twist: 0.37f))
            if (IsOpen(point.Flat(), 0.8f * radius))
                return point.Flat();
        return wish;
    }

    /// <summary>Dry at the point and at the four points this far from it.</summary>
    private bool IsOpen(Vector2 at, float reach)
    {
        bool Dry(float x, float z) => _ground.IsWalkable(at.X + x, at.Y + z, 0.9f);
        return Dry(0f, 0f) && Dry(reach, 0f) && Dry(-reach, 0f) && Dry(0f, reach) && Dry(0f, -reach);
    }

    /// <summary>
    /// Measures to where the fields lie now, not to their anchors; circles that just touch don't
    /// overlap. A field being moved passes itself as the exception, or its old place would block
    /// nearby sites.
    /// </summary>
    private bool Overlaps(Vector2 at, float radius, ResourceField? except)
    {
        foreach (ResourceField field in _fields)
            if (field != except && Vector2.Distance(at, field.Center.Flat()) < field.Radius + radius)
                return true;
        return false;
    }

    private Vector3 OnGround(Vector2 at) => new(at.X, _ground.Height(at.X, at.Y), at.Y);
}
