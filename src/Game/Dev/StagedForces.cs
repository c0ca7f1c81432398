namespace Drovnik;

/// <summary>
/// "-dvkForces 40" gives the player and his first opponent that many mixed units each at the start of a round, and the player a
/// complete base with a quick barrage: to play and to look at what otherwise comes half an hour later.
/// </summary>
public sealed class StagedForces : Component
{
    public const string Option = "-dvkForces";

    private const int Columns = 8;
    private const float Spacing = 5.5f, BetweenArmies = 75f;

    private static readonly UnitKind[] Mix =
    [
        UnitKind.Vanguard, UnitKind.Ranger, UnitKind.RifleSquad, UnitKind.Bulwark, UnitKind.RocketSquad,
        UnitKind.Lancer, UnitKind.Vanguard, UnitKind.Javelin, UnitKind.Harrier, UnitKind.Hornet,
    ];

    private static readonly BuildingKind[] Base =
    [
        BuildingKind.PowerPlant, BuildingKind.PowerPlant, BuildingKind.PowerPlant, BuildingKind.Barracks, BuildingKind.WarFactory,
        BuildingKind.SupplyDepot, BuildingKind.RadarStation, BuildingKind.OrdnanceYard, BuildingKind.Airfield,
    ];

    public void Initialize(GameBootstrap game, int count)
    {
        game.Config.BarrageChargeSeconds = 5f;
        game.RoundChanged += state => { if (state == GameBootstrap.RoundState.Running && !game.IsMirror) Stage(game, count); };
    }

    /// <summary>Puts both armies, of that many units each, and the player's base on the field of the running round.</summary>
    public static void Stage(GameBootstrap game, int count)
    {
        game.Input.NotePlayerAction(); // no opening battle: the player commands from the first moment
        DevStage stage = new(game);
        BuildingController? airfield = RaiseBase(stage);
        Muster(game, Team.Player, count, stage.At(30f), stage.Toward);
        Team foe = Array.Find(Teams.All.ToArray(), side => side != Team.Player && game.IsPlaying(side));
        Muster(game, foe, count, stage.At(30f + BetweenArmies), -stage.Toward);
        for (int jet = 0; jet < 4 && airfield != null; jet++)
            game.DeployFromReserve(Team.Player, jet % 2 == 0 ? UnitKind.Falcon : UnitKind.Condor, airfield.ExitPoint, airfield.Yaw);
    }

    /// <summary>Half a ring behind the Command Center; answers with the last building, the airfield.</summary>
    private static BuildingController? RaiseBase(DevStage stage)
    {
        BuildingController? last = null;
        for (int i = 0; i < Base.Length; i++)
        {
            Vector3 way = Vector3.Transform(-stage.Toward, Numbers.Yaw((i - (Base.Length - 1) / 2f) * 32f));
            last = stage.PlaceNear(Base[i], Team.Player, stage.Home + way * 34f, Planar.YawOf(stage.Toward));
        }

        return last;
    }

    private static void Muster(GameBootstrap game, Team side, int count, Vector3 front, Vector3 forward)
    {
        for (int i = 0; i < count; i++)
            game.DeployFromReserve(side, Mix[i % Mix.Length], BattleStage.PlaceInRows(i, Columns, Spacing, front, forward), Planar.YawOf(forward));
    }
}
