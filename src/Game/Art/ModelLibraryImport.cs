using System.Globalization;

namespace Drovnik;

// Models made by artists take the place of built ones, by their names: "U_Vanguard_Body", "B_Airfield", "E_Tree3".
// One mesh serves all sides: corners whose texture coordinate carries a code are painted in each side's colours.
public sealed partial class ModelLibrary
{
    private const string ModelsPath = "Drovnik/Models";

    /// <summary>A texture coordinate from here on means a colour role instead of a place in a texture.</summary>
    private const float RoleCodeBase = 300f;

    private enum Role { Paint, PaintDark, PaintLight, Light, Mid, Dark, Accent, Count }

    /// <summary>What stands before the number in names such as "Tree3" and "Rocks1".</summary>
    private static readonly char[] FamilyLetters = [.. "TreRockBushClifDb"];

    private static readonly int[] BurntRoles = [Pal.Wreck, Pal.Scorch, Pal.Debris, Pal.Wreck, Pal.Scorch, Pal.Scorch, Pal.Rust];

    /// <summary>Meshes that bring textures of their own, with the name that those textures share.</summary>
    private static readonly Dictionary<Mesh, string> HDGroup = [];

    public static bool UseImportedModels { get; set; } = true;

    /// <summary>The name of the textures that belong to an imported mesh; null for all that are coloured by the palette.</summary>
    public static string? HDGroupOf(Mesh? mesh) => mesh != null && HDGroup.TryGetValue(mesh, out string? group) ? group : null;

    private void ApplyImportedModels()
    {
        foreach (Mesh mesh in Assets.Meshes(ModelsPath))
            Import(mesh);
    }

    /// <summary>Puts a mesh where its name says; other names are no news.</summary>
    public void Import(Mesh mesh)
    {
        Register(mesh, mesh.Name);
        switch (mesh.Name.Split('_'))
        {
            case ["U", var kind, var piece] when Enum.TryParse(kind, out UnitKind unit) && Enum.IsDefined(unit): ImportUnit(mesh, unit, piece); break;
            case ["B", var kind] when TryBuilding(kind, out int building): ForEachTeam(mesh, (side, painted) => _structures[side, building] = painted); break;
            case ["B", var kind, "Rotor"] when TryBuilding(kind, out int building): ForEachTeam(mesh, (side, painted) => _structureRotors[side, building] = painted); break;
            case ["R", "Chest", "Body"]: ChestBody = mesh; break;
            case ["R", "Chest", "Lid"]: ChestLid = mesh; break;
            case ["F", "ExplosionBurst"]: ExplosionBurst = mesh; break;
            case ["F", "FlameLick"]: FlameLick = mesh; break;
            case ["F", "SmokePuff"]: SmokePuff = mesh; break;
            case ["E", var name]: ImportScenery(mesh, name); break;
        }
    }

    private static bool TryBuilding(string name, out int building)
    {
        bool known = Enum.TryParse(name, out BuildingKind kind) && Enum.IsDefined(kind) && kind != BuildingKind.None;
        building = (int)kind;
        return known;
    }

    private void ImportUnit(Mesh mesh, UnitKind kind, string piece)
    {
        int unit = (int)kind;
        switch (piece)
        {
            case "Body": ForEachTeam(mesh, (side, painted) => _body[side, unit] = painted); break;
            case "Turret":
                ForEachTeam(mesh, (side, painted) => _turret[side, unit] = painted);
                _turretDrop[unit] = 0f;
                break;
            case "Tool": ForEachTeam(mesh, (side, painted) => _tool[side, unit] = painted); break;
            case "Rotor": ForEachTeam(mesh, (side, painted) => _rotors[side, unit] = painted); break;
            case "Leg0" or "Leg1": ForEachTeam(mesh, (side, painted) => _limbs[side, unit, piece[3] - '0'] = painted); break;
            case "Wreck": _wreck[unit] = Remapped(mesh, BurntRoles, mesh.Name); break;
            case "Payload": _payload[unit] = Painted(mesh, Team.Player); break;
        }
    }

    private void ImportScenery(Mesh mesh, string name)
    {
        switch (name)
        {
            case "Hulk": Hulk = mesh; return;
            case "Crater": Crater = mesh; return;
            case "CraterLarge": CraterLarge = mesh; return;
            case "Trench": Trench = mesh; return;
            case "Stump": Stump = mesh; return;
            case "Barracks": Barracks = mesh; return;
            case "Watchtower": Watchtower = mesh; return;
            case "Headquarters": Headquarters = mesh; return;
            case "SupplyCrates": SupplyCrates = mesh; return;
        }
        Mesh[]? family = name switch
        {
            _ when name.StartsWith("Tree") => Trees,
            _ when name.StartsWith("Rock") => Rocks,
            _ when name.StartsWith("Bush") => Bushes,
            _ when name.StartsWith("Cliff") => Cliffs,
            _ when name.StartsWith("Debris") => Debris,
            _ => null,
        };
        if (family != null && int.TryParse(name.TrimStart(FamilyLetters), NumberStyles.None, null, out int index) && index < family.Length)
            family[index] = mesh;
    }

    private static void ForEachTeam(Mesh source, Action<int, Mesh> store)
    {
        for (int side = 0; side < Teams.Count; side++)
            store(side, Painted(source, (Team)side));
    }

    private static Mesh Painted(Mesh source, Team team)
    {
        TeamPalette p = Teams.Palette(team);
        int paint = Pal.AzurePaint + 3 * (int)team;
        return Remapped(source, [paint, paint + 1, paint + 2, p.Light, p.Mid, p.Dark, p.Accent], $"{source.Name}_{Teams.DisplayName(team)}");
    }

    /// <summary>A copy with its roles turned into palette colours; a mesh without roles is served as it is.</summary>
    private static Mesh Remapped(Mesh source, int[] colours, string name)
    {
        if (!Array.Exists(Codes(source), code => code.X >= RoleCodeBase))
            return source;
        Mesh copy = source.Copy(name);
        Vector2[] codes = Codes(copy);
        for (int i = 0; i < codes.Length; i++)
        {
            if (codes[i].X < RoleCodeBase)
                continue;
            int role = Math.Clamp((int)MathF.Floor(codes[i].X - RoleCodeBase), 0, (int)Role.Count - 1);
            codes[i] = PaletteAtlas.UV(colours[role]);
        }
        Register(copy, source.Name);
        return copy;
    }

    /// <summary>Its second texture coordinates tell a mesh with textures of its own.</summary>
    private static bool IsHD(Mesh mesh) => mesh.Uv2.Length > 0 && mesh.Uv2.Length == mesh.Positions.Length;

    private static Vector2[] Codes(Mesh mesh) => IsHD(mesh) ? mesh.Uv2 : mesh.Uv;

    private static void Register(Mesh mesh, string sourceName)
    {
        if (IsHD(mesh) && GroupFor(sourceName) is { } group)
            HDGroup[mesh] = group;
    }

    internal static string? GroupFor(string meshName) => meshName.Split('_') switch
    {
        ["E", var name, ..] => name.StartsWith("Tree") || name.StartsWith("Rock") || name.StartsWith("Bush") ? "E_Nature" : "E_Scenery",
        [var family, var name, ..] => $"{family}_{name}",
        _ => null,
    };
}
