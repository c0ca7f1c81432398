namespace Drovnik.Engine;

/// <summary>
/// Keeps the sum of all voices below full scale. It looks one short block ahead, so that the gain is down before the peak comes.
/// </summary>
internal sealed class Limiter
{
    private const int BlockFrames = 128;
    private const float Ceiling = 0.97f;
    private const float ReleasePerBlock = 1.02f;

    private readonly float[] _waiting = new float[BlockFrames * 2], _filling = new float[BlockFrames * 2];
    private int _filled;
    private float _gain = 1f, _nextGain = 1f, _waitingPeak;

    /// <summary>In place; what comes out is one block late.</summary>
    public void Process(Span<float> stereo)
    {
        for (int i = 0; i < stereo.Length; i += 2)
        {
            float gain = _gain + (_nextGain - _gain) * (_filled / (float)(BlockFrames * 2));
            _filling[_filled] = stereo[i];
            _filling[_filled + 1] = stereo[i + 1];
            stereo[i] = _waiting[_filled] * gain;
            stereo[i + 1] = _waiting[_filled + 1] * gain;
            _filled += 2;
            if (_filled == _filling.Length) NextBlock();
        }
    }

    private void NextBlock()
    {
        float peak = 0f;
        foreach (float sample in _filling) peak = MathF.Max(peak, MathF.Abs(sample));
        _filling.CopyTo(_waiting, 0);
        _filled = 0;
        _gain = _nextGain;
        // The gain at the border between two blocks must suit both.
        _nextGain = MathF.Min(MathF.Min(1f, _gain * ReleasePerBlock), MathF.Min(Allowed(_waitingPeak), Allowed(peak)));
        _waitingPeak = peak;
    }

    private static float Allowed(float peak) => peak > Ceiling ? Ceiling / peak : 1f;
}
