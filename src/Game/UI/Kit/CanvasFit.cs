/*
 * Keeps a canvas at the largest scale at which the design space fits the safe area, but not below
 * a minimum. On reuses or adds the component and applies the scale at once; Update repeats that
 * when the safe area or screen size changes.
 */
namespace Drovnik;

/// <summary>Scales a canvas so that the design space just fits the safe part of the screen.</summary>
public sealed class CanvasFit : Component
{
    /// <summary>The space in which everything is laid out.</summary>
    public static readonly Vector2 Design = new(1600f, 900f);

    private const float Smallest = 0.05f;

    private UiCanvas? _canvas;
    private Rect _lastSafe;
    private Vector2 _lastSize;

    public static CanvasFit On(UiCanvas canvas)
    {
        CanvasFit fit = canvas.Owner.Get<CanvasFit>() ?? canvas.Owner.Add<CanvasFit>();
        fit._canvas = canvas;
        fit.Apply();
        return fit;
    }

    public static float Factor()
    {
        Vector2 area = Device.SafeArea.Size;
        // Each side without a usable size falls back on the screen's by itself.
        if (area.X <= 1f)
            area.X = Device.ScreenSize.X;
        if (area.Y <= 1f)
            area.Y = Device.ScreenSize.Y;
        // The smaller ratio keeps both sides inside: 2400 by 1080 gives min(1.5, 1.2) = 1.2.
        return area.X <= 1f || area.Y <= 1f ? 1f : MathF.Max(Smallest, MathF.Min(area.X / Design.X, area.Y / Design.Y));
    }

    protected override void Update()
    {
        if (Device.SafeArea != _lastSafe || Device.ScreenSize != _lastSize)
            Apply();
    }

    private void Apply()
    {
        _canvas ??= Owner.Get<UiCanvas>();
        if (_canvas == null)
            return;
        (_lastSafe, _lastSize) = (Device.SafeArea, Device.ScreenSize);
        _canvas.ScaleFactor = Factor();
    }
}
