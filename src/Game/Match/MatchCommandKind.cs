namespace Drovnik;

/// <summary>What an order asks for. The numbers travel on the wire and stand in command logs.</summary>
public enum MatchCommandKind : byte
{
    None = 0,
    Move = 1,
    AttackUnit = 2,
    AttackBuilding = 3,
    Stop = 4,
    HoldFire = 5,
    Harvest = 6,
    AttackMove = 7,
    Patrol = 8,
    Guard = 9,
    RepairBuilding = 10,
    EditBuildQueue = 11,
    PlaceBuilding = 20,
    Produce = 21,
    CancelQueueItem = 22,
    SetRally = 23,
    ResumeConstruction = 24,
    CancelConstruction = 25,
    Barrage = 26,
    Capture = 27,
}
