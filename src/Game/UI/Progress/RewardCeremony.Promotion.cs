/*
 * Celebrates a new level with the rank's badge, a glow and two lines of text. The ceremony calls
 * Show when the promotion begins, then Pose in each frame with the seconds since, and Hide before
 * the next show. Pose depends on that time alone, so a tap that jumps ahead needs no other step.
 */
namespace Drovnik;

public sealed partial class RewardCeremony
{
    /// <summary>The new level, or the new rank that came with it, under the rank's badge.</summary>
    private sealed class PromotionPanel
    {
        private static readonly Color Gold = new(1f, 0.85f, 0.45f, 0f);

        private readonly UiRect _panel;
        private readonly UiImage _glow, _insignia;
        private readonly UiText _title, _rank;

        public PromotionPanel(UiRect root)
        {
            _panel = Kit.Rect(root, "Promotion");
            _glow = Kit.Panel(_panel, "Glow", Gold, UISkin.Glow, new(Anchors.Middle, 0, 40, 900, 900));
            _insignia = Kit.Place(UISkin.IconImage(_panel, "Insignia", UISkin.RankIcon("recruit")), new(Anchors.Middle, 0, 60, 300, 300));
            _title = Kit.Title(_panel, "Title", "cer.promoted", 64, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Middle, 0, -150, 1100, 80));
            _rank = Kit.Raw(_panel, "Rank", "", 28, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Middle, 0, -212, 1100, 44), heavy: true);
        }

        public void Show(string rank, int level, int levels)
        {
            // Compares with the title before the gain, so a rank passed on the way counts too: two
            // levels gained to reach 6 compare 6 with 4. At least one level is taken back.
            bool promoted = Progression.TitleAt(level) != Progression.TitleAt(level - Math.Max(1, levels));
            Kit.SetKey(_title, promoted ? "cer.promoted" : "cer.levelup");
            Kit.SetRaw(_rank, $"{Names.Rank(rank)}  ·  {Loc.F("pg.level", level)}");
            _insignia.Sprite = UISkin.RankIcon(rank) ?? UIIcons.Army;
            _panel.Owner.Active = true;
            Pose(0f);
        }

        public void Hide() => _panel.Owner.Active = false;

        /// <param name="t">Seconds since it opened.</param>
        public void Pose(float t)
        {
            float entered = Numbers.Clamp01(t / 0.45f);
            // After the entrance of 0.45 seconds the badge goes on breathing by 2 percent.
            _insignia.Rect.Scale = new Vector2(entered < 1f ? Overshoot(entered, 0.25f) : 1f + 0.02f * MathF.Sin(2.2f * t));
            _insignia.Rect.Turn = -14f * (1f - entered);

            // Full for the first 0.1 seconds and gone at 1.3. The glow's alpha falls from 0.95 to
            // 0.35, so it stays lit behind the badge.
            float flare = Numbers.Clamp01(1f - (t - 0.1f) / 1.2f);
            _glow.Color = Gold.WithAlpha(0.35f + 0.6f * flare);
            _glow.Rect.Scale = new Vector2(1f + 0.4f * (1f - flare) + 0.03f * MathF.Sin(1.5f * t));

            // The title appears between 0.3 and 0.6 seconds and the rank between 0.5 and 0.8. A
            // tap that jumps to 0.6 thus finds the title complete and the rank a third visible.
            float named = Numbers.Clamp01((t - 0.3f) / 0.3f);
            _title.Color = Theme.Signal.WithAlpha(named);
            _title.Rect.Scale = new Vector2(1f + 0.4f * (1f - named));
            _rank.Color = Theme.Ink.WithAlpha(Numbers.Clamp01((t - 0.5f) / 0.3f));
        }
    }
}
