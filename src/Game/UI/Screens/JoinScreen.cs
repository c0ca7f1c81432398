/*
 * Collects a six-digit code and turns it into a request to join an online room. Presses on the
 * drawn keypad, keys from the keyboard and characters from TypeForCapture all end in Type, which
 * rewrites the code and returns the screen to Typing. Submit switches to Searching and raises
 * JoinRequested; whoever handles that reports the outcome through SetState. SetState and Paint
 * derive the whole look from the code and the state, so Build has to run before Open or SetState.
 */
namespace Drovnik;

/// <summary>Six digits lead to an online room.</summary>
public sealed class JoinScreen : ModalScreen
{
    public enum State { Typing, Searching, NotFound, Full, NetworkError, Joined }

    private const int CodeLength = 6;
    private const float SpinnerDegreesPerSecond = 240f;

    /// <summary>
    /// Listed row by row, three to a row: BuildKeypad works out a key's place from its index, so a
    /// change of order moves the buttons.
    /// </summary>
    private static readonly string[] Keypad = ["1", "2", "3", "4", "5", "6", "7", "8", "9", KeypadKeys.Clear, "0", KeypadKeys.Delete];

    private readonly UiImage[] _boxes = new UiImage[CodeLength];
    private readonly UiText[] _digits = new UiText[CodeLength];
    private UiText _status = null!;
    private UiImage _spinner = null!;
    private TouchButton _join = null!, _back = null!;

    /// <summary>
    /// Holds 0 to 6 digits; its length is also the index of the next box to fill.
    /// </summary>
    private string _code = "";
    private State _state;
    private float _time;

    public event Action<string>? JoinRequested;
    public event Action? BackRequested;

    protected override bool UsesBackdrop => true;

    private bool HasFailed => _state is State.NotFound or State.Full or State.NetworkError;
    /// <summary>
    /// A failure leaves the code in place, so the same six digits can be sent again without
    /// retyping.
    /// </summary>
    private bool CanJoin => _code.Length == CodeLength && _state != State.Searching;

    // ---- building

    public void Build()
    {
        BuildShell("Join", 245, 0.85f);
        UiRect card = Kit.Card(Safe, "Card", new(Anchors.Middle, 0, 10, 1180, 640), Theme.Surface).Rect;
        Kit.Stripe(card, Theme.Ally, vertical: true, 6f);
        Kit.Label(card, "Title", "join.title", Theme.H1, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 40, -22, 600, 56), heavy: true);
        Kit.Label(card, "Hint", "join.hint", Theme.Body, Theme.InkDim, TextAlign.MiddleLeft, new(Anchors.TopLeft, 42, -78, 640, 30));
        BuildBoxes(Kit.Rect(card, "Code", new(Anchors.TopLeft, 0, 0, 716, 290)));

        // The pivot is in the middle so that it turns on the spot; -351 is the middle of the
        // status text beside it (-296 - 110 / 2).
        _spinner = Kit.Panel(card, "Spinner", Theme.Signal, UIIcons.Rotate, new(Anchors.TopLeft, 62, -351, 44, 44) { Pivot = Anchors.Middle });
        _status = Kit.Label(card, "Status", "join.status.typing", Theme.H3, Theme.InkDim, TextAlign.MiddleLeft,
            new(Anchors.TopLeft, 96, -296, 560, 110), heavy: true, wrap: true, fit: false);

        BuildKeypad(Kit.Rect(card, "Pad", new(Anchors.TopRight, 0, 0, 464, 460)));
        _join = Kit.Button(card, "Join", "join.join", Kit.Tone.Primary, new(Anchors.BottomRight, -40, 36, 380, 96), Theme.H1, Submit);
        Targets.Add(_join);
        _back = Kit.Button(card, "Back", "ui.back", Kit.Tone.Secondary, new(Anchors.BottomLeft, 40, 36, 220, 72), Theme.H3,
            () => BackRequested?.Invoke());
        Targets.Add(_back);
        // Needs the boxes, the join button and the spinner, so it comes last; it disables joining
        // and hides the spinner from the start.
        Paint();
    }

    private void BuildBoxes(UiRect group)
    {
        for (int i = 0; i < CodeLength; i++)
        {
            // Boxes of 92 stand 104 apart, and the second three move another 24 to split the code
            // into halves: box 2 starts at 248, box 3 at 376. The last ends at 676, which leaves
            // the same 40 on both sides of the 716 wide group.
            float x = 40 + 104 * i + (i < CodeLength / 2 ? 0 : 24);
            _boxes[i] = Kit.Ltr(Kit.Card(group, $"Box{i}", new(Anchors.TopLeft, x, -150, 92, 120), Theme.SurfaceSunken));
            _digits[i] = Kit.Raw(_boxes[i].Rect, "D", "", 72, Theme.Signal, TextAlign.MiddleCenter, heavy: true);
        }
    }

    private void BuildKeypad(UiRect group)
    {
        for (int i = 0; i < Keypad.Length; i++)
        {
            // Declared inside the loop, so each button's handler keeps its own key. A digit is its
            // own caption.
            string key = Keypad[i], caption = key switch { KeypadKeys.Clear => "join.clear", KeypadKeys.Delete => "join.del", _ => key };
            // Offsets count from the right edge, hence 2 - i % 3. "0" has index 10, which is
            // column 1 of row 3: -172 across and -352 down.
            TouchButton button = Kit.Button(group, "Key" + key, caption, Kit.Tone.Secondary,
                new(Anchors.TopRight, -40 - 132 * (2 - i % 3), -40 - 104 * (i / 3), 120, 92), Theme.H1, () => Type(key));
            Kit.Ltr(button.Rect);
            Targets.Add(button);
        }
    }

    // ---- the way to a room

    public override void Open()
    {
        base.Open();
        // Emptied before SetState, which passes the code to the status text and paints the boxes
        // from it.
        _code = "";
        SetState(State.Typing);
    }

    /// <param name="detail">What the network said.</param>
    public void SetState(State state, string? detail = null)
    {
        // Stored first, because HasFailed and Paint below read it.
        _state = state;
        (string key, Color colour) = state switch
        {
            State.Searching => ("join.status.searching", Theme.Signal),
            State.NotFound => ("join.status.notfound", Theme.Bad),
            State.Full => ("join.status.full", Theme.Bad),
            State.NetworkError => (string.IsNullOrEmpty(detail) ? "join.status.error" : "join.status.error.detail", Theme.Bad),
            State.Joined => ("join.status.joined", Theme.Good),
            _ => ("join.status.typing", Theme.InkDim),
        };
        Kit.SetKey(_status, key, state == State.NetworkError ? Names.Status(detail) : _code);
        _status.Color = colour;
        // Sounds on each call that reports a failure, even if the state was the same before.
        if (HasFailed)
            AudioDirector.CueFlat(SoundId.UiError);
        Paint();
    }

    /// <summary>Types a digit and nothing else.</summary>
    public void TypeForCapture(char character)
    {
        // Digits of other scripts are dropped too, since only 0 to 9 pass.
        if (char.IsAsciiDigit(character))
            Type(character.ToString());
    }

    private void Type(string key)
    {
        // The code must stay as it was sent while the search runs. KeypadKeys.Read can also
        // deliver a period, which has no meaning here.
        if (_state == State.Searching || key == KeypadKeys.Period)
            return;
        // The order of the cases matters: Clear and Delete come before the check for a failure.
        // After "123456" has failed, Delete leaves "12345" to correct, while 7 starts again with
        // "7". A seventh digit changes nothing.
        _code = key switch
        {
            KeypadKeys.Clear => "",
            KeypadKeys.Delete => _code.Length == 0 ? "" : _code[..^1],
            _ when HasFailed => key, // a new code, not more of the wrong one
            _ => _code.Length < CodeLength ? _code + key : _code,
        };
        // This ends a failure, so it may only follow the switch above, which still asks HasFailed.
        SetState(State.Typing);
    }

    protected override void OnStepBack() => _back.Click();
    protected override void OnConfirm() => Submit();

    private void Submit()
    {
        // OnConfirm gets here without the button, so the length and the state are checked again.
        if (!CanJoin)
        {
            AudioDirector.CueFlat(SoundId.UiError);
            return;
        }
        // Set before the event: a handler that answers at once with a failure would otherwise be
        // overwritten by Searching.
        SetState(State.Searching);
        JoinRequested?.Invoke(_code);
    }

    private void Paint()
    {
        for (int i = 0; i < CodeLength; i++)
        {
            Kit.SetRaw(_digits[i], i < _code.Length ? _code[i].ToString() : "");
            // A failure tints all the boxes. While typing, the next empty one is lit: after "123"
            // that is box 3, and after six digits none.
            _boxes[i].Color = HasFailed ? Theme.Bad.WithAlpha(0.18f)
                : _state == State.Typing && i == _code.Length ? Theme.Signal.WithAlpha(0.22f) : Theme.SurfaceSunken;
        }
        Kit.Enable(_join, CanJoin, Kit.Tone.Primary);
        _spinner.Owner.Active = _state == State.Searching;
    }

    protected override void Update()
    {
        base.Update();
        if (!IsOpen)
            return;
        // Unscaled, so the spinner turns even while game time stands still; 240 degrees a second
        // make one turn in 1.5 seconds.
        _time += Time.UnscaledDelta;
        _spinner.Rect.Turn = -SpinnerDegreesPerSecond * _time;
        // Reached only while the screen is open, so keys pressed elsewhere don't change the code.
        KeypadKeys.Read(Type);
    }
}
