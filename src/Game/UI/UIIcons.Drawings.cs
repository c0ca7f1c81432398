/*
 * Draws the building and unit icons as chains of strokes on a canvas whose coordinates run from 0
 * to 1, with y growing upwards. The two Paint overloads pick a chain by kind, and figures that
 * several kinds share, or that need a loop, sit in private helpers. A chain is order-dependent:
 * Punch cuts away what is already there, and later strokes can fill the hole again. The strokes
 * change the canvas they are called on, which the loops rely on when they ignore the returned
 * value.
 */
namespace Drovnik;

// Buildings and units, stroke by stroke. They are drawn from the side, guns to the right.
public static partial class UIIcons
{
    /// <summary>
    /// Draws onto the given canvas, or onto a new one when none is passed, and returns it for
    /// further chaining. A kind without an arm throws, so a new building needs a drawing here
    /// before its icon is asked for.
    /// </summary>
    public static IconCanvas Paint(BuildingKind kind, IconCanvas? onto = null)
    {
        IconCanvas c = onto ?? new IconCanvas();
        // Order matters within these chains. The radar dish, for instance, is a disc around height
        // 0.6 whose lower half is punched away, leaving 0.6 to 0.92; its mast and knob come
        // afterwards so that the cut cannot touch them. The barracks door is likewise a hole first
        // and then a narrower leaf inside it.
        return kind switch
        {
            BuildingKind.CommandCenter => c.Rect(0.1f, 0.14f, 0.9f, 0.24f).Rect(0.2f, 0.24f, 0.8f, 0.58f).Rect(0.3f, 0.58f, 0.56f, 0.74f)
                .Rect(0.6f, 0.58f, 0.8f, 0.82f).Line(0.7f, 0.82f, 0.7f, 0.95f, 0.045f).Tri(0.7f, 0.95f, 0.7f, 0.84f, 0.9f, 0.9f),
            BuildingKind.PowerPlant => c.Tri(0.56f, 0.94f, 0.24f, 0.46f, 0.5f, 0.46f).Tri(0.56f, 0.94f, 0.5f, 0.46f, 0.58f, 0.62f)
                .Tri(0.44f, 0.06f, 0.76f, 0.54f, 0.5f, 0.54f).Tri(0.44f, 0.06f, 0.5f, 0.54f, 0.42f, 0.38f),
            BuildingKind.Barracks => c.Rect(0.14f, 0.12f, 0.86f, 0.5f).Tri(0.06f, 0.5f, 0.94f, 0.5f, 0.5f, 0.82f)
                .Punch(0.4f, 0.12f, 0.6f, 0.38f).Rect(0.45f, 0.12f, 0.55f, 0.33f).Rect(0.34f, 0.86f, 0.66f, 0.92f),
            BuildingKind.SupplyDepot => c.Rect(0.08f, 0.12f, 0.54f, 0.58f).Punch(0.15f, 0.19f, 0.47f, 0.51f)
                .Rect(0.28f, 0.19f, 0.34f, 0.51f).Rect(0.62f, 0.12f, 0.92f, 0.46f).Rect(0.74f, 0.46f, 0.8f, 0.7f)
                .Tri(0.62f, 0.7f, 0.92f, 0.7f, 0.77f, 0.9f),
            BuildingKind.WarFactory => c.Rect(0.08f, 0.12f, 0.92f, 0.52f).Tri(0.08f, 0.52f, 0.32f, 0.52f, 0.08f, 0.74f)
                .Tri(0.32f, 0.52f, 0.56f, 0.52f, 0.32f, 0.74f).Tri(0.56f, 0.52f, 0.8f, 0.52f, 0.56f, 0.74f).Rect(0.8f, 0.52f, 0.92f, 0.9f)
                .Punch(0.26f, 0.12f, 0.66f, 0.42f).Rect(0.32f, 0.12f, 0.6f, 0.36f),
            BuildingKind.RadarStation => c.Disc(0.5f, 0.6f, 0.32f).Punch(0f, 0f, 1f, 0.6f).Line(0.5f, 0.62f, 0.78f, 0.92f, 0.055f)
                .Disc(0.78f, 0.92f, 0.07f),
            BuildingKind.MachineGunNest => Sandbags(c).Line(0.46f, 0.62f, 0.9f, 0.86f, 0.08f).Line(0.44f, 0.6f, 0.6f, 0.69f, 0.14f),
            BuildingKind.GunTurret => c.Rect(0.1f, 0.1f, 0.9f, 0.26f).Rect(0.2f, 0.26f, 0.8f, 0.44f).Rect(0.26f, 0.48f, 0.64f, 0.7f)
                .Line(0.6f, 0.6f, 0.94f, 0.7f, 0.08f).Rect(0.36f, 0.7f, 0.52f, 0.78f),
            BuildingKind.AntiTankPost => c.Rect(0.2f, 0.36f, 0.8f, 0.58f).Tri(0.08f, 0.36f, 0.2f, 0.36f, 0.2f, 0.58f)
                .Tri(0.92f, 0.36f, 0.8f, 0.36f, 0.8f, 0.58f).Punch(0.36f, 0.43f, 0.7f, 0.52f).Rect(0.4f, 0.455f, 0.66f, 0.495f)
                .Line(0.5f, 0.64f, 0.92f, 0.8f, 0.07f).Rect(0.36f, 0.58f, 0.58f, 0.7f).Line(0.14f, 0.08f, 0.28f, 0.28f, 0.05f)
                .Line(0.28f, 0.08f, 0.14f, 0.28f, 0.05f).Line(0.43f, 0.08f, 0.57f, 0.28f, 0.05f).Line(0.57f, 0.08f, 0.43f, 0.28f, 0.05f)
                .Line(0.72f, 0.08f, 0.86f, 0.28f, 0.05f).Line(0.86f, 0.08f, 0.72f, 0.28f, 0.05f),
            BuildingKind.OrdnanceYard => c.Disc(0.36f, 0.44f, 0.28f).Punch(0f, 0f, 1f, 0.44f).Rect(0.08f, 0.2f, 0.64f, 0.41f)
                .Punch(0.29f, 0.2f, 0.43f, 0.34f).Rect(0.04f, 0.1f, 0.96f, 0.17f).Rect(0.7f, 0.2f, 0.94f, 0.28f)
                .Rect(0.7f, 0.32f, 0.94f, 0.4f).Rect(0.7f, 0.44f, 0.94f, 0.52f),
            BuildingKind.OreDrill => c.Rect(0.08f, 0.08f, 0.92f, 0.17f).Line(0.2f, 0.2f, 0.38f, 0.84f, 0.07f)
                .Line(0.62f, 0.2f, 0.44f, 0.84f, 0.07f).Rect(0.25f, 0.3f, 0.57f, 0.35f).Rect(0.29f, 0.47f, 0.53f, 0.52f)
                .Rect(0.33f, 0.64f, 0.49f, 0.69f).Rect(0.3f, 0.84f, 0.52f, 0.93f).Tri(0.7f, 0.6f, 0.88f, 0.6f, 0.79f, 0.2f),
            BuildingKind.Airfield => Helicopter(c),
            BuildingKind.SamSite => AntiAir(c),
            _ => throw new ArgumentException($"no icon for {kind}"),
        };
    }

    /// <summary>Kinds of one sort share a drawing, under the name of the first.</summary>
    public static UnitKind DrawingOf(UnitKind kind) => kind switch
    {
        UnitKind.Titan => UnitKind.Bulwark,
        UnitKind.Viper => UnitKind.Ranger,
        UnitKind.Tempest => UnitKind.Lancer,
        UnitKind.Engineer => UnitKind.Warden,
        _ => kind,
    };

    /// <summary>
    /// Works like the overload for buildings, on a given or a new canvas, but several kinds end in
    /// the same picture.
    /// </summary>
    public static IconCanvas Paint(UnitKind kind, IconCanvas? onto = null)
    {
        IconCanvas c = onto ?? new IconCanvas();
        // Mapping the kind first means that Titan, Viper, Tempest and Engineer need no arm of
        // their own. A new kind needs either an entry in DrawingOf or an arm here, otherwise it
        // throws; the message then names the kind that was asked for.
        return DrawingOf(kind) switch
        {
            UnitKind.Vanguard => Tracks(c, 0.1f, 0.86f, 0.24f).Rect(0.14f, 0.36f, 0.82f, 0.5f).Rect(0.28f, 0.54f, 0.62f, 0.72f)
                .Rect(0.62f, 0.6f, 0.96f, 0.67f),
            UnitKind.Ranger => c.Disc(0.26f, 0.24f, 0.14f).Disc(0.74f, 0.24f, 0.14f).Rect(0.08f, 0.36f, 0.92f, 0.54f)
                .Tri(0.24f, 0.54f, 0.34f, 0.54f, 0.34f, 0.74f).Rect(0.34f, 0.54f, 0.66f, 0.74f).Punch(0.42f, 0.59f, 0.6f, 0.69f)
                .Rect(0.5f, 0.76f, 0.84f, 0.82f),
            UnitKind.Lancer => Tracks(c, 0.06f, 0.8f, 0.22f).Rect(0.1f, 0.34f, 0.78f, 0.46f).Rect(0.2f, 0.46f, 0.46f, 0.62f)
                .Line(0.36f, 0.56f, 0.86f, 0.86f, 0.07f).Line(0.82f, 0.83f, 0.92f, 0.89f, 0.13f),
            UnitKind.RifleSquad => Squad(c),
            UnitKind.Collector => c.Disc(0.2f, 0.2f, 0.1f).Disc(0.46f, 0.2f, 0.1f).Disc(0.8f, 0.2f, 0.1f).Rect(0.06f, 0.32f, 0.94f, 0.4f)
                .Rect(0.06f, 0.42f, 0.6f, 0.72f).Punch(0.13f, 0.48f, 0.53f, 0.72f).Rect(0.66f, 0.4f, 0.92f, 0.68f)
                .Punch(0.76f, 0.52f, 0.92f, 0.62f),
            UnitKind.Constructor => Tracks(c, 0.28f, 0.92f, 0.24f).Rect(0.32f, 0.36f, 0.9f, 0.52f).Rect(0.52f, 0.52f, 0.82f, 0.76f)
                .Punch(0.58f, 0.57f, 0.76f, 0.7f).Rect(0.48f, 0.78f, 0.86f, 0.84f).Line(0.16f, 0.26f, 0.4f, 0.4f, 0.06f)
                .Rect(0.06f, 0.1f, 0.14f, 0.5f),
            UnitKind.Bulwark => Tracks(c, 0.04f, 0.94f, 0.28f).Rect(0.08f, 0.38f, 0.9f, 0.52f).Rect(0.08f, 0.52f, 0.2f, 0.6f)
                .Rect(0.24f, 0.54f, 0.66f, 0.78f).Rect(0.66f, 0.62f, 0.98f, 0.72f),
            UnitKind.Harrier => c.Disc(0.24f, 0.25f, 0.17f).Disc(0.76f, 0.25f, 0.17f).Rect(0.1f, 0.38f, 0.9f, 0.5f)
                .Line(0.3f, 0.5f, 0.38f, 0.76f, 0.05f).Line(0.38f, 0.76f, 0.68f, 0.76f, 0.05f).Line(0.68f, 0.76f, 0.74f, 0.5f, 0.05f)
                .Line(0.16f, 0.5f, 0.1f, 0.94f, 0.035f),
            UnitKind.Javelin => Tracks(c, 0.08f, 0.9f, 0.22f).Rect(0.12f, 0.34f, 0.86f, 0.46f).Rect(0.4f, 0.46f, 0.54f, 0.56f)
                .Rect(0.24f, 0.56f, 0.78f, 0.9f).Punch(0.32f, 0.75f, 0.46f, 0.84f).Punch(0.56f, 0.75f, 0.7f, 0.84f)
                .Punch(0.32f, 0.61f, 0.46f, 0.7f).Punch(0.56f, 0.61f, 0.7f, 0.7f),
            UnitKind.RocketSquad => Soldier(c, 0.26f, 0f).Disc(0.66f, 0.56f, 0.1f).Rect(0.57f, 0.26f, 0.75f, 0.46f)
                .Rect(0.57f, 0.12f, 0.9f, 0.22f).Line(0.44f, 0.68f, 0.96f, 0.84f, 0.1f),
            UnitKind.Warden => Wrench(c),
            UnitKind.Skyguard => AntiAir(c),
            UnitKind.Hornet or UnitKind.Thunderbolt => Helicopter(c),
            UnitKind.Falcon or UnitKind.Condor => Jet(c),
            _ => throw new ArgumentException($"no icon for {kind}"),
        };
    }

    /// <summary>
    /// A track is two end discs joined by a rectangle, standing at 0.1 above the lower edge. The
    /// height is also the diameter of the discs, so the hull drawn on top has to start above 0.1
    /// plus that height.
    /// </summary>
    private static IconCanvas Tracks(IconCanvas c, float left, float right, float height)
    {
        float half = height / 2f;
        c.Disc(left + half, 0.1f + half, half).Disc(right - half, 0.1f + half, half).Rect(left + half, 0.1f, right - half, 0.1f + height);
        // Punches four wheel holes at equal steps between the centres of the end discs. For the
        // Vanguard, 0.1 to 0.86 at height 0.24, they fall at 0.22, 0.393, 0.567 and 0.74. The
        // extra 0.01 keeps rounding from losing the last one. The width must exceed the height,
        // since equal values make the step zero and the loop endless.
        for (float x = left + half; x <= right - half + 0.01f; x += (right - left - height) / 3f)
            c.Punch(x - 0.03f, 0.07f + half, x + 0.03f, 0.13f + half);
        return c;
    }

    /// <summary>
    /// Stacks rows of four, three and one bag. The top ends at 0.58, just under the gun that the
    /// nest adds afterwards.
    /// </summary>
    private static IconCanvas Sandbags(IconCanvas c)
    {
        // Bags are 0.2 wide at steps of 0.22, which leaves a gap of 0.02 between neighbours.
        for (int i = 0; i < 4; i++)
            c.Rect(0.06f + 0.22f * i, 0.1f, 0.26f + 0.22f * i, 0.24f);
        // This row is shifted by 0.11, half a step, so each bag lies across a joint of the row
        // below.
        for (int i = 0; i < 3; i++)
            c.Rect(0.17f + 0.22f * i, 0.28f, 0.37f + 0.22f * i, 0.42f);
        return c.Rect(0.39f, 0.46f, 0.59f, 0.58f);
    }

    private static IconCanvas Squad(IconCanvas c)
    {
        // The soldiers stand at 0.2, 0.5 and 0.8; the middle one is raised by 0.06 so that the
        // group does not look like a flat row.
        for (int i = 0; i < 3; i++)
            Soldier(c, 0.2f + 0.3f * i, i == 1 ? 0.06f : 0f);
        return c;
    }

    /// <summary>
    /// The centre x and the lift move the whole figure, which reaches 0.1 to either side at the
    /// head. Squad and the rocket squad both build on it. The legs leave a gap of 0.04 between
    /// them, and head, trunk and legs meet edge to edge, so a changed height has to be carried into
    /// its neighbour.
    /// </summary>
    private static IconCanvas Soldier(IconCanvas c, float x, float lift) =>
        c.Disc(x, 0.74f + lift, 0.1f).Rect(x - 0.09f, 0.34f + lift, x + 0.09f, 0.64f + lift)
            .Rect(x - 0.09f, 0.12f + lift, x - 0.02f, 0.34f + lift).Rect(x + 0.02f, 0.12f + lift, x + 0.09f, 0.34f + lift);

    /// <summary>The handle runs from corner to corner; each ring's jaw is cut open.</summary>
    private static IconCanvas Wrench(IconCanvas c) =>
        c.Disc(0.24f, 0.24f, 0.18f, 0.09f).Disc(0.76f, 0.76f, 0.18f, 0.09f).Punch(0.02f, 0.02f, 0.22f, 0.22f)
            .Punch(0.78f, 0.78f, 0.98f, 0.98f).Line(0.34f, 0.34f, 0.66f, 0.66f, 0.14f);

    /// <summary>
    /// Shared by the SAM site and the Skyguard. The two barrels are parallel, both running 0.38
    /// across and 0.4 up, the second set 0.18 to the right and 0.04 lower; move both ends of one to
    /// keep them so.
    /// </summary>
    private static IconCanvas AntiAir(IconCanvas c) =>
        c.Rect(0.12f, 0.1f, 0.8f, 0.24f).Rect(0.24f, 0.28f, 0.62f, 0.48f).Line(0.36f, 0.46f, 0.74f, 0.86f, 0.08f)
            .Line(0.54f, 0.42f, 0.92f, 0.82f, 0.08f);

    /// <summary>
    /// Serves the airfield as well as the Hornet and the Thunderbolt, so a change shows on a
    /// building too. The window has to be punched after the cabin disc that it is cut from.
    /// </summary>
    private static IconCanvas Helicopter(IconCanvas c) =>
        c.Rect(0.16f, 0.82f, 0.96f, 0.88f).Rect(0.53f, 0.68f, 0.59f, 0.82f).Disc(0.6f, 0.5f, 0.21f).Rect(0.1f, 0.48f, 0.5f, 0.56f)
            .Tri(0.06f, 0.48f, 0.2f, 0.48f, 0.06f, 0.74f).Punch(0.66f, 0.5f, 0.76f, 0.6f).Rect(0.4f, 0.14f, 0.86f, 0.2f)
            .Rect(0.48f, 0.2f, 0.53f, 0.32f).Rect(0.68f, 0.2f, 0.73f, 0.32f);

    /// <summary>
    /// Unlike the side views, this one is symmetrical about x 0.5 with its nose at the top. Each
    /// wing and tail triangle has a twin whose x is 1 minus its own, such as 0.04 and 0.96, so both
    /// must be changed together.
    /// </summary>
    private static IconCanvas Jet(IconCanvas c) =>
        c.Tri(0.5f, 0.98f, 0.42f, 0.74f, 0.58f, 0.74f).Rect(0.42f, 0.14f, 0.58f, 0.74f).Tri(0.46f, 0.64f, 0.46f, 0.34f, 0.04f, 0.28f)
            .Tri(0.54f, 0.64f, 0.54f, 0.34f, 0.96f, 0.28f).Tri(0.46f, 0.26f, 0.46f, 0.1f, 0.26f, 0.08f)
            .Tri(0.54f, 0.26f, 0.54f, 0.1f, 0.74f, 0.08f);
}
