namespace Drovnik.Bench;

internal static class StagedBattle
{
    public const float Step = 1 / 60f;

    /// <summary>Starts the whole game, with an army of the first two sides on its way to the middle of the usual map.</summary>
    public static GameBootstrap Start(HeadlessHost host, int unitsASide, float spacing)
    {
        GameBootstrap game = new SceneObject("Game").Add<GameBootstrap>(game => game.Config.ShowLobby = false);
        while (game.Round != GameBootstrap.RoundState.Running)
            host.Step(Step);

        foreach (Team side in Teams.All[..2])
            game.SpawnArmy(side, game.HomeOf(side) * 0.4f, unitsASide * 3 / 4, unitsASide / 4, spacing, Vector3.Zero);
        return game;
    }

    /// <summary>Sends every unit, fighting, to the place opposite its own, so that the armies meet and mingle again and again.</summary>
    public static void Advance(UnitRegistry units)
    {
        foreach (UnitController unit in units.All)
            unit.Orders?.AttackMove(unit.Position * new Vector3(-1, 0, -1));
    }
}
