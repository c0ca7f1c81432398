namespace Drovnik;

public static partial class ConstructionCorps
{
    public static bool CanBuild(UnitController? unit) => false;
    public static bool Assign(UnitController? builder, BuildingController? site) => false;
    public static bool Order(UnitController? builder, BuildingController? site) => false;
    public static UnitController? FindFree(UnitRegistry? units, BuildingRegistry? buildings, Team team, Vector3 near) => null;
    public static UnitController? FindForQueue(UnitRegistry? units, BuildingRegistry? buildings, Team team, Vector3 near) => null;
    public static UnitController? QueuedOn(UnitRegistry? units, BuildingController? site) => null;
    public static bool IsBusy(BuildingRegistry? buildings, Team team, UnitController? unit) => false;
    public static bool Resume(UnitRegistry? units, BuildingRegistry? buildings, BuildingController? site, UnitController? prefer) => false;

    public static ResumeResult ResumeOrQueue(UnitRegistry? units, BuildingRegistry? buildings, BuildingController? site,
        IReadOnlyList<UnitController>? named) => ResumeResult.Failed;

    public static BuildingController? FindPausedSite(BuildingRegistry? buildings, Team team, Vector3 near) => null;
    public static int PausedCount(BuildingRegistry? buildings, Team team, UnitRegistry? units) => 0;
    public static int CountAvailable(UnitRegistry? units, Team team) => 0;
    public static bool TakeOverWork(UnitController? idle) => false;
}
