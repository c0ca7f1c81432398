namespace Drovnik.Engine;

/// <summary>A part of a texture for the canvas. Borders (left, bottom, right, top, in pixels) keep their size when it is stretched.</summary>
public sealed record Sprite(string Name, Texture Texture, Rect Area, Vector4 Border = default)
{
    public Sprite(string name, Texture texture) : this(name, texture, new Rect(0, 0, texture.Width, texture.Height)) { }

    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>The same picture at half the size, for showing it small.</summary>
    internal Sprite? Half { get; init; }
}
