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
        while (SpriteAtlas.PageOf(SpriteAtlas.Add("Picture", 254, 254, pixels).Texture) >= 0)
            shared++;
        Assert.InRange(shared, 100, 255);
        Assert.True(SpriteAtlas.PlaceGlyph(40, 40, out _, out _, out _));
    }
}
