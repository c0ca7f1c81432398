/*
 * Tests the listener list behind Loc.Changed: its order, changes made to it during a call, and
 * removal without allocation. The event is static, so a test has to take off the listeners it
 * added, or they would go on being called in later tests.
 */
namespace Drovnik.Tests;

public sealed class LocTests
{
    private readonly List<int> _told = [];

    private Action[] Listen(int count)
    {
        Action[] listeners = [.. Enumerable.Range(0, count).Select(i => (Action)(() => _told.Add(i)))];
        foreach (Action listener in listeners)
            Loc.Changed += listener;
        return listeners;
    }

    [Fact]
    public void A_change_may_add_and_remove_listeners()
    {
        Action[] listeners = Listen(4);
        Action leaves = null!;
        leaves = () =>
        {
            Loc.Changed -= listeners[0];
            Loc.Changed -= listeners[3];
            Loc.Changed -= leaves;
            Loc.Changed += listeners[1];
        };
        Loc.Changed -= listeners[2];
        Loc.Changed += leaves;
        Loc.Changed += listeners[2];

        // The list is now 0, 1, 3, leaves, 2. In this round 2 is still told although entries
        // before it are removed, while the 1 added at the end has to wait. The next round runs
        // through 1, 2, 1.
        Loc.ForceForTests(Lang.English);
        Assert.Equal([0, 1, 3, 2], _told);
        _told.Clear();
        Loc.ForceForTests(Lang.English);
        Assert.Equal([1, 2, 1], _told);

        Loc.Changed -= listeners[1];
        // The second removal of 2 finds nothing and does no harm. Removing 1 took away one of its
        // two entries, so one call remains.
        Loc.Changed -= listeners[2];
        Loc.Changed -= listeners[2];
        _told.Clear();
        Loc.ForceForTests(Lang.English);
        Assert.Equal([1], _told);
        Loc.Changed -= listeners[1];
    }

    [Fact]
    public void A_screen_of_many_texts_goes_without_garbage()
    {
        Action[] listeners = Listen(500);
        Loc.Changed -= listeners[^1]; // the first call of all allocates
        long before = GC.GetAllocatedBytesForCurrentThread();
        // The last listener is already gone, so this loop also covers a removal that finds
        // nothing.
        foreach (Action listener in listeners)
            Loc.Changed -= listener;
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Loc.ForceForTests(Lang.English);
        Assert.Empty(_told);
    }
}
