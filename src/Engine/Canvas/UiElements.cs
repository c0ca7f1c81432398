namespace Drovnik.Engine;

/// <summary>Draws the elements below it over the picture, in the order of the tree. The canvas with the higher order covers the lower.</summary>
public sealed class UiCanvas : Component
{
    public int SortingOrder { get; set; }
    /// <summary>Pixels a design unit.</summary>
    public float ScaleFactor { get; set; } = 1f;
    public UiRect Rect => Owner.Get<UiRect>()!;

    /// <summary>An object with a canvas and a rectangle as large as the screen.</summary>
    public static UiCanvas Create(string name, SceneObject? parent = null, int sortingOrder = 0) => throw new NotImplementedException();
}

/// <summary>Something with a colour inside the element's rectangle. Alpha 0 costs no pixels.</summary>
public abstract class UiGraphic : Component
{
    public Color Color { get; set; } = Color.White;
    public UiRect Rect => Owner.Get<UiRect>()!;
}

public enum ImageMode : byte { Plain, Sliced, FillRadial, FillVertical, FillHorizontal }

/// <summary>A sprite, or a plain rectangle without one.</summary>
public sealed class UiImage : UiGraphic
{
    public Sprite? Sprite { get; set; }
    /// <summary>Shown instead of a sprite: a whole texture, such as a camera's target.</summary>
    public Texture? Texture { get; set; }
    public ImageMode Mode { get; set; }
    /// <summary>0 to 1; radial from the top, clockwise; vertical from below.</summary>
    public float Fill { get; set; } = 1f;
    /// <summary>Radial fills run the other way.</summary>
    public bool FillReversed { get; set; }
    public bool KeepAspect { get; set; }
    /// <summary>Sprite pixels a design unit: 2 halves the borders of a nine-slice.</summary>
    public float PixelDensity { get; set; } = 1f;
}

/// <summary>Numbered row by row, as the game's tables have them.</summary>
public enum TextAlign : byte { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

public enum FontStyle : byte { Normal, Bold, Italic, BoldItalic }

/// <summary>How a text is set: everything that its measures depend on.</summary>
public readonly record struct TextSettings(Font Font, int Size, FontStyle Style = FontStyle.Normal, float LineSpacing = 1f, bool Wrap = false);

public sealed class UiText : UiGraphic
{
    public string Text { get; set; } = "";
    public Font? Font { get; set; }
    /// <summary>Design units.</summary>
    public int Size { get; set; } = 14;
    public FontStyle Style { get; set; }
    public TextAlign Align { get; set; }
    public float LineSpacing { get; set; } = 1f;
    public bool Wrap { get; set; } = true;
    /// <summary>Lines that don't fit the height are left out instead of running over.</summary>
    public bool CutOverflow { get; set; }
    /// <summary>The largest whole size from <see cref="BestFitMin"/> to <see cref="BestFitMax"/> at which the wrapped text fits.</summary>
    public bool BestFit { get; set; }
    public int BestFitMin { get; set; } = 10;
    public int BestFitMax { get; set; } = 40;

    /// <summary>The text once more behind itself, moved by this many design units; zero for none.</summary>
    public Vector2 ShadowOffset { get; set; }
    public Color ShadowColor { get; set; } = new(0, 0, 0, 0.5f);

    /// <summary>The width in design units without wrapping.</summary>
    public float PreferredWidth => 0f;
    /// <summary>The height in design units at the present width.</summary>
    public float PreferredHeight => 0f;
}

/// <summary>Fades all below it; nested groups multiply.</summary>
public sealed class UiGroup : Component
{
    public float Alpha { get; set; } = 1f;
}

/// <summary>Nothing below it is drawn outside its rectangle.</summary>
public sealed class UiClip : Component
{
}

/// <summary>Keeps its own rectangle at a width to height ratio, large enough to cover the parent's.</summary>
public sealed class UiAspectCover : Component
{
    public float Ratio { get; set; } = 1f;
}
