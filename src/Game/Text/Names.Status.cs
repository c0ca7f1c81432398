/*
 * Turns the network's English status lines into text for the player. Status tries three tables in
 * a fixed order: failure endings first, then known beginnings, then words that follow a player's
 * name or a count. The first row that fits supplies a key for L, and whatever the row's words
 * don't cover goes through Detail and into that text. The ending rows apply in every language, the
 * other two tables only while L.Rtl is set. A line that no row fits comes back unchanged, so a new
 * network message needs a row here before it can be translated.
 */
using L = Drovnik.Loc;

namespace Drovnik;

public static partial class Names
{
    /// <summary>The network speaks English; these beginnings say which text means the same. The first that fits counts.</summary>
    private static readonly (string Prefix, string Key)[] StatusKeys =
    [
        ("NETWORKING FAILED TO START", "net.failed"),
        ("COULD NOT OPEN A ROOM ON PORT ", "net.noport"),
        ("COULD NOT OPEN A ROOM", "net.noroom"),
        ("ONLINE ROOM OPEN  ·  CODE ", "net.onlineopen"),
        ("ROOM OPEN  ·  PORT ", "net.open"),
        ("NO ADDRESS", "net.noaddress"),
        ("COULD NOT REACH THE HOST", "net.unreachable.host"),
        ("COULD NOT REACH ", "net.unreachable"),
        ("CONNECTING TO ROOM ", "net.connecting.room"),
        ("CONNECTING TO ", "net.connecting"),
        ("SIGNING IN", "net.signingin"),
        ("SIGNED IN", "net.signedin"),
        ("NO ANSWER FROM THE ROOM", "net.noanswer"),
        ("LOST CONNECTION TO THE HOST", "net.lost"),
        ("CONNECTION LOST  ·  RECONNECTING", "net.lost.reconnecting"),
        ("CONNECTION LOST", "net.lost.short"),
        ("RECONNECTING...  ", "net.reconnecting"),
        ("RECONNECTED", "net.reconnected"),
        ("THE ROOM CLOSED", "net.closed"),
        ("DISCONNECTED", "net.disconnected"),
        ("DIFFERENT GAME VERSION", "net.version"),
        ("THAT MATCH HAS ALREADY STARTED", "net.started"),
        ("THE ROOM IS FULL", "net.full"),
        ("THE HOST MADE THE ROOM SMALLER", "net.smaller"),
        ("THE HOST REFUSED THE CONNECTION", "net.refused"),
        ("IN THE ROOM", "net.inroom"),
        ("MATCH RUNNING", "net.running"),
        ("MATCH OVER", "net.over"),
        ("SOMEBODY IS NOT READY", "net.notready"),
        ("SEARCHING FOR AN OPPONENT", "mm.searching"),
        ("WAITING FOR AN OPPONENT", "net.waitingopp"),
        ("ONLINE READY TO SIGN IN", "net.eosready"),
        ("ONLINE PLAY IS NOT SET UP IN THIS BUILD", "play.online.off"),
        ("ONLINE PLAY NEEDS A 64-BIT PHONE  ·  LAN AND SKIRMISH WORK", "play.online.32bit"),
        ("STARTING ONLINE SERVICES", "net.eosstarting"),
        ("ONLINE SERVICES FAILED TO START", "net.failed"),
        ("SIGN-IN FAILED", "net.failed"),
        ("COULD NOT CREATE AN ONLINE PLAYER", "net.failed"),
        ("COULD NOT CREATE A DEVICE ID", "net.failed"),
        ("NOT SIGNED IN", "net.failed"),
        ("SEARCH FAILED", "net.failed"),
        ("OPENING AN ONLINE ROOM", "net.eosopening"),
        ("COULD NOT OPEN AN ONLINE ROOM", "net.noroom"),
        ("COULD NOT LABEL THE ROOM", "net.noroom"),
        ("NO ROOM WITH CODE ", "join.status.notfound"),
        ("THAT ROOM IS FULL", "net.full"),
        ("A ROOM CODE IS SIX DIGITS", "net.badcode"),
        ("THE ROOM HAS NO HOST", "net.nohost"),
        ("THAT IS YOUR OWN ROOM", "net.ownroom"),
        ("COULD NOT JOIN", "net.unreachable.host"),
        ("LOOKING FOR ROOM ", "net.looking"),
        ("JOINING ROOM ", "net.joining"),
        ("IN ROOM ", "net.inroomcode"),
        ("COULD NOT LISTEN FOR ROOMS", "net.nobrowse"),
        ("COULD NOT OPEN THE BEACON", "net.nobrowse"),
        ("BEACON ", "net.nobrowse"),
        ("VICTORY", "result.victory"),
        ("DEFEAT", "result.defeat"),
    ];

    /// <summary>News of a player, which begins with his name or with how many they are.</summary>
    private static readonly (string Words, string Key)[] PlayerKeys =
    [
        (" JOINED", "net.joined"),
        (" LEFT THE ROOM", "net.left.room"),
        (" LEFT THE MATCH", "net.left.match"),
        (" DID NOT COME BACK", "net.stayedaway"),
        (" DISCONNECTED  ·  HOLDING THE SEAT ", "net.dropped"),
        (" RECONNECTED", "net.back"),
        (" PLAYER(S) LOST THEIR SEAT", "net.unseated"),
    ];

    /// <summary>How the news of an online failure ends, for programmers, and what it means to players.</summary>
    private static readonly (string Ending, string Key)[] OnlineFailures =
    [
        ("  ·  NoConnection", "net.noservice"),
        ("  ·  TimedOut", "net.noservice"),
        ("  ·  TooManyRequests", "net.busy"),
        ("  ·  NotFound", "net.closed"),
    ];

    /// <summary>A status line of the network in the player's language, with the number or name that followed its beginning.</summary>
    public static string Status(string? english)
    {
        // Null and empty both give an empty string, so a caller needs no check of its own.
        if (string.IsNullOrEmpty(english))
            return "";
        // This stands before the language test because these endings are meant for programmers:
        // "SEARCH FAILED  ·  TimedOut" becomes the text of net.noservice in English too. It must
        // also precede the beginnings, or "SEARCH FAILED" would win and the cause would be lost.
        foreach ((string ending, string key) in OnlineFailures)
            if (english.EndsWith(ending, StringComparison.Ordinal))
                return L.Get(key);
        // Without right-to-left text the English line is shown as it came, even when the tables
        // below have a row for it.
        if (!L.Rtl)
            return english;
        // The order of rows matters, since a longer beginning has to stand before a shorter one
        // that it contains. "COULD NOT OPEN A ROOM ON PORT 7777" gives net.noport with "7777";
        // were the shorter row first, it would give net.noroom with "ON PORT 7777".
        foreach ((string prefix, string key) in StatusKeys)
            if (english.StartsWith(prefix, StringComparison.Ordinal))
                return L.F(key, Detail(english[prefix.Length..]));
        // The last occurrence is taken so that a name which itself contains such words stays
        // whole. The index must be above 0, because something has to stand before the words. "WOLF
        // DISCONNECTED  ·  HOLDING THE SEAT 30 S" gives net.dropped with "WOLF" and "30".
        foreach ((string words, string key) in PlayerKeys)
            if (english.LastIndexOf(words, StringComparison.Ordinal) is > 0 and var at)
                return L.F(key, english[..at], Detail(english[(at + words.Length)..]));
        return english;
    }

    /// <summary>
    /// Strips the punctuation around a number or name, so that the translated sentence can set its
    /// own.
    /// </summary>
    private static string Detail(string rest)
    {
        // Spaces go first, as they would shield the dot from TrimStart; the next Trim removes
        // those behind the dot. "  ·  ABC." ends as "ABC".
        rest = rest.Trim().TrimStart('·').Trim().TrimEnd('.').Trim();
        // Drops the English sign for seconds: "5 S" becomes "5". The space is part of the test, so
        // a name such as "BOSS" keeps its last letter.
        return rest.EndsWith(" S", StringComparison.Ordinal) ? rest[..^2] : rest;
    }
}
