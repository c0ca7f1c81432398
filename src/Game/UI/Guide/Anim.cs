namespace Drovnik;

/// <summary>Timing and easing of the guide's films.</summary>
public static class Anim
{
    private const float Shortest = 0.0001f, Overshoot = 1.70158f;

    /// <summary>How far a span of time has passed, 0 to 1.</summary>
    public static float Seg(float time, float from, float to) => Numbers.Clamp01((time - from) / MathF.Max(to - from, Shortest));

    /// <summary>How many of a row of evenly spaced moments have come.</summary>
    public static int Count(float time, float first, float every, int most) =>
        Math.Clamp((int)MathF.Floor((time - first) / every) + 1, 0, most);

    /// <summary>Eases in and out; for 0 to 1 only.</summary>
    public static float Smooth(float x) => x * x * (3f - 2f * x);

    /// <summary>Eases out past 1 and settles there.</summary>
    public static float Back(float x)
    {
        if (x <= 0f)
            return 0f; // the sum below, rounded, is a little more, and what should be gone would show as a speck
        float u = MathF.Min(x, 1f) - 1f;
        return 1f + (Overshoot + 1f) * u * u * u + Overshoot * u * u;
    }

    /// <summary>1 within a span, with a ramp at either end inside it.</summary>
    public static float Window(float time, float from, float to, float fade) =>
        MathF.Min(Seg(time, from, from + fade), 1f - Seg(time, to - fade, to));

    /// <summary>A soft pulse between 0 and 1 that begins at 0.</summary>
    public static float Beat(float time, float every, float offset) => 0.5f - 0.5f * MathF.Cos(MathF.Tau * (time + offset) / every);

    /// <summary>How far a repeating span has come, 0 to 1, also before time 0.</summary>
    public static float Part(float turns) => turns - MathF.Floor(turns);

    /// <summary>How far a press that begins at a time has gone down, as the hand taps.</summary>
    public static float Press(float time, float at) => Seg(time, at, at + 0.1f) - Seg(time, at + 0.2f, at + 0.34f);

    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => a + (b - a) * t;
}
