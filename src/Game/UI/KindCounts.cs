/*
 * Tallies a selection by unit kind and words the tally as one short line. Count fills the shared
 * array and has to run first. TakeBreakdown empties it while listing, so whatever else is wanted
 * from it, such as Commonest, must be asked before.
 */
using System.Text;
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>How many units of each kind are selected.</summary>
public sealed class KindCounts
{
    private const int KindsListed = 3;

    private readonly int[] _counts = new int[UnitProfile.KindCount];

    public void Count(SelectedUnits units)
    {
        Array.Clear(_counts);
        for (int i = 0; i < units.Count; i++)
            if (units[i] is { } unit)
                _counts[(int)unit.Profile.Kind]++;
    }

    /// <summary>The lower kind wins a tie.</summary>
    public UnitKind Commonest() => (UnitKind)Array.IndexOf(_counts, _counts.Max());

    /// <summary>"3 RANGER  ·  2 LANCER", the commonest first. Uses the counts up.</summary>
    public string TakeBreakdown()
    {
        StringBuilder text = new();
        for (int listed = 0; listed < KindsListed; listed++)
        {
            UnitKind kind = Commonest();
            if (_counts[(int)kind] == 0)
                break;
            if (listed > 0)
                text.Append(Dot);
            text.Append(_counts[(int)kind]).Append(' ').Append(Names.Unit(kind));
            // Zeroed so that the next pass finds the runner-up: counts of 2, 5, 0, 1 are listed as
            // 5, 2, 1.
            _counts[(int)kind] = 0;
        }
        // Counts the kinds left over, not their units.
        int more = _counts.Count(count => count > 0);
        if (more > 0)
            text.Append(Dot).Append(L("hud.more", more));
        return text.ToString();
    }
}
