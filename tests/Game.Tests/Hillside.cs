namespace Drovnik.Tests;

/// <summary>Ground that is level to the left of the middle and rises to the right of it, and what lies on it.</summary>
internal static class Hillside
{
    public static HeightField Raise(HeightField ground)
    {
        for (int z = 0; z < ground.Res; z++)
            for (int x = 0; x < ground.Res; x++)
                ground.SetSample(x, z, MathF.Max(0, ground.SamplePosition(x, z).X) * 0.08f);
        return ground;
    }

    /// <summary>No part of the ring's rim is under the ground, or high above it.</summary>
    public static void AssertLies(SceneObject ring, float radius, HeightField ground)
    {
        for (int i = 0; i < 16; i++)
        {
            Vector3 rim = ring.Position + Vector3.Transform(Planar.Polar(i * MathF.Tau / 16f, radius), ring.Rotation);
            Assert.InRange(rim.Y - ground.Height(rim), 0f, 2f);
        }
    }
}
