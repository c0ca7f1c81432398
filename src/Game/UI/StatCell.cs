/*
 * Shows one figure above its label in a small panel, which stays hidden until Show is given a
 * label.
 */
namespace Drovnik;

/// <summary>A figure with its name below.</summary>
public sealed class StatCell
{
    private readonly UiText _value, _label;

    public StatCell(UiImage panel, UiText value, UiText label)
    {
        (Rect, _value, _label) = (panel.Rect, value, label);
        Hide();
    }

    public UiRect Rect { get; }
    public bool IsShown => Rect.Owner.Active;
    public string Value => _value.Text;
    public string Label => _label.Text;

    public void Show(string value, string label)
    {
        // An empty label hides the cell, though both texts are still written.
        Rect.Owner.Active = label.Length > 0;
        Kit.SetRaw(_value, value);
        Kit.SetRaw(_label, label);
    }

    public void Hide() => Rect.Owner.Active = false;
}
