/*
 * Rates each unit kind against the enemy mix that AIIntel reports, so that production can favour
 * what works. When a decision is due, Tick calls Decide, which counts the army into _have and then
 * fills _score kind by kind. Order later sorts production options by those stored scores without
 * working them out again. Before the first decision all scores are 0, so Order offers nothing.
 */
namespace Drovnik;

/// <summary>Decides which fighting units a machine side should favour, from what it has seen and what it has.</summary>
public sealed class AIComposition
{
    private const string NoInformation = "no information yet";

    private readonly Team _team;
    private readonly UnitRegistry _units;
    private readonly BuildingRegistry _buildings;
    private readonly AIIntel _intel;
    /// <summary>
    /// Indexed by kind; holds the last decision's scores until the next one or a Reset.
    /// </summary>
    private readonly float[] _score = new float[UnitProfile.KindCount];

    /// <summary>Living and queued units of each kind.</summary>
    private readonly int[] _have = new int[UnitProfile.KindCount];

    /// <summary>When the next decision is due, on the memory's clock.</summary>
    private float _next;

    public AIComposition(Team team, UnitRegistry units, BuildingRegistry buildings, AIIntel intel)
    {
        _team = team;
        _units = units;
        _buildings = buildings;
        _intel = intel;
    }

    public string Reason { get; private set; } = NoInformation;
    public int Decisions { get; private set; }
    public UnitKind Favourite { get; private set; } = UnitKind.Vanguard;
    public bool HasDecided => Decisions > 0;

    /// <summary>0 for a kind that the side shouldn't build, or can't.</summary>
    public float ScoreOf(UnitKind kind) => _score[(int)kind];

    public void Reset()
    {
        Array.Clear(_score);
        Array.Clear(_have);
        // Makes the next Tick decide at once instead of waiting out the old interval.
        _next = 0f;
        Decisions = 0;
        Favourite = UnitKind.Vanguard;
        Reason = NoInformation;
    }

    /// <summary>True when it decided anew.</summary>
    public bool Tick(float now, AIProfile? profile)
    {
        // A profile that doesn't adapt leaves the earlier scores in force.
        if (profile is not { AdaptsArmy: true } || now < _next)
            return false;

        // Decisions lie at least 3 seconds apart: an AdaptEvery of 1 gives 3, one of 10 gives 10.
        _next = now + MathF.Max(3f, profile.AdaptEvery);
        Decide();
        return true;
    }

    /// <summary>Writes the places of the options worth building, the best first, and returns their number.</summary>
    public int Order(ReadOnlySpan<ProductionOption> options, Span<int> into)
    {
        // Insertion sort into a span that may be shorter than the options. Scores 2, 0, 5, 3 with
        // room for two go from [0] to [2, 0] and end as [2, 3], the places of 5 and 3. Equal
        // scores keep the order of the options.
        int count = 0;
        for (int option = 0; option < options.Length; option++)
        {
            float score = ScoreOf(options[option].Unit);
            if (score <= 0f)
                continue;

            int place = count;
            while (place > 0 && ScoreOf(options[into[place - 1]].Unit) < score)
                place--;
            // The span is full of options at least as good, or has no room at all.
            if (place >= into.Length)
                continue;

            // In a full span the count stays, and the shift below pushes the worst entry out.
            count = Math.Min(count + 1, into.Length);
            for (int i = count - 1; i > place; i--)
                into[i] = into[i - 1];
            into[place] = option;
        }

        return count;
    }

    private void Decide()
    {
        // Must run before the loop, as Score reads the counts it leaves in _have.
        int fighters = CountArmy();
        Army army = _buildings.ArmyOf(_team);
        (UnitKind first, UnitKind second) = (UnitKind.Vanguard, UnitKind.Vanguard);
        (float firstScore, float secondScore) = (-1f, -1f);
        // Finds the best two in one pass. Both scores start below 0, so even kinds that score 0
        // take the places; on a tie the earlier kind stays ahead.
        for (UnitKind kind = 0; (int)kind < UnitProfile.KindCount; kind++)
        {
            float score = _score[(int)kind] = Score(kind, army, fighters);
            if (score > firstScore)
            {
                (second, secondScore) = (first, firstScore);
                (first, firstScore) = (kind, score);
            }
            else if (score > secondScore)
            {
                (second, secondScore) = (kind, score);
            }
        }

        Decisions++;
        Favourite = first;
        Reason = Explain(first, second);
    }

    /// <summary>Returns the number of fighters among all that the side has and has ordered.</summary>
    private int CountArmy()
    {
        Array.Clear(_have);
        IReadOnlyList<UnitController> units = _units.Of(_team);
        for (int i = 0; i < units.Count; i++)
            if (!units[i].IsDead)
                _have[(int)units[i].Profile.Kind]++;

        IReadOnlyList<BuildingController> buildings = _buildings.Of(_team);
        // What is queued counts like a living unit, so that a kind already on order is marked down
        // before it appears. Queues of dead buildings are passed over.
        for (int i = 0; i < buildings.Count; i++)
            for (int item = 0; buildings[i].IsAlive && item < buildings[i].Production.Count; item++)
                _have[(int)buildings[i].Production.At(item)]++;

        // Jets, builders, harvesters and repairers stay in _have but not in this total, which only
        // scales the crowding.
        int fighters = 0;
        for (int kind = 0; kind < _have.Length; kind++)
            if (IsFighter(UnitProfile.Template((UnitKind)kind)))
                fighters += _have[kind];
        return fighters;
    }

    private static bool IsFighter(UnitProfile profile) =>
        profile is { Armed: true, FixedWing: false, CanBuild: false, CanHarvest: false, RepairRate: <= 0f };

    /// <summary>How well the kind does against what was seen, for its price; less, the more of it there are.</summary>
    private float Score(UnitKind kind, Army army, int fighters)
    {
        UnitProfile profile = UnitProfile.Template(kind);
        // Skyguard never gets a score here, though those the side has still count among the
        // fighters if the profile passes IsFighter.
        if (!IsFighter(profile) || kind == UnitKind.Skyguard || !ArmyProfile.Fields(army, kind))
            return 0f;

        // Use against buildings counts a little whatever was seen. With half infantry and half
        // heavy seen, VsStructure 0.5, VsInfantry 1 and VsHeavy 0.4 give 0.06 + 0.5 + 0.2 = 0.76.
        float fit = 0.12f * profile.VsStructure;
        if (profile.HitsGround)
            fit += _intel.Share(ArmourClass.Infantry) * profile.VsInfantry + _intel.Share(ArmourClass.Light) * profile.VsLight
                + _intel.Share(ArmourClass.Heavy) * profile.VsHeavy;
        if (profile.HitsAir)
            fit += _intel.Share(ArmourClass.Aircraft) * profile.VsAir;
        if (fit <= 0f)
            return 0f;

        // The root of health times damage: 400 health and 25 damage a second make 100. The lower
        // limit of 1 keeps a weak gun from bringing the strength to nothing.
        float strength = MathF.Sqrt(profile.MaxHealth * MathF.Max(1f, profile.DamagePerSecond));
        // Measured against a fifth of the army: 4 of a kind among 20 fighters give 1 + 4 * 0.35 /
        // 4 = 1.35.
        float crowding = 1f + _have[(int)kind] * 0.35f / MathF.Max(1f, fighters / 5f);
        // Price is counted per 100, and below 100 as 100, so very cheap kinds don't run away with
        // the score. Fit 0.76, strength 100, cost 200 and crowding 1.35 give about 28.
        return fit * (strength / MathF.Max(100f, profile.Cost) * 100f) / crowding;
    }

    private string Explain(UnitKind first, UnitKind second)
    {
        ArmourClass commonest = _intel.Commonest();
        // Without a sighting the shares are only an assumption, and the text says so instead of
        // quoting them.
        string why = _intel.HasSeenEnemy
            ? $"{AIText.Percent(_intel.Share(commonest))} of what it has seen is {AIText.WordFor(commonest)}"
            : "it has not seen the enemy yet, so it assumes a mixed army";
        return $"{why}: {first} first, then {second}";
    }
}
