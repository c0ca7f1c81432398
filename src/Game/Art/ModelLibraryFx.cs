namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildBurst(double coreSize, int spikes, int coreColor, int spikeColor, string name) => new MeshBuilder().ToMesh(name);

    private static Mesh BuildExplosion() => new MeshBuilder().ToMesh("Dvk_ExplosionBurst");

    private static Mesh BuildMuzzleCone() => new MeshBuilder().ToMesh("Dvk_MuzzleCone");

    private static Mesh BuildShockRing() => new MeshBuilder().ToMesh("Dvk_ShockRing");

    private static Mesh BuildSparkFan() => new MeshBuilder().ToMesh("Dvk_SparkFan");

    private static Mesh BuildEmberPuff() => new MeshBuilder().ToMesh("Dvk_EmberPuff");

    private static Mesh BuildDebrisShard() => new MeshBuilder().ToMesh("Dvk_DebrisShard");

    private static Mesh BuildSmokePuff() => new MeshBuilder().ToMesh("Dvk_SmokePuff");

    private static Mesh BuildScorchDecal() => new MeshBuilder().ToMesh("Dvk_ScorchDecal");

    private static Mesh BuildFlameLick() => new MeshBuilder().ToMesh("Dvk_FlameLick");
}
