namespace Drovnik.Engine;

/// <summary>Random numbers for looks and for variety, one sequence for the process. Whatever peers must agree on uses a seeded generator of its own.</summary>
public static class Rand
{
    private static Random _random = new();

    /// <summary>Starts the sequence anew, so that a run can be repeated.</summary>
    public static void Seed(int seed) => _random = new Random(seed);

    /// <summary>0 up to, but not, 1.</summary>
    public static float Value => _random.NextSingle();

    public static float Range(float min, float max) => min + (max - min) * _random.NextSingle();

    /// <summary>min up to, but not, max; min when there is nothing between them.</summary>
    public static int Range(int min, int max) => max <= min ? min : _random.Next(min, max);

    public static Vector2 InsideCircle()
    {
        float radius = MathF.Sqrt(Value);
        (float sin, float cos) = MathF.SinCos(Value * MathF.Tau);
        return new(cos * radius, sin * radius);
    }

    public static Vector3 OnSphere()
    {
        float y = Range(-1f, 1f), flat = MathF.Sqrt(1f - y * y);
        (float sin, float cos) = MathF.SinCos(Value * MathF.Tau);
        return new(cos * flat, y, sin * flat);
    }

    public static Vector3 InsideSphere() => OnSphere() * MathF.Cbrt(Value);
}
