namespace Drovnik;

/// <summary>The sorties of one jet: from its pad at the airfield to a target and back.</summary>
public sealed partial class AirMission
{
    /// <summary>What the jet's movement has to fly this frame.</summary>
    public struct Command
    {
        /// <summary>Taxi to <see cref="Pad"/> and turn to <see cref="Heading"/>.</summary>
        public bool Parked;
        public Vector2 SteerTo;
        /// <summary>Metres a second.</summary>
        public float Speed;
        /// <summary>Metres above the ground.</summary>
        public float Altitude;
        /// <summary>A factor on the turn rate.</summary>
        public float TurnScale;
        /// <summary>Rolling on the runway.</summary>
        public bool OnGround;
        /// <summary>Degrees.</summary>
        public float Heading;
        public Vector2 Pad;
    }

    public AirPhase Phase { get; private set; }
    /// <summary>Seconds in the phase.</summary>
    public float PhaseTime { get; private set; }
    public BuildingController? Home { get; private set; }
    public int Sorties { get; private set; }
    public int Landings { get; private set; }
    public int Passes { get; private set; }

    /// <summary>The home airfield stands.</summary>
    public bool Active => false;
    public bool IsReady => false;
    public bool Airborne => Phase != AirPhase.Parked;
    public bool WeaponsFree => false;
    public float RearmRemaining => 0f;
    public bool HasPending => false;
    public Vector2 Pad => default;
    public Vector2 Runway => default;
    public string StatusKey => "air.free";

    public void Initialize(UnitController owner, UnitProfile profile, GameConfig? config, UnitRegistry? registry,
        BuildingRegistry? buildings, HeightField? ground) { }

    public void Reset() { }

    /// <summary>Finds the jet's airfield and pad when it enters play.</summary>
    public void Deployed(Vector3 at) { }

    /// <summary>Orders a strike; false without an airfield.</summary>
    public bool Launch(Vector3 point, UnitController? unit = null, BuildingController? building = null) => false;

    public void Abort() { }

    public Command Tick(float dt, float x, float z, float yawDegrees, float speed) => default;

    /// <summary>On a client: the phase that the host reported.</summary>
    public void SetMirrorPhase(AirPhase phase) { }
}
