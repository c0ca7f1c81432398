namespace Drovnik;

/// <summary>
/// The parts from which screens are made: cards, texts, bars, badges. A spot is always as laid out for English; everything
/// changes sides in Arabic by itself. Where a spot may be left out, the element then fills its parent.
/// </summary>
public static partial class Kit
{
    private static Sprite? _card, _pill, _bevel, _button;

    public static Sprite CardSprite => _card ??= Shape(64, 14, 0f, "Dvk_KitCard");
    public static Sprite PillSprite => _pill ??= Shape(48, 24, 0f, "Dvk_KitPill");
    public static Sprite BevelSprite => _bevel ??= Shape(64, 12, 2f, "Dvk_KitBevel");
    public static Sprite ButtonSprite => _button ??= Shape(48, 10, 0f, "Dvk_KitButton");

    private static Sprite Shape(int size, int radius, float outline, string name) =>
        TextureFactory.RoundedRect(size, radius, outline, Color.White, Color.White.WithAlpha(0.55f), name);

    // ---- places

    public static T Place<T>(T element, Spot spot) where T : Component
    {
        PlaceOf(element).Set(spot);
        return element;
    }

    /// <summary>Keeps a control on its side in both languages, like the digits of a code.</summary>
    public static T Ltr<T>(T control) where T : Component
    {
        if (control.Owner.Get<RtlPlace>() is { } place)
        {
            place.NoMirror = true;
            place.Apply();
        }
        return control;
    }

    public static UiRect Rect(UiRect? parent, string name, Spot? spot = null) => PlaceOrFill(UIFactory.CreateRect(parent, name), spot);

    public static void Fill(UiRect rect, float left = 0f, float bottom = 0f, float right = 0f, float top = 0f) =>
        UIFactory.Stretch(rect, left, bottom, right, top);

    private static UiRect PlaceOrFill(UiRect rect, Spot? spot)
    {
        if (spot is { } given)
            Place(rect, given);
        else
            Fill(rect);
        return rect;
    }

    private static RtlPlace PlaceOf(Component element) => element.Owner.Get<RtlPlace>() ?? element.Owner.Add<RtlPlace>();

    // ---- plates

    public static UiImage Card(UiRect? parent, string name, Spot spot, Color colour) => Panel(parent, name, colour, null, spot);

    /// <summary>A card, or with a sprite just that in the given colour.</summary>
    public static UiImage Panel(UiRect? parent, string name, Color colour, Sprite? sprite = null, Spot? spot = null)
    {
        UiImage panel = UIFactory.CreateImage(parent, name, sprite ?? CardSprite, colour);
        if (sprite == null)
            Plate(panel, colour);
        PlaceOrFill(panel.Rect, spot);
        return panel;
    }

    /// <summary>Gives a flat card the painted plate that goes with its colour; nothing without art.</summary>
    public static void Plate(UiImage image, Color colour)
    {
        if (!UISkin.Rendered)
            return;
        Sprite? plate =
            Near(colour, Theme.Surface) || Near(colour, Theme.Backdrop) || Near(colour, Theme.NeutralDeep) ? UISkin.Panel :
            Near(colour, Theme.SurfaceSunken) ? UISkin.Inset :
            Near(colour, Theme.SurfaceRaised) || Near(colour, Theme.Neutral) ? UISkin.Raised : null;
        if (plate != null)
        {
            UISkin.Apply(image, plate, untinted: true);
            image.Color = Color.White.WithAlpha(MathF.Max(colour.A, 0.94f));
            return;
        }
        static float Lift(float value) => MathF.Min(1f, 1.9f * value + 0.1f);
        UISkin.Apply(image, UISkin.Raised, untinted: false);
        image.Color = new Color(Lift(colour.R), Lift(colour.G), Lift(colour.B), colour.A);
    }

    public static bool Near(Color a, Color b) => MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) + MathF.Abs(a.B - b.B) < 0.03f;

    /// <summary>A soft shadow just behind a plate, lower by <paramref name="drop"/> and wider on each side by <paramref name="spread"/>.</summary>
    public static UiImage? DropShadow(UiImage? plate, float spread, float drop, float alpha)
    {
        if (plate == null)
            return null;
        UiRect over = plate.Rect;
        UiImage shadow = UIFactory.CreateImage(over.Parent, over.Owner.Name + "_Shadow", UISkin.Shadow, Color.Black.WithAlpha(alpha));
        RtlPlace? place = over.Owner.Get<RtlPlace>();
        // An element grows away from its pivot: moved back by that much, the shadow shows alike on all sides.
        Vector2 grow = new(2f * spread), move = ((place?.Pivot ?? over.Pivot) - new Vector2(0.5f)) * grow - new Vector2(0f, drop);
        if (place != null)
        {
            place.CloneTo(PlaceOf(shadow.Rect), move, grow);
        }
        else
        {
            shadow.Rect.AnchorMin = over.AnchorMin;
            shadow.Rect.AnchorMax = over.AnchorMax;
            shadow.Rect.Pivot = over.Pivot;
            shadow.Rect.Position = over.Position + move;
            shadow.Rect.SizeDelta = over.SizeDelta + grow;
        }
        shadow.Owner.SiblingIndex = over.Owner.SiblingIndex;
        return shadow;
    }

    /// <summary>An accent along the top edge, or down the side on which texts begin.</summary>
    public static UiImage Stripe(UiRect parent, Color colour, bool vertical, float thickness)
    {
        UiImage stripe = UIFactory.CreateImage(parent, "Stripe", PillSprite, colour);
        if (vertical)
            PlaceOf(stripe.Rect).Set(new(0f, 0.18f), new(0f, 0.82f), new(0f, 0.5f), new(10f, 0f), new(thickness, 0f));
        else
            PlaceOf(stripe.Rect).Set(new(0.03f, 1f), new(0.97f, 1f), new(0.5f, 1f), new(0f, -6f), new(0f, thickness));
        return stripe;
    }

    // ---- texts

    public static UiText Label(UiRect? parent, string name, string key, int size, Color colour, TextAlign align, Spot? spot = null,
        bool heavy = false, bool wrap = false, bool fit = true)
    {
        UiText text = Text(parent, name, size, colour, align, spot);
        LocText.Attach(text, heavy, wrap, fit).SetKey(key);
        return text;
    }

    /// <summary>Shown as it is: a name, a number.</summary>
    public static UiText Raw(UiRect? parent, string name, string raw, int size, Color colour, TextAlign align, Spot? spot = null,
        bool heavy = false, bool fit = true)
    {
        UiText text = Text(parent, name, size, colour, align, spot);
        LocText.Attach(text, heavy, wrap: false, fit).SetRaw(raw);
        return text;
    }

    public static UiText Title(UiRect? parent, string name, string key, int size, Color colour, TextAlign align, Spot? spot = null)
    {
        UiText title = Label(parent, name, key, size, colour, align, spot, heavy: true);
        Display(title);
        return title;
    }

    private static UiText Text(UiRect? parent, string name, int size, Color colour, TextAlign align, Spot? spot)
    {
        UiText text = UIFactory.CreateText(parent, name, "", size, FontStyle.Normal, colour, align);
        PlaceOrFill(text.Rect, spot);
        return text;
    }

    public static void Display(UiText? text)
    {
        if (text != null)
            Loc(text).AsDisplay();
    }

    public static LocText Loc(UiText text) => text.Owner.Get<LocText>() ?? LocText.Attach(text);
    public static void SetKey(UiText text, string key, params object?[]? args) => Loc(text).SetKey(key, args);
    public static void SetRaw(UiText text, string? raw) => Loc(text).SetRaw(raw);

    // ---- icons, bars, badges

    /// <summary>A sunken square with an icon in its middle, or with a smaller tinted stand-in where there is none.</summary>
    public static UiImage IconWell(UiRect? parent, string name, Sprite? icon, Sprite? fallback, out UiImage iconImage, Color fallbackTint,
        Spot spot, float iconScale)
    {
        UiImage well = UIFactory.CreateImage(parent, name, CardSprite, Theme.SurfaceSunken);
        if (UISkin.Rendered)
            UISkin.Apply(well, UISkin.CardPlate, untinted: true);
        Place(well, spot);

        float side = MathF.Min(spot.Width, spot.Height) * iconScale * (icon != null ? 1f : 0.6f);
        iconImage = UISkin.IconImage(well.Rect, "Icon", icon ?? fallback);
        iconImage.Color = icon != null ? Color.White : fallbackTint;
        UIFactory.Anchor(iconImage.Rect, new(Anchors.Middle, 0f, 0f, side, side));
        return well;
    }

    /// <summary>Empty until its value is set.</summary>
    public static Bar Bar(UiRect? parent, string name, Spot spot, Color fill)
    {
        bool art = UISkin.Rendered;
        UiImage track = UIFactory.CreateImage(parent, name, PillSprite, art ? Color.White : Theme.SurfaceSunken);
        UiImage filled = UIFactory.CreateImage(track.Rect, "Fill", PillSprite, fill);
        if (art)
        {
            UISkin.Apply(track, UISkin.BarTrack, untinted: true);
            UISkin.Apply(filled, UISkin.BarFill, untinted: false);
        }
        Place(track, spot);

        float inset = art ? MathF.Min(3f, 0.12f * spot.Height) : 0f;
        filled.Rect.AnchorMin = Vector2.Zero;
        filled.Rect.AnchorMax = new Vector2(0f, 1f);
        filled.Rect.Pivot = new Vector2(0f, 0.5f);
        filled.Rect.OffsetMin = new Vector2(0f, inset);
        filled.Rect.OffsetMax = new Vector2(0f, -inset);

        Bar bar = track.Owner.Add<Bar>();
        bar.Init(filled.Rect, filled);
        return bar;
    }

    /// <summary>A disc with a count, as wide as its spot. Its pivot is always its middle.</summary>
    public static UiImage Badge(UiRect? parent, string name, out UiText count, Spot spot, Color colour)
    {
        UiImage badge = UIFactory.CreateImage(parent, name, PillSprite, colour);
        if (UISkin.Rendered && UISkin.Has("badge"))
        {
            UISkin.Apply(badge, UISkin.BadgeDisc, untinted: true);
            badge.KeepAspect = true;
        }
        Place(badge, spot with { Height = spot.Width, Pivot = Anchors.Middle });
        count = Raw(badge.Rect, "N", "", (int)MathF.Round(0.55f * spot.Width), Color.White, TextAlign.MiddleCenter, heavy: true);
        return badge;
    }

    /// <summary>An icon and a value on a pill; returns the value.</summary>
    public static UiText Chip(UiRect? parent, string name, Sprite? icon, Color iconColor, Spot spot)
    {
        UiImage chip = UIFactory.CreateImage(parent, name, PillSprite, Theme.SurfaceSunken.WithAlpha(0.92f));
        if (UISkin.Rendered)
            UISkin.Apply(chip, UISkin.Inset, untinted: true);
        Place(chip, spot);

        (float width, float height) = (spot.Width, spot.Height);
        Place(UIFactory.CreateImage(chip.Rect, "Icon", icon, iconColor), new(Anchors.Left, 8f, 0f, height - 12f, height - 12f));
        return Raw(chip.Rect, "Value", "0", (int)MathF.Round(0.52f * height), Theme.Ink, TextAlign.MiddleLeft,
            new(Anchors.Left, height + 2f, 1f, width - height - 12f, height), heavy: true);
    }
}
