namespace Drovnik.Engine;

/// <summary>A sprite, or a plain rectangle without one.</summary>
public sealed class UiImage : UiGraphic
{
    private Sprite? _sprite;
    private Texture? _texture;
    private ImageMode _mode;
    private float _fill = 1f, _pixelDensity = 1f;
    private bool _fillReversed, _keepAspect;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (ReferenceEquals(_sprite, value))
                return;
            _sprite = value;
            Redraw();
        }
    }

    /// <summary>Shown instead of a sprite: a whole texture, such as a camera's target.</summary>
    public Texture? Texture
    {
        get => _texture;
        set
        {
            if (_texture == value)
                return;
            _texture = value;
            Redraw();
        }
    }

    public ImageMode Mode
    {
        get => _mode;
        set
        {
            if (_mode == value)
                return;
            _mode = value;
            Redraw();
        }
    }

    /// <summary>0 to 1; radial from the top, clockwise; vertical from below; horizontal from the left.</summary>
    public float Fill { get => _fill; set => Set(ref _fill, value); }
    /// <summary>Fills run the other way.</summary>
    public bool FillReversed { get => _fillReversed; set => Set(ref _fillReversed, value); }
    /// <summary>The whole picture is shown in its own proportions; what is left of the rectangle is shared out by the pivot.</summary>
    public bool KeepAspect { get => _keepAspect; set => Set(ref _keepAspect, value); }
    /// <summary>Sprite pixels a design unit: 2 halves the borders of a nine-slice.</summary>
    public float PixelDensity { get => _pixelDensity; set => Set(ref _pixelDensity, value); }

    internal override void Write(UiMesh mesh, float alpha)
    {
        Sprite? sprite = _texture == null ? _sprite ?? SpriteAtlas.White : null;
        if ((_texture ?? sprite!.Texture).IsGone)
            return;
        if (sprite != null)
            sprite = SpriteAtlas.Shared(sprite);
        Texture texture = _texture ?? sprite!.Texture;

        Rect area = sprite?.Area ?? new Rect(0, 0, texture.Width, texture.Height);
        Rect rect = _keepAspect && (_texture ?? (object?)_sprite) != null ? Inside(Rect.Rect, area.Size) : Rect.Rect;
        ImagePlane plane = ImagePlane.Of(rect, Rect.ToScreen, mesh.Moves);
        if (plane.IsEmpty)
            return;
        float density = _pixelDensity;
        bool sliced = _mode == ImageMode.Sliced && sprite != null && sprite.Border != default;
        if (sprite?.Half != null)
        {
            // Screen pixels for each pixel of the picture: from one half down, the smaller copy is the sharper one.
            float shown = sliced
                ? PictureWriter.BorderScale(sprite.Border, rect.Size, density) * plane.AxisX.Length() / rect.Width
                : MathF.Max(plane.AxisX.Length() / area.Width, plane.AxisY.Length() / area.Height);
            const float half = 0.5001f; // the length of a moving picture wavers in its last digits
            for (; shown < half && sprite.Half != null; shown *= 2f, density /= 2f)
                sprite = sprite.Half;
            (texture, area) = (sprite.Texture, sprite.Area);
        }

        PictureWriter writer = new(mesh, plane, area, texture, Color.WithAlpha(Color.A * alpha));
        float fill = Numbers.Clamp01(_fill);
        switch (_mode)
        {
            case ImageMode.Sliced when sliced:
                writer.Sliced(sprite!.Border, rect.Size, density);
                break;
            case ImageMode.FillVertical:
                writer.Part(0f, _fillReversed ? 1f - fill : 0f, 1f, _fillReversed ? 1f : fill);
                break;
            case ImageMode.FillHorizontal:
                writer.Part(_fillReversed ? 1f - fill : 0f, 0f, _fillReversed ? 1f : fill, 1f);
                break;
            case ImageMode.FillRadial when fill < 1f:
                writer.Radial(fill, _fillReversed);
                break;
            default:
                writer.Part(0f, 0f, 1f, 1f);
                break;
        }
    }

    private Rect Inside(Rect rect, Vector2 picture)
    {
        if (picture.X <= 0f || picture.Y <= 0f)
            return rect;
        float scale = MathF.Min(rect.Width / picture.X, rect.Height / picture.Y);
        Vector2 size = picture * scale, place = rect.Min + (rect.Size - size) * Rect.Pivot;
        return new Rect(place.X, place.Y, size.X, size.Y);
    }
}
