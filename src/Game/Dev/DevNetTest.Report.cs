/*
 * Puts one end's view of the finished match into a single log line of name=value fields. Play
 * calls Report after the closing pause and before the host waits for its guests or rehosts, while
 * game and session still hold the values of this match. Fields given as mine and theirs are seen
 * from the local side, so with two sides the same numbers stand in swapped places at the other
 * end.
 */
namespace Drovnik;

/// <summary>The line by which the two ends of a match are compared.</summary>
public sealed partial class DevNetTest
{
    /// <summary>
    /// PlayAgain logs it as well; "none" stands for no open modal.
    /// </summary>
    private string ScreenName => _game.UI.Modal?.GetType().Name ?? "none";

    private void Report()
    {
        Team mine = _game.LocalTeam, theirs = _game.RemoteTeam;
        MatchDirector orders = _game.Director;
        Say("RESULT " + string.Join(" | ",
            Role.ToUpperInvariant(),
            $"side={mine}",
            $"mode={_game.Mode}",
            $"seat={_net.LocalSeat}",
            $"cameraYaw={_game.CameraRig.Yaw:0} facesBattlefield={FacesBattlefield():0.00}",
            $"mine={_game.Units.AliveCount(mine)} theirs={_game.Units.AliveCount(theirs)}",
            $"buildings={_game.Buildings.CountAlive(mine)}/{_game.Buildings.CountAlive(theirs)}",
            $"credits={_game.Economy.Credits(mine)}",
            $"ordersExecuted={orders.Executed}",
            $"ordersSent={orders.Sent}",
            $"ordersRejected={orders.Rejected}",
            $"tapsTakeOrders={_game.Input.OrdersEnabled}",
            $"screen={ScreenName}",
            $"snapshotsSent={_net.SnapshotsSent}",
            $"snapshotsApplied={_net.SnapshotsApplied}",
            $"link={_net.CurrentLink}",
            $"digests={_net.DigestsChecked}",
            $"desync={_net.DesyncWarnings}",
            $"tick={_game.SimTick}",
            $"mirroredUnits={_net.MirroredUnits}",
            $"barrageShells={_game.Powers.ShellsLanded}",
            $"names={SeatNames()}",
            $"ore={_game.Resources.RemainingTotal:0}",
            $"reopenings={_game.Resources.Reopenings}"));
    }

    /// <summary>
    /// Empty seats are left out; the rest keep the order of the room's slots.
    /// </summary>
    private string SeatNames() => string.Join(',', _net.Room.Slots.Where(slot => slot.Occupied).Select(slot => slot.Name));

    /// <summary>Near 1 when the camera looks from the side's home towards the middle of the map; 0 where that can't be said.</summary>
    private float FacesBattlefield()
    {
        // No camera gives the zero vector, which the length test below turns into 0.
        Vector2 view = _game.CameraRig.Camera?.Owner.Forward.Flat() ?? Vector2.Zero;
        Vector2 inwards = (_game.Map.RingCenter - _game.HomeOf(_game.LocalTeam)).Flat();
        // Both limits are squared lengths and keep Normalize from dividing by nearly nothing, as
        // when the camera looks straight down. The result is a cosine: 60 degrees off gives 0.50,
        // looking away -1.
        return view.LengthSquared() <= 0.0001f || inwards.LengthSquared() < 1f
            ? 0f
            : Vector2.Dot(Vector2.Normalize(view), Vector2.Normalize(inwards));
    }
}
