namespace Drovnik.Engine;

/// <summary>How an image fills its rectangle: with the whole sprite, with kept borders, or with a part that grows with its fill.</summary>
public enum ImageMode : byte { Plain, Sliced, FillRadial, FillVertical, FillHorizontal }
