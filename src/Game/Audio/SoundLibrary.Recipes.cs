/*
 * Synthesises the game's sounds as raw samples. A recipe takes an array from Buffer, fills it in
 * one loop over time and passes it through Reverb where it wants echo, then Limit, then Finish;
 * the three looping beds use Normalise and FinishLoop instead. Reverb comes before Limit because
 * the echo it adds changes the peak that Limit measures. Filters, phases and random generators are
 * locals that carry state from sample to sample, so the loops that use them must run in order.
 * Fixed seeds repeat a sound exactly, but an added or moved random draw changes the noise after
 * it.
 */
namespace Drovnik;

// How each sound is made. Every recipe adds up a few sources sample by sample (noise through filters, sines, pulses),
// each under an envelope, and finishes the result. It depends on nothing but its arguments.
public static partial class SoundLibrary
{
    private const float Step = 1f / SampleRate;

    /// <summary>
    /// Takes cycles, not radians: Sine(0.25) is 1, and Sine(140 * t) with t in seconds is a tone of
    /// 140 Hz.
    /// </summary>
    private static float Sine(float cycles) => MathF.Sin(MathF.Tau * cycles);

    /// <summary>
    /// Stretches a draw from 0..1 to -1..1, so 0.25 becomes -0.5. The generator comes by reference
    /// because the draw has to move the caller's own one on.
    /// </summary>
    private static float Hiss(ref Noise.Rng rng) => 2f * rng.Value01() - 1f;

    /// <summary>Holds a running phase within one cycle, so that it stays exact however long the sound.</summary>
    private static float Turn(ref float phase, float hertz)
    {
        // Adding up small steps keeps the wave unbroken while the pitch changes; a changing hertz
        // times the time would bend it wrongly. At 320 Hz a step is 0.01, so a cycle lasts 100
        // samples.
        phase += hertz * Step;
        if (phase >= 1f)
            phase -= MathF.Floor(phase);
        return phase;
    }

    /// <summary>Crack, body, boom and the ring of the barrel.</summary>
    private static Pcm Cannon(string name, float seconds, float weight, float crackLevel, float subHz, int seed, float echo)
    {
        float[] data = Buffer(seconds, out int samples);
        Noise.Rng rng = new(seed);
        Svf crackFilter = default, bodyFilter = default;
        // Spreads the pitch from 0.94 to 1.06 by seed, so that takes differ in more than their
        // noise.
        float detune = 1f + (rng.Value01() - 0.5f) * 0.12f;
        float bodyDecay = MathF.Max(0.16f * weight, 0.001f), boomDecay = MathF.Max(0.12f * weight, 0.001f);
        float phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng);
            crackFilter.Process(noise, 3200f * detune, 0.7f);
            float crack = crackFilter.Band * Envelope(t, 0.0004f, 0.011f);
            // The low-pass closes from 1400 to 180 Hz within 0.35 s and then stays there, before
            // detuning, so the body turns from bright to dull.
            bodyFilter.Process(noise, detune * (1400f - 1220f * Numbers.Clamp01(t / 0.35f)), 0.9f);
            float body = bodyFilter.Low * Envelope(t, 0.002f, bodyDecay);
            // The boom starts at 2.2 times subHz and sinks towards it: 46 Hz begins at 101 Hz and
            // is near 52 Hz after 0.1 s.
            Turn(ref phase, detune * subHz * (1f + 1.2f * MathF.Exp(-22f * t)));
            float boom = Sine(phase) * Envelope(t, 0.003f, boomDecay);
            float u = t - 0.045f;
            float ring = u > 0f ? 0.16f * (0.6f * Sine(612f * u) + 0.4f * Sine(1571f * u)) * Envelope(u, 0.001f, 0.05f) : 0f;
            data[i] = 2.4f * crackLevel * crack + 1.9f * body + 1.1f * boom + ring;
        }
        Reverb(data, samples, echo, 0.72f, seed);
        Limit(data, samples, 1.4f);
        return Finish(name, data, samples);
    }

    /// <summary>
    /// Three rounds, 85 ms apart and weighted 1, 0.88 and 0.76, share one noise source and one pair
    /// of filters. Their envelopes add up in gate, so an earlier round still rings under a later
    /// one.
    /// </summary>
    private static Pcm Autocannon(int seed)
    {
        float[] data = Buffer(0.9f, out int samples);
        Noise.Rng rng = new(seed);
        Svf high = default, low = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng), tone = 0f, gate = 0f;
            for (int round = 0; round < 3; round++)
            {
                float u = t - 0.085f * round, weight = 1f - 0.12f * round;
                // Rounds start in order, so one that has not begun ends the search: at 0.1 s round
                // 1 is 15 ms old and round 2 is still to come.
                if (u < 0f)
                    break;
                tone += weight * Sine(140f * u) * Envelope(u, 0.002f, 0.05f);
                gate += weight * Envelope(u, 0.0004f, 0.018f);
            }
            high.Process(noise, 2600f, 0.8f);
            low.Process(noise, 520f, 1f);
            data[i] = 0.55f * tone + gate * (2.2f * high.Band + 1.6f * low.Low);
        }
        Reverb(data, samples, 0.4f, 0.6f, seed);
        Limit(data, samples, 1.3f);
        return Finish("CannonLight", data, samples);
    }

    /// <summary>
    /// Built like Autocannon, with four bursts 60 ms apart, but sharper: the noise passes a single
    /// band at 3800 Hz and has no low-pass body.
    /// </summary>
    private static Pcm Flak(int seed)
    {
        float[] data = Buffer(0.8f, out int samples);
        Noise.Rng rng = new(seed);
        Svf filter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng), tone = 0f, gate = 0f;
            for (int burst = 0; burst < 4; burst++)
            {
                float u = t - 0.06f * burst, weight = 1f - 0.1f * burst;
                if (u < 0f)
                    break;
                gate += weight * Envelope(u, 0.0003f, 0.012f);
                tone += weight * Sine(260f * u) * Envelope(u, 0.001f, 0.03f);
            }
            filter.Process(noise, 3800f, 0.7f);
            data[i] = 0.4f * tone + 2.6f * gate * filter.Band;
        }
        Reverb(data, samples, 0.45f, 0.6f, seed);
        Limit(data, samples, 1.3f);
        return Finish("Flak", data, samples);
    }

    /// <summary>
    /// Serves the single shot and the machine gun. With burst set there are five shots, a longer
    /// buffer, a brighter filter and less echo; the fifth shot starts at 0.288 s with weight 0.76
    /// and has the rest of the 0.75 s to ring out.
    /// </summary>
    private static Pcm Rifle(string name, int seed, bool burst)
    {
        float[] data = Buffer(burst ? 0.75f : 0.5f, out int samples);
        Noise.Rng rng = new(seed);
        Svf filter = default;
        int shots = burst ? 5 : 1;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng), tone = 0f, gate = 0f;
            for (int shot = 0; shot < shots; shot++)
            {
                float u = t - 0.072f * shot, weight = 1f - 0.06f * shot;
                if (u < 0f)
                    break;
                tone += weight * Sine(190f * u) * Envelope(u, 0.001f, 0.022f);
                gate += weight * Envelope(u, 0.0003f, 0.012f);
            }
            filter.Process(noise, burst ? 3600f : 2900f, 0.6f);
            data[i] = 0.25f * noise * gate + 0.35f * tone + 2.6f * gate * filter.Band;
        }
        Reverb(data, samples, burst ? 0.35f : 0.45f, 0.55f, seed);
        Limit(data, samples, 1.3f);
        return Finish(name, data, samples);
    }

    /// <summary>A plate that is struck: four modes of unequal pitch, and dust.</summary>
    private static Pcm Impact(int seed)
    {
        float[] data = Buffer(0.7f, out int samples);
        Noise.Rng rng = new(seed);
        Svf filter = default;
        float pitch = 380f + 160f * rng.Value01();
        // The ratios are not whole multiples, so the modes do not melt into one musical note and
        // the plate sounds like metal. Higher modes die sooner. Both spans need an entry for each
        // of the four modes.
        ReadOnlySpan<float> ratios = [1f, 2.76f, 5.4f, 8.93f], decays = [0.16f, 0.09f, 0.05f, 0.03f];
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, ring = 0f;
            // The mode number is added in radians as a starting phase, which sets the modes off at
            // different points of their swing; the division makes them 1, 1/2, 1/3 and 1/4 as
            // loud.
            for (int mode = 0; mode < 4; mode++)
                ring += MathF.Sin(MathF.Tau * pitch * ratios[mode] * t + mode) * Envelope(t, 0.0005f, decays[mode]) / (mode + 1);
            filter.Process(Hiss(ref rng), 1800f, 1.2f);
            data[i] = 0.7f * ring + 1.6f * filter.Band * Envelope(t, 0.0005f, 0.05f) + 0.9f * Sine(88f * t) * Envelope(t, 0.002f, 0.07f);
        }
        Reverb(data, samples, 0.35f, 0.5f, seed);
        Limit(data, samples, 1.2f);
        return Finish("Impact", data, samples);
    }

    /// <summary>The larger, the deeper and the longer; debris rains after the first moment.</summary>
    private static Pcm Blast(string name, float seconds, float size, int seed)
    {
        float[] data = Buffer(seconds, out int samples);
        Noise.Rng rng = new(seed);
        Svf crackFilter = default, bodyFilter = default, debrisFilter = default;
        float boomDecay = MathF.Max(0.25f * size, 0.001f), bodyDecay = MathF.Max(0.42f * size, 0.001f), debrisDecay = MathF.Max(0.5f * size, 0.001f);
        // Pitches are divided by this root: at size 1.6 it is about 1.26, and the boom settles
        // near 33 Hz instead of 42. As a divisor it needs a size above zero.
        float root = MathF.Sqrt(size), phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, progress = (float)i / samples, noise = Hiss(ref rng);
            crackFilter.Process(noise, 2400f, 0.7f);
            // The square root makes the cutoff fall fast at first: at size 1 it drops from 900 to
            // 495 Hz in the first quarter of the clip and ends near 90.
            bodyFilter.Process(noise, (900f - 810f * MathF.Min(MathF.Sqrt(progress), 1f)) / root, 0.8f);
            Turn(ref phase, 42f / root * (1f + 1.5f * MathF.Exp(-10f * t)));
            // The second draw is skipped by && during the first twentieth of the clip. After that
            // about 7 % of the samples let noise into the filter, as scattered grains of debris.
            bool falls = progress > 0.05f && rng.Value01() > 0.93f;
            debrisFilter.Process(falls ? noise : 0f, 1500f, 2f);
            data[i] = 2.2f * crackFilter.Band * Envelope(t, 0.0005f, 0.02f)
                + 2.6f * bodyFilter.Low * Envelope(t, 0.004f, bodyDecay)
                + 1.3f * Sine(phase) * Envelope(t, 0.005f, boomDecay)
                + 1.8f * debrisFilter.Band * Envelope(t - 0.15f, 0.2f, debrisDecay);
        }
        Reverb(data, samples, 0.8f, 0.8f, seed);
        Limit(data, samples, 1.5f);
        return Finish(name, data, samples);
    }

    private static Pcm Missile(int seed)
    {
        float[] data = Buffer(1.6f, out int samples);
        Noise.Rng rng = new(seed);
        Svf thumpFilter = default, hissFilter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng);
            thumpFilter.Process(noise, 900f, 0.9f);
            float thump = 2.4f * thumpFilter.Low * Envelope(t, 0.001f, 0.06f) + 0.8f * Sine(70f * t) * Envelope(t, 0.002f, 0.08f);
            // The hiss climbs from 900 to 3500 Hz at 0.625 s and is back at about 2430 Hz after 1
            // s. Min holds it there; without it the sine would turn negative after 1.25 s and pull
            // the cutoff below 900.
            hissFilter.Process(noise, 900f + 2600f * MathF.Sin(0.8f * MathF.PI * MathF.Min(t, 1f)), 2.2f);
            data[i] = thump + hissFilter.Band * Numbers.Clamp01(t / 0.05f) * MathF.Exp(-2.6f * t) * 1.4f;
        }
        Reverb(data, samples, 0.45f, 0.6f, seed);
        Limit(data, samples, 1.3f);
        return Finish("Missile", data, samples);
    }

    private static Pcm Place()
    {
        const int seed = 2719;
        float[] data = Buffer(0.6f, out int samples);
        Noise.Rng rng = new(seed);
        Svf filter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng), grain = rng.Value01();
            filter.Process(noise, 1100f, 1.4f);
            // The thump comes first and the gravel 20 ms later; grain scales the gravel by 0.6 to
            // 1.4 afresh for each sample, which roughens the smooth filtered noise.
            data[i] = 1.2f * Sine(68f * t) * Envelope(t, 0.004f, 0.14f)
                + 0.9f * filter.Band * Envelope(t - 0.02f, 0.02f, 0.14f) * (0.6f + 0.8f * grain);
        }
        Reverb(data, samples, 0.25f, 0.4f, seed);
        Limit(data, samples, 1.2f);
        return Finish("Place", data, samples);
    }

    private static Pcm Work()
    {
        float[] data = Buffer(0.6f, out int samples);
        Noise.Rng rng = new(6733);
        Svf scrapeFilter = default, grindFilter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng);
            scrapeFilter.Process(noise, 3800f, 1.8f);
            grindFilter.Process(noise, 420f, 2.5f);
            // Three layers: a clang of two sines at once, a scrape that begins only at 0.08 s, and
            // a grind that swells over 30 ms. Without Reverb the sound stays dry.
            data[i] = 0.6f * (Sine(347f * t) + 0.5f * Sine(1033f * t)) * Envelope(t, 0.0008f, 0.06f)
                + 0.8f * scrapeFilter.Band * Envelope(t - 0.08f, 0.05f, 0.12f)
                + 0.7f * grindFilter.Band * Envelope(t, 0.03f, 0.16f);
        }
        Limit(data, samples, 1.2f);
        return Finish("Work", data, samples);
    }

    /// <summary>A gate clanks, then a motor starts up and drives off.</summary>
    private static Pcm Produce()
    {
        const int seed = 1597;
        float[] data = Buffer(1.2f, out int samples);
        Noise.Rng rng = new(seed);
        Svf filter = default;
        float phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng);
            // The motor has its own clock, which starts 0.22 s after the clank; until then its
            // phase and filter stay at rest.
            float motor = 0f, running = t - 0.22f;
            if (running > 0f)
            {
                Turn(ref phase, 9f + 25f * Numbers.Clamp01(2f * running) + 3f * MathF.Sin(7f * running));
                // The sixth power narrows the upper half of the sine to a short beat. Max has to
                // come first, as an even power would turn the lower half into a second beat per
                // cycle.
                float pulse = MathF.Pow(MathF.Max(Sine(phase), 0f), 6f);
                filter.Process(noise * pulse, 380f, 1.3f);
                // Fades the motor in over 80 ms and out from 0.75 s on. The 1.2 is the length of
                // the buffer; change both together, or the motor no longer reaches silence at the
                // end.
                motor = (0.5f * pulse + 2.2f * filter.Low) * Numbers.Clamp01(running / 0.08f) * Numbers.SmoothStep(0f, 1f, (1.2f - t) / 0.45f);
            }
            data[i] = 0.9f * Sine(96f * t) * Envelope(t, 0.004f, 0.12f) + 0.3f * noise * Envelope(t, 0.002f, 0.03f) + motor;
        }
        Reverb(data, samples, 0.3f, 0.5f, seed);
        Limit(data, samples, 1.2f);
        return Finish("Produce", data, samples);
    }

    /// <summary>
    /// The length follows from the notes, given in hertz: two notes 0.16 s apart with a tail of
    /// 0.62 s make 0.94 s, so the last one has 0.78 s to fade.
    /// </summary>
    private static Pcm Chime(string name, float[] notes, float spacing, float tail)
    {
        float[] data = Buffer(notes.Length * spacing + tail, out int samples);
        for (int i = 0; i < samples; i++)
        {
            float sum = 0f;
            for (int note = 0; note < notes.Length; note++)
            {
                float u = i * Step - note * spacing, x = u * notes[note];
                if (u < 0f)
                    break;
                sum += Envelope(u, 0.004f, 0.22f) * (Sine(x) + 0.25f * Sine(2.01f * x) + 0.08f * MathF.Exp(-12f * u) * Sine(3.98f * x));
            }
            data[i] = 0.5f * sum;
        }
        Reverb(data, samples, 0.25f, 0.45f, 811);
        Limit(data, samples, 1.1f);
        return Finish(name, data, samples);
    }

    private static Pcm Blip(string name, float fromHz, float toHz, float seconds, float noiseLevel)
    {
        float[] data = Buffer(seconds, out int samples);
        Noise.Rng rng = new((int)fromHz + 97 * name.Length);
        Svf filter = default;
        float phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, progress = (float)i / samples;
            // The glide is quickest at the start: a quarter into the clip half the way is done, so
            // 1320 to 1760 Hz has reached 1540.
            Turn(ref phase, fromHz + (toHz - fromHz) * MathF.Min(MathF.Sqrt(progress), 1f));
            filter.Process(Hiss(ref rng), 5000f, 0.8f);
            data[i] = 0.8f * Sine(phase) * Envelope(t, 0.002f, MathF.Max(0.3f * seconds, 0.001f))
                + noiseLevel * filter.Band * Envelope(t, 0.0005f, 0.006f);
        }
        Limit(data, samples, 1.1f);
        return Finish(name, data, samples);
    }

    private static Pcm AttackCall()
    {
        float[] data = Buffer(0.24f, out int samples);
        float phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step;
            // One loop plays two notes: u restarts at 0.085 s, and with it the envelope and the 12
            // % drop in pitch, while phase runs on.
            bool second = t > 0.085f;
            float u = second ? t - 0.085f : t;
            Turn(ref phase, (second ? 392f : 523f) * (1f - 0.12f * Numbers.Clamp01(u / 0.08f)));
            // Doubling the wrapped phase works because 2 is whole: a cycle taken off the phase
            // takes two whole ones off the octave.
            data[i] = 0.7f * (Sine(phase) + 0.35f * Sine(2f * phase)) * Envelope(u, 0.002f, 0.045f);
        }
        Limit(data, samples, 1.1f);
        return Finish("Attack", data, samples);
    }

    private static Pcm Deny()
    {
        float[] data = Buffer(0.26f, out int samples);
        Svf filter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step;
            bool on = t < 0.09f || t > 0.12f && t < 0.22f;
            // Silence is fed to the filter too, so that a buzz rings down instead of breaking off.
            // The two squares, 2.5 Hz apart, drift against each other and roughen the tone.
            filter.Process(on ? 0.6f * Square(146f * t) + 0.4f * Square(148.5f * t) : 0f, 900f, 0.7f);
            data[i] = 0.9f * filter.Low;
        }
        // No envelope opens this sound, so its first 96 samples, or 3 ms, are faded in here.
        FadeFront(data, samples);
        Limit(data, samples, 1.1f);
        return Finish("Deny", data, samples);
    }

    private static Pcm Tick()
    {
        float[] data = Buffer(0.05f, out int samples);
        Noise.Rng rng = new(1511);
        Svf filter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step;
            filter.Process(Hiss(ref rng), 4200f, 1.5f);
            data[i] = 2f * filter.Band * Envelope(t, 0.0003f, 0.006f) + 0.4f * Sine(1900f * t) * Envelope(t, 0.0005f, 0.012f);
        }
        Limit(data, samples, 1.1f);
        return Finish("Click", data, samples);
    }

    private static Pcm Swoosh()
    {
        float[] data = Buffer(0.42f, out int samples);
        Noise.Rng rng = new(919);
        Svf filter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, progress = (float)i / samples;
            filter.Process(Hiss(ref rng), 600f + 2600f * progress, 1.6f);
            // The half sine swells from nothing and back. The pitch is multiplied by t, not added
            // up by Turn, so it is heard rising twice as far as the 165 suggests: from 330 to 660
            // Hz.
            data[i] = MathF.Sin(MathF.PI * progress) * (0.25f * Sine(t * (330f + 165f * progress)) + 1.2f * filter.Band);
        }
        Limit(data, samples, 1.1f);
        return Finish("Screen", data, samples);
    }

    private static Pcm Klaxon()
    {
        float[] data = Buffer(0.95f, out int samples);
        Svf filter = default;
        float phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step;
            // The phase from 0 to 1 becomes a saw from -1 to 1. The pitch switches at the end of
            // the silent gap, so neither tone changes while it sounds.
            float saw = 2f * Turn(ref phase, t <= 0.4f ? 415f : 311f) - 1f;
            bool on = t < 0.34f || t > 0.4f && t < 0.8f;
            filter.Process(on ? saw : 0f, 1400f, 1.1f);
            data[i] = 0.8f * filter.Low;
        }
        FadeFront(data, samples);
        Reverb(data, samples, 0.2f, 0.4f, 1901);
        Limit(data, samples, 1.1f);
        return Finish("PowerAlarm", data, samples);
    }

    private static Pcm Ping()
    {
        float[] data = Buffer(1.1f, out int samples);
        for (int i = 0; i < samples; i++)
        {
            // A falling pitch multiplied by t is heard falling twice as fast: at 0.5 s pitch is
            // 1185, but the tone is at 1120 Hz.
            float t = i * Step, pitch = 1250f - 130f * Numbers.Clamp01(t), u = t - 0.32f;
            float echo = u > 0f ? 0.35f * Sine(0.998f * pitch * u) * Envelope(u, 0.01f, 0.25f) : 0f;
            data[i] = 0.7f * (Sine(pitch * t) * Envelope(t, 0.003f, 0.2f) + echo);
        }
        Limit(data, samples, 1.1f);
        return Finish("RadarPing", data, samples);
    }

    private static Pcm AlertCall()
    {
        float[] data = Buffer(0.55f, out int samples);
        Svf filter = default;
        float phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step;
            // Cuts time into steps of 0.1 s: at 0.25 s this is beep 2, with u at 0.05 s. From 0.4
            // s on the step stays 4, the silent tail in which filter and echo die away.
            int beep = Math.Min((int)(t / 0.1f), 4);
            float u = t - 0.1f * beep;
            Turn(ref phase, beep % 2 == 0 ? 988f : 740f);
            float level = beep <= 3 ? Numbers.Clamp01(u / 0.003f) * MathF.Exp(-u / 0.05f) : 0f;
            filter.Process(level * Square(phase), 2400f, 0.9f);
            data[i] = 0.8f * filter.Low;
        }
        Reverb(data, samples, 0.2f, 0.35f, 2221);
        Limit(data, samples, 1.1f);
        return Finish("Alert", data, samples);
    }

    private static Pcm Coins()
    {
        float[] data = Buffer(0.5f, out int samples);
        // The starts have to rise, because the loop breaks off at the first coin still to come;
        // the notes may go in any order.
        ReadOnlySpan<float> starts = [0f, 0.055f, 0.1f, 0.17f], notes = [2093f, 2637f, 2349f, 3136f];
        for (int i = 0; i < samples; i++)
        {
            float sum = 0f;
            for (int coin = 0; coin < 4; coin++)
            {
                float u = i * Step - starts[coin], x = u * notes[coin];
                if (u < 0f)
                    break;
                sum += (1f - 0.15f * coin) * (Sine(x) + 0.3f * Sine(2.72f * x)) * Envelope(u, 0.0008f, 0.07f);
            }
            data[i] = 0.5f * sum;
        }
        Reverb(data, samples, 0.25f, 0.35f, 3001);
        Limit(data, samples, 1.1f);
        return Finish("Credits", data, samples);
    }

    private static Pcm Bird(int seed, int variant)
    {
        const float chirpSeconds = 0.09f;
        float[] data = Buffer(0.7f, out int samples);
        Noise.Rng rng = new(seed);
        // The variant sets the rhythm: 0 gives two chirps 0.11 s apart, 2 gives four chirps 0.15 s
        // apart. The gap has to stay above chirpSeconds, since overlapping chirps would turn the
        // shared phase twice in one sample.
        float pitch = 2600f + 1400f * rng.Value01(), gap = 0.11f + 0.02f * variant, phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, sum = 0f;
            for (int chirp = 0; chirp < variant + 2; chirp++)
            {
                float way = (t - chirp * gap) / chirpSeconds;
                // A finished chirp is skipped with continue, because a later one may be sounding.
                if (way < 0f || way > 1f)
                    continue;
                float swell = MathF.Sin(MathF.PI * way);
                Turn(ref phase, (1f + 0.04f * chirp) * pitch * (1f + 0.45f * way - 0.1f * swell));
                sum += swell * Sine(phase);
            }
            data[i] = 0.6f * sum;
        }
        Reverb(data, samples, 0.3f, 0.5f, seed);
        Limit(data, samples, 1.1f);
        return Finish("Bird", data, samples);
    }

    private static Pcm Rumble()
    {
        const int seed = 4507;
        float[] data = Buffer(2.4f, out int samples);
        Noise.Rng rng = new(seed);
        Svf filter = default;
        ReadOnlySpan<float> thuds = [0.08f, 0.56f, 0.84f, 1.32f];
        for (int i = 0; i < samples; i++)
        {
            // A faint swell over the whole clip lies under the four thuds; Envelope gives 0 for a
            // thud still ahead, so the loop needs no check.
            float t = i * Step, level = 0.35f * MathF.Sin(MathF.PI * i / samples);
            for (int thud = 0; thud < 4; thud++)
                level += (1f - 0.15f * thud) * Envelope(t - thuds[thud], 0.02f, 0.3f);
            filter.Process(Hiss(ref rng), 140f, 0.8f);
            data[i] = 3f * filter.Low * level;
        }
        Reverb(data, samples, 0.6f, 0.8f, seed);
        Limit(data, samples, 1.2f);
        return Finish("DistantBattle", data, samples);
    }

    private static Pcm EngineBed()
    {
        float[] data = Buffer(2f, out int samples);
        Noise.Rng rng = new(3733);
        Svf lowFilter = default, bandFilter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step, noise = Hiss(ref rng);
            float stroke = MathF.Max(Sine(31f * t), 0f), pulse = stroke * stroke * stroke * stroke;
            lowFilter.Process(0.6f * pulse + (0.85f + 0.15f * Sine(1.5f * t)) * pulse * noise, 240f, 1.2f);
            bandFilter.Process(noise, 1300f, 3f);
            data[i] = 1.8f * lowFilter.Low + 0.12f * pulse * bandFilter.Band + 0.08f * Sine(62f * t);
        }
        // The bed is scaled evenly, not bent by Limit. FinishLoop then blends the last 1920
        // samples into the first and drops them, so 2 s become 1.94 s.
        Normalise(data, samples, 0.92f);
        return FinishLoop("EngineBed", data, samples);
    }

    private static Pcm Wind()
    {
        float[] data = Buffer(4f, out int samples);
        Noise.Rng rng = new(8837);
        Svf filter = default;
        for (int i = 0; i < samples; i++)
        {
            float t = i * Step;
            // Stays between 0.1 and 1 and drives both the cutoff, 458 to 800 Hz, and the level, so
            // that a stronger gust also sounds higher.
            float gust = 0.55f + 0.3f * Sine(0.5f * t) + 0.15f * MathF.Sin(MathF.Tau * 1.5f * t + 1f);
            filter.Process(Hiss(ref rng), 420f + 380f * gust, 1.8f);
            data[i] = 1.6f * gust * filter.Band;
        }
        Normalise(data, samples, 0.92f);
        return FinishLoop("Wind", data, samples);
    }

    private static Pcm RotorBed()
    {
        float[] data = Buffer(2f, out int samples);
        Noise.Rng rng = new(4451);
        Svf filter = default;
        for (int i = 0; i < samples; i++)
        {
            // Eleven beats a second. The noise is multiplied by blade, so air is heard only with a
            // beat, while the whine at 460 Hz runs on beneath.
            float t = i * Step, blade = MathF.Pow(MathF.Max(Sine(11f * t), 0f), 6f);
            filter.Process(0.8f * blade + blade * Hiss(ref rng), 180f, 1.4f);
            data[i] = 2.2f * filter.Low + 0.035f * Sine(460f * t);
        }
        Normalise(data, samples, 0.9f);
        return FinishLoop("RotorBed", data, samples);
    }

    private static Pcm Whistle()
    {
        float[] data = Buffer(1.9f, out int samples);
        Noise.Rng rng = new(5153);
        Svf filter = default;
        float phase = 0f;
        for (int i = 0; i < samples; i++)
        {
            float progress = (float)i / samples;
            Turn(ref phase, 1750f - 930f * progress);
            filter.Process(Hiss(ref rng), 1400f + 1200f * progress, 2.2f);
            // The level grows with the square of progress: a quarter at half time, full at the
            // end. The fade of 640 samples, or 20 ms, in Finish keeps that loud end from clicking.
            data[i] = progress * progress * (0.35f * Sine(phase) + 1.4f * filter.Band);
        }
        Limit(data, samples, 1.1f);
        return Finish("ShellWhistle", data, samples);
    }

    private static Pcm JetRoar()
    {
        const float closest = 0.45f;
        float[] data = Buffer(3.6f, out int samples);
        Noise.Rng rng = new(6379);
        Svf roarFilter = default, lowFilter = default;
        for (int i = 0; i < samples; i++)
        {
            // Measures the distance from the loudest moment in fifths of the clip. The bell curve
            // made from it is 1 at 1.62 s and below 0.01 at both ends.
            float progress = (float)i / samples, noise = Hiss(ref rng), away = (progress - closest) / 0.2f;
            // Both branches meet at 2600 Hz, so the sweep has no jump. The 0.55 is 1 - closest and
            // has to change with it.
            float cutoff = progress < closest ? 1100f + 1500f * progress / closest : 2600f - 2100f * (progress - closest) / 0.55f;
            roarFilter.Process(noise, cutoff, 1.1f);
            lowFilter.Process(noise, 180f, 0.8f);
            data[i] = MathF.Exp(-away * away) * (1.3f * roarFilter.Band + 0.9f * lowFilter.Low);
        }
        Limit(data, samples, 1.15f);
        return Finish("JetPass", data, samples);
    }
}
