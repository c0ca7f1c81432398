/*
 * Checks how obstacles push, overlap and are switched off, on a field with cells of 8. Obstacles
 * are addressed by the handle that Add returns, which is also their index in All.
 */
namespace Drovnik.Tests;

public sealed class ObstacleFieldTests
{
    private readonly ObstacleField _field = new(8f);

    [Fact]
    public void Obstacles_near_the_centre_push_once()
    {
        // The cells (-1, -1) and (1, 1) share a list.
        _field.Add(new Vector3(-0.3f, 0f, -0.4f), 2f);
        // The point lies in cell (0, 0), whose neighbours include both cells of the shared list,
        // so the obstacle could be found twice and push harder than 4.
        Vector2 push = _field.Repulsion(new Vector2(0.3f, 0.4f), 1f, 6f);
        Assert.Equal(4f, push.Length(), 1e-4f);
    }

    [Fact]
    public void Switched_off_obstacles_keep_their_handle()
    {
        int tree = _field.Add(new Vector3(3f, 0f, 0f), 1f);
        _field.SetRadius(tree, -3f);
        // A handle that does not exist is ignored.
        _field.SetRadius(tree + 1, 5f);
        Assert.Equal(0f, _field.All[tree].Radius);
        Assert.False(_field.Overlaps(new Vector2(3f, 0f), 1f));
        _field.SetRadius(tree, 1f);
        // Radii 1 and 1 reach 2: a distance of 1.9 overlaps, exactly 2 does not.
        Assert.True(_field.Overlaps(new Vector2(4.9f, 0f), 1f));
        Assert.False(_field.Overlaps(new Vector2(5f, 0f), 1f));
    }

    [Fact]
    public void Structures_are_no_scenery()
    {
        _field.Add(Vector3.Zero, 1f, ObstacleKind.Structure);
        Assert.True(_field.Overlaps(Vector2.Zero, 1f));
        Assert.False(_field.Overlaps(Vector2.Zero, 1f, sceneryOnly: true));
    }
}
