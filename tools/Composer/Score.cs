/*
 * Holds the recipe for each sound as a function that builds a Take by chained calls. The composer
 * program goes through All, calls each function, and writes the finished samples to a file under
 * the entry's name. Nothing is composed before its function is called, and each call starts from a
 * new Take. Random parts run from fixed seeds, so a sound can be made again alike. Where Room is
 * used, it is the last call.
 */
namespace Drovnik.Composer;

/// <summary>What is played for each file. One style: relays, radio, field drum, muted horn, steel; short and dry.</summary>
public static class Score
{
    // The horn plays in D, the key of the building's chime.
    private const float A2 = 110f, D3 = 146.8f, F3 = 174.6f, A3 = 220f, Bb2 = 116.5f, C3 = 130.8f;
    /// <summary>
    /// Frequencies in hertz. Notes without a constant are derived by factors: 2 is an octave up,
    /// 1.5 a fifth, 1.122 two semitones up and 0.944 one semitone down, so A3 * 0.944 is about
    /// 207.7.
    /// </summary>
    private const float D4 = 293.7f, Fs4 = 370f, A4 = 440f, D5 = 587.3f;

    /// <summary>
    /// The name is a path without its ending below the output folder, so it must be unique or a
    /// later sound overwrites an earlier one. Variants of one sound differ in seed and mostly in
    /// pitch.
    /// </summary>
    public static readonly (string Name, Func<Take> Compose)[] All =
    [
        ("UI/ui_click_1", () => new Take(0.1f, 11, 0.55f).Relay(0f, 3400f, 262f)),
        ("UI/ui_click_2", () => new Take(0.1f, 12, 0.55f).Relay(0f, 3150f, 248f)),
        ("UI/ui_click_3", () => new Take(0.1f, 13, 0.55f).Relay(0f, 3650f, 275f)),
        ("UI/ui_confirm_1", () => Confirm(21, 1f)),
        ("UI/ui_confirm_2", () => Confirm(22, 1.06f)),
        ("UI/ui_back_1", () => new Take(0.16f, 31, 0.5f).Relay(0f, 2600f, 210f).Tone(0.012f, 0.07f, 620f, 440f, 0.45f)),
        ("UI/ui_error_1", () => Error(41, 175f)),
        ("UI/ui_error_2", () => Error(42, 164f)),
        ("UI/ui_notify_1", () => new Take(0.42f, 51, 0.6f).Squelch(0f, 0.035f, 0.35f).Tone(0.045f, 0.06f, 1174f, 1174f, 0.6f)
            .Tone(0.125f, 0.09f, 1568f, 1568f, 0.6f).Squelch(0.225f, 0.03f, 0.2f).Room(0.08f, 0.2f)),
        ("UI/ui_tab_1", () => new Take(0.09f, 61, 0.45f).Relay(0f, 4300f, 340f)),
        ("UI/ui_tick_1", () => new Take(0.14f, 71, 0.6f).Steel(0f, 880f, 0.02f).Relay(0f, 3000f, 220f, 0.5f)),
        ("UI/ui_go_1", () => new Take(0.9f, 72, 0.8f).Drum(0f, 58f, 0.7f).Snare(0f).Horn(0.02f, 0.34f, D4, 0.9f).Horn(0.02f, 0.34f, A3, 0.7f).Room(0.16f, 0.4f)),
        ("UI/ui_match_found_1", () => new Take(1.3f, 81, 0.8f).Snare(0f, 0.6f).Snare(0.07f, 0.8f).Snare(0.14f)
            .Horn(0.16f, 0.16f, D4).Horn(0.36f, 0.42f, A4).Horn(0.36f, 0.42f, D4, 0.6f).Drum(0.36f, 55f, 0.6f).Room(0.18f, 0.45f)),
        ("UI/ui_reward_1", () => Reward(91, D5)),
        ("UI/ui_reward_2", () => Reward(92, D5 * 1.122f)),
        ("UI/ui_chest_open_1", () => new Take(1.5f, 101, 0.8f).Steel(0f, 410f, 0.05f).Relay(0f, 2200f, 150f).Steel(0.16f, 330f, 0.06f).Relay(0.16f, 2000f, 140f)
            .Air(0.26f, 0.7f, 1700f, 0.55f).Drum(0.34f, 48f, 0.8f).Steel(0.86f, 220f, 0.12f, 0.5f).Room(0.2f, 0.5f)),
        ("UI/ui_level_up_1", () => new Take(1.8f, 111, 0.8f).Snare(0f, 0.7f).Horn(0.02f, 0.13f, D4).Horn(0.18f, 0.13f, Fs4).Horn(0.34f, 0.13f, A4)
            .Snare(0.5f).Drum(0.5f, 55f, 0.8f).Horn(0.5f, 0.6f, D5, 0.9f).Horn(0.5f, 0.6f, A4, 0.6f).Horn(0.5f, 0.6f, D4, 0.5f).Room(0.2f, 0.5f)),
        ("UI/ui_mission_1", () => new Take(1.2f, 121, 0.75f).Steel(0f, 1174f, 0.07f, 0.35f).Snare(0f, 0.5f).Horn(0.02f, 0.15f, A3).Horn(0.2f, 0.42f, D4).Room(0.18f, 0.45f)),
        ("UI/ui_victory_1", Victory),
        ("UI/ui_defeat_1", Defeat),
        ("RTS/deny_1", () => Error(150, D3)),
        ("RTS/capture_1", () => new Take(0.9f, 151, 0.75f).Snare(0f, 0.7f).Horn(0f, 0.14f, D4).Horn(0.17f, 0.3f, A4).Room(0.14f, 0.4f)),
        ("RTS/lost_1", () => new Take(0.95f, 152, 0.75f).Drum(0f, 50f, 0.7f).Horn(0f, 0.16f, D4).Horn(0.2f, 0.34f, A3 * 0.944f).Room(0.14f, 0.4f)),
        ("Beds/menu_post", CommandPost),
        ("Beds/war_front", Front),
    ];

    /// <summary>
    /// Two short tones a fifth apart, 659 and 988 Hz. A pitch of 1.06 lifts them by about a
    /// semitone, to 699 and 1047.
    /// </summary>
    private static Take Confirm(int seed, float pitch) =>
        new Take(0.24f, seed, 0.6f).Relay(0f, 3400f * pitch, 250f).Tone(0.015f, 0.055f, 659f * pitch, 659f * pitch, 0.55f).Tone(0.08f, 0.09f, 988f * pitch, 988f * pitch, 0.55f);

    /// <summary>
    /// Two buzzes with a gap of 0.03 s, the second 6 % lower: 175 Hz falls to 164.5. The length
    /// given to Add and to Buzz must agree, since Buzz times its fade-out by it.
    /// </summary>
    private static Take Error(int seed, float hz) =>
        new Take(0.28f, seed, 0.6f).Relay(0f, 1800f, 150f, 0.6f).Add(0f, 0.08f, t => Buzz(t, hz, 0.08f)).Add(0.11f, 0.11f, t => Buzz(t, hz * 0.94f, 0.11f));

    /// <summary>A square with its top harmonics taken off.</summary>
    private static float Buzz(float t, float hz, float length)
    {
        // Sums the odd harmonics 1 to 9, each at 1/n of the strength, which is the start of the
        // series for a square wave. At 175 Hz the highest is 1575 Hz.
        float sum = 0f;
        for (int n = 1; n <= 9; n += 2)
            sum += MathF.Sin(MathF.Tau * hz * n * t) / n;
        // Fades in over 3 ms and out over the last 10 ms, so that the buzz does not begin or end
        // with a click. With a length of 0.08, the factor at 0.075 s is 0.5.
        return 0.6f * sum * MathF.Min(1f, MathF.Min(t / 0.003f, (length - t) / 0.01f));
    }

    private static Take Reward(int seed, float hz) =>
        new Take(0.9f, seed, 0.7f).Relay(0f, 2800f, 200f).Steel(0.03f, hz, 0.11f, 0.8f).Steel(0.11f, hz * 1.5f, 0.13f, 0.7f).Room(0.15f, 0.4f);

    private static Take Victory()
    {
        // The roll's twelve strokes run from 0 to 0.462 s and from volume 0.25 to 0.8, leaving a
        // short gap before the chord at 0.52. Moving that chord means moving the roll too.
        Take take = new(3.6f, 131, 0.85f);
        // A short roll that grows into the first chord.
        for (int i = 0; i < 12; i++)
            take.Snare(i * 0.042f, 0.25f + 0.05f * i);
        take.Drum(0.52f, 52f).Snare(0.52f)
            .Horn(0.52f, 0.2f, D4).Horn(0.52f, 0.2f, A3, 0.7f)
            .Horn(0.78f, 0.1f, D4).Horn(0.92f, 0.1f, Fs4)
            .Drum(1.06f, 52f, 0.9f).Snare(1.06f, 0.8f)
            .Horn(1.06f, 0.34f, A4).Horn(1.06f, 0.34f, D4, 0.7f).Horn(1.06f, 0.34f, D3, 0.7f)
            .Snare(1.36f, 0.5f).Snare(1.44f, 0.6f).Drum(1.52f, 50f).Snare(1.52f)
            .Horn(1.52f, 1.1f, D5, 0.9f).Horn(1.52f, 1.1f, A4, 0.7f).Horn(1.52f, 1.1f, Fs4, 0.6f).Horn(1.52f, 1.1f, D3, 0.9f);
        return take.Room(0.28f, 0.7f);
    }

    /// <summary>
    /// Four chords 0.62 s apart over a falling bass, D, C, B flat, A. The last is built on A with a
    /// C sharp (D3 * 0.9439 is 138.6 Hz), which pulls towards D but never gets there.
    /// </summary>
    private static Take Defeat() => new Take(3.8f, 141, 0.85f)
        .Drum(0f, 46f).Horn(0.02f, 0.5f, D4, 0.8f).Horn(0.02f, 0.5f, F3, 0.8f).Horn(0.02f, 0.5f, D3)
        .Drum(0.62f, 46f, 0.8f).Horn(0.62f, 0.5f, C3 * 2f, 0.8f).Horn(0.62f, 0.5f, C3)
        .Drum(1.24f, 44f, 0.9f).Horn(1.24f, 0.5f, Bb2 * 2f, 0.8f).Horn(1.24f, 0.5f, Bb2)
        .Drum(1.86f, 42f).Snare(1.86f, 0.35f).Horn(1.86f, 1.2f, A3, 0.8f).Horn(1.86f, 1.2f, D3 * 0.9439f, 0.6f).Horn(1.86f, 1.2f, A2)
        .Room(0.34f, 0.8f);

    /// <summary>The command post at night: ventilation, a transformer, now and then a relay or a radio far down the hall.</summary>
    private static Take CommandPost()
    {
        Take take = new(24f, 161, 0.5f, loops: true);
        // The hum is 50 Hz with its second and third harmonics, each weaker than the one before.
        take.Bed(190f, 0.8f, 0.12f, 3, 0.9f).Bed(900f, 0.6f, 0.2f, 2, 0.06f).Hum(50f, 0.05f).Hum(100f, 0.035f).Hum(150f, 0.012f);
        // The times are set by hand and uneven, some in close pairs, so that the relays do not
        // sound like a beat.
        foreach ((float at, float volume) in new[] { (3.1f, 0.10f), (3.35f, 0.07f), (9.4f, 0.08f), (15.2f, 0.1f), (15.3f, 0.06f), (20.7f, 0.07f) })
            take.Relay(at, 2400f, 180f, volume);
        take.Squelch(6.2f, 0.05f, 0.05f).Tone(6.3f, 0.07f, 980f, 980f, 0.03f).Squelch(6.5f, 0.7f, 0.016f).Squelch(7.2f, 0.04f, 0.05f);
        take.Squelch(17.8f, 0.05f, 0.045f).Squelch(17.9f, 1.1f, 0.014f).Tone(19.1f, 0.06f, 1250f, 1250f, 0.025f);
        return take;
    }

    /// <summary>The land between the lines: low wind, and a front somewhere behind the hills.</summary>
    private static Take Front()
    {
        Take take = new(32f, 171, 0.5f, loops: true);
        take.Bed(120f, 0.7f, 0.25f, 3, 1.1f).Bed(480f, 1.2f, 0.45f, 5, 0.12f);
        // Each turn draws four numbers: weight, pitch, chance of a second stroke, and the pause. A
        // draw added or removed changes all the strokes after it.
        Random random = new(172);
        // Pauses last from 0.7 to 3.9 s. No stroke begins at 31 s or later, and a second one
        // follows by 0.28 s, so both start within the 32 s.
        for (float at = 0.8f; at < 31f; at += 0.7f + random.NextSingle() * 3.2f)
        {
            float weight = 0.12f + 0.3f * random.NextSingle();
            take.Drum(at, 30f + 14f * random.NextSingle(), weight);
            // About two in five strokes get a second one at 70 % of the weight: 0.3 is followed by
            // 0.21.
            if (random.NextSingle() < 0.4f)
                take.Drum(at + 0.28f, 34f, weight * 0.7f);
        }
        return take.Room(0.5f, 0.9f);
    }
}
