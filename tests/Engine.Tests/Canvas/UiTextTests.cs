/*
 * Checks how UiText measures and sizes its text. Text builds a block without a parent, of a given
 * width and height, at size 20 in the built-in face. The tests then change the rectangle or the
 * settings on that same block and read the measures again, so an assertion depends on the changes
 * made before it.
 */
namespace Drovnik.Engine.Tests;

/// <summary>With the face drawn in code, so that the measures are the same everywhere.</summary>
public sealed class UiTextTests
{
    private static UiText Text(string content, float width, float height)
    {
        UiRect rect = UiRect.Create("Text", null);
        rect.SizeDelta = new Vector2(width, height);
        return rect.Owner.Add<UiText>(text => (text.Text, text.Font, text.Size) = (content, Font.BuiltIn, 20));
    }

    [Fact]
    public void Measures_wrapped_and_unwrapped()
    {
        UiText text = Text("FIRST SECOND\nTHIRD", 1000, 100);
        float second = Font.MeasureWidth("SECOND", text.Settings), both = Font.MeasureWidth("FIRST SECOND", text.Settings);
        // At 1000 wide only the line break in the text splits it, so the height is that of two
        // lines.
        float line = text.PreferredHeight / 2f;
        Assert.Equal(both, text.PreferredWidth);
        Assert.Equal(both * 2f, Font.MeasureWidth("FIRST SECOND", text.Settings with { Size = 40 }), 2);

        text.Rect.SizeDelta = new Vector2(both + 0.1f, 100);
        Assert.Equal(line * 2f, text.PreferredHeight, 3);
        text.Rect.SizeDelta = new Vector2(both - 0.1f, 100);
        Assert.Equal(line * 3f, text.PreferredHeight, 3);
        // SECOND alone is now too wide and is broken within the word, which makes the fourth line.
        text.Rect.SizeDelta = new Vector2(second - 0.1f, 100);
        Assert.Equal(line * 4f, text.PreferredHeight, 3);
        // Doubled spacing counts for the three lines after the first: 1 + 3 * 2 = 7.
        text.LineSpacing = 2f;
        Assert.Equal(line * 7f, text.PreferredHeight, 3);
    }

    [Theory]
    [InlineData(400, 400)]
    [InlineData(150, 60)]
    [InlineData(90, 400)]
    [InlineData(10, 10)]
    public void Best_fit_is_the_largest_size_that_fits(float width, float height)
    {
        UiText text = Text("HOLD THE RIDGE UNTIL RELIEVED", width, height);
        (text.BestFit, text.BestFitMin, text.BestFitMax) = (true, 8, 60);
        int size = text.DrawnSize;
        Assert.InRange(size, 8, 60);
        // The ends of the range are exempt: 8 is kept even where it doesn't fit, and nothing above
        // 60 is tried.
        Assert.True(size == 8 || Fits(size), $"{size} does not fit");
        Assert.True(size == 60 || !Fits(size + 1), $"{size + 1} would fit too");

        bool Fits(int tried)
        {
            // Height alone isn't enough, since a word that is too wide can be broken and still fit
            // in height.
            TextSettings settings = text.Settings with { Size = tried };
            return Font.MeasureHeight(text.Text, settings, width) <= height
                && text.Text.Split(' ').All(word => Font.MeasureWidth(word, settings) <= width);
        }
    }
}
