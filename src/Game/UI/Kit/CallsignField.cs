/*
 * Edits one line of text between Begin and Finish, after Init has supplied the text and caret to
 * draw with. While Editing is set, Update takes in typed letters, then backspace, then enter or
 * escape. Finish closes the edit and raises either Submitted or Cancelled; being disabled in the
 * middle of an edit cancels it.
 */
using System.Text;

namespace Drovnik;

/// <summary>The line in which a player types a call sign: letters, backspace, enter and escape. Its owner keeps the result.</summary>
public sealed class CallsignField : Component
{
    private const int MaxLetters = 18, MaxLettersOnPhone = 14;
    private const float CaretShown = 0.55f, CaretGap = 4f, PlaceholderAlpha = 0.5f;

    private UiText _text = null!;
    private UiImage _caret = null!;
    private string _placeholder = "";
    private float _blink;

    /// <summary>With the text as typed; it is only shown in capitals.</summary>
    public event Action<string>? Submitted;
    public event Action? Cancelled;

    public bool Editing { get; private set; }
    public string Buffer { get; private set; } = "";

    public void Init(UiText text, UiImage caret)
    {
        (_text, _caret) = (text, caret);
        _caret.Enabled = false;
    }

    public void Begin(string? current, string? placeholder)
    {
        Editing = Input.WantsText = true;
        Buffer = current ?? "";
        _placeholder = placeholder ?? "";
        _blink = 0f;
        ShowText();
        ShowCaret();
    }

    /// <summary>As if the player had typed it and pressed enter.</summary>
    public void Type(string? text)
    {
        // Finish ignores the call when no edit is open, so without Begin this only changes Buffer
        // and raises nothing.
        Buffer = text ?? "";
        Finish(accept: true);
    }

    public void Finish(bool accept)
    {
        if (!Editing)
            return;
        // The state is cleared before the events are raised, so a handler may call Begin again
        // without having its new edit closed here.
        Editing = Input.WantsText = false;
        _caret.Enabled = false;
        if (accept)
            Submitted?.Invoke(Buffer);
        else
            Cancelled?.Invoke();
    }

    protected override void Update()
    {
        if (!Editing)
            return;
        _blink += Time.UnscaledDelta;
        string before = Buffer;
        if (Input.Text.Length > 0)
            Append(Input.Text);
        if (Input.WasPressed(Key.Backspace))
            RemoveLast();
        if (Buffer != before)
            ShowText();

        // Comes after the typed text, so letters arriving in the same frame as enter are submitted
        // with it.
        if (Input.WasPressed(Key.Enter) || Input.WasPressed(Key.KeypadEnter))
            Finish(accept: true);
        else if (Input.WasPressed(Key.Escape))
            Finish(accept: false);
        else
            ShowCaret();
    }

    protected override void OnDisabled() => Finish(accept: false);

    private void Append(string typed)
    {
        // Counted in runes, so a letter of two chars uses one place. A longer text given to Begin
        // is kept, but can't grow.
        int letters = Buffer.EnumerateRunes().Count(), most = Device.IsPhone ? MaxLettersOnPhone : MaxLetters;
        foreach (Rune letter in typed.EnumerateRunes())
        {
            if (Rune.IsControl(letter) || letters >= most)
                continue;
            Buffer += letter;
            letters++;
        }
    }

    /// <summary>A letter outside the basic plane takes two places in the string.</summary>
    private void RemoveLast()
    {
        // Decoding fails on an empty string, which stays as it is, and on half a surrogate pair,
        // which is removed as one char.
        if (Rune.DecodeLastFromUtf16(Buffer, out _, out int length) == System.Buffers.OperationStatus.Done)
            Buffer = Buffer[..^length];
        else if (Buffer.Length > 0)
            Buffer = Buffer[..^1];
    }

    private void ShowText()
    {
        bool empty = Buffer.Length == 0;
        Kit.SetRaw(_text, empty ? _placeholder : Buffer.ToUpperInvariant());
        _text.Color = _text.Color.WithAlpha(empty ? PlaceholderAlpha : 1f);
    }

    private void ShowCaret()
    {
        // Lit for the first 0.55 s of each second; Begin resets the count, so an edit starts with
        // the caret visible.
        _caret.Enabled = _blink % 1f < CaretShown;
        float end = MathF.Min(_text.PreferredWidth, _text.Rect.Size.X) + CaretGap;
        _caret.Rect.Position = new Vector2(Loc.Rtl ? -end : end, _caret.Rect.Position.Y);
    }
}
