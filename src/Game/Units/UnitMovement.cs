namespace Drovnik;

/// <summary>Moves one unit: on the ground, in the air, or towards the pose that the host reports.</summary>
public sealed partial class UnitMovement
{
    /// <summary>Metres a second, forwards.</summary>
    public float Speed => 0f;
    /// <summary>Degrees a second of the last tick, to the right.</summary>
    public float TurnRate { get; private set; }
    public float SpeedFraction => 0f;
    public float PaceCap => 0f;
    /// <summary>How often the unit had to free itself.</summary>
    public int Unsticks { get; private set; }
    public bool HasOrder => false;
    public bool Flies => false;
    public Vector3 Destination => default;
    public Vector3 Heading => Vector3.UnitZ;
    /// <summary>Degrees; 0 faces +z, 90 faces +x.</summary>
    public float Yaw => 0f;
    public bool FollowingRoute => false;
    public bool MissionControlled => false;
    /// <summary>The height above ground that an aircraft flies at.</summary>
    public float MissionAltitude => 0f;
    public NavGrid? Nav => null;

    public void Initialize(UnitProfile profile, GameConfig? config, HeightField? ground, ObstacleField? obstacles,
        UnitRegistry? registry, float yaw) { }

    public void SetBuildings(BuildingRegistry? buildings) { }

    public void SetMission(AirMission? mission) { }

    /// <summary>Sends the unit straight to a point, to face a direction on arrival.</summary>
    public void SetDestination(Vector3 worldPoint, Vector3 formationFacing) { }

    /// <summary>Sends the unit to a point around sea and cliffs.</summary>
    public void SetRoute(Vector3 worldPoint, Vector3 formationFacing) => SetRoute(worldPoint, formationFacing, worldPoint);

    /// <summary>Sends the unit to a point on the way that a whole group takes to <paramref name="goal"/>.</summary>
    public void SetRoute(Vector3 worldPoint, Vector3 formationFacing, Vector3 goal) { }

    /// <summary>Metres a second that the unit doesn't exceed under its order; 0 for no limit.</summary>
    public void SetPace(float speedCap) { }

    public void Stop() { }

    /// <summary>Goes on straight to the destination.</summary>
    public void EndRoute() { }

    public void Tick(float dt) { }

    /// <summary>The ground, or the sea above it.</summary>
    public float FloorUnder(float x, float z) => 0f;

    /// <summary>On a client: a jet's height as the host reports it.</summary>
    public void SetMirrorSortie(bool free, float altitude) { }

    public void SetNetworkSmoothing(float rate) { }

    /// <summary>On a client: glides towards the host's pose.</summary>
    public void NetworkDrive(float x, float z, float yaw, float dt) { }
}
