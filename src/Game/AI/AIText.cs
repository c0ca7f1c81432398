namespace Drovnik;

/// <summary>Words and figures in the reasons that machine sides give for what they do.</summary>
internal static class AIText
{
    /// <summary>"46%".</summary>
    public static string Percent(float share) => $"{100f * share:F0}%";

    public static string WordFor(ArmourClass armour) => armour switch
    {
        ArmourClass.Infantry => "infantry",
        ArmourClass.Heavy => "heavy armour",
        ArmourClass.Aircraft => "aircraft",
        _ => "light vehicles",
    };
}
