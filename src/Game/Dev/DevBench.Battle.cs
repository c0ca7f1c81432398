/*
 * Puts two equal armies on the field and keeps them near full strength while the benchmark
 * measures. Stage runs once: it sets the config, spawns a wave for each side and sends both across
 * the centre. TopUp then runs beside the measurements until _topUp is cleared, using the same
 * Field and SpawnWave to fill the gaps.
 */
using System.Collections;

namespace Drovnik;

/// <summary>The battle that is measured: two armies that fight each other across the middle of the map.</summary>
public sealed partial class DevBench
{
    /// <summary>
    /// LargestWave caps one side's replacements in one pass: with 70 missing, 28 come now and the
    /// others in later passes.
    /// </summary>
    private const int UnitsPerRow = 14, LargestWave = 28;
    private const float Spacing = 4.4f;

    private IEnumerator Stage(GameBootstrap game)
    {
        GameConfig config = game.Config;
        (config.EnemyAI, config.EnemyBase) = (false, true);
        yield return _stage.Begin(_stage.Room("BENCH"), "a benchmark is being staged");

        (Vector3 centre, Vector3 way) = Field(game);
        foreach (Team side in (Team[])[Team.Player, Team.Enemy])
        {
            // The player stands at -26 along the way and faces forward, the enemy at +26 and faces
            // back, so the fronts start 52 apart.
            float sign = side == Team.Player ? -1f : 1f;
            game.Economy.Set(side, 200_000);
            SpawnWave(game, side, _perSide, centre + sign * 26f * way, -sign * way);
        }
        game.CameraRig.SnapTo(centre);
        game.CameraRig.SnapZoom(0.55f);
        yield return null;

        // Each side is sent to where the other one started, which makes them meet in the middle.
        _stage.AttackMove(Team.Player, centre + 26f * way);
        _stage.AttackMove(Team.Enemy, centre - 26f * way);
        Say($"staged {game.Units.AliveCount(Team.Player)} v {game.Units.AliveCount(Team.Enemy)} on "
            + $"{MapProfile.At(config.MapIndex).DisplayName} at {Numbers.Round(config.MapSize)}m");
    }

    /// <summary>The middle of the map, and the way across it from the first side's home to the other's.</summary>
    private static (Vector3 Centre, Vector3 Way) Field(GameBootstrap game)
    {
        // Height is dropped to keep the direction level. Homes at the same spot give a zero
        // direction, because normalizing a zero length would yield NaN.
        Vector3 way = (game.HomeOf(Team.Enemy) - game.HomeOf(Team.Player)) with { Y = 0f };
        return (game.Map.RingCenter, way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero);
    }

    private void SpawnWave(GameBootstrap game, Team side, int count, Vector3 front, Vector3 forward)
    {
        if (game.ReserveOf(side) is not { } reserve)
            return;
        // Kinds are dealt out in turn, and the stock is counted with the same i % mix.Length as
        // the deployment, so the two must change together. Five different kinds and a count of 12
        // give 3, 3, 2, 2, 2.
        UnitKind[] mix = BattleStage.Mix;
        foreach (IGrouping<UnitKind, int> wanted in Enumerable.Range(0, count).GroupBy(i => mix[i % mix.Length]))
            reserve.EnsureStock(wanted.Key, wanted.Count());

        for (int i = 0; i < count; i++)
            _stage.Deploy(side, mix[i % mix.Length], BattleStage.PlaceInRows(i, UnitsPerRow, Spacing, front, forward), Planar.YawOf(forward));
    }

    /// <summary>Replaces losses and sends everybody on, while the battle is being measured.</summary>
    private IEnumerator TopUp(GameBootstrap game)
    {
        while (_topUp)
        {
            yield return Wait.Seconds(4f);
            // The flag may have been cleared during the pause; without this second look one more
            // wave would appear after the end.
            if (!_topUp)
                yield break;
            (Vector3 centre, Vector3 way) = Field(game);
            foreach (Team side in (Team[])[Team.Player, Team.Enemy])
            {
                float sign = side == Team.Player ? -1f : 1f;
                // Zero or less when the side is full; the attack order is still given again, to
                // old and new units alike.
                int missing = _perSide - game.Units.AliveCount(side);
                if (missing > 0)
                    SpawnWave(game, side, Math.Min(missing, LargestWave), centre + sign * 60f * way, -sign * way);
                _stage.AttackMove(side, centre - sign * 30f * way);
            }
        }
    }
}
