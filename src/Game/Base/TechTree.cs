/*
 * Judges what a side may do from the buildings that its registry reports at the moment of the
 * call; nothing is remembered between calls. Both kinds of check, for buildings and for units, run
 * through their conditions in a fixed order and stop at the first that fails, whose localized text
 * leaves through Refuse. NextStep works down a similar ladder, from power and builders to paused
 * sites, and only then lets NextBuilding walk the growth table. That walk asks CanBuild about each
 * missing step, so hints and build rules share one set of prerequisites.
 */
namespace Drovnik;

/// <summary>What a side may build and produce now, why not, and what its base should do next.</summary>
public static class TechTree
{
    /// <summary>How a base grows. One of the kinds is enough, and the first is what the hint leads to.</summary>
    private static readonly (string Hint, BuildingKind[] Kinds)[] Steps =
    [
        ("next.power", [BuildingKind.PowerPlant]),
        ("next.depot", [BuildingKind.SupplyDepot]),
        ("next.barracks", [BuildingKind.Barracks]),
        ("next.factory", [BuildingKind.WarFactory]),
        ("next.drill", [BuildingKind.OreDrill]),
        ("next.radar", [BuildingKind.RadarStation]),
        ("next.defend", [BuildingKind.MachineGunNest, BuildingKind.GunTurret, BuildingKind.AntiTankPost]),
        ("next.ordnance", [BuildingKind.OrdnanceYard]),
        ("next.airfield", [BuildingKind.Airfield]),
    ];

    public static bool CanBuild(BuildingRegistry? registry, Team team, BuildingKind kind) =>
        CanBuild(registry, team, kind, out _);

    /// <summary>Prerequisites only: credits, the place and a builder are tested when the building is placed.</summary>
    public static bool CanBuild(BuildingRegistry? registry, Team team, BuildingKind kind, out string reason)
    {
        // The kind is judged before the registry, so one that can't be built gives that reason
        // even where there is no base.
        BuildingProfile profile = BuildingProfile.For(kind);
        if (!profile.Buildable)
            return Refuse(Loc.Get("tech.notbuildable"), out reason);
        if (registry == null)
            return Refuse(Loc.Get("tech.nobase"), out reason);
        // Every required kind must be operational, so a mere site doesn't count. The reason names
        // the first one missing in the profile's order.
        foreach (BuildingKind required in profile.Requires)
            if (!registry.HasOperational(required, team))
                return Refuse(Needs(required), out reason);
        reason = "";
        return true;
    }

    public static bool CanProduce(BuildingRegistry? registry, Team team, BuildingController? from, ProductionOption option,
        out string reason)
    {
        // A null building fails this pattern too and is refused with the same text.
        if (from is not { IsOperational: true })
            return Refuse(Loc.Get("tech.underconstruction"), out reason);
        if (registry != null && !ArmyProfile.Fields(registry.ArmyOf(team), option.Unit))
            return Refuse(Loc.Get("tech.anotherarmy"), out reason);
        // Without a registry the army test above is skipped, but here null is not true, so any
        // requirement refuses.
        if (option.Requires != BuildingKind.None && registry?.HasOperational(option.Requires, team) != true)
            return Refuse(Needs(option.Requires), out reason);
        // Tested before power: a full queue in an unpowered building is reported as full.
        if (from.Production.IsFull)
            return Refuse(Loc.Get("tech.queuefull"), out reason);
        if (!from.IsPowered)
            return Refuse(Loc.Get("tech.lowpower"), out reason);
        reason = "";
        return true;
    }

    public static bool CanProduce(BuildingRegistry? registry, Team team, BuildingController? from, ProductionOption option,
        Economy? economy, out string reason)
    {
        if (!CanProduce(registry, team, from, option, out reason))
            return false;
        // Credits come last, so their reason appears only when nothing else stands in the way.
        // Without an economy the price isn't tested, and the reason stays empty from the call
        // above.
        return economy == null || economy.CanAfford(team, option.Credits) || Refuse(Loc.Get("tech.needcredits"), out reason);
    }

    /// <summary>The hint that the base panel shows; empty without a registry. It never asks for what is being built already.</summary>
    public static string NextStep(BuildingRegistry? registry, Team team, UnitRegistry? units)
    {
        if (registry == null)
            return "";
        if (registry.NeedsPowerPlant(team))
            return FromCenter(registry, team, "next.lowpower");
        // Without a unit registry this step is skipped. A constructor already in a queue turns the
        // request into a wait.
        if (units != null && ConstructionCorps.CountAvailable(units, team) == 0)
            return registry.CountQueued(team, UnitKind.Constructor) > 0 ? Loc.Get("hud.hint.waitdozer") : FromCenter(registry, team, "next.nodozer");
        int paused = ConstructionCorps.PausedCount(registry, team);
        if (paused > 0)
            return paused > 1 ? Loc.F("next.paused.many", paused) : Loc.Get("next.paused.one");
        // NeedsPowerPlant was ruled out above, so a shortage that remains is answered with a plant
        // under way instead of a call for another.
        return registry.PowerShort(team) ? UnderWay(BuildingKind.PowerPlant) : NextBuilding(registry, team);
    }

    public static bool HasRadar(BuildingRegistry? registry, Team team)
    {
        if (registry == null)
            return false;
        IReadOnlyList<BuildingController> buildings = registry.Of(team);
        // One radar station is enough, but it must be finished and powered: losing power loses the
        // radar.
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i] is { IsOperational: true, IsPowered: true, Profile.Kind: BuildingKind.RadarStation })
                return true;
        return false;
    }

    /// <summary>What is missing and can be built now; when nothing is, the site for which the rest waits.</summary>
    private static string NextBuilding(BuildingRegistry registry, Team team)
    {
        // Counts sites as well as finished buildings, which is why IsSite must also rule out an
        // operational one.
        bool Stands(BuildingKind kind) => registry.CountAlive(kind, team) > 0;
        bool IsSite(BuildingKind kind) => Stands(kind) && !registry.HasOperational(kind, team);

        // Any kind of a step satisfies it, even unfinished: a lone GunTurret settles
        // "next.defend". Only the first kind is tested for prerequisites, and a blocked step is
        // passed over so that a later one can be suggested.
        foreach ((string hint, BuildingKind[] kinds) in Steps)
            if (!Array.Exists(kinds, Stands) && CanBuild(registry, team, kinds[0]))
                return Loc.Get(hint);
        // Find repeats the test of Exists to name the kind that is really being raised, such as
        // GunTurret rather than the first of its step.
        foreach ((_, BuildingKind[] kinds) in Steps)
            if (Array.Exists(kinds, IsSite))
                return UnderWay(Array.Find(kinds, IsSite));
        // With no power plant standing, the first step was refused by CanBuild and no site is left
        // to wait for, so the hint goes back to the start.
        return Stands(BuildingKind.PowerPlant) ? Loc.Get("next.complete") : FromCenter(registry, team, "next.power");
    }

    /// <summary>A hint that nobody can follow without a Command Center.</summary>
    private static string FromCenter(BuildingRegistry registry, Team team, string hint) =>
        registry.HasOperational(BuildingKind.CommandCenter, team) ? Loc.Get(hint) : Loc.F("hud.capture.lost", Names.Building(BuildingKind.CommandCenter));

    private static string UnderWay(BuildingKind kind) => Loc.F("next.underway", Names.Building(kind));

    private static string Needs(BuildingKind kind) => Loc.F("tech.needs", Names.Building(kind));

    /// <summary>
    /// Always returns false, so a caller can set the reason and refuse in one expression.
    /// </summary>
    private static bool Refuse(string why, out string reason)
    {
        reason = why;
        return false;
    }
}
