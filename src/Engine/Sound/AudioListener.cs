/*
 * Publishes the object from which AudioSource works out distance and pan; of several listeners,
 * the one enabled last counts.
 */
namespace Drovnik.Engine;

/// <summary>The ears. There is one.</summary>
public sealed class AudioListener : Component
{
    /// <summary>Factor on everything.</summary>
    public static float Volume { get; set; } = 1f;

    internal static SceneObject? Ears { get; private set; }

    protected override void OnEnabled() => Ears = Owner;

    protected override void OnDisabled()
    {
        // Another listener may have taken over since, and its ears must stay.
        if (Ears == Owner)
            Ears = null;
    }
}
