namespace Drovnik;

/// <summary>The player's volumes, 0 to 1: one for everything and one for each bus. Kept in the settings.</summary>
public static class AudioMix
{
    private const string Key = "Dvk.Vol.";
    private const float NotRead = -1f;

    private static readonly float[] s_Buses = [NotRead, NotRead, NotRead, NotRead, NotRead];
    private static readonly string[] s_Keys = [.. Enum.GetNames<AudioBus>().Select(name => Key + name)];
    private static float s_Master = NotRead;

    public static float Master
    {
        get => s_Master < 0f ? s_Master = Read(Key + "Master") : s_Master;
        set => s_Master = Store(Key + "Master", value);
    }

    public static float Get(AudioBus bus) => s_Buses[(int)bus] < 0f ? s_Buses[(int)bus] = Read(s_Keys[(int)bus]) : s_Buses[(int)bus];

    public static void Set(AudioBus bus, float value) => s_Buses[(int)bus] = Store(s_Keys[(int)bus], value);

    /// <summary>The factor for a sound.</summary>
    public static float For(SoundId id) => Master * Get(SampleBank.BusOf(id));

    /// <summary>Reads the settings anew at the next question.</summary>
    public static void Forget()
    {
        s_Master = NotRead;
        Array.Fill(s_Buses, NotRead);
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
