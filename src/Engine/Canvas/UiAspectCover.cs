namespace Drovnik.Engine;

/// <summary>Keeps its own rectangle at a width to height ratio, centred and just large enough to cover the parent's.</summary>
public sealed class UiAspectCover : Component
{
    private float _ratio = 1f;
    private UiRect? _rect;

    public float Ratio
    {
        get => _ratio;
        set
        {
            if (_ratio == value)
                return;
            _ratio = value;
            _rect?.Moved();
        }
    }

    internal Vector2 SizeOver(Vector2 parent) =>
        parent.X >= parent.Y * _ratio ? new Vector2(parent.X, parent.X / _ratio) : new Vector2(parent.Y * _ratio, parent.Y);

    protected override void Created()
    {
        _rect = Owner.Get<UiRect>() ?? Owner.Add<UiRect>();
        _rect.Cover = this;
        _rect.Moved();
    }

    protected override void OnEnabled() => _rect!.Moved();
    protected override void OnDisabled() => _rect!.Moved();
}
