namespace Drovnik;

/// <summary>The hit points of one unit or building, and the only place where damage is applied.</summary>
public sealed class UnitHealth
{
    private const float StopCountingSeconds = 1_000_000;

    /// <summary>Counts every blow that dealt damage to anyone, so that observers notice new hits without subscribing. Never reset.</summary>
    public static int HitSerial { get; private set; }

    public UnitHealth(float max)
    {
        Max = MathF.Max(max, 1);
        Current = Max;
    }

    /// <summary>Raised inside <see cref="ApplyDamage"/> after every blow that dealt damage: the amount dealt and the attacker, if known.</summary>
    public event Action<UnitHealth, float, UnitController?>? Damaged;

    /// <summary>Raised once, at the blow that empties the health.</summary>
    public event Action<UnitHealth, UnitController?>? Died;

    public float Max { get; }

    public float Current { get; private set; }

    public bool IsDead { get; private set; }

    /// <summary>Seconds since the latest blow; the largest float before the first.</summary>
    public float TimeSinceDamage { get; private set; } = float.MaxValue;

    public bool WasEverDamaged { get; private set; }

    /// <summary>The value of <see cref="HitSerial"/> at the latest blow; 0 before the first.</summary>
    public int LastHitSerial { get; private set; }

    public UnitController? LastAttacker { get; private set; }

    public float Fraction => Math.Clamp(Current / Max, 0, 1);

    /// <summary>So nearly whole that there is nothing to repair.</summary>
    public bool IsFull => Fraction >= 0.999f;

    /// <summary>Returns the damage dealt: no more than was left, and 0 for the dead and for amounts that are no positive number.</summary>
    public float ApplyDamage(float amount, UnitController? attacker)
    {
        if (IsDead || !(amount > 0) || !float.IsFinite(amount))
            return 0;

        TimeSinceDamage = 0;
        WasEverDamaged = true;
        float dealt = MathF.Min(amount, Current);
        Current -= dealt;
        LastAttacker = attacker;
        LastHitSerial = ++HitSerial;
        Damaged?.Invoke(this, dealt, attacker);

        // A handler may have healed it, or killed it already.
        if (IsDead || Current > 0)
            return dealt;

        if (PerfProbe.Immortal)
        {
            Current = Max;
            return dealt;
        }

        Current = 0;
        IsDead = true;
        Died?.Invoke(this, attacker);
        return dealt;
    }

    /// <summary>Returns the hit points added.</summary>
    public float Repair(float amount)
    {
        if (IsDead || !(amount > 0) || !float.IsFinite(amount))
            return 0;

        float added = MathF.Min(amount, Max - Current);
        Current += added;
        return added;
    }

    public void Kill(UnitController? killer) => ApplyDamage(Current + 1, killer);

    /// <summary>Sets the state of a building that keeps its damage under a new owner. It never kills.</summary>
    public void SetFraction(float fraction)
    {
        if (!IsDead && !float.IsNaN(fraction))
            Current = Math.Clamp(Max * Math.Clamp(fraction, 0, 1), 1, Max);
    }

    /// <summary>Takes over the hit points that the host reports, without any event. It never kills.</summary>
    public void SyncTo(float value)
    {
        if (!IsDead && !float.IsNaN(value))
            Current = Math.Clamp(value, 1, Max);
    }

    public void Tick(float dt)
    {
        if (TimeSinceDamage < StopCountingSeconds)
            TimeSinceDamage += dt;
    }
}
