namespace Drovnik.Engine;

/// <summary>Neighbouring quads that are drawn in one call.</summary>
internal struct UiBatch
{
    public int FirstQuad, QuadCount;
    public ClipBox Clip;
    /// <summary>A bit for each texture unit that its quads read.</summary>
    public int Units;
    /// <summary>Textures that are no atlas page, for the units after the pages; 0 for none, else counted from 1 in pairs.</summary>
    public int OwnTextures;
}
