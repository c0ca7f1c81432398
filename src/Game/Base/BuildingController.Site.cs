namespace Drovnik;

/// <summary>From the first stone to the finished building.</summary>
public sealed partial class BuildingController
{
    /// <summary>Between two orders that send a builder to where it can work.</summary>
    public const float StationOrderSeconds = 2f;

    /// <summary>How much farther builders, engineers and trucks reach where no open ground is left beside the building.</summary>
    private const float HoleReach = 8f;

    private float _stationTimer;
    private float _workEffect;

    /// <summary>0 to 1.</summary>
    public float ConstructionProgress { get; private set; }

    /// <summary>What the side paid for the site; a cancellation gives it back.</summary>
    public int PaidCredits { get; private set; }
    public UnitController? Builder { get; private set; }

    /// <summary>The builder stands beside the site and works.</summary>
    public bool BuilderOnSite { get; private set; }
    public bool HasBuilder => Builder is { IsDead: false };

    /// <summary>The player took the builder away: nobody goes there by himself.</summary>
    public bool AwaitsOrder { get; set; }

    /// <summary>A builder works on the site, is on his way to it, or has it in a queue that goes on.</summary>
    public bool HasCrew => State == BuildingState.UnderConstruction
        && (BuilderOnSite || (_services.Registry.ViewOnly ? _reportedCrew
            : HasBuilder || ConstructionCorps.QueuedOn(_services.Units, this)?.BuildQueue!.Suspended == false));

    /// <summary>Nobody works on the site now; a builder may be on his way to it.</summary>
    public bool ConstructionPaused => State == BuildingState.UnderConstruction && !BuilderOnSite;

    /// <summary>How near a builder must stand to work on it.</summary>
    public float BuildReach => Profile.BoundingRadius + 5.5f;

    /// <summary>Nobody works on it from farther off, not even where it stands in a hole between others.</summary>
    public float FarthestReach => BuildReach + HoleReach;

    public void SetPaidCredits(int credits) => PaidCredits = Math.Max(0, credits);

    public void SetBuilder(UnitController? builder)
    {
        if (builder == Builder)
            return;
        ReleaseBuilder();
        Builder = builder;
        AwaitsOrder = false;
        Changed?.Invoke(this);
    }

    public void ReleaseBuilder()
    {
        Builder?.SetWork(UnitWorkKind.None);
        if (!BuilderOnSite)
            Builder?.BuildQueue!.NoteReleased(this);
        Builder = null;
        BuilderOnSite = false;
    }

    /// <summary>
    /// Where a builder that comes from a point should stand to work: on open ground that it can reach, on its side of the
    /// building. Where there is none, on open ground to which it may still squeeze through, and at last at the wall before it.
    /// </summary>
    public Vector3 BuildStation(Vector3 from) =>
        FindStation(from, RegionOf(from)) ?? FindStation(from, 0) ?? OnGround(Position + WayTo(from) * StationDistance);

    /// <summary>Near enough to work on the building.</summary>
    /// <param name="slack">How much farther off whoever works already may be pushed, metres.</param>
    public bool IsInReachOf(UnitController unit, float slack = 0f) =>
        Targeting.PlanarDistance(Position, unit.Position) <= BuildReach + slack || IsReachedThroughWalls(unit);

    /// <summary>The building stands in a hole between others, and the unit has come near enough to reach it through them.</summary>
    public bool IsReachedThroughWalls(UnitController unit) =>
        Targeting.PlanarDistance(Position, unit.Position) <= FarthestReach && !HasStationFor(unit);

    /// <summary>There is open ground beside the building, and no wall between it and the unit.</summary>
    public bool HasStationFor(UnitController unit) => FindStation(unit.Position, RegionOf(unit.Position)) != null;

    /// <summary>An order leads the builder elsewhere. A step beside the building doesn't.</summary>
    public bool IsSentAway(UnitController builder) =>
        builder.Movement.HasOrder && Targeting.PlanarDistance(builder.Movement.Destination, Position) > BuildReach + 4f;

    private float StationDistance => Profile.BoundingRadius + 3.2f;

    private Vector3 WayTo(Vector3 point)
    {
        Vector3 way = (point - Position) with { Y = 0f };
        return way.LengthSquared() < 0.001f ? Vector3.Transform(Vector3.UnitZ, Rotation) : Numbers.Normalize(way);
    }

    /// <param name="region">The part of the battlefield in which it must lie; 0 for any.</param>
    private Vector3? FindStation(Vector3 from, int region)
    {
        Vector3 way = WayTo(from) * StationDistance;
        for (int i = 0; i < 12; i++)
        {
            // 0, -30, 30, -60, 60, ... degrees
            float turn = (i + 1) / 2 * (i % 2 == 0 ? 30f : -30f);
            Vector3 candidate = Position + Vector3.Transform(way, Numbers.Yaw(turn));
            if (IsDry(candidate) && IsClear(candidate) && LiesIn(region, candidate))
                return OnGround(candidate);
        }
        return null;
    }

    /// <summary>Gives up a site for what was paid; false for anything else.</summary>
    public bool CancelConstruction()
    {
        if (State != BuildingState.UnderConstruction)
            return false;
        Refund(PaidCredits);
        PaidCredits = 0;
        ReleaseBuilder();
        Abandoned?.Invoke(this);
        return true;
    }

    private void TickConstruction(float dt, float rate)
    {
        if (Builder is { IsDead: true })
            ReleaseBuilder();
        if (!IsWorkedOn(dt))
            return;
        float step = MathF.Max(0f, rate) * dt / MathF.Max(0.1f, Profile.BuildSeconds);
        ConstructionProgress = Numbers.Clamp01(ConstructionProgress + step);
        ApplyConstructionLook();
        ShowBuildBar();
        _workEffect -= dt;
        if (_workEffect <= 0f && _services.Effects != null)
        {
            _workEffect = 0.55f;
            // Somewhere along the front edge.
            Vector3 at = new(Rand.Range(-0.4f, 0.4f) * Profile.FootprintX, 0f, 0.45f * Profile.FootprintZ);
            _services.Effects.WorkDust(ToWorld(at));
        }
        if (ConstructionProgress >= 1f)
            FinishConstruction(true);
    }

    /// <summary>Whether the site makes progress in this frame; sends an idle builder to its station.</summary>
    private bool IsWorkedOn(float dt)
    {
        if (!_services.Config.RequireBuilders)
            return NoteOnSite(true);
        if (Builder == null)
            return NoteOnSite(false);

        UnitMovement movement = Builder.Movement;
        if (IsSentAway(Builder))
        {
            Builder.BuildQueue!.NoteSentAway();
            Changed?.Invoke(this);
            return false;
        }
        _stationTimer -= dt;
        if (IsInReachOf(Builder))
        {
            if (!BuilderOnSite && Targeting.PlanarDistance(Position, Builder.Position) > BuildReach)
                movement.Stop();
            return NoteOnSite(true);
        }
        if (!movement.HasOrder && _stationTimer <= 0f)
        {
            _stationTimer = StationOrderSeconds;
            ConstructionCorps.SendToStation(Builder, this);
        }
        return NoteOnSite(false);
    }

    private bool NoteOnSite(bool onSite)
    {
        if (BuilderOnSite != onSite)
        {
            BuilderOnSite = onSite;
            Builder?.SetWork(onSite ? UnitWorkKind.Building : UnitWorkKind.None);
            Changed?.Invoke(this);
        }
        return onSite;
    }

    /// <param name="announce">True only for a site that builders finished: it releases the free unit and raises <see cref="Completed"/>.</param>
    private void FinishConstruction(bool announce)
    {
        State = BuildingState.Operational;
        ConstructionProgress = 1f;
        ReleaseBuilder();
        ShowFinished();
        if (announce)
        {
            _services.Effects?.Construction(Position, Profile.BoundingRadius);
            Completed?.Invoke(this);
            if (Profile.HasFreeUnit)
                SendToRally(LetOut(Profile.FreeUnit));
        }
        Changed?.Invoke(this);
    }
}
