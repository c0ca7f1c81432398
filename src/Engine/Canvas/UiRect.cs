namespace Drovnik.Engine;

/// <summary>
/// The rectangle of an interface element. It hangs between two anchors of its parent's rectangle (0 to 1, from the lower left).
/// Sizes and corners are right at any time, also while the canvas is inactive.
/// </summary>
public sealed class UiRect : Component
{
    private Vector2 _anchorMin = new(0.5f, 0.5f), _anchorMax = new(0.5f, 0.5f), _pivot = new(0.5f, 0.5f);
    private Vector2 _position, _sizeDelta = new(100, 100), _scale = Vector2.One;
    private float _turn;

    private SceneObject? _parentOwner;
    private UiRect? _parent;
    private UiCanvas? _drawnBy;

    // The computed placement, and what it was computed from.
    private Vector2 _size;
    private Matrix3x2 _toScreen = Matrix3x2.Identity;
    private bool _changed = true;
    private int _version, _parentVersionSeen = -1;

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }
    /// <summary>From the anchors' reference point to the pivot.</summary>
    public Vector2 Position { get => _position; set => Set(ref _position, value); }
    /// <summary>The size beyond the distance of the anchors.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(ref _sizeDelta, value); }
    public Vector2 Scale { get => _scale; set => Set(ref _scale, value); }

    /// <summary>Degrees, anticlockwise.</summary>
    public float Turn
    {
        get => _turn;
        set
        {
            if (_turn == value)
                return;
            _turn = value;
            Moved();
        }
    }

    /// <summary>From the lower anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _position - _sizeDelta * _pivot;
        set
        {
            Vector2 change = value - OffsetMin;
            if (change == Vector2.Zero)
                return;
            _sizeDelta -= change;
            _position += change * (Vector2.One - _pivot);
            Moved();
        }
    }

    /// <summary>From the upper anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _position + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            Vector2 change = value - OffsetMax;
            if (change == Vector2.Zero)
                return;
            _sizeDelta += change;
            _position += change * _pivot;
            Moved();
        }
    }

    public UiRect? Parent
    {
        get
        {
            if (Owner.Parent == _parentOwner && _parent is { IsGone: false })
                return _parent;
            _parentOwner = Owner.Parent;
            _parent = _parentOwner?.Get<UiRect>();
            _parentVersionSeen = -1;
            return _parent;
        }
    }

    /// <summary>The computed rectangle around the pivot, in its own units.</summary>
    public Rect Rect
    {
        get
        {
            Refresh();
            return new Rect(-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y);
        }
    }

    public Vector2 Size
    {
        get
        {
            Refresh();
            return _size;
        }
    }

    /// <summary>Takes a point around the pivot to a pixel of the screen.</summary>
    internal Matrix3x2 ToScreen
    {
        get
        {
            Refresh();
            return _toScreen;
        }
    }

    // What else sits on this element; the canvas reads it here without a search.
    internal UiCanvas? Canvas;
    internal UiAspectCover? Cover;
    internal UiGroup? Group;
    internal UiClip? Clip;
    internal UiGraphic? FirstGraphic;

    public static UiRect Create(string name, UiRect? parent) => new SceneObject(name, parent?.Owner).Add<UiRect>();

    /// <summary>Lower left, upper left, upper right, lower right; pixels of the screen.</summary>
    public void WorldCorners(Span<Vector2> four)
    {
        Rect rect = Rect;
        four[0] = LocalToScreen(rect.Min);
        four[1] = LocalToScreen(new Vector2(rect.X, rect.MaxY));
        four[2] = LocalToScreen(rect.Max);
        four[3] = LocalToScreen(new Vector2(rect.MaxX, rect.Y));
    }

    public bool ContainsScreenPoint(Vector2 point) =>
        Matrix3x2.Invert(ToScreen, out Matrix3x2 toLocal) && Rect.Contains(Vector2.Transform(point, toLocal));

    /// <summary>From a pixel of the screen to a point around the pivot; zero for an element without extent.</summary>
    public Vector2 ScreenToLocal(Vector2 point) =>
        Matrix3x2.Invert(ToScreen, out Matrix3x2 toLocal) ? Vector2.Transform(point, toLocal) : Vector2.Zero;

    public Vector2 LocalToScreen(Vector2 point) => Vector2.Transform(point, ToScreen);

    /// <summary>Brings the placement up to date. The answer grows whenever size or place on the screen have changed.</summary>
    internal int Refresh()
    {
        if (Canvas is { IsGone: false } canvas)
            return RefreshRoot(canvas);
        UiRect? parent = Parent;
        int parentVersion = parent?.Refresh() ?? 0;
        if (!_changed && parentVersion == _parentVersionSeen)
            return _version;
        _changed = false;
        _parentVersionSeen = parentVersion;

        Vector2 parentSize = parent?._size ?? Vector2.Zero;
        Vector2 parentMin = parent == null ? Vector2.Zero : -parent._pivot * parentSize;
        Vector2 place;
        if (Cover is { IsGone: false, Enabled: true })
        {
            _size = Cover.SizeOver(parentSize);
            place = parentMin + parentSize * 0.5f + (_pivot - new Vector2(0.5f)) * _size;
        }
        else
        {
            _size = (_anchorMax - _anchorMin) * parentSize + _sizeDelta;
            place = parentMin + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * parentSize + _position;
        }
        Place(place, _scale, parent?._toScreen ?? Matrix3x2.Identity);
        return ++_version;
    }

    /// <summary>A canvas is as large as the screen, whatever its own rectangle says.</summary>
    private int RefreshRoot(UiCanvas canvas)
    {
        Vector2 screen = Device.ScreenSize, size = screen / canvas.ScaleFactor;
        if (!_changed && size == _size && _toScreen.M11 == canvas.ScaleFactor)
            return _version;
        _changed = false;
        _size = size;
        _toScreen = Matrix3x2.CreateScale(canvas.ScaleFactor) * Matrix3x2.CreateTranslation(_pivot * screen);
        return ++_version;
    }

    private void Place(Vector2 place, Vector2 scale, in Matrix3x2 parent)
    {
        (float sin, float cos) = _turn == 0f ? (0f, 1f) : MathF.SinCos(_turn * Numbers.DegToRad);
        _toScreen = new Matrix3x2(scale.X * cos, scale.X * sin, -scale.Y * sin, scale.Y * cos, place.X, place.Y) * parent;
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        Moved();
    }

    internal void Moved()
    {
        _changed = true;
        Redraw();
    }

    /// <summary>Tells the canvas that its picture has changed here.</summary>
    internal void Redraw()
    {
        if (IsRunning)
            (_drawnBy ??= FindCanvas())?.MarkChanged();
    }

    internal void DrawnBy(UiCanvas canvas) => _drawnBy = canvas;

    private UiCanvas? FindCanvas()
    {
        for (UiRect? rect = this; rect != null; rect = rect.Parent)
            if (rect.Canvas is { IsGone: false })
                return rect.Canvas;
        return null;
    }

    protected override void OnEnabled()
    {
        _drawnBy = null;
        Redraw();
    }

    protected override void OnDisabled()
    {
        _drawnBy?.MarkChanged();
        _drawnBy = null;
    }

    protected override void FamilyChanged()
    {
        _drawnBy?.MarkChanged();
        _drawnBy = null;
        Redraw();
    }
}
