/*
 * Draws a tilted frame with a word in it, which its owner shows or hides in step with a claim
 * button.
 */
namespace Drovnik;

/// <summary>"Claimed", stamped over the place of the button that did it.</summary>
internal sealed class ClaimedStamp
{
    private readonly UiRect _root;

    public ClaimedStamp(UiRect parent, Spot spot)
    {
        // The pivot is forced to the middle, so the spot's X and Y place the stamp's centre,
        // whatever pivot the caller gave.
        _root = Kit.Rect(parent, "Stamp", spot with { Pivot = Anchors.Middle });
        _root.Turn = 7f;
        UiImage frame = UIFactory.CreateImage(_root, "Frame", UISkin.StampFrame ?? Kit.ButtonSprite,
            Theme.Good.WithAlpha(UISkin.StampFrame == null ? 0.25f : 1f));
        Kit.Fill(frame.Rect);
        Kit.Title(_root, "Word", "stamp.claimed", (int)MathF.Round(0.46f * spot.Height), Theme.Good, TextAlign.MiddleCenter,
            new(Anchors.Middle, 0, 0, spot.Width - 24, spot.Height - 8));
    }

    public void SetVisible(bool visible) => _root.Owner.Active = visible;
}
