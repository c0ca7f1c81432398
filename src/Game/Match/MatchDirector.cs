namespace Drovnik;

public sealed partial class MatchDirector : Component
{
}
