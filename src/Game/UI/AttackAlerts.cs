namespace Drovnik;

/// <summary>
/// Notices blows against the local side that the player can't see, and decides which deserve an alert: one for each
/// fight, not one for each shot, and none once nothing is left.
/// </summary>
public sealed class AttackAlerts
{
    private const float PollSeconds = 0.25f, Cooldown = 8f, NewAreaCooldown = 2.5f, NewAreaDistance = 60f;

    private UnitRegistry? _units;
    private BuildingRegistry? _buildings;
    private Team _team;
    private int _serialSeen;
    private float _poll, _sinceAlert = float.MaxValue;

    public int Raised { get; private set; }
    /// <summary>There has been one since the side was bound.</summary>
    public bool HasAlert { get; private set; }
    public Vector3 LastPosition { get; private set; }
    public bool LastWasBuilding { get; private set; }
    /// <summary>Who was hit, and by whom if that is known, in English, for the log.</summary>
    public string LastDetail { get; private set; } = "";

    public void Bind(UnitRegistry? units, BuildingRegistry? buildings, Team team)
    {
        (_units, _buildings) = (units, buildings);
        SetTeam(team);
    }

    /// <summary>What was hit before doesn't count any more.</summary>
    public void SetTeam(Team team)
    {
        (_team, _sinceAlert, HasAlert, _serialSeen) = (team, float.MaxValue, false, UnitHealth.HitSerial);
    }

    /// <summary>Real seconds; true when an alert is raised now.</summary>
    public bool Tick(float dt, Camera? camera)
    {
        if (_sinceAlert < 1_000_000f)
            _sinceAlert += dt;
        _poll -= dt;
        if (_poll > 0f)
            return false;
        _poll = PollSeconds;
        if (UnitHealth.HitSerial == _serialSeen)
            return false;
        int since = _serialSeen;
        _serialSeen = UnitHealth.HitSerial;
        return AnythingLeft && FindLatestUnseen(camera, since) is { } blow && Raise(blow);
    }

    private bool AnythingLeft => _units?.AliveCount(_team) > 0 || _buildings?.CountAlive(_team) > 0;

    private readonly record struct Blow(UnitHealth Victim, Vector3 Position, bool IsBuilding, Enum Kind);

    private Blow? FindLatestUnseen(Camera? camera, int since)
    {
        Blow? latest = null;
        if (_units != null)
            foreach (UnitController unit in _units.Of(_team))
                if (unit.Health.LastHitSerial > since && !OnScreen(camera, unit.Position))
                {
                    since = unit.Health.LastHitSerial;
                    latest = new Blow(unit.Health, unit.Position, false, unit.Profile.Kind);
                }
        if (_buildings != null)
            foreach (BuildingController building in _buildings.Of(_team))
                if (building.Health is { } health && health.LastHitSerial > since && !OnScreen(camera, building.Position))
                {
                    since = health.LastHitSerial;
                    latest = new Blow(health, building.Position, true, building.Profile.Kind);
                }
        return latest;
    }

    private bool Raise(in Blow blow)
    {
        bool elsewhere = !HasAlert || Vector3.DistanceSquared(blow.Position, LastPosition) > NewAreaDistance * NewAreaDistance;
        if (_sinceAlert < (elsewhere ? NewAreaCooldown : Cooldown))
            return false;
        (LastPosition, LastWasBuilding, LastDetail) = (blow.Position, blow.IsBuilding, $"{blow.Kind} hit{By(blow.Victim.LastAttacker)}");
        (_sinceAlert, HasAlert) = (0f, true);
        Raised++;
        return true;
    }

    /// <summary>The lower edge counts as hidden: cards lie over it.</summary>
    public static bool OnScreen(Camera? camera, Vector3 world)
    {
        if (camera == null)
            return false;
        Vector3 p = camera.WorldToViewport(world);
        return p.Z > 0f && p.X is > 0.05f and < 0.95f && p.Y is > 0.1f and < 0.95f;
    }

    /// <summary>Shells have no attacker, and a guest's game never hears of any.</summary>
    private static string By(UnitController? attacker) => attacker == null ? "" : $" by {attacker.Team} {attacker.Profile.Kind}";
}
