/*
 * Draws a fixed design of 1600 by 900 units, made of titled panels, over a plain ground. Build
 * creates it once: Panel returns a panel's rectangle, and a method for each panel fills it by way
 * of Image, Sliced, Text and Place, with coordinates counted from the parent's lower left corner.
 * Shapes and ClipsAndGroups leave one rectangle each in _swinging and _sliding. Update moves these
 * two and fits the scale to the screen, so it relies on Build having run.
 */
namespace Drovnik;

/// <summary>What the canvas can do: plates, fills, clips, groups, and texts of both scripts in many sizes.</summary>
public sealed class CanvasScene : StagedScene
{
    private static readonly Color Ink = Color.Hex(0xf2ecd6), Dim = Color.Hex(0xbdb494), Signal = Color.Hex(0xfab03d), Steel = Color.Hex(0x4d8aad);
    private static readonly Color Surface = Color.Hex(0x16180f, 0.96f), Raised = Color.Hex(0x2c311f), Sunken = Color.Hex(0x0d0e0a);

    // Texts are drawn as they stand, one letter after the other: these are joined and turned round already.
    private const string ArabicTitle = "\uFEE5\uFE8D\uFEAA\uFEF4\uFEE4\uFEDF\uFE8D \uFE93\uFEA9\uFE8E\uFEF4\uFED7";
    private const string ArabicLine = "\uFEE5\uFEF5\uFE8D \uFE83\uFEAA\uFE92\uFE97 \uFE94\uFEDB\uFEAE\uFECC\uFEE4\uFEDF\uFE8D";
    private const string ArabicLong = "\uFE93\uFEAA\uFECB\uFE8E\uFED8\uFEDF\uFE8D \uFEF0\uFEDF\uFE87 \uFE95\uFE8D\uFEB0\uFEF3\uFEB0\uFECC\uFE98\uFEDF\uFE8D \uFE96\uFEE0\uFEBB\uFEED";

    private readonly Font _plain = Font.System("Play", "Bahnschrift", "DIN Alternate", "DejaVu Sans");
    private readonly Font _heavy = Font.SystemHeavy("Play", "Bahnschrift", "DIN Alternate", "DejaVu Sans");
    private readonly Font _arabic = Font.System("ae_AlArabiya", "Tahoma", "DejaVu Sans");
    private readonly Font _arabicHeavy = Font.SystemHeavy("KacstPoster", "Tahoma", "DejaVu Sans");
    /// <summary>
    /// All three are white, so that the colour of each image tints them. The pill's radius is half
    /// its size, which makes the sprite a full circle.
    /// </summary>
    private readonly Sprite _card = Rounded("Card", 64, 14f, 0f), _bevel = Rounded("Bevel", 64, 12f, 2f), _pill = Rounded("Pill", 48, 24f, 0f);

    private UiCanvas _canvas = null!;
    private UiRect _swinging = null!, _sliding = null!;

    protected override void Build()
    {
        AddGround(new Color(0.46f, 0.5f, 0.36f));
        _canvas = UiCanvas.Create("Canvas", Owner);
        FitCanvas();
        Place(Image(_canvas.Rect, null, Color.Hex(0x0a0b08, 0.82f)).Rect, 0, 0, 1600, 900);

        Text(_canvas.Rect, "CANVAS", 44, Ink, _heavy, 40, 822, 400, 60);
        Text(_canvas.Rect, "Plates, fills, clips, groups and type", 18, Dim, _plain, 42, 796, 500, 28);
        Text(_canvas.Rect, ArabicTitle, 44, Ink, _arabicHeavy, 1060, 812, 500, 70, TextAlign.MiddleRight);
        Place(Image(_canvas.Rect, null, Signal).Rect, 40, 784, 1520, 2);

        Plates(Panel("PLATES", 40, 480, 480, 284));
        Fills(Panel("FILLS", 40, 250, 480, 210));
        ClipsAndGroups(Panel("CLIPS AND GROUPS", 40, 30, 480, 200));
        Sizes(Panel("TYPE", 540, 250, 620, 514));
        Boxes(Panel("BOXES", 1180, 250, 380, 514));
        Shapes(Panel("TURNED, SCALED, SHADED", 540, 30, 1020, 200));
    }

    private void Plates(UiRect panel)
    {
        Place(Sliced(panel, _card, Raised).Rect, 20, 150, 200, 84);
        Place(Sliced(panel, _bevel, Steel).Rect, 236, 150, 120, 84);
        UiImage fine = Sliced(panel, _bevel, Steel);
        // The same sprite and colour as the plate before it, so that the pair shows what the
        // density changes.
        fine.PixelDensity = 2f;
        Place(fine.Rect, 372, 150, 88, 84);
        Place(Sliced(panel, _pill, Signal).Rect, 20, 92, 260, 44);
        Place(Sliced(panel, _pill, Signal).Rect, 296, 102, 80, 24);
        Place(Sliced(panel, _pill, Signal).Rect, 392, 108, 68, 10);
        // Squares of 6, 13, 20 and so on up to 62, each 10 apart. The bevel keeps a border of 14
        // on every side, so the first four, up to 27, are smaller than two borders together: the
        // hard case for slicing.
        for (int i = 0, x = 20; i < 9; i++)
        {
            int size = 6 + i * 7;
            Place(Sliced(panel, _bevel, Color.Lerp(Signal, Steel, i / 8f)).Rect, x, 16, size, size);
            x += size + 10;
        }
    }

    private void Fills(UiRect panel)
    {
        float[] shares = [0.08f, 0.3f, 0.5f, 0.68f, 0.9f];
        for (int i = 0; i < shares.Length; i++)
        {
            // The sunken disc has the same rectangle as the filled one and shows the share that is
            // still open. The last of the five runs the other way round, in another colour.
            Place(Image(panel, _pill, Sunken).Rect, 20 + i * 62, 96, 52, 52);
            UiImage image = Image(panel, _pill, i == 4 ? Steel : Signal);
            (image.Mode, image.Fill, image.FillReversed) = (ImageMode.FillRadial, shares[i], i == 4);
            Place(image.Rect, 20 + i * 62, 96, 52, 52);
            Text(panel, $"{shares[i] * 100f:0}%", 13, Dim, _plain, 20 + i * 62, 74, 52, 18, TextAlign.MiddleCenter);
        }
        for (int i = 0; i < 4; i++)
        {
            Place(Image(panel, null, Sunken).Rect, 342 + i * 30, 74, 22, 74);
            // The shares are 0.25, 0.47, 0.69 and 0.91. The rectangle keeps its full height; only
            // Fill differs.
            UiImage image = Image(panel, null, Steel);
            (image.Mode, image.Fill) = (ImageMode.FillVertical, 0.25f + i * 0.22f);
            Place(image.Rect, 342 + i * 30, 74, 22, 74);
        }
        Place(Sliced(panel, _pill, Sunken).Rect, 20, 30, 440, 20);
        // Lies 5 inside its track on all sides. Its rectangle stays 420 wide, of which a fill of
        // 0.62 shows about 260.
        UiImage bar = Image(panel, null, Signal);
        (bar.Mode, bar.Fill) = (ImageMode.FillHorizontal, 0.62f);
        Place(bar.Rect, 30, 35, 420, 10);
    }

    private void ClipsAndGroups(UiRect panel)
    {
        UiImage window = Sliced(panel, _card, Sunken);
        Place(window.Rect, 20, 20, 210, 126);
        window.Owner.Add<UiClip>();
        _sliding = UiRect.Create("List", window.Rect);
        // The list is 200 high in a window of 126 and sticks out at both ends. At this position
        // the first row begins at 164 - 30 = 134, above the window, and the last at -16 - 30 =
        // -46, below it. Update slides the list between -54 and -6, which brings a part of either
        // into view.
        Place(_sliding, 0, -30, 210, 200);
        for (int i = 0; i < 6; i++)
        {
            UiImage row = Sliced(_sliding, _card, Raised);
            Place(row.Rect, 10, 164 - i * 36, 190, 30);
            UiRect inner = UiRect.Create("Cut", row.Rect);
            Place(inner, 0, 0, 130, 30);
            // A clip inside the clip of the window: the text is 200 wide but may show only in the
            // first 130, and only where the window lets the row through.
            inner.Owner.Add<UiClip>();
            Text(inner, $"Convoy {i + 1} reports in", 16, Ink, _plain, 10, 0, 200, 30, TextAlign.MiddleLeft);
        }
        for (int i = 0; i < 3; i++)
        {
            UiRect group = UiRect.Create("Group", panel);
            Place(group, 246 + i * 74, 20, 66, 126);
            // Alphas of 1, 0.65 and 0.3, which the label below repeats as 100, 65 and 30. The
            // nested group adds its own 0.5 to show how the two combine, while the label stands
            // outside it.
            group.Owner.Add<UiGroup>().Alpha = 1f - i * 0.35f;
            Place(Sliced(group, _bevel, Signal).Rect, 0, 0, 66, 126);
            UiRect nested = UiRect.Create("Nested", group);
            Place(nested, 8, 8, 50, 50);
            nested.Owner.Add<UiGroup>().Alpha = 0.5f;
            Place(Sliced(nested, _card, Sunken).Rect, 0, 0, 50, 50);
            Text(group, $"{100 - i * 35}", 22, Sunken, _heavy, 0, 74, 66, 36, TextAlign.MiddleCenter);
        }
    }

    private void Sizes(UiRect panel)
    {
        int[] sizes = [64, 40, 28, 22, 18, 15, 13, 11];
        float y = 460;
        foreach (int size in sizes)
        {
            // y is the lower edge of a line, so each line's height is taken off before it is
            // drawn. The first goes from 460 to 460 - 87.2 = 372.8, the last ends near 154, clear
            // of the style samples at 78.
            y -= size * 1.3f + 4f;
            // The smaller the type, the longer the sample: 64 gets one word, 40 and 28 the middle
            // text, 22 and below the long one.
            string latin = size > 40 ? "Sector" : size > 22 ? "Armour, 12 of 36" : "Armour holds the ridge, 12 of 36";
            Text(panel, latin, size, Ink, size > 20 ? _heavy : _plain, 20, y, 500, size * 1.3f, TextAlign.MiddleLeft);
        }
        y = 458;
        foreach (int size in (int[])[48, 30, 24, 20, 18, 16, 14])
        {
            y -= size * 1.5f + 4f;
            Text(panel, ArabicLine, size, Ink, size > 20 ? _arabicHeavy : _arabic, 300, y, 300, size * 1.5f, TextAlign.MiddleRight);
        }
        Text(panel, "Normal", 18, Ink, _plain, 20, 78, 90, 26);
        Text(panel, "Bold", 18, Ink, _plain, 110, 78, 90, 26).Style = FontStyle.Bold;
        Text(panel, "Italic", 18, Ink, _plain, 180, 78, 90, 26).Style = FontStyle.Italic;
        Text(panel, "Both", 18, Ink, _plain, 250, 78, 90, 26).Style = FontStyle.BoldItalic;
        // Asks one font for Greek, Cyrillic, signs, Chinese and Arabic in a single string, to show
        // what is drawn for letters that a face may lack.
        Text(panel, "Ω Δ ж д ★ ✓ → 中 " + ArabicTitle, 18, Ink, _plain, 320, 78, 290, 26);
        Text(panel, "THE FACE DRAWN IN CODE: 0123456789 (Alpha) [Bravo] & \"Charlie\" #7 + 50%", 15, Signal, Font.BuiltIn, 20, 48, 580, 24);
        Text(panel, "ABCDEFGHIJKLMNOPQRSTUVWXYZ !?.,:;'/\\|-_=*<>{}@$^~`", 15, Signal, Font.BuiltIn, 20, 20, 580, 24);
    }

    private void Boxes(UiRect panel)
    {
        for (int i = 0; i < 9; i++)
        {
            UiImage box = Image(panel, null, Sunken);
            Place(box.Rect, 20 + i % 3 * 116, 398 - i / 3 * 52, 108, 46);
            // The number is cast straight to TextAlign, so the nine boxes rely on its values 0 to
            // 8 being the nine alignments. Box 4, in the middle, gets two lines. The zero size
            // does no harm, as Fill stretches the text over its box afterwards.
            Fill(Text(box.Rect, i == 4 ? "Two\nlines" : "Hq", 15, Ink, _plain, 0, 0, 0, 0, (TextAlign)i).Rect);
        }
        string order = "Hold the northern ridge until the relief column arrives.";
        Vector2[] boxes = [new(340, 60), new(160, 96), new(172, 96)];
        Vector2[] places = [new(20, 220), new(20, 112), new(188, 112)];
        for (int i = 0; i < 3; i++)
        {
            UiImage box = Image(panel, null, Sunken);
            Place(box.Rect, places[i].X, places[i].Y, boxes[i].X, boxes[i].Y);
            UiText text = Text(box.Rect, order, 15, Ink, _plain, 0, 0, 0, 0, TextAlign.MiddleCenter);
            Fill(text.Rect);
            text.Wrap = true;
            // The first two boxes choose their own size between 10 and 40; the third keeps 24, and
            // what doesn't fit is cut off.
            if (i < 2)
                (text.BestFit, text.BestFitMin, text.BestFitMax) = (true, 10, 40);
            else
                (text.Size, text.CutOverflow) = (24, true);
        }
        UiImage arabic = Image(panel, null, Sunken);
        Place(arabic.Rect, 20, 20, 340, 80);
        // Wrapping stays off, as Text sets it, so the two lines come from the line break alone.
        // The letters are already in drawing order, and wrapping would put the end of a sentence
        // on the upper line.
        UiText wrapped = Text(arabic.Rect, ArabicLong + "\n" + ArabicLine, 22, Ink, _arabic, 0, 0, 0, 0, TextAlign.MiddleRight);
        wrapped.LineSpacing = 0.72f;
        Fill(wrapped.Rect);
    }

    private void Shapes(UiRect panel)
    {
        UiImage plate = Sliced(panel, _bevel, Steel);
        Place(plate.Rect, 40, 60, 150, 56);
        // Place has set the pivot to the lower left corner. It moves to the middle so that the
        // plate swings about its centre, and the position must then be given anew because it now
        // means that centre: 120, 84 puts the left edge at 45.
        plate.Rect.Pivot = new Vector2(0.5f);
        plate.Rect.Position = new Vector2(120, 84);
        _swinging = plate.Rect;
        Fill(Text(plate.Rect, "TURNED", 22, Ink, _heavy, 0, 0, 0, 0, TextAlign.MiddleCenter).Rect);

        for (int i = 0; i < 3; i++)
        {
            UiRect scaled = UiRect.Create("Scaled", panel);
            Place(scaled, 240 + i * 110, 60, 100, 50);
            // Scales of 0.6, 0.9 and 1.2. Each grows from its lower left corner, where Place put
            // the pivot, and takes card and text along.
            scaled.Scale = new Vector2(0.6f + i * 0.3f);
            Place(Sliced(scaled, _card, Raised).Rect, 0, 0, 100, 50);
            Fill(Text(scaled, "Scale", 20, Ink, _plain, 0, 0, 0, 0, TextAlign.MiddleCenter).Rect);
        }
        UiText shaded = Text(panel, "Shadow", 40, Signal, _heavy, 590, 54, 180, 60, TextAlign.MiddleLeft);
        (shaded.ShadowOffset, shaded.ShadowColor) = (new Vector2(2, -3), Color.Black.WithAlpha(0.9f));

        RenderTarget target = new("Second view", 256, 256, 4);
        // This camera draws into the target instead of the screen; its picture reaches the canvas
        // only through the texture of the image below.
        Camera camera = new SceneObject("Second camera", Owner).Add<Camera>();
        (camera.Target, camera.ClearColor) = (target, Steel);
        camera.Owner.Place(new Vector3(0, 4, -6), Numbers.Euler(20, 0, 0));
        UiImage view = Image(panel, null, Color.White);
        view.Texture = target.Texture;
        Place(view.Rect, 790, 20, 126, 126);
        UiImage kept = Image(panel, _pill, Signal);
        // A square sprite in a rectangle of 68 by 126, where stretching would turn the circle into
        // an oval.
        kept.KeepAspect = true;
        Place(kept.Rect, 932, 20, 68, 126);
    }

    // ---- building blocks

    private UiRect Panel(string title, float x, float y, float width, float height)
    {
        UiImage panel = Sliced(_canvas.Rect, _card, Surface);
        Place(panel.Rect, x, y, width, height);
        // The title hangs 36 below the upper edge, so contents should stay under height - 36.
        Text(panel.Rect, title, 15, Signal, _heavy, 20, height - 36, width, 24, TextAlign.MiddleLeft);
        return panel.Rect;
    }

    private static UiImage Image(UiRect parent, Sprite? sprite, Color colour)
    {
        UiImage image = UiRect.Create("Image", parent).Owner.Add<UiImage>();
        (image.Sprite, image.Color) = (sprite, colour);
        return image;
    }

    private static UiImage Sliced(UiRect parent, Sprite sprite, Color colour)
    {
        UiImage image = Image(parent, sprite, colour);
        image.Mode = ImageMode.Sliced;
        return image;
    }

    /// <summary>
    /// Wrapping is off unless a caller turns it on with the returned text.
    /// </summary>
    private static UiText Text(UiRect parent, string content, int size, Color colour, Font font, float x, float y, float width, float height, TextAlign align = TextAlign.MiddleLeft)
    {
        UiText text = UiRect.Create("Text", parent).Owner.Add<UiText>();
        (text.Text, text.Size, text.Color, text.Font, text.Align, text.Wrap) = (content, size, colour, font, align, false);
        Place(text.Rect, x, y, width, height);
        return text;
    }

    private static void Place(UiRect rect, float x, float y, float width, float height)
    {
        // With both anchors on one point, SizeDelta is the size itself, and with the pivot at zero
        // the position is the lower left corner.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        (rect.Position, rect.SizeDelta) = (new Vector2(x, y), new Vector2(width, height));
    }

    /// <summary>
    /// Stretches a rectangle over its parent, less 6 at the sides and 2 above and below: 96 by 42
    /// in a box of 108 by 46. It replaces the anchors that Place has set, so it must come after it.
    /// </summary>
    private static void Fill(UiRect rect)
    {
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        rect.OffsetMin = new Vector2(6, 2);
        rect.OffsetMax = new Vector2(-6, -2);
    }

    /// <summary>A white square with round corners and perhaps a fainter inside.</summary>
    private static Sprite Rounded(string name, int size, float radius, float outline)
    {
        Color32[] pixels = new Color32[size * size];
        for (int i = 0; i < pixels.Length; i++)
        {
            // Folds the four quarters into one and measures from the centre of the corner's arc.
            // Both coordinates are positive only in the corner itself.
            Vector2 place = Vector2.Abs(new Vector2(i % size + 0.5f, i / size + 0.5f) - new Vector2(size / 2f)) - new Vector2(size / 2f - radius);
            // The signed distance to the rounded edge in pixels, negative inside. For the card, of
            // size 64 and radius 14, the middle of the left edge gives 31.5 - 18 - 14 = -0.5, the
            // outermost corner about 5.1.
            float outside = Vector2.Max(place, Vector2.Zero).Length() + MathF.Min(MathF.Max(place.X, place.Y), 0f) - radius;
            // With an outline, the colour falls to 0.65 further in and stays white along the rim;
            // without one it is white throughout.
            float inside = outline > 0f ? Numbers.Clamp01(-outside - outline + 0.5f) * 0.35f : 0f;
            // The edge fades over one pixel, from full at -0.5 to nothing at 0.5.
            pixels[i] = Color.White.Scaled(1f - inside).WithAlpha(Numbers.Clamp01(0.5f - outside));
        }
        // The slice border must hold the whole arc and the rim, or stretching would distort them:
        // 15 for the card, 14 for the bevel.
        return SpriteAtlas.Add(name, size, size, pixels, new Vector4(radius + MathF.Max(outline, 1f)));
    }

    /// <summary>
    /// The smaller ratio wins, so the whole design fits: on 1920 by 1200 it is 1.2 from the width,
    /// not 1.33 from the height.
    /// </summary>
    private void FitCanvas() => _canvas.ScaleFactor = MathF.Min(Device.ScreenSize.X / 1600f, Device.ScreenSize.Y / 900f);

    protected override void Update()
    {
        // Repeated here so that the design follows a change of the screen's size.
        FitCanvas();
        _swinging.Turn = 8f * MathF.Sin(Time.Now * 0.8f + 1f);
        _sliding.Position = new Vector2(0f, -30f + 24f * MathF.Sin(Time.Now * 0.6f));
    }
}
