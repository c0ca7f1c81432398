namespace Drovnik;

public partial class AudioDirector
{
}
