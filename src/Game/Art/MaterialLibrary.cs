namespace Drovnik;

/// <summary>Makes and owns every shared material of the game.</summary>
public partial class MaterialLibrary
{
    public const string BaseMap = "_BaseMap";
    public const string BaseColor = "_BaseColor";
    public const string ControlMap = "_ControlMap";
    public const string TerrainWaterLevel = "_WaterLevel";
    public const string DetailAlbedoMap = "_DetailAlbedoMap";

    public Material World { get; } = new("M_World", Shader.Lit);
    public Material Terrain { get; } = new("M_Terrain", Shader.Terrain);
    public Material Water { get; } = new("M_Water", Shader.Lit);
    public Material Sky { get; } = new("M_Sky", Shader.Unlit);
    public Material SelectionRing { get; } = new("M_SelectionRing", Shader.Unlit);
    public Material OrderMarker { get; } = new("M_OrderMarker", Shader.Unlit);
    public Material Fx { get; } = new("M_Fx", Shader.Unlit);
    public Material FxGlow { get; } = new("M_FxGlow", Shader.Unlit);
    public Material FxTrail { get; } = new("M_FxTrail", Shader.Unlit);
    public Material Ghost { get; } = new("M_Ghost", Shader.Unlit);
    public Material GhostPad { get; } = new("M_GhostPad", Shader.Unlit);
    public Material Contact { get; } = new("M_Contact", Shader.Unlit);
    public Material Shroud { get; } = new("M_Shroud", Shader.Unlit);
    public Material Tracks { get; } = new("M_Tracks", Shader.Unlit);
    public Material Foam { get; } = new("M_Foam", Shader.Unlit);

    public Material For(Mesh mesh, Team team) => World;

    public Material GhostFor(Mesh mesh, Team team) => Ghost;
}
