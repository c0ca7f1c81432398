using System.Text.Json.Serialization;

namespace Drovnik;

/// <summary>
/// Made when the game is built, so that its start needn't look the members up. The game writes no null, so one in a file is
/// damage and not an empty list.
/// </summary>
[JsonSourceGenerationOptions(WriteIndented = true, RespectNullableAnnotations = true)]
[JsonSerializable(typeof(ProgressState))]
internal sealed partial class ProgressJson : JsonSerializerContext;
