namespace Drovnik.Engine;

public enum TextureFilter : byte { Point, Bilinear, Trilinear }
public enum TextureWrap : byte { Clamp, Repeat }

/// <summary>A picture of four bytes a pixel, row 0 at the bottom, uploaded when first drawn.</summary>
public sealed class Texture : Asset
{
    private static Texture? _white, _black;

    public Texture(string name, int width, int height, bool srgb = true, bool mipmaps = false) : base(name)
    {
        Width = width;
        Height = height;
        IsSrgb = srgb;
        HasMipmaps = mipmaps;
        Pixels = new Color32[width * height];
    }

    /// <summary>What a camera draws into; it has no pixels on the processor.</summary>
    internal Texture(string name, int width, int height, RenderTarget target) : base(name)
    {
        Width = width;
        Height = height;
        Target = target;
        Pixels = [];
    }

    public int Width { get; }
    public int Height { get; }
    public bool IsSrgb { get; }
    public bool HasMipmaps { get; }
    public TextureFilter Filter { get; set; } = TextureFilter.Bilinear;
    public TextureWrap WrapX { get; set; } = TextureWrap.Repeat;
    public TextureWrap WrapY { get; set; } = TextureWrap.Repeat;
    public TextureWrap Wrap { set => WrapX = WrapY = value; }
    /// <summary>0, 1 or 4 and more; may be changed while running.</summary>
    public int Anisotropy { get; set; }

    /// <summary>Write into it, then call <see cref="Apply"/>. Empty once released.</summary>
    public Color32[] Pixels { get; private set; }

    internal RenderTarget? Target { get; }
    /// <summary>A camera draws into it.</summary>
    public bool IsTarget => Target != null;
    internal int Version { get; private set; } = 1;

    public static Texture White => Plain(ref _white, "White", new Color32(255, 255, 255));
    public static Texture Black => Plain(ref _black, "Black", new Color32(0, 0, 0));

    private static Texture Plain(ref Texture? kept, string name, Color32 color)
    {
        if (kept is { IsGone: false })
            return kept;
        kept = new Texture(name, 1, 1);
        kept.Pixels[0] = color;
        return kept;
    }

    public Color32 this[int x, int y]
    {
        get => Pixels[y * Width + x];
        set => Pixels[y * Width + x] = value;
    }

    /// <summary>The pixels were rewritten: they are sent again before the next drawing.</summary>
    public void Apply() => ApplyRows(0, Height);

    /// <summary>Only these rows were rewritten.</summary>
    public void ApplyRows(int first, int count)
    {
        ChangedFrom = Math.Min(ChangedFrom, first);
        ChangedTo = Math.Max(ChangedTo, first + count);
        Version++;
        SpriteAtlas.Forget(this, rewritten: true);
    }

    /// <summary>The canvas's copy on a shared page, and whether one makes sense: not for a picture that keeps changing.</summary>
    internal Sprite? SharedCopy;
    internal bool IsRewritten;

    protected override void Freed() => SpriteAtlas.Forget(this, rewritten: false);

    /// <summary>Rows rewritten since the last upload; the uploader sets both back with <see cref="ForgetChanges"/>.</summary>
    internal int ChangedFrom { get; private set; } = int.MaxValue;
    internal int ChangedTo { get; private set; }

    internal void ForgetChanges() => (ChangedFrom, ChangedTo) = (int.MaxValue, 0);

    /// <summary>The processor's copy may go once the graphics card has its own.</summary>
    public bool ReleaseAfterUpload { get; set; }

    internal void ReleasePixels() => Pixels = [];
}
