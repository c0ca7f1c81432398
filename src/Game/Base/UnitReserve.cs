namespace Drovnik;

public sealed partial class UnitReserve
{
    public Army Army { get; private set; } = Army.SiegeCorps;
    public int Deployed => 0;
    public int Growths => 0;

    public void Initialize(UnitSpawnContext context, UnitRegistry registry, HeightField ground, Team team) { }
    public void SetArmy(Army army) => Army = army;
    public void Fill(GameConfig? config, Vector3 parkAt) { }
    public void EnsureStock(UnitKind kind, int wanted) { }
    public UnitController? Deploy(UnitKind kind, Vector3 position, float yaw) => null;
    public int Remaining(UnitKind kind) => 0;
    public int Capacity(UnitKind kind) => 0;
    public void Clear() { }
}
