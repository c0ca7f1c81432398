/*
 * Keeps a shown length and a target, and lets Update move the first towards the second by unscaled
 * time. Set changes the target, Show alone moves the fill's anchors. Before Init there is no fill,
 * so values are only remembered.
 */
namespace Drovnik;

/// <summary>A bar that eases to its value, from the side on which texts begin.</summary>
public sealed class Bar : Component
{
    private const float FullPerSecond = 1.6f, Hidden = 0.002f, Thinnest = 0.0001f;

    private UiRect? _fill;
    private float _shown, _target;

    /// <summary>For recolouring.</summary>
    public UiImage FillImage { get; private set; } = null!;

    public void Init(UiRect fill, UiImage image)
    {
        (_fill, FillImage) = (fill, image);
        Show(0f);
    }

    /// <param name="value">0 to 1.</param>
    public void Set(float value, bool instant)
    {
        _target = Numbers.Clamp01(value);
        if (instant)
            Show(_target);
    }

    protected override void Update()
    {
        // The tolerance shrinks with the values; with both at 0 it is 0, and the equality still
        // stops the work.
        if (MathF.Abs(_target - _shown) <= 1e-6f * MathF.Max(_target, _shown))
            return;
        float step = FullPerSecond * Time.UnscaledDelta;
        // The last step lands on the target instead of passing it.
        Show(MathF.Abs(_target - _shown) <= step ? _target : _shown + MathF.CopySign(step, _target - _shown));
    }

    private void Show(float value)
    {
        _shown = value;
        if (_fill == null)
            return;
        float length = MathF.Max(value, Thinnest);
        _fill.AnchorMin = new Vector2(Loc.Rtl ? 1f - length : 0f, _fill.AnchorMin.Y);
        _fill.AnchorMax = new Vector2(Loc.Rtl ? 1f : length, _fill.AnchorMax.Y);
        FillImage.Enabled = value > Hidden;
    }

    private void Redraw() => Show(_shown);

    protected override void OnEnabled()
    {
        Loc.Changed += Redraw;
        // The language may have changed while the bar was disabled and not listening.
        Redraw();
    }

    protected override void OnDisabled() => Loc.Changed -= Redraw;
}
