namespace Drovnik;

/// <summary>The title card, again and again.</summary>
public sealed class TitleScene : StagedScene
{
    protected override void Build()
    {
        if (CommandLine.Value("-dvkLang") is { } language)
            Loc.ForceForTests(language == "ar" ? Lang.Arabic : Lang.English);
        TitleSplash title = new SceneObject("TitleSplash", Owner).Add<TitleSplash>();
        title.Build();
        title.Finished += title.Open;
        title.Open();
    }
}
