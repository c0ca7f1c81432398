/*
 * Throws an exception and catches it at once, so that BootDiagnostics reports a failure in its
 * "sound" phase.
 */
namespace Drovnik;

/// <summary>What a player sees when the game can't start.</summary>
public sealed class BootFailureScene : StagedScene
{
    protected override void Build()
    {
        try
        {
            BootDiagnostics.SetPhase("sound");
            // Thrown, not just created, so that it carries a stack trace.
            throw new InvalidOperationException("The sound device answers with nonsense, and so does this rather long message of its driver");
        }
        catch (InvalidOperationException failure)
        {
            BootDiagnostics.ReportFailure(failure);
        }
    }
}
