namespace Drovnik;

/// <summary>The colours that paint one side, as indices into the shared palette.</summary>
/// <param name="Bolt">The side's shots and tracers.</param>
/// <param name="HealthFill">The fill of its health bars.</param>
public record struct TeamPalette(int Light, int Mid, int Dark, int Accent, int Bolt, int HealthFill);
