namespace Drovnik;

/// <summary>Knows from the host's stamps how much later or sooner than usual his news come.</summary>
internal struct Punctuality
{
    /// <summary>More than this is no jitter: the way itself has changed, or one of the games stood still.</summary>
    private const int MostMilliseconds = 250;

    private const float Adapts = 0.05f;

    /// <summary>Between both clocks, in milliseconds; whole turns of a stamp don't matter.</summary>
    private float _usual;
    private bool _known;

    /// <summary>Seconds; negative for early news.</summary>
    public float LatenessOf(ushort sent, ushort arrived)
    {
        int late = (short)(arrived - sent - (int)_usual);
        if (!_known || Math.Abs(late) > MostMilliseconds)
        {
            (_known, _usual) = (true, arrived - sent);
            return 0f;
        }

        _usual += late * Adapts;
        return late / 1000f;
    }
}
