namespace Drovnik;

/// <summary>What the local player has selected: units, or one building.</summary>
public sealed partial class SelectionManager : Component
{
#pragma warning disable CS0067 // raised once things can be picked
    public event Action? Changed;
    public event Action<BuildingController?>? BuildingChanged;
#pragma warning restore CS0067

    public IReadOnlyList<UnitController> Selected => [];
    public int Count => Selected.Count;
    public BuildingController? SelectedBuilding => null;

    public void Initialize(UnitRegistry registry, Camera camera, GameConfig config) { }
    public void SetBuildings(BuildingRegistry? buildings) { }
    public void SetFog(FogOfWar? fog) { }
    public void SetLocalTeam(Team team) { }
    public void SelectArmy() { }
    public void ClearSelection() { }
    public void SelectBuilding(BuildingController? building) { }
}
