#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The seats of a match with others, before it starts.</summary>
public sealed partial class MultiplayerRoom : ModalScreen
{
    public event Action? StartRequested;
    public event Action<bool>? ReadyChanged;
    /// <summary>What, which seat, and the value; -1 asks for the next one.</summary>
    public event Action<NetRoomAction, int, int>? ChangeRequested;
    public event Action? LeaveRequested;

    public void Build(GameConfig config, NetSession session) { }
    public void Open(string? result, bool won) => Open();
    public void Repaint() { }
    public void SetNotice(string? text) { }
}
