/*
 * Draws a goal with its tag, title, progress bar, rewards and claim button, sized from the spot it
 * is given. The layout is built once and the card is then reused: Fill sets what the goal is and
 * how far it has come, and SetClaim sets the state of its button and stamp. A caller needs both
 * calls to show a goal properly, since Fill leaves the earlier button, stamp and action as they
 * were. Hide takes the card away until the next Fill.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>Something to reach, how far it is, and what it brings: a mission or an award.</summary>
internal sealed class GoalCard
{
    /// <summary>
    /// Below this width the card has room for two rewards on a pitch of 96 instead of three on 116,
    /// and a smaller button.
    /// </summary>
    private const float NarrowBelow = 420f;

    private readonly UiRect _root;
    private readonly UiText _tag, _title, _progress;
    private readonly Bar _bar;
    private readonly (UiImage Icon, UiText Amount)[] _rewards;
    private readonly TouchButton _claim;
    private readonly ClaimedStamp _stamp;
    /// <summary>
    /// The button is wired once, in the constructor, and calls whatever action the latest SetClaim
    /// left here; null makes a press do nothing.
    /// </summary>
    private Action? _act;

    public GoalCard(ProgressScreen screen, UiRect page, string name, Spot spot, float icon)
    {
        (float width, bool narrow) = (spot.Width, spot.Width < NarrowBelow);
        _root = Kit.Card(page, name, spot, Theme.SurfaceRaised).Rect;
        Kit.IconWell(_root, "Well", null, null, out UiImage image, Color.White, new(Anchors.TopLeft, 16, -16, icon, icon), 0.9f);
        Icon = image;
        // The tag stops where the progress text begins: at width 490 and icon 96 it runs from 126
        // for 218, to 344, and the progress text starts at 490 - 16 - 130 = 344.
        _tag = Line(_root, "Tag", 14, Theme.Signal, TextAlign.MiddleLeft, new(Anchors.TopLeft, icon + 30, -22, width - icon - 176, 22));
        _title = Paragraph(_root, "Title", 22, Theme.Ink, TextAlign.UpperLeft, new(Anchors.TopLeft, icon + 30, -48, width - icon - 46, 60), heavy: true);
        _progress = Line(_root, "Progress", 15, Theme.Ink, TextAlign.MiddleRight, new(Anchors.TopRight, -16, -22, 130, 22));
        _bar = Kit.Bar(_root, "Bar", new(Anchors.TopLeft, 16, -30 - icon, width - 32, 20), Theme.Signal);

        _rewards = new (UiImage, UiText)[narrow ? 2 : 3];
        float pitch = narrow ? 96f : 116f;
        // Icon is qualified because this class has a property of that name.
        for (int i = 0; i < _rewards.Length; i++)
            _rewards[i] = (PagePieces.Icon(_root, "RIcon" + i, null, new(Anchors.BottomLeft, 42 + pitch * i, 42, 50, 50) { Pivot = Anchors.Middle }),
                Line(_root, "RAmount" + i, 15, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.BottomLeft, 70 + pitch * i, 29, pitch - 56, 26)));

        _claim = screen.ClaimButton(_root, "Claim", "ui.claim", new(Anchors.BottomRight, -14, 14, narrow ? 150 : 176, 56), 18, () => _act?.Invoke());
        _stamp = new ClaimedStamp(_root, narrow ? new(Anchors.BottomRight, -84, 44, 160, 60) : new(Anchors.BottomRight, -100, 44, 190, 60));
    }

    public UiImage Icon { get; }

    public void Hide() => _root.Owner.Active = false;

    public void Fill(Sprite? icon, string tagKey, string title, int have, int target, Reward[] rewards)
    {
        _root.Owner.Active = true;
        SetSprite(Icon, icon);
        Kit.SetKey(_tag, tagKey);
        Kit.SetRaw(_title, title);
        // Progress beyond the target is cut for the text, so 12 of 10 reads 10 / 10.
        Kit.SetRaw(_progress, $"{Math.Min(have, target):N0} / {target:N0}");
        // A target of zero gives an empty bar instead of a division by zero.
        _bar.Set(target > 0 ? (float)have / target : 0f, instant: false);
        for (int i = 0; i < _rewards.Length; i++)
        {
            // Slots without a reward are hidden, and rewards beyond the last slot are not shown.
            bool shown = i < rewards.Length;
            _rewards[i].Icon.Owner.Active = _rewards[i].Amount.Owner.Active = shown;
            if (!shown)
                continue;
            SetIcon(_rewards[i].Icon, rewards[i]);
            Kit.SetRaw(_rewards[i].Amount, AmountOf(rewards[i]));
        }
    }

    /// <param name="waitingKey">What the button says until the goal is reached.</param>
    public void SetClaim(bool done, bool claimed, string waitingKey, Action? act)
    {
        _act = act;
        _bar.FillImage.Color = done ? Theme.Good : Theme.Signal;
        // Button and stamp share the corner, so exactly one of them is visible.
        _claim.SetVisible(!claimed);
        _stamp.SetVisible(claimed);
        PagePieces.SetClaim(_claim, done, done ? "ui.claim" : waitingKey);
    }
}
