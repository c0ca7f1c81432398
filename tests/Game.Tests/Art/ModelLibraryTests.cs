namespace Drovnik.Tests;

public class ModelLibraryTests
{
    private static readonly ModelLibrary s_Models = new();
    private static readonly Dictionary<string, Mesh> s_ByName = CollectMeshes();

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
    public void Models_have_all_their_parts(string name, int triangles) =>
        Assert.Equal(triangles, s_ByName["Dvk_" + name].TriangleCount);

    [Fact]
    public void Lookups_limit_what_callers_pass()
    {
        Assert.Equal("Dvk_Digit9_57", s_Models.Digit(3, 12).Name);
        Assert.Equal("Dvk_CommandCenterAZURE", s_Models.Structure(BuildingKind.None).Name);
        Assert.Equal("Dvk_HealthCritical", s_Models.HealthBarState(7).Name);
        Assert.Equal("Dvk_RotorHornetROSE", s_Models.Rotor((Team)9, UnitKind.Hornet)?.Name);
        Assert.Same(s_Models.RankBadge(3), s_Models.RankBadge(5));
        Assert.Null(s_Models.RankBadge(0));
        Assert.Same(s_Models.Wreck(UnitKind.Warden), s_Models.Wreck(UnitKind.Collector));
        Assert.Null(s_Models.StructureRotor(BuildingKind.Barracks));
    }

    [Fact]
    public void Every_corner_is_a_number()
    {
        foreach (var mesh in s_ByName.Values)
            Assert.True(mesh.Positions.All(p => float.IsFinite(p.LengthSquared())), mesh.Name);
    }

    private static Dictionary<string, Mesh> CollectMeshes()
    {
        var meshes = new List<Mesh>();
        AssetRegistry.CopyTo(meshes);
        return meshes.Where(m => m.Name.StartsWith("Dvk_")).DistinctBy(m => m.Name).ToDictionary(m => m.Name);
    }
}
