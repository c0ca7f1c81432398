namespace Drovnik.Tests;

/// <summary>The files from which the game was built, for tests that compare them with what the player reads.</summary>
internal static class SourceCode
{
    private static readonly string Root = Find();

    /// <param name="folder">From the root, such as "src/Game".</param>
    public static IEnumerable<string> Lines(string folder)
    {
        string whole = Path.Combine(Root, folder);
        return Directory.EnumerateFiles(whole, "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.StartsWith(Path.Combine(whole, "obj")) && !file.StartsWith(Path.Combine(whole, "bin")))
            .SelectMany(File.ReadLines);
    }

    public static string Text(string file) => File.ReadAllText(Path.Combine(Root, file));

    private static string Find()
    {
        DirectoryInfo folder = new(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Drovnik.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }
}
