/*
 * Checks surfaces made in code: water, interface sprites, base materials, sunlight and the
 * recolouring of imported models. Tests that need scene objects or imports run inside a
 * HeadlessHost, disposed at their end.
 */
namespace Drovnik.Tests;

public sealed class SurfaceTests
{
    [Theory]
    [InlineData(0, 0, 134, 125, 255)]
    [InlineData(64, 32, 132, 137, 255)]
    [InlineData(200, 40, 107, 103, 251)]
    public void The_water_is_the_same_everywhere(int column, int row, int r, int g, int b) =>
        Assert.Equal(new Color32((byte)r, (byte)g, (byte)b), SurfaceTextures.WaterNormal[column, row]);

    [Fact]
    public void A_rounded_rectangle_has_soft_corners_and_an_outline()
    {
        Sprite sprite = TextureFactory.RoundedRect(32, 8, 2, Color.White, Color.Black, "panel");
        Texture t = sprite.Texture;
        // Corner radius 8 plus outline 2, the part that must not stretch.
        Assert.Equal(new Vector4(10), sprite.Border);
        // Column 16 is clear of the corners. Pixel centres lie 0.5, 1.5 and 2.5 deep, so over an
        // outline of 2 the blend to white is 25, 75 and 100 percent.
        Assert.Equal(new Color32(64, 64, 64), t[16, 0]);
        Assert.Equal(new Color32(191, 191, 191), t[16, 1]);
        Assert.Equal(new Color32(255, 255, 255), t[16, 2]);
        // Pixel (2, 2) is 7.78 from the corner's centre at (8, 8), so 0.72 of it is covered: alpha
        // 184.
        Assert.Equal((0, 184), (t[0, 0].A, t[2, 2].A));
        Assert.Equal(new Vector4(11), TextureFactory.HollowRect(30, 20, Color.White, "frame").Border);
    }

    /// <summary>After a change of a base material run tools/Materials.</summary>
    [Fact]
    public void The_materials_in_the_files_are_those_of_the_code()
    {
        foreach (Material material in MaterialLibrary.BuildAllBase())
            Assert.Equal(MaterialFile.Write(material), MaterialFile.Write(Assets.Material("Drovnik/" + material.Name)!));
    }

    [Fact]
    public void The_sun_turns_with_the_view_and_comes_back_from_a_loan()
    {
        using HeadlessHost host = new();
        Atmosphere atmosphere = new SceneObject("Atmosphere").Add<Atmosphere>();
        atmosphere.Initialize(new GameConfig());
        AssertNear(new Vector3(0.70515f, -0.64279f, -0.29932f), atmosphere.Sun!.Owner.Forward, 0.001f);
        atmosphere.SetViewYaw(-90f);
        // Stands for a borrower that leaves the sun turned. ReapplySun must bring back the last
        // view yaw too: 113 - 90 = 23 degrees.
        atmosphere.Sun.Owner.Rotation = Quaternion.Identity;
        atmosphere.ReapplySun();
        AssertNear(new Vector3(0.29932f, -0.64279f, 0.70515f), atmosphere.Sun.Owner.Forward, 0.001f);
    }

    [Fact]
    public void An_imported_model_takes_over_in_the_colours_of_each_side()
    {
        using HeadlessHost host = new();
        ModelLibrary models = new();
        Mesh mesh = new("U_Vanguard_Body");
        // A u from 300 up asks for a colour of the side and is replaced; 299.9 stays as it is.
        mesh.Set([Vector3.Zero, Vector3.UnitX, Vector3.UnitZ], null, [new(303.7f, 0), new(310f, 0), new(299.9f, 0.5f)], [0, 2, 1]);
        models.Import(mesh);
        // Unknown kinds, numbers out of range or too large for an int, and names without a prefix
        // must be passed over without an exception.
        foreach (string nonsense in new[] { "U_Nobody_Body", "B_None", "B_77", "E_Tree99999999999", "E_Bush7", "x" })
            models.Import(new Mesh(nonsense));

        Mesh crimson = models.Body(Team.Enemy, UnitKind.Vanguard);
        Assert.Equal("U_Vanguard_Body_CRIMSON", crimson.Name);
        Assert.Equal([new Vector2(0.53125f, 0.15625f), new Vector2(0.71875f, 0.15625f), new Vector2(299.9f, 0.5f)], crimson.Uv);
        Assert.NotSame(crimson, models.Body(Team.Jade, UnitKind.Vanguard));
    }
}
