/*
 * Builds small canvases and checks the mesh that results: edges, quad counts, batches, clips and
 * the range of quads that was rewritten. Image places a picture, and Columns builds the canvas and
 * lists the distinct x positions of its vertices. The screen size is static, so it is set for each
 * test and put back afterwards.
 */
namespace Drovnik.Engine.Tests;

public sealed class UiMeshTests : IDisposable
{
    private readonly Vector2 _screen = Device.ScreenSize;
    private readonly UiCanvas _canvas;
    private readonly Sprite _framed = SpriteAtlas.Add("Framed", 32, 32, new Color32[32 * 32], new Vector4(8, 8, 20, 20));

    public UiMeshTests()
    {
        Device.ScreenSize = new Vector2(400, 400);
        _canvas = UiCanvas.Create("Canvas");
    }

    public void Dispose()
    {
        _canvas.Owner.DestroyNow();
        Device.ScreenSize = _screen;
    }

    private UiImage Image(float x, float y, float width, float height, Sprite? sprite = null, UiRect? parent = null)
    {
        UiRect rect = UiRect.Create("Image", parent ?? _canvas.Rect);
        // With anchors and pivot at zero, the position is the lower left corner, counted from the
        // parent's, and SizeDelta is the whole size.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        (rect.Position, rect.SizeDelta) = (new(x, y), new(width, height));
        return rect.Owner.Add<UiImage>(image => (image.Sprite, image.Mode) = (sprite, sprite == null ? ImageMode.Plain : ImageMode.Sliced));
    }

    private float[] Columns()
    {
        UiMesh mesh = _canvas.Build();
        // Four vertices make a quad, and only those of the current quads are read. Rounding lets
        // edges that differ by float noise count as one.
        return mesh.Vertices.Take(mesh.QuadCount * 4).Select(v => MathF.Round(v.Position.X, 3)).Distinct().Order().ToArray();
    }

    /// <summary>
    /// The left border is 8 wide and the right one 20. At width 100 that gives 10 + 8 = 18 and 110
    /// - 20 = 90, and a density of 2 halves both borders. A width of 14 is half of the 28 they
    /// need, so they shrink to 4 and 10 and the middle column is gone.
    /// </summary>
    [Theory]
    [InlineData(100, 1f, new float[] { 10, 18, 90, 110 })]
    [InlineData(100, 2f, new float[] { 10, 14, 100, 110 })]
    [InlineData(14, 1f, new float[] { 10, 14, 24 })]
    public void A_nine_slice_keeps_its_borders_until_there_is_no_room(float width, float density, float[] columns)
    {
        Image(10, 10, width, width, _framed).PixelDensity = density;
        Assert.Equal(columns, Columns());
    }

    [Fact]
    public void Borders_that_overlap_in_the_picture_meet_in_its_middle()
    {
        // Two borders of 25 don't fit into 48 pixels, so each ends at 24: the columns are 24 and
        // 100 - 24 = 76.
        Image(0, 0, 100, 100, SpriteAtlas.Add("Pill", 48, 48, new Color32[48 * 48], new Vector4(25)));
        Assert.Equal([0, 24, 76, 100], Columns());
    }

    [Theory]
    [InlineData(0.001f, 1)] // never less than a pixel
    [InlineData(0f, 0)]
    public void A_picture_vanishes_only_when_it_is_scaled_to_nothing(float scale, int quads)
    {
        Image(0, 0, 100, 100).Rect.Scale = new Vector2(scale);
        Assert.Equal(quads, _canvas.Build().QuadCount);
    }

    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(0.1f, 0.1f)]
    [InlineData(0.4f, 0.4f)]
    [InlineData(0.75f, 0.75f)]
    [InlineData(1f, 1f)]
    public void A_radial_fill_covers_its_share(float fill, float share)
    {
        UiImage image = Image(0, 0, 100, 100);
        (image.Mode, image.Fill) = (ImageMode.FillRadial, fill);
        UiMesh mesh = _canvas.Build();
        float area = 0f;
        for (int i = 0; i < mesh.QuadCount; i++)
            for (int side = 0; side < 4; side++)
            {
                Vector2 from = mesh.Vertices[i * 4 + side].Position, to = mesh.Vertices[i * 4 + (side + 1) % 4].Position;
                // The shoelace formula: the sum over a quad's four sides is its area, positive
                // when the corners run clockwise with y upwards. A quad with two corners in one
                // place counts as a triangle.
                area += (from.Y * to.X - from.X * to.Y) / 2f;
            }
        // A hand at 36 or 54 degrees cuts a little more or less off a square than off a disc.
        Assert.InRange(area / 10000f, share - 0.02f, share + 0.02f);
    }

    [Fact]
    public void Writes_only_what_changed_and_nothing_in_a_steady_frame()
    {
        UiImage first = Image(0, 0, 10, 10), hidden = Image(20, 0, 10, 10), last = Image(40, 0, 10, 10);
        UiText text = UiRect.Create("Text", _canvas.Rect).Owner.Add<UiText>(t => (t.Text, t.Font) = ("ORE", Font.BuiltIn));
        UiMesh mesh = _canvas.Build();
        // One quad for each picture and each letter: first is 0, hidden 1, last 2 and the text 3
        // to 5. The ranges below count in this order.
        Assert.Equal((6, 1), (mesh.QuadCount, mesh.Batches.Count));

        (int, int) Rewritten(Action change)
        {
            mesh.ForgetChanges();
            change();
            _canvas.Build();
            // The end is exclusive, so (2, 3) is quad 2 alone; an end of 0 means that nothing was
            // written.
            return mesh.ChangedTo == 0 ? (0, 0) : (mesh.ChangedFrom, mesh.ChangedTo);
        }
        // Values that are set again to what they were cause no writing.
        Assert.Equal((0, 0), Rewritten(() => (first.Color, last.Rect.Position, text.Text) = (Color.White, new(40, 0), "ORE")));
        Assert.Equal((2, 3), Rewritten(() => last.Color = Color.Black));
        Assert.Equal((3, 6), Rewritten(() => text.Rect.Position = new Vector2(5, 5)));
        // Without quad 1, all behind it move up by one, so the five that are left are rewritten
        // from 1 on.
        Assert.Equal((1, 5), Rewritten(() => hidden.Owner.Active = false));
        Assert.Equal((1, 6), Rewritten(() => hidden.Owner.Active = true));
        Assert.Equal((0, 6), Rewritten(() => _canvas.Owner.Add<UiGroup>().Alpha = 0.5f));
        // Last goes in front of first and hidden, which shifts these three; the text keeps its
        // place.
        Assert.Equal((0, 3), Rewritten(() => last.Owner.ToBack()));
        Rewritten(() => last.Owner.Destroy());
        _canvas.Owner.Scene.SweepDestroyed();
        _canvas.Build();
        Assert.Equal(5, mesh.QuadCount);

        // The builds above have run already, so what only a first build allocates isn't counted.
        // The alpha climbs from 0.1 to 0.595, so the text changes in each round.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
        {
            first.Rect.Position = new Vector2(i, 0);
            text.Color = text.Color.WithAlpha(i / 200f + 0.1f);
            _canvas.Build();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void What_moves_lies_between_pixels_and_rests_on_whole_ones()
    {
        UiImage panel = Image(10.4f, 0, 50, 10);
        Image(5.3f, 0, 0.5f, 10, null, panel.Rect);
        // Each call of Columns is a frame. The inner picture spans 15.7 to 16.2: at rest it starts
        // at 16 and is widened to one pixel. In the frame after the move, edges stay at their
        // fractions, and in the next they snap to whole pixels.
        Assert.Equal([10, 16, 17, 60], Columns());
        panel.Rect.Position += new Vector2(0.25f, 0);
        Assert.Equal([10.65f, 15.95f, 16.95f, 60.65f], Columns());
        Assert.Equal([11, 16, 17, 61], Columns());
        _canvas.Mesh.ForgetChanges();
        _canvas.Build();
        Assert.Equal(0, _canvas.Mesh.ChangedTo);
    }

    [Fact]
    public void Small_pictures_are_drawn_together_until_they_are_rewritten()
    {
        Texture[] textures = [.. Enumerable.Range(0, 4).Select(i => new Texture("Icon", 32, 32) { Wrap = TextureWrap.Clamp })];
        foreach (Texture texture in textures)
            Image(0, 0, 20, 20, new Sprite("Icon", texture));
        UiMesh mesh = _canvas.Build();
        Assert.Equal((1, null), (mesh.Batches.Count, mesh.Batches[0].Decoded));

        // A rewritten texture is named in its batch's Decoded. A batch has room for one such
        // texture beside the other pictures, so the second one below needs a batch of its own.
        textures[1].Apply();
        Assert.Equal(textures[1], _canvas.Build().Batches.Single().Decoded);
        textures[2].Apply();
        Assert.Equal([textures[1], textures[2]], _canvas.Build().Batches.Select(b => b.Decoded));
        // A picture whose texture is disposed gives no quad, so two of the four are left.
        textures[0].Dispose();
        textures[1].Dispose();
        Assert.Equal(2, _canvas.Build().QuadCount);
    }

    [Fact]
    public void Clips_nest_and_cut_only_what_reaches_over_them()
    {
        UiImage outer = Image(10, 10, 100, 100), inner = Image(50, 50, 100, 100, null, outer.Rect);
        Image(0, 0, 10, 10, null, inner.Rect);
        outer.Owner.Add<UiClip>();
        inner.Owner.Add<UiClip>();
        // Spans 120 to 130 on the screen, beyond the clip's right edge at 110, and so gives no
        // quad.
        UiImage unseen = Image(60, 0, 10, 10, null, inner.Rect);
        Image(0, 0, 5, 5);
        UiMesh mesh = _canvas.Build();
        // The box is where outer, 10 to 110, and inner, 60 to 160, overlap. Only inner's own
        // picture reaches over it. The small one at 60 to 70 lies wholly inside, needs no clip,
        // and shares the last batch with the picture outside both clips.
        Assert.Equal([ClipBox.Everything, new ClipBox(60, 60, 110, 110), ClipBox.Everything], mesh.Batches.Select(b => b.Clip));
        Assert.Equal([1, 1, 2], mesh.Batches.Select(b => b.QuadCount));

        // What is out of sight must not leave its mark on what follows, which stands as it was.
        UiVertex[] before = mesh.Vertices[..(mesh.QuadCount * 4)];
        unseen.Rect.Position = new Vector2(70, 0);
        _canvas.Build();
        Assert.Equal(before, mesh.Vertices[..(mesh.QuadCount * 4)]);
    }
}
