/*
 * Fills the selection card for units, one or many, and for an empty selection. ShowUnits makes a
 * number from the selection, its health and the language, and rewrites portrait, bar and figures
 * only when IsNews finds it changed. The hint is renewed at every call while something is
 * selected, because work and orders can change without touching that number: a waiting order goes
 * first, then JobLine, then the advice to move.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>Selected units.</summary>
public sealed partial class SelectionCard
{
    /// <summary>
    /// Kept between calls; ShowUnits has it count the selection before it asks for the commonest
    /// kind or the breakdown.
    /// </summary>
    private readonly KindCounts _kinds = new();

    /// <summary>Called a few times a second, so that health and work stay true.</summary>
    /// <param name="allied">The player's living units, told when none is selected.</param>
    /// <param name="order">What the next click does, while an order waits for its target.</param>
    public void ShowUnits(SelectedUnits units, int allied, Team side, string? order)
    {
        float health = units.Health();
        // Exact points are printed only for a lone unit; for a group the percentage in the
        // signature is enough.
        int points = units.Only is { } only ? (int)MathF.Ceiling(only.Health.Current) : 0;
        // The number of allied units enters only while nothing is selected, as only ShowNothing
        // prints it; otherwise each gain or loss elsewhere would rewrite the card.
        if (IsNews(HashCode.Combine(units.Signature, Percent(health), points, Loc.Current, units.Count == 0 ? allied : 0)))
        {
            if (units.Count == 0)
                ShowNothing(L("hud.allied", allied));
            else
                ShowUnits(units, health, side);
        }
        // With nothing selected, ShowNothing has already written its own hint, which must stay.
        if (units.Count > 0)
            Say(_hint, order ?? JobLine(units) ?? L("hud.tap.move"));
    }

    private void ShowNothing(string detail)
    {
        SetQueueVisible(false);
        SetPortrait(null);
        foreach (StatCell cell in _stats)
            cell.Hide();
        // SetBar switches it on again for the next selection.
        _bar.Owner.Active = false;
        _stripe.Color = Grey;
        Describe(L("hud.nothing"), UIFactory.TextSecondary, detail, "");
        Say(_hint, L("hud.tap.select"));
    }

    private void ShowUnits(SelectedUnits units, float health, Team side)
    {
        _kinds.Count(units);
        UnitKind kind = _kinds.Commonest();
        UnitController? only = units.Only;
        SetQueueVisible(false);
        SetPortrait(UIIcons.Unit(kind, side));
        _stripe.Color = UIFactory.SelectionGreen;
        // Set back here, since Tell may have left the hint red for a building.
        _hint.Color = UIFactory.Accent;
        SetBar(health, HealthColour(health));
        // A lone unit shows its own profile, a group the template of its commonest kind.
        FillUnitStats(only?.Profile ?? UnitProfile.Template(kind));
        if (only != null)
            Describe(Names.Unit(kind), UIFactory.TextPrimary, Names.UnitRole(kind), HealthLine(only.Health));
        else
            Describe(L("hud.selected", units.Count), UIFactory.TextPrimary, _kinds.TakeBreakdown(), L("hud.health.average", Percent(health)));
    }

    private void FillUnitStats(UnitProfile unit)
    {
        Stat(0, unit.Armed ? Numbers.Round(unit.AttackDamage).ToString() : "--", "DAMAGE");
        Stat(1, unit.Armed ? Metres(unit.AttackRange) : "--", "RANGE");
        Stat(2, Names.Armour(unit.Armour), "ARMOUR");
        // The first ability wins the last cell: an armed unit that can build shows BUILDS and not
        // its reload time.
        if (unit.CanHarvest)
            Stat(3, unit.CargoCapacity.ToString(), "CARGO");
        else if (unit.CanRepair)
            Stat(3, L("unit.persecond", Numbers.Round(unit.RepairRate)), "REPAIR");
        else if (unit.CanBuild)
            Stat(3, L("hud.val.yes"), "BUILDS");
        else if (unit.Armed)
            Stat(3, L("unit.s", unit.AttackCooldown.ToString("0.0")), "RELOAD");
        else
            Stat(3, Metres(unit.VisionRange), "SIGHT");
    }

    // ---- what the units are doing

    /// <summary>The one unit's own words, or how many of them do what; null when nothing is worth telling.</summary>
    private static string? JobLine(SelectedUnits units)
    {
        int ready = 0, airborne = 0, gathering = 0, hauling = 0, mending = 0, onSite = 0;
        for (int i = 0; i < units.Count; i++)
        {
            // Units that are gone leave a null in their place and are passed over.
            if (units[i] is not { } unit)
                continue;
            // Each unit counts at most once, under the first of these that it has; a mission
            // neither ready nor airborne counts nowhere.
            if (unit.Mission is { } mission)
            {
                if (mission.IsReady)
                    ready++;
                else if (mission.Airborne)
                    airborne++;
            }
            else if (unit.Harvester is { } truck)
            {
                if (truck.State == HarvestState.Gathering)
                    gathering++;
                else if (truck.State is HarvestState.Returning or HarvestState.Depositing)
                    hauling++;
            }
            else if (unit.Support is { } support)
                mending += support.Mending > 0 ? 1 : 0;
            else if (unit.Profile.CanBuild && unit.IsWorking)
                onSite++;
        }
        // A lone unit without a status of its own falls through to the counts below.
        if (units.Only is { } only && StatusOf(only) is { } status)
            return status;
        // Only the first kind of work with a count is told: with one mission ready and three
        // trucks gathering, the trucks go unmentioned.
        if (ready + airborne > 0)
            return L("hud.job.jets", ready, airborne);
        if (gathering + hauling > 0)
            return L("hud.job.mining", gathering, hauling);
        if (mending > 0)
            return L("hud.job.repairing", mending);
        return onSite > 0 ? L("hud.job.onsite", onSite) : null;
    }

    /// <summary>
    /// A mission's words are joined by those of the orders; otherwise the first part with a status
    /// speaks, so a harvester's text hides the orders'. Null when none has one.
    /// </summary>
    private static string? StatusOf(UnitController unit) =>
        unit.Mission is { } mission ? L(mission.StatusKey) + (unit.Orders?.StatusText is { } order ? "  ·  " + order : "")
        : unit.Harvester?.StatusText ?? unit.Support?.StatusText ?? unit.Capturer?.StatusText ?? unit.BuildQueue?.StatusText ?? unit.Orders?.StatusText;
}
