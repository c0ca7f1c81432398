namespace Drovnik;

/// <summary>How a machine side of one level plays. Times are seconds, distances metres.</summary>
public sealed class AIProfile
{
    public AIDifficulty Level;
    public string DisplayName = "EASY";
    public float TickInterval = 0.5f;
    public float EngageDelay = 1.4f;
    public float DetectionRange = 28f;          // contact is lost beyond 1.6 times it
    public float RetargetDelay = 0.9f;
    public int FocusPerTarget = 1;              // units on one target before they spread
    public float SpreadPenalty = 0.45f;         // for each unit beyond that
    public bool PrioritiseTargets;
    public bool RangeDiscipline;
    public bool WithdrawWounded;
    public float WoundedFraction = 0.28f;       // of full health
    public bool ChoosesPlans;                   // otherwise it always assaults
    public bool CanFlank;
    public float PlanCommitSeconds = 2.5f;      // least time in a posture
    public float PlanSwitchMargin = 0.12f;      // score by which a new posture must be better
    public float FirstBuildDelay = 8f;          // after the round start
    public float BuildInterval = 4.5f;
    public int BuildDepth = 2;                  // steps followed of the fixed build order
    public int QueueDepth = 1;
    public int ScoutsWanted;
    public bool AdaptsArmy;                     // builds against what it has seen
    public float AdaptEvery = 45f;
    public int FactoriesWanted = 1;
    public int BuildersWanted = 1;
    public bool HarassesEconomy;
    public bool UsesAirStrikes;
    public float DefenceReaction = 5f;          // how long a threat must last before the army turns to it
    public int WantedCollectors = 1;
    public int SpendFloor;                      // credits kept back from what can wait
    public bool Expands;
    public float ExpandDistance = 70f;          // a depot this close to ore counts as serving it
    public float Commitment = 0.6f;             // decides how many sites may be open at once
    public int GrowthBuildings;                 // placed after the fixed order
    public float DrillSearchRadius = 90f;       // from home
    public float FirstWaveSeconds = 300f;       // round time
    public int BarrageMinTargets;               // 0: never fires
    public int WaveSize = 6;
    public int WaveGrowth = 1;                  // units added for each wave sent
    public int WavesInStock;                    // armed for beforehand; 0: for as many as it can pay
    public float WaveCooldown = 90f;
    public float RetreatShare;                  // of the strength at launch; 0: never turns back
    public float DefendRadius = 55f;            // around any building of the side
    public float MusterDistance = 55f;          // from home
    public float Aggression = 0.3f;

    /// <summary>A fresh record; any value that is no level gives the easy one.</summary>
    public static AIProfile For(AIDifficulty level)
    {
        int column = level is >= AIDifficulty.Easy and <= AIDifficulty.Professional ? (int)level : 0;
        T By<T>(T easy, T medium, T hard, T professional) =>
            column switch { 1 => medium, 2 => hard, 3 => professional, _ => easy };

        return new AIProfile
        {
            Level = (AIDifficulty)column,
            DisplayName = By("EASY", "MEDIUM", "HARD", "PRO"),
            TickInterval = By(0.45f, 0.3f, 0.22f, 0.16f),
            EngageDelay = By(1.3f, 0.85f, 0.5f, 0.35f),
            DetectionRange = By(28f, 32f, 36f, 40f),
            RetargetDelay = By(0.85f, 0.6f, 0.35f, 0.25f),
            FocusPerTarget = By(1, 2, 3, 4),
            SpreadPenalty = By(0.45f, 0.35f, 0.25f, 0.2f),
            PrioritiseTargets = By(false, false, true, true),
            RangeDiscipline = By(false, false, true, true),
            WithdrawWounded = By(false, false, true, true),
            WoundedFraction = By(0.28f, 0.28f, 0.26f, 0.32f),
            ChoosesPlans = By(false, true, true, true),
            CanFlank = By(false, false, false, true),
            PlanCommitSeconds = By(2.5f, 3.5f, 3f, 2.2f),
            PlanSwitchMargin = By(0.12f, 0.2f, 0.15f, 0.1f),
            FirstBuildDelay = By(14f, 10f, 7f, 5f),
            BuildInterval = By(7f, 5f, 3.6f, 2.8f),
            BuildDepth = By(3, 6, 10, 14),
            QueueDepth = By(1, 2, 3, 4),
            ScoutsWanted = By(0, 1, 1, 2),
            AdaptsArmy = By(false, true, true, true),
            AdaptEvery = By(45f, 45f, 22f, 10f),
            FactoriesWanted = By(1, 2, 3, 4),
            BuildersWanted = By(1, 2, 3, 4),
            HarassesEconomy = By(false, false, true, true),
            UsesAirStrikes = By(false, false, true, true),
            DefenceReaction = By(6f, 3.2f, 1.6f, 0.8f),
            WantedCollectors = By(1, 2, 4, 6),
            SpendFloor = By(0, 150, 400, 700),
            Expands = By(false, false, true, true),
            ExpandDistance = By(70f, 70f, 78f, 62f),
            Commitment = By(0.4f, 0.55f, 0.7f, 0.85f),
            GrowthBuildings = By(0, 3, 8, 16),
            DrillSearchRadius = By(70f, 90f, 110f, 130f),
            FirstWaveSeconds = By(720f, 600f, 420f, 300f),
            BarrageMinTargets = By(0, 6, 5, 4),
            WaveSize = By(6, 7, 8, 9),
            WaveGrowth = By(1, 2, 3, 3),
            WavesInStock = By(2, 3, 0, 0),
            WaveCooldown = By(150f, 100f, 75f, 55f),
            RetreatShare = By(0f, 0.25f, 0.33f, 0.4f),
            DefendRadius = By(45f, 55f, 65f, 75f),
            MusterDistance = By(50f, 55f, 58f, 60f),
            Aggression = By(0.1f, 0.3f, 0.5f, 0.7f),
        };
    }
}
