using System.Collections;

namespace Drovnik;

/// <summary>
/// What the demonstrations of the running game have in common: a match of their own, places measured from the player's home,
/// buildings and units put down there, and moments at which everything stands still for a picture.
/// </summary>
public sealed class DevStage(GameBootstrap game)
{
    /// <summary>"-dvkShots FOLDER": every moment that is held is written there.</summary>
    public const string PicturesOption = "-dvkShots";

    private const int UsualRings = 11;

    // ---- the match

    /// <summary>A room on the present map, with machine sides on every seat but the first. Only the first two armies are chosen.</summary>
    public MatchSettings Room(string host, int seats = 2, Army mine = Army.IronLegion, Army theirs = Army.StormRaiders,
        AIDifficulty level = AIDifficulty.Medium, int credits = MatchSettings.DefaultStartingCredits)
    {
        MatchSettings room = new()
        {
            Difficulty = level,
            StartingCredits = credits,
            MapIndex = game.Config.MapIndex,
            MapSizeIndex = MapSizeOption.IndexOf(game.Config.MapSize),
        };
        room.SetSeatCount(seats);
        room.Reset(host);
        room.FillWithAI();
        (room.Slots[0].Army, room.Slots[1].Army) = ((byte)mine, (byte)theirs);
        room.Normalise();
        return room;
    }

    /// <summary>Starts a skirmish in place of whatever runs, without an opening battle. A frame later it is there.</summary>
    /// <param name="reason">Why the round before it ends, for the log.</param>
    /// <param name="machinesPlay">Otherwise the other sides only do what they are told.</param>
    public IEnumerator Begin(MatchSettings room, string reason, bool machinesPlay = false)
    {
        game.Config.AutoStartShowcase = false;
        game.EndRound(reason, quiet: true);
        game.Deploy(room);
        yield return null;

        if (!machinesPlay)
            StandDown();
        game.Input.NotePlayerAction();
        game.Selection.ClearSelection();
    }

    /// <summary>Puts all machine sides to rest. A new unit of a rival rouses them again.</summary>
    public void StandDown()
    {
        foreach (Team side in Teams.All)
            game.MachineOf(side).StandDown();
    }

    // ---- places

    /// <summary>The start position of the side played here.</summary>
    public Vector3 Home => game.HomeOf(game.LocalTeam);

    /// <summary>The level direction from <see cref="Home"/> to the middle of the map.</summary>
    public Vector3 Toward => Planar.Direction(Home, game.Map.RingCenter);

    /// <summary>To the right of somebody at home who looks to the middle of the map.</summary>
    public Vector3 Right => Planar.RightOf(Toward);

    /// <summary>So many metres from home, towards the middle of the map and to the right.</summary>
    public Vector3 At(float toward, float right = 0f) => Home + Toward * toward + Right * right;

    /// <summary>The place nearest to the wish where the building may stand; false, with the wish itself, when there is none.</summary>
    public bool FindSpot(BuildingKind kind, Vector3 wish, out Vector3 at, float yaw = 0f, int rings = UsualRings, int spokes = 12)
    {
        foreach (Vector3 place in new Rings(wish, rings, spokes, spacing: 4f))
        {
            at = game.Map.Height.OnGround(place);
            if (BuildingPlacement.Evaluate(BuildingProfile.For(kind), at, yaw, game.Buildings, game.Map.Height, game.Config, spacing: -1f) == PlacementStatus.Ok)
                return true;
        }

        at = wish;
        return false;
    }

    // ---- what stands there

    /// <summary>Puts a finished building as near as possible to the wish; null when it fits nowhere.</summary>
    public BuildingController? PlaceNear(BuildingKind kind, Team side, Vector3 wish, float yaw = 0f) =>
        FindSpot(kind, wish, out Vector3 at, yaw) ? game.Buildings.Place(kind, side, at, yaw, instant: true) : null;

    /// <summary>Puts a new unit on the ground, whoever commands the side; null when the side has no units to give.</summary>
    public UnitController? Deploy(Team side, UnitKind kind, Vector3 at, float yaw = 0f)
    {
        if (game.ReserveOf(side) is not { } reserve)
            return null;
        reserve.EnsureStock(kind, 1);
        return reserve.Deploy(kind, at, yaw);
    }

    /// <summary>Sends all that a side can fight with, as its commander would. Tells how many those are.</summary>
    public int AttackMove(Team side, Vector3 to)
    {
        ushort[] units = [.. game.Units.Of(side).Where(unit => !unit.IsDead && unit.Profile.Armed).Take(MatchCommand.MaxUnits).Select(unit => (ushort)unit.NetId)];
        if (units.Length > 0)
            game.Director.Execute(MatchCommand.For(MatchCommandKind.AttackMove) with { Team = (byte)side, X = to.X, Z = to.Z, Units = units });
        return units.Length;
    }

    /// <summary>What a building is good for, for the log.</summary>
    public static string Offer(BuildingProfile profile) =>
        $"makes [{string.Join(", ", profile.Produces.Select(option => option.Unit))}], takes ore {profile.AcceptsOre}, role \"{profile.Role}\"";

    // ---- pictures

    /// <summary>
    /// Lets the game stand still, so that a picture can be taken from outside when the log says so. With "-dvkShots" it is
    /// written here; one that can't be written is an error in the log.
    /// </summary>
    /// <param name="name">Of the moment, and of its picture.</param>
    /// <param name="say">Writes a line to the log under the demonstration's own name.</param>
    public static IEnumerator Hold(string name, float seconds, Action<string> say)
    {
        say($"SHOT NOW {name}");
        float scale = Time.Scale;
        Time.Scale = 0f;
        try
        {
            yield return Wait.Seconds(seconds);
            if (CommandLine.Value(PicturesOption) is { } folder)
                yield return DevCapture.Shoot(Path.Combine(folder, name + ".png"), static _ => { });
        }
        finally
        {
            Time.Scale = scale;
        }
    }
}
