/*
 * Tests the two timing tools: PerfProbe, a static stopwatch that sums brackets for each system,
 * and PerfSampler, which gathers frame times into a window. Start stamps and frame times are made
 * up, so no test has to wait for real time to pass.
 */
using System.Diagnostics;

namespace Drovnik.Tests;

public sealed class PerfTests
{
    [Fact]
    public void The_stopwatch_adds_brackets_and_keeps_the_longest()
    {
        // Begin gives 0 while the probe is off, and End must ignore such a stamp even if the probe
        // was switched on in between. Otherwise the bracket would seem to last since the clock's
        // zero.
        PerfProbe.Enable(false);
        long whileOff = PerfProbe.Begin();
        PerfProbe.Enable(true);
        PerfProbe.End(PerfProbe.Sys.Fog, whileOff);
        PerfProbe.Drain(PerfProbe.Sys.Fog, out double total, out double peak);
        Assert.Equal((0, 0, 0), (whileOff, total, peak));

        // Stamps set 3 and 5 ms back act as finished brackets. The total must reach 8 and the peak
        // 5, and the peak must stay below the total, or it would be a sum too. The second Drain
        // shows that the first one emptied the counters.
        PerfProbe.End(PerfProbe.Sys.Fog, Stopwatch.GetTimestamp() - Stopwatch.Frequency * 3 / 1000);
        PerfProbe.End(PerfProbe.Sys.Fog, Stopwatch.GetTimestamp() - Stopwatch.Frequency * 5 / 1000);
        PerfProbe.Drain(PerfProbe.Sys.Fog, out total, out peak);
        PerfProbe.Drain(PerfProbe.Sys.Fog, out double totalAfter, out double peakAfter);
        PerfProbe.Enable(false);

        Assert.True(total >= 8 && peak >= 5 && peak < total, $"total {total}, peak {peak}");
        Assert.Equal((0, 0), (totalAfter, peakAfter));
        Assert.Equal("bolts", PerfProbe.Name(PerfProbe.Sys.Projectiles));
        Assert.Equal("u.apply", PerfProbe.Name(PerfProbe.Sys.Count - 1));
    }

    [Fact]
    public void A_long_window_keeps_its_first_frames_but_all_of_its_time()
    {
        // 20,000 frames of 1 ms are 20 s, but 16,384 frames are kept. The average divides the kept
        // frames by the whole time: 16,384 / 20 = 819.2.
        PerfSampler sampler = new();
        for (int i = 0; i < 20_000; i++)
            sampler.Sample(0.001f);

        PerfSampler.Window window = sampler.Snapshot(reset: true);

        Assert.Equal(16384, window.Frames);
        Assert.Equal(819.2f, window.AvgFps, 0.5f);
        Assert.Equal(0, sampler.Snapshot(reset: false).Frames);
    }

    [Fact]
    public void What_was_not_measured_is_left_out_of_the_line()
    {
        Assert.Equal(" fps 0.0 | ms p50 0.0 p95 0.0 p99 0.0 max 0 | gc 0x", PerfSampler.Format(new PerfSampler.Window()));
    }
}
