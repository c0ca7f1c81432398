namespace Drovnik;

/// <summary>How the war stands for one side. Powers are those of <see cref="UnitController.Power"/>.</summary>
public struct WarAssessment
{
    /// <summary>Living units of the army.</summary>
    public int Fighters;
    public float Power;

    /// <summary>Units that the next wave should have.</summary>
    public int WaveNeeded;

    /// <summary>Seconds.</summary>
    public float RoundTime;
    public float SinceLastWave;

    /// <summary>The enemies at the base, once they have been there for a while.</summary>
    public float Threat;

    /// <summary>The enemies seen, which fades while they are out of sight.</summary>
    public float KnownEnemyPower;

    /// <summary>The present wave when it set out, with all that followed it.</summary>
    public float WaveAtLaunch;
    public float WaveNow;

    /// <summary>An enemy is left.</summary>
    public bool HasTarget;
}
