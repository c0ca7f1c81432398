namespace Drovnik;

public partial class EffectPool
{
}
