/*
 * Tests MultiplayerScreen with its two tabs: LAN, where an address is typed or a room picked, and
 * online, where a code is typed. The constructor subscribes to the four requests, then builds and
 * opens the screen on a staged session, and the requests land in _heard as short strings. The
 * tests change the session's rooms, status or service and let the screen notice by Step or
 * Repaint.
 */
namespace Drovnik.Tests;

public sealed class MultiplayerScreenTests : IDisposable
{
    private readonly ScreenStage<MultiplayerScreen> _stage = new();
    private readonly StagedSession _session = new() { Online = new StagedSession.Service() };
    private readonly List<string> _heard = [];

    public MultiplayerScreenTests()
    {
        MultiplayerScreen screen = _stage.Screen;
        screen.HostRequested += () => _heard.Add("host");
        screen.HostOnlineRequested += () => _heard.Add("host online");
        screen.JoinRequested += (address, port) => _heard.Add($"{address}:{port}");
        screen.JoinCodeRequested += code => _heard.Add("code " + code);
        screen.Build(_session);
        screen.Open();
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Taps one screen key for each character, with &lt; standing for DEL.
    /// </summary>
    private void Type(string keys)
    {
        foreach (char key in keys)
            _stage.Tap("Key" + (key == '<' ? "DEL" : key));
    }

    [Theory]
    [InlineData(Lang.English)]
    [InlineData(Lang.Arabic)]
    public void An_address_and_a_code_are_typed_each_on_its_tab(Lang language)
    {
        Loc.ForceForTests(language);
        Type("<");
        _stage.Tap("Connect");
        // An empty address is shown as 0.0.0.0. That is no input: Connect sends nothing, and what
        // is typed next does not follow on from it.
        Assert.Equal("0.0.0.0", _stage.Text("Address"));

        Type("10.0.0.77<");
        _stage.Tap("OnlineTab");
        Type("48.2");
        _stage.Tap("Connect"); // too short
        // The dot is ignored in a code, and the three missing digits are shown as lines.
        Assert.Equal("482___", _stage.Text("Address"));
        Input.FeedKey(Key.Digit9, true);
        _stage.Press(Key.Keypad1); // both in one long frame
        // 482, 91 and the 3 make the code full, so the 6 is dropped.
        Type("36");
        _stage.Tap("Connect");

        _stage.Tap("LanTab");
        _stage.Tap("Connect");
        // The address survived the visit to the other tab. A typed one carries port 0, while a
        // listed room brings its own.
        Assert.Equal(["code 482913", "10.0.0.7:0"], _heard);

        Type("1234567890123456");
        Assert.Equal("10.0.0.71234567890123", _stage.Text("Address"));
    }

    [Fact]
    public void Five_rooms_are_offered_and_full_ones_not_entered()
    {
        Assert.Equal("LOOKING FOR ROOMS", _stage.Text("Searching"));
        // Rooms with an odd number have two players of two and are full. Of the five rows tapped,
        // 0, 2 and 4 are entered, and the sixth room gets no row.
        for (int i = 0; i < 6; i++)
            _session.Heard.Add(new() { Address = "10.0.0." + i, Port = 7000, Name = $"P{i}'S ROOM", Map = "CROWN ISLAND", Players = 1 + i % 2, Capacity = 2 });
        for (int i = 0; i < 9; i++)
            _stage.Step();
        for (int i = 0; i < 5; i++)
            _stage.Tap("Room" + i);
        Assert.Equal(["10.0.0.0:7000", "10.0.0.2:7000", "10.0.0.4:7000"], _heard);
        Assert.False(_stage.Find<UiText>("Searching").Owner.ActiveInHierarchy);
        Assert.Equal("10.0.0.4", Preferences.GetText("Dvk.LastAddress")); // to begin with next time
    }

    [Fact]
    public void Rooms_are_looked_for_while_they_are_shown()
    {
        Assert.True(_session.IsBrowsing);
        _stage.Tap("OnlineTab");
        Assert.False(_session.IsBrowsing);
        _stage.Tap("Host");
        _session.Online = null;
        _stage.Screen.Repaint();
        // Without an online service Host does nothing on this tab, so three taps leave two
        // entries.
        _stage.Tap("Host");
        _stage.Tap("LanTab");
        _stage.Tap("Host");
        Assert.Equal(["host online", "host"], _heard);
        // Closed from the LAN tab, where it is looking for rooms, so closing has to stop that too.
        _stage.Screen.Close();
        Assert.False(_session.IsBrowsing);
    }

    [Fact]
    public void A_refusal_is_told_only_where_it_happened()
    {
        // Gives the session a status, repaints and compares the line in the masthead. The status
        // stays in the session between calls, so the order of the steps matters.
        void Hear(string status, string shown)
        {
            _session.Status = status;
            _stage.Screen.Repaint();
            Assert.Equal(shown, _stage.Text("Masthead/Status"));
        }

        _stage.Tap("OnlineTab");
        Hear("NO ROOM WITH CODE 111111", "NO ROOM WITH CODE 111111");
        _stage.Tap("LanTab");
        // The same words, already told on the other tab, are not repeated on this one.
        Hear("NO ROOM WITH CODE 111111", "");
        _stage.Tap("Host");
        Hear("NO ROOM WITH CODE 111111", "NO ROOM WITH CODE 111111"); // the answer to that, though it is the same
        _stage.Tap("OnlineTab");
        Hear("SIGNING IN", "SIGNING IN");
        // Another status came in between, so the old words count as a new answer.
        Hear("NO ROOM WITH CODE 111111", "NO ROOM WITH CODE 111111");
        _session.State = NetSession.Phase.Offline; // he has left, and comes back later
        Hear("NO ROOM WITH CODE 111111", "");
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("482913", true)]
    public void Only_a_code_that_is_there_is_to_be_sent_to_friends(string code, bool told)
    {
        ((StagedSession.Service)_session.Online!).LobbyCode = code;
        _stage.Tap("OnlineTab");
        // An empty code must leave the invitation out, or the player would be told to send
        // nothing.
        Assert.Equal(told, _stage.Text("OnlineStatus").EndsWith("Send this code to your friends."));
    }
}
