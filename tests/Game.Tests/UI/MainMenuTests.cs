/*
 * Tests the main menu by touching it at screen points and noting in _heard which request each
 * touch raises. The constructor builds the menu without a room; OpenOverTheRoom adds a command
 * post, whose objects then answer touches and carry the tags. Tags are read after a step of the
 * host, which gives them time to find their places. Screen size and language are static, so
 * Dispose puts both back.
 */
using Item = Drovnik.CommandPost.Item;

namespace Drovnik.Tests;

public sealed class MainMenuTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly SceneObject _scene = new("Scene");
    private readonly MainMenu _menu;
    private readonly List<string> _heard = [];

    public MainMenuTests()
    {
        Device.ScreenSize = new Vector2(1600, 900);
        Loc.ForceForTests(Lang.English);
        _menu = _scene.Add<MainMenu>();
        _menu.Build();
        _menu.PlayRequested += () => _heard.Add("play");
        _menu.GuideRequested += () => _heard.Add("guide");
        _menu.SettingsRequested += () => _heard.Add("settings");
        _menu.QuitRequested += () => _heard.Add("quit");
        _menu.ProgressTabRequested += page => _heard.Add("page " + page);
    }

    public void Dispose()
    {
        _scene.DestroyNow();
        _host.Dispose();
        Loc.ForceForTests(Lang.English);
        Device.ScreenSize = new Vector2(1280, 720);
    }

    /// <summary>
    /// The post does without an atmosphere and a main camera here. It is shown and bound before the
    /// menu opens, so the menu has a room from its first frame.
    /// </summary>
    private CommandPost OpenOverTheRoom()
    {
        CommandPost post = new SceneObject("Post", _scene).Add<CommandPost>();
        post.Build(new Material("World", Shader.Lit), null, null, highQuality: false);
        post.Show();
        _menu.Bind(post);
        _menu.Open();
        return post;
    }

    private void Tap(Vector2 at)
    {
        _menu.PointerDown(at);
        _menu.PointerUp(at);
    }

    /// <summary>
    /// Fails with the item's name where a tag is missing, which helps in loops over many items.
    /// </summary>
    private Rect TagOf(Item item)
    {
        Assert.True(_menu.TagScreenRect(item, out Rect rect), $"{item} has no tag");
        return rect;
    }

    private string TextOf(string path) => _menu.Safe.Owner.Find(path)!.Get<UiText>()!.Text;

    [Fact]
    public void Without_a_room_the_tags_keep_to_their_places()
    {
        _menu.Open();
        // The screen has the design size of 1600 x 900, so the places below are both pixels and
        // design units.
        _host.Step(0.1f);
        (Item, float, float)[] places =
            [(Item.Orders, 102, 702), (Item.Events, 70, 495), (Item.Guide, 358, 180), (Item.Season, 870, 648), (Item.Settings, 966, 180)];
        foreach ((Item item, float left, float bottom) in places)
        {
            Rect tag = TagOf(item);
            Assert.Equal((left, bottom, 244, 66), (MathF.Round(tag.X), MathF.Round(tag.Y), MathF.Round(tag.Width), MathF.Round(tag.Height)));
        }
    }

    [Fact]
    public void The_top_bar_changes_sides_with_the_language()
    {
        _menu.Open();
        // The two points mirror each other: 1600 - 55 = 1545. In Arabic the profile and the way
        // out have changed places, so the same touches are heard in reverse.
        Vector2 left = new(55, 847), right = new(1545, 847);
        Tap(left);
        Tap(right);
        Loc.ForceForTests(Lang.Arabic);
        Tap(left);
        Tap(right);
        Assert.Equal(["page 0", "quit", "quit", "page 0"], _heard);
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void Every_object_can_be_seen_and_touched_beside_the_tags(float width, float height)
    {
        Device.ScreenSize = new Vector2(width, height);
        CommandPost post = OpenOverTheRoom();
        _host.Step(0.1f);
        Item[] items = Enum.GetValues<Item>();
        // In the order of the Item values, since the item's number is the index. Several objects
        // may lead to the same page.
        string[] answers = ["play", "page 1", "page 1", "page 3", "guide", "page 0", "page 2", "page 4", "page 0", "settings"];
        foreach (Item item in items)
        {
            Assert.True(post.LabelPoint(item, out Vector2 label));
            Rect tag = TagOf(item);
            // The label point may lie in the tag or within 4 pixels of the middle of its lower
            // edge.
            Assert.True(tag.Contains(label) || Vector2.Distance(label, new Vector2(tag.Center.X, tag.Y)) < 4f, $"The tag of {item} has left it");

            // Somewhere on the object that no tag covers.
            Assert.True(post.ScreenRect(item, out Rect box));
            // Tries a grid in tenths of the object's box: i = 37 gives 0.7 across and 0.3 up. A
            // point counts only if Pick finds this very item there, not one in front of it, and no
            // tag covers it. With no such point the result is the default, which the next check
            // reports.
            Vector2 free = Enumerable.Range(1, 99).Select(i => box.Min + box.Size * new Vector2(i % 10 / 10f, i / 10 / 10f))
                .FirstOrDefault(p => post.Pick(p, out Item at) && at == item && !items.Any(other => TagOf(other).Contains(p)));
            Assert.True(free != default, $"{item} is hidden");
            Tap(free);
            Assert.Equal(answers[(int)item], _heard[^1]);
            // Tags may touch at their edges, but none may cover the middle of another.
            Assert.All(items.Where(other => other != item), other => Assert.False(tag.Contains(TagOf(other).Center)));
        }
    }

    [Fact]
    public void A_red_number_stands_where_something_can_be_claimed()
    {
        Progression progress = new(null, null);
        string[] Marked() => [.. Enum.GetNames<Item>().Where(name =>
            name != nameof(Item.Guide) && _menu.Safe.Owner.Find($"Tag_{CommandPost.NameOf(Enum.Parse<Item>(name))}/Badge")!.Active)];
        _menu.SetProfile(progress);
        // With a new profile just the streak waits to be claimed, and its mark is on Profile.
        Assert.Equal([nameof(Item.Profile)], Marked());

        progress.ClaimStreak();
        progress.Record(MetaStat.UnitsDestroyed, 1000);
        progress.Record(MetaStat.MatchesPlayed, 3);
        progress.Record(MetaStat.BuildingsBuilt, 6);
        progress.Record(MetaStat.OreCollected, 3000);
        progress.Record(MetaStat.PointsCaptured, 2);
        _menu.SetProfile(progress);
        // The claimed streak has cleared the mark on Profile, and the recorded deeds set two
        // others. The names come in the order of the enum, which the expected list has to follow.
        Assert.Equal([nameof(Item.Orders), nameof(Item.Army)], Marked());
    }

    /// <summary>
    /// An empty name or a placeholder in angle brackets gives way to the general title. A long name
    /// is cut between words: with the last word it would have 23 letters, without it 14.
    /// </summary>
    [Theory]
    [InlineData("", "COMMANDER")]
    [InlineData("<unknown>", "COMMANDER")]
    [InlineData("the old tablet upstairs", "THE OLD TABLET")]
    public void A_player_without_a_call_sign_goes_by_the_device(string device, string shown)
    {
        string before = Device.Name;
        Device.Name = device;
        _menu.SetProfile(new Progression(null, null));
        // Put back before the checks, so that a failing one cannot leave the static name changed.
        // The menu has taken the name in SetProfile by then.
        Device.Name = before;
        Assert.Equal(shown, TextOf("Identity/Name"));
        Assert.Equal(Loc.Get("home.callsign.set"), TextOf("Identity/Rank"));
    }
}
