using System.Text;
using System.Text.RegularExpressions;

namespace Drovnik;

/// <summary>
/// Brings Arabic text into the shapes and the order in which it is drawn: texts are drawn character by character from
/// the left, so each letter is replaced by its form for its place in the word, and each line is turned round.
/// </summary>
public static partial class ArabicText
{
    private const int FirstLetter = 0x621, LastLetter = 0x64A, Tatweel = 0x640, Lam = 0x644;
    private const int InitialBeh = 0xFE91;

    /// <summary>Smaller letters close up in the faces that give the game its look, and a hamza becomes a dot.</summary>
    private const int LeastOwnSize = 24;

    private static Font? _bold, _heavy, _small;

    public static Font Bold => _bold ??=
        Font.Load("Drovnik/Fonts/NotoKufiArabic-Bold") ?? Font.System("ae_AlArabiya", "Play", "Tahoma", "DejaVu Sans");

    public static Font Heavy => _heavy ??=
        Font.Load("Drovnik/Fonts/NotoKufiArabic-ExtraBold") ?? Font.SystemHeavy("KacstPoster", "Play", "Tahoma", "DejaVu Sans");

    private static Font Small => _small ??= Font.Load("Drovnik/Fonts/NotoKufiArabic-Bold") ?? Font.SystemHeavy("Play", "DejaVu Sans", "Tahoma");

    /// <summary>The face in which a text of this size, in design units, can be read.</summary>
    public static Font FaceFor(bool heavy, int size) => size < LeastOwnSize ? Small : heavy ? Heavy : Bold;

    /// <summary>Whether the machine has the joined forms that <see cref="Shape"/> gives: many fonts have only the letters alone.</summary>
    public static bool CanBeDrawn => Bold.Has(InitialBeh);

    /// <summary>The text as it is drawn; its lines keep their order.</summary>
    public static string Shape(string? logical)
    {
        if (string.IsNullOrEmpty(logical))
            return "";
        return string.Join('\n', logical.Split('\n').Select(ShapeLine));
    }

    /// <summary>An English text as it is drawn, whose Arabic names keep their places in it.</summary>
    public static string ShapeNames(string english) =>
        english.Any(char.IsAsciiLetter) ? Name.Replace(english, name => Shape(name.Value)) : Shape(english);

    [GeneratedRegex(@"[\u0600-\u06FF\uFB50-\uFEFF]([^A-Za-z\n]*[\u0600-\u06FF\uFB50-\uFEFF])?")]
    private static partial Regex Name { get; }

    private static string ShapeLine(string line)
    {
        StringBuilder drawn = new(line.Length);
        foreach (int character in Reorder(Join(CodePoints(line))))
            drawn.Append(char.ConvertFromUtf32(character));
        return drawn.ToString();
    }

    public static bool HasArabic(string? text) => text != null && text.Any(c => c is >= '\u0600' and <= '\u06FF' or >= '\uFB50' and <= '\uFEFF');

    /// <summary>Whole characters: a pair of surrogates is one. Half a pair becomes the replacement character.</summary>
    private static List<int> CodePoints(string text)
    {
        List<int> points = new(text.Length);
        foreach (Rune rune in text.EnumerateRunes())
            points.Add(rune.Value);
        return points;
    }

    // ---- joining

    /// <summary>Each letter in its form: alone, at the end, at the start or in the middle of what joins.</summary>
    private static List<int> Join(List<int> line)
    {
        List<int> joined = new(line.Count);
        for (int i = 0; i < line.Count; i++)
        {
            int letter = line[i];
            if (!IsLetter(letter))
            {
                joined.Add(letter);
                continue;
            }
            int previous = Neighbour(line, i, -1), next = Neighbour(line, i, 1);
            bool fromBefore = previous >= 0 && JoinsForward(line[previous]);
            if (letter == Lam && next >= 0 && LamAlef(line[next]) is var ligature and > 0)
            {
                joined.Add(ligature + (fromBefore ? 1 : 0));
                for (int mark = i + 1; mark < next; mark++)
                    joined.Add(line[mark]);
                i = next;
                continue;
            }
            bool onward = JoinsForward(letter) && next >= 0 && IsLetter(line[next]);
            joined.Add(Form(letter, (fromBefore ? 1 : 0) + (onward ? 2 : 0)));
        }
        return joined;
    }

    /// <summary>The nearest character on one side that is not a mark on a letter; -1 for none.</summary>
    private static int Neighbour(List<int> line, int from, int step)
    {
        int i = from + step;
        while (i >= 0 && i < line.Count && IsMark(line[i]))
            i += step;
        return i < line.Count ? i : -1;
    }

    /// <summary>The letter's forms stand side by side in the code table: alone, final, initial, medial.</summary>
    private static int Form(int letter, int column)
    {
        (int alone, int forms) = FormsOf(letter);
        if (letter == Tatweel)
            return Tatweel;
        return column < forms ? alone + column : alone;
    }

    private static bool IsLetter(int c) => c is >= FirstLetter and <= LastLetter && FormsOf(c).Count > 0;

    private static bool JoinsForward(int c) => IsLetter(c) && FormsOf(c).Count == 4;

    private static bool IsMark(int c) => c is >= 0x64B and <= 0x65F or 0x670;

    /// <summary>The first of a letter's forms, and how many it has: 1, 2 (it never joins the next letter) or 4.</summary>
    private static (int Alone, int Count) FormsOf(int letter) => letter switch
    {
        0x621 => (0xFE80, 1),
        >= 0x622 and <= 0x625 => (0xFE81 + 2 * (letter - 0x622), 2),
        0x626 => (0xFE89, 4),
        0x627 => (0xFE8D, 2),
        0x628 => (0xFE8F, 4),
        0x629 => (0xFE93, 2),
        >= 0x62A and <= 0x62E => (0xFE95 + 4 * (letter - 0x62A), 4),
        >= 0x62F and <= 0x632 => (0xFEA9 + 2 * (letter - 0x62F), 2),
        >= 0x633 and <= 0x63A => (0xFEB1 + 4 * (letter - 0x633), 4),
        Tatweel => (Tatweel, 4),
        >= 0x641 and <= 0x647 => (0xFED1 + 4 * (letter - 0x641), 4),
        0x648 => (0xFEED, 2),
        0x649 => (0xFEEF, 2),
        0x64A => (0xFEF1, 4),
        _ => (0, 0),
    };

    /// <summary>The one sign for lam and an alef after it, as it stands alone; 0 for other letters.</summary>
    private static int LamAlef(int alef) => alef switch
    {
        0x622 => 0xFEF5,
        0x623 => 0xFEF7,
        0x625 => 0xFEF9,
        0x627 => 0xFEFB,
        _ => 0,
    };

    // ---- order

    /// <summary>The line from its end to its start, with Latin words and numbers still read from the left.</summary>
    private static List<int> Reorder(List<int> line)
    {
        bool[] inRun = LatinRuns(line);
        List<int> drawn = new(line.Count);
        for (int end = line.Count - 1; end >= 0;)
        {
            if (!inRun[end])
            {
                drawn.Add(Mirror(line[end--]));
                continue;
            }
            int start = end;
            while (start > 0 && inRun[start - 1])
                start--;
            drawn.AddRange(line[start..(end + 1)]);
            end = start - 1;
        }
        return drawn;
    }

    private static bool[] LatinRuns(List<int> line)
    {
        bool[] inRun = new bool[line.Count];
        for (int i = 0; i < line.Count; i++)
        {
            if (!IsLatin(line[i]))
                continue;
            int last = i;
            for (int j = i; j < line.Count && !IsArabic(line[j]) && line[j] != '·'; j++)
                if (IsLatin(line[j]))
                    last = j;
            for (; i <= last; i++)
                inRun[i] = true;
        }
        bool IsNumber(int i) => i >= 0 && i < line.Count && inRun[i] && line[i] is >= '0' and <= '9';
        for (int i = 0; i < line.Count; i++)
            if (!inRun[i] && line[i] is ('%' or '+' or '-') && (IsNumber(i + 1) || IsNumber(i - 1)))
                inRun[i] = true;
        return inRun;
    }

    private static bool IsArabic(int c) => c is >= 0x600 and <= 0x6FF or >= 0xFB50 and <= 0xFDFF or >= 0xFE70 and <= 0xFEFF;

    private static bool IsLatin(int c) => c < 128 && char.IsAsciiLetterOrDigit((char)c);

    private static int Mirror(int c) => c switch
    {
        '(' => ')',
        ')' => '(',
        '<' => '>',
        '>' => '<',
        '[' => ']',
        ']' => '[',
        '«' => '»',
        '»' => '«',
        _ => c,
    };
}
