/*
 * Translates a caption again whenever the language changes while the component is enabled; Set
 * stores the English and Apply writes its translation.
 */
namespace Drovnik;

/// <summary>Keeps one text showing its English caption in the player's language.</summary>
public sealed class GuidePhrase : Component
{
    private UiText? _text;
    private string? _english;
    private LocText? _loc;

    public void Set(UiText text, string english)
    {
        // Cheap to call repeatedly with the same caption.
        if (ReferenceEquals(_text, text) && _english == english)
            return;
        (_text, _english) = (text, english);
        _loc ??= LocText.Attach(text, heavy: true, wrap: false, fit: false);
        Apply();
    }

    private void Apply()
    {
        if (_english != null)
            _loc?.SetRaw(GuideText.Translate(_english));
    }

    protected override void OnEnabled()
    {
        Loc.Changed += Apply;
        // Catches a language change missed while disabled.
        Apply();
    }

    protected override void OnDisabled() => Loc.Changed -= Apply;
}
