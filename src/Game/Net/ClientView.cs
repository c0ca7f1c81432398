/*
 * Chooses what goes into each snapshot for one guest, and remembers the state last sent for each
 * unit, building and field, so that only changes and repeats cost bytes. Build opens a new
 * sequence number, then spends one byte budget in a fixed order: notices of what is gone, new and
 * dead units, buildings, shots, other units, fields. Note ties each state sent to the sequence
 * number that carries it. Acknowledge marks a number as received, and from this the next Build
 * tells which states have arrived and which are due again.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Drovnik;

/// <summary>
/// What one guest has been told of the battlefield. Each snapshot tells him what his side may know and he doesn't yet, as
/// far as the byte budget goes; the rest waits its turn.
/// </summary>
internal sealed class ClientView(GameBootstrap game)
{
    /// <summary>
    /// The state last sent under a key, with the snapshots that carried it. Entries are made only
    /// by Note, so each has at least one carrier.
    /// </summary>
    private struct Told<TState>
    {
        public TState State;
        public Delivery Delivery;
    }

    private readonly Dictionary<int, Told<NetUnitState>> _units = new(128);
    private readonly Dictionary<int, Told<NetBuildingState>> _buildings = new(48);
    private readonly Dictionary<int, Told<NetFieldState>> _fields = new(16);
    /// <summary>
    /// An id stays here until a snapshot that carried the notice is acknowledged.
    /// </summary>
    private readonly Dictionary<int, Delivery> _goneUnits = new(16);
    private readonly Dictionary<int, Delivery> _goneBuildings = new(8);

    /// <summary>Units whose news can wait, in the order of the registry.</summary>
    private readonly List<UnitController> _waiting = new(256);

    /// <summary>When each of the last snapshots left, so that an answer to an earlier match isn't mistaken for one to this.</summary>
    private readonly ushort[] _stamps = new ushort[64];

    /// <summary>
    /// Refilled for each snapshot. The copy that Build returns shares these lists, so they are
    /// emptied at the start of the next call, not at the end of this one.
    /// </summary>
    private readonly NetSnapshot _lists = new()
    {
        Units = new(256), GoneUnits = new(32), Buildings = new(48), GoneBuildings = new(16), Fields = new(16), Shots = new(16),
    };

    /// <summary>
    /// Must not become readonly: it is a struct that changes itself, and calls would then change
    /// only a copy.
    /// </summary>
    private AckHistory _history;
    private int _budget, _retryGap;

    /// <summary>The unit, by its id, and the building slot with which the next snapshot goes on.</summary>
    private int _nextUnit, _nextSlot;

    public Team Team { get; set; }

    /// <summary>Seconds there and back, smoothed; 0 before the first answer.</summary>
    public float RoundTrip { get; private set; }

    /// <summary>The lists are this view's own, and hold until the next call.</summary>
    public NetSnapshot Build(ushort stamp, int budget, int retryGap, List<NetShotState> shots)
    {
        // Has to come first, as the stamp and each Carry below use the new number. Sequence 70
        // takes place 70 % 64 = 6 from sequence 6, which is by then too old to be acknowledged.
        _history.BeginNext();
        _stamps[_history.Sequence % _stamps.Length] = stamp;
        _budget = budget - NetProtocol.SnapshotHeaderBytes;
        _retryGap = retryGap;
        ClearLists();

        // The notices go out before the steps that find new losses, so a loss found below is told
        // in the next snapshot at the earliest.
        TellGone(_goneUnits, _lists.GoneUnits!);
        TellGone(_goneBuildings, _lists.GoneBuildings!);
        TellUrgentUnits();
        TellBuildings();
        TellShots(shots, Math.Max(NetProtocol.ShotBytes, game.Config.SnapshotBudgetBytes / 4));
        TellWaitingUnits();
        TellFields();

        return _lists with
        {
            Sequence = _history.Sequence,
            Stamp = stamp,
            Credits = game.Economy.Credits(Team),
            RoundState = (byte)game.Round,
        };
    }

    /// <param name="now">The clock of the stamps.</param>
    public void Acknowledge(in NetAck ack, ushort now)
    {
        // The stamp is compared first, so that a wrong one leaves the history untouched. A second
        // answer to the same snapshot also ends here and doesn't count twice in the round trip.
        if (_stamps[ack.Sequence % _stamps.Length] != ack.Stamp || !_history.Acknowledge(ack.Sequence))
            return;

        // The cast keeps the difference right when the clock wraps: stamp 65500 and now 100 give
        // 136. Answers of 4000 ms or more still count as received, but stay out of the average.
        int milliseconds = (ushort)(now - ack.Stamp);
        if (milliseconds < 4000)
            RoundTrip = RoundTrip <= 0f ? milliseconds / 1000f : Numbers.Lerp(RoundTrip, milliseconds / 1000f, 0.25f);
    }

    public void AcknowledgeAll() => _history.AcknowledgeAll();

    private void ClearLists()
    {
        _lists.Units!.Clear();
        _lists.GoneUnits!.Clear();
        _lists.Buildings!.Clear();
        _lists.GoneBuildings!.Clear();
        _lists.Fields!.Clear();
        _lists.Shots!.Clear();
        _waiting.Clear();
    }

    /// <summary>
    /// Takes the bytes whole or not at all, so something smaller can still fit after a refusal.
    /// </summary>
    private bool Afford(int bytes)
    {
        if (_budget < bytes)
            return false;
        _budget -= bytes;
        return true;
    }

    private void Note<TState>(Dictionary<int, Told<TState>> told, int key, in TState state, bool changed)
    {
        ref Told<TState> entry = ref CollectionsMarshal.GetValueRefOrAddDefault(told, key, out _);
        // Carriers of the old state prove nothing about the new one: if snapshot 10 carried the
        // old and 12 the new, an answer to 10 mustn't count. An unchanged state keeps its
        // carriers, and an answer to any of them will do.
        if (changed)
            entry.Delivery = default;
        entry.State = state;
        entry.Delivery.Carry(_history.Sequence);
    }

    private void TellGone(Dictionary<int, Delivery> gone, List<ushort> into)
    {
        // Removing a key doesn't break a running enumeration of a Dictionary; adding one would.
        foreach (int id in gone.Keys)
        {
            ref Delivery delivery = ref CollectionsMarshal.GetValueRefOrNullRef(gone, id);
            if (delivery.HasArrived(_history))
            {
                gone.Remove(id);
            }
            else if (delivery.IsDue(_history, _retryGap) && Afford(NetProtocol.GoneBytes))
            {
                delivery.Carry(_history.Sequence);
                into.Add((ushort)id);
            }
        }
    }

    /// <summary>New and dead units at once; what else has changed waits until the buildings and shots are told.</summary>
    private void TellUrgentUnits()
    {
        IReadOnlyList<UnitController> units = game.Units.All;
        for (int i = 0; i < units.Count; i++)
        {
            UnitController unit = units[i];
            if (unit.NetId == 0)
                continue;

            bool seen = unit.Team == Team || game.Fog.CanSee(Team, unit.Position);
            ref Told<NetUnitState> told = ref CollectionsMarshal.GetValueRefOrNullRef(_units, unit.NetId);
            if (Unsafe.IsNullRef(ref told))
            {
                if (seen && !unit.IsDead && !Tell(unit))
                    _waiting.Add(unit);
            }
            else if (!seen && unit.IsDead)
            {
                // The guest learns only that the unit is gone, not the state in which it died.
                NoteGoneUnit(unit.NetId);
            }
            else if (IsNews(unit, ref told, seen) && !(unit.IsDead && Tell(unit)))
            {
                _waiting.Add(unit);
            }
        }

        // Units that have left the registry aren't met by the loop above.
        foreach (int id in _units.Keys)
        {
            if (game.Units.ById(id) == null)
                NoteGoneUnit(id);
        }
    }

    /// <summary>
    /// An enemy out of sight is news only where the guest would look at the place that it has left, or hasn't heard of it.
    /// </summary>
    private bool IsNews(UnitController unit, ref Told<NetUnitState> told, bool seen)
    {
        // With a gap of 8, a state last carried by snapshot 20 is due again from snapshot 28,
        // unless one of its carriers was acknowledged.
        if (told.Delivery.IsDue(_history, _retryGap))
            return true;
        return (seen || game.Fog.CanSee(Team, PlaceOf(told.State))) && told.State != NetUnitState.From(unit);
    }

    private void NoteGoneUnit(int id)
    {
        _units.Remove(id);
        _goneUnits[id] = default;
    }

    private bool Tell(UnitController unit)
    {
        if (!Afford(NetProtocol.UnitBytes))
            return false;

        NetUnitState state = NetUnitState.From(unit);
        // Has to be found before Note overwrites the old state.
        bool changed = !_units.TryGetValue(unit.NetId, out Told<NetUnitState> told) || told.State != state;
        Note(_units, unit.NetId, state, changed);
        _lists.Units!.Add(state);
        return true;
    }

    private void TellWaitingUnits()
    {
        // Takes turns by id. With 3, 5, 8 and 9 waiting, _nextUnit 8 and room for two, it tells 8
        // and 9, and the next snapshot goes on with 3. If all ids are below _nextUnit, the
        // remainder leads back to the first.
        int start = 0, told = 0;
        while (start < _waiting.Count && _waiting[start].NetId < _nextUnit)
            start++;
        while (told < _waiting.Count && Tell(_waiting[(start + told) % _waiting.Count]))
            told++;
        _nextUnit = told < _waiting.Count ? _waiting[(start + told) % _waiting.Count].NetId : 0;
    }

    private void TellBuildings()
    {
        int capacity = game.Buildings.Capacity, postponed = -1;
        for (int i = 0; i < capacity; i++)
        {
            int slot = (_nextSlot + i) % capacity;
            BuildingController building = game.Buildings.SlotAt(slot)!;
            if (building.State != BuildingState.Idle && (building.Team == Team || game.Fog.HasExplored(Team, building.Position)))
            {
                // The loop goes on after a refusal, since a later building may be cheaper or more
                // important. The first slot refused is where the next snapshot begins.
                if (!Tell(building) && postponed < 0)
                    postponed = slot;
            }
            else if (_buildings.Remove(slot))
            {
                _goneBuildings[slot] = default;
            }
        }

        _nextSlot = Math.Max(0, postponed);
    }

    /// <returns>False when it has to wait. Small progress waits until there is room to spare.</returns>
    private bool Tell(BuildingController building)
    {
        // May be a null reference, which must not be read. An unknown building counts as
        // important, and this cuts short the comparisons and the check for a repeat.
        ref Told<NetBuildingState> told = ref CollectionsMarshal.GetValueRefOrNullRef(_buildings, building.SlotIndex);
        bool known = !Unsafe.IsNullRef(ref told);
        NetBuildingState state = NetBuildingState.From(building, known ? told.State.Queue : null);
        int cost = NetProtocol.BuildingBytes + state.QueueCount;
        bool important = !known || IsImportant(told.State, state);
        bool changed = important || IsProgress(told.State, state);
        if (!changed && !told.Delivery.IsDue(_history, _retryGap))
            return true;
        // Progress and repeats need three times their cost: at 20 bytes they go only while 60 are
        // left, an important change while 20 are.
        if ((!important && _budget < 3 * cost) || !Afford(cost))
            return false;

        Note(_buildings, state.Slot, state, changed);
        _goneBuildings.Remove(state.Slot); // the new building itself replaces the old one, which a late notice would take for it
        _lists.Buildings!.Add(state);
        return true;
    }

    /// <summary>
    /// Shots have no delivery and are never repeated from here. Those out of sight cost nothing.
    /// </summary>
    private void TellShots(List<NetShotState> shots, int most)
    {
        foreach (NetShotState shot in shots)
        {
            if (!game.Fog.CanSee(Team, shot.Origin))
                continue;
            if (most < NetProtocol.ShotBytes || !Afford(NetProtocol.ShotBytes))
                return;
            most -= NetProtocol.ShotBytes;
            _lists.Shots!.Add(shot);
        }
    }

    private void TellFields()
    {
        for (int index = 0; index < game.Resources.Count && _budget >= NetProtocol.FieldBytes; index++)
        {
            NetFieldState state = NetFieldState.From(index, game.Resources.At(index)!);
            ref Told<NetFieldState> told = ref CollectionsMarshal.GetValueRefOrNullRef(_fields, index);
            bool changed = Unsafe.IsNullRef(ref told) || told.State != state;
            if (!changed && !told.Delivery.IsDue(_history, _retryGap))
                continue;

            // The loop's condition has already checked that the bytes are there.
            _budget -= NetProtocol.FieldBytes;
            Note(_fields, index, state, changed);
            _lists.Fields!.Add(state);
        }
    }

    private static Vector3 PlaceOf(in NetUnitState state) => new(NetUnitState.Metres(state.X), 0f, NetUnitState.Metres(state.Z));

    private static bool IsImportant(in NetBuildingState a, in NetBuildingState b) =>
        (a.Kind, a.Team, a.State, a.Flags, a.QueueCount, a.QueueHeadState, a.X, a.Z, a.Health)
        != (b.Kind, b.Team, b.State, b.Flags, b.QueueCount, b.QueueHeadState, b.X, b.Z, b.Health);

    private static bool IsProgress(in NetBuildingState a, in NetBuildingState b) =>
        (a.Progress, a.WeaponYaw, a.QueueProgress) != (b.Progress, b.WeaponYaw, b.QueueProgress);
}
