/*
 * Plays twelve battle effects over and over on a grid, next to a moving tank. Build fills two
 * lists through Show, one with the effect and its interval, one with the seconds left, and Update
 * walks both by the same index. That index also gives the spot, so the order of the Show calls is
 * the layout.
 */
namespace Drovnik;

/// <summary>Every picture of a battle, each on its own spot and again and again, beside a tank that drives in a circle.</summary>
public sealed class EffectsScene : StagedScene
{
    private const float Spacing = 11f;
    private const int PerRow = 4;

    private readonly List<(Action<Vector3> Play, float Every)> _shows = [];
    private readonly List<float> _due = [];
    private UnitController _tank = null!;

    protected override void Build()
    {
        UnitSpawnContext context = new BattleStage(Owner, Camera, 0).Context;
        _tank = UnitController.Create("Tank", Team.Player, UnitProfile.Vanguard(), new Vector3(-12f, 0f, 0f), 0f, context, Owner);
        context.Registry.Register(_tank);
        EffectPool effects = context.Effects!;
        DamagePopupPool popups = context.Popups!;

        Show(2.5f, at => effects.MuzzleFlash(at + new Vector3(0f, 1.2f, 0f), new Vector3(1f, 0f, -0.4f)));
        Show(2.5f, at => effects.Impact(at + new Vector3(0f, 1f, 0f), Vector3.UnitX));
        Show(4f, effects.HeavyImpact);
        Show(8f, effects.Explosion);
        Show(9f, at => effects.Demolition(at, 5f));
        Show(2.5f, at => effects.Construction(at, 4f));
        Show(0.3f, at => effects.DamageSmoke(at, 0.8f));
        Show(0.4f, at => effects.BuildingFire(at, 0.7f));
        Show(0.5f, at => effects.ChimneySmoke(at + new Vector3(0f, 3f, 0f), steam: false));
        Show(0.2f, effects.WorkDust);
        Show(2f, effects.Promotion);
        Show(0.6f, at => popups.Show(at, Rand.Range(5f, 300f), (Team)Rand.Range(0, 2)));

        AddGround(new Color(0.36f, 0.42f, 0.24f));
        LightAsInMatch(context.Config);
        // Twelve shows in rows of four make three rows, so this is the middle of the grid: x = 1.5
        // * 11 = 16.5, z = 11.
        Center = new Vector3(0.5f * (PerRow - 1) * Spacing, 0f, Spacing);
        Distance = 46f;
        Pitch = 34f;
    }

    protected override void Update()
    {
        // The goal lies ahead and to the right and moves with the tank, so it is never reached and
        // the tank keeps turning.
        _tank.Movement.SetDestination(_tank.Position + _tank.Movement.Heading * 12f + _tank.Owner.Right * 6f, _tank.Movement.Heading);
        for (int i = 0; i < _shows.Count; i++)
        {
            _due[i] -= Time.Delta;
            if (_due[i] > 0f)
                continue;

            _due[i] = _shows[i].Every;
            // Show 6 lands in column 2, row 1, at (22, 0, 11).
            _shows[i].Play(new Vector3(i % PerRow * Spacing, 0f, i / PerRow * Spacing));
        }
    }

    private void Show(float every, Action<Vector3> play)
    {
        _shows.Add((play, every));
        _due.Add(0.5f);
    }
}
