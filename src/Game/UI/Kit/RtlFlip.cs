namespace Drovnik;

/// <summary>Turns everything below its element round where texts run from right to left, and back.</summary>
public sealed class RtlFlip : Component
{
    private bool _flipped;

    public static RtlFlip On(UiRect root)
    {
        RtlFlip flip = root.Owner.Get<RtlFlip>() ?? root.Owner.Add<RtlFlip>();
        flip.Apply();
        return flip;
    }

    public void Apply()
    {
        if (_flipped == Loc.Rtl)
            return;
        _flipped = Loc.Rtl;
        foreach (SceneObject child in Owner.Children)
            Flip(child);
    }

    /// <summary>Mirrors an element with all below it; twice gives the first state. What places itself is passed over.</summary>
    public static void Flip(SceneObject element)
    {
        if (element.Get<RtlKeep>() != null || element.Get<RtlPlace>() != null)
            return;
        if (element.Get<UiRect>() is { } rect)
        {
            Vector2 min = rect.AnchorMin, max = rect.AnchorMax;
            rect.AnchorMin = new Vector2(1f - max.X, min.Y);
            rect.AnchorMax = new Vector2(1f - min.X, max.Y);
            rect.Pivot = new Vector2(1f - rect.Pivot.X, rect.Pivot.Y);
            rect.Position = new Vector2(-rect.Position.X, rect.Position.Y);
        }
        if (element.Get<UiText>() is { } text && element.Get<LocText>() == null)
            text.Align = Swap(text.Align);
        foreach (SceneObject child in element.Children)
            Flip(child);
    }

    public static TextAlign Swap(TextAlign align) => Loc.Swapped(align);

    protected override void OnEnabled()
    {
        Loc.Changed += Apply;
        Apply();
    }

    protected override void OnDisabled() => Loc.Changed -= Apply;
}
