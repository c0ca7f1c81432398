namespace Drovnik;

/// <summary>Turns the player's gestures into selections and orders.</summary>
public sealed partial class RTSInputRouter : Component
{
    /// <summary>Whether the player did anything in this round.</summary>
    public bool PlayerActed { get; set; }

    public bool OrdersEnabled { get; set; } = true;

    /// <summary>The order that waits for its target.</summary>
    public PendingVerb Verb { get; private set; }

    public void Initialize(GameConfig config, RTSCameraController camera, SelectionManager selection, RTSUIManager ui,
        OrderMarkerPool markers, HeightField ground, float playHalfSize) { }

    public void SetDirector(MatchDirector director) { }
    public void SetLocalTeam(Team team) { }
    public void SetPlacement(BuildingPlacement placement) { }
    public void SetFog(FogOfWar fog) { }
    public void SetResources(ResourceMap resources) { }
    public void SetPlayHalfSize(float playHalfSize) { }

    public void NotePlayerAction() => PlayerActed = true;
    public void ResetPlayerActed() => PlayerActed = false;

    /// <summary>Arms the verb, or disarms it when it is armed already.</summary>
    public void SetVerb(PendingVerb verb) => Verb = Verb == verb ? PendingVerb.None : verb;

    public void OnControlGroup(int group, bool assign) { }
}
