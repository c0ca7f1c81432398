namespace Drovnik;

/// <summary>Small pictures of the battlefields, painted once for each number of seats.</summary>
public static class MapPreviewCache
{
    /// <param name="startsInto">Receives where the sides start, in fractions of the picture.</param>
    public static Sprite? Sprite(GameConfig? config, int index, int seats, out Vector2 playerAt, out Vector2 enemyAt,
        Vector2[]? startsInto = null)
    {
        playerAt = enemyAt = default;
        return null;
    }

    public static Sprite? Sprite(GameConfig? config, int index, out Vector2 playerAt, out Vector2 enemyAt) =>
        Sprite(config, index, config?.StartAreas ?? 2, out playerAt, out enemyAt);

    public static void Clear() { }
}
