namespace Drovnik;

/// <summary>
/// A repair vehicle's work: it mends friendly units nearby without being told, wherever it stands or drives, and keeps near
/// those whom it was told to guard or to go on patrol with.
/// </summary>
public sealed class UnitSupport
{
    private const float SweepInterval = 0.25f;

    /// <summary>The host reports whole hit points.</summary>
    private const float ReportedHealthError = 1f;

    private readonly List<UnitController> _guarded = [];
    private UnitController _owner = null!;
    private UnitProfile _profile = null!;
    private UnitRegistry _registry = null!;
    private EffectPool? _effects;
    private float _timer;
    private float _sparkTimer;

    /// <summary>Hit points restored since the unit entered play.</summary>
    public float Repaired { get; private set; }

    /// <summary>Units that the last sweep repaired.</summary>
    public int Mending { get; private set; }

    public string StatusText => Mending switch
    {
        0 => Loc.Get("support.idle"),
        1 => Loc.Get("support.one"),
        _ => Loc.F("support.many", Mending),
    };

    public void Initialize(UnitController owner, UnitProfile profile, UnitSpawnContext context)
    {
        _owner = owner;
        _profile = profile;
        _registry = context.Registry;
        _effects = context.Effects;

        // So that not all sweep in the same frame.
        _timer = Rand.Range(0f, SweepInterval);
    }

    public void Reset()
    {
        _guarded.Clear();
        Repaired = 0f;
        Mending = 0;
    }

    /// <summary>Keeps near the first of them who lives, on patrol near the first who still patrols, until the next order.</summary>
    public void Follow(List<UnitController> units)
    {
        _guarded.Clear();
        _guarded.AddRange(units);
    }

    /// <param name="forShow">On a client: finds whom the host's copy must be mending, and heals nobody.</param>
    public void Tick(float dt, bool forShow = false)
    {
        if (!_profile.CanRepair || _owner.IsDead)
            return;

        _timer -= dt;
        if (_timer > 0f)
            return;

        _timer = SweepInterval;
        KeepNear();
        Sweep(forShow);
        if (Mending == 0)
            return;

        _sparkTimer -= SweepInterval;
        if (_sparkTimer > 0f)
            return;

        _sparkTimer = 0.7f;
        _effects?.WorkDust(_owner.Position + new Vector3(0f, 0.6f, 0f));
    }

    private void KeepNear()
    {
        _guarded.RemoveAll(static unit => !Targeting.IsAlive(unit));
        if (_guarded.Count == 0)
            return;

        Vector3 place = (_guarded.Find(static unit => unit.Orders is { Kind: StandingOrder.Patrol }) ?? _guarded[0]).Position;
        UnitMovement movement = _owner.Movement;
        if (Targeting.PlanarDistance(movement.HasOrder ? movement.Destination : _owner.Position, place) > _profile.RepairRange)
        {
            Vector3 way = Planar.Direction(_owner.Position, place);
            movement.SetRoute(place - way * (0.5f * _profile.RepairRange), way);
        }
    }

    /// <summary>Every patient in reach gets the full amount.</summary>
    private void Sweep(bool forShow)
    {
        Mending = 0;
        Vector3 position = _owner.Position;
        IReadOnlyList<UnitController> side = _registry.Of(_owner.Team);
        for (int i = 0; i < side.Count; i++)
        {
            UnitController patient = side[i];
            if (patient == _owner || patient.IsDead || patient.Health.IsFull
                || Targeting.PlanarDistance(position, patient.Position) > _profile.RepairRange)
                continue;

            if (forShow ? patient.Health.Max - patient.Health.Current > ReportedHealthError : Mend(patient))
                Mending++;
        }
    }

    private bool Mend(UnitController patient)
    {
        float added = patient.Health.Repair(_profile.RepairRate * SweepInterval);
        if (added <= 0f)
            return false;

        Repaired += added;
        patient.NoteRepaired();
        return true;
    }
}
