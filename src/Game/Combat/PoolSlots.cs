namespace Drovnik;

internal static class PoolSlots
{
    /// <summary>
    /// The next free slot, or the next live one when all that may live do: nothing is ever refused for lack of room.
    /// The caller retires what still lives there.
    /// </summary>
    /// <param name="next">Where the search begins; afterwards the slot behind the one taken.</param>
    public static int Take<T>(T[] slots, int live, int limit, ref int next) where T : struct, IPooled
    {
        int slot = live < limit ? Find(slots, next, active: false) : -1;
        if (slot < 0)
            slot = Find(slots, next, active: true);

        next = (slot + 1) % slots.Length;
        return slot;
    }

    private static int Find<T>(T[] slots, int first, bool active) where T : struct, IPooled
    {
        int slot = first;
        for (int i = 0; i < slots.Length; i++)
        {
            if (slots[slot].Active == active)
                return slot;
            if (++slot == slots.Length)
                slot = 0;
        }

        return -1;
    }
}
