namespace Drovnik;

/// <summary>The overlay of a battle. It raises requests and changes nothing of the match itself.</summary>
public sealed partial class RTSUIManager : Component
{
#pragma warning disable CS0067 // raised once the overlay is drawn
    public event Action? SelectAllRequested;
    public event Action? ClearRequested;
    public event Action<bool>? BoxModeChanged;
    public event Action? PauseRequested;
    public event Action? StrikeRequested;
    public event Action? BuildModeRequested;
    public event Action? BuildDeckRequested;
    public event Action<BuildingKind>? BuildRequested;
    public event Action<UnitKind>? ProduceRequested;
    public event Action? CancelProductionRequested;
    public event Action<int>? CancelQueueItemRequested;
    public event Action? RallyModeRequested;
    public event Action<PendingVerb>? VerbRequested;
    public event Action? StopRequested;
    public event Action<bool>? HoldFireRequested;
    public event Action<int>? BuildQueueRemoveRequested;
    public event Action? ResumeConstructionRequested;
    public event Action? CancelConstructionRequested;
    public event Action? PlacementConfirmRequested;
    public event Action? PlacementRotateRequested;
    public event Action? PlacementCancelRequested;
    public event Action<Vector3>? CameraJumpRequested;
    public event Action<int, bool>? GroupPressed;
#pragma warning restore CS0067

    public bool IsPointerOverUI(Vector2 point) => false;
    public void PointerDown(Vector2 point) { }
    public void PointerDrag(Vector2 point) { }
    public void PointerUp(Vector2 point) { }
    public void ShowSelectionBox(Vector2 screenA, Vector2 screenB) { }
    public void HideSelectionBox() { }
    public void ShowLongPress(Vector2 screenPosition, float progress) { }
    public void SetPendingVerb(PendingVerb verb) { }
    public void JumpToLastAlert() { }

    public void Build(int alliedUnits, int hostileUnits) { }
    public void BindSelection(SelectionManager selection) { }

    public void BindBase(BuildingRegistry buildings, BuildingPlacement placement, UnitReserve? reserve, HeightField ground,
        UnitRegistry units, RTSCameraController camera, Team team, FogOfWar fog) { }

    public void BindEconomy(Economy economy, ResourceMap resources) { }
    public void BindPowers(SupportPowers powers) { }
    public void SetLocalTeam(Team team, UnitReserve? reserve) { }
    public void SetRoundState(GameBootstrap.RoundState state, int roundNumber) { }
    public void SetDifficulty(AIDifficulty level) { }
    public void SetMinimapGround(Func<float, float, Color32> colour) { }
    public void RebakeMinimap() { }
    public void PingMinimap(Vector3 point, Color colour) { }
    public void SetSelection(IReadOnlyList<UnitController> units, int alliedUnits, int hostileUnits) { }
    public void SetSelectedBuilding(BuildingController? building) { }
    public void SetHudVisible(bool visible) { }
    public void PinBuildDeck(bool pinned) { }
    public void RefreshDeck() { }

    /// <summary>Shows a line for a few seconds; an empty text shows nothing.</summary>
    public void Flash(string text) { }

    /// <inheritdoc cref="Flash(string)"/>
    public void Flash(string text, Color colour) { }
}
