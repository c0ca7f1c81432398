namespace Drovnik;

/// <summary>Lets through so many a second, and so many at once after a pause.</summary>
internal struct RateLimit(float perSecond, float atOnce)
{
    private double _left = atOnce;
    private double _last;

    public bool Allows(double now)
    {
        _left = Math.Min(atOnce, _left + (now - _last) * perSecond);
        _last = now;
        if (_left < 1)
            return false;
        _left--;
        return true;
    }
}
