using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// Lets every level of machine side play against the one below it, on all maps, with sides and starts swapped. Each match
/// is a process of its own, since a process holds only one game.
/// </summary>
internal static class LevelMeter
{
    private const float MostSeconds = 3600f;

    /// <summary>How a match ended: 0 for the higher level, 1 for the lower, 2 for nobody within the hour.</summary>
    private readonly record struct Result(int Winner, float Seconds);

    /// <param name="only">The one level to measure; null for all.</param>
    public static void Run(int matches, int atOnce, AIDifficulty? only)
    {
        Console.WriteLine($"{"",-24}won  lost  open   minutes to the end");
        for (AIDifficulty level = AIDifficulty.Professional; level > AIDifficulty.Easy; level--)
        {
            if (only != null && only != level)
                continue;

            Result[] results = [.. Enumerable.Range(0, matches).AsParallel().AsOrdered().WithDegreeOfParallelism(atOnce)
                .Select(number => PlayElsewhere(level, number))];
            float[] minutes = [.. results.Select(result => result.Seconds / 60f).Order()];
            Console.WriteLine($"{level + " against " + (level - 1),-24}{Count(0),3}  {Count(1),4}  {Count(2),4}   "
                + $"{minutes[0]:0} to {minutes[^1]:0}, half within {minutes[minutes.Length / 2]:0}   {string.Concat(results.Select(result => "+-="[result.Winner]))}");

            int Count(int winner) => results.Count(result => result.Winner == winner);
        }
    }

    /// <summary>Plays one match and prints its result for <see cref="PlayElsewhere"/>.</summary>
    /// <param name="watch">Tells every minute how the match stands.</param>
    public static void Play(AIDifficulty level, int number, bool watch)
    {
        bool swapped = number % 2 == 1;
        AIDifficulty[] levels = swapped ? [level - 1, level] : [level, level - 1];
        using MachineMatch match = new(new(number % 3, levels, number / 2 % 3, number + 1, (Army)(number / 3 % 3)));
        while (match.Seconds < MostSeconds && match.Run(60f))
        {
            if (watch)
                match.Describe();
        }

        int winner = match.Game.SidesStanding() != 1 ? 2 : match.Game.LastSideStanding() == (swapped ? Team.Jade : Team.Enemy) ? 0 : 1;
        Console.WriteLine($"result {winner} {match.Seconds}");
    }

    private static Result PlayElsewhere(AIDifficulty level, int number)
    {
        using Process process = Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(LevelMeter).Assembly.Location, "level", level.ToString(), number.ToString() },
            RedirectStandardOutput = true,
        })!;
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        string[] result = output.Split('\n').Last(line => line.StartsWith("result ")).Split(' ');
        return new Result(int.Parse(result[1]), float.Parse(result[2]));
    }
}
