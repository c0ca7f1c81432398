using System.Text;

namespace Drovnik;

/// <summary>The name and the emblem under which the player is seen.</summary>
public sealed partial class Progression
{
    /// <summary>Characters.</summary>
    public const int CallsignMin = 2, CallsignMax = 14;

    private const string FirstEmblem = "emblem.star";

    /// <summary>In the order in which they are offered. The first is everybody's; the others are unlocked.</summary>
    public static readonly IReadOnlyList<string> Emblems =
    [
        FirstEmblem, "cosmetic.flag.iron", "cosmetic.flag.storm", "cosmetic.flag.siege",
        "cosmetic.decal.skull", "cosmetic.decal.eagle", "cosmetic.banner.gold",
    ];

    /// <summary>Raised after a new call sign was saved.</summary>
    public event Action? CallsignChanged;

    public bool HasCallsign => State.Callsign.Length > 0;

    public string Emblem => State.Emblem.Length > 0 && EmblemAvailable(State.Emblem) ? State.Emblem : FirstEmblem;

    public string DisplayName(string fallback) => HasCallsign ? State.Callsign : fallback;

    /// <summary>Capitals, digits and single spaces, in Latin or Arabic; everything else is left out.</summary>
    public static string CleanCallsign(string? raw)
    {
        StringBuilder kept = new(CallsignMax);
        bool space = false;
        foreach (char c in (raw ?? "").Trim())
        {
            char letter = char.IsAsciiLetterLower(c) ? char.ToUpperInvariant(c) : c;
            if (letter == ' ')
                space = kept.Length > 0;
            if (!IsCallsignLetter(letter))
                continue;

            if (space && kept.Length < CallsignMax - 1)
                kept.Append(' ');
            if (kept.Length == CallsignMax)
                break;
            kept.Append(letter);
            space = false;
        }

        return kept.ToString();
    }

    /// <summary>False when too little of it is left to be a name.</summary>
    public bool SetCallsign(string? raw)
    {
        string callsign = CleanCallsign(raw);
        if (callsign.Length < CallsignMin)
            return false;
        if (callsign == State.Callsign)
            return true;

        State.Callsign = callsign;
        Commit();
        CallsignChanged?.Invoke();
        return true;
    }

    public bool EmblemAvailable(string id) => id == FirstEmblem || IsUnlocked(id);

    public bool SetEmblem(string id)
    {
        if (!EmblemAvailable(id))
            return false;

        State.Emblem = id;
        Commit();
        return true;
    }

    private static bool IsCallsignLetter(char c) =>
        char.IsAsciiLetterUpper(c) || char.IsAsciiDigit(c) || c is '-' or '.' or '_' or (>= '\u0621' and <= '\u064A') or (>= '\u0660' and <= '\u0669');
}
