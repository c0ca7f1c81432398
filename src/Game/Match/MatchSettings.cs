namespace Drovnik;

public partial class MatchSettings
{
}
