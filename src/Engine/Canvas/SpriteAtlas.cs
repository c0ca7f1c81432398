namespace Drovnik.Engine;

/// <summary>
/// Shared pages for everything small on the canvas: drawn sprites, icons, pictures and the glyphs of all fonts.
/// Elements whose pictures lie here are drawn together.
/// </summary>
public static class SpriteAtlas
{
    internal const int MaxPages = 4, PageSize = 2048, BlockSize = 512, BlocksPerPage = PageSize / BlockSize * (PageSize / BlockSize);
    private const int SmallestCopy = 12, LargestShared = 256;
    /// <summary>Half a page is never for pictures: without it no text could be read.</summary>
    private const int MostSpriteBlocks = MaxPages * BlocksPerPage - BlocksPerPage / 2;

    private static readonly List<Texture> Pages = [];
    private static readonly List<AtlasBlock> SpriteBlocks = [], GlyphBlocks = [], FreeBlocks = [];
    private static readonly List<(Sprite Sprite, Task<Color32[]> Pixels)> Coming = [];

    /// <summary>Grows when all glyphs were thrown out to make room: whoever shows some must ask for them again.</summary>
    internal static int GlyphGeneration { get; private set; }

    /// <summary>Grows when glyphs or pictures have left their places: what shows any is written anew.</summary>
    internal static int Generation => GlyphGeneration + _forgotten;
    private static int _forgotten;

    /// <summary>
    /// The same picture on a page, for a small sprite that came with a texture of its own; itself where that can't be.
    /// A texture that is rewritten later leaves the page for good.
    /// </summary>
    internal static Sprite Shared(Sprite sprite)
    {
        Texture texture = sprite.Texture;
        if (texture.SharedCopy is { } copy)
            return copy.Border == sprite.Border ? copy : sprite;
        bool fits = !texture.IsRewritten && texture.Target == null && Math.Max(texture.Width, texture.Height) <= LargestShared
            && texture.WrapX == TextureWrap.Clamp && texture.WrapY == TextureWrap.Clamp && texture.Filter != TextureFilter.Point
            && sprite.Area == new Rect(0, 0, texture.Width, texture.Height) && texture.Pixels.Length == texture.Width * texture.Height;
        if (!fits || PageOf(texture) >= 0)
            return sprite;
        return texture.SharedCopy = Add(sprite.Name, texture.Width, texture.Height, texture.Pixels, sprite.Border);
    }

    internal static void Forget(Texture texture, bool rewritten)
    {
        if (texture.SharedCopy == null)
            return;
        texture.SharedCopy = null;
        texture.IsRewritten = rewritten;
        _forgotten++;
    }

    /// <summary>
    /// Copies a picture (row 0 at the bottom) to a page and returns its sprite, for the life of the program. Borders are left, bottom,
    /// right and top in pixels. Smaller copies are kept beside it, so that it stays clean when shown small.
    /// </summary>
    public static Sprite Add(string name, int width, int height, ReadOnlySpan<Color32> pixels, Vector4 border = default)
    {
        if (pixels.Length != width * height)
            throw new ArgumentException($"{name}: {pixels.Length} pixels for {width} x {height}");
        Sprite sprite = Reserve(name, width, height, border);
        Write(sprite, pixels);
        return sprite;
    }

    /// <summary>As <see cref="Add"/>, for a picture that is painted in the background from now on: the sprite shows nothing until then.</summary>
    public static Sprite AddLater(string name, int width, int height, Func<Color32[]> paint)
    {
        Sprite sprite = Add(name, width, height, new Color32[width * height]);
        Coming.Add((sprite, Task.Run(paint)));
        return sprite;
    }

    /// <summary>Called before every drawing.</summary>
    internal static void TakePainted()
    {
        for (int i = Coming.Count - 1; i >= 0; i--)
            if (Coming[i].Pixels.IsCompleted)
            {
                Write(Coming[i].Sprite, Coming[i].Pixels.GetAwaiter().GetResult());
                Coming.RemoveAt(i);
            }
    }

    /// <summary>Waits until the next drawing can show every picture: for who takes one of the game.</summary>
    public static void FinishPainting()
    {
        foreach ((_, Task<Color32[]> pixels) in Coming)
            pixels.Wait();
    }

    private static Sprite Reserve(string name, int width, int height, Vector4 border)
    {
        Sprite? half = Math.Min(width, height) / 2 >= SmallestCopy ? Reserve(name, (width + 1) / 2, (height + 1) / 2, border / 2f) : null;
        if (Place(SpriteBlocks, width + 2, height + 2, out Texture page, out int x, out int y))
            return new Sprite(name, page, new Rect(x + 1, y + 1, width, height), border) { Half = half };
        return new Sprite(name, new Texture(name, width, height, srgb: false) { Wrap = TextureWrap.Clamp }) { Border = border };
    }

    private static void Write(Sprite sprite, ReadOnlySpan<Color32> pixels)
    {
        (int width, int height) = ((int)sprite.Area.Width, (int)sprite.Area.Height);
        if (PageOf(sprite.Texture) < 0)
        {
            pixels.CopyTo(sprite.Texture.Pixels);
            sprite.Texture.Apply();
            return;
        }
        CopyWithEdge(sprite.Texture, (int)sprite.Area.X - 1, (int)sprite.Area.Y - 1, width, height, pixels);
        if (sprite.Half is { } half)
            Write(half, Halved(width, height, pixels));
    }

    private static Color32[] Halved(int width, int height, ReadOnlySpan<Color32> pixels)
    {
        int halfWidth = (width + 1) / 2, halfHeight = (height + 1) / 2;
        Color32[] half = new Color32[halfWidth * halfHeight];
        for (int y = 0; y < halfHeight; y++)
        {
            ReadOnlySpan<Color32> lower = pixels.Slice(y * 2 * width, width);
            ReadOnlySpan<Color32> upper = pixels.Slice(Math.Min(y * 2 + 1, height - 1) * width, width);
            for (int x = 0; x < halfWidth; x++)
            {
                int left = x * 2, right = Math.Min(left + 1, width - 1);
                half[y * halfWidth + x] = Mean(lower[left], lower[right], upper[left], upper[right]);
            }
        }
        return half;
    }

    /// <summary>Weighted by alpha, so that clear pixels don't darken an edge.</summary>
    private static Color32 Mean(Color32 a, Color32 b, Color32 c, Color32 d)
    {
        int alpha = a.A + b.A + c.A + d.A;
        if (alpha == 0)
            return a;
        int half = alpha / 2;
        return new Color32(
            (byte)((a.R * a.A + b.R * b.A + c.R * c.A + d.R * d.A + half) / alpha),
            (byte)((a.G * a.A + b.G * b.A + c.G * c.A + d.G * d.A + half) / alpha),
            (byte)((a.B * a.A + b.B * b.A + c.B * c.A + d.B * d.A + half) / alpha), (byte)((alpha + 2) / 4));
    }

    /// <summary>The outermost pixels are repeated around the picture, so that its neighbours never shine in.</summary>
    private static void CopyWithEdge(Texture page, int left, int bottom, int width, int height, ReadOnlySpan<Color32> pixels)
    {
        for (int y = -1; y <= height; y++)
        {
            ReadOnlySpan<Color32> row = pixels.Slice(Math.Clamp(y, 0, height - 1) * width, width);
            Span<Color32> to = page.Pixels.AsSpan((bottom + 1 + y) * PageSize + left, width + 2);
            row.CopyTo(to[1..]);
            to[0] = row[0];
            to[^1] = row[^1];
        }
        page.ApplyRows(bottom, height + 2);
    }

    /// <summary>A white spot for plain rectangles, on the first page like most of what lies around them.</summary>
    internal static Sprite White => _white is { Texture.IsGone: false } ? _white : _white = MakeWhite();
    private static Sprite? _white;

    private static Sprite MakeWhite()
    {
        Span<Color32> pixels = stackalloc Color32[16];
        pixels.Fill(new Color32(255, 255, 255));
        Sprite spot = Add("White", 4, 4, pixels);
        return spot with { Area = new Rect(spot.Area.X + 1, spot.Area.Y + 1, 2, 2) };
    }

    /// <summary>Begins with empty pages; what lies on the old ones keeps them. For tests.</summary>
    internal static void Reset()
    {
        Pages.Clear();
        SpriteBlocks.Clear();
        GlyphBlocks.Clear();
        FreeBlocks.Clear();
        _white = null;
        GlyphGeneration++;
    }

    internal static Texture Page(int index) => Pages[index];

    /// <summary>-1 for a texture that is no page.</summary>
    internal static int PageOf(Texture texture)
    {
        for (int i = 0; i < Pages.Count; i++)
            if (Pages[i] == texture)
                return i;
        return -1;
    }

    /// <summary>Room for a glyph. The pixels there may hold an old one.</summary>
    internal static bool PlaceGlyph(int width, int height, out Texture page, out int x, out int y)
    {
        if (Place(GlyphBlocks, width, height, out page, out x, out y))
            return true;
        if (width > BlockSize || height > BlockSize || GlyphBlocks.Count == 0)
            return false;
        foreach (AtlasBlock block in GlyphBlocks)
            block.Clear();
        FreeBlocks.AddRange(GlyphBlocks);
        GlyphBlocks.Clear();
        GlyphGeneration++;
        return Place(GlyphBlocks, width, height, out page, out x, out y);
    }

    private static bool Place(List<AtlasBlock> blocks, int width, int height, out Texture page, out int x, out int y)
    {
        (page, x, y) = (null!, 0, 0);
        if (width > BlockSize || height > BlockSize)
            return false;
        for (int i = blocks.Count - 1; i >= 0; i--)
        {
            page = blocks[i].Page;
            if (blocks[i].TryPlace(width, height, out x, out y))
                return true;
        }
        bool mayGrow = blocks != SpriteBlocks || blocks.Count < MostSpriteBlocks;
        if (!mayGrow || FreeBlocks.Count == 0 && !AddPage())
            return false;
        AtlasBlock block = FreeBlocks[0];
        FreeBlocks.RemoveAt(0);
        blocks.Add(block);
        page = block.Page;
        return block.TryPlace(width, height, out x, out y);
    }

    private static bool AddPage()
    {
        if (Pages.Count == MaxPages)
            return false;
        Texture page = new($"Atlas {Pages.Count + 1}", PageSize, PageSize, srgb: false) { Wrap = TextureWrap.Clamp };
        Pages.Add(page);
        for (int y = 0; y < PageSize; y += BlockSize)
            for (int x = 0; x < PageSize; x += BlockSize)
                FreeBlocks.Add(new AtlasBlock(page, x, y));
        return true;
    }
}
