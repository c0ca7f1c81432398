namespace Drovnik;

public enum MatchMode
{
    Skirmish,

    /// <summary>This process simulates the match for its guests.</summary>
    Host,

    /// <summary>This process shows the host's match and sends its orders there.</summary>
    Client,
}
