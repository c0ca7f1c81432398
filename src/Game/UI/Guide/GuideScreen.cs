#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The illustrated guide, a book of little films.</summary>
public sealed partial class GuideScreen : ModalScreen
{
    public event Action? BackRequested;

    /// <summary>The player has opened it once.</summary>
    public static bool Seen => Preferences.GetInt("Dvk.GuideSeen") == 1;

    public void Build(GameConfig config) { }
    public void Open(int chapter) => Open();
}
