using Drovnik.Engine;

namespace Drovnik.Tests;

public sealed class OnlineAddressTests
{
    [Fact]
    public void The_service_is_told_once_and_can_be_forgotten()
    {
        (string[] words, string before) = (CommandLine.Words, Storage.Folder);
        Storage.Folder = Directory.CreateTempSubdirectory("drovnik").FullName;
        try
        {
            CommandLine.Words = ["drovnik"];
            Assert.Null(OnlineAddress.Find());
            CommandLine.Words = ["drovnik", "-dvkOnlineService", "play.example"];
            Assert.Equal("play.example", OnlineAddress.Find());
            CommandLine.Words = ["drovnik"];
            Assert.Equal("play.example", OnlineAddress.Find());
            CommandLine.Words = ["drovnik", "-dvkOnlineService", ""];
            Assert.Null(OnlineAddress.Find());
        }
        finally
        {
            Directory.Delete(Storage.Folder, recursive: true);
            (CommandLine.Words, Storage.Folder) = (words, before);
        }
    }
}
