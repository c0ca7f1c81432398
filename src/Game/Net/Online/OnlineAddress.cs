namespace Drovnik;

/// <summary>Where the online service is: told once on the command line and then remembered, or as this build has it.</summary>
public static class OnlineAddress
{
    public const string Option = "-dvkOnlineService", BuildText = "Drovnik/EosEnabled";
    private const string Key = "Dvk.OnlineService";

    /// <summary>Null where online play is not set up.</summary>
    public static string? Find()
    {
        if (CommandLine.Value(Option) is { } told)
            Preferences.Set(Key, told);
        string address = Preferences.GetText(Key);
        if (address.Length == 0)
            address = Assets.Text(BuildText) ?? "";
        return string.IsNullOrWhiteSpace(address) ? null : address.Trim();
    }

    public static IEosApi? NewApi() => Find() is { } host ? new LobbyService(host) : null;
}
