namespace Drovnik;

/// <summary>A phone lying on its side, with a screen to build on.</summary>
public sealed class Phone
{
    private readonly GuideKit _kit;
    private readonly Vector2 _middle;

    public Phone(GuideKit kit, UiRect parent, Vector2 position, Vector2 size)
    {
        float bezel = MathF.Max(0.045f * size.Y, 10f);
        Vector2 shift = new(0.3f * bezel, 0f);
        _kit = kit;
        Position = position;
        _middle = position + shift;
        ScreenSize = size - new Vector2(3.2f, 2f) * bezel;

        Rect = kit.Rect(parent, "Phone", position, size);
        kit.Image(Rect, "Rim", kit.Panel, new Color(0.34f, 0.4f, 0.48f), Vector2.Zero, size + new Vector2(5f));
        kit.Image(Rect, "Body", kit.Panel, new Color(0.02f, 0.025f, 0.035f), Vector2.Zero, size);
        Screen = kit.Image(Rect, "Screen", kit.Card, GuideKit.ScreenFill, shift, ScreenSize).Rect;
        Screen.Owner.Add<UiClip>();
        kit.Image(Rect, "Camera", GuideArt.Glow, new Color(0.25f, 0.3f, 0.38f), new Vector2(0.85f * bezel - 0.5f * size.X, 0f), new Vector2(0.9f * bezel));
    }

    public UiRect Rect { get; }
    /// <summary>Cuts off what reaches over its edge.</summary>
    public UiRect Screen { get; }
    /// <summary>The phone's middle in its parent.</summary>
    public Vector2 Position { get; }
    public Vector2 ScreenSize { get; }

    /// <summary>
    /// One of several screens that follow each other. Its ground hides the one before, so that their texts don't mix while
    /// one fades into the other.
    /// </summary>
    public UiGroup Layer(string name)
    {
        UiGroup layer = _kit.Layer(Screen, name);
        _kit.Image(GuideKit.RectOf(layer), "Ground", _kit.Card, GuideKit.ScreenFill, Vector2.Zero, ScreenSize);
        return layer;
    }

    /// <summary>A point of the screen, given in shares from its lower left, for an element beside the phone.</summary>
    public Vector2 At(float x, float y) => AtLocal(Local(x, y));

    /// <summary>The same point for an element on the screen.</summary>
    public Vector2 Local(float x, float y) => new Vector2(x - 0.5f, y - 0.5f) * ScreenSize;

    /// <summary>From the screen to the phone's parent.</summary>
    public Vector2 AtLocal(Vector2 local) => _middle + local;
}
