/*
 * Draws the menu's plate for one object of the room and makes both the plate and the object itself
 * touchable. The constructor builds the images and texts once; after that LayOut arranges them for
 * the reading direction, MoveTo places and shows the plate, and Hide removes it. Plate and Body
 * are two touch targets that differ only in what they contain: both pass presses and releases to
 * the same tag. So a touch on either one lowers the plate, sinks the object and may raise Clicked.
 */
namespace Drovnik;

public sealed partial class MainMenu
{
    /// <summary>A plate with an icon and two lines that points at an object of the room.</summary>
    public sealed class Tag
    {
        private const float PressedDrop = 4f, PressedShade = 0.8f;
        private static readonly Color SkinnedPointer = new(0.17f, 0.2f, 0.14f);

        private readonly MainMenu _menu;
        private readonly UiImage _face, _plate, _icon, _edge, _badge;
        private readonly UiText _title, _sub, _count;
        private readonly Color _faceColor;
        private bool _pressed;

        internal Tag(MainMenu menu, CommandPost.Item item, string key, Sprite? art, Sprite drawn, Vector2 fallback)
        {
            (_menu, Item, Fallback) = (menu, item, fallback);
            // Set before everything that depends on it: the one large plate differs in size,
            // colours and sprite, and has no pointer.
            IsPlay = item == CommandPost.Item.Play;
            Size = IsPlay ? new Vector2(400f, 112f) : new Vector2(244f, 66f);
            Rect = UIFactory.CreateRect(menu.Safe, "Tag_" + CommandPost.NameOf(item));
            // The pivot at the bottom makes the position the point where the plate stands, which
            // is what Foot and Box count from.
            UIFactory.Anchor(Rect, new Spot(Anchors.Middle, 0f, 0f, Size.X, Size.Y) { Pivot = Anchors.Bottom });

            bool skinned = UISkin.Rendered;
            Sprite sprite = !skinned ? Kit.CardSprite : IsPlay ? UISkin.ButtonFor(Kit.Tone.Primary) : UISkin.Row;
            Color colour = IsPlay ? Theme.Signal : TagFace;
            // Shadow, pointer and face are created in this order because later siblings are drawn
            // over earlier ones.
            UiImage shadow = UIFactory.CreateImage(Rect, "Shadow", null, Color.Black.WithAlpha(0.45f));
            UIFactory.Stretch(shadow.Rect);
            shadow.Rect.Position = new Vector2(3f, -5f);
            if (!IsPlay)
            {
                // A diamond of which the face hides the upper half.
                UiImage pointer = UIFactory.CreateImage(Rect, "Pointer", null, skinned ? SkinnedPointer : colour);
                // Centred on the lower edge; turned by 45 degrees, the square of 16 reaches about
                // 11 below it.
                UIFactory.Anchor(pointer.Rect, new Spot(Anchors.Bottom, 0f, 0f, 16f, 16f) { Pivot = Anchors.Middle });
                pointer.Rect.Turn = 45f;
            }
            // Icon, edge and texts are children of the face and move with it when pressed. Shadow,
            // pointer and badge belong to the outer rect and stay where they are.
            _face = UIFactory.CreateImage(Rect, "Face", null, colour);
            UIFactory.Stretch(_face.Rect);
            UISkin.Apply(shadow, sprite, untinted: false);
            UISkin.Apply(_face, sprite, untinted: true);
            // Read back after the skin was applied, so that a release restores the colour the face
            // really got and not the one passed in.
            _faceColor = _face.Color;

            _edge = UIFactory.CreateImage(_face.Rect, "Edge", Kit.PillSprite, IsPlay ? Theme.SignalDeep : TagEdge);
            _plate = UIFactory.CreateImage(_face.Rect, "IconPlate", Kit.CardSprite, IsPlay ? Theme.SignalDeep : TagIconPlate);
            if (skinned)
                UISkin.Apply(_plate, UISkin.CardPlate, untinted: true);
            _icon = UISkin.IconImage(_plate.Rect, "Icon", null);
            SetIcon(art ?? drawn, isArt: art != null);

            _title = Kit.Label(_face.Rect, "Title", key, IsPlay ? 44 : 20, IsPlay ? Theme.InkOnSignal : TagInk, TextAlign.MiddleLeft, heavy: true);
            if (skinned)
                Kit.Display(_title);
            _sub = Kit.Label(_face.Rect, "Sub", key + ".sub", IsPlay ? 15 : 13, IsPlay ? Theme.InkOnSignal.WithAlpha(0.8f) : TagSub, TextAlign.MiddleLeft);
            _badge = Kit.Ltr(Kit.Badge(Rect, "Badge", out _count, new(Anchors.TopRight, -6f, -4f, 30f, 30f), Theme.Enemy));
            // Hides the badge until there is something to count.
            SetBadge("");

            (Plate, Body) = (new PlateTarget(this), new BodyTarget(this));
            // Comes last because it anchors the edge, the icon plate and both texts.
            LayOut();
        }

        /// <summary>
        /// Raised by the plate and the object alike, and only when the touch ends inside.
        /// </summary>
        internal event Action? Clicked;

        public CommandPost.Item Item { get; }
        public UiRect Rect { get; }
        public ITouchTarget Plate { get; }
        /// <summary>The object itself.</summary>
        public ITouchTarget Body { get; }
        public bool Shown { get; private set; }

        internal bool IsPlay { get; }
        internal Vector2 Size { get; }
        /// <summary>Where it points without a room, as shares of the screen.</summary>
        internal Vector2 Fallback { get; }
        /// <summary>The middle of its lower edge, from the middle of the safe area.</summary>
        internal Vector2 Foot { get; private set; }
        /// <summary>
        /// Foot is the middle of the lower edge: with Foot (100, 50) and a size of 244 by 66 the
        /// box starts at (-22, 50).
        /// </summary>
        internal Rect Box => new(Foot.X - Size.X / 2f, Foot.Y, Size.X, Size.Y);

        /// <summary>The icon stands where texts begin.</summary>
        internal void LayOut()
        {
            (float side, float inset) = IsPlay ? (84f, 16f) : (48f, 10f);
            (float edge, float inwards) = Loc.Rtl ? (1f, -1f) : (0f, 1f);
            // Anchor and pivot both lie on the side where reading starts, and inwards turns the
            // offsets round for right-to-left text. The direction is read at the time of the call,
            // so a change of it needs another call.
            Vector2 leading = new(edge, 0.5f);
            (_edge.Rect.AnchorMin, _edge.Rect.AnchorMax, _edge.Rect.Pivot) = (new Vector2(edge, 0.15f), new Vector2(edge, 0.85f), leading);
            (_edge.Rect.Position, _edge.Rect.SizeDelta) = (Vector2.Zero, new Vector2(5f, 0f));
            UIFactory.Anchor(_plate.Rect, new Spot(leading, inwards * inset, 0f, side, side));

            // The texts start 12 after the icon plate and keep the inset free at the far end: 70
            // and 164 wide on a small plate, 112 and 272 on the large one.
            float start = side + inset + 12f, width = Size.X - start - inset;
            UIFactory.Anchor(_title.Rect, new Spot(leading, inwards * start, IsPlay ? 14f : 9f, width, IsPlay ? 56f : 30f));
            UIFactory.Anchor(_sub.Rect, new Spot(leading, inwards * start, IsPlay ? -30f : -17f, width, IsPlay ? 24f : 20f));
        }

        internal void MoveTo(Vector2 foot)
        {
            Rect.Position = Foot = foot;
            Rect.Owner.Active = Shown = true;
        }

        /// <summary>
        /// Foot and Box keep their last values, so ask Shown before relying on them.
        /// </summary>
        internal void Hide() => Rect.Owner.Active = Shown = false;

        internal void SetSub(string key, params object?[] args) => Kit.SetKey(_sub, key, args);

        internal void SetIcon(Sprite? sprite, bool isArt)
        {
            // Art nearly fills its plate, while a drawn symbol gets more air: 44.16 against 29.76
            // on a small plate of 48.
            float side = (IsPlay ? 84f : 48f) * (isArt ? 0.92f : 0.62f);
            _icon.Sprite = sprite;
            // White leaves the art's own colours as they are; a drawn symbol takes the colour of
            // the theme.
            _icon.Color = isArt ? Color.White : IsPlay ? Theme.InkOnSignal : Theme.Signal;
            UIFactory.Anchor(_icon.Rect, new Spot(Anchors.Middle, 0f, 0f, side, side));
        }

        /// <summary>
        /// Zero or less hides the badge, 1 to 9 show as they are, and from 10 on it reads "9+" to
        /// fit the small circle.
        /// </summary>
        internal void SetBadge(int count) => SetBadge(count <= 0 ? "" : count < 10 ? count.ToString() : "9+");

        internal void SetBadge(string text)
        {
            _badge.Owner.Active = text.Length > 0;
            Kit.SetRaw(_count, text);
        }

        private void SetPressed(bool pressed)
        {
            // Both targets end here, so a repeated report of the same state is dropped.
            if (pressed == _pressed)
                return;
            _pressed = pressed;
            _face.Rect.Position = new Vector2(0f, pressed ? -PressedDrop : 0f);
            // Darkened from the stored colour and not from the current one, so repeated presses
            // don't add up.
            _face.Color = pressed ? Theme.Darker(_faceColor, PressedShade) : _faceColor;
            _menu._post?.SetPressed(Item, pressed);
        }

        private void Release(bool inside)
        {
            // Back at rest before Clicked, whose handlers may hide the plate or leave the menu.
            SetPressed(false);
            if (inside)
                Clicked?.Invoke();
        }

        private class PlateTarget(Tag tag) : ITouchTarget
        {
            /// <summary>
            /// Lets BodyTarget reach the tag without capturing its own constructor parameter a
            /// second time.
            /// </summary>
            protected Tag Tag => tag;

            /// <summary>
            /// A hidden plate keeps its rect, so Shown has to rule it out.
            /// </summary>
            public virtual bool Contains(Vector2 screenPosition) => tag.Shown && tag.Rect.ContainsScreenPoint(screenPosition);
            public void SetPressed(bool pressed) => tag.SetPressed(pressed);
            public void Release(bool inside) => tag.Release(inside);
        }

        private sealed class BodyTarget(Tag tag) : PlateTarget(tag)
        {
            /// <summary>
            /// Goes by the object's triangles and not by Shown; without a room, or while it is
            /// hidden, nothing is hit. Pick remembers its answer for a frame, so the bodies of
            /// several tags can ask about one point at the cost of a single search.
            /// </summary>
            public override bool Contains(Vector2 screenPosition) =>
                Tag._menu._post is { } post && post.Pick(screenPosition, out CommandPost.Item item) && item == Tag.Item;
        }
    }
}
