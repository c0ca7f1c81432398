/*
 * Builds two panels at the upper left in the constructor and afterwards changes only two labels in
 * them. SetRound and SetDifficulty just store their values, so the round line on screen stays as
 * it was until ShowRound puts it together again. ShowNextStep writes its own label at once and
 * depends on neither.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>At the upper left: which round is played against whom, and below it the next step towards a complete base.</summary>
public sealed class TitleChip
{
    private readonly UiText _roundText, _nextStep;

    private GameBootstrap.RoundState _state;
    private int _round = 1;
    private AIDifficulty? _difficulty = AIDifficulty.Medium;

    public TitleChip(HudPieces pieces)
    {
        UiRect chip = pieces.Panel(pieces.Root, "TitleChip", pieces.PanelSprite, UIFactory.PanelFill, new(Anchors.TopLeft, 24f, -20f, 300f, 62f)).Rect;
        pieces.Panel(chip, "AccentBar", pieces.ButtonSprite, UIFactory.Accent, new(Anchors.Left, 13f, 0f, 7f, 38f));
        pieces.Text(chip, "Title", "DROVNIK", 21, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperLeft, new(Anchors.TopLeft, 30f, -8f, 260f, 26f));
        _roundText = pieces.Text(chip, "Round", L("hud.round", 1), 13, FontStyle.Bold, UIFactory.TextSecondary, TextAlign.UpperLeft, new(Anchors.TopLeft, 31f, -34f, 260f, 20f));

        UiRect objective = pieces.Panel(pieces.Root, "ObjectiveChip", pieces.PanelSprite, UIFactory.PanelFill, new(Anchors.TopLeft, 24f, -88f, 300f, 28f)).Rect;
        _nextStep = pieces.Text(objective, "Objective", "", 14, FontStyle.Bold, UIFactory.Accent, TextAlign.MiddleLeft, new(Anchors.Left, 14f, 0f, 280f, 20f));
    }

    public void SetRound(GameBootstrap.RoundState state, int round) => (_state, _round) = (state, round);
    public void SetDifficulty(AIDifficulty? level) => _difficulty = level;
    public void ShowNextStep(string text) => Say(_nextStep, text);

    /// <param name="army">The player's; null before there is a base.</param>
    public void ShowRound(Army? army)
    {
        // A finished round shows fixed words without a number; the other states show the stored
        // round.
        string head = _state == GameBootstrap.RoundState.Over ? L("hud.round.over") : L("hud.round", _round);
        // A missing army or difficulty drops its piece together with the separator before it, so
        // no stray dot or gap is left behind.
        string own = army is { } known ? Dot + Names.ArmyShort(known) : "";
        string rivals = _difficulty is { } level ? "  " + L("hud.vs", Names.Difficulty(level)) : "";
        Say(_roundText, head + own + rivals);
        // The accent colour marks every state in which play is not running, the finished one
        // included.
        _roundText.Color = _state == GameBootstrap.RoundState.Running ? UIFactory.TextSecondary : UIFactory.Accent;
    }
}
