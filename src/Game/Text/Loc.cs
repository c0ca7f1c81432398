namespace Drovnik;

/// <summary>
/// The game's texts, by dotted key, in the language that the player chose, and the fonts for them. A key that no table
/// holds shows as itself. Loads on first use. Main thread only.
/// </summary>
public static partial class Loc
{
    private const string PrefKey = "Dvk.Lang";
    private const string TablePath = "Drovnik/Localization/";

    private static readonly string[] LatinFamilies = ["Play", "Bahnschrift", "DIN Alternate", "DejaVu Sans"];

    /// <summary>Where each of the nine alignments goes when left and right change places.</summary>
    private static readonly byte[] Mirrored = [2, 1, 0, 5, 4, 3, 8, 7, 6];

    /// <summary>Every text on the screen is one, and a closing screen takes hundreds away at once.</summary>
    private static readonly List<Action> Listeners = new(256);

    private static TextTable _english = new(), _arabic = new();
    private static bool _loaded;
    private static Lang _current;
    private static Font? _latinBold, _latinHeavy, _display;

    /// <summary>Raised when the language has changed; every text can already be read in the new one.</summary>
    public static event Action Changed
    {
        add => Listeners.Add(value);
        remove => Listeners.Remove(value);
    }

    public static Lang Current
    {
        get
        {
            Load();
            return _current;
        }
    }

    /// <summary>Whether texts run from right to left.</summary>
    public static bool Rtl => Current == Lang.Arabic;

    /// <summary>All keys of the English table, in its order.</summary>
    public static IReadOnlyList<string> Keys => Table(Lang.English).Keys;

    public static Font LatinBold => _latinBold ??=
        Drovnik.Engine.Font.Load("Drovnik/Fonts/Rajdhani-SemiBold") ?? Drovnik.Engine.Font.System(LatinFamilies);

    public static Font LatinHeavy => _latinHeavy ??=
        Drovnik.Engine.Font.Load("Drovnik/Fonts/Rajdhani-Bold") ?? Drovnik.Engine.Font.SystemHeavy(LatinFamilies);

    public static Font DisplayFont => _display ??= Drovnik.Engine.Font.Load("Drovnik/Fonts/BlackOpsOne-Regular") ?? LatinHeavy;

    /// <summary>Changes the language and remembers it.</summary>
    public static void Set(Lang lang)
    {
        if (lang == Current)
            return;

        _current = lang;
        Preferences.Set(PrefKey, (int)lang);
        Preferences.Save();
        TellListeners();
    }

    /// <summary>Who comes or goes meanwhile counts from the next time on.</summary>
    private static void TellListeners()
    {
        foreach (Action listener in Listeners.ToArray())
            listener();
    }

    public static void Toggle() => Set(Rtl ? Lang.English : Lang.Arabic);

    public static string Get(string? key)
    {
        if (string.IsNullOrEmpty(key))
            return "";

        return Table(Current).Find(key) ?? Table(Lang.English).Find(key) ?? key;
    }

    /// <summary>The text with its numbered placeholders filled; as it stands when they don't fit the arguments.</summary>
    public static string F(string key, params object?[]? args)
    {
        string text = Get(key);
        if (args == null || args.Length == 0)
            return text;

        try
        {
            return string.Format(text, args);
        }
        catch (FormatException)
        {
            return text;
        }
    }

    public static bool Has(string key) => English(key) != null;
    public static bool ArabicHas(string key) => Table(Lang.Arabic).Find(key) != null;
    public static string? English(string key) => Table(Lang.English).Find(key);

    /// <summary>The text as it is drawn: shaped and reordered where it runs from right to left.</summary>
    public static string Render(string logical) => Rtl ? ArabicText.Shape(logical) : logical;

    public static Font Font(bool heavy) => Rtl ? heavy ? ArabicText.Heavy : ArabicText.Bold : Latin(heavy);

    public static Font Latin(bool heavy) => heavy ? LatinHeavy : LatinBold;

    /// <summary>Swaps left and right where texts run from right to left.</summary>
    public static TextAlign Mirror(TextAlign align) => Rtl ? Swapped(align) : align;

    internal static TextAlign Swapped(TextAlign align) =>
        (int)align < Mirrored.Length ? (TextAlign)Mirrored[(int)align] : align;

    public static Lang DefaultLanguage() => Device.Language == "ar" ? Lang.Arabic : Lang.English;

    /// <summary>
    /// As the command line, the player's setting or the system says, but English where Arabic would be nothing but boxes.
    /// The setting stays, for the day when there is a font.
    /// </summary>
    public static Lang FirstLanguage(Func<bool> canDrawArabic)
    {
        Lang wanted = CommandLine.Value("-dvkLang") switch
        {
            "ar" => Lang.Arabic,
            "en" => Lang.English,
            _ => Preferences.GetInt(PrefKey, (int)DefaultLanguage()) > 0 ? Lang.Arabic : Lang.English,
        };
        if (wanted == Lang.English || canDrawArabic())
            return wanted;

        Log.Warning("[Drovnik] No font here can show Arabic: the game begins in English");
        return Lang.English;
    }

    /// <summary>Reads tables and settings anew and shows a language without remembering it.</summary>
    public static void ForceForTests(Lang lang)
    {
        _loaded = false;
        Load();
        _current = lang;
        TellListeners();
    }

    private static TextTable Table(Lang lang)
    {
        Load();
        return lang == Lang.Arabic ? _arabic : _english;
    }

    private static void Load()
    {
        if (_loaded)
            return;

        _loaded = true;
        _english = Read("en");
        _arabic = Read("ar");
        _current = FirstLanguage(() => ArabicText.CanBeDrawn);
    }

    private static TextTable Read(string language)
    {
        string? source = Assets.Text(TablePath + language);
        if (source == null)
            Log.Warning($"[Drovnik] Text table missing: {TablePath}{language}");
        return TextTable.Parse(source);
    }
}
