namespace Drovnik;

public partial class TrackMarks
{
}
