namespace Drovnik;

public sealed partial class ModelLibrary
{
    private void BuildResources()
    {
        for (var seed = 0; seed < OreMoundCount; seed++)
            _oreMounds[seed] = BuildOreMound(seed);
        for (var seed = 0; seed < OreRubbleCount; seed++)
            _oreRubble[seed] = BuildOreRubble(seed);
    }

    private static Mesh BuildOreMound(int seed) => new MeshBuilder().ToMesh("Dvk_OreMound" + seed);

    private static Mesh BuildOreRubble(int seed) => new MeshBuilder().ToMesh("Dvk_OreRubble" + seed);

    private static Mesh BuildOreLoad() => new MeshBuilder().ToMesh("Dvk_OreLoad");
}
