/*
 * Holds the noise functions and the random generator to fixed numbers, so that the same seed keeps
 * giving the same results.
 */
namespace Drovnik.Tests;

public sealed class NoiseTests
{
    /// <summary>
    /// Multiplying by 2^24 turns the hash back into a whole number that a float holds exactly, so
    /// no tolerance is needed.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(7, -7, 14883546)]
    [InlineData(-1, -1, 9144066)]
    [InlineData(123456, -98765, 15287755)]
    public void Hash_is_the_same_everywhere(int a, int b, int expected) =>
        Assert.Equal(expected, Noise.Hash01(a, b) * 16777216f);

    [Fact]
    public void Value_is_the_lattice_hash_at_integer_points()
    {
        Assert.Equal(Noise.Hash01(7, -7), Noise.Value(0f, 0f, 7));
        Assert.Equal(Noise.Value(2.5f, -3.25f, 7), Noise.Fbm(2.5f, -3.25f, 7, 1, 2f, 0.5f));
        Assert.Equal(0f, Noise.Fbm(2.5f, -3.25f, 7, 0, 2f, 0.5f));
    }

    [Fact]
    public void Generator_repeats_its_stream()
    {
        Noise.Rng rng = new(1);
        Assert.Equal([270369u, 67634689u, 2647435461u], new[] { rng.NextUInt(), rng.NextUInt(), rng.NextUInt() });
        Assert.Equal(1359758873u, new Noise.Rng(0).NextUInt());

        // Range(7, 3) returns its lower bound without drawing: the next value is still 270369 /
        // 2^24 = 0.016115.
        rng = new Noise.Rng(1);
        Assert.Equal(7, rng.Range(7, 3));
        Assert.Equal(0.01611525f, rng.Value01(), 1e-7f);
        Assert.Equal(-1.843292f, rng.Range(-2f, 3f), 1e-5f);
    }
}
