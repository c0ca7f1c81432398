/*
 * Checks that log lines still reach a LogEar when both console writers throw on WriteLine.
 */
namespace Drovnik.Engine.Tests;

public sealed class LogTests
{
    private sealed class GoneTerminal : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("Input/output error");
    }

    [Fact]
    public void A_console_that_is_gone_costs_its_lines_and_nothing_else()
    {
        (TextWriter output, TextWriter errors) = (Console.Out, Console.Error);
        using LogEar log = new();
        Console.SetOut(new GoneTerminal());
        Console.SetError(new GoneTerminal());
        try
        {
            Log.Info("one");
            Log.Warning("two");
        }
        finally
        {
            // The console writers belong to the whole process, so they are put back even if
            // logging throws.
            Console.SetOut(output);
            Console.SetError(errors);
        }
        Assert.Equal(["one", "two"], log.Lines);
    }
}
