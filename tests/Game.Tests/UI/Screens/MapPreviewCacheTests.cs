/*
 * Checks that MapPreviewCache paints a picture once for a map and a number of seats, hands the
 * same Sprite out again and reports where the seats start. The cache is static, so the constructor
 * and Dispose clear it around each test; otherwise a picture from one test would answer the next.
 */
namespace Drovnik.Tests;

public sealed class MapPreviewCacheTests : IDisposable
{
    private readonly GameConfig _config = new();

    public MapPreviewCacheTests() => MapPreviewCache.Clear();

    public void Dispose() => MapPreviewCache.Clear();

    [Fact]
    public void A_picture_is_painted_once_for_each_number_of_seats()
    {
        Vector2[] starts = new Vector2[8];
        Sprite two = MapPreviewCache.Sprite(_config, 0, 2, out Vector2 player, out Vector2 enemy, starts)!;
        AssertNear(new Vector2(0.3f, 0.33f), player, 0.0001f);
        AssertNear(new Vector2(0.705f, 0.665f), enemy, 0.0001f);
        Assert.Equal([player, enemy], starts[..2]);
        // Places in the array beyond the number of seats are filled with (-1, -1), which lies
        // outside the picture.
        Assert.All(starts[2..], none => Assert.Equal(new Vector2(-1f), none));

        _config.MapSize = 800f;
        // Map -3 and one seat are brought into range as map 0 with two seats, and the changed
        // MapSize does not make a new picture.
        Assert.Same(two, MapPreviewCache.Sprite(_config, -3, 1, out _, out _));
        Assert.Same(two, MapPreviewCache.Sprite(null, 0, out _, out _));
        Assert.NotSame(two, MapPreviewCache.Sprite(_config, 0, 3, out _, out _));
        // Without a config a painted picture is still found, but a missing one cannot be painted
        // and gives null.
        Assert.Null(MapPreviewCache.Sprite(null, 1, out _, out _));
        Assert.Equal(2, _config.StartAreas);

        // A cached sprite whose texture is gone is painted again, and the start points come with
        // it.
        two.Texture.Dispose();
        Assert.False(MapPreviewCache.Sprite(_config, 0, 2, out player, out _)!.Texture.IsGone);
        Assert.Equal(0.3f, player.X, 4);
    }

    [Fact]
    public async Task All_are_painted_ahead_and_asked_for_meanwhile()
    {
        Task ahead = MapPreviewCache.PaintAhead(_config);
        Vector2[] starts = new Vector2[6];
        // Asked for before the painting ahead is awaited; both must end up with one and the same
        // sprite.
        Sprite last = MapPreviewCache.Sprite(_config, 2, 6, out _, out _, starts)!;
        Assert.All(starts, start => Assert.InRange(start.X, 0.01f, 0.99f));
        await ahead;
        Assert.Same(last, MapPreviewCache.Sprite(null, 2, 6, out _, out _));
        Assert.All(Enumerable.Range(2, 5), seats => Assert.NotNull(MapPreviewCache.Sprite(null, 1, seats, out _, out _)));
    }
}
