namespace Drovnik;

/// <summary>
/// What a player can change in a room. With <see cref="Tally"/> a guest asks to be told at the end of each match what his side did, and
/// during a match what it has done so far; with <see cref="Holdings"/> he asks for <see cref="NetHoldings"/>. Games that don't know the
/// answer never ask for it, and hosts that don't know the question overhear it.
/// </summary>
public enum NetRoomAction : byte { None, Ready, Team, Start, Map, MapSize, Difficulty, Seats, Army, Cash, Tally, Holdings }
