namespace Drovnik;

/// <summary>One line of news at the top that fades by itself; a newer one takes its place at once. It begins with advice.</summary>
public sealed class HintLine(UiImage panel, UiText text, float seconds)
{
    private const float Shown = 3.2f, Fade = 2.5f;

    /// <summary>Nobody reads during a longer frame, such as the first one of a battle.</summary>
    private const float LongestStep = 0.1f;

    private readonly Color _fill = panel.Color;
    private Color _ink = text.Color;
    private float _left = seconds;
    private bool _advises = true;

    public string Text => panel.Owner.Active ? text.Text : "";

    public void Show(string message, Color colour)
    {
        Kit.SetRaw(text, message);
        _ink = colour;
        _left = Shown;
        _advises = false;
        panel.Owner.Active = true;
        Paint(1f);
    }

    public void Tick(float dt)
    {
        if (_left <= 0f)
            return;
        _left -= MathF.Min(dt, LongestStep);
        if (_left < Fade)
            Paint(Numbers.Clamp01(_left / Fade));
        if (_left <= 0f)
            Hide();
    }

    /// <summary>The player has what the advice would lead him to.</summary>
    public void EndAdvice()
    {
        if (_advises)
            Hide();
    }

    public void Hide()
    {
        _left = 0f;
        panel.Owner.Active = false;
    }

    private void Paint(float strength)
    {
        text.Color = _ink.WithAlpha(_ink.A * strength);
        panel.Color = _fill.WithAlpha(_fill.A * strength);
    }
}
