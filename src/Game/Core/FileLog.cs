using System.Globalization;
using System.Text;

namespace Drovnik;

/// <summary>Copies the log into a file of the player's folder, anew at each start. It never gets in the way of the game.</summary>
public static class FileLog
{
    /// <summary>Characters after which the file stops growing; the line that crosses it is still written.</summary>
    public const long MaxLength = 2_097_152;

    private static readonly Lock s_Lock = new();
    private static StreamWriter? s_Writer;
    private static long s_Written;

    /// <summary>Null until the file is open.</summary>
    public static string? PathOnDisk { get; private set; }

    public static void Start()
    {
        if (s_Writer is not null)
            return;

        try
        {
            Directory.CreateDirectory(Storage.Folder);
            string path = Storage.FullPath("dvk_log.txt");
            var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite);
            var writer = new StreamWriter(file, new UTF8Encoding(false)) { AutoFlush = true, NewLine = "\n" };
            writer.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"Drovnik {Device.AppVersion} on {Device.Model} ({Device.OperatingSystem}, {Device.GraphicsApi}, {Device.PointerBytes * 8}-bit) {DateTime.Now:yyyy-MM-dd HH:mm:ss}"));
            s_Writer = writer;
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
        lock (s_Lock)
        {
            s_Writer?.Dispose();
            s_Writer = null;
            s_Written = 0;
        }
    }

    /// <summary>May be called from any thread.</summary>
    public static void OnLog(string message, string stack, LogSeverity severity)
    {
        lock (s_Lock)
        {
            if (s_Writer is null || s_Written > MaxLength)
                return;

            string line = Line(DateTime.Now, message, stack, severity);
            s_Written += line.Length + 1;
            try
            {
                s_Writer.WriteLine(line);
            }
            catch (IOException)
            {
                // A full disk costs the line, not the game.
            }
        }
    }

    public static string Line(DateTime at, string message, string stack, LogSeverity severity)
    {
        string text = at.ToString("HH:mm:ss.fff ", CultureInfo.InvariantCulture);
        if (severity != LogSeverity.Ordinary)
            text += severity + ": ";
        text += message;
        return severity is LogSeverity.Error or LogSeverity.Exception ? text + "\n" + stack : text;
    }
}
