namespace Drovnik;

/// <summary>An engineer's work of taking over a hostile building.</summary>
public sealed partial class UnitCapturer
{
    public enum CaptureState
    {
        Idle = 0,
        Moving = 1,
        Capturing = 2,
    }

    public BuildingController? Target { get; private set; }
    public CaptureState State { get; private set; }
    /// <summary>The share of speed lost to defenders nearby, 0 to 0.75.</summary>
    public float Contest { get; private set; }
    /// <summary>Buildings that this engineer captured.</summary>
    public int Taken { get; private set; }
    public string? StatusText => null;

    public void Initialize(UnitController owner, UnitProfile profile, UnitSpawnContext context) { }

    public void Reset() { }

    /// <summary>False when the building can't be captured by this unit.</summary>
    public bool Order(BuildingController? target) => false;

    public void Cancel() { }

    public void Tick(float dt) { }
}
