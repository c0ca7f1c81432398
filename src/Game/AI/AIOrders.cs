namespace Drovnik;

/// <summary>Orders that machine sides give, in the same form as a player's.</summary>
internal static class AIOrders
{
    public static MatchCommand Move(Team side, UnitController unit, Vector3 to) =>
        For(MatchCommandKind.Move, side, unit) with { X = to.X, Z = to.Z };

    public static MatchCommand For(MatchCommandKind kind, Team side, params ReadOnlySpan<UnitController> units)
    {
        ushort[] ids = new ushort[units.Length];
        for (int i = 0; i < ids.Length; i++)
            ids[i] = (ushort)units[i].NetId;
        return MatchCommand.For(kind) with { Team = (byte)side, Units = ids };
    }

    public static int CountLive(List<UnitController> units)
    {
        int count = 0;
        foreach (UnitController unit in units)
            if (Targeting.IsAlive(unit))
                count++;
        return count;
    }

    /// <summary>Drops the dead from an adviser's list; true when there were any.</summary>
    public static bool DropDead(List<UnitController> units)
    {
        int before = units.Count;
        for (int i = units.Count - 1; i >= 0; i--)
        {
            if (Targeting.IsAlive(units[i]))
                continue;

            units[i].Duty = UnitDuty.None;
            units.RemoveAt(i);
        }

        return units.Count < before;
    }

    /// <summary>Takes a unit off an adviser's list and gives it to the army.</summary>
    public static void HandOver(List<UnitController> units, int at, ArmyAI army)
    {
        UnitController unit = units[at];
        units.RemoveAt(at);
        unit.Duty = UnitDuty.None;
        army.Reinforce(unit);
    }

    /// <summary>Gives an adviser's units back and empties its list.</summary>
    public static void Release(List<UnitController> units)
    {
        foreach (UnitController unit in units)
            unit.Duty = UnitDuty.None;
        units.Clear();
    }
}
