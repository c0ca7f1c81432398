/*
 * Checks which sounds AudioDirector plays, on which voice and from where. Game code calls the
 * static Cue, which reaches the current director; it picks a voice from a fixed pool or turns the
 * sound away because of distance, fog, settings or a repeat too soon. The tests read its counters
 * and look at the voices by name. A new host, config and camera are made for each test, and the
 * host's Step moves time on.
 */
namespace Drovnik.Tests;

public sealed class AudioDirectorTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor, so the host exists when the camera is
    /// created.
    /// </summary>
    private readonly HeadlessHost _host = new();
    private readonly GameConfig _config = new();
    private readonly Camera _camera;

    public AudioDirectorTests()
    {
        _camera = new SceneObject("Camera").Add<Camera>();
        Look(new Vector3(0, 61.1f, 0), new Vector3(0, -0.6f, 0.8f));
    }

    public void Dispose() => _host.Dispose();

    private void Look(Vector3 from, Vector3 along)
    {
        _camera.Owner.Position = from;
        _camera.Owner.Rotation = Numbers.LookRotation(along);
    }

    private AudioDirector Start(int voices = 24)
    {
        // The pool size has to be in the config before Initialize receives it.
        _config.SoundPoolSize = voices;
        AudioDirector director = new SceneObject("Audio").Add<AudioDirector>();
        director.Initialize(_config, null, _camera);
        return director;
    }

    private static AudioSource Voice(AudioDirector director, string name) => director.Owner.Find(name)!.Get<AudioSource>()!;

    [Fact]
    public void No_take_follows_itself()
    {
        AudioDirector director = Start();
        List<int> takes = [];
        // Eight cues in a pool of 24 take a new voice each, so cue i is found on voice i. The step
        // between them outlasts the interval that holds back repeats.
        for (int i = 0; i < 8; i++)
        {
            AudioDirector.Cue(SoundId.CannonHeavy, director.ListenerPosition());
            AudioClip clip = Voice(director, $"Voice{i:00}").Clip!;
            takes.Add(Enumerable.Range(0, 3).First(take => SoundLibrary.GetVariant(SoundId.CannonHeavy, take) == clip));
            _host.Step(0.1f);
        }
        Assert.Equal([2, 1, 2, 0, 2, 1, 2, 0], takes);
    }

    [Fact]
    public void The_ear_is_near_what_the_camera_looks_at()
    {
        AudioDirector director = Start();
        // The ear lies 75 along the view: 61.1 - 75 * 0.6 = 16.1 high and 75 * 0.8 = 60 ahead.
        // From a height of 7.1 it is only 2 along.
        AssertNear(new Vector3(0, 16.1f, 60), director.ListenerPosition());
        Look(new Vector3(0, 7.1f, 0), new Vector3(0, -0.6f, 0.8f));
        AssertNear(new Vector3(0, 5.9f, 1.6f), director.ListenerPosition());
    }

    [Fact]
    public void A_weightier_sound_takes_the_oldest_voice_and_a_lighter_one_none()
    {
        AudioDirector director = Start(voices: 4);
        Vector3 here = director.ListenerPosition();
        // Fills all four voices, a little apart in time, so that Voice00 is clearly the oldest.
        foreach (SoundId id in new[] { SoundId.Produce, SoundId.Complete, SoundId.Place, SoundId.Impact })
        {
            AudioDirector.Cue(id, here);
            _host.Step(0.01f);
        }
        AudioDirector.Cue(SoundId.Explosion, here);
        Assert.StartsWith("Dvk_Explosion", Voice(director, "Voice00").Clip!.Name);
        Assert.Equal("Dvk_Complete", Voice(director, "Voice01").Clip!.Name);
    }

    [Fact]
    public void A_battle_out_of_earshot_becomes_thunder_from_its_side()
    {
        AudioDirector director = Start();
        Vector3 ear = director.ListenerPosition();
        for (int i = 0; i < 5; i++)
            AudioDirector.Cue(SoundId.Explosion, ear + new Vector3(300, 0, 0));
        // Five blasts 300 away take no voice but are gathered as energy, which the next step turns
        // into one rumble.
        Assert.Equal(3f, director.FarEnergy, 0.001f);
        Assert.Equal(0, director.Plays);
        _host.Step(0.02f);
        Assert.Equal(1, director.Rumbles);
        // The rumble keeps the direction of the battle but is set 55 from the ear.
        AssertNear(ear + new Vector3(55, 0, 0), Voice(director, "Voice00").Owner.Position);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void Jets_are_heard_once_they_have_left_their_pads(bool atAirfield, int passes)
    {
        // Start passes no unit registry, so this test sets up its own director with one.
        Battlefield field = new();
        UnitController jet = field.Add(UnitKind.Falcon, Team.Player, 0, 0);
        jet.Mission!.SetMirrorPhase(atAirfield ? AirPhase.Parked : AirPhase.Free);
        AudioDirector director = new SceneObject("Audio").Add<AudioDirector>();
        director.Initialize(_config, field.Registry, _camera);
        // At the ear itself distance plays no part, and the phase alone decides.
        jet.Position = director.ListenerPosition();
        director.Tick(0.1f);
        Assert.Equal(passes, director.JetPasses);
        Assert.Equal(passes > 0, Voice(director, "RotorBed").Volume > 0f);

        Time.Scale = 0f; // in a pause all hang still
        director.Tick(10f);
        // Time.Scale is static, so it is restored before the assertion; a failure would otherwise
        // leave later tests paused.
        Time.Scale = 1f;
        Assert.Equal((passes, 0f), (director.JetPasses, Voice(director, "RotorBed").Volume));
    }

    [Fact]
    public void The_same_sound_waits_its_interval_and_far_shots_are_muffled()
    {
        AudioDirector director = Start();
        Vector3 ear = director.ListenerPosition();
        AudioDirector.Cue(SoundId.Rifle, ear);
        AudioDirector.Cue(SoundId.Rifle, ear);
        // The second shot comes at the same moment and is counted as throttled, not as played.
        Assert.Equal((1, 1), (director.Plays, director.Throttled));
        _host.Step(0.05f);
        AudioDirector.Cue(SoundId.Rifle, ear + new Vector3(60, 0, 0));
        Assert.Equal((2, 1), (director.Plays, director.DistantPlays));

        _config.Sound = false;
        // A change in the config takes effect here: the wind stops, and neither placed nor flat
        // cues count as plays.
        director.ApplySettings();
        AudioDirector.Cue(SoundId.Explosion, ear);
        AudioDirector.CueFlat(SoundId.Click);
        Assert.Equal(2, director.Plays);
        Assert.False(Voice(director, "Wind").IsPlaying);

        director.Owner.DestroyNow();
        Assert.Null(AudioDirector.Current);
        // Needs no assertion: a cue without a director must simply not throw.
        AudioDirector.Cue(SoundId.Explosion, ear);
    }

    [Fact]
    public void Only_fighting_and_the_own_side_are_heard_in_the_fog()
    {
        AudioDirector director = Start();
        FogOfWar fog = new SceneObject("Fog").Add<FogOfWar>();
        director.SetFog(fog);
        Vector3 dark = director.ListenerPosition();
        // No side is given, so the fog alone decides, and the place is dark until ShowAll.
        AudioDirector.Cue(SoundId.Complete, dark);
        AudioDirector.Cue(SoundId.Place, dark, side: Team.Enemy);
        Assert.Equal(0, director.Plays);
        // Follows the enemy's refused cue without a step between, so a refused sound must not
        // start the interval for its repeat.
        AudioDirector.Cue(SoundId.Place, dark, side: Team.Player);
        AudioDirector.Cue(SoundId.Rifle, dark);
        AudioDirector.Cue(SoundId.ShellWhistle, dark);
        Assert.Equal(3, director.Plays);
        fog.ShowAll();
        AudioDirector.Cue(SoundId.Complete, dark);
        Assert.Equal(4, director.Plays);
    }

    [Fact]
    public void Stored_volumes_are_held_between_silence_and_full()
    {
        using (new DataFolder())
        {
            // Drops volumes read earlier, so that the stored ones are read again. It is repeated
            // at the end to keep these values from later tests.
            AudioMix.Forget();
            Preferences.Set("Dvk.Vol.Master", 7f);
            Preferences.Set("Dvk.Vol.Sfx", float.NaN);
            Preferences.Set("Dvk.Vol.Ui", -3f);
            // 7 is held at 1, -3 at 0, and NaN, which no comparison would limit, becomes 1.
            Assert.Equal((1f, 1f, 0f), (AudioMix.Master, AudioMix.Get(AudioBus.Sfx), AudioMix.Get(AudioBus.Ui)));
            AudioMix.Master = 0.5f;
            AudioMix.Set(AudioBus.Sfx, 0.6f);
            // Master times bus: 0.5 * 0.6.
            Assert.Equal(0.3f, AudioMix.For(SoundId.CannonHeavy), 0.0001f);
        }
        AudioMix.Forget();
    }
}
