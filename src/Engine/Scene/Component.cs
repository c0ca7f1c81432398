using System.Collections;

namespace Drovnik.Engine;

/// <summary>A behaviour of a <see cref="SceneObject"/>. Override what is needed; only overridden steps cost time.</summary>
public abstract class Component
{
    private bool _enabled = true;
    private bool _running;
    private bool _gone;

    public SceneObject Owner { get; private set; } = null!;

    /// <summary>Destroyed, or its object is.</summary>
    public bool IsGone => _gone || Owner is { IsGone: true };

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (Owner != null)
                RefreshActivity();
        }
    }

    /// <summary>Enabled, and its object is active with all its ancestors.</summary>
    public bool IsRunning => _running;

    internal long Order { get; private set; }

    /// <summary>Once, within the call that adds the component.</summary>
    protected virtual void Created() { }
    /// <summary>After <see cref="Created"/>, and each time it starts running again.</summary>
    protected virtual void OnEnabled() { }
    protected virtual void OnDisabled() { }
    /// <summary>Each frame while running, in the order of creation.</summary>
    protected virtual void Update() { }
    /// <summary>Each frame after all updates and stepped routines, in the order of creation.</summary>
    protected virtual void LateUpdate() { }
    /// <summary>After its object got another parent or another place among its siblings; not called for those below it.</summary>
    protected virtual void FamilyChanged() { }
    /// <summary>Once, when the component or its object is taken down.</summary>
    protected virtual void Destroyed() { }

    /// <summary>
    /// Runs a routine step by step, from the next frame's routine phase on, until it ends or this component does.
    /// It yields null (one frame), a <see cref="Wait"/>, or another routine to wait for. One that breaks is logged and
    /// over, with all that waited inside it, before <paramref name="onError"/> hears of it.
    /// </summary>
    public Routine Run(IEnumerator steps, Action<Exception>? onError = null) => Owner.Scene.Routines.Start(this, steps, onError);

    public void Destroy()
    {
        if (_gone)
            return;
        SceneObject owner = Owner;
        TakeDown();
        owner.Forget(this);
    }

    internal void RunUpdate() => Update();
    internal void RunLateUpdate() => LateUpdate();
    internal void TellFamilyChanged() => FamilyChanged();

    internal void Attach(SceneObject owner)
    {
        Owner = owner;
        Order = owner.Scene.NextOrder();
        Created();
        RefreshActivity();
    }

    internal void RefreshActivity()
    {
        bool running = _enabled && !_gone && Owner.ActiveInHierarchy && !Owner.TakenDown;
        if (running == _running)
            return;
        _running = running;
        Owner.Scene.SetRunning(this, running);
        if (running)
            OnEnabled();
        else
            OnDisabled();
    }

    internal void TakeDown()
    {
        if (_gone)
            return;
        _gone = true;
        try
        {
            RefreshActivity();
            Destroyed();
        }
        catch (Exception e)
        {
            Log.Exception(e, ToString()); // the others of its object must still be taken down
        }
    }

    public override string ToString() => $"{GetType().Name} of {Owner?.Name}";
}
