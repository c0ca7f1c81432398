namespace Drovnik;

/// <summary>An engineer's work of taking over a hostile building: it walks to the door and stays until the building changes sides.</summary>
public sealed class UnitCapturer
{
    public enum CaptureState
    {
        Idle = 0,
        Moving = 1,
        Capturing = 2,
    }

    private const float ContestPerDefender = 0.25f;
    private const float MaxContest = 0.75f;
    private const float DefenderReach = 16f;

    /// <summary>How far beyond the reach a working engineer may be pushed, metres.</summary>
    private const float LeaveReach = 2f;

    private UnitController _owner = null!;
    private UnitProfile _profile = null!;
    private UnitRegistry _units = null!;
    private BuildingRegistry? _buildings;

    /// <summary>Seconds until the defenders are counted again, and until the way to the door may be planned again.</summary>
    private float _contestTimer;
    private float _replan;

    public BuildingController? Target { get; private set; }

    public CaptureState State { get; private set; }

    /// <summary>The share of speed lost to armed defenders nearby, 0 to 0.75.</summary>
    public float Contest { get; private set; }

    /// <summary>Buildings that this engineer captured.</summary>
    public int Taken { get; private set; }

    /// <summary>What the engineer is about, for the player; null when it is idle.</summary>
    public string? StatusText => State switch
    {
        _ when Target == null => null,
        CaptureState.Moving => Loc.F("order.capture.moving", Names.Building(Target.Profile.Kind)),
        CaptureState.Capturing => Loc.F("order.capture", Names.Building(Target.Profile.Kind), Numbers.Round(Target.CaptureProgress * 100f)),
        _ => null,
    };

    public void Initialize(UnitController owner, UnitProfile profile, UnitSpawnContext context)
    {
        _owner = owner;
        _profile = profile;
        _units = context.Registry;
        _buildings = context.Buildings;
        Reset();
    }

    /// <summary>For a unit that enters play.</summary>
    public void Reset()
    {
        Target = null;
        State = CaptureState.Idle;
        Contest = 0f;
        Taken = 0;
        _contestTimer = 0f;
        _replan = 0f;
    }

    /// <summary>False when the building can't be captured by this unit.</summary>
    public bool Order(BuildingController? target)
    {
        if (_owner.IsDead || target is not { IsCapturable: true } || target.Team == _owner.Team)
            return false;

        Target = target;
        State = CaptureState.Moving;
        Contest = 0f;
        GoToDoor();
        return true;
    }

    public void Cancel()
    {
        if (State != CaptureState.Idle)
            Finish();
    }

    public void Tick(float dt)
    {
        if (State == CaptureState.Idle)
            return;

        if (Target is not { IsCapturable: true } || Target.Team == _owner.Team)
        {
            Finish();
            return;
        }

        if (!Target.IsInReachOf(_owner, State == CaptureState.Capturing ? LeaveReach : 0f))
        {
            Approach(dt);
            return;
        }

        if (State == CaptureState.Moving)
        {
            State = CaptureState.Capturing;
            _owner.Movement.Stop();
        }

        Work(dt);
    }

    /// <summary>One frame on a client, who hears only that the engineer works: it must be taking the building beside it.</summary>
    public void TickView()
    {
        if (_owner.Work != UnitWorkKind.Building)
            Target = null;
        else if (Target is not { CaptureProgress: > 0f })
            Target = FindCaptured();
        State = Target == null ? CaptureState.Idle : CaptureState.Capturing;
    }

    private BuildingController? FindCaptured()
    {
        foreach (Team side in Teams.All)
        {
            if (side != _owner.Team && _buildings?.Nearest(side, _owner.Position, static building => building.CaptureProgress > 0f) is { } building
                && Targeting.PlanarDistance(_owner.Position, building.Position) <= building.FarthestReach + LeaveReach)
                return building;
        }

        return null;
    }

    private void Approach(float dt)
    {
        if (State == CaptureState.Capturing)
        {
            _owner.SetWork(UnitWorkKind.None);
            State = CaptureState.Moving;
            _replan = 0f;
        }

        _replan -= dt;
        if (_replan <= 0f || !_owner.Movement.HasOrder)
            GoToDoor();
    }

    private void Work(float dt)
    {
        _owner.SetWork(UnitWorkKind.Building);
        _contestTimer -= dt;
        if (_contestTimer <= 0f)
        {
            _contestTimer = 0.5f;
            Contest = MathF.Min(MaxContest, ContestPerDefender * CountDefenders());
        }

        float share = (1f - Contest) * _profile.CaptureRate / MathF.Max(1f, Target!.Profile.CaptureSeconds) * dt;
        if (!Target.AddCapture(_owner.Team, share))
            return;

        Taken++;
        Finish();
    }

    private void Finish()
    {
        if (State == CaptureState.Capturing)
            _owner.SetWork(UnitWorkKind.None);

        Target = null;
        State = CaptureState.Idle;
        Contest = 0f;
    }

    private void GoToDoor()
    {
        _replan = 1.5f;
        Vector3 door = Target!.BuildStation(_owner.Position);
        _owner.Movement.SetRoute(door, Target.Position - door);
    }

    private int CountDefenders()
    {
        float reach = Target!.Profile.BoundingRadius + DefenderReach;
        IReadOnlyList<UnitController> side = _units.Of(Target.Team);
        int count = 0;
        for (int i = 0; i < side.Count; i++)
            if (!side[i].IsDead && side[i].Profile.Armed && Targeting.PlanarDistance(side[i].Position, Target.Position) <= reach)
                count++;

        return count;
    }
}
