/*
 * Compares the numbers of living units and buildings between host and guest. TickDigest sends the
 * counts of each side at intervals; CheckDigest takes them in, keeps them in _digest and sets
 * those of the guest's own side against his local counts. Stands answers from the kept digest on a
 * guest, and from the game itself on the host. LogHealth separately writes a line of counters at
 * its own interval.
 */
namespace Drovnik;

/// <summary>Watches a running match: whether a guest's picture still agrees with the host's, and whether all flows.</summary>
public sealed partial class NetSession
{
    private const double DigestSeconds = 5, HealthLineSeconds = 10;
    private const int SuspiciousMismatches = 3;

    private double _nextDigest, _nextHealthLine;

    /// <summary>On a guest: the host's last, empty before the first.</summary>
    private NetStateDigest _digest;

    /// <summary>In a row. Some are natural while news is on its way.</summary>
    private int _mismatches;

    public int DigestsChecked { get; private set; }
    public int DesyncWarnings { get; private set; }

    private void TickDigest()
    {
        if (Now < _nextDigest)
            return;

        // Counted from now, not from the time that was due, so a stall is followed by one digest
        // and not a burst.
        _nextDigest = Now + DigestSeconds;
        NetStateDigest digest = new() { Tick = _game.SimTick, Units = new ushort[Teams.Count], Buildings = new ushort[Teams.Count] };
        for (int side = 0; side < Teams.Count; side++)
        {
            // Capped because the cast alone would wrap: 65536 units would go out as 0, which reads
            // as none left.
            digest.Units[side] = (ushort)Math.Min(_game.Units.AliveCount((Team)side), ushort.MaxValue);
            digest.Buildings[side] = (ushort)Math.Min(_game.Buildings.CountAlive((Team)side), ushort.MaxValue);
        }

        SendToGuests(digest);
    }

    /// <summary>Whether anything of the side is left. A guest doesn't see it all, but hears how much there is.</summary>
    private bool Stands(Team side)
    {
        if (IsServer)
            return _game.StillStanding(side);
        int index = (int)side;
        // A side that the digest doesn't cover counts as standing: a comparison with a null length
        // is false, so before the first digest nobody passes for beaten.
        return !(index < _digest.Units?.Length && index < _digest.Buildings?.Length) || _digest.Units[index] + _digest.Buildings[index] > 0;
    }

    private void CheckDigest(in NetStateDigest digest)
    {
        int side = (int)_matchSide;
        // The arrays come off the wire and may be absent or short, so both lengths are checked
        // before anything is indexed.
        if (State != Phase.InMatch || LocalSeat < 0 || !(side < digest.Units?.Length && side < digest.Buildings?.Length))
            return;

        _digest = digest;
        DigestsChecked++;
        // The host's count decides here, whatever the local one says.
        if (digest.Units[side] == 0 && digest.Buildings[side] == 0)
            _game.NoteFallen();
        int units = _game.Units.AliveCount(_matchSide), buildings = _game.Buildings.CountAlive(_matchSide);
        if (units == digest.Units[side] && buildings == digest.Buildings[side])
        {
            _mismatches = 0;
        }
        else if (++_mismatches == SuspiciousMismatches)
        {
            // Reached only when the count equals the limit, so a streak warns once, at its third
            // mismatch; an agreeing digest must reset it before another warning.
            DesyncWarnings++;
            Log.Warning($"[Drovnik] DESYNC suspected - match {_game.MatchId} host tick {digest.Tick} my tick {_game.SimTick} "
                + $"side {_matchSide}: host says {digest.Units[side]} vehicles / {digest.Buildings[side]} structures, "
                + $"this mirror has {units} / {buildings}.");
        }
    }

    private void LogHealth()
    {
        if (Now < _nextHealthLine)
            return;

        _nextHealthLine = Now + HealthLineSeconds;
        Team side = _game.LocalTeam;
        Log.Info($"[Drovnik] NET {(IsServer ? "host" : "client")} seat {LocalSeat} side {side}"
            + $" | sent {SnapshotsSent} applied {SnapshotsApplied} mirrored {MirroredUnits}"
            + $" | mine alive {_game.Units.AliveCount(side)} buildings {_game.Buildings.CountAlive(side)}"
            + $" | orders sent {_game.Director.Sent} executed {_game.Director.Executed} rejected {_game.Director.Rejected}"
            + $" | taps {_game.Input.OrdersEnabled} | round {_game.Round} t {_game.SimTick}");
    }
}
