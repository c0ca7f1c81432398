namespace Drovnik;

/// <summary>The clock of a round, its start, its end, and who has won.</summary>
public sealed partial class GameBootstrap
{
    /// <summary>The local side has had something in this round; a guest's arrives only with the host's first reports.</summary>
    private bool _localStood;

    /// <summary>Sides whose players have left this round for good.</summary>
    private readonly bool[] _givenUp = new bool[Teams.Count];

    /// <summary>The local player has lost everything in this round, while others may fight on.</summary>
    public bool LocalIsBeaten { get; private set; }

    protected override void Update()
    {
        long stamp = PerfProbe.Begin();
        _frameRate?.Sample(Time.UnscaledDelta, this);
        Progress.FollowDay();
        if (Round == RoundState.Running && !IsPaused)
            TickRound(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Other, stamp);
    }

    private void TickRound(float dt)
    {
        Booking.Tick(dt);
        _roundTime += dt;
        if (!IsMirror)
            TickMachineSides(dt);
        bool standing = StillStanding(LocalTeam);
        _localStood |= standing;
        if (!IsMirror && SidesStanding() < 2)
        {
            EndRound(standing
                ? "the hostile armies and bases were destroyed"
                : "your army and your base were destroyed");
        }
        else if (_localStood && !standing && !LocalIsBeaten)
        {
            LocalIsBeaten = true;
            UI.Flash(Loc.Get("flash.wiped"));
            if (Mode == MatchMode.Skirmish)
                Booking.FinishEarly();
            else
                Net.AskForTally();
        }
    }

    /// <summary>Starts a round from nothing, unless one is running.</summary>
    public void StartRound()
    {
        if (Round == RoundState.Running)
            return;

        ClearBattlefield();
        Economy.ResetForNewRound();
        Resources.ResetForNewRound();
        Captures.ResetForNewRound(Map);
        RehomeBrains();
        if (IsMirror)
        {
            PrepareMirror();
        }
        else
        {
            SpawnArmies();

            // Until the grid stands every way counts as clear, and the first builders and trucks would run into buildings.
            Nav.Refresh();
        }

        foreach (MachineSide machine in _machines)
            machine.ResetForNewRound();

        Fog.ResetForNewRound();
        Fog.Sweep();

        CloseShowcase();
        Input.ResetPlayerActed();
        Input.OrdersEnabled = true;
        if (Config.AutoStartShowcase && !IsMirror)
            OpenShowcase();
        AimCameraForLocalSide();
        CameraRig.SnapTo(OpeningFocus());

        RestUnneededBrains();
        _localStood = StillStanding(LocalTeam);
        LocalIsBeaten = false;
        Array.Clear(_givenUp);
        Booking.Begin();
        _roundTime = 0f;
        MatchId = Guid.NewGuid().ToString("N");
        Director.Recorder.Begin(MatchId);

        Round = RoundState.Running;
        RefreshSelectionReadout();
        UI.SetRoundState(Round, RoundNumber);
        RoundChanged?.Invoke(Round);
        string ai = EnemyAI != null && IsMachineSide(Team.Enemy) ? Config.EnemyDifficulty.ToString() : "off";
        Log.Info($"[Drovnik] Round {RoundNumber} started - {Units.AliveCount(LocalTeam)} mine vs "
            + $"{Units.HostileAliveCount(LocalTeam)} theirs across {PlayingCount} sides, mode {Mode}, "
            + $"my side {Teams.DisplayName(LocalTeam)}, enemy AI {ai}.");
    }

    public void EndRound(string reason) => EndRound(reason, quiet: false);

    /// <summary>Ends the running round. A quiet end books nothing and shows no result: another round or match follows at once.</summary>
    public void EndRound(string reason, bool quiet)
    {
        if (Round != RoundState.Running)
            return;

        foreach (UnitController unit in Units.All)
        {
            unit.Movement.Stop();
            unit.Combat.ClearTarget();
            unit.Combat.AutoEngage = false;
        }

        StandEverythingDown();
        Input.OrdersEnabled = false;

        Round = RoundState.Over;
        RoundNumber++;
        UI.SetRoundState(Round, RoundNumber);
        RoundChanged?.Invoke(Round);
        Log.Info($"[Drovnik] Round ended - {reason}. Mine {Units.AliveCount(LocalTeam)}/{Units.TotalCount(LocalTeam)}, "
            + $"theirs {Units.HostileAliveCount(LocalTeam)}/{Units.HostileTotalCount(LocalTeam)}.");

        bool won = StillStanding(LocalTeam) && SidesStanding() < 2;
        SaveCommandLog(reason);
        if (quiet)
            return;

        Net.AnnounceMatchEnd(won ? LocalTeam : LastSideStanding(), draw: false, reason);
        Booking.Finish(won);
    }

    /// <summary>Ends the running round, or starts the next.</summary>
    public void ToggleRound()
    {
        if (Round == RoundState.Running)
            EndRound("the player ended it");
        else
            StartRound();
    }

    /// <summary>Starts over, whatever is going on.</summary>
    public void RestartRound()
    {
        SetPaused(false);
        Screens?.ShowBattle();
        EndRound("the player restarted it", quiet: true);
        StartRound();
    }

    /// <summary>The host has ended the match.</summary>
    public void NoteMatchEnded(bool won, string reason)
    {
        EndRound(reason, quiet: true);
        Booking.Finish(won);
    }

    /// <summary>Nobody plans or builds any longer, and no opening battle runs: for the time in the menus.</summary>
    public void StandEverythingDown()
    {
        StandDownBrains();
        CloseShowcase();
        Placement.Cancel();
    }

    public void SetPaused(bool paused)
    {
        IsPaused = paused;
        Time.Scale = paused ? 0f : 1f;
    }

    public bool StillStanding(Team side) => Units.AliveCount(side) > 0 || Buildings.CountAlive(side) > 0;

    /// <summary>On a guest: the host has nothing of his side any more. A player who comes back to that would wait for his army for ever.</summary>
    public void NoteFallen() => _localStood = true;

    /// <summary>Nobody will ever command the side again. What it has stays and fights back, but nobody needs to destroy it to win.</summary>
    public void GiveUp(Team side) => _givenUp[(int)side] = true;

    /// <summary>Those who can still win.</summary>
    public int SidesStanding()
    {
        int standing = 0;
        foreach (Team side in Teams.All)
        {
            if (CanWin(side))
                standing++;
        }

        return standing;
    }

    /// <summary>The first side that can still win; the local one when none can.</summary>
    public Team LastSideStanding()
    {
        foreach (Team side in Teams.All)
        {
            if (CanWin(side))
                return side;
        }

        return LocalTeam;
    }

    private bool CanWin(Team side) => IsPlaying(side) && !_givenUp[(int)side] && StillStanding(side);

    /// <summary>Takes everything off the battlefield that a round leaves behind.</summary>
    private void ClearBattlefield()
    {
        Input.LetGoOfEverything();
        Projectiles.Clear();
        Powers.Clear();
        Effects.Clear();
        Lights.Clear();
        Popups.Clear();
        Markers.Clear();
        Tracks.Clear();
        Buildings.Clear();
        foreach (UnitReserve? reserve in _reserves)
            reserve?.Clear();
        DespawnArmies();
    }

    /// <summary>Humans need none, and on a client the host's do all the thinking.</summary>
    private void RestUnneededBrains()
    {
        foreach (Team side in Teams.All)
        {
            if (!IsMachineSide(side) || IsMirror)
                MachineOf(side).StandDown();
        }
    }

    private void SaveCommandLog(string reason)
    {
        string? path = Director.Recorder.Save(
            $"mode {Mode}  map {Config.MapIndex}  sides {PlayingCount}  ticks {SimTick}  ended: {reason}");
        if (path != null)
            Log.Info($"[Drovnik] Command log: {Director.Recorder.Count} orders -> {path}");
    }
}
