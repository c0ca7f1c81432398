/*
 * Shows the search for an opponent as a small state machine over Beat. The Show methods set the
 * beat from outside, and Update then animates the current one each frame while the screen is open.
 * Found passes into Countdown by itself after FoundSeconds, and Countdown ends in Done, where
 * CountdownFinished is raised. SetBeat stamps _beatAt, from which the slide and the count take
 * their elapsed time, so a beat entered any other way keeps the old clock.
 */
namespace Drovnik;

/// <summary>The search for an opponent, and the countdown once one is found.</summary>
public sealed partial class MatchmakingScreen : ModalScreen
{
    public enum Beat { Searching, Found, Countdown, Failed, Done }

    private const float FoundSeconds = 2.6f, SlideSeconds = 0.35f;
    private const int CountFrom = 3;
    private const float RingsPerSecond = 0.55f;

    private double _beatAt, _searchStarted;
    private float _time;
    /// <summary>
    /// Both hold what was last written to the screen, so that text and sound change once per value
    /// and not once per frame. Minus one stands for nothing written yet.
    /// </summary>
    private int _lastCount, _lastSecond;

    public event Action? CancelRequested;
    public event Action? RetryRequested;
    public event Action? CountdownFinished;

    public Beat Current { get; private set; }

    protected override bool UsesBackdrop => true;

    /// <param name="startedAt">In unscaled seconds.</param>
    public void ShowSearching(float startedAt)
    {
        (_searchStarted, _lastSecond) = (startedAt, -1);
        SetBeat(Beat.Searching);
    }

    public void SetStatus(string key) => Kit.SetKey(_status, key);

    public void ShowFound(MatchSlot me, MatchSlot them)
    {
        SetOpponents(me, them);
        SetBeat(Beat.Found);
        AudioDirector.CueFlat(SoundId.MatchFound);
    }

    /// <summary>Their armies may become known only while the two are shown.</summary>
    public void SetOpponents(MatchSlot me, MatchSlot them)
    {
        _you.Show(me);
        _them.Show(them);
    }

    /// <param name="reason">A status line of the network.</param>
    public void ShowFailed(string? reason)
    {
        Kit.SetRaw(_failReason, Names.Status(reason));
        SetBeat(Beat.Failed);
        AudioDirector.CueFlat(SoundId.UiError);
    }

    /// <summary>
    /// Switches the three groups so that one at a time is visible, and restarts the beat's clock.
    /// Resetting _lastCount makes the first number of a new countdown count as a change.
    /// </summary>
    private void SetBeat(Beat beat)
    {
        (Current, _beatAt, _lastCount) = (beat, Time.UnscaledNow, -1);
        _searchGroup.Owner.Active = beat == Beat.Searching;
        _foundGroup.Owner.Active = beat is Beat.Found or Beat.Countdown or Beat.Done;
        _failGroup.Owner.Active = beat == Beat.Failed;
        Kit.SetRaw(_count, "");
        // Puts both cards at their starting place at once; otherwise they would stand where the
        // last slide left them until the next Update.
        if (beat == Beat.Found)
            SlideIn(0f);
    }

    // Only what is shown can be clicked.
    protected override void OnStepBack()
    {
        _cancel.Click();
        _back.Click();
    }

    protected override void OnConfirm() => _retry.Click();

    // ---- frame by frame

    protected override void Update()
    {
        base.Update();
        if (!IsOpen)
            return;
        _time += Time.UnscaledDelta;
        float elapsed = (float)(Time.UnscaledNow - _beatAt);
        switch (Current)
        {
            case Beat.Searching:
                Sweep();
                break;
            case Beat.Found:
                SlideIn(elapsed);
                if (elapsed >= FoundSeconds)
                    SetBeat(Beat.Countdown);
                break;
            case Beat.Countdown:
                Count(elapsed);
                break;
        }
    }

    /// <summary>Rings grow out of the radar and fade, one after the other.</summary>
    private void Sweep()
    {
        for (int i = 0; i < _rings.Length; i++)
        {
            // Each ring runs the same cycle, shifted by its share of a turn. With 4 rings and
            // _time at 1, ring 1 has (0.25 + 0.55) % 1 = 0.8, which gives scale 2.2 and alpha
            // 0.08.
            float phase = (i / (float)_rings.Length + RingsPerSecond * _time) % 1f;
            _rings[i].Rect.Scale = new Vector2(0.6f + 2f * phase);
            _rings[i].Color = Theme.Signal.WithAlpha(0.4f * (1f - phase));
        }
        _core.Rect.Scale = new Vector2(1f + 0.05f * MathF.Sin(4f * _time));

        int second = Math.Max(0, (int)(Time.UnscaledNow - _searchStarted));
        if (second == _lastSecond)
            return;
        _lastSecond = second;
        Kit.SetRaw(_elapsed, $"{second / 60}:{second % 60:00}");
    }

    private void SlideIn(float elapsed)
    {
        // Fast at first, then slowing down: halfway through SlideSeconds rest is 0.5 and arrived
        // 0.75, so the VS has shrunk from 2.2 to 1.3. The clamp holds the end position for the
        // remainder of the beat.
        float rest = 1f - Numbers.Clamp01(elapsed / SlideSeconds), arrived = 1f - rest * rest;
        _you.Slide(arrived);
        _them.Slide(arrived);
        _vs.Rect.Scale = new Vector2(2.2f - 1.2f * arrived);
    }

    private void Count(float elapsed)
    {
        // Elapsed 0.4 gives 3, 2.9 gives 1, 3.2 gives 0 for the battle word, and 4.0 gives -1,
        // which ends the count. A long frame may skip numbers but still ends it.
        int left = CountFrom - (int)elapsed;
        if (left != _lastCount && !ShowCount(left))
            return;
        _count.Rect.Scale = new Vector2(1.5f - 0.5f * Numbers.Clamp01(4f * (elapsed % 1f)));
        _count.Color = left == 0 ? Theme.Signal : Theme.Ink;
    }

    /// <summary>False when the count is over.</summary>
    private bool ShowCount(int left)
    {
        _lastCount = left;
        if (left < 0)
        {
            // Set directly and before the event: the found group stays visible, Update has no case
            // for Done and so can't raise the event again, and a handler that starts another beat
            // isn't overwritten.
            Current = Beat.Done;
            CountdownFinished?.Invoke();
            return false;
        }
        if (left > 0)
            Kit.SetRaw(_count, left.ToString());
        else
            Kit.SetKey(_count, "mm.battle");
        AudioDirector.CueFlat(left > 0 ? SoundId.CountdownTick : SoundId.CountdownGo);
        return true;
    }
}
