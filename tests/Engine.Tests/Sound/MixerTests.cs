/*
 * Checks the sound of a HeadlessHost by the samples that its Recorder is given, left and right in
 * turn, and by the count of playing voices. Time passes only through Step, so lengths are exact.
 * Hear plays a source for two steps, stops it and returns one pair of samples from the middle; WAV
 * files are written and read in memory.
 */
namespace Drovnik.Engine.Tests;

public sealed class MixerTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly List<float> _heard = [];

    public void Dispose() => _host.Dispose();

    private static AudioClip Constant(float level, float seconds) =>
        new("level", [.. Enumerable.Repeat(level, (int)(seconds * 32000))], 1, 32000);

    private (float Left, float Right) Hear(AudioSource source)
    {
        _heard.Clear();
        // The recorder stays on after Hear returns, so the list is cleared at the start of the
        // next call.
        _host.Sound.Recorder = samples => _heard.AddRange(samples.Span);
        source.Play();
        _host.Step(0.05f, 2);
        source.Stop();
        _host.Step(0.05f);
        // Dividing and multiplying by 2 again makes the index even, so it falls on a left sample:
        // a count of 3202 gives 1600, not 1601.
        int middle = _heard.Count / 2 / 2 * 2;
        return (_heard[middle], _heard[middle + 1]);
    }

    [Fact]
    public void Distance_and_side_decide_what_each_ear_gets()
    {
        new SceneObject("ears").Add<AudioListener>();
        AudioSource source = new SceneObject("gun").Add<AudioSource>(s =>
            (s.Clip, s.Loop, s.IsPositional, s.Range, s.RollOff) = (Constant(0.5f, 1f), true, true, 100f, part => 1f - part * part));

        source.Owner.Position = new Vector3(0, 0, 50);
        (float left, float right) = Hear(source);
        // Halfway through the range the roll-off is 1 - 0.5 * 0.5 = 0.75. Straight ahead each ear
        // gets the root of one half, so that the power of both together stays the same.
        Assert.Equal(0.5f * 0.75f * MathF.Sqrt(0.5f), left, 0.002f);
        Assert.Equal(left, right, 0.002f);

        source.Owner.Position = new Vector3(50, 0, 0);
        (left, right) = Hear(source);
        Assert.Equal(0f, left, 0.002f);
        // Fully to the right, this ear gets all of 0.5 * 0.75.
        Assert.Equal(0.375f, right, 0.002f);

        // Just beyond the range of 100.
        source.Owner.Position = new Vector3(0, 0, 101);
        Assert.Equal((0f, 0f), Hear(source));
    }

    [Fact]
    public void Without_a_device_a_voice_ends_after_its_length_divided_by_pitch()
    {
        // One second at pitch 2 lasts 0.5 seconds: still playing after 0.4, over after 0.51.
        AudioSource source = new SceneObject("horn").Add<AudioSource>(s => (s.Clip, s.Pitch) = (Constant(0.1f, 1f), 2f));
        source.Play();
        _host.Step(0.1f, 4);
        Assert.True(source.IsPlaying);
        _host.Step(0.11f, 1);
        Assert.False(source.IsPlaying);
        Assert.Equal(0, _host.Sound.PlayingVoices);
    }

    [Fact]
    public void Many_loud_sounds_never_go_beyond_full_scale()
    {
        AudioSource source = new SceneObject("battle").Add<AudioSource>();
        AudioClip blast = new("blast", [.. Enumerable.Range(0, 32000).Select(i => 0.9f * MathF.Sin(i * 0.1f))], 1, 32000);
        _host.Sound.Recorder = samples => _heard.AddRange(samples.Span);
        _host.Step(0.05f);
        for (int i = 0; i < 20; i++)
            source.PlayOneShot(blast);
        // Of the 20 started, no more than 16 sound at once.
        Assert.Equal(16, _host.Sound.PlayingVoices);
        _host.Step(0.05f, 10);
        // Sixteen blasts of 0.9 would add up to 14.4. The lower bound makes sure that they are
        // held back and not simply silenced.
        Assert.InRange(_heard.Max(MathF.Abs), 0.8f, 1f);
    }

    [Fact]
    public void Wav_files_read_back()
    {
        AudioClip clip = WavFile.Read("tone", WavFile.Write([0f, 0.5f, -1f, 1f], 2, 44100));
        // Four samples in two channels make two frames, and Samples[2] is the left one of the
        // second frame.
        Assert.Equal((2, 44100, 2), (clip.Channels, clip.Rate, clip.Frames));
        Assert.Equal(-1f, clip.Samples[2], 0.001f);
        // Ends right after the name of the data chunk, before its length.
        Assert.Throws<InvalidDataException>(() => WavFile.Read("cut", "RIFFxxxxWAVEdata"u8));
    }
}
