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
            if (_reserves[(int)side] is not null || !IsPlaying(side) || !(HasBase(side) || IsMirror))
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
                EnsureBrains(side);
        }
    }

    private void EnsureBrains(Team side)
    {
        int i = (int)side;
        if (Config.EnemyAI && _armies[i] is null)
            _armies[i] = CreateArmyBrain(side);
        if (Config.EnemyBase && Config.BaseBuilding && _bases[i] is null && _reserves[i] is { } reserve)
            _bases[i] = CreateBaseBrain(side, reserve);
        if (_armies[i] is not { } army || _bases[i] is not { } brain)
            return;

        if (!army.RunsCampaign)
            army.SetWar(HomeOf, IsPlaying);
        _commanders[i] ??= new AICommander(side, Config, Units, Map.Height, Captures, Fog, army, Director.Execute);
        if (_staffs[i] is null)
        {
            AIStaff staff = new(side, Config, Units, Buildings, Map.Height, Fog, HomeOf, IsPlaying, Director.Execute);
            staff.SetResources(Resources);
            staff.SetHome(HomeOf(side));
            brain.SetStaff(staff);
            _staffs[i] = staff;
        }

        _strikers[i] ??= new AIStrike(side, Config, Units, Buildings, Fog, Powers, Director.Execute);
    }

    private ArmyAI CreateArmyBrain(Team side)
    {
        ArmyAI army = CreateChild<ArmyAI>("ArmyAI " + Teams.DisplayName(side));
        army.Initialize(Config, Units, side, Map.Height);
        army.SetVision(Fog);
        army.SetBuildings(Buildings);
        army.SetSlotTest(SlotBlocked);
        return army;
    }

    private BaseAI CreateBaseBrain(Team side, UnitReserve reserve)
    {
        BaseAI brain = CreateChild<BaseAI>("BaseAI " + Teams.DisplayName(side));
        brain.Initialize(Config, Buildings, Units, reserve, Map.Height, _armies[(int)side], HomeOf(side), side);
        brain.SetEconomy(Economy, Resources);
        return brain;
    }

    /// <summary>Tells the brains that exist where their side starts now: seats and maps change between rounds.</summary>
    private void RehomeBrains()
    {
        foreach (Team side in Teams.All)
        {
            int i = (int)side;
            _bases[i]?.SetHome(HomeOf(side));
            _staffs[i]?.SetHome(HomeOf(side));
        }
    }

    private void TickMachineSides(float dt)
    {
        foreach (Team side in Teams.All)
        {
            if (!IsMachineSide(side))
                continue;

            _staffs[(int)side]?.Tick(dt);
            _commanders[(int)side]?.Tick(dt);
            _strikers[(int)side]?.Tick(dt);
        }
    }

    private void StandDownBrains()
    {
        for (int i = 0; i < Teams.Count; i++)
        {
            _armies[i]?.StandDown();
            _bases[i]?.StandDown();
        }
    }

    /// <summary>Brings a produced, freed or won unit into play; null when the side can't field it now.</summary>
    public UnitController? DeployFromReserve(Team side, UnitKind kind, Vector3 position, float yaw)
    {
        if (Round != RoundState.Running)
            return null;
        if (IsMachineSide(side) && BaseBrain(side) is { } brain)
            return brain.Deploy(kind, position, yaw);

        UnitController? unit = ReserveOf(side)?.Deploy(kind, position, yaw);
        if (unit is not null)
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
                _armies[(int)other]?.Rouse();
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
