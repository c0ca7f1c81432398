/*
 * Runs the whole game without a window through GameFixture and checks its life: boot, start of a
 * round, choice of battlefield, defeat, end and release from memory. The fixture owns the game;
 * Start begins a round, Run advances simulated time and Raze destroys a side. Some tests listen to
 * the log through LogEar, so they depend on the exact beginnings of the messages.
 */
using System.Runtime.CompilerServices;

namespace Drovnik.Tests;

public sealed class GameBootstrapTests
{
    [Fact]
    public void A_skirmish_runs_as_soon_as_the_game_has_started()
    {
        using GameFixture fixture = new(startRound: true);
        GameBootstrap game = fixture.Game;

        Assert.Equal("done", BootDiagnostics.CurrentPhase);
        Assert.Equal(GameBootstrap.RoundState.Running, game.Round);
        Assert.Equal(2, game.SidesStanding());
        Assert.True(game.Nav.Ready);
        Assert.Matches("^[0-9a-f]{32}$", game.MatchId);

        // Frames of 0.101 s over 1.01 s must give 20 ticks, about two per frame, so the tick count
        // follows the time and not the number of frames.
        fixture.Run(1.01f, step: 0.101f);
        Assert.Equal(20u, game.SimTick);
    }

    [Fact]
    public void The_battle_shows_only_what_the_player_sees()
    {
        using GameFixture fixture = new(startRound: true);
        GameBootstrap game = fixture.Game;
        Func<Vector3, bool>[] pools = [game.Effects.Sees, game.Lights.Sees, game.Projectiles.Sees, game.Popups.Sees];
        // Each pool must answer true for the player's home and false for the enemy's, which a
        // check that lets everything through would fail.
        Assert.All(pools, sees => Assert.Equal((true, false), (sees(game.HomeOf(Team.Player)), sees(game.HomeOf(Team.Enemy)))));
    }

    [Fact]
    public void A_starting_army_stands_in_rows_that_face_the_middle()
    {
        using GameFixture fixture = new();
        fixture.Start();
        GameBootstrap game = fixture.Game;
        // i % 100 and i / 100 walk a grid of 100 by 100 samples and give them one height, so the
        // ground there is level.
        for (int i = 0; i < 100 * 100; i++)
            game.Map.Height.SetSample(i % 100, i / 100, 5f);

        game.SpawnArmy(Team.Enemy, new Vector3(0, 0, -100), 9, 7, 4.6f, Vector3.Zero);

        IReadOnlyList<UnitController> units = game.Units.Of(Team.Enemy);
        Assert.Equal(16, units.Count);
        // 9 + 7 units stand 4.6 apart in rows of six: the first is at x = -2.5 * 4.6 = -11.5. The
        // third row lies 2 * 4.6 behind the front, at -97.2, and its four units are centred from
        // -6.9 to 6.9. Numbering runs on from Marauder to Raider.
        AssertStands(units[0], "Marauder_01", -11.5f, -88f);
        AssertStands(units[12], "Raider_13", -6.9f, -97.2f);
        AssertStands(units[15], "Raider_16", 6.9f, -97.2f);

        static void AssertStands(UnitController unit, string name, float x, float z)
        {
            Assert.Equal(name, unit.Owner.Name);
            Assert.Equal((x, z, 0f), (MathF.Round(unit.Position.X, 3), MathF.Round(unit.Position.Z, 3), unit.Movement.Yaw));
        }
    }

    [Fact]
    public void Another_battlefield_is_built_only_when_the_match_needs_one()
    {
        using GameFixture fixture = new();
        GameBootstrap game = fixture.Game;
        // The log handler below raises this once per new battlefield, so the counts after it
        // depend on the wording of that message.
        int built = 0;
        using LogEar log = new((message, _) => built += message.StartsWith("[Drovnik] Theatre is now") ? 1 : 0);

        // The battlefield made at boot already has two starts, so nothing is built. Four sides
        // need another one, and the second match for four uses it again.
        fixture.Start(sides: 2);
        Assert.Equal((0, 2), (built, game.Map.StartCount));
        fixture.Start(sides: 4);
        fixture.Start(sides: 4);
        Assert.Equal((1, 4), (built, game.Map.StartCount));

        string match = game.MatchId;
        // These values are already set, so neither a new map nor a new match may follow; the
        // unchanged MatchId proves the latter.
        game.SetMap(0);
        game.SetMapSize(1);
        Assert.Equal((1, match), (built, game.MatchId));
        // 99 is past the last map and ends as MapProfile.Count - 1. This time the map is rebuilt
        // and a round is running afterwards.
        game.SetMap(99);
        Assert.Equal((2, MapProfile.Count - 1, GameBootstrap.RoundState.Running), (built, game.Config.MapIndex, game.Round));
        Assert.Equal(game.Config.CameraYaw, game.CameraYawFor(Team.Player));
        foreach (Team side in Teams.All.ToArray().Where(game.IsPlaying))
        {
            BuildingController center = Assert.Single(game.Buildings.Of(side));
            Assert.InRange(Vector3.Distance(game.HomeOf(side), center.Position), 8f, 12f);
        }
    }

    [Fact]
    public void A_player_who_loses_everything_has_lost_though_others_fight_on()
    {
        using GameFixture fixture = new();
        fixture.Start(sides: 3);
        GameBootstrap game = fixture.Game;

        // With three sides, two still stand after this, so the round runs on although the defeat
        // is shown. Only the next Raze leaves a single side, Jade, and ends it.
        fixture.Raze(Team.Player);
        fixture.Run(1);
        Assert.True(game.Booking.DefeatShownEarly);
        Assert.Equal(GameBootstrap.RoundState.Running, game.Round);

        fixture.Raze(Team.Enemy);
        fixture.Run(1);
        Assert.Equal(GameBootstrap.RoundState.Over, game.Round);
        Assert.Equal((2, Team.Jade), (game.RoundNumber, game.LastSideStanding()));
    }

    [Fact]
    public void A_failed_start_names_its_phase_and_the_frames_go_on()
    {
        using LogEar log = new((message, _) =>
        {
            // Throwing from the log handler makes the boot fail in its sound phase. The ear must
            // exist before the fixture, or it would miss the message.
            if (message.StartsWith("[Drovnik] Sound:"))
                throw new InvalidOperationException("no sound today");
        });
        using GameFixture fixture = new(startRound: true);
        GameBootstrap game = fixture.Game;
        fixture.Run(11);

        Assert.Contains(log.Lines, line => line.StartsWith("[Drovnik] FPS 20.0 avg") && line.EndsWith("round Ready, units 0"));

        Assert.Equal("sound", BootDiagnostics.CurrentPhase);
        Assert.Equal(GameBootstrap.RoundState.Ready, game.Round);
        Assert.All([game.Units, game.Economy, game.Buildings], (Component part) => Assert.False(part.IsRunning));
        Assert.Null(game.Fog);
        Assert.Null(game.Selection);
        Assert.Null(game.UI);
    }

    [Fact]
    public void Machine_sides_play_a_match_to_its_end()
    {
        using GameFixture fixture = new();
        GameBootstrap game = fixture.Game;
        MatchSettings room = game.SkirmishRoom(Army.StormRaiders, 2, AIDifficulty.Hard);
        room.MapSizeIndex = 0;
        game.ApplyMatch(MatchMode.Skirmish, Team.Player, room);
        game.StartRound();
        // The player's side falls at once, so the machine sides decide the match between them.
        fixture.Raze(Team.Player);

        // Plays a minute at a time and stops early once the round is over; 60 minutes bound a
        // match that never ends, which the next assert then reports.
        for (int minute = 0; minute < 60 && game.Round == GameBootstrap.RoundState.Running; minute++)
            fixture.Run(60);

        Assert.Equal(GameBootstrap.RoundState.Over, game.Round);
        Assert.Equal(1, game.SidesStanding());
        Assert.True(game.StillStanding(game.LastSideStanding()));
        Assert.NotEqual(Team.Player, game.LastSideStanding());
        Assert.True(game.Director.Recorder.Count > 0);
    }

    [Fact]
    public void A_game_that_has_ended_leaves_the_memory()
    {
        // The game lives only inside the called method, so no local of this frame can keep it
        // alive during the collections.
        WeakReference<GameBootstrap> game = PlayAndEnd();
        using HeadlessHost next = new();
        // An object with a finalizer is freed only by a collection after that finalizer has run,
        // so one pass would not do.
        for (int i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }

        Assert.False(game.TryGetTarget(out _));
    }

    /// <summary>
    /// Inlined into the caller, the fixture could stay reachable from the caller's frame and the
    /// test would fail without a leak.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference<GameBootstrap> PlayAndEnd()
    {
        using GameFixture fixture = new(startRound: true);
        fixture.Run(0.5f);
        return new WeakReference<GameBootstrap>(fixture.Game);
    }

    [Fact]
    public void An_order_that_waited_for_its_target_is_forgotten_with_its_round()
    {
        using GameFixture fixture = new();
        fixture.Start();
        fixture.Game.Input.SetVerb(PendingVerb.Barrage);
        fixture.Start();
        Assert.Equal(PendingVerb.None, fixture.Game.Input.Verb);
    }
}
