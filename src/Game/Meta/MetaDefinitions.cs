namespace Drovnik;

public enum MissionPeriod : byte { Daily, Weekly }

public enum Rarity : byte { Common, Rare, Epic, Legendary }

public enum UnlockKind : byte { Feature, Cosmetic, Unit, Building, Mission }

/// <param name="AtLevel">0: never by level, only as a reward.</param>
public sealed record UnlockDef(string Id, string Name, UnlockKind Kind, int AtLevel);

public sealed record MissionDef(string Id, MissionPeriod Period, MetaStat Stat, int Target, string Title, Reward[] Rewards);

public sealed record AchievementDef(string Id, MetaStat Stat, int Target, string Title, Reward[] Rewards);

public readonly record struct LootEntry(Reward Reward, int Weight);

/// <param name="Rolls">Draws from the table, on top of what is guaranteed.</param>
public sealed record ChestDef(string Id, string Name, Rarity Rarity, int Rolls, Reward Guaranteed, LootEntry[] Table);
