/*
 * Builds the picture of a button from a shadow, a face over it and a label on the face, then lets
 * a scene pose it by hand. The label is a child of the face, so it sinks along with it. A scene
 * that recolours and presses in one pose must call Paint before Press, since Paint puts the face
 * back to its unpressed colour.
 */
namespace Drovnik;

/// <summary>Looks like a button and takes no presses; the guide's hand presses it.</summary>
public sealed class MockButton
{
    private const float ShadowShade = 0.45f, PressedShade = 0.18f, LeastDrop = 3f;

    private readonly float _drop;
    private Color _face;

    public MockButton(GuideKit kit, UiRect parent, string caption, Color face, Color ink, Vector2 position, Vector2 size, int fontSize,
        Sprite sprite)
    {
        _face = face;
        // At height 116 the face sinks 6.96 and the shadow hangs 8.12 below, so a full press still
        // leaves a strip of shadow.
        _drop = MathF.Max(0.06f * size.Y, LeastDrop);
        Rect = kit.Rect(parent, caption, position, size);
        Shadow = UIFactory.CreateImage(Rect, "Shadow", sprite, ShadowOf(face));
        UIFactory.Stretch(Shadow.Rect);
        Shadow.Rect.Position = new Vector2(0f, -MathF.Max(0.07f * size.Y, LeastDrop));
        Face = UIFactory.CreateImage(Rect, "Face", sprite, face);
        UIFactory.Stretch(Face.Rect);
        Label = UIFactory.CreateText(Face.Rect, "Label", "", fontSize, FontStyle.Bold, ink, TextAlign.MiddleCenter);
        UIFactory.Stretch(Label.Rect);
        GuideText.Say(Label, caption);
    }

    public UiRect Rect { get; }
    public UiImage Face { get; }
    public UiImage Shadow { get; }
    public UiText Label { get; }

    /// <param name="amount">0 at rest, 1 fully pressed.</param>
    public void Press(float amount)
    {
        amount = Numbers.Clamp01(amount);
        Face.Rect.Position = new Vector2(0f, -_drop * amount);
        // Darkens from the stored colour, not the shown one, so repeated calls don't add up.
        Face.Color = Theme.Darker(_face, 1f - PressedShade * amount);
    }

    public void Paint(Color face, Color ink)
    {
        Face.Color = _face = face;
        Shadow.Color = ShadowOf(face);
        Label.Color = ink;
    }

    public void Caption(string caption) => GuideText.Say(Label, caption);
    public void Show(bool visible) => Rect.Owner.Active = visible;

    private static Color ShadowOf(Color face) => Theme.Darker(face, ShadowShade).WithAlpha(1f);
}
