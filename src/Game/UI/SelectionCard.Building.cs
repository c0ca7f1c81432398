/*
 * Fills the selection card for a building: portrait, name, health, four figures, a hint line and
 * the chips of its production queue. ShowBuilding runs each frame and moves the head chip's
 * progress every time, but rewrites the rest only when SignatureOf gives a number other than the
 * one IsNews remembers. The path then splits: a site under construction shows its progress in the
 * bar and hides the queue, while other states show health, queue and a hint. Whatever is newly
 * shown here and can change must also feed SignatureOf, or it goes stale on screen.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>A selected building.</summary>
public sealed partial class SelectionCard
{
    /// <summary>Called each frame.</summary>
    /// <param name="army">The army of the building's side.</param>
    public void ShowBuilding(BuildingController building, Army army, Team side)
    {
        // The bar moves too finely for the signature, which holds only the rounded remaining time,
        // so it is updated before the early return.
        if (building.IsOperational && !building.Production.IsEmpty)
            ShowHeadProgress(building.Production);
        // IsNews stores the number as it compares, so ask it once per call: a second question
        // would be answered with false.
        if (!IsNews(SignatureOf(building)))
            return;

        BuildingKind kind = building.Profile.Kind;
        _stripe.Color = UIFactory.Accent;
        SetPortrait(UIIcons.Building(kind, side));
        Describe(Names.Building(kind), UIFactory.TextPrimary, Names.BuildingRole(kind), HealthLine(building.Health));
        FillBuildingStats(building, army);
        if (building.State == BuildingState.UnderConstruction)
            ShowSite(building);
        else
            ShowWorking(building, army, side);
    }

    /// <summary>Everything that the card and the deck say about a building, in one number.</summary>
    public static int SignatureOf(BuildingController building)
    {
        ProductionQueue queue = building.Production;
        HashCode hash = new();
        hash.Add(building.Profile);
        hash.Add((building.SlotIndex, building.Team, building.State, building.IsPowered, Loc.Current));
        // Rounded up as in HealthLine, so that the card is rewritten when the printed figure
        // moves: 41.9 and 41.2 both count as 42.
        hash.Add((int)MathF.Ceiling(building.Health?.Current ?? 0f));
        hash.Add((Percent(building.ConstructionProgress), building.BuilderOnSite, building.HasCrew, building.PaidCredits));
        hash.Add((building.RallyMode, building.RallyLegCount, building.Weapon?.Target != null));
        hash.Add((queue.Count, queue.HeadState, Numbers.Round(queue.Remaining)));
        // The hash depends on order, so two different units that trade places in the queue also
        // count as a change.
        for (int i = 0; i < queue.Count; i++)
            hash.Add(queue.At(i));
        // Here -1 stands for no seam, which keeps it apart from a seam that is down to 0 percent.
        if (building.Extractor is { } drill)
            hash.Add((drill.State, drill.Paid, Percent(drill.Output), Numbers.Round(drill.CurrentRate), drill.Seam == null ? -1 : Percent(drill.Seam.Fraction)));
        // HashCode is seeded anew in each process, so this number is good for comparing within one
        // run, not for saving or sending.
        return hash.ToHashCode();
    }

    private void ShowSite(BuildingController site)
    {
        int percent = Percent(site.ConstructionProgress);
        SetQueueVisible(false);
        SetBar(site.ConstructionProgress, UIFactory.Accent);
        // The colour follows HasCrew alone: a crew that is still on its way gives the waiting text
        // in the accent colour, a site without one is red.
        Tell(site.BuilderOnSite ? L("hud.hint.building", percent) : site.HasCrew ? L("hud.hint.waitdozer") : L("hud.hint.pausedat", percent),
            site.HasCrew);
    }

    private void ShowWorking(BuildingController building, Army army, Team side)
    {
        // Without health the bar counts as full, while HealthLine leaves its text empty.
        float health = building.Health?.Fraction ?? 1f;
        SetBar(health, HealthColour(health));
        ShowQueue(building, side);
        // The first match wins, so a drill without power reads as offline, and damage is told only
        // for buildings that neither drill nor produce.
        if (!building.IsPowered)
            Tell(L("hud.hint.offline"), false);
        else if (building.Extractor is { } drill)
            Tell(DrillHint(drill), drill.State != DrillState.Shaken);
        else if (building.Profile.CanProduce)
            Tell(ProductionHint(building.Production), true);
        else if (health < 0.999f)
            Tell(L("hud.hint.integrity", Percent(health)), true);
        else if (building.Profile.IsDefence)
            Tell(Names.DefenceTrait(army), true);
        else
            Tell(L("hud.operational"), true);
    }

    private void Tell(string text, bool good)
    {
        Say(_hint, text);
        _hint.Color = good ? UIFactory.Accent : UIFactory.HostileRed;
    }

    /// <summary>
    /// Two states have words of their own; in all others the yield decides, and the sum paid so far
    /// is named only while on ore.
    /// </summary>
    private static string DrillHint(OreExtractor drill) => drill.State switch
    {
        DrillState.SpinningUp => L("hud.drill.spinning", Percent(drill.Output)),
        DrillState.Shaken => L("hud.drill.shaken"),
        _ when drill.Yield.OnOre => L("hud.drill.pumping.paid", OreExtractor.FormatRate(drill.Yield.Total), Economy.Format(drill.Paid)),
        _ => L("hud.drill.pumping.off", OreExtractor.FormatRate(drill.Yield.Total)),
    };

    /// <summary>
    /// The empty queue is answered first, so that Current is read only when something is queued.
    /// </summary>
    private static string ProductionHint(ProductionQueue queue) =>
        queue.IsEmpty ? L("hud.idle.card")
        : queue.HeadState == ProductionState.Producing ? L("hud.hint.producing", Names.Unit(queue.Current), Numbers.Round(queue.Remaining))
        : Names.Unit(queue.Current) + Dot + queue.StatusText;

    /// <summary>
    /// Each of the four chains ends in an else or writes without condition, so no cell keeps a
    /// figure of the building selected before.
    /// </summary>
    private void FillBuildingStats(BuildingController building, Army army)
    {
        BuildingProfile profile = building.Profile;
        // Production goes before use: a building that has both shows only the supply. One with
        // neither gets dashes.
        if (profile.PowerProduced > 0)
            Stat(0, "+" + profile.PowerProduced, "SUPPLY");
        else if (profile.PowerUsed == 0)
            Stat(0, "--", "POWER");
        else
            Stat(0, "-" + profile.PowerUsed, building.IsPowered ? "POWER" : "NO POWER");

        if (!building.IsOperational)
            Stat(1, Percent(building.ConstructionProgress) + "%", building.HasCrew ? "BUILDING" : "PAUSED");
        else if (profile.IsDefence)
            Stat(1, Metres(building.AttackRange), "RANGE");
        else if (building.Extractor != null)
            Stat(1, OreExtractor.FormatRate(building.Extractor.CurrentRate), "INCOME");
        else if (profile.CanProduce)
            Stat(1, $"{building.Production.Count}/{ProductionQueue.Capacity}", "QUEUE");
        else
            Stat(1, Metres(profile.VisionRange), "SIGHT");

        // The case with a seam must stand before the plain extractor, which would otherwise match
        // first and hide the share that is left.
        if (profile.IsDefence)
            Stat(2, Numbers.Round(building.AttackDamage).ToString(), "DAMAGE");
        else if (building.Extractor is { Seam: { } seam })
            Stat(2, Percent(seam.Fraction) + "%", "SEAM LEFT");
        else if (building.Extractor != null)
            Stat(2, L("hud.val.deep"), "VEIN ONLY");
        else if (profile.AcceptsOre)
            Stat(2, L("hud.val.yes"), "TAKES ORE");
        else if (profile.CanProduce)
            Stat(2, TypesFor(army, profile).ToString(), "TYPES");
        else
            Stat(2, Names.Armour(ArmourClass.Structure), "ARMOUR");

        Stat(3, L(!building.IsOperational ? "hud.val.site" : building.IsPowered ? "hud.val.online" : "hud.val.offline"), "STATE");
    }

    /// <summary>
    /// Counts only the options that this army fields, so one profile can give different numbers for
    /// two armies.
    /// </summary>
    private static int TypesFor(Army army, BuildingProfile profile) => profile.Produces.Count(option => ArmyProfile.Fields(army, option.Unit));

    // ---- production chips

    private void ShowQueue(BuildingController building, Team side)
    {
        ProductionQueue queue = building.Production;
        bool shown = building.IsOperational && !queue.IsEmpty;
        SetQueueVisible(shown);
        if (!shown)
            return;
        for (int i = 0; i < ChipCount; i++)
        {
            // With two units queued, the first two chips go live and the others are switched off
            // without being painted.
            _chips[i].SetLive(i < queue.Count);
            if (i >= queue.Count)
                continue;
            _chips[i].Show(UIIcons.Unit(queue.At(i), side));
            // Every live chip starts at zero; ShowHeadProgress then fills the first, so it has to
            // come after this loop.
            _chips[i].ShowProgress(0f, UIFactory.Accent);
        }
        ShowHeadProgress(queue);
    }

    /// <summary>
    /// The head of the queue is always chip 0. Both callers check beforehand that the queue isn't
    /// empty. Red means that the head is waiting in some state other than Producing.
    /// </summary>
    private void ShowHeadProgress(ProductionQueue queue) =>
        _chips[0].ShowProgress(queue.Progress, queue.HeadState == ProductionState.Producing ? UIFactory.Accent : UIFactory.HostileRed);

    private void SetQueueVisible(bool visible)
    {
        // Hiding also switches off each chip, while showing leaves them alone, because ShowQueue
        // then sets them one by one.
        if (!visible)
            foreach (QueueChip chip in _chips)
                chip.SetLive(false);
        _queueRow.Owner.Active = _queueLabel.Owner.Active = visible;
    }
}
