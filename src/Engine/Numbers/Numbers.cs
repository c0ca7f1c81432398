namespace Drovnik.Engine;

/// <summary>What <see cref="System.Numerics"/> lacks. Angles are in degrees; yaw 0 faces +z and 90 faces +x.</summary>
public static class Numbers
{
    public const float DegToRad = MathF.PI / 180f;
    public const float RadToDeg = 180f / MathF.PI;

    /// <summary>Length 1, or zero for vectors of length 1e-5 or less.</summary>
    public static Vector3 Normalize(Vector3 v)
    {
        float length = v.Length();
        return length > 1e-5f ? v / length : Vector3.Zero;
    }

    /// <inheritdoc cref="Normalize(Vector3)"/>
    public static Vector2 Normalize(Vector2 v)
    {
        float length = v.Length();
        return length > 1e-5f ? v / length : Vector2.Zero;
    }

    /// <summary>The rotation that acts about z first, then x, then y.</summary>
    public static Quaternion Euler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * DegToRad, x * DegToRad, z * DegToRad);

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    public static Quaternion Yaw(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * DegToRad);

    /// <summary>The angles that <see cref="Euler(Vector3)"/> would need, each from 0 up to 360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, q);
        float pitch = MathF.Asin(Math.Clamp(-forward.Y, -1f, 1f));
        float yaw, roll;
        if (MathF.Abs(forward.Y) < 0.999999f)
        {
            yaw = MathF.Atan2(forward.X, forward.Z);
            Vector3 right = Vector3.Transform(Vector3.UnitX, q), up = Vector3.Transform(Vector3.UnitY, q);
            roll = MathF.Atan2(right.Y, up.Y);
        }
        else
        {
            Vector3 right = Vector3.Transform(Vector3.UnitX, q);
            yaw = MathF.Atan2(-right.Z, right.X);
            roll = 0f;
        }
        return new Vector3(Repeat(pitch * RadToDeg, 360f), Repeat(yaw * RadToDeg, 360f), Repeat(roll * RadToDeg, 360f));
    }

    /// <summary>Turns +z to <paramref name="forward"/> with +y as near to <paramref name="up"/> as can be; identity for tiny vectors.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        Vector3 z = Normalize(forward);
        if (z == Vector3.Zero)
            return Quaternion.Identity;
        Vector3 x = Normalize(Vector3.Cross(up, z));
        if (x == Vector3.Zero)
            return FromTo(Vector3.UnitZ, z);
        Vector3 y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.UnitY);

    /// <summary>The shortest rotation that takes one direction to the other.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        Vector3 a = Normalize(from), b = Normalize(to);
        float dot = Vector3.Dot(a, b);
        if (dot > 0.999999f)
            return Quaternion.Identity;
        if (dot < -0.999999f)
        {
            Vector3 axis = Normalize(Vector3.Cross(MathF.Abs(a.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY, a));
            return Quaternion.CreateFromAxisAngle(axis, MathF.PI);
        }
        Vector3 cross = Vector3.Cross(a, b);
        return Quaternion.Normalize(new Quaternion(cross, 1f + dot));
    }

    /// <summary>Between two directions along the great circle; lengths are blended too.</summary>
    public static Vector3 SlerpDirection(Vector3 a, Vector3 b, float t)
    {
        t = Math.Clamp(t, 0f, 1f);
        float lengthA = a.Length(), lengthB = b.Length();
        if (lengthA < 1e-5f || lengthB < 1e-5f)
            return Vector3.Lerp(a, b, t);
        Vector3 unitA = a / lengthA, unitB = b / lengthB;
        Quaternion turn = Quaternion.Slerp(Quaternion.Identity, FromTo(unitA, unitB), t);
        return Vector3.Transform(unitA, turn) * Lerp(lengthA, lengthB, t);
    }

    public static float Clamp01(float v) => Math.Clamp(v, 0f, 1f);

    /// <summary>Between a and b, with t held within 0 to 1.</summary>
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    /// <summary>Where v lies between a and b, held within 0 to 1; 0 when both are equal.</summary>
    public static float InverseLerp(float a, float b, float v) => a == b ? 0f : Clamp01((v - a) / (b - a));

    /// <summary>From a to b with a soft start and end as t goes from 0 to 1.</summary>
    public static float SmoothStep(float a, float b, float t)
    {
        t = Clamp01(t);
        return a + (b - a) * (t * t * (3f - 2f * t));
    }

    /// <summary>v brought into 0 up to, but not, length.</summary>
    public static float Repeat(float v, float length) => Math.Clamp(v - MathF.Floor(v / length) * length, 0f, length);

    /// <summary>The shortest turn from one angle to the other, in (-180, 180].</summary>
    public static float DeltaAngle(float from, float to)
    {
        float delta = Repeat(to - from, 360f);
        return delta > 180f ? delta - 360f : delta;
    }

    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.Sign(to - from) * step;

    public static float MoveTowardsAngle(float from, float to, float step)
    {
        float delta = DeltaAngle(from, to);
        return -step < delta && delta < step ? to : MoveTowards(from, from + delta, step);
    }

    /// <summary>The angle between two directions, 0 to 180; 0 when one of them is tiny.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        float scale = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return scale < 1e-15f ? 0f : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / scale, -1f, 1f)) * RadToDeg;
    }

    /// <summary>Follows a target like a damped spring; <paramref name="velocity"/> is kept by the caller.</summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float dt)
    {
        smoothTime = MathF.Max(0.0001f, smoothTime);
        if (dt <= 0f)
            return current;
        float omega = 2f / smoothTime, x = omega * dt;
        float decay = 1f / (1f + x + 0.48f * x * x + 0.235f * x * x * x);
        float change = current - target;
        float pull = (velocity + omega * change) * dt;
        velocity = (velocity - omega * pull) * decay;
        float next = target + (change + pull) * decay;
        if ((target - current) * (next - target) > 0f)
        {
            next = target;
            velocity = 0f;
        }
        return next;
    }

    /// <inheritdoc cref="SmoothDamp(float, float, ref float, float, float)"/>
    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float dt)
    {
        smoothTime = MathF.Max(0.0001f, smoothTime);
        if (dt <= 0f)
            return current;
        float omega = 2f / smoothTime, x = omega * dt;
        float decay = 1f / (1f + x + 0.48f * x * x + 0.235f * x * x * x);
        Vector3 change = current - target, pull = (velocity + omega * change) * dt;
        velocity = (velocity - omega * pull) * decay;
        Vector3 next = target + (change + pull) * decay;
        if (Vector3.Dot(target - current, next - target) > 0f)
        {
            next = target;
            velocity = Vector3.Zero;
        }
        return next;
    }

    /// <summary>Half to even, as everywhere in the game.</summary>
    public static int Round(float v) => (int)MathF.Round(v, MidpointRounding.ToEven);

    /// <summary>Smooth two-dimensional gradient noise, 0 to 1; for looks only.</summary>
    public static float Perlin(float x, float y)
    {
        int cellX = (int)MathF.Floor(x), cellY = (int)MathF.Floor(y);
        float fx = x - cellX, fy = y - cellY;
        float u = fx * fx * fx * (fx * (fx * 6f - 15f) + 10f), v = fy * fy * fy * (fy * (fy * 6f - 15f) + 10f);
        float low = Gradient(cellX, cellY, fx, fy) + u * (Gradient(cellX + 1, cellY, fx - 1f, fy) - Gradient(cellX, cellY, fx, fy));
        float high = Gradient(cellX, cellY + 1, fx, fy - 1f)
            + u * (Gradient(cellX + 1, cellY + 1, fx - 1f, fy - 1f) - Gradient(cellX, cellY + 1, fx, fy - 1f));
        return Clamp01(0.5f + (low + v * (high - low)) * 0.7071f);
    }

    private static float Gradient(int x, int y, float dx, float dy)
    {
        uint hash = unchecked((uint)x * 0x9E3779B1u ^ (uint)y * 0x85EBCA77u);
        hash = unchecked((hash ^ (hash >> 15)) * 0xC2B2AE3Du);
        (float sin, float cos) = MathF.SinCos((hash >> 8) * (MathF.Tau / 16777216f));
        return dx * cos + dy * sin;
    }
}
