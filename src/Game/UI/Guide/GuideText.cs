using System.Text;

namespace Drovnik;

/// <summary>The captions on the guide's mock screens: written in English, shown in the player's language.</summary>
public static class GuideText
{
    private const string RoomSuffix = "'S ROOM", YardPrefix = "YARD ", PerSecond = " / S", Separator = "  ·  ";

    /// <summary>Phrases that no text of the game holds, or that several do.</summary>
    private static readonly Dictionary<string, string> Extra = new(StringComparer.Ordinal)
    {
        ["OPEN SEAT"] = "guide.openseat",
        ["YOUR ROOM"] = "guide.yourroom",
        ["THE MATCH"] = "guide.thematch",
        ["MAP"] = "lobby.map",
        ["SEATS"] = "guide.seats",
        ["ADDRESS"] = "guide.address",
        ["PLACING"] = "guide.placing",
        ["LOOKING FOR ROOMS"] = "mp.searching",
        ["START BATTLE"] = "lobby.start",
        ["MULTIPLAYER"] = "mp.title",
        ["HOW TO PLAY"] = "home.guide",
        ["SKIRMISH"] = "size.0",
    };

    private static Dictionary<string, string>? _keys;

    /// <summary>Shows an English caption in the player's language and keeps it so. Costs nothing when it is shown already.</summary>
    public static void Say(UiText? text, string? english)
    {
        if (text.Exists())
            (text!.Owner.Get<GuidePhrase>() ?? text.Owner.Add<GuidePhrase>()).Set(text, english ?? "");
    }

    public static string Translate(string? english)
    {
        if (string.IsNullOrEmpty(english) || !Loc.Rtl)
            return english ?? "";
        if (KeyOf(english) is { } key)
            return Loc.Get(key);
        if (english.EndsWith(RoomSuffix, StringComparison.Ordinal))
            return Names.Room(english);
        if (english.StartsWith(YardPrefix, StringComparison.Ordinal))
            return Loc.F("seat.yard.n", [english[YardPrefix.Length..]]);
        if (english.EndsWith(PerSecond, StringComparison.Ordinal))
            return Loc.F("unit.persecond", [english[..^PerSecond.Length]]);
        return string.Join(Separator, english.Split('·').Select(TranslatePiece));
    }

    private static string TranslatePiece(string piece)
    {
        piece = piece.Trim();
        string phrase = piece.TrimEnd('.');
        return KeyOf(phrase) is { } key ? Loc.Get(key) + piece[phrase.Length..] : piece;
    }

    /// <summary>The key whose English text this is; the first of several.</summary>
    public static string? KeyOf(string english) =>
        Extra.GetValueOrDefault(english) ?? (_keys ??= KeysByText()).GetValueOrDefault(english);

    private static Dictionary<string, string> KeysByText()
    {
        Dictionary<string, string> keys = new(512, StringComparer.Ordinal);
        foreach (string key in Loc.Keys)
            if (Loc.English(key) is { Length: > 0 } text && !text.Contains('{'))
                keys.TryAdd(text, key);
        return keys;
    }

    /// <summary>Puts the player's texts in place of the keys in braces.</summary>
    public static string Resolve(string caption)
    {
        if (string.IsNullOrEmpty(caption) || !caption.Contains('{'))
            return caption;
        StringBuilder resolved = new(caption.Length + 16);
        int at = 0;
        while (caption.IndexOf('{', at) is >= 0 and var open && caption.IndexOf('}', open) is >= 0 and var close)
        {
            resolved.Append(caption, at, open - at).Append(Loc.Get(caption[(open + 1)..close]));
            at = close + 1;
        }
        return resolved.Append(caption, at, caption.Length - at).ToString();
    }
}
