namespace Drovnik;

/// <summary>One capture zone.</summary>
public sealed class CapturePoint
{
    /// <summary>0 to 4.</summary>
    public int Index;
    public Vector3 Center;
    public float Radius;

    /// <summary>The owner's number, -1 while neutral.</summary>
    public int Owner = -1;

    /// <summary>Who had it before; -1 for nobody.</summary>
    public int FormerOwner = -1;

    /// <summary>The side whose progress <see cref="Hold"/> is, -1 for none.</summary>
    public int HoldTeam = -1;

    /// <summary>0 to 1.</summary>
    public float Hold;

    /// <summary>Armed units of more than one side are inside.</summary>
    public bool Contested;

    /// <summary>Armed units of each side inside the zone.</summary>
    public readonly int[] Present = new int[Teams.Count];

    public ZonePrize Prize;

    /// <summary>Seconds towards the next payment.</summary>
    public float PrizeClock;

    /// <summary>Payments made; for a hospital, seconds of service.</summary>
    public int Paid;

    /// <summary>The owner collects now.</summary>
    public bool Paying;

    /// <summary>The zone's object, its ring on the ground, its flag and the emblem of its prize; null without a picture.</summary>
    internal SceneObject? Root;
    internal MeshRenderer? Ring, Flag, Emblem;

    public string Label => "POINT " + (char)('A' + Index);

    public string StatusText
    {
        get
        {
            if (Contested)
                return Label + "  ·  CONTESTED";
            if (Owner >= 0 && Hold >= 0.999f)
                return Label + "  ·  " + Teams.DisplayName((Team)Owner).ToUpperInvariant();
            return HoldTeam < 0 ? Label + "  ·  NEUTRAL" : Label + "  ·  " + Numbers.Round(Hold * 100f) + "%";
        }
    }

    public bool IsOwnedBy(Team team) => Owner == (int)team;

    /// <summary>The zone and its prize, for diagnostics.</summary>
    public string Describe(GameConfig? config) => Label + "  ·  " + ZonePrizes.Describe(Prize, config);

    /// <summary>Neutral and unpaid, as each round begins.</summary>
    internal void Reset()
    {
        Hold = PrizeClock = 0f;
        Contested = Paying = false;
        Owner = FormerOwner = HoldTeam = -1;
        Paid = 0;
        Prize = ZonePrizes.Of(Index);
        Array.Clear(Present);
    }

    internal bool Contains(Vector3 point)
    {
        float dx = point.X - Center.X, dz = point.Z - Center.Z;
        return dx * dx + dz * dz <= Radius * Radius;
    }
}
