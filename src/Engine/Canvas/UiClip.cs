namespace Drovnik.Engine;

/// <summary>Nothing below it is drawn outside its rectangle. A turned one clips to the upright box around it.</summary>
public sealed class UiClip : Component
{
    private UiRect? _rect;

    protected override void Created()
    {
        _rect = Owner.Get<UiRect>() ?? Owner.Add<UiRect>();
        _rect.Clip = this;
    }

    protected override void OnEnabled() => _rect!.Redraw();
    protected override void OnDisabled() => _rect!.Redraw();
}
