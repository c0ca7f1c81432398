namespace Drovnik;

// Nine groups of units that the player can call by number. They hold on to units over rounds, and forget the dead.
public sealed partial class SelectionManager
{
    public const int GroupCount = 9;

    private readonly List<UnitController>[] _groups = [.. Enumerable.Range(0, GroupCount).Select(_ => new List<UnitController>(48))];

    /// <summary>By group, the network ids of units that are still to come; see <see cref="AwaitGroups"/>.</summary>
    private readonly HashSet<int>[] _awaited = [.. Enumerable.Range(0, GroupCount).Select(_ => new HashSet<int>())];

    public void AssignGroup(int group)
    {
        if ((uint)group >= GroupCount)
            return;
        List<UnitController> members = _groups[group];
        members.Clear();
        _awaited[group].Clear();
        foreach (UnitController unit in _selected)
            if (Targeting.IsAlive(unit))
                members.Add(unit);
        if (members.Count > 0)
            AudioDirector.CueFlat(SoundId.Click, 0.8f);
    }

    /// <summary>Selects the group; how many are left of it. An empty one changes nothing.</summary>
    public int RecallGroup(int group)
    {
        if ((uint)group >= GroupCount)
            return 0;
        List<UnitController> members = _groups[group];
        members.RemoveAll(unit => !IsMember(unit));
        if (members.Count == 0)
            return 0;
        BeginAnew();
        foreach (UnitController unit in members)
            Add(unit);
        Finish();
        return _selected.Count;
    }

    public int GroupSize(int group)
    {
        if ((uint)group >= GroupCount)
            return 0;
        int size = 0;
        foreach (UnitController unit in _groups[group])
            if (IsMember(unit))
                size++;
        return size;
    }

    /// <summary>The lowest group that is exactly what is selected; -1 for none.</summary>
    public int MatchingGroup()
    {
        for (int group = 0; group < GroupCount && _selected.Count > 0; group++)
            if (GroupSize(group) == _selected.Count && AllSelected(_groups[group]))
                return group;
        return -1;
    }

    /// <summary>The network ids of each group's units, also of those that are still to come.</summary>
    public int[][] GroupIds() =>
        [.. _groups.Select((members, group) => members.Where(IsMember).Select(unit => unit.NetId).Union(_awaited[group]).ToArray())];

    /// <summary>
    /// On a guest who comes back into his match: units with these ids join their groups again when <see cref="JoinGroups"/> brings
    /// them. Null when nobody is to come.
    /// </summary>
    public void AwaitGroups(int[][]? ids)
    {
        for (int group = 0; group < GroupCount; group++)
        {
            _awaited[group].Clear();
            _awaited[group].UnionWith(ids?[group] ?? []);
        }
    }

    public void JoinGroups(UnitController unit)
    {
        for (int group = 0; group < GroupCount; group++)
            if (_awaited[group].Remove(unit.NetId))
                _groups[group].Add(unit);
    }

    private bool AllSelected(List<UnitController> members)
    {
        foreach (UnitController unit in members)
            if (IsMember(unit) && !unit.IsSelected)
                return false;
        return true;
    }

    private bool IsMember(UnitController unit) => Targeting.IsAlive(unit) && unit.Team == LocalTeam;

    private void ClearGroups()
    {
        foreach (List<UnitController> members in _groups)
            members.Clear();
    }
}
