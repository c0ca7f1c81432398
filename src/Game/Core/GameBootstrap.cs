namespace Drovnik;

/// <summary>The root of the game: owns every object of the match and runs its rounds.</summary>
public sealed partial class GameBootstrap : Component
{
    public enum RoundState : byte
    {
        /// <summary>Before the first round.</summary>
        Ready,
        Running,
        Over,
    }
}
