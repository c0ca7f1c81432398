namespace Drovnik.Engine;

/// <summary>Pictures as files, row 0 at the bottom on our side.</summary>
public static class Png
{
    public static byte[] Encode(ReadOnlySpan<Color32> pixels, int width, int height) => [];
}
