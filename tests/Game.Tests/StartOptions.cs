namespace Drovnik.Tests;

/// <summary>The game believes that it was started with these options, until this is disposed.</summary>
internal sealed class StartOptions : IDisposable
{
    private readonly string[] _before = CommandLine.Words;

    public StartOptions(string options) : this(options.Split(' ')) { }

    public StartOptions(params string[] words) => CommandLine.Words = ["drovnik", .. words];

    public void Dispose() => CommandLine.Words = _before;
}
