namespace Drovnik;

/// <summary>The sizes of battlefield that a match can be set up with.</summary>
public static class MapSizeOption
{
    public const int Count = 3;
    public const int Default = 1;

    /// <param name="Metres">Side length of the square battlefield.</param>
    public readonly record struct Entry(string Name, float Metres, string Note);

    private static readonly Entry[] Entries =
    [
        new("SKIRMISH", 420f, "CLOSE QUARTERS  ·  CONTACT EARLY"),
        new("STANDARD", 600f, "ROOM FOR A BASE  ·  A REAL OPENING"),
        new("EXPANSE", 800f, "LONG SUPPLY LINES  ·  SCOUTING MATTERS"),
    ];

    public static Entry At(int index) => Entries[Math.Clamp(index, 0, Count - 1)];

    public static float MetresAt(int index) => At(index).Metres;

    /// <summary>The size nearest to a length; the smaller of two equally near.</summary>
    public static int IndexOf(float metres)
    {
        int nearest = Default;
        float least = float.PositiveInfinity;
        for (int i = 0; i < Count; i++)
        {
            float difference = MathF.Abs(Entries[i].Metres - metres);
            if (!(difference < least))
                continue;
            least = difference;
            nearest = i;
        }
        return nearest;
    }

    public static float Clamp(float metres) => Math.Clamp(metres, Entries[0].Metres, Entries[Count - 1].Metres);
}
