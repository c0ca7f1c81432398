/*
 * Keeps five looping beds playing while sound is on and steers their volumes, while rumbles, birds
 * and jet passes borrow voices from the shared pool. Initialize calls CreateBeds, then
 * ApplySettings starts the loops through SwitchBeds; from then on Update calls Tick. Tick finds
 * the ear, lets Listen sum up the units around it, and hands the result to the steps that move the
 * beds or start single sounds. _clock, _farEnergy, _farPoint and _lastCombat are shared with
 * PlayAt, which feeds the last three as shots are heard or fall out of earshot.
 */
namespace Drovnik;

// What the battlefield sounds like by itself: engines, rotors, wind, birds, far thunder, jets that pass.
public sealed partial class AudioDirector
{
    /// <summary>Far energy from which the rumble of a distant battle is heard.</summary>
    public const float RumbleThreshold = 1f;

    /// <summary>Seconds without a shot nearby before birds dare to sing.</summary>
    public const float BirdCalmSeconds = 9f;

    /// <summary>
    /// RotorHearing must stay the largest of the three: Listen drops a unit beyond it before
    /// looking at engines or jets.
    /// </summary>
    private const float EngineHearing = 80f, RotorHearing = 90f, JetHearing = 60f;
    private const float MostEngine = 0.34f, MostRotor = 0.4f;

    private AudioSource? _engineBed, _rotorBed, _wind, _homeBed, _frontBed;
    private float _nextRumble, _nextBird, _nextJet;

    private PoolVoice? _jetVoice;
    private UnitController? _jetUnit;
    private int _jetClaim;
    private float _jetUntil;

    public int Rumbles { get; private set; }
    public int Birds { get; private set; }
    public int JetPasses { get; private set; }

    /// <summary>Where the levels of the two recorded places are heading.</summary>
    public float MenuBedLevel { get; private set; }
    public float FrontBedLevel { get; private set; }

    /// <summary>What the units around the ear add up to.</summary>
    private struct Surroundings
    {
        public float Engines, Rotors;
        public UnitController? NearestJet;
    }

    private void CreateBeds()
    {
        _engineBed = CreateBed("EngineBed", SoundLibrary.Get(SoundId.EngineBed));
        _wind = CreateBed("Wind", SoundLibrary.Get(SoundId.Wind));
        _rotorBed = CreateBed("RotorBed", SoundLibrary.Get(SoundId.RotorBed));
        _homeBed = CreateBed("PlaceHome", SampleBank.LoadBed(SampleBank.MenuBed));
        _frontBed = CreateBed("PlaceFront", SampleBank.LoadBed(SampleBank.FrontBed));
        _nextBird = 6.3f;
    }

    private AudioSource CreateBed(string name, AudioClip? clip)
    {
        AudioSource source = CreateSource(name, positional: false);
        source.Clip = clip;
        source.Loop = true;
        // Silent at first, so that Approach fades it in once SwitchBeds has started it.
        source.Volume = 0f;
        return source;
    }

    private void SwitchBeds(bool on)
    {
        foreach (AudioSource? bed in (ReadOnlySpan<AudioSource?>)[_engineBed, _wind, _rotorBed, _homeBed, _frontBed])
        {
            // A bed without a recording is passed over, and one already in the wanted state is
            // left alone, so applying the settings again doesn't restart a loop.
            if (bed?.Clip == null || bed.IsPlaying == on)
                continue;
            if (on)
                bed.Play();
            else
                bed.Stop();
        }
    }

    /// <summary>Real time: the wind goes on while the game is paused; only vehicles fall silent.</summary>
    public void Tick(float dt)
    {
        _clock += dt;
        if (!SoundOn)
        {
            _farEnergy = 0f;
            return;
        }
        // With a camera this also refreshes _zoom01, which the wind below reads, so it has to come
        // first.
        Vector3 ear = ListenerPosition();
        Surroundings around = default;
        if (_units.Exists() && _camera.Exists() && !FrontEnd && Time.Scale > 0f)
            Listen(_units.All, ear, ref around);

        TickPlaces(dt);
        TickUnitBeds(around, dt);
        float wind = FrontEnd ? 0f : 0.05f + 0.1f * Numbers.Clamp01(_zoom01);
        Approach(_wind!, wind * SampleBank.Trim(_wind!.Clip) * SettingsVolume * AudioMix.For(SoundId.Wind), 0.2f * dt);
        TickDistantBattle(ear, dt);
        TickBirds(ear);
        TickJets(around.NearestJet);
    }

    private static void Listen(IReadOnlyList<UnitController> units, Vector3 ear, ref Surroundings around)
    {
        float nearestJet = JetHearing * JetHearing;
        for (int i = 0; i < units.Count; i++)
        {
            UnitController unit = units[i];
            if (unit.IsDead || unit.IsHidden || unit.Mission is { IsParked: true })
                continue;
            float squared = Vector3.DistanceSquared(unit.Position, ear);
            if (squared > RotorHearing * RotorHearing)
                continue;
            // A flyer adds 0.16 at the ear and 0.03 at 90 m; a moving unit on the ground adds
            // 0.09, down to 0.02 at 80 m. Four engines right at the ear make 0.36, which the cap
            // below cuts to 0.34.
            if (unit.Profile.Flies)
                around.Rotors += 0.16f - 0.13f * MathF.Sqrt(squared) / RotorHearing;
            else if (squared <= EngineHearing * EngineHearing && unit.Movement.Speed >= 0.5f)
                around.Engines += 0.09f - 0.07f * MathF.Sqrt(squared) / EngineHearing;
            if (!unit.Profile.FixedWing || squared >= nearestJet)
                continue;
            nearestJet = squared;
            around.NearestJet = unit;
        }
        around.Engines = MathF.Min(around.Engines, MostEngine);
        around.Rotors = MathF.Min(around.Rotors, MostRotor);
    }

    /// <summary>The recorded places: the command post in the menus; the front in a match, quieter while guns fire nearby.</summary>
    private void TickPlaces(float dt)
    {
        float ducked = _clock - _lastCombat < 2.5f ? 0.55f : 1f;
        MenuBedLevel = FrontEnd ? 0.55f : 0f;
        // Runs from 0.16 in quiet to 0.36 at a far energy of 2.5 or more; a shot heard in the last
        // 2.5 s lowers those ends to 0.088 and 0.198.
        FrontBedLevel = FrontEnd ? 0f : ducked * (0.16f + 0.2f * Numbers.Clamp01(_farEnergy / 2.5f));
        // Clips from LoadBed don't pass through Conform and have no SoundId, so there is no trim
        // here and the ambient bus is asked directly.
        float mix = SettingsVolume * AudioMix.Master * AudioMix.Get(AudioBus.Ambient);
        Approach(_homeBed!, mix * MenuBedLevel, 0.45f * dt);
        Approach(_frontBed!, mix * FrontBedLevel, 0.25f * dt);
    }

    private void TickUnitBeds(in Surroundings around, float dt)
    {
        float engines = around.Engines * SampleBank.Trim(_engineBed!.Clip) * SettingsVolume * AudioMix.For(SoundId.EngineBed);
        Approach(_engineBed, engines, 0.55f * dt);
        _engineBed.Pitch = Numbers.MoveTowards(_engineBed.Pitch, 0.9f + 0.18f * Numbers.Clamp01(around.Engines / MostEngine), 0.3f * dt);
        Approach(_rotorBed!, around.Rotors * SampleBank.Trim(_rotorBed!.Clip) * SettingsVolume * AudioMix.For(SoundId.RotorBed), 0.8f * dt);
    }

    private static void Approach(AudioSource bed, float volume, float step) => bed.Volume = Numbers.MoveTowards(bed.Volume, volume, step);

    private void TickDistantBattle(Vector3 ear, float dt)
    {
        // From its cap of 4 the energy needs about 6.7 s to sink to the threshold, so rumbles
        // outlast the far shots a little.
        _farEnergy = MathF.Max(_farEnergy - 0.45f * dt, 0f);
        if (_farEnergy < RumbleThreshold || _clock < _nextRumble)
            return;
        Vector3 way = _farPoint - ear;
        way.Y = 0f;
        // Less than a metre away on the ground plane gives no usable direction; a fixed one avoids
        // normalising a vector near zero.
        if (way.LengthSquared() < 1f)
            way = Vector3.UnitZ;
        _nextRumble = _clock + _rng.Range(1.7f, 2.6f);
        Rumbles++;
        float volume = Math.Clamp(0.35f + 0.15f * _farEnergy, 0.35f, 0.9f);
        PlayAmbient(SoundId.DistantBattle, ear + Numbers.Normalize(way) * 55f, volume, _rng.Range(0.88f, 1.08f));
    }

    private void TickBirds(Vector3 ear)
    {
        if (_clock < _nextBird)
            return;
        // Drawn before the checks, so a bird kept quiet by fighting waits a whole turn instead of
        // trying again each frame.
        _nextBird = _clock + _rng.Range(4.5f, 11f);
        if (FrontEnd || _clock - _lastCombat <= BirdCalmSeconds || _farEnergy >= 0.3f)
            return;
        (float sin, float cos) = MathF.SinCos(_rng.Range(0f, MathF.Tau));
        float radius = _rng.Range(14f, 38f);
        Birds++;
        Vector3 branch = new(ear.X + radius * cos, _config!.FocusPlaneHeight + 5f, ear.Z + radius * sin);
        float volume = _rng.Range(0.6f, 1f);
        PlayAmbient(SoundId.Bird, branch, volume, _rng.Range(0.92f, 1.12f));
    }

    /// <summary>The roar follows its jet, as long as nobody has taken the voice for something else.</summary>
    private void TickJets(UnitController? nearest)
    {
        if (_jetVoice != null)
        {
            // Claim shows whether Take has since handed the voice to another sound, which may well
            // be playing; without it that sound would be dragged along with the jet.
            if (_clock < _jetUntil && _jetUnit.Exists() && !_jetUnit.IsDead && _jetVoice.Claim == _jetClaim && _jetVoice.Source.IsPlaying)
                _jetVoice.Source.Owner.Position = _jetUnit.Position;
            else
                (_jetVoice, _jetUnit) = (null, null);
        }
        if (nearest == null || _clock < _nextJet)
            return;
        // The wait starts even when Take finds no voice, so a busy pool isn't asked again each
        // frame.
        _nextJet = _clock + _rng.Range(5.5f, 9f);
        JetPasses++;
        SoundRule rule = SoundRule.Of(SoundId.JetPass);
        if (Take(rule.Priority) is not { } voice)
            return;
        AudioClip? clip = SoundLibrary.Get(SoundId.JetPass);
        float volume = SampleBank.Trim(clip) * 0.9f * SettingsVolume * AudioMix.For(SoundId.JetPass);
        Start(voice, clip, nearest.Position, rule.Range, volume, _rng.Range(0.94f, 1.06f));
        (_jetVoice, _jetUnit, _jetClaim, _jetUntil) = (voice, nearest, voice.Claim, _clock + (clip?.Seconds ?? 0f));
    }

    /// <summary>
    /// Goes past PlayAt: no throttle, fog or range check applies, and _lastCombat stays untouched,
    /// so a rumble doesn't count as fighting nearby. Take comes before PickVariant, so no variant
    /// is used up when the pool refuses.
    /// </summary>
    private void PlayAmbient(SoundId id, Vector3 at, float volume, float pitch)
    {
        SoundRule rule = SoundRule.Of(id);
        if (Take(rule.Priority) is not { } voice)
            return;
        AudioClip? clip = SoundLibrary.GetVariant(id, PickVariant(id));
        Start(voice, clip, at, rule.Range, LevelOf(id, rule, volume) * SampleBank.Trim(clip), pitch);
    }
}
