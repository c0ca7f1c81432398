using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>What stands along the top: round, next step, power, armies, credits, warnings and news.</summary>
public sealed partial class RTSUIManager
{
    private const float IntroSeconds = 11f;

    public static readonly Color CreditGold = new(1f, 0.807f, 0.329f);
    /// <summary>For the place on the map where something of the player's is in danger.</summary>
    public static readonly Color AlertPing = new Color32(255, 86, 64);

    private TitleChip _title = null!;
    private StatusStrip _status = null!;
    private HintLine _hint = null!;
    private string _nextStep = "";

    private void BuildHint()
    {
        UiImage panel = _pieces.Panel(_hudRoot, "HintPanel", _pieces.PanelSprite, UIFactory.PanelFill, new(Anchors.Top, 0f, -26f, 720f, 74f));
        UiText text = _pieces.Text(panel.Rect, "Hint", "", 16, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.MiddleCenter, new(Anchors.Middle, 0f, 0f, 700f, 70f), fit: true);
        Kit.SetKey(text, "hud.hint.intro"); // read only after the menus, where the language may change
        _hint = new HintLine(panel, text, IntroSeconds);
        _pieces.LetThrough(panel.Rect);
    }

    // ---- round

    public void SetRoundState(GameBootstrap.RoundState state, int roundNumber)
    {
        _title.SetRound(state, roundNumber);
        if (state == GameBootstrap.RoundState.Running)
        {
            Alerts.SetTeam(_team);
            ToldToHold = [];
        }
        else if (state == GameBootstrap.RoundState.Over)
        {
            _hint.Hide();
        }
        RefreshRoundLine();
    }

    /// <param name="level">Of the machine sides; null when only people play.</param>
    public void SetDifficulty(AIDifficulty? level)
    {
        _title.SetDifficulty(level);
        RefreshRoundLine();
    }

    private void RefreshRoundLine() => _title.ShowRound(_buildings?.ArmyOf(_team));

    // ---- base

    private void RefreshBase()
    {
        _baseChanged = false;
        if (_buildings != null)
            _status.ShowPower(_buildings, _team);
        RefreshDeck();
        RefreshCredits();
        RefreshRoundLine();
        Minimap.SetRevealHostiles(TechTree.HasRadar(_buildings, _team));
        RefreshNextStep();
        if (_selectedBuilding is { IsAlive: false })
            SetSelectedBuilding(null);
        else
            RefreshSelectedBuilding();
    }

    /// <summary>Asked for often: who loses his last dozer needs another hint, though no building has changed.</summary>
    private void RefreshNextStep()
    {
        string step = TechTree.NextStep(_buildings, _team, _units);
        if (step == _nextStep)
            return;
        _nextStep = step;
        _title.ShowNextStep(step);
        _deckChanged = true;
    }

    // ---- armies

    /// <param name="hostile">Those alive; with fog only those in sight are shown.</param>
    private void ShowCounts(int allied, int hostile)
    {
        bool fog = _fog is { Active: true };
        if (fog && _units != null)
            hostile = VisibleHostiles();
        _status.ShowArmies(allied, hostile, fog);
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
            _status.ShowCredits(_economy.Credits(_team));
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

    public void NoteIncome() => _status.NoteIncome();

    // ---- news

    public string HintText => _hint.Text;

    /// <summary>Shows a line for a few seconds; an empty text shows nothing, and so does any while the overlay is hidden.</summary>
    public void Flash(string message) => Flash(message, UIFactory.TextPrimary);

    /// <inheritdoc cref="Flash(string)"/>
    public void Flash(string message, Color colour)
    {
        if (IsShown && !string.IsNullOrEmpty(message))
            _hint.Show(Names.Status(message), colour);
    }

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
