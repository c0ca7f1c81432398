namespace Drovnik.Tests;

/// <summary>One full screen alone, in a window of the design's size and with settings of its own. Pressed by its buttons' names.</summary>
internal sealed class ScreenStage<T> : IDisposable where T : ModalScreen, new()
{
    private readonly DataFolder _data = new();
    private readonly HeadlessHost _host = new();

    public ScreenStage()
    {
        Device.ScreenSize = new Vector2(1600, 900);
        Loc.ForceForTests(Lang.English);
        AudioMix.Forget();
        Screen = new SceneObject("Screen").Add<T>();
    }

    public T Screen { get; }

    /// <summary>One frame, at the end of which keys have pressed their buttons.</summary>
    public void Step(float seconds = 0.05f) => _host.Step(seconds);

    public void Press(Key key)
    {
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        Step();
    }

    public void Tap(string button)
    {
        Vector2 middle = GameFixture.MiddleOf(Find<UiRect>(button));
        Screen.PointerDown(middle);
        Screen.PointerUp(middle);
    }

    /// <summary>What an element says, or the first text below it.</summary>
    public string Text(string name)
    {
        List<UiText> texts = [];
        Find<UiRect>(name).Owner.GetAllInChildren(texts);
        return texts[0].Text;
    }

    /// <param name="name">With its parent's, as in "Map/Next", where several have the same.</param>
    public E Find<E>(string name) where E : Component
    {
        List<E> all = [];
        Screen.Root.Owner.GetAllInChildren(all);
        return all.Single(element => $"/{element.Owner.Parent?.Name}/{element.Owner.Name}".EndsWith("/" + name));
    }

    public void Dispose()
    {
        Screen.Owner.DestroyNow();
        _host.Dispose();
        _data.Dispose();
        Loc.ForceForTests(Lang.English);
        AudioMix.Forget();
    }
}
