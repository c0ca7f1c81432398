/*
 * Starts the game as separate processes and judges them only by what they print: Says waits for a
 * text, and Said holds the output so far. The guests connect through a BadLink in front of the
 * host's port, so every packet of theirs crosses the bad line. The two scenarios run at the same
 * time, each with its own port and its own data folders below one temporary folder.
 */
using System.Text.RegularExpressions;

namespace Drovnik.Tests;

/// <summary>Matches between real processes, over a line that loses a tenth and takes half a second there and back.</summary>
[Collection("Processes")]
public sealed class RealMatchTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("drovnik-match-").FullName;

    /// <summary>
    /// Task.WhenAll waits for both scenarios even when one fails, so the folder isn't deleted under
    /// the other.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Both side by side, for most of their time is waiting.</summary>
    [Fact]
    public Task Players_fight_lose_each_other_and_play_again() => Task.WhenAll(PlayTwice(), LoseEachOther());

    private async Task PlayTwice()
    {
        int port = FreePort();
        using BadLink link = new(port);
        using GameProcess host = new(DataOf("host"), port, "-dvkHost -dvkRun 16 -dvkRematch");
        using GameProcess guest = new(DataOf("guest"), link.Port, "-dvkJoin 127.0.0.1 -dvkRun 13 -dvkDropAt 2 -dvkRematch");

        string atHost = await host.Says("MP RESULT"), atGuest = await guest.Says("MP RESULT");
        Assert.Contains("Match booked - won True", host.Said);
        Assert.Contains("Match booked - won False", guest.Said);
        Assert.Contains("match over, now in MultiplayerRoom", host.Said);
        Assert.Contains("match over, now in MultiplayerRoom", guest.Said);
        Assert.Contains("playing again with 19 units", host.Said);
        Assert.Contains("playing again with 19 units", guest.Said);

        // How many orders fit into the match, and how many the lost connection swallows, depends on how busy the machine is.
        const int barrage = 1;
        Assert.Contains("MP notice: RECONNECTED", guest.Said);
        // What remains after taking off the host's own advances and the barrage are the guest's
        // orders that arrived. With 10 executed and 5 advances at the host, 10 - 5 - 1 = 4 came
        // from the guest: at least one must, and no more than he gave.
        Assert.InRange(Number(atHost, "ordersExecuted") - Advances(host) - barrage, 1, Advances(guest));
        Assert.Equal(0, Number(atHost, "ordersRejected"));
        // Without any digest compared, the zero for desync below would prove nothing.
        Assert.NotEqual(0, Number(atGuest, "digests"));
        Assert.Equal(0, Number(atGuest, "desync"));
    }

    private async Task LoseEachOther()
    {
        int port = FreePort();
        using BadLink link = new(port);
        using GameProcess host = new(DataOf("first"), port, "-dvkHost -dvkRun 300 -dvkNoStrike");
        using GameProcess guest = new(DataOf("second"), link.Port, "-dvkJoin 127.0.0.1 -dvkRun 300");
        // The guest must be in the running match before he is killed, or there would be no seat to
        // come back to.
        await guest.Says("units advance");
        guest.Kill();

        using GameProcess again = new(DataOf("second"), link.Port, "-dvkJoin 127.0.0.1 -dvkRun 300 -dvkReturn 3");
        // The new process uses the same data folder as the killed one, and with it the same
        // identity, so it gets seat 1 back.
        await again.Says("units advance");
        Assert.Contains("in the room, seat 1", again.Said);
        Assert.Contains("rejoined seat 1 mid-match.", host.Said);

        host.Kill();
        await again.Says("CONNECTION LOST  ·  RECONNECTING...");
        string result = await again.Says("MP RESULT");
        Assert.Contains("MP notice: LOST CONNECTION TO THE HOST", again.Said);
        Assert.Contains("mode=Skirmish", result);
        Assert.Contains("screen=MultiplayerRoom", result);
        // A match that broke off with the host counts neither as won nor as lost.
        Assert.DoesNotContain("Match booked", again.Said);
    }

    private string DataOf(string player) => Path.Combine(_folder, player);

    private static int Advances(GameProcess game) => Regex.Count(game.Said, "units advance");

    /// <summary>
    /// A missing name leaves an empty group, on which int.Parse throws, so a renamed value fails
    /// the test instead of reading as 0.
    /// </summary>
    private static int Number(string result, string name) => int.Parse(Regex.Match(result, $@"\b{name}=(\d+)").Groups[1].Value);
}
