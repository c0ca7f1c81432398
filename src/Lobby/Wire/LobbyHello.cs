namespace Drovnik.Lobby;

/// <summary>Opens every connection to the service.</summary>
/// <param name="Secret">Only the player's own game knows it; his public id follows from it.</param>
/// <param name="Address">Of a socket that hosts or joins: where its neighbours behind the same router find it. Empty for the connection that only asks.</param>
/// <param name="Key">Of a socket that hosts: what guests must bring. The service tells it to the members of the room.</param>
/// <param name="Word">What the service refused this socket with. Only who repeats it is let in, for it shows that the socket receives at its address.</param>
internal sealed record LobbyHello(string Secret, string Address = "", string Key = "", int Version = 0, byte[]? Word = null)
{
    public const int WordBytes = 16;

    /// <summary>Goes up whenever older games or services would misunderstand a message.</summary>
    public const int Current = 2;
}
