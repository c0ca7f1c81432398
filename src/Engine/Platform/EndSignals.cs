using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>
/// Ctrl+C, the end of the session and a terminal that goes away: what would end the program on the spot asks it to end
/// in good order, until this is disposed. Only a second Ctrl+C doesn't wait.
/// </summary>
internal sealed class EndSignals : IDisposable
{
    private readonly PosixSignalRegistration[] _registrations;
    private volatile bool _came;

    public EndSignals() => _registrations = Array.ConvertAll(
        (PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, Take));

    /// <summary>True once the program has been asked to end.</summary>
    public bool Came => _came;

    /// <summary>On a thread of the system's. The others often come twice: from the terminal, and from the shell in it.</summary>
    private void Take(PosixSignalContext signal)
    {
        signal.Cancel = !_came || signal.Signal != PosixSignal.SIGINT;
        _came = true;
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
            Thread.Sleep(Timeout.Infinite); // Windows ends the program as soon as this returns
    }

    public void Dispose()
    {
        if (OperatingSystem.IsWindows() && _came)
            return; // it would wait for the sleeper, who goes with the program
        foreach (PosixSignalRegistration registration in _registrations)
            registration.Dispose();
    }
}
