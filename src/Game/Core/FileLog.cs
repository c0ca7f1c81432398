using System.Text;

namespace Drovnik;

/// <summary>Copies the log into a file of the player's folder, anew at each start. It never gets in the way of the game.</summary>
public static class FileLog
{
    /// <summary>Characters after which the file stops growing; the line that crosses it is still written.</summary>
    public const long MaxLength = 2_097_152;

    private static readonly Lock Lock = new();
    private static StreamWriter? _writer;
    private static long _written;

    /// <summary>Null until the file is open.</summary>
    public static string? PathOnDisk { get; private set; }

    public static void Start()
    {
        if (_writer is not null)
            return;

        try
        {
            Directory.CreateDirectory(Storage.Folder);
            string path = Storage.FullPath("dvk_log.txt");
            FileStream file = new(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite);
            StreamWriter writer = new(file, new UTF8Encoding(false)) { AutoFlush = true, NewLine = "\n" };
            writer.WriteLine($"Drovnik {Device.AppVersion} on {Device.Model} ({Device.OperatingSystem}, {Device.GraphicsApi}, "
                + $"{Device.PointerBytes * 8}-bit) {DateTime.Now:yyyy-MM-dd HH:mm:ss}");
            _writer = writer;
            PathOnDisk = path;
            Log.Written += OnLog;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Log.Warning("[Drovnik] No log file: " + failure.Message);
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
            if (_writer is null || _written > MaxLength)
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
