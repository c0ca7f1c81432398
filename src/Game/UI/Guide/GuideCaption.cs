namespace Drovnik;

/// <summary>Words that are Arabic in both languages; in English a smaller line below says the same.</summary>
public sealed class GuideCaption
{
    private const float EnglishShare = 0.6f;
    private const int LeastEnglish = 14;

    private readonly UiText _arabic, _english;

    /// <summary>Fills its parent, but for what is left free at the sides.</summary>
    public GuideCaption(UiRect parent, string arabic, string english, int size, Color ink, TextAlign align = TextAlign.MiddleCenter,
        float left = 0f, float right = 0f)
    {
        _arabic = ArabicText.Create(parent, "Label", arabic, size, ink, align, heavy: true);
        UIFactory.Stretch(_arabic.Rect, left: left, right: right);
        int small = Math.Max(LeastEnglish, (int)MathF.Round(EnglishShare * size));
        _english = UIFactory.CreateText(parent, "English", english, small, FontStyle.Bold, ink, align);
        _english.Font = Loc.LatinHeavy;
        UIFactory.Stretch(_english.Rect, left: left, right: right);
        ShowLanguage();
        parent.Owner.Add<LanguageWatch>().Changed = ShowLanguage;
    }

    public Color Ink
    {
        set => _arabic.Color = _english.Color = value;
    }

    public void Set(string arabic, string english)
    {
        ArabicText.Set(_arabic, arabic);
        _english.Text = english;
    }

    /// <summary>The Arabic line moves up for the English one.</summary>
    private void ShowLanguage()
    {
        _english.Owner.Active = !Loc.Rtl;
        Raise(_arabic, Loc.Rtl ? 0f : 0.55f * _english.Size);
        Raise(_english, -0.6f * _arabic.Size);

        static void Raise(UiText text, float y) => text.Rect.Position = text.Rect.Position with { Y = y };
    }
}
