/*
 * Plays a 5.6 second film in which two tanks take turns to fire five shots at an enemy, whose
 * health bar empties before it bursts. Build creates the pictures once, and Pose sets them from
 * the time alone, so the guide can loop or jump to any moment. Shoot poses bolts, muzzle flashes
 * and impact and hands back the hit count, from which Pose sizes the health bar. The wreck runs on
 * fixed times of its own, which must stay behind the last hit.
 */
namespace Drovnik;

/// <summary>A tap on an enemy has the selected tanks shoot it down.</summary>
public sealed class AttackScene : ControlsScene
{
    private const int Shots = 5;
    /// <summary>
    /// ShotSeconds counts from the firing and includes the flight, which leaves 0.25 seconds for
    /// the impact.
    /// </summary>
    private const float HealthWidth = 114f, Flight = 0.2f, ShotSeconds = 0.45f;

    private static readonly Vector2[] Guns = [new(-420f, 60f), new(-360f, -100f)];
    private static readonly Vector2 Victim = new(360f, -10f), Muzzle = new(70f, 14f), Aim = Victim + new Vector2(-20f, 10f);

    private readonly UiImage[] _bolts = new UiImage[2], _muzzles = new UiImage[2], _smoke = new UiImage[3];
    private UiImage _enemy = null!, _bracket = null!, _health = null!, _healthBack = null!, _explosion = null!, _impact = null!;
    private Pointer _hand = null!;

    public AttackScene() : base("اضغط على العدو لتهاجمه", "كل لون غير لونك عدو",
        "CLICK AN ENEMY TO ATTACK IT", "EVERY COLOUR BUT YOURS IS AN ENEMY") => Period = 5.6f;

    protected override void Build()
    {
        UiRect field = Field();
        for (int gun = 0; gun < Guns.Length; gun++)
        {
            Ring(field, Guns[gun] + new Vector2(0f, -40f), 170f, 76f);
            Tank(field, Guns[gun], 150f);
            _muzzles[gun] = Glow("Muzzle", new(1f, 0.85f, 0.45f), Guns[gun] + Muzzle, 80f);
        }
        // Made before the enemy, so that the smoke rises from behind it.
        for (int i = 0; i < _smoke.Length; i++)
            _smoke[i] = Glow("Smoke", new(0.12f, 0.12f, 0.13f), Victim, 140f);
        _enemy = Enemy(field, Victim, 150f);
        _healthBack = Kit.Image(field, "HealthBack", Kit.Card, new Color(0.05f, 0.06f, 0.08f, 0.9f), Victim + new Vector2(0f, 88f), new(120f, 14f));
        _health = GuideMeters.Bar(Kit, field, "Health", UIFactory.HostileRed, Victim + new Vector2(-HealthWidth / 2f, 88f), new(HealthWidth, 9f));
        _bracket = Kit.Image(field, "Bracket", UIIcons.Box, UIFactory.HostileRed, Victim, new(190f));
        for (int gun = 0; gun < Guns.Length; gun++)
        {
            _bolts[gun] = Kit.Image(field, "Bolt", Kit.Card, new Color(1f, 0.92f, 0.6f), Guns[gun], new(46f, 7f));
            // The bolt is a flat strip, so it is turned to its line of flight: from the first gun
            // the way is (690, -74), about -6 degrees.
            Vector2 way = Aim - Guns[gun] - Muzzle;
            _bolts[gun].Rect.Turn = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        }
        _impact = Glow("Impact", new(1f, 0.65f, 0.25f), Victim, 120f);
        _explosion = Glow("Explosion", new(1f, 0.55f, 0.18f), Victim, 260f);
        _hand = Kit.Pointer(Page, 150f)
            .From(0f, Victim + new Vector2(200f, -260f)).Move(0.7f, Victim + new Vector2(14f, -8f)).Tap(0.9f, Victim)
            .Move(1.5f, Victim + new Vector2(180f, -160f)).Leave(2f, Victim + new Vector2(300f, -300f));

        UiImage Glow(string name, Color colour, Vector2 position, float size) =>
            Kit.Image(field, name, GuideArt.Glow, colour, position, new(size));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        float aimed = Anim.Seg(time, 1f, 1.3f);
        // The bracket grows and straightens by 1.3 seconds, just before the first shot at 1.35,
        // and shrinks away while the enemy burns out.
        GuideKit.Scale(_bracket, Anim.Back(aimed) * (1f - Anim.Seg(time, 3.4f, 3.6f)));
        _bracket.Rect.Turn = 90f * (1f - aimed);

        int hits = Shoot(time);
        GuideMeters.Grow(_health, HealthWidth * (1f - hits / (float)Shots));
        _health.Owner.Active = _healthBack.Owner.Active = hits < Shots;

        // The last shot lands at 1.35 + 4 * 0.42 + 0.2 = 3.23 seconds; changing the number or pace
        // of shots means moving these times too.
        float wrecked = Anim.Seg(time, 3.45f, 3.6f);
        _enemy.Color = new(1f - 0.78f * wrecked, 1f - 0.78f * wrecked, 1f - 0.76f * wrecked);
        float burst = Anim.Seg(time, 3.45f, 4.1f);
        GuideKit.Scale(_explosion, 0.3f + 1.2f * burst);
        // Without the test for 0 the glow would stand at full strength before the burst, as 1 -
        // burst is 1 then.
        GuideKit.Fade(_explosion, burst is > 0f and < 1f ? 1f - burst : 0f);
        for (int i = 0; i < _smoke.Length; i++)
        {
            float risen = Anim.Part(0.6f * time + 0.33f * i);
            GuideKit.Place(_smoke[i], Victim + new Vector2(-10f + 12f * i, 20f + 110f * risen));
            GuideKit.Scale(_smoke[i], 0.4f + 0.8f * risen);
            GuideKit.Fade(_smoke[i], 0.5f * wrecked * (1f - risen));
        }
        _hand.Play(time);
    }

    /// <summary>Poses the shots, which the tanks fire in turn, and returns how many have hit.</summary>
    private int Shoot(float time)
    {
        // Everything is cleared first, because the loop below skips shots that aren't in the air
        // or striking and would leave their last look standing.
        GuideKit.Fade(_impact, 0f);
        for (int gun = 0; gun < Guns.Length; gun++)
        {
            GuideKit.Fade(_bolts[gun], 0f);
            GuideKit.Fade(_muzzles[gun], 0f);
        }

        int hits = 0;
        for (int shot = 0; shot < Shots; shot++)
        {
            int gun = shot % 2;
            // A gun fires again after 0.84 seconds, longer than a shot lasts, so one bolt per gun
            // is enough. Impacts last 0.25 seconds and come 0.42 apart, so they can share one
            // picture.
            float fired = 1.35f + 0.42f * shot, lands = fired + Flight, over = fired + ShotSeconds;
            // Counted before the skip below, so that finished shots still count: at 2 seconds two
            // have landed and the bar is 114 * 3/5 = 68.4 wide.
            if (time >= lands)
                hits++;
            if (time < fired || time > over)
                continue;
            GuideKit.Fade(_muzzles[gun], 1f - Anim.Seg(time, fired, fired + 0.15f));
            if (time < lands)
            {
                GuideKit.Place(_bolts[gun], Anim.Lerp(Guns[gun] + Muzzle, Aim, Anim.Seg(time, fired, lands)));
                GuideKit.Fade(_bolts[gun], 1f);
                continue;
            }
            float spent = Anim.Seg(time, lands, over);
            GuideKit.Scale(_impact, 0.6f + spent);
            GuideKit.Fade(_impact, 1f - spent);
        }
        return hits;
    }
}
