namespace Drovnik;

/// <summary>
/// Entries by whole cost, taken from level to level. It is a ring: no entry may lie as far as its length above
/// the level that is being taken.
/// </summary>
internal sealed class LevelQueue
{
    private const int Buckets = 64;     // the dearest step across the grid costs 58

    private readonly int[][] _entries = new int[Buckets][];
    private readonly int[] _counts = new int[Buckets];

    public LevelQueue()
    {
        for (int i = 0; i < Buckets; i++)
            _entries[i] = new int[256];
    }

    public int Count { get; private set; }

    public void Clear()
    {
        Array.Clear(_counts);
        Count = 0;
    }

    public void Push(int level, int entry)
    {
        int bucket = level & (Buckets - 1), at = _counts[bucket]++;
        int[] entries = _entries[bucket];
        if (at == entries.Length)
            Array.Resize(ref _entries[bucket], at * 2);
        _entries[bucket][at] = entry;
        Count++;
    }

    public bool TryPop(int level, out int entry)
    {
        int bucket = level & (Buckets - 1), left = _counts[bucket];
        if (left == 0)
        {
            entry = 0;
            return false;
        }
        entry = _entries[bucket][--left];
        _counts[bucket] = left;
        Count--;
        return true;
    }
}
