/*
 * Draws up two armies on either side of the ring centre, sends them through each other and holds
 * twice for a picture: in the fight with nothing selected, then with the player's selection made.
 * Bars is an iterator that Play runs, and the game moves on only while it yields.
 */
using System.Collections;

namespace Drovnik;

/// <summary>Twenty vehicles a side fight for the middle of the map: when do they show their health bars?</summary>
public sealed partial class DevAudit
{
    private const int BattleSize = 20, BattleColumns = 10;
    private const float BattleSpacing = 4.5f;

    private IEnumerator Bars()
    {
        yield return Begin(Army.IronLegion, Army.StormRaiders);
        Vector3 middle = _game.Map.RingCenter, toward = _stage.Toward;
        for (int i = 0; i < BattleSize; i++)
        {
            // Indexes 0, 5, 10 and 15 get the other kind, which makes 4 of them and 16 Vanguards a
            // side.
            Deploy(Team.Player, i % 5 == 0 ? UnitKind.Javelin : UnitKind.Vanguard, i, toward);
            Deploy(Team.Enemy, i % 5 == 0 ? UnitKind.Lancer : UnitKind.Vanguard, i, -toward);
        }
        LookAt(middle, 0.5f);
        yield return null;

        // Both goals lie 30 m beyond the middle, on the other army's side, so the two have to pass
        // through each other.
        int mine = _stage.AttackMove(Team.Player, middle + toward * 30f), theirs = _stage.AttackMove(Team.Enemy, middle - toward * 30f);
        Say($"bars: {mine} v {theirs}, nobody selected");
        yield return Wait.Seconds(7f);
        yield return Hold("bars_combat", 3f);

        _game.Selection.SelectAll();
        Say($"bars: select all = {_game.Selection.Count} selected, bars show only on the hurt");
        yield return Wait.Seconds(0.5f);
        yield return Hold("bars_selected", 3f);

        // The front rows start 26 m from the middle, 52 m apart, and the second row stands 4.5 m
        // behind the first.
        void Deploy(Team side, UnitKind kind, int index, Vector3 forward) => _stage.Deploy(side, kind,
            BattleStage.PlaceInRows(index, BattleColumns, BattleSpacing, middle - forward * 26f, forward), Planar.YawOf(forward));
    }
}
