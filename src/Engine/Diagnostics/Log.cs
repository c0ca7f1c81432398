namespace Drovnik.Engine;

public enum LogSeverity : byte { Ordinary, Warning, Error, Assert, Exception }

/// <summary>One log for everybody. Writes to the console; whoever wants more listens to <see cref="Written"/>.</summary>
public static class Log
{
    /// <summary>Message, stack (may be empty) and severity, on the thread that logs.</summary>
    public static event Action<string, string, LogSeverity>? Written;

    public static void Info(string message) => Write(message, "", LogSeverity.Ordinary);
    public static void Warning(string message) => Write(message, "", LogSeverity.Warning);
    public static void Error(string message) => Write(message, Environment.StackTrace, LogSeverity.Error);
    public static void Exception(Exception e, string? where = null) =>
        Write((where == null ? "" : where + ": ") + e.GetType().Name + ": " + e.Message, StackOf(e), LogSeverity.Exception);

    /// <summary>With what lies behind it: the failed first use of a class says nothing by itself.</summary>
    private static string StackOf(Exception e) => e.InnerException == null ? e.StackTrace ?? "" : e.ToString();

    private static void Write(string message, string stack, LogSeverity severity)
    {
        try
        {
            if (severity == LogSeverity.Ordinary)
                Console.Out.WriteLine(message);
            else
                Console.Error.WriteLine(severity is LogSeverity.Warning ? message : message + Environment.NewLine + stack);
        }
        catch (IOException)
        {
            // The terminal is gone, or the disk full that the output goes to: the game plays on.
        }
        Written?.Invoke(message, stack, severity);
    }
}
