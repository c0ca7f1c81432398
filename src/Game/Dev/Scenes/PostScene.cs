/*
 * Stages the command post under an atmosphere of its own, with the scene's sun and post-processing
 * switched off. The atmosphere is initialized and bound to the camera first, because the post is
 * built with it and with its quality setting. The menu comes last, since it is bound to the
 * finished post.
 */
namespace Drovnik;

/// <summary>The command post with the main menu over it, or alone with "-dvkBare". L changes the language.</summary>
public sealed class PostScene : StagedScene
{
    protected override void Build()
    {
        (Sun.Enabled, Post.Enabled) = (false, false);
        GameConfig config = new();
        UIThumbnails.Initialize(new ModelLibrary());
        Atmosphere atmosphere = new SceneObject("Atmosphere", Owner).Add<Atmosphere>();
        atmosphere.Initialize(config);
        atmosphere.BindCamera(Camera);

        CommandPost post = new SceneObject("CommandPost", Owner).Add<CommandPost>();
        post.Build(MaterialLibrary.Of(config).World, atmosphere, Camera, atmosphere.HighQuality);
        post.Show();
        // Ends here, so no menu is even created.
        if (CommandLine.Has("-dvkBare"))
            return;
        MainMenu menu = new SceneObject("MainMenu", Owner).Add<MainMenu>();
        menu.Build();
        menu.Bind(post);
        menu.SetProfile(new Progression(null, null));
        menu.Open();
    }

    protected override void Update()
    {
        if (Input.WasPressed(Key.L))
            Loc.Toggle();
    }
}
