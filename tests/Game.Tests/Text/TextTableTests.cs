/*
 * Feeds one text with all the odd kinds of line to the parser and checks keys, values and
 * warnings.
 */
namespace Drovnik.Tests;

public sealed class TextTableTests
{
    [Fact]
    public void Lines_become_texts_by_key()
    {
        using LogEar log = new();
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

        // A repeated key keeps its first place but takes the later text. A '#' after a space
        // begins a key, not a comment, and the first '=' ends it.
        Assert.Equal(["hud.a", "hud.b", "#odd", "hud.c"], table.Keys);
        Assert.Equal("later", table.Find("hud.a"));
        Assert.Equal("x = y", table.Find("hud.b"));
        Assert.Equal("one\ntwo", table.Find("hud.c"));
        Assert.Null(table.Find("HUD.A"));
        // Comments and blank lines pass silently; a line without a key or without '=' is logged.
        Assert.Collection(log.Lines, line => Assert.Contains("=nameless", line), line => Assert.Contains("nothing", line));
    }
}
