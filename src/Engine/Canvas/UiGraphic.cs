namespace Drovnik.Engine;

/// <summary>Something with a colour inside the element's rectangle. Alpha 0 costs no pixels.</summary>
public abstract class UiGraphic : Component
{
    private Color _color = Color.White;
    private UiRect? _rect;

    public Color Color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    public UiRect Rect => _rect ?? Owner.Get<UiRect>()!;

    /// <summary>The next one on the same element; drawn after this one.</summary>
    internal UiGraphic? Next { get; private set; }

    /// <summary>Where and with what it was last written into a canvas's mesh.</summary>
    internal UiMesh.Stamp Stamp;

    /// <summary>Grows with every change of what is drawn, apart from place and fading.</summary>
    internal int Content { get; private set; }

    /// <summary>Writes its quads as they appear on the screen now.</summary>
    internal abstract void Write(UiMesh mesh, float alpha);

    protected void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        Redraw();
    }

    protected void Redraw()
    {
        Content++;
        if (IsRunning)
            _rect!.Redraw();
    }

    protected override void Created()
    {
        _rect = Owner.Get<UiRect>() ?? Owner.Add<UiRect>();
        if (_rect.FirstGraphic is not { } last)
        {
            _rect.FirstGraphic = this;
            return;
        }
        while (last.Next != null)
            last = last.Next;
        last.Next = this;
    }

    protected override void OnEnabled() => _rect!.Redraw();
    protected override void OnDisabled() => _rect!.Redraw();
}
