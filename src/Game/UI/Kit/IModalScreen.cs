namespace Drovnik;

/// <summary>A screen over the battle that takes the pointer while it is open.</summary>
public interface IModalScreen
{
    bool IsOpen { get; }
    void PointerDown(Vector2 screenPosition);
    void PointerDrag(Vector2 screenPosition);
    void PointerUp(Vector2 screenPosition);
    /// <summary>Escape.</summary>
    void StepBack();
    /// <summary>Enter.</summary>
    void Confirm();
}
