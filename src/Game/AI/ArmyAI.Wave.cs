/*
 * Leads an attack wave over the map and chooses what it goes for. LaunchWave marks the units and
 * picks an objective; March then takes one step per call: it searches, strikes a building near by,
 * ticks off a place it has reached, or waits for or begins a leg. An objective is a building, a
 * yard, an ore field or a search, told apart by fields that DropObjective clears before
 * PickObjective sets them anew. NoteObjectiveDone has to run before the next pick, or the wave
 * would choose the place it stands on again.
 */
namespace Drovnik;

// An attack wave: who goes, where to, and the march there leg by leg.
public sealed partial class ArmyAI
{
    /// <summary>A wave that gets into a base finds all that stands within so many metres of its middle.</summary>
    private const float YardRadius = 60f;

    /// <summary>Starts and ore fields that waves have been to since all of them were open again.</summary>
    private readonly bool[] _yardCleared = new bool[Teams.Count];
    /// <summary>
    /// Indexed like the list of ore fields. PickOreToSearch replaces it when the list outgrows it,
    /// which opens the fields again.
    /// </summary>
    private bool[] _fieldVisited = new bool[64];

    private bool _objectiveIsYard;

    /// <summary>The ore field that is searched; -1 for none.</summary>
    private int _objectiveField = -1;
    /// <summary>
    /// Means something only for a yard or a building; DropObjective leaves the old value standing.
    /// </summary>
    private Team _objectiveTeam;
    private BuildingController? _objectiveStructure;

    /// <summary>The march goes in legs; the timer lets it go on without stragglers.</summary>
    private bool _hasLeg;
    private Vector3 _legPoint;
    /// <summary>
    /// Search shares this timer for the pause between its rounds of parties.
    /// </summary>
    private float _legTimer;

    public int WavesLaunched { get; private set; }
    public bool HasCampaignObjective { get; private set; }
    public Vector3 CampaignObjective { get; private set; }

    /// <summary>Everybody who can still fight goes.</summary>
    private void LaunchWave()
    {
        WavesLaunched++;
        _lastWaveAt = _roundTime;
        // JoinWave adds up the power of the units in here, so it has to start at zero.
        _waveAtLaunch = 0f;
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i].IsLive && !_brains[i].Withdrawing)
                JoinWave(ref _brains[i]);
        // Comes after the joining, because distances are measured from the wave's centre and its
        // size decides whether ore is searched.
        PickObjective();
    }

    /// <summary>
    /// Once per unit and wave: a second call would count its power twice.
    /// </summary>
    private void JoinWave(ref Brain brain)
    {
        brain.InWave = true;
        _waveAtLaunch += brain.Unit.Power;
    }

    private void DisbandWave()
    {
        for (int i = 0; i < _brainCount; i++)
            _brains[i].InWave = false;
    }

    private void March()
    {
        Vector3 centre = WaveCentre(out int members);
        if (members == 0)
        {
            _war.Force(ArmyCampaign.Muster, "the wave is gone");
            return;
        }

        if (_searches && !KnowsStructure())
        {
            Search();
            return;
        }

        // PickStructure applies the same test as KnowsStructure, so this pick finds a building and
        // ends the search.
        if (_searches)
            PickObjective();
        bool isGone = _objectiveStructure != null && !Targeting.IsValidTarget(CommandedTeam, _objectiveStructure);
        if ((!HasCampaignObjective || isGone) && !PickObjective())
        {
            _war.Force(ArmyCampaign.Muster, "nothing left it knows how to reach");
            return;
        }

        // A building near the wave goes before the objective. Without a leg to wait for, the march
        // goes on from wherever the wave stands once the strike is over.
        if (BestStructureNear(centre, 60f) is { } structure)
        {
            Strike(structure);
            _hasLeg = false;
            return;
        }

        if (Targeting.PlanarDistance(centre, CampaignObjective) < ArrivalDistance)
        {
            NoteObjectiveDone();
            _hasLeg = false;
            if (!PickObjective())
                _war.Force(ArmyCampaign.Muster, "the ground it came for is empty");
            return;
        }

        if (!WaitsForStragglers(centre, members))
            BeginLeg(centre);
    }

    /// <summary>Infantry sees little, so a wave goes closer to a building than to a place.</summary>
    private float ArrivalDistance => _objectiveStructure != null ? 14f : 28f;

    /// <summary>
    /// Waits only while all four conditions hold, so a lost straggler costs no more than the rest
    /// of the timer. The room stays at 22 m up to 84 members; 100 members get 24 m.
    /// </summary>
    private bool WaitsForStragglers(Vector3 centre, int members)
    {
        // A large wave needs more room to stand in.
        float room = MathF.Max(22f, 2.4f * MathF.Sqrt(members));
        return _hasLeg && _legTimer > 0f && Targeting.PlanarDistance(centre, _legPoint) >= 16f && WaveShareNear(_legPoint, room) < 0.6f;
    }

    private void BeginLeg(Vector3 centre)
    {
        Vector3 way = (CampaignObjective - centre) with { Y = 0f };
        // With 150 m to go the leg aims 60 m ahead, with 40 m to go at the objective itself, so it
        // doesn't overshoot.
        _legPoint = Walkable(centre + Numbers.Normalize(way) * MathF.Min(60f, way.Length()));
        _hasLeg = true;
        _legTimer = 35f;
        _warBuffer.Clear();
        // Units with a target stay out, because MoveTogether clears orders and would pull them
        // from their fight; they can join a later leg.
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i] is { InWave: true, IsLive: true, Withdrawing: false, IsFree: true })
                _warBuffer.Add(_brains[i].Unit);
        MoveTogether(_warBuffer, _legPoint);
    }

    /// <summary>Turns the idle part of the wave on the buildings around it.</summary>
    private void Strike(BuildingController structure)
    {
        for (int i = 0; i < _brainCount; i++)
        {
            ref Brain brain = ref _brains[i];
            if (brain is not { InWave: true, IsLive: true, Withdrawing: false } || brain.Unit.Combat.Target != null
                || Targeting.IsValidTarget(CommandedTeam, brain.Unit.Combat.TargetBuilding))
                continue;

            // A building within 45 m of the unit itself comes first, which spreads the fire of a
            // wide wave; the one March found is the fallback.
            if (brain.Unit.Combat.OrderAttack(BestStructureNear(brain.Unit.Position, 45f) ?? structure))
                OrdersIssued++;
        }
    }

    /// <summary>
    /// Withdrawing units count too, though they get no marching orders. With no members the result
    /// is the zero vector, so callers look at the count first.
    /// </summary>
    private Vector3 WaveCentre(out int members)
    {
        Vector3 sum = default;
        members = 0;
        for (int i = 0; i < _brainCount; i++)
        {
            if (_brains[i] is not { InWave: true, IsLive: true })
                continue;

            sum += _brains[i].Unit.Position;
            members++;
        }

        return sum / Math.Max(1, members);
    }

    private float WaveShareNear(Vector3 point, float radius)
    {
        int members = 0, near = 0;
        for (int i = 0; i < _brainCount; i++)
        {
            if (_brains[i] is not { InWave: true, IsLive: true })
                continue;

            members++;
            if (Targeting.PlanarDistance(_brains[i].Unit.Position, point) <= radius)
                near++;
        }

        // An empty wave counts as gathered, so nothing waits for it.
        return members == 0 ? 1f : (float)near / members;
    }

    /// <summary>
    /// The cast to uint turns a field of -1 into 4294967295, beyond the array, so that case falls
    /// through to the building.
    /// </summary>
    private void NoteObjectiveDone()
    {
        if (_objectiveIsYard)
        {
            _yardCleared[(int)_objectiveTeam] = true;
            RememberBuildings(_objectiveTeam, YardRadius);
        }
        else if ((uint)_objectiveField < (uint)_fieldVisited.Length)
        {
            _fieldVisited[_objectiveField] = true;
        }
        else
        {
            // Forgets the sighting, or PickStructure would send the wave straight back to it.
            _sightings.RemoveAll(seen => seen.Building == _objectiveStructure);
        }
    }

    /// <summary>The nearest building known; else a start to look at, else ore, else the whole map, for which a large wave doesn't wait.</summary>
    private bool PickObjective()
    {
        DropObjective();
        Vector3 from = WaveCentre(out int members);
        if (members == 0)
            from = Home;
        if (PickStructure(from))
            return true;
        // PickYard relies on this check. It is the only way to end up without an objective.
        if (_homeOf == null)
            return false;
        // With parties of 6, a wave of 23 still looks at ore, while one of 24 goes straight to the
        // search.
        if (PickYard(from) || (members < 4 * PartySize && PickOreToSearch(from)))
            return true;

        // The wave's own place stands in as objective, so that March sees one as set.
        SetObjective(from);
        return _searches = true;
    }

    private bool KnowsStructure() => _sightings.Exists(seen => Targeting.IsValidTarget(CommandedTeam, seen.Building));

    /// <summary>
    /// Each nearer find overwrites the last, and distance is taken to where the building was seen.
    /// The result is right only after DropObjective.
    /// </summary>
    private bool PickStructure(Vector3 from)
    {
        float best = float.MaxValue;
        foreach (Sighting seen in _sightings)
        {
            float distance = Targeting.PlanarDistance(from, seen.At);
            if (distance >= best || !Targeting.IsValidTarget(CommandedTeam, seen.Building))
                continue;

            best = distance;
            SetObjective(seen.At);
            _objectiveStructure = seen.Building;
            _objectiveTeam = seen.Team;
        }

        return HasCampaignObjective;
    }

    private bool PickYard(Vector3 from)
    {
        float best = float.MaxValue;
        foreach (Team side in Teams.All)
        {
            if (_yardCleared[(int)side] || !IsLiveOpponent(side))
                continue;

            Vector3 yard = _homeOf!(side);
            float distance = Targeting.PlanarDistance(from, yard);
            if (distance >= best)
                continue;

            best = distance;
            SetObjective(yard);
            _objectiveIsYard = true;
            _objectiveTeam = side;
        }

        return HasCampaignObjective;
    }

    private bool PickOreToSearch(Vector3 from)
    {
        IReadOnlyList<ResourceField> fields = _buildings?.Resources?.Fields ?? [];
        if (_fieldVisited.Length < fields.Count)
            _fieldVisited = new bool[fields.Count];

        float best = float.MaxValue;
        for (int i = 0; i < fields.Count; i++)
        {
            float distance = fields[i].DistanceTo(from);
            if (_fieldVisited[i] || distance >= best)
                continue;

            best = distance;
            SetObjective(fields[i].Center);
            _objectiveField = i;
        }

        // With every field visited the marks are wiped but this pick still fails; the next one may
        // choose ore again.
        if (!HasCampaignObjective)
            Array.Clear(_fieldVisited);
        return HasCampaignObjective;
    }

    private void SetObjective(Vector3 at)
    {
        HasCampaignObjective = true;
        CampaignObjective = at;
    }

    private void DropObjective()
    {
        HasCampaignObjective = false;
        _objectiveIsYard = false;
        _objectiveStructure = null;
        _objectiveField = -1;
        _searches = false;
    }

    private string DescribeObjective() =>
        _searches ? "wherever they hide"
        : _objectiveField >= 0 ? "the ore"
        : _objectiveIsYard ? Teams.DisplayName(_objectiveTeam) + "'s yard"
        : Teams.DisplayName(_objectiveTeam) + "'s " + _objectiveStructure?.Profile.DisplayName;
}
