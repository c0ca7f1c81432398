namespace Drovnik.Tests;

/// <summary>
/// The whole game on a host without window, sound or graphics, with small budgets. Boots in a moment; make one a test
/// (or share one in a class) and step it.
/// </summary>
public sealed class GameFixture : IDisposable
{
    private readonly string _folder = Path.Combine(Path.GetTempPath(), "drovnik-tests-" + Guid.NewGuid().ToString("N"));

    /// <param name="configure">Changes the tuning before the game starts.</param>
    /// <param name="startRound">Whether a skirmish runs at once; otherwise call <see cref="Start"/>.</param>
    public GameFixture(Action<GameConfig>? configure = null, bool startRound = false)
    {
        Storage.Folder = _folder;
        Host = new HeadlessHost();
        Game = new SceneObject("Game").Add<GameBootstrap>(game =>
        {
            GameConfig config = game.Config;
            config.GroundTextureSize = 64;
            config.GrassDensity = 0f;
            config.AutoStartShowcase = false;
            config.ShowLobby = false;
            config.AutoStartRound = startRound;
            configure?.Invoke(config);
        });
    }

    public HeadlessHost Host { get; }
    public GameBootstrap Game { get; }
    public GameConfig Config => Game.Config;

    /// <summary>Starts a skirmish of that many sides; the others are machine players.</summary>
    public void Start(int sides = 2, AIDifficulty level = AIDifficulty.Medium)
    {
        Game.ApplyMatch(MatchMode.Skirmish, Team.Player, Game.SkirmishRoom(Army.IronLegion, sides - 1, level));
        Game.RestartRound();
    }

    /// <summary>Runs the game for that long, in steps of 1/20 s unless told otherwise.</summary>
    public void Run(float seconds, float step = 0.05f)
    {
        int steps = (int)MathF.Ceiling(seconds / step);
        for (int i = 0; i < steps; i++)
            Host.Step(step);
    }

    public void Dispose()
    {
        Game.Owner.DestroyNow();
        Host.Dispose();
        FileLog.Stop();
        if (Directory.Exists(_folder))
            Directory.Delete(_folder, recursive: true);
    }
}
