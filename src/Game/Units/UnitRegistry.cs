namespace Drovnik;

/// <summary>Knows every unit of the match, drives them once a frame, and answers who is near.</summary>
public sealed partial class UnitRegistry
{
    public const float CellSize = 12;

    /// <summary>Raised when a unit dies, after its <see cref="UnitController.KilledByTeam"/> is set.</summary>
    public event Action<UnitController>? UnitDied;

    public NavGrid? Nav { get; set; }

    /// <summary>True on a client, whose units mirror the host's.</summary>
    public bool ViewOnly { get; set; }

    public IReadOnlyList<UnitController> All => [];

    public int Count => 0;

    public int RetiredCount => 0;

    public IReadOnlyList<UnitController> Of(Team team) => [];

    public int TotalCount(Team team) => 0;

    public int AliveCount(Team team) => 0;

    public int HostileAliveCount(Team team) => 0;

    public int HostileTotalCount(Team team) => 0;

    public int RetiredOf(Team team) => 0;

    public void CollectHostiles(Team team, List<UnitController> into) => into.Clear();

    public void SetAlert(Team team, bool alert) { }

    public bool IsAlert(Team team) => false;

    public void Register(UnitController? unit) { }

    public void Reassign(UnitController? unit, int netId) { }

    public UnitController? ById(int netId) => null;

    public void Clear() { }

    public void Tick(float dt) { }

    public void NotifyDeath(UnitController unit) => UnitDied?.Invoke(unit);

    public void NoteBuried(UnitController unit) { }

    public UnitController? NearestInRadius(Vector3 origin, Team team, float radius, Func<UnitController, bool>? allowed) => null;

    public UnitController? NearestHostileInRadius(Vector3 origin, Team viewer, float radius, Func<UnitController, bool>? allowed) => null;

    /// <summary>The push, in x and z, that keeps a moving unit off its neighbours.</summary>
    public Vector2 Separation(UnitMovement mover, float radius, float strength) => default;

    public void ShoveAround(Vector3 at, float radius, float strength, UnitController? except) { }
}
