namespace Drovnik;

/// <summary>
/// The game's one source of reproducible randomness. Every machine of a networked match builds its own
/// battlefield from these numbers, so they must agree to the last bit: integers wrap at 32 bits, and each
/// float operation is rounded on its own, in the order written here. Keep it free of fused multiply-add.
/// </summary>
public static class Noise
{
    private const float Fraction = 1f / 16777216f;

    /// <summary>Maps two integers to a fraction in [0, 1).</summary>
    public static float Hash01(int a, int b)
    {
        unchecked
        {
            uint h = (uint)(a * 73856093) ^ (uint)(b * 19349663);
            h ^= h >> 13;
            h *= 0x85EBCA6B;
            h ^= h >> 16;
            h *= 0xC2B2AE35;
            h ^= h >> 15;
            return (h & 0xFFFFFF) * Fraction;
        }
    }

    /// <summary>The smoothstep curve.</summary>
    public static float Fade(float t) => t * t * (3f - (t + t));

    /// <summary>Smooth value noise over the integer lattice.</summary>
    public static float Value(float x, float y, int seed)
    {
        int cellX = (int)MathF.Floor(x);
        int cellY = (int)MathF.Floor(y);
        float u = Math.Clamp(Fade(x - cellX), 0f, 1f);
        float v = Math.Clamp(Fade(y - cellY), 0f, 1f);
        unchecked
        {
            int left = 3 * cellX + seed;
            int low = 7 * cellY - seed;
            float bottom = Blend(Hash01(left, low), Hash01(left + 3, low), u);
            float top = Blend(Hash01(left, low + 7), Hash01(left + 3, low + 7), u);
            return Blend(bottom, top, v);
        }
    }

    /// <summary>Sum of octaves of <see cref="Value"/>, divided by its total amplitude; 0 without octaves.</summary>
    public static float Fbm(float x, float y, int seed, int octaves, float lacunarity, float gain)
    {
        float amplitude = 1f, frequency = 1f, sum = 0f, total = 0f;
        for (int i = 0; i < octaves; i++)
        {
            float value = Value(frequency * x, frequency * y, unchecked(seed + 131 * i));
            sum += amplitude * value;
            total += amplitude;
            amplitude *= gain;
            frequency *= lacunarity;
        }
        return total > 0f ? sum / total : 0f;
    }

    private static float Blend(float from, float to, float share) => from + (to - from) * share;

    /// <summary>
    /// A small seeded generator (xorshift). A value type: a copy continues on its own from the same place,
    /// so pass it by reference where another routine must draw from the same stream. Always construct it
    /// with a seed: a default value never changes.
    /// </summary>
    public struct Rng
    {
        private uint _state;

        public Rng(int seed) => _state = seed == 0 ? 0x9E3779B9 : unchecked((uint)seed);

        public uint NextUInt()
        {
            uint s = _state;
            s ^= s << 13;
            s ^= s >> 17;
            s ^= s << 5;
            return _state = s;
        }

        /// <summary>A fraction in [0, 1).</summary>
        public float Value01() => (NextUInt() & 0xFFFFFF) * Fraction;

        public float Range(float min, float max)
        {
            float share = Value01();
            return (max - min) * share + min;
        }

        /// <summary>An integer of [min, max); an empty span gives min and leaves the stream where it is.</summary>
        public int Range(int minInclusive, int maxExclusive)
        {
            int span = unchecked(maxExclusive - minInclusive);
            if (span < 1)
                return minInclusive;
            return unchecked(minInclusive + (int)(NextUInt() % (uint)span));
        }

        public bool Chance(float probability) => Value01() < probability;
    }
}
