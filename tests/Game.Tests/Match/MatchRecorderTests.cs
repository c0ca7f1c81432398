/*
 * Checks the text that a MatchRecorder makes of its orders and the files it leaves in the matches
 * folder. Begin names the match and Record adds orders; then one test compares the whole Dump,
 * while the other calls Save and looks at the folder. Files go to a DataFolder that each test gets
 * for itself and disposes of at its end.
 */
namespace Drovnik.Tests;

public sealed class MatchRecorderTests : IDisposable
{
    private readonly DataFolder _data = new();

    public void Dispose() => _data.Dispose();

    [Fact]
    public void An_order_is_a_line_that_people_can_read()
    {
        MatchRecorder recorder = new();
        recorder.Begin("0123456789abcdef");
        recorder.Record(1234, Team.Player, MatchCommand.For(MatchCommandKind.Move) with
        {
            Tick = 1230,
            X = 12.3f,
            Z = -45.6f,
            Units = new ushort[12],
        });
        // No command kind is named 15, so the number itself is printed. Tick isn't set here and
        // shows as issued 0.
        recorder.Record(7, Team.Rose, MatchCommand.For((MatchCommandKind)15));

        Assert.Equal(
            "MATCH 0123456789abcdef  mode Skirmish\n" +
            "t=  1234 (issued 1230)  AZURE    Move               units=12 target=0 sub=0 index=-1 x=12.3 z=-45.6\n" +
            "t=     7 (issued 0)  ROSE     15                 units=0 target=0 sub=0 index=-1 x=0.0 z=0.0\n",
            recorder.Dump("mode Skirmish"));
    }

    [Fact]
    public void The_newest_files_stay_and_always_the_one_just_written()
    {
        Directory.CreateDirectory(Path.Combine(_data.FullName, "matches"));
        for (int i = 0; i < 25; i++)
        {
            // The clock was set back since: every older file seems to come from the future.
            string old = Path.Combine(_data.FullName, "matches", $"20990101-0000{i:00}-old.log");
            File.WriteAllText(old, "");
            File.SetCreationTimeUtc(old, DateTime.UtcNow.AddYears(1));
            File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddYears(1));
        }

        MatchRecorder recorder = new();
        recorder.Begin("fedcba9876543210");
        // A match without orders isn't saved: the answer is null instead of a path.
        Assert.Null(recorder.Save("no orders"));

        recorder.Record(1, Team.Player, MatchCommand.For(MatchCommandKind.Stop));
        string? path = recorder.Save("one order");

        Assert.StartsWith("MATCH fedcba9876543210  one order\n", File.ReadAllText(path!));
        // 25 old files and the new one make 26, which are cut to 20.
        Assert.Equal(20, Directory.GetFiles(Path.Combine(_data.FullName, "matches")).Length);
    }
}
