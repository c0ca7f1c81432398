namespace Drovnik.Engine;

/// <summary>
/// Keeps the sum of all voices below full scale. It looks two short blocks ahead, so that the gain is down before the peak comes.
/// </summary>
internal sealed class Limiter
{
    private const int BlockFrames = 128, BlockLength = BlockFrames * 2;
    private const float Ceiling = 0.97f;
    private const float ReleasePerBlock = 1.02f;

    private float[] _leaving = new float[BlockLength], _waiting = new float[BlockLength], _filling = new float[BlockLength];
    private float _waitingAllows = 1f;
    private float _gainBefore = 1f, _gainAfter = 1f;
    private int _at;

    /// <summary>In place; what comes out is two blocks late.</summary>
    public void Process(Span<float> stereo)
    {
        for (int i = 0; i < stereo.Length; i += 2)
        {
            float gain = _gainBefore + (_gainAfter - _gainBefore) * (_at / (float)BlockLength);
            _filling[_at] = stereo[i];
            _filling[_at + 1] = stereo[i + 1];
            stereo[i] = _leaving[_at] * gain;
            stereo[i + 1] = _leaving[_at + 1] * gain;
            _at += 2;
            if (_at == BlockLength)
                NextBlock();
        }
    }

    private void NextBlock()
    {
        float peak = 0f;
        foreach (float sample in _filling)
            peak = MathF.Max(peak, MathF.Abs(sample));
        float allowed = peak > Ceiling ? Ceiling / peak : 1f;
        (_leaving, _waiting, _filling) = (_waiting, _filling, _leaving);
        _at = 0;
        // The gain at the border between two blocks must suit both.
        _gainBefore = _gainAfter;
        _gainAfter = MathF.Min(_gainAfter * ReleasePerBlock, MathF.Min(_waitingAllows, allowed));
        _waitingAllows = allowed;
    }
}
