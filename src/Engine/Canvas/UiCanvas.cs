namespace Drovnik.Engine;

/// <summary>Draws the elements below it over the picture, in the order of the tree. The canvas with the higher order covers the lower.</summary>
public sealed class UiCanvas : Component
{
    private int _sortingOrder;
    private float _scaleFactor = 1f;
    private bool _changed = true;
    private int _placement = -1;

    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            if (_sortingOrder == value)
                return;
            _sortingOrder = value;
            if (!IsRunning)
                return;
            OnDisabled();
            OnEnabled();
        }
    }

    /// <summary>Pixels a design unit.</summary>
    public float ScaleFactor
    {
        get => _scaleFactor;
        set
        {
            if (!(value > 0f))
                throw new ArgumentOutOfRangeException(nameof(value), $"the scale factor of {Owner?.Name} must be above 0, not {value}");
            _scaleFactor = value;
        }
    }

    public UiRect Rect { get; private set; } = null!;

    /// <summary>What is on the screen, ready for the graphics card.</summary>
    internal UiMesh Mesh { get; private set; } = null!;

    /// <summary>An object with a canvas and a rectangle as large as the screen.</summary>
    public static UiCanvas Create(string name, SceneObject? parent = null, int sortingOrder = 0)
    {
        SceneObject owner = new(name, parent);
        owner.Add<UiRect>();
        return owner.Add<UiCanvas>(canvas => canvas._sortingOrder = sortingOrder);
    }

    internal void MarkChanged() => _changed = true;

    /// <summary>Brings the mesh up to date; when nothing has changed since the last frame, that is a few comparisons.</summary>
    internal UiMesh Build()
    {
        int placement = Rect.Refresh();
        if (!_changed && placement == _placement && !Mesh.IsOutdated)
            return Mesh;
        _changed = false;
        _placement = placement;
        Mesh.Begin();
        Visit(Rect, 1f, ClipBox.Everything);
        _changed |= Mesh.End();
        return Mesh;
    }

    private void Visit(UiRect rect, float alpha, ClipBox clip)
    {
        rect.DrawnBy(this);
        if (rect.Group is { IsRunning: true } group)
            alpha *= group.Alpha;
        if (alpha <= 0f)
            return;
        if (rect.Clip is { IsRunning: true })
            clip = clip.Within(rect);
        if (clip.IsEmpty)
            return;

        for (UiGraphic? graphic = rect.FirstGraphic; graphic != null; graphic = graphic.Next)
            if (graphic.IsRunning)
                Mesh.Add(graphic, alpha, clip);
        foreach (SceneObject child in rect.Owner.Children)
            if (child.Active && child.Get<UiRect>() is { Canvas: null } below)
                Visit(below, alpha, clip);
    }

    protected override void Created()
    {
        Rect = Owner.Get<UiRect>() ?? Owner.Add<UiRect>();
        Rect.Canvas = this;
        Mesh = new UiMesh(Owner.Name);
        Rect.Moved();
    }

    protected override void OnEnabled()
    {
        _changed = true;
        List<UiCanvas> all = Owner.Scene.Rendering.Canvases;
        int index = all.Count;
        while (index > 0 && all[index - 1]._sortingOrder > _sortingOrder)
            index--;
        all.Insert(index, this);
    }

    protected override void OnDisabled() => Owner.Scene.Rendering.Canvases.Remove(this);
    protected override void Destroyed() => Mesh.Dispose();
}
