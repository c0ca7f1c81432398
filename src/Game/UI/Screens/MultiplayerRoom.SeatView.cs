/*
 * Draws one seat of the room as a card, in a large form for the duel and a small one for the grid.
 * The constructor builds the parts from a Look, and Paint then sets colours, texts and buttons
 * again from the slot on each call, so nothing about the player is kept here. The one thing
 * remembered is the seat's number, which the three buttons need when they are clicked. Their
 * clicks go through the room's Change as requests, and the card shows the outcome when the
 * session's slot has changed.
 */
namespace Drovnik;

public sealed partial class MultiplayerRoom
{
    /// <summary>Who sits in a seat, what he plays, and the buttons that change it.</summary>
    private sealed class SeatView
    {
        /// <summary>
        /// The highest start index that still gets a letter of its own, as the yards are lettered
        /// from A at index 0 to H at index 7.
        /// </summary>
        private const int LastYard = 7;

        /// <summary>
        /// Everything is centred under a wide band of the side's colour, which reaches behind the
        /// upper part of the avatar frame: the band is 150 high and the frame starts at 40.
        /// </summary>
        public static readonly Look Large = new()
        {
            Band = 150f,
            Frame = new(Anchors.Top, 0, -40, 200, 200), FrameInset = 10f,
            Name = new(Anchors.Top, 0, -252, 440, 46), NameSize = 32,
            Rank = new(Anchors.Top, 0, -294, 440, 26), RankSize = Theme.Small,
            Align = TextAlign.MiddleCenter,
            State = new(Anchors.Bottom, 0, 110, 300, 48), StateSize = Theme.H3,
            Side = new(Anchors.BottomLeft, 16, 18, 140, 64), Army = new(Anchors.Bottom, 0, 18, 150, 64), Yard = new(Anchors.BottomRight, -16, 18, 140, 64),
            ButtonSize = Theme.Body,
        };

        /// <summary>
        /// The avatar stands on the left with the texts beside it. The frame ends at 14 + 104 =
        /// 118, and the texts begin at 130.
        /// </summary>
        public static readonly Look Small = new()
        {
            Band = 16f,
            Frame = new(Anchors.TopLeft, 14, -28, 104, 104), FrameInset = 6f,
            Name = new(Anchors.TopLeft, 130, -30, 200, 32), NameSize = Theme.H3,
            Rank = new(Anchors.TopLeft, 130, -62, 200, 22), RankSize = Theme.Micro,
            Align = TextAlign.MiddleLeft,
            State = new(Anchors.TopLeft, 130, -92, 196, 38), StateSize = Theme.Body,
            Side = new(Anchors.BottomLeft, 12, 14, 100, 64), Army = new(Anchors.Bottom, 0, 14, 104, 64), Yard = new(Anchors.BottomRight, -12, 14, 100, 64),
            ButtonSize = Theme.Small,
        };

        /// <summary>Between a card and the buttons on it, which must still stand out.</summary>
        private static readonly Color LocalCard = Color.Lerp(Theme.Surface, Theme.SurfaceRaised, 0.45f);

        private readonly UiImage _card, _band, _frame, _avatar, _statePill;
        private readonly UiText _name, _rank, _state;
        private readonly TouchButton _side, _army, _yard;
        /// <summary>
        /// Set by each Paint and read by the buttons only when they are clicked. It is 0 until the
        /// first Paint, so a card must be painted before it can be used.
        /// </summary>
        private int _seat;

        /// <summary>
        /// The order of creation matters: the band is made before the avatar frame, which overlaps
        /// it in the large form and has to be drawn on top.
        /// </summary>
        public SeatView(UiRect parent, string name, Spot spot, Look look, MultiplayerRoom room)
        {
            _card = Kit.Card(parent, name, spot, Theme.Surface);
            Root = _card.Rect;
            _band = Kit.Card(Root, "Band", new(Anchors.Top, 0, 0, spot.Width, look.Band), Theme.Ally);
            _frame = Kit.Card(Root, "AvatarFrame", look.Frame, Theme.SurfaceSunken);
            _avatar = UISkin.IconImage(_frame.Rect, "Avatar", null);
            Kit.Fill(_avatar.Rect, look.FrameInset, look.FrameInset, look.FrameInset, look.FrameInset);
            _name = Kit.Raw(Root, "Name", "", look.NameSize, Theme.Ink, look.Align, look.Name, heavy: true);
            _rank = Kit.Raw(Root, "Rank", "", look.RankSize, Theme.Signal, look.Align, look.Rank);
            _statePill = Kit.Panel(Root, "State", Theme.Neutral, Kit.PillSprite, look.State);
            _state = Kit.Label(_statePill.Rect, "Text", "seat.open", look.StateSize, Theme.Ink, TextAlign.MiddleCenter, heavy: true);

            // The lambda reads _seat at the time of the click, not now, when the card doesn't know
            // its seat yet. It sends Next and no value of its own, so a card that is a frame
            // behind can't ask for an outdated choice.
            TouchButton Add(string part, string key, Kit.Tone tone, Spot at, NetRoomAction action) =>
                room.AddButton(Root, part, key, tone, at, look.ButtonSize, () => room.Change(action, _seat, Next));
            _side = Add("Side", "seat.side", Kit.Tone.Secondary, look.Side, NetRoomAction.Team);
            _army = Add("Army", "seat.army", Kit.Tone.Secondary, look.Army, NetRoomAction.Army);
            _yard = Add("Yard", "seat.yard", Kit.Tone.Secondary, look.Yard, NetRoomAction.Start);
        }

        public UiRect Root { get; }

        /// <param name="time">What waits breathes with it, in seconds.</param>
        public void Paint(INetSession session, int seat, float time)
        {
            // The seat must be a valid index into the room's slots; callers keep it below the
            // room's capacity.
            _seat = seat;
            MatchSlot slot = session.Room.Slots[seat];
            bool local = seat == session.LocalSeat;
            Color side = UIFactory.TeamColour(slot.AsTeam);

            _card.Color = local ? LocalCard : Theme.Surface;
            _band.Color = slot.Occupied ? side : Theme.Neutral;
            _frame.Color = slot.Occupied ? Theme.Darker(side, 0.35f) : Theme.SurfaceSunken;
            PaintAvatar(slot, time);
            PaintNames(slot, local);
            PaintState(slot, time);
            // A player may change his own seat and the host any seat, empty ones included. Once
            // the session is no longer active, nobody can change anything.
            PaintButtons(slot, side, session.IsActive && (local || session.IsServer));
        }

        private void PaintAvatar(in MatchSlot slot, float time)
        {
            _avatar.Sprite = slot.Occupied ? UIThumbnails.Unit(ArmyProfile.For(slot.AsArmy).GroundSpecial, slot.AsTeam) : UIIcons.Army;
            // An empty seat shows a faint army icon whose alpha swings between 0.05 and 0.45,
            // while an occupied one keeps its picture in its own colours.
            _avatar.Color = slot.Occupied ? Color.White : Theme.InkFaint.WithAlpha(0.25f + 0.2f * MathF.Sin(3f * time));
            // Hides the image when no sprite was found, as an image without one could show up as a
            // plain block.
            _avatar.Enabled = _avatar.Sprite != null;
        }

        private void PaintNames(in MatchSlot slot, bool local)
        {
            if (slot.Occupied)
                Kit.SetRaw(_name, slot.Name);
            else
                Kit.SetKey(_name, "seat.waiting");
            _name.Color = slot.Occupied ? Theme.Ink : Theme.InkFaint;

            // The line is cleared for an empty seat, since the card may have shown a player a
            // frame ago. A machine gets its difficulty here, a person his army, and the local
            // player is also told that this seat is his.
            if (!slot.Occupied)
                Kit.SetRaw(_rank, "");
            else if (slot.IsAI)
                Kit.SetKey(_rank, "seat.machine", Names.Difficulty(slot.AsDifficulty));
            else
                Kit.SetRaw(_rank, local ? $"{Names.Army(slot.AsArmy)}  ·  {Loc.Get("seat.you")}" : Names.Army(slot.AsArmy));
        }

        private void PaintState(in MatchSlot slot, float time)
        {
            // A person other than the host whose connection is gone but whose seat is still held.
            // It is tested before Ready in the switch below, because a slot can still be marked
            // ready from before the loss and would otherwise look fine. Machines and the host are
            // excluded, so the connection id says nothing about them here.
            bool dropped = slot is { Occupied: true, IsAI: false, IsHost: false, ConnectionId: MatchSlot.Disconnected };
            (string key, Color colour) = slot switch
            {
                { Occupied: false } => ("seat.open", Theme.Neutral),
                _ when dropped => ("seat.reconnecting", Theme.Warn),
                { IsAI: true } => ("seat.machine.short", Theme.Neutral),
                { IsHost: true } => ("seat.host", Theme.Signal),
                { Ready: true } => ("seat.ready", Theme.Good),
                _ => ("seat.notready", Theme.Enemy),
            };
            Kit.SetKey(_state, key);
            _state.Color = Theme.InkOn(colour);
            // Seats that wait for somebody pulse between alpha 0.3 and 1; settled ones stay solid.
            _statePill.Color = colour.WithAlpha(dropped || !slot.Occupied ? 0.65f + 0.35f * MathF.Sin(4f * time) : 1f);
        }

        private void PaintButtons(in MatchSlot slot, Color side, bool editable)
        {
            // The captions show the current values, also to those who can't change them. The side
            // button wears the team's colour, so it gets Interactable alone and not Kit.Enable,
            // which is given a tone.
            Kit.CaptionRaw(_side, Names.Team(slot.AsTeam));
            _side.SetFace(side, UIFactory.TeamInk(slot.AsTeam));
            _side.Interactable = editable;
            Kit.CaptionRaw(_army, Names.ArmyShort(slot.AsArmy));
            Kit.Enable(_army, editable, Kit.Tone.Secondary);
            // Index 2 gives C. Anything above LastYard is shown as H, so the caption never runs on
            // into other characters.
            Kit.Caption(_yard, "seat.yard.n", (char)('A' + Math.Min((int)slot.StartIndex, LastYard)));
            Kit.Enable(_yard, editable, Kit.Tone.Secondary);
        }

        /// <summary>Where the card's parts stand, and how large their texts are.</summary>
        public sealed record Look
        {
            /// <summary>
            /// Read only in the constructor of a card. Large and Small are shared by the cards of
            /// their form, and changing a field later would affect just the cards built after that.
            /// </summary>
            public float Band, FrameInset;
            public Spot Frame, Name, Rank, State, Side, Army, Yard;
            public int NameSize, RankSize, StateSize, ButtonSize;
            public TextAlign Align;
        }
    }
}
