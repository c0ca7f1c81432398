namespace Drovnik;

/// <summary>
/// The credits of the six sides and how each came by them or gave them out this round. Every purchase goes through
/// <see cref="Spend"/>, every income through one of the three earning calls. Credits never fall below 0.
/// </summary>
public sealed class Economy : Component
{
    private readonly int[] _credits = new int[Teams.Count];
    private readonly int[] _earned = new int[Teams.Count];
    private readonly int[] _spent = new int[Teams.Count];
    private readonly int[] _refunded = new int[Teams.Count];
    private readonly int[] _pumped = new int[Teams.Count];
    private readonly int[] _zone = new int[Teams.Count];
    private GameConfig _config = null!;

    /// <summary>The side and the change, raised after every total is up to date; the change may be 0.</summary>
    public event Action<Team, int>? Changed;

    /// <summary>A truck's load, with the place where it was unloaded. Raised after <see cref="Changed"/>, like the next two.</summary>
    public event Action<Team, int, Vector3>? Delivered;

    public event Action<Team, int, Vector3>? Pumped;
    public event Action<Team, int, Vector3>? ZonePaid;

    public static string Format(int credits) => credits.ToString("N0");

    public void Initialize(GameConfig config)
    {
        _config = config;
        ResetForNewRound();
    }

    public void ResetForNewRound()
    {
        Array.Fill(_credits, Math.Max(0, _config.StartingCredits));
        foreach (int[] totals in (int[][])[_earned, _spent, _refunded, _pumped, _zone])
            Array.Clear(totals);
        foreach (Team team in Teams.All)
            Changed?.Invoke(team, 0);
    }

    public int Credits(Team team) => _credits[(int)team];

    /// <summary>Credits earned this round; refunds don't count.</summary>
    public int Earned(Team team) => _earned[(int)team];

    public int Spent(Team team) => _spent[(int)team];
    public int Refunded(Team team) => _refunded[(int)team];

    /// <summary>The share of <see cref="Earned"/> that drills paid.</summary>
    public int Extracted(Team team) => _pumped[(int)team];

    /// <summary>The share of <see cref="Earned"/> that capture zones paid.</summary>
    public int ZoneIncome(Team team) => _zone[(int)team];

    public bool CanAfford(Team team, int amount) => amount <= 0 || _credits[(int)team] >= amount;

    /// <summary>False, with nothing changed, when the side can't pay. What costs nothing is always paid.</summary>
    public bool Spend(Team team, int amount)
    {
        if (amount <= 0)
            return true;
        if (!CanAfford(team, amount))
            return false;
        _spent[(int)team] += amount;
        Change(team, -amount);
        return true;
    }

    public void Refund(Team team, int amount)
    {
        if (amount <= 0)
            return;
        _refunded[(int)team] += amount;
        Change(team, amount);
    }

    public void Deliver(Team team, int amount, Vector3 at)
    {
        if (amount <= 0)
            return;
        Earn(team, amount);
        Delivered?.Invoke(team, amount, at);
    }

    public void Pump(Team team, int amount, Vector3 at)
    {
        if (amount <= 0)
            return;
        _pumped[(int)team] += amount;
        Earn(team, amount);
        Pumped?.Invoke(team, amount, at);
    }

    public void PayZone(Team team, int amount, Vector3 at)
    {
        if (amount <= 0)
            return;
        _zone[(int)team] += amount;
        Earn(team, amount);
        ZonePaid?.Invoke(team, amount, at);
    }

    /// <summary>Takes over the host's figure, or a developer's; no total changes.</summary>
    public void Set(Team team, int amount) => Change(team, Math.Max(0, amount) - _credits[(int)team]);

    private void Earn(Team team, int amount)
    {
        _earned[(int)team] += amount;
        Change(team, amount);
    }

    private void Change(Team team, int delta)
    {
        _credits[(int)team] += delta;
        Changed?.Invoke(team, delta);
    }
}
