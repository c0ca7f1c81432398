/*
 * Lays out a card for each entry of Modes, with buttons for the local network and for going back
 * below them. Whether a card is usable is settled once, in Build, from the mode's own flags and
 * the online setting, and then handed to both its look and its click handler. A card that isn't
 * usable still takes clicks, but answers with an error sound and raises no event.
 */
namespace Drovnik;

/// <summary>The choice of how to play.</summary>
public sealed class PlayScreen : ModalScreen
{
    private const float CardWidth = 292f, CardHeight = 520f, CardGap = 18f;

    private static readonly Color DimmedIcon = new(0.45f, 0.45f, 0.42f, 0.8f);

    private TouchButton _back = null!;

    /// <summary>
    /// Lan has no entry in Modes; it is raised by its own button under the cards.
    /// </summary>
    public enum Mode { VsAi, Quick, Create, Join, Ranked, Lan }

    /// <summary>What a mode's card shows.</summary>
    /// <param name="Key">Of its name; the card's other texts add to it.</param>
    /// <param name="Art">The painted icon that takes the drawn one's place where there is one.</param>
    /// <param name="Locked">Not open yet.</param>
    public readonly record struct ModeDef(Mode Mode, string Key, Sprite Icon, string Art, Color Tint, bool Locked = false, bool Online = true);

    /// <summary>
    /// Each read makes a new array, so Build keeps one in a local. The order here is the order of
    /// the cards from left to right.
    /// </summary>
    public static ModeDef[] Modes =>
    [
        new(Mode.VsAi, "play.ai", UIIcons.Army, "play", Theme.Good, Online: false),
        new(Mode.Quick, "play.quick", UIIcons.Power, "radio", Theme.Signal),
        new(Mode.Create, "play.create", UIIcons.Rally, "pass", Theme.Ally),
        new(Mode.Join, "play.join", UIIcons.SelectAll, "map", Theme.Ally),
        new(Mode.Ranked, "play.ranked", UIIcons.Supply, "trophy", Theme.Warn, Locked: true),
    ];

    public event Action<Mode>? ModeChosen;
    public event Action? BackRequested;

    protected override bool UsesBackdrop => true;

    /// <param name="onlineConfigured">Whether this build can play online at all.</param>
    public void Build(bool onlineConfigured)
    {
        BuildShell("Play", 240, 0.8f);
        BuildHeader(onlineConfigured);

        ModeDef[] modes = Modes;
        for (int i = 0; i < modes.Length; i++)
        {
            // Centres the row whatever its length. Five cards at a step of 292 + 18 = 310 sit at
            // -620, -310, 0, 310 and 620.
            float x = (i - (modes.Length - 1) / 2f) * (CardWidth + CardGap);
            // A locked mode is never usable. Without online play only the modes marked Online:
            // false remain, which leaves the battle against the AI.
            BuildCard(modes[i], !modes[i].Locked && (onlineConfigured || !modes[i].Online), new(Anchors.Middle, x, 20, CardWidth, CardHeight));
        }

        // The local network needs no online services, so this button ignores onlineConfigured.
        Targets.Add(Kit.Button(Safe, "Lan", "play.lan", Kit.Tone.Secondary, new(Anchors.Bottom, 0, 40, 360, 72), 22, () => ModeChosen?.Invoke(Mode.Lan)));
        _back = Kit.Button(Safe, "Back", "ui.back", Kit.Tone.Secondary, new(Anchors.BottomLeft, 24, 40, 220, 72), 22, () => BackRequested?.Invoke());
        Targets.Add(_back);
    }

    private void BuildHeader(bool onlineConfigured)
    {
        UiRect header = Kit.Card(Safe, "Header", new(Anchors.Top, 0, -18, 1552, 88), Theme.Surface).Rect;
        Kit.Stripe(header, Theme.Signal, vertical: true, 6f);
        Kit.Title(header, "Title", "play.title", 40, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.Left, 34, 4, 600, 60));
        Kit.Label(header, "Note", onlineConfigured ? "play.online.ready" : "play.online.off", 15, onlineConfigured ? Theme.Good : Theme.InkDim,
            TextAlign.MiddleRight, new(Anchors.Right, -24, 0, 700, 40));
    }

    private void BuildCard(ModeDef mode, bool usable, Spot spot)
    {
        TouchButton card = Kit.CardButton(Safe, mode.Mode.ToString(), spot);
        // The handler keeps the usable value it was built with; a later change of the online
        // setting wouldn't reach it.
        card.Clicked += () => Choose(mode.Mode, usable);
        Targets.Add(card);

        UiRect face = card.Face;
        float width = spot.Width;
        // The icon handed back here is kept so that Lock can dim it.
        Kit.IconWell(face, "Window", UISkin.Icon(mode.Art), mode.Icon, out UiImage icon, mode.Tint.WithAlpha(0.9f), new(Anchors.Top, 0, -16, width - 34, 158), 0.86f);
        Kit.Panel(face, "Stripe", usable ? mode.Tint : Theme.Disabled, Kit.PillSprite, new(Anchors.Top, 0, -182, width * 0.42f, 5));
        Kit.Title(face, "Name", mode.Key, 28, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Top, 0, -196, width - 30, 40));
        // The texts hang on the mode's key: "play.ai" needs "play.ai.desc", "play.ai.rating" and
        // "play.ai.rewards" as well.
        UiText description = Kit.Label(face, "Desc", mode.Key + ".desc", 15, Theme.InkDim, TextAlign.UpperCenter,
            new(Anchors.Top, 0, -244, width - 44, 160), wrap: true);
        description.LineSpacing = 1.15f;
        Tag(face, "Rating", mode.Key + ".rating", mode.Locked ? Theme.Warn : Theme.InkDim, new(Anchors.Bottom, 0, 86, width - 24, 30));
        Tag(face, "Rewards", mode.Key + ".rewards", Theme.Signal, new(Anchors.Bottom, 0, 48, width - 24, 30));
        // Being locked is the reason given first: a ranked card says it is coming soon even when
        // online play is missing too.
        if (!usable)
            Lock(face, icon, mode.Locked ? "ui.soon" : "play.needs.online");
    }

    /// <summary>
    /// Runs after the rest of the card is built, so that the padlock and the pill are added over
    /// the icon and the texts.
    /// </summary>
    private static void Lock(UiRect face, UiImage icon, string reason)
    {
        icon.Color = DimmedIcon;
        // Without a painted padlock, the dimmed icon and the pill with its reason have to tell it
        // alone.
        if (UISkin.Icon("lock") is { } padlock)
            Kit.Place(UISkin.IconImage(face, "Padlock", padlock), new(Anchors.Top, 0, -40, 96, 96));
        UiImage pill = Kit.Panel(face, "Locked", Theme.Backdrop.WithAlpha(0.85f), Kit.PillSprite, new(Anchors.Bottom, 0, 8, 200, 34));
        if (UISkin.Rendered)
            UISkin.Apply(pill, UISkin.Inset, untinted: true);
        Tag(pill.Rect, "Text", reason, Theme.Warn, null);
    }

    private static void Tag(UiRect parent, string name, string key, Color colour, Spot? spot) =>
        Kit.Label(parent, name, key, 15, colour, TextAlign.MiddleCenter, spot, heavy: true);

    /// <summary>
    /// The sound comes before the event, so it is cued even if a listener leaves this screen at
    /// once.
    /// </summary>
    private void Choose(Mode mode, bool usable)
    {
        AudioDirector.CueFlat(usable ? SoundId.UiConfirm : SoundId.UiError, 1f);
        if (usable)
            ModeChosen?.Invoke(mode);
    }

    protected override void OnStepBack() => _back.Click();
    /// <summary>
    /// Build adds the cards before the other buttons, so changing the order in which it fills
    /// Targets can change what confirm presses. A target that isn't a button is ignored.
    /// </summary>
    protected override void OnConfirm() => (Targets[0] as TouchButton)?.Click();
}
