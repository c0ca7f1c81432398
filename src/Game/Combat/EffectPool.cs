namespace Drovnik;

/// <summary>The fire, smoke and dust of the battle.</summary>
public sealed partial class EffectPool : Component
{
    public float HotBoost { get; set; } = 1;

    public LightPool? Lights { get; set; }

    /// <summary>Called with the place and strength of a blast.</summary>
    public Action<Vector3, float>? Jolt { get; set; }

    public int ActiveCount { get; private set; }

    public void Initialize(ModelLibrary models, MaterialLibrary materials, HeightField? ground, GameConfig config, int capacity) { }

    public void MuzzleFlash(Vector3 position, Vector3 forward) { }

    public void Impact(Vector3 position) => Impact(position, Vector3.Zero);

    public void Impact(Vector3 position, Vector3 incoming) { }

    public void HeavyImpact(Vector3 position) { }

    public void Explosion(Vector3 position) { }

    public void Construction(Vector3 position, float radius) { }

    public void Demolition(Vector3 position, float radius) { }

    public void DriveDust(Vector3 position, Vector3 heading) { }

    public void Promotion(Vector3 position) { }

    public void DamageSmoke(Vector3 position, float severity) { }

    public void Vapour(Vector3 position, Vector3 velocity) { }

    public void ChimneySmoke(Vector3 position, bool steam) { }

    public void EmplacementFlash(Vector3 position, Vector3 forward, float scale) { }

    public void BuildingFire(Vector3 position, float severity) { }

    public void WorkDust(Vector3 position) { }

    public void Clear() { }
}
