namespace Drovnik;

public partial class ModelLibrary
{
}
