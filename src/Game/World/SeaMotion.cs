namespace Drovnik;

/// <summary>Lets the waves drift and the surf breathe, also while the game stands still.</summary>
public sealed class SeaMotion : Component
{
    /// <summary>Brighter than white: thin foam is hard to see on sand.</summary>
    private static readonly Color Foam = Color.White.Scaled(1.2f);

    private Material? _water, _foam;
    private float _foamAlpha = 0.8f;

    public void Initialize(Material? water, Material? foam)
    {
        _water = water;
        _foam = foam;
        if (foam != null)
            _foamAlpha = foam.GetColor(MaterialLibrary.BaseColor).A;
    }

    protected override void Update()
    {
        double t = Time.UnscaledNow;
        _water?.SetTextureOffset(MaterialLibrary.BaseMap, Drift(t * 0.011, t * 0.006));
        _water?.SetTextureOffset(MaterialLibrary.DetailAlbedoMap, Drift(t * -0.017, t * 0.021));
        if (_foam == null)
            return;
        double breath = Math.Sin(t * 0.9) * 0.18 + 0.72 + Math.Sin(t * 2.3 + 1.1) * 0.06;
        _foam.SetColor(MaterialLibrary.BaseColor, Foam.WithAlpha((float)breath * _foamAlpha));
        _foam.SetTextureOffset(MaterialLibrary.BaseMap, Drift(Math.Sin(t * 0.45) * 0.05, t * 0.01));
    }

    /// <summary>The textures repeat: whole turns are dropped, so that a long session loses no precision.</summary>
    private static Vector2 Drift(double x, double y) => new((float)(x % 1.0), (float)(y % 1.0));
}
