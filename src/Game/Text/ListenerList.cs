namespace Drovnik;

/// <summary>
/// Whom an event tells, in the order in which they came. Adding and removing cost the same however many there are, and are
/// safe while it is raised: who has left is not told any more, who is new only the next time. Main thread only.
/// </summary>
internal sealed class ListenerList
{
    /// <summary>Null where one has left. The second number is the place of the same listener's entry before this one, -1 for none.</summary>
    private readonly List<(Action? Listener, int Before)> _entries = [];
    private readonly Dictionary<Action, int> _lastPlaces = [];
    private int _left, _raising;

    public void Add(Action listener)
    {
        _entries.Add((listener, _lastPlaces.GetValueOrDefault(listener, -1)));
        _lastPlaces[listener] = _entries.Count - 1;
    }

    /// <summary>One that was added twice is still told once.</summary>
    public void Remove(Action listener)
    {
        if (!_lastPlaces.Remove(listener, out int place))
            return;

        int before = _entries[place].Before;
        if (before >= 0)
            _lastPlaces[listener] = before;
        _entries[place] = default;
        _left++;
        CloseUp();
    }

    public void Raise()
    {
        _raising++;
        try
        {
            int count = _entries.Count;
            for (int i = 0; i < count; i++)
                _entries[i].Listener?.Invoke();
        }
        finally
        {
            _raising--;
            CloseUp();
        }
    }

    /// <summary>Once most entries are empty.</summary>
    private void CloseUp()
    {
        if (_raising > 0 || _left <= _entries.Count / 2)
            return;

        _lastPlaces.Clear();
        int kept = 0;
        for (int i = 0; i < _entries.Count; i++)
        {
            if (_entries[i].Listener is not { } listener)
                continue;

            _entries[kept] = (listener, _lastPlaces.GetValueOrDefault(listener, -1));
            _lastPlaces[listener] = kept++;
        }

        _entries.RemoveRange(kept, _entries.Count - kept);
        _left = 0;
    }
}
