namespace Drovnik;

/// <summary>The rule of production, for players and machine sides alike.</summary>
public sealed partial class GameBootstrap
{
    public string RequestProduction(BuildingController? building, UnitKind kind) => RequestProduction(LocalTeam, building, kind);

    /// <summary>Pays for a unit and queues it. Returns why not, or an empty text.</summary>
    public string RequestProduction(Team side, BuildingController? building, UnitKind kind)
    {
        if (building is null)
            return Loc.Get("hud.nothing");
        if (Round != RoundState.Running)
            return Loc.Get("hud.round.over");

        if (!Purchases.QueueUnit(kind, side, building, Buildings, Economy, ReserveOf(side), out string reason) && side == LocalTeam)
            UI.Flash(reason);
        return reason;
    }
}
