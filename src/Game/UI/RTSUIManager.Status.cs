namespace Drovnik;

/// <summary>What stands along the top: round, next step, power, armies, credits, warnings and news.</summary>
public sealed partial class RTSUIManager
{
    private const float CreditsFlashSeconds = 0.6f, IncomeChimeGap = 2.2f, IntroSeconds = 11f;

    public static readonly Color CreditGold = new(1f, 0.807f, 0.329f);
    /// <summary>For the place on the map where something of the player's is in danger.</summary>
    public static readonly Color AlertPing = new Color32(255, 86, 64);

    private UiText _roundText = null!, _objective = null!;
    private UiText _powerText = null!, _powerWarning = null!;
    private UiImage _powerIcon = null!, _powerWarningPanel = null!;
    private Bar _powerBar = null!;
    private UiText _armyText = null!, _hostileText = null!, _creditsText = null!;
    private UiImage _creditsIcon = null!;
    private HintLine _hint = null!;

    private GameBootstrap.RoundState _roundState;
    private int _round = 1;
    private AIDifficulty _difficulty = AIDifficulty.Medium;
    private int _alliedShown;
    private (int Count, bool Fog) _hostileShown = (-1, false);
    private float _creditsFlash;
    private double _lastIncomeChime = -99;

    private void BuildTitle()
    {
        UiRect chip = Panel(_hudRoot, "TitleChip", _panelSprite, UIFactory.PanelFill, Anchors.TopLeft, 24f, -20f, 300f, 62f).Rect;
        Panel(chip, "AccentBar", _buttonSprite, UIFactory.Accent, Anchors.Left, 13f, 0f, 7f, 38f);
        HudText(chip, "Title", "DROVNIK", 21, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperLeft, Anchors.TopLeft, 30f, -8f, 260f, 26f);
        _roundText = HudText(chip, "Round", L("hud.round", 1), 13, FontStyle.Bold, UIFactory.TextSecondary, TextAlign.UpperLeft, Anchors.TopLeft, 31f, -34f, 260f, 20f);

        UiRect objective = Panel(_hudRoot, "ObjectiveChip", _panelSprite, UIFactory.PanelFill, Anchors.TopLeft, 24f, -88f, 300f, 28f).Rect;
        _objective = HudText(objective, "Objective", "", 14, FontStyle.Bold, UIFactory.Accent, TextAlign.MiddleLeft, Anchors.Left, 14f, 0f, 280f, 20f);
    }

    private void BuildStatusStrip()
    {
        UiRect strip = Panel(_hudRoot, "StatusStrip", _panelSprite, UIFactory.PanelFill, Anchors.TopRight, -24f, -20f, 410f, 62f).Rect;
        UiText Figure(string name, string text, int size, Color colour, TextAlign align, Vector2 anchor, float x, float y, float width, float height) =>
            HudText(strip, name, text, size, FontStyle.Bold, colour, align, anchor, x, y, width, height);

        _powerIcon = Panel(strip, "PowerIcon", UIIcons.Power, UIFactory.Accent, Anchors.TopLeft, 14f, -11f, 20f, 20f);
        _powerText = Figure("Power", "0 / 0", 19, UIFactory.TextPrimary, TextAlign.UpperLeft, Anchors.TopLeft, 38f, -11f, 96f, 22f);
        _powerBar = Gauge(strip, "PowerTrack", Anchors.TopLeft, 14f, -39f, 112f, 7f);
        Panel(strip, "Divider", _buttonSprite, Color.White.WithAlpha(0.12f), Anchors.Left, 142f, 0f, 2f, 36f);

        Panel(strip, "ArmyIcon", UIIcons.Army, UIFactory.TeamBlue, Anchors.TopLeft, 160f, -12f, 18f, 18f);
        _armyText = Figure("Army", "0", 19, UIFactory.TextPrimary, TextAlign.UpperLeft, Anchors.TopLeft, 182f, -11f, 60f, 22f);
        Panel(strip, "FoeIcon", UIIcons.Hostile, UIFactory.HostileRed, Anchors.TopLeft, 160f, -36f, 18f, 18f);
        _hostileText = Figure("Hostiles", "0", 19, UIFactory.HostileRed, TextAlign.UpperLeft, Anchors.TopLeft, 182f, -35f, 60f, 22f);
        Panel(strip, "Divider2", _buttonSprite, Color.White.WithAlpha(0.12f), Anchors.Left, 246f, 0f, 2f, 36f);

        _creditsIcon = Panel(strip, "CreditsIcon", UIIcons.Credits, CreditGold, Anchors.Left, 262f, 0f, 22f, 22f);
        _creditsText = Figure("Credits", "0", 24, CreditGold, TextAlign.MiddleLeft, Anchors.Left, 290f, 0f, 114f, 28f);

        _powerWarningPanel = Panel(_hudRoot, "PowerWarning", _panelSprite, new Color(0.34f, 0.09f, 0.07f, 0.94f), Anchors.TopRight, -24f, -88f, 410f, 34f);
        Panel(_powerWarningPanel.Rect, "Icon", UIIcons.Power, Color.White, Anchors.Left, 12f, 0f, 18f, 18f);
        _powerWarning = HudText(_powerWarningPanel.Rect, "Text", L("hud.lowpower"), 16, FontStyle.Bold, Color.White, TextAlign.MiddleLeft, Anchors.Left, 36f, 0f, 366f, 22f);
        _powerWarningPanel.Owner.Active = false;
    }

    private void BuildHint()
    {
        UiImage panel = Panel(_hudRoot, "HintPanel", _panelSprite, UIFactory.PanelFill, Anchors.Top, 0f, -26f, 720f, 74f);
        UiText text = HudText(panel.Rect, "Hint", L("hud.hint.intro"), 16, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.MiddleCenter, Anchors.Middle, 0f, 0f, 700f, 70f);
        _hint = new HintLine(panel, text, IntroSeconds);
        _panels.Remove(panel.Rect); // it comes and goes by itself, also under a click
    }

    // ---- round

    public void SetRoundState(GameBootstrap.RoundState state, int roundNumber)
    {
        (_roundState, _round) = (state, roundNumber);
        if (state == GameBootstrap.RoundState.Running)
        {
            Alerts.SetTeam(_team);
            _toldToHold.Clear();
        }
        RefreshRoundLine();
    }

    public void SetDifficulty(AIDifficulty level)
    {
        _difficulty = level;
        RefreshRoundLine();
    }

    private void RefreshRoundLine()
    {
        string head = _roundState == GameBootstrap.RoundState.Over ? L("hud.round.over") : L("hud.round", _round);
        string army = _buildings == null ? "" : Dot + Names.ArmyShort(_buildings.ArmyOf(_team));
        Say(_roundText, $"{head}{army}  {L("hud.vs", Names.Difficulty(_difficulty))}");
        _roundText.Color = _roundState == GameBootstrap.RoundState.Running ? UIFactory.TextSecondary : UIFactory.Accent;
    }

    // ---- base

    private void RefreshBase()
    {
        _baseChanged = false;
        RefreshPower();
        RefreshDeck();
        RefreshCredits();
        RefreshRoundLine();
        Minimap.SetRevealHostiles(TechTree.HasRadar(_buildings, _team));
        Say(_objective, TechTree.NextStep(_buildings, _team, _units));
        if (_selectedBuilding is { IsAlive: false })
            SetSelectedBuilding(null);
        else
            RefreshSelectedBuilding();
    }

    private void RefreshPower()
    {
        if (_buildings == null)
            return;
        int produced = _buildings.PowerProduced(_team), used = _buildings.PowerUsed(_team);
        bool tooLittle = used > produced;
        float share = produced < 1 ? used > 0 ? 1f : 0f : Numbers.Clamp01((float)used / produced);
        Say(_powerText, $"{used} / {produced}");
        _powerText.Color = tooLittle ? UIFactory.HostileRed : UIFactory.TextPrimary;
        _powerIcon.Color = tooLittle ? UIFactory.HostileRed : UIFactory.Accent;
        _powerBar.Set(share, instant: true);
        _powerBar.FillImage.Color = tooLittle ? UIFactory.HostileRed : share > 0.8f ? UIFactory.Accent : UIFactory.SelectionGreen;

        if (tooLittle)
        {
            if (!_powerWarningPanel.Owner.Active)
                AudioDirector.CueFlat(SoundId.PowerAlarm, 0.85f);
            Say(_powerWarning, _buildings.StalledCount(_team) switch
            {
                0 => L("hud.power.build"),
                1 => L("hud.power.offline.one"),
                int stalled => L("hud.power.offline.many", stalled),
            });
        }
        _powerWarningPanel.Owner.Active = tooLittle;
    }

    // ---- armies

    /// <param name="hostile">Those alive; with fog only those in sight are shown.</param>
    private void ShowCounts(int allied, int hostile)
    {
        bool fog = _fog is { Active: true };
        if (fog && _units != null)
            hostile = VisibleHostiles();
        if (allied != _alliedShown)
            Say(_armyText, allied.ToString());
        if ((hostile, fog) != _hostileShown)
        {
            Say(_hostileText, hostile == 0 && fog ? "-" : hostile.ToString());
            _hostileText.Color = hostile > 0 ? UIFactory.HostileRed : fog ? UIFactory.TextSecondary : UIFactory.SelectionGreen;
        }
        (_alliedShown, _hostileShown) = (allied, (hostile, fog));
    }

    private int VisibleHostiles()
    {
        int seen = 0;
        IReadOnlyList<UnitController> all = _units!.All;
        for (int i = 0; i < all.Count; i++)
            if (Targeting.IsAlive(all[i]) && Teams.AreHostile(all[i].Team, _team) && _fog!.CanSee(_team, all[i].Position))
                seen++;
        return seen;
    }

    // ---- credits

    private void RefreshCredits()
    {
        _creditsChanged = false;
        if (_economy != null)
            Say(_creditsText, Economy.Format(_economy.Credits(_team)));
    }

    private void OnCreditsChanged(Team team, int delta)
    {
        if (team != _team)
            return;
        _creditsChanged = true;
        if (Mode == DeckMode.Build)
            _deckChanged = true;
    }

    private void OnDelivered(Team team, int amount, Vector3 point)
    {
        if (team == _team)
            NoteIncome();
    }

    /// <summary>The credits flash at every income; the chime sounds once in a while.</summary>
    public void NoteIncome()
    {
        _creditsFlash = CreditsFlashSeconds;
        if (Time.UnscaledNow - _lastIncomeChime < IncomeChimeGap)
            return;
        _lastIncomeChime = Time.UnscaledNow;
        AudioDirector.CueFlat(SoundId.Credits, 0.55f);
    }

    private void TickCredits(float dt)
    {
        if (_creditsFlash <= 0f)
            return;
        _creditsFlash -= dt;
        float strength = Numbers.Clamp01(_creditsFlash / CreditsFlashSeconds);
        _creditsText.Rect.Scale = new Vector2(1f + 0.28f * strength * strength);
        _creditsText.Color = Color.Lerp(CreditGold, Color.White, strength);
    }

    // ---- news

    public string HintText => _hint.Text;

    /// <summary>Shows a line for a few seconds; an empty text shows nothing.</summary>
    public void Flash(string message) => Flash(message, UIFactory.TextPrimary);

    /// <inheritdoc cref="Flash(string)"/>
    public void Flash(string message, Color colour)
    {
        if (!string.IsNullOrEmpty(message))
            _hint.Show(Names.Status(message), colour);
    }

    private void TickHint(float dt) => _hint.Tick(dt);

    private void RaiseAttackAlert()
    {
        Vector3 at = Alerts.LastPosition;
        Flash(L(Alerts.LastWasBuilding ? "hud.alert.base" : "hud.alert.units"), UIFactory.HostileRed);
        PingMinimap(at, AlertPing);
        AudioDirector.CueFlat(SoundId.Alert, 0.8f);
        Log.Info($"[Drovnik] Under-attack warning: {Alerts.LastDetail} at {at.X:F0},{at.Z:F0}");
    }

    /// <summary>False when there has been no alert in this round.</summary>
    public bool JumpToLastAlert()
    {
        if (Alerts.HasAlert)
            CameraJumpRequested?.Invoke(Alerts.LastPosition);
        return Alerts.HasAlert;
    }
}
