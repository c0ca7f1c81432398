namespace Drovnik;

public partial class MaterialLibrary
{
}
