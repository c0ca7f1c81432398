/*
 * Drives the whole game headless through GameFixture and checks how ScreenFlow leads from one
 * ModalScreen to another by keys, touches and clicks, and what that does to the battle beneath.
 * Nearly every test starts the fixture with the lobby shown, brings the game to some screen, feeds
 * input at screen points and compares screens.Shown with the screen expected. Input counts once
 * the fixture has run some frames, so feeding and running go in pairs, and the local helpers Press
 * and Tap do both before they assert. Find turns the name of a button into the point to hit.
 */
namespace Drovnik.Tests;

public sealed class ScreenFlowTests
{
    /// <summary>
    /// The least a screen needs in order to be opened, so the first test depends on no real
    /// screen's behaviour.
    /// </summary>
    private sealed class Screen : ModalScreen
    {
        protected override void Created() => BuildShell("Test", 200, 0f);
    }

    [Fact]
    public void One_screen_is_open_at_a_time_and_orders_wait_for_the_battle()
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        GameBootstrap game = fixture.Game;
        game.Deploy();
        ScreenFlow screens = game.Screens!;
        Screen first = new SceneObject("First").Add<Screen>(), second = new SceneObject("Second").Add<Screen>();

        // The test opens the screen itself and then hands it to ShowScreen, which closes the one
        // shown before, takes UI.Modal over to the new one and withholds orders.
        first.Open();
        screens.ShowScreen(first);
        Assert.False(game.Input.OrdersEnabled);
        second.Open();
        screens.ShowScreen(second);
        Assert.Equal((false, true), (first.IsOpen, second.IsOpen));
        Assert.Same(second, game.UI.Modal);

        screens.ShowScreen(null);
        Assert.Equal((false, true), (second.IsOpen, game.Input.OrdersEnabled));

        // With the round over, closing the last screen no longer gives orders back: they need both
        // no screen and a running round.
        game.EndRound("the test ends it", quiet: true);
        screens.ShowScreen(null);
        Assert.False(game.Input.OrdersEnabled);
    }

    [Fact]
    public void Every_screen_is_built()
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        List<ModalScreen> built = [];
        fixture.Game.Owner.GetAllInChildren(built);
        // Subtracts the types found under the game's root from the ModalScreen subclasses in the
        // game's assembly. What remains was never built, so a new screen class fails here until it
        // is added to the tree. The Screen above lives in the test assembly and is not counted.
        Assert.Empty(typeof(ModalScreen).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ModalScreen))).Except(built.Select(screen => screen.GetType())));
    }

    [Fact]
    public void Keys_lead_from_the_title_card_into_a_battle_and_back()
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        GameBootstrap game = fixture.Game;
        ScreenFlow screens = game.Screens!;
        fixture.Run(0.5f);
        Assert.Same(screens.TitleCard, screens.Shown);
        Assert.True(game.Audio.FrontEnd);

        Press(Key.Escape, screens.Menu);
        // Escape on the menu has nowhere further back to go and must leave it standing.
        Press(Key.Escape, screens.Menu);
        Press(Key.Enter, screens.Play);
        Press(Key.Escape, screens.Menu);
        // These three are opened straight from the menu, yet Escape leads to Play: the way back is
        // fixed by the screen and not by where the player came from.
        foreach (ModalScreen screen in (ModalScreen[])[screens.Multiplayer, screens.Join, screens.Matchmaking])
        {
            screens.OpenScreen(screen);
            if (screen == screens.Matchmaking)
                screens.Matchmaking.ShowSearching(0f);
            Press(Key.Escape, screens.Play);
        }
        Press(Key.Enter, screens.Lobby);
        screens.Lobby.SetMap(2);
        // Enter on the lobby deploys, and the map set just before must reach the config of the
        // round.
        Press(Key.KeypadEnter, null);
        Assert.Equal((GameBootstrap.RoundState.Running, 2), (game.Round, game.Config.MapIndex));
        Assert.False(game.Audio.FrontEnd);

        uint tick = game.SimTick;
        Press(Key.Escape, screens.Pause);
        // Settings is told which screen to return to, so Escape there uncovers the pause again and
        // not the battle.
        screens.OpenSettings(screens.Pause);
        Press(Key.Escape, screens.Pause);
        // Two presses ran 0.05 s each, but one tick went by in all: the simulation stands still
        // under the pause and under the settings opened from it.
        Assert.Equal(tick + 1, game.SimTick);
        Press(Key.Escape, null);
        fixture.Run(0.5f);
        Assert.True(game.SimTick > tick + 5);

        void Press(Key key, ModalScreen? leadsTo)
        {
            // The key is held while the frames run and let go afterwards, so that the next Press
            // of the same key is a new stroke. Orders must be enabled exactly when no screen is
            // shown, which is checked at each step.
            Input.FeedKey(key, true);
            fixture.Run(0.05f);
            Input.FeedKey(key, false);
            Assert.Same(leadsTo, screens.Shown);
            Assert.Equal(leadsTo == null, game.Input.OrdersEnabled);
        }
    }

    [Fact]
    public void One_finger_finds_every_way_to_a_battle_and_out_of_it()
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        ScreenFlow screens = fixture.Game.Screens!;
        fixture.Run(0.5f);

        Tap(Device.ScreenSize / 2f, screens.Menu);
        // The menu's Play item is asked for its rectangle instead of being found by name. The same
        // rectangle is used again after Back, so the menu must come back in the same place.
        screens.Menu.TagScreenRect(CommandPost.Item.Play, out Rect play);
        Tap(play.Center, screens.Play);
        TapOn("Back", screens.Menu);
        Tap(play.Center, screens.Play);
        TapOn("VsAi", screens.Lobby);
        TapOn("Back", screens.Play);
        TapOn("VsAi", screens.Lobby);
        TapOn("Deploy", null);
        TapOn("PauseButton", screens.Pause);
        TapOn("Settings", screens.Settings);
        TapOn("Back", screens.Pause);
        TapOn("Resume", null);
        TapOn("PauseButton", screens.Pause);
        TapOn("MainMenu", screens.Menu);

        void TapOn(string button, ModalScreen? leadsTo)
        {
            // With no screen shown the search starts at the root of the UI, where PauseButton is
            // found during a battle.
            Tap(Find(button, screens.Shown?.Owner ?? fixture.Game.UI.Owner), leadsTo);
        }

        void Tap(Vector2 point, ModalScreen? leadsTo)
        {
            // Began and Ended each get frames of their own, as a finger is down for a while; the
            // screen is compared after the release.
            foreach (TouchPhase phase in (TouchPhase[])[TouchPhase.Began, TouchPhase.Ended])
            {
                Input.FeedTouch(0, point, phase);
                fixture.Run(0.05f);
            }
            Assert.Same(leadsTo, screens.Shown);
        }
    }

    /// <summary>Under the button that closes the pause lies the battlefield.</summary>
    [Fact]
    public void The_second_half_of_a_double_click_means_nothing_to_what_has_opened()
    {
        using GameFixture fixture = new(config => (config.ShowLobby, config.StartWithForces) = (true, true));
        GameBootstrap game = fixture.Game;
        fixture.Run(0.5f);
        game.Deploy();
        game.Selection.SelectArmy();
        int selected = game.Selection.Count;
        Assert.True(selected > 0);
        game.Screens!.OpenPause();
        // The point is taken while the pause is still open, since the first click on it closes the
        // pause.
        Vector2 point = Find("Resume", game.Screens.Pause.Owner);

        int orders = game.Director.Executed;
        for (int click = 0; click < 4; click++)
            fixture.Click(point);
        // The first click resumes. The other three fall on the battlefield at the same point,
        // where they may neither change the selection nor give an order.
        Assert.Equal((null, selected, orders), (game.Screens.Shown, game.Selection.Count, game.Director.Executed));
        // The guard holds for a place and a time: a click 60 to the side counts at once, and one
        // at the old point counts after 0.3 s of quiet.
        fixture.Click(point + new Vector2(60f, 0f));
        Assert.Equal(orders + 1, game.Director.Executed);
        fixture.Run(0.3f);
        fixture.Click(point);
        Assert.Equal(orders + 2, game.Director.Executed);
    }

    /// <summary>The ceremony goes by itself a moment after the last tap on it, the chest at once.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Quick_clicks_through_rewards_press_nothing_below_them(bool inChest)
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        ScreenFlow screens = fixture.Game.Screens!;
        fixture.Run(0.5f);
        screens.OpenScreen(screens.ProgressView);
        Reward medals = new(RewardKind.Medals, 50);
        if (inChest)
        {
            fixture.Game.Progress.Grant(new Reward(RewardKind.Chest, 1, "rare"));
            screens.ProgressView.OpenChestForCapture("rare");
        }
        else
        {
            screens.Ceremony.Play([medals], "cer.rewards", null, levels: 0);
        }

        Vector2 back = Find("Back", screens.ProgressView.Owner);
        int clicks = 0;
        // Clicks where Back lies beneath the cover until nothing covers it. The limit of 50 ends
        // the loop if the cover never goes, and the range after it then fails the test.
        for (; ModalScreen.IsCovered && clicks < 50; clicks++)
            fixture.Click(back);
        Assert.InRange(clicks, 2, 20);
        // Five more clicks hit the bare Back button but still belong to the same burst, so
        // ProgressView stays. After the pause of 0.3 s one click is enough to leave.
        for (int i = 0; i < 5; i++)
            fixture.Click(back);
        Assert.Same(screens.ProgressView, screens.Shown);
        fixture.Run(0.3f);
        fixture.Click(back);
        Assert.Same(screens.Menu, screens.Shown);
    }

    [Fact]
    public void Only_the_switch_for_the_fog_forgets_what_is_explored()
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        GameBootstrap game = fixture.Game;
        game.Deploy();
        Vector3 home = game.HomeOf(Team.Player);
        // Home must not be seen afresh when the fog starts anew, or the last check could not tell
        // memory from sight.
        game.Buildings.Clear();
        Assert.True(game.Fog.Of(Team.Player).IsExplored(home));

        Change(config => config.ShowDamageNumbers = false);
        Assert.True(game.Fog.Of(Team.Player).IsExplored(home));
        // Off and on again are applied one after the other; the explored ground is asked for once
        // the fog is back.
        Change(config => config.FogOfWar = false);
        Change(config => config.FogOfWar = true);
        Assert.False(game.Fog.Of(Team.Player).IsExplored(home));

        void Change(Action<GameConfig> change)
        {
            change(game.Config);
            game.Screens!.ApplySettings();
        }
    }

    private static Vector2 Find(string button, SceneObject screen)
    {
        // Takes the first rectangle whose owner bears exactly this name, in the order of the tree,
        // and throws if there is none. Where names repeat, the caller must pass a narrower root.
        List<UiRect> all = [];
        screen.GetAllInChildren(all);
        return GameFixture.MiddleOf(all.First(rect => rect.Owner.Name == button));
    }
}
