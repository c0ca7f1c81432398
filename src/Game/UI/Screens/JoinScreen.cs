#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>Six digits lead to an online room.</summary>
public sealed partial class JoinScreen : ModalScreen
{
    public enum State { Typing, Searching, NotFound, Full, NetworkError, Joined }

    public event Action<string>? JoinRequested;
    public event Action? BackRequested;

    public void Build() { }
    public void SetState(State state, string? detail = null) { }
    public void TypeForCapture(char character) { }
}
