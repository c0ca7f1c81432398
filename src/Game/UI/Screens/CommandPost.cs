namespace Drovnik;

/// <summary>The lit room behind the menus.</summary>
public sealed partial class CommandPost : Component
{
    public enum Item { Play }

    public bool Ready => false;
    public bool Visible => false;

    public void Build(Material world, Atmosphere? atmosphere, Camera? main, bool highQuality) { }
    public void Show() { }
    public void Hide() { }
}
