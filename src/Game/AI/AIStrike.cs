/*
 * Every two seconds works out the spot where a barrage would hit most and, if that is worth
 * enough, orders one there. Tick first checks the support power and the level's threshold; only
 * then does BestTarget have CollectTargets refill the shared target list, and scores each enemy
 * unit in it by what stands around.
 */
namespace Drovnik;

/// <summary>Fires a machine side's barrage where it hurts most.</summary>
public sealed class AIStrike(Team team, GameConfig config, UnitRegistry units, BuildingRegistry buildings, FogOfWar? fog,
    SupportPowers? powers, Action<MatchCommand>? execute)
{
    private const float ThinkSeconds = 2f;
    private const int BuildingScore = 2;

    /// <summary>What the side sees of its enemies that a shell could hit, with what each is worth.</summary>
    private readonly List<(Vector3 At, int Worth)> _targets = new(64);
    private AIProfile _profile = AIProfile.For(config.EnemyDifficulty);
    /// <summary>
    /// Starts at zero, so the first Tick already thinks.
    /// </summary>
    private float _think;

    /// <summary>Barrages called.</summary>
    public int Struck { get; set; }

    public void SetDifficulty(AIDifficulty level) => _profile = AIProfile.For(level);

    public void Tick(float dt)
    {
        _think -= dt;
        if (_think > 0f)
            return;

        _think = ThinkSeconds;
        int least = _profile.BarrageMinTargets;
        // A threshold of zero or less turns barrages off. As it is at least 1 here, the score 0 of
        // an empty list never leads to a strike on the default point.
        if (powers?.Ready(team) != true || least <= 0 || BestTarget(out Vector3 at) < least)
            return;

        execute?.Invoke(AIOrders.For(MatchCommandKind.Barrage, team) with { X = at.X, Z = at.Z });
        Struck++;
    }

    /// <summary>The unit with the most around it; buildings count, but are never aimed at.</summary>
    private int BestTarget(out Vector3 best)
    {
        int aims = CollectTargets();
        float reach = config.BarrageRadius * config.BarrageRadius;
        int bestScore = 0;
        best = default;
        for (int aim = 0; aim < aims; aim++)
        {
            Vector3 at = _targets[aim].At;
            // The unit counts itself: with two more units and one building in reach it scores 1 +
            // 2 + 2 = 5.
            int score = 0;
            foreach ((Vector3 other, int worth) in _targets)
            {
                float x = other.X - at.X, z = other.Z - at.Z;
                if (x * x + z * z <= reach)
                    score += worth;
            }

            // On a tie the unit listed first stays the aim.
            if (score > bestScore)
                (best, bestScore) = (at, score);
        }

        return bestScore;
    }

    /// <summary>Returns the number of units, which come first.</summary>
    private int CollectTargets()
    {
        // Without fog the sight is null, and null != false lets every valid target through as
        // visible.
        VisionField? sight = fog?.Of(team);
        _targets.Clear();
        foreach (Team side in Teams.All)
        {
            IReadOnlyList<UnitController> enemies = units.Of(side);
            for (int i = 0; i < enemies.Count; i++)
                if (Targeting.IsValidBarrageTarget(team, enemies[i]) && sight?.IsVisible(enemies[i].Position) != false)
                    _targets.Add((enemies[i].Position, 1));
        }

        // Counted before the buildings are added, so that BestTarget can aim at indices below it
        // only.
        int aims = _targets.Count;
        foreach (Team side in Teams.All)
        {
            IReadOnlyList<BuildingController> enemies = buildings.Of(side);
            for (int i = 0; i < enemies.Count; i++)
                if (Targeting.IsValidTarget(team, enemies[i]) && sight?.IsVisible(enemies[i].Position) != false)
                    _targets.Add((enemies[i].Position, BuildingScore));
        }

        return aims;
    }
}
