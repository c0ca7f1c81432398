/*
 * Poses one card of the ceremony through its whole life. Show fills it and leaves it hidden at its
 * home, PopUp poses it while the cards are revealed, and FlyTo takes it to its counter or off the
 * screen, after which the ceremony hides it. Both movements are worked out from the time or share
 * passed in, not from the last frame, so a tap can jump ahead and the next call still gives the
 * right pose.
 */
namespace Drovnik;

public sealed partial class RewardCeremony
{
    /// <summary>One reward, with a flash of light behind it.</summary>
    private sealed class Card
    {
        private static readonly Color FlashColor = new(1f, 0.8f, 0.4f, 0f);

        private readonly UiImage _flash, _plate, _icon;
        private readonly UiText _amount, _label;

        public Card(UiRect root, int index)
        {
            // The flash is a sibling of the plate, not its child, so it keeps its place and angle
            // while the card tilts and flies.
            _flash = UIFactory.CreateImage(root, $"Flash{index}", UISkin.Glow, FlashColor);
            UIFactory.Anchor(_flash.Rect, new(Anchors.Middle, 0, 0, 360, 360));
            _plate = UIFactory.CreateImage(root, $"Reward{index}", Kit.CardSprite, Theme.SurfaceSunken);
            if (UISkin.Rendered)
                UISkin.Apply(_plate, UISkin.CardPlate, untinted: true);
            // Rect reads the plate, so the plate has to exist before this.
            UIFactory.Anchor(Rect, new(Anchors.Middle, 0, 0, CardWidth, CardHeight));

            _icon = Kit.Place(UISkin.IconImage(Rect, "Icon", null), new(Anchors.Top, 0, -12, 136, 136));
            _amount = Kit.Raw(Rect, "Amount", "", 28, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 44, 160, 40), heavy: true);
            Kit.Display(_amount);
            _label = Kit.Raw(Rect, "Label", "", 14, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 16, 160, 28), heavy: true);
        }

        /// <summary>Where it lies between popping up and flying off, from the middle of the screen.</summary>
        public Vector2 Home { get; private set; }

        /// <summary>Into which it flies; -1 for none.</summary>
        public int Counter { get; private set; }

        /// <summary>
        /// False again once the card has landed. PoseCollect skips such cards, so that each is
        /// counted as landed only once.
        /// </summary>
        public bool Shown => _plate.Owner.Active;

        private UiRect Rect => _plate.Rect;

        public void Show(Reward reward, Vector2 home)
        {
            Home = home;
            // The numbers are indexes into the ceremony's counters, and have to follow the order
            // in which Build makes them.
            Counter = reward.Kind switch
            {
                RewardKind.Medals => 0,
                RewardKind.Stars => 1,
                RewardKind.Xp or RewardKind.PassXp => 2,
                _ => -1,
            };

            ResultScreen.ShowIcon(_icon, reward);
            Kit.SetRaw(_amount, ResultScreen.AmountOf(reward));
            Kit.SetRaw(_label, Names.RewardShort(reward));

            _flash.Rect.Position = home;
            // The last flight may have faded the plate to nothing.
            _plate.Color = _plate.Color.WithAlpha(1f);
            // Comes after Home is set, because the pose is worked out from it.
            PopUp(0f);
        }

        public void Hide() => SetActive(false);

        /// <param name="since">Seconds since its turn came; it can't be seen before.</param>
        public void PopUp(float since)
        {
            SetActive(since > 0f);
            float p = Numbers.Clamp01(since / Pop);
            // The card drops 70 units into place while it straightens and grows. At three quarters
            // of the time it is about 1.07 times its size, and it ends at exactly 1.
            Pose(Home + new Vector2(0f, 70f * (1f - p)), Overshoot(p, 0.22f), 9f * (1f - p));

            // The flash takes 0.7 seconds to fade, longer than the pop itself, and spreads to 1.6
            // times its size.
            float flash = Numbers.Clamp01(1f - since / 0.7f);
            _flash.Color = FlashColor.WithAlpha(0.8f * flash);
            _flash.Rect.Scale = new Vector2(1f + 0.6f * (1f - flash));
        }

        /// <param name="share">Of its way, from 0 to 1.</param>
        public void FlyTo(Vector2 target, float share)
        {
            // Halfway, the card is 80 above the straight line and at 0.625 of its size; it arrives
            // at a quarter.
            float eased = Numbers.SmoothStep(0f, 1f, share);
            Vector2 arc = new(0f, 80f * MathF.Sin(eased * MathF.PI));
            Pose(Vector2.Lerp(Home, target, eased) + arc, 1f - 0.75f * eased, 0f);
            // Fades only over the last fifth of the flight: at a share of 0.9 the plate is half
            // transparent.
            _plate.Color = _plate.Color.WithAlpha(1f - Numbers.Clamp01((share - 0.8f) / 0.2f));
            // PopUp is no longer called here, and the last card's flash may still be glowing: at
            // RevealTime it is 0.64 seconds into its 0.7.
            _flash.Color = FlashColor;
        }

        private void Pose(Vector2 position, float scale, float turn)
        {
            Rect.Position = position;
            Rect.Scale = new Vector2(scale);
            Rect.Turn = turn;
        }

        /// <summary>
        /// Both objects have to be switched, since neither is the other's parent.
        /// </summary>
        private void SetActive(bool active) => _plate.Owner.Active = _flash.Owner.Active = active;
    }

    /// <summary>Grows from 0 to 1 and past it on the way.</summary>
    private static float Overshoot(float share, float by) =>
        share >= 1f ? 1f : MathF.Sin(share * MathF.PI / 2f) * (1f + by * MathF.Sin(share * MathF.PI));
}
