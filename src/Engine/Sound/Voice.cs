namespace Drovnik.Engine;

/// <summary>
/// One clip on its way through the mixer. The game's thread sets targets, the mixing thread slides towards them.
/// The mixer uses a voice again for another clip once it is over; <see cref="VoiceHandle"/> notices.
/// </summary>
internal sealed class Voice
{
    private float[] _samples = [];
    private int _frames, _channels;
    private float _rateRatio;
    private bool _loop;
    private double _cursor;
    private float _left, _right;
    private bool _started;
    private volatile bool _stopping, _over;

    public float TargetLeft, TargetRight, Pitch;

    /// <summary>Factor of its own, for one-shots.</summary>
    public float Volume { get; private set; }

    /// <summary>Grows with each clip.</summary>
    public int Serial { get; private set; }

    /// <summary>Only while no mixer holds it.</summary>
    public void Begin(AudioClip clip, float volume, bool loop)
    {
        Serial++;
        (_samples, _frames, _channels, _rateRatio, _loop) = (clip.Samples, clip.Frames, clip.Channels, (float)clip.Rate / AudioMixer.Rate, loop);
        (_cursor, _started, _stopping, _over) = (0, false, false, false);
        (TargetLeft, TargetRight, Pitch, Volume) = (0f, 0f, 1f, volume);
    }

    public bool IsOver => _over || _stopping;

    /// <summary>Fades out within the next stretch, so that it doesn't click.</summary>
    public void Stop() => _stopping = true;

    /// <summary>False when it has ended.</summary>
    public bool MixInto(Span<float> stereo)
    {
        float toLeft = _stopping ? 0f : TargetLeft, toRight = _stopping ? 0f : TargetRight;
        if (!_started)
            (_left, _right, _started) = (toLeft, toRight, true);
        int frames = stereo.Length / 2;
        float stepLeft = (toLeft - _left) / frames, stepRight = (toRight - _right) / frames;
        double step = Pitch * _rateRatio;
        for (int i = 0; i < frames; i++)
        {
            if (_cursor >= _frames)
            {
                if (!_loop || _frames == 0)
                    return !(_over = true);
                _cursor %= _frames;
            }
            int at = (int)_cursor, next = at + 1 < _frames ? at + 1 : _loop ? 0 : at;
            float between = (float)(_cursor - at);
            _left += stepLeft;
            _right += stepRight;
            if (_channels == 1)
            {
                float sample = _samples[at] + (_samples[next] - _samples[at]) * between;
                stereo[i * 2] += sample * _left;
                stereo[i * 2 + 1] += sample * _right;
            }
            else
            {
                int a = at * _channels, b = next * _channels;
                stereo[i * 2] += (_samples[a] + (_samples[b] - _samples[a]) * between) * _left;
                stereo[i * 2 + 1] += (_samples[a + 1] + (_samples[b + 1] - _samples[a + 1]) * between) * _right;
            }
            _cursor += step;
        }
        (_left, _right) = (toLeft, toRight);
        return !(_over = _stopping);
    }

    /// <summary>Lets time pass without a sound; false when it has ended.</summary>
    public bool Skip(int frames)
    {
        _cursor += frames * (double)(Pitch * _rateRatio);
        if (_loop && _frames > 0)
            _cursor %= _frames;
        return !(_over = _stopping || _cursor >= _frames);
    }
}
