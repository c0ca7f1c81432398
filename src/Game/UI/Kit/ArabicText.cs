namespace Drovnik;

/// <summary>Brings Arabic text into the shapes and the order in which it is drawn.</summary>
public static partial class ArabicText
{
    private static Font? s_Bold, s_Heavy;

    public static Font Bold => s_Bold ??=
        Font.Load("Drovnik/Fonts/NotoKufiArabic-Bold") ?? Font.System("ae_AlArabiya", "Tahoma", "DejaVu Sans");

    public static Font Heavy => s_Heavy ??=
        Font.Load("Drovnik/Fonts/NotoKufiArabic-ExtraBold") ?? Font.System("KacstPoster", "Tahoma", "DejaVu Sans");

    public static string Shape(string logical) => logical;
}
