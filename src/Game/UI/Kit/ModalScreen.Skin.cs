/*
 * Swaps the flat buttons and dark plates of a screen for painted art, in one pass that Open
 * starts. Buttons go first, and their rects are kept so that the pass over images below Safe
 * leaves out those directly inside them. Targets and content added after that pass are not painted
 * here.
 */
namespace Drovnik;

public abstract partial class ModalScreen
{
    private bool _reskinned;

    /// <summary>Laid out in flat colours: painted plates take their place when the screen first opens, where there is art.</summary>
    protected virtual bool ReskinsOldArt => false;

    private void Reskin()
    {
        // Set before the check, so a screen without art is not tried again at each opening.
        _reskinned = true;
        if (!UISkin.Rendered || Safe == null)
            return;
        HashSet<UiRect> buttons = [];
        foreach (ITouchTarget target in Targets)
        {
            if (target is not TouchButton { Rect.IsGone: false } button)
                continue;
            buttons.Add(button.Rect);
            Paint(button);
        }

        List<UiImage> images = [];
        Safe.Owner.GetAllInChildren(images);
        foreach (UiImage image in images)
            if (IsFlatPlate(image) && !(image.Rect.Parent is { } parent && buttons.Contains(parent)))
                Paint(image);
    }

    private static void Paint(TouchButton button)
    {
        if (button.Skinned || !Kit.SkinFor(button.IdleColor, out Sprite? art, out Color ink))
            return;
        button.Skin(art, UISkin.ButtonFor(Kit.Tone.Primary), ink, Theme.InkOnSignal);
        button.RemapFaces = true;
        Kit.Display(button.Label);
    }

    /// <summary>
    /// Only the screen's own three sprites count; bright accents and faint layers keep their look.
    /// </summary>
    private bool IsFlatPlate(UiImage image) =>
        (image.Sprite == Panel || image.Sprite == Card || image.Sprite == Button) && Theme.Luminance(image.Color) <= 0.3f && image.Color.A >= 0.3f;

    private static void Paint(UiImage plate)
    {
        // Both limits must be met: 300 by 120 gets the panel, 300 by 119 the inset.
        Vector2 size = plate.Rect.Size;
        UISkin.Apply(plate, size.X >= 300f && size.Y >= 120f ? UISkin.Panel : UISkin.Inset, untinted: true);
        plate.Color = Color.White.WithAlpha(MathF.Max(plate.Color.A, 0.94f));
    }
}
