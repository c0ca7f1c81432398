using System.Diagnostics.CodeAnalysis;

namespace Drovnik.Engine;

/// <summary>
/// A named thing with a place, children and components. Whoever still holds a destroyed one can ask
/// <see cref="IsGone"/>; reading it does not throw.
/// </summary>
public sealed class SceneObject
{
    private SceneObject? _first, _last, _next, _previous;
    private readonly List<Component> _components = new(2);
    private bool _activeSelf = true;

    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    private bool _localChanged = true;
    private int _worldVersion, _parentVersionSeen = -1;

    /// <summary>Becomes the last child of <paramref name="parent"/>, or stands at the root of the current scene.</summary>
    public SceneObject(string name, SceneObject? parent = null, Vector3 localPosition = default)
    {
        Name = name;
        Scene = parent?.Scene ?? Scene.Current;
        _localPosition = localPosition;
        Scene.CountObject(1);
        ActiveInHierarchy = true;
        Attach(parent);
        ActiveInHierarchy = Parent == null || Parent.ActiveInHierarchy;
    }

    public string Name { get; set; }
    public Scene Scene { get; }
    public SceneObject? Parent { get; private set; }
    public int ChildCount { get; private set; }

    /// <summary>Which cameras and lights see this object's renderers: a number from 0 to 31.</summary>
    public int Layer { get; set; }

    /// <summary>True from the call that destroys it on, though its parts are taken down only at the end of the frame.</summary>
    public bool IsGone { get; private set; }

    public bool ActiveInHierarchy { get; private set; }

    public bool Active
    {
        get => _activeSelf;
        set
        {
            if (_activeSelf == value || IsGone)
                return;
            _activeSelf = value;
            RefreshActivity(Parent == null || Parent.ActiveInHierarchy);
        }
    }

    // ---- family

    public ChildList Children => new(_first);

    public SceneObject Child(int index)
    {
        SceneObject? child = _first;
        for (int i = 0; i < index && child != null; i++)
            child = child._next;
        return child ?? throw new ArgumentOutOfRangeException(nameof(index), $"{Name} has {ChildCount} children");
    }

    /// <summary>Moves under another parent as its last child, or at <paramref name="index"/>; the local placement is kept.</summary>
    public void SetParent(SceneObject? parent, int index = -1)
    {
        for (SceneObject? o = parent; o != null; o = o.Parent)
            if (o == this)
                throw new InvalidOperationException($"{Name} can't become a child of its own descendant {parent!.Name}");
        Detach();
        Attach(parent, index);
        _parentVersionSeen = -1;
        RefreshActivity(Parent == null || Parent.ActiveInHierarchy);
        TellFamilyChanged();
    }

    private void TellFamilyChanged()
    {
        for (int i = 0; i < _components.Count; i++)
            _components[i].TellFamilyChanged();
    }

    /// <summary>The place among its siblings.</summary>
    public int SiblingIndex
    {
        get
        {
            int index = 0;
            for (SceneObject? o = _previous; o != null; o = o._previous)
                index++;
            return index;
        }
        set
        {
            SceneObject? parent = Parent;
            Detach();
            Attach(parent, value);
            TellFamilyChanged();
        }
    }

    public void ToFront() => SiblingIndex = -1;
    public void ToBack() => SiblingIndex = 0;

    /// <summary>A direct child by its exact name, or a path of names joined by '/'.</summary>
    public SceneObject? Find(string path)
    {
        int slash = path.IndexOf('/');
        ReadOnlySpan<char> name = slash < 0 ? path : path.AsSpan(0, slash);
        foreach (SceneObject child in Children)
            if (name.SequenceEqual(child.Name))
                return slash < 0 ? child : child.Find(path[(slash + 1)..]);
        return null;
    }

    /// <summary>Adds all descendants to <paramref name="into"/>, parents before their children.</summary>
    public void Descendants(List<SceneObject> into, bool withInactive = true)
    {
        foreach (SceneObject child in Children)
        {
            if (!withInactive && !child.Active)
                continue;
            into.Add(child);
            child.Descendants(into, withInactive);
        }
    }

    // ---- components

    /// <summary>The component's <see cref="Component.Created"/> runs within this call, after <paramref name="initialise"/>.</summary>
    public T Add<T>(Action<T>? initialise = null) where T : Component, new()
    {
        T component = new();
        initialise?.Invoke(component);
        return Add(component);
    }

    /// <inheritdoc cref="Add{T}(Action{T}?)"/>
    public T Add<T>(T component) where T : Component
    {
        if (IsGone)
            throw new InvalidOperationException($"{Name} is gone");
        _components.Add(component);
        component.Attach(this);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (Component component in _components)
            if (component is T wanted && !component.IsGone)
                return wanted;
        return null;
    }

    /// <summary>The first here or in any descendant, also in inactive ones.</summary>
    public T? GetInChildren<T>() where T : class
    {
        if (Get<T>() is { } own)
            return own;
        foreach (SceneObject child in Children)
            if (child.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    public void GetAllInChildren<T>(List<T> into, bool withInactive = true) where T : class
    {
        if (!withInactive && !Active)
            return;
        foreach (Component component in _components)
            if (component is T wanted && !component.IsGone)
                into.Add(wanted);
        foreach (SceneObject child in Children)
            child.GetAllInChildren(into, withInactive);
    }

    // ---- the end

    /// <summary>Takes effect at the end of the frame; the object and all below it read as gone at once.</summary>
    public void Destroy()
    {
        if (IsGone)
            return;
        MarkGone();
        Scene.DestroyLater(this);
    }

    public void DestroyNow()
    {
        if (!IsGone)
            MarkGone();
        TakeDown();
    }

    private void MarkGone()
    {
        IsGone = true;
        foreach (SceneObject child in Children)
            child.MarkGone();
    }

    internal bool TakenDown { get; private set; }

    internal void TakeDown()
    {
        if (TakenDown)
            return;
        Detach();
        TakeDownTree();
    }

    private void TakeDownTree()
    {
        TakenDown = true;
        IsGone = true;
        Scene.CountObject(-1);
        for (int i = 0; i < _components.Count; i++)
            _components[i].TakeDown();
        for (SceneObject? child = _first; child != null; child = child._next)
            child.TakeDownTree();
        _components.Clear();
        ActiveInHierarchy = false;
    }

    internal void Forget(Component component) => _components.Remove(component);

    // ---- placement

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set { _localPosition = value; _localChanged = true; }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set { _localRotation = value; _localChanged = true; }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set { _localScale = value; _localChanged = true; }
    }

    /// <summary>Degrees about z, then x, then y.</summary>
    public Vector3 LocalEuler
    {
        get => Numbers.ToEuler(_localRotation);
        set => LocalRotation = Numbers.Euler(value);
    }

    public Vector3 Position
    {
        get { Refresh(); return _world.Translation; }
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get { Refresh(); return _worldRotation; }
        set => LocalRotation = Parent == null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <inheritdoc cref="LocalEuler"/>
    public Vector3 Euler
    {
        get => Numbers.ToEuler(Rotation);
        set => Rotation = Numbers.Euler(value);
    }

    public void Place(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>Row vectors: a point times this matrix is the point in the world.</summary>
    public Matrix4x4 LocalToWorld
    {
        get { Refresh(); return _world; }
    }

    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out Matrix4x4 inverse) ? inverse : Matrix4x4.Identity;

    public Vector3 ToLocal(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    /// <summary>Turns a direction into the object's own space; scale plays no part.</summary>
    public Vector3 DirectionToLocal(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>Grows whenever the world placement has changed since it was last read.</summary>
    public int PlacementVersion
    {
        get { Refresh(); return _worldVersion; }
    }

    private void Refresh()
    {
        SceneObject? parent = Parent;
        if (parent != null)
        {
            parent.Refresh();
            if (!_localChanged && parent._worldVersion == _parentVersionSeen)
                return;
            _parentVersionSeen = parent._worldVersion;
        }
        else if (!_localChanged)
            return;

        _localChanged = false;
        Matrix4x4 local = Matrix4x4.CreateFromQuaternion(_localRotation);
        local.M11 *= _localScale.X; local.M12 *= _localScale.X; local.M13 *= _localScale.X;
        local.M21 *= _localScale.Y; local.M22 *= _localScale.Y; local.M23 *= _localScale.Y;
        local.M31 *= _localScale.Z; local.M32 *= _localScale.Z; local.M33 *= _localScale.Z;
        local.Translation = _localPosition;
        _world = parent == null ? local : local * parent._world;
        _worldRotation = parent == null ? _localRotation : parent._worldRotation * _localRotation;
        _worldVersion++;
    }

    // ---- the list of siblings, linked so that adding and removing cost the same in any crowd

    private void Attach(SceneObject? parent, int index = -1)
    {
        Parent = parent;
        if (parent == null)
            return;
        SceneObject? before = null;
        if (index >= 0)
        {
            before = parent._first;
            for (int i = 0; i < index && before != null; i++)
                before = before._next;
        }
        _next = before;
        _previous = before == null ? parent._last : before._previous;
        if (_previous == null)
            parent._first = this;
        else
            _previous._next = this;
        if (_next == null)
            parent._last = this;
        else
            _next._previous = this;
        parent.ChildCount++;
    }

    private void Detach()
    {
        if (Parent == null)
            return;
        if (_previous == null)
            Parent._first = _next;
        else
            _previous._next = _next;
        if (_next == null)
            Parent._last = _previous;
        else
            _next._previous = _previous;
        Parent.ChildCount--;
        Parent = null;
        _next = _previous = null;
    }

    private void RefreshActivity(bool parentActive)
    {
        bool active = parentActive && _activeSelf;
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;
        for (int i = 0; i < _components.Count; i++)
            _components[i].RefreshActivity();
        for (SceneObject? child = _first; child != null; child = child._next)
            child.RefreshActivity(active);
    }

    public override string ToString() => Name;

    /// <summary>The children in their order; the current one may be moved or destroyed while going through them.</summary>
    public readonly struct ChildList(SceneObject? first)
    {
        public Enumerator GetEnumerator() => new(first);

        public struct Enumerator(SceneObject? first)
        {
            private SceneObject? _upcoming = first;
            public SceneObject Current { get; private set; } = null!;

            public bool MoveNext()
            {
                if (_upcoming == null)
                    return false;
                Current = _upcoming;
                _upcoming = Current._next;
                return true;
            }
        }
    }
}

public static class SceneObjectExtensions
{
    /// <summary>There is one, and it has not been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this SceneObject? o) => o is { IsGone: false };

    /// <inheritdoc cref="Exists(SceneObject?)"/>
    public static bool Exists([NotNullWhen(true)] this Component? c) => c is { IsGone: false };
}
