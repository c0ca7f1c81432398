namespace Drovnik;

/// <summary>A factory stands still until a power plant is built.</summary>
public sealed class PowerScene : GuideScene
{
    /// <summary>
    /// Both widths are those of a full bar and leave a margin on its background: 180 - 2 * 2 = 176
    /// for the power bar, 240 - 2 * 4 = 232 for the line.
    /// </summary>
    private const float PoweredAfter = 2.6f, PowerWidth = 176f, LineWidth = 232f;

    private static readonly Vector2 Plant = new(-340f, 10f), Factory = new(320f, 20f);
    private static readonly Color StoppedLine = new(0.45f, 0.45f, 0.48f);

    private readonly UiImage[] _sparks = new UiImage[8];
    private UiText _power = null!, _lowPower = null!;
    private UiImage _powerBar = null!, _plant = null!, _plantFlash = null!, _line = null!, _tank = null!;
    private UiGroup _stopped = null!, _running = null!;

    public PowerScene() : base(GuideScreen.BaseChapter, "أول إشي: محطة كهرباء", "بدون كهرباء المصانع والدفاعات بتوقف",
        "FIRST OF ALL: A POWER PLANT", "WITHOUT POWER, FACTORIES AND DEFENCES STOP") => Period = 6.8f;

    protected override void Build()
    {
        UiRect field = Kit.Field(Page, Vector2.Zero, new Vector2(1380f, 470f));
        Kit.Image(Page, "PowerPanel", Kit.Card, new Color(0.08f, 0.1f, 0.14f, 0.94f), new Vector2(0f, 186f), new Vector2(420f, 70f));
        Kit.Image(Page, "Bolt", UIIcons.Power, UIFactory.Accent, new Vector2(-170f, 186f), new Vector2(38f));
        _power = GuideMeters.Figures(Kit, Page, "6 / 2", 30, UIFactory.HostileRed, -140f, 188f, 150f);
        Kit.Image(Page, "PowerBack", Kit.Card, new Color(0.03f, 0.04f, 0.06f), new Vector2(90f, 186f), new Vector2(180f, 16f));
        _powerBar = GuideMeters.Bar(Kit, Page, "PowerBar", UIFactory.HostileRed, new Vector2(2f, 186f), new Vector2(PowerWidth, 10f));

        _plantFlash = Kit.Image(field, "PlantFlash", GuideArt.Glow, Color.White, Plant, new Vector2(320f));
        _plant = Kit.Building(field, BuildingKind.PowerPlant, Plant, 230f, Team.Player);
        _plant.Mode = ImageMode.FillVertical;
        for (int spark = 0; spark < _sparks.Length; spark++)
            _sparks[spark] = Kit.Image(field, "Spark", GuideArt.Glow, UIFactory.Accent, Plant, new Vector2(26f));
        _tank = Kit.Unit(field, UnitKind.Vanguard, Team.Player, Factory, 120f); // behind the factory, out of which it drives
        Kit.Building(field, BuildingKind.WarFactory, Factory, 250f, Team.Player);
        Kit.Image(field, "LineBack", Kit.Card, new Color(0.05f, 0.06f, 0.08f, 0.9f), Factory + new Vector2(0f, -130f), new Vector2(240f, 18f));
        // The bar is placed by its left end, so half of the full width is taken off to centre it:
        // 320 - 116 = 204.
        _line = GuideMeters.Bar(Kit, field, "Line", UIFactory.SelectionGreen, Factory + new Vector2(-LineWidth / 2f, -130f), new Vector2(LineWidth, 10f));
        _lowPower = Kit.Latin(field, "LOW POWER", 20, UIFactory.HostileRed, Factory + new Vector2(0f, -164f), new Vector2(240f, 28f));
        _stopped = Kit.Tag(field, "واقف", UIFactory.HostileRed, UIFactory.TextPrimary, Factory + new Vector2(0f, 140f), 120f, 22);
        _running = Kit.Tag(field, "شغال", UIFactory.SelectionGreen, GuideKit.Ink, Factory + new Vector2(0f, 140f), 120f, 22);
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        bool powered = time > PoweredAfter;
        _plant.Fill = Anim.Seg(time, 1.4f, 2.5f);
        _plant.Enabled = _plant.Fill > 0f;
        float flash = Anim.Seg(time, 2.5f, 3f);
        // Before 2.5 the share is 0 and the formula alone would give the full 0.7 of glow, so the
        // range test keeps the flash dark until the plant stands.
        GuideKit.Fade(_plantFlash, flash is > 0f and < 1f ? 0.7f * (1f - flash) : 0f);

        _power.Text = powered ? "6 / 12" : "6 / 2";
        _power.Color = powered ? UIFactory.TextPrimary : UIFactory.HostileRed;
        _powerBar.Color = powered ? UIFactory.SelectionGreen : UIFactory.HostileRed;
        GuideMeters.Grow(_powerBar, powered ? PowerWidth : 0.33f * PowerWidth);
        _line.Color = powered ? UIFactory.SelectionGreen : StoppedLine;
        // Without power the line stands at 0.35 * 232 = 81.2; with it, the remaining 65 percent
        // fill between 2.8 and 5.
        GuideMeters.Grow(_line, LineWidth * (0.35f + 0.65f * (powered ? Anim.Seg(time, 2.8f, 5f) : 0f)));
        _lowPower.Enabled = !powered && Anim.Part(2f * time) > 0.35f;
        _stopped.Alpha = powered ? 0f : 1f;
        _running.Alpha = powered ? 1f : 0f;

        for (int spark = 0; spark < _sparks.Length; spark++)
        {
            float way = Anim.Part(0.7f * time + spark / (float)_sparks.Length), arc = MathF.Sin(MathF.PI * way);
            GuideKit.Place(_sparks[spark], Anim.Lerp(Plant + new Vector2(90f, 10f), Factory + new Vector2(-110f, 10f), way) + new Vector2(0f, 60f * arc));
            // The arc is 0 at both ends of the way, so a spark is invisible while it jumps from
            // the factory back to the plant.
            GuideKit.Fade(_sparks[spark], powered ? arc : 0f);
        }

        float driven = Anim.Smooth(Anim.Seg(time, 5.1f, 6f));
        GuideKit.Place(_tank, Anim.Lerp(Factory + new Vector2(0f, -20f), Factory + new Vector2(240f, -70f), driven));
        // The tank appears at once instead of fading in, because it's still behind the factory
        // when it starts to move.
        GuideKit.Fade(_tank, driven > 0f ? 1f : 0f);
    }
}
