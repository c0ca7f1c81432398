/*
 * Checks ColorGrading.Grade with tone mapping on and saturation lowered by 10, for values far
 * above 1.
 */
namespace Drovnik.Engine.Tests;

public sealed class ColorGradingTests
{
    [Fact]
    public void What_glows_keeps_its_colour_and_grey_stays_grey()
    {
        PostValues values = new() { ToneMapping = true, Saturation = -10f };
        Vector3 fire = ColorGrading.Grade(new Vector3(10f, 2f, 0.1f), values, Vector3.One);
        Assert.True(fire.X > 0.95f && fire.Y is > 0.4f and < 0.8f && fire.Z < 0.4f, $"{fire}");

        // Equal channels must come out equal, or white light would take on a tint.
        Vector3 flash = ColorGrading.Grade(new Vector3(10f), values, Vector3.One);
        Assert.Equal(flash.X, flash.Y, 0.001f);
        Assert.Equal(flash.X, flash.Z, 0.001f);
    }
}
