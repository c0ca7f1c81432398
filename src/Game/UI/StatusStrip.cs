/*
 * Draws the strip with power, unit counts and credits, and a warning panel beneath it while more
 * power is used than produced. The Show methods take fresh numbers and write them out; ShowPower
 * also sounds the alarm when a shortage begins. NoteIncome only starts the flash of the credits,
 * and Tick must be called regularly to let it fade.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>At the upper right: power, armies and credits, and below them a warning while power is short.</summary>
public sealed class StatusStrip
{
    /// <summary>
    /// How long one flash lasts, and the least time between two chimes, in seconds.
    /// </summary>
    private const float CreditsFlashSeconds = 0.6f, IncomeChimeGap = 2.2f;

    private readonly UiText _powerText, _warningText, _armyText, _hostileText, _creditsText;
    private readonly UiImage _powerIcon, _warning;
    private readonly Bar _powerBar;

    /// <summary>
    /// No count is -1, so the first call of ShowArmies writes the text. Fog is part of the
    /// comparison because zero reads differently with and without it.
    /// </summary>
    private (int Count, bool Fog) _hostileShown = (-1, false);
    private float _creditsFlash;
    /// <summary>
    /// Far in the past, so that the first income chimes even when the clock has just started.
    /// </summary>
    private double _lastIncomeChime = -99;

    public StatusStrip(HudPieces pieces)
    {
        UiRect strip = pieces.Panel(pieces.Root, "StatusStrip", pieces.PanelSprite, UIFactory.PanelFill, new(Anchors.TopRight, -24f, -20f, 410f, 62f)).Rect;
        UiText Figure(string name, string text, int size, Color colour, TextAlign align, Spot spot) =>
            pieces.Text(strip, name, text, size, FontStyle.Bold, colour, align, spot);

        _powerIcon = pieces.Panel(strip, "PowerIcon", UIIcons.Power, UIFactory.Accent, new(Anchors.TopLeft, 14f, -11f, 20f, 20f));
        _powerText = Figure("Power", "0 / 0", 19, UIFactory.TextPrimary, TextAlign.UpperLeft, new(Anchors.TopLeft, 38f, -11f, 96f, 22f));
        _powerBar = pieces.Gauge(strip, "PowerTrack", new(Anchors.TopLeft, 14f, -39f, 112f, 7f));
        pieces.Panel(strip, "Divider", pieces.ButtonSprite, Color.White.WithAlpha(0.12f), new(Anchors.Left, 142f, 0f, 2f, 36f));

        pieces.Panel(strip, "ArmyIcon", UIIcons.Army, UIFactory.TeamBlue, new(Anchors.TopLeft, 160f, -12f, 18f, 18f));
        _armyText = Figure("Army", "0", 19, UIFactory.TextPrimary, TextAlign.UpperLeft, new(Anchors.TopLeft, 182f, -11f, 60f, 22f));
        pieces.Panel(strip, "FoeIcon", UIIcons.Hostile, UIFactory.HostileRed, new(Anchors.TopLeft, 160f, -36f, 18f, 18f));
        _hostileText = Figure("Hostiles", "0", 19, UIFactory.HostileRed, TextAlign.UpperLeft, new(Anchors.TopLeft, 182f, -35f, 60f, 22f));
        pieces.Panel(strip, "Divider2", pieces.ButtonSprite, Color.White.WithAlpha(0.12f), new(Anchors.Left, 246f, 0f, 2f, 36f));

        UiImage creditsIcon = pieces.Panel(strip, "CreditsIcon", UIIcons.Credits, RTSUIManager.CreditGold, new(Anchors.Left, 262f, 0f, 22f, 22f));
        _creditsText = Figure("Credits", "0", 24, RTSUIManager.CreditGold, TextAlign.MiddleLeft, new(Anchors.Left, 290f, 0f, 114f, 28f));

        _warning = pieces.Panel(pieces.Root, "PowerWarning", pieces.PanelSprite, new Color(0.34f, 0.09f, 0.07f, 0.94f), new(Anchors.TopRight, -24f, -88f, 410f, 34f));
        pieces.Panel(_warning.Rect, "Icon", UIIcons.Power, Color.White, new(Anchors.Left, 12f, 0f, 18f, 18f));
        _warningText = pieces.Text(_warning.Rect, "Text", L("hud.lowpower"), 16, FontStyle.Bold, Color.White, TextAlign.MiddleLeft, new(Anchors.Left, 36f, 0f, 366f, 22f));
        // ShowPower reads this state to recognise a new shortage, so it has to start hidden.
        _warning.Owner.Active = false;

        if (!UISkin.Rendered)
            return;
        HudPieces.PaintIcon(_powerIcon, "power", 26f);
        HudPieces.PaintIcon(creditsIcon, "credits", 34f);
    }

    /// <summary>The player's living units, as shown.</summary>
    public int Allied { get; private set; }

    public void ShowPower(BuildingRegistry buildings, Team team)
    {
        int produced = buildings.PowerProduced(team), used = buildings.PowerUsed(team);
        // Using exactly what is produced isn't a shortage: 100 of 100 fills the bar without a
        // warning.
        bool tooLittle = used > produced;
        // Without production there is nothing to divide by: the bar is full if anything is used
        // and empty if not. Otherwise 50 of 200 gives 0.25, and a shortage is held at 1.
        float share = produced < 1 ? used > 0 ? 1f : 0f : Numbers.Clamp01((float)used / produced);
        Say(_powerText, $"{used} / {produced}");
        _powerText.Color = tooLittle ? UIFactory.HostileRed : UIFactory.TextPrimary;
        _powerIcon.Color = tooLittle ? UIFactory.HostileRed : UIFactory.Accent;
        _powerBar.Set(share, instant: true);
        // Red in a shortage, the accent colour as a notice beforehand, green below that: 90 of 100
        // gives the accent, 70 of 100 green.
        _powerBar.FillImage.Color = tooLittle ? UIFactory.HostileRed : share > 0.8f ? UIFactory.Accent : UIFactory.SelectionGreen;

        if (tooLittle)
        {
            // The panel still shows the state of the last call, so the alarm sounds once for each
            // shortage. It may only be switched after this check.
            if (!_warning.Owner.Active)
                AudioDirector.CueFlat(SoundId.PowerAlarm, 0.85f);
            // With nothing stalled yet, the text gives advice or a plain warning; one stalled
            // building has its own wording, and more are counted.
            Say(_warningText, buildings.StalledCount(team) switch
            {
                0 => L(buildings.NeedsPowerPlant(team) ? "hud.power.build" : "hud.lowpower"),
                1 => L("hud.power.offline.one"),
                int stalled => L("hud.power.offline.many", stalled),
            });
        }
        _warning.Owner.Active = tooLittle;
    }

    /// <param name="fog">Whether <paramref name="hostile"/> counts only those in sight.</param>
    public void ShowArmies(int allied, int hostile, bool fog)
    {
        // Allied starts at 0 and the constructor wrote "0", so a first call with 0 has nothing to
        // write.
        if (allied != Allied)
            Say(_armyText, allied.ToString());
        if ((hostile, fog) != _hostileShown)
        {
            // In fog, zero means only that none is in sight, so a dash stands there instead of a
            // claim that none is left.
            Say(_hostileText, hostile == 0 && fog ? "-" : hostile.ToString());
            // Green is kept for a zero without fog; a zero in fog gets the secondary colour.
            _hostileText.Color = hostile > 0 ? UIFactory.HostileRed : fog ? UIFactory.TextSecondary : UIFactory.SelectionGreen;
        }
        (Allied, _hostileShown) = (allied, (hostile, fog));
    }

    public void ShowCredits(int credits) => Say(_creditsText, Economy.Format(credits));

    /// <summary>The credits flash at every income; the chime sounds once in a while.</summary>
    public void NoteIncome()
    {
        _creditsFlash = CreditsFlashSeconds;
        // The time is noted only when the chime does sound. Were it noted at every income, a
        // steady flow would keep putting the chime off.
        if (Time.UnscaledNow - _lastIncomeChime < IncomeChimeGap)
            return;
        _lastIncomeChime = Time.UnscaledNow;
        AudioDirector.CueFlat(SoundId.Credits, 0.55f);
    }

    public void Tick(float dt)
    {
        // The tick that ends the flash still runs to the end with a strength of 0, which restores
        // scale 1 and the gold, so nothing is left to do here.
        if (_creditsFlash <= 0f)
            return;
        _creditsFlash -= dt;
        // Falls from 1 to 0. With 0.3 seconds left it is 0.5: the scale is 1 + 0.28 * 0.25 = 1.07,
        // and the colour lies halfway between gold and white.
        float strength = Numbers.Clamp01(_creditsFlash / CreditsFlashSeconds);
        _creditsText.Rect.Scale = new Vector2(1f + 0.28f * strength * strength);
        _creditsText.Color = Color.Lerp(RTSUIManager.CreditGold, Color.White, strength);
    }
}
