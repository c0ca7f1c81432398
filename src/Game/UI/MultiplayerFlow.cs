namespace Drovnik;

/// <summary>The way from the menus into a match with others, and back.</summary>
public sealed class MultiplayerFlow(GameBootstrap game)
{
    public void StartQuickMatch() => _ = game;
    public void HostOnlineMatch() { }

    /// <summary>Leaves a match or a room for the main menu.</summary>
    public void LeaveMatch() { }
}
