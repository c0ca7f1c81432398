/*
 * Scores the campaigns against a picture of the war and keeps the one that the army follows.
 * Reconsider fills the scores, takes the best and passes it to Force, which alone changes the
 * campaign during a round. Attack and Regroup score themselves differently while they are the
 * present campaign, so the result depends on the state as well as on the war. That, with a least
 * time and a margin, stops the army from wavering.
 */
namespace Drovnik;

/// <summary>Chooses between the campaigns of a machine side's army.</summary>
public sealed class WarPlanner
{
    private const float LeastSeconds = 6f;
    private const float Margin = 0.1f;

    private readonly float[] _scores = new float[5];

    public ArmyCampaign Campaign { get; private set; } = ArmyCampaign.Muster;
    public string Reason { get; private set; } = "gathering";
    public float TimeInCampaign { get; private set; }
    public int Changes { get; private set; }

    /// <summary>
    /// From the latest Reconsider; Force leaves the scores as they are.
    /// </summary>
    public float ScoreOf(ArmyCampaign campaign) => _scores[(int)campaign];

    public void Reset()
    {
        Campaign = ArmyCampaign.Muster;
        Reason = "gathering";
        TimeInCampaign = 0f;
        Changes = 0;
        Array.Clear(_scores);
    }

    /// <summary>
    /// Skips the waiting rules. Naming the present campaign again only renews the reason: the time
    /// runs on and no change is counted.
    /// </summary>
    public void Force(ArmyCampaign campaign, string reason)
    {
        if (campaign != Campaign)
        {
            Campaign = campaign;
            TimeInCampaign = 0f;
            Changes++;
        }

        Reason = reason;
    }

    /// <summary>Going home, to defend or beaten, never waits; everything else needs time and a clearly better score.</summary>
    public void Reconsider(in WarAssessment war, AIProfile? profile, float dt)
    {
        TimeInCampaign += dt;
        ArmyCampaign best = ArmyCampaign.Muster;
        for (ArmyCampaign campaign = ArmyCampaign.None; campaign <= ArmyCampaign.Regroup; campaign++)
        {
            _scores[(int)campaign] = Score(campaign, war, profile);
            if (campaign > ArmyCampaign.Muster && ScoreOf(campaign) > ScoreOf(best))
                best = campaign;
        }

        // If the best is already the present campaign, Force below just refreshes its reason. From
        // Muster at 0.4, an attack needs 0.5 and six seconds.
        bool mayWait = best is not (ArmyCampaign.Defend or ArmyCampaign.Regroup) && best != Campaign;
        if (mayWait && (TimeInCampaign < LeastSeconds || ScoreOf(best) < ScoreOf(Campaign) + Margin))
            return;

        Force(best, Explain(best, war));
    }

    /// <summary>
    /// The guarded arms must come before the plain ones of the same campaign; the guard on Attack
    /// also keeps the division from a zero.
    /// </summary>
    public static string Explain(ArmyCampaign campaign, in WarAssessment war) => campaign switch
    {
        ArmyCampaign.Muster when war.RoundTime < 1f => "gathering",
        ArmyCampaign.Muster => $"gathering: {war.Fighters} of the {war.WaveNeeded} the next wave needs",
        ArmyCampaign.Attack when war.KnownEnemyPower > 0f =>
            $"{war.Fighters} vehicles at {war.Power / war.KnownEnemyPower:F1}x what it has seen of them - attack",
        ArmyCampaign.Attack => $"{war.Fighters} vehicles and nothing seen to stop them - attack",
        ArmyCampaign.Defend => "the base is under attack - everybody home",
        ArmyCampaign.Regroup =>
            $"the wave is down to {Numbers.Round(100f * war.WaveNow / MathF.Max(0.001f, war.WaveAtLaunch))}% - fall back",
        _ => "",
    };

    private float Score(ArmyCampaign campaign, in WarAssessment war, AIProfile? profile) => campaign switch
    {
        ArmyCampaign.Muster => 0.4f,
        ArmyCampaign.Attack => ScoreAttack(war, profile),
        ArmyCampaign.Defend => ScoreDefence(war),
        ArmyCampaign.Regroup => ScoreRetreat(war, profile?.RetreatShare ?? 0f),
        _ => -9f,
    };

    private float ScoreAttack(in WarAssessment war, AIProfile? profile)
    {
        if (!war.HasTarget)
            return -1f;
        // A running attack holds 0.8 whatever the odds, so Muster can't call it off; only a beaten
        // wave or a serious threat outscores it.
        if (Campaign == ArmyCampaign.Attack && war.Fighters > 0)
            return 0.8f;

        float aggression = Numbers.Clamp01(profile?.Aggression ?? 0.3f);
        float firstWave = profile?.FirstWaveSeconds ?? 300f;
        int needed = Math.Max(1, war.WaveNeeded);
        if (war.Fighters >= needed && war.RoundTime >= firstWave && war.SinceLastWave >= (profile?.WaveCooldown ?? 90f))
        {
            // With aggression 0.3, 12 fighters where 8 are needed score 0.55 + 0.075 + 0.125 =
            // 0.75; 1.2 times the known enemy power adds 0.05.
            float score = 0.55f + 0.25f * aggression + 0.25f * Numbers.Clamp01((war.Fighters - war.WaveNeeded) / (float)needed);
            return war.KnownEnemyPower > 0f ? score + 0.25f * Math.Clamp(war.Power / war.KnownEnemyPower - 1f, -1f, 1f) : score;
        }

        // An army twice as big as needed doesn't wait for its hour.
        bool isOverdue = war.Fighters >= 2 * war.WaveNeeded && war.RoundTime >= 0.8f * firstWave;
        // Neither the cooldown nor the enemy's power counts here. A first wave at 300 seconds may
        // thus go at 240.
        return isOverdue ? 0.5f + 0.3f * aggression : -1f;
    }

    private float ScoreDefence(in WarAssessment war)
    {
        if (war.Threat <= 0f)
            return -1f;
        if (war.Power <= 0.001f)
            return 1.15f;

        float weight = war.Threat / war.Power;
        bool isTrifle = Campaign == ArmyCampaign.Attack && weight < 0.12f;
        // During an attack, a weight of 0.11 gives 0.38 and is ignored, while 0.25 gives 0.85 and
        // beats the attack's 0.8. Outside an attack any threat scores at least 0.55, above Muster.
        return MathF.Min(0.6f, 1.2f * weight) + (isTrifle ? 0.25f : 0.55f);
    }

    private float ScoreRetreat(in WarAssessment war, float retreatShare)
    {
        // Retreat keeps itself going, as Muster's 0.4 can't replace it. It takes a higher defence,
        // a clearly better attack, Force or Reset to end it.
        if (Campaign == ArmyCampaign.Regroup)
            return 0.9f;

        bool isBeaten = Campaign == ArmyCampaign.Attack && retreatShare > 0f && war.WaveAtLaunch > 0.001f
            && war.WaveNow < retreatShare * war.WaveAtLaunch;
        return isBeaten ? 1.05f : -1f;
    }
}
