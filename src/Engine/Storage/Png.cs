/*
 * Encodes pixels as PNG bytes, reversing the rows in a copy because PNG starts at the top.
 */
using System.Runtime.InteropServices;
using StbImageWriteSharp;

namespace Drovnik.Engine;

/// <summary>Pictures as files; on our side row 0 is at the bottom.</summary>
public static class Png
{
    public static byte[] Encode(ReadOnlySpan<Color32> pixels, int width, int height)
    {
        Color32[] topDown = new Color32[width * height];
        // With height 3, row 0 lands in row 2; too few pixels make Slice throw.
        for (int y = 0; y < height; y++)
            pixels.Slice(y * width, width).CopyTo(topDown.AsSpan((height - 1 - y) * width));
        using MemoryStream file = new();
        new ImageWriter().WritePng(MemoryMarshal.AsBytes(topDown.AsSpan()).ToArray(), width, height, ColorComponents.RedGreenBlueAlpha, file);
        return file.ToArray();
    }
}
