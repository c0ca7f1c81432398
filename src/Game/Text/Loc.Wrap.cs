using System.Text;

namespace Drovnik;

public static partial class Loc
{
    /// <summary>
    /// Breaks a text into lines that fit the width once they are drawn. Needed where words are turned round for drawing:
    /// the canvas would break the turned line at its wrong end. A word wider than the line stays whole.
    /// </summary>
    public static string Wrap(string? logical, UiText? text, float width)
    {
        if (width <= 1f || string.IsNullOrEmpty(logical) || text == null)
            return logical ?? "";
        TextSettings settings = text.Settings with { Wrap = false };
        StringBuilder wrapped = new(logical.Length + 8);
        foreach (string paragraph in logical.Split('\n'))
        {
            if (wrapped.Length > 0)
                wrapped.Append('\n');
            WrapParagraph(paragraph, settings, width, wrapped);
        }
        return wrapped.ToString();
    }

    private static void WrapParagraph(string paragraph, in TextSettings settings, float width, StringBuilder wrapped)
    {
        string line = "";
        foreach (string word in paragraph.Split(' '))
        {
            string longer = line.Length == 0 ? word : line + " " + word;
            if (line.Length > 0 && Drovnik.Engine.Font.MeasureWidth(Render(longer), settings) > width)
            {
                wrapped.Append(line).Append('\n');
                longer = word;
            }
            line = longer;
        }
        wrapped.Append(line);
    }
}
