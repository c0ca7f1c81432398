namespace Drovnik;

/// <summary>
/// A battle as one side's army sees it: its own armed units against those of all its enemies. Only the living count
/// unless a field says otherwise. Distances are level metres.
/// </summary>
public struct BattleAssessment
{
    private const float Wounded = 0.35f;

    /// <summary>Kept between measures.</summary>
    private static readonly List<UnitController> Them = new(128);
    private static Gun[] _myGuns = new Gun[128];
    private static Gun[] _theirGuns = new Gun[128];

    public int MyAlive, TheirAlive;

    /// <summary>Wrecks and the unarmed included.</summary>
    public int MyTotal, TheirTotal;
    public float MyPower, TheirPower;

    /// <summary>Mine against theirs; 99 when they have none.</summary>
    public float PowerRatio;
    public Vector3 MyCentre, TheirCentre;

    /// <summary>From my centre to theirs, level, length 1.</summary>
    public Vector3 Axis;
    public float MeanGap;

    /// <summary>Metres a second; positive while the armies draw closer.</summary>
    public float ClosingSpeed;

    /// <summary>Units that have an enemy in reach.</summary>
    public int MyGunsOnTarget, TheirGunsOnTarget;
    public float MyMeanRange, TheirMeanRange;
    public int MyWounded;
    public float MyWoundedShare;
    public float TheirHealthShare;

    /// <summary>On each side of the axis, as seen from my centre.</summary>
    public float TheirLeftPower, TheirRightPower;

    /// <summary>0 when both flanks are alike, 1 when one of them is empty.</summary>
    public float FlankImbalance;

    /// <summary>1: their right flank is the weaker; -1: their left.</summary>
    public float WeakFlankSign;

    /// <summary>Both armies exist.</summary>
    public readonly bool Valid => MyAlive > 0 && TheirAlive > 0;

    /// <summary>What a weapon needs to know for finding out whether anybody is in reach.</summary>
    private struct Gun
    {
        public float X, Z, SquaredRange;
        public bool HitsAir, HitsGround, Flies;
    }

    private struct Camp
    {
        public int Alive, Wounded;
        public float Power, RangeSum, Health, MaxHealth;
        public Vector3 PositionSum;
    }

    /// <param name="previousGap"><see cref="MeanGap"/> of the measure before.</param>
    /// <param name="elapsed">Seconds since then.</param>
    public static BattleAssessment Measure(UnitRegistry registry, Team mine, float previousGap, float elapsed)
    {
        IReadOnlyList<UnitController> us = registry.Of(mine);
        registry.CollectHostiles(mine, Them);
        Camp own = Count(us), hostile = Count(Them);
        BattleAssessment battle = new()
        {
            MyAlive = own.Alive, MyTotal = us.Count, MyPower = own.Power, MyWounded = own.Wounded,
            TheirAlive = hostile.Alive, TheirTotal = Them.Count, TheirPower = hostile.Power,
            PowerRatio = hostile.Power <= 0.001f ? 99f : 0f,
            MeanGap = previousGap,
        };
        if (own.Alive > 0)
            (battle.MyCentre, battle.MyMeanRange) = (own.PositionSum / own.Alive, own.RangeSum / own.Alive);
        if (hostile.Alive > 0)
            (battle.TheirCentre, battle.TheirMeanRange) = (hostile.PositionSum / hostile.Alive, hostile.RangeSum / hostile.Alive);
        if (!battle.Valid)
            return battle;

        if (hostile.Power > 0.001f)
            battle.PowerRatio = own.Power / hostile.Power;
        battle.MyWoundedShare = (float)own.Wounded / own.Alive;
        battle.TheirHealthShare = hostile.MaxHealth > 0.001f ? hostile.Health / hostile.MaxHealth : 0f;
        battle.MeasureGap(previousGap, elapsed);
        battle.CountGuns(us);
        battle.WeighFlanks();
        return battle;
    }

    /// <summary>Beside the enemy's weaker flank, a little nearer to us.</summary>
    public readonly Vector3 WeakFlankPoint(float reach)
    {
        float aside = WeakFlankSign * reach;
        return TheirCentre + Planar.RightOf(Axis) * aside - Axis * (0.35f * reach);
    }

    private static Camp Count(IReadOnlyList<UnitController> units)
    {
        Camp camp = new();
        for (int i = 0; i < units.Count; i++)
        {
            UnitController unit = units[i];
            if (unit.IsDead || !unit.Profile.Armed)
                continue;

            camp.Alive++;
            camp.Power += unit.Power;
            camp.PositionSum += unit.Position;
            camp.RangeSum += unit.Profile.AttackRange;
            camp.Health += unit.Health.Current;
            camp.MaxHealth += unit.Health.Max;
            if (unit.Health.Fraction < Wounded)
                camp.Wounded++;
        }

        return camp;
    }

    private void MeasureGap(float previousGap, float elapsed)
    {
        Vector3 way = (TheirCentre - MyCentre) with { Y = 0f };
        MeanGap = way.Length();
        Axis = MeanGap > 0.01f ? way / MeanGap : Vector3.UnitZ;
        if (elapsed > 1e-4f && previousGap > 0f)
            ClosingSpeed = (previousGap - MeanGap) / elapsed;
    }

    private void CountGuns(IReadOnlyList<UnitController> us)
    {
        ReadOnlySpan<Gun> mine = Line(us, ref _myGuns), theirs = Line(Them, ref _theirGuns);
        MyGunsOnTarget = CountOnTarget(mine, theirs);
        TheirGunsOnTarget = CountOnTarget(theirs, mine);
    }

    private static ReadOnlySpan<Gun> Line(IReadOnlyList<UnitController> units, ref Gun[] guns)
    {
        if (guns.Length < units.Count)
            guns = new Gun[Math.Max(units.Count, 2 * guns.Length)];

        int count = 0;
        for (int i = 0; i < units.Count; i++)
        {
            if (units[i].IsDead)
                continue;

            UnitProfile profile = units[i].Profile;
            Vector3 at = units[i].Position;
            guns[count++] = new Gun
            {
                X = at.X, Z = at.Z, SquaredRange = profile.AttackRange * profile.AttackRange,
                HitsAir = profile.HitsAir, HitsGround = profile.HitsGround, Flies = profile.Flies,
            };
        }

        return guns.AsSpan(0, count);
    }

    private static int CountOnTarget(ReadOnlySpan<Gun> guns, ReadOnlySpan<Gun> targets)
    {
        int count = 0;
        foreach (ref readonly Gun gun in guns)
        {
            foreach (ref readonly Gun target in targets)
            {
                float x = target.X - gun.X, z = target.Z - gun.Z;
                if (x * x + z * z > gun.SquaredRange || !(target.Flies ? gun.HitsAir : gun.HitsGround))
                    continue;

                count++;
                break;
            }
        }

        return count;
    }

    private void WeighFlanks()
    {
        foreach (UnitController unit in Them)
        {
            if (unit.IsDead)
                continue;

            Vector3 way = unit.Position - TheirCentre;
            if (Axis.Z * way.X - Axis.X * way.Z >= 0f)
                TheirRightPower += unit.Power;
            else
                TheirLeftPower += unit.Power;
        }

        float both = TheirLeftPower + TheirRightPower;
        if (both <= 0.001f)
            return;

        FlankImbalance = MathF.Abs(TheirRightPower - TheirLeftPower) / both;
        WeakFlankSign = TheirRightPower < TheirLeftPower ? 1f : -1f;
    }
}
