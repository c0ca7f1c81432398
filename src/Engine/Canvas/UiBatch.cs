namespace Drovnik.Engine;

/// <summary>Neighbouring quads that are drawn in one call.</summary>
internal struct UiBatch
{
    public int FirstQuad, QuadCount;
    public ClipBox Clip;
    /// <summary>A bit for each texture unit that its quads read.</summary>
    public int Units;
    /// <summary>Textures that are no atlas page: one that is decoded to linear light when read, and one that isn't.</summary>
    public Texture? Decoded, Plain;
}
