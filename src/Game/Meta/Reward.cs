namespace Drovnik;

/// <summary>What a <see cref="Reward"/> grants; what its id and amount mean follows from it.</summary>
public enum RewardKind : byte
{
    Xp, PassXp, Medals, Stars,
    /// <summary>Id: the chest.</summary>
    Chest,
    /// <summary>Amount: the matches for which it lasts.</summary>
    Booster,
    Cosmetic, Unlock,
}

/// <summary>One grant. Missions, chests, levels and matches pay in lists of these.</summary>
public readonly record struct Reward(RewardKind Kind, int Amount, string Id = "")
{
    public string Id { get; } = Id ?? "";

    /// <summary>In English, where no table has a text.</summary>
    public override string ToString() => Kind switch
    {
        RewardKind.Xp => $"{Amount} XP",
        RewardKind.PassXp => $"{Amount} PASS XP",
        RewardKind.Medals => $"{Amount} MEDALS",
        RewardKind.Stars => Amount == 1 ? "1 STAR" : $"{Amount} STARS",
        RewardKind.Chest => (Amount >= 2 ? $"{Amount}x " : "") + MetaCatalog.ChestName(Id),
        RewardKind.Booster => $"{MetaCatalog.CosmeticName(Id)} ({Amount} MATCHES)",
        RewardKind.Cosmetic => MetaCatalog.CosmeticName(Id),
        RewardKind.Unlock => "UNLOCK: " + MetaCatalog.UnlockName(Id),
        _ => "?",
    };
}
