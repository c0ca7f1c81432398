namespace Drovnik;

/// <summary>The keyboard types on a screen's keypad, with the row of digits and with its own keypad.</summary>
internal static class KeypadKeys
{
    public const string Delete = "DEL", Clear = "CLR", Period = ".";

    public static readonly string[] Digits = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];

    /// <summary>Types what was pressed in this frame, unless a text field has the keyboard.</summary>
    public static void Read(Action<string> type)
    {
        if (Input.WantsText)
            return;
        for (int digit = 0; digit < Digits.Length; digit++)
            if (Input.WasPressed((Key)((int)Key.Digit0 + digit)) || Input.WasPressed((Key)((int)Key.Keypad0 + digit)))
                type(Digits[digit]);
        if (Input.WasPressed(Key.Period) || Input.WasPressed(Key.KeypadPeriod))
            type(Period);
        if (Input.WasPressed(Key.Backspace))
            type(Delete);
    }
}
