/*
 * Types a room code into JoinScreen by screen keys, keyboard and TypeForCapture, and counts how
 * often JoinRequested is raised. The test plays the server's part by calling SetState, since what
 * a key does depends on whether a room is being looked for or was not found.
 */
namespace Drovnik.Tests;

public sealed class JoinScreenTests
{
    [Fact]
    public void Six_digits_are_sent_once()
    {
        using ScreenStage<JoinScreen> stage = new();
        List<string> codes = [];
        stage.Screen.JoinRequested += codes.Add;
        stage.Screen.Build();
        stage.Screen.Open();

        // 4 and 8 are typed, the period is ignored and Backspace takes the 8 away, so 82913
        // completes 482913.
        stage.Tap("Key4");
        stage.Press(Key.Keypad8);
        stage.Press(Key.Period);
        stage.Press(Key.Backspace);
        foreach (char digit in "82913")
            stage.Screen.TypeForCapture(digit);
        stage.Tap("Key7"); // one too many
        stage.Tap("Card/Join");
        stage.Screen.Confirm();
        stage.Tap("KeyCLR"); // while the room is looked for
        Assert.Equal(["482913"], codes);
        Assert.Equal("LOOKING FOR ROOM 482913", stage.Text("Status"));

        stage.Screen.SetState(JoinScreen.State.NotFound);
        Assert.Equal("NO ROOM WITH CODE 482913", stage.Text("Status"));
        // After a failure DEL corrects the old code, leaving 48291, while a digit typed on a full
        // one starts afresh.
        stage.Tap("KeyDEL");
        Assert.Equal(("TYPE THE CODE", "", "1"), (stage.Text("Status"), stage.Text("Box5"), stage.Text("Box4")));
        stage.Tap("Key3");
        stage.Screen.SetState(JoinScreen.State.NotFound);
        stage.Tap("Key5"); // begins another code
        Assert.Equal(("5", ""), (stage.Text("Box0"), stage.Text("Box1")));
        stage.Screen.Confirm();
        Assert.Single(codes);
    }
}
