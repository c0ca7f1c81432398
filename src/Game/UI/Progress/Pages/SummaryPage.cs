/*
 * Shows the rewards of the last match in a centred row, with the level and its progress below.
 * Build makes eight slots on the same spot; Fill merges the rewards, spreads as many slots as are
 * needed and hides the others. The footer then points to rewards waiting to be claimed, if there
 * are any.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>The page about what the last match brought.</summary>
internal sealed class SummaryPage(ProgressScreen screen) : IProgressPage
{
    private const int Slots = 8;
    /// <summary>
    /// The slots are 170 wide, so this leaves 14 between them.
    /// </summary>
    private const float Pitch = 184f;

    private readonly RewardSlot[] _earned = new RewardSlot[Slots];
    private UiText _title = null!, _nothing = null!, _line = null!;
    private Bar _xp = null!;

    public void Build(UiRect page)
    {
        _title = Title(page, "SumTitle", 40, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Top, 0, -40, 1200, 60));
        for (int i = 0; i < _earned.Length; i++)
            _earned[i] = new RewardSlot(page, "Sum" + i, new(Anchors.Top, 0, -300, 170, 210), 120f);
        _nothing = Kit.Label(page, "None", "pg.nothing.why", 18, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, -210, 1100, 60));
        _line = Line(page, "SumLine", 22, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 120, 1100, 34));
        _xp = Kit.Bar(page, "SumXp", new(Anchors.Bottom, 0, 76, 700, 26), Theme.Signal);
    }

    public void Fill(Progression progress)
    {
        Kit.SetRaw(_title, Loc.Get(screen.ResultKey) + Dot + Loc.Get("result.rewards"));
        List<Reward> rewards = ResultScreen.Merge(progress.LastMatchRewards);
        // Merged rewards beyond the eighth are not shown.
        int count = Math.Min(rewards.Count, _earned.Length);
        _nothing.Owner.Active = count == 0;
        for (int i = 0; i < _earned.Length; i++)
        {
            RewardSlot slot = _earned[i];
            slot.SetVisible(i < count);
            if (i >= count)
                continue;
            // Centres the row for any count: three slots stand at -184, 0 and 184, two at -92 and
            // 92.
            slot.MoveTo((i - (count - 1) / 2f) * Pitch, -300f);
            slot.Show(rewards[i], glow: 0.18f);
            Kit.SetRaw(slot.Top, Names.RewardShort(rewards[i]));
            // Calls ResultScreen directly, and so takes its default sign, where the other cards
            // use the version with an empty one.
            Kit.SetRaw(slot.Amount, ResultScreen.AmountOf(rewards[i]));
        }

        Kit.SetRaw(_line, LevelLine(progress));
        _xp.Set(ResultScreen.Frac(progress.State.Xp, progress.State.Level), instant: false);
        // Claimable is a count here; above zero it is also the number in the footer.
        if (progress.Claimable > 0)
            Kit.SetKey(screen.Footer, "pg.foot.claim", progress.Claimable);
        else
            Kit.SetKey(screen.Footer, "pg.foot.again");
    }

    private static string LevelLine(Progression progress)
    {
        ProgressState state = progress.State;
        // Below the highest level a single text takes the experience and the season tier together.
        // At the highest level the experience is dropped, so the tier is added on its own.
        string level = Loc.F("pg.level", state.Level) + Dot + (state.Level < MetaCatalog.MaxLevel
            ? Loc.F("pg.summary.xp", state.Xp, progress.XpToNext, progress.PassTier)
            : Loc.Get("pg.maxlevel") + Dot + Loc.F("pg.tier", progress.PassTier));
        // The level-up notice goes in front only if the last match gained at least one level.
        return progress.LastLevelsGained > 0 ? Loc.Get("result.levelup") + Dot + level : level;
    }
}
