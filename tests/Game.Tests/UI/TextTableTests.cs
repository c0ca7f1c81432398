/*
 * Checks how lines of "key = text" are parsed, with their comments, blanks and repeats.
 */
namespace Drovnik.Tests;

public sealed class TextTableTests
{
    [Fact]
    public void Lines_become_texts_by_key()
    {
        TextTable table = TextTable.Parse(
            "# a comment\r\n" +
            "hud.a = two words\r\n" +
            "hud.b=x = y\n" +
            " #odd = key\n" +
            "=nothing\n" +
            "nothing\n" +
            "\n" +
            "hud.c = one\\ntwo\n" +
            "hud.a = later\n");

        // A repeated key keeps its first place but takes the last text. A # after a space begins a
        // key, not a comment.
        Assert.Equal(["hud.a", "hud.b", "#odd", "hud.c"], table.Keys);
        Assert.Equal("later", table.Find("hud.a"));
        Assert.Equal("x = y", table.Find("hud.b"));
        Assert.Equal("one\ntwo", table.Find("hud.c"));
        Assert.Null(table.Find("HUD.A"));
    }
}
