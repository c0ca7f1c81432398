namespace Drovnik;

/// <summary>The tanks and scouts with which sides may begin a round, drawn up before their homes.</summary>
public sealed class StartingArmies(GameBootstrap game, UnitSpawnContext context)
{
    /// <summary>Metres from a side's home to its first row.</summary>
    private const float FirstRow = 12f;

    private readonly List<SceneObject> _groups = new(2);

    /// <summary>
    /// Draws up a block of rows that faces a point: tanks first, then scouts, every row centred. There is always at
    /// least one unit.
    /// </summary>
    public void Spawn(Team side, Vector3 origin, int tanks, int scouts, float spacing, Vector3 facePoint)
    {
        SceneObject group = new("Army " + Teams.DisplayName(side), game.Units.Owner);
        _groups.Add(group);

        Vector3 forward = Planar.Direction(origin, facePoint);
        Vector3 right = Planar.RightOf(forward);
        float yaw = Planar.YawOf(forward);
        bool isLocal = side == game.LocalTeam;
        int count = Math.Max(1, tanks + scouts);
        int columns = Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(count * 1.8f)));
        for (int i = 0; i < count; i++)
        {
            int row = i / columns;
            int inRow = Math.Min(columns, count - row * columns);
            float lateral = (i % columns - (inRow - 1) * 0.5f) * spacing;
            Vector3 point = origin + forward * (FirstRow - row * spacing) + right * lateral;

            bool isTank = i < tanks;
            UnitProfile profile = isTank ? UnitProfile.Vanguard() : UnitProfile.Ranger();
            ArmyProfile.For(game.ArmyOf(side)).Apply(profile);
            string name = isTank ? isLocal ? "Vanguard" : "Marauder" : isLocal ? "Ranger" : "Raider";
            UnitController unit = UnitController.Create($"{name}_{i + 1:00}", side, profile,
                game.Map.Height.FindDry(point), yaw, context, group);
            if (game.IsMachineSide(side))
                unit.Combat.AutoEngage = game.Config.EnemyReturnsFire;
            game.Units.Register(unit);
        }
    }

    public void Clear()
    {
        for (int i = _groups.Count - 1; i >= 0; i--)
            _groups[i].DestroyNow();
        _groups.Clear();
    }
}
