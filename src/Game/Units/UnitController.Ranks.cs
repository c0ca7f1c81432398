namespace Drovnik;

// What a unit gains by its kills: four ranks, each with more damage, the higher ones with repairs of their own.
public sealed partial class UnitController
{
    private const int TopRank = 3;

    private static readonly string[] RankNames = ["RECRUIT", "VETERAN", "ELITE", "HEROIC"];
    private static readonly float[] DamageByRank = [1, 1.15f, 1.3f, 1.5f];

    /// <summary>Hit points a second.</summary>
    private static readonly float[] RepairByRank = [0, 0, 2, 5];

    /// <summary>The experience for a rank, in prices of the unit itself.</summary>
    private static readonly float[] RankPrice = [0, 2, 5, 10];

    /// <summary>0 to 3.</summary>
    public int Rank { get; private set; }

    /// <summary>The credits' worth of what the unit destroyed.</summary>
    public float Experience { get; private set; }

    /// <summary>The factor of the unit's rank on its damage.</summary>
    public float RankDamage => DamageByRank[Rank];

    /// <summary>Hit points a second that the unit repairs while nobody hits it.</summary>
    public float RankRepair => RepairByRank[Rank];

    public static string RankName(int rank) => RankNames[Math.Clamp(rank, 0, TopRank)];

    /// <summary>Credits the unit with the value of something that it destroyed.</summary>
    public void AwardKill(int value)
    {
        if (value <= 0 || IsDead || !Profile.Armed)
            return;

        Experience += value;
        int earned = EarnedRank();
        if (earned <= Rank)
            return;

        SetRank(earned);
        _context.Effects?.Promotion(Position + new Vector3(0, Profile.BarHeight, 0));
    }

    public void SetRank(int rank)
    {
        rank = Math.Clamp(rank, 0, TopRank);
        if (rank == Rank && (rank == 0 || _rankRenderer.Mesh != null))
            return;

        Rank = rank;
        _rankRenderer.Mesh = _context.Models?.RankBadge(rank);
        ShowRankBadge(!IsHidden);
    }

    private int EarnedRank()
    {
        float price = MathF.Max(Profile.Cost, 150);
        int rank = TopRank;
        while (Experience < price * RankPrice[rank])
            rank--;

        return rank;
    }

    private void ShowRankBadge(bool visible) => _rankRenderer.Owner.Active = visible && Rank > 0 && !IsDead;

    private void TickRank(float dt)
    {
        if (Rank == 0)
            return;

        if (_context.Camera.Exists())
            _rankRenderer.Owner.Rotation = _context.Camera.Owner.Rotation;

        if (_isMirror || RankRepair <= 0 || Health.TimeSinceDamage <= 3 || Health.Fraction >= 1)
            return;

        Health.Repair(RankRepair * dt);
        _healthBar.SetFraction(Health.Fraction);
    }
}
