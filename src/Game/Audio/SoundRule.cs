/*
 * Gives the sound system a fixed set of playback limits for a given sound. The table is written as
 * a dictionary, so that a row names its sound, and InOrder copies it once, during static
 * initialisation, into an array whose index is the sound's number. Of then needs one bounds check
 * and one array read. This relies on the numbers of SoundId running from 0 without gaps up to
 * Count. A new sound below Count needs its row at the same time, because a missing or doubled row
 * makes the type initialiser fail, and with it the first use of the table.
 */
namespace Drovnik;

/// <summary>What the sound system must know of a sound besides its samples.</summary>
/// <param name="MinInterval">Seconds between two accepted starts.</param>
/// <param name="Range">Metres beyond which it is not played.</param>
/// <param name="Priority">The rank with which it may take a busy voice.</param>
/// <param name="FarWeight">What it adds to the rumble of a battle out of earshot; above 0 for combat only.</param>
public readonly record struct SoundRule(
    float MinInterval, float Range, float Level, int Priority, float FarWeight, AudioBus Bus = AudioBus.Sfx, bool Loop = false)
{
    /// <summary>
    /// Answers for ids outside the table, so that Of need not throw or return null. Its weight of 0
    /// keeps such a sound from counting as combat, and it neither loops nor leaves the Sfx bus.
    /// </summary>
    private static readonly SoundRule Unknown = new(0.03f, 130f, 1f, 1, 0f);

    /// <summary>Indexed by sound.</summary>
    private static readonly SoundRule[] Rules = InOrder(new()
    {
        { SoundId.CannonHeavy, new(0.075f, 190f, 0.95f, 2, 0.3f) },
        { SoundId.CannonLight, new(0.055f, 165f, 0.85f, 1, 0.2f) },
        { SoundId.Artillery, new(0.075f, 200f, 0.95f, 2, 0.35f) },
        { SoundId.Rifle, new(0.045f, 115f, 0.7f, 1, 0.06f) },
        { SoundId.MachineGun, new(0.045f, 130f, 0.75f, 1, 0.1f) },
        { SoundId.Impact, new(0.055f, 120f, 0.8f, 1, 0.1f) },
        { SoundId.Explosion, new(0.1f, 230f, 1f, 3, 0.6f) },
        { SoundId.BuildingDown, new(0.25f, 250f, 1f, 3, 1.2f) },
        { SoundId.Place, new(0.03f, 95f, 0.8f, 1, 0f) },
        { SoundId.Work, new(0.34f, 80f, 0.6f, 1, 0f) },
        { SoundId.Complete, new(0.03f, 120f, 0.85f, 1, 0f) },
        { SoundId.Produce, new(0.03f, 105f, 0.8f, 1, 0f) },
        { SoundId.Select, new(0.03f, 130f, 0.95f, 1, 0f) },
        { SoundId.Order, new(0.03f, 130f, 0.95f, 1, 0f) },
        { SoundId.Attack, new(0.03f, 130f, 1f, 1, 0f) },
        { SoundId.Deny, new(0.03f, 130f, 0.85f, 1, 0f) },
        { SoundId.Click, new(0.03f, 130f, 0.55f, 1, 0f, AudioBus.Ui) },
        { SoundId.Screen, new(0.03f, 130f, 0.35f, 1, 0f, AudioBus.Ui) },
        { SoundId.PowerAlarm, new(4f, 130f, 0.85f, 1, 0f) },
        { SoundId.RadarPing, new(1.5f, 130f, 0.75f, 1, 0f) },
        { SoundId.EngineBed, new(0.03f, 130f, 1f, 1, 0f, Loop: true) },
        { SoundId.Wind, new(0.03f, 130f, 1f, 1, 0f, AudioBus.Ambient, Loop: true) },
        { SoundId.Missile, new(0.09f, 175f, 0.9f, 2, 0.25f) },
        { SoundId.Alert, new(2.5f, 130f, 1f, 1, 0f) },
        { SoundId.Credits, new(0.35f, 130f, 0.75f, 1, 0f) },
        { SoundId.Bird, new(0.03f, 70f, 0.35f, 0, 0f, AudioBus.Ambient) },
        { SoundId.DistantBattle, new(0.03f, 160f, 0.85f, 0, 0f, AudioBus.Ambient) },
        { SoundId.Flak, new(0.05f, 150f, 0.8f, 1, 0.12f) },
        { SoundId.RotorBed, new(0.03f, 130f, 1f, 1, 0f, Loop: true) },
        { SoundId.UiClick, new(0.03f, 130f, 0.6f, 1, 0f, AudioBus.Ui) },
        { SoundId.UiConfirm, new(0.03f, 130f, 0.7f, 1, 0f, AudioBus.Ui) },
        { SoundId.UiBack, new(0.03f, 130f, 0.6f, 1, 0f, AudioBus.Ui) },
        { SoundId.UiError, new(0.03f, 130f, 0.75f, 1, 0f, AudioBus.Ui) },
        { SoundId.UiNotify, new(0.03f, 130f, 0.75f, 1, 0f, AudioBus.Ui) },
        { SoundId.UiTab, new(0.03f, 130f, 0.55f, 1, 0f, AudioBus.Ui) },
        { SoundId.CountdownTick, new(0.03f, 130f, 0.6f, 1, 0f, AudioBus.Ui) },
        { SoundId.CountdownGo, new(0.03f, 130f, 0.9f, 1, 0f, AudioBus.Ui) },
        { SoundId.MatchFound, new(0.03f, 130f, 0.9f, 1, 0f, AudioBus.Ui) },
        { SoundId.RewardReveal, new(0.03f, 130f, 0.85f, 1, 0f, AudioBus.Ui) },
        { SoundId.ChestOpen, new(0.03f, 130f, 0.85f, 1, 0f, AudioBus.Ui) },
        { SoundId.LevelUp, new(0.03f, 130f, 0.9f, 1, 0f, AudioBus.Ui) },
        { SoundId.MissionComplete, new(0.03f, 130f, 0.85f, 1, 0f, AudioBus.Ui) },
        { SoundId.VictoryStinger, new(0.03f, 130f, 1f, 1, 0f, AudioBus.Ui) },
        { SoundId.DefeatStinger, new(0.03f, 130f, 1f, 1, 0f, AudioBus.Ui) },
        { SoundId.CaptureGained, new(0.03f, 130f, 0.95f, 1, 0f) },
        { SoundId.CaptureLost, new(0.03f, 130f, 0.95f, 1, 0f) },
        { SoundId.TitleImpact, new(1f, 130f, 1f, 1, 0f, AudioBus.Ui) },
        { SoundId.ShellWhistle, new(0.22f, 150f, 0.85f, 2, 0f) },
        { SoundId.JetPass, new(2.5f, 170f, 0.9f, 2, 0f) },
    });

    /// <summary>
    /// Derived from the weight alone, not from priority or bus. Rifle, with 0.06, is combat;
    /// ShellWhistle has priority 2 but weight 0, and is not. Giving a sound a weight therefore also
    /// changes how it is classed.
    /// </summary>
    public bool IsCombat => FarWeight > 0f;

    /// <summary>
    /// The cast to uint turns a negative id into a very large number, so a single comparison
    /// rejects ids below 0 as well as those past the end. SoundId.Count equals the length of the
    /// array and so gets Unknown too.
    /// </summary>
    public static SoundRule Of(SoundId id) => (uint)id < (uint)Rules.Length ? Rules[(int)id] : Unknown;

    /// <summary>Throws when a sound has no row, as the table itself does when one has two.</summary>
    private static SoundRule[] InOrder(Dictionary<SoundId, SoundRule> rules) =>
        [.. Enumerable.Range(0, (int)SoundId.Count).Select(id => rules[(SoundId)id])];
}
