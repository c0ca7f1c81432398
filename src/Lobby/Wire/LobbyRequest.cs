namespace Drovnik.Lobby;

internal enum LobbyTopic { Login, Open, Label, Find, Join, Leave, Meet }

/// <summary>Each gets one <see cref="LobbyAnswer"/>, in the order of asking. What a topic doesn't need stays empty.</summary>
/// <param name="Host">Whom to <see cref="LobbyTopic.Meet"/>, by his public id.</param>
/// <param name="Seats">Of the new room, or how many must be free in those found.</param>
internal sealed record LobbyRequest(LobbyTopic Topic, string Room = "", string Bucket = "", string? Code = null, string? Mode = null, int Seats = 0, string Host = "");
