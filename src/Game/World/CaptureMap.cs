namespace Drovnik;

/// <summary>
/// The capture zones: one in the middle of the battlefield, others around it. Armed units of one side alone
/// take a zone; it then pays its prize while its owner stands in it.
/// </summary>
public sealed partial class CaptureMap : Component
{
    public const int MaxPoints = 5;
    public const float Interval = 0.25f;

    private const float FlagTop = 6.2f, FlagBottom = 1.4f, FlagSpeed = 6f, EmblemHeight = 10.2f;

    private readonly CapturePoint[] _points = new CapturePoint[MaxPoints];
    private readonly int[] _captures = new int[Teams.Count];
    private GameConfig? _config;
    private UnitRegistry? _units;
    private HeightField? _ground;
    private ZoneModels? _models;
    private float _timer;

    /// <summary>On a client: the host has told who owns the zones, and goes on to do so.</summary>
    private bool _followsHost;

    public CaptureMap()
    {
        for (int i = 0; i < MaxPoints; i++)
            _points[i] = new CapturePoint { Index = i };
    }

    /// <summary>Zone, new owner, and the previous one: -1, since a taken zone has first become neutral.</summary>
    public event Action<CapturePoint, Team, int>? Captured;

    /// <summary>A zone was taken or became neutral.</summary>
    public event Action? OwnerChanged;

    /// <summary>Zone, owner, and the credits or units that he got.</summary>
    public event Action<CapturePoint, Team, int>? PrizePaid;

    /// <summary>
    /// Set on a client, where nothing is paid. Its zones belong to whom the host names, from <see cref="NetApply"/> on; until then
    /// they follow the mirrored units, and nothing is counted or announced.
    /// </summary>
    public bool ViewOnly { get; set; }

    /// <summary>Zones in play this round.</summary>
    public int Count { get; private set; }

    public void Initialize(GameConfig config, ModelLibrary models, MaterialLibrary materials, HeightField ground, UnitRegistry units)
    {
        _config = config;
        _units = units;
        _ground = ground;
        _models = new ZoneModels();
        foreach (CapturePoint point in _points)
        {
            SceneObject root = new("CapturePoint" + (char)('A' + point.Index), Owner) { Active = false };
            point.Root = root;
            point.Ring = MeshRenderer.Create("Ring", root, new Mesh("Dvk_CaptureRing" + (char)('A' + point.Index)), materials.World, shadows: false);
            MeshRenderer.Create("Pole", root, _models.Pole, materials.World);
            point.Flag = MeshRenderer.Create("Flag", root, _models.Flag(-1), materials.World);
            point.Emblem = MeshRenderer.Create("Prize", root, _models.Emblem(ZonePrizes.Of(point.Index)), materials.World, shadows: false);
            point.Flag.Owner.LocalPosition = new Vector3(0f, FlagTop, 0f);
            point.Emblem.Owner.LocalPosition = new Vector3(0f, EmblemHeight, 0f);
        }
    }

    public void ResetForNewRound(MapGenerator? map) => Layout(map, _config?.CapturePoints ?? 0);

    /// <summary>Places the zones on a battlefield, all neutral.</summary>
    public void Layout(MapGenerator? map, int count)
    {
        Count = Math.Clamp(count, 0, MaxPoints);
        _followsHost = false;
        Array.Clear(_captures);
        foreach (List<UnitController>? garrison in _garrison)
            garrison?.Clear();

        float radius = MathF.Max(map?.WorldScale ?? 1f, 0.6f) * (_config?.CaptureRadius ?? 14f);
        foreach (CapturePoint point in _points)
        {
            point.Reset();
            if (point.Root != null)
                point.Root.Active = point.Index < Count;
            if (point.Emblem != null)
                point.Emblem.Mesh = _models!.Emblem(point.Prize);
            if (point.Index >= Count)
                continue;
            point.Center = FindGround(map, WantedPlace(map, point.Index));
            point.Radius = radius;
            if (point.Root != null)
                point.Root.LocalPosition = point.Center;
            SetLook(point);
        }
    }

    /// <summary>The first zone in the middle of the ring, the others around it between the ways to the start areas.</summary>
    private Vector3 WantedPlace(MapGenerator? map, int index)
    {
        if (map == null)
            return Vector3.Zero;
        Vector3 centre = map.RingCenter;
        if (index == 0)
            return centre;
        Vector3 toStart = map.StartPosition(0) - centre;
        float distance = 0.52f * toStart.Flat().Length();
        float step = MathF.Tau / Math.Max(Count - 1, Math.Max(2, map.StartCount));
        double angle = Math.Atan2(toStart.Z, toStart.X) + step * (index - 1) + step / 2f;
        return centre + new Vector3((float)Math.Cos(angle), 0f, (float)Math.Sin(angle)) * distance;
    }

    /// <summary>The free spot nearest to a wanted one, looked for in widening rings.</summary>
    private Vector3 FindGround(MapGenerator? map, Vector3 want)
    {
        if (_ground == null)
            return want;
        float limit = map == null ? 200f : map.PlayHalfSize - 20f;
        for (int ring = 0; ring < 14; ring++)
        {
            int spots = ring == 0 ? 1 : 6 * ring;
            for (int i = 0; i < spots; i++)
            {
                double angle = Math.Tau * i / spots;
                float x = Math.Clamp(want.X + (float)Math.Cos(angle) * 7f * ring, -limit, limit);
                float z = Math.Clamp(want.Z + (float)Math.Sin(angle) * 7f * ring, -limit, limit);
                if (!_ground.IsWalkable(x, z, 3f) || map?.Obstacles.Overlaps(new Vector2(x, z), 4f, sceneryOnly: true) == true)
                    continue;
                return new Vector3(x, _ground.Height(x, z), z);
            }
        }
        return _ground.OnGround(want);
    }

    // ---- questions

    /// <summary>Null for an index that is not in play.</summary>
    public CapturePoint? At(int index) => (uint)index < (uint)Count ? _points[index] : null;

    /// <summary>The zone in which a point lies.</summary>
    public CapturePoint? At(Vector3 point)
    {
        for (int i = 0; i < Count; i++)
            if (_points[i].Contains(point))
                return _points[i];
        return null;
    }

    public int OwnedBy(Team team)
    {
        int owned = 0;
        for (int i = 0; i < Count; i++)
            if (_points[i].IsOwnedBy(team))
                owned++;
        return owned;
    }

    /// <summary>Zones that the side took this round.</summary>
    public int CapturesBy(Team team) => _captures[(int)team];

    // ---- on a client

    /// <param name="owners">The side that owns each zone, or a number that is no side's. What the first call of a round tells is no news.</param>
    public void NetApply(ReadOnlySpan<byte> owners)
    {
        bool news = _followsHost;
        _followsHost = true;
        for (int i = 0; i < Math.Min(Count, owners.Length); i++)
        {
            CapturePoint point = _points[i];
            int owner = owners[i] < Teams.Count ? owners[i] : -1;
            if (owner == point.Owner)
                continue;
            (point.HoldTeam, point.Hold) = (owner, owner < 0 ? 0f : 1f);
            SetOwner(point, owner);
            if (news && owner >= 0)
                Announce(point);
        }
    }

    /// <summary>Units that a zone has sent are here already, or on their way.</summary>
    public void NetApplyGarrison(int zone, Team team, int units)
    {
        if (At(zone) is { } point)
            PrizePaid?.Invoke(point, team, units);
    }

    // ---- every frame, and four times a second

    protected override void Update() => Tick(Time.Delta);

    public void Tick(float dt)
    {
        if (Count == 0 || _units == null)
            return;
        for (int i = 0; i < Count; i++)
            WaveFlag(_points[i], dt);
        _timer -= dt;
        if (_timer > 0f)
            return;
        float elapsed = Interval - _timer;
        _timer = Interval;
        for (int i = 0; i < Count; i++)
            Sweep(_points[i], elapsed);
    }

    /// <summary>The flag climbs with the progress of whoever takes the zone.</summary>
    private static void WaveFlag(CapturePoint point, float dt)
    {
        if (point.Flag == null || point.Emblem == null)
            return;
        SceneObject cloth = point.Flag.Owner, emblem = point.Emblem.Owner;
        float progress = point.Owner >= 0 ? 1f : point.HoldTeam >= 0 ? Math.Clamp(point.Hold, 0f, 1f) : 0f;
        float top = FlagBottom + (FlagTop - FlagBottom) * progress;
        cloth.LocalPosition = new Vector3(0f, Numbers.MoveTowards(cloth.LocalPosition.Y, top, FlagSpeed * dt), 0f);
        cloth.LocalRotation = Numbers.Yaw(12f * MathF.Sin(1.7f * Time.Now + point.Index));
        emblem.LocalRotation = Quaternion.Normalize(emblem.LocalRotation * Numbers.Yaw((point.Paying ? 70f : 18f) * dt));
        emblem.LocalPosition = new Vector3(0f, EmblemHeight + 0.35f * MathF.Sin(1.3f * Time.Now + 2f * point.Index), 0f);
    }

    private void Sweep(CapturePoint point, float dt)
    {
        int teams = CountPresent(point, out int team);
        point.Contested = teams > 1;
        TickPrize(point, dt);
        if (point.Contested)
            return;

        float seconds = MathF.Max(_config?.CaptureSeconds ?? 12f, 1f);
        if (teams == 0)
            Drift(point, dt / (3f * seconds));
        else
        {
            float crowd = 1f + (_config?.CaptureCrowdBonus ?? 0.35f) * Math.Min(point.Present[team] - 1, 3);
            Take(point, team, dt / seconds * crowd);
        }
    }

    /// <summary>Counts the armed units inside. Returns the number of sides that have any, and the last of them.</summary>
    private int CountPresent(CapturePoint point, out int last)
    {
        int teams = 0;
        last = -1;
        for (int team = 0; team < Teams.Count; team++)
        {
            int present = 0;
            IReadOnlyList<UnitController> units = _units!.Of((Team)team);
            for (int i = 0; i < units.Count; i++)
                if (units[i] is { IsDead: false, Profile.Armed: true } unit && point.Contains(unit.Position))
                    present++;
            point.Present[team] = present;
            if (present == 0)
                continue;
            teams++;
            last = team;
        }
        return teams;
    }

    private void Take(CapturePoint point, int team, float progress)
    {
        if (point.HoldTeam >= 0 && point.HoldTeam != team)
        {
            point.Hold -= progress;
            if (point.Hold > 0f)
                return;
            point.Hold = 0f;
            point.HoldTeam = -1;
            if (point.Owner >= 0 && !_followsHost)
                SetOwner(point, -1);
            return;
        }
        point.HoldTeam = team;
        point.Hold = MathF.Min(point.Hold + progress, 1f);
        if (point.Hold < 1f || point.Owner == team || _followsHost)
            return;
        SetOwner(point, team);
        if (!ViewOnly)
            Announce(point);
    }

    private void Announce(CapturePoint point)
    {
        _captures[point.Owner]++;
        Captured?.Invoke(point, (Team)point.Owner, -1);
    }

    /// <summary>With nobody inside, a neutral zone forgets and an owned one recovers.</summary>
    private static void Drift(CapturePoint point, float progress)
    {
        if (point.Owner >= 0)
        {
            if (point.HoldTeam == point.Owner)
                point.Hold = MathF.Min(point.Hold + progress, 1f);
            return;
        }
        if (point.HoldTeam < 0)
            return;
        point.Hold = MathF.Max(point.Hold - progress, 0f);
        if (point.Hold == 0f)
            point.HoldTeam = -1;
    }

    private void SetOwner(CapturePoint point, int owner)
    {
        if (point.Owner >= 0)
            point.FormerOwner = point.Owner;
        point.Owner = owner;
        point.PrizeClock = 0f;
        SetLook(point);
        OwnerChanged?.Invoke();
    }

    private void SetLook(CapturePoint point)
    {
        if (_models == null || point.Flag == null || point.Ring == null)
            return;
        point.Flag.Mesh = _models.Flag(point.Owner);
        _models.LayRing(point.Ring.Mesh!, point.Owner, point, _ground);
    }

    protected override void Destroyed()
    {
        foreach (CapturePoint point in _points)
            point.Ring?.Mesh?.Dispose();
    }
}
