using System.Runtime.InteropServices;

namespace Drovnik.Engine.Tests;

public sealed class HostTests : IDisposable
{
    private readonly DataFolder _data = new();

    public void Dispose() => _data.Dispose();

    private sealed class Interrupted : Component
    {
        public int Signal;

        protected override void Created() => Preferences.Set("Volume", 0.5f);

        protected override void Update()
        {
            if (Time.Frame == 1)
                Send(Environment.ProcessId, Signal);
        }

        [DllImport("libc", EntryPoint = "kill")]
        private static extern int Send(int process, int signal);
    }

    /// <summary>
    /// By the numbers that every Unix gives them. Where the game doesn't listen, this ends the whole test run. Tests that were
    /// started in the background may have been told to ignore a signal, and so has the game then.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(15)]
    public void A_signal_to_end_is_like_a_closed_window_and_settings_are_saved(int signal)
    {
        if (OperatingSystem.IsWindows() || IsIgnored(signal))
            return;
        using HeadlessHost host = new();
        new SceneObject("player").Add<Interrupted>(player => player.Signal = signal);
        Assert.Equal(0, host.Run());
        Storage.Folder = Storage.Folder;
        Assert.Equal(0.5f, Preferences.GetFloat("Volume"));
    }

    private static bool IsIgnored(int signal)
    {
        const string status = "/proc/self/status", ignored = "SigIgn:";
        string? mask = File.Exists(status) ? File.ReadLines(status).First(line => line.StartsWith(ignored)) : null;
        return mask != null && (Convert.ToUInt64(mask[ignored.Length..].Trim(), 16) >> (signal - 1) & 1) != 0;
    }
}
