namespace Drovnik;

public partial class MeshBuilder
{
}
