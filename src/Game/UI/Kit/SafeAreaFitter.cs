/*
 * Turns the part of the screen that nothing covers into anchors, as shares of the screen, once on
 * creation and again in whichever Update finds that part or the screen size changed.
 */
namespace Drovnik;

/// <summary>Keeps its element over the part of the screen that nothing covers.</summary>
public sealed class SafeAreaFitter : Component
{
    private UiRect _rect = null!;
    private Rect _lastSafeArea;
    private Vector2 _lastResolution;

    protected override void Created()
    {
        _rect = Owner.Get<UiRect>() ?? Owner.Add<UiRect>();
        Apply();
    }

    protected override void Update()
    {
        if (Device.SafeArea != _lastSafeArea || Device.ScreenSize != _lastResolution)
            Apply();
    }

    private void Apply()
    {
        (_lastSafeArea, _lastResolution) = (Device.SafeArea, Device.ScreenSize);
        // Keeps a zero size out of the divisions; as both values are already stored, the next try
        // waits for a change.
        if (_lastResolution.X <= 0f || _lastResolution.Y <= 0f)
            return;
        _rect.AnchorMin = _lastSafeArea.Min / _lastResolution;
        _rect.AnchorMax = _lastSafeArea.Max / _lastResolution;
        _rect.OffsetMin = _rect.OffsetMax = Vector2.Zero;
    }
}
