/*
 * Turns each request of the interface into a MatchCommand and hands it to Issue, which stamps the
 * local team and the tick, then executes the order on the authority or passes it to Sender
 * elsewhere. Units are named by network id, buildings by slot index, and places by X and Z alone.
 * Ownership and fitness for the task are judged only when the order is executed, by the handler
 * for its kind, so an order given here may still change nothing.
 */
namespace Drovnik;

/// <summary>The orders that the interface can give. One whose target is missing is not given.</summary>
public sealed partial class MatchDirector
{
    /// <summary>What <see cref="MatchCommand.Sub"/> of a rally order means.</summary>
    public const byte RallySetPoint = 0;
    /// <summary>
    /// DoRally matches only 1, 2 and 3; another value falls to its default branch and sets the
    /// rally point, as 0 does.
    /// </summary>
    public const byte RallyAddWaypoint = 1;
    public const byte RallyMoveMode = 2;
    public const byte RallyAttackMode = 3;

    /// <summary>What <see cref="MatchCommand.Sub"/> of a guard order means.</summary>
    private const byte GuardPoint = 0;
    /// <summary>
    /// Decides how DoGuard reads Target: as a unit's network id for 1, as a building slot for 2.
    /// Other values ignore Target and guard the point.
    /// </summary>
    private const byte GuardUnit = 1;
    private const byte GuardBuilding = 2;

    public void IssueMove(IReadOnlyList<UnitController> units, Vector3 to) => IssueTo(MatchCommandKind.Move, units, to);

    /// <summary>
    /// Unarmed units named here keep doing what they did, while the armed ones get AutoEngage back
    /// even if they were holding fire.
    /// </summary>
    public void IssueAttackMove(IReadOnlyList<UnitController> units, Vector3 to) =>
        IssueTo(MatchCommandKind.AttackMove, units, to);

    public void IssuePatrol(IReadOnlyList<UnitController> units, Vector3 to) => IssueTo(MatchCommandKind.Patrol, units, to);

    public void IssueAttack(IReadOnlyList<UnitController> units, UnitController? target)
    {
        // The target travels as an id and is looked up again on execution, so a unit that is gone
        // by then makes the order do nothing. Ids must fit in 16 bits.
        if (target != null)
            Issue(For(MatchCommandKind.AttackUnit, units) with { Target = (ushort)target.NetId });
    }

    /// <param name="andAround">What stands around the building, too, as at the goal of an attack-move.</param>
    public void IssueAttack(IReadOnlyList<UnitController> units, BuildingController? target, bool andAround = false) =>
        IssueAt(target, For(MatchCommandKind.AttackBuilding, units) with { Flag = andAround });

    /// <summary>
    /// Harvesters end their work only if the whole group consists of them: three trucks alone stop
    /// harvesting, but three trucks and a tank merely halt.
    /// </summary>
    public void IssueStop(IReadOnlyList<UnitController> units) => Issue(For(MatchCommandKind.Stop, units));

    public void IssueHoldFire(IReadOnlyList<UnitController> units, bool hold) =>
        Issue(For(MatchCommandKind.HoldFire, units) with { Flag = hold });

    /// <summary>Units that can't harvest the field go to the fallback point.</summary>
    public void IssueHarvest(IReadOnlyList<UnitController> units, int fieldIndex, Vector3 fallback) =>
        Issue(For(MatchCommandKind.Harvest, units) with { Index = (short)fieldIndex, X = fallback.X, Z = fallback.Z });

    public void IssueGuard(IReadOnlyList<UnitController> units, UnitController? friend)
    {
        // The friend may be among the units: he is left out if another of them can take standing
        // orders, otherwise he guards the spot where he stands.
        if (friend != null)
            Issue(For(MatchCommandKind.Guard, units) with { Sub = GuardUnit, Target = (ushort)friend.NetId });
    }

    public void IssueGuard(IReadOnlyList<UnitController> units, BuildingController? building) =>
        IssueAt(building, For(MatchCommandKind.Guard, units) with { Sub = GuardBuilding });

    public void IssueGuard(IReadOnlyList<UnitController> units, Vector3 point) =>
        Issue(For(MatchCommandKind.Guard, units) with { Sub = GuardPoint, X = point.X, Z = point.Z });

    public void IssueRepair(IReadOnlyList<UnitController> units, BuildingController? building) =>
        IssueAt(building, For(MatchCommandKind.RepairBuilding, units));

    /// <summary>
    /// Units without a Capturer are dropped before the old orders are cleared, so they carry on
    /// undisturbed.
    /// </summary>
    public void IssueCapture(IReadOnlyList<UnitController> units, BuildingController? building) =>
        IssueAt(building, For(MatchCommandKind.Capture, units));

    /// <summary>Moves a builder's queued job one place up, or removes it.</summary>
    public void IssueEditBuildQueue(UnitController? builder, int index, bool moveUp)
    {
        if (builder == null)
            return;

        // Names just one unit, because DoEditBuildQueue edits the queue of the first unit
        // gathered.
        MatchCommand command = MatchCommand.For(MatchCommandKind.EditBuildQueue);
        Issue(command with { Units = [(ushort)builder.NetId], Index = (short)index, Flag = moveUp });
    }

    /// <summary>Without a builder, the authority picks one.</summary>
    public void IssuePlaceBuilding(BuildingKind kind, Vector3 at, float yaw, UnitController? builder) =>
        Issue(MatchCommand.For(MatchCommandKind.PlaceBuilding) with
        {
            Sub = (byte)kind,
            X = at.X,
            Z = at.Z,
            Yaw = yaw,
            Target = (ushort)(builder?.NetId ?? 0),
        });

    public void IssueProduce(BuildingController? building, UnitKind kind) =>
        IssueAt(building, MatchCommand.For(MatchCommandKind.Produce) with { Sub = (byte)kind });

    public void IssueCancelQueueItem(BuildingController? building, int index) =>
        IssueAt(building, MatchCommand.For(MatchCommandKind.CancelQueueItem) with { Index = (short)index });

    /// <summary>
    /// On a client, Issue also applies rally orders to the local building, so the player sees the
    /// new path without word from the host.
    /// </summary>
    public void IssueRally(BuildingController? building, Vector3 at) =>
        IssueAt(building, Rally(RallySetPoint) with { X = at.X, Z = at.Z });

    public void IssueRallyWaypoint(BuildingController? building, Vector3 at) =>
        IssueAt(building, Rally(RallyAddWaypoint) with { X = at.X, Z = at.Z });

    /// <summary>
    /// Sends no point, since the mode branches of DoRally don't read one.
    /// </summary>
    public void IssueRallyMode(BuildingController? building, RallyMode mode) =>
        IssueAt(building, Rally(mode == RallyMode.AttackMove ? RallyAttackMode : RallyMoveMode));

    /// <summary>Without named builders, the authority picks one.</summary>
    public void IssueResumeConstruction(BuildingController? site, IReadOnlyList<UnitController>? builders = null) =>
        IssueAt(site, For(MatchCommandKind.ResumeConstruction, builders));

    public void IssueCancelConstruction(BuildingController? site) =>
        IssueAt(site, MatchCommand.For(MatchCommandKind.CancelConstruction));

    public void IssueBarrage(Vector3 at) =>
        Issue(MatchCommand.For(MatchCommandKind.Barrage) with { X = at.X, Z = at.Z });

    /// <summary>
    /// Null units give an empty list, not a refusal: the order still goes out, which lets a resume
    /// order leave the choice of builder to the authority.
    /// </summary>
    private MatchCommand For(MatchCommandKind kind, IReadOnlyList<UnitController>? units) =>
        MatchCommand.For(kind) with { Units = Ids(units) };

    private static MatchCommand Rally(byte operation) =>
        MatchCommand.For(MatchCommandKind.SetRally) with { Sub = operation };

    private void IssueTo(MatchCommandKind kind, IReadOnlyList<UnitController> units, Vector3 to) =>
        Issue(For(kind, units) with { X = to.X, Z = to.Z });

    private void IssueAt(BuildingController? building, MatchCommand command)
    {
        // Slot indices and network ids are separate numberings, so the handler of a kind issued
        // through here must look Target up with SlotAt, not ById.
        if (building != null)
            Issue(command with { Target = (ushort)building.SlotIndex });
    }
}
