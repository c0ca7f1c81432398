namespace Drovnik;

/// <summary>What each side has when a round starts, who commands it, and how new units come into play.</summary>
public sealed partial class GameBootstrap
{
    /// <summary>Gives a reserve to every side that may produce units.</summary>
    private void EnsureReserves()
    {
        RefreshMatchShape();
        foreach (Team side in Teams.All)
        {
            if (_reserves[(int)side] != null || !IsPlaying(side) || !(HasBase(side) || IsMirror))
                continue;

            UnitReserve reserve = CreateChild<UnitReserve>("Reserve " + Teams.DisplayName(side));
            reserve.Initialize(_spawn, Units, Map.Height, side);
            _reserves[(int)side] = reserve;
        }

        ApplyArmies();
    }

    public void ApplyArmies()
    {
        foreach (Team side in Teams.All)
        {
            Army army = ArmyOf(side);
            Buildings.SetArmy(side, army);
            _reserves[(int)side]?.SetArmy(army);
        }
    }

    public void SpawnArmies()
    {
        EnsureReserves();
        RaiseOpeningBases();
        if (Config.StartWithForces)
        {
            foreach (Team side in Teams.All)
            {
                if (IsPlaying(side))
                    SpawnArmy(side);
            }

            if (Config.BaseBuilding)
                DeployStartingBuilders();
        }

        EnsureBrains();
    }

    private void SpawnArmy(Team side)
    {
        bool isOurs = side == LocalTeam || PlayingHumans() >= 2;
        SpawnArmy(side, HomeOf(side),
            isOurs ? Config.TankCount : Config.EnemyTankCount,
            isOurs ? Config.ScoutCount : Config.EnemyScoutCount,
            isOurs ? Config.SpawnSpacing : Config.EnemySpawnSpacing, Map.RingCenter);
    }

    /// <inheritdoc cref="StartingArmies.Spawn"/>
    public void SpawnArmy(Team side, Vector3 origin, int tanks, int scouts, float spacing, Vector3 facePoint) =>
        _startingArmies.Spawn(side, origin, tanks, scouts, spacing, facePoint);

    private int PlayingHumans()
    {
        int humans = 0;
        foreach (Team side in Teams.All)
        {
            if (IsPlaying(side) && Match.IsHuman(side))
                humans++;
        }

        return humans;
    }

    private void DespawnArmies()
    {
        Units.Clear();
        _startingArmies.Clear();
    }

    /// <summary>Gives brains to every playing side but the local one. Those of humans are stood down when a round starts.</summary>
    private void EnsureBrains()
    {
        foreach (Team side in Teams.All)
            Units.SetAlert(side, Config.AlertVehicles && IsPlaying(side) && !IsMachineSide(side));

        foreach (Team side in Teams.All)
        {
            if (IsPlaying(side) && side != LocalTeam)
                MachineOf(side).Ensure();
        }
    }

    private void RehomeBrains()
    {
        foreach (MachineSide machine in _machines)
            machine.Rehome();
    }

    private void TickMachineSides(float dt)
    {
        foreach (Team side in Teams.All)
        {
            if (IsMachineSide(side))
                MachineOf(side).Tick(dt);
        }
    }

    private void StandDownBrains()
    {
        foreach (MachineSide machine in _machines)
            machine.StandDown();
    }

    public string RequestProduction(BuildingController? building, UnitKind kind) => RequestProduction(LocalTeam, building, kind);

    /// <summary>Orders a unit for a side. Returns why not, which the local player also reads, or an empty text.</summary>
    public string RequestProduction(Team side, BuildingController? building, UnitKind kind)
    {
        if (building == null)
            return Loc.Get("hud.nothing");
        if (Round != RoundState.Running)
            return Loc.Get("hud.round.over");

        if (!Purchases.QueueUnit(kind, side, building, Buildings, Economy, ReserveOf(side), out string reason) && side == LocalTeam)
            UI.Flash(reason);
        return reason;
    }

    /// <summary>Brings a produced, freed or won unit into play; null when the side can't field it now.</summary>
    public UnitController? DeployFromReserve(Team side, UnitKind kind, Vector3 position, float yaw)
    {
        if (Round != RoundState.Running)
            return null;
        if (IsMachineSide(side) && BaseBrain(side) is { } brain)
            return brain.Deploy(kind, position, yaw);

        UnitController? unit = ReserveOf(side)?.Deploy(kind, position, yaw);
        if (unit != null)
            RouseHostileArmies(side);
        return unit;
    }

    /// <summary>Brings a capture zone's prize into play.</summary>
    public UnitController? ZoneDeploy(Team side, UnitKind kind, Vector3 position, float yaw)
    {
        ReserveOf(side)?.EnsureStock(kind, 1);
        return DeployFromReserve(side, kind, position, yaw);
    }

    private void RouseHostileArmies(Team side)
    {
        foreach (Team other in Teams.All)
        {
            if (Teams.AreHostile(side, other) && IsMachineSide(other))
                ArmyBrain(other)?.Rouse();
        }
    }

    /// <summary>Turns the camera, the light and new buildings towards the middle of the map, as seen from the local side.</summary>
    public void AimCameraForLocalSide()
    {
        float yaw = CameraYawFor(LocalTeam);
        CameraRig.SetYaw(yaw);
        Placement.SetDefaultYaw(yaw + 180f);
        Atmosphere.SetViewYaw(Numbers.DeltaAngle(Config.CameraYaw, yaw));
    }

    /// <summary>The local side's army, seen a little towards the nearest enemy; its base while it has no army.</summary>
    public Vector3 OpeningFocus() => Units.Of(LocalTeam).Count == 0
        ? HomeOf(LocalTeam)
        : Vector3.Lerp(FormationManager.CentreOf(Units.Of(LocalTeam)), HomeOf(RemoteTeam), 0.07f);

    public void RefreshSelectionReadout() =>
        UI.SetSelection(Selection.Selected, Units.AliveCount(LocalTeam), Units.HostileAliveCount(LocalTeam));
}
