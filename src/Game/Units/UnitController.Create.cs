/*
 * Builds a unit around one scene object: its meshes, its marks, its movement, and the parts that
 * give it abilities. Create runs the steps in a fixed order, since later ones need earlier ones:
 * the marks read the body's mesh, and a jet's mission is handed to the movement. Body, turret,
 * tool, payload, rotor and legs hang from the unit's root object and not from the body, so they
 * don't follow the body's tilt by themselves. What the profile or the model library doesn't
 * provide stays null.
 */
namespace Drovnik;

// The unit's objects and how they are put together.
public sealed partial class UnitController
{
    private MeshRenderer _bodyRenderer = null!;

    /// <summary>Every unit has one, also where the kind has no turret mesh: it is where the shots leave.</summary>
    private SceneObject _turret = null!;
    private MeshRenderer _turretRenderer = null!;
    /// <summary>
    /// The turret's mount on a level hull, in the unit's own space.
    /// </summary>
    private Vector3 _turretRestLocal;

    // Only where the kind has them.
    private MeshRenderer? _contact;
    private MeshRenderer? _payload;
    private MeshRenderer? _tool;
    private MeshRenderer? _rotor;
    /// <summary>
    /// Null without legs; otherwise two slots, either of which may be empty.
    /// </summary>
    private MeshRenderer?[]? _limbs;

    private MeshRenderer _rankRenderer = null!;
    private UnitHealthBar _healthBar = null!;

    /// <summary>
    /// Makes a unit, which is not registered yet. The profile becomes the unit's own: it comes from
    /// <see cref="UnitProfile.For"/> and is scaled by the side's army already.
    /// </summary>
    /// <param name="yaw">Degrees.</param>
    public static UnitController Create(string name, Team team, UnitProfile profile, Vector3 position, float yaw,
        UnitSpawnContext context, SceneObject? parent)
    {
        SceneObject root = new(name, parent) { Position = position };
        // Team, Profile and _context are set here because the steps below read them.
        UnitController unit = root.Add(new UnitController { Team = team, Profile = profile, _context = context });
        unit.AddModel();
        unit.AddMarks();

        unit.Movement = root.Add(new UnitMovement());
        unit.Movement.Initialize(profile, context.Config, context.Ground, context.Obstacles, context.Registry, yaw);
        unit.Movement.SetBuildings(context.Buildings);
        unit.SetNetworkTuning(context.Config.NetSmoothing, context.Config.NetExtrapolateSeconds);
        // The turret starts in line with the hull, which got the same yaw.
        unit._turretYaw = yaw;
        unit.AddParts();
        return unit;
    }

    private void AddModel()
    {
        // Without a model library each lookup gives null. Body and turret are made all the same,
        // only without a mesh, so other code can use them without a check.
        ModelLibrary? models = _context.Models;
        UnitKind kind = Profile.Kind;
        _bodyRenderer = AddRenderer("Body", models?.Body(Team, kind), Vector3.Zero);

        _turretRestLocal = new Vector3(0, Profile.TurretHeight, Profile.TurretOffsetZ);
        AddTurret(models);

        if (models?.ContactShadow is { } shadow)
        {
            _contact = MeshRenderer.Create("Contact", Owner, shadow, _context.Materials?.Contact, new Vector3(0, 0.05f, 0), shadows: false);
            float diameter = 0.86f * Profile.RingDiameter;
            _contact.Owner.LocalScale = new Vector3(diameter, 1, diameter);
        }

        if (models?.Payload(kind) is { } payload)
        {
            _payload = AddRenderer("Payload", payload, models.PayloadMount(kind));
            // Starts inactive, and CarryParts leaves it alone as long as it is.
            _payload.Owner.Active = false;
        }

        if (models?.Tool(Team, kind) is { } tool)
            _tool = AddRenderer("Tool", tool, models.ToolMount(kind));

        if (models?.Rotor(Team, kind) is { } rotor)
        {
            _rotor = AddRenderer("Rotor", rotor, models.RotorMountOf(kind));
            _rotor.CastsShadows = false;
        }

        for (int index = 0; index < 2; index++)
        {
            if (models?.Limb(Team, kind, index) is not { } limb)
                continue;

            // A missing leg leaves its slot null and the other keeps its index, because TickLegs
            // swings slot 0 against slot 1.
            _limbs ??= new MeshRenderer?[2];
            _limbs[index] = AddRenderer("Leg" + index, limb, ModelLibrary.HipMounts[index]);
        }
    }

    private void AddTurret(ModelLibrary? models)
    {
        _turretRenderer = AddRenderer("Turret", models?.Turret(Team, Profile.Kind), _turretRestLocal);
        _turret = _turretRenderer.Owner;
        float drop = models?.TurretDrop(Profile.Kind) ?? 0;
        if (drop == 0)
            return;

        // The upper bodies of infantry are modelled from the ground up: they hang below the mount.
        MeshRenderer lowered = MeshRenderer.Create("TurretMesh", _turret, _turretRenderer.Mesh, _turretRenderer.Material, new Vector3(0, -drop, 0));
        // The new renderer has taken over mesh and material by now. The object _turret stays as
        // the mount, so aiming still turns about the mount while the mesh hangs lower, and
        // _turretRenderer now sits on a child of it.
        _turretRenderer.Destroy();
        _turretRenderer = lowered;
    }

    private void AddMarks()
    {
        ModelLibrary? models = _context.Models;
        MaterialLibrary? materials = _context.Materials;
        Selection = Owner.Add(new UnitSelection());
        Selection.Build(models?.SelectionRing, materials?.SelectionRing, Profile.RingDiameter);
        // An aircraft's ring goes 0.2 m below the lowest point of its hull: a mesh reaching down
        // to -0.8 puts it at -1. Without a mesh the height is left as it was.
        if (Profile.Flies && _bodyRenderer.Mesh is { } hull)
            Selection.SetHeight(hull.Bounds.Min.Y - 0.2f);

        _healthBar = Owner.Add(new UnitHealthBar());
        _healthBar.Build(models?.HealthBarBack, models?.HealthBarChip, models?.HealthBarFill(Team), materials?.Fx,
            Profile.BarWidth, Profile.BarHeight);
        _healthBar.UseStateColours(models?.HealthBarState(0), models?.HealthBarState(1), models?.HealthBarState(2));
        _healthBar.SetOwner(Team);

        // Made without a mesh and inactive, as a new unit shows no badge.
        _rankRenderer = MeshRenderer.Create("Rank", Owner, null, materials?.Fx, new Vector3(0, Profile.BarHeight + 0.42f, 0), shadows: false);
        _rankRenderer.Owner.Active = false;
    }

    private void AddParts()
    {
        Health = new UnitHealth(Profile.MaxHealth);
        // Health reports back through these events: Died leads to OnDied, which begins the wreck.
        Health.Damaged += OnDamaged;
        Health.Died += OnDied;

        // Made for units without weapons too, so StandDown can call it unchecked. The parts below
        // stay null where the profile doesn't grant them and need a check.
        Combat = new UnitCombat();
        Combat.Initialize(this, Profile, _context);

        if (Profile.CanHarvest)
        {
            Harvester = new UnitHarvester();
            Harvester.Initialize(this, Profile, _context);
        }

        if (Profile.CanRepair)
        {
            Support = new UnitSupport();
            Support.Initialize(this, Profile, _context);
        }

        if (Profile.Armed)
        {
            Orders = new UnitOrders();
            Orders.Initialize(this, _context);
        }

        if (Profile.CanBuild)
        {
            BuildQueue = new UnitBuilder();
            BuildQueue.Initialize(this, _context);
        }

        if (Profile.CanCapture)
        {
            Capturer = new UnitCapturer();
            Capturer.Initialize(this, Profile, _context);
        }

        if (Profile.FixedWing)
        {
            Mission = new AirMission();
            Mission.Initialize(this, Profile, _context.Config, _context.Registry, _context.Buildings, _context.Ground);
            // Needs the movement, so Create must make that before it calls AddParts.
            Movement.SetMission(Mission);
        }
    }

    /// <summary>
    /// The material is chosen by mesh and team, so without a mesh none is looked up.
    /// </summary>
    private MeshRenderer AddRenderer(string name, Mesh? mesh, Vector3 localPosition) =>
        MeshRenderer.Create(name, Owner, mesh, mesh == null ? null : _context.Materials?.For(mesh, Team), localPosition);
}
