using System.Text;

namespace Drovnik;

/// <summary>
/// Copies the log into a file of the player's folder, anew at each start. Copies of the game that run side by side have
/// one each. It never gets in the way of the game.
/// </summary>
public static class FileLog
{
    /// <summary>Characters after which the file stops growing; the line that crosses it is still written.</summary>
    public const long MaxLength = 2_097_152;

    private const int MostCopies = 9;

    private static readonly Lock Lock = new();
    private static StreamWriter? _writer;
    private static long _written;

    /// <summary>Null until the file is open.</summary>
    public static string? PathOnDisk { get; private set; }

    public static void Start()
    {
        if (_writer != null)
            return;

        try
        {
            Directory.CreateDirectory(Storage.Folder);
            FileStream file = Open();
            StreamWriter writer = new(file, new UTF8Encoding(false)) { AutoFlush = true, NewLine = "\n" };
            writer.WriteLine($"Drovnik {Device.AppVersion} on {Device.Model} ({Device.OperatingSystem}, {Device.GraphicsApi}, "
                + $"{Device.PointerBytes * 8}-bit) {DateTime.Now:yyyy-MM-dd HH:mm:ss}");
            _writer = writer;
            PathOnDisk = file.Name;
            Log.Written += OnLog;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Log.Warning("[Drovnik] No log file: " + failure.Message);
        }
    }

    /// <summary>The first file that no other copy of the game is writing.</summary>
    private static FileStream Open()
    {
        // Only on Windows does a lock keep others from reading; elsewhere nothing less than the full one keeps writers apart.
        FileShare share = OperatingSystem.IsWindows() ? FileShare.Read : FileShare.None;
        for (int copy = 1; ; copy++)
        {
            try
            {
                return new FileStream(Storage.FullPath(copy == 1 ? "dvk_log.txt" : $"dvk_log_{copy}.txt"), FileMode.Create, FileAccess.Write, share);
            }
            catch (IOException) when (copy < MostCopies)
            {
                // Taken: the next one.
            }
        }
    }

    /// <summary>Closes the file; the next start begins a new one.</summary>
    public static void Stop()
    {
        Log.Written -= OnLog;
        lock (Lock)
        {
            _writer?.Dispose();
            _writer = null;
            _written = 0;
        }
    }

    /// <summary>May be called from any thread.</summary>
    public static void OnLog(string message, string stack, LogSeverity severity)
    {
        lock (Lock)
        {
            if (_writer == null || _written > MaxLength)
                return;

            string line = Line(DateTime.Now, message, stack, severity);
            _written += line.Length + 1;
            try
            {
                _writer.WriteLine(line);
            }
            catch (IOException)
            {
                // A full disk costs the line, not the game.
            }
        }
    }

    public static string Line(DateTime at, string message, string stack, LogSeverity severity)
    {
        string text = at.ToString("HH:mm:ss.fff ");
        if (severity != LogSeverity.Ordinary)
            text += severity + ": ";
        text += message;
        return severity is LogSeverity.Error or LogSeverity.Exception ? text + "\n" + stack : text;
    }
}
