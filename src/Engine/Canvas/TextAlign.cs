namespace Drovnik.Engine;

/// <summary>Numbered row by row, as the game's tables have them.</summary>
public enum TextAlign : byte { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }
