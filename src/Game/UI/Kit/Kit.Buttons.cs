/*
 * Builds the kit's buttons and picks their colours in one of two looks. When UISkin.Rendered is
 * true, painted plates carry the tone and the face stays white; otherwise the tone gives a flat
 * face and a shadow. ToneOf works the other way, from a colour back to a tone, and SkinFor uses it
 * to find the plate for a face known only by its colour.
 */
namespace Drovnik;

public static partial class Kit
{
    public enum Tone : byte { Primary, Secondary, Ally, Danger, Good, Ghost }

    private static readonly Color GhostFace = Color.White.WithAlpha(0.06f);

    public static Color FaceOf(Tone tone) => tone switch
    {
        Tone.Primary => Theme.Signal,
        Tone.Ally => Theme.Ally,
        Tone.Danger => Theme.Enemy,
        Tone.Good => Theme.Good,
        Tone.Ghost => GhostFace,
        _ => Theme.SurfaceRaised,
    };

    public static Color ShadowOf(Tone tone) => tone switch
    {
        Tone.Primary => Theme.SignalDeep,
        Tone.Ally => Theme.AllyDeep,
        Tone.Danger => Theme.EnemyDeep,
        Tone.Good => Theme.GoodDeep,
        Tone.Ghost => default,
        _ => Theme.NeutralDeep,
    };

    /// <summary>The tone that a face's colour belongs to; null when it can't be seen.</summary>
    public static Tone? ToneOf(Color face)
    {
        (float r, float g, float b) = (face.R, face.G, face.B);
        // GhostFace, with an alpha of 0.06, passes this test and ends as Secondary because it is
        // white; Ghost is never returned.
        if (face.A < 0.05f)
            return null;
        if (g > 0.55f && g > r + 0.15f && g > b)
            return Tone.Good;
        // Has to come before the red test, which overlaps it: (0.9, 0.45, 0.1) is Primary here,
        // yet 0.9 > 1.6 × 0.45 = 0.72 would also make it Danger.
        if (r > 0.75f && g > 0.42f && b < 0.42f)
            return Tone.Primary;
        // Ratios let dark reds count too: (0.2, 0.1, 0.1) is Danger.
        if (r > 0.17f && r > 1.6f * g && r > 1.6f * b)
            return Tone.Danger;
        if (b > 0.38f && b > r + 0.12f)
            return Tone.Ally;
        return Tone.Secondary;
    }

    /// <summary>The painted button in place of a plain colour; false without art, or when the face can't be seen.</summary>
    public static bool SkinFor(Color face, out Sprite? sprite, out Color ink)
    {
        (sprite, ink) = (null, Theme.Ink);
        // On false the caller is left with a null sprite and the normal ink. Otherwise a dark
        // neutral face, below 0.12 in luminance, gets the disabled plate and dim ink.
        if (ToneOf(face) is not { } tone || !UISkin.Rendered)
            return false;
        (sprite, ink) = tone == Tone.Secondary && Theme.Luminance(face) < 0.12f
            ? (UISkin.ButtonDisabled, Theme.InkDim)
            : (UISkin.ButtonFor(tone), UISkin.InkFor(tone));
        return true;
    }

    public static TouchButton Button(UiRect? parent, string name, string key, Tone tone, Spot spot, int fontSize,
        Action? clicked = null)
    {
        bool art = UISkin.Rendered;
        Color face = art ? Color.White : FaceOf(tone);
        TouchButton button = new(parent, name, "", art ? UISkin.ButtonFor(tone) : ButtonSprite, fontSize, spot,
            face, art ? Color.Black.WithAlpha(0.45f) : ShadowOf(tone), art ? UISkin.InkFor(tone) : Theme.InkOn(face));
        if (art)
            button.Skin(UISkin.ButtonFor(tone), UISkin.ButtonFor(Tone.Primary), UISkin.InkFor(tone), Theme.InkOnSignal);
        Place(button.Rect, spot);

        Caption(button, key);
        if (art)
            Display(button.Label);
        if (clicked != null)
            button.Clicked += clicked;
        SoundId cue = tone == Tone.Primary ? SoundId.UiConfirm : SoundId.UiClick;
        // Added after the caller's action, so that runs first and the sound follows.
        button.Clicked += () => AudioDirector.CueFlat(cue, 1f);
        return button;
    }

    /// <summary>
    /// The tone isn't read back from the button, so pass the one it was made with; another would
    /// change its look.
    /// </summary>
    public static void Enable(TouchButton button, bool on, Tone tone)
    {
        button.Interactable = on;
        if (UISkin.Rendered)
        {
            button.Skin(on ? UISkin.ButtonFor(tone) : UISkin.ButtonDisabled, UISkin.ButtonFor(Tone.Primary),
                on ? UISkin.InkFor(tone) : Theme.InkFaint, Theme.InkOnSignal);
            return;
        }
        button.SetFace(on ? FaceOf(tone) : Theme.Disabled, on ? Theme.InkOn(FaceOf(tone)) : Theme.InkFaint);
        button.ShadowColor = on ? ShadowOf(tone) : Theme.NeutralDeep;
    }

    /// <summary>A card that can be pressed, without a caption.</summary>
    public static TouchButton CardButton(UiRect? parent, string name, Spot spot, Sprite? plate = null)
    {
        // A plate from the caller replaces only the sprite. The face still depends on the art, so
        // without it the plate is given Theme.Surface as its colour.
        bool art = UISkin.Rendered;
        TouchButton button = new(parent, name, "", plate ?? (art ? UISkin.Panel : CardSprite), Theme.Body, spot,
            art ? Color.White : Theme.Surface, art ? Color.Black.WithAlpha(0.5f) : Theme.NeutralDeep, Theme.Ink);
        Place(button.Rect, spot);
        return button;
    }

    /// <summary>
    /// A null button is passed over, so callers with an optional button need no check.
    /// </summary>
    public static void Caption(TouchButton? button, string key, params object?[]? args)
    {
        if (button != null)
            SetKey(button.Label, key, args);
    }

    public static void CaptionRaw(TouchButton? button, string? raw)
    {
        if (button != null)
            SetRaw(button.Label, raw);
    }
}
