namespace Drovnik;

/// <summary>One seat of a match. Travels on the wire in the order of its fields.</summary>
public struct MatchSlot
{
    /// <summary>The <see cref="ConnectionId"/> of a seat kept for a player who dropped out of a running match.</summary>
    public const int Disconnected = -2;

    public byte Index;
    public bool Occupied;
    public bool IsHost;
    public bool IsAI;
    public bool Ready;
    public byte Team;
    public byte StartIndex;
    public byte Difficulty;
    public byte Army;
    public string Name;

    /// <summary>A guest's connection; -1 for everyone else.</summary>
    public int ConnectionId;

    public readonly Team AsTeam => Teams.Of(Team);
    public readonly AIDifficulty AsDifficulty => (AIDifficulty)Math.Min(Difficulty, (byte)3);
    public readonly Army AsArmy => ArmyProfile.Of(Army);
}
