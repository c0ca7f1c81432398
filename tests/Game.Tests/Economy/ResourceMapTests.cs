/*
 * Checks where the ore fields of a flat crown map lie, how an emptied field comes back, and how
 * ore is shared out among six sides. The figures are fixed results of the generator, so a change
 * to its layout or its regrowth shows up here.
 */
namespace Drovnik.Tests;

public sealed class ResourceMapTests
{
    private static ResourceMap Crown(int starts) => new Base(null, Base.FlatCrown(starts)).Ore;

    [Fact]
    public void Fields_lie_alike_for_both_sides_and_open_again_with_less()
    {
        ResourceMap ore = Crown(2);
        Assert.Equal(12, ore.Count);
        (float X, float Z)[] centres =
            [(-79.35f, -126.41f), (-141.36f, -66.28f), (-95.01f, -3.57f), (-2.46f, -90.72f), (82.35f, 123.41f), (144.36f, 63.28f)];
        // Fields 4 and 5 are fields 0 and 1 turned half round about (1.5, -1.5): -79.35 + 82.35 =
        // 3 and -126.41 + 123.41 = -3.
        for (int i = 0; i < centres.Length; i++)
        {
            Assert.Equal(centres[i].X, ore.Fields[i].Center.X, 0.01f);
            Assert.Equal(centres[i].Z, ore.Fields[i].Center.Z, 0.01f);
        }
        Assert.Equal((68000, 96000), (ore.Fields[10].Total, ore.Fields[11].Total));

        ResourceField field = ore.Fields[0];
        List<int> totals = new();
        for (int i = 0; i < 6; i++)
        {
            field.Extract(field.Total);
            ore.Tick(0.5f);
            // With the tick before them these make 272 ticks, or 136 s, after which the field must
            // still be empty; the next tick has to refill it.
            for (int step = 0; step < 271; step++)
                ore.Tick(0.5f);
            Assert.True(field.IsEmpty && field.RegrowIn > 0f);
            ore.Tick(0.5f);
            totals.Add(field.Total);
            if (i > 0)
                continue;
            Assert.Equal(-85.80f, field.Center.X, 0.01f);
            Assert.Equal(-126.21f, field.Center.Z, 0.01f);
        }
        // Each total is 0.82 of the one before, rounded (30000, 24600, 20172), until 13500, which
        // is 45 % of the first, stops the fall: 0.82 of 13564 would be only 11122.
        Assert.Equal([24600, 20172, 16541, 13564, 13500, 13500], totals);
        ore.ResetForNewRound();
        Assert.Equal((30000, 0, centres[0].X), (field.Total, field.Generation, MathF.Round(field.Center.X, 2)));
    }

    [Fact]
    public void Six_sides_have_more_fields_and_as_much_ore_each()
    {
        MapGenerator map = Base.FlatCrown(6);
        ResourceMap ore = new Base(null, map).Ore;
        Assert.Equal(25, ore.Count);
        Assert.All(Enumerable.Range(0, 6), start => Assert.Equal(164000, ore.Fields
            .Where(field => Vector3.Distance(field.Center, map.StartPosition(start)) < 110f).Sum(field => field.Total)));
    }
}
