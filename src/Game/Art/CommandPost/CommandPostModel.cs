namespace Drovnik;

/// <summary>
/// The command post behind the menus: a hall of timber whose wide gate stands open to the evening, with the ten objects
/// of the main menu. The names of the meshes tell what each is for; metres, the camera looks along z.
/// </summary>
public static partial class CommandPostModel
{
    /// <summary>The hall's inner sides, its back wall with the gate, and the height at which the roof begins.</summary>
    private const double Side = 6.6, Back = 6, Front = -9, Eaves = 5.3;
    private const double GateLeft = -3.35, GateRight = 1.3, GateTop = 4.5;

    /// <summary>Camera, lights and labels, in the room's own places.</summary>
    private static readonly (string Name, Triple At)[] Marks =
    [
        ("Cam", (0, 3.7, -7.2)), ("Look", (0, 1.35, 4)), ("Hero", (0.5, 5.3, -0.6)), ("SunFrom", (-100, 12, 50)),
        ("Lamp_RadioDesk", (-5.7, 3.5, 2.7)), ("Lamp_Trophies", (5.7, 3.5, 2.7)), ("Lamp_Crates", (-3.5, 3.3, -1.1)), ("Lamp_Desk", (3.5, 3.3, -1.1)),
        ("Lbl_Play", (0, 0.72, 1.1)), ("Lbl_Orders", (-4.75, 3.36, 5.9)), ("Lbl_Events", (-4.85, 1.75, 2.9)), ("Lbl_Crates", (-3.65, 1.25, 0.2)),
        ("Lbl_Guide", (-1.65, 1.46, -1.6)), ("Lbl_Ranks", (4.85, 3.36, 5.9)), ("Lbl_Season", (2.2, 3.36, 5.9)), ("Lbl_Army", (4.85, 1.85, 2.9)),
        ("Lbl_Profile", (3.65, 1.34, 0.2)), ("Lbl_Settings", (1.65, 1.4, -1.6)),
    ];

    public static List<Mesh> Build()
    {
        List<Mesh> meshes = [.. Marks.Select(mark => Mark(mark.Name, mark.At))];
        void Add(string name, Action<MeshBuilder> build)
        {
            MeshBuilder builder = new();
            build(builder);
            meshes.Add(builder.ToMesh(name));
        }

        Add("Room_Floor", Floor);
        Add("Room_WallGate", GateWall);
        Add("Room_WallLeft", b => SideWall(b, -1));
        Add("Room_WallRight", b => SideWall(b, 1));
        Add("Room_Roof", Roof);
        Add("Room_Lamps", HangingLamps);
        Add("Room_RadioDesk", b => Bench(b, (-4.9, 0, 3)));
        Add("Room_TrophyBench", b => Bench(b, (4.9, 0, 3)));
        Add("Room_Cabinets", Cabinets);
        Add("Room_Jeep", Jeep);
        Add("Room_Yard", Yard);
        Add("Flat_Land", Land);

        Add("Btn_Play", MapTable);
        Add("Btn_Orders", NoticeBoard);
        Add("Btn_Events", Radio);
        Add("Btn_Crates", SupplyCrates);
        Add("Btn_Guide", Manual);
        Add("Btn_Ranks", MedalCase);
        Add("Btn_Season", Banner);
        Add("Btn_Army", Trophies);
        Add("Btn_Profile", Dossier);
        Add("Btn_Settings", FuseBox);
        return meshes;
    }

    private static Mesh Mark(string name, Triple at)
    {
        Mesh mark = new("Mark_" + name);
        mark.Set([at], null, null, []);
        return mark;
    }
}
