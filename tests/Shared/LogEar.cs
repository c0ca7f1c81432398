namespace Drovnik.Tests;

/// <summary>Hears what the log is told, on whatever thread, until it is disposed.</summary>
internal sealed class LogEar : IDisposable
{
    private readonly List<string> _lines = [];
    private readonly Action<string, LogSeverity>? _told;

    /// <param name="told">Hears each line too; what it throws, the caller of the log gets.</param>
    public LogEar(Action<string, LogSeverity>? told = null)
    {
        _told = told;
        Log.Written += Hear;
    }

    public string[] Lines
    {
        get
        {
            lock (_lines)
                return [.. _lines];
        }
    }

    public void Dispose() => Log.Written -= Hear;

    private void Hear(string message, string stack, LogSeverity severity)
    {
        lock (_lines)
            _lines.Add(message);
        _told?.Invoke(message, severity);
    }
}
