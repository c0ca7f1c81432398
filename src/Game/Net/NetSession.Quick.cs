#pragma warning disable CS0067 // The session raises its events once it is built.
namespace Drovnik;

/// <summary>Online rooms, and the search for any opponent.</summary>
public sealed partial class NetSession
{
    public event Action? OpponentFound;
    public event Action? OpponentLost;

    /// <summary>Null where online play can't be had.</summary>
    public IOnlineServices? Online => null;
    public bool Quick { get; private set; }

    /// <summary>In unscaled seconds.</summary>
    public float QuickStartedAt { get; private set; }

    public void HostOnline(Action<bool> done) => done(Fail(NoNetwork));
    /// <param name="done">True as soon as the connection to the host is being made.</param>
    public void JoinOnline(string code, Action<bool> done) => done(Fail(NoNetwork));
    public void QuickMatch(Action<bool> done) => done(Fail(NoNetwork));
    public void ResetQuick() { }

    /// <summary>The first seat of another human, or -1.</summary>
    public int OpponentSeat() => -1;
}
