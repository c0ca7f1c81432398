namespace Drovnik;

public partial class DamagePopupPool
{
}
