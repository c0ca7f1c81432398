/*
 * Checks which file FileLog picks when another writer already holds the usual one, and that it
 * returns to the usual one later. FileLog is static, so Dispose stops it before the data folder
 * goes.
 */
namespace Drovnik.Tests;

public sealed class FileLogTests : IDisposable
{
    private readonly DataFolder _data = new();

    public void Dispose()
    {
        FileLog.Stop();
        _data.Dispose();
    }

    [Fact]
    public void A_second_copy_of_the_game_leaves_the_log_of_the_first_alone()
    {
        string first = Storage.FullPath("dvk_log.txt");
        // Outside Windows, .NET locks a file opened for writing only under FileShare.None; with
        // Read, a second writer would get in.
        FileShare share = OperatingSystem.IsWindows() ? FileShare.Read : FileShare.None;
        using (FileStream other = new(first, FileMode.Create, FileAccess.Write, share))
        {
            other.Write("the first one's"u8);
            other.Flush();
            FileLog.Start();
            Assert.Equal("dvk_log_2.txt", Path.GetFileName(FileLog.PathOnDisk));
            FileLog.Stop();
            // "the first one's" is 15 bytes, so nothing was added or cut.
            Assert.Equal(15, new FileInfo(first).Length);
        }

        FileLog.Start();
        Assert.Equal(first, FileLog.PathOnDisk);
    }
}
