using System.Text.Json;

namespace Drovnik.Lobby;

/// <summary>How the game and the lobby service speak with each other: both are built with the files of this folder.</summary>
internal static class LobbyWire
{
    public const ushort Port = 7779;

    /// <summary>Of rooms that are open to anybody. The others are found by their codes only.</summary>
    public const string QuickMode = "QUICK";

    private static readonly JsonSerializerOptions Strict = new() { RespectNullableAnnotations = true };

    public static byte[] Write<T>(T message) => JsonSerializer.SerializeToUtf8Bytes(message, Strict);

    /// <returns>Null for anything but such a message.</returns>
    public static T? Read<T>(ReadOnlySpan<byte> body) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(body, Strict);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
