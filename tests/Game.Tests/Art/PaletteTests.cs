/*
 * Pins the palette and the atlas textures made from it, so that models keep their colours. Colours
 * are compared through a hash, atlas pixels through the coordinates that meshes use.
 */
using System.Security.Cryptography;

namespace Drovnik.Tests;

public sealed class PaletteTests
{
    [Fact]
    public void Colours_are_the_agreed_ones()
    {
        // Three bytes per colour in index order; changing, moving or adding one gives another
        // hash.
        byte[] bytes = new byte[Pal.Count * 3];
        for (int i = 0; i < Pal.Count; i++)
        {
            Color32 colour = Pal.Get(i);
            (bytes[3 * i], bytes[3 * i + 1], bytes[3 * i + 2]) = (colour.R, colour.G, colour.B);
        }
        Assert.Equal("1779b1803cd5506ca3ff0b25b3ad99b2402f1235f29320de481251ebaaef0f41", Convert.ToHexStringLower(SHA256.HashData(bytes)));
        Assert.Equal(new Color(1, 0, 1), Pal.Get(-1));
        Assert.Equal(new Color(1, 0, 1), Pal.Get(Pal.Count));
    }

    [Fact]
    public void Atlas_holds_colour_glow_and_gloss_where_the_coordinates_point()
    {
        // That is (0.5 / 16, 12.5 / 16), the centre of column 0, row 12 in a grid of 16 by 16.
        Assert.Equal(new Vector2(0.03125f, 0.78125f), PaletteAtlas.UV(Pal.RosePaintLight));
        Assert.Equal(PaletteAtlas.UV(255), PaletteAtlas.UV(300));

        Assert.Equal((Color32)Pal.Get(Pal.GrassMid), PaletteAtlas.Texture[8, 0]);
        Assert.Equal(new Color32(255, 0, 255), PaletteAtlas.Texture[127, 127]);
        Assert.Equal((Color32)Pal.Get(Pal.LampWarm), At(PaletteAtlas.EmissionTexture, Pal.LampWarm));
        Assert.Equal(new Color32(0, 0, 0), At(PaletteAtlas.EmissionTexture, Pal.Concrete));
        Assert.Equal(219, At(PaletteAtlas.FinishTexture, Pal.Glass).A);
        Assert.Equal(10, At(PaletteAtlas.FinishTexture, Pal.GrassLight).A);
    }

    /// <summary>
    /// Scales by the texture's own size, so it suits textures of any resolution.
    /// </summary>
    private static Color32 At(Texture texture, int colour)
    {
        Vector2 uv = PaletteAtlas.UV(colour);
        return texture[(int)(uv.X * texture.Width), (int)(uv.Y * texture.Height)];
    }
}
