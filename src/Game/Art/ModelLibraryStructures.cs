/*
 * Assembles the building bodies and some of their moving parts from MeshBuilder primitives.
 * BuildStructures runs once per side and stores each body with its rotor, or null, under side and
 * kind; SetStructureMounts gives the point on the body where that rotor sits, the same for both
 * tables' sides. The body methods lay the apron first and then place walls, roofs and props in
 * absolute coordinates, so parts that belong together repeat the same numbers. Side colours come
 * from the palette argument, and the suffix keeps the mesh names of the sides apart.
 */
namespace Drovnik;

/// <summary>
/// The buildings of a base. +z is a building's front, where its units leave; the apron slab lies on y = 0 and reaches
/// 0.2 m beyond the footprint. Moving parts turn about the vertical through their own origin.
/// </summary>
public sealed partial class ModelLibrary
{
    private void BuildStructures(int side, TeamPalette p, string suffix)
    {
        // Writes body and rotor together, so adding a kind twice replaces both, and leaving out
        // the rotor clears an earlier one. The kind's number is the array index, so the tables
        // must be long enough for the highest value.
        void Add(BuildingKind kind, Mesh body, Mesh? rotor = null) =>
            (_structures[side, (int)kind], _structureRotors[side, (int)kind]) = (body, rotor);

        Add(BuildingKind.CommandCenter, BuildCommandCenter(p, suffix));
        // The fan takes neither palette nor suffix, so each side gets its own mesh of the same
        // shape and name. The same holds for the roof fan and the radar dish.
        Add(BuildingKind.PowerPlant, BuildPowerPlant(p, suffix), BuildTurbineFan());
        Add(BuildingKind.Barracks, BuildBarracksBuilding(p, suffix));
        Add(BuildingKind.SupplyDepot, BuildSupplyDepot(p, suffix));
        Add(BuildingKind.WarFactory, BuildWarFactory(p, suffix), BuildRoofFan());
        Add(BuildingKind.RadarStation, BuildRadarStation(p, suffix), BuildRadarDish());
        Add(BuildingKind.MachineGunNest, BuildMachineGunNest(p, suffix), BuildMachineGunWeapon(p, suffix));
        Add(BuildingKind.GunTurret, BuildGunTurret(p, suffix), BuildGunTurretWeapon(p, suffix));
        Add(BuildingKind.AntiTankPost, BuildAntiTankPost(p, suffix), BuildAntiTankWeapon(p, suffix));
        Add(BuildingKind.OrdnanceYard, BuildOrdnanceYard(p, suffix), BuildGantryCrane(p));
        Add(BuildingKind.OreDrill, BuildOreDrill(p, suffix), BuildDrillHead(p));
        Add(BuildingKind.Airfield, BuildAirfield(p, suffix), BuildTowerRadar());
        Add(BuildingKind.SamSite, BuildSamSite(p, suffix), BuildSamLauncher(p, suffix));
    }

    /// <summary>
    /// The ten kinds listed are exactly those that BuildStructures gives a rotor. A new moving part
    /// needs an entry in both methods, and moving its seat on a body means moving the mount too.
    /// </summary>
    private void SetStructureMounts()
    {
        // Shares x and z with the round housing in BuildPowerPlant, which spans y 2.65 to 3.15, so
        // the hub sits inside it.
        _rotorMounts[(int)BuildingKind.PowerPlant] = new(-1.2f, 2.95f, 0.4f);
        // The top of the housing in BuildWarFactory: centre 4.85 plus half its height of 1.
        _rotorMounts[(int)BuildingKind.WarFactory] = new(-3.6f, 5.35f, -2.6f);
        // Above the tower axis that BuildRadarStation puts at x 0, z -1.2, so the dish turns about
        // the middle of the deck.
        _rotorMounts[(int)BuildingKind.RadarStation] = new(0, 7.4f, -1.2f);
        _rotorMounts[(int)BuildingKind.MachineGunNest] = new(0, 0.5f, 0.5f);
        _rotorMounts[(int)BuildingKind.GunTurret] = new(0, 1.72f, 0);
        _rotorMounts[(int)BuildingKind.AntiTankPost] = new(0, 1.6f, 0.4f);
        _rotorMounts[(int)BuildingKind.OrdnanceYard] = new(0, 0.4f, 4.5f);
        _rotorMounts[(int)BuildingKind.OreDrill] = DrillWell;
        _rotorMounts[(int)BuildingKind.Airfield] = new(-4.6f, 8.9f, -3.4f);
        _rotorMounts[(int)BuildingKind.SamSite] = new(0, 0.9f, 0);
    }

    private static Mesh BuildCommandCenter(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 12.4, 12.4, 0.2);
        // The apron's top is at 0.2 and its border reaches 0.21. Chevrons adds its last argument
        // once for the pad and twice for the stripes, at 0.22 and 0.23, so the flat layers do not
        // share a plane and flicker.
        Chevrons(b, (0, 0.21, 4.6), 6.4, 2.6, 5, 0.01);

        // Main block, two storeys.
        b.Taper((9, 3.1, 7.2), (0, 1.75, -1.1), (0.955, 0.955), Pal.Concrete, Pal.ConcreteDark);
        FootGrime(b, (0, 0.2, -1.1), 9, 7.2, 0.62, Pal.ConcreteDark, Pal.ConcreteShadow);
        // The block ends at y 3.3 and this slab starts at 3.19. Such overlaps between stacked
        // parts close the seams, so a change of height must carry through to what stands above.
        b.Box((9.5, 0.34, 7.7), (0, 3.36, -1.1), Pal.SteelDark);
        b.Box((8.7, 0.12, 6.9), (0, 3.58, -1.1), Pal.ConcreteShadow);
        RoofBand(b, (0, 3.66, -1.1), 8.4, 6.6, p, 0.6);
        foreach (int k in Pair)
        {
            b.Box((2.1, 2.7, 0.14), (3.1 * k, 1.9, 2.52), p.Dark);
            // Centred 0.1 further out than the dark panel, the stripe's front lies at z 2.67
            // against 2.59 and stays visible.
            Livery(b, (3.1 * k, 2.9, 2.62), 2, p, true);
        }
        Windows(b, (0, 2.35, 2.52), 3, 1, 0.6, 0.62, true, true);
        // These three sit on the command tower, which stands out past the block: at this height
        // its wall is near x 4.57 and the block's near 4.36. That is why the single window on the
        // block itself, in the next call, uses 4.42. With a count of one the pitch has no effect.
        Windows(b, (4.64, 2.3, -2), 3, 1.1, 0.72, 0.66, false, true);
        Windows(b, (4.42, 2.3, 0.93), 1, 0, 0.72, 0.66, false, true);
        Windows(b, (-4.42, 2.3, -1.1), 4, 1.35, 0.72, 0.66, false, false);

        // Main door under its canopy.
        b.Box((3, 2.2, 0.3), (0, 1.18, 2.5), Pal.WindowDark);
        b.Box((2.3, 1.9, 0.1), (0, 1.1, 2.62), Pal.SteelDark);
        b.Taper((4, 0.16, 1.5), (0, 2.34, 3.16), (0.9, 1), p.Mid, p.Light, (-9, 0, 0));
        foreach (int k in Pair)
            b.Cylinder(0.16, 2.3, (1.7 * k, 1.15, 3.7), 6, Pal.Steel, Pal.SteelDark);
        b.Box((3.2, 0.24, 0.08), (0, 2.66, 2.56), Pal.LampWarm);

        // Command tower with its observation deck.
        b.Taper((3.4, 6.1, 3.4), (2.9, 4.4, -2), (0.9, 0.9), Pal.ConcreteDark, Pal.Concrete);
        foreach (int k in Pair)
        {
            // The plates stand upright while the tower narrows from a half width of 1.7 to 1.53.
            // Their outer face at 1.63 therefore comes out of the wall only from about y 3.9 up,
            // just over the main roof; the lower part is buried.
            b.Box((0.16, 4.6, 2.6), (2.9 + 1.55 * k, 5, -2), p.Dark);
            b.Box((2.6, 4.6, 0.16), (2.9, 5, -2 + 1.55 * k), p.Dark);
        }
        b.Taper((4.5, 1.5, 4.5), (2.9, 8.05, -2), (1.12, 1.12), Pal.WindowDark, Pal.SteelDark);
        foreach (int k in Pair)
        {
            b.Box((0.1, 1, 4.2), (2.9 + 2.32 * k, 8.1, -2), Pal.Glass);
            b.Box((4.2, 1, 0.1), (2.9, 8.1, -2 + 2.32 * k), Pal.Glass);
        }
        b.Taper((5.3, 0.34, 5.3), (2.9, 8.94, -2), (0.92, 0.92), Pal.SteelDark, Pal.Steel);
        b.Box((4.4, 0.12, 4.4), (2.9, 9.16, -2), Pal.SteelDark);
        foreach (int k in Pair)
        {
            b.Box((0.3, 0.1, 4.3), (2.9 + 2.06 * k, 9.19, -2), p.Mid);
            b.Box((4.3, 0.1, 0.3), (2.9, 9.19, -2 + 2.06 * k), p.Mid);
        }
        b.Box((1.4, 0.24, 1.4), (2.9, 9.34, -2), Pal.Steel);

        // A small dish that stands still, open forwards and up.
        b.Cone(1.7, 0.7, (1.7, 9.75, -1.1), 9, Pal.Steel, (-118, 26, 0));
        // The ring's pitch of 62 is the cone's -118 plus 180, so it lies flat on the cone's open
        // mouth. Its centre is moved by about half the cone's height along the same axis; turn one
        // and the other must follow.
        b.Ring(1.75, 0.82, (1.85, 9.93, -0.79), 9, Pal.MetalDark, (62, 26, 0));
        b.Cylinder(0.2, 0.9, (1.7, 9.6, -1.1), 6, Pal.MetalDark, Pal.MetalMid);
        Antenna(b, (4.1, 9.2, -2.8), 3.4, Pal.LampRed);
        Antenna(b, (3.5, 9.2, -3.1), 2.2, Pal.Energy);

        // Machinery on the roof of the main block.
        b.Taper((2.6, 1.1, 2.2), (-2.6, 4.15, -2.6), (0.9, 0.9), Pal.Steel, Pal.SteelDark);
        Ribs(b, (-2.6, 4.76, -2.6), 2.3, 1.9, 5, Pal.MetalDark, true);
        b.Box((1.2, 0.8, 1.2), (-3.4, 4, 0.4), Pal.MetalMid);
        b.Box((0.9, 0.24, 0.9), (-3.4, 4.5, 0.4), Pal.Energy);
        for (int i = 0; i < 3; i++)
            b.Box((0.26, 0.3, 3), (-0.4 + 0.5 * i, 3.78, 1.4), Pal.MetalDark);

        // Yard.
        Flag(b, (-5, 0.2, 3.4), 6.4, p, 0);
        // Turned by 180 degrees, this flag flies towards -x and the one at x -5 towards +x, so
        // both point inwards.
        Flag(b, (5, 0.2, 3.4), 6.4, p, 180);
        // A length of 4.6 rounds to three blocks 1.6 apart. The inner ends of the two front walls
        // then lie at x -1.55 and 1.55, leaving a way out 3.1 wide before the main door.
        BlastWall(b, (-3.9, 0.2, 5.4), 0, 4.6, p);
        BlastWall(b, (3.9, 0.2, 5.4), 0, 4.6, p);
        BlastWall(b, (-5.6, 0.2, -2), 90, 5, p);
        Crates(b, (4.9, 0.2, 0.6), 20, 991);
        Drums(b, (-4.6, 0.2, -4.6), 15, 3, Pal.CamoGreen);
        // Yaw 0 faces +z and a positive yaw turns towards +x, so 140 from the front left corner
        // and -40 from the back right both aim the lamps at the building.
        FloodMast(b, (-5.4, 0.2, 4.9), 4.2, 140);
        FloodMast(b, (5.4, 0.2, -4.4), 4.2, -40);
        return b.ToMesh("Dvk_CommandCenter" + suffix);
    }

    private static Mesh BuildPowerPlant(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 8.4, 8.4, 0.18);

        // Turbine hall; the fan turns in the housing on its roof.
        b.Taper((4.5, 2.4, 5), (-1.2, 1.35, 0.4), (0.94, 0.94), Pal.Concrete, Pal.ConcreteDark);
        FootGrime(b, (-1.2, 0.18, 0.4), 4.5, 5, 0.5, Pal.ConcreteDark, Pal.ConcreteShadow);
        b.Box((4.9, 0.24, 5.4), (-1.2, 2.62, 0.4), Pal.SteelDark);
        Ribs(b, (-1.2, 2.8, 0.4), 4.4, 5, 7, Pal.Steel, true);
        RoofBand(b, (-1.2, 2.8, 0.4), 4.7, 5.2, p, 0.42);
        Windows(b, (-3.48, 1.7, 0.4), 3, 1.4, 0.8, 0.7, false, true);
        b.Box((1.6, 1.8, 0.16), (-1.2, 1.05, 2.92), Pal.WindowDark);
        b.Box((1.3, 1.6, 0.08), (-1.2, 1.05, 3), Pal.Steel);
        Livery(b, (-1.2, 2.2, 2.96), 3.4, p, true);
        // The seat of the turbine fan: its x and z must match the PowerPlant entry in
        // SetStructureMounts.
        b.Cylinder(1.9, 0.5, (-1.2, 2.9, 0.4), 10, Pal.SteelDark, Pal.Steel);

        // Cooling towers.
        foreach (double z in (double[])[-1.35, 1.35])
        {
            b.Taper((2.5, 0.5, 2.5), (2.35, 0.35, z), (0.92, 0.92), Pal.ConcreteDark, Pal.ConcreteShadow);
            // Each section starts a few centimetres inside the one below: the base ends at 0.6 and
            // this starts at 0.55, it ends at 2.45 and the next starts at 2.4. At 2.3 across and
            // 2.7 apart, the two towers keep 0.4 between them.
            b.Cylinder(2.3, 1.9, (2.35, 1.5, z), 10, Pal.Concrete, Pal.ConcreteShadow);
            b.Cylinder(1.78, 1.2, (2.35, 3, z), 10, Pal.ConcreteDark, Pal.ConcreteShadow);
            b.Cylinder(2.05, 0.35, (2.35, 3.75, z), 10, Pal.Concrete, Pal.SmokeDark);
            b.Cylinder(1.6, 0.16, (2.35, 3.98, z), 10, Pal.SmokeLight, Pal.SmokeLight);
            b.Box((1.5, 0.2, 0.14), (2.35, 2.1, z + 1.15), p.Mid);
        }
        Pipe(b, (0.9, 1.9, -0.5), 2.4, 0.24, Pal.MetalMid);
        Pipe(b, (0.9, 1.5, 0.9), 2.4, 0.2, Pal.Copper);

        // Battery yard behind the hall.
        b.Box((3.6, 0.06, 2), (-2.3, 0.2, -3.1), Pal.Gravel);
        foreach (double x in (double[])[-3.55, -2.3, -1.05])
        {
            b.Taper((0.95, 1, 1), (x, 0.7, -3.1), (0.92, 0.92), Pal.Steel, Pal.SteelDark);
            Ribs(b, (x, 0.8, -2.57), 0.9, 0.1, 4, Pal.SteelDark, true);
            foreach (int k in Pair)
                b.Cylinder(0.18, 0.5, (x + 0.26 * k, 1.42, -3.1), 6, Pal.Glass, Pal.Brass);
        }
        // The bar at y 1.58 passes through the upper ends of the insulators, which reach 1.67, and
        // joins the three units.
        b.Box((3.5, 0.09, 0.12), (-2.3, 1.58, -3.1), Pal.Energy);
        // Runs from z -3.15 under that bar to -0.65, past the hall's back wall at -2.1, so the
        // line visibly enters the building.
        b.Box((0.1, 0.09, 2.5), (-1.2, 1.57, -1.9), Pal.EnergyDeep);

        // Banded stack.
        b.Cylinder(0.85, 3.6, (-3, 3.2, 1.9), 8, Pal.Concrete, Pal.ConcreteShadow);
        // The bands are 0.9 across on a stack of 0.85, so they stand 0.025 proud. The stack begins
        // at y 1.4, inside the hall, and needs no foot of its own.
        b.Cylinder(0.9, 0.3, (-3, 2.2, 1.9), 8, Pal.Hazard, Pal.MetalDark);
        b.Cylinder(0.9, 0.3, (-3, 3.25, 1.9), 8, Pal.SteelDark, Pal.MetalDark);
        b.Cylinder(0.9, 0.3, (-3, 4.3, 1.9), 8, Pal.Hazard, Pal.MetalDark);
        b.Cylinder(1, 0.24, (-3, 5.05, 1.9), 8, Pal.SmokeDark, Pal.Oil);
        b.Box((0.18, 0.18, 0.18), (-3, 5.3, 1.9), Pal.LampRed);

        b.Box((1, 0.5, 0.1), (0.6, 0.44, 3.2), Pal.Hazard, (0, -18, 0));
        Drums(b, (2.6, 0.19, 3.3), 0, 2, Pal.HazardDark);
        FloodMast(b, (-3.6, 0.19, -3.6), 3.6, 45);
        return b.ToMesh("Dvk_PowerPlant" + suffix);
    }

    private static Mesh BuildBarracksBuilding(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 9.4, 7.4, 0.18);
        b.Taper((7.8, 2.3, 4.2), (0, 1.35, -1.1), (0.96, 0.96), Pal.CamoTan, Pal.Concrete);
        b.Box((8.1, 0.34, 4.5), (0, 0.42, -1.1), Pal.ConcreteDark);

        // Two slopes that meet in a valley, carried by upright battens under a beam.
        b.Taper((8.2, 0.28, 2.6), (0, 2.8, -2.2), (1, 1), Pal.CamoGreen, Pal.CamoGreenDark, (30, 0, 0));
        // A negative pitch raises the +z edge. This plate therefore climbs to the front and its
        // twin to the back, and both are lowest near z -1.1, under the beam.
        b.Taper((8.2, 0.28, 2.6), (0, 2.8, 0), (1, 1), Pal.CamoGreen, Pal.CamoGreenDark, (-30, 0, 0));
        b.Box((8.3, 0.2, 0.34), (0, 3.44, -1.1), p.Mid);
        b.Box((3, 0.1, 0.4), (0, 3.56, -1.1), p.Accent);
        // The battens end at y 3.5, inside the beam that spans 3.34 to 3.54, while their lower
        // edge at 2.6 sinks into the plates towards either end.
        for (int j = -3; j <= 3; j++)
            b.Box((0.14, 0.9, 2.9), (1.15 * j, 3.05, -1.1), Pal.CamoGreenDark);
        foreach (int k in Pair)
        {
            b.Cylinder(0.24, 1, (2.5 * k, 3.5, -1.9), 6, Pal.MetalDark, Pal.SmokeDark);
            b.Cylinder(0.34, 0.16, (2.5 * k, 4.05, -1.9), 6, Pal.Rust, Pal.Oil);
        }

        // The offsets are 0.775 and 2.325 to either side. The door at x 1.9 covers x 0.95 to 2.85
        // and stands further forward, so it hides the last window and three show.
        Windows(b, (0, 1.65, 1.02), 4, 1.55, 0.78, 0.72, true, true);
        Windows(b, (3.93, 1.65, -1.1), 2, 1.7, 0.8, 0.7, false, false);
        Windows(b, (-3.93, 1.65, -1.1), 2, 1.7, 0.8, 0.7, false, true);
        Livery(b, (-2.4, 2.35, 1.06), 2.4, p, true);

        // Door under its porch.
        b.Box((1.9, 2, 0.2), (1.9, 1.15, 1.02), Pal.WindowDark);
        b.Box((1.5, 1.8, 0.08), (1.9, 1.1, 1.12), Pal.CamoGreenDark);
        b.Taper((2.6, 0.14, 1.3), (1.9, 2.3, 1.66), (0.92, 1), p.Mid, p.Dark, (-12, 0, 0));
        b.Box((2.2, 0.2, 0.9), (1.9, 0.3, 1.55), Pal.ConcreteDark);

        // Parade ground with its chalk lines.
        b.Box((7.4, 0.02, 2.4), (0, 0.19, 2.5), Pal.AsphaltWorn);
        // Chalk is centred 0.015 above the asphalt, so its top at 0.215 clears the asphalt's 0.2.
        b.Box((6.8, 0.02, 0.14), (0, 0.205, 2.5), Pal.Chalk);
        for (int j = -2; j <= 2; j++)
            b.Box((0.14, 0.02, 1.9), (1.4 * j, 0.205, 2.5), Pal.Chalk);
        Sandbags(b, (-2.9, 0.18, 3.3), 8, 4);

        // Rifle rack.
        b.Box((1.7, 0.1, 0.5), (3.3, 0.75, 3), Pal.CrateWoodDark, (0, -14, 0));
        for (int j = 0; j < 4; j++)
            b.Box((0.07, 1.05, 0.07), (2.7 + 0.4 * j, 0.62, 3), Pal.MetalDark, (12, -14, 4));

        Crates(b, (-3.6, 0.19, 0.9), -30, 313);
        Antenna(b, (-3.6, 2.6, -2.6), 3, Pal.Energy);
        Flag(b, (4.1, 0.19, 2.3), 5.2, p, -90);
        FloodMast(b, (-4.2, 0.19, 3.3), 3.4, 90);
        return b.ToMesh("Dvk_BarracksBuilding" + suffix);
    }

    private static Mesh BuildSupplyDepot(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 10.4, 9.4, 0.18);

        // Corrugated warehouse along the back.
        b.Taper((8.8, 2.7, 3.4), (0, 1.6, -2.7), (0.96, 0.96), Pal.Steel, Pal.SteelDark);
        FootGrime(b, (0, 0.25, -2.7), 8.8, 3.4, 0.5, Pal.SteelDark, Pal.GrimeDark);
        // Ribs makes bars of a fixed height of 0.16. Against a wall, with the length argument as
        // depth, that gives one row of short studs at this y and not ribs from floor to roof.
        Ribs(b, (0, 1.6, -1.02), 8.4, 0.1, 11, Pal.SteelDark, true);
        b.Taper((9.2, 0.28, 3.9), (0, 3.06, -2.7), (0.97, 0.97), Pal.CamoGreenDark, Pal.CamoGreen);
        RoofBand(b, (0, 3.2, -2.7), 8.8, 3.6, p, 0.45);
        Livery(b, (-2.8, 2.6, -0.96), 3, p, true);
        foreach (int k in Pair)
        {
            double x = 2.5 * k;
            b.Box((2.5, 2.1, 0.16), (x, 1.15, -0.98), Pal.WindowDark);
            // Slats 0.2 high at steps of 0.33 leave gaps of 0.13, through which the dark panel
            // behind shows as the joints of the door.
            for (int j = 0; j < 6; j++)
                b.Box((2.3, 0.2, 0.08), (x, 0.42 + 0.33 * j, -0.9), j % 2 == 0 ? Pal.MetalMid : Pal.MetalDark);
            b.Box((2.7, 0.2, 0.1), (x, 2.28, -0.9), Pal.Hazard);
            b.Box((2.7, 0.24, 1), (x, 0.34, -0.4), Pal.ConcreteDark);
        }

        // Loading canopy that rises to the front.
        b.Taper((9, 0.2, 4.4), (0, 3.55, 1.1), (1, 1), Pal.CamoGreen, Pal.CamoGreenDark, (-8, 0, 0));
        foreach (double x in (double[])[-4.05, -1.35, 1.35, 4.05])
            b.Box((0.14, 0.2, 4.2), (x, 3.66, 1.1), Pal.CamoGreenDark);
        foreach (int k in Pair)
        {
            b.Cylinder(0.3, 3.4, (4.2 * k, 1.8, 3), 6, Pal.Steel, Pal.SteelDark);
            b.Box((1, 0.14, 0.14), (4.2 * k, 3.3, 2.6), Pal.SteelDark, (0, 0, 32 * k));
        }

        Container(b, (-2.6, 0.19, 1), 4, 3.4, Pal.ContainerGreen, Pal.CamoGreenDark);
        // Stacked on the first container: its base at 1.51 lies just inside the lid below, which
        // ends at 0.19 + 1.34 = 1.53. Move or lift one and the other has to follow.
        Container(b, (-2.5, 1.51, 1.1), -5, 3, Pal.ContainerBlue, Pal.SteelDark);
        Container(b, (1.5, 0.19, 2.1), -14, 3.2, Pal.Rust, Pal.AccentDark);
        Chevrons(b, (3.4, 0.19, 3.4), 2.1, 2.4, 4, 0.01);

        // Covered trailer at the loading ramp.
        b.Taper((3, 0.3, 1.9), (3.4, 0.42, 1.5), (1, 1), Pal.ConcreteDark, Pal.Concrete, (-7, 0, 0));
        b.Box((3.04, 1.2, 0.2), (3.4, 0.78, 0.6), Pal.SteelDark);
        b.Taper((2.3, 1.3, 3.2), (3.4, 1.28, 3.1), (0.98, 0.99), Pal.CamoTan, Pal.CamoGreenDark);
        b.Box((2.2, 0.1, 3), (3.4, 1.95, 3.1), Pal.TarpDark);
        // The wheels sit 0.95 and 1.05 either side of the trailer's centre at (3.4, 3.1). A
        // diameter of 0.72 about y 0.55 puts their lowest point at 0.19, on the apron.
        foreach (double x in (double[])[2.45, 4.35])
            foreach (double z in (double[])[2.05, 4.15])
                b.Cylinder(0.72, 0.28, (x, 0.55, z), 8, Pal.Tread, Pal.MetalDark, OnAxle);

        // Gantry crane on the left.
        foreach (double z in (double[])[-1.1, 3.5])
        {
            b.Cylinder(0.28, 4.6, (-4.4, 2.4, z), 6, Pal.Hazard, Pal.HazardDark);
            b.Box((2.6, 0.16, 0.18), (-3.2, 4.55, z), Pal.HazardDark, (0, 0, -14));
        }
        b.Box((0.3, 0.3, 5), (-4.4, 4.75, 1.2), Pal.Hazard);
        // Trolley, cable and hook overlap by 0.05 each: the trolley ends at 4.15 and the cable
        // starts at 4.2, the cable ends at 2.8 and the hook block starts at 2.87. A new beam
        // height shifts all three.
        b.Box((0.5, 0.5, 0.9), (-4.4, 4.4, 0.4), Pal.SteelDark);
        b.Box((0.08, 1.4, 0.08), (-4.4, 3.5, 0.4), Pal.MetalDark);
        b.Box((0.7, 0.3, 0.7), (-4.4, 2.72, 0.4), Pal.MetalDark);

        Drums(b, (-4.5, 0.19, -0.5), 0, 3, Pal.HazardDark);
        Crates(b, (0.4, 0.19, 3.6), 25, 727);
        FloodMast(b, (4.6, 0.19, -1.6), 3.8, 200);
        Antenna(b, (-3.9, 3.2, -3.3), 2.4, Pal.Energy);
        return b.ToMesh("Dvk_SupplyDepot" + suffix);
    }

    private static Mesh BuildWarFactory(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 12.4, 10.4, 0.2);

        // Corrugated hall under a sawtooth roof.
        b.Taper((10.6, 4, 7.2), (0, 2.3, -1.2), (0.97, 0.97), Pal.Steel, Pal.SteelDark);
        FootGrime(b, (0, 0.3, -1.2), 10.6, 7.2, 0.7, Pal.SteelDark, Pal.GrimeDark);
        Ribs(b, (0, 2.3, 2.44), 10.2, 0.12, 13, Pal.SteelDark, true);
        foreach (int k in Pair)
            Ribs(b, (5.28 * k, 2.3, -1.2), 6.8, 0.12, 9, Pal.SteelDark, false);
        b.Box((11, 0.3, 7.6), (0, 4.38, -1.2), Pal.SteelDark);
        RoofBand(b, (0, 4.54, -1.2), 10.6, 7.2, p, 0.62);
        for (int j = 0; j < 5; j++)
        {
            // A positive pitch lowers the +z edge, so each plate falls to the front. The upright
            // glass at z + 0.72 stands between its low edge, near z + 0.47, and the high edge of
            // the next plate, near z + 0.95, which makes the sawtooth.
            double z = -4.34 + 1.42 * j;
            b.Taper((10.4, 0.16, 1.2), (0, 4.78, z), (1, 1), Pal.MetalMid, Pal.Steel, (38, 0, 0));
            b.Box((10.2, 0.62, 0.1), (0, 4.86, z + 0.72), Pal.Glass);
        }

        // Vehicle bay with its striped lintel and roller door.
        b.Box((6.6, 3.5, 1.6), (0, 1.85, 1.72), Pal.Oil);
        b.Box((5.4, 2.2, 1), (0, 1.4, 1.4), Pal.WindowDark);
        // The bay is not cut out of the hall: a dark box reaches z 2.52, just beyond the wall at
        // 2.4. It looks recessed because these pillars come forward to 3.15 and the lintel to 3.2.
        foreach (int k in Pair)
            b.Taper((1.2, 4, 1.5), (3.7 * k, 2, 2.4), (0.9, 0.9), Pal.Concrete, Pal.ConcreteDark);
        b.Box((8.6, 0.7, 1.6), (0, 4.05, 2.4), Pal.Concrete);
        // For negative odd j the remainder is -1, so the test has to compare with 0; a test for 1
        // would colour the left half wrongly.
        for (int j = -6; j <= 6; j++)
            b.Box((0.34, 0.72, 0.1), (0.62 * j, 4.05, 3.22), j % 2 == 0 ? Pal.Hazard : Pal.SteelDark, (0, 0, 34));
        b.Box((6.2, 0.7, 0.5), (0, 3.5, 2.02), Pal.MetalDark);
        for (int j = 0; j < 4; j++)
            b.Box((6, 0.1, 0.56), (0, 3.28 + 0.16 * j, 2.06), j % 2 == 0 ? Pal.MetalMid : Pal.MetalDark);
        foreach (int k in Pair)
            b.Box((0.24, 3.5, 0.28), (3.15 * k, 1.9, 2.02), Pal.MetalDark);
        b.Box((4.4, 0.62, 0.14), (0, 4.62, 2.9), p.Dark);
        b.Box((3.6, 0.2, 0.08), (0, 4.62, 2.98), p.Accent);
        foreach (int k in Pair)
            b.Box((0.24, 0.24, 0.1), (2.6 * k, 4.5, 2.98), Pal.LampWarm);

        // Exit road.
        b.Box((7, 0.6, 3.4), (0, -0.085, 4.3), Pal.Asphalt);
        // The road's surface is at 0.215. The pad's top at 0.236 lies over the worn tracks' 0.232
        // where they cross, so no two visible faces there share a height.
        Chevrons(b, (0, 0.22, 4.1), 6.2, 2, 6, 0.01);
        foreach (int k in Pair)
        {
            b.Box((0.16, 0.02, 3.2), (3.3 * k, 0.225, 4.3), Pal.Chalk);
            b.Box((0.7, 0.02, 1.6), (1.25 * k, 0.222, 5.2), Pal.AsphaltWorn);
        }

        // Gantry over the exit.
        foreach (int k in Pair)
        {
            b.Box((1.1, 0.3, 1.1), (4.9 * k, 0.24, 4.4), Pal.ConcreteDark);
            b.Cylinder(0.36, 5.7, (4.9 * k, 3.1, 4.4), 6, Pal.Hazard, Pal.HazardDark);
            foreach (double y in (double[])[1.4, 3, 4.6])
                b.Box((0.5, 0.16, 0.5), (4.9 * k, y, 4.4), Pal.HazardDark);
            b.Box((1.5, 0.18, 0.22), (4.2 * k, 5.6, 4.4), Pal.HazardDark, (0, 0, 26 * k));
        }
        b.Box((10.4, 0.42, 0.5), (0, 5.95, 4.4), Pal.Hazard);
        b.Box((10, 0.14, 0.34), (0, 5.65, 4.4), Pal.HazardDark);
        b.Box((1.3, 0.7, 1), (-1.4, 5.5, 4.4), Pal.SteelDark);
        // The cable spans y 3.4 to 5.2, ending in the trolley above and the hook block below. The
        // hook's lowest point is 2.8, which limits the clearance under the gantry.
        b.Box((0.08, 1.8, 0.08), (-1.4, 4.3, 4.4), Pal.MetalDark);
        b.Box((0.7, 0.34, 0.5), (-1.4, 3.3, 4.4), Pal.MetalDark);
        b.Box((0.16, 0.5, 0.16), (-1.4, 3.05, 4.4), Pal.Brass);

        // Work in progress: a turret on its plinth, track pads in a stack.
        b.Box((2, 0.5, 2), (4, 0.45, 1.4), Pal.ConcreteDark);
        b.Taper((1.5, 0.62, 1.7), (4, 1, 1.4), (0.72, 0.78), p.Mid, p.Light, (0, 26, 0));
        b.Cylinder(0.2, 2.4, (4, 1, 1.4), 7, Pal.MetalMid, Pal.MetalLight, (90, 26, 0));
        for (int j = 0; j < 4; j++)
            b.Taper((1.5, 0.16, 0.9), (-4.2, 0.28 + 0.17 * j, 1.2), (0.9, 0.9), Pal.Tread, Pal.MetalDark, (0, 13 * j, 0));
        Crates(b, (-4.3, 0.2, 3.3), 15, 481);
        Drums(b, (4.4, 0.2, -0.9), 90, 3, Pal.Oil);

        // Tanks and fan housing on the roof.
        b.Cylinder(1.1, 2.6, (4.3, 5.4, -3.4), 8, Pal.Steel, Pal.SteelDark);
        b.Cylinder(1.18, 0.26, (4.3, 4.9, -3.4), 8, Pal.Hazard, Pal.HazardDark);
        b.Cylinder(1.18, 0.26, (4.3, 5.9, -3.4), 8, Pal.Hazard, Pal.HazardDark);
        b.Cylinder(1.26, 0.28, (4.3, 6.78, -3.4), 8, Pal.Rust, Pal.Oil);
        b.Cylinder(0.7, 1.9, (2.9, 5.1, -3.6), 7, Pal.MetalMid, Pal.MetalDark);
        // The roof fan's mount is at the top of this housing; x, z and the height of 5.35 must
        // stay in step with SetStructureMounts.
        b.Cylinder(2.2, 1, (-3.6, 4.85, -2.6), 10, Pal.SteelDark, Pal.Steel);
        b.Cylinder(2.35, 0.14, (-3.6, 5.32, -2.6), 10, Pal.MetalDark, Pal.MetalDark);

        // Office annex; it reaches beyond the apron.
        b.Taper((2.2, 2.9, 4.2), (-6.1, 1, -0.6), (0.94, 0.94), Pal.Concrete, Pal.ConcreteDark);
        // The annex lies partly outside the slab, whose edge is at x -6.2, so its walls go down to
        // y -0.45 and stay rooted in the ground there.
        b.Box((2.5, 0.22, 4.5), (-6.1, 2.5, -0.6), Pal.SteelDark);
        Windows(b, (-7.24, 1.6, -0.6), 3, 1.2, 0.66, 0.62, false, true);
        Livery(b, (-6.1, 2.2, 1.55), 1.8, p, true);

        FloodMast(b, (-5.6, 0.2, 4.6), 4.6, 40);
        FloodMast(b, (5.6, 0.2, 4.6), 4.6, -40);
        Antenna(b, (-2, 4.5, -4.2), 3.2, Pal.LampRed);
        return b.ToMesh("Dvk_WarFactory" + suffix);
    }

    private static Mesh BuildRadarStation(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        Apron(b, 8.4, 8.4, 0.18);

        // Operations block.
        b.Taper((5.6, 2.1, 3.4), (0, 1.25, 1.9), (0.94, 0.94), Pal.Concrete, Pal.ConcreteDark);
        FootGrime(b, (0, 0.2, 1.9), 5.6, 3.4, 0.5, Pal.ConcreteDark, Pal.ConcreteShadow);
        b.Box((6, 0.24, 3.8), (0, 2.42, 1.9), Pal.SteelDark);
        RoofBand(b, (0, 2.56, 1.9), 5.6, 3.5, p, 0.42);
        Windows(b, (0, 1.55, 3.62), 3, 1.5, 0.9, 0.72, true, true);
        Windows(b, (-2.85, 1.55, 1.9), 2, 1.4, 0.8, 0.66, false, true);
        b.Box((1.4, 1.8, 0.16), (2, 1.05, 3.6), Pal.WindowDark);
        b.Box((1.15, 1.65, 0.08), (2, 1.02, 3.7), Pal.Steel);
        Livery(b, (-1.6, 2.15, 3.66), 2.6, p, true);
        b.Box((2.4, 0.16, 1.6), (0, 2.62, 1.9), Pal.Steel);
        b.Box((1.4, 0.18, 0.9), (0, 2.78, 1.9), Pal.Energy);

        // Lattice tower that carries the dish.
        Triple axis = (0, 0, -1.2);
        b.Taper((3.4, 0.9, 3.4), axis + (0, 0.55, 0), (0.78, 0.78), Pal.ConcreteDark, Pal.Concrete);
        // The opposite signs in the angles lean each leg inwards on both axes. From its middle at
        // 0.87 it runs from about 1.11 out at the foot to 0.63 at the top.
        foreach (int sx in Pair)
            foreach (int sz in Pair)
                b.Box((0.2, 5.9, 0.2), axis + (0.87 * sx, 3.95, 0.87 * sz), Pal.Steel, (-4.6 * sz, 0, 4.6 * sx));
        for (int i = 0; i < 4; i++)
        {
            // The half width shrinks from 1.1 at y 1.6 to 0.71 at y 5.95, close to the line of the
            // leaning legs, so the rings meet them. A thinner ring goes between each two, hence
            // none after the fourth.
            double half = 1.1 - 0.39 * i / 3;
            TowerRing(b, axis + (0, 1.6 + 1.45 * i, 0), half, 0.13, Pal.SteelDark);
            if (i < 3)
                TowerRing(b, axis + (0, 2.32 + 1.45 * i, 0), half - 0.31 / 3, 0.1, Pal.Steel);
        }
        b.Taper((2.5, 0.2, 2.5), axis + (0, 7, 0), (1, 1), Pal.SteelDark, Pal.Steel);
        foreach (int k in Pair)
        {
            b.Box((2.5, 0.08, 0.08), axis + (0, 7.35, 1.2 * k), Pal.MetalLight);
            b.Box((0.08, 0.08, 2.5), axis + (1.2 * k, 7.35, 0), Pal.MetalLight);
        }
        foreach (double y in (double[])[2.4, 4.6, 6.8])
            b.Box((0.2, 0.2, 0.2), (0.9, y, -2.1), Pal.LampRed);

        // Solar panel.
        Triple tilt = (-24, 34, 0);
        b.Cylinder(0.4, 2.8, (-2.9, 1.4, -2.5), 6, Pal.Steel, Pal.SteelDark);
        b.Taper((2.4, 0.24, 1.7), (-2.9, 2.9, -2.5), (0.9, 0.9), Pal.SteelDark, Pal.EnergyDeep, tilt);
        // Strips are spaced along the panel's own z axis, so their offsets need the panel's
        // rotation as well. The translation is zero because Transform would otherwise add it to
        // each offset.
        Matrix4x4 turn = MeshBuilder.TRS(Vector3.Zero, tilt, Vector3.One);
        for (int k = -1; k <= 1; k++)
            b.Box((2.1, 0.05, 0.2), (-2.9, 3.02, -2.5) + (Triple)Vector3.Transform(new(0, 0, 0.5f * k), turn), Pal.Energy, tilt);

        // Equipment rack, generator and cables.
        for (int j = 0; j < 4; j++)
            b.Box((0.18, 1.4, 0.6), (2.5, 0.9 + 0.01 * j, -3.2 + 0.5 * j), j == 1 ? Pal.Energy : Pal.MetalMid, (0, 16, 0));
        b.Taper((1.6, 0.9, 1.3), (3.2, 0.65, -1), (0.9, 0.9), Pal.Steel, Pal.SteelDark);
        Ribs(b, (3.2, 0.75, -0.36), 1.4, 0.1, 5, Pal.SteelDark, true);
        b.Box((0.24, 0.1, 3), (2, 0.24, 0.4), Pal.Oil);
        b.Box((2.4, 0.1, 0.24), (0.9, 0.24, -0.6), Pal.Oil);

        Sandbags(b, (-3.2, 0.19, 2), 90, 3);
        FloodMast(b, (3.4, 0.19, 3.2), 3.4, 200);
        return b.ToMesh("Dvk_RadarStation" + suffix);
    }

    /// <summary>Four bars round the axis of a square tower.</summary>
    private static void TowerRing(MeshBuilder b, Triple centre, double half, double thickness, int colour)
    {
        // Each bar ends on the centre lines of the two that cross it, at the corners where the
        // tower's legs stand.
        foreach (int k in Pair)
        {
            b.Box((2 * half, thickness, thickness), centre + (0, 0, k * half), colour);
            b.Box((thickness, thickness, 2 * half), centre + (k * half, 0, 0), colour);
        }
    }

    /// <summary>
    /// The origin is the axis the dish turns about, and the bowl is set forward of it along +z.
    /// </summary>
    private static Mesh BuildRadarDish()
    {
        MeshBuilder b = new();
        b.Cylinder(1.4, 0.34, (0, 0.12, 0), 9, Pal.SteelDark, Pal.Steel);
        foreach (int k in Pair)
            b.Box((0.24, 1.2, 0.34), (0.72 * k, 0.72, -0.1), Pal.Steel, (0, 0, -10 * k));
        b.Cone(4.6, 1.4, (0, 1.15, 0.5), 12, Pal.MetalLight, (-118, 0, 0));

        // The values hang together: half the cone's height, 0.7, along a pitch of 62 leads from
        // (0, 1.15, 0.5) to about (0, 1.48, 1.12), the rim. The horn lies some 0.8 further along
        // the same axis.
        Triple rim = (0, 1.5, 1.15), facing = (62, 0, 0), horn = (0, 1.9, 1.85);
        b.Ring(4.7, 0.88, rim, 12, Pal.SteelDark, facing);
        Matrix4x4 ontoRim = MeshBuilder.TRS(rim, facing, Vector3.One);
        for (int j = 0; j < 3; j++)
        {
            (float sin, float cos) = MathF.SinCos(j * MathF.Tau / 3);
            // The start points are laid out flat in the ring's own plane, 120 degrees apart, and
            // the matrix carries them to the tilted rim. A radius of 2.2 stays within the ring's
            // outer 2.35.
            Strut(b, Vector3.Transform(new(2.2f * cos, 0, -2.2f * sin), ontoRim), horn, 0.1, Pal.MetalMid);
        }
        b.Cylinder(0.34, 0.7, horn, 7, Pal.MetalDark, Pal.Energy, (58, 0, 0));
        b.Box((0.26, 0.26, 0.26), (0, 2.15, 2.15), Pal.Energy);
        return b.ToMesh("Dvk_RadarDish");
    }

    private static Mesh BuildRoofFan()
    {
        MeshBuilder b = new();
        b.Cylinder(0.42, 0.3, (0, 0, 0), 7, Pal.MetalLight, Pal.MetalMid);
        // Position and blade turn by the same yaw, so each blade points away from the hub, and
        // five steps of 72 close the circle. The inner ends reach the centre, 0.72 - 0.75, and
        // disappear in the hub.
        for (int i = 0; i < 5; i++)
            b.Taper((1.5, 0.09, 0.5), new Triple(0.72, 0, 0).Turned(-72 * i), (0.7, 0.9), Pal.MetalLight, Pal.MetalMid, (0, -72 * i, 20));
        return b.ToMesh("Dvk_RoofFan");
    }

    private static Mesh BuildTurbineFan()
    {
        MeshBuilder b = new();
        b.Cylinder(0.5, 0.24, (0, 0, 0), 8, Pal.Brass, Pal.MetalMid);
        // Count and angle belong together, as 6 * 60 = 360; another number of blades needs both
        // changed in the offset and in the rotation.
        for (int i = 0; i < 6; i++)
            b.Taper((1.25, 0.08, 0.42), new Triple(0.62, 0, 0).Turned(-60 * i), (0.65, 0.9), Pal.Steel, Pal.MetalLight, (0, -60 * i, 26));
        b.Box((0.2, 0.12, 0.2), (0, 0.16, 0), Pal.Energy);
        return b.ToMesh("Dvk_TurbineFan");
    }
}
