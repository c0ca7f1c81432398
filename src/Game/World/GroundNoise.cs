namespace Drovnik;

/// <summary>The broad noises that colour the ground, each in [0, 1).</summary>
public readonly record struct GroundNoise(float Large, float Medium, float Dry, float Patch);
