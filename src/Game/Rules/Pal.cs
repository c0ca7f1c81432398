/*
 * Gives each colour of the game a fixed integer index and turns an index back into a colour. The
 * constants and the private table are tied together by position alone: the value of a constant is
 * the place of its colour in the table. The table is filled once, when the class is initialised,
 * by passing each hexadecimal literal through Color.Hex, and Get then only tests the range and
 * reads an element. TeamLight, for example, is 16, so Get(TeamLight) returns the entry made from
 * 0x55AED8, the first on the table's second line.
 */
namespace Drovnik;

/// <summary>
/// The game's colours. Models, terrain and interface name a colour by its index; sixteen of them make one row of the
/// <see cref="PaletteAtlas"/>.
/// </summary>
public static class Pal
{
    /// <summary>
    /// The blank lines between the constants fall where the table's lines end, so an index is 16
    /// times the line plus the column, both counted from zero. CliffLight is 74 = 4 * 16 + 10,
    /// which leads to the fifth line and its eleventh entry, 0xA69E92. Renumbering one constant, or
    /// inserting a colour in the middle of the table, makes the names from there on point at other
    /// colours without any compile error.
    /// </summary>
    public const int GrassLight = 0;
    public const int GrassMid = 1;
    public const int GrassDark = 2;
    public const int GrassDeep = 3;
    public const int Dirt = 4;
    public const int DirtDark = 5;
    public const int Sand = 6;
    public const int SandDark = 7;
    public const int RockLight = 8;
    public const int RockMid = 9;
    public const int RockDark = 10;
    public const int Bark = 11;
    public const int BarkDark = 12;
    public const int LeafLight = 13;
    public const int LeafMid = 14;
    public const int LeafDark = 15;

    public const int TeamLight = 16;
    public const int TeamMid = 17;
    public const int TeamDark = 18;
    public const int MetalLight = 19;
    public const int MetalMid = 20;
    public const int MetalDark = 21;
    public const int Accent = 22;
    public const int AccentDark = 23;
    public const int Glass = 24;
    public const int Water = 25;
    public const int WaterDeep = 26;
    public const int Foam = 27;
    public const int WallLight = 28;
    public const int WallDark = 29;
    public const int Roof = 30;
    public const int Trim = 31;

    public const int Tread = 32;
    public const int Shadow = 33;
    /// <summary>
    /// White and Black stop short of the extremes: their entries are 0xF7FAFC and 0x16191E.
    /// </summary>
    public const int White = 34;
    public const int Black = 35;
    public const int LeafAutumn = 36;
    public const int LeafPine = 37;
    public const int GrassTuft = 38;
    public const int Rust = 39;
    /// <summary>
    /// The foe shades can't be reached by the fixed steps that work from JadeLight to HealthRose.
    /// Light, mid, dark and accent are neighbours here, but FoeLight + 4 is BoltAlly; BoltFoe is 45
    /// and HealthFoe 51.
    /// </summary>
    public const int FoeLight = 40;
    public const int FoeMid = 41;
    public const int FoeDark = 42;
    public const int FoeAccent = 43;
    public const int BoltAlly = 44;
    public const int BoltFoe = 45;
    public const int Flash = 46;
    public const int Ember = 47;

    /// <summary>
    /// Shades of one material may lie far apart, so index + 1 is no way to a darker or lighter one.
    /// Smoke is 48, SmokeLight 54 and SmokeDark 95; likewise Energy is 61 and EnergyDeep 96.
    /// </summary>
    public const int Smoke = 48;
    public const int Wreck = 49;
    public const int HealthGood = 50;
    public const int HealthFoe = 51;
    public const int HealthBack = 52;
    public const int Fire = 53;
    public const int SmokeLight = 54;
    public const int Debris = 55;
    public const int Scorch = 56;
    public const int DamageAlly = 57;
    public const int DamageFoe = 58;
    public const int HealthChip = 59;
    public const int Concrete = 60;
    public const int Energy = 61;
    public const int Rubble = 62;
    public const int ConcreteDark = 63;

    public const int ConcreteShadow = 64;
    public const int Asphalt = 65;
    public const int AsphaltWorn = 66;
    public const int Gravel = 67;
    public const int Hazard = 68;
    public const int HazardDark = 69;
    public const int Steel = 70;
    public const int SteelDark = 71;
    public const int WindowLit = 72;
    public const int WindowDark = 73;
    public const int CliffLight = 74;
    public const int CliffDark = 75;
    public const int DirtLight = 76;
    public const int Mud = 77;
    public const int GrassDry = 78;
    public const int LeafDeep = 79;

    public const int CrateWood = 80;
    public const int CrateWoodDark = 81;
    public const int ContainerGreen = 82;
    public const int ContainerBlue = 83;
    public const int Tarp = 84;
    public const int TarpDark = 85;
    public const int LampWarm = 86;
    public const int LampRed = 87;
    public const int Brass = 88;
    public const int Oil = 89;
    public const int Chalk = 90;
    public const int SignBlue = 91;
    public const int CamoGreen = 92;
    public const int CamoGreenDark = 93;
    public const int CamoTan = 94;
    public const int SmokeDark = 95;

    public const int EnergyDeep = 96;
    public const int Copper = 97;
    public const int Skin = 98;
    public const int SkinDark = 99;
    public const int Webbing = 100;
    public const int Caution = 101;
    public const int CautionDark = 102;
    public const int Blade = 103;
    public const int Fog = 104;
    public const int FogDim = 105;
    public const int OreRock = 106;
    public const int Ore = 107;
    public const int OreDark = 108;
    public const int OreGlow = 109;
    public const int Credit = 110;
    /// <summary>
    /// From here to HealthRose run four families of six, each in the order light, mid, dark,
    /// accent, bolt, health. They start at 111, 117, 123 and 129, so the same step from a family's
    /// light shade finds the same role: JadeLight + 5 is HealthJade (116) and RoseLight + 5 is
    /// HealthRose (134). Keep order and length equal if a family is changed.
    /// </summary>
    public const int JadeLight = 111;

    public const int JadeMid = 112;
    public const int JadeDark = 113;
    public const int JadeAccent = 114;
    public const int BoltJade = 115;
    public const int HealthJade = 116;
    public const int AmberLight = 117;
    public const int AmberMid = 118;
    public const int AmberDark = 119;
    /// <summary>
    /// An accent is not necessarily a bright tone. Those of amber and rose are nearly black
    /// (0x2E2A24 and 0x2B242A), while those of jade and violet are nearly white (0xECF7DC and
    /// 0xF1E6FF).
    /// </summary>
    public const int AmberAccent = 120;
    public const int BoltAmber = 121;
    public const int HealthAmber = 122;
    public const int VioletLight = 123;
    public const int VioletMid = 124;
    public const int VioletDark = 125;
    public const int VioletAccent = 126;
    public const int BoltViolet = 127;

    /// <summary>
    /// The violet family runs over the end of a row: its first five shades close one row and this
    /// one opens the next. A shade's column therefore can't be had by adding to the column of
    /// VioletLight; work out the full index first.
    /// </summary>
    public const int HealthViolet = 128;
    public const int RoseLight = 129;
    public const int RoseMid = 130;
    public const int RoseDark = 131;
    public const int RoseAccent = 132;
    public const int BoltRose = 133;
    public const int HealthRose = 134;
    public const int SeaFloor = 135;
    public const int CanopyShade = 136;
    public const int CanopySun = 137;
    public const int ConiferDeep = 138;
    public const int ConiferSun = 139;
    public const int ScrubDry = 140;
    public const int BarkGrey = 141;
    public const int DustCoat = 142;
    public const int GrimeDark = 143;

    public const int FlameRed = 144;
    public const int LampGreen = 145;
    public const int OliveDrab = 146;
    public const int OliveDark = 147;
    public const int OliveLight = 148;
    public const int Khaki = 149;
    public const int KhakiDark = 150;
    public const int Canvas = 151;
    public const int CanvasDark = 152;
    public const int Sandbag = 153;
    public const int SandbagDark = 154;
    public const int Plank = 155;
    public const int PlankDark = 156;
    public const int Gunmetal = 157;
    public const int Paper = 158;
    public const int Cork = 159;

    public const int Stencil = 160;
    public const int MapLand = 161;
    public const int MapSea = 162;
    public const int ScreenGreen = 163;
    public const int RibbonRed = 164;
    public const int RibbonBlue = 165;
    public const int Leather = 166;
    public const int Felt = 167;
    public const int Velvet = 168;
    public const int Floor = 169;
    public const int SkyHaze = 170;
    public const int SkyLow = 171;
    public const int SkyHigh = 172;
    public const int HillFar = 173;
    public const int SunDisc = 174;
    /// <summary>
    /// Six paints of three shades each run from here to the last index, starting at 175, 178, 181,
    /// 184, 187 and 190. Their order is plain, dark, light, unlike the light, mid, dark of the
    /// families above, so a step of 1 gives the dark shade and a step of 2 the light one: 0x475E73,
    /// 0x2F4052 and 0x6C869A for azure.
    /// </summary>
    public const int AzurePaint = 175;

    public const int AzurePaintDark = 176;
    public const int AzurePaintLight = 177;
    public const int CrimsonPaint = 178;
    public const int CrimsonPaintDark = 179;
    public const int CrimsonPaintLight = 180;
    public const int JadePaint = 181;
    public const int JadePaintDark = 182;
    public const int JadePaintLight = 183;
    public const int AmberPaint = 184;
    public const int AmberPaintDark = 185;
    public const int AmberPaintLight = 186;
    public const int VioletPaint = 187;
    public const int VioletPaintDark = 188;
    public const int VioletPaintLight = 189;
    public const int RosePaint = 190;
    public const int RosePaintDark = 191;

    public const int RosePaintLight = 192;

    /// <summary>
    /// One more than the highest index, and equal to the table's length: twelve full lines of 16
    /// and one single entry make 193. A new colour takes the present value as its index, goes at
    /// the end of the table and raises this by one. If the number were larger than the table, Get
    /// would read past its end and throw; if smaller, the last colours would come out as Missing.
    /// </summary>
    public const int Count = 193;

    /// <summary>
    /// Stands outside the table and so has no index of its own; no entry there has this colour,
    /// which makes a wrong index visible on screen. Get reaches it with a single comparison,
    /// because the cast to uint turns a negative index into a huge one: -1 becomes 4294967295 and
    /// fails the test just as 193 does.
    /// </summary>
    private static readonly Color Missing = new(1, 0, 1);

    // One line is one row of the atlas.
    private static readonly Color[] Colors = Array.ConvertAll(new[]
    {
        0x9CD162, 0x7CBB4E, 0x5F9E3E, 0x478133, 0xB48C5C, 0x946E45, 0xE8D39B, 0xCEB67C, 0xB8BDC4, 0x969DA6, 0x6E7680, 0x8A603E, 0x6B482E, 0x7CAE55, 0x578E43, 0x3A6C35,
        0x55AED8, 0x2B7BB3, 0x1A4C78, 0xC9D2DA, 0x939FAB, 0x5A6470, 0xFFB03A, 0xE07C1E, 0x8EE6F2, 0x3FA9D6, 0x2477A8, 0xDFF4FA, 0xE6DDCA, 0xC4B8A2, 0xD65F4B, 0x465260,
        0x3A3F47, 0x272C33, 0xF7FAFC, 0x16191E, 0xCC8C3A, 0x306E4E, 0x7CA54E, 0xA55F3C, 0xD86255, 0xB0383A, 0x7C222A, 0xE9E2D2, 0x8FE8FF, 0xFF8A3C, 0xFFF1C4, 0xFF8A2E,
        0x6B6F76, 0x33353A, 0x62D96A, 0xE85A5A, 0x1A1E24, 0xFFE78A, 0xA8ADB6, 0x4A4E55, 0x25201C, 0xFFF4D2, 0xFF7A6A, 0xFFC95A, 0xB9BEB4, 0x5FE8D8, 0x534E49, 0x949990,
        0x6D726C, 0x4A4744, 0x635E57, 0x9A9182, 0xF2C23E, 0xA87A1C, 0x748392, 0x444E5A, 0xFFDE93, 0x2A3542, 0xA69E92, 0x6B645C, 0xC7A16E, 0x6E553A, 0xB6B666, 0x2B6030,
        0xC89A5E, 0x9A7140, 0x4C7A4A, 0x356C94, 0x7C7A52, 0x575638, 0xFFD16B, 0xFF5A4E, 0xC9A153, 0x1B1A18, 0xE3E6DE, 0x2E5E8C, 0x5E6B42, 0x404B2E, 0xA89666, 0x45484E,
        0x1E6A66, 0xB06E3C, 0xD8A176, 0xA87650, 0x3B4036, 0xF5B328, 0xC07F14, 0x8D96A0, 0x242B36, 0x353E4B, 0x6A5F52, 0xE8B13E, 0xA8761E, 0xFFE79A, 0xFFCE54, 0x74E2A6,
        0x2CAE76, 0x186B4B, 0xECF7DC, 0x9CFFCA, 0x5AD992, 0xFFC75E, 0xE08A1C, 0x9C560E, 0x2E2A24, 0xFFDA7C, 0xF2AE3A, 0xC494F2, 0x8A4CC8, 0x552888, 0xF1E6FF, 0xDAA6FF,
        0xB07AE8, 0xFF9EC6, 0xDC4C8E, 0x912257, 0x2B242A, 0xFF8CD4, 0xF274B0, 0x174058, 0x3C662E, 0x6E9B3E, 0x2C553E, 0x4E7E4C, 0x9A8E55, 0x6E6358, 0xA89778, 0x4A443C,
        0xE8461A, 0x5CFF8A, 0x4B532A, 0x30361C, 0x707646, 0xB9A87E, 0x867754, 0x8E8462, 0x5E5740, 0xA4926C, 0x7A6B4D, 0x7A5838, 0x4E3824, 0x363A3E, 0xE6DCBE, 0x9E784C,
        0xE9E4D4, 0x788C52, 0x3C5E6E, 0x62F08E, 0x9C2226, 0x224480, 0x5C3C24, 0x2C4630, 0x3A161C, 0x4A4842, 0xF6C68A, 0xD2BAA4, 0x7C98B6, 0x9A8C8E, 0xFFE6B0, 0x475E73,
        0x2F4052, 0x6C869A, 0x793C34, 0x512822, 0x9D5D4F, 0x566946, 0x38482F, 0x7C8D65, 0xA88C5D, 0x7E6641, 0xC7AE80, 0x5E5073, 0x403752, 0x827497, 0x875460, 0x5E3843,
        0xA97681,
    }, rgb => Color.Hex(rgb));

    /// <summary>Magenta for an index that the palette doesn't have.</summary>
    public static Color Get(int index) => (uint)index < Count ? Colors[index] : Missing;
}
