namespace Drovnik;

/// <summary>The keyboard types on a screen's keypad, with the row of digits and with its own keypad.</summary>
internal static class KeypadKeys
{
    public const string Delete = "DEL", Clear = "CLR", Period = ".";

    private static readonly string[] Digits = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];

    /// <summary>Types what was pressed in this frame, unless a text field has the keyboard.</summary>
    public static void Read(Action<string> type)
    {
        if (Input.WantsText)
            return;
        for (int i = 0; i < Input.KeysInOrder.Count; i++)
            if (On(Input.KeysInOrder[i]) is { } key)
                type(key);
    }

    private static string? On(Key key) => key switch
    {
        >= Key.Digit0 and <= Key.Digit9 => Digits[key - Key.Digit0],
        >= Key.Keypad0 and <= Key.Keypad9 => Digits[key - Key.Keypad0],
        Key.Period or Key.KeypadPeriod => Period,
        Key.Backspace => Delete,
        _ => null,
    };
}
