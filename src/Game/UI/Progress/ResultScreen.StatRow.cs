/*
 * Shows one statistic as two numbers and two bars, scaled to the larger number. Show writes the
 * numbers at once and stores each side's share; Grow turns the shares into widths as the reveal
 * goes on. Until Show has run, the shares are 0 and Grow gives empty bars.
 */
namespace Drovnik;

public sealed partial class ResultScreen
{
    /// <summary>One statistic of the player against all his rivals: two numbers, and two bars that grow from the middle.</summary>
    private sealed class StatRow
    {
        private const float BarMax = 230f, BarHeight = 14f;

        private readonly UiText _mine, _theirs;
        private readonly UiRect _mineBar, _theirsBar;
        private float _mineShare, _theirsShare;

        public StatRow(UiRect card, string key, float y)
        {
            Kit.Label(card, key, key, 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, y, 300, 26), heavy: true);
            _mine = Kit.Raw(card, "Mine", "0", 22, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 32, y - 26, 140, 34), heavy: true);
            _theirs = Kit.Raw(card, "Theirs", "0", 22, Theme.Ink, TextAlign.MiddleRight, new(Anchors.TopRight, -32, y - 26, 140, 34), heavy: true);
            _mineBar = Bar("MineBar", Theme.Ally, -6, Anchors.Right);
            _theirsBar = Bar("TheirsBar", Theme.Enemy, 6, Anchors.Left);

            // The pivot is the bar's inner end, so a new width moves only the outer end.
            UiRect Bar(string name, Color colour, float x, Vector2 from) =>
                Kit.Panel(card, name, colour, Kit.PillSprite, new(Anchors.Top, x, y - 42, 0, BarHeight) { Pivot = from }).Rect;
        }

        public void Show(int mine, int theirs)
        {
            // At least 1, so that 0 against 0 gives two empty bars instead of a division by zero.
            // With 30 against 40 the shares are 0.75 and 1, and the grown bars 172.5 and 230 wide.
            float most = Math.Max(1, Math.Max(mine, theirs));
            (_mineShare, _theirsShare) = (mine / most, theirs / most);
            Kit.SetRaw(_mine, mine.ToString("N0"));
            Kit.SetRaw(_theirs, theirs.ToString("N0"));
            // On a tie the player's number stays bright and the other is dimmed.
            bool behind = mine < theirs;
            _mine.Color = behind ? Theme.InkDim : Theme.Ink;
            _theirs.Color = behind ? Theme.Ink : Theme.InkDim;
        }

        public void Grow(float share)
        {
            _mineBar.SizeDelta = new Vector2(_mineShare * BarMax * share, BarHeight);
            _theirsBar.SizeDelta = new Vector2(_theirsShare * BarMax * share, BarHeight);
        }
    }
}
