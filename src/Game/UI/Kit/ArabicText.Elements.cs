namespace Drovnik;

// For what speaks Arabic in every language; what changes with the language is a LocText.
public static partial class ArabicText
{
    private const float LineSpacing = 1.05f;

    public static UiText Create(UiRect? parent, string name, string? arabic, int size, Color colour, TextAlign align, bool heavy)
    {
        UiText text = UIFactory.CreateText(parent, name, Shape(arabic), size, FontStyle.Normal, colour, align);
        text.Font = FaceFor(heavy, size);
        text.LineSpacing = LineSpacing;
        return text;
    }

    public static void Set(UiText? text, string? arabic)
    {
        if (text != null)
            text.Text = Shape(arabic);
    }
}
