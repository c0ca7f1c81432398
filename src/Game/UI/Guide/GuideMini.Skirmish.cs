/*
 * Draws a small endless tank fight for the guide. The constructor makes the tanks and bolts and
 * notes where each tank stands; Pose then places them from the time alone. Nothing builds up
 * between frames, so time may jump.
 */
namespace Drovnik;

public static partial class GuideMini
{
    /// <summary>Three tanks a side that fire at each other for ever.</summary>
    public sealed class Skirmish
    {
        private const int Row = 3;
        /// <summary>
        /// Tanks 0 to 2 stand at the left and 3 to 5 at the right, from top to bottom, so (5, 1) is
        /// the lowest right tank firing at the middle left one.
        /// </summary>
        private static readonly (int From, int To)[] Shots = [(0, 4), (5, 1), (2, 3)];

        private readonly UiImage[] _tanks = new UiImage[2 * Row], _bolts = new UiImage[Shots.Length];
        private readonly Vector2[] _home = new Vector2[2 * Row];
        private readonly Vector2 _size;

        public Skirmish(GuideKit kit, UiRect parent, Vector2 size)
        {
            _size = size;
            kit.Image(parent, "Grass", kit.Card, GuideKit.Grass, Vector2.Zero, size);
            kit.Image(parent, "Patch", GuideArt.Glow, new Color(0.25f, 0.37f, 0.2f), size * new Vector2(0.1f, -0.1f), 0.7f * size);
            for (int tank = 0; tank < _tanks.Length; tank++)
            {
                bool left = tank < Row;
                int row = tank % Row;
                // The middle tank of each side stands further back.
                float reach = row == 1 ? 0.38f : 0.3f;
                _home[tank] = size * new Vector2(left ? -reach : reach, 0.25f - 0.25f * row);
                _tanks[tank] = kit.Unit(parent, UnitKind.Vanguard, left ? Team.Player : Team.Enemy, _home[tank], 0.3f * size.Y);
                if (!left)
                    _tanks[tank].Rect.Scale = new Vector2(-1f, 1f);
            }
            for (int bolt = 0; bolt < _bolts.Length; bolt++)
                _bolts[bolt] = kit.Image(parent, "Bolt", kit.Card, new Color(1f, 0.9f, 0.55f), Vector2.Zero,
                    new Vector2(0.05f * size.X, MathF.Max(0.018f * size.Y, 3f)));
        }

        public void Pose(float time)
        {
            for (int tank = 0; tank < _tanks.Length; tank++)
            {
                // Adding the tank's number to the phase keeps them from rocking in step.
                float rock = MathF.Sin(1.3f * time + tank) * 0.012f * _size.X;
                GuideKit.Place(_tanks[tank], _home[tank] + new Vector2(tank < Row ? rock : -rock, 0f));
            }
            for (int bolt = 0; bolt < _bolts.Length; bolt++)
            {
                // Bolts fly between resting places and ignore the rocking.
                Vector2 from = _home[Shots[bolt].From], to = _home[Shots[bolt].To], way = to - from;
                float flown = Numbers.Clamp01(Anim.Part(1.6f * time + 0.37f * bolt));
                GuideKit.Place(_bolts[bolt], Anim.Lerp(from, to, flown));
                _bolts[bolt].Rect.Turn = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
                // Hidden for the last tenth of the way, so its return to the muzzle isn't seen.
                GuideKit.Fade(_bolts[bolt], flown < 0.9f ? 1f : 0f);
            }
        }
    }
}
