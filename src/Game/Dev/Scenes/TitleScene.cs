/*
 * Hangs the title's Open on its own Finished event, before the first Open, so each end starts it
 * again.
 */
namespace Drovnik;

/// <summary>The title card, again and again.</summary>
public sealed class TitleScene : StagedScene
{
    protected override void Build()
    {
        TitleSplash title = new SceneObject("TitleSplash", Owner).Add<TitleSplash>();
        title.Build();
        title.Finished += title.Open;
        title.Open();
    }
}
