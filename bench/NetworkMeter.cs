/*
 * Runs a hosted game and its guests in one process over a memory network and measures the
 * snapshots that leave the host. The game is given a MeteredTransport, which times the work
 * between polling and the last snapshot of a round and passes each snapshot to the Wait of its
 * receiver. Each Wait also looks at the units after every step, so it knows how long a visible
 * change has been pending. Hosting, joining, starting, warming up and Begin must follow in that
 * order, since Begin needs the guests' connection numbers and switches the counting on.
 */
using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// What a match of six players asks of its host and his line: from their homes, six armies march into one battle, while
/// the bases produce. The five guests only listen and answer. Nobody dies.
/// </summary>
internal static class NetworkMeter
{
    private const float Step = 1 / 60f;
    private const int WarmUpSteps = 1200;
    private const int MeasuredSteps = 2400;
    private const int Guests = MatchSettings.MaxSeats - 1;
    /// <summary>
    /// Taken as 12 snapshots a second for each guest. Run cuts Traffic into pieces of this length
    /// and treats each piece as one second.
    /// </summary>
    private const int SnapshotsASecond = 12 * Guests;

    public static void Run(int units)
    {
        using HeadlessHost host = new();
        MemoryNetwork network = new() { DelaySeconds = 0.05f };
        MeteredTransport line = new(network.NewTransport());
        GameBootstrap game = new SceneObject("Game").Add<GameBootstrap>(game =>
        {
            game.Config.ShowLobby = game.Config.AutoStartRound = false;
            game.Config.StartAreas = MatchSettings.MaxSeats;
        });
        // Has to be set before HostRoom, so that the room opens on the metered line.
        game.Net.NewTransport = () => line;
        game.Net.HostRoom();
        Listener[] guests = [.. Enumerable.Range(1, Guests).Select(_ => new Listener(network))];
        // One second of steps, in which join requests and ready commands cross the delayed line;
        // StartMatch needs them to have arrived.
        Pass(60);
        if (!game.Net.StartMatch())
            throw new InvalidOperationException($"The match doesn't start: {game.Net.Status}");

        PerfProbe.Immortal = true;
        foreach (Team side in Teams.All)
            FillBarracks(game, side);
        March(game, units / Teams.Count);
        Pass(WarmUpSteps);
        // March clears the units first, so the measurement starts with new armies on their way
        // again, while the rest of the match is already warm.
        March(game, units / Teams.Count);
        // Keyed by connection number, because MeteredTransport.Send looks the receiver up by it;
        // slots without a connection are left out.
        Dictionary<int, Wait> waits = game.Net.Room.Slots.Where(slot => slot.ConnectionId >= 0)
            .ToDictionary(slot => slot.ConnectionId, slot => new Wait(game, slot.AsTeam));
        line.Begin(waits);
        Pass(MeasuredSteps, waits.Values);

        double[] rounds = [.. line.Rounds.Select(round => round.Milliseconds).Order()];
        Console.WriteLine($"{game.Units.Count} units; each guest's side sees {waits.Values.Average(wait => wait.Seen):0} of them on average");
        // The measured time is 2400 / 60 = 40 s. Traffic holds the snapshots of all guests, which
        // is why Kilobytes divides each second's sum by their number.
        Console.WriteLine($"To each guest: {line.Rounds.Count / (MeasuredSteps * Step):0.0} snapshots a second of {line.Traffic.Average():0} bytes, the largest of {line.Traffic.Max()}; "
            + $"{line.Traffic.Chunk(SnapshotsASecond).Average(Kilobytes):0.0} kB a second, {line.Traffic.Chunk(SnapshotsASecond).Max(Kilobytes):0.0} in the fullest");
        Console.WriteLine($"A visible change waits {waits.Values.Average(wait => wait.Average):0.000} s on average, {waits.Values.Max(wait => wait.Longest):0.00} s at most");
        Console.WriteLine($"A round for {Guests}: median {rounds[rounds.Length / 2]:0.00} ms, 95 % {rounds[rounds.Length * 95 / 100]:0.00} ms, worst {rounds[^1]:0.00} ms; "
            + $"{line.Rounds.Sum(round => round.Bytes)} bytes allocated in {line.Rounds.Count(round => round.Bytes > 0)} of {rounds.Length}");

        static double Kilobytes(int[] second) => second.Sum() / 1000.0 / Guests;

        // Observers look last, after the host has sent what it had to send in this step, so they
        // see only what is still untold. Calls without observers just let time pass.
        void Pass(int steps, params IEnumerable<Wait> observers)
        {
            for (int step = 0; step < steps; step++)
            {
                network.Advance(Step);
                host.Step(Step);
                foreach (Listener guest in guests)
                    guest.Poll();
                foreach (Wait observer in observers)
                    observer.Look();
            }
        }
    }

    private static void March(GameBootstrap game, int unitsASide)
    {
        game.Units.Clear();
        // Three quarters, rounded down, go into the first count and the rest into the second, so
        // that none is lost: 25 a side become 18 and 7.
        foreach (Team side in Teams.All)
            game.SpawnArmy(side, game.HomeOf(side) * 0.7f, unitsASide * 3 / 4, unitsASide - unitsASide * 3 / 4, spacing: 3.6f, Vector3.Zero);
        StagedBattle.Advance(game.Units);
    }

    private static void FillBarracks(GameBootstrap game, Team side)
    {
        BuildingController barracks = game.Buildings.Place(BuildingKind.Barracks, side, game.HomeOf(side) * 0.9f, 0f, instant: true)!;
        // Orders until the barracks refuse, so that they have a full queue to produce from.
        while (barracks.Enqueue(UnitKind.RifleSquad, 1000f, 0)) { }
    }

    /// <summary>A guest without a game: he takes a seat and acknowledges every snapshot.</summary>
    private sealed class Listener : INetEvents
    {
        private readonly NetCodec _codec = new();
        private readonly MemoryTransport _transport;

        public Listener(MemoryNetwork network)
        {
            _transport = network.NewTransport();
            // Only starts the connection; the answer arrives through Poll, which calls
            // ClientStarted and later Received on this object.
            _transport.StartClient("host", new GameConfig().NetworkPort);
        }

        public void Poll() => _transport.Poll(this);

        public void ClientStarted()
        {
            Send(new NetJoinRequest { Version = NetProtocol.Version, Name = "Guest", PlayerId = "" });
            Send(new NetRoomCommand { Action = NetRoomAction.Ready, Value = 1 });
        }

        public void Received(int client, NetChannel channel, ReadOnlySpan<byte> body)
        {
            // Messages of other kinds are ignored. Sequence and stamp go back unchanged, so the
            // host can match the answer to what it sent.
            if (NetCodec.TryRead(body, out NetSnapshot snapshot))
                Send(new NetAck { Sequence = snapshot.Sequence, Stamp = snapshot.Stamp });
        }

        public void ServerStarted() { }
        public void ServerStopped() { }
        public void ClientStopped() { }
        public void RemoteStopped(int client) { }

        private void Send<T>(T message) where T : struct, INetMessage =>
            _transport.SendToHost(NetProtocol.ChannelOf(T.Kind), _codec.Write(message));
    }

    /// <summary>How long news of the units that one side sees waits before it is sent.</summary>
    private sealed class Wait(GameBootstrap game, Team side)
    {
        /// <summary>
        /// The last state sent of each unit, by its number. It stays when the unit goes out of
        /// sight, so a later sighting is compared with what the guest last heard.
        /// </summary>
        private readonly Dictionary<int, NetUnitState> _told = [];

        /// <summary>When each unit first differed from what was told of it.</summary>
        private readonly Dictionary<int, float> _since = [];
        private float _total;
        private int _changes, _seen, _looks;

        /// <summary>
        /// Divides by the changes told so far and is not a number until there has been one.
        /// </summary>
        public float Average => _total / _changes;
        public float Longest { get; private set; }
        /// <summary>
        /// Units in view per look: the sum over all looks divided by their number.
        /// </summary>
        public float Seen => (float)_seen / _looks;

        /// <summary>After each step.</summary>
        public void Look()
        {
            _looks++;
            foreach (UnitController unit in game.Units.All)
            {
                if (unit.Team != side && !game.Fog.CanSee(side, unit.Position))
                {
                    // What the side can't see isn't owed to it, so the waiting time is dropped and
                    // starts anew when the unit comes back into view.
                    _since.Remove(unit.NetId);
                    continue;
                }

                _seen++;
                // A unit that has returned to the state last told needs no news. Otherwise TryAdd
                // keeps the earliest time, so further changes don't restart the wait; a unit never
                // told of starts one as well.
                if (_told.TryGetValue(unit.NetId, out NetUnitState told) && told == NetUnitState.From(unit))
                    _since.Remove(unit.NetId);
                else
                    _since.TryAdd(unit.NetId, Time.Now);
            }
        }

        public void Tell(in NetSnapshot snapshot)
        {
            foreach (NetUnitState state in snapshot.Units!)
            {
                // Only a state that differs from an earlier one counts as a change; the first news
                // of a unit is just stored. A change noticed by Look at 10.00 s and sent at 10.08
                // s adds 0.08 s.
                if (_told.TryGetValue(state.Id, out NetUnitState told) && told != state)
                {
                    // There is no entry when the change came after the last Look, within the step
                    // that sends it; such news counts as a wait of 0.
                    float wait = _since.TryGetValue(state.Id, out float since) ? Time.Now - since : 0f;
                    _total += wait;
                    _changes++;
                    Longest = Math.Max(Longest, wait);
                }

                _told[state.Id] = state;
                _since.Remove(state.Id);
            }
        }
    }

    /// <summary>
    /// The host's line. A round lasts from the end of <see cref="Poll"/> to its last snapshot; what the line itself does
    /// meanwhile is not counted.
    /// </summary>
    private sealed class MeteredTransport(INetTransport line) : INetTransport
    {
        /// <summary>
        /// Null until Begin; before that, Send passes everything on without recording it.
        /// </summary>
        private Dictionary<int, Wait>? _waits;
        private long _time, _allocated;
        private (double Milliseconds, long Bytes) _round;
        private int _sent;

        public List<(double Milliseconds, long Bytes)> Rounds { get; } = new(MeasuredSteps);

        /// <summary>The bytes of each snapshot.</summary>
        public List<int> Traffic { get; } = new(MeasuredSteps * Guests);

        /// <param name="waits">By the guests' numbers.</param>
        public void Begin(Dictionary<int, Wait> waits) => _waits = waits;

        public void Poll(INetEvents to)
        {
            line.Poll(to);
            // Started afresh at each Poll, so a round that didn't reach all guests since the last
            // one is dropped and never enters Rounds.
            _round = default;
            _sent = 0;
            Resume();
        }

        public void Send(int client, NetChannel channel, ReadOnlySpan<byte> body)
        {
            // Pausing first and resuming last keeps the sending, the decoding and the bookkeeping
            // below out of the round.
            Pause();
            line.Send(client, channel, body);
            if (_waits != null && NetCodec.TryRead(body, out NetSnapshot snapshot))
            {
                // Throws for a client that had no entry when Begin was called.
                _waits[client].Tell(snapshot);
                Traffic.Add(body.Length);
                // The last guest's snapshot completes the round. The tuple is copied into the
                // list, so work after this no longer changes it.
                if (++_sent == Guests)
                    Rounds.Add(_round);
            }

            Resume();
        }

        private void Pause()
        {
            _round.Milliseconds += Stopwatch.GetElapsedTime(_time).TotalMilliseconds;
            _round.Bytes += GC.GetAllocatedBytesForCurrentThread() - _allocated;
        }

        private void Resume()
        {
            // The clock is read last here and first in Pause, so that the reading of the
            // allocation counter isn't timed.
            _allocated = GC.GetAllocatedBytesForCurrentThread();
            _time = Stopwatch.GetTimestamp();
        }

        /// <summary>
        /// From here on calls go straight to the line without a pause, so those made during a round
        /// count towards its time.
        /// </summary>
        public int MaxPacket(NetChannel channel) => line.MaxPacket(channel);
        public float TimeoutSeconds { get => line.TimeoutSeconds; set => line.TimeoutSeconds = value; }
        public int TickRate { get => line.TickRate; set => line.TickRate = value; }
        public float ConnectSeconds { get => line.ConnectSeconds; set => line.ConnectSeconds = value; }
        public int MaxClients { get => line.MaxClients; set => line.MaxClients = value; }
        public bool StartServer(ushort port) => line.StartServer(port);
        public void StopServer() => line.StopServer();
        public bool StartClient(string address, ushort port) => line.StartClient(address, port);
        public void StopClient() => line.StopClient();
        public bool ServerRunning => line.ServerRunning;
        public bool ClientRunning => line.ClientRunning;
        public int ClientId => line.ClientId;
        public float RoundTrip => line.RoundTrip;
        public IReadOnlyList<int> Clients => line.Clients;
        public void SendToHost(NetChannel channel, ReadOnlySpan<byte> body) => line.SendToHost(channel, body);
        public void Disconnect(int client) => line.Disconnect(client);
        public void Dispose() => line.Dispose();
    }
}
