namespace Drovnik;

/// <summary>Brings a unit into the match near a point, facing the yaw in degrees; null when none could enter.</summary>
public delegate UnitController? DeployUnitHandler(Team side, UnitKind kind, Vector3 position, float yaw);
