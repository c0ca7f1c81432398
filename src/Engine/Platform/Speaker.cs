using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Drovnik.Engine;

/// <summary>The system's default sound device. It asks the mixer for samples on a thread of its own, and moves on by itself when devices come and go.</summary>
internal sealed unsafe class Speaker : IDisposable
{
    private const int LongestStretch = 2048;

    private readonly AudioMixer _mixer;
    private readonly float[] _samples = new float[LongestStretch * 2];
    private readonly SDL_AudioStream* _stream;
    private GCHandle _self;

    /// <summary>Without a device the mixer goes on in silence.</summary>
    public Speaker(AudioMixer mixer)
    {
        _mixer = mixer;
        _self = GCHandle.Alloc(this);
        SDL_AudioSpec format = new() { format = SDL_AUDIO_F32, channels = 2, freq = AudioMixer.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(_self));
        if (_stream == null)
        {
            Log.Warning($"There is no sound: {SDL_GetError()}");
            return;
        }
        IsOn = true;
    }

    /// <summary>While it is off, the mixer's voices go on in silence by the host's clock.</summary>
    public bool IsOn
    {
        set
        {
            if (_stream == null)
                return;
            _mixer.HasDevice = value;
            if (value)
                SDL_ResumeAudioStreamDevice(_stream);
            else
                SDL_PauseAudioStreamDevice(_stream);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint self, SDL_AudioStream* stream, int wantedBytes, int totalBytes)
    {
        if (GCHandle.FromIntPtr(self).Target is not Speaker speaker)
            return;
        for (int frames = wantedBytes / (2 * sizeof(float)); frames > 0; frames -= LongestStretch)
        {
            Span<float> stretch = speaker._samples.AsSpan(0, Math.Min(frames, LongestStretch) * 2);
            speaker._mixer.Mix(stretch);
            fixed (float* samples = stretch)
                SDL_PutAudioStreamData(stream, (nint)samples, stretch.Length * sizeof(float));
        }
    }

    public void Dispose()
    {
        _mixer.HasDevice = false;
        if (_stream != null)
            SDL_DestroyAudioStream(_stream);
        if (_self.IsAllocated)
            _self.Free();
    }
}
