namespace Drovnik.Tests;

public sealed class TextTableTests
{
    [Fact]
    public void Lines_become_texts_by_key()
    {
        List<string> complaints = [];
        void Listen(string message, string trace, LogSeverity severity) => complaints.Add(message);
        Log.Written += Listen;
        TextTable table = TextTable.Parse(
            "# a comment\r\n" +
            "hud.a = two words\r\n" +
            "hud.b=x = y\n" +
            " #odd = key\n" +
            "=nameless\n" +
            "nothing\n" +
            "\r\n" +
            "hud.c = one\\ntwo\n" +
            "hud.a = later\n");
        Log.Written -= Listen;

        Assert.Equal(["hud.a", "hud.b", "#odd", "hud.c"], table.Keys);
        Assert.Equal("later", table.Find("hud.a"));
        Assert.Equal("x = y", table.Find("hud.b"));
        Assert.Equal("one\ntwo", table.Find("hud.c"));
        Assert.Null(table.Find("HUD.A"));
        Assert.Collection(complaints, line => Assert.Contains("=nameless", line), line => Assert.Contains("nothing", line));
    }
}
