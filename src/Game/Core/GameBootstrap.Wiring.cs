/*
 * Joins controls, selection, overlay and prizes once their objects stand: references are handed
 * down here, and changes come back through events.
 */
namespace Drovnik;

/// <summary>Connects the overlay, the controls and the match.</summary>
public sealed partial class GameBootstrap
{
    /// <summary>
    /// Meant to run once: a second call would add another router and subscribe the handlers twice.
    /// </summary>
    private void WireInput()
    {
        Input = CreateChild<RTSInputRouter>("Input");
        Input.Initialize(Config, CameraRig, Selection, UI, Markers, Map.Height);
        Input.SetDirector(Director);
        Input.SetLocalTeam(LocalTeam);
        Input.SetPlacement(Placement);
        Input.SetResources(Resources);
        Input.SetRequests(new PlayerRequests(this));
        RTSTouchInput touch = Input.Owner.Add<RTSTouchInput>();
        touch.Handler = Input;
        touch.Config = Config;

        Selection.SetBuildings(Buildings);
        Selection.SetFog(Fog);
        Selection.Changed += RefreshSelectionReadout;
        Selection.BuildingChanged += UI.SetSelectedBuilding;
        Selection.BuildingChanged += RallyPaths.Show;

        UI.BindSelection(Selection);
        // Side and reserve are read now; a later change of LocalTeam does not alter these
        // arguments.
        UI.BindBase(Buildings, Placement, ReserveOf(LocalTeam), Map.Height, Units, CameraRig, LocalTeam, Fog);
        UI.SetMinimapGround(Map.GroundColourAt);
        UI.BindEconomy(Economy, Resources);
        UI.BindPowers(Powers);
        UI.SetDifficulty(Config.EnemyDifficulty);
        UI.BoxModeChanged += on => touch.BoxSelectMode = on;
        UI.PauseRequested += OnPauseRequested;
        Units.UnitDied += _ => UI.MarkUnits();

        // HomeOf goes in as a method, so each call finds the side's current start position.
        Captures.BindPrizes(Economy, Popups, Effects, ZoneDeploy, HomeOf);
        _ = new BattleNews(this);
        // Subscribing calls no handler, so the first readout is made here.
        RefreshSelectionReadout();
    }
}
