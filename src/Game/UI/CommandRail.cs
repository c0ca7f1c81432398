/*
 * Creates five compact buttons stacked on a panel and a sixth above them for the strike, all
 * through Add, which also records each one with the key of its label. Translate and Targets both
 * work from that record. Nothing here listens to the support powers, so ShowStrike has to be
 * called again whenever their state may have changed.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>The column of buttons at the lower left that are always there, and above it the strike, once there is a yard for it.</summary>
public sealed class CommandRail
{
    /// <summary>
    /// Step is 69, so Build sits at 24 + 4 * 69 = 300 and ends at 362, below the strike at 383.
    /// </summary>
    private const float ButtonWidth = 74f, ButtonHeight = 62f, Step = ButtonHeight + 7f, Lowest = 24f, AboveRail = 383f;

    private readonly HudPieces _pieces;
    /// <summary>
    /// Holds label keys, not translated words, so Translate can look them up anew.
    /// </summary>
    private readonly List<(CommandButton Button, string Label)> _buttons = new(6);

    public CommandRail(HudPieces pieces)
    {
        _pieces = pieces;
        pieces.Panel(pieces.Root, "Rail", pieces.PanelSprite, new Color(0.07f, 0.09f, 0.13f, 0.72f), new(Anchors.BottomLeft, 18f, 16f, 90f, 354f));
        Build = Add("BuildButton", UIIcons.Build, "hud.rail.build", Lowest + 4 * Step);
        Army = Add("SelectAllButton", UIIcons.SelectAll, "hud.rail.army", Lowest + 3 * Step);
        Box = Add("BoxSelectButton", UIIcons.Box, "hud.rail.drag", Lowest + 2 * Step);
        Clear = Add("ClearButton", UIIcons.Clear, "hud.rail.clear", Lowest + Step);
        Pause = Add("PauseButton", UIIcons.Menu, "hud.rail.pause", Lowest);
        Strike = Add("StrikeButton", UISkin.Icon("strike") ?? UIIcons.Hostile, "hud.rail.strike", AboveRail);
        // Stays in Targets while hidden, but its Contains then answers false.
        Strike.SetVisible(false);
    }

    public CommandButton Build { get; }
    public CommandButton Army { get; }
    /// <summary>Active while dragging selects.</summary>
    public CommandButton Box { get; }
    public CommandButton Clear { get; }
    public CommandButton Pause { get; }
    public CommandButton Strike { get; }

    public IEnumerable<ITouchTarget> Targets => _buttons.Select(entry => entry.Button);

    private CommandButton Add(string name, Sprite icon, string label, float y)
    {
        CommandButton button = new(_pieces.Root, name, _pieces.CardSprite, _pieces.BadgeSprite,
            new(Anchors.BottomLeft, 26f, y, ButtonWidth, ButtonHeight));
        button.SetCompact(true);
        button.SetContent(icon, L(label), null);
        _buttons.Add((button, label));
        return button;
    }

    /// <summary>Into the language of now.</summary>
    public void Translate()
    {
        foreach ((CommandButton button, string label) in _buttons)
            button.SetLabel(L(label));
    }

    /// <param name="aimed">Whether the player is choosing its target.</param>
    public void ShowStrike(SupportPowers? powers, Team team, bool aimed)
    {
        // Null powers count as no yard, which is why powers can be used freely after the return.
        bool shown = powers?.HasYard(team) == true;
        Strike.SetVisible(shown);
        if (!shown)
            return;
        bool ready = powers!.Ready(team);
        Strike.SetEnabled(ready);
        Strike.SetActive(aimed);
        // A ready strike passes -1, which hides the bar; while charging, the button is locked and
        // shows the charge.
        Strike.SetProgress(ready ? -1f : powers.Charge01(team));
    }
}
