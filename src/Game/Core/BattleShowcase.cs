/*
 * Runs a short scripted battle as a state machine driven by Update: Hold waits, Engaged keeps
 * sending player units without a target at the nearest enemy, and Finished does nothing more.
 * Initialize must come before StartNow or RetargetIdleUnits, which use the registry unchecked,
 * while Update idles until the config is there. While the camera is led, _focus glides towards a
 * point computed afresh from unit positions. Input from the player ends the show in either running
 * phase.
 */
namespace Drovnik;

/// <summary>
/// The battle that may open a round: both armies stand, then the first side attacks by itself and the camera follows,
/// until the player does anything or one side has no guns left.
/// </summary>
public sealed class BattleShowcase : Component
{
    private enum Phase { Hold, Engaged, Finished }

    private GameConfig? _config;
    private UnitRegistry _units = null!;
    private SelectionManager? _selection;
    private RTSCameraController? _camera;
    private RTSInputRouter? _input;
    private MapGenerator? _map;
    private Phase _phase;
    private float _timer, _retargetTimer;
    private Vector3 _focus;

    public void Initialize(GameConfig config, UnitRegistry units, SelectionManager? selection, RTSCameraController? camera,
        RTSInputRouter? input, MapGenerator? map)
    {
        (_config, _units, _selection, _camera, _input, _map) = (config, units, selection, camera, input, map);
        // Needs the fields assigned just above, since the shot is computed from _units and _map.
        // TrackTheFight later eases onward from this point.
        _focus = EstablishingShot();
        if (LeadsCamera)
            _camera!.SnapTo(_focus);
    }

    /// <summary>Without two armies there is nothing to look at: the player stays with his base.</summary>
    private bool LeadsCamera => _config is { ShowcaseCameraFollow: true } && _camera != null && !BattleOver;

    public void StartNow()
    {
        // A call after the assault has begun, or after the end, does nothing, so the show can't be
        // restarted.
        if (_phase == Phase.Hold)
            BeginAssault();
    }

    public void RetargetIdleUnits() => OrderEveryIdleUnit();

    protected override void Update() => Tick(Time.Delta);

    private void Tick(float dt)
    {
        if (_phase == Phase.Finished || _config == null)
            return;
        if (_input is { PlayerActed: true })
        {
            Finish("player took control");
            return;
        }
        _timer += dt;
        // BattleOver ends the show only in this phase. With a side unarmed from the start, Hold
        // still runs its full time without leading the camera, the assault begins, and the next
        // tick finishes.
        if (_phase == Phase.Engaged)
        {
            if (BattleOver)
            {
                Finish("one side has been destroyed");
                return;
            }
            _retargetTimer -= dt;
            if (_retargetTimer <= 0f)
            {
                _retargetTimer = _config.ShowcaseRetargetInterval;
                OrderEveryIdleUnit();
            }
        }
        else if (_timer >= _config.ShowcaseHoldSeconds)
            BeginAssault();
        if (LeadsCamera)
            TrackTheFight(dt);
    }

    private void BeginAssault()
    {
        _phase = Phase.Engaged;
        _retargetTimer = _config!.ShowcaseRetargetInterval;
        _selection?.SelectAll();
        // The orders are given while this text is being built: without the log line, the opening
        // attack would wait for the first retarget.
        Log.Info($"[Drovnik] Showcase: {OrderEveryIdleUnit()} allied units ordered onto the hostile line "
            + $"({_units.AliveCount(Team.Player)} vs {_units.AliveCount(Team.Enemy)}).");
    }

    private int OrderEveryIdleUnit()
    {
        int ordered = 0;
        foreach (UnitController unit in _units.Of(Team.Player))
        {
            // Units that already have a target keep it, so a repeated call doesn't pull them out
            // of their fight.
            if (!Targeting.IsAlive(unit) || unit.Combat.HasTarget)
                continue;
            // The search has no practical range limit, and only orders that OrderAttack accepts
            // are counted.
            if (Targeting.FindNearest(unit, _units, float.MaxValue) is { } target && unit.Combat.OrderAttack(target, 0.82f))
                ordered++;
        }
        return ordered;
    }

    private void Finish(string reason)
    {
        _phase = Phase.Finished;
        Log.Info($"[Drovnik] Showcase over - {reason}. Allied {_units.AliveCount(Team.Player)}/{_units.TotalCount(Team.Player)}, "
            + $"hostile {_units.AliveCount(Team.Enemy)}/{_units.TotalCount(Team.Enemy)}.");
    }

    private void TrackTheFight(float dt)
    {
        bool engaged = _phase == Phase.Engaged;
        Vector3 aim = engaged ? FightCentre() : EstablishingShot();
        // Exponential easing, independent of the frame rate: a frame of 1/60 s closes about 2.3%
        // of the gap, and one second closes about 75% towards a steady aim, in however many
        // frames.
        _focus += (aim - _focus) * Numbers.Clamp01(1f - MathF.Exp(-1.4f * dt));
        _camera!.EaseTo(_focus);
        _camera.EaseZoom(engaged ? _config!.ShowcaseZoom : _config!.StartZoom, 0.75f * dt);
    }

    // ---- where to look

    private bool BattleOver => !HasGuns(Team.Player) || !HasGuns(Team.Enemy);

    /// <summary>
    /// Living units without weapons don't count, so a side left with only those has lost.
    /// </summary>
    private bool HasGuns(Team side)
    {
        IReadOnlyList<UnitController> units = _units.Of(side);
        for (int i = 0; i < units.Count; i++)
            if (Targeting.IsAlive(units[i]) && units[i].Profile.Armed)
                return true;
        return false;
    }

    /// <summary>
    /// Lies 38% of the way from the player's army to the enemy's: with centres at x = 0 and x =
    /// 100, the camera looks at x = 38.
    /// </summary>
    private Vector3 EstablishingShot() => Vector3.Lerp(Centroid(Team.Player), Centroid(Team.Enemy), 0.38f);

    /// <summary>
    /// With no living unit on that side, the map's centre for it is used, and without a map the
    /// origin.
    /// </summary>
    private Vector3 Centroid(Team side) => Mean(_units.Of(side), static _ => true)
        ?? (side == Team.Player ? _map?.BaseCenter : _map?.EnemyCenter) ?? Vector3.Zero;

    private Vector3 FightCentre() => Mean(_units.All, static unit => unit.Combat.HasTarget) ?? (Centroid(Team.Player) + Centroid(Team.Enemy)) / 2f;

    /// <summary>
    /// Returns null rather than dividing by zero when no living unit passes the test; the callers'
    /// ?? fallbacks rely on that.
    /// </summary>
    private static Vector3? Mean(IReadOnlyList<UnitController> units, Func<UnitController, bool> counts)
    {
        Vector3 sum = Vector3.Zero;
        int count = 0;
        for (int i = 0; i < units.Count; i++)
        {
            UnitController unit = units[i];
            if (!Targeting.IsAlive(unit) || !counts(unit))
                continue;
            sum += unit.Position;
            count++;
        }
        return count == 0 ? null : sum / count;
    }
}
