namespace Drovnik;

/// <summary>What the sound system must know of a sound besides its samples.</summary>
/// <param name="MinInterval">Seconds between two accepted starts.</param>
/// <param name="Range">Metres beyond which it is not played.</param>
/// <param name="Priority">The rank with which it may take a busy voice.</param>
/// <param name="FarWeight">What it adds to the rumble of a battle out of earshot; above 0 for combat only.</param>
public readonly record struct SoundRule(
    float MinInterval, float Range, float Level, int Priority, float FarWeight, AudioBus Bus = AudioBus.Sfx, bool Loop = false)
{
    private static readonly SoundRule Unknown = new(0.03f, 130f, 1f, 1, 0f);

    private static readonly SoundRule[] Rules =
    [
        new(0.075f, 190f, 0.95f, 2, 0.3f),                      // CannonHeavy
        new(0.055f, 165f, 0.85f, 1, 0.2f),                      // CannonLight
        new(0.075f, 200f, 0.95f, 2, 0.35f),                     // Artillery
        new(0.045f, 115f, 0.7f, 1, 0.06f),                      // Rifle
        new(0.045f, 130f, 0.75f, 1, 0.1f),                      // MachineGun
        new(0.055f, 120f, 0.8f, 1, 0.1f),                       // Impact
        new(0.1f, 230f, 1f, 3, 0.6f),                           // Explosion
        new(0.25f, 250f, 1f, 3, 1.2f),                          // BuildingDown
        new(0.03f, 95f, 0.8f, 1, 0f),                           // Place
        new(0.34f, 80f, 0.6f, 1, 0f),                           // Work
        new(0.03f, 120f, 0.85f, 1, 0f),                         // Complete
        new(0.03f, 105f, 0.8f, 1, 0f),                          // Produce
        new(0.03f, 130f, 0.95f, 1, 0f),                         // Select
        new(0.03f, 130f, 0.95f, 1, 0f),                         // Order
        new(0.03f, 130f, 1f, 1, 0f),                            // Attack
        new(0.03f, 130f, 0.85f, 1, 0f),                         // Deny
        new(0.03f, 130f, 0.55f, 1, 0f, AudioBus.Ui),            // Click
        new(0.03f, 130f, 0.35f, 1, 0f, AudioBus.Ui),            // Screen
        new(4f, 130f, 0.85f, 1, 0f),                            // PowerAlarm
        new(1.5f, 130f, 0.75f, 1, 0f),                          // RadarPing
        new(0.03f, 130f, 1f, 1, 0f, Loop: true),                // EngineBed
        new(0.03f, 130f, 1f, 1, 0f, AudioBus.Ambient, Loop: true), // Wind
        new(0.09f, 175f, 0.9f, 2, 0.25f),                       // Missile
        new(2.5f, 130f, 1f, 1, 0f),                             // Alert
        new(0.35f, 130f, 0.75f, 1, 0f),                         // Credits
        new(0.03f, 70f, 0.35f, 0, 0f, AudioBus.Ambient),        // Bird
        new(0.03f, 160f, 0.85f, 0, 0f, AudioBus.Ambient),       // DistantBattle
        new(0.05f, 150f, 0.8f, 1, 0.12f),                       // Flak
        new(0.03f, 130f, 1f, 1, 0f, Loop: true),                // RotorBed
        new(0.03f, 130f, 0.6f, 1, 0f, AudioBus.Ui),             // UiClick
        new(0.03f, 130f, 0.7f, 1, 0f, AudioBus.Ui),             // UiConfirm
        new(0.03f, 130f, 0.6f, 1, 0f, AudioBus.Ui),             // UiBack
        new(0.03f, 130f, 0.75f, 1, 0f, AudioBus.Ui),            // UiError
        new(0.03f, 130f, 0.75f, 1, 0f, AudioBus.Ui),            // UiNotify
        new(0.03f, 130f, 0.55f, 1, 0f, AudioBus.Ui),            // UiTab
        new(0.03f, 130f, 0.6f, 1, 0f, AudioBus.Ui),             // CountdownTick
        new(0.03f, 130f, 0.9f, 1, 0f, AudioBus.Ui),             // CountdownGo
        new(0.03f, 130f, 0.9f, 1, 0f, AudioBus.Ui),             // MatchFound
        new(0.03f, 130f, 0.85f, 1, 0f, AudioBus.Ui),            // RewardReveal
        new(0.03f, 130f, 0.85f, 1, 0f, AudioBus.Ui),            // ChestOpen
        new(0.03f, 130f, 0.9f, 1, 0f, AudioBus.Ui),             // LevelUp
        new(0.03f, 130f, 0.85f, 1, 0f, AudioBus.Ui),            // MissionComplete
        new(0.03f, 130f, 1f, 1, 0f, AudioBus.Ui),               // VictoryStinger
        new(0.03f, 130f, 1f, 1, 0f, AudioBus.Ui),               // DefeatStinger
        new(0.03f, 130f, 0.95f, 1, 0f),                         // CaptureGained
        new(0.03f, 130f, 0.95f, 1, 0f),                         // CaptureLost
        new(1f, 130f, 1f, 1, 0f, AudioBus.Ui),                  // TitleImpact
        new(0.22f, 150f, 0.85f, 2, 0f),                         // ShellWhistle
        new(2.5f, 170f, 0.9f, 2, 0f),                           // JetPass
    ];

    public bool IsCombat => FarWeight > 0f;

    public static SoundRule Of(SoundId id) => (uint)id < (uint)Rules.Length ? Rules[(int)id] : Unknown;
}
