/*
 * Picks an army's posture by adding fixed bonuses and penalties into a score for each of the five.
 * Reconsider is the regular entry: it counts time, fills the shared score array and passes the
 * winner to Adopt, which records a switch. A rival must wait out the commitment time and win by a
 * margin, so the army does not waver between plans of nearly equal worth. Explain only puts the
 * choice into words.
 */
namespace Drovnik;

/// <summary>Chooses how a machine side's army fights, and stays with it for a while.</summary>
public sealed class ArmyPlanner
{
    /// <summary>Metres a second from which the enemy counts as coming.</summary>
    private const float Advancing = 0.6f;

    /// <summary>A handful of soldiers has no flank worth the way round it.</summary>
    private const int FewestToFlank = 4;

    private const string NoContact = "no contact yet";

    /// <summary>
    /// Indexed by the numeric value of ArmyPosture; a sixth posture would need a longer array and a
    /// wider loop in Reconsider.
    /// </summary>
    private readonly float[] _scores = new float[5];

    public ArmyPosture Posture { get; private set; }
    public string Reason { get; private set; } = NoContact;
    public float TimeInPosture { get; private set; }

    /// <summary>The best score of the latest choice.</summary>
    public float Confidence { get; private set; }
    public int PlanChanges { get; private set; }

    public float ScoreOf(ArmyPosture posture) => _scores[(int)posture];

    public void Reset()
    {
        Posture = ArmyPosture.Hold;
        Reason = NoContact;
        TimeInPosture = Confidence = 0f;
        PlanChanges = 0;
        Array.Clear(_scores);
    }

    /// <summary>
    /// Time runs on while the assessment is invalid, so the commitment may be served before the
    /// first contact. An invalid assessment leaves posture, reason and scores as they were.
    /// </summary>
    public void Reconsider(in BattleAssessment battle, AIProfile profile, float dt)
    {
        TimeInPosture += dt;
        if (!profile.ChoosesPlans)
        {
            Adopt(ArmyPosture.Assault, "no plan - advance regardless", 1f);
            return;
        }

        if (!battle.Valid)
            return;

        ArmyPosture best = ArmyPosture.Hold;
        for (ArmyPosture posture = ArmyPosture.Hold; posture <= ArmyPosture.Press; posture++)
        {
            _scores[(int)posture] = Score(posture, battle, profile);
            // Strictly greater, so a tie goes to the posture with the lower number.
            if (ScoreOf(posture) > ScoreOf(best))
                best = posture;
        }

        Confidence = ScoreOf(best);
        // Compares with the score the present posture has just got, not the one it was adopted
        // with. With a margin of 0.1, Skirmish at 1.01 does not displace Hold at 0.97.
        bool isBetter = TimeInPosture >= profile.PlanCommitSeconds && Confidence >= ScoreOf(Posture) + profile.PlanSwitchMargin;
        // When the present posture wins again, Adopt still runs, which brings the reason up to
        // date without restarting the time.
        if (best == Posture || isBetter)
            Adopt(best, Explain(best, battle), Confidence);
    }

    public void Adopt(ArmyPosture posture, string reason, float score)
    {
        if (posture != Posture)
        {
            Posture = posture;
            TimeInPosture = 0f;
            PlanChanges++;
        }

        Reason = reason;
        Confidence = score;
    }

    /// <summary>
    /// The guards test the same limits as the scores, such as fewer than 4 enemies in ScorePress;
    /// change both together or the reason will not fit the choice.
    /// </summary>
    public static string Explain(ArmyPosture posture, in BattleAssessment battle) => posture switch
    {
        ArmyPosture.Hold when battle.ClosingSpeed > Advancing => $"they are advancing at {battle.ClosingSpeed:F1}m/s - let them come",
        ArmyPosture.Hold => $"holding: {battle.MyGunsOnTarget} of my guns bear against {battle.TheirGunsOnTarget} of theirs",
        ArmyPosture.Skirmish when Outranges(battle) =>
            $"outranging them {battle.MyMeanRange:F0}m to {battle.TheirMeanRange:F0}m - trade at distance",
        ArmyPosture.Skirmish => $"weaker at {battle.PowerRatio:F2} of their strength - refuse a close fight",
        ArmyPosture.Assault => $"they are not coming and I am at {battle.PowerRatio:F2} strength - close on them",
        ArmyPosture.Flank =>
            $"their {(battle.WeakFlankSign > 0f ? "right" : "left")} is {100f * battle.FlankImbalance:F0}% thinner - mass against it",
        ArmyPosture.Press when battle.TheirAlive < 4 => $"only {battle.TheirAlive} of them left - finish it",
        ArmyPosture.Press => $"{battle.PowerRatio:F2} to 1 up - press before they recover",
        _ => "",
    };

    private static bool Outranges(in BattleAssessment battle) => battle.MyMeanRange > battle.TheirMeanRange + 1.5f;

    private static float Score(ArmyPosture posture, in BattleAssessment battle, AIProfile profile) => posture switch
    {
        ArmyPosture.Hold => ScoreHold(battle),
        ArmyPosture.Skirmish => ScoreSkirmish(battle, profile),
        ArmyPosture.Assault => ScoreAssault(battle),
        ArmyPosture.Flank => ScoreFlank(battle, profile),
        _ => ScorePress(battle),
    };

    /// <summary>
    /// An advancing enemy and a power ratio of 0.9 give 0.75 + 0.22 = 0.97. If nobody advances and
    /// no gun bears on either side, an even fight gives 0.3 - 0.45 = -0.15, which leaves the field
    /// to Assault at 0.64.
    /// </summary>
    private static float ScoreHold(in BattleAssessment battle)
    {
        bool coming = battle.ClosingSpeed > Advancing;
        float score = coming ? 0.75f : 0.3f;
        if (battle.PowerRatio < 1f)
            score += 0.22f;
        if (battle.MyGunsOnTarget > battle.TheirGunsOnTarget)
            score += 0.2f;
        if (!coming && battle.MyGunsOnTarget + battle.TheirGunsOnTarget == 0)
            score -= 0.45f;
        if (battle.PowerRatio > 1.5f)
            score -= 0.2f;
        return score;
    }

    private static float ScoreSkirmish(in BattleAssessment battle, AIProfile profile)
    {
        // Without range discipline the start of -1 cannot be made good: all the bonuses together
        // come to 0.97.
        float score = profile.RangeDiscipline ? 0.22f : -1f;
        if (Outranges(battle))
            score += 0.34f;
        if (battle.PowerRatio < 0.85f)
            score += 0.3f;
        if (battle.MyWoundedShare > 0.3f)
            score += 0.18f;
        if (battle.ClosingSpeed > Advancing && battle.PowerRatio < 0.7f)
            score += 0.15f;
        if (battle.PowerRatio > 1.4f)
            score -= 0.35f;
        return score;
    }

    private static float ScoreAssault(in BattleAssessment battle)
    {
        float score = battle.ClosingSpeed > Advancing ? 0.34f - 0.32f : 0.64f;
        if (battle.PowerRatio > 1.05f)
            score += 0.22f;
        if (battle.PowerRatio < 0.8f)
            score -= 0.3f;
        return score;
    }

    private static float ScoreFlank(in BattleAssessment battle, AIProfile profile)
    {
        float score = profile.CanFlank && battle.TheirAlive >= FewestToFlank ? 0.1f : -1f;
        if (battle.FlankImbalance > 0.22f)
            score += 0.45f * battle.FlankImbalance + 0.32f;
        if (battle.PowerRatio > 0.9f)
            score += 0.16f;
        if (battle.MeanGap > 26f)
            score += 0.14f;
        // More than half of the army already has a target under its guns: with 10 alive, 6 guns on
        // target cost 0.45 and 5 cost nothing.
        if (battle.MyAlive < 2 * battle.MyGunsOnTarget)
            score -= 0.45f;
        if (battle.PowerRatio < 0.75f)
            score -= 0.3f;
        return score;
    }

    /// <summary>
    /// Few enemies are not enough by themselves: 3 left at even strength give 0.05 + 0.45 - 0.4 =
    /// 0.1, but at 2 to 1 they give 0.6 + 0.45 = 1.05.
    /// </summary>
    private static float ScorePress(in BattleAssessment battle)
    {
        float score = battle.PowerRatio > 1.6f ? 0.6f : 0.05f;
        if (battle.TheirAlive < 4)
            score += 0.45f;
        if (battle.TheirHealthShare < 0.4f)
            score += 0.25f;
        if (battle.PowerRatio < 1.1f)
            score -= 0.4f;
        return score;
    }
}
