#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>Hosting and joining on the local network, and the online tab.</summary>
public sealed partial class MultiplayerScreen : ModalScreen
{
    public event Action? HostRequested;
    public event Action<string, ushort>? JoinRequested;
    public event Action? HostOnlineRequested;
    public event Action<string>? JoinCodeRequested;
    public event Action? BackRequested;
    public event Action? GuideRequested;

    public void Build(NetSession session) { }
    public void Repaint() { }
    public void SetNotice(string? text) { }
}
