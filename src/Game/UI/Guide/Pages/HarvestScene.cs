/*
 * Acts out one full haul and the start of a second: select the truck, order it to the ore, load,
 * return, get paid, set off again. Build places the depot, ore, truck, wallet and the pointer's
 * script. Pose gets the truck's position from TruckAt and hangs the ring, the cargo bar and the
 * label on it, then leaves the ore, the chips and the order marks to PoseOre. The time constants
 * are the shared timeline: they must stay in rising order, and the pointer, the movement and the
 * wallet all rely on them.
 */
namespace Drovnik;

/// <summary>A truck that was sent to the ore once goes on hauling it by itself.</summary>
public sealed class HarvestScene : GuideScene
{
    private const float TruckTap = 0.6f, OreTap = 1.4f, LoadFrom = 3.3f, LoadTo = 4.7f, Paid = 6.7f, AgainFrom = 7f;
    private const float CargoWidth = 88f;

    private static readonly Vector2 Depot = new(-440f, 20f), Bay = new(-260f, -80f), Ore = new(420f, 40f), Dig = new(250f, -30f);
    /// <summary>
    /// The steps of the wallet as finished text. Entry 0 is the sum before the delivery, and the
    /// last one is higher by the 500 that the payout shows.
    /// </summary>
    private static readonly string[] Wallet = ["4,000", "4,100", "4,200", "4,300", "4,400", "4,500"];
    private static readonly (Vector2 Offset, float Size)[] Clusters =
        [(new(0f, 0f), 120f), (new(-80f, -40f), 84f), (new(70f, -50f), 90f), (new(-40f, 70f), 76f), (new(90f, 50f), 70f)];

    private readonly UiImage[] _crystals = new UiImage[Clusters.Length], _chips = new UiImage[3];
    private UiImage _truck = null!, _ring = null!, _cargo = null!, _cargoBack = null!, _orderRing = null!;
    private UiGroup _payout = null!, _order = null!, _byItself = null!;
    private UiText _credits = null!;
    private Pointer _hand = null!;

    public HarvestScene() : base(GuideScreen.BaseChapter, "الشاحنة بتجيب الخام  ·  والخام فلوس", "اختار الشاحنة واضغط على الخام  ·  بتضل تروح وترجع لحالها",
        "THE COLLECTOR BRINGS ORE  ·  ORE IS MONEY", "SELECT IT AND CLICK THE ORE  ·  IT KEEPS HAULING BY ITSELF") => Period = 8.8f;

    protected override void Build()
    {
        UiRect field = Kit.Field(Page, Vector2.Zero, new Vector2(1380f, 470f));
        Kit.Building(field, BuildingKind.SupplyDepot, Depot, 250f, Team.Player);
        Kit.Image(field, "Bed", GuideArt.Glow, new Color(0.42f, 0.38f, 0.3f), Ore, new Vector2(360f, 260f));
        for (int i = 0; i < _crystals.Length; i++)
            _crystals[i] = Kit.Ore(field, Ore + Clusters[i].Offset, 1.3f * Clusters[i].Size);
        _orderRing = Kit.Image(field, "Order", GuideArt.Ring, UIFactory.Accent, Ore, new Vector2(300f, 170f));
        for (int i = 0; i < _chips.Length; i++)
            _chips[i] = Kit.Image(field, "Chip", GuideArt.Glow, UIFactory.Accent, Ore, new Vector2(22f));
        _ring = Kit.Image(field, "Ring", GuideArt.Ring, UIFactory.SelectionGreen, Bay, new Vector2(170f, 76f));
        _truck = Kit.Unit(field, UnitKind.Collector, Team.Player, Bay, 140f);
        _cargoBack = Kit.Image(field, "CargoBack", Kit.Card, new Color(0.05f, 0.06f, 0.08f, 0.9f), Bay, new Vector2(94f, 14f));
        _cargo = GuideMeters.Bar(Kit, field, "Cargo", UIFactory.Accent, Bay, new Vector2(CargoWidth, 8f));

        Kit.Image(Page, "Wallet", Kit.Card, new Color(0.08f, 0.1f, 0.14f, 0.94f), new Vector2(520f, 190f), new Vector2(250f, 64f));
        Kit.Image(Page, "Coin", UIIcons.Credits, UIFactory.Accent, new Vector2(440f, 190f), new Vector2(34f));
        _credits = GuideMeters.Figures(Kit, Page, Wallet[0], 32, UIFactory.Accent, 464f, 190f, 160f);
        _payout = Kit.Payout(field, "+500", 44);
        _order = Kit.Tag(field, "أمر دائم", UIFactory.Accent, GuideKit.InkOnAccent, Ore + new Vector2(20f, -170f), 150f, 20);
        _byItself = Kit.Tag(field, "لحالها", UIFactory.SelectionGreen, GuideKit.Ink, Vector2.Zero, 110f, 20);

        Vector2 aside = new(12f, -6f);
        _hand = Kit.Pointer(Page, 140f)
            .From(0f, Bay + new Vector2(150f, -200f)).Move(0.4f, Bay + aside).Tap(TruckTap, Bay)
            .Move(1.2f, Ore + aside).Tap(OreTap, Ore)
            .Move(2f, Ore + new Vector2(160f, -170f)).Leave(2.5f, Ore + new Vector2(280f, -300f));
    }

    public override void Pose(float time)
    {
        // The period ends with the truck on its second trip, and the fade hides its jump back to
        // the bay.
        FadeLoop(time, 0.3f);
        Vector2 truck = TruckAt(time);
        GuideKit.Place(_truck, truck);
        // Mirrors the truck from the end of loading until it leaves again, so it also stays turned
        // while it unloads at the bay.
        _truck.Rect.Scale = new Vector2(time is >= LoadTo and < AgainFrom ? -1f : 1f, 1f);
        GuideKit.Place(_ring, truck + new Vector2(0f, -40f));
        GuideKit.Scale(_ring, Anim.Back(Anim.Seg(time, 0.7f, 1f)));
        GuideKit.Place(_cargoBack, truck + new Vector2(0f, 70f));
        // Set back by half of the full width, not of the current one, so the bar's starting edge
        // stays put while its length changes.
        GuideKit.Place(_cargo, truck + new Vector2(-CargoWidth / 2f, 70f));
        // Fills while loading and drains between 6.1 and 6.7 seconds, while the truck stands in
        // the bay. At 4 seconds it is half full, 44 wide.
        GuideMeters.Grow(_cargo, CargoWidth * (time < LoadTo ? Anim.Seg(time, LoadFrom, LoadTo) : 1f - Anim.Seg(time, 6.1f, Paid)));
        GuideKit.Place(_byItself, truck + new Vector2(0f, 120f));
        _byItself.Alpha = Anim.Window(time, 7.1f, 8.6f, 0.2f);

        PoseOre(time);
        float paid = Anim.Seg(time, Paid, 7.8f);
        GuideKit.Place(_payout, Depot + new Vector2(20f, 120f + 90f * paid));
        // Before the delivery paid is 0, for which the formula alone would give full alpha. The
        // range test keeps the payout hidden until then.
        _payout.Alpha = paid is > 0f and < 1f ? 1f - paid * paid : 0f;
        // Counts up within 0.4 seconds after the delivery. At 6.95 seconds the share is 0.625,
        // which gives 3.126, so entry 3, \"4,300\". The lower limit of 1 makes the first step show
        // at once, and the small addend keeps rounding from losing a step.
        _credits.Text = Wallet[time > Paid ? Math.Clamp((int)(5f * Anim.Seg(time, Paid, 7.1f) + 0.001f), 1, 5) : 0];
        _hand.Play(time);
    }

    /// <summary>
    /// The arms are tried from top to bottom, so each one covers the time from the previous limit
    /// to its own. Each leg starts where the last one ended, and outside its Seg range the truck
    /// rests at an end: at the ore until 4.7 seconds, in the bay until 7. The last leg covers only
    /// 0.6 of the way and ends at (46, -50).
    /// </summary>
    private static Vector2 TruckAt(float time) => time switch
    {
        < LoadTo => Anim.Lerp(Bay, Dig, Anim.Smooth(Anim.Seg(time, 1.9f, LoadFrom))),
        < AgainFrom => Anim.Lerp(Dig, Bay, Anim.Smooth(Anim.Seg(time, LoadTo, 6.1f))),
        _ => Anim.Lerp(Bay, Dig, 0.6f * Anim.Smooth(Anim.Seg(time, AgainFrom, 8.6f))),
    };

    private void PoseOre(float time)
    {
        bool loading = time is > LoadFrom and < LoadTo;
        // The index shifts the phase, so the crystals don't shake in step.
        for (int i = 0; i < _crystals.Length; i++)
            _crystals[i].Rect.Turn = loading ? 5f * MathF.Sin(30f * time + i) : 0f;
        for (int i = 0; i < _chips.Length; i++)
        {
            // Chips fly from the ore to the truck in half a second, about a third of a flight
            // apart, on an arc that is 60 high in the middle. They keep moving even when not
            // loading, and only the fade below shows or hides them.
            float way = Anim.Part(2f * time + 0.33f * i);
            GuideKit.Place(_chips[i], Anim.Lerp(Ore + new Vector2(-40f, 0f), Dig + new Vector2(20f, 30f), way)
                + new Vector2(0f, 60f * MathF.Sin(MathF.PI * way)));
            GuideKit.Fade(_chips[i], loading ? 1f : 0f);
        }
        // The ring pulses twice between 1.5 and 3.2 seconds, growing as it fades. At 1.925 seconds
        // ordered is 0.25 and pulse 0.5, so the scale is 0.9 and the alpha 0.5. Outside that span
        // pulse is 0, which would mean full alpha, hence the range test below.
        float ordered = Anim.Seg(time, 1.5f, 3.2f), pulse = Anim.Part(2f * ordered);
        GuideKit.Scale(_orderRing, 0.6f + 0.6f * pulse);
        GuideKit.Fade(_orderRing, ordered is > 0f and < 1f ? 1f - pulse : 0f);
        _order.Alpha = Anim.Window(time, 1.5f, 3.6f, 0.25f);
    }
}
