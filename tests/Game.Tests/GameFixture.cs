namespace Drovnik.Tests;

/// <summary>
/// The whole game on a host without window, sound or graphics, with small budgets. Boots in a moment; make one a test
/// (or share one in a class) and step it. Other players' games can join it in the same process.
/// </summary>
public sealed class GameFixture : IDisposable
{
    private readonly DataFolder _data = new();
    private readonly List<GameBootstrap> _games = [];
    private MemoryTransport? _line;

    /// <param name="configure">Changes the tuning before the game starts.</param>
    /// <param name="startRound">Whether a skirmish runs at once; otherwise call <see cref="Start"/>.</param>
    public GameFixture(Action<GameConfig>? configure = null, bool startRound = false)
    {
        Host = new HeadlessHost();
        Game = AddGame(config =>
        {
            config.AutoStartRound = startRound;
            configure?.Invoke(config);
        });
        Game.Net.NewTransport = () => _line = Network.NewTransport();
    }

    public HeadlessHost Host { get; }

    /// <summary>Joins the games of this process; its time passes with theirs.</summary>
    public MemoryNetwork Network { get; } = new() { DelaySeconds = 0.05f };

    public GameBootstrap Game { get; }
    public GameConfig Config => Game.Config;

    /// <summary>A game beside the first one, with which it shares its settings and its clock.</summary>
    public GameBootstrap AddGame(Action<GameConfig>? configure = null)
    {
        GameBootstrap made = new SceneObject("Game").Add<GameBootstrap>(game =>
        {
            GameConfig config = game.Config;
            config.GroundTextureSize = 64;
            config.GrassDensity = 0f;
            config.DiscoveryPort = FreePort(); // else people on the network see the rooms of tests
            config.ShowLobby = config.AutoStartRound = config.AutoStartShowcase = false;
            configure?.Invoke(config);
        });
        made.Net.NewTransport = Network.NewTransport;
        _games.Add(made);
        return made;
    }

    /// <summary>On the screen, for a press on it.</summary>
    public static Vector2 MiddleOf(UiRect rect) => rect.LocalToScreen(rect.Size * (new Vector2(0.5f) - rect.Pivot));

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
        {
            Network.Advance(step);
            Host.Step(step);
        }
    }

    /// <summary>A quick click with the mouse, a tenth of a second long.</summary>
    public void Click(Vector2 at)
    {
        Input.FeedMouse(at);
        foreach (bool down in (bool[])[true, false])
        {
            Input.FeedButton(MouseButton.Left, down);
            Run(0.05f);
        }
    }

    /// <summary>The first game, a host, falls silent without a goodbye to anybody.</summary>
    public void CutLine() => _line!.StopServer();

    /// <summary>Destroys all that a side has.</summary>
    public void Raze(Team side, UnitController? by = null)
    {
        foreach (BuildingController building in Game.Buildings.Of(side).ToArray())
            building.Health?.Kill(by);
        foreach (UnitController unit in Game.Units.Of(side).ToArray())
            unit.Health.Kill(by);
    }

    public void Dispose()
    {
        foreach (GameBootstrap game in Enumerable.Reverse(_games))
            game.Owner.DestroyNow();
        Host.Dispose();
        FileLog.Stop();
        _data.Dispose();
    }
}
