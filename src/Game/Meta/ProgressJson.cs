using System.Text.Json.Serialization;

namespace Drovnik;

/// <summary>Made when the game is built, so that its start needn't look the members up.</summary>
[JsonSourceGenerationOptions(WriteIndented = true)]
[JsonSerializable(typeof(ProgressState))]
internal sealed partial class ProgressJson : JsonSerializerContext;
