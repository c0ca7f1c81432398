namespace Drovnik.Engine;

/// <summary>Files of the player's own folder, by names relative to it. Nothing here throws: what fails is logged and answered.</summary>
public static class Storage
{
    /// <summary>Moves the folder, so that two copies of the game can run side by side.</summary>
    public const string FolderVariable = "DROVNIK_DATA";

    private static string _folder = "";

    /// <summary>Each trouble is told once.</summary>
    private static readonly HashSet<string> Told = [];

    public static string Folder
    {
        get => _folder;
        set
        {
            _folder = value;
            Told.Clear();
            Preferences.Forget();
        }
    }

    /// <summary>Chooses the folder if nobody has yet.</summary>
    internal static void Open()
    {
        if (_folder.Length > 0)
            return;
        string? moved = Environment.GetEnvironmentVariable(FolderVariable);
        string usual = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        Folder = string.IsNullOrWhiteSpace(moved) ? Path.Combine(usual, "Drovnik") : Path.GetFullPath(moved);
    }

    public static string FullPath(string name) => Path.Combine(_folder, name);

    public static bool Exists(string name) => File.Exists(FullPath(name));

    /// <summary>Null when it isn't there or can't be read.</summary>
    public static string? ReadText(string name) =>
        ReadBytes(name) is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF') : null;

    /// <inheritdoc cref="ReadText"/>
    public static byte[]? ReadBytes(string name) =>
        Exists(name) && Try(name, "read", () => File.ReadAllBytes(FullPath(name)), out byte[]? bytes) ? bytes : null;

    /// <summary>
    /// Written beside the old file, flushed, and put in its place in one step. Missing folders are made. Only the player can read it:
    /// whoever knows the secrets in his settings can take his seat in a match.
    /// </summary>
    public static bool Write(string name, string text) => Write(name, System.Text.Encoding.UTF8.GetBytes(text));

    /// <inheritdoc cref="Write(string, string)"/>
    public static bool Write(string name, byte[] bytes) => Try(name, "written", () =>
    {
        string path = FullPath(name), beside = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        FileStreamOptions own = new() { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) // where others can't read the folder
            own.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        FileStream file = new(beside, own);
        try
        {
            using (file)
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside); // half a file would only take the last space of a full disk
            throw;
        }
        return true;
    }, out _);

    public static bool Delete(string name) => Try(name, "deleted", () =>
    {
        File.Delete(FullPath(name));
        return true;
    }, out _);

    public static bool Move(string name, string to) => Try(name, "moved", () =>
    {
        File.Move(FullPath(name), FullPath(to), overwrite: true);
        return true;
    }, out _);

    /// <summary>
    /// Lets other copies of the game that ask for the same name wait until the answer is disposed. Null when one of them
    /// doesn't let go for half a second, or when there is no place for it: the caller then does without.
    /// </summary>
    public static IDisposable? Hold(string name)
    {
        for (int tries = 0; ; tries++)
        {
            try
            {
                Directory.CreateDirectory(_folder);
                return new FileStream(FullPath(name), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (tries < 50 && Exists(name))
            {
                Thread.Sleep(10);
            }
            catch (Exception e) when (IsTrouble(e))
            {
                return null;
            }
        }
    }

    /// <summary>Bytes; 0 when it isn't there.</summary>
    public static long Length(string name) => Exists(name) ? new FileInfo(FullPath(name)).Length : 0;

    /// <summary>Names relative to <see cref="Folder"/> with their times of creation, in no order.</summary>
    public static IReadOnlyList<(string Name, DateTime CreatedUtc)> List(string folder, string pattern = "*")
    {
        if (!Directory.Exists(FullPath(folder)))
            return [];
        Try(folder, "listed", () => Directory.GetFiles(FullPath(folder), pattern)
            .Select(path => (Path.GetRelativePath(_folder, path), File.GetCreationTimeUtc(path))).ToArray(), out (string, DateTime)[]? found);
        return found ?? [];
    }

    private static bool Try<T>(string name, string what, Func<T> action, out T? result)
    {
        try
        {
            result = action();
            return true;
        }
        catch (Exception e) when (IsTrouble(e))
        {
            result = default;
            string trouble = $"\"{name}\" can't be {what}: {e.Message}";
            if (Told.Add(trouble))
                Log.Warning(trouble);
            return false;
        }
    }

    /// <summary>What files and names can be to blame for.</summary>
    private static bool IsTrouble(Exception e) =>
        e is IOException or UnauthorizedAccessException or NotSupportedException or ArgumentException;
}
