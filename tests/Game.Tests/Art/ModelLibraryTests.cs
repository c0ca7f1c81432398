/*
 * Guards the catalogue of models that ModelLibrary builds in code: triangle counts, colours by
 * side, wing shape, limits of the lookups and finite corners. Building a library enters its meshes
 * in AssetRegistry, and the tests find them there by name. One shared library serves most checks;
 * the catalogue test builds a second one to count exactly what a library adds.
 */
namespace Drovnik.Tests;

public sealed class ModelLibraryTests
{
    private static readonly ModelLibrary Models = new();
    /// <summary>
    /// Must stay below Models: static fields are set in the order of the text, and the registry
    /// holds the meshes only once that library is built.
    /// </summary>
    private static readonly Dictionary<string, Mesh> ByName = CollectMeshes();

    /// <summary>
    /// Names are given without the prefix "Dvk_". The counts are exact, so adding or dropping any
    /// part of a listed model means changing its number here.
    /// </summary>
    [Theory]
    [InlineData("CommandCenterAZURE", 2056)]
    [InlineData("PowerPlantCRIMSON", 1852)]
    [InlineData("BarracksBuildingJADE", 1028)]
    [InlineData("SupplyDepotAMBER", 1840)]
    [InlineData("WarFactoryVIOLET", 2432)]
    [InlineData("RadarStationROSE", 1284)]
    [InlineData("MachineGunNestAZURE", 736)]
    [InlineData("AntiTankPostAZURE", 948)]
    [InlineData("OrdnanceYardAZURE", 1600)]
    [InlineData("OreDrillAZURE", 2528)]
    [InlineData("AirfieldAZURE", 1304)]
    [InlineData("SamSiteAZURE", 516)]
    [InlineData("RadarDish", 184)]
    [InlineData("GantryCrane", 216)]
    [InlineData("DrillHead", 216)]
    [InlineData("StructureRubble", 188)]
    [InlineData("TankBodyAZURE", 1988)]
    [InlineData("TankTurretAZURE", 806)]
    [InlineData("ScoutBodyAZURE", 1012)]
    [InlineData("LancerTurretAZURE", 216)]
    [InlineData("RifleSquadTopAZURE", 1056)]
    [InlineData("CollectorBodyAZURE", 444)]
    [InlineData("ConstructorBodyAZURE", 1040)]
    [InlineData("BulwarkBodyAZURE", 2122)]
    [InlineData("HarrierBodyAZURE", 736)]
    [InlineData("JavelinTurretAZURE", 468)]
    [InlineData("RocketSquadTopAZURE", 575)]
    [InlineData("WardenBodyAZURE", 796)]
    [InlineData("SkyguardTurretAZURE", 236)]
    [InlineData("HornetBodyAZURE", 290)]
    [InlineData("RotorHornetAZURE", 128)]
    [InlineData("ThunderboltBodyAZURE", 636)]
    [InlineData("TitanBodyAZURE", 3712)]
    [InlineData("ViperBodyAZURE", 364)]
    [InlineData("FalconBodyAZURE", 320)]
    [InlineData("TempestBodyAZURE", 1786)]
    [InlineData("CondorBodyAZURE", 412)]
    [InlineData("EngineerTopAZURE", 292)]
    [InlineData("ExplosionBurst", 250)]
    [InlineData("ShockRing", 120)]
    [InlineData("SelectionRing", 64)]
    [InlineData("OrderMarker", 112)]
    [InlineData("Pine0", 71)]
    [InlineData("Broadleaf2", 184)]
    [InlineData("Cliff101", 108)]
    [InlineData("CrateStack", 108)]
    [InlineData("Pylon", 420)]
    [InlineData("OreMound0", 138)]
    [InlineData("TankWreck", 92)]
    public void Models_have_all_their_parts(string name, int triangles) =>
        Assert.Equal(triangles, ByName["Dvk_" + name].TriangleCount);

    [Fact]
    public void The_catalogue_is_complete_and_sides_differ_in_colours_alone()
    {
        // The registry already holds the shared library's meshes, so the new library's share is
        // found by comparing before and after.
        List<Mesh> before = new();
        AssetRegistry.CopyTo(before);
        ModelLibrary models = new();
        List<Mesh> all = new();
        AssetRegistry.CopyTo(all);
        all = [.. all.Except(before)];
        // Meshes left out of the two fixed totals. A new kind after Engineer or SamSite therefore
        // leaves 541 and 296,602 as they are.
        Mesh[] later = [models.MuzzleCone, models.ImpactBurst, models.BuildingRing, models.ChestBody!, models.ChestLid!, .. OfLaterKinds(models)];
        Assert.Equal(541 + later.Length, all.Count);
        Assert.Equal(296_602, all.Except(later).Sum(m => m.TriangleCount));
        // Corners whose coordinates point at the colour's place in the atlas, divided by 3 to give
        // triangles.
        int Count(string mesh, int colour) => ByName[mesh].Uv.Count(uv => uv == PaletteAtlas.UV(colour)) / 3;
        Assert.Equal((96, 10, 48), (Count("Dvk_TankBodyAZURE", Pal.TeamDark), Count("Dvk_TankBodyAZURE", Pal.TeamMid), Count("Dvk_TankBodyAZURE", Pal.Accent)));
        // The same three counts as for AZURE, found under the violet colours: the shape is shared
        // and only the colours change.
        Assert.Equal((96, 10, 48), (Count("Dvk_TankBodyVIOLET", Pal.VioletDark), Count("Dvk_TankBodyVIOLET", Pal.VioletMid), Count("Dvk_TankBodyVIOLET", Pal.VioletAccent)));
        // This corner lies at radius 0.5 and 79.2 degrees from the x axis, which is 0.22 of a full
        // turn.
        Assert.Contains(Models.SelectionRing.Positions, p => (p - new Vector3(0.09369f, 0, 0.49114f)).Length() < 0.001f);
    }

    [Theory]
    [InlineData("Dvk_FalconBodyAZURE")]
    [InlineData("Dvk_CondorBodyAZURE")]
    public void Jets_sweep_their_wings_back(string name)
    {
        Mesh jet = ByName[name];
        // Corners beyond 80 percent of the greatest x are the tip of one wing. Forward is +z, so a
        // swept tip has a negative z.
        Assert.All(jet.Positions.Where(p => p.X > 0.8f * jet.Bounds.Max.X), tip => Assert.True(tip.Z < 0));
    }

    [Fact]
    public void Lookups_limit_what_callers_pass()
    {
        // Values out of range end at a valid model instead of throwing: 12 becomes the digit 9,
        // health state 7 the critical one, team 9 ROSE, rank 5 the badge of rank 3. Null is kept
        // for what has no model, such as rank 0 or a rotor on the barracks.
        Assert.Equal("Dvk_Digit9_57", Models.Digit(3, 12).Name);
        Assert.Equal("Dvk_CommandCenterAZURE", Models.Structure(BuildingKind.None).Name);
        Assert.Equal("Dvk_HealthCritical", Models.HealthBarState(7).Name);
        Assert.Equal("Dvk_RotorHornetROSE", Models.Rotor((Team)9, UnitKind.Hornet)?.Name);
        Assert.Same(Models.RankBadge(3), Models.RankBadge(5));
        Assert.Null(Models.RankBadge(0));
        Assert.Same(Models.Wreck(UnitKind.Warden), Models.Wreck(UnitKind.Collector));
        Assert.Null(Models.StructureRotor(BuildingKind.Barracks));
    }

    [Fact]
    public void Every_corner_is_a_number()
    {
        // One test covers three coordinates: a NaN or an infinity in any of them makes the squared
        // length non-finite.
        foreach (Mesh mesh in ByName.Values)
            Assert.True(mesh.Positions.All(p => float.IsFinite(p.LengthSquared())), mesh.Name);
    }

    /// <summary>What only kinds of units and buildings show that the counts don't know.</summary>
    private static IEnumerable<Mesh> OfLaterKinds(ModelLibrary models)
    {
        // Sorted by the order of the enum values: units up to Engineer and buildings up to SamSite
        // are known. A new kind must come after them to count as later.
        HashSet<Mesh?> known = [], later = [];
        foreach (Team side in Enum.GetValues<Team>())
        {
            foreach (UnitKind kind in Enum.GetValues<UnitKind>())
                (kind <= UnitKind.Engineer ? known : later).UnionWith(
                    [models.Body(side, kind), models.Turret(side, kind), models.Tool(side, kind), models.Rotor(side, kind), models.Payload(kind), models.Wreck(kind)]);
            foreach (BuildingKind kind in Enum.GetValues<BuildingKind>())
                (kind <= BuildingKind.SamSite ? known : later).UnionWith([models.Structure(side, kind), models.StructureRotor(side, kind)]);
        }

        // A later kind may share a mesh with a known one, which then stays in the fixed totals.
        // OfType drops the nulls of kinds without a turret, tool or rotor.
        return later.Except(known).OfType<Mesh>();
    }

    private static Dictionary<string, Mesh> CollectMeshes()
    {
        List<Mesh> meshes = new();
        AssetRegistry.CopyTo(meshes);
        // Libraries built by other tests enter the same names again. ToDictionary would throw on
        // these, so the first of each name is kept.
        return meshes.Where(m => m.Name.StartsWith("Dvk_")).DistinctBy(m => m.Name).ToDictionary(m => m.Name);
    }
}
