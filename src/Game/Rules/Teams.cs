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
        new(Pal.TeamLight, Pal.TeamMid, Pal.TeamDark, Pal.Accent, Pal.BoltAlly, Pal.HealthGood),
        new(Pal.FoeLight, Pal.FoeMid, Pal.FoeDark, Pal.FoeAccent, Pal.BoltFoe, Pal.HealthFoe),
        new(Pal.JadeLight, Pal.JadeMid, Pal.JadeDark, Pal.JadeAccent, Pal.BoltJade, Pal.HealthJade),
        new(Pal.AmberLight, Pal.AmberMid, Pal.AmberDark, Pal.AmberAccent, Pal.BoltAmber, Pal.HealthAmber),
        new(Pal.VioletLight, Pal.VioletMid, Pal.VioletDark, Pal.VioletAccent, Pal.BoltViolet, Pal.HealthViolet),
        new(Pal.RoseLight, Pal.RoseMid, Pal.RoseDark, Pal.RoseAccent, Pal.BoltRose, Pal.HealthRose),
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
