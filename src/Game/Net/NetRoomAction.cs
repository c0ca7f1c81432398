namespace Drovnik;

/// <summary>What a player can change in a room.</summary>
public enum NetRoomAction : byte { None, Ready, Team, Start, Map, MapSize, Difficulty, Seats, Army, Cash }
