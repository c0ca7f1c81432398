/*
 * Draws one reward in the row of the result page. The cards are made once and reused for each
 * match: Show fills and places one, Hide takes out one that isn't needed, and the reveal then
 * calls Turn with a share from 0 to 1.
 */
namespace Drovnik;

public sealed partial class ResultScreen
{
    /// <summary>One reward on a card that is turned up.</summary>
    private sealed class RewardCard
    {
        private const float Width = 108f, Height = 170f, Gap = 12f;

        private readonly UiRect _card;
        private readonly UiImage _icon;
        private readonly UiText _amount, _label;

        public RewardCard(UiRect row, string name)
        {
            _card = Kit.Card(row, name, PlaceOf(0f), Theme.SurfaceSunken).Rect;
            _icon = Kit.Place(UISkin.IconImage(_card, "Icon", null), new(Anchors.Top, 0, -16, 60, 60));
            _amount = Kit.Raw(_card, "Amount", "", 22, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 50, 100, 34), heavy: true);
            _label = Kit.Raw(_card, "Label", "", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 12, 100, 36), heavy: true);
        }

        /// <param name="fromMiddle">In cards, from the middle of the row.</param>
        public void Show(Reward reward, float fromMiddle)
        {
            // An earlier match with fewer rewards may have hidden this card.
            _card.Owner.Active = true;
            Kit.Place(_card, PlaceOf(fromMiddle));
            ShowIcon(_icon, reward);
            Kit.SetRaw(_amount, AmountOf(reward));
            Kit.SetRaw(_label, Names.RewardShort(reward));
        }

        public void Hide() => _card.Owner.Active = false;

        /// <summary>
        /// Only the width is scaled, so the card opens from a thin line. Show leaves the scale
        /// alone; the Reveal after it sets it.
        /// </summary>
        public void Turn(float share) => _card.Scale = new Vector2(share, 1f);

        /// <summary>
        /// Centres lie 120 apart: two cards, at -0.5 and 0.5, come to -60 and 60.
        /// </summary>
        private static Spot PlaceOf(float fromMiddle) => new(Anchors.Middle, fromMiddle * (Width + Gap), 0, Width, Height);
    }
}
