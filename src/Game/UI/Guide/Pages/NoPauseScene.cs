/*
 * Makes two points side by side: a pause sign that gets struck out, and a running battle in which
 * one of three players leaves while that player's tanks remain. Build sets the sign on the left
 * and a clipped frame with the skirmish, the player icons and the two jade tanks on the right.
 * Pose runs the skirmish for the whole loop, untouched by the strike, and greys the jade icon
 * without changing the jade tanks.
 */
namespace Drovnik;

/// <summary>A battle with friends never pauses, and the army of a player who leaves stays.</summary>
public sealed class NoPauseScene : GuideScene
{
    private static readonly Vector2 PauseAt = new(-520f, 30f);
    private static readonly Color Out = new(0.3f, 0.32f, 0.35f);
    /// <summary>
    /// Jade must stay last: Pose greys _people[2], and the cross is placed over the third icon.
    /// </summary>
    private static readonly Team[] Players = [Team.Player, Team.Enemy, Team.Jade];

    private readonly UiImage[] _people = new UiImage[3], _jade = new UiImage[2];
    private GuideMini.Skirmish _fight = null!;
    private UiImage _slash = null!, _pause = null!, _gone = null!, _stayRing = null!;
    private UiGroup _stays = null!;

    public NoPauseScene() : base(GuideScreen.VictoryChapter, "المعركة مع أصحابك ما بتوقف", "واللي بيطلع  ·  جيشه بضل على الخريطة",
        "A BATTLE WITH FRIENDS NEVER PAUSES", "IF SOMEONE LEAVES, THE ARMY STAYS ON THE MAP") => Period = 6.6f;

    protected override void Build()
    {
        Color jade = UIFactory.TeamColour(Team.Jade);
        Kit.Image(Page, "PauseDisc", GuideArt.Disc, new Color(0.11f, 0.14f, 0.19f), PauseAt, new(250f));
        _pause = Kit.Image(Page, "Pause", GuideArt.Pause, UIFactory.TextPrimary, PauseAt, new(190f));
        _slash = Kit.Image(Page, "Slash", Kit.Card, UIFactory.HostileRed, PauseAt, new(250f, 20f));
        _slash.Rect.Turn = -45f;
        Kit.Tag(Page, "ما في إيقاف", UIFactory.HostileRed, UIFactory.TextPrimary, new(-520f, -140f), 200f, 22);

        UiRect frame = Kit.Image(Page, "Frame", Kit.Panel, GuideKit.PanelFill, new(190f, -10f), new(860f, 470f)).Rect;
        // Clips what is placed in the frame, so the units of the skirmish don't spill over the
        // page.
        frame.Owner.Add<UiClip>();
        _fight = new GuideMini.Skirmish(Kit, frame, new(840f, 450f));
        _stayRing = Kit.Image(frame, "StayRing", GuideArt.Ring, jade, new(0f, -130f), new(300f, 130f));
        // Created at the centre; Pose gives them their places, one on each side of the ring's
        // middle.
        for (int tank = 0; tank < _jade.Length; tank++)
            _jade[tank] = Kit.Unit(frame, UnitKind.Vanguard, Team.Jade, Vector2.Zero, 120f);
        _stays = Kit.Tag(frame, "جيشه لسا هون", jade, UIFactory.TextPrimary, new(0f, -40f), 200f, 20);
        Kit.Image(frame, "Players", Kit.Card, new Color(0.05f, 0.07f, 0.09f, 0.85f), new(0f, 190f), new(300f, 64f));
        // Icons run from right to left at x 90, 0 and -90. The cross below uses -90 directly, so a
        // change of spacing must be made there too.
        for (int player = 0; player < Players.Length; player++)
            _people[player] = Kit.Image(frame, "Person", GuideArt.Person, UIFactory.TeamColour(Players[player]), new(90f - 90f * player, 190f), new(50f));
        _gone = Kit.Image(frame, "Gone", UIIcons.Cancel, UIFactory.HostileRed, new(-90f, 190f), new(42f));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        _fight.Pose(time);
        float struck = Anim.Smooth(Anim.Seg(time, 0.4f, 0.9f));
        // The bar is turned by 45 degrees once, in Build, and only its length grows here, from 0.4
        // to 0.9 seconds. At zero length it is switched off.
        _slash.Rect.SizeDelta = new(250f * struck, 20f);
        _slash.Enabled = struck > 0f;
        GuideKit.Fade(_pause, 0.6f + 0.4f * Anim.Beat(time, 1.4f, 0f));

        // Drives both the greying of the icon and the cross over it, so the two finish together at
        // 2.8, just before the tag and the ring point to the army at 3.
        float left = Anim.Seg(time, 2.4f, 2.8f);
        _people[2].Color = Color.Lerp(UIFactory.TeamColour(Team.Jade), Out, left);
        GuideKit.Scale(_gone, Anim.Back(left));
        _stays.Alpha = Anim.Window(time, 3f, 6.2f, 0.25f);
        float pulse = Anim.Part(1.2f * time);
        // Held at scale 0 until 3 seconds, because the pulse runs from the start of the loop.
        // After that it grows from 0.7 to 1.2 every 0.83 seconds.
        GuideKit.Scale(_stayRing, time > 3f ? 0.7f + 0.5f * pulse : 0f);
        GuideKit.Fade(_stayRing, 1f - pulse);
        // A sway of 4 units, with the second tank one radian behind in phase, keeps the army
        // looking alive after its player has gone.
        GuideKit.Place(_jade[0], new(-60f + 4f * MathF.Sin(time), -140f));
        GuideKit.Place(_jade[1], new(70f + 4f * MathF.Sin(time + 1f), -150f));
    }
}
