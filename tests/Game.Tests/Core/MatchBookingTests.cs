/*
 * Checks what a finished match adds to the player's stored progress, and which screen follows. The
 * fixture starts with the lobby enabled and runs half a second before each test. Matches are
 * shortened by calling Booking.Tick directly, then decided with Raze, and a short Run lets the
 * game notice the end.
 */
namespace Drovnik.Tests;

public sealed class MatchBookingTests : IDisposable
{
    private readonly GameFixture _fixture = new(config => config.ShowLobby = true);

    public MatchBookingTests() => _fixture.Run(0.5f); // until the title card shows

    private GameBootstrap Game => _fixture.Game;

    public void Dispose() => _fixture.Dispose();

    [Fact]
    public void A_won_match_is_booked_with_what_was_done_in_it()
    {
        _fixture.Start(level: AIDifficulty.Hard);
        UnitController mine = Spawn(Team.Player, UnitKind.Vanguard);
        Spawn(Team.Enemy, UnitKind.Falcon).Health.Kill(mine);
        Spawn(Team.Enemy, UnitKind.Falcon).Health.Kill(null); // counts for nobody
        // Reckons the tanks that Raze will destroy: the living heavy ground units now, plus 1 for
        // the Titan spawned next. Counting them here keeps the test right whatever army the enemy
        // starts with.
        int tanks = 1 + Game.Units.Of(Team.Enemy).Count(unit => unit is { IsDead: false, Profile: { Armour: ArmourClass.Heavy, Flies: false } });
        Spawn(Team.Enemy, UnitKind.Titan);
        // 700 delivered and 50 pumped make the expected 750; the enemy's 5000 must not be added.
        Game.Economy.Deliver(Team.Player, 700, default);
        Game.Economy.Pump(Team.Player, 50, default);
        Game.Economy.Deliver(Team.Enemy, 5000, default);

        // Lengthens the match for the booking alone, without 20 seconds of fighting that could
        // spoil the counts.
        Game.Booking.Tick(20f);
        _fixture.Raze(Team.Enemy, mine);
        _fixture.Run(0.1f);

        Assert.Equal(GameBootstrap.RoundState.Over, Game.Round);
        Assert.Equal([1, 1, 1, 1, 1, 1, 750, tanks], new[]
        {
            MetaStat.MatchesPlayed, MetaStat.MatchesWon, MetaStat.HardWins, MetaStat.FlawlessWins,
            MetaStat.AircraftDestroyed, MetaStat.BuildingsDestroyed, MetaStat.OreCollected, MetaStat.TanksDestroyed,
        }.Select(Game.Progress.Stat));
        // A new store reads the progress back, so this proves that it was saved and not only held
        // in memory.
        Assert.Equal(1, new FileProgressStore().Load()!.Stats[(int)MetaStat.MatchesWon]);
        AssertNextMatchFollows();
    }

    [Fact]
    public void A_defeat_is_booked_once_though_others_fight_on()
    {
        _fixture.Start(sides: 3);
        Game.Booking.Tick(20f);
        _fixture.Raze(Team.Player);
        _fixture.Run(0.1f);
        Assert.Equal((GameBootstrap.RoundState.Running, true, 1), (Game.Round, Game.Booking.DefeatShownEarly, Game.Progress.Stat(MetaStat.MatchesPlayed)));

        // Watching on closes the result screen, leaves the round running and uncovers the enemy's
        // home.
        Game.Booking.WatchOn();
        Assert.Equal((null, GameBootstrap.RoundState.Running), (Game.Screens!.Shown, Game.Round));
        Assert.True(Game.Fog.IsShown(Game.HomeOf(Team.Enemy)));
        Game.Booking.Tick(20f);
        // The round now ends for good, but the player's match was booked at his defeat: played
        // stays at 1 and won at 0.
        _fixture.Raze(Team.Enemy);
        _fixture.Run(0.1f);
        Assert.Equal((GameBootstrap.RoundState.Over, 1, 0), (Game.Round, Game.Progress.Stat(MetaStat.MatchesPlayed), Game.Progress.Stat(MetaStat.MatchesWon)));
        AssertNextMatchFollows();
    }

    [Fact]
    public void A_match_that_the_player_leaves_at_once_earns_nothing()
    {
        // Two ways out that must not count: a round ended after one second, and a longer one
        // dropped by a restart.
        _fixture.Start();
        _fixture.Run(1f);
        Game.EndRound("the test ends it");
        _fixture.Start();
        Game.Booking.Tick(20f);
        Game.RestartRound();
        Assert.Equal(0, Game.Progress.Stat(MetaStat.MatchesPlayed));
    }

    private void AssertNextMatchFollows()
    {
        Assert.Same(Game.Screens!.ResultView, Game.Screens.Shown);
        Game.Booking.Continue();
        Assert.Same(Game.Screens.Lobby, Game.Screens.Shown);
    }

    private UnitController Spawn(Team side, UnitKind kind) => Game.ZoneDeploy(side, kind, Game.HomeOf(side), 0f)!;
}
