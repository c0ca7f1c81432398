/*
 * Builds the advisers of one side around a single shared memory and passes them the profile, home,
 * registries and order callback at each step. Tick refreshes the memory first and then lets every
 * adviser act on it. New units are offered through Claim, units no longer needed go back to the
 * army through ReleaseTo, and NextSpecial tells which special unit is worth building now. Because
 * the profile is handed over with each call, a change of difficulty takes effect from the next
 * one.
 */
namespace Drovnik;

/// <summary>The advisers of a machine side, who share what the side has seen. They act through orders like a player's.</summary>
public sealed class AIStaff
{
    /// <summary>Army units for each raider and engineer: those who harass must not cost the army its strength.</summary>
    private const int ArmyForEach = 4;

    private readonly GameConfig _config;
    private readonly UnitRegistry _units;
    private readonly BuildingRegistry _buildings;
    private readonly Func<Team, Vector3>? _homeOf;
    private readonly Func<Team, bool>? _inMatch;
    private readonly Action<MatchCommand>? _execute;
    /// <summary>
    /// Scouting reads this only when it lays out its waypoints, once after each reset, so a map set
    /// later in the round adds no ore fields to them.
    /// </summary>
    private ResourceMap? _resources;
    private Vector3 _home;

    public AIStaff(Team team, GameConfig config, UnitRegistry units, BuildingRegistry buildings, HeightField ground, FogOfWar? fog,
        Func<Team, Vector3>? homeOf, Func<Team, bool>? inMatch, Action<MatchCommand>? execute)
    {
        Team = team;
        _config = config;
        _units = units;
        _buildings = buildings;
        _homeOf = homeOf;
        _inMatch = inMatch;
        _execute = execute;
        Profile = AIProfile.For(_config.EnemyDifficulty);
        // Has to exist before Composition, which keeps a reference to it.
        Intel = new AIIntel(team, units, buildings, fog);
        Composition = new AIComposition(team, units, buildings, Intel);
        Scouting = new AIScouting(team, ground);
        Raids = new AIRaids(team);
        Air = new AIAirSupport(team);
        Defence = new AIDefence(team);
    }

    public Team Team { get; }
    public AIProfile Profile { get; private set; }
    public AIIntel Intel { get; }
    public AIComposition Composition { get; }
    public AIScouting Scouting { get; }
    public AIRaids Raids { get; }
    public AIAirSupport Air { get; }
    public AIDefence Defence { get; }
    public float Clock => Intel.Clock;

    /// <summary>Seconds for which a unit out of sight is remembered.</summary>
    public static float MemoryOf(AIDifficulty level) => level switch
    {
        AIDifficulty.Medium => 25f,
        AIDifficulty.Hard => 50f,
        AIDifficulty.Professional => 90f,
        _ => 10f,
    };

    /// <summary>Seconds between two looks around.</summary>
    public static float ScanEveryOf(AIDifficulty level) => level switch
    {
        AIDifficulty.Medium => 1f,
        AIDifficulty.Hard => 0.7f,
        AIDifficulty.Professional => 0.5f,
        _ => 1.5f,
    };

    public void SetDifficulty(AIDifficulty level) => Profile = AIProfile.For(level);
    public void SetVision(FogOfWar? fog) => Intel.SetVision(fog);
    public void SetResources(ResourceMap? resources) => _resources = resources;
    public void SetHome(Vector3 home) => _home = home;

    /// <summary>
    /// All are reset together, since the advisers hold times on the memory's clock, which goes back
    /// to zero. Difficulty, home, resources and vision carry over.
    /// </summary>
    public void ResetForNewRound()
    {
        Intel.Reset();
        Composition.Reset();
        Scouting.Reset();
        Raids.Reset();
        Air.Reset();
        Defence.Reset();
    }

    public void Tick(float dt)
    {
        // Goes first, so that the others get this step's clock and the newest sightings.
        Intel.Tick(dt, MemoryOf(Profile.Level), ScanEveryOf(Profile.Level));
        Composition.Tick(Clock, Profile);
        Scouting.Tick(dt, Clock, Profile, Intel, _home, _homeOf, _inMatch, _resources, _execute);
        Raids.Tick(dt, Clock, Profile, Intel, _home, _buildings, _execute);
        Air.Tick(dt, Profile, Intel, _buildings, _execute);
        Defence.Tick(Clock, Profile, Intel, _buildings, _home, TowardNearestYard());
    }

    /// <summary>Offers a new unit to the advisers; false leaves it to the army.</summary>
    public bool Claim(UnitController? unit) =>
        unit != null
        && ((unit.Mission != null && Air.Claim(unit, Profile)) || Raids.Claim(unit, Profile) || Scouting.Claim(unit, Profile));

    /// <summary>
    /// Gives the army those of whom the advisers make no more use: whoever rests at home, hurt, for nobody repairs him; and
    /// everybody once the base is lost.
    /// </summary>
    public void ReleaseTo(ArmyAI army, bool everybody)
    {
        Scouting.ReleaseTo(army, everybody);
        Raids.ReleaseTo(army, everybody);
        // Aircraft are given up only when everybody is; the other two advisers also let go of the
        // hurt who rest.
        if (everybody)
            Air.ReleaseTo(army);
    }

    /// <summary>The unit that an adviser wants built next.</summary>
    public bool NextSpecial(out UnitKind kind)
    {
        // The tests run in order of priority: scout, engineer, raider, aircraft. Each sets kind
        // before testing it, so after a false result kind holds just the last candidate and means
        // nothing.
        kind = UnitKind.Harrier;
        if (!Scouting.HasJustLostOne(Clock) && Scouting.Wants(Profile, Queued(kind)) && CanBuild(kind))
            return true;

        int vehicles = ArmedVehicles();
        // With nobody harassing yet, 4 free armed units are enough for the first; with one alive
        // it takes 8, with three 16.
        if (Profile.HarassesEconomy && vehicles > 3 + ArmyForEach * (Raids.LivingRaiders + Raids.LivingEngineers))
        {
            kind = UnitKind.Engineer;
            // Without a known enemy building an engineer would have nothing to capture, so none is
            // built until one is seen.
            if (Raids.WantsEngineer(Profile, Queued(kind)) && Intel.Buildings.Count > 0 && CanBuild(kind))
                return true;

            // Both kinds pass AIRaids.IsRaiderKind; a kind that doesn't would be built here but
            // never claimed as a raider.
            kind = _buildings.ArmyOf(Team) == Army.StormRaiders ? UnitKind.Viper : UnitKind.Ranger;
            if (Raids.WantsRaider(Profile, Queued(kind)) && CanBuild(kind))
                return true;
        }

        // Needs at least 6 free armed units and a working airfield, and the army's special must be
        // a fixed-wing aircraft.
        kind = ArmyProfile.For(_buildings.ArmyOf(Team)).AirSpecial;
        return Profile.UsesAirStrikes && vehicles > 5 && UnitProfile.Template(kind).FixedWing
            && _buildings.HasOperational(BuildingKind.Airfield, Team)
            && Air.Wants(Profile, vehicles, Queued(kind)) && CanBuild(kind);
    }

    /// <summary>For developers.</summary>
    public string Describe() =>
        $"staff[{Profile.DisplayName}] {Intel.Describe()} | build: {Composition.Reason} | recon: {Scouting.Describe()} | "
        + $"raids: {Raids.Describe()} | air: {Air.Describe()} | defence: {Defence.Reason}";

    /// <summary>
    /// Counts only units without a duty. Otherwise raiders and scouts would raise the very number
    /// that permits more of them.
    /// </summary>
    private int ArmedVehicles()
    {
        int count = 0;
        IReadOnlyList<UnitController> units = _units.Of(Team);
        for (int i = 0; i < units.Count; i++)
            if (units[i] is { IsDead: false, Profile.Armed: true, Duty: UnitDuty.None })
                count++;
        return count;
    }

    private int Queued(UnitKind kind) => _buildings.CountQueued(Team, kind);

    /// <summary>
    /// Two conditions: the side's army must field the kind, and at least one operational building
    /// must list it among its products.
    /// </summary>
    private bool CanBuild(UnitKind kind)
    {
        if (!ArmyProfile.Fields(_buildings.ArmyOf(Team), kind))
            return false;

        IReadOnlyList<BuildingController> buildings = _buildings.Of(Team);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i].IsOperational && Array.Exists(buildings[i].Profile.Produces, option => option.Unit == kind))
                return true;
        return false;
    }

    /// <summary>The way from home to the nearest other start in play; to the middle of the map when there is none.</summary>
    private Vector3 TowardNearestYard()
    {
        // The middle of the map is the origin, so the way there is home negated: (100, 0, -50)
        // gives (-100, 0, 50).
        Vector3 best = -_home;
        float bestDistance = float.MaxValue;
        foreach (Team side in Teams.All)
        {
            // Without an _inMatch callback every hostile side counts as in play, because a null
            // result isn't equal to false.
            if (_homeOf == null || !Teams.AreHostile(Team, side) || _inMatch?.Invoke(side) == false)
                continue;

            Vector3 way = _homeOf(side) - _home;
            float distance = way.Flat().Length();
            // A start less than 1 from home gives no usable direction and is skipped.
            if (distance < 1f || distance >= bestDistance)
                continue;

            (best, bestDistance) = (way, distance);
        }

        // The result lies on the ground plane and keeps its full length; it isn't a unit vector.
        return best with { Y = 0f };
    }
}
