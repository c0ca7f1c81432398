/*
 * Lights battle flashes with a fixed set of point lights that Initialize makes; until then Light
 * does nothing. Light claims a slot and sets its lamp to full strength, then Simulate, driven by
 * Update, ages the lit slots, dims their lamps and puts out those whose time is up. ActiveCount
 * must change whenever a slot turns lit or dark.
 */
namespace Drovnik;

/// <summary>The few real lights that battle flashes share. When all are lit, a new flash takes the one closest to dark.</summary>
public sealed class LightPool : Component
{
    private const int MostLights = 32;

    private struct Flash
    {
        public PointLight Lamp;
        public float Age;
        public float Life;
        /// <summary>
        /// Intensity at age 0, with Strength already applied, so a later change of Strength leaves
        /// this flash alone.
        /// </summary>
        public float Peak;
        public bool Active;
    }

    private Flash[] _flashes = [];

    /// <summary>Lights that are lit.</summary>
    public int ActiveCount { get; private set; }

    /// <summary>A factor on every new flash; 0 for none.</summary>
    public float Strength { get; set; } = 1f;

    /// <summary>Whether the player sees a point. What happens elsewhere isn't shown.</summary>
    public Func<Vector3, bool> Sees { get; set; } = static _ => true;

    public void Initialize(int capacity)
    {
        _flashes = new Flash[Math.Clamp(capacity, 0, MostLights)];
        for (int i = 0; i < _flashes.Length; i++)
            _flashes[i].Lamp = new SceneObject("BattleLight", Owner).Add<PointLight>(static lamp =>
            {
                lamp.Intensity = 0f;
                lamp.Enabled = false;
            });
    }

    public void Light(Vector3 position, Color colour, float intensity, float range, float seconds)
    {
        // Choose needs at least one slot: with none it would return 0, an index out of range.
        if (_flashes.Length == 0 || Strength <= 0f || !Sees(position))
            return;

        ref Flash flash = ref _flashes[Choose()];
        // A flash taken over while still lit is already counted.
        if (!flash.Active)
            ActiveCount++;

        flash.Active = true;
        flash.Age = 0f;
        // The minimum also keeps Current from dividing by zero.
        flash.Life = MathF.Max(seconds, 0.05f);
        flash.Peak = Strength * intensity;
        flash.Lamp.Owner.Position = position;
        flash.Lamp.Color = colour;
        flash.Lamp.Range = range;
        flash.Lamp.Intensity = flash.Peak;
        flash.Lamp.Enabled = true;
    }

    public void Clear()
    {
        // Extinguish leaves the count to its callers, so it is reset once after the loop.
        foreach (ref Flash flash in _flashes.AsSpan())
            Extinguish(ref flash);
        ActiveCount = 0;
    }

    public void Simulate(float dt)
    {
        foreach (ref Flash flash in _flashes.AsSpan())
        {
            if (!flash.Active)
                continue;

            flash.Age += dt;
            if (flash.Age < flash.Life)
            {
                flash.Lamp.Intensity = Current(flash);
                continue;
            }

            Extinguish(ref flash);
            ActiveCount--;
        }
    }

    protected override void Update()
    {
        long start = PerfProbe.Begin();
        Simulate(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Lights, start);
    }

    /// <summary>The first dark light, else the weakest.</summary>
    private int Choose()
    {
        int weakest = 0;
        float least = float.MaxValue;
        for (int i = 0; i < _flashes.Length; i++)
        {
            if (!_flashes[i].Active)
                return i;

            // Compares the present brightness, not the age: a faint new flash can be replaced
            // before a strong old one.
            float current = Current(_flashes[i]);
            if (current < least)
                (weakest, least) = (i, current);
        }

        return weakest;
    }

    private static float Current(in Flash flash)
    {
        // Fades with the square of the time left: halfway through its life, a flash with a peak of
        // 8 is at 0.5 * 0.5 * 8 = 2.
        float left = 1f - Numbers.Clamp01(flash.Age / flash.Life);
        return left * left * flash.Peak;
    }

    private static void Extinguish(ref Flash flash)
    {
        flash.Active = false;
        flash.Lamp.Intensity = 0f;
        flash.Lamp.Enabled = false;
    }
}
