namespace Drovnik;

public partial class CaptureMap
{
    public const int MaxPoints = 5;

    /// <summary>Zone, new owner, previous owner (-1 for none).</summary>
    public event Action<CapturePoint, Team, int>? Captured;

    /// <summary>Zone, owner, amount.</summary>
    public event Action<CapturePoint, Team, int>? PrizePaid;

    /// <summary>Set on a client: zones follow the mirrored units, but nothing is counted, announced or paid.</summary>
    public bool ViewOnly { get; set; }

    public int Count => 0;
    public void ResetForNewRound(MapGenerator? map) { }
    public void BindPrizes(Economy? economy, DamagePopupPool? popups, EffectPool? effects,
        Func<Team, UnitKind, Vector3, float, UnitController?>? deploy, Func<Team, Vector3>? homeOf) { }
    public void Tick(float dt) { _ = (Captured, PrizePaid); }
    public CapturePoint? At(int index) => null;
    public int OwnedBy(Team team) => 0;
    public CapturePoint? NearestNotOwned(Team team, Vector3 from) => null;
    public int CapturesBy(Team team) => 0;
    public int GarrisonAlive(Team team) => 0;
    public float MendedBy(Team team) => 0f;
}
