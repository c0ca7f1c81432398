using Drovnik.Engine;

namespace Drovnik.Tests;

public sealed class OnlineAddressTests
{
    [Fact]
    public void The_service_is_told_once_and_can_be_forgotten()
    {
        string[] words = CommandLine.Words;
        using GameFixture fixture = new(); // has settings of its own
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
            CommandLine.Words = words;
        }
    }
}
