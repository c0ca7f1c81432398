/*
 * Shows who the player is on a paper dossier at the left, with the daily streak, the emblems and
 * the boosters to its right. BuildProfile creates everything once; FillProfile writes the
 * profile's current values into it at each refresh. Changes go the other way: a click or a typed
 * name asks the profile, a sound tells whether it accepted, and a refresh shows the outcome. The
 * call sign is the exception to refilling, since its text belongs to the field while it is being
 * edited.
 */
namespace Drovnik;

/// <summary>The page about the player: call sign, emblem, rank, record and the daily report.</summary>
public sealed partial class ProgressScreen
{
    private const int StreakDays = 7;
    private const string StarEmblem = "emblem.star", Dot = "  ·  ";

    /// <summary>
    /// Dark inks, for text that lies on the light paper of the dossier.
    /// </summary>
    private static readonly Color PaperInk = new(0.14f, 0.12f, 0.08f), PaperFaint = new(0.33f, 0.29f, 0.2f);
    private static readonly Color NoCallsign = new(0.45f, 0.38f, 0.26f), OutOfReach = new(0.3f, 0.3f, 0.3f, 0.7f);

    private readonly UiText[] _record = new UiText[5];
    private readonly Slot[] _days = new Slot[StreakDays];
    /// <summary>
    /// In the order of Progression.Emblems; building and filling both rely on the same index.
    /// </summary>
    private readonly (UiImage Icon, UiImage Mark, UiImage Lock)[] _emblems = new (UiImage, UiImage, UiImage)[Progression.Emblems.Count];

    private UiImage _emblem = null!, _insignia = null!;
    private UiText _callsign = null!, _callsignHint = null!, _rank = null!, _xpLine = null!, _streakTitle = null!, _boosters = null!;
    private CallsignField? _callsignField;
    private TouchButton _edit = null!, _streakClaim = null!;
    private Bar _xp = null!;

    // ---- building

    private void BuildProfile(UiRect page)
    {
        UiImage dossier = UIFactory.CreateImage(page, "Dossier", null, new Color(0.8f, 0.74f, 0.58f));
        UISkin.Apply(dossier, UISkin.Paper, untinted: true);
        Kit.Place(dossier, new(Anchors.Left, 26, 6, 570, 540));
        Kit.DropShadow(dossier, 10f, 8f, 0.6f);
        BuildIdentity(dossier.Rect);
        BuildRecord(dossier.Rect);
        BuildStreak(page);
        BuildEmblems(page);
        _boosters = Line(page, "Boosters", 15, Theme.Signal, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -506, 880, 26));
    }

    private void BuildIdentity(UiRect dossier)
    {
        _emblem = Icon(dossier, "Emblem", null, new(Anchors.TopLeft, 92, -92, 150, 150) { Pivot = Anchors.Middle });
        _insignia = Icon(dossier, "Insignia", null, new(Anchors.TopRight, -70, -74, 104, 104) { Pivot = Anchors.Middle });
        Kit.Label(dossier, "CallsignLabel", "hq.callsign", 15, PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 184, -26, 250, 24), heavy: true);
        _callsign = Title(dossier, "Callsign", 40, PaperInk, TextAlign.MiddleLeft, new(Anchors.TopLeft, 184, -52, 252, 56));
        UiImage caret = Kit.Place(UIFactory.CreateImage(_callsign.Rect, "Caret", null, PaperInk), new(Anchors.Left, 0, 0, 4, 40));
        // One button both starts and saves an edit; OnEditPressed decides by whether the field is
        // being edited.
        _edit = Kit.Button(dossier, "Edit", "hq.edit", Kit.Tone.Ally, new(Anchors.TopLeft, 184, -114, 150, 52), 18, OnEditPressed);
        Targets.Add(_edit);
        _callsignHint = Kit.Label(dossier, "Hint", "hq.callsign.hint", 14, PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 344, -126, 210, 30));

        // The field sits on the same object as the text it edits, and the caret is a child of that
        // text.
        _callsignField = _callsign.Owner.Add<CallsignField>();
        _callsignField.Init(_callsign, caret);
        _callsignField.Submitted += OnCallsignTyped;
        // The profile was not changed, but the text was, so the refresh puts the stored name back.
        _callsignField.Cancelled += () =>
        {
            Kit.Caption(_edit, "hq.edit");
            RefreshIfOpen();
        };
    }

    private void BuildRecord(UiRect dossier)
    {
        _rank = Line(dossier, "Rank", 22, PaperInk, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -192, 520, 32));
        _xp = Kit.Bar(dossier, "Xp", new(Anchors.TopLeft, 24, -232, 522, 26), Theme.Signal);
        _xpLine = Line(dossier, "XpLine", 15, PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -266, 520, 24));
        Kit.Place(UIFactory.CreateImage(dossier, "Rule", null, new Color(0.3f, 0.25f, 0.16f, 0.45f)), new(Anchors.TopLeft, 24, -296, 522, 2));
        Kit.Label(dossier, "RecordLabel", "pg.record", 15, PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -312, 400, 24), heavy: true);
        // The number of lines is the length of _record, and FillRecord writes each by its fixed
        // index; a new line needs both changed. They are 36 apart, so the fifth lies at -344 - 144
        // = -488.
        for (int i = 0; i < _record.Length; i++)
            _record[i] = Line(dossier, "Record" + i, 18, PaperInk, TextAlign.MiddleLeft, new(Anchors.TopLeft, 24, -344 - 36 * i, 520, 30));
    }

    private void BuildStreak(UiRect page)
    {
        _streakTitle = Title(page, "StreakTitle", 22, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -26, 620, 34));
        // A slot is placed by its centre: 683 less half of its width of 118 is 624, the left edge
        // of the title above.
        for (int i = 0; i < _days.Length; i++)
            _days[i] = new Slot(page, "Day" + i, new(Anchors.TopLeft, 683 + 126 * i, -142, 118, 146), 70f);
        // Made with ClaimButton, so that Enter can press it as well as a click.
        _streakClaim = ClaimButton(page, "StreakClaim", "ui.claim", new(Anchors.TopLeft, 624, -228, 260, 60), 22,
            () => Claim(progress => progress.ClaimStreak(), Loc.Get("hq.streak.short")));
    }

    private void BuildEmblems(UiRect page)
    {
        Kit.Title(page, "EmblemTitle", "hq.emblem", 22, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -306, 500, 34));
        for (int i = 0; i < _emblems.Length; i++)
        {
            // A local of the loop body, so each button's handler keeps its own emblem.
            string id = Progression.Emblems[i];
            TouchButton button = Kit.CardButton(page, "Emblem" + i, new(Anchors.TopLeft, 624 + 126 * i, -346, 112, 112), UISkin.CardPlate);
            button.Clicked += () => ChooseEmblem(id);
            Targets.Add(button);

            UiImage mark = Glow(button.Face, "Mark", new(Anchors.Middle, 0, 0, 150, 150));
            // Glow creates it transparent; the colour is given once here, and afterwards only the
            // object is switched on or off.
            mark.Color = new Color(1f, 0.7f, 0.25f, 0.9f);
            _emblems[i] = (Icon(button.Face, "Icon", EmblemIcon(id), new(Anchors.Middle, 0, 0, 90, 90)), mark,
                Icon(button.Face, "Lock", UISkin.Icon("lock"), new(Anchors.BottomRight, -4, 4, 44, 44)));
        }
        Kit.Label(page, "EmblemHint", "hq.emblem.tap", 15, Theme.InkDim, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -474, 880, 26));
    }

    /// <summary>
    /// The star has a sprite of its own name; the other emblems are looked up as cosmetics.
    /// </summary>
    private static Sprite? EmblemIcon(string id) => id == StarEmblem ? UISkin.Get("emblem_star") : UISkin.CosmeticIcon(id);

    // ---- showing

    private void FillProfile(Progression progress)
    {
        SetSprite(_emblem, EmblemIcon(progress.Emblem));
        SetSprite(_insignia, UISkin.RankIcon(progress.Title));
        // A refresh can come in the middle of an edit, from the minute or from a change of the
        // profile, and would otherwise overwrite what is being typed.
        if (_callsignField is { Editing: false })
        {
            Kit.SetRaw(_callsign, progress.DisplayName(Loc.Get("hq.callsign.none")));
            _callsign.Color = progress.HasCallsign ? PaperInk : NoCallsign;
        }
        FillRecord(progress);
        FillStreak(progress);
        for (int i = 0; i < _emblems.Length; i++)
        {
            string id = Progression.Emblems[i];
            bool available = progress.EmblemAvailable(id);
            // An emblem out of reach is dimmed and locked but can still be pressed; ChooseEmblem
            // then lets the profile decide.
            _emblems[i].Icon.Color = available ? Color.White : OutOfReach;
            _emblems[i].Lock.Owner.Active = !available;
            _emblems[i].Mark.Owner.Active = id == progress.Emblem;
        }

        string boosters = string.Join(Dot, progress.State.Boosters.Select(booster => $"{Names.Item(booster.Id)} x{booster.Count}"));
        // No boosters join to an empty string, which selects the text for having none.
        if (boosters.Length > 0)
            Kit.SetKey(_boosters, "hq.boosters", boosters);
        else
            Kit.SetKey(_boosters, "hq.boosters.none");
        Kit.SetKey(_footer, "pg.foot.profile");
    }

    private void FillRecord(Progression progress)
    {
        ProgressState state = progress.State;
        Kit.SetRaw(_rank, Names.Rank(progress.Title) + Dot + Loc.F("pg.level", state.Level));
        _xp.Set(ResultScreen.Frac(state.Xp, state.Level), instant: false);
        // At the highest level there is no next one to count towards, so the line says that
        // instead.
        if (state.Level < MetaCatalog.MaxLevel)
            Kit.SetKey(_xpLine, "pg.xpto", state.Xp.ToString("N0"), progress.XpToNext.ToString("N0"), state.Level + 1);
        else
            Kit.SetKey(_xpLine, "pg.maxlevel");

        Kit.SetKey(_record[0], "hq.record.wins", progress.Stat(MetaStat.MatchesWon), progress.Stat(MetaStat.MatchesPlayed));
        Kit.SetKey(_record[1], "hq.record.kills", progress.Stat(MetaStat.UnitsDestroyed).ToString("N0"));
        Kit.SetKey(_record[2], "hq.record.built", progress.Stat(MetaStat.BuildingsBuilt).ToString("N0"));
        Kit.SetKey(_record[3], "hq.record.days", progress.Stat(MetaStat.DaysPlayed));
        Kit.SetKey(_record[4], "hq.record.xp", state.TotalXp.ToString("N0"));
    }

    private void FillStreak(Progression progress)
    {
        // The first day of the week that holds the next one: for day 10, 10 - 9 % 7 = 8, so days 8
        // to 14 are shown; day 7 still gives 1.
        int next = progress.StreakNext, first = next - (next - 1) % StreakDays;
        bool claimable = progress.StreakClaimable;
        Kit.SetKey(_streakTitle, "hq.streak", next);
        for (int i = 0; i < _days.Length; i++)
        {
            int day = first + i;
            bool due = day == next && claimable;
            Reward[] rewards = MetaCatalog.StreakReward(day);
            // The slot has room for one reward: the last chest after the first reward if there is
            // one, or else the first. There must be at least one, as rewards[0] is read in any
            // case.
            Reward shown = rewards.Skip(1).LastOrDefault(reward => reward.Kind == RewardKind.Chest, rewards[0]);
            Slot slot = _days[i];
            // With day 10 claimable, 8 and 9 are ticked and 10 glows; with nothing to claim, 10 is
            // ticked too.
            slot.Show(shown, glow: due ? 0.55f : 0f, ticked: day <= next && !due);
            // The plus tells that the day gives more than the one reward shown.
            Kit.SetRaw(slot.Amount, AmountOf(shown) + (rewards.Length > 1 ? " +" : ""));
            Kit.SetKey(slot.Top, "hq.day", day);
            slot.Top.Color = due ? Theme.Signal : Theme.InkDim;
        }
        SetClaim(_streakClaim, claimable, claimable ? "ui.claim" : "hq.streak.tomorrow");
    }

    // ---- changing

    public void TypeCallsignForTest(string text)
    {
        _callsignField?.Begin(_progress?.State.Callsign, "");
        _callsignField?.Type(text);
    }

    private void OnEditPressed()
    {
        if (_progress == null || _callsignField == null)
            return;
        // A second press saves. The caption goes back in the handler for the typed name, not here.
        if (_callsignField.Editing)
        {
            _callsignField.Finish(accept: true);
            return;
        }
        Kit.Caption(_edit, "hq.save");
        Kit.SetKey(_callsignHint, "hq.callsign.hint");
        // The text may still have the paler colour for a missing name, and a refresh does not
        // touch it during the edit.
        _callsign.Color = PaperInk;
        _callsignField.Begin(_progress.State.Callsign, Loc.Get("hq.callsign.placeholder"));
    }

    private void OnCallsignTyped(string text)
    {
        // Comes before the check for a profile, so that the button leaves its saving state in
        // either case.
        Kit.Caption(_edit, "hq.edit");
        if (_progress == null)
            return;
        bool accepted = _progress.SetCallsign(text);
        Cue(accepted ? SoundId.UiConfirm : SoundId.UiError);
        // Stays until the next edit begins, because filling the page does not write the hint.
        Kit.SetKey(_callsignHint, accepted ? "hq.callsign.saved" : "hq.callsign.short");
        Refresh();
    }

    private void ChooseEmblem(string id)
    {
        if (_progress == null)
            return;
        // Refusal changes nothing but the sound; the refresh then draws the mark from the
        // profile's own emblem.
        Cue(_progress.SetEmblem(id) ? SoundId.UiConfirm : SoundId.UiError);
        Refresh();
    }
}
