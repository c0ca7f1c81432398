/*
 * Checks the conventions for angles and rotations in Numbers: the order of the Euler axes, where a
 * look rotation points, and the sign of the shortest turn.
 */
namespace Drovnik.Engine.Tests;

public sealed class NumbersTests
{
    [Fact]
    public void Euler_angles_act_about_z_then_x_then_y_and_read_back()
    {
        Quaternion turn = Numbers.Euler(30, 40, 50);
        // One axis at a time, z innermost and so applied first, then x, then y.
        Vector3 stepwise = Vector3.Transform(Vector3.Transform(Vector3.Transform(new Vector3(1, 2, 3),
            Numbers.Euler(0, 0, 50)), Numbers.Euler(30, 0, 0)), Numbers.Euler(0, 40, 0));
        AssertNear(stepwise, Vector3.Transform(new Vector3(1, 2, 3), turn), 0.0005f);
        AssertNear(new Vector3(30, 40, 50), Numbers.ToEuler(turn), 0.01f);
        AssertNear(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, Numbers.Yaw(90)), 0.0005f);
    }

    [Fact]
    public void A_look_rotation_faces_the_direction_with_its_top_up()
    {
        Quaternion look = Numbers.LookRotation(new Vector3(1, 1, 0));
        AssertNear(Vector3.Normalize(new Vector3(1, 1, 0)), Vector3.Transform(Vector3.UnitZ, look), 0.0005f);
        AssertNear(Vector3.Normalize(new Vector3(-1, 1, 0)), Vector3.Transform(Vector3.UnitY, look), 0.0005f);
        // Too short to give a direction, so no turn at all is returned.
        Assert.Equal(Quaternion.Identity, Numbers.LookRotation(new Vector3(1e-6f, 0, 0)));
    }

    /// <summary>
    /// From 350 to 10 the difference is -340, and adding a full turn gives 20. For 540, 180
    /// remains, and a half turn comes out positive.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 20)]
    [InlineData(10, 350, -20)]
    [InlineData(0, 180, 180)]
    [InlineData(0, 540, 180)]
    public void The_shortest_turn_is_signed(float from, float to, float turn) => Assert.Equal(turn, Numbers.DeltaAngle(from, to), 0.001f);
}
