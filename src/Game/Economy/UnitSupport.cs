namespace Drovnik;

/// <summary>A repair vehicle's work: it mends friendly units nearby without being told.</summary>
public sealed partial class UnitSupport
{
    /// <summary>Hit points restored since the unit entered play.</summary>
    public float Repaired { get; set; }
    /// <summary>Units that the last sweep repaired.</summary>
    public int Mending { get; set; }
    public string StatusText => "";

    public void Initialize(UnitController owner, UnitProfile profile, UnitSpawnContext context) { }

    public void Reset() { }

    public void Tick(float dt) { }
}
