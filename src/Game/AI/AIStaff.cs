namespace Drovnik;

public partial class AIStaff
{
}
