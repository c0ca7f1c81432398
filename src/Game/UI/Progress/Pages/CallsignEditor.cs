/*
 * Shows the player's call sign on the dossier and lets one button both start an edit and save it.
 * A press while nothing is being typed hands the stored name to CallsignField; a press during
 * typing finishes the field with acceptance. The field reports back through Submitted or
 * Cancelled, and either one returns the button to its "hq.edit" caption. Accepted text goes to the
 * profile through the screen's Change.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>The player's call sign in his dossier, and the button by which he changes it.</summary>
internal sealed class CallsignEditor
{
    private static readonly Color NoneYet = new(0.45f, 0.38f, 0.26f);

    private readonly ProgressScreen _screen;
    private readonly UiText _callsign, _hint;
    private readonly CallsignField _field;
    private readonly TouchButton _edit;

    public CallsignEditor(ProgressScreen screen, UiRect dossier)
    {
        _screen = screen;
        Kit.Label(dossier, "CallsignLabel", "hq.callsign", 15, ProfilePage.PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 184, -26, 250, 24), heavy: true);
        _callsign = Title(dossier, "Callsign", 40, ProfilePage.PaperInk, TextAlign.MiddleLeft, new(Anchors.TopLeft, 184, -52, 252, 56));
        UiImage caret = Kit.Place(UIFactory.CreateImage(_callsign.Rect, "Caret", null, ProfilePage.PaperInk), new(Anchors.Left, 0, 0, 4, 40));
        _edit = Kit.Button(dossier, "Edit", "hq.edit", Kit.Tone.Ally, new(Anchors.TopLeft, 184, -114, 150, 52), 18, OnEditPressed);
        screen.AddTarget(_edit);
        _hint = Kit.Label(dossier, "Hint", "hq.callsign.hint", 14, ProfilePage.PaperFaint, TextAlign.MiddleLeft, new(Anchors.TopLeft, 344, -126, 210, 30));

        _field = _callsign.Owner.Add<CallsignField>();
        _field.Init(_callsign, caret);
        _field.Submitted += OnTyped;
        // Nothing is stored on a cancel, so the screen is asked to refresh instead of the hint
        // being changed.
        _field.Cancelled += () =>
        {
            Kit.Caption(_edit, "hq.edit");
            screen.RefreshIfOpen();
        };
    }

    public void Fill(Progression progress)
    {
        // A refresh can arrive in the middle of typing; writing the stored name then would
        // overwrite the text being edited.
        if (_field.Editing)
            return;
        Kit.SetRaw(_callsign, progress.DisplayName(Loc.Get("hq.callsign.none")));
        _callsign.Color = progress.HasCallsign ? ProfilePage.PaperInk : NoneYet;
    }

    private void OnEditPressed()
    {
        if (_field.Editing)
        {
            _field.Finish(accept: true);
            return;
        }
        if (_screen.Progress is not { } progress)
            return;
        Kit.Caption(_edit, "hq.save");
        Kit.SetKey(_hint, "hq.callsign.hint");
        // Fill may have left the paler NoneYet colour on the text, so typing starts by putting the
        // ink back.
        _callsign.Color = ProfilePage.PaperInk;
        _field.Begin(progress.State.Callsign, Loc.Get("hq.callsign.placeholder"));
    }

    private void OnTyped(string text)
    {
        Kit.Caption(_edit, "hq.edit");
        // The result of Change picks the hint: true says saved, false says too short.
        if (_screen.Progress != null)
            Kit.SetKey(_hint, _screen.Change(progress => progress.SetCallsign(text)) ? "hq.callsign.saved" : "hq.callsign.short");
    }
}
