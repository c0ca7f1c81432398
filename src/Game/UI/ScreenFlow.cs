namespace Drovnik;

/// <summary>
/// The full screens of the game, the one that is open, and the ways between them. Screens don't lie on each other:
/// showing one closes the one before, and no screen means the battle.
/// </summary>
public sealed partial class ScreenFlow(GameBootstrap game)
{
    private const float CircleRadius = 22f, CircleDegreesPerSecond = 4.5f;

    /// <summary>Null while the battle is in front.</summary>
    public ModalScreen? Shown { get; private set; }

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
        game.UI.SetHudVisible(screen == null);
        game.Input.OrdersEnabled = screen == null && game.Round == GameBootstrap.RoundState.Running;
    }

    /// <summary>Back to the battle, and its time runs.</summary>
    public void ShowBattle()
    {
        game.SetPaused(false);
        SetCinematicCamera(false);
        ShowScreen(null);
    }

    /// <summary>Opens a screen over the command post.</summary>
    public void OpenScreen(ModalScreen screen) => OpenScreen(screen, screen.Open);

    private void OpenScreen(ModalScreen screen, Action open)
    {
        game.StandEverythingDown();
        SetCinematicCamera(true);
        Open(screen, open);
    }

    /// <summary>Opens a screen over whatever is there.</summary>
    private void Open(ModalScreen screen, Action open)
    {
        open();
        ShowScreen(screen);
        AudioDirector.CueFlat(SoundId.Screen);
    }

    /// <summary>Shows the command post in place of the battlefield, which is neither seen nor heard then.</summary>
    public void SetCinematicCamera(bool on)
    {
        if (on)
            Post.Show();
        else
            Post.Hide();

        game.Audio.SetFrontEnd(on);
        Vector3 home = game.HomeOf(game.LocalTeam);
        Vector3 centre = game.Buildings.Nearest(game.LocalTeam, home)?.Position ?? home;
        game.CameraRig.SetCinematic(on, centre, CircleRadius, CircleDegreesPerSecond);
    }
}
