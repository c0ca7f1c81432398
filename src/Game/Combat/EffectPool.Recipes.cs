/*
 * Builds battlefield effects by layering simple pieces: each recipe calls Add with a model, a
 * place and a rotation, then chains timing, size, motion and colour onto the Builder it gets back.
 * The recipes return nothing, so a caller starts an effect and has no handle to move or stop it.
 * Delays set the order in which the layers of one effect appear. Lights, Jolt and the ground may
 * be absent, and the recipes then do without them; _config and _models must be set before a recipe
 * that reads them is called. OnGround and ShockRing fit pieces to the terrain, and the small
 * helpers at the end supply directions and rotations.
 */
namespace Drovnik;

// What each effect is made of. Sounds, lights and jolts of the camera belong to the recipe.
public sealed partial class EffectPool
{
    /// <summary>Radians by which scattered things turn on from one to the next, so that they never line up.</summary>
    private const float GoldenAngle = 2.399963f;

    /// <summary>
    /// Shared by HeavyImpact, Explosion and Demolition, so a change here tints the light of all
    /// three.
    /// </summary>
    private static readonly Color FireLight = new(1f, 0.62f, 0.28f);
    private static readonly Color MuzzleLight = new(1f, 0.8f, 0.5f);
    private static readonly Color PromotionLight = new(1f, 0.85f, 0.35f);

    public void MuzzleFlash(Vector3 position, Vector3 forward)
    {
        float s = _config.MuzzleFlashScale;
        // Normalised so that the offsets below are true distances, whatever the length of forward.
        // The config's scale stretches the pieces and their offsets, but neither the light nor the
        // speed of the smoke.
        Vector3 ahead = Numbers.Normalize(forward);
        Lights?.Light(position + 0.6f * ahead, MuzzleLight, 2.6f, 7f, 0.09f);

        Add(_models.MuzzleCone, position, LookAlong(forward))
            .Life(0.12f).Scale(1.7f * s, 3.2f * s, 2.6f).Hot(1f).Fade(0f, 1.5f);
        Add(_models.MuzzleFlash, position + 0.45f * s * ahead, Random.Rotation)
            .Life(0.1f).Scale(0.9f * s, 1.9f * s, 2.2f).Hot(1f).Fade(0f, 1.4f);
        Add(_models.SmokePuff, position + 1.1f * s * ahead, Random.Rotation)
            .Delay(0.03f).Life(0.6f).Scale(0.5f * s, 2.3f * s, 1.4f)
            .Move(2.6f * ahead + Up(1.2f), drag: 1.8f).Colour(0.95f, 0.93f, 0.9f, 0.45f).Fade(0f, 0.8f);
        Add(_models.SmokePuff, position + 0.4f * s * ahead + Up(0.2f), Random.Rotation)
            .Delay(0.08f).Life(1.2f).Scale(0.8f * s, 2.8f * s, 1.2f)
            .Move(0.7f * ahead + Up(1.1f), drag: 1.2f).Colour(0.8f, 0.79f, 0.77f, 0.3f).Fade(0.1f, 1f);
    }

    /// <summary>A defence's shot: a muzzle flash with more smoke.</summary>
    public void EmplacementFlash(Vector3 position, Vector3 forward, float scale)
    {
        // The flash takes its size from the config; scale acts only on the extra puff. That puff
        // uses forward as it comes, so forward should have length 1: at length 2 it would start
        // twice as far ahead and move twice as fast.
        MuzzleFlash(position, forward);
        Add(_models.SmokePuff, position + 0.6f * forward, Random.Rotation)
            .Life(0.75f).Scale(0.4f * scale, 1.9f * scale, 1.5f)
            .Move(2.2f * forward + Up(0.9f), -0.5f, 1.5f).Colour(1f, 0.97f, 0.9f, 0.34f).Fade(0.1f, 1.3f);
    }

    public void Impact(Vector3 position) => Impact(position, Vector3.Zero);

    /// <summary>Sparks fly back against the <paramref name="incoming"/> direction; upwards when that is zero.</summary>
    public void Impact(Vector3 position, Vector3 incoming)
    {
        // The last figure is drawn anew for each hit, so that a burst of them doesn't repeat one
        // identical sound.
        AudioDirector.Cue(SoundId.Impact, position, 0.75f, Random.Range(0.9f, 1.12f));
        float s = _config.ImpactScale;
        // The test is on the squared length, so anything up to 0.001 long counts as zero;
        // normalising a zero vector would give NaN. An incoming direction of (0, 0, 50) gives (0,
        // 0, -1).
        Vector3 back = incoming.LengthSquared() <= 1e-6f ? Vector3.UnitY : -Vector3.Normalize(incoming);

        Add(_models.ImpactBurst, position, Random.Rotation)
            .Life(0.18f).Scale(0.8f * s, 3f * s, 3f).Spin(260f).Hot(1f).Fade(0f, 1.6f);
        Add(_models.SparkFan, position, LookAlong(back))
            .Life(0.24f).Scale(1.1f * s, 4.2f * s, 2.2f).Hot(1f).Fade(0.25f, 1.3f);
        Add(_models.EmberPuff, position, Random.Yaw)
            .Delay(0.02f).Life(0.28f).Scale(0.8f * s, 2.6f * s, 2.4f).Move(Up(1.6f), drag: 2f).Hot(0.6f).Fade(0f, 1.7f);
        Add(_models.SmokePuff, position + 0.4f * back, Random.Rotation)
            .Delay(0.05f).Life(0.8f).Scale(0.4f * s, 1.9f * s, 1.3f)
            .Move(1.4f * back + Up(1.2f), drag: 1.6f).Colour(0.55f, 0.53f, 0.51f, 0.42f).Fade(0.1f, 1.1f);
    }

    /// <summary>A heavy shell hits: earth is thrown up and scorched.</summary>
    public void HeavyImpact(Vector3 position)
    {
        AudioDirector.Cue(SoundId.Explosion, position, 0.8f, Random.Range(1.05f, 1.2f));
        Lights?.Light(position + Up(1f), FireLight, 5f, 14f, 0.5f);
        Jolt?.Invoke(position, 0.35f);
        Vector3 ground = OnGround(position, out Vector3 normal);
        // Brings a burst in the air down to 0.3 above the ground, but never raises a lower one:
        // over ground at 10, a hit at 12 moves to 10.3 and one at 10.1 stays. Without ground the
        // height is left alone.
        Vector3 foot = position with { Y = MathF.Min(position.Y, ground.Y + 0.3f) };

        Add(_models.ExplosionBurst, foot + Up(0.4f), Random.Yaw)
            .Life(0.45f).Scale(0.8f, 3.2f, 2.8f).Hot(1f).Fade(0.1f, 1.5f);
        // Steps of 2.1 radians are about a third of a circle, so the three puffs part to different
        // sides, each with a random turn of its own.
        for (int k = 0; k < 3; k++)
        {
            Vector3 aside = Planar.Polar(2.1f * k + Random.Value);
            Add(_models.SmokePuff, foot + Up(0.3f), Random.Rotation)
                .Life(1.3f + 0.4f * Random.Value).Scale(0.8f, 3.4f, 1.3f)
                .Move(2f * aside + Up(4.5f), 3f, 1.4f).Colour(0.45f, 0.38f, 0.3f, 0.7f).Fade(0.2f, 1f);
        }

        // The mark needs real ground to lie on, so it is left out when there is none. The product
        // turns it about the vertical first and tilts it to the slope afterwards; the other order
        // would lift it off a slope.
        if (_ground != null)
            Add(_models.ScorchDecal, ground + Up(0.05f), Flat(normal) * Random.Yaw)
                .Life(6f).Scale(2.4f, 2.6f, 1f).Colour(1f, 1f, 1f, 0.8f).Fade(0.6f, 1f);
    }

    /// <summary>A vehicle blows up: fireball, debris, flames that lick on, and smoke.</summary>
    public void Explosion(Vector3 position)
    {
        AudioDirector.Cue(SoundId.Explosion, position, 1f, Random.Range(0.92f, 1.08f));
        Lights?.Light(position + Up(1.2f), FireLight, 7f, 18f, 0.9f);
        Jolt?.Invoke(position, 0.55f);
        // Stretches the pieces, but not the speeds, delays or lights: a larger scale gives a
        // bigger blast that runs at the same pace.
        float s = _config.ExplosionScale;
        Vector3 ground = OnGround(position, out Vector3 normal);

        Add(_models.ExplosionBurst, position + Up(0.5f), Random.Yaw)
            .Life(0.5f).Scale(1.8f * s, 7f * s, 2.6f).Move(Up(2.6f), drag: 1.4f).Spin(45f).Hot(0.8f).Fade(0.18f, 1.8f);
        Add(_models.MuzzleFlash, position + Up(0.8f), Random.Rotation)
            .Life(0.12f).Scale(2.5f * s, 6.5f * s, 3f).Hot(1f).Fade(0f, 1.2f);
        ShockRing(position, 0.25f, 2f * s, 12f * s, 2.6f)
            .Life(0.55f).Colour(1f, 1f, 1f, 0.7f).Fade(0.05f, 1.3f);
        // Each shard turns about 137.5 degrees on from the last, plus a little chance: 0, 137.5,
        // 275, then 412.5, which is 52.5. They scatter to all sides without an even star showing.
        for (int k = 0; k < 6; k++)
        {
            Vector3 aside = Planar.Polar(GoldenAngle * k + 0.6f * Random.Value);
            Add(_models.DebrisShard, position, Random.Rotation)
                .Life(0.9f + 0.35f * Random.Value).Scale(0.85f * s, 0.85f * s, 1f)
                .Move(Random.Range(5f, 10f) * aside + Up(Random.Range(7f, 12f)), -24f, 0.35f).Ground()
                .Spin(Random.Direction, Random.Range(220f, 460f)).Fade(0.62f, 1.2f);
        }

        for (int k = 0; k < 3; k++)
        {
            Vector3 aside = Planar.Polar(2.09f * k + Random.Value);
            // The first puff is the darkest. Green and blue are taken slightly below red, which
            // warms the grey: 0.42 gives about 0.42, 0.41 and 0.39.
            float grey = k == 0 ? 0.42f : 0.62f;
            Add(_models.SmokePuff, position + 0.8f * s * aside + Up(0.24f * s), Random.Rotation)
                .Delay(0.1f + 0.13f * k).Life(1.6f + 0.25f * k).Scale(1.4f * s, 5.4f * s, 1.3f)
                .Move(1.2f * aside + Up(3.4f), drag: 0.7f).Spin(24f).Colour(grey, 0.97f * grey, 0.94f * grey, 0.78f).Fade(0.12f, 1f);
        }

        // The wreck goes on glowing.
        Lights?.Light(ground + Up(1.4f), FireLight, 2.2f, 9f, 5f);
        // The flames start about 0.42 apart and live at least 0.55, so as a rule the next is lit
        // before the last is out. With Random.Value between 0 and 1, the tenth starts by 4.38 and
        // is gone by about 5.2.
        for (int k = 0; k < 10; k++)
        {
            Vector3 aside = Planar.Polar(GoldenAngle * k + 0.5f * Random.Value) * (0.35f + 0.5f * Random.Value);
            Add(_models.FlameLick, position + s * aside + Up(0.1f * s), Upright())
                .Delay(0.4f + 0.42f * k + 0.2f * Random.Value).Life(0.55f + 0.3f * Random.Value).Scale(0.55f * s, 1.35f * s, 1.8f)
                .Move(Drift(0.3f, 1.5f), drag: 1.4f).Hot(1f).Fade(0.3f, 1.3f);
        }

        // Puffs come 1.15 apart and live 2.3, twice as long, so two overlap for most of the plume.
        // The last starts at 4.55 and outlasts the flames, ending at 6.85.
        for (int k = 0; k < 4; k++)
            Add(_models.SmokePuff, position + Up(0.8f), Random.Rotation)
                .Delay(1.1f + 1.15f * k).Life(2.3f).Scale(0.9f * s, 3.8f * s, 1.1f)
                .Move(Drift(0.4f, 2.6f), drag: 0.5f).Spin(18f).Colour(0.3f, 0.29f, 0.28f, 0.55f).Fade(0.15f, 1f);

        // Raised along the normal and not straight up, so that the gap to the ground is the same
        // on a slope. Unlike in HeavyImpact it is laid without ground too, level at the position
        // itself.
        Add(_models.ScorchDecal, ground + 0.06f * normal, Flat(normal))
            .Delay(0.12f).Life(5.5f).Scale(3.4f * s, 5f * s, 3f).Colour(1f, 1f, 1f, 0.42f).Fade(0.5f, 1f);
        Add(_models.EmberPuff, position + Up(0.9f), Random.Rotation)
            .Delay(0.32f).Life(0.34f).Scale(1.2f * s, 4.6f * s, 2.4f).Move(Up(3.2f), drag: 1.4f).Hot(0.8f).Fade(0.1f, 1.6f);
    }

    /// <summary>A building rises, is finished or changes hands.</summary>
    public void Construction(Vector3 position, float radius)
    {
        float r = MathF.Max(radius, 1f);
        // The radius alone picks the sound: 3.5 still gets Produce, anything larger Complete.
        AudioDirector.Cue(r > 3.5f ? SoundId.Complete : SoundId.Produce, position);
        Vector3 ground = OnGround(position, out _);
        // Between three and six puffs: a radius of 1 rounds to 1 and is raised to 3, 5 gives 4,
        // and 10 gives 8, cut to 6.
        int puffs = Math.Min(Numbers.Round(0.8f * r), 6);
        if (puffs < 4)
            puffs = 3;

        ShockRing(position, 0.08f, 0.5f * r, 2.3f * r, 2.2f)
            .Life(0.6f).Colour(1f, 0.97f, 0.88f, 0.5f).Fade(0.1f, 1.5f);
        for (int i = 0; i < puffs; i++)
        {
            // Spaced evenly around the circle. The radius also serves as the starting angle, so
            // buildings of different sizes don't show the same pattern, while equal ones do.
            Vector3 aside = Planar.Polar(r + MathF.Tau * i / puffs);
            Add(_models.SmokePuff, ground + 0.7f * r * aside + Up(0.3f), Random.Rotation)
                .Delay(0.03f * i).Life(0.85f).Scale(0.6f, 2.6f, 1.5f)
                .Move(2.4f * aside + Up(1.5f), -0.6f, 1.7f).Colour(1f, 0.98f, 0.92f, 0.42f).Fade(0.15f, 1.1f);
        }
    }

    /// <summary>A building falls.</summary>
    public void Demolition(Vector3 position, float radius)
    {
        AudioDirector.Cue(SoundId.BuildingDown, position, 1f, Random.Range(0.9f, 1.05f));
        Lights?.Light(position + Up(3f), FireLight, 9f, 30f, 1.6f);
        // The strongest jolt of the recipes, against 0.35 for a heavy shell and 0.55 for a
        // vehicle.
        Jolt?.Invoke(position, 1f);
        // Pieces grow with the building only within limits: a radius below about 2.9 counts as 1,
        // 5 gives 1.7, and from about 9.4 on it stays at 3.2. The ring, the scorch mark and the
        // offsets use the radius itself, so they go on growing.
        float s = _config.ExplosionScale * Math.Clamp(0.34f * radius, 1f, 3.2f);
        Vector3 ground = OnGround(position, out Vector3 normal);

        Add(_models.ExplosionBurst, position + Up(0.35f * radius), Random.Yaw)
            .Life(0.6f).Scale(2.2f * s, 8.5f * s, 2.4f).Move(Up(3.2f), drag: 1.3f).Spin(38f).Hot(0.8f).Fade(0.2f, 1.7f);
        // Goes off to one side while the first burst, which lives 0.6, is still burning, so the
        // collapse comes in two blows.
        Add(_models.ExplosionBurst, position + new Vector3(0.3f, 0.15f, 0f) * radius, Random.Yaw)
            .Delay(0.28f).Life(0.55f).Scale(1.6f * s, 6.2f * s, 2.4f).Move(Up(2.6f), drag: 1.4f).Hot(0.8f).Fade(0.2f, 1.7f);
        ShockRing(position, 0.1f, 0.7f * radius, 4.2f * radius, 2.4f)
            .Life(0.75f).Colour(1f, 0.9f, 0.7f, 0.75f).Fade(0.1f, 1.6f);
        for (int k = 0; k < 8; k++)
        {
            Vector3 aside = Planar.Polar(MathF.Tau * k / 8f + Random.Value);
            Add(_models.DebrisShard, position + Up(0.3f * radius), Random.Rotation)
                .Delay(0.02f * k).Life(1.6f).Scale(0.66f * s, 0.66f * s, 1f)
                .Move(Random.Range(6f, 13f) * aside + Up(Random.Range(6f, 11f)), -19f, 0.16f).Ground()
                .Spin(Random.Direction, Random.Range(-320f, 320f)).Fade(0.75f, 1.4f);
        }

        // Quarter turns from a fixed start, with no chance in them, so the four columns stay
        // apart. Their outward speed grows with the radius, to clear a wider building.
        for (int k = 0; k < 4; k++)
        {
            Vector3 aside = Planar.Polar(k * MathF.PI / 2f + 0.7f);
            Add(_models.SmokePuff, position + 0.55f * radius * aside + Up(0.6f), Random.Rotation)
                .Delay(0.1f + 0.09f * k).Life(2.6f).Scale(1.4f * s, 5.5f * s, 1.3f)
                .Move(0.22f * radius * aside + Up(3.4f), -0.5f, 0.9f).Colour(1f, 1f, 1f, 0.62f).Fade(0.25f, 1.1f);
        }

        Add(_models.ScorchDecal, ground + 0.07f * normal, Flat(normal))
            .Delay(0.15f).Life(9f).Scale(1.6f * radius, 2.4f * radius, 3f).Colour(1f, 1f, 1f, 0.5f).Fade(0.6f, 1f);
    }

    public void DriveDust(Vector3 position, Vector3 heading)
    {
        // Only the place of the vehicle matters, not its height, as the dust starts from the
        // ground below. It is thrown back against heading, whose length scales that speed.
        Add(_models.SmokePuff, OnGround(position, out _) + Up(0.12f), Random.Rotation)
            .Life(0.7f).Scale(0.35f, 1.7f, 1.5f)
            .Move(Up(0.9f) - 1.4f * heading, -0.4f, 1.6f).Colour(1f, 0.94f, 0.82f, 0.3f).Fade(0.1f, 1.3f);
    }

    /// <summary>Dust, chips and now and then a spark, from building, digging and mending.</summary>
    public void WorkDust(Vector3 position)
    {
        AudioDirector.Cue(SoundId.Work, position, 0.55f, Random.Range(0.9f, 1.14f));
        Vector3 ground = OnGround(position, out _);
        Add(_models.SmokePuff, ground + Up(0.25f), Random.Rotation)
            .Life(0.8f).Scale(0.5f, 2.1f, 1.4f)
            .Move(Drift(0.8f, 1.3f), -0.5f, 1.5f).Colour(1f, 0.92f, 0.76f, 0.4f).Fade(0.12f, 1.2f);
        // Each chip draws its own direction from the whole circle, so both may fly to the same
        // side.
        for (int k = 0; k < 2; k++)
            Add(_models.DebrisShard, ground + Up(0.4f), Random.Rotation)
                .Life(0.9f).Scale(0.3f, 0.3f, 1f)
                .Move(Random.Range(1.5f, 3.5f) * Planar.Polar(MathF.Tau * Random.Value) + Up(Random.Range(2.5f, 4.5f)), -19f, 0.1f).Ground()
                .Spin(Random.Direction, Random.Range(-260f, 260f)).Colour(0.86f, 0.74f, 0.56f, 1f).Fade(0.6f, 1.4f);

        // About one call in three adds a spark, if Random.Value is spread evenly from 0 to 1.
        if (Random.Value <= 0.34f)
            Add(_models.SparkFan, ground + Up(0.8f), Random.Rotation)
                .Life(0.12f).Scale(0.8f, 1.4f, 1.6f).Colour(1f, 1f, 1f, 0.9f).Hot(1f).Fade(0f, 2.2f);
    }

    /// <summary>A unit rises in rank.</summary>
    public void Promotion(Vector3 position)
    {
        Lights?.Light(position, PromotionLight, 3f, 8f, 0.6f);
        AudioDirector.Cue(SoundId.Complete, position, 0.5f, 1.35f);
        // Runs twice, for -90 and 90, so that one fan faces straight up and the other straight
        // down; the random yaw only turns each about the vertical.
        for (int pitch = -90; pitch <= 90; pitch += 180)
            Add(_models.SparkFan, position, Numbers.Euler(pitch, Random.Value * 360f, 0f))
                .Life(0.5f).Scale(0.6f, 2.4f, 2f).Colour(1f, 0.86f, 0.3f, 1f).Hot(1f).Fade(0.2f, 1.2f);
    }

    /// <param name="severity">0 for a light wound, 1 for the worst.</param>
    public void DamageSmoke(Vector3 position, float severity)
    {
        // Clamped because size and opacity both build on it: 0 gives size 0.7 and opacity 0.34,
        // 0.5 gives 1.1 and 0.48, and 1 gives 1.5 and 0.62.
        severity = Numbers.Clamp01(severity);
        float size = 0.7f + 0.8f * severity;
        Add(_models.SmokePuff, position, Random.Rotation)
            .Life(Random.Range(1.5f, 2.3f)).Scale(0.35f * size, 2.4f * size, 1f)
            .Move(Drift(0.3f, Random.Range(1.6f, 2.5f)), -0.15f, 0.9f).Spin(Random.Range(-40f, 40f))
            .Colour(0.32f, 0.31f, 0.3f, 0.34f + 0.28f * severity).Fade(0.15f, 1.2f);
    }

    /// <summary>From a jet's wing tip in a steep turn.</summary>
    public void Vapour(Vector3 position, Vector3 velocity)
    {
        // Keeps 15 percent of the jet's velocity, so the puff drags after it and is soon left
        // behind: at a speed of 100 it starts with 15.
        Add(_models.SmokePuff, position, Random.Rotation)
            .Life(Random.Range(0.45f, 0.65f)).Scale(0.22f, 0.7f, 1f)
            .Move(0.15f * velocity, drag: 0.2f).Colour(1f, 1f, 1f, 0.55f).Fade(0.05f, 1f);
    }

    /// <summary>A power plant's steam or a factory's smoke, drifting with the wind.</summary>
    public void ChimneySmoke(Vector3 position, bool steam)
    {
        // The same for each chimney, so that all plumes lean one way. BuildingFire has a weaker
        // wind of its own, to be changed along with this one.
        Vector3 wind = new(1.1f, 0f, 0.5f);
        Builder puff = Add(_models.SmokePuff, position, Random.Rotation)
            .Life(Random.Range(2.6f, 3.4f)).Scale(steam ? 1.1f : 0.6f, steam ? 4.2f : 3f, 1f)
            .Move(wind + Drift(0.3f, steam ? 2.4f : 1.9f), drag: 0.35f).Spin(Random.Range(-20f, 20f)).Fade(0.2f, 1f);
        // The builder is kept in a variable because the colour depends on steam; setting it
        // afterwards still acts on the puff already added.
        if (steam)
            puff.Colour(1f, 1f, 1f, 0.5f);
        else
            puff.Colour(0.52f, 0.5f, 0.48f, 0.5f);
    }

    /// <param name="severity">0 for a small fire, 1 for the greatest.</param>
    public void BuildingFire(Vector3 position, float severity)
    {
        // Severity enlarges the flames' final size from 1.6 to 2.5 and the smoke's from 3.2 to
        // 5.2; the number of pieces stays the same.
        severity = Numbers.Clamp01(severity);
        for (int k = 0; k < 2; k++)
            Add(_models.FlameLick, position + Drift(0.5f, 0f), Upright())
                .Delay(0.3f * k).Life(0.5f + 0.3f * Random.Value).Scale(0.8f, 1.6f + 0.9f * severity, 1.8f)
                .Move(Drift(0.3f, 1.7f), drag: 1.4f).Hot(1f).Fade(0.3f, 1.3f);

        Add(_models.SmokePuff, position + Up(0.6f), Random.Rotation)
            .Delay(0.15f).Life(2.4f).Scale(0.9f, 3.2f + 2f * severity, 1.1f)
            .Move(new Vector3(0.6f, 0f, 0.3f) + Drift(0.4f, 2.8f), drag: 0.45f).Spin(16f)
            .Colour(0.28f, 0.27f, 0.26f, 0.45f + 0.25f * severity).Fade(0.15f, 1f);
    }

    /// <summary>Spreads over the ground, and lies on all that it comes to cover.</summary>
    /// <param name="lift">Metres above the ground.</param>
    private Builder ShockRing(Vector3 position, float lift, float from, float to, float ease)
    {
        (Vector3 middle, Vector3 up) = _ground?.Lay(position, 0.5f * to) ?? (position, Vector3.UnitY);
        // The lift goes along the ground's own upward direction, so the ring clears a slope
        // evenly. Size and ease are set here already; callers add life, colour and fading.
        return Add(_models.ShockRing, middle + lift * up, Flat(up)).Scale(from, to, ease);
    }

    private static Vector3 Up(float metres) => new(0f, metres, 0f);

    /// <summary>Upwards, with a little to any side.</summary>
    private static Vector3 Drift(float aside, float up) => new(Random.Range(-aside, aside), up, Random.Range(-aside, aside));

    /// <summary>Any way round, and a few degrees off the vertical.</summary>
    private static Quaternion Upright() => Numbers.Euler(Random.Range(-8f, 8f), Random.Value * 360f, Random.Range(-8f, 8f));

    /// <summary>
    /// Tilts a piece modelled lying level, with Y up, onto a slope; on level ground it turns
    /// nothing.
    /// </summary>
    private static Quaternion Flat(Vector3 normal) => Numbers.FromTo(Vector3.UnitY, normal);

    /// <summary>
    /// A direction without length has no heading to turn to, so the piece then keeps the rotation
    /// it was modelled with.
    /// </summary>
    private static Quaternion LookAlong(Vector3 direction) =>
        direction.LengthSquared() <= 1e-6f ? Quaternion.Identity : Numbers.LookRotation(direction);

    /// <summary>The point dropped onto the ground; where there is none, the point itself.</summary>
    private Vector3 OnGround(Vector3 point, out Vector3 normal)
    {
        // Both fallbacks let the recipes use the result without asking whether there is ground.
        normal = _ground?.Normal(point.X, point.Z) ?? Vector3.UnitY;
        return _ground?.OnGround(point) ?? point;
    }
}
