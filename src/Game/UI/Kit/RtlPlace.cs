namespace Drovnik;

/// <summary>An element's place as laid out for English; it changes sides where texts run from right to left.</summary>
public sealed class RtlPlace : Component
{
    private UiRect _rect = null!;
    private Vector2 _min, _max, _pivot, _offset, _size;
    private bool _set;

    /// <summary>Stays where it is in both languages. Call <see cref="Apply"/> after a change.</summary>
    public bool NoMirror;

    /// <summary>As laid out for English.</summary>
    public Vector2 Pivot => _pivot;

    public void Set(Spot spot) => Set(spot.Anchor, spot.Anchor, spot.Pivot, spot.Offset, spot.Size);

    public void Set(Vector2 min, Vector2 max, Vector2 pivot, Vector2 offset, Vector2 size)
    {
        (_min, _max, _pivot, _offset, _size) = (min, max, pivot, offset, size);
        _set = true;
        Apply();
    }

    /// <summary>The same place for another element, moved and grown: it changes sides together with this one.</summary>
    public void CloneTo(RtlPlace? other, Vector2 extraOffset, Vector2 extraSize)
    {
        if (other == null || !_set)
            return;
        other.NoMirror = NoMirror;
        other.Set(_min, _max, _pivot, _offset + extraOffset, _size + extraSize);
    }

    public void Apply()
    {
        if (!_set)
            return;
        bool mirrored = Loc.Rtl && !NoMirror;
        _rect.AnchorMin = mirrored ? new Vector2(1f - _max.X, _min.Y) : _min;
        _rect.AnchorMax = mirrored ? new Vector2(1f - _min.X, _max.Y) : _max;
        _rect.Pivot = mirrored ? new Vector2(1f - _pivot.X, _pivot.Y) : _pivot;
        _rect.Position = mirrored ? new Vector2(-_offset.X, _offset.Y) : _offset;
        _rect.SizeDelta = _size;
    }

    protected override void Created() => _rect = Owner.Get<UiRect>() ?? Owner.Add<UiRect>();

    protected override void OnEnabled()
    {
        Loc.Changed += Apply;
        Apply();
    }

    protected override void OnDisabled() => Loc.Changed -= Apply;
}
