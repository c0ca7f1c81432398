namespace Drovnik;

/// <summary>What a side may build and produce now, why not, and what its base should do next.</summary>
public static class TechTree
{
    public static bool CanBuild(BuildingRegistry? registry, Team team, BuildingKind kind) =>
        CanBuild(registry, team, kind, out _);

    /// <summary>Prerequisites only: credits, the place and a builder are tested when the building is placed.</summary>
    public static bool CanBuild(BuildingRegistry? registry, Team team, BuildingKind kind, out string reason)
    {
        BuildingProfile profile = BuildingProfile.For(kind);
        if (!profile.Buildable)
            return Refuse(Loc.Get("tech.notbuildable"), out reason);
        if (registry == null)
            return Refuse(Loc.Get("tech.nobase"), out reason);
        foreach (BuildingKind required in profile.Requires)
            if (!registry.HasOperational(required, team))
                return Refuse(Needs(required), out reason);
        reason = "";
        return true;
    }

    public static bool CanProduce(BuildingRegistry? registry, Team team, BuildingController? from, ProductionOption option,
        out string reason)
    {
        if (from is not { IsOperational: true })
            return Refuse(Loc.Get("tech.underconstruction"), out reason);
        if (registry != null && !ArmyProfile.Fields(registry.ArmyOf(team), option.Unit))
            return Refuse(Loc.Get("tech.anotherarmy"), out reason);
        if (option.Requires != BuildingKind.None && registry?.HasOperational(option.Requires, team) != true)
            return Refuse(Needs(option.Requires), out reason);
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
        return economy == null || economy.CanAfford(team, option.Credits) || Refuse(Loc.Get("tech.needcredits"), out reason);
    }

    /// <summary>The hint that the base panel shows; empty without a registry.</summary>
    public static string NextStep(BuildingRegistry? registry, Team team, UnitRegistry? units)
    {
        if (registry == null)
            return "";
        int paused = ConstructionCorps.PausedCount(registry, team);
        bool noDozer = units != null && ConstructionCorps.CountAvailable(units, team) == 0;
        string hint = registry.PowerShort(team) ? "next.lowpower"
            : noDozer && registry.CountQueued(team, UnitKind.Constructor) > 0 ? "hud.hint.waitdozer"
            : noDozer ? "next.nodozer"
            : paused > 1 ? "next.paused.many"
            : paused == 1 ? "next.paused.one"
            : NextBuilding(registry, team);
        if (hint is "next.lowpower" or "next.nodozer" or "next.power" && !registry.HasOperational(BuildingKind.CommandCenter, team))
            return Loc.F("hud.capture.lost", Names.Building(BuildingKind.CommandCenter)); // nobody could follow the hint
        return paused > 1 ? Loc.F(hint, paused) : Loc.Get(hint);
    }

    public static bool HasRadar(BuildingRegistry? registry, Team team)
    {
        if (registry == null)
            return false;
        IReadOnlyList<BuildingController> buildings = registry.Of(team);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i] is { IsOperational: true, IsPowered: true, Profile.Kind: BuildingKind.RadarStation })
                return true;
        return false;
    }

    private static string NextBuilding(BuildingRegistry registry, Team team)
    {
        bool Works(BuildingKind kind) => registry.HasOperational(kind, team);
        bool Stands(BuildingKind kind) => registry.CountAlive(kind, team) > 0;

        if (!Works(BuildingKind.PowerPlant))
            return "next.power";
        if (!Works(BuildingKind.SupplyDepot))
            return "next.depot";
        if (!Works(BuildingKind.Barracks))
            return "next.barracks";
        if (!Works(BuildingKind.WarFactory))
            return "next.factory";
        if (!Stands(BuildingKind.OreDrill))
            return "next.drill";
        if (!Works(BuildingKind.RadarStation))
            return "next.radar";
        if (!Stands(BuildingKind.MachineGunNest) && !Stands(BuildingKind.GunTurret) && !Stands(BuildingKind.AntiTankPost))
            return "next.defend";
        if (!Works(BuildingKind.OrdnanceYard))
            return "next.ordnance";
        if (!Works(BuildingKind.Airfield))
            return "next.airfield";
        return "next.complete";
    }

    private static string Needs(BuildingKind kind) => Loc.F("tech.needs", Names.Building(kind));

    private static bool Refuse(string why, out string reason)
    {
        reason = why;
        return false;
    }
}
