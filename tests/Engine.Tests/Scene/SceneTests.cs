/*
 * Checks the scene on a HeadlessHost, where Step advances frames by hand: the life of components,
 * the hierarchy, placement, and routines that wait. Writer components note their callbacks in the
 * shared Diary, and TakeDiary empties it, so that an assertion sees just what happened since the
 * last one. The routine tests collect their own steps in a local list instead, together with
 * errors from handlers or from a LogEar.
 */
using System.Collections;

namespace Drovnik.Engine.Tests;

public sealed class SceneTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    /// <summary>
    /// Static so that the nested Writer can reach it. It outlives the test object that xUnit makes
    /// for each test, which is why the constructor clears it.
    /// </summary>
    private static readonly List<string> Diary = [];

    public SceneTests() => Diary.Clear();
    public void Dispose() => _host.Dispose();

    private sealed class Writer : Component
    {
        public string Name = "?";
        protected override void Created() => Diary.Add(Name + " created");
        protected override void OnEnabled() => Diary.Add(Name + " on");
        protected override void OnDisabled() => Diary.Add(Name + " off");
        protected override void Update() => Diary.Add(Name + " update");
        protected override void LateUpdate() => Diary.Add(Name + " late");
        protected override void Destroyed() => Diary.Add(Name + " destroyed");
    }

    /// <summary>
    /// Throws in two callbacks, one within a frame and one while being destroyed, as both have to
    /// be survived.
    /// </summary>
    private sealed class Thrower : Component
    {
        protected override void Update() => throw new InvalidOperationException("on purpose");
        protected override void Destroyed() => throw new InvalidOperationException("at the end");
    }

    private string TakeDiary()
    {
        string text = string.Join(", ", Diary);
        Diary.Clear();
        return text;
    }

    [Fact]
    public void Components_live_in_the_order_of_creation_and_follow_their_ancestors()
    {
        SceneObject parent = new("parent");
        SceneObject second = new("second", parent), first = new("first");
        // The name is already in the entry for Created, so the setup passed to Add runs before
        // that callback.
        first.Add<Writer>(w => w.Name = "a");
        second.Add<Writer>(w => w.Name = "b");
        // The order is that of the components and not of their objects: "second" was made before
        // "first", but its Writer came later.
        Assert.Equal("a created, a on, b created, b on", TakeDiary());

        _host.Step(0.1f);
        Assert.Equal("a update, b update, a late, b late", TakeDiary());

        parent.Active = false;
        _host.Step(0.1f);
        Assert.Equal("b off, a update, a late", TakeDiary());

        // Going off and on again doesn't cost a component its place: a comes back after b, yet
        // still updates before it.
        first.Active = false;
        parent.Active = true;
        first.Active = true;
        _host.Step(0.1f);
        Assert.Equal("a off, b on, a on, a update, b update, a late, b late", TakeDiary());

        // The objects count as gone at once, but their components finish the frame, and "off" and
        // "destroyed" follow after the late updates. The name stays readable.
        parent.Destroy();
        Assert.True(second.IsGone);
        Assert.False(second.Exists());
        Assert.Equal("second", second.Name);
        _host.Step(0.1f);
        Assert.Equal("a update, b update, a late, b late, b off, b destroyed", TakeDiary());
        Assert.Equal(1, _host.Scene.ObjectCount);
    }

    [Fact]
    public void A_component_that_throws_is_logged_and_does_not_end_the_frame()
    {
        List<string> log = [];
        using LogEar ear = new((message, severity) => log.Add($"{severity} {message}"));
        SceneObject bad = new("bad"), good = new("good", bad);
        bad.Add<Thrower>();
        good.Add<Writer>();
        _host.Step(0.1f);
        // Takes the child along. Its "destroyed" shows that an error in the parent's component
        // doesn't stop the rest of the clearing up.
        bad.DestroyNow();
        Assert.Contains("? update", Diary);
        Assert.Contains("? destroyed", Diary);
        Assert.Equal(["Exception Thrower of bad: InvalidOperationException: on purpose", "Exception Thrower of bad: InvalidOperationException: at the end"], log);
    }

    [Fact]
    public void Placement_follows_the_parents_and_can_be_set_in_the_world()
    {
        SceneObject parent = new("parent", null, new Vector3(10, 0, 0)) { LocalRotation = Numbers.Yaw(90), LocalScale = new Vector3(2, 1, 1) };
        SceneObject child = new("child", parent, new Vector3(1, 0, 3));
        // Scale first, then turn, then move: (1, 0, 3) becomes (2, 0, 3), the yaw of 90 makes it
        // (3, 0, -2), and the parent adds 10 on x.
        AssertNear(new Vector3(13, 0, -2), child.Position, 0.0005f);
        AssertNear(Vector3.UnitX, child.Forward, 0.0005f);

        parent.LocalPosition = Vector3.Zero;
        AssertNear(new Vector3(3, 0, -2), child.Position, 0.0005f);
        child.Position = new Vector3(5, 1, 0);
        AssertNear(new Vector3(5, 1, 0), child.Position, 0.0005f);
        // The way back: undoing the yaw turns x = 5 into z = 5, and the doubled x axis has nothing
        // to halve.
        AssertNear(new Vector3(0, 1, 5), child.LocalPosition, 0.0005f);
        child.Rotation = Quaternion.Identity;
        AssertNear(Vector3.UnitZ, child.Forward, 0.0005f);
    }

    [Fact]
    public void Children_keep_their_order()
    {
        SceneObject parent = new("parent");
        foreach (string name in new[] { "a", "b", "c" })
            new SceneObject(name, parent);
        // The order goes from abc to cab, with d at index 1 to cdab, and ToFront moves a to the
        // end: cdba.
        parent.Child(2).SiblingIndex = 0;
        new SceneObject("d").SetParent(parent, 1);
        parent.Find("a")!.ToFront();
        string order = "";
        foreach (SceneObject child in parent.Children)
            order += child.Name;
        Assert.Equal("cdba", order);
        // A parent under its own child would close a circle.
        Assert.Throws<InvalidOperationException>(() => parent.SetParent(parent.Child(0)));
    }

    [Fact]
    public void Routines_wait_for_time_frames_conditions_and_each_other()
    {
        SceneObject owner = new("owner");
        Writer component = owner.Add<Writer>();
        bool ready = false;
        List<string> steps = [];
        IEnumerator Inner()
        {
            steps.Add("inner");
            yield return Wait.For(() => ready);
            steps.Add("ready");
        }
        IEnumerator Outer()
        {
            steps.Add("start");
            yield return Wait.Seconds(0.25f);
            steps.Add("waited");
            // The outer routine goes on only when the inner one has ended, here once ready is
            // true.
            yield return Inner();
            yield return Wait.EndOfFrame;
            steps.Add("end of frame");
            throw new InvalidOperationException("broken");
        }
        component.Run(Outer(), e => steps.Add(e.Message));
        _host.Step(0.1f, 3);
        // Three frames make 0.3 seconds and the wait of 0.25 still isn't over, so it doesn't count
        // from the call to Run.
        Assert.Equal(["start"], steps);
        _host.Step(0.1f, 3);
        Assert.Equal(["start", "waited", "inner"], steps);
        ready = true;
        _host.Step(0.1f, 2);
        Assert.Equal(["start", "waited", "inner", "ready", "end of frame", "broken"], steps);

        IEnumerator Hopeless()
        {
            // Here the condition throws and not the routine itself, and the handler gets that
            // error too.
            yield return Wait.For(() => throw new InvalidOperationException("no condition"));
        }
        component.Run(Hopeless(), e => steps.Add(e.Message));
        _host.Step(0.1f, 2);
        Assert.Equal("no condition", steps[^1]);
    }

    [Fact]
    public void A_routine_that_is_stopped_or_loses_its_owner_from_within_goes_no_further()
    {
        List<string> steps = [];
        IEnumerator Outer(Action end)
        {
            yield return Inner(end);
            steps.Add("outer went on");
        }
        IEnumerator Inner(Action end)
        {
            // Puts the end off to a later frame. By then Run has returned and stopped is set,
            // which the lambda that stops the routine needs.
            yield return null;
            steps.Add("inner");
            end();
        }
        Writer owner = new SceneObject("owner").Add<Writer>();
        Routine? stopped = null;
        stopped = owner.Run(Outer(() => stopped!.Stop()));
        // Destroy is called from within the routine that its own object carries.
        owner.Run(Outer(owner.Owner.Destroy));
        _host.Step(0.1f, 3);
        // One "inner" from each of the two routines, and no "outer went on".
        Assert.Equal(["inner", "inner"], steps);
    }

    [Fact]
    public void A_routine_that_breaks_is_logged_and_ends_the_ones_that_waited_for_it()
    {
        List<string> steps = [];
        IEnumerator Nested(int depth)
        {
            try
            {
                // Depths 0 and 1 wait for the next one, and depth 2 waits for a condition that
                // throws.
                yield return depth < 2 ? Nested(depth + 1) : Wait.For(() => throw new InvalidOperationException("broken"));
            }
            finally
            {
                steps.Add("left " + depth);
                // An error during the clearing up must not keep depth 0 from being left as well.
                if (depth == 1)
                    throw new InvalidOperationException("at the end");
            }
        }
        Writer owner = new SceneObject("owner").Add<Writer>();
        using LogEar ear = new((message, severity) => steps.Add($"{severity} {message}"));
        owner.Run(Nested(0), e =>
        {
            steps.Add("handled " + e.Message);
            throw new InvalidOperationException("in the handler");
        });
        _host.Step(0.1f, 3);
        // The first error is logged, then the routines are left from the innermost outwards, and
        // the handler comes last with the first error, not the one from depth 1. What the handler
        // throws is logged too.
        Assert.Equal(
        [
            "Exception Writer of owner: InvalidOperationException: broken", "left 2", "left 1",
            "Exception Writer of owner: InvalidOperationException: at the end", "left 0", "handled broken",
            "Exception Writer of owner: InvalidOperationException: in the handler",
        ], steps);
    }

    [Fact]
    public void Thousands_of_parked_objects_cost_a_frame_no_memory()
    {
        SceneObject park = new("park") { Active = false };
        for (int i = 0; i < 10_000; i++)
            new SceneObject("parked", park).Add<Writer>();
        // Emptied after the building, so that an empty diary at the end speaks for the ten frames
        // alone.
        Diary.Clear();
        // Counts what this thread allocates, and is read once the objects exist, so that making
        // them isn't included.
        long before = GC.GetAllocatedBytesForCurrentThread();
        _host.Step(0.1f, 10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Empty(Diary);
        park.DestroyNow();
        Assert.Equal(0, _host.Scene.ObjectCount);
    }
}
