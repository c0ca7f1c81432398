/*
 * Drives a production queue by hand through building, blocking, cancelling and spawning on the
 * host, then feeds a client's queue with reported values, some of them out of range.
 */
namespace Drovnik.Tests;

public sealed class ProductionQueueTests
{
    [Fact]
    public void The_head_is_built_and_the_rest_wait()
    {
        ProductionQueue queue = new();
        // Nine entries fill the queue. Their prices, 100 to 108, tell them apart in the refunds
        // below.
        for (int i = 0; i < 9; i++)
            Assert.True(queue.Enqueue((UnitKind)i, 6f, 100 + i));
        Assert.False(queue.Enqueue(UnitKind.Titan, 6f, 1));
        for (int i = 0; i < 3; i++)
            Assert.Equal(ProductionStep.Working, queue.Tick(1f, true));
        // A tick with false adds no progress, however long: the head stays at 3 of 6 seconds.
        Assert.Equal(ProductionStep.Blocked, queue.Tick(20f, false));
        Assert.False(queue.ShouldAbandonHead);
        Assert.Equal((0.5f, 3f), (queue.Progress, queue.Remaining));

        Assert.True(queue.CancelAt(8, out _, out int last));
        Assert.True(queue.CancelAt(0, out UnitKind kind, out int credits));
        // Two of nine are gone, so 6 is the last index.
        Assert.False(queue.CancelAt(7, out _, out _));
        Assert.Equal((108, UnitKind.Vanguard, 100), (last, kind, credits));
        Assert.Equal((UnitKind.Ranger, 0f, ProductionState.Producing), (queue.Current, queue.Progress, queue.HeadState));

        Assert.Equal(ProductionStep.Ready, queue.Tick(6f, true));
        queue.NoteSpawnBlocked();
        // After a blocked spawn the finished head waits before it is ready again, here until the
        // third tick of 0.2.
        Assert.Equal([ProductionStep.Blocked, ProductionStep.Blocked, ProductionStep.Ready],
            new[] { queue.Tick(0.2f, true), queue.Tick(0.2f, true), queue.Tick(0.2f, true) });
        queue.CompleteHead();
        // The unit for 101 is completed, so only the six waiting ones are refunded.
        Assert.Equal(102 + 103 + 104 + 105 + 106 + 107, queue.Clear());
        Assert.Equal(ProductionStep.Idle, queue.Tick(1f, true));
    }

    [Fact]
    public void A_client_shows_what_the_host_reports()
    {
        ProductionQueue queue = new();
        // A count of 12 is cut to 9, and entries without a reported kind read as the first kind,
        // Vanguard. The progress of 0.375 is shown as 38 percent.
        queue.NetApply([UnitKind.Titan], 12, 0.375f, ProductionState.Producing);
        Assert.Equal((9, UnitKind.Titan, UnitKind.Vanguard), (queue.Count, queue.Current, queue.At(1)));
        Assert.Equal(Loc.F("line.building", 38), queue.StatusText);
        queue.NetApply(null, -3, 1f, ProductionState.Queued);
        Assert.True(queue.IsEmpty);
    }
}
