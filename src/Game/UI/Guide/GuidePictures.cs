using System.Collections.Concurrent;

namespace Drovnik;

/// <summary>
/// The guide's pictures of models and maps. They are painted in the background; a page that is shown before its pictures
/// are ready gets each as it comes.
/// </summary>
public sealed class GuidePictures(GameConfig? config)
{
    /// <summary>With its border just small enough to share a block of the atlas.</summary>
    private const int Size = 254;

    private readonly List<(string Name, ThumbnailPainter.View View)> _models = [];
    private readonly ConcurrentQueue<(string Name, Color32[] Pixels)> _painted = [];
    private readonly Dictionary<string, Sprite?> _pictures = [];
    /// <summary>Of pages that have been shown; each tells whether it got its picture.</summary>
    private readonly List<Func<bool>> _waiting = [];
    private Task? _painting;

    /// <param name="show">Called once, at the earliest when the page is shown.</param>
    public void Model(GuideScene? page, string name, ThumbnailPainter.View view, Action<Sprite> show)
    {
        if (page != null && _pictures.TryAdd(name, null))
            _models.Add((name, view));
        Await(page, () =>
        {
            if (_pictures[name] is not { } picture)
                return false;
            show(picture);
            return true;
        });
    }

    /// <inheritdoc cref="Model"/>
    public void Map(GuideScene? page, int map, int seats, Vector2[]? starts, Action<Sprite> show)
    {
        if (config == null)
            return;
        Await(page, () =>
        {
            if (!MapPreviewCache.IsPainted(config, map, seats))
                return false;
            show(MapPreviewCache.Sprite(config, map, seats, out _, out _, starts)!);
            return true;
        });
    }

    private void Await(GuideScene? page, Func<bool> attach) => page?.Defer(() =>
    {
        if (!attach())
            _waiting.Add(attach);
    });

    /// <summary>Begins to paint, in the order of the pages; once is enough.</summary>
    public void PaintAhead() =>
        _painting ??= Task.WhenAll(config == null ? Task.CompletedTask : MapPreviewCache.PaintAhead(config), Task.Run(PaintModels));

    private void PaintModels()
    {
        ThumbnailPainter painter = new(Size);
        foreach ((string name, ThumbnailPainter.View view) in _models)
            _painted.Enqueue((name, [.. painter.Pixels(view)]));
    }

    /// <summary>Waits until all are painted and hands them out.</summary>
    public void Finish()
    {
        PaintAhead();
        _painting!.Wait();
        while (!_painted.IsEmpty)
            Attach();
    }

    /// <summary>Called every frame: takes over one painted picture and hands out what pages wait for.</summary>
    public void Attach()
    {
        if (_painted.TryDequeue(out (string Name, Color32[] Pixels) painted))
            _pictures[painted.Name] = SpriteAtlas.Add("Dvk_Guide_" + painted.Name, Size, Size, painted.Pixels);
        for (int i = _waiting.Count - 1; i >= 0; i--)
            if (_waiting[i]())
                _waiting.RemoveAt(i);
    }
}
