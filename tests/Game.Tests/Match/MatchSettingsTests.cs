/*
 * Checks how MatchSettings keeps the seats of a match consistent while people and AI players come
 * and go. The tests write raw values into Slots or go through calls such as Seat, ChangeTeam and
 * Vacate, let Normalise settle what clashes, and read Slots again. The lookup of a credits option
 * is tested by itself.
 */
namespace Drovnik.Tests;

public sealed class MatchSettingsTests
{
    [Fact]
    public void Normalise_gives_each_seat_its_own_side_and_start()
    {
        MatchSettings match = new();
        match.SetSeatCount(6);
        // Seats 0, 4 and 5 are the first to ask for sides 3, 1 and 0 and keep them. The free sides
        // 2, 4 and 5 go in that order to seats 1, 2 and 3.
        Set((ref MatchSlot slot, byte value) => slot.Team = value, 3, 3, 3, 9, 1, 0);
        Set((ref MatchSlot slot, byte value) => slot.StartIndex = value, 5, 5, 0, 7, 1, 1);
        // Armies may repeat, so they are only limited: 3 and 200 both become 2.
        Set((ref MatchSlot slot, byte value) => slot.Army = value, 0, 3, 1, 200, 2, 1);

        match.Normalise();

        Assert.Equal([3, 2, 4, 5, 1, 0], match.Slots.Select(s => (int)s.Team));
        Assert.Equal([5, 2, 0, 3, 1, 4], match.Slots.Select(s => (int)s.StartIndex));
        Assert.Equal([0, 2, 1, 2, 2, 1], match.Slots.Select(s => (int)s.Army));

        void Set(Setter set, params byte[] values)
        {
            for (int i = 0; i < values.Length; i++)
                set(ref match.Slots[i], values[i]);
        }
    }

    /// <summary>
    /// 3000 lies halfway between two options and goes to the lower one, 3001 to the upper; 65000
    /// and 65001 do the same further up. With int.MinValue a plain int subtraction would overflow.
    /// </summary>
    [Theory]
    [InlineData(3000, 0)]
    [InlineData(3001, 1)]
    [InlineData(6000, 1)]
    [InlineData(11500, 2)]
    [InlineData(65000, 4)]
    [InlineData(65001, 5)]
    [InlineData(-5, 0)]
    [InlineData(int.MinValue, 0)]
    public void Credits_find_their_nearest_option(int credits, int option) =>
        Assert.Equal(option, MatchSettings.CashIndexOf(credits));

    [Fact]
    public void A_seat_keeps_its_side_for_whoever_sits_down_next()
    {
        MatchSettings room = new()
        { Difficulty = AIDifficulty.Professional };
        room.SetSeatCount(9);
        room.Reset("");
        room.Slots[1].Team = 4;
        room.Slots[1].Army = 1;
        room.Normalise();

        // Seat 0 is taken after Reset, so the guest gets seat 1. The empty name is replaced by one
        // with the seat's number, counted from 1.
        Assert.Equal(1, room.Seat(connectionId: 7, name: ""));
        Assert.False(room.AllReady());
        Assert.Equal("PLAYER 2", room.Slots[1].Name);

        room.Vacate(7);
        room.FillWithAI();

        Assert.Equal((4, 1, "PRO AI", true), (room.Slots[1].Team, room.Slots[1].Army, room.Slots[1].Name, room.Slots[1].IsAI));
        Assert.True(room.AllReady());
        Assert.True(room.IsHuman(Team.Player));
        Assert.False(room.IsHuman(Team.Violet));
        // FillWithAI left no seat free, so a late guest gets -1.
        Assert.Equal(-1, room.Seat(8, "late"));
    }

    [Fact]
    public void A_player_steps_through_the_sides_that_no_other_plays()
    {
        MatchSettings room = new();
        room.SetSeatCount(6);
        room.Reset("");
        int seat = room.Seat(connectionId: 7, name: "");
        // An AI doesn't block its side. Only 0, played by the human in seat 0, is passed over, so
        // 1 follows 5.
        room.Slots[2].Occupied = room.Slots[2].IsAI = true;
        List<int> sides = [];
        for (int press = 0; press < 6; press++)
        {
            room.ChangeTeam(seat, (byte)room.NextTeam(seat));
            room.Normalise();
            sides.Add(room.Slots[seat].Team);
        }

        Assert.Equal([2, 3, 4, 5, 1, 2], sides);
        Assert.Equal(0, room.Slots[0].Team);
        Assert.Equal(6, room.Slots.DistinctBy(slot => slot.Team).Count());
    }

    /// <summary>
    /// Action has no ref parameters; with this delegate the lambdas write into the array's own
    /// element.
    /// </summary>
    private delegate void Setter(ref MatchSlot slot, byte value);
}
