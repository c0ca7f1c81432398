namespace Drovnik;

/// <summary>Names, colours and the one rule of hostility: there are no alliances.</summary>
public static class Teams
{
    public const int Count = 6;

    private static readonly Team[] EveryTeam = Enum.GetValues<Team>();

    private static readonly string[] DisplayNames = ["AZURE", "CRIMSON", "JADE", "AMBER", "VIOLET", "ROSE"];

    private static readonly string[] ShortNames = ["AZR", "CRM", "JDE", "AMB", "VLT", "ROS"];

    private static readonly TeamPalette[] Palettes =
    [
        new(16, 17, 18, 22, 44, 50),
        new(40, 41, 42, 43, 45, 51),
        new(111, 112, 113, 114, 115, 116),
        new(117, 118, 119, 120, 121, 122),
        new(123, 124, 125, 126, 127, 128),
        new(129, 130, 131, 132, 133, 134),
    ];

    public static ReadOnlySpan<Team> All => EveryTeam;

    public static Team Clamp(Team team) => Of((int)team);

    /// <summary>The side of a number from outside (a byte of the network, a seat), limited to the six sides.</summary>
    public static Team Of(int index) => (Team)Math.Clamp(index, 0, Count - 1);

    public static bool AreHostile(Team a, Team b) => a != b;

    /// <summary>The single opponent in a match of two sides.</summary>
    public static Team Opposite(Team team) => team == Team.Player ? Team.Enemy : Team.Player;

    public static string DisplayName(Team team) => DisplayNames[(int)Clamp(team)];

    public static string ShortName(Team team) => ShortNames[(int)Clamp(team)];

    public static string Relation(Team viewer, Team team) => viewer == team ? "ALLIED" : "HOSTILE";

    public static TeamPalette Palette(Team team) => Palettes[(int)Clamp(team)];
}
