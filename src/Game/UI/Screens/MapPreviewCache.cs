namespace Drovnik;

/// <summary>
/// Small pictures of the battlefields, painted once for each number of seats and kept. A picture shows the map in the
/// size it had when it was first asked for.
/// </summary>
public static class MapPreviewCache
{
    /// <summary>Smooth where it is shown largest, and just small enough to share a page with the icons.</summary>
    private const int Resolution = 254;

    private static readonly Preview?[,] Previews = new Preview?[MapProfile.Count, MatchSettings.MaxSeats + 1];

    /// <summary>
    /// The map from above. Null only without a tuning record, for a picture that isn't painted yet. The places of the
    /// starts are fractions of the picture from its lower left.
    /// </summary>
    /// <param name="startsInto">Filled with the places of all starts; (-1, -1) beyond the last.</param>
    public static Sprite? Sprite(GameConfig? config, int index, int seats, out Vector2 playerAt, out Vector2 enemyAt,
        Vector2[]? startsInto = null)
    {
        Preview? preview = Of(config, index, seats);
        Sprite? picture = preview?.Picture();
        for (int i = 0; i < (startsInto?.Length ?? 0); i++)
            startsInto![i] = preview != null && i < preview.Starts.Length ? preview.Starts[i] : new Vector2(-1f);
        playerAt = preview?.Starts[0] ?? default;
        enemyAt = preview?.Starts[1] ?? default;
        return picture;
    }

    public static Sprite? Sprite(GameConfig? config, int index, out Vector2 playerAt, out Vector2 enemyAt) =>
        Sprite(config, index, config?.StartAreas ?? MatchSettings.MinSeats, out playerAt, out enemyAt);

    /// <summary>Paints all pictures in the background, those for few seats first. Who asks for one earlier gets it at once.</summary>
    public static Task PaintAhead(GameConfig config)
    {
        List<Preview> all = [];
        for (int seats = MatchSettings.MinSeats; seats <= MatchSettings.MaxSeats; seats++)
            for (int map = 0; map < MapProfile.Count; map++)
                all.Add(Of(config, map, seats)!);
        return Task.Run(() => all.ForEach(preview => preview.Paint()));
    }

    /// <summary>Asking for it takes no time.</summary>
    public static bool IsPainted(GameConfig config, int index, int seats) => Of(config, index, seats)!.IsPainted;

    /// <summary>Forgets all pictures; the next request paints anew.</summary>
    public static void Clear() => Array.Clear(Previews);

    private static Preview? Of(GameConfig? config, int index, int seats)
    {
        index = Math.Clamp(index, 0, MapProfile.Count - 1);
        seats = Math.Clamp(seats, MatchSettings.MinSeats, MatchSettings.MaxSeats);
        ref Preview? slot = ref Previews[index, seats];
        if (slot is null or { IsGone: true } && config != null)
            slot = new Preview(config, index, seats);
        return slot;
    }

    private sealed class Preview
    {
        private readonly Lazy<Color32[]> _pixels;
        private readonly string _name;
        private Sprite? _picture;

        public Preview(GameConfig config, int map, int seats)
        {
            _name = $"Dvk_MapPreview{map}x{seats}";
            GameConfig record = config.Copy(); // the game goes on changing its own
            record.StartAreas = seats;
            _pixels = new(() => MapGenerator.RenderPreview(record, MapProfile.At(map), Resolution, out _, out _, Starts));
        }

        /// <summary>Filled once painted.</summary>
        public Vector2[] Starts { get; } = new Vector2[MapGenerator.MaxStarts];

        public bool IsPainted => _pixels.IsValueCreated;
        public bool IsGone => _picture is { Texture.IsGone: true };

        /// <summary>On any thread: the first to come paints, whoever comes meanwhile waits.</summary>
        public void Paint() => _ = _pixels.Value;

        public Sprite Picture()
        {
            if (_picture != null)
                return _picture;
            Texture texture = TextureFactory.New(Resolution, Resolution, _name, TextureFilter.Bilinear);
            _pixels.Value.CopyTo(texture.Pixels, 0);
            texture.Apply();
            return _picture = new Sprite(_name, texture);
        }
    }
}
