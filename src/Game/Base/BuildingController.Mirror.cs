namespace Drovnik;

/// <summary>A client's copy of a building: it follows the host's reports and only looks alive.</summary>
public sealed partial class BuildingController
{
    /// <summary>A loss up to this is rounding on the wire, and no hit.</summary>
    private const float SilentLoss = 0.75f;

    private bool _reportedCrew;

    /// <summary>One frame on a client.</summary>
    internal void TickView(float dt, Camera? camera)
    {
        if (State == BuildingState.Idle)
            return;
        if (State == BuildingState.Destroyed)
        {
            _healthBar.Tick(camera, dt);
            return;
        }
        FadeFlash(dt);
        _selection.Tick(dt);
        Extractor?.Tick(dt, IsOperational, IsPowered, false, _services.Effects, _services.Registry.Popups);
        if (IsOperational && Weapon == null)
            TickRotor(dt);
        TickAmbience(dt, camera);
        TickBars(dt, camera);
    }

    /// <summary>Sets the hit points of a building that has just appeared, with no sign of a hit.</summary>
    public void NetSettleHealth(float health)
    {
        if (!(health > 0f) || Health == null)
            return;
        Health.SyncTo(health);
        _healthBar.SetFraction(Health.Fraction);
    }

    /// <summary>Makes rubble of a building that has just appeared, which fell long before anybody here saw it.</summary>
    public void NetSettleRubble()
    {
        WasFoundAsRubble = true;
        Health?.Kill(null);
        WasFoundAsRubble = false;
    }

    /// <summary>True only while <see cref="NetSettleRubble"/> runs: neither blast nor news of the fall.</summary>
    internal bool WasFoundAsRubble { get; private set; }

    public void NetApply(BuildingState state, float progress, float health, bool powered, bool builderOnSite, float weaponYaw, bool hasCrew = false)
    {
        if (!IsAlive)
            return;
        IsPowered = powered;
        BuilderOnSite = builderOnSite;
        _reportedCrew = hasCrew;
        if (health > 0f)
            FollowHealth(health);
        if (state == BuildingState.Destroyed)
        {
            Health?.Kill(null);
            return;
        }
        if (State == BuildingState.UnderConstruction)
            FollowConstruction(state, progress);
        if (!IsOperational || Weapon == null)
            return;
        Weapon.SetNetworkYaw(weaponYaw);
        TurnRotor(weaponYaw);
    }

    public void NetApplyCapture(float progress, Team side)
    {
        if (IsOperational)
            SetCapture(side, progress);
    }

    private void FollowConstruction(BuildingState state, float progress)
    {
        if (state == BuildingState.Operational)
        {
            FinishConstruction(false);
            return;
        }
        ConstructionProgress = Numbers.Clamp01(progress);
        ApplyConstructionLook();
        ShowBuildBar();
    }

    private void FollowHealth(float health)
    {
        if (Health == null)
            return;
        float loss = Health.Current - health;
        if (MathF.Abs(loss) < 1e-6f * MathF.Max(Health.Current, health))
            return;
        if (loss > SilentLoss)
        {
            ApplyDamage(loss, null);
            return;
        }
        if (loss < 0f)
            Health.Repair(-loss);
        else
            Health.SyncTo(health);
        _healthBar.SetFraction(Health.Fraction);
    }
}
