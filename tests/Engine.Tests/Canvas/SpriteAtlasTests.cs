/*
 * Checks that pictures can't crowd text out of the atlas, and that a picture painted later shows
 * only after it was taken. The atlas is static, so each test begins and ends with a reset.
 */
namespace Drovnik.Engine.Tests;

public sealed class SpriteAtlasTests : IDisposable
{
    public SpriteAtlasTests() => SpriteAtlas.Reset();

    public void Dispose() => SpriteAtlas.Reset();

    [Fact]
    public void However_many_pictures_there_are_text_finds_room()
    {
        Color32[] pixels = new Color32[254 * 254];
        int shared = 0;
        // A negative page means that the picture got no place among the shared ones, which ends
        // the loop.
        while (SpriteAtlas.PageOf(SpriteAtlas.Add("Picture", 254, 254, pixels).Texture) >= 0)
            shared++;
        Assert.InRange(shared, 100, 255);
        Assert.True(SpriteAtlas.PlaceGlyph(40, 40, out _, out _, out _));
    }

    [Fact]
    public void A_picture_that_is_painted_later_comes_into_its_place_in_every_size()
    {
        using SemaphoreSlim brush = new(0);
        Color32 red = new(255, 0, 0);
        Sprite sprite = SpriteAtlas.AddLater("Late", 48, 48, () =>
        {
            // Holds the painter back, so that the first TakePainted surely finds nothing finished.
            brush.Wait();
            return [.. Enumerable.Repeat(red, 48 * 48)];
        });

        SpriteAtlas.TakePainted();
        Assert.Equal((default, default), Shown());
        brush.Release();
        SpriteAtlas.FinishPainting();
        SpriteAtlas.TakePainted();
        Assert.Equal((red, red), Shown());

        (Color32 Full, Color32 Half) Shown() => (At(sprite), At(sprite.Half!));
        static Color32 At(Sprite shown) => shown.Texture[(int)shown.Area.X, (int)shown.Area.Y];
    }
}
