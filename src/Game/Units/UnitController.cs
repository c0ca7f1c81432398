namespace Drovnik;

/// <summary>
/// One unit: the object that the rest of the game holds when it means a unit. It owns its model and its working parts.
/// Units are made before the round, enter play once, and are destroyed only when the next round begins.
/// </summary>
public sealed partial class UnitController : Component
{
    private UnitSpawnContext _context = null!;

    public Team Team { get; private set; }

    /// <summary>The unit's own record, scaled by its side's army.</summary>
    public UnitProfile Profile { get; private set; } = null!;

    public UnitMovement Movement { get; private set; } = null!;

    public UnitSelection Selection { get; private set; } = null!;

    public UnitHealth Health { get; private set; } = null!;

    /// <summary>Present on unarmed units too, where it never holds a target.</summary>
    public UnitCombat Combat { get; private set; } = null!;

    public UnitHarvester? Harvester { get; private set; }

    public UnitSupport? Support { get; private set; }

    /// <summary>Only armed units have standing orders.</summary>
    public UnitOrders? Orders { get; private set; }

    public UnitBuilder? BuildQueue { get; private set; }

    public UnitCapturer? Capturer { get; private set; }

    /// <summary>Only jets have one.</summary>
    public AirMission? Mission { get; private set; }

    /// <summary>The role that an adviser of the computer opponent gave the unit.</summary>
    public UnitDuty Duty { get; set; }

    /// <summary>The registry's number for the unit; 0 until it is registered.</summary>
    public int NetId { get; private set; }

    public UnitRegistry Registry => _context.Registry;

    public Vector3 Position
    {
        get => Owner.Position;
        set => Owner.Position = value;
    }

    public Quaternion Rotation
    {
        get => Owner.Rotation;
        set => Owner.Rotation = value;
    }

    public bool IsDead => Health.IsDead;

    /// <summary>What it is worth in a fight: the health left times the damage a second; 0 for the dead and the unarmed.</summary>
    public float Power => IsDead || !Profile.Armed ? 0f : Health.Current * Profile.DamagePerSecond;

    public bool IsSelected => Selection.IsSelected;

    /// <summary>Where a pointer picks the unit.</summary>
    public Vector3 PickPoint => Position + new Vector3(0, Profile.PickHeight, 0);

    /// <summary>Where others aim.</summary>
    public Vector3 CenterPoint => Position + new Vector3(0, Profile.CenterHeight, 0);

    public void SetNetId(int id) => NetId = id;

    /// <summary>Dead units can't be selected.</summary>
    public void SetSelected(bool selected)
    {
        if (selected && IsDead)
            return;

        Selection.SetSelected(selected);
        if (!IsDead)
            _healthBar.SetSelected(selected);
    }

    /// <summary>Somebody fires at the unit: its bar shows for a while.</summary>
    public void NoteEngaged()
    {
        if (!IsDead)
            _healthBar.NoteCombat();
    }

    public void NoteRepaired() => _healthBar.SetFraction(Health.Fraction);

    /// <summary>Call when the size of the selection changed.</summary>
    public void RefreshBar()
    {
        if (!IsDead)
            _healthBar.Refresh();
    }
}
