namespace Drovnik;

/// <summary>Which of a guest's last 64 snapshots he has acknowledged, in whatever order the news arrived.</summary>
internal struct AckHistory
{
    private const int Length = 64;

    /// <summary>Bit n stands for the snapshot n before the last one.</summary>
    private ulong _acknowledged;

    /// <summary>The last snapshot built; 0 for none.</summary>
    public uint Sequence { get; private set; }

    public void BeginNext()
    {
        Sequence++;
        _acknowledged <<= 1;
    }

    /// <summary>False for a snapshot that was never sent, is long past or was acknowledged before.</summary>
    public bool Acknowledge(uint sequence)
    {
        uint age = Sequence - sequence;
        if (age >= Length || sequence == 0 || (_acknowledged >> (int)age & 1) != 0)
            return false;
        _acknowledged |= 1ul << (int)age;
        return true;
    }

    public void AcknowledgeAll() => _acknowledged = ulong.MaxValue;

    /// <param name="carriers">Bit n stands for the snapshot n before <paramref name="last"/>.</param>
    public readonly bool HasAny(ulong carriers, uint last)
    {
        uint age = Sequence - last;
        return age < Length && (_acknowledged >> (int)age & carriers) != 0;
    }
}

/// <summary>The way of one state to a guest: the snapshots that have carried it since it last changed.</summary>
internal struct Delivery
{
    private uint _last;
    private ulong _carriers;
    private bool _arrived;

    public void Carry(uint sequence)
    {
        uint gap = sequence - _last;
        _carriers = (gap < 64 ? _carriers << (int)gap : 0) | 1;
        _last = sequence;
    }

    public bool HasArrived(in AckHistory history) => _arrived |= history.HasAny(_carriers, _last);

    /// <summary>Never sent, or sent so many snapshots ago that it must be taken for lost.</summary>
    public bool IsDue(in AckHistory history, int retryGap) =>
        !HasArrived(history) && (_carriers == 0 || history.Sequence - _last >= retryGap);
}
