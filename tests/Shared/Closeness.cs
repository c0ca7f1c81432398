namespace Drovnik.Tests;

/// <summary>Compares places and directions that were computed in another way. At hand in every test.</summary>
internal static class Closeness
{
    public static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"{expected} expected, {actual} found");

    public static void AssertNear(Vector2 expected, Vector2 actual, float tolerance = 0.01f) =>
        Assert.True(Vector2.Distance(expected, actual) < tolerance, $"{expected} expected, {actual} found");
}
