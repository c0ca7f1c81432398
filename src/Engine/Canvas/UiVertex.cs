using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>As the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct UiVertex
{
    public const int Size = 24;

    /// <summary>Pixels from the lower left corner of the screen.</summary>
    public Vector2 Position;
    /// <summary>0 to 1 across the texture.</summary>
    public Vector2 Uv;
    /// <summary>sRGB, not multiplied by alpha.</summary>
    public Color32 Color;
    /// <summary>Which of the batch's textures: its texture unit.</summary>
    public uint Unit;
}
