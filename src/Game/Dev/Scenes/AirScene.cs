/*
 * Stages an air attack that keeps itself going. Build sets up the airfield, six aircraft and five
 * enemy tanks, with Add entering each unit in the stage's registry. Update then hands out orders
 * through Task every eight seconds and keeps the camera's centre on the chosen aircraft.
 */
namespace Drovnik;

/// <summary>
/// Jets that fly sorties from their airfield against a column of tanks, and helicopters that circle over it. The camera
/// follows the first jet; "-dvkFollow 3" follows another aircraft, "-dvkFollow 9" watches the airfield.
/// </summary>
public sealed class AirScene : StagedScene
{
    private static readonly UnitKind[] Aircraft =
        [UnitKind.Falcon, UnitKind.Falcon, UnitKind.Condor, UnitKind.Hornet, UnitKind.Hornet, UnitKind.Thunderbolt];

    private readonly List<UnitController> _aircraft = [];
    private readonly List<UnitController> _targets = [];
    private UnitSpawnContext _context = null!;
    private int _followed;
    private float _clock;

    protected override void Build()
    {
        BattleStage stage = new(Owner, Camera, 0);
        _context = stage.Context;
        stage.AddBuildings().Place(BuildingKind.Airfield, Team.Player, Vector3.Zero, 0f, instant: true);

        for (int i = 0; i < Aircraft.Length; i++)
            _aircraft.Add(Add(Aircraft[i], Team.Player, new Vector3(-12f + 8f * i, 0f, -14f)));
        for (int i = 0; i < 5; i++)
            _targets.Add(Add(UnitKind.Vanguard, Team.Enemy, new Vector3(30f, 0f, 150f + 9f * i)));

        PerfProbe.Immortal = true;
        // An index into _aircraft, 0 without the option. From 6 up it names no aircraft: the
        // distance is then 60 instead of 26, and Update leaves Center alone.
        _followed = (int)(CommandLine.Number("-dvkFollow") ?? 0);
        AddGround(new Color(0.36f, 0.42f, 0.24f), 600f);
        Distance = _followed < _aircraft.Count ? 26f : 60f;
        Yaw = 150f;
        LightAsInMatch(_context.Config);
    }

    protected override void Update()
    {
        _clock -= Time.Delta;
        // _clock starts at zero, so orders go out on the first update. The sixth aircraft shares
        // the first target, as 5 % 5 = 0.
        if (_clock <= 0f)
        {
            _clock = 8f;
            for (int i = 0; i < _aircraft.Count; i++)
                Task(_aircraft[i], _targets[i % _targets.Count]);
        }

        if (_followed < _aircraft.Count)
            Center = _aircraft[_followed].Position;
    }

    private static void Task(UnitController aircraft, UnitController target)
    {
        // With a mission, the attack is ordered only once that is ready. Without one, the aircraft
        // gets a new random point near the target only when its last order is done.
        if (aircraft.Mission is { } mission)
        {
            if (mission.IsReady)
                aircraft.Combat.OrderAttack(target);
        }
        else if (!aircraft.Movement.HasOrder)
            aircraft.Movement.SetDestination(target.Position + new Vector3(Rand.Range(-60f, 60f), 0f, Rand.Range(-90f, 30f)), Vector3.UnitZ);
    }

    private UnitController Add(UnitKind kind, Team team, Vector3 position)
    {
        UnitController unit = UnitController.Create(kind.ToString(), team, UnitProfile.For(kind), position, 0f, _context, Owner);
        unit.Mission?.Deployed(position);
        _context.Registry.Register(unit);
        return unit;
    }
}
