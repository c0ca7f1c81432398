namespace Drovnik;

public partial class SupportPowers
{
}
