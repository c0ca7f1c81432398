using System.Collections;

namespace Drovnik;

/// <summary>"-dvkGuideTour": two pictures of every page of the guide, named after the one asked for: guide-00a.png, guide-00b.png and so on.</summary>
public static class GuideTour
{
    public const string Option = "-dvkGuideTour";

    private static readonly (char Letter, float Share, float Wait)[] Moments = [('a', 0.45f, 0.6f), ('b', 0.8f, 0.1f)];

    /// <param name="done">Hears whether all were written.</param>
    public static IEnumerator Take(GuideScreen guide, string path, Action<bool> done)
    {
        string stem = Path.Combine(Path.GetDirectoryName(path) ?? ".", Path.GetFileNameWithoutExtension(path));
        bool all = true;
        for (int page = 0; page < guide.PageCount; page++)
            foreach ((char letter, float share, float wait) in Moments)
            {
                float time = share * guide.At(page).Period;
                guide.Jump(page, time);
                yield return Wait.Seconds(wait);
                guide.Jump(page, time);
                yield return DevCapture.Shoot($"{stem}-{page:00}{letter}.png", written => all &= written);
            }
        Log.Info($"[Drovnik] Guide tour: {guide.PageCount} pages captured to {stem}-NNx.png");
        done(all);
    }
}
