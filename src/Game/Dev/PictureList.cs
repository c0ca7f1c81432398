using System.Collections;

namespace Drovnik;

/// <summary>
/// "-dvkShotList FILE": many pictures in one start. Each line of the file names one and the options that show it, as if the game
/// had been started with them: "pause -dvkPause". The files are named after the picture that "-dvkShot" asks for: en-pause.png.
/// </summary>
public static class PictureList
{
    public const string Option = "-dvkShotList";

    /// <param name="done">Hears whether all were written.</param>
    public static IEnumerator Take(GameBootstrap game, string path, Action<bool> done)
    {
        string stem = Path.Combine(Path.GetDirectoryName(path) ?? ".", Path.GetFileNameWithoutExtension(path));
        string[] started = CommandLine.Words;
        bool all = true;
        int count = 0;
        foreach (string line in File.ReadLines(CommandLine.Value(Option)!))
        {
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;

            CommandLine.Words = [started[0], .. words[1..], "-dvkShot", $"{stem}-{words[0]}.png"];
            Begin(game);
            yield return DevCapture.ShootMoment(game, written => all &= written);
            count++;
        }

        CommandLine.Words = started;
        Log.Info($"[Drovnik] Picture list: {count} captured to {stem}-NAME.png");
        done(all);
    }

    /// <summary>As right after the start, whatever the picture before has left.</summary>
    private static void Begin(GameBootstrap game)
    {
        game.SetPaused(false);
        game.Net.Leave();
        game.Screens?.Ceremony.Close();
        game.EndRound("the next picture is being staged", quiet: true);
        game.CameraRig.SnapZoom(game.Config.StartZoom);
        game.UI.PinBuildDeck(false);
        if (!StagedScreen.Show(game))
            game.Deploy();
    }
}
