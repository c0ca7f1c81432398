namespace Drovnik;

/// <summary>Tells the owner of an element when the language has changed; a hidden element hears of it when it is shown.</summary>
public sealed class LanguageWatch : Component
{
    private Lang _seen;

    /// <summary>To be set before the element is shown.</summary>
    public Action? Changed;

    private void Look()
    {
        if (_seen == Loc.Current)
            return;
        _seen = Loc.Current;
        Changed?.Invoke();
    }

    protected override void Created() => _seen = Loc.Current;

    protected override void OnEnabled()
    {
        Loc.Changed += Look;
        Look();
    }

    protected override void OnDisabled() => Loc.Changed -= Look;
}
