namespace Drovnik;

/// <summary>One unit: the object that the rest of the game holds when it means a unit. It owns its model and its working parts.</summary>
public sealed partial class UnitController
{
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

    /// <summary>0 to 3.</summary>
    public int Rank { get; private set; }

    /// <summary>0 until the unit is registered.</summary>
    public int NetId { get; set; }

    /// <summary>Degrees between the turret and its aim; 180 while it aims at nothing.</summary>
    public float TurretAimError { get; private set; } = 180;

    /// <summary>The side of the killer; -1 for none.</summary>
    public int KilledByTeam { get; private set; } = -1;

    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public bool IsDead => Health != null && Health.IsDead;

    public UnitRegistry? Registry => null;

    /// <summary>Where a pointer picks the unit.</summary>
    public Vector3 PickPoint => Position + new Vector3(0, Profile.PickHeight, 0);

    /// <summary>Where others aim.</summary>
    public Vector3 CenterPoint => Position + new Vector3(0, Profile.CenterHeight, 0);

    public bool IsSelected => false;

    public Vector3 TurretForward => Vector3.UnitZ;

    public Vector3 MuzzleWorldPosition => Position;

    /// <summary>Hidden from the local player by the fog of war.</summary>
    public bool IsHidden => false;

    /// <summary>The wreck has sunk and left the registry.</summary>
    public bool WreckCleared => false;

    public bool IsWorking => false;

    public UnitWorkKind Work => UnitWorkKind.None;

    /// <summary>0 to 1.</summary>
    public float PayloadFill => 0;

    public float Experience => 0;

    /// <summary>The factor of the unit's rank on its damage.</summary>
    public float RankDamage => 1;

    /// <summary>Hit points a second that the unit's rank repairs.</summary>
    public float RankRepair => 0;

    public static string RankName(int rank) => "";

    public void SetNetId(int id) => NetId = id;

    /// <summary>One frame of a unit on the machine that simulates the match.</summary>
    public void Tick(float dt) { }

    /// <summary>One frame of a unit on a client.</summary>
    public void TickView(float dt) { }

    /// <summary>Prepares a unit that comes from the reserve.</summary>
    public void ResetJobs() { }

    public void AwardKill(int value) { }

    public void SetRank(int rank) { }

    public void SetWork(UnitWorkKind kind) { }

    public void SetWorking(bool working) { }

    /// <summary>Shows the cargo, 0 to 1.</summary>
    public void SetPayload(float fill) { }

    public void SetSelected(bool selected) { }

    /// <summary>The unit fired or was fired at: its bar shows for a while.</summary>
    public void NoteEngaged() { }

    public void NoteRepaired() { }

    /// <summary>Call when the size of the selection changed.</summary>
    public void RefreshBar() { }

    /// <summary>Shows or hides the unit for the fog of war.</summary>
    public void SetVisible(bool visible) { }

    public void ApplyRecoil() { }

    public void SetNetworkTuning(float smoothing, float extrapolateSeconds) { }

    public void SetNetworkPose(float x, float z, float yaw, float turretYaw) { }

    public void SetNetworkTurretYaw(float yaw) { }

    public void ClearNetworkPose() { }

    public void DriveNetwork(float dt) { }

    public void SetNetworkSortie(int phase, float altitude) { }

    public void NetSettleHealth(float health) { }
}
