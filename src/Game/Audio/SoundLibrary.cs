namespace Drovnik;

public partial class SoundLibrary
{
}
