namespace Drovnik;

/// <summary>What a host remembers of a connection, seated or not.</summary>
internal sealed class NetGuest(double now)
{
    public readonly double Since = now;
    public double LastHeard = now;

    /// <summary>Null until his first snapshot of a match.</summary>
    public ClientView? View;

    /// <summary>He has asked for <see cref="NetMatchTally"/>.</summary>
    public bool WantsTally;

    /// <summary>He has asked for <see cref="NetHoldings"/>.</summary>
    public bool WantsHoldings;

    /// <summary>Nothing of his stood any more when he was lost; perhaps he left, and has booked the match as lost.</summary>
    public bool LeftBeaten;

    /// <summary>Sent away; nothing more is taken from it.</summary>
    public bool Dismissed;
    public RateLimit Orders = new(perSecond: 20, atOnce: 40);
    public RateLimit RoomCommands = new(perSecond: 20, atOnce: 20);
}
