namespace Drovnik;

/// <summary>Bars and figures that change while a page of the guide plays.</summary>
public static class GuideMeters
{
    /// <summary>A bar that grows to the right from its left end; see <see cref="Grow"/>.</summary>
    public static UiImage Bar(GuideKit kit, UiRect parent, string name, Color colour, Vector2 leftEnd, Vector2 size)
    {
        UiImage bar = kit.Image(parent, name, kit.Card, colour, leftEnd, size);
        bar.Rect.Pivot = new Vector2(0f, 0.5f);
        return bar;
    }

    public static void Grow(UiImage bar, float width) => bar.Rect.SizeDelta = bar.Rect.SizeDelta with { X = width };

    /// <summary>Figures that begin at <paramref name="left"/> in both languages, and so stay beside their icon.</summary>
    public static UiText Figures(GuideKit kit, UiRect parent, string figures, int size, Color colour, float left, float y, float width)
    {
        UiRect box = kit.Rect(parent, "Figures", new Vector2(left + width / 2f, y), new Vector2(width, size + 8f));
        UiText text = UIFactory.CreateText(box, "Text", figures, size, FontStyle.Bold, colour, TextAlign.MiddleLeft);
        UIFactory.Stretch(text.Rect);
        return text;
    }

    /// <summary>A building's price as it is written on cards.</summary>
    public static string Price(BuildingKind kind) => Price(BuildingProfile.For(kind).Credits);

    public static string Price(int credits) => credits.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
}
