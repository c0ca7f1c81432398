namespace Drovnik;

/// <summary>Counts what the game logs as errors, on whatever thread, until it is disposed.</summary>
public sealed class ErrorCount : IDisposable
{
    private int _count;

    public ErrorCount() => Log.Written += Note;

    public int Value => Volatile.Read(ref _count);

    /// <summary>What the program answers when it ends now.</summary>
    public int ExitCode => Value > 0 ? 1 : 0;

    public void Dispose() => Log.Written -= Note;

    private void Note(string message, string stack, LogSeverity severity)
    {
        if (severity is LogSeverity.Error or LogSeverity.Exception)
            Interlocked.Increment(ref _count);
    }
}
