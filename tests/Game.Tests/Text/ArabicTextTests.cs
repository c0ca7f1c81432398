/*
 * Compares Arabic text in logical order with the joined letter forms in the order in which they
 * are drawn, for whole texts and for names inside English lines.
 */
namespace Drovnik.Tests;

public sealed class ArabicTextTests
{
    /// <summary>
    /// In the first case lam and alef merge into one sign, so four letters become three, last one
    /// first. Numbers and surrogate pairs keep their inner order, and line breaks keep their place.
    /// </summary>
    [Theory]
    [InlineData("\u0633\u0644\u0627\u0645", "\uFEE1\uFEFC\uFEB3")]
    [InlineData("\u0628\u0644\u064E\u0627", "\u064E\uFEFC\uFE91")]
    [InlineData("\u0634\u064A\u0621", "\uFE80\uFEF4\uFEB7")]
    [InlineData("AB · CD", "CD · AB")]
    [InlineData("\u0628 -5% (\u062A)", "(\uFE95) -5% \uFE8F")]
    [InlineData("\u0628\U0001F600(", ")\U0001F600\uFE8F")]
    [InlineData("\u0628\n\u062A", "\uFE8F\n\uFE95")]
    [InlineData("\n\u0628", "\n\uFE8F")]
    [InlineData(null, "")]
    public void Letters_join_and_lines_run_from_the_right(string? logical, string drawn) => Assert.Equal(drawn, ArabicText.Shape(logical));

    /// <summary>
    /// Latin letters keep the line running from the left, and just the Arabic runs are turned. The
    /// last line has none, so it is turned as a whole.
    /// </summary>
    [Theory]
    [InlineData("\u0628\u0627 \u0628'S ROOM", "\uFE8F \uFE8E\uFE91'S ROOM")]
    [InlineData("\u0628 JOINED \u062A", "\uFE8F JOINED \uFE95")]
    [InlineData("\u0628 7!", "!7 \uFE8F")]
    public void An_Arabic_name_keeps_its_place_in_an_English_line(string line, string drawn) => Assert.Equal(drawn, ArabicText.ShapeNames(line));
}
