/*
 * Puts together the player's dossier on the left and, beside it, the daily report, the emblem
 * choice and the boosters. Call sign, report and emblems are pieces of their own that build their
 * controls and act through the screen; this page keeps the portrait, rank, experience and record.
 * Build must come before Fill, which hands the same profile to each piece and then writes the
 * boosters and the footer.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>The page about the player: call sign, emblem, rank, record and the daily report.</summary>
internal sealed class ProfilePage(ProgressScreen screen) : IProgressPage
{
    /// <summary>
    /// Also used by CallsignEditor, which writes on the same paper.
    /// </summary>
    public static readonly Color PaperInk = new(0.14f, 0.12f, 0.08f), PaperFaint = new(0.33f, 0.29f, 0.2f);

    private readonly UiText[] _record = new UiText[5];

    /// <summary>
    /// Null until Build has run; the page is made before it has a place to build into.
    /// </summary>
    private UiImage _emblem = null!, _insignia = null!;
    private CallsignEditor _callsign = null!;
    private UiText _rank = null!, _xpLine = null!, _boosters = null!;
    private Bar _xp = null!;
    private DailyReport _report = null!;
    private EmblemChoice _emblems = null!;

    // ---- building

    public void Build(UiRect page)
    {
        UiImage dossier = UIFactory.CreateImage(page, "Dossier", null, new Color(0.8f, 0.74f, 0.58f));
        UISkin.Apply(dossier, UISkin.Paper, untinted: true);
        Kit.Place(dossier, new(Anchors.Left, 26, 6, 570, 540));
        Kit.DropShadow(dossier, 10f, 8f, 0.6f);
        // The middle pivot makes the offsets name the centre: 92 less half of 150 puts the left
        // edge at 17.
        _emblem = Icon(dossier.Rect, "Emblem", null, new(Anchors.TopLeft, 92, -92, 150, 150) { Pivot = Anchors.Middle });
        _insignia = Icon(dossier.Rect, "Insignia", null, new(Anchors.TopRight, -70, -74, 104, 104) { Pivot = Anchors.Middle });
        // The pieces add their buttons to the screen's targets as they are built, so the call
        // sign's Edit button comes before the emblems; moving these lines changes that order.
        _callsign = new CallsignEditor(screen, dossier.Rect);
        BuildRecord(dossier.Rect);

        _report = new DailyReport(screen, page);
        _emblems = new EmblemChoice(screen, page);
        _boosters = Line(page, "Boosters", 15, Theme.Signal, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -506, 880, 26));
    }

    private void BuildRecord(UiRect dossier)
    {
        _rank = Line(dossier, "Rank", 22, PaperInk, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -192, 520, 32));
        _xp = Kit.Bar(dossier, "Xp", new(Anchors.TopLeft, 24, -232, 522, 26), Theme.Signal);
        _xpLine = Line(dossier, "XpLine", 15, PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -266, 520, 24));
        Kit.Place(UIFactory.CreateImage(dossier, "Rule", null, new Color(0.3f, 0.25f, 0.16f, 0.45f)), new(Anchors.TopLeft, 24, -296, 522, 2));
        Kit.Label(dossier, "RecordLabel", "pg.record", 15, PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -312, 400, 24), heavy: true);
        // Five lines on a pitch of 36 from -344 put the last at -488; with its height of 30 it
        // ends at 518, inside the 540 of the dossier.
        for (int i = 0; i < _record.Length; i++)
            _record[i] = Line(dossier, "Record" + i, 18, PaperInk, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -344 - 36 * i, 520, 30));
    }

    // ---- showing

    public void Fill(Progression progress)
    {
        // Both pictures were built without a sprite and so disabled; SetSprite turns them on, or
        // leaves them off when no sprite is found.
        SetSprite(_emblem, EmblemChoice.IconOf(progress.Emblem));
        SetSprite(_insignia, UISkin.RankIcon(progress.Title));
        _callsign.Fill(progress);
        FillRecord(progress);
        _report.Fill(progress);
        _emblems.Fill(progress);

        // Gives text such as "name x2", parted by dots. With no boosters the join is empty, which
        // picks the other caption below.
        string boosters = string.Join(Dot, progress.State.Boosters.Select(booster => $"{Names.Item(booster.Id)} x{booster.Count}"));
        if (boosters.Length > 0)
            Kit.SetKey(_boosters, "hq.boosters", boosters);
        else
            Kit.SetKey(_boosters, "hq.boosters.none");
        Kit.SetKey(screen.Footer, "pg.foot.profile");
    }

    private void FillRecord(Progression progress)
    {
        ProgressState state = progress.State;
        Kit.SetRaw(_rank, Names.Rank(progress.Title) + Dot + Loc.F("pg.level", state.Level));
        _xp.Set(ResultScreen.Frac(state.Xp, state.Level), instant: false);
        // At the highest level there is no next one to count towards, so a fixed text takes the
        // place of the numbers.
        if (state.Level < MetaCatalog.MaxLevel)
            Kit.SetKey(_xpLine, "pg.xpto", state.Xp.ToString("N0"), progress.XpToNext.ToString("N0"), state.Level + 1);
        else
            Kit.SetKey(_xpLine, "pg.maxlevel");

        // The indices set the order of the lines from the top; another line also needs a longer
        // _record array, and room on the paper.
        Kit.SetKey(_record[0], "hq.record.wins", progress.Stat(MetaStat.MatchesWon), progress.Stat(MetaStat.MatchesPlayed));
        Kit.SetKey(_record[1], "hq.record.kills", progress.Stat(MetaStat.UnitsDestroyed).ToString("N0"));
        Kit.SetKey(_record[2], "hq.record.built", progress.Stat(MetaStat.BuildingsBuilt).ToString("N0"));
        Kit.SetKey(_record[3], "hq.record.days", progress.Stat(MetaStat.DaysPlayed));
        Kit.SetKey(_record[4], "hq.record.xp", state.TotalXp.ToString("N0"));
    }
}
