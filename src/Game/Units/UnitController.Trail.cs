namespace Drovnik;

// What a unit leaves behind: tracks, dust, vapour and the smoke of its wounds. Nothing betrays a unit in the fog.
public sealed partial class UnitController
{
    private const float PrintLength = 2.2f;

    /// <summary>The share of health below which a unit smokes when it is hit.</summary>
    private const float SmokingBelow = 0.34f;

    /// <summary>Seconds for which a badly damaged unit goes on smoking.</summary>
    private float _smokeUntil;
    private float _smokeTimer;
    private float _dustTimer;
    private float _vapourTimer;

    private bool _tracking;
    private Vector3 _trackFrom;

    /// <summary>Metres driven at <see cref="_trackFrom"/>, so that the prints' pattern joins.</summary>
    private float _trackOdometer;

    private void LeaveTracks()
    {
        if (_context.Tracks is not { } tracks || !TrackMarks.Prints(Profile.Kind, out float gauge, out float width))
            return;

        Vector3 here = Position;
        if (IsHidden || !_tracking)
        {
            _tracking = !IsHidden;
            _trackFrom = here;
            return;
        }

        float moved = Targeting.PlanarDistance(_trackFrom, here);
        if (moved < PrintLength)
            return;

        // A longer gap is no drive: the unit was put elsewhere.
        if (moved <= 9f)
        {
            tracks.Stamp(_trackFrom, here, gauge, width, _trackOdometer);
            _trackOdometer += moved;
        }

        _trackFrom = here;
    }

    /// <param name="slow">Seconds between two puffs of a lightly wounded unit.</param>
    /// <param name="hurry">By how much that shrinks as it gets worse.</param>
    private void SmokeFromDamage(float dt, float slow, float hurry, Vector3 offset)
    {
        if (_smokeUntil <= 0f || Health.Fraction >= SmokingBelow)
            return;

        _smokeUntil -= dt;
        _smokeTimer -= dt;
        if (_smokeTimer > 0f)
            return;

        float severity = 1f - Health.Fraction / SmokingBelow;
        _smokeTimer = slow - hurry * MathF.Min(severity, 1f);
        if (!IsHidden)
            _context.Effects?.DamageSmoke(Position + offset, severity);
    }

    private void RaiseDust(float dt)
    {
        _dustTimer -= dt;
        if (_dustTimer > 0f || IsHidden || _context.Effects is not { } effects)
            return;

        if (IsWorking)
        {
            _dustTimer = Work == UnitWorkKind.Gathering ? 0.16f : 0.22f;
            effects.WorkDust(Work == UnitWorkKind.Unloading
                ? Position - Owner.Forward * (0.7f * Profile.Radius) + new Vector3(0f, 1.1f, 0f)
                : Position + Owner.Forward * (Profile.Radius + 0.6f));
            return;
        }

        float speed = Movement.Speed / MathF.Max(Profile.MaxSpeed, 0.1f);
        if (speed <= 0.45f)
            return;

        _dustTimer = 0.5f - 0.28f * MathF.Min(1f, (speed - 0.45f) / 0.55f);
        Vector3 heading = Movement.Heading;
        effects.DriveDust(Position - heading * (0.9f * Profile.Radius), heading);
    }

    /// <summary>From the wing tips in steep turns.</summary>
    private void TrailVapour(float bank, Quaternion hull, float dt)
    {
        if (MathF.Abs(bank) <= 58f || !_bodyRenderer.Enabled)
            return;

        _vapourTimer -= dt;
        if (_vapourTimer > 0f)
            return;

        _vapourTimer = 0.07f;
        Vector3 heading = Movement.Heading, velocity = heading * Movement.Speed;
        Vector3 wing = Vector3.Transform(Vector3.UnitX, Rotation * hull) * (1.55f * Profile.Radius);
        Vector3 centre = Position - heading * (0.35f * Profile.Radius);
        _context.Effects?.Vapour(centre + wing, velocity);
        _context.Effects?.Vapour(centre - wing, velocity);
    }
}
