namespace Drovnik;

/// <summary>
/// The one door through which orders enter the match, whoever gives them. On the authority an order is executed and
/// logged at once; elsewhere it is sent to the host.
/// </summary>
public sealed partial class MatchDirector : Component
{
    /// <summary>Metres from the middle of the map beyond which no order makes sense.</summary>
    private const float FarthestPoint = 10_000f;

    private readonly List<UnitController> _units = new(64);
    private readonly List<Vector3> _slots = new(64);
    private readonly List<ushort> _ids = new(64);

    private GameBootstrap? _game;
    private Func<Vector3, bool>? _slotTest;

    /// <summary>Raised after each executed order, also when it changed nothing.</summary>
    public event Action<Team, MatchCommandKind>? CommandExecuted;

    public bool IsAuthority { get; private set; } = true;

    /// <summary>Takes the local player's orders to the host while this process isn't the authority.</summary>
    public Action<MatchCommand>? Sender { get; set; }

    public MatchRecorder Recorder { get; } = new();

    public int Executed { get; private set; }
    public int Sent { get; private set; }

    /// <summary>Orders that made no sense, and things named in orders that their side doesn't own.</summary>
    public int Rejected { get; private set; }

    private Func<Vector3, bool> SlotTest => _slotTest ??= _game!.SlotBlocked;

    public void Initialize(GameBootstrap game)
    {
        _game = game;
        game.Units.AttackEnded += EndAttack;
    }

    public void SetAuthority(bool authority) => IsAuthority = authority;

    public void ResetCounters() => Executed = Sent = Rejected = 0;

    /// <summary>Gives an order of the local player.</summary>
    public void Issue(MatchCommand command)
    {
        if (_game == null)
            return;

        command.Team = (byte)_game.LocalTeam;
        command.Tick = _game.SimTick;
        if (IsAuthority)
        {
            Execute(command);
            return;
        }

        Sent++;
        Sender?.Invoke(command);
        if (command.Kind == MatchCommandKind.SetRally)
            MirrorRally(command);
    }

    /// <summary>Carries out an order of any side. Only the authority calls it.</summary>
    public void Execute(MatchCommand command)
    {
        if (_game == null || command.Kind == MatchCommandKind.None || _game.Round != GameBootstrap.RoundState.Running)
            return;

        if (!IsSane(command))
        {
            Rejected++;
            return;
        }

        Executed++;
        Team side = Teams.Of(command.Team);
        Recorder.Record(_game.SimTick, side, command);
        Dispatch(side, command);
        CommandExecuted?.Invoke(side, command.Kind);
    }

    /// <summary>The network ids of the living units, in their order, as many as one order can carry.</summary>
    public ushort[] Ids(IReadOnlyList<UnitController>? units)
    {
        _ids.Clear();
        if (units == null)
            return [];

        for (int i = 0; i < units.Count && _ids.Count < MatchCommand.MaxUnits; i++)
        {
            UnitController? unit = units[i];
            if (unit is { IsDead: false } && unit.NetId != 0)
                _ids.Add((ushort)unit.NetId);
        }

        return [.. _ids];
    }

    /// <summary>The living units of the side that the order names, each once. The list is reused by the next call.</summary>
    public List<UnitController> Gather(Team side, in MatchCommand command)
    {
        _units.Clear();
        if (command.Units == null || _game?.Units == null)
            return _units;

        int count = Math.Min(command.Units.Length, MatchCommand.MaxUnits);
        for (int i = 0; i < count; i++)
        {
            UnitController? unit = _game.Units.ById(command.Units[i]);
            if (unit == null || unit.IsDead)
                continue;

            if (unit.Team != side)
                Rejected++;
            else if (!_units.Contains(unit))
                _units.Add(unit);
        }

        return _units;
    }

    private static bool IsSane(in MatchCommand command) =>
        MathF.Abs(command.X) <= FarthestPoint && MathF.Abs(command.Z) <= FarthestPoint && float.IsFinite(command.Yaw);
}
