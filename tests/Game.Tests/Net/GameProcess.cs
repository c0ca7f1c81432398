using System.Diagnostics;

namespace Drovnik.Tests;

/// <summary>A game of its own, without a window. It ends with the test at the latest.</summary>
internal sealed class GameProcess : IDisposable
{
    private readonly Process _process;
    private readonly List<string> _lines = [];
    private TaskCompletionSource _news = NewWait();

    /// <param name="folder">The player's data: who starts again with the same one is the same player.</param>
    public GameProcess(string folder, int port, string options)
    {
        ProcessStartInfo start = new(Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet",
            $"\"{typeof(GameBootstrap).Assembly.Location}\" -dvkHeadless -dvkPlayers 2 -dvkPort {port} {options}")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        start.Environment["DROVNIK_DATA"] = folder;
        _process = new Process { StartInfo = start };
        _process.OutputDataReceived += (_, line) => Note(line.Data);
        _process.ErrorDataReceived += (_, line) => Note(line.Data);
        _process.Start();
        _process.BeginOutputReadLine();
        _process.BeginErrorReadLine();
    }

    /// <summary>All that the game has said so far.</summary>
    public string Said
    {
        get
        {
            lock (_lines)
                return string.Join('\n', _lines);
        }
    }

    /// <summary>Waits until the game has said that, and answers with the whole line.</summary>
    public async Task<string> Says(string text)
    {
        using CancellationTokenSource limit = new(TimeSpan.FromMinutes(2));
        while (true)
        {
            Task news;
            lock (_lines)
            {
                if (_lines.Find(line => line.Contains(text)) is { } found)
                    return found;
                news = _news.Task;
            }

            try
            {
                await news.WaitAsync(limit.Token);
            }
            catch (OperationCanceledException)
            {
                throw new TimeoutException($"The game never said \"{text}\", but:\n{Said}");
            }
        }
    }

    /// <summary>Ends the game without a goodbye to anybody.</summary>
    public void Kill()
    {
        _process.Kill();
        _process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        _process.Dispose();
    }

    private static TaskCompletionSource NewWait() => new(TaskCreationOptions.RunContinuationsAsynchronously);

    private void Note(string? line)
    {
        lock (_lines)
        {
            _lines.Add(line ?? "(end)");
            _news.SetResult();
            _news = NewWait();
        }
    }
}
