namespace Drovnik;

/// <summary>The moving picture of the hull: legs, suspension, tools, rotors, banking, smoke, dust and tracks. The turret has a file of its own.</summary>
public sealed partial class UnitController
{
    // Degrees, and degrees a second: the hull on its suspension.
    private float _bodyPitch;
    private float _bodyRoll;
    private float _pitchVel;
    private float _rollVel;

    // A jolt of the whole hull: its direction and strength, and what is left of it, from 1 down to 0.
    private Vector3 _hitKick;
    private float _hitKickAge;

    /// <summary>Seconds for which a badly damaged unit goes on smoking.</summary>
    private float _smokeUntil;

    /// <summary>The phase of the motion of working units.</summary>
    private float _workPhase;

    /// <summary>1 in flight; a falling wreck's rotor runs down.</summary>
    private float _rotorRate = 1f;

    /// <summary>Rocks the unit away from a blast, strength 0 to 1.</summary>
    public void Shove(Vector3 from, float strength) { }

    /// <summary>Shows or hides the legs of an infantry model that has them.</summary>
    private void ShowLimbs(bool visible) { }

    /// <summary>Each frame after the turret.</summary>
    private void TickLegs(float dt) { }

    /// <summary>Each frame after the legs.</summary>
    private void TickChassis(float dt) { }
}
