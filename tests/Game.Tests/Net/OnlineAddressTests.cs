/*
 * Starts four times over one data folder, each start relying on what the one before it stored: the
 * address given once is found again without the option, until a start clears it.
 */
namespace Drovnik.Tests;

public sealed class OnlineAddressTests
{
    [Fact]
    public void The_service_is_told_once_and_can_be_forgotten()
    {
        using DataFolder data = new();
        Assert.Null(Started());
        Assert.Equal("play.example", Started("-dvkOnlineService", "play.example"));
        Assert.Equal("play.example", Started());
        Assert.Null(Started("-dvkOnlineService", ""));

        static string? Started(params string[] words)
        {
            using StartOptions start = new(words);
            return OnlineAddress.Find();
        }
    }
}
