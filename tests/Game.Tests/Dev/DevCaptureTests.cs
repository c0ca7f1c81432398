/*
 * Covers the picture option from its words on the command line to the file on disk. Option parsing
 * and the verdict on a picture are checked by themselves; the path between them runs a DevCapture
 * on PaintingHost, which answers a capture request with a tiny picture, so no graphics device is
 * needed.
 */
namespace Drovnik.Tests;

public sealed class DevCaptureTests
{
    /// <summary>
    /// Option names ignore case. The word after -dvkShot is taken as the file whatever it is, so
    /// "-dvkShot -dvkQuit" asks for a picture and for quitting at once.
    /// </summary>
    [Theory]
    [InlineData("", false, false)]
    [InlineData("-dvkShot", false, false)]
    [InlineData("-dvkShot x.png -dvkQuit", true, true)]
    [InlineData("-DVKSHOT x.png -dvkquit", true, true)]
    [InlineData("-dvkShot -dvkQuit", true, true)]
    public void The_option_must_name_a_file(string words, bool requested, bool quits)
    {
        using StartOptions start = new(words);
        Assert.Equal(requested, DevCapture.Requested);
        Assert.Equal(quits, CommandLine.Has("-dvkQuit"));
    }

    [Theory]
    [InlineData("new/folder/picture.png", 0)]
    [InlineData("taken/picture.png", 1)]
    public void A_minute_of_the_game_passes_at_once_before_its_picture(string file, int exitCode)
    {
        using DataFolder data = new();
        // A file sits where the second case needs a folder, so saving must fail and the exit code
        // be 1. In the first case the folders are missing and have to be made.
        File.WriteAllText(Path.Combine(data.FullName, "taken"), "no folder");
        string path = Path.Combine(data.FullName, file);
        using StartOptions start = new("-dvkShot", path, "-dvkShotDelay", "60", "-dvkQuit");

        using PaintingHost host = new();
        using ErrorCount errors = new();
        new SceneObject("Capture").Add(new DevCapture(game: null, errors));
        Assert.Equal(exitCode, host.Run());
        Assert.Equal(exitCode == 0, File.Exists(path));
        Assert.InRange(Time.Now, 60f, 60.1f);
        // Sixty seconds pass in ten draws or fewer, so the delay is not spent on drawing frame
        // after frame.
        Assert.InRange(host.Drawn, 1, 10);
    }

    /// <summary>
    /// The two cases stand on either side of the limit: a spread of 13 counts as a picture, 12 as
    /// blank. Half of the pixels are black, so the mean for 13 is 6.5, shown as 6.
    /// </summary>
    [Theory]
    [InlineData(13, "[Drovnik] Offscreen render: 640x360 | mean=(6,6,6) | range r[0-13] g[0-13] b[0-13] | spread=13 => GEOMETRY RENDERED")]
    [InlineData(12, "[Drovnik] Offscreen render: 640x360 | mean=(6,6,6) | range r[0-12] g[0-12] b[0-12] | spread=12 => BLANK IMAGE")]
    public void A_picture_of_nearly_one_colour_is_blank(byte right, string line)
    {
        Color32[] pixels = new Color32[640 * 360];
        for (int i = 0; i < pixels.Length; i++)
            if (i % 640 >= 320)
                pixels[i] = new Color32(right, right, right);
        Assert.Equal(line, DevCapture.Describe(pixels, 640, 360));
    }

    private sealed class PaintingHost : Host
    {
        /// <summary>
        /// Holds a request until the next Draw, which answers it once and forgets it.
        /// </summary>
        private Action<Color32[]?, int, int>? _capture;

        public int Drawn { get; private set; }

        public override void Capture(Action<Color32[]?, int, int> done) => _capture = done;

        protected override void Draw()
        {
            Drawn++;
            _capture?.Invoke(new Color32[4], 2, 2);
            _capture = null;
        }
    }
}
