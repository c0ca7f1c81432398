namespace Drovnik;

/// <summary>
/// Every short-lived picture of the battle: flashes, fire, smoke, dust and debris. Each is a recipe that takes a handful
/// of particles from a fixed store; a particle is a shared mesh that moves, grows, spins and fades by a few numbers.
/// Nothing in the match ever reads an effect back.
/// </summary>
public sealed partial class EffectPool : Component
{
    /// <summary>The <see cref="HotBoost"/> where the screen blooms.</summary>
    public const float GlowingBoost = 2.1f;

    private struct Effect : IPooled
    {
        public MeshRenderer Renderer;
        public SceneObject Body;

        /// <summary>Seconds before it shows.</summary>
        public float Delay;
        public float Age;
        public float Duration;

        public Vector3 Position;
        public Vector3 Velocity;

        /// <summary>Metres a second squared, upwards.</summary>
        public float Gravity;
        public float Drag;

        /// <summary>Bounces on the ground.</summary>
        public bool Grounded;

        public float StartScale;
        public float EndScale;
        public float ScaleEase;
        public Vector3 SpinAxis;

        /// <summary>Degrees a second.</summary>
        public float SpinRate;

        public Color Tint;
        public float FadeStart;
        public float FadePower;

        public bool Active { get; set; }
        public bool Shown;
    }

    private Effect[] _effects = [];

    /// <summary>Takes the shape of every particle that the player doesn't see.</summary>
    private Effect _unseen;
    private ModelLibrary _models = null!;
    private MaterialLibrary _materials = null!;

    /// <summary>Smoke, fire balls and flashes: soft at their edges.</summary>
    private Mesh[] _clouds = [];
    private GameConfig _config = null!;
    private HeightField? _ground;
    private int _next;

    /// <summary>Particles in use, those that wait for their moment included.</summary>
    public int ActiveCount { get; private set; }

    /// <summary>How much brighter hot particles are than their colours; 1 leaves them as they are.</summary>
    public float HotBoost { get; set; } = 1f;

    public LightPool? Lights { get; set; }

    /// <summary>Whether the player sees a point. What happens elsewhere isn't shown.</summary>
    public Func<Vector3, bool> Sees { get; set; } = static _ => true;

    /// <summary>Called with the place and strength of a blast, to shake the camera.</summary>
    public Action<Vector3, float>? Jolt { get; set; }

    public void Initialize(ModelLibrary models, MaterialLibrary materials, HeightField? ground, GameConfig config, int capacity)
    {
        _models = models;
        _materials = materials;
        _clouds = [models.SmokePuff, models.ExplosionBurst, models.EmberPuff, models.MuzzleFlash, models.MuzzleCone, models.ImpactBurst];
        _ground = ground;
        _config = config;
        _effects = new Effect[Math.Max(capacity, 16)];
        foreach (ref Effect effect in _effects.AsSpan())
        {
            effect.Body = new SceneObject("Effect", Owner) { Active = false };
            effect.Renderer = effect.Body.Add(new MeshRenderer
            {
                Material = materials.Fx,
                CastsShadows = false,
                ReceivesShadows = false,
            });
        }
    }

    public void Clear()
    {
        foreach (ref Effect effect in _effects.AsSpan())
            Retire(ref effect);
        ActiveCount = 0;
    }

    public void Simulate(float dt)
    {
        if (ActiveCount == 0)
            return;

        foreach (ref Effect effect in _effects.AsSpan())
            if (effect.Active)
                Advance(ref effect, dt);
    }

    protected override void Update()
    {
        long start = PerfProbe.Begin();
        Simulate(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Effects, start);
    }

    private void Advance(ref Effect effect, float dt)
    {
        if (effect.Delay > 0f)
        {
            effect.Delay -= dt;
            if (effect.Delay > 0f)
                return;

            dt = -effect.Delay;
            effect.Delay = 0f;
        }

        effect.Age += dt;
        float t = effect.Age / effect.Duration;
        if (t >= 1f)
        {
            Retire(ref effect);
            return;
        }

        Move(ref effect, dt);
        if (effect.SpinRate != 0f)
            effect.Body.Rotation = Quaternion.Normalize(
                Quaternion.CreateFromAxisAngle(effect.SpinAxis, effect.SpinRate * dt * Numbers.DegToRad) * effect.Body.Rotation);

        Show(ref effect, t);
        if (effect.Shown)
            return;

        effect.Shown = true;
        effect.Body.Active = true;
    }

    private void Move(ref Effect effect, float dt)
    {
        if (effect.Gravity == 0f && effect.Velocity.LengthSquared() < 1e-10f)
            return;

        effect.Velocity.Y += effect.Gravity * dt;
        if (effect.Drag > 0f)
            effect.Velocity *= MathF.Exp(-effect.Drag * dt);
        effect.Position += effect.Velocity * dt;

        if (effect.Grounded && _ground != null)
        {
            float floor = _ground.Height(effect.Position) + 0.2f;
            if (effect.Position.Y < floor)
            {
                effect.Position.Y = floor;
                effect.Velocity = new Vector3(0.35f * effect.Velocity.X, 0.22f * MathF.Abs(effect.Velocity.Y), 0.35f * effect.Velocity.Z);
            }
        }

        effect.Body.Position = effect.Position;
    }

    private static void Show(ref Effect effect, float t)
    {
        float eased = Numbers.Clamp01(1f - MathF.Pow(1f - t, effect.ScaleEase));
        effect.Body.LocalScale = new Vector3(effect.StartScale + (effect.EndScale - effect.StartScale) * eased);

        float alpha = effect.Tint.A;
        if (t > effect.FadeStart)
            alpha *= 1f - MathF.Pow((t - effect.FadeStart) / MathF.Max(1f - effect.FadeStart, 0.001f), effect.FadePower);
        effect.Renderer.ColorOverride = effect.Tint.WithAlpha(alpha);
    }

    private void Retire(ref Effect effect)
    {
        if (!effect.Active)
            return;

        effect.Active = false;
        effect.Shown = false;
        effect.Body.Active = false;
        ActiveCount--;
    }

    private int Take()
    {
        int limit = _config.EffectLimit > 0 ? _config.EffectLimit : _effects.Length;
        int slot = PoolSlots.Take(_effects, ActiveCount, limit, ref _next);
        Retire(ref _effects[slot]);
        return slot;
    }

    private Material MaterialOf(Mesh mesh) =>
        mesh == _models.ScorchDecal ? _materials.Scorch : Array.IndexOf(_clouds, mesh) >= 0 ? _materials.FxSoft : _materials.Fx;

    /// <summary>Starts a particle; the caller shapes it with the builder.</summary>
    private Builder Add(Mesh mesh, Vector3 position, Quaternion rotation)
    {
        if (!Sees(position))
            return new Builder(this, -1);

        int slot = Take();
        ref Effect effect = ref _effects[slot];
        effect = new Effect
        {
            Renderer = effect.Renderer,
            Body = effect.Body,
            Duration = 0.3f,
            Position = position,
            StartScale = 1f,
            EndScale = 1f,
            ScaleEase = 3f,
            SpinAxis = Vector3.UnitY,
            Tint = Color.White,
            FadePower = 1.7f,
            Active = true,
        };
        (effect.Renderer.Mesh, effect.Renderer.Material) = (mesh, MaterialOf(mesh));
        effect.Body.Place(position, rotation);
        ActiveCount++;
        return new Builder(this, slot);
    }

    /// <summary>Shapes one particle, a property after the other.</summary>
    private readonly struct Builder(EffectPool pool, int slot)
    {
        private ref Effect It => ref slot < 0 ? ref pool._unseen : ref pool._effects[slot];

        public Builder Delay(float seconds)
        {
            It.Delay = seconds;
            return this;
        }

        public Builder Life(float seconds)
        {
            It.Duration = MathF.Max(seconds, 0.02f);
            return this;
        }

        /// <param name="ease">1 grows evenly; the higher, the faster at first.</param>
        public Builder Scale(float from, float to, float ease)
        {
            ref Effect it = ref It;
            it.StartScale = from;
            it.EndScale = to;
            it.ScaleEase = MathF.Max(ease, 1f);
            return this;
        }

        public Builder Move(Vector3 velocity, float gravity = 0f, float drag = 0f)
        {
            ref Effect it = ref It;
            it.Velocity = velocity;
            it.Gravity = gravity;
            it.Drag = drag;
            return this;
        }

        public Builder Ground()
        {
            It.Grounded = true;
            return this;
        }

        public Builder Spin(float degreesPerSecond) => Spin(Vector3.UnitY, degreesPerSecond);

        public Builder Spin(Vector3 axis, float degreesPerSecond)
        {
            ref Effect it = ref It;
            it.SpinAxis = axis.LengthSquared() <= 1e-6f ? Vector3.UnitY : Vector3.Normalize(axis);
            it.SpinRate = degreesPerSecond;
            return this;
        }

        public Builder Colour(float r, float g, float b, float a)
        {
            It.Tint = new Color(r, g, b, a);
            return this;
        }

        /// <summary>Glows, by a share of the pool's boost.</summary>
        public Builder Hot(float amount)
        {
            ref Effect it = ref It;
            it.Tint = it.Tint.Scaled(1f + (pool.HotBoost - 1f) * Numbers.Clamp01(amount));
            return this;
        }

        /// <param name="hold">The share of the life before it begins to fade.</param>
        public Builder Fade(float hold, float power)
        {
            ref Effect it = ref It;
            it.FadeStart = Numbers.Clamp01(hold);
            it.FadePower = MathF.Max(power, 0.2f);
            return this;
        }
    }

    /// <summary>The effects' own random numbers: the simulation draws from others, and so isn't disturbed.</summary>
    private static class Random
    {
        private static Noise.Rng _rng = new(0);

        /// <summary>0 up to, but not, 1.</summary>
        public static float Value => _rng.Value01();

        /// <summary>A random direction of length 1.</summary>
        public static Vector3 Direction
        {
            get
            {
                float z = 2f * Value - 1f;
                (float sin, float cos) = MathF.SinCos(Value * MathF.Tau);
                float flat = MathF.Sqrt(MathF.Max(0f, 1f - z * z));
                return new Vector3(flat * cos, flat * sin, z);
            }
        }

        public static Quaternion Rotation => Numbers.Euler(Value * 360f, Value * 360f, Value * 360f);

        public static Quaternion Yaw => Numbers.Yaw(Value * 360f);

        public static float Range(float min, float max) => _rng.Range(min, max);
    }
}
