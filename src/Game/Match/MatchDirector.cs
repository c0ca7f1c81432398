namespace Drovnik;

public partial class MatchDirector
{
}
