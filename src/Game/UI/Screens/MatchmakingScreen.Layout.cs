/*
 * Builds the three views of the matchmaking screen: the search, the opponent found and the
 * failure. Each has its own group under Safe, and as they take up the same middle of the screen,
 * only one can be read at a time. The buttons do nothing but raise CancelRequested or
 * RetryRequested. The found view holds two SideCards, mirrored by their side, which are filled
 * through Show and moved through Slide. Build has to run before any of these fields is used.
 */
namespace Drovnik;

public sealed partial class MatchmakingScreen
{
    private readonly UiImage[] _rings = new UiImage[3];
    private UiRect _searchGroup = null!, _foundGroup = null!, _failGroup = null!;
    private UiImage _core = null!, _vs = null!;
    private UiText _elapsed = null!, _status = null!, _count = null!, _failReason = null!;
    private SideCard _you = null!, _them = null!;
    private TouchButton _cancel = null!, _retry = null!, _back = null!;

    public void Build()
    {
        BuildShell("Matchmaking", 250, 0.9f);
        // The assignment inside the call stores the group and hands the same one to the builder.
        BuildSearch(_searchGroup = Kit.Rect(Safe, "Search"));
        BuildFound(_foundGroup = Kit.Rect(Safe, "Found"));
        BuildFail(_failGroup = Kit.Rect(Safe, "Fail"));
    }

    private void BuildSearch(UiRect group)
    {
        // All rings start with the same size, place and colour, so they look like one until
        // something scales or fades them apart.
        for (int i = 0; i < _rings.Length; i++)
            _rings[i] = Kit.Panel(group, $"Ring{i}", Theme.Signal.WithAlpha(0.3f), GuideArt.ThinRing, new(Anchors.Middle, 0, 70, 200, 200));
        // Rings, disc and core share the centre (0, 70) and are created from back to front.
        // Another order would put the disc over the icon.
        Kit.Panel(group, "Disc", Theme.Signal.WithAlpha(0.18f), GuideArt.Disc, new(Anchors.Middle, 0, 70, 170, 170));
        _core = Kit.Panel(group, "Core", Theme.Signal, UIIcons.Army, new(Anchors.Middle, 0, 70, 110, 110));
        Kit.Label(group, "Title", "mm.searching", Theme.H1, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Middle, 0, -110, 900, 56), heavy: true);
        // Raw because a time has no key to translate; the status below starts from a key instead.
        _elapsed = Kit.Raw(group, "Elapsed", "0:00", Theme.H2, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Middle, 0, -160, 300, 40), heavy: true);
        _status = Kit.Label(group, "Status", "mm.status.signin", Theme.Body, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Middle, 0, -200, 900, 32));
        _cancel = AddButton(group, "Cancel", "ui.cancel", Kit.Tone.Secondary, new(Anchors.Bottom, 0, 40, 320, 72), () => CancelRequested?.Invoke());
    }

    private void BuildFound(UiRect group)
    {
        _you = new SideCard(group, "You", -1, Theme.Ally, "seat.you");
        _them = new SideCard(group, "Them", 1, Theme.Enemy, "mm.opponent");
        // The cards come to rest with their inner edges 120 from the middle (380 less half of
        // 520). This plate reaches 75, so 45 stay free on both sides. Wider cards or a smaller
        // Inside use that up.
        _vs = Kit.Panel(group, "Vs", Theme.Signal, Kit.BevelSprite, new(Anchors.Middle, 0, 30, 150, 110));
        Kit.Label(_vs.Rect, "T", "mm.vs", Theme.Display, Theme.InkOn(Theme.Signal), TextAlign.MiddleCenter, heavy: true);
        Kit.Label(group, "Found", "mm.found", Theme.H2, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Top, 0, -60, 900, 44), heavy: true);
        // Empty until a count is written to it.
        _count = Kit.Raw(group, "Count", "", 180, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 40, 1000, 200), heavy: true);
    }

    private void BuildFail(UiRect group)
    {
        Kit.Label(group, "Title", "mm.failed", Theme.H1, Theme.Bad, TextAlign.MiddleCenter, new(Anchors.Middle, 0, 90, 900, 56), heavy: true);
        _failReason = Kit.Raw(group, "Reason", "", Theme.Body, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Middle, 0, 30, 1100, 40));
        // Retry and Back stand 170 to either side of the middle and are 320 wide, which leaves a
        // gap of 20.
        _retry = AddButton(group, "Retry", "ui.retry", Kit.Tone.Primary, new(Anchors.Middle, 170, -70, 320, 72), () => RetryRequested?.Invoke());
        // Raises the same event as Cancel, so a listener can't tell from it whether a search was
        // still running.
        _back = AddButton(group, "Back", "ui.back", Kit.Tone.Secondary, new(Anchors.Middle, -170, -70, 320, 72), () => CancelRequested?.Invoke());
    }

    /// <summary>
    /// The buttons of all three groups go into Targets while building, whichever group is on show
    /// later.
    /// </summary>
    private TouchButton AddButton(UiRect group, string name, string key, Kit.Tone tone, Spot spot, Action clicked)
    {
        TouchButton button = Kit.Button(group, name, key, tone, spot, Theme.H3, clicked);
        Targets.Add(button);
        return button;
    }

    /// <summary>One of the two opponents. It stays on its side in every language.</summary>
    private sealed class SideCard
    {
        /// <summary>
        /// Distances of the card's centre from the middle of the screen; the side gives them their
        /// sign.
        /// </summary>
        private const float Outside = 900f, Inside = 380f, Y = 30f;

        private readonly int _side;
        private readonly UiRect _card;
        private readonly UiImage _avatar;
        private readonly UiText _name, _army;

        /// <param name="side">-1 left, 1 right.</param>
        public SideCard(UiRect parent, string name, int side, Color tint, string tag)
        {
            _side = side;
            // Starts in its final place, at x -380 or 380. To come in from outside, it first has
            // to be put there with Slide(0).
            _card = Kit.Ltr(Kit.Card(parent, name, new(Anchors.Middle, side * Inside, Y, 520, 420), Theme.Surface)).Rect;
            Kit.Stripe(_card, tint, vertical: false, 6f);
            UiRect frame = Kit.Panel(_card, "Frame", tint.WithAlpha(0.25f), Kit.CardSprite, new(Anchors.Top, 0, -36, 210, 210)).Rect;
            _avatar = UISkin.IconImage(frame, "Avatar", null);
            Kit.Place(_avatar, new(Anchors.Middle, 0, 0, 190, 190));
            _name = Kit.Raw(_card, "Name", "", Theme.H2, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Top, 0, -262, 480, 44), heavy: true);
            _army = Kit.Raw(_card, "Army", "", Theme.Body, tint, TextAlign.MiddleCenter, new(Anchors.Top, 0, -306, 480, 32), heavy: true);
            Kit.Label(_card, "Tag", tag, Theme.Small, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 30, 480, 30), heavy: true);
        }

        /// <summary>
        /// Can be called again for another seat, as it overwrites picture, name and army. The texts
        /// are written as they read in the current language, so they need another call after a
        /// change of language.
        /// </summary>
        public void Show(MatchSlot seat)
        {
            // The army is pictured by its special ground unit in the colour of the team.
            _avatar.Sprite = UIThumbnails.Unit(ArmyProfile.For(seat.AsArmy).GroundSpecial, seat.AsTeam);
            // Without a thumbnail the image is switched off, so that no blank square fills the
            // frame.
            _avatar.Enabled = _avatar.Sprite != null;
            // A seat with a null or empty name gets the general title instead of a blank line.
            Kit.SetRaw(_name, string.IsNullOrEmpty(seat.Name) ? Loc.Get("mm.commander") : seat.Name);
            Kit.SetRaw(_army, $"{Names.Army(seat.AsArmy)}  ·  {Names.Team(seat.AsTeam)}");
        }

        /// <param name="arrived">0: beyond the edge, 1: in its place.</param>
        public void Slide(float arrived) => _card.Position = new Vector2(_side * Numbers.Lerp(Outside, Inside, arrived), Y);
    }
}
