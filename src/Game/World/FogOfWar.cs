namespace Drovnik;

public partial class FogOfWar
{
    public bool Active => false;
    public Team Viewer => Team.Player;
    public int Sweeps => 0;
    public int ShroudTriangles => 0;
    public void Resize(float playHalfSize) { }
    public void ResetForNewRound() { }
    public void SetPlayingSides(Func<Team, bool>? playing) { }
    public void SetViewer(Team viewer) { }
    public void Sweep() { }
    public void Tick(float dt) { }
    public VisionField? Of(Team team) => null;
    public bool CanSee(Team team, Vector3 point) => true;
    public bool HasExplored(Team team, Vector3 point) => true;
    public bool CanTouch(Team team, UnitController? unit) => unit != null;
}
