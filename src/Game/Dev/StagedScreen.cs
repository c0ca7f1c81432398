/*
 * Finds the first entry of the Screens table whose option is on the command line and runs its
 * delegate, which puts the game straight into one screen. Show is the way in; it hands the
 * option's value to the delegate, and helpers read further options such as "-dvkFrontArg"
 * themselves. Some delegates open and fill a screen at once, one starts a coroutine, and others
 * leave a routine in DevCapture.Series for the pictures. Progress, ceremony and result pages get a
 * Progression over a MemoryProgressStore, filled before it is shown.
 */
using System.Collections;

namespace Drovnik;

/// <summary>Opens one screen right after the start, to be looked at: "-dvkMenu", "-dvkFront join -dvkFrontArg 123" and so on.</summary>
public static class StagedScreen
{
    private const float PauseAfterSeconds = 2f;

    /// <summary>One of each kind that a chest or a claim can bring.</summary>
    private static readonly Reward[] SampleRewards =
    [
        new(RewardKind.Medals, 1250), new(RewardKind.Stars, 4), new(RewardKind.Xp, 900), new(RewardKind.Chest, 2, "epic"),
        new(RewardKind.Booster, 3, "booster.xp"), new(RewardKind.PassXp, 400), new(RewardKind.Cosmetic, 1, "cosmetic.banner.gold"),
    ];

    /// <summary>
    /// Order counts: with two of these options on the command line, the upper entry wins and the
    /// other is ignored. Options picks up a new entry by itself, but an extra option that a helper
    /// reads has to be added there by hand.
    /// </summary>
    private static readonly (string Option, Action<GameBootstrap, ScreenFlow, string?> Show)[] Screens =
    [
        ("-dvkTitle", (_, screens, _) => screens.OpenTitle()),
        ("-dvkFront", ShowFront),
        ("-dvkMenu", (_, screens, _) => screens.OpenMainMenu()),
        ("-dvkLobby", (_, screens, _) => ShowLobby(screens, CommandLine.Value("-dvkLobbyResult"))),
        ("-dvkMultiplayer", ShowMultiplayer),
        ("-dvkRoom", ShowRoom),
        ("-dvkProgress", (_, screens, tab) => ShowProgress(screens, int.TryParse(tab, out int index) ? index : 0)),
        ("-dvkChest", ShowChest),
        ("-dvkCeremony", ShowCeremony),
        ("-dvkGuide", ShowGuide),
        (GuideTour.Option, TakeGuideTour),
        (PictureList.Option, (game, _, _) => DevCapture.Series = (path, done) => PictureList.Take(game, path, done)),
        (StagedMoment.Pause, (game, screens, _) => game.Run(PauseABattle(game, screens))),
    ];

    /// <summary>Every option that is read here.</summary>
    public static IEnumerable<string> Options =>
        [.. Screens.Select(screen => screen.Option), "-dvkFrontArg", "-dvkLobbyResult", "-dvkRoomResult", "-dvkOnlineHost"];

    /// <summary>Shows the first screen that the command line asks for; false when it asks for none.</summary>
    public static bool Show(GameBootstrap game)
    {
        // The entries are value tuples, so a search without a match gives a default one whose Show
        // is null; the next check relies on that.
        var wanted = Array.Find(Screens, screen => CommandLine.Has(screen.Option));
        if (game.Screens is not { } screens || wanted.Show == null)
            return false;

        wanted.Show(game, screens, CommandLine.Value(wanted.Option));
        return true;
    }

    /// <summary>
    /// Only the exact, upper-case "VICTORY" counts as won; any other text, or null, opens the lobby
    /// with won as false.
    /// </summary>
    private static void ShowLobby(ScreenFlow screens, string? result) => screens.OpenLobby(result, won: result == "VICTORY");

    /// <param name="tab">"online" for rooms anywhere; "-dvkOnlineHost" opens one, and the screen tells what comes of it.</param>
    private static void ShowMultiplayer(GameBootstrap game, ScreenFlow screens, string? tab)
    {
        screens.OpenMultiplayer();
        screens.Multiplayer.SetTab(online: tab == "online");
        // Hosting needs both the "online" tab and the flag. The callback repaints whatever it is
        // told, so success and failure both reach the screen.
        if (tab == "online" && CommandLine.Has("-dvkOnlineHost"))
            game.Net.HostOnline(_ => screens.Multiplayer.Repaint());
    }

    private static void ShowRoom(GameBootstrap game, ScreenFlow screens, string? _)
    {
        game.Net.HostRoom();
        screens.OpenRoom(CommandLine.Value("-dvkRoomResult"));
    }

    /// <summary>The page of that number, with things to claim on it; none of it touches the player's own profile.</summary>
    private static Progression ShowProgress(ScreenFlow screens, int tab)
    {
        Progression sample = new(new MemoryProgressStore());
        sample.RecordMatch(new MatchReport { Won = true, Counted = true, UnitsDestroyed = 31 });
        sample.Grant(new Reward(RewardKind.Chest, 1, "rare"));
        sample.Grant(new Reward(RewardKind.PassXp, 2400));
        screens.OpenMainMenu(); // where the page leads back to
        // Bound before the page opens, so that it opens on the sample.
        screens.ProgressView.Bind(sample);
        // The summary has no tab of its own: a number past Awards opens Profile and then the
        // summary over it. Negative numbers become 0, as does text that is no number, in the table
        // above.
        bool summary = tab > (int)ProgressScreen.Tab.Awards;
        screens.OpenProgress(screens.Menu, summary ? ProgressScreen.Tab.Profile : (ProgressScreen.Tab)Math.Max(0, tab));
        if (summary)
            screens.ProgressView.OpenSummary(won: true);
        // Handed back so that a caller can grant more to the very Progression that the page is
        // bound to.
        return sample;
    }

    private static void ShowChest(GameBootstrap game, ScreenFlow screens, string? _)
    {
        ShowProgress(screens, (int)ProgressScreen.Tab.Chests);
        // "rare" is the kind of chest that ShowProgress has just granted to the sample.
        screens.ProgressView.OpenChestForCapture("rare");
    }

    /// <summary>"promo" celebrates a level, a number shows so many rewards, and anything else claims all that a page has ready.</summary>
    private static void ShowCeremony(GameBootstrap game, ScreenFlow screens, string? mode)
    {
        // "pass" is neither "promo" nor a number, so it ends in the last branch and claims what
        // the Pass page has; other words do the same on Orders.
        Progression sample = ShowProgress(screens, (int)(mode == "pass" ? ProgressScreen.Tab.Pass : ProgressScreen.Tab.Orders));
        if (mode == "promo")
        {
            screens.Ceremony.PlayPromotion(1);
        }
        else if (int.TryParse(mode, out int count))
        {
            // Take stops at the end of the list: 3 gives medals, stars and XP, 20 gives all seven,
            // and 0 or less gives none.
            Reward[] rewards = [.. SampleRewards.Take(count)];
            // Read before the grant, because the ceremony is told the levels gained: 3 before and
            // 4 after makes 1.
            int level = sample.State.Level;
            sample.Grant(rewards);
            screens.Ceremony.Play(rewards, "cer.rewards", Names.Chest("epic"), sample.State.Level - level);
        }
        else
        {
            screens.ProgressView.ClaimAllForCapture();
        }
    }

    private static void OpenPaintedGuide(ScreenFlow screens)
    {
        screens.OpenGuide(screens.Menu);
        if (DevCapture.Requested)
            screens.Guide.FinishPictures();
    }

    /// <summary>In the middle of a page's film, when one is named.</summary>
    private static void ShowGuide(GameBootstrap game, ScreenFlow screens, string? page)
    {
        OpenPaintedGuide(screens);
        // Without a page number, or with a guide that has no pages, the guide stays as it opened
        // and no series is set.
        if (!int.TryParse(page, out int number) || screens.Guide.PageCount == 0)
            return;
        ShowMiddle();
        DevCapture.Series = Take; // the film has gone on until then

        // Called once for the person looking and again right before the shot, so both see the same
        // moment: a Period of 8 jumps to 4.
        void ShowMiddle() => screens.Guide.Jump(number, screens.Guide.At(number).Period * 0.5f);

        IEnumerator Take(string path, Action<bool> done)
        {
            ShowMiddle();
            yield return DevCapture.Shoot(path, done);
        }
    }

    private static void TakeGuideTour(GameBootstrap game, ScreenFlow screens, string? _)
    {
        OpenPaintedGuide(screens);
        DevCapture.Series = (path, done) => GuideTour.Take(screens.Guide, path, done);
    }

    private static void ShowFront(GameBootstrap game, ScreenFlow screens, string? name)
    {
        // Never null from here on: an empty argument means a victory for "result", no typing for
        // "join" and a plain search for "mm".
        string argument = CommandLine.Value("-dvkFrontArg") ?? "";
        switch (name)
        {
            case "play":
                screens.OpenPlay();
                break;
            case "settings":
                screens.OpenMainMenu();
                // Settings is handed the menu, which is therefore opened first.
                screens.OpenSettings(screens.Menu);
                break;
            case "result":
                screens.OpenScreen(screens.ResultView);
                ShowResult(screens.ResultView, argument, Names.Map(game.Config.MapIndex));
                break;
            case "join":
                screens.OpenScreen(screens.Join);
                ShowCode(screens.Join, argument);
                break;
            case "mm":
                screens.OpenScreen(screens.Matchmaking);
                ShowSearch(screens.Matchmaking, argument);
                break;
            default:
                Log.Warning($"[Drovnik] Option -dvkFront takes play, settings, result, join or mm, not '{name}'");
                break;
        }
    }

    /// <summary>A match that the player's own profile never hears of.</summary>
    /// <param name="outcome">"defeat", "watch" for one that others go on with, "uncounted" without rewards, "top" at the highest level; else a victory.</param>
    private static void ShowResult(ResultScreen result, string outcome, string mapName)
    {
        // Everything outside these three words is a victory, "top" and an empty argument included.
        bool won = outcome is not ("defeat" or "watch" or "uncounted");
        Progression progress = new(new MemoryProgressStore());
        // Half of the int range leaves room for adding more XP without overflow.
        if (outcome == "top")
            progress.AddXp(int.MaxValue / 2);
        else
            progress.State.BestWinStreak = progress.State.WinStreak = 3;

        MatchReport mine = new()
        {
            Won = won, Counted = outcome != "uncounted", Seconds = 754f,
            UnitsDestroyed = won ? 47 : 12, BuildingsDestroyed = won ? 9 : 0, BuildingsBuilt = 14, OreCollected = 12_850, PointsCaptured = won ? 4 : 1,
        };
        MatchReport rivals = new() { UnitsDestroyed = 31, BuildingsDestroyed = 5, BuildingsBuilt = 17, OreCollected = 9_400, PointsCaptured = 3 };
        // Recorded before Show, so that the progress on the screen already includes this match.
        progress.RecordMatch(mine);
        result.SetWatchOffered(outcome == "watch");
        result.Show(won, mine, rivals, progress, mapName);
    }

    private static void ShowCode(JoinScreen join, string code)
    {
        foreach (char character in code)
            join.TypeForCapture(character);
        // The mark is typed like the other characters; the state is set last, so typing can't
        // replace it.
        if (code.EndsWith('!'))
            join.SetState(JoinScreen.State.NotFound);
    }

    private static void ShowSearch(MatchmakingScreen search, string stage)
    {
        // The start is put 17 seconds into the past, so the search seems well under way; "fail"
        // and "found" then replace this state, and any other stage stays on it.
        search.ShowSearching((float)Time.UnscaledNow - 17f);
        search.SetStatus("mm.status.waiting");
        if (stage == "fail")
            search.ShowFailed("SIGN-IN FAILED  ·  NoConnection");
        else if (stage == "found")
            search.ShowFound(new MatchSlot { Name = "COMMANDER" }, new MatchSlot { Name = "FALCON-7", Team = 1 });
    }

    private static IEnumerator PauseABattle(GameBootstrap game, ScreenFlow screens)
    {
        // A round that already runs is used as it is.
        if (game.Round != GameBootstrap.RoundState.Running)
            game.Deploy();
        if (DevCapture.Requested)
            yield break; // which pauses it in time for its picture
        // Lets the battle go on for a while, so that the pause menu opens over one in progress.
        yield return Wait.Seconds(PauseAfterSeconds);
        screens.OpenPause();
    }
}
