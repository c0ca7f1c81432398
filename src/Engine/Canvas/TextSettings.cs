namespace Drovnik.Engine;

/// <summary>How a text is set: everything that its measures depend on.</summary>
public readonly record struct TextSettings(Font Font, int Size, FontStyle Style = FontStyle.Normal, float LineSpacing = 1f, bool Wrap = false);
