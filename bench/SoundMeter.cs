namespace Drovnik.Bench;

/// <summary>
/// Records a minute of a battle as a player above it hears it, and prints what can be told without ears: the loudest
/// sample, how loud the seconds are and how many sounds play at once.
/// </summary>
internal static class SoundMeter
{
    private const int Seconds = 60;

    public static void Run(string path, int unitsASide)
    {
        using HeadlessHost host = new();
        GameBootstrap game = StagedBattle.Start(host, unitsASide, spacing: 4f);
        game.CameraRig.SnapTo(game.HomeOf(Team.Player) * 0.2f);
        StagedBattle.Advance(game.Units);

        List<float> samples = new(AudioMixer.Rate * 2 * Seconds);
        host.Sound.Recorder = stretch => samples.AddRange(stretch.Span);
        int voices = 0, most = 0;
        for (int step = 0; step < Seconds * 60; step++)
        {
            host.Step(StagedBattle.Step);
            voices += host.Sound.PlayingVoices;
            most = Math.Max(most, host.Sound.PlayingVoices);
        }

        float[] sound = [.. samples];
        File.WriteAllBytes(path, WavFile.Write(sound, 2, AudioMixer.Rate));
        Console.WriteLine($"{path}: {sound.Length / 2f / AudioMixer.Rate:0.0} s, {voices / (Seconds * 60f):0.0} sounds at once, {most} at most");
        Print(sound);
    }

    private static void Print(float[] sound)
    {
        double[] loudness = [.. sound.Chunk(AudioMixer.Rate * 2).Select(second => Decibels(Math.Sqrt(second.Average(s => (double)s * s)))).Order()];
        Console.WriteLine($"Peak {Decibels(sound.Max(MathF.Abs)):0.0} dB, {sound.Count(s => MathF.Abs(s) >= 0.999f)} samples at the limit");
        Console.WriteLine($"Loudness of a second: quietest {loudness[0]:0.0}, median {loudness[loudness.Length / 2]:0.0}, loudest {loudness[^1]:0.0} dB");
    }

    private static double Decibels(double amplitude) => 20 * Math.Log10(Math.Max(amplitude, 1e-6));
}
