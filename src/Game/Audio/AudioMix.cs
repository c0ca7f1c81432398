namespace Drovnik;

/// <summary>The player's volumes, 0 to 1: one for everything and one for each bus. Kept in the settings.</summary>
public static class AudioMix
{
    private const string Key = "Dvk.Vol.";
    private const float NotRead = -1f;

    private static readonly float[] Buses = [NotRead, NotRead, NotRead, NotRead, NotRead];
    private static readonly string[] Keys = [.. Enum.GetNames<AudioBus>().Select(name => Key + name)];
    private static float _master = NotRead;

    public static float Master
    {
        get => _master < 0f ? _master = Read(Key + "Master") : _master;
        set => _master = Store(Key + "Master", value);
    }

    public static float Get(AudioBus bus) => Buses[(int)bus] < 0f ? Buses[(int)bus] = Read(Keys[(int)bus]) : Buses[(int)bus];

    public static void Set(AudioBus bus, float value) => Buses[(int)bus] = Store(Keys[(int)bus], value);

    /// <summary>The factor for a sound.</summary>
    public static float For(SoundId id) => Master * Get(SoundRule.Of(id).Bus);

    /// <summary>Reads the settings anew at the next question.</summary>
    public static void Forget()
    {
        _master = NotRead;
        Array.Fill(Buses, NotRead);
    }

    // What is stored may have been edited by hand.
    private static float Read(string key) => Clean(Preferences.GetFloat(key, 1f));

    private static float Store(string key, float value)
    {
        value = Clean(value);
        Preferences.Set(key, value);
        return value;
    }

    private static float Clean(float value) => float.IsNaN(value) ? 1f : Math.Clamp(value, 0f, 1f);
}
