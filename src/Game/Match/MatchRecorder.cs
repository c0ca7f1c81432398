namespace Drovnik;

public partial class MatchRecorder
{
}
