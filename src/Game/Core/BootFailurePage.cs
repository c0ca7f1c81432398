/*
 * Builds a full-screen error page from a heading, the failed phase, the message and the stack
 * trace. Created makes the backdrop and the text lines once; Update then stacks the lines from the
 * top, and does so again only when the screen size changes.
 */
namespace Drovnik;

/// <summary>Covers the screen when the game could not start, with what a player needs to report it.</summary>
public sealed class BootFailurePage : Component
{
    /// <summary>
    /// ScaleFor divides the screen height by this: 1080 gives 2, 1440 gives 2.67 and so 3, and 400
    /// stays at the minimum of 1.
    /// </summary>
    private const float DesignHeight = 540f;
    private const float Inset = 24f;

    private static readonly Color Backdrop = new(0.06f, 0.07f, 0.09f, 0.97f);
    private static readonly Color TitleColour = new(1f, 0.45f, 0.35f);
    private static readonly Color BodyColour = new(0.9f, 0.93f, 0.96f);

    private readonly List<(UiText Text, float SpaceAbove)> _lines = [];
    private UiCanvas _canvas = null!;
    /// <summary>
    /// Starts at zero, which differs from a real screen size, so the first Update does the layout.
    /// </summary>
    private Vector2 _laidOutFor;

    /// <summary>
    /// Created copies these three into the lines once, so a later change isn't shown; ReportFailure
    /// sets them in the callback that it hands to Add.
    /// </summary>
    public string Phase { get; set; } = "unknown";
    public string Message { get; set; } = "";
    public string Stack { get; set; } = "";

    protected override void Created()
    {
        _canvas = UiCanvas.Create("Boot failure", Owner, sortingOrder: 1000);
        UiRect backdrop = Stretch(UiRect.Create("Backdrop", _canvas.Rect));
        backdrop.Owner.Add<UiImage>().Color = Backdrop;

        AddLine("DROVNIK - STAGE 1 FAILED TO START", 20, FontStyle.Bold, TitleColour, 0f);
        AddLine("Phase: " + Phase, 12, FontStyle.Normal, BodyColour, 8f);
        AddLine(Message, 12, FontStyle.Normal, BodyColour, 4f);
        AddLine(Stack, 12, FontStyle.Normal, BodyColour, 8f);
    }

    protected override void Update()
    {
        if (_laidOutFor == Device.ScreenSize)
            return;

        _laidOutFor = Device.ScreenSize;
        _canvas.ScaleFactor = ScaleFor(Device.ScreenSize.Y);
        float y = -Inset;
        foreach ((UiText text, float spaceAbove) in _lines)
        {
            float height = text.PreferredHeight;
            y -= spaceAbove;
            text.Rect.OffsetMin = new Vector2(Inset, y - height);
            text.Rect.OffsetMax = new Vector2(-Inset, y);
            y -= height;
        }
    }

    /// <summary>Whole pixels a design unit, so that small type stays sharp.</summary>
    public static float ScaleFor(float screenHeight) => MathF.Max(1f, Numbers.Round(screenHeight / DesignHeight));

    private void AddLine(string content, int size, FontStyle style, Color colour, float spaceAbove)
    {
        UiRect rect = UiRect.Create("Line", _canvas.Rect);
        rect.AnchorMin = new Vector2(0f, 1f);
        rect.AnchorMax = Vector2.One;
        rect.Pivot = new Vector2(0.5f, 1f);
        // A provisional height that Update replaces. The side insets are already the final ones,
        // so the line has its width before its height is asked for.
        rect.OffsetMin = new Vector2(Inset, -100f);
        rect.OffsetMax = new Vector2(-Inset, 0f);

        UiText text = rect.Owner.Add<UiText>();
        text.Font = Font.System("DejaVu Sans", "Tahoma", "Arial");
        text.Size = size;
        text.Style = style;
        text.Color = colour;
        text.Align = TextAlign.UpperLeft;
        text.Text = content;
        _lines.Add((text, spaceAbove));
    }

    private static UiRect Stretch(UiRect rect)
    {
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
        return rect;
    }
}
