namespace Drovnik;

/// <summary>Scenes that show one thing by itself, for a person to look at: <c>-dvkScene NAME</c>.</summary>
public static class StagedScenes
{
    private static readonly Dictionary<string, Action> s_Scenes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["models"] = ModelScene.Stage,
    };

    public static IEnumerable<string> Names => s_Scenes.Keys;

    /// <summary>Sets up the scene that the command line asks for; false when it asks for none or for one that isn't there.</summary>
    public static bool Stage()
    {
        if (CommandLine.Value("-dvkScene") is not { } name)
            return false;
        if (!s_Scenes.TryGetValue(name, out var stage))
        {
            Log.Warning($"There is no scene '{name}'; there are: {string.Join(", ", Names)}");
            return false;
        }
        stage();
        return true;
    }
}
