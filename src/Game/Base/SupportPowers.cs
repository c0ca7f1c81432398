namespace Drovnik;

public sealed partial class SupportPowers
{
    public bool ViewOnly { get; set; }
    public int ShellsLanded => 0;

    public event Action<Team, Vector3, int>? Launched { add { } remove { } }
    public event Action<Team, Vector3>? Started { add { } remove { } }

    public void Initialize(GameConfig config, BuildingRegistry buildings, UnitRegistry units, ProjectilePool projectiles,
        EffectPool effects, HeightField ground) { }

    public bool HasYard(Team team) => false;
    public float Charge01(Team team) => 0f;
    public bool Ready(Team team) => false;
    public float SecondsLeft(Team team) => 0f;
    public void ChargeFully(Team team) { }
    public bool Order(Team team, Vector3 point) => false;
    public void Show(Team team, Vector3 point, int seed) { }
    public void Clear() { }
}
