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
}
