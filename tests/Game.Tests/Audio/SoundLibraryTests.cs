/*
 * Holds generated sounds and the levelling of recordings to fixed numbers, so that a change to a
 * recipe, the filter or the gain shows up as a wrong figure. xUnit builds the class anew for each
 * test case, so SoundLibrary.Initialize runs many times in one process and has to bear that. Two
 * of the tests feed the filter and SampleBank with simple signals instead of asking the library.
 */
namespace Drovnik.Tests;

public sealed class SoundLibraryTests
{
    public SoundLibraryTests() => SoundLibrary.Initialize();

    [Fact]
    public void Every_sound_has_a_recipe_or_a_file() =>
        Assert.All(Enum.GetValues<SoundId>().Where(id => id != SoundId.Count), id => Assert.NotNull(SoundLibrary.Get(id)));

    [Theory]
    [InlineData(SoundId.CannonHeavy, 43200)]
    [InlineData(SoundId.Artillery, 67200)]
    [InlineData(SoundId.Complete, 30080)]
    [InlineData(SoundId.Select, 2880)]
    [InlineData(SoundId.EngineBed, 62080)]
    [InlineData(SoundId.Wind, 126080)]
    public void Sounds_have_their_length(SoundId id, int frames) => Assert.Equal(frames, SoundLibrary.Get(id)!.Frames);

    [Theory]
    [InlineData(SoundId.CannonHeavy, 0.1407f, -0.5838f, -0.2157f)]
    [InlineData(SoundId.Explosion, 0.2250f, -0.7109f, 0.7089f)]
    [InlineData(SoundId.Wind, 0.0399f, -0.2348f, 0.2632f)]
    public void Recipes_render_the_same_samples_everywhere(SoundId id, float at800, float at1600, float at8000)
    {
        float[] samples = SoundLibrary.Get(id)!.Samples;
        Assert.Equal(at800, samples[800], 0.003f);
        Assert.Equal(at1600, samples[1600], 0.003f);
        Assert.Equal(at8000, samples[8000], 0.003f);
        Assert.Equal(0.92f, samples.Max(MathF.Abs), 0.0001f);
    }

    [Fact]
    public void Takes_wrap_around_and_only_combat_is_heard_from_afar()
    {
        // Index -1 gives the take of 2, and 4 that of 1, which fits a wrap over three takes that
        // also holds below zero, where a plain % would leave -1.
        Assert.Same(SoundLibrary.GetVariant(SoundId.CannonHeavy, 2), SoundLibrary.GetVariant(SoundId.CannonHeavy, -1));
        Assert.Same(SoundLibrary.GetVariant(SoundId.CannonHeavy, 1), SoundLibrary.GetVariant(SoundId.CannonHeavy, 4));
        Assert.Equal(65600, SoundLibrary.GetDistant(SoundId.CannonHeavy)!.Frames);
        for (SoundId id = 0; id < SoundId.Count; id++)
            Assert.Equal(SoundRule.Of(id).IsCombat, SoundLibrary.GetDistant(id) != null);
    }

    [Fact]
    public void The_filter_answers_a_step_as_computed_by_hand()
    {
        SoundLibrary.Svf filter = default;
        float[] low = new float[4];
        for (int i = 0; i < 4; i++)
        {
            filter.Process(1f, 1000f, 0.7f);
            low[i] = filter.Low;
        }
        // The filter starts from zeroed state and its low output lags the input by one sample, so
        // the first answer is 0 although the step is already 1.
        float[] expected = [0f, 0.038429f, 0.103049f, 0.184042f];
        for (int i = 0; i < 4; i++)
            Assert.Equal(expected[i], low[i], 0.00001f);
    }

    [Fact]
    public void A_recording_is_brought_to_one_peak_and_turned_down_when_loud()
    {
        float[] sine = [.. Enumerable.Range(0, 32000).Select(i => 0.3f * MathF.Sin(MathF.Tau * 1000f * i / 32000f))];
        AudioClip clip = SampleBank.Conform(new AudioClip("sine", sine, 1, 32000), loop: false);
        Assert.Equal(0.9f, clip.Samples.Max(MathF.Abs), 0.001f);
        Assert.Equal(-4.81f, SampleBank.Loudness(clip.Samples, 32000), 0.01f);
        // Conform lifts the peak from 0.3 to 0.9. Trim then answers the loudness: 20 *
        // log10(0.3896) is -8.19 dB, which brings -4.81 down to -13.
        Assert.Equal(0.3896f, SampleBank.Trim(clip), 0.001f);
    }

    [Fact]
    public void A_refusal_is_no_louder_than_an_accepted_order()
    {
        static float Loudness(SoundId id)
        {
            AudioClip clip = SoundLibrary.Get(id)!;
            return SampleBank.Loudness(clip.Samples, clip.Rate) + 20f * MathF.Log10(SampleBank.Trim(clip) * SoundRule.Of(id).Level);
        }

        // The lower bound keeps the refusal from passing the test by being nearly silent.
        Assert.InRange(Loudness(SoundId.Deny), -20f, Loudness(SoundId.Order));
    }
}
