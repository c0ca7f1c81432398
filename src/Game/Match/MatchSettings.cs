namespace Drovnik;

/// <summary>
/// One match before and while it is played: its seats, map, level and credits. Seats may be open, and an open seat
/// holds its side and start position like any other.
/// </summary>
public sealed class MatchSettings
{
    public const int MinSeats = 2;
    public const int MaxSeats = 6;
    public const int DefaultStartingCredits = 4000;

    /// <summary>The starting credits that a player can choose from.</summary>
    public static readonly int[] CashOptions = [2000, 4000, 8000, 15000, 30000, 100000];

    public int MapIndex;
    public int MapSizeIndex = 1;
    public AIDifficulty Difficulty = AIDifficulty.Medium;
    public int StartingCredits = DefaultStartingCredits;
    public MatchSlot[] Slots = [Empty(0), Empty(1)];

    public MapProfile Map => MapProfile.At(MapIndex);

    /// <summary>Side length of the battlefield in metres.</summary>
    public float MapSize => MapSizeOption.MetresAt(MapSizeIndex);

    public int Capacity => Slots.Length;
    public int CashIndex => CashIndexOf(StartingCredits);

    public static MatchSlot Empty(int index) => new()
    {
        Index = (byte)index,
        Team = (byte)index,
        StartIndex = (byte)index,
        Difficulty = (byte)AIDifficulty.Medium,
        Army = (byte)Drovnik.Army.SiegeCorps,
        Name = "OPEN",
        ConnectionId = -1,
    };

    /// <summary>The nearest option, the lower one of two equally near.</summary>
    public static int CashIndexOf(int credits)
    {
        int best = 0;
        for (int i = 1; i < CashOptions.Length; i++)
        {
            if (Distance(i) < Distance(best))
                best = i;
        }

        return best;

        long Distance(int option) => Math.Abs((long)CashOptions[option] - credits);
    }

    public static int CashAt(int index) => CashOptions[Math.Clamp(index, 0, CashOptions.Length - 1)];

    public MatchSlot At(int index) => Slots[Math.Clamp(index, 0, Slots.Length - 1)];

    /// <summary>Keeps the seats that fit and opens new ones; false when the number stays.</summary>
    public bool SetSeatCount(int count)
    {
        count = Math.Clamp(count, MinSeats, MaxSeats);
        if (count == Slots.Length)
            return false;

        Slots = Resized(Slots, count);
        Normalise();
        return true;
    }

    /// <summary>
    /// Brings every field into its range and gives each seat a side and a start position of its own; of two seats that
    /// want the same, the later one moves.
    /// </summary>
    public void Normalise()
    {
        for (int i = 0; i < Slots.Length; i++)
        {
            ref MatchSlot slot = ref Slots[i];
            slot.Index = (byte)i;
            if (slot.Team >= MaxSeats)
                slot.Team = (byte)(i % MaxSeats);
            if (slot.StartIndex >= Slots.Length)
                slot.StartIndex = (byte)(i % Slots.Length);
            if (slot.Army > (byte)Drovnik.Army.SiegeCorps)
                slot.Army = (byte)Drovnik.Army.SiegeCorps;
        }

        for (int later = 1; later < Slots.Length; later++)
        {
            for (int earlier = 0; earlier < later; earlier++)
            {
                if (Slots[earlier].Team == Slots[later].Team)
                    Slots[later].Team = NextFree(later, team: true);
                if (Slots[earlier].StartIndex == Slots[later].StartIndex)
                    Slots[later].StartIndex = NextFree(later, team: false);
            }
        }
    }

    /// <summary>The lowest side, or start position, that no other seat holds.</summary>
    public byte NextFree(int forSeat, bool team)
    {
        int limit = team ? MaxSeats : Slots.Length;
        for (int value = 0; value < limit; value++)
        {
            if (IsFree(value))
                return (byte)value;
        }

        return (byte)(forSeat % limit);

        bool IsFree(int value)
        {
            for (int i = 0; i < Slots.Length; i++)
            {
                if (i != forSeat && (team ? Slots[i].Team : Slots[i].StartIndex) == value)
                    return false;
            }

            return true;
        }
    }

    /// <summary>The next side that no other human plays.</summary>
    public int NextTeam(int seat)
    {
        int team = Slots[seat].Team;
        do
            team = (team + 1) % MaxSeats;
        while (team != Slots[seat].Team && IsHuman(Teams.Of(team)));
        return team;
    }

    /// <summary>
    /// Gives a seat a side. An open seat or a machine that holds it gets the seat's own; between humans <see cref="Normalise"/> decides.
    /// </summary>
    public void ChangeTeam(int seat, byte team)
    {
        int holder = SeatWithTeam(Teams.Of(team));
        if (holder >= 0 && !IsHuman(Teams.Of(team)))
            Slots[holder].Team = Slots[seat].Team;
        Slots[seat].Team = team;
    }

    /// <summary>Moves a seat to a start position. Whoever holds that gets the seat's own.</summary>
    public void ChangeStart(int seat, byte start)
    {
        int holder = Array.FindIndex(Slots, slot => slot.StartIndex == start);
        if (holder >= 0)
            Slots[holder].StartIndex = Slots[seat].StartIndex;
        Slots[seat].StartIndex = start;
    }

    public void ClearSeats()
    {
        for (int i = 0; i < Slots.Length; i++)
            Slots[i] = Empty(i);
    }

    /// <summary>Opens every seat but the first, which the host takes.</summary>
    public void Reset(string? hostName)
    {
        ClearSeats();
        ref MatchSlot host = ref Slots[0];
        host.Occupied = host.IsHost = host.Ready = true;
        host.Name = string.IsNullOrEmpty(hostName) ? "HOST" : hostName;
    }

    public int FirstOpen() => Array.FindIndex(Slots, slot => !slot.Occupied);

    public int SeatOf(int connectionId)
    {
        for (int i = 0; connectionId >= 0 && i < Slots.Length; i++)
        {
            if (Slots[i].Occupied && Slots[i].ConnectionId == connectionId)
                return i;
        }

        return -1;
    }

    /// <summary>The occupied seat that plays the side, or -1.</summary>
    public int SeatOfTeam(Team side)
    {
        for (int i = 0; i < Slots.Length; i++)
        {
            if (Slots[i].Occupied && Slots[i].AsTeam == side)
                return i;
        }

        return -1;
    }

    /// <summary>The seat that holds the side, open seats included, or -1.</summary>
    public int SeatWithTeam(Team side)
    {
        for (int i = 0; i < Slots.Length; i++)
        {
            if (Slots[i].AsTeam == side)
                return i;
        }

        return -1;
    }

    public bool IsHuman(Team side)
    {
        int seat = SeatOfTeam(side);
        return seat >= 0 && !Slots[seat].IsAI;
    }

    public int HumanCount() => Slots.Count(slot => slot.Occupied && !slot.IsAI);

    /// <summary>Whether no human is unready; open and machine seats never hold a match up, nor does who dropped out of the last one.</summary>
    public bool AllReady() => !Array.Exists(Slots, slot =>
        slot is { Occupied: true, IsAI: false, Ready: false, ConnectionId: not MatchSlot.Disconnected });

    /// <summary>Gives a guest the first open seat, with the side, start position and army that it has; -1 when full.</summary>
    public int Seat(int connectionId, string? name)
    {
        int index = FirstOpen();
        if (index < 0)
            return -1;

        ref MatchSlot slot = ref Slots[index];
        slot.ConnectionId = connectionId;
        slot.Occupied = true;
        slot.IsHost = slot.IsAI = slot.Ready = false;
        slot.Name = string.IsNullOrEmpty(name) ? $"PLAYER {index + 1}" : name;
        return index;
    }

    public void Vacate(int connectionId) => VacateSeat(SeatOf(connectionId));

    /// <summary>Opens a seat; whoever takes it next plays the same side from the same place.</summary>
    public void VacateSeat(int index)
    {
        if ((uint)index >= (uint)Slots.Length)
            return;

        MatchSlot before = Slots[index];
        Slots[index] = Empty(index) with { Team = before.Team, StartIndex = before.StartIndex, Army = before.Army };
    }

    /// <summary>Puts a machine player on every open seat.</summary>
    public void FillWithAI()
    {
        string name = AIProfile.For(Difficulty).DisplayName.ToUpperInvariant() + " AI";
        for (int i = 0; i < Slots.Length; i++)
        {
            ref MatchSlot slot = ref Slots[i];
            if (slot.Occupied)
                continue;

            slot.Occupied = slot.IsAI = slot.Ready = true;
            slot.ConnectionId = -1;
            slot.Difficulty = (byte)Difficulty;
            slot.Name = name;
        }
    }

    /// <summary>Takes over another room as it stands; without seats only the other values.</summary>
    public void CopyFrom(MatchSlot[]? slots, int mapIndex, int mapSizeIndex, AIDifficulty difficulty, int startingCredits)
    {
        MapIndex = mapIndex;
        MapSizeIndex = mapSizeIndex;
        Difficulty = difficulty;
        StartingCredits = startingCredits;
        if (slots is { Length: > 0 })
            Slots = Resized(slots, Math.Clamp(slots.Length, MinSeats, MaxSeats));
    }

    public MatchSlot[] Snapshot() => [.. Slots];

    private static MatchSlot[] Resized(MatchSlot[] slots, int count)
    {
        MatchSlot[] result = new MatchSlot[count];
        for (int i = 0; i < count; i++)
            result[i] = i < slots.Length ? slots[i] : Empty(i);
        return result;
    }
}
