namespace Drovnik;

/// <summary>
/// Makes all of the game's sound. Anybody may cue a sound at any time from the main thread; the director decides
/// whether it is heard, with which take, and which voice plays it.
/// </summary>
public sealed partial class AudioDirector : Component
{
    /// <summary>Beyond this part of a sound's range its muffled variant is heard.</summary>
    public const float DistantFraction = 0.45f;

    /// <summary>Metres within which a battle out of earshot still adds to the distant rumble.</summary>
    public const float FarBattleRange = 340f;

    /// <summary>A whole battle at once is about twice as loud as full scale; this leaves room for it.</summary>
    private const float Headroom = 0.5f;

    private const float MostFarEnergy = 4f;
    private const float LowestPitch = 0.4f, HighestPitch = 2.2f;

    /// <summary>One of the pool's voices, and who has it.</summary>
    private sealed class PoolVoice(AudioSource source)
    {
        public readonly AudioSource Source = source;
        public float StartedAt;
        public int Priority;
        /// <summary>Grows each time that the voice is given away: whoever remembers it knows whether it is still his.</summary>
        public int Claim;
    }

    private readonly float[] _lastPlayed = new float[(int)SoundId.Count];
    private readonly int[] _lastVariant = new int[(int)SoundId.Count];
    private Noise.Rng _rng = new(20903);

    private GameConfig? _config;
    private UnitRegistry? _units;
    private FogOfWar? _fog;
    private Camera? _camera;
    private PoolVoice[] _voices = [];
    private AudioSource? _flat;
    private SceneObject? _ear;
    private int _next;
    private float _clock, _zoom01;
    private float _lastCombat = float.NegativeInfinity;
    private float _farEnergy;
    private Vector3 _farPoint;

    public static AudioDirector? Current { get; private set; }

    /// <summary>Accepted cues, cues dropped because the same sound had just started, and accepted ones that were heard muffled.</summary>
    public int Plays { get; private set; }
    public int Throttled { get; private set; }
    public int DistantPlays { get; private set; }

    public float FarEnergy => _farEnergy;
    public bool FrontEnd { get; private set; }
    public bool SoundOn => _config is { Sound: true };

    /// <summary>Plays a sound at a point of the battlefield, if the player may hear it there.</summary>
    /// <param name="side">Whose sound it is. He hears his own side's everywhere, also on ground that he doesn't see.</param>
    public static void Cue(SoundId id, Vector3 at, float volume = 1f, float pitch = 1f, Team? side = null) =>
        Current?.PlayAt(id, at, volume, pitch, side);

    /// <summary>Plays a sound that has no place.</summary>
    public static void CueFlat(SoundId id, float volume = 1f) => Current?.PlayFlat(id, volume);

    /// <summary>The sound of a unit's shot.</summary>
    public static SoundId WeaponOf(UnitKind kind) => UnitProfile.Template(kind).ShotSound;

    /// <summary>The sound of a building's shot.</summary>
    public static SoundId WeaponOf(BuildingKind kind) => BuildingProfile.For(kind).ShotSound;

    /// <summary>Returns when every sound exists.</summary>
    public void Initialize(GameConfig config, UnitRegistry? units, Camera? camera)
    {
        (_config, _units, _camera) = (config, units, camera);
        SoundLibrary.Initialize();
        Array.Fill(_lastPlayed, float.NegativeInfinity);

        _ear = new SceneObject("Ear", Owner);
        _ear.Add<AudioListener>();
        AudioListener.Volume = Headroom;
        PlaceEar();

        _voices = new PoolVoice[Math.Clamp(config.SoundPoolSize, 4, 64)];
        for (int i = 0; i < _voices.Length; i++)
            _voices[i] = new PoolVoice(CreateSource("Voice" + i.ToString("00"), positional: true));
        _flat = CreateSource("Interface", positional: false);
        CreateBeds();

        Log.Info($"[Drovnik] Sound: {(int)SoundId.Count} sounds, {SampleBank.Loaded} recorded files, places "
            + $"home={(_homeBed!.Clip == null ? "MISSING" : "ok")} front={(_frontBed!.Clip == null ? "MISSING" : "ok")}, "
            + $"built in {SoundLibrary.BuildMilliseconds:F0} ms");
        Current = this;
        ApplySettings();
    }

    public void SetFog(FogOfWar? fog) => _fog = fog;

    /// <summary>Follows the switch for all sound.</summary>
    public void ApplySettings()
    {
        if (!SoundOn)
            SilenceBattle();
        SwitchBeds(SoundOn);
    }

    /// <summary>The menus are open over the command post: no battlefield is heard.</summary>
    public void SetFrontEnd(bool on)
    {
        FrontEnd = on;
        if (on)
            SilenceBattle();
    }

    private void SilenceBattle()
    {
        _farEnergy = 0f;
        foreach (PoolVoice voice in _voices)
            voice.Source.Stop();
    }

    protected override void Update()
    {
        long start = PerfProbe.Begin();
        Tick(Time.UnscaledDelta);
        PerfProbe.End(PerfProbe.Sys.Audio, start);
    }

    protected override void LateUpdate() => PlaceEar();

    protected override void Destroyed()
    {
        if (Current == this)
            Current = null;
    }

    private void PlayAt(SoundId id, Vector3 at, float volume, float pitch, Team? side)
    {
        if (!SoundOn || FrontEnd || _voices.Length == 0)
            return;
        SoundRule rule = SoundRule.Of(id);
        if (!rule.IsCombat && id != SoundId.ShellWhistle && IsSecret(at, side))
            return;
        float distance = _camera.Exists() ? Vector3.Distance(ListenerPosition(), at) : 0f;
        if (distance > rule.Range)
        {
            NoteFarAway(rule, at, distance);
            return;
        }
        if (!Allow(id, rule))
            return;
        if (rule.IsCombat)
            _lastCombat = _clock;
        Plays++;

        AudioClip? far = distance > rule.Range * DistantFraction ? SoundLibrary.GetDistant(id) : null;
        if (far != null)
            DistantPlays++;
        if (Take(rule.Priority) is not { } voice)
            return;
        AudioClip? near = SoundLibrary.GetVariant(id, PickVariant(id));
        Start(voice, far ?? near, at, rule.Range, LevelOf(id, rule, volume) * SampleBank.Trim(near), pitch);
    }

    /// <summary>Fighting is heard through the fog; what others build and produce in it isn't.</summary>
    private bool IsSecret(Vector3 at, Team? side) => _fog is { } fog && fog.Viewer != side && !fog.IsShown(at);

    private void PlayFlat(SoundId id, float volume)
    {
        SoundRule rule = SoundRule.Of(id);
        if (!SoundOn || !Allow(id, rule))
            return;
        Plays++;
        if (_flat != null && SoundLibrary.GetVariant(id, PickVariant(id)) is { } clip)
            _flat.PlayOneShot(clip, LevelOf(id, rule, volume) * SampleBank.Trim(clip));
    }

    private float LevelOf(SoundId id, in SoundRule rule, float volume) =>
        Numbers.Clamp01(rule.Level * volume) * SettingsVolume * AudioMix.For(id);

    private float SettingsVolume => _config == null ? 0f : Numbers.Clamp01(_config.SoundVolume);

    private static void Start(PoolVoice voice, AudioClip? clip, Vector3 at, float range, float volume, float pitch)
    {
        AudioSource source = voice.Source;
        source.Owner.Position = at;
        source.Clip = clip;
        source.Range = range;
        source.Volume = volume;
        source.Pitch = Math.Clamp(pitch, LowestPitch, HighestPitch);
        source.Play();
    }

    private bool Allow(SoundId id, in SoundRule rule)
    {
        if ((uint)id >= (uint)_lastPlayed.Length)
            return false;
        if (_clock - _lastPlayed[(int)id] < rule.MinInterval)
        {
            Throttled++;
            return false;
        }
        _lastPlayed[(int)id] = _clock;
        return true;
    }

    /// <summary>An idle voice, or the one that is missed least by a sound of this rank; null when all others matter more.</summary>
    private PoolVoice? Take(int priority)
    {
        for (int i = 0; i < _voices.Length; i++)
        {
            int index = (_next + i) % _voices.Length;
            if (_voices[index].Source.IsPlaying)
                continue;
            _next = (index + 1) % _voices.Length;
            return Claim(_voices[index], priority);
        }
        PoolVoice? least = null;
        foreach (PoolVoice voice in _voices)
        {
            if (voice.Priority > priority)
                continue;
            if (least == null || voice.Priority < least.Priority || voice.Priority == least.Priority && voice.StartedAt < least.StartedAt)
                least = voice;
        }
        return least == null ? null : Claim(least, priority);
    }

    private PoolVoice Claim(PoolVoice voice, int priority)
    {
        voice.StartedAt = _clock;
        voice.Priority = priority;
        voice.Claim++;
        return voice;
    }

    /// <summary>Never the same take twice in a row.</summary>
    private int PickVariant(SoundId id)
    {
        int count = SoundLibrary.VariantCount(id);
        if (count < 2)
            return 0;
        int further = _rng.Range(0, count - 1) + 1;
        return _lastVariant[(int)id] = (_lastVariant[(int)id] + further) % count;
    }

    private void NoteFarAway(in SoundRule rule, Vector3 at, float distance)
    {
        if (distance > FarBattleRange || !rule.IsCombat)
            return;
        _farPoint = _farEnergy < 0.05f ? at : Vector3.Lerp(_farPoint, at, 0.25f);
        _farEnergy = MathF.Min(_farEnergy + rule.FarWeight, MostFarEnergy);
    }

    /// <summary>On the line of sight, some way short of what the camera looks at: one hears what one sees.</summary>
    public Vector3 ListenerPosition()
    {
        if (!_camera.Exists())
            return _ear.Exists() ? _ear.Position : Vector3.Zero;
        Vector3 eye = _camera.Owner.Position, forward = _camera.Owner.Forward;
        float distance = forward.Y < -0.05f ? Math.Clamp(((_config?.FocusPlaneHeight ?? 0f) - eye.Y) / forward.Y, 0f, 400f) : 40f;
        if (_config != null)
            _zoom01 = Numbers.InverseLerp(_config.MinZoomDistance, _config.MaxZoomDistance, distance);
        float backOff = Math.Clamp(distance * 0.25f, 8f, 28f);
        return eye + forward * MathF.Max(distance - backOff, 0f);
    }

    private void PlaceEar()
    {
        if (!_ear.Exists())
            return;
        _ear.Position = ListenerPosition();
        if (_camera.Exists())
            _ear.Rotation = _camera.Owner.Rotation;
    }

    private AudioSource CreateSource(string name, bool positional)
    {
        AudioSource source = new SceneObject(name, Owner).Add<AudioSource>();
        if (!positional)
            return source;
        source.IsPositional = true;
        source.Range = 130f;
        source.Spread = 70f;
        source.RollOff = RollOff;
        return source;
    }

    /// <summary>Loud up close, a long soft tail.</summary>
    private static float RollOff(float part) => part switch
    {
        < 0.12f => Numbers.SmoothStep(1f, 0.94f, part / 0.12f),
        < 0.35f => Numbers.SmoothStep(0.94f, 0.55f, (part - 0.12f) / 0.23f),
        < 0.65f => Numbers.SmoothStep(0.55f, 0.2f, (part - 0.35f) / 0.3f),
        < 1f => Numbers.SmoothStep(0.2f, 0f, (part - 0.65f) / 0.35f),
        _ => 0f,
    };
}
