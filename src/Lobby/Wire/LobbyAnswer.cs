namespace Drovnik.Lobby;

internal enum LobbyResult { Done, NotFound, Full, CodeTaken, TooMuch }

/// <param name="Text">The player's public id, the new room's id, or the key of the host to meet.</param>
internal sealed record LobbyAnswer(LobbyResult Result, string Text = "", FoundRoom[]? Rooms = null);

/// <param name="Host">His public id.</param>
internal sealed record FoundRoom(string Id, string Host, string Code);
