namespace Drovnik.Engine;

/// <summary>Files of the player's own folder, by names relative to it. Nothing here throws: what fails is logged once and answered.</summary>
public static class Storage
{
    /// <summary>The variable DROVNIK_DATA moves it, so that two copies of the game can run side by side.</summary>
    public static string Folder { get; set; } = "";

    public static bool Exists(string name) => false;
    /// <summary>Null when it isn't there or can't be read.</summary>
    public static string? ReadText(string name) => null;
    public static byte[]? ReadBytes(string name) => null;
    /// <summary>Written beside the old file, flushed, and put in its place in one step.</summary>
    public static bool Write(string name, string text) => false;
    public static bool Write(string name, ReadOnlySpan<byte> bytes) => false;
    public static bool Delete(string name) => false;
    public static bool Move(string name, string to) => false;
    public static long Length(string name) => 0;
    public static bool CreateFolder(string name) => false;
    /// <summary>Names relative to <see cref="Folder"/> with their times of creation, in no order.</summary>
    public static IReadOnlyList<(string Name, DateTime CreatedUtc)> List(string folder, string pattern = "*") => [];
    public static string FullPath(string name) => Path.Combine(Folder, name);
}

/// <summary>The player's settings: small values by name, kept in one file.</summary>
public static class Preferences
{
    public static bool Has(string key) => false;
    public static int GetInt(string key, int missing = 0) => missing;
    public static float GetFloat(string key, float missing = 0f) => missing;
    public static string GetText(string key, string missing = "") => missing;
    public static void Set(string key, int value) { }
    public static void Set(string key, float value) { }
    public static void Set(string key, string value) { }
    public static void Remove(string key) { }
    public static void Save() { }
}

/// <summary>Files that the game ships, by path without extension ("Drovnik/UI/plate_panel"). Null or empty when absent.</summary>
public static class Assets
{
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "Assets");

    public static string? Text(string path) => null;
    public static Texture? Texture(string path, bool srgb = true, bool mipmaps = true) => null;
    /// <summary>A picture with its nine-slice borders, if a text file of the same name with four numbers lies beside it.</summary>
    public static Sprite? Sprite(string path) => null;
    public static AudioClip? Sound(string path) => null;
    public static Mesh? Mesh(string path) => null;
    /// <summary>Every mesh of every model in a folder.</summary>
    public static IReadOnlyList<Mesh> Meshes(string folder) => [];
    public static bool Exists(string path) => false;
}
