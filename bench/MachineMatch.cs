using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// One whole match of machine sides without a window, in steps of 1/20 s. The local side never has a brain: it is left
/// idle as a victim, or taken off the map before the first step.
/// </summary>
internal sealed class MachineMatch : IDisposable
{
    private const float Step = 0.05f;

    private readonly string _folder = Path.Combine(Path.GetTempPath(), "drovnik-bench-" + Environment.ProcessId);
    private readonly HeadlessHost _host;

    public MachineMatch(Setup setup)
    {
        Storage.Folder = _folder;
        Rand.Seed(setup.Seed);
        _host = new HeadlessHost();
        Game = new SceneObject("Game").Add<GameBootstrap>(game =>
        {
            game.Config.GroundTextureSize = 64;
            game.Config.GrassDensity = 0f;
            game.Config.AutoStartShowcase = false;
            game.Config.ShowLobby = false;
            game.Config.AutoStartRound = false;
        });
        Game.SetMap(setup.Map);
        MatchSettings room = Game.SkirmishRoom(Army.IronLegion, setup.Levels.Length, AIDifficulty.Easy);
        room.MapIndex = setup.Map;
        for (int seat = 0; seat < room.Capacity; seat++)
        {
            room.Slots[seat].StartIndex = (byte)((seat + setup.Turn) % room.Capacity);
            if (setup.Army is { } army)
                room.Slots[seat].Army = (byte)army;
        }

        Game.ApplyMatch(MatchMode.Skirmish, Team.Player, room);
        Game.RestartRound();
        if (!setup.KeepsVictim)
            Clear(Team.Player);
        for (int i = 0; i < setup.Levels.Length; i++)
            SetLevel((Team)(i + 1), setup.Levels[i]);
    }

    /// <param name="Levels">Of the sides after the local one.</param>
    /// <param name="Turn">By how many places the sides move on along the starts.</param>
    /// <param name="Army">Of all sides; null gives each the next one.</param>
    public sealed record Setup(int Map, AIDifficulty[] Levels, int Turn = 0, int Seed = 1, Army? Army = null, bool KeepsVictim = false);

    public GameBootstrap Game { get; }

    public float Seconds => Game.SimTick / GameBootstrap.TicksPerSecond;

    /// <summary>Plays on; false when the match is over.</summary>
    public bool Run(float seconds)
    {
        for (float time = 0f; time < seconds && Game.Round == GameBootstrap.RoundState.Running; time += Step)
            Frame(Step);
        return Game.Round == GameBootstrap.RoundState.Running;
    }

    public void Frame(float seconds) => _host.Step(seconds);

    public void Describe()
    {
        Console.WriteLine($"== {Seconds:0} s, {Game.Buildings.FreeSlots} building slots left");
        foreach (Team side in Teams.All)
        {
            if (!Game.IsPlaying(side) || !Game.StillStanding(side))
                continue;

            string kinds = string.Join(' ', Game.Units.Of(side).Where(unit => !unit.IsDead).GroupBy(unit => unit.Profile.Kind)
                .OrderBy(group => group.Key).Select(group => $"{group.Count()}{group.Key}"));
            Console.WriteLine($"{side}: {Game.Units.AliveCount(side)} units, {Game.Buildings.CountAlive(side)} buildings, "
                + $"earned {Game.Economy.Earned(side)}, zones {Game.Captures.OwnedBy(side)}: {kinds}");
            if (Game.IsMachineSide(side))
                Console.WriteLine($"   {Game.BaseBrain(side)!.Describe()}\n   {Game.ArmyBrain(side)!.DescribeWar()}\n"
                    + $"   zones: {Game.CommanderOf(side)!.LastAction}; {Game.StaffOf(side)!.Describe()}");
        }
    }

    public void Dispose()
    {
        Game.Owner.DestroyNow();
        _host.Dispose();
        FileLog.Stop();
        if (Directory.Exists(_folder))
            Directory.Delete(_folder, recursive: true);
    }

    private void SetLevel(Team side, AIDifficulty level)
    {
        Game.MachineOf(side).SetDifficulty(level);

        // How long it waits before it builds depends on the level too.
        Game.BaseBrain(side)!.ResetForNewRound();
    }

    private void Clear(Team side)
    {
        foreach (BuildingController building in Game.Buildings.Of(side).ToArray())
            Game.Buildings.ClearSlot(building.SlotIndex);
        foreach (UnitController unit in Game.Units.Of(side).ToArray())
            unit.Health.Kill(null);
    }

    /// <summary>Plays one match to its end, telling every so many seconds how it stands.</summary>
    public static void Watch(Setup setup, float every)
    {
        long start = Stopwatch.GetTimestamp();
        using MachineMatch match = new(setup);
        while (match.Run(every) && match.Seconds < 3600f)
            match.Describe();
        match.Describe();
        Console.WriteLine($"{match.Game.SidesStanding()} standing after {match.Seconds:0} s, in {Stopwatch.GetElapsedTime(start).TotalSeconds:0} s");
    }
}
