namespace Drovnik;

public partial class RTSTouchInput
{
}
