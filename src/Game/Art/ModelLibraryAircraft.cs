/*
 * Builds the meshes of the war pass units and enters them in the library's tables; the airframes,
 * rotors, chin guns and aircraft wrecks are made here too. The constructor reaches this code in
 * two steps. BuildWarPassVehicles runs once per side, through BuildUnits in a parallel loop, and
 * fills that side's row; BuildWarPassShared runs after the loop and fills the tables that have no
 * side index. The mesh builders touch no field: each fills a MeshBuilder of its own and returns
 * the result. RequireEveryKind, at the end of the constructor, throws for a kind still without a
 * body, turret or wreck.
 */
namespace Drovnik;

// What the war pass adds to the roster, and its aircraft. An aircraft's origin is the middle of its airframe.
public sealed partial class ModelLibrary
{
    /// <summary>
    /// Several sides run through here at the same time, so every write must stay in the row of this
    /// side. Whatever has no side index belongs in BuildWarPassShared.
    /// </summary>
    private void BuildWarPassVehicles(int side, TeamPalette p, string suffix)
    {
        // Leaving out the rotor stores null, which Rotor passes on to its caller. The turret can't
        // be left out in that way, because RequireEveryKind demands one: the Condor's bomb bay
        // takes that slot.
        void Add(UnitKind kind, Mesh body, Mesh turret, Mesh? rotor = null) =>
            (_body[side, (int)kind], _turret[side, (int)kind], _rotors[side, (int)kind]) = (body, turret, rotor);

        Add(UnitKind.Skyguard, BuildSkyguardBody(p, suffix), BuildSkyguardTurret(p, suffix));
        Add(UnitKind.Hornet, BuildHornetBody(p, suffix), BuildChinGun(p, suffix, 0.8, "Hornet"), BuildRotor(4, 7.2, 0.26, "Hornet" + suffix));
        Add(UnitKind.Thunderbolt, BuildThunderboltBody(p, suffix), BuildChinGun(p, suffix, 1.2, "Thunderbolt"), BuildRotor(5, 9.4, 0.34, "Thunderbolt" + suffix));
        Add(UnitKind.Titan, BuildTitanBody(p, suffix), BuildTitanTurret(p, suffix));
        Add(UnitKind.Viper, BuildViperBody(p, suffix), BuildViperTurret(p, suffix));
        Add(UnitKind.Falcon, BuildFalconBody(p, suffix), BuildChinGun(p, suffix, 0.7, "Falcon"));
        Add(UnitKind.Tempest, BuildTempestBody(p, suffix), BuildTempestTurret(p, suffix));
        Add(UnitKind.Condor, BuildCondorBody(p, suffix), BuildBombBay(p, suffix));
    }

    private void BuildWarPassShared()
    {
        // The first call of RankBadge builds ranks 1 to 3 in one go, so the result can be dropped
        // here: the badges are ready before anyone asks for one.
        RankBadge(1);
        // A mount is given in the body's coordinates and goes with its mast. The Hornet's mast box
        // ends at 0.9 + 0.15 = 1.05, and the hub starts 0.05 below its pivot, at 0.90, so the
        // joint is hidden. Change mast and mount together.
        _rotorMountsUnit[(int)UnitKind.Hornet] = new(0, 0.95f, -0.1f);
        _rotorMountsUnit[(int)UnitKind.Thunderbolt] = new(0, 1.2f, 0);
        _wreck[(int)UnitKind.Skyguard] = BuildSkyguardWreck();
        _wreck[(int)UnitKind.Titan] = BuildTitanWreck();
        _wreck[(int)UnitKind.Viper] = BuildViperWreck();
        _wreck[(int)UnitKind.Tempest] = BuildTempestWreck();
        _wreck[(int)UnitKind.Hornet] = BuildHeliWreck(1, "Hornet");
        _wreck[(int)UnitKind.Thunderbolt] = BuildHeliWreck(1.35, "Thunderbolt");
        _wreck[(int)UnitKind.Falcon] = BuildJetWreck(1, "Falcon");
        _wreck[(int)UnitKind.Condor] = BuildJetWreck(1.8, "Condor");
    }

    private static Mesh BuildHornetBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Taper((1.25, 1.1, 3), (0, 0.05, 0.2), (0.8, 0.86), p.Mid, p.Light);
        // The camouflage goes on the top face of the hull, 0.05 + 1.1 / 2 = 0.6. A hull of another
        // height needs another value here.
        Camo(b, (0, 0.6, 0.2), 1, 2.6, p.Dark, 71, 3);
        b.Taper((1, 0.8, 0.9), (0, 0.12, 1.9), (0.7, 0.7), Pal.Glass, Pal.Glass, (18, 0, 0));
        b.Taper((0.9, 0.34, 1.6), (0, 0.72, -0.2), (0.8, 0.8), p.Dark, Pal.MetalDark);
        b.Taper((0.36, 0.36, 2.8), (0, 0.28, -2.4), (0.7, 0.7), p.Dark, p.Mid);
        b.Taper((0.08, 1, 0.6), (0, 0.8, -3.7), (1, 0.6), p.Mid, p.Accent, (-20, 0, 0));
        b.Box((0.04, 1.1, 0.12), (0.14, 0.9, -3.75), Pal.MetalDark);
        b.Box((1.3, 0.06, 0.4), (0, 0.3, -3.6), p.Dark);
        foreach (int s in Pair)
        {
            b.Box((0.08, 0.08, 2.6), (0.62 * s, -0.72, 0.2), Pal.MetalDark);
            // The cast gives the bracketed list a type, which foreach needs. The turn takes the
            // sign of the side so that both legs spread outward: on the right, the foot moves by
            // 0.3 * sin 20° = 0.1 to x = 0.6, close to the skid at 0.62.
            foreach (double z in (double[])[-0.6, 1])
                b.Box((0.06, 0.6, 0.06), (0.5 * s, -0.45, z), Pal.MetalDark, (0, 0, 20 * s));
        }
        foreach (int s in Pair)
        {
            // Mirroring across x = 0 reverses turns about y and z but not about x. So the roll
            // carries s, while LengthWise serves both sides unchanged.
            b.Taper((0.9, 0.08, 0.6), (0.95 * s, -0.05, -0.1), (1, 1), p.Dark, p.Mid, (0, 0, -6 * s));
            b.Cylinder(0.26, 0.9, (1.1 * s, -0.24, 0), 7, Pal.MetalDark, Pal.Black, LengthWise);
            b.Box((0.12, 0.12, 0.16), (1.42 * s, 0, -0.1), WingLamp(s));
        }
        b.Box((0.3, 0.3, 0.3), (0, 0.9, -0.2), Pal.MetalMid);
        return b.ToMesh("Dvk_HornetBody" + suffix);
    }

    private static int WingLamp(int side) => side < 0 ? Pal.LampRed : Pal.LampGreen;

    private static Mesh BuildThunderboltBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Taper((1.5, 1.3, 4), (0, 0, 0.3), (0.78, 0.84), p.Dark, p.Mid);
        Camo(b, (0, 0.66, 0.3), 1.2, 3.4, p.Mid, 73, 4);
        b.Taper((0.9, 0.5, 0.9), (0, 0.5, 1.6), (0.7, 0.8), Pal.Glass, Pal.Glass, (10, 0, 0));
        b.Taper((0.9, 0.5, 0.8), (0, 0.75, 0.8), (0.7, 0.8), Pal.Glass, Pal.Glass, (10, 0, 0));
        b.Taper((1.1, 0.8, 0.9), (0, -0.1, 2.45), (0.6, 0.7), p.Dark, p.Mid, (24, 0, 0));
        foreach (int s in Pair)
        {
            b.Cylinder(0.62, 1.6, (0.72 * s, 0.8, -0.3), 8, Pal.MetalDark, Pal.MetalMid, LengthWise);
            // The glowing disc is narrower than the engine and crosses its rear end: the engine
            // stops at -0.3 - 0.8 = -1.1, the disc runs from -1.19 to -1.09. Wholly inside, it
            // would not be seen.
            b.Cylinder(0.44, 0.1, (0.72 * s, 0.8, -1.14), 8, Pal.Black, Pal.Ember, LengthWise);
        }
        b.Taper((0.5, 0.5, 3.4), (0, 0.3, -3.1), (0.6, 0.6), p.Dark, p.Mid);
        b.Taper((0.1, 1.4, 0.8), (0, 1, -4.6), (1, 0.6), p.Mid, p.Accent, (-18, 0, 0));
        b.Box((1.8, 0.08, 0.5), (0, 0.3, -4.4), p.Dark);
        foreach (int s in Pair)
        {
            b.Taper((1.5, 0.12, 0.9), (1.3 * s, -0.1, 0.2), (1, 1), p.Dark, p.Mid, (0, 0, -8 * s));
            foreach (double x in (double[])[1, 1.7])
            {
                b.Cylinder(0.44, 1.2, (x * s, -0.34, 0.3), 8, Pal.MetalDark, Pal.Black, LengthWise);
                b.Cylinder(0.3, 0.06, (x * s, -0.34, 0.92), 8, Pal.Black, Pal.Black, LengthWise);
            }
            b.Box((0.14, 0.14, 0.2), (2.05 * s, -0.14, 0.2), WingLamp(s));
        }
        foreach (int s in Pair)
            b.Cylinder(0.4, 0.16, (0.6 * s, -0.85, 1.2), 7, Pal.Tread, Pal.MetalDark, OnAxle);
        b.Cylinder(0.3, 0.12, (0, -0.05, -3.8), 7, Pal.Tread, Pal.MetalDark, OnAxle);
        b.Box((0.4, 0.7, 0.4), (0, 0.95, 0), Pal.MetalMid);
        return b.ToMesh("Dvk_ThunderboltBody" + suffix);
    }

    private static Mesh BuildFalconBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Taper((1.1, 0.7, 4.4), (0, 0, 0), (0.7, 0.7), p.Mid, p.Light);
        b.Cone((0.8, 1.6, 0.62), (0, 0, 2.9), 6, p.Dark, LengthWise);
        b.Taper((0.6, 0.36, 1.3), (0, 0.4, 1.2), (0.6, 0.6), Pal.Glass, Pal.Glass, (4, 0, 0));
        foreach (int s in Pair)
        {
            // The yaw sweeps the wing back. The right tip lies 1.3 from the middle of the wing,
            // which puts it near x = 1.5 + 1.15 = 2.65 and z = -0.6 - 0.61 = -1.21; the wing lamp
            // is placed there by hand and must follow any change.
            b.Taper((2.6, 0.1, 1.8), (1.5 * s, -0.05, -0.6), (0.6, 0.9), p.Dark, p.Mid, (0, 28 * s, 0));
            Camo(b, (1.4 * s, 0.02, -0.6), 1.8, 1.2, p.Dark, 93 + s, 2);
            b.Box((0.14, 0.14, 0.3), (2.7 * s, -0.05, -1.3), WingLamp(s));
            b.Taper((0.08, 1, 0.9), (0.5 * s, 0.6, -1.8), (1, 0.5), p.Mid, p.Accent, (-24, 0, -18 * s));
            b.Cylinder(0.5, 0.8, (0.36 * s, 0, -2.1), 8, Pal.MetalDark, Pal.MetalMid, LengthWise);
            b.Cylinder(0.38, 0.04, (0.36 * s, 0, -2.52), 8, Pal.Black, Pal.Ember, LengthWise);
            b.Cylinder(0.14, 1.3, (1.9 * s, -0.18, -0.4), 6, Pal.White, Pal.Hazard, LengthWise);
        }
        // The fuselage ends at y = 0.35 and the stripe starts at 0.36; in one plane the two faces
        // would flicker.
        b.Box((0.12, 0.02, 2.2), (0, 0.37, -0.6), p.Accent);
        return b.ToMesh("Dvk_FalconBody" + suffix);
    }

    private static Mesh BuildCondorBody(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        b.Taper((2, 0.9, 4.4), (0, 0, 0.2), (0.7, 0.76), p.Dark, p.Mid);
        b.Taper((1, 0.4, 1.4), (0, 0.46, 1.4), (0.6, 0.6), Pal.Glass, Pal.Glass);
        foreach (int s in Pair)
        {
            b.Taper((3, 0.22, 3), (2.2 * s, -0.05, -0.2), (0.8, 0.9), p.Dark, p.Mid, (0, 22 * s, 0));
            // The outer panel starts where the inner one ends, near x = 3.5 and z = -0.75, and is
            // swept more sharply. A change to the angle or width of either opens a gap or shifts
            // the tip, where the lamp sits.
            b.Taper((2.6, 0.16, 2), (4.6 * s, -0.05, -1.4), (0.6, 0.8), p.Dark, p.Mid, (0, 30 * s, 0));
            Camo(b, (2.2 * s, 0.05, -0.2), 1.9, 1.9, p.Dark, 99 + s, 3);
            b.Box((0.16, 0.16, 0.3), (5.75 * s, -0.05, -2.1), WingLamp(s));
            foreach (Triple engine in (Triple[])[(1.6 * s, -0.3, -0.9), (3.3 * s, -0.3, -1.6)])
            {
                b.Cylinder(0.6, 1.6, engine, 8, Pal.MetalDark, Pal.MetalMid, LengthWise);
                // Half the engine's length is 0.8, so an offset of -0.82 lets the thin disc show
                // just behind it. Being relative to the engine, it follows when an engine is
                // moved.
                b.Cylinder(0.44, 0.05, engine + (0, 0, -0.82), 8, Pal.Black, Pal.Ember, LengthWise);
            }
            b.Box((1.8, 0.03, 0.2), (2.6 * s, 0.08, 0.6), p.Accent, (0, 22 * s, 0));
        }
        return b.ToMesh("Dvk_CondorBody" + suffix);
    }

    private static Mesh BuildBombBay(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // The plate's underside is at -0.05 and the doors reach down to -0.08, so they show from
        // below, with a gap of 0.08 between them.
        b.Box((1, 0.1, 1.8), (0, 0, 0), Pal.MetalDark);
        foreach (int s in Pair)
            b.Box((0.44, 0.04, 1.7), (0.26 * s, -0.06, 0), p.Dark);
        return b.ToMesh("Dvk_BombBay" + suffix);
    }

    private static Mesh BuildChinGun(TeamPalette p, string suffix, double size, string name)
    {
        MeshBuilder b = new();
        b.Blob((0.5 * size, 0.42 * size, 0.5 * size), (0, 0, 0), Pal.MetalDark, 0.05, 7);
        // Length and position grow with size, but the thickness has a fixed share, so small guns
        // keep a visible barrel: 0.128 at size 0.7, 0.148 at 1.2. The rear end, at 0.05 * size,
        // stays inside the housing.
        b.Cylinder(0.1 + 0.04 * size, 0.8 * size, (0, 0, 0.45 * size), 6, Pal.MetalDark, Pal.MetalMid, LengthWise);
        b.Box((0.3 * size, 0.06 * size, 0.3 * size), (0, 0.2 * size, 0), p.Accent);
        return b.ToMesh("Dvk_ChinGun" + name + suffix);
    }

    private static Mesh BuildRotor(int blades, double diameter, double chord, string name)
    {
        MeshBuilder b = new();
        b.Cylinder(0.5, 0.3, (0, 0.1, 0), 8, Pal.MetalDark, Pal.MetalMid);
        for (int i = 0; i < blades; i++)
        {
            // 360.0 keeps the division in floating point, so a blade count that does not divide
            // 360 still gives even spacing.
            double yaw = i * 360.0 / blades;
            // A blade is half a diameter long with its middle a quarter out, so it runs from the
            // pivot to the rim. The yaw is applied twice, to the position and to the blade itself;
            // with only one of them the blades would not point outward.
            b.Taper((chord, 0.05, 0.5 * diameter), new Triple(0, 0.2, 0.25 * diameter).Turned(yaw), (1, 1), Pal.Shadow, Pal.MetalDark, (0, yaw, 3));
            // The tip band covers the last 4% of the diameter and ends level with the blade: for
            // 7.2 it runs from 3.312 to 3.6. It is slightly wider and thicker than the blade, or
            // it would vanish inside it.
            b.Box((1.02 * chord, 0.06, 0.04 * diameter), new Triple(0, 0.21, 0.48 * diameter).Turned(yaw), Pal.Hazard, (0, yaw, 0));
        }
        return b.ToMesh("Dvk_Rotor" + name);
    }

    private static Mesh BuildHeliWreck(double scale, string name)
    {
        MeshBuilder b = new();
        // Sizes and positions are scaled alike and angles are not, so the pieces keep their
        // arrangement at any size. Heights count from the ground here, not from the middle of the
        // airframe.
        Triple Of(double x, double y, double z) => (x * scale, y * scale, z * scale);
        b.Taper(Of(1.3, 1.1, 3), Of(0, 0.5, 0.2), (0.8, 0.86), Pal.Wreck, Pal.Scorch, (6, 10, 70));
        b.Taper(Of(0.4, 0.4, 2.6), Of(0.6, 0.2, -2.4), (0.7, 0.7), Pal.Scorch, Pal.Wreck, (0, 34, 10));
        b.Box(Of(0.26, 0.05, 3.4), Of(-1.6, 0.08, 0.8), Pal.Shadow, (0, 62, 4));
        b.Box(Of(0.26, 0.05, 2.6), Of(1.8, 0.08, 1.8), Pal.Shadow, (0, -20, 0));
        return b.ToMesh("Dvk_" + name + "Wreck");
    }

    private static Mesh BuildJetWreck(double scale, string name)
    {
        MeshBuilder b = new();
        Triple Of(double x, double y, double z) => (x * scale, y * scale, z * scale);
        b.Taper(Of(1.1, 0.6, 2.6), Of(0, 0.3, 0.6), (0.7, 0.7), Pal.Wreck, Pal.Scorch, (-6, 12, 8));
        b.Taper(Of(1, 0.5, 2), Of(0.4, 0.3, -1.8), (0.7, 0.7), Pal.Scorch, Pal.Wreck, (4, -26, -12));
        b.Taper(Of(2.4, 0.1, 1.6), Of(1.8, 0.1, 0.2), (0.6, 0.9), Pal.Wreck, Pal.Scorch, (0, -40, 6));
        b.Taper(Of(2.2, 0.1, 1.4), Of(-2.6, 0.1, -1.4), (0.6, 0.9), Pal.Scorch, Pal.Wreck, (0, 70, -4));
        return b.ToMesh("Dvk_" + name + "Wreck");
    }
}
