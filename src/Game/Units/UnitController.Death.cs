/*
 * Takes a unit from its death to its burial. OnDied ends the living unit's activities; a ground
 * unit then goes through StartWreck and StartHop, while an aircraft goes through StartFall and
 * reaches the ground in Crash. Both paths meet in BeginSettling, which fixes the start and end
 * pose. TickWreck advances the one stage that is due, told by _falling, _settled and _deathAge:
 * falling, settling, then sinking. Fog of war is handled here as well, because it must not bring
 * back what death has hidden.
 */
namespace Drovnik;

// A ground unit becomes a wreck that hops, tilts and settles; an aircraft tumbles down first. The wreck lies for a while,
// sinks, and leaves the registry. Its pose depends only on the place of death, so that all machines of a match agree.
public sealed partial class UnitController
{
    private const float SettleSeconds = 0.55f;
    private const float CookOffSeconds = 0.5f;
    private const float HopGravity = 16;
    private const float FallGravity = 14;
    private const float SettleDepth = 0.16f;
    private const float SinkDepth = 2.2f;

    /// <summary>Burnt metal is nearly black: without more light a wreck looks like a hole in the ground.</summary>
    private static readonly Color WreckTint = new(1.55f, 1.4f, 1.28f);

    /// <summary>
    /// True from an aircraft's death until Crash.
    /// </summary>
    private bool _falling;
    private Vector3 _fallVelocity;
    private float _fallSmoke;

    /// <summary>Seconds since the wreck began; -1 before.</summary>
    private float _deathAge = -1;

    /// <summary>The second, delayed blast has happened.</summary>
    private bool _cookedOff;
    private bool _settled;

    /// <summary>Seconds since the wreck came to rest, and where.</summary>
    private float _wreckAge;
    private Vector3 _settledAt;

    private Vector3 _deathPosition;
    private Quaternion _deathRotation;
    private Quaternion _wreckRotation;

    /// <summary>
    /// The hop's values stay zero for an aircraft, whose wreck therefore settles where it crashed.
    /// </summary>
    private float _hopSpeed;
    private float _hopSeconds;
    private bool _hopLanded;
    private Vector3 _hopDrift;

    /// <summary>Degrees.</summary>
    private float _hopTwist;

    /// <summary>The side of the killer; -1 for none, and for a unit that killed itself.</summary>
    public int KilledByTeam { get; private set; } = -1;

    /// <summary>The wreck has sunk and left the registry.</summary>
    public bool WreckCleared { get; private set; }

    /// <summary>Hidden from the local player by the fog of war.</summary>
    public bool IsHidden { get; private set; }

    /// <summary>Shows or hides the unit for the fog of war. A buried wreck stays out of sight.</summary>
    public void SetVisible(bool visible)
    {
        if (IsHidden == !visible)
            return;

        // Noted for a buried wreck too, though its renderers stay off.
        IsHidden = !visible;
        if (!WreckCleared)
            ShowRenderers(visible);
    }

    /// <summary>
    /// Fog switches Enabled, while death switches Active on the objects of turret and tool, so
    /// lifting the fog doesn't bring those back. Legs have only Enabled, hence the check for a
    /// living unit.
    /// </summary>
    private void ShowRenderers(bool visible)
    {
        _bodyRenderer.Enabled = visible;
        _turretRenderer.Enabled = visible;
        ShowLimbs(visible && !IsDead);
        if (_tool != null)
            _tool.Enabled = visible;

        if (_payload != null)
            _payload.Enabled = visible;

        if (_rotor != null)
            _rotor.Enabled = visible;

        if (_contact != null)
            _contact.Enabled = visible;

        ShowRankBadge(visible);
        _healthBar.SetHiddenByFog(!visible);
        // A unit lost in the fog also loses its selection, and doesn't get it back on return.
        if (!visible)
            Selection.SetSelected(false);
    }

    private void OnDied(UnitHealth health, UnitController? killer)
    {
        // A unit that killed itself earns nothing and counts as having no killer.
        if (killer == this)
            killer = null;

        KilledByTeam = killer == null ? -1 : (int)killer.Team;
        killer?.AwardKill(Profile.Cost);
        // Must come before the wreck is set up, as it clears the pose and the work of the living
        // unit.
        StandDown();

        if (Profile.Flies)
        {
            StartFall();
            return;
        }

        StartWreck();
        // Must follow StartWreck, which sets the _deathPosition that the hop is drawn from.
        StartHop();
        _context.Effects?.Explosion(CenterPoint);
        Registry.NotifyDeath(this);
        Registry.ShoveAround(CenterPoint, _context.Config.BlastShoveRadius, _context.Config.BlastShove, this);
    }

    /// <summary>Ends everything that only living units do.</summary>
    private void StandDown()
    {
        ShowRankBadge(false);
        Movement.Stop();
        Combat.ClearTarget();
        Capturer?.Cancel();
        Harvester?.Reset();
        Selection.SetSelected(false);
        _healthBar.Hide();
        ClearFlash();
        // Only the age is cleared: _hitKick keeps its direction, and StartHop throws the wreck
        // that way.
        _hitKickAge = 0;
        _smokeUntil = 0;
        // With the age at zero the hull steps no longer write this offset, so a jolt cut short
        // would leave the wreck off its place.
        _bodyRenderer.Owner.LocalPosition = Vector3.Zero;
        SetWorking(false);
        SetPayload(0);
    }

    private void HideUpperParts()
    {
        _turret.Active = false;
        ShowLimbs(false);
    }

    private void ShowWreckModel()
    {
        _bodyRenderer.Mesh = _context.Models?.Wreck(Profile.Kind);
        _bodyRenderer.Material = _context.Materials?.World;
        _bodyRenderer.ColorOverride = WreckTint;
        // The hull's own tilt is dropped, because a wreck is tilted by turning the whole object.
        _bodyRenderer.Owner.LocalRotation = Quaternion.Identity;
        _bodyRenderer.Owner.LocalPosition = Vector3.Zero;
    }

    private void StartWreck()
    {
        ShowWreckModel();
        HideUpperParts();
        if (_tool != null)
            _tool.Owner.Active = false;

        BeginSettling(Position, Rotation, tiltX: 10, tiltZ: 14);
    }

    /// <summary>From here the wreck comes to rest in a pose that its place decides, tilted by up to half of the angles.</summary>
    private void BeginSettling(Vector3 position, Quaternion rotation, float tiltX, float tiltZ)
    {
        (int x, int z) = PlaceOfDeath(position);
        // A hash from 0 to 1 less one half gives up to 5 degrees either way for a tilt of 10. The
        // shifted arguments keep pitch and roll from going together.
        float pitch = (Noise.Hash01(z + 91, x - 7) - 0.5f) * tiltX;
        float roll = (Noise.Hash01(x, z) - 0.5f) * tiltZ;
        _deathPosition = position;
        _deathRotation = rotation;
        _wreckRotation = rotation * Numbers.Euler(pitch, 0, roll);
        // Zero instead of -1 is what lets TickWreck start the settling.
        _deathAge = 0;
    }

    private void StartHop()
    {
        // Infantry has weight 0 and so gets no hop, drift or twist.
        float weight = Profile.Armour switch
        {
            ArmourClass.Infantry => 0,
            ArmourClass.Light => 0.45f,
            _ => 1,
        };
        (int x, int z) = PlaceOfDeath(_deathPosition);
        _hopSpeed = weight * _context.Config.DeathHopSpeed * (0.75f + 0.5f * Noise.Hash01(x + 5, z - 3));
        // The flight time of a throw straight up: 4 m/s against 16 m/s² lasts 0.5 s and rises 0.5
        // m. Speeds up to 0.05 count as no hop.
        _hopSeconds = _hopSpeed > 0.05f ? 2 * _hopSpeed / HopGravity : 0;
        // The wreck slides the way of the last jolt, or backwards if there was none, by 0.12 to
        // 0.3 m at full weight.
        Vector3 direction = _hitKick.LengthSquared() > 0.0001f ? Numbers.Normalize(_hitKick) : -Owner.Forward;
        _hopDrift = direction * ((0.12f + 0.18f * Noise.Hash01(z + 13, x + 29)) * weight);
        _hopTwist = weight * (Noise.Hash01(x - 41, z + 17) - 0.5f) * 50;
        _hopLanded = false;
    }

    /// <summary>
    /// Rounding to cells of about 8 by 6 cm absorbs most tiny differences in position: x = 2.00 and
    /// x = 2.03 both give 26.
    /// </summary>
    private static (int X, int Z) PlaceOfDeath(Vector3 position) =>
        (Numbers.Round(position.X * 13), Numbers.Round(position.Z * 17));

    private void TickWreck(float dt)
    {
        if (_falling)
            TickFall(dt);
        else if (_settled)
            TickSinking(dt);
        else if (_deathAge >= 0)
            TickSettling(dt);
    }

    private void TickSettling(float dt)
    {
        _deathAge += dt;
        if (!_cookedOff && _deathAge >= CookOffSeconds)
        {
            _cookedOff = true;
            ShowImpact(0.9f);
        }

        // Settling lasts as long as the hop, but at least 0.55 s. The cubic ease does most of it
        // early: at half the time 0.875 is done.
        float settled = Math.Clamp(_deathAge / MathF.Max(_hopSeconds, SettleSeconds), 0, 1);
        float ease = 1 - MathF.Pow(1 - settled, 3);
        float flown = _hopSeconds > 0 ? MathF.Min(_deathAge / _hopSeconds, 1) : 0;
        // Without a hop flown stays 0 and this height turns negative; the limit at 0 further down
        // keeps the wreck on the ground, and no landing is shown.
        float height = flown < 1 ? _deathAge * _hopSpeed - 0.5f * HopGravity * _deathAge * _deathAge : 0;
        if (flown >= 1 && !_hopLanded)
        {
            _hopLanded = true;
            ShowImpact(0.3f);
        }

        float twist = _hopTwist * MathF.Min(1, _deathAge / MathF.Max(_hopSeconds, 0.01f));
        // The twist is applied last, about the vertical, so it turns the wreck without changing
        // how far it leans.
        Owner.Rotation = Numbers.Yaw(twist) * Quaternion.Slerp(_deathRotation, _wreckRotation, ease);
        Owner.Position = _deathPosition + _hopDrift * flown + new Vector3(0, MathF.Max(height, 0) - SettleDepth * ease, 0);
        if (settled < 1 || !_cookedOff)
            return;

        _settled = true;
        _settledAt = Position;
        if (IsOverSea)
            _wreckAge = _context.Config.WreckSeconds; // it goes down at once
    }

    private void ShowImpact(float height) => _context.Effects?.Impact(Position + new Vector3(0, height, 0), Vector3.UnitY);

    private void StartFall()
    {
        _falling = true;
        // The aircraft keeps 70 per cent of its speed, so it comes down ahead of where it was hit.
        _fallVelocity = Movement.Heading * (Movement.Speed * 0.7f);
        _fallSmoke = 0;
        HideUpperParts();
        _context.Effects?.Impact(CenterPoint, Vector3.UnitY);
        // The death is announced at once, while the explosion waits for Crash.
        Registry.NotifyDeath(this);
    }

    private void TickFall(float dt)
    {
        if (dt <= 0)
            return;

        _fallVelocity.Y -= FallGravity * dt;
        // Drag slows only the level motion, by about a third in the first second; the fall itself
        // isn't braked.
        float drag = 1 - 0.4f * dt;
        _fallVelocity = new Vector3(_fallVelocity.X * drag, _fallVelocity.Y, _fallVelocity.Z * drag);
        Vector3 next = Position + _fallVelocity * dt;
        float floor = Movement.FloorUnder(next.X, next.Z);

        // From full speed the rotor reaches its lowest rate after 0.85 / 0.6 = 1.4 s.
        _rotorRate = MathF.Max(_rotorRate - 0.6f * dt, 0.15f);
        SpinRotor(dt);

        _fallSmoke -= dt;
        if (_fallSmoke <= 0)
        {
            _fallSmoke = 0.09f;
            _context.Effects?.DamageSmoke(next, 1);
        }

        float yaw = Planar.YawOf(Owner.Forward);
        if (next.Y > floor + 0.4f)
        {
            // The yaw is read back from the object each frame and moved on, so the spin of 260
            // degrees a second adds up, while the lean stays fixed.
            Owner.Place(next, Numbers.Euler(18, yaw + 260 * dt, 22));
            return;
        }

        Crash(next with { Y = floor }, yaw);
    }

    private void Crash(Vector3 at, float yaw)
    {
        _falling = false;
        // Set before IsOverSea is asked below, since that looks at the unit's position.
        Owner.Position = at;
        if (_rotor != null)
            _rotor.Owner.Active = false;

        if (_contact != null)
            _contact.Owner.Active = false;

        ShowWreckModel();
        _context.Effects?.Explosion(at + new Vector3(0, 0.6f, 0));
        Vector3 up = IsOverSea ? Vector3.UnitY : _context.Ground!.Normal(at.X, at.Z);
        // The yaw is applied first and then leaned onto the slope, so the wreck lies along the
        // ground. At sea up is simply vertical.
        BeginSettling(at, Numbers.FromTo(Vector3.UnitY, up) * Numbers.Yaw(yaw), tiltX: 16, tiltZ: 24);
    }

    private bool IsOverSea => !_context.Ground!.IsWalkable(Position.X, Position.Z, margin: 0f);

    private void TickSinking(float dt)
    {
        GameConfig config = _context.Config;
        // With WreckSeconds at zero or less, wrecks stay for good.
        if (WreckCleared || config.WreckSeconds <= 0)
            return;

        _wreckAge += dt;
        if (_wreckAge < config.WreckSeconds)
            return;

        float sunk = Math.Clamp((_wreckAge - config.WreckSeconds) / MathF.Max(config.WreckSinkSeconds, 0.1f), 0, 1);
        // The depth of water over the ground is added, so a wreck at sea ends below the sea bed: 3
        // m of water make 5.2 m in all.
        float water = Movement.FloorUnder(_settledAt.X, _settledAt.Z) - _context.Ground!.Height(_settledAt);
        // The square makes it start slowly: at half the time a quarter of the depth is done.
        Owner.Position = _settledAt - new Vector3(0, (SinkDepth + water) * sunk * sunk, 0);
        if (sunk < 1)
            return;

        // Set before the registry hears of it, and tested at the top, so the burial is reported
        // once.
        WreckCleared = true;
        ShowRenderers(false);
        Registry.NoteBuried(this);
    }
}
