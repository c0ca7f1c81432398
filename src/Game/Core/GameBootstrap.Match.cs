namespace Drovnik;

/// <summary>Which match is played: its mode, seats and battlefield, and which side plays here.</summary>
public sealed partial class GameBootstrap
{
    /// <summary>
    /// Sets a whole match up without starting a round. Without a room it has two open seats and keeps the chosen map.
    /// </summary>
    public void ApplyMatch(MatchMode mode, Team localTeam, MatchSettings? room)
    {
        Mode = mode;
        LocalTeam = localTeam;
        UnitHealthBar.LocalTeam = localTeam;
        if (room == null)
        {
            Match.SetSeatCount(MatchSettings.MinSeats);
            Match.ClearSeats();
        }
        else
        {
            Match.CopyFrom(room.Snapshot(), room.MapIndex, room.MapSizeIndex, room.Difficulty, room.StartingCredits);
            Match.Normalise();
            Config.StartingCredits = Math.Max(0, Match.StartingCredits);
            SetDifficulty(Match.Difficulty);
        }

        if (mode != MatchMode.Skirmish)
        {
            Config.AutoStartShowcase = false;
            Config.BaseBuilding = true;
            Config.EnemyBase = true;
        }

        Director.SetAuthority(mode != MatchMode.Client);
        SetViewOnly(mode == MatchMode.Client);
        RefreshMatchShape();
        RebindLocalTeam();
        ApplyChosenMap();
        AimCameraForLocalSide();
    }

    /// <summary>Every seat's side plays, open seats included, and the local one.</summary>
    public void RefreshMatchShape()
    {
        Array.Clear(_playing);
        foreach (MatchSlot slot in Match.Slots)
            _playing[(int)slot.AsTeam] = true;
        _playing[(int)Teams.Clamp(LocalTeam)] = true;

        PlayingCount = Math.Max(2, _playing.Count(plays => plays));
        Config.StartAreas = Match.Capacity;
    }

    public void RebindLocalTeam()
    {
        EnsureReserves();
        Selection.SetLocalTeam(LocalTeam);
        Input.SetLocalTeam(LocalTeam);
        Placement.SetTeam(LocalTeam);
        Fog.SetViewer(LocalTeam);
        Fog.SetPlayingSides(IsPlaying);
        Popups.SetViewer(LocalTeam);
        UI.SetLocalTeam(LocalTeam, ReserveOf(LocalTeam));
        RefreshSelectionReadout();
    }

    /// <summary>Builds the battlefield anew when the chosen map, its size or the number of seats is another one.</summary>
    public void ApplyChosenMap()
    {
        if (Map.Profile == Match.Map && Map.Height.Size == Match.MapSize && Map.StartCount == Match.Capacity)
            return;

        Config.StartAreas = Match.Capacity;
        ClearBattlefield();
        Map.Regenerate(Config, Match.MapIndex, Match.MapSize);
        Resources.Generate(Map);
        Captures.ResetForNewRound(Map);
        CameraRig.SetGround(Map.Height);
        RehomeBrains();
        Fog.Resize();
        UI.RebakeMinimap();
        Log.Info($"[Drovnik] Theatre is now {Map.Profile.DisplayName} at {Numbers.Round(Config.MapSize)} m - "
            + $"{Map.TerrainTriangles} tris, {Map.PropCount} props, {Resources.Count} ore fields.");
    }

    /// <summary>Chooses a map. Another one than the present starts a new round on it.</summary>
    public void SetMap(int index)
    {
        Match.MapIndex = Math.Clamp(index, 0, MapProfile.Count - 1);
        if (Map.Profile != Match.Map)
            MoveTo("the theatre changed");
    }

    /// <inheritdoc cref="SetMap"/>
    public void SetMapSize(int sizeIndex)
    {
        Match.MapSizeIndex = Math.Clamp(sizeIndex, 0, MapSizeOption.Count - 1);
        if (Map.Height.Size != Match.MapSize)
            MoveTo("the map size changed");
    }

    private void MoveTo(string reason)
    {
        EndRound(reason, quiet: true);
        ApplyChosenMap();
        StartRound();
    }

    /// <summary>Degrees from 0 to 360: from the side's home over the middle of the map.</summary>
    public float CameraYawFor(Team side)
    {
        Vector2 first = (Map.RingCenter - Map.StartPosition(0)).Flat();
        Vector2 own = (Map.RingCenter - HomeOf(side)).Flat();
        if (first.LengthSquared() < 1f || own.LengthSquared() < 1f)
            return Config.CameraYaw;

        return Numbers.Repeat(Config.CameraYaw + (Planar.YawOf(own) - Planar.YawOf(first)), 360f);
    }

    /// <summary>Makes this process a mirror that only the host's reports change.</summary>
    public void PrepareMirror()
    {
        EnsureReserves();
        foreach (Team side in Teams.All)
            _reserves[(int)side]?.Fill(HomeOf(side));
        SetViewOnly(true);
        StandDownBrains();
    }

    /// <summary>
    /// Goes back to playing alone. A round that is still running ends without a winner: this world has seen only a part
    /// of it.
    /// </summary>
    public void StopMirroring()
    {
        if (IsMirror)
            EndRound("the host is gone", quiet: true);
        Mode = MatchMode.Skirmish;
        SetViewOnly(false);
        Director.SetAuthority(true);
    }

    private void SetViewOnly(bool viewOnly)
    {
        Units.ViewOnly = viewOnly;
        Buildings.ViewOnly = viewOnly;
        Resources.ViewOnly = viewOnly;
        Captures.ViewOnly = viewOnly;
        Powers.ViewOnly = viewOnly;
        Projectiles.Cosmetic = viewOnly;
    }

    /// <summary>The army that the player has chosen in the menus.</summary>
    public static Army ChosenArmy => ArmyProfile.Of(Preferences.GetInt("Dvk.Army"));

    /// <summary>The player against machine sides, each with the next army in turn.</summary>
    public MatchSettings SkirmishRoom(Army playerArmy, int opponents, AIDifficulty difficulty)
    {
        MatchSettings room = new()
        {
            Difficulty = difficulty,
            MapIndex = Match.MapIndex,
            MapSizeIndex = Match.MapSizeIndex,
            StartingCredits = Config.StartingCredits,
        };
        room.SetSeatCount(opponents + 1);
        room.Reset("YOU");
        room.FillWithAI();
        for (int i = 0; i < room.Capacity; i++)
            room.Slots[i].Army = (byte)(((int)playerArmy + i) % ArmyProfile.Count);
        room.Normalise();
        return room;
    }

    /// <summary>Starts a skirmish on the chosen map, at the chosen level, of as many sides as the match has.</summary>
    public void Deploy()
    {
        Deploy(SkirmishRoom(ChosenArmy, Match.Capacity - 1, Config.EnemyDifficulty));
    }

    /// <summary>Starts a skirmish.</summary>
    public void Deploy(MatchSettings room)
    {
        ApplyMatch(MatchMode.Skirmish, Team.Player, room);
        RestartRound();
    }

    /// <summary>Changes how machine sides play, at once.</summary>
    public void SetDifficulty(AIDifficulty level)
    {
        Config.EnemyDifficulty = level;
        foreach (MachineSide machine in _machines)
            machine.SetDifficulty(level);
        bool onlyPeople = Mode != MatchMode.Skirmish && !Match.Slots.Any(slot => slot.IsAI);
        UI.SetDifficulty(onlyPeople ? null : level);
    }

    public void CycleDifficulty()
    {
        SetDifficulty((AIDifficulty)(((int)Config.EnemyDifficulty + 1) % 4));
        string when = Round == RoundState.Running ? " - it takes effect on the next round" : "";
        Log.Info($"[Drovnik] Enemy difficulty is now {Config.EnemyDifficulty}{when}.");
    }
}
