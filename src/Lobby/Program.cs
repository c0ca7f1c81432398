/*
 * Runs the lobby until SIGINT or SIGTERM sets the event, polling on the main thread alone; exits
 * with 1 if the port can't be opened.
 */
using System.Runtime.InteropServices;
using Drovnik.Lobby;

using LobbyServer server = new();
if (!server.Start(LobbyWire.Port))
{
    Console.Error.WriteLine($"UDP port {LobbyWire.Port} can't be opened: another program may use it.");
    return 1;
}

using ManualResetEventSlim end = new();
void End(PosixSignalContext signal)
{
    // Otherwise the process would end at once, and the server would not be disposed.
    signal.Cancel = true;
    end.Set();
}
using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using PosixSignalRegistration terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);

Console.WriteLine($"The lobby service listens on UDP port {LobbyWire.Port}.");
while (!end.Wait(TimeSpan.FromMilliseconds(10)))
    server.Poll();
return 0;
