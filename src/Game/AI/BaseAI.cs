namespace Drovnik;

public partial class BaseAI
{
}
