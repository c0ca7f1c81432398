/*
 * Gives each playing side that has a base and a reserve its command center and its first
 * construction vehicles. SpawnArmies calls RaiseOpeningBases right after EnsureReserves, because a
 * side whose entry in _reserves is still null is skipped. That step also fills the reserve, from
 * which DeployStartingBuilders later takes the vehicles once the command center stands.
 */
namespace Drovnik;

/// <summary>The base with which a side begins.</summary>
public sealed partial class GameBootstrap
{
    /// <summary>Whether the side is one that builds.</summary>
    private bool HasBase(Team side) => side == LocalTeam || Config.EnemyBase || Match.IsHuman(side);

    private void RaiseOpeningBases()
    {
        if (!Config.BaseBuilding)
            return;

        foreach (Team side in Teams.All)
        {
            if (IsPlaying(side) && HasBase(side) && _reserves[(int)side] is { } reserve)
                RaiseCommandCenter(side, reserve);
        }
    }

    /// <summary>Behind the start position, facing the middle of the map; the side's reserve waits there.</summary>
    private void RaiseCommandCenter(Team side, UnitReserve reserve)
    {
        Vector3 home = HomeOf(side);
        Vector3 forward = Planar.Direction(home, Map.RingCenter);
        // Minus forward leads away from the ring center, so the setback puts the building behind
        // home; the reserve is filled at the same dry spot.
        Vector3 spot = Map.Height.FindDry(home - forward * Config.CommandCenterSetback);
        Buildings.Place(BuildingKind.CommandCenter, side, spot, Planar.YawOf(forward), instant: true);
        reserve.Fill(spot);
    }

    private void DeployStartingBuilders()
    {
        foreach (Team side in Teams.All)
        {
            if (IsPlaying(side) && HasBase(side) && _reserves[(int)side] is { } reserve)
                DeployStartingBuilders(side, reserve);
        }
    }

    /// <summary>A row of construction vehicles behind the command center.</summary>
    private void DeployStartingBuilders(Team side, UnitReserve reserve)
    {
        BuildingController? center = Buildings.Of(side)
            .FirstOrDefault(building => building.IsAlive && building.Profile.Kind == BuildingKind.CommandCenter);
        if (center == null)
            return;

        Vector3 forward = Planar.Direction(HomeOf(side), Map.RingCenter);
        Vector3 right = Planar.RightOf(forward);
        Vector3 row = center.Position - forward * (center.Profile.BoundingRadius + 5.5f);
        for (int i = 0; i < Config.StartingConstructors; i++)
        {
            // Centres the row on the building's axis: three vehicles stand at -5, 0 and +5 along
            // right, two at -2.5 and +2.5.
            Vector3 spot = row + right * ((i - (Config.StartingConstructors - 1) * 0.5f) * 5f);
            // Asks the reserve directly, since DeployFromReserve gives null while no round is
            // running.
            UnitController? builder = reserve.Deploy(UnitKind.Constructor, Map.Height.FindDry(spot), Planar.YawOf(forward));
            if (builder != null)
                builder.Combat.AutoEngage = false;
        }
    }
}
