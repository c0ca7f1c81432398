/*
 * Makes one button per option and reports a click by its index through the callback. A click
 * doesn't move the mark by itself: the owner calls Choose with the option now in force, and
 * Caption after a change of language.
 */
namespace Drovnik;

/// <summary>Buttons of which one is on: the chosen option. The captions are names, asked for anew in another language.</summary>
internal sealed class OptionRow
{
    public static readonly Color Face = new(0.13f, 0.165f, 0.215f), Shadow = new(0.05f, 0.065f, 0.085f);

    private readonly TouchButton[] _buttons;
    private readonly Func<int, string> _caption;

    /// <param name="placeOf">As laid out for English.</param>
    public OptionRow(UiRect parent, string name, Sprite plate, int count, int fontSize, Func<int, Spot> placeOf, Func<int, string> caption,
        Action<int> chosen)
    {
        _caption = caption;
        _buttons = new TouchButton[count];
        for (int i = 0; i < count; i++)
        {
            // Each handler needs its own copy. The loop variable is shared by all the lambdas and
            // would equal count by the time of a click.
            int option = i;
            _buttons[i] = new TouchButton(parent, name + i, "", plate, fontSize, placeOf(i), Face, Shadow, UIFactory.TextPrimary);
            Kit.Place(_buttons[i].Rect, placeOf(i));
            _buttons[i].Clicked += () => chosen(option);
        }
        Caption();
    }

    public IEnumerable<TouchButton> Buttons => _buttons;

    /// <summary>
    /// Exactly one button is on for an index in range; any other index, such as -1, turns them all
    /// off.
    /// </summary>
    public void Choose(int option)
    {
        for (int i = 0; i < _buttons.Length; i++)
            _buttons[i].SetOn(i == option);
    }

    public void Caption()
    {
        for (int i = 0; i < _buttons.Length; i++)
            Kit.CaptionRaw(_buttons[i], _caption(i));
    }
}
