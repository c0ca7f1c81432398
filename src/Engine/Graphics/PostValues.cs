/*
 * Folds the settings of a list of volumes into one immutable set of values. Merged starts from
 * Plain and lays the volumes over it in rising priority; With replaces just the values that a
 * volume sets. GradingOnly levels the values that are not grading, so that record equality between
 * two results tells whether their grading differs.
 */
namespace Drovnik.Engine;

/// <summary>What all running <see cref="PostVolume"/>s come to.</summary>
internal readonly record struct PostValues
{
    /// <summary>
    /// Made with new(), which runs the initialisers below; default(PostValues) would skip them and
    /// leave, for example, ColorFilter zeroed instead of white.
    /// </summary>
    public static readonly PostValues Plain = new();

    /// <summary>
    /// A struct with property initialisers needs a declared constructor for them to run.
    /// </summary>
    public PostValues() { }

    /// <summary>
    /// A new property must also be entered in With, or Merged falls back to its default as soon as
    /// one volume is applied. If it is not grading, GradingOnly must level it too.
    /// </summary>
    public bool ToneMapping { get; init; }
    public float Exposure { get; init; }
    public float Contrast { get; init; }
    public float Saturation { get; init; }
    public Color ColorFilter { get; init; } = Color.White;
    public float Temperature { get; init; }
    public float Tint { get; init; }
    public Vector4 Shadows { get; init; } = new(1, 1, 1, 0);
    public Vector4 Midtones { get; init; } = new(1, 1, 1, 0);
    public Vector4 Highlights { get; init; } = new(1, 1, 1, 0);
    public Color SplitShadows { get; init; } = new(0.5f, 0.5f, 0.5f);
    public Color SplitHighlights { get; init; } = new(0.5f, 0.5f, 0.5f);
    public float SplitBalance { get; init; }
    public float BloomIntensity { get; init; }
    public float BloomThreshold { get; init; } = 0.9f;
    public float BloomScatter { get; init; } = 0.7f;
    public Color BloomTint { get; init; } = Color.White;
    public float VignetteIntensity { get; init; }
    public float VignetteSmoothness { get; init; } = 0.2f;
    public Color VignetteColor { get; init; } = Color.Black;

    /// <summary>Value by value the volume with the highest priority that has one; of equals the one started last.</summary>
    public static PostValues Merged(List<PostVolume> volumes)
    {
        // An empty list ends in the first round and gives Plain.
        PostValues result = Plain;
        int last = int.MinValue;
        while (true)
        {
            // Finds the lowest priority above the last one handled, which spares sorting or
            // copying the list. With priorities 5, 0, 5 the rounds take 0, then both fives, then
            // find nothing and return.
            int next = int.MaxValue;
            foreach (PostVolume volume in volumes)
                if (volume.Priority > last && volume.Priority < next)
                    next = volume.Priority;
            if (next == int.MaxValue)
                return result;
            // Equals are applied in list order, so the later one wins.
            foreach (PostVolume volume in volumes)
                if (volume.Priority == next)
                    result = result.With(volume);
            last = next;
        }
    }

    /// <summary>
    /// Null in the volume means not set and keeps the value so far; a zero or false that was set
    /// does replace it.
    /// </summary>
    private PostValues With(PostVolume v) => new()
    {
        ToneMapping = v.ToneMapping ?? ToneMapping,
        Exposure = v.Exposure ?? Exposure,
        Contrast = v.Contrast ?? Contrast,
        Saturation = v.Saturation ?? Saturation,
        ColorFilter = v.ColorFilter ?? ColorFilter,
        Temperature = v.Temperature ?? Temperature,
        Tint = v.Tint ?? Tint,
        Shadows = v.Shadows ?? Shadows,
        Midtones = v.Midtones ?? Midtones,
        Highlights = v.Highlights ?? Highlights,
        SplitShadows = v.SplitShadows ?? SplitShadows,
        SplitHighlights = v.SplitHighlights ?? SplitHighlights,
        SplitBalance = v.SplitBalance ?? SplitBalance,
        BloomIntensity = v.BloomIntensity ?? BloomIntensity,
        BloomThreshold = v.BloomThreshold ?? BloomThreshold,
        BloomScatter = v.BloomScatter ?? BloomScatter,
        BloomTint = v.BloomTint ?? BloomTint,
        VignetteIntensity = v.VignetteIntensity ?? VignetteIntensity,
        VignetteSmoothness = v.VignetteSmoothness ?? VignetteSmoothness,
        VignetteColor = v.VignetteColor ?? VignetteColor,
    };

    /// <summary>Those that change how a colour is shown, wherever it stands in the picture.</summary>
    public PostValues GradingOnly() => this with
    {
        Exposure = 0f,
        BloomIntensity = 0f,
        BloomThreshold = 0f,
        BloomScatter = 0f,
        BloomTint = Color.White,
        VignetteIntensity = 0f,
        VignetteSmoothness = 0f,
        VignetteColor = Color.Black,
    };
}
