namespace Drovnik;

/// <summary>
/// A circle of ore mounds. Trucks and drills work it down; emptied, it opens again elsewhere near its anchor with less.
/// </summary>
public sealed class ResourceField
{
    private const float GoldenAngle = 2.39996f;
    private const int LeastMounds = 6;
    private const int MostMounds = 12;
    private const int ChipsPerMound = 2;

    /// <summary>At or below this much ore a field counts as empty.</summary>
    private const float EmptyBelow = 0.5f;

    private readonly SceneObject _root;
    private readonly HeightField _ground;
    private readonly Piece[] _mounds;
    private readonly Piece[] _chips;
    private int _moundsShown;
    private int _chipsShown;

    /// <summary>A mound or chip, with its place relative to the field's centre.</summary>
    private readonly record struct Piece(SceneObject Object, Vector2 Offset);

    internal ResourceField(Vector3 centre, float radius, int total, FieldTier tier, int seed, SceneObject parent,
        ModelLibrary? models, MaterialLibrary? materials, HeightField ground)
    {
        Center = Anchor = centre;
        Radius = MathF.Max(4f, radius);
        Tier = tier;
        Total = OriginalTotal = Math.Max(1, total);
        Remaining = Total;
        _ground = ground;
        _root = new SceneObject($"OreField_{tier}_{seed}", parent);

        int count = Math.Clamp(Numbers.Round(Total / 750f) + LeastMounds, LeastMounds, MostMounds);
        Noise.Rng random = new(seed);
        _mounds = BuildMounds(ref random, count, models, materials);
        _chips = BuildChips(ref random, count * ChipsPerMound, models, materials);
        LayOut();
    }

    /// <summary>On the ground.</summary>
    public Vector3 Center { get; private set; }
    public float Radius { get; }
    public FieldTier Tier { get; }

    /// <summary>The ore that it held when it last opened.</summary>
    public int Total { get; private set; }
    public float Remaining { get; private set; }

    /// <summary>Trucks that work it or are on their way.</summary>
    public int Claims { get; private set; }

    /// <summary>Seconds until an emptied field opens again; 0 while it doesn't count.</summary>
    public float RegrowIn { get; private set; }

    /// <summary>How often it has opened again this round.</summary>
    public int Generation { get; private set; }

    /// <summary>Where it lay first.</summary>
    public Vector3 Anchor { get; }
    public int OriginalTotal { get; }
    public bool IsEmpty => Remaining <= EmptyBelow;
    public float Fraction => Numbers.Clamp01(Remaining / Total);

    public float DistanceTo(Vector3 point) => MathF.Sqrt(SquaredDistanceTo(point));

    public bool Contains(Vector3 point) => SquaredDistanceTo(point) <= Radius * Radius;

    /// <summary>Takes ore out and returns what there was of it.</summary>
    public float Extract(float wanted)
    {
        if (!(wanted > 0f) || Remaining <= 0f)
            return 0f;
        float taken = MathF.Min(wanted, Remaining);
        Remaining -= taken;
        RefreshMounds();
        return taken;
    }

    /// <summary>Where a truck stands to gather; trucks with different numbers spread over the field.</summary>
    public Vector3 WorkSpot(int index) => _ground.OnGround(Center + Planar.Polar(index * GoldenAngle, 0.55f * Radius));

    public void Claim() => Claims++;

    public void Release() => Claims = Math.Max(0, Claims - 1);

    public void BeginRegrowth(float seconds) => RegrowIn = MathF.Max(0.1f, seconds);

    /// <summary>True in the step in which the countdown ends.</summary>
    public bool TickRegrowth(float dt)
    {
        if (RegrowIn <= 0f)
            return false;
        RegrowIn -= dt;
        if (RegrowIn > 0f)
            return false;
        RegrowIn = 0f;
        return true;
    }

    public void Reopen(Vector3 centre, int amount)
    {
        Fill(centre, amount);
        Generation++;
    }

    /// <summary>Back to where and what it was at first, for a new round.</summary>
    public void Restock()
    {
        Fill(Anchor, OriginalTotal);
        Generation = 0;
    }

    public void NetApply(Vector3 centre, float remaining, int total, float regrowIn)
    {
        bool moved = Vector3.Distance(centre, Center) > 0.1f;
        Center = centre;
        Total = Math.Max(1, total);
        Remaining = Math.Clamp(remaining, 0f, Total);
        RegrowIn = MathF.Max(0f, regrowIn);
        if (moved)
            LayOut();
        else
            RefreshMounds();
    }

    public void Dispose() => _root.Destroy();

    private void Fill(Vector3 centre, int amount)
    {
        Center = centre;
        Total = Math.Max(1, amount);
        Remaining = Total;
        Claims = 0;
        RegrowIn = 0f;
        LayOut();
    }

    private float SquaredDistanceTo(Vector3 point)
    {
        float x = point.X - Center.X, z = point.Z - Center.Z;
        return x * x + z * z;
    }

    private Piece[] BuildMounds(ref Noise.Rng random, int count, ModelLibrary? models, MaterialLibrary? materials)
    {
        Piece[] mounds = new Piece[count];
        for (int i = 0; i < count; i++)
        {
            float angle = i * GoldenAngle + random.Range(-0.28f, 0.28f);
            float distance = MathF.Sqrt((i + 0.5f) / count) * Radius * 0.62f;
            float width = random.Range(0.85f, 1.45f), height = width * random.Range(0.74f, 1.2f);
            mounds[i] = Build("Ore" + i, models?.OreMound(i % 4), materials, Planar.Polar(angle, distance).Flat(), width, height,
                random.Range(0f, 360f), true);
        }
        return mounds;
    }

    private Piece[] BuildChips(ref Noise.Rng random, int count, ModelLibrary? models, MaterialLibrary? materials)
    {
        Piece[] chips = new Piece[count];
        for (int i = 0; i < count; i++)
        {
            float distance = random.Range(1.1f, 2.5f), angle = random.Range(0f, MathF.Tau);
            float width = random.Range(0.42f, 0.78f), height = width * random.Range(0.5f, 0.85f);
            chips[i] = Build("Chip" + i, models?.OreRubble(i % 3), materials, _mounds[i % _mounds.Length].Offset + Planar.Polar(angle, distance).Flat(),
                width, height, random.Range(0f, 360f), false);
        }
        return chips;
    }

    private Piece Build(string name, Mesh? mesh, MaterialLibrary? materials, Vector2 offset, float width, float height, float yaw,
        bool castsShadow)
    {
        MeshRenderer piece = MeshRenderer.Create(name, _root, mesh, materials?.World);
        piece.CastsShadows = castsShadow;
        piece.Owner.LocalScale = new Vector3(width, height, width);
        piece.Owner.LocalRotation = Numbers.Yaw(yaw);
        piece.Owner.Active = false;
        return new Piece(piece.Owner, offset);
    }

    private void LayOut()
    {
        _root.Position = Center;
        Settle(_mounds, 0.12f);
        Settle(_chips, 0.06f);
        RefreshMounds();
    }

    private void Settle(Piece[] pieces, float depth)
    {
        foreach (Piece piece in pieces)
        {
            float x = Center.X + piece.Offset.X, z = Center.Z + piece.Offset.Y;
            piece.Object.LocalPosition = new Vector3(piece.Offset.X, _ground.Height(x, z) - depth - Center.Y, piece.Offset.Y);
        }
    }

    /// <summary>The share of pieces that is left of the ore; at least one while there is any.</summary>
    private void RefreshMounds()
    {
        Show(_mounds, ref _moundsShown);
        Show(_chips, ref _chipsShown);
    }

    private void Show(Piece[] pieces, ref int shown)
    {
        int count = Math.Clamp((int)MathF.Ceiling(Fraction * pieces.Length), Remaining > 0f ? 1 : 0, pieces.Length);
        for (; shown < count; shown++)
            pieces[shown].Object.Active = true;
        for (; shown > count; shown--)
            pieces[shown - 1].Object.Active = false;
    }
}
