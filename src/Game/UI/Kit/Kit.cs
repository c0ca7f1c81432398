namespace Drovnik;

/// <summary>
/// The parts from which screens are made: cards, texts, bars, badges. A place is always anchor, pivot, offset and size
/// as laid out for English; everything changes sides in Arabic by itself.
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

    public static UiRect Place(UiRect rect, Vector2 anchor, Vector2 pivot, Vector2 offset, Vector2 size)
    {
        PlaceOf(rect).Set(anchor, pivot, offset, size);
        return rect;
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

    public static UiRect Rect(UiRect? parent, string name) => UIFactory.CreateRect(parent, name);

    public static void Fill(UiRect rect, float left = 0f, float bottom = 0f, float right = 0f, float top = 0f) =>
        UIFactory.Stretch(rect, left, bottom, right, top);

    private static RtlPlace PlaceOf(UiRect rect) => rect.Owner.Get<RtlPlace>() ?? rect.Owner.Add<RtlPlace>();

    // ---- plates

    public static UiImage Card(UiRect? parent, string name, Vector2 anchor, Vector2 pivot, Vector2 offset, Vector2 size, Color colour)
    {
        UiImage card = Panel(parent, name, colour);
        Place(card.Rect, anchor, pivot, offset, size);
        return card;
    }

    /// <summary>A plate that the caller places.</summary>
    public static UiImage Panel(UiRect? parent, string name, Color colour, Sprite? sprite = null)
    {
        UiImage panel = UIFactory.CreateImage(parent, name, sprite ?? CardSprite, colour);
        if (sprite == null)
            Plate(panel, colour);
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

    public static UiText Label(UiRect? parent, string name, string key, int size, Color colour, TextAlign align,
        bool heavy = false, bool wrap = false, bool fit = true)
    {
        UiText text = UIFactory.CreateText(parent, name, "", size, FontStyle.Normal, colour, align);
        LocText.Attach(text, heavy, wrap, fit).SetKey(key);
        return text;
    }

    /// <summary>Shown as it is: a name, a number.</summary>
    public static UiText Raw(UiRect? parent, string name, string raw, int size, Color colour, TextAlign align, bool heavy = false, bool fit = true)
    {
        UiText text = UIFactory.CreateText(parent, name, "", size, FontStyle.Normal, colour, align);
        LocText.Attach(text, heavy, wrap: false, fit).SetRaw(raw);
        return text;
    }

    public static UiText Title(UiRect? parent, string name, string key, int size, Color colour, TextAlign align)
    {
        UiText title = Label(parent, name, key, size, colour, align, heavy: true);
        Display(title);
        return title;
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
        Vector2 anchor, Vector2 pivot, Vector2 offset, Vector2 size, float iconScale)
    {
        UiImage well = UIFactory.CreateImage(parent, name, CardSprite, Theme.SurfaceSunken);
        if (UISkin.Rendered)
            UISkin.Apply(well, UISkin.CardPlate, untinted: true);
        Place(well.Rect, anchor, pivot, offset, size);

        float side = MathF.Min(size.X, size.Y) * iconScale * (icon != null ? 1f : 0.6f);
        iconImage = UISkin.IconImage(well.Rect, "Icon", icon ?? fallback);
        iconImage.Color = icon != null ? Color.White : fallbackTint;
        UIFactory.Anchor(iconImage.Rect, new(0.5f), new(0.5f), Vector2.Zero, new(side));
        return well;
    }

    /// <summary>Empty until its value is set.</summary>
    public static Bar Bar(UiRect? parent, string name, Vector2 anchor, Vector2 pivot, Vector2 offset, Vector2 size, Color fill)
    {
        bool art = UISkin.Rendered;
        UiImage track = UIFactory.CreateImage(parent, name, PillSprite, art ? Color.White : Theme.SurfaceSunken);
        UiImage filled = UIFactory.CreateImage(track.Rect, "Fill", PillSprite, fill);
        if (art)
        {
            UISkin.Apply(track, UISkin.BarTrack, untinted: true);
            UISkin.Apply(filled, UISkin.BarFill, untinted: false);
        }
        Place(track.Rect, anchor, pivot, offset, size);

        float inset = art ? MathF.Min(3f, 0.12f * size.Y) : 0f;
        filled.Rect.AnchorMin = Vector2.Zero;
        filled.Rect.AnchorMax = new Vector2(0f, 1f);
        filled.Rect.Pivot = new Vector2(0f, 0.5f);
        filled.Rect.OffsetMin = new Vector2(0f, inset);
        filled.Rect.OffsetMax = new Vector2(0f, -inset);

        Bar bar = track.Owner.Add<Bar>();
        bar.Init(filled.Rect, filled);
        return bar;
    }

    /// <summary>A disc with a count.</summary>
    public static UiImage Badge(UiRect? parent, string name, out UiText count, Vector2 anchor, Vector2 offset, float diameter, Color colour)
    {
        UiImage badge = UIFactory.CreateImage(parent, name, PillSprite, colour);
        if (UISkin.Rendered && UISkin.Has("badge"))
        {
            UISkin.Apply(badge, UISkin.BadgeDisc, untinted: true);
            badge.KeepAspect = true;
        }
        Place(badge.Rect, anchor, new(0.5f), offset, new(diameter));
        count = Raw(badge.Rect, "N", "", (int)MathF.Round(0.55f * diameter), Color.White, TextAlign.MiddleCenter, heavy: true);
        Fill(count.Rect);
        return badge;
    }

    /// <summary>An icon and a value on a pill; returns the value.</summary>
    public static UiText Chip(UiRect? parent, string name, Sprite? icon, Color iconColor, Vector2 anchor, Vector2 pivot, Vector2 offset, Vector2 size)
    {
        UiImage chip = UIFactory.CreateImage(parent, name, PillSprite, Theme.SurfaceSunken.WithAlpha(0.92f));
        if (UISkin.Rendered)
            UISkin.Apply(chip, UISkin.Inset, untinted: true);
        Place(chip.Rect, anchor, pivot, offset, size);

        Vector2 middleLeft = new(0f, 0.5f);
        UiImage symbol = UIFactory.CreateImage(chip.Rect, "Icon", icon, iconColor);
        Place(symbol.Rect, middleLeft, middleLeft, new(8f, 0f), new(size.Y - 12f));
        UiText value = Raw(chip.Rect, "Value", "0", (int)MathF.Round(0.52f * size.Y), Theme.Ink, TextAlign.MiddleLeft, heavy: true);
        Place(value.Rect, middleLeft, middleLeft, new(size.Y + 2f, 1f), new(size.X - size.Y - 12f, size.Y));
        return value;
    }
}
