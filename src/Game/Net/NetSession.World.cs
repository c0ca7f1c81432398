namespace Drovnik;

/// <summary>The battlefield over the wire: the host's snapshots, and the picture that guests make of them.</summary>
public sealed partial class NetSession
{
    private const int MostPendingShots = 96;

    /// <summary>
    /// No snapshot is overtaken by so many. One that seems to be is the first of a new match, and what was applied before it
    /// was a straggler of the last match.
    /// </summary>
    private const int OldestStraggler = 64;

    /// <summary>Fired since the last snapshots.</summary>
    private readonly List<NetShotState> _shots = new(64);

    /// <summary>For developers, a view of each side's that no guest has.</summary>
    private readonly ClientView?[] _debugViews = new ClientView?[Teams.Count];

    private WorldMirror _mirror = null!;
    private float _snapshotTimer;
    private uint _lastApplied;
    private Punctuality _punctuality;

    public int SnapshotsSent { get; private set; }
    public int SnapshotsApplied { get; private set; }
    public int SnapshotsOutOfOrder { get; private set; }
    public int LargestSnapshotBytes { get; private set; }
    public int MirroredUnits => _mirror.UnitsMade;

    /// <summary>The way to the host and back; on the host, the longest to a guest.</summary>
    public int PingMilliseconds
    {
        get
        {
            float longest = _transport?.RoundTrip ?? 0f;
            foreach (NetGuest guest in _guests.Values)
                longest = Math.Max(longest, guest.View?.RoundTrip ?? 0f);
            return (int)MathF.Round(longest * 1000f);
        }
    }

    public int SnapshotBudget
    {
        get
        {
            int budget = Math.Clamp(_game.Config.SnapshotBudgetBytes, 256, 1200);
            return _transport == null ? budget : Math.Min(budget, _transport.MaxPacket(NetChannel.Reliable) - 96);
        }
    }

    private static ushort Stamp => (ushort)(long)(Now * 1000);

    /// <summary>Builds a snapshot for a side as if its guest had received all before. Its lists hold until the next one.</summary>
    public NetSnapshot DebugSnapshot(Team side)
    {
        DebugView(side).AcknowledgeAll();
        return DebugSnapshotUnacknowledged(side);
    }

    /// <summary>As <see cref="DebugSnapshot"/>, for a guest who never answers.</summary>
    public NetSnapshot DebugSnapshotUnacknowledged(Team side) => Build(DebugView(side), stamp: 0);

    /// <summary>Applies a snapshot as if it had arrived.</summary>
    public void DebugApply(in NetSnapshot snapshot) => TakeSnapshot(snapshot);

    /// <summary>Drops the shots that the next snapshots would show.</summary>
    public void DebugEndFrame() => _shots.Clear();

    private ClientView DebugView(Team side) => _debugViews[(int)side] ??= new ClientView(_game) { Team = side };

    private void InitializeWorld()
    {
        _mirror = new WorldMirror(_game);
        _game.Projectiles.Fired += NoteShot;
        InitializeHoldings();
    }

    private void ResetWorld()
    {
        foreach (NetGuest guest in _guests.Values)
            guest.View = null;
        Array.Clear(_debugViews);
        _shots.Clear();
        _snapshotTimer = 0f;
        _lastApplied = 0;
        _punctuality = default;
        _digest = default;
        SnapshotsSent = SnapshotsApplied = SnapshotsOutOfOrder = LargestSnapshotBytes = _mirror.UnitsMade = 0;
    }

    private void NoteShot(ProjectilePool.ShotRecord shot)
    {
        if (IsServer && State == Phase.InMatch && _shots.Count < MostPendingShots)
            _shots.Add(NetShotState.From(shot));
    }

    private void TickSnapshots()
    {
        float interval = 1f / SnapshotRate();
        _snapshotTimer += Time.UnscaledDelta;
        if (_snapshotTimer < interval)
            return;

        _snapshotTimer = Math.Min(_snapshotTimer - interval, interval);
        foreach (MatchSlot slot in Room.Slots)
        {
            if (slot.ConnectionId < 0)
                continue;
            ClientView view = GuestOf(slot.ConnectionId).View ??= new ClientView(_game);
            view.Team = slot.AsTeam;
            Send(slot.ConnectionId, Build(view, Stamp));
        }

        _shots.Clear();
    }

    /// <summary>A second, to each guest; fewer the more there are.</summary>
    private float SnapshotRate()
    {
        int guests = 0;
        foreach (MatchSlot slot in Room.Slots)
            guests += slot.ConnectionId >= 0 ? 1 : 0;
        float rate = Math.Clamp(_game.Config.SnapshotRate, 4f, 30f);
        float floor = Math.Clamp(_game.Config.SnapshotRateFloor, 4f, rate);
        return Numbers.Lerp(rate, floor, Math.Clamp((guests - 1) * 0.25f, 0f, 1f));
    }

    private NetSnapshot Build(ClientView view, ushort stamp)
    {
        // An answer takes a round trip and waits for the next snapshot; what is sent again sooner is sent in vain.
        int retryGap = Math.Clamp(_game.Config.SnapshotRetryGap, 2, 10);
        retryGap = Math.Max(retryGap, (int)MathF.Ceiling(view.RoundTrip * SnapshotRate()) + 1);
        NetSnapshot snapshot = view.Build(stamp, SnapshotBudget, retryGap, _shots);
        LargestSnapshotBytes = Math.Max(LargestSnapshotBytes, snapshot.EstimatedBytes);
        SnapshotsSent++;
        return snapshot;
    }

    private void TakeSnapshot(in NetSnapshot snapshot)
    {
        if (!_game.IsMirror)
            return;
        if (SnapshotsApplied > 0 && _lastApplied - snapshot.Sequence < OldestStraggler)
        {
            SnapshotsOutOfOrder++;
            return;
        }

        _lastApplied = snapshot.Sequence;
        SnapshotsApplied++;
        _mirror.Apply(snapshot, _punctuality.LatenessOf(snapshot.Stamp, Stamp));
        if (IsClient)
            SendToHost(new NetAck { Sequence = snapshot.Sequence, Stamp = snapshot.Stamp });
    }
}
