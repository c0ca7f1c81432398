namespace Drovnik;

/// <summary>
/// The one full screen that is open, and the way back from it. Screens don't lie on each other: showing one closes the
/// one before, and no screen means the battle.
/// </summary>
public sealed class ScreenFlow(GameBootstrap game)
{
    /// <summary>Null while the battle is in front.</summary>
    public ModalScreen? Shown { get; private set; }

    /// <summary>What follows once the player has seen the result of a match; null when nothing does.</summary>
    public Action? AfterSummary { get; set; }

    /// <summary>
    /// Puts an opened screen in front, or the battle. The screen gets the pointer, the overlay shows only in the battle,
    /// and orders are given only there and while a round runs.
    /// </summary>
    public void ShowScreen(ModalScreen? screen)
    {
        if (Shown is { IsOpen: true } before && before != screen)
            before.Close();

        Shown = screen;
        game.UI.Modal = screen;
        game.UI.SetHudVisible(screen is null);
        game.Input.OrdersEnabled = screen is null && game.Round == GameBootstrap.RoundState.Running;
    }
}
