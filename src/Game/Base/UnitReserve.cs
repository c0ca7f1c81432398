namespace Drovnik;

/// <summary>
/// A side's stock of units made in advance. Every unit that enters a match is handed out here, so that none is built
/// in the middle of a fight: bays are filled before the round and grow by a whole block when an order finds them short.
/// </summary>
public sealed class UnitReserve : Component
{
    /// <summary>The kinds stocked from the start are those up to this one.</summary>
    private const UnitKind LastCommon = UnitKind.Warden;

    private readonly Bay[] _bays = new Bay[UnitProfile.KindCount];
    private UnitSpawnContext _context = null!;
    private UnitRegistry _registry = null!;
    private HeightField _ground = null!;
    private Team _team;

    /// <summary>All units of the round live under it, parked or in play; null while the reserve isn't filled.</summary>
    private SceneObject? _parent;
    private Vector3 _park;

    public UnitReserve()
    {
        for (int kind = 0; kind < _bays.Length; kind++)
            _bays[kind] = new Bay();
    }

    /// <summary>The units of one kind in the order in which they were made; those before <see cref="Next"/> are handed out.</summary>
    private sealed class Bay
    {
        public UnitController[] Units = [];
        public int Next;

        public int Parked => Units.Length - Next;
    }

    /// <summary>Its factors apply to units made from now on.</summary>
    public Army Army { get; private set; } = Army.SiegeCorps;

    /// <summary>Units handed out this round.</summary>
    public int Deployed { get; private set; }

    /// <summary>How often a bay had to grow this round.</summary>
    public int Growths { get; private set; }
    private int BlockSize => Math.Max(2, _context.Config.ReserveBlock);

    public void Initialize(UnitSpawnContext context, UnitRegistry registry, HeightField ground, Team team)
    {
        _context = context;
        _registry = registry;
        _ground = ground;
        _team = team;
    }

    public void SetArmy(Army army) => Army = army;

    /// <summary>Empties the reserve and parks a block of each common kind at a point.</summary>
    public void Fill(Vector3 parkAt)
    {
        Clear();
        _park = parkAt;
        _parent = new SceneObject("Reserve", Owner);
        for (UnitKind kind = 0; kind <= LastCommon; kind++)
            Stock(_bays[(int)kind], kind, BlockSize);
    }

    /// <summary>Sees to it that so many units of the kind are parked. Does nothing while the reserve isn't filled.</summary>
    public void EnsureStock(UnitKind kind, int wanted)
    {
        if (_parent == null || BayOf(kind) is not { } bay || bay.Parked >= wanted)
            return;
        Stock(bay, kind, Math.Max(wanted - bay.Parked, BlockSize));
        Growths++;
    }

    /// <summary>Brings the next unit of the kind into play on open ground near the point; null when there is none to be had.</summary>
    public UnitController? Deploy(UnitKind kind, Vector3 position, float yaw)
    {
        if (_parent == null || BayOf(kind) is not { } bay || Next(bay, kind) is not { } unit)
            return null;
        Vector3 spot = _ground.FindDry(position);
        unit.Owner.Place(spot, Numbers.Yaw(yaw));
        unit.Owner.Active = true;
        unit.Movement.Initialize(unit.Profile, _context.Config, _context.Ground, _context.Obstacles, _registry, yaw);
        unit.Movement.SetBuildings(_context.Buildings);
        unit.Combat.AutoEngage = _context.Config.AutoEngageInRange;
        unit.ResetJobs();
        _registry.Register(unit);
        Deployed++;
        unit.Mission?.Deployed(spot);
        return unit;
    }

    public int Remaining(UnitKind kind) => BayOf(kind)?.Parked ?? 0;

    /// <summary>Units of the kind made this round.</summary>
    public int Capacity(UnitKind kind) => BayOf(kind)?.Units.Length ?? 0;

    /// <summary>Destroys every unit of the reserve, also those in play.</summary>
    public void Clear()
    {
        foreach (Bay bay in _bays)
        {
            bay.Units = [];
            bay.Next = 0;
        }
        Deployed = Growths = 0;
        _parent?.Destroy();
        _parent = null;
    }

    /// <summary>Null for a number that is no kind: a client's reports come from outside.</summary>
    private Bay? BayOf(UnitKind kind) => (uint)kind < (uint)_bays.Length ? _bays[(int)kind] : null;

    private UnitController? Next(Bay bay, UnitKind kind)
    {
        while (bay.Parked > 0 && bay.Units[bay.Next].IsGone)
            bay.Next++;
        if (bay.Parked == 0)
            EnsureStock(kind, 1);
        return bay.Parked > 0 ? bay.Units[bay.Next++] : null;
    }

    private void Stock(Bay bay, UnitKind kind, int count)
    {
        int from = bay.Units.Length;
        Array.Resize(ref bay.Units, from + count);
        for (int i = from; i < bay.Units.Length; i++)
            bay.Units[i] = Make(kind, i + 1);
    }

    private UnitController Make(UnitKind kind, int number)
    {
        UnitProfile profile = UnitProfile.For(kind);
        ArmyProfile.For(Army).Apply(profile);
        string name = $"{profile.DisplayName.Replace(" ", "")}_R{number:000}";
        UnitController unit = UnitController.Create(name, _team, profile, _park, 0f, _context, _parent);
        unit.Owner.Active = false;
        return unit;
    }
}
