/*
 * Registers with its element's rectangle, where the canvas finds it while rebuilding and, if it is
 * running, multiplies Alpha into everything below, skipping the branch at 0 or less.
 */
namespace Drovnik.Engine;

/// <summary>Fades all below it; nested groups multiply.</summary>
public sealed class UiGroup : Component
{
    private float _alpha = 1f;
    private UiRect? _rect;

    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value)
                return;
            _alpha = value;
            // No rectangle exists before Created; fading moves nothing, so Redraw suffices and
            // placements stay valid.
            _rect?.Redraw();
        }
    }

    protected override void Created()
    {
        _rect = Owner.Get<UiRect>() ?? Owner.Add<UiRect>();
        _rect.Group = this;
    }

    protected override void OnEnabled() => _rect!.Redraw();
    protected override void OnDisabled() => _rect!.Redraw();
}
