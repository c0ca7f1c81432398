namespace Drovnik;

/// <summary>Recognises gestures of fingers, mouse and keys, and hands them on.</summary>
public sealed partial class RTSTouchInput : Component
{
    public GameConfig? Config { get; set; }
    public bool BoxSelectMode { get; set; }
    public void SetHandler(RTSInputRouter handler) { }
}
