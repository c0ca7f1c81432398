/*
 * Plays a short title animation in which each value on screen is worked out from one clock, _t.
 * Open sets the clock to zero and draws the first frame, and Update moves it on and redraws.
 * Running out of time, a tap, back and confirm all end in Finish, which closes the card and raises
 * Finished. Build must come before Open, because Animate works on the pieces it makes.
 */
namespace Drovnik;

/// <summary>The title card at the start of the game: the name slams onto a dark plate. It goes by itself, or when tapped.</summary>
public sealed class TitleSplash : ModalScreen
{
    /// <summary>
    /// The whole showing lasts 0.12 + 2 + 0.5 = 2.62 seconds; the slam runs within it, from the
    /// same start as the fade-in.
    /// </summary>
    private const float FadeIn = 0.12f, Hold = 2f, FadeOut = 0.5f, Slam = 0.16f, Length = FadeIn + Hold + FadeOut;
    private const float ShakeTime = 0.3f, NameHeight = 40f, BarWidth = 760f, BarThickness = 10f;
    /// <summary>A slow first frame doesn't skip the slam.</summary>
    private const float LongestStep = 0.1f;

    private static readonly Color PlateColor = new(0.03f, 0.035f, 0.025f), TableTint = new(0.45f, 0.45f, 0.42f, 0.55f);

    private UiGroup _group = null!;
    private UiRect _bar = null!;
    private UiText _name = null!;
    private float _t;
    /// <summary>
    /// True until the first Open, so a call to Finish before then raises nothing.
    /// </summary>
    private bool _done = true;

    /// <summary>Once after each opening.</summary>
    public event Action? Finished;

    public void Build()
    {
        BuildShell("TitleSplash", 400, 0f);
        UiImage plate = UIFactory.CreateImage(Root, "Plate", null, PlateColor);
        UIFactory.Stretch(plate.Rect);
        // The plate is a child of Root and goes behind its other children, or it would cover the
        // stage.
        plate.Owner.ToBack();
        if (UISkin.Backdrop is { } backdrop)
        {
            UiImage table = UIFactory.CreateImage(plate.Rect, "Table", backdrop, TableTint);
            table.Mode = ImageMode.Plain;
            table.Owner.Add<UiAspectCover>().Ratio = 16f / 9f;
            UIFactory.Stretch(UIFactory.CreateImage(plate.Rect, "Vignette", UISkin.Vignette, Color.White).Rect);
        }

        UiRect stage = UIFactory.CreateRect(Safe, "Stage");
        UIFactory.Anchor(stage, new(Anchors.Middle, 0f, 0f, 1100f, 320f));
        _group = stage.Owner.Add<UiGroup>();
        _bar = UIFactory.CreateImage(stage, "Accent", Button, UIFactory.Accent).Rect;
        // Starts with no width; Animate spreads it after the name lands.
        UIFactory.Anchor(_bar, new(Anchors.Middle, 0f, -46f, 0f, BarThickness));
        _name = UIFactory.CreateText(stage, "Name", "DROVNIK", 132, FontStyle.Normal, Theme.Ink, TextAlign.MiddleCenter);
        _name.Font = Loc.DisplayFont;
        UIFactory.Anchor(_name.Rect, new(Anchors.Middle, 0f, NameHeight, 1100f, 150f));
        UiText line = UIFactory.CreateText(stage, "Line", "", 26, FontStyle.Bold, UIFactory.Accent, TextAlign.MiddleCenter);
        UIFactory.Anchor(line.Rect, new(Anchors.Middle, 0f, -94f, 1100f, 40f));
        Kit.SetKey(line, "title.strap");
    }

    public override void Open()
    {
        base.Open();
        (_t, _done) = (0f, false);
        // Draws the state at time zero now, so the end of an earlier showing isn't seen before the
        // next Update.
        Animate();
        AudioDirector.CueFlat(SoundId.TitleImpact);
    }

    protected override void Update()
    {
        base.Update();
        if (!IsOpen || _done)
            return;
        // However long a frame took, it counts for 0.1 seconds at most, which is less than the
        // 0.16 of the slam.
        _t += MathF.Min(Time.UnscaledDelta, LongestStep);
        Animate();
        if (_t >= Length)
            Finish();
    }

    protected override void FreePointerUp(Vector2 screenPosition) => Finish();
    protected override void OnStepBack() => Finish();
    protected override void OnConfirm() => Finish();

    private void Finish()
    {
        if (_done)
            return;
        // Set before Close and the event, so a call to Finish from within either returns at once.
        // Listeners are told only after the card has closed.
        _done = true;
        Close();
        Finished?.Invoke();
    }

    private void Animate()
    {
        // One formula covers both hold and fade-out: at 1.12 seconds it gives 3, clamped to 1, and
        // at 2.37 it gives 0.5.
        _group.Alpha = Numbers.Clamp01(_t < FadeIn ? _t / FadeIn : 1f - (_t - FadeIn - Hold) / FadeOut);

        // The slam is split in two: falling goes from 1 to 0 in the first 0.16 seconds, and landed
        // counts the seconds after that.
        float falling = 1f - Numbers.Clamp01(_t / Slam), landed = MathF.Max(0f, _t - Slam);
        // The cube makes the name shrink fast and settle softly: 1.3 at the start, about 1.04
        // halfway, 1 on landing.
        _name.Rect.Scale = new Vector2(1f + 0.3f * falling * falling * falling);
        // The sine is 0 at the moment of landing, so the shake starts without a jump, and its
        // swing of up to 7 fades out within 0.3 seconds.
        float shake = 7f * MathF.Sin(62f * landed) * Numbers.Clamp01(1f - landed / ShakeTime);
        _name.Rect.Position = new Vector2(0f, NameHeight + shake);
        // The factor of 2 brings the bar to full width half a second after landing.
        _bar.SizeDelta = new Vector2(Numbers.SmoothStep(0f, BarWidth, 2f * landed), BarThickness);
    }
}
