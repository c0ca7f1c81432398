namespace Drovnik;

/// <summary>A figure with its name below.</summary>
public sealed class StatCell
{
    private readonly UiRect _rect;
    private readonly UiText _value, _label;

    public StatCell(UiImage panel, UiText value, UiText label)
    {
        (_rect, _value, _label) = (panel.Rect, value, label);
        Hide();
    }

    public bool IsShown => _rect.Owner.Active;
    public string Value => _value.Text;
    public string Label => _label.Text;
    public float X { set => _rect.Position = new Vector2(value, _rect.Position.Y); }

    public void Show(string value, string label)
    {
        _rect.Owner.Active = label.Length > 0;
        Kit.SetRaw(_value, value);
        Kit.SetRaw(_label, label);
    }

    public void Hide() => _rect.Owner.Active = false;
}
