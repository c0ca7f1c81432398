namespace Drovnik;

/// <summary>What opens over a battle: the pause, and what its settings change at once.</summary>
public sealed partial class ScreenFlow
{
    /// <summary>Stops a skirmish; a match with others goes on behind the menu.</summary>
    public void OpenPause()
    {
        if (Shown != null)
            return;
        if (game.Round != GameBootstrap.RoundState.Running)
        {
            OpenMainMenu();
            return;
        }

        bool online = game.Mode != MatchMode.Skirmish;
        game.SetPaused(!online);
        Pause.SetOnline(online, hosted: game.Mode == MatchMode.Host && game.Net.PlayerCount > 1);
        NameBattle();
        Open(Pause, Pause.Open);
    }

    private void NameBattle()
    {
        string map = Names.Map(game.Config.MapIndex);
        Pause.SetContext(game.Mode != MatchMode.Skirmish
            ? Loc.F("pause.context.online", game.Net.WinsByWaiting ? Loc.Get("net.waitwin") : map)
            : Loc.F("pause.context", game.RoundNumber, Names.Difficulty(game.Config.EnemyDifficulty), map));
    }

    private void ClosePause()
    {
        game.SetPaused(false);
        ShowScreen(null);
    }

    private void AbandonToMainMenu()
    {
        game.SetPaused(false);
        if (game.Mode != MatchMode.Skirmish)
        {
            MultiplayerFlow.LeaveMatch();
            return;
        }

        game.EndRound("the player left the battle", quiet: true);
        OpenMainMenu();
    }

    /// <summary>Lets the game follow its tuning record, of which the player has changed something.</summary>
    public void ApplySettings()
    {
        GameConfig config = game.Config;
        game.Fog.FollowSettings();
        if (!config.ShowDamageNumbers)
            game.Popups.Clear();

        game.Audio.ApplySettings();
        game.Map.MeadowVisible = config.RichGraphics;
        game.Lights.Strength = config.RichGraphics ? 1f : 0f;
        if (!config.RichGraphics)
            game.Lights.Clear();
    }
}
