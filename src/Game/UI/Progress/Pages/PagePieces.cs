/*
 * Holds small builders and setters that the pages and cards import statically. The builders make
 * texts empty and glows transparent, so nothing shows until a Fill gives them content. SetSprite
 * and SetIcon both keep an image's enabled state in step with what it shows.
 */
namespace Drovnik;

/// <summary>The lines and pictures that several pages are made of.</summary>
internal static class PagePieces
{
    public const string Dot = "  ·  ";

    public static readonly Color Gold = new(1f, 0.75f, 0.3f);

    /// <summary>Empty until it is filled; as large as it fits.</summary>
    public static UiText Line(UiRect parent, string name, int size, Color colour, TextAlign align, Spot spot) =>
        Kit.Raw(parent, name, "", size, colour, align, spot, heavy: true);

    public static UiText Title(UiRect parent, string name, int size, Color colour, TextAlign align, Spot spot)
    {
        UiText line = Line(parent, name, size, colour, align, spot);
        Kit.Display(line);
        return line;
    }

    /// <summary>
    /// Unlike Line, this attaches LocText itself, with wrapping on, and lets the caller choose the
    /// weight.
    /// </summary>
    public static UiText Paragraph(UiRect parent, string name, int size, Color colour, TextAlign align, Spot spot, bool heavy)
    {
        UiText text = UIFactory.CreateText(parent, name, "", size, FontStyle.Normal, colour, align);
        Kit.Place(text, spot);
        LocText.Attach(text, heavy, wrap: true);
        return text;
    }

    /// <summary>
    /// Starts with zero alpha; callers light it by setting a colour with a higher one.
    /// </summary>
    public static UiImage Glow(UiRect parent, string name, Spot spot) =>
        Kit.Place(UIFactory.CreateImage(parent, name, UISkin.Glow, Gold.WithAlpha(0f)), spot);

    public static UiImage Icon(UiRect parent, string name, Sprite? sprite, Spot spot)
    {
        UiImage image = Kit.Place(UISkin.IconImage(parent, name, sprite), spot);
        // An image with no sprite is disabled, so that an unfilled icon draws nothing.
        image.Enabled = sprite != null;
        return image;
    }

    public static void SetSprite(UiImage image, Sprite? sprite) => (image.Sprite, image.Enabled) = (sprite, sprite != null);

    public static void SetIcon(UiImage image, Reward reward)
    {
        ResultScreen.ShowIcon(image, reward);
        // The image may have been built by Icon without a sprite and so be disabled; without this
        // line the reward would stay unseen.
        image.Enabled = true;
    }

    /// <summary>
    /// Passes an empty sign, for places that state what a reward is worth and not what was just
    /// gained.
    /// </summary>
    public static string AmountOf(Reward reward) => ResultScreen.AmountOf(reward, sign: "");

    public static void SetClaim(TouchButton button, bool ready, string key, params object?[]? args)
    {
        Kit.Caption(button, key, args);
        Kit.Enable(button, ready, Kit.Tone.Primary);
    }
}
